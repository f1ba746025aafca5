/*
 * Holds the update methods of MapAmbientEffect. Each body is NOT_BUILT() alone, and update()
 * itself names none of the more special ones.
 */
#include "world/map_ambient_effect.h"

#include "base/not_built.h"

void MapAmbientEffect::update() {
    NOT_BUILT();
}

void MapAmbientEffect::updateRain() {
    NOT_BUILT();
}

void MapAmbientEffect::updateLeaves() {
    NOT_BUILT();
}

void MapAmbientEffect::updateStars() {
    NOT_BUILT();
}

void MapAmbientEffect::updateShip() {
    NOT_BUILT();
}

void MapAmbientEffect::updateDots() {
    NOT_BUILT();
}

void MapAmbientEffect::updateShimmer() {
    NOT_BUILT();
}

void MapAmbientEffect::driftFog() {
    NOT_BUILT();
}
