/*
 * Turns short table rows into complete map plans: tiles, exits, spots for monsters and people,
 * scenery, effects and weather. mapPlans() passes each row of mapRowTable() to planOf(), which
 * first reads the earth string into Columns; layTiles(), addExits() and the placing of beings take
 * their ground from there. Heights in the table count upwards from the bottom of the map, whereas
 * rows and positions in the finished plan count downwards from the top, so a smaller y is higher.
 */
#include <algorithm>

#include "gfx/world_names.h"
#include "practice/world/looks.h"
#include "practice/world/tables.h"
#include "world/monsters/move_kind.h"

namespace practice {

namespace {

constexpr int usualRows = 18;

struct Plank {
    int column, height, length;  ///< height above the map's bottom, in tiles
};
struct Door {
    int map, column;
};
// For monsters the id is an index into monsters(); planOf() throws when the list has no such
// entry.
struct Being {
    int id, column;
};

/// One digit a column tells how many tiles of earth lie there; a letter from 'a' on is a pond of that depth
/// ('a' is 1) in the earth beside it.
struct MapRow {
    int id, region, tileSet, backdrop;
    // Its length is the width of the map. It must not be empty, as the lookups in Columns clamp to
    // size() - 1.
    const char* earth;
    int left, right;  ///< the maps beside it, -1 none
    std::vector<Door> doors;
    std::vector<Plank> planks;
    std::vector<Being> monsters;  ///< the hand of the first lessons goes from one to the next in this order
    std::vector<Being> npcs, scenery;
    int rows = usualRows;
};

/// Over high ground: the wheel's capsules fall far, and the client has its players stand 17 tiles deep.
constexpr int heightWithWheel = 26;

// clang-format off
std::vector<MapRow> mapRowTable() {
    // Ways are written on both sides by hand: map 0 names 1 on its right and map 1 names 0 on its
    // left. On map 2 the plank at column 13 spans the seven pond columns marked 'c', two tiles
    // above the water's surface at height 5.
    return {
        // Wood.
        {21, 0, 1, 0, "55555555555555555555555555555555555555", -1, 0, {}, {}, {}, {{0, 8}, {3, 14}, {4, 22}}, {{1, 3}, {3, 26}, {15, 18}}},
        {0, 0, 1, 0, "5555555555556666666666555555555555556666667777", 42, 1, {{21, 16}, {84, 33}}, {{26, 8, 4}, {32, 10, 3}}, {{0, 37}, {0, 39}},
         {{7, 9}, {6, 25}, {13, 30}}, {{0, 4}, {1, 15}, {2, 27}, {14, 33}, {16, 21}}},
        {1, 0, 1, 0, "7777666666555555555666666667777777666665555555566666", 0, 2, {{47, 16}}, {{12, 8, 5}, {24, 10, 4}, {38, 8, 5}},
         {{1, 12}, {1, 15}, {2, 24}, {1, 31}, {2, 36}, {1, 44}}, {}, {{2, 5}, {0, 20}, {13, 30}, {2, 41}}},
        {2, 0, 1, 0, "6666655555555ccccccc5555556666666655555555555555555", 1, 24, {{3, 21}}, {{13, 7, 7}, {30, 9, 5}},
         {{2, 8}, {3, 47}, {3, 30}, {2, 36}, {69, 42}}, {}, {{0, 3}, {15, 9}, {2, 27}, {0, 45}}},
        {42, 0, 1, 0, "8888888877777766666666665555555555555555", -1, 0, {}, {{18, 9, 4}}, {{1, 31}, {1, 27}, {1, 19}}, {}, {{2, 4}, {13, 25}}},
        {5, 0, 1, 2, "555555555555555555555555555555555555555555", 4, -1, {}, {}, {}, {{21, 20}}, {{2, 8}, {16, 18}, {14, 30}}},
        {24, 0, 3, 12, "5555555555555555555555555555555555555555", 2, -1, {}, {}, {}, {{10, 20}}, {{17, 14}, {16, 8}, {16, 31}}},
        {3, 0, 1, 0, "5555555666666666677777777766666666555555555555", 2, 4, {}, {{20, 10, 5}}, {{2, 10}, {3, 20}, {10, 30}}, {}, {{0, 4}, {0, 14}, {2, 25}, {0, 38}}},
        {4, 0, 1, 2, "5555555566666666666666655555555555666666555555", 3, 5, {}, {{14, 9, 5}, {30, 8, 4}}, {{1, 11}, {11, 18}, {11, 28}, {1, 37}, {70, 32}}, {}, {{13, 5}, {2, 22}, {14, 33}}},
        // Up to the tower's wheel. Clients know no signs on the way down: there one falls out of the map.
        {47, 0, 1, 0, "5555555555555666666677777777888888888888", 1, 46, {}, {{12, 9, 4}}, {{3, 9}, {4, 24}}, {{18, 31}}, {{2, 6}, {0, 18}, {16, 34}}},
        {mapWithoutFile, 0, 1, 2, "1166666666777777788888888999999999999999", 47, 45, {}, {{14, 11, 4}}, {{7, 12}, {7, 26}}, {}, {{13, 5}, {16, 20}, {13, 33}}},
        {45, 0, 3, 7, "11999999999999999999999999999999999", 46, -1, {}, {}, {}, {{towerNpc, 20}}, {{16, 8}, {16, 27}}, heightWithWheel},
        // Wind.
        {22, 1, 5, 4, "55555555555555555555555555555555555555", -1, 7, {}, {}, {}, {{1, 8}, {3, 14}, {4, 22}}, {{5, 3}, {4, 26}, {15, 18}}},
        {7, 1, 5, 4, "5555555555555566666666677777666666655555555555", 43, 8, {{22, 17}, {84, 35}}, {{28, 9, 4}, {36, 8, 4}}, {{0, 38}, {0, 40}},
         {{8, 8}, {6, 24}, {14, 31}}, {{4, 3}, {5, 16}, {6, 28}, {7, 11}, {16, 36}}},
        {8, 1, 5, 4, "5555566666777777666666555555555555666667777766666", 7, 9, {}, {{20, 8, 5}, {30, 10, 4}},
         {{5, 7}, {4, 18}, {5, 26}, {4, 33}, {5, 36}}, {}, {{4, 5}, {7, 22}, {4, 37}}},
        {9, 1, 5, 4, "6666777778888899999888877776666655555555555555555", 8, 25, {}, {{12, 12, 4}, {30, 8, 5}},
         {{4, 12}, {9, 20}, {5, 29}, {9, 36}, {72, 41}}, {}, {{4, 4}, {6, 28}, {4, 44}}},
        {43, 1, 5, 4, "8888888877777766666666665555555555555555", -1, 7, {}, {{18, 9, 4}}, {{5, 31}, {5, 27}, {5, 19}}, {}, {{4, 4}, {7, 25}}},
        {25, 1, 3, 12, "5555555555555555555555555555555555555555", 9, -1, {}, {}, {}, {{11, 20}}, {{17, 14}, {16, 8}, {16, 31}}},
        // Fire.
        {23, 2, 9, 8, "55555555555555555555555555555555555555", -1, 14, {}, {}, {}, {{2, 8}, {3, 14}, {4, 22}}, {{10, 3}, {9, 26}, {15, 18}}},
        {14, 2, 9, 8, "5555555555555666666666655555555555666666655555", 44, 15, {{23, 16}, {84, 36}}, {{25, 8, 4}, {33, 10, 3}}, {{0, 39}, {0, 42}},
         {{9, 9}, {6, 25}, {15, 30}}, {{10, 5}, {8, 15}, {9, 28}, {11, 35}, {16, 21}}},
        {15, 2, 9, 8, "5555566666555555bbbbb55555566666677777776666655555", 14, 16, {}, {{15, 8, 6}, {30, 10, 4}},
         {{6, 7}, {7, 12}, {6, 24}, {7, 32}, {6, 42}}, {}, {{11, 5}, {8, 28}, {11, 41}}},
        {16, 2, 9, 8, "6666777778888777766665555555666677777666655555555", 15, 26, {}, {{20, 8, 5}, {34, 11, 4}},
         {{7, 10}, {8, 20}, {6, 25}, {8, 36}, {71, 30}}, {}, {{12, 4}, {9, 24}, {11, 43}}},
        {44, 2, 9, 8, "9999998888887777776666665555555555555555", -1, 14, {}, {{18, 9, 4}}, {{6, 31}, {6, 27}, {6, 20}}, {}, {{11, 4}, {9, 25}}},
        {26, 2, 3, 12, "5555555555555555555555555555555555555555", 16, -1, {}, {}, {}, {{12, 20}}, {{17, 14}, {16, 8}, {16, 31}}},
        // The market of all three, and what new characters stand on.
        {84, 0, 3, 7, "99999999999999999999999999999999999", 0, 14, {{7, 25}}, {}, {},
         {{10, 5}, {16, 8}, {27, 12}, {39, 28}, {42, 22}, {30, 18}}, {{18, 6}, {18, 10}, {18, 28}, {16, 1}, {16, 33}}, heightWithWheel},
        {39, 0, 1, 0, "5555555555555555555555555555555555555555", -1, 21, {}, {}, {}, {}, {{0, 2}, {2, 30}, {13, 16}, {1, 34}}},
        {40, 1, 5, 4, "5555555555555555555555555555555555555555", -1, 22, {}, {}, {}, {}, {{4, 2}, {4, 30}, {7, 16}, {5, 34}}},
        {41, 2, 9, 8, "5555555555555555555555555555555555555555", -1, 23, {}, {}, {}, {}, {{11, 2}, {9, 29}, {10, 16}, {8, 34}}},
    };
}
// clang-format on

constexpr Scenery sceneryRows[] = {
    {1, 1, 96, 132},    // 0 bamboo
    {2, 2, 120, 96},    // 1 wooden house
    {3, 1, 110, 116},   // 2 round tree
    {4, 2, 48, 44},     // 3 well
    {5, 1, 84, 124},    // 4 snowy pine
    {6, 2, 120, 96},    // 5 white house
    {7, 1, 48, 120},    // 6 kite on its pole
    {8, 2, 72, 40},     // 7 haystack in snow
    {9, 2, 120, 96},    // 8 clay house
    {10, 2, 72, 72},    // 9 kiln
    {12, 2, 60, 40},    // 10 jars
    {13, 1, 96, 112},   // 11 maple
    {14, 1, 84, 60},    // 12 red rocks
    {15, 2, 60, 32},    // 13 bush
    {16, 3, 72, 18},    // 14 grass in front
    {17, 2, 36, 40},    // 15 flower pots
    {18, 2, 30, 64},    // 16 lantern post
    {19, 1, 192, 120},  // 17 ship of the station
    {20, 2, 84, 72},    // 18 market stall
};

constexpr int lanternPost = 16;
constexpr int stationTiles = 3, driftingFog = 14;
constexpr int regionWeather[raceCount] = {1, 11, 5};  // falling leaves, snow, autumn leaves

int depthOf(char column) {
    return column >= 'a' ? column - 'a' + 1 : 0;
}

/// How much earth each column has, and how much water stands on it.
struct Columns {
    // Earth excludes the water above it, so the two add up to the surface of a pond.
    std::vector<int> earth, water;

    explicit Columns(const MapRow& row) : rows(row.rows) {
        // Serves a string that opens with a pond, before a digit has set the bank.
        int last = 5;
        for (const char* at = row.earth; *at; ++at) {
            const int depth = depthOf(*at);
            if (depth == 0) last = *at - '0';
            // A pond is dug into the last bank: 'c' after a 5 leaves earth 2 and water 3, so the
            // surface lies level with the bank.
            earth.push_back(last - depth);
            water.push_back(depth);
        }
    }
    int size() const { return static_cast<int>(earth.size()); }
    // Clamping repeats the outermost column beyond the map, so no wall is drawn at its border.
    int earthAt(int column) const {
        return earth[static_cast<std::size_t>(std::clamp(column, 0, size() - 1))];
    }
    int waterAt(int column) const {
        return water[static_cast<std::size_t>(std::clamp(column, 0, size() - 1))];
    }
    bool hasTurf(int column, int height) const {  ///< none grows under water
        return earthAt(column) == height && waterAt(column) == 0;
    }
    int topAt(int column) const { return rows - earthAt(column); }
    // The top edge of the uppermost earth tile, where someone standing has their feet. In a pond
    // column this is the bed, not the surface.
    int feetAt(int column) const { return topAt(column) * tileSize; }

    const int rows;
};

// Chooses the tile from the heights of the neighbours, open sides first. Where height 5 steps up
// to 6 on the right, the higher column gets topLeft at height 6 and turfFromLeft at height 5,
// where the neighbour's turf meets it. The bed of a pond does not count as top and so gets no
// turf.
int earthTile(const Columns& columns, int column, int height) {
    using namespace tile;
    const bool isTop = columns.hasTurf(column, height);
    const bool opensLeft = columns.earthAt(column - 1) < height,
               opensRight = columns.earthAt(column + 1) < height;
    // A fixed formula instead of chance, so a map has the same tiles in each run; at a given
    // height one column in five gets the variant.
    const bool isOther = (column * 7 + height * 3) % 5 == 0;
    if (opensLeft && opensRight) return isTop ? topNarrow : wallNarrow;
    if (opensLeft) return isTop ? topLeft : wallLeft;
    if (opensRight) return isTop ? topRight : wallRight;
    if (isTop) return isOther ? topOther : top;
    if (columns.hasTurf(column - 1, height)) return turfFromLeft;
    if (columns.hasTurf(column + 1, height)) return turfFromRight;
    return isOther ? earthOther : earth;
}

/// What grows on the earth here and there.
int plantAt(int column, int id) {
    using namespace tile;
    constexpr int plants[] = {empty, tuft, empty, empty, flower, empty, tuft, pebbles, empty, fence, empty};
    // As 5 and 11 share no factor, eleven neighbouring columns go through the whole list once. Map
    // 1 has a tuft at column 5, since 28 % 11 is 6. The id shifts the pattern and must not be
    // negative.
    return plants[static_cast<std::size_t>((column * 5 + id * 3) % 11)];
}

// Goes from earth to water to plants and lays planks last, so that they win over a plant in the
// same cell. Needs plan.id and plan.tileSet to be set already.
void layTiles(MapPlan& plan, const Columns& columns, const std::vector<Plank>& planks) {
    plan.width = columns.size();
    plan.height = columns.rows;
    plan.tiles.assign(static_cast<std::size_t>(plan.width * plan.height), tile::empty);
    const auto cell = [&](int column, int height) -> int& {
        // Height 1 is the bottom row. Heights must lie between 1 and plan.height and columns
        // within the width, or the tile ends up in another row or outside the vector.
        return plan.tiles[static_cast<std::size_t>((plan.height - height) * plan.width + column)];
    };
    for (int column = 0; column < plan.width; ++column) {
        const int earthHeight = columns.earthAt(column), depth = columns.waterAt(column);
        for (int height = 1; height <= earthHeight; ++height)
            cell(column, height) = earthTile(columns, column, height);
        // Depth 3 over earth 2 gives deep water at heights 3 and 4 and the surface at 5.
        for (int i = 1; i <= depth; ++i)
            cell(column, earthHeight + i) = i == depth ? tile::waterSurface : tile::waterDeep;
        // Plants stand one tile above the turf, so the ground must stay below the top row.
        if (depth == 0)
            cell(column, earthHeight + 1) = plan.tileSet == 3 ? tile::empty : plantAt(column, plan.id);
    }
    for (const Plank& row : planks) {
        for (int i = 0; i < row.length; ++i) {
            cell(row.column + i, row.height) = i == 0                ? tile::plankLeft
                                               : i == row.length - 1 ? tile::plankRight
                                                                     : tile::plank;
        }
    }
}

/// The client leads new players through the first way to the left and through the second one home.
void addExits(MapPlan& plan, const Columns& columns, const MapRow& row) {
    constexpr int edge = 24, door = 48;
    // Exits go in as left, doors, right, and the client counts on their order: on map 0 the way to
    // 42 comes first and the door to 21 second.
    if (row.left >= 0) {
        const int feet = columns.feetAt(0);
        plan.exits.push_back({row.left, 0, feet - 72, edge, feet, false});
    }
    for (const Door& way : row.doors) {
        const int x = way.column * tileSize, feet = columns.feetAt(way.column);
        plan.exits.push_back({way.map, x, feet - door, x + door, feet, true});
    }
    if (row.right >= 0) {
        const int feet = columns.feetAt(plan.width - 1), end = plan.width * tileSize;
        plan.exits.push_back({row.right, end - edge, feet - 72, end, feet, false});
    }
}

MapPlan planOf(const MapRow& row) {
    const Columns columns(row);
    MapPlan plan;
    // Set before layTiles(), which reads some of them; addExits() in turn needs the width that
    // layTiles() sets.
    plan.id = row.id, plan.region = row.region, plan.tileSet = row.tileSet, plan.backdrop = row.backdrop;
    layTiles(plan, columns, row.planks);
    addExits(plan, columns, row);
    const auto onFeet = [&](const Being& being) {
        return Spot{being.id, being.column * tileSize + tileSize / 2, columns.feetAt(being.column)};
    };
    const std::vector<Monster> kinds = monsters();
    for (const Being& being : row.monsters) {
        constexpr int aboveGround = 40;
        Spot& home = plan.monsters.emplace_back(onFeet(being));
        const Monster& kind = kinds.at(static_cast<std::size_t>(being.id));
        if (kind.moveKind != MoveKind::flyer) continue;
        // One column more than the whole tiles in the range, so that rounding down leaves no
        // ground out.
        const int reach = kind.range / tileSize + 1;
        // A flyer's home is raised to the highest ground within its reach, which is the smallest
        // y, and then 40 above that; measured from its own column alone, it could end up lower
        // than a nearby hill.
        for (int column = being.column - reach; column <= being.column + reach; ++column)
            home.y = std::min(home.y, columns.feetAt(std::clamp(column, 0, plan.width - 1)));
        home.y -= aboveGround;
    }
    for (const Being& being : row.npcs) plan.npcs.push_back(onFeet(being));
    for (const Being& being : row.scenery) {
        plan.scenery.push_back({being.id, being.column, columns.topAt(being.column)});
        if (being.id == lanternPost)
            plan.effects.push_back(
                {mothEffect, being.column * tileSize + 22, columns.feetAt(being.column) - 37});
    }
    // The station tile set wins over the region, so the market, map 84, has fog too.
    plan.weather = row.tileSet == stationTiles ? driftingFog : regionWeather[row.region];
    // Moves right from column 12 until everyone is at least two columns away. On map 84 someone
    // stands at 12, so 12 and 13 are refused and players arrive at 14.
    int arrival = 12;
    const auto isTaken = [&](const Being& npc) { return std::abs(npc.column - arrival) < 2; };
    while (std::ranges::any_of(row.npcs, isTaken)) ++arrival;
    plan.start = onFeet({0, arrival});
    return plan;
}

}  // namespace

// A tile may stand in several groups: the narrow ones carry ground and both blocks. blockRight
// holds tiles open to the left, since someone walking right runs into that side. Planks are ground
// only, so their ends stop nobody.
std::vector<TileType> tileTypes() {
    using namespace tile;
    return {
        {ground,
         {topLeft, top, topOther, topRight, topNarrow, wallLeft, earth, earthOther, turfFromLeft,
          turfFromRight, wallRight, wallNarrow, plankLeft, plank, plankRight}},
        {blockRight, {topLeft, topNarrow, wallLeft, wallNarrow}},
        {blockLeft, {topRight, topNarrow, wallRight, wallNarrow}},
        {wet, {waterSurface, waterDeep}},
        {falling, {waterfall}},
        {fallingTop, {waterfallTop}},
    };
}

std::vector<Scenery> sceneries() {
    return {std::begin(sceneryRows), std::end(sceneryRows)};
}

// The order is that of the table, not of the ids: map 21 comes first. Look plans up with findMap()
// instead of indexing.
std::vector<MapPlan> mapPlans() {
    std::vector<MapPlan> plans;
    for (const MapRow& row : mapRowTable()) plans.push_back(planOf(row));
    return plans;
}

// The pointer leads into the caller's vector and lasts only while its elements stay where they
// are; an unknown id gives null.
const MapPlan* findMap(const std::vector<MapPlan>& plans, int id) {
    const auto found = std::ranges::find(plans, id, &MapPlan::id);
    return found == plans.end() ? nullptr : &*found;
}

// The assertion stops the build when the count and the name list differ, so the range check is
// enough to guard the index. Other ids give an empty name.
std::string mapName(int id) {
    static_assert(mapNameCount == worldNames::maps.size());
    return id >= 0 && id < mapNameCount ? worldNames::maps[static_cast<std::size_t>(id)] : "";
}

}  // namespace practice
