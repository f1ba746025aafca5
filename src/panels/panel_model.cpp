/*
 * Defines the panel's set-up, showing, closing and selection reset; each body is NOT_BUILT()
 * alone, and the two methods with a parameter leave it unnamed.
 */
#include "panels/game_panel.h"

#include "base/not_built.h"

void GamePanel::setUp() {
    NOT_BUILT();
}

void GamePanel::initRememberedTabs() {
    NOT_BUILT();
}

void GamePanel::setType(PanelPlacement) {
    NOT_BUILT();
}

void GamePanel::show() {
    NOT_BUILT();
}

void GamePanel::back() {
    NOT_BUILT();
}

void GamePanel::closeNow() {
    NOT_BUILT();
}

void GamePanel::openSecondBag() {
    NOT_BUILT();
}

void GamePanel::resetSelection() {
    NOT_BUILT();
}

void GamePanel::restoreScroll(int) {
    NOT_BUILT();
}
