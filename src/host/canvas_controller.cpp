#include "host/canvas_controller.h"

#include "base/not_built.h"

void CanvasController::start() {
    NOT_BUILT();
}

void CanvasController::initialise() {
    NOT_BUILT();
}

void CanvasController::resetViewForDialog() {
    NOT_BUILT();
}

void CanvasController::clearPointerState() {
    NOT_BUILT();
}

ImagePtr CanvasController::loadScaledImage(const std::string&) {
    NOT_BUILT();
}

ImagePtr CanvasController::loadZoomImage(const std::string&) {
    NOT_BUILT();
}

ImagePtr CanvasController::loadResImage(const std::string&) {
    NOT_BUILT();
}

std::string CanvasController::stripPng(const std::string&) {
    NOT_BUILT();
}
