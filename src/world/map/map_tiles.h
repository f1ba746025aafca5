#pragma once

#include <array>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "gfx/image_ptr.h"
#include "world/entities.h"

class BgImageLayer;
class ByteReader;
class ClientInstance;
class DrawSurface;

/// Bits of a map cell.
namespace TileFlag {
inline constexpr int Ground = 2;      ///< its top can be stood on
inline constexpr int BlockRight = 4;  ///< stops motion to the right
inline constexpr int BlockLeft = 8;
inline constexpr int Parallax = 16;  ///< painted shifted toward the view's centre
inline constexpr int Waterfall = 32;
inline constexpr int Water = 64;  ///< halves the running speed
inline constexpr int WaterfallTop = 128;
inline constexpr int Hidden = 256;
inline constexpr int Sunk = 512;  ///< a character stands on a Sinkable cell here
inline constexpr int Sinkable = 1024;
inline constexpr int Ceiling = 8192;  ///< stops upward motion
}  // namespace TileFlag

/// Maps where something special holds in several places of the program.
namespace mapNumber {
inline constexpr int firstHome = 21, lastHome = 23;  ///< the players' houses, in the order of the races
inline constexpr int crowd = 51;   ///< NPCs stand close together: no names, and one walks to them
inline constexpr int arena = 130;  ///< spectators see two others fight
constexpr int homeOf(int race) {
    return firstHome + race;
}
constexpr int villageOf(int race) {
    return 7 * race;
}
}  // namespace mapNumber

/// The tiles of a map, as its file and the server's answer have them.
struct TileGrid {
    int width = 0, height = 0;
    std::vector<int> tileIds;  ///< row by row, 0 empty; perhaps more than the cells

    static TileGrid read(ByteReader& in);
    static std::optional<TileGrid> load(ClientInstance& client, int mapId);  ///< none without a sound file
};

/// The current map: its cells, exits and layers, and its pictures.
class MapBackground {
public:
    explicit MapBackground(ClientInstance& instance) : client(instance) {}

    ClientInstance& client;

    int mapId = 0;
    std::string mapName;
    int zoneId = 0;
    static constexpr int noRegion = 255;
    int regionId = 0, loadedRegionId = noRegion;  ///< the planet, and the one whose picture is loaded
    int mapKind = 0;                              ///< 3: no dark sky
    bool mapNoFightFlag = false;                  ///< also mirrors background layers and darkens the map
    std::vector<std::string> mapNames;            ///< by map id

    // cells, row by row
    static constexpr int tileSize = 24;
    int mapWidth = 0, mapHeight = 0;  ///< tiles
    int mapWidthPx = 0, mapHeightPx = 0;
    bool hasGround = true;     ///< else the last map's is still there, and a place on it means nothing here
    std::vector<int> tileIds;  ///< 0 empty
    std::vector<int> tileFlags;
    int tileSetId = 0, loadedTileSetId = -1;

    struct TileTypeEntry {
        int flag = 0;
        std::vector<int> tileIds;
    };
    std::vector<std::vector<TileTypeEntry>> tileTypes;  ///< by tile set - 1

    int bgKind = 0, loadedBgKind = -1;
    int bgVariant = 0, loadedBgVariant = -1;
    std::vector<MapWaypointPtr> waypoints;
    std::vector<std::shared_ptr<BgImageLayer>> bgLayerTemplates, bgLayers;

    // pictures
    std::vector<ImagePtr> tileImages;  ///< one strip, or a hundred single tiles
    ImagePtr waterfallImage, waterfallTopImage, waterImage, waterImageSet5, waterImageSet8;
    ImagePtr shadowImage, lightImage;
    int waterSurfaceY = 0;  ///< 0: the surface effect hasn't started

    struct GroundItemImages {
        ImagePtr aura1, aura2, aura3;
    };
    GroundItemImages itemImages;

    // map_tiles.cpp: flags of cells and pixels, the map file, kinds of maps
    bool tileHasAllFlags(int x, int y, int mask) const;  ///< at a pixel; false outside
    int tileFlagsAt(int col, int row) const;             ///< 1000 outside
    int tileFlagsAtPixel(int x, int y) const;
    bool isInGround(int x, int y) const;              ///< whoever stands there
    int floorAbove(int x, int y, int highest) const;  ///< up out of the ground, to about that height
    void setTileFlags(int x, int y, int mask);
    void clearTileFlags(int x, int y, int mask);
    static int snapXToTile(int x) { return x / tileSize * tileSize; }
    static int snapYToTile(int y) { return y / tileSize * tileSize; }

    bool readMapFile(int id);  ///< false when there is none
    void installTiles(TileGrid grid);
    void reloadTilesIfChanged();
    void loadTiles(int tileSet);
    void addFlagIfTileListed(int cell, const std::vector<int>& list, int value);
    void emptyMapHook() {}

    bool isHome() const { return mapId >= mapNumber::firstHome && mapId <= mapNumber::lastHome; }
    bool isMapKindA() const;
    bool isMap39to41() const { return mapId >= 39 && mapId <= 41; }
    bool isEventMap() const;
    bool isCurrentMapListed() const;  ///< no skills here
    bool isBottomExitMap() const { return mapId == 45 || mapId == 46 || mapId == 48; }
    bool isMapKindB() const;
    bool hasWaterSurfaceEffect() const;

    // map_paint.cpp: tiles, water, layer look-ups
    void loadTileImages();
    void loadWaterImages();
    void loadMapCommonImages();
    void paintTile(DrawSurface& g, int picture, int col, int row);
    void paintTileAt(DrawSurface& g, int picture, int x, int y, int size);
    void paintTiles(DrawSurface& g);
    void paintBgLayers(DrawSurface& g, int layer);
    void paintWaterTiles(DrawSurface& g);
    BgImageLayer* findBgLayerById(int id) const;
    bool isBgLayerRepeated(int id) const;

private:
    int cellAtPixel(int x, int y) const { return x / tileSize + y / tileSize * mapWidth; }
    int flagsOf(int cell) const;
    void paintLowGraphics(DrawSurface& g);
    void paintCell(DrawSurface& g, int col, int row);
    void paintEdgeColumn(DrawSurface& g, int col, int shownCol);
};
