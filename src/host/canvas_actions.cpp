#include "host/canvas_controller.h"

#include "base/not_built.h"

void CanvasController::performCanvasAction(int, const CommandParam&) {
    NOT_BUILT();
}

void CanvasController::showOkDialog(const std::string&) {
    NOT_BUILT();
}

void CanvasController::showCommandDialog(const std::string&, int, const CommandParam&) {
    NOT_BUILT();
}

void CanvasController::showTwoCommandDialog(const std::string&, const CommandPtr&, const CommandPtr&) {
    NOT_BUILT();
}

void CanvasController::showWaitDialog(const std::string&) {
    NOT_BUILT();
}

void CanvasController::closeDialog() {
    NOT_BUILT();
}

void CanvasController::hideWorldForLoading() {
    NOT_BUILT();
}

void CanvasController::onBackKey() {
    NOT_BUILT();
}

bool CanvasController::mustQuitOnPause() const {
    NOT_BUILT();
}

std::string CanvasController::formatGroupedNumber(std::int64_t) {
    NOT_BUILT();
}
