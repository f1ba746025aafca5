/*
 * The touch update steps are independent NOT_BUILT() calls; none calls another here, so this code
 * sets no order between them.
 */
#include "screens/world_screen.h"

#include "base/not_built.h"

bool WorldScreen::isTouchBlocked() const {
    NOT_BUILT();
}

void WorldScreen::updateTouchControls() {
    NOT_BUILT();
}

void WorldScreen::updateAnalogButtons() {
    NOT_BUILT();
}

void WorldScreen::updateHover() {
    NOT_BUILT();
}

void WorldScreen::updateCaptchaKeys() {
    NOT_BUILT();
}

void WorldScreen::updateDragPan() {
    NOT_BUILT();
}

void WorldScreen::updateWorldTap() {
    NOT_BUILT();
}
