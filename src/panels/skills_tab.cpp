#include "panels/game_panel.h"

#include "base/not_built.h"

void GamePanel::layoutSkills() {
    NOT_BUILT();
}

void GamePanel::paintSkillsTab(DrawSurface&) {
    NOT_BUILT();
}

void GamePanel::selectSkillsRow() {
    NOT_BUILT();
}

void GamePanel::showSkillInfo(const SkillTemplate&, const SkillPtr&, const SkillPtr&) {
    NOT_BUILT();
}

void GamePanel::showPotentialInfo(int, bool) {
    NOT_BUILT();
}
