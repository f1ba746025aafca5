#include "ui/controls.h"

#include "base/math_util.h"

bool Controls::isPointerInRect(int x, int y, int w, int h) const {
    return (pointerDown || pointerReleased) && MathUtil::pointInRect(x, y, w, h, pointerX, pointerY);
}

bool Controls::isHoverInRect(int x, int y, int w, int h) const {
    return MathUtil::pointInRect(x, y, w, h, hoverX, hoverY);
}

void Controls::clearKeyPressed() {
    keysPressed.fill(false);
    pointerReleased = false;
}
