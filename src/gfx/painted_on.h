#pragma once

#include <utility>

#include "gfx/draw_surface.h"

/// Tells for the length of a block what lies below its texts, so that they can be read there.
class PaintedOn {
public:
    PaintedOn(DrawSurface& surface, Ground ground)
        : g(surface), before(std::exchange(surface.ground, ground)) {}
    ~PaintedOn() { g.ground = before; }
    PaintedOn(const PaintedOn&) = delete;
    PaintedOn& operator=(const PaintedOn&) = delete;

private:
    DrawSurface& g;
    const Ground before;
};
