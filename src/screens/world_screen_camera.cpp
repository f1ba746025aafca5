#include "screens/world_screen.h"

#include "base/not_built.h"

void WorldScreen::updateCamera() {
    NOT_BUILT();
}

void WorldScreen::startWhiteFlash(int, int) {
    NOT_BUILT();
}

void WorldScreen::startDarkSky() {
    NOT_BUILT();
}

void WorldScreen::beginSummon(bool) {
    NOT_BUILT();
}

void WorldScreen::beginDismiss() {
    NOT_BUILT();
}

void WorldScreen::showSummonAt(int, int) {
    NOT_BUILT();
}

void WorldScreen::endSummon() {
    NOT_BUILT();
}
