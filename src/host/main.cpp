#include "host/main.h"

#include "base/not_built.h"

void Main::start() {
    NOT_BUILT();
}

void Main::fixedStep() {
    NOT_BUILT();
}

void Main::frame(const std::vector<platform::InputEvent>&) {
    NOT_BUILT();
}

void Main::setPaused(bool) {
    NOT_BUILT();
}

void Main::quit() {
    NOT_BUILT();
}

void Main::requestQuit() {
    NOT_BUILT();
}

void Main::hideKeyboard() {
    NOT_BUILT();
}

void Main::checkStoredVersion(bool) {
    NOT_BUILT();
}

void Main::initOnce() {
    NOT_BUILT();
}

void Main::routeInput(const std::vector<platform::InputEvent>&) {
    NOT_BUILT();
}

void Main::wipeRecords() {
    NOT_BUILT();
}
