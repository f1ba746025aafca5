/*
 * Holds the creation, movement and painting entry points of ItemMap, each with NOT_BUILT as its
 * body, so no argument is read here.
 */
#include "world/item_map.h"

#include "base/not_built.h"

ItemMapPtr ItemMap::lying(ClientInstance&, int, int, int, int, int, int) {
    NOT_BUILT();
}

ItemMapPtr ItemMap::dropped(ClientInstance&, int, int, int, int, int, int) {
    NOT_BUILT();
}

void ItemMap::flyTo(int, int) {
    NOT_BUILT();
}

void ItemMap::update() {
    NOT_BUILT();
}

void ItemMap::paint(DrawSurface&) {
    NOT_BUILT();
}

void ItemMap::paintAura(DrawSurface&) {
    NOT_BUILT();
}

void ItemMap::buildAura(int) {
    NOT_BUILT();
}
