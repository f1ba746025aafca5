#include "screens/radar_screen.h"

#include "base/not_built.h"

void RadarScreen::prepare() {
    NOT_BUILT();
}

void RadarScreen::openRadar(const Cards&, int, int) {
    NOT_BUILT();
}

void RadarScreen::filterActiveEntries() {
    NOT_BUILT();
}

void RadarScreen::switchToMe() {
    NOT_BUILT();
}

void RadarScreen::update() {
    NOT_BUILT();
}

void RadarScreen::updateKey() {
    NOT_BUILT();
}

void RadarScreen::paint(DrawSurface&) {
    NOT_BUILT();
}

void RadarScreen::fillPage() {
    NOT_BUILT();
}

void RadarScreen::updateTouch() {
    NOT_BUILT();
}

void RadarScreen::scrollText(int) {
    NOT_BUILT();
}

void RadarScreen::moveSelection(bool) {
    NOT_BUILT();
}

void RadarScreen::turnPage(bool) {
    NOT_BUILT();
}

void RadarScreen::toggleActiveFilter() {
    NOT_BUILT();
}

void RadarScreen::doRadarAction(Button) {
    NOT_BUILT();
}
