#include "panels/game_panel.h"

#include "base/not_built.h"

void GamePanel::openTrade(const CharacterPtr&) {
    NOT_BUILT();
}

void GamePanel::layoutTradeList(OfferSide) {
    NOT_BUILT();
}

void GamePanel::updateTrade() {
    NOT_BUILT();
}

void GamePanel::paintTradeList(DrawSurface&, OfferSide) {
    NOT_BUILT();
}

void GamePanel::selectTradeItem() {
    NOT_BUILT();
}

void GamePanel::askTradeMoney() {
    NOT_BUILT();
}

void GamePanel::askTradeQuantity() {
    NOT_BUILT();
}
