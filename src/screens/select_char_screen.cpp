/*
 * Holds the definitions of the character selection screen's methods, each with NOT_BUILT() as its
 * whole body; row numbers, action ids and the draw surface are unnamed parameters and go unread.
 */
#include "screens/select_char_screen.h"

#include "base/not_built.h"

void SelectCharScreen::setUp() {
    NOT_BUILT();
}

void SelectCharScreen::loadRaceImages() {
    NOT_BUILT();
}

void SelectCharScreen::buildRows(int) {
    NOT_BUILT();
}

void SelectCharScreen::selectRow(int) {
    NOT_BUILT();
}

void SelectCharScreen::switchToMe() {
    NOT_BUILT();
}

void SelectCharScreen::update() {
    NOT_BUILT();
}

void SelectCharScreen::updateKey() {
    NOT_BUILT();
}

void SelectCharScreen::paint(DrawSurface&) {
    NOT_BUILT();
}

void SelectCharScreen::paintRow(DrawSurface&, int) {
    NOT_BUILT();
}

void SelectCharScreen::perform(int, const CommandParam&) {
    NOT_BUILT();
}
