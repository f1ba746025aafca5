#include "panels/game_panel.h"

#include "base/not_built.h"

void GamePanel::openMainPanel() {
    NOT_BUILT();
}

void GamePanel::selectMainTab() {
    NOT_BUILT();
}

void GamePanel::updateQuestTab() {
    NOT_BUILT();
}

void GamePanel::paintQuestTab(DrawSurface&) {
    NOT_BUILT();
}
