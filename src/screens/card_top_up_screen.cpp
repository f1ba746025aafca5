#include "screens/card_top_up_screen.h"

#include "base/not_built.h"

void CardTopUpScreen::reset() {
    NOT_BUILT();
}

void CardTopUpScreen::switchToMe() {
    NOT_BUILT();
}

void CardTopUpScreen::keyPress(int) {
    NOT_BUILT();
}

void CardTopUpScreen::update() {
    NOT_BUILT();
}

void CardTopUpScreen::updateKey() {
    NOT_BUILT();
}

void CardTopUpScreen::paint(DrawSurface&) {
    NOT_BUILT();
}

void CardTopUpScreen::perform(int, const CommandParam&) {
    NOT_BUILT();
}
