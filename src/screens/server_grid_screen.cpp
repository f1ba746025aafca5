/*
 * Holds the definitions of the server grid screen's methods, each consisting of NOT_BUILT() alone,
 * so no grid state is touched in these bodies.
 */
#include "screens/server_grid_screen.h"

#include "base/not_built.h"

void ServerGridScreen::setUp() {
    NOT_BUILT();
}

void ServerGridScreen::switchToMe() {
    NOT_BUILT();
}

void ServerGridScreen::update() {
    NOT_BUILT();
}

void ServerGridScreen::updateKey() {
    NOT_BUILT();
}

void ServerGridScreen::paint(DrawSurface&) {
    NOT_BUILT();
}

void ServerGridScreen::perform(int, const CommandParam&) {
    NOT_BUILT();
}

void ServerGridScreen::layoutGrid() {
    NOT_BUILT();
}
