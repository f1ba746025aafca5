#include "gfx/game_display.h"

#include "base/not_built.h"

void GuiScale::initGuiScale() {
    NOT_BUILT();
}

void GameDisplay::chooseZoom(int, int) {
    NOT_BUILT();
}

int GameDisplay::guiWidthInt() const {
    NOT_BUILT();
}

int GameDisplay::guiHeightInt() const {
    NOT_BUILT();
}

int GameDisplay::getWidth() const {
    NOT_BUILT();
}

int GameDisplay::getHeight() const {
    NOT_BUILT();
}

void GameDisplay::forwardPaint(DrawSurface&) {
    NOT_BUILT();
}

void GameDisplay::forwardKey(int) {
    NOT_BUILT();
}
