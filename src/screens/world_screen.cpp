/*
 * Each WorldScreen method here hands control straight to NOT_BUILT() and neither reads its
 * arguments nor touches a member of the screen itself.
 */
#include "screens/world_screen.h"

#include "base/not_built.h"

void WorldScreen::loadHudImages() {
    NOT_BUILT();
}

void WorldScreen::makeScreen() {
    NOT_BUILT();
}

void WorldScreen::releaseGameScreen() {
    NOT_BUILT();
}

void WorldScreen::switchToMe() {
    NOT_BUILT();
}

void WorldScreen::resetCommands() {
    NOT_BUILT();
}

void WorldScreen::clearWorld() {
    NOT_BUILT();
}

void WorldScreen::loadSpecialPictures() {
    NOT_BUILT();
}

void WorldScreen::resetSparks() {
    NOT_BUILT();
}

void WorldScreen::paintProgressBar(DrawSurface&, const BarPieces&, float, float, int, float) {
    NOT_BUILT();
}

void WorldScreen::clearCreationFlag() {
    NOT_BUILT();
}

// A bool function may not run off its closing brace, so this one, like the two after it, relies on
// NOT_BUILT() not coming back to the caller normally.
bool WorldScreen::isMapId53To62() const {
    NOT_BUILT();
}

bool WorldScreen::isMapIdAbove62() const {
    NOT_BUILT();
}

bool WorldScreen::isBagFull() const {
    NOT_BUILT();
}

void WorldScreen::showNpcMenu(const std::vector<std::string>&, const NpcPtr&) {
    NOT_BUILT();
}
