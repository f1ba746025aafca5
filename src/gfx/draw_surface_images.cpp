#include "gfx/draw_surface.h"

#include "base/not_built.h"

void DrawSurface::drawRegion(const ImagePtr&, int, int, int, int, int, int, int, int) {
    NOT_BUILT();
}

void DrawSurface::drawRegionF(const ImagePtr&, int, int, int, int, int, float, float, int) {
    NOT_BUILT();
}

void DrawSurface::drawRegionAt(const ImagePtr&, float, float, int, int, int, int, int, int) {
    NOT_BUILT();
}

void DrawSurface::drawRegionAtF(const ImagePtr&, int, int, int, int, int, float, float, int) {
    NOT_BUILT();
}

void DrawSurface::drawImage(const ImagePtr&, int, int, int) {
    NOT_BUILT();
}

void DrawSurface::drawImageF(const ImagePtr&, float, float, int) {
    NOT_BUILT();
}

void DrawSurface::drawImageScaled(const ImagePtr&, int, int, int, int, bool) {
    NOT_BUILT();
}

void DrawSurface::drawImageScaledScreen(const ImagePtr&, int, int, int, int) {
    NOT_BUILT();
}

ImagePtr DrawSurface::blend(const ImagePtr&, float, int) {
    NOT_BUILT();
}
