/*
 * Gives the MapAmbience methods bodies that consist of NOT_BUILT() alone. Their parameters are
 * left unnamed, as nothing here reads them. No ambience state is touched outside that macro, and
 * the methods don't call one another, so no order among them arises here.
 */
#include "world/map_ambient_effect.h"

#include "base/not_built.h"

void MapAmbience::addAmbient(int) {
    NOT_BUILT();
}

void MapAmbience::addAmbientAt(int, int) {
    NOT_BUILT();
}

void MapAmbience::resetAmbientFlag() {
    NOT_BUILT();
}

bool MapAmbience::hasRain() const {
    NOT_BUILT();
}

bool MapAmbience::holds(AmbientType) const {
    NOT_BUILT();
}

void MapAmbience::updateAmbient() {
    NOT_BUILT();
}

void MapAmbience::paintAmbientBack(DrawSurface&) {
    NOT_BUILT();
}

void MapAmbience::paintAmbientMiddle(DrawSurface&) {
    NOT_BUILT();
}

void MapAmbience::paintAmbientFront(DrawSurface&) {
    NOT_BUILT();
}

void MapAmbience::paintAmbientLayerA(DrawSurface&) {
    NOT_BUILT();
}

void MapAmbience::paintAmbientLayerB(DrawSurface&) {
    NOT_BUILT();
}

void MapAmbience::paintFogBand(DrawSurface&) {
    NOT_BUILT();
}

void MapAmbience::setUpFog() {
    NOT_BUILT();
}
