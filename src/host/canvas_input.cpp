#include "host/canvas_controller.h"

#include "base/not_built.h"

void CanvasController::onKeyPressed(int) {
    NOT_BUILT();
}

void CanvasController::onKeyReleased(int) {
    NOT_BUILT();
}

void CanvasController::onPointerPressed(int, int) {
    NOT_BUILT();
}

void CanvasController::onPointerDragged(int, int) {
    NOT_BUILT();
}

void CanvasController::onPointerReleased(int, int) {
    NOT_BUILT();
}

void CanvasController::onMouseWheel(int) {
    NOT_BUILT();
}

bool CanvasController::isPointerInRect(int, int, int, int) const {
    NOT_BUILT();
}

bool CanvasController::isHoverInRect(int, int, int, int) const {
    NOT_BUILT();
}

void CanvasController::clearKeyPressed() {
    NOT_BUILT();
}
