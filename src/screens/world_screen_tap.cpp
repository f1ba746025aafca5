/*
 * Tap handling and hit tests go directly to NOT_BUILT(), with no coordinates compared.
 */
#include "screens/world_screen.h"

#include "base/not_built.h"

bool WorldScreen::onTap() {
    NOT_BUILT();
}

void WorldScreen::onTapSettled() {
    NOT_BUILT();
}

void WorldScreen::onDoubleTap() {
    NOT_BUILT();
}

// A pointer result needs a return just as the bool ones here do, so none of these functions may
// continue past NOT_BUILT() to its closing brace.
FocusablePtr WorldScreen::objectAt(int, int) const {
    NOT_BUILT();
}

void WorldScreen::moveToPoint(int, int) {
    NOT_BUILT();
}

void WorldScreen::focusAndFire(const FocusablePtr&) {
    NOT_BUILT();
}

bool WorldScreen::hitMapPopup(int, int) {
    NOT_BUILT();
}

bool WorldScreen::hitNoticeBox(int, int) {
    NOT_BUILT();
}

void WorldScreen::showFocusMarker(const Focusable*) {
    NOT_BUILT();
}

bool WorldScreen::isPlayerBusy() const {
    NOT_BUILT();
}

bool WorldScreen::isCaptchaKeyRowTouched() const {
    NOT_BUILT();
}
