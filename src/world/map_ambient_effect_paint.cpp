/*
 * Holds the paint methods of MapAmbientEffect and two const tests on its state. Each body is
 * NOT_BUILT() alone, so nothing is drawn on the surface by any other statement here.
 */
#include "world/map_ambient_effect.h"

#include "base/not_built.h"

void MapAmbientEffect::paintBack(DrawSurface&) {
    NOT_BUILT();
}

void MapAmbientEffect::paintMiddle(DrawSurface&) {
    NOT_BUILT();
}

void MapAmbientEffect::paintFront(DrawSurface&) {
    NOT_BUILT();
}

void MapAmbientEffect::paintLayerA(DrawSurface&) {
    NOT_BUILT();
}

void MapAmbientEffect::paintLayerB(DrawSurface&) {
    NOT_BUILT();
}

void MapAmbientEffect::paintLeaf(DrawSurface&, const Item&) {
    NOT_BUILT();
}

bool MapAmbientEffect::isOnScreen(const Item&) const {
    NOT_BUILT();
}

bool MapAmbientEffect::isLeafLike() const {
    NOT_BUILT();
}
