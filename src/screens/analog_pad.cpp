#include "screens/analog_pad.h"

#include "base/not_built.h"

void AnalogPad::layout() {
    NOT_BUILT();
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
