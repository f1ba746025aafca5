#include "panels/game_panel.h"

#include "base/not_built.h"

void GamePanel::openBagRight() {
    NOT_BUILT();
}

void GamePanel::layoutBag(Selection) {
    NOT_BUILT();
}

void GamePanel::paintBagList(DrawSurface&) {
    NOT_BUILT();
}

void GamePanel::selectBagItem() {
    NOT_BUILT();
}

void GamePanel::confirmUseItem(int, const std::string&, int, int) {
    NOT_BUILT();
}

void GamePanel::confirmSell(int, const std::string&, int) {
    NOT_BUILT();
}
