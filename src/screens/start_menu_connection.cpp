/*
 * Holds the connection, server switch and download half of StartMenuScreen, whose other methods
 * are defined in start_menu_screen.cpp; each body here is NOT_BUILT() alone and reads none of the
 * class's fields.
 */
#include "screens/start_menu_screen.h"

#include "base/not_built.h"

void StartMenuScreen::enterStartMenuState() {
    NOT_BUILT();
}

void StartMenuScreen::openStartMenu() {
    NOT_BUILT();
}

void StartMenuScreen::showDownloadOffer() {
    NOT_BUILT();
}

void StartMenuScreen::startDownload() {
    NOT_BUILT();
}

void StartMenuScreen::cancelDownload() {
    NOT_BUILT();
}

void StartMenuScreen::updateConnection() {
    NOT_BUILT();
}

void StartMenuScreen::updateServerSwitch() {
    NOT_BUILT();
}

void StartMenuScreen::paintConnectionDot(DrawSurface&) {
    NOT_BUILT();
}

void StartMenuScreen::paintDownload(DrawSurface&) {
    NOT_BUILT();
}
