/*
 * Looks up the flags of a map tile by column and row. The other MapBackground methods here hold
 * NOT_BUILT() alone.
 */
#include "world/map_background.h"

#include "base/not_built.h"

bool MapBackground::tileHasAllFlags(int, int, int) const {
    NOT_BUILT();
}

int MapBackground::tileFlagsAt(int col, int row) const {
    constexpr int outside = 1000;
    // Rows lie one after another: with a mapWidth of 20, column 3 of row 2 is cell 43, and column
    // -1 of row 1 is cell 19, the end of row 0.
    const int cell = col + row * mapWidth;  // a column too far to the right is the next row's
    // An empty tileFlags makes every cell an outside one.
    return cell >= 0 && cell < std::ssize(tileFlags) ? tileFlags[static_cast<std::size_t>(cell)] : outside;
}

int MapBackground::tileFlagsAtPixel(int, int) const {
    NOT_BUILT();
}

void MapBackground::setTileFlags(int, int, int) {
    NOT_BUILT();
}

void MapBackground::clearTileFlags(int, int, int) {
    NOT_BUILT();
}

bool MapBackground::readMapFile(int) {
    NOT_BUILT();
}

void MapBackground::reloadTilesIfChanged() {
    NOT_BUILT();
}

void MapBackground::loadTiles(int) {
    NOT_BUILT();
}

void MapBackground::addFlagIfTileListed(int, const std::vector<int>&, int) {
    NOT_BUILT();
}

bool MapBackground::isMapKindA() const {
    NOT_BUILT();
}

bool MapBackground::isEventMap() const {
    NOT_BUILT();
}

bool MapBackground::isCurrentMapListed() const {
    NOT_BUILT();
}

bool MapBackground::isMapKindB() const {
    NOT_BUILT();
}

bool MapBackground::hasWaterSurfaceEffect() const {
    NOT_BUILT();
}
