/*
 * Reads a map's grid of tile ids, derives flags for its cells and answers questions about them.
 * readMapFile loads the grid, installTiles takes it over with all flags at zero, and loadTiles
 * sets the flags from the type lists of a tile set, so it has to come after the grid. Pixel and
 * cell queries share one index, column plus row times width. The last methods sort the current map
 * by lists of map numbers.
 */
#include "world/map/map_tiles.h"

#include <iterator>
#include <string>
#include <utility>

#include "base/among.h"
#include "base/byte_reader.h"
#include "base/logger.h"
#include "base/resource_opener.h"
#include "host/client_instance.h"
#include "world/map/battle_zone_info.h"
#include "world/scene.h"

namespace {

// The bits are 512 + 256 + 128 + 64 + 32 + 8, so a cell outside counts as BlockLeft, but not as
// Ground or BlockRight.
constexpr int outside = 1000;  // all flags but ground and a wall to the right

constexpr int kindA[] = {51, 103, 112, 113, 129, 130};
constexpr int kindB[] = {45, 46, 48, 51, 52, 103, 112, 113, 115, 117, 118, 119, 120, 121, 125, 129, 130};
constexpr int withoutSkills[] = {21, 22, 23, 39, 40, 41};
constexpr int withoutWaterSurface[] = {54, 55, 56, 57, 138, 167};

}  // namespace

TileGrid TileGrid::read(ByteReader& in) {
    TileGrid grid;
    grid.width = in.readUnsignedByte();
    grid.height = in.readUnsignedByte();
    const int cells = in.checkedCount(grid.width * grid.height);
    // Sized by the bytes left after the two dimensions, so it can be longer than the grid, with
    // zeros at the end. generate_n doesn't grow the list, so the cells must not outnumber those
    // bytes.
    grid.tileIds.assign(static_cast<std::size_t>(in.available()), 0);
    std::generate_n(grid.tileIds.begin(), cells, [&] { return in.readUnsignedByte(); });
    return grid;
}

std::optional<TileGrid> TileGrid::load(ClientInstance& client, int mapId) {
    std::optional<TileGrid> grid;
    if (auto file = client.resources->openResourceStream("/mymap/" + std::to_string(mapId)))
        client.guard("ERR map file: ", [&] { grid = read(*file); });
    return grid;
}

int MapBackground::flagsOf(int cell) const {
    return cell >= 0 && cell < std::ssize(tileFlags) ? tileFlags[static_cast<std::size_t>(cell)] : outside;
}

bool MapBackground::tileHasAllFlags(int x, int y, int mask) const {
    const int cell = cellAtPixel(x, y);
    // Checks the range itself, because the value flagsOf gives for outside would make a test for
    // Water succeed there. All bits of the mask must be set.
    return cell >= 0 && cell < std::ssize(tileFlags) && (flagsOf(cell) & mask) == mask;
}

int MapBackground::tileFlagsAt(int col, int row) const {
    return flagsOf(col + row * mapWidth);  // a column too far to the right is the next row's
}

int MapBackground::tileFlagsAtPixel(int x, int y) const {
    return flagsOf(cellAtPixel(x, y));
}

bool MapBackground::isInGround(int x, int y) const {
    // Looks one pixel above y, so feet at 240, on top of a tile, are tested against the tile above
    // it. A cell blocked on both sides counts like ground.
    const auto is = [&](int flags) { return tileHasAllFlags(x, y - 1, flags); };
    return is(TileFlag::Ground) || is(TileFlag::BlockLeft | TileFlag::BlockRight);
}

// Each round moves to the top of the next tile up, so the result can pass the limit by less than a
// tile: from 250 with limit 230, in solid ground, it goes to 240 and then 216.
int MapBackground::floorAbove(int x, int y, int highest) const {
    while (y > highest && isInGround(x, y)) y = snapYToTile(y - 1);
    return y;
}

void MapBackground::setTileFlags(int x, int y, int mask) {
    // Unlike the queries, changing a cell outside the lists throws.
    tileFlags.at(static_cast<std::size_t>(cellAtPixel(x, y))) |= mask;
}

void MapBackground::clearTileFlags(int x, int y, int mask) {
    tileFlags.at(static_cast<std::size_t>(cellAtPixel(x, y))) &= ~mask;
}

bool MapBackground::readMapFile(int id) {
    std::optional<TileGrid> grid = TileGrid::load(client, id);
    // Without a grid, the tiles of the earlier map stay in place.
    if (grid) installTiles(std::move(*grid));
    return grid.has_value();
}

void MapBackground::installTiles(TileGrid grid) {
    mapWidth = grid.width;
    mapHeight = grid.height;
    mapWidthPx = mapWidth * tileSize;
    mapHeightPx = mapHeight * tileSize;
    tileIds = std::move(grid.tileIds);
    // As long as the ids, so that one index fits both lists.
    tileFlags.assign(tileIds.size(), 0);
    hasGround = true;
}

void MapBackground::reloadTilesIfChanged() {
    if (tileSetId == loadedTileSetId) return;
    loadTileImages();
    loadedTileSetId = tileSetId;
}

void MapBackground::loadTiles(int tileSet) {
    client.logger->debugLog("load tile ID= " + std::to_string(tileSet));
    // Sets count from 1 and the table from 0. An unknown set is logged and leaves the flags
    // untouched.
    if (tileSet < 1 || tileSet > std::ssize(tileTypes)) {
        client.logger->logError("Error Load Map: no tile types for tile set " + std::to_string(tileSet));
        return;
    }
    // Flags are only added, so an id in several lists collects them all: Ground and BlockRight
    // give 6. A second call with another set would mix both.
    for (int cell = 0; cell < mapWidth * mapHeight; ++cell)
        for (const TileTypeEntry& entry : tileTypes[static_cast<std::size_t>(tileSet - 1)])
            addFlagIfTileListed(cell, entry.tileIds, entry.flag);
}

void MapBackground::addFlagIfTileListed(int cell, const std::vector<int>& list, int value) {
    const auto place = static_cast<std::size_t>(cell);
    if (isAmong(list, tileIds.at(place))) tileFlags.at(place) |= value;
}

bool MapBackground::isMapKindA() const {
    return isAmong(kindA, mapId);
}

bool MapBackground::isEventMap() const {
    // Without a battle zone no map is the event map.
    const auto& event = client.scene->battleZone;
    return event && event->mapId == mapId;
}

bool MapBackground::isCurrentMapListed() const {
    return isAmong(withoutSkills, mapId);
}

bool MapBackground::isMapKindB() const {
    return mapNoFightFlag || isAmong(kindB, mapId);
}

bool MapBackground::hasWaterSurfaceEffect() const {
    return !isAmong(withoutWaterSurface, mapId);
}
