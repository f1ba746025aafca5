#include "host/canvas_controller.h"

#include "base/not_built.h"

void CanvasController::paintCanvas() {
    NOT_BUILT();
}

void CanvasController::paintLoadingScreen(DrawSurface&) {
    NOT_BUILT();
}

void CanvasController::paintLoadingIcon(int, int, DrawSurface&) {
    NOT_BUILT();
}

void CanvasController::resetGraphicsOrigin(DrawSurface&) {
    NOT_BUILT();
}

void CanvasController::setWorldOrigin(DrawSurface&) {
    NOT_BUILT();
}

bool CanvasController::isPointInView(int, int) const {
    NOT_BUILT();
}
