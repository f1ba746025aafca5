#include "panels/game_panel.h"

#include "base/not_built.h"

void GamePanel::buildItemPopup(const ItemPtr&) {
    NOT_BUILT();
}

int GamePanel::itemPowerDelta(Item*) {
    NOT_BUILT();
}

void GamePanel::popupAddWrapped(InfoPopup&, const std::string&) {
    NOT_BUILT();
}

void GamePanel::paintPanelPopup(DrawSurface&) {
    NOT_BUILT();
}

void GamePanel::setPopupProgress(int, int) {
    NOT_BUILT();
}

void GamePanel::paintItemStarsFrame(DrawSurface&, int, int, int, int) {
    NOT_BUILT();
}

void GamePanel::paintItemGlow(DrawSurface&, int, int, int, int, int, int) {
    NOT_BUILT();
}

bool GamePanel::isSelectedItemAuto(const ItemAuto&) const {
    NOT_BUILT();
}
