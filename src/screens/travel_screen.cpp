#include "screens/travel_screen.h"

#include "base/not_built.h"

void TravelScreen::open(int, int) {
    NOT_BUILT();
}

void TravelScreen::switchToMe() {
    NOT_BUILT();
}

void TravelScreen::update() {
    NOT_BUILT();
}

void TravelScreen::updateKey() {
    NOT_BUILT();
}

void TravelScreen::paint(DrawSurface&) {
    NOT_BUILT();
}

void TravelScreen::perform(int, const CommandParam&) {
    NOT_BUILT();
}

void TravelScreen::scatterStars() {
    NOT_BUILT();
}
