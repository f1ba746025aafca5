/*
 * Holds the button, action and painting half of StartMenuScreen; each body is NOT_BUILT() alone.
 * The connection and download methods of the same class are in start_menu_connection.cpp, so both
 * files depend on one header.
 */
#include "screens/start_menu_screen.h"

#include "base/not_built.h"

void StartMenuScreen::setUp() {
    NOT_BUILT();
}

void StartMenuScreen::buildMenuItems() {
    NOT_BUILT();
}

void StartMenuScreen::switchToMe() {
    NOT_BUILT();
}

void StartMenuScreen::enterStartMenu() {
    NOT_BUILT();
}

void StartMenuScreen::selectServer() {
    NOT_BUILT();
}

void StartMenuScreen::setCentreToFocused() {
    NOT_BUILT();
}

void StartMenuScreen::update() {
    NOT_BUILT();
}

void StartMenuScreen::updateKey() {
    NOT_BUILT();
}

void StartMenuScreen::paint(DrawSurface&) {
    NOT_BUILT();
}

void StartMenuScreen::paintMenu(DrawSurface&) {
    NOT_BUILT();
}

void StartMenuScreen::perform(int, const CommandParam&) {
    NOT_BUILT();
}

void StartMenuScreen::showRestartDialog() {
    NOT_BUILT();
}
