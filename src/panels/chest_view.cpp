#include "panels/game_panel.h"

#include "base/not_built.h"

void GamePanel::openChest() {
    NOT_BUILT();
}

void GamePanel::layoutChest() {
    NOT_BUILT();
}

void GamePanel::paintChest(DrawSurface&) {
    NOT_BUILT();
}

void GamePanel::selectChestItem() {
    NOT_BUILT();
}

void GamePanel::selectChestPage(int) {
    NOT_BUILT();
}
