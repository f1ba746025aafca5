#include "panels/game_panel.h"

#include "base/not_built.h"

void GamePanel::openCombine() {
    NOT_BUILT();
}

void GamePanel::layoutCombine() {
    NOT_BUILT();
}

void GamePanel::updateCombine() {
    NOT_BUILT();
}

void GamePanel::paintCombine(DrawSurface&) {
    NOT_BUILT();
}

void GamePanel::selectCombineItem() {
    NOT_BUILT();
}

void GamePanel::clearCombineList() {
    NOT_BUILT();
}
