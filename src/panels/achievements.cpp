#include "panels/game_panel.h"

#include "base/not_built.h"

void GamePanel::openAchievements() {
    NOT_BUILT();
}

void GamePanel::paintAchievements(DrawSurface&) {
    NOT_BUILT();
}

void GamePanel::claimAchievement() {
    NOT_BUILT();
}
