#include "panels/game_panel.h"

#include "base/not_built.h"

void GamePanel::openOptionList() {
    NOT_BUILT();
}

void GamePanel::layoutOptionList() {
    NOT_BUILT();
}

void GamePanel::paintOptionList(DrawSurface&) {
    NOT_BUILT();
}

void GamePanel::selectOption() {
    NOT_BUILT();
}
