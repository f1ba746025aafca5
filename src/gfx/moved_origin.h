#pragma once

#include "gfx/draw_surface.h"

/// Moves the surface's origin for the length of a block, whatever the block does with it or throws.
class MovedOrigin {
public:
    MovedOrigin(DrawSurface& surface, int dx, int dy)
        : g(surface), oldX(surface.getTranslateX()), oldY(surface.getTranslateY()) {
        g.translate(dx, dy);
    }
    ~MovedOrigin() { g.translate(oldX - g.getTranslateX(), oldY - g.getTranslateY()); }
    MovedOrigin(const MovedOrigin&) = delete;
    MovedOrigin& operator=(const MovedOrigin&) = delete;

private:
    DrawSurface& g;
    const int oldX;
    const int oldY;
};
