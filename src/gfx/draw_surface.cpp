#include "gfx/draw_surface.h"

#include "base/not_built.h"

void DrawSurface::translate(int, int) {
    NOT_BUILT();
}

void DrawSurface::setClip(int, int, int, int) {
    NOT_BUILT();
}

void DrawSurface::fillRect(int, int, int, int) {
    NOT_BUILT();
}

void DrawSurface::fillRectAlpha(int, int, int, int, int, float) {
    NOT_BUILT();
}

void DrawSurface::dimRect(int, int, int, int) {
    NOT_BUILT();
}

void DrawSurface::drawRect(int, int, int, int) {
    NOT_BUILT();
}

void DrawSurface::fillRoundedBox(int, int, int, int, int, int) {
    NOT_BUILT();
}

void DrawSurface::drawLine(int, int, int, int) {
    NOT_BUILT();
}

void DrawSurface::drawThickLine(int, int, int, int, int) {
    NOT_BUILT();
}

void DrawSurface::drawLabel(const GameFont&, const std::string&, int, int, int, const Color&) {
    NOT_BUILT();
}
