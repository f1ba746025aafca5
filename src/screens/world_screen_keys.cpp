/*
 * Key handling, firing and jumping each come down to a NOT_BUILT() call here, without reading key
 * state or the passed values.
 */
#include "screens/world_screen.h"

#include "base/not_built.h"

void WorldScreen::updateKey() {
    NOT_BUILT();
}

void WorldScreen::updateAutoFire() {
    NOT_BUILT();
}

void WorldScreen::eatBean() {
    NOT_BUILT();
}

void WorldScreen::doFire(bool) {
    NOT_BUILT();
}

void WorldScreen::jumpWithSpeed(int) {
    NOT_BUILT();
}

void WorldScreen::typeCaptcha(const std::string&) {
    NOT_BUILT();
}
