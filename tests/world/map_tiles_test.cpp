/*
 * Feeds a small map in by the usual ways, a file in the resource folder and a tile type message,
 * and checks the cells and flags that come out. Cells come from readMapFile and flags from
 * loadTiles, so a test that wants flags calls them in that order.
 */
#include "world/map/map_tiles.h"

#include <gtest/gtest.h>

#include <algorithm>

#include "base/byte_writer.h"
#include "platform/folder.h"
#include "requests/command_codes.h"
#include "tests/support/headless_client.h"
#include "tests/support/receive.h"

namespace {

/// Three columns and two rows; tile 1 is ground, tile 2 ground and a wall.
class MapTest : public testing::Test {
protected:
    MapTest() {
        // Width, height, six cells row by row, then two bytes too many.
        addMap(5, {3, 2, 1, 0, 2, 0, 9, 1, 200, 201});
        ByteWriter types;
        types.writeByte(1);  // tile sets
        types.writeByte(2);  // kinds of tiles
        types.writeInt(TileFlag::Ground);
        // The count comes before the tiles: two of them, 1 and 2. The next kind lists only tile 2,
        // which so ends up with both flags.
        for (const int value : {2, 1, 2}) types.writeByte(value);
        types.writeInt(TileFlag::BlockRight);
        for (const int value : {1, 2}) types.writeByte(value);
        receive(client, Cmd::tileTypes, types.toByteArray());
    }

    void addMap(int id, const platform::Bytes& bytes) {
        const platform::Folder folder(resources.path, platform::Links::refused);
        folder.makeFolder("res/mymap");
        folder.write("res/mymap/" + std::to_string(id), bytes);
    }

    // Declared before the host, which is given its path and must be destroyed before the folder
    // is.
    ScratchFolder resources;
    HeadlessApp host{"", 1024, 600, resources.path};
    ClientInstance& client = host.client();
    MapBackground& map = *client.map;
};

TEST_F(MapTest, AMapFileGivesTilesAndTheirTypesGiveFlags) {
    ASSERT_TRUE(map.readMapFile(5));
    map.loadTiles(1);
    EXPECT_EQ(map.mapWidthPx, 72);
    EXPECT_EQ(map.mapHeightPx, 48);
    EXPECT_EQ(map.tileIds,
              (std::vector{1, 0, 2, 0, 9, 1, 0, 0}));  // bytes behind the last cell are none of them
    constexpr int ground = TileFlag::Ground, wall = TileFlag::BlockRight;
    EXPECT_EQ(map.tileFlags, (std::vector{ground, 0, ground | wall, 0, 0, ground, 0, 0}));
}

TEST_F(MapTest, ADamagedFileOrAnUnknownTileSetLeavesAMapToStandOn) {
    // Map 6 promises 3 x 2 cells and has three, map 7 is empty and map 8 has no file. Map 5, read
    // before them, has to survive all three.
    addMap(6, {3, 2, 1, 1, 1});
    addMap(7, {});
    ASSERT_TRUE(map.readMapFile(5));
    for (const int id : {6, 7, 8}) EXPECT_FALSE(map.readMapFile(id)) << id;
    // Sets are counted from 1 and the message brought one, so none of these exists.
    for (const int tileSet : {0, 2, -1}) {
        map.loadTiles(tileSet);
        EXPECT_EQ(std::ranges::count(map.tileFlags, 0), 8) << tileSet;
    }
    EXPECT_EQ(map.mapWidth, 3);
}

TEST_F(MapTest, FlagsAreFoundByPixelInsideAndOutside) {
    EXPECT_FALSE(map.tileHasAllFlags(0, 0, 0));  // no map yet
    map.readMapFile(5);
    map.loadTiles(1);
    constexpr int outside = 1000, ground = TileFlag::Ground, wall = TileFlag::BlockRight;
    // Pixels are divided by 24 and rounded towards zero, so -1 and -23 still fall in cell 0, while
    // -30 gives row -1 and lies outside. There is no check against the width: 72 is column 3,
    // which is index 3. Outside, the flags read 1000 and tileHasAllFlags is false even for a mask
    // of 0.
    const struct {
        int x, y, flags;
    } cases[] = {{0, 0, ground},         {23, 23, ground}, {24, 0, 0},
                 {71, 0, ground | wall}, {-1, 0, ground},  {-23, -23, ground},
                 {10, -30, outside},     {60, 30, ground}, {72, 0, 0},  // the next row's first cell
                 {0, 240, outside}};
    for (const auto& one : cases) {
        SCOPED_TRACE(testing::Message() << one.x << ", " << one.y);
        EXPECT_EQ(map.tileFlagsAtPixel(one.x, one.y), one.flags);
        const bool isInside = one.flags != outside;
        EXPECT_EQ(map.tileHasAllFlags(one.x, one.y, 0), isInside);
        EXPECT_EQ(map.tileHasAllFlags(one.x, one.y, ground), isInside && (one.flags & ground));
        EXPECT_EQ(map.tileHasAllFlags(one.x, one.y, ground | wall), one.flags == (ground | wall));
    }
    map.setTileFlags(30, 0, TileFlag::Sunk | ground);
    map.clearTileFlags(30, 0, ground);
    EXPECT_EQ(map.tileFlagsAt(1, 0), TileFlag::Sunk);
}

}  // namespace
