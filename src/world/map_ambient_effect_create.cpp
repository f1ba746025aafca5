/*
 * Holds the constructor of MapAmbientEffect and its create methods, with NOT_BUILT() as the whole
 * of each body.
 */
#include "world/map_ambient_effect.h"

#include "base/not_built.h"

// client and type are set by the initialisers, before the body runs.
MapAmbientEffect::MapAmbientEffect(ClientInstance& instance, AmbientType ambientType)
    : client(instance), type(ambientType) {
    NOT_BUILT();
}

void MapAmbientEffect::createRain() {
    NOT_BUILT();
}

void MapAmbientEffect::createLeaves() {
    NOT_BUILT();
}

void MapAmbientEffect::createStars() {
    NOT_BUILT();
}

void MapAmbientEffect::createShip() {
    NOT_BUILT();
}

void MapAmbientEffect::createDots() {
    NOT_BUILT();
}

void MapAmbientEffect::createShimmer() {
    NOT_BUILT();
}

void MapAmbientEffect::resetShip() {
    NOT_BUILT();
}
