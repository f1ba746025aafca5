#pragma once

#include <utility>
#include <vector>

#include "gfx/draw_surface.h"
#include "platform/quad_batch.h"

/// A painted rectangle in game units.
struct PaintedBox {
    float left, top, right, bottom;
};

/// What `paint` puts on the surface, in its order. Each letter of a text is a box.
template <class Paint>
std::vector<PaintedBox> paintedBoxes(DrawSurface& g, Paint paint) {
    platform::RecordingQuadSink recorded;
    platform::QuadBatch batch(recorded);
    platform::QuadBatch* const former = std::exchange(g.batch, &batch);
    paint(g);
    batch.flush();
    g.batch = former;
    const auto zoom = static_cast<float>(g.zoom);
    std::vector<PaintedBox> boxes;
    for (const auto& run : recorded.runs)
        for (const platform::Quad& quad : run.quads) {
            const platform::Vertex &topLeft = quad.corners[0], &bottomRight = quad.corners[2];
            boxes.push_back({topLeft.x / zoom, topLeft.y / zoom, bottomRight.x / zoom, bottomRight.y / zoom});
        }
    return boxes;
}
