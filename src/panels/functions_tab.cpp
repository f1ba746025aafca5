#include "panels/game_panel.h"

#include "base/not_built.h"

void GamePanel::layoutFunctions() {
    NOT_BUILT();
}

void GamePanel::paintFunctions(DrawSurface&) {
    NOT_BUILT();
}

void GamePanel::selectFunction() {
    NOT_BUILT();
}

void GamePanel::showPlayerInfo() {
    NOT_BUILT();
}

void GamePanel::openCollection() {
    NOT_BUILT();
}

void GamePanel::requestPet1() {
    NOT_BUILT();
}

void GamePanel::requestPet2() {
    NOT_BUILT();
}

void GamePanel::layoutSettings() {
    NOT_BUILT();
}
