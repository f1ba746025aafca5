/*
 * Holds the image loading, the tile painting and the background layer queries of MapBackground.
 * Each body is NOT_BUILT() alone, so no image is stored and nothing is painted by any other
 * statement here.
 */
#include "world/map_background.h"

#include "base/not_built.h"

void MapBackground::loadTileImages() {
    NOT_BUILT();
}

void MapBackground::loadWaterImages() {
    NOT_BUILT();
}

void MapBackground::loadMapCommonImages() {
    NOT_BUILT();
}

void MapBackground::paintTile(DrawSurface&, int, int, int) {
    NOT_BUILT();
}

void MapBackground::paintTileAt(DrawSurface&, int, int, int, int) {
    NOT_BUILT();
}

void MapBackground::paintTiles(DrawSurface&) {
    NOT_BUILT();
}

void MapBackground::paintWaterTiles(DrawSurface&) {
    NOT_BUILT();
}

BgImageLayer* MapBackground::findBgLayerById(int) const {
    NOT_BUILT();
}

bool MapBackground::isBgLayerRepeated(int) const {
    NOT_BUILT();
}
