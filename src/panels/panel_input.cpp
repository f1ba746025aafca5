#include "panels/game_panel.h"

#include "base/not_built.h"

void GamePanel::frameUpdate() {
    NOT_BUILT();
}

void GamePanel::tick() {
    NOT_BUILT();
}

void GamePanel::updateInput() {
    NOT_BUILT();
}

void GamePanel::updateInputBoxKeys() {
    NOT_BUILT();
}

void GamePanel::updateTabs() {
    NOT_BUILT();
}

void GamePanel::updateList() {
    NOT_BUILT();
}

void GamePanel::keyScroll(int) {
    NOT_BUILT();
}

bool GamePanel::isBagTab() const {
    NOT_BUILT();
}

bool GamePanel::gridPagingBlocksTabs() const {
    NOT_BUILT();
}

void GamePanel::gridPageKeys() {
    NOT_BUILT();
}
