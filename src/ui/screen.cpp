#include "ui/screen.h"

#include "base/not_built.h"

bool ScreenShared::isCommandTouched(const CommandPtr&) {
    NOT_BUILT();
}

void Screen::switchToMe() {
    NOT_BUILT();
}

void Screen::updateKey() {
    NOT_BUILT();
}

void Screen::paint(DrawSurface&) {
    NOT_BUILT();
}
