#include "panels/game_panel.h"

#include "base/not_built.h"

void GamePanel::openShop(int) {
    NOT_BUILT();
}

void GamePanel::openSpecialShop() {
    NOT_BUILT();
}

void GamePanel::layoutShop() {
    NOT_BUILT();
}

void GamePanel::layoutSpecialShop() {
    NOT_BUILT();
}

void GamePanel::paintShop(DrawSurface&) {
    NOT_BUILT();
}

void GamePanel::selectShopItem() {
    NOT_BUILT();
}
