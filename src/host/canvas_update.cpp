#include "host/canvas_controller.h"

#include "base/not_built.h"

void CanvasController::updateCanvas() {
    NOT_BUILT();
}

void CanvasController::showMarquee(const std::string&) {
    NOT_BUILT();
}

void CanvasController::resetToLoginScreen(Screen&) {
    NOT_BUILT();
}

void CanvasController::onConnectionLost(bool) {
    NOT_BUILT();
}

void CanvasController::onConnectFailed(bool) {
    NOT_BUILT();
}

void CanvasController::connectMainServer() {
    NOT_BUILT();
}

void CanvasController::connectSecondServer() {
    NOT_BUILT();
}

bool CanvasController::startSwipe(int, int, int) {
    NOT_BUILT();
}

void CanvasController::updateSwipes() {
    NOT_BUILT();
}
