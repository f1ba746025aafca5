/*
 * Answers questions about the pointer and takes presses away once they are used. An ended press
 * stays readable until takeRelease or clearPointerState removes it; a press still under way
 * survives takeRelease but not clearPointerState.
 */
#include "ui/controls.h"

#include <algorithm>

#include "base/math_util.h"
#include "host/client_instance.h"
#include "platform/input.h"
#include "platform/platform.h"
#include "ui/dialogs.h"
#include "ui/world_base.h"

bool Controls::isPointerInRect(int x, int y, int w, int h) const {
    return press != Press::none && MathUtil::pointInRect(x, y, w, h, pointerX, pointerY);
}

bool Controls::isHoverInRect(int x, int y, int w, int h) const {
    return MathUtil::pointInRect(x, y, w, h, hoverX, hoverY);
}

void Controls::clearKeyPressed() {
    keysPressed.fill(false);
    takeRelease();
}

bool Controls::takeRelease() {
    if (!pointerReleased()) return false;
    press = Press::none;
    return true;
}

void Controls::clearPointerState() {
    press = Press::none;
    pointerActive = false;
    client.dialogs->world->forgetPress();
}

bool Controls::dropPresses() {
    // Has to be asked before the two clearing calls, which wipe what it looks at.
    const bool hasAny = press != Press::none || std::ranges::count(keysPressed, true) > 0;
    clearKeyPressed();
    clearPointerState();
    lastTypedKey = 0;
    return hasAny;
}

void Controls::hideKeyboard() {
    platform::Input& input = *client.platform().input;
    if (input.isScreenKeyboardVisible()) input.stopTextInput();
}
