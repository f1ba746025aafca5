/*
 * Defines methods of CreateCharScreen, each with NOT_BUILT() as its whole body. Their parameters
 * are unnamed, as no body reads them.
 */
#include "screens/create_char_screen.h"

#include "base/not_built.h"

void CreateCharScreen::reset() {
    NOT_BUILT();
}

void CreateCharScreen::loadPreviewTiles(const std::array<int, 3>&) {
    NOT_BUILT();
}

void CreateCharScreen::loadPreviewObjects(const std::array<int, 3>&) {
    NOT_BUILT();
}

void CreateCharScreen::applyRacePreview() {
    NOT_BUILT();
}

void CreateCharScreen::switchToMe() {
    NOT_BUILT();
}

void CreateCharScreen::keyPress(int) {
    NOT_BUILT();
}

void CreateCharScreen::update() {
    NOT_BUILT();
}

void CreateCharScreen::updateKey() {
    NOT_BUILT();
}

void CreateCharScreen::handleTap() {
    NOT_BUILT();
}

void CreateCharScreen::perform(int, const CommandParam&) {
    NOT_BUILT();
}
