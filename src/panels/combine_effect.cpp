#include "panels/game_panel.h"

#include "base/not_built.h"

void GamePanel::startCombineEffect(int) {
    NOT_BUILT();
}

void GamePanel::tickCombineEffect() {
    NOT_BUILT();
}

void GamePanel::placeCombineIcons() {
    NOT_BUILT();
}

void GamePanel::combineNpcSay(int, const std::string&) {
    NOT_BUILT();
}

void GamePanel::paintCombineEffect(DrawSurface&) {
    NOT_BUILT();
}

void GamePanel::paintCombineScene(DrawSurface&) {
    NOT_BUILT();
}
