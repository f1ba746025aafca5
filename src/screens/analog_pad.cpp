/*
 * Derives the pad's size class and its touch zone from the canvas measures.
 */
#include "screens/analog_pad.h"

#include "base/not_built.h"
#include "host/canvas_controller.h"
#include "host/client_instance.h"

// Exactly one size flag ends up set: small up to 299 pixels, medium from 300 to 380, large above.
void AnalogPad::layout() {
    const CanvasController& canvas = *client.canvas;
    sizeSmall = canvas.screenWidth <= 299;
    sizeLarge = canvas.screenWidth > 380;
    sizeMedium = !sizeSmall && !sizeLarge;
    zoneLeft = 0;
    zoneTop = canvas.halfHeight / 2;
    // The division comes first and drops the remainder: a halfWidth of 201 gives 50 * 3 - 20 =
    // 130.
    zoneRight = sizeLarge ? canvas.halfWidth / 4 * 3 - 20 : canvas.halfWidth;
    zoneBottom = sizeLarge ? canvas.screenHeight : canvas.screenHeight - 80;
}

void AnalogPad::updatePad() {
    NOT_BUILT();
}

void AnalogPad::releasePadKeys() {
    NOT_BUILT();
}

bool AnalogPad::isSteady(int) const {
    NOT_BUILT();
}

void AnalogPad::paintPad(DrawSurface&) {
    NOT_BUILT();
}

bool AnalogPad::isPadActive() const {
    NOT_BUILT();
}

bool AnalogPad::claimsPointer() const {
    NOT_BUILT();
}
