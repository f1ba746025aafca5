/*
 * Loads the map's tile, water and common pictures and paints its cells, background layers and
 * water. Loading leaves tileImages as either one strip or a list of single pictures; paintTileAt
 * tells them apart by the list's size, so numbered tiles have to be drawn through it. Painting is
 * limited to the tile window kept by the scene, and low graphics replaces the tiles with boxes and
 * leaves the water out. The water pass also starts the surface effect, once it has met a water
 * cell, and then has the ambience paint over the water.
 */
#include <algorithm>
#include <iterator>
#include <string>

#include "base/among.h"
#include "base/record_store.h"
#include "base/step_clock.h"
#include "base/system_util.h"
#include "gfx/draw_surface.h"
#include "gfx/game_display.h"
#include "gfx/picture_files.h"
#include "gfx/picture_unpacker.h"
#include "gfx/region_transform.h"
#include "host/client_instance.h"
#include "world/map/backdrop.h"
#include "world/map/bg_image_layer.h"
#include "world/map/item_map.h"
#include "world/map/map_ambient_effect.h"
#include "world/map/map_tiles.h"
#include "world/people/players.h"
#include "world/scene.h"

namespace {

constexpr int singleTiles = 100;

constexpr struct {
    int backdrop, colour;
} waterSurfaces[] = {{2, 0xA5E1F7}, {4, 0x7BC56E}, {7, 0x56DEC5}, {19, 0xFF0000}};

// Backdrop 4 gives 0x7BC56E; a backdrop without a row gives white.
int waterSurfaceColour(int backdrop) {
    for (const auto& row : waterSurfaces)
        if (row.backdrop == backdrop) return row.colour;
    return 0xFFFFFF;
}

/// Pictures 1 to 100 of a set; a set has as many as it needs.
template <class Load>
std::vector<ImagePtr> loadSingleTiles(const Load& load) {
    std::vector<ImagePtr> pictures;
    // A picture that failed to load still takes its place in the list, so picture n stays at index
    // n - 1, the index that the painting code derives from a tile id.
    for (int number = 1; number <= singleTiles; ++number) pictures.push_back(load(std::to_string(number)));
    return pictures;
}

// Frames are stacked in the strip, one tile high each: frame 3 starts at row 72.
void paintFrame(DrawSurface& g, const ImagePtr& strip, int frame, int x, int y) {
    constexpr int side = MapBackground::tileSize;
    g.drawRegion(strip, 0, frame * side, side, side, RegionTransform::none, x, y, 0);
}

}  // namespace

void MapBackground::loadTileImages() {
    const int clientType = client.system->clientType;
    const int zoom = client.surface->zoom;
    const std::string set = std::to_string(tileSetId);
    // These client types are done as soon as one picture has loaded; when all are null, the
    // general ways below get their turn.
    if (clientType == 3 || clientType == 5) {
        if (zoom == 1) {
            tileImages = {client.pictures->loadScaledImage("/tx1/" + set + ".png")};
        } else {
            tileImages = loadSingleTiles([&](const std::string& number) {
                return client.pictures->loadScaledImage("/tx1/" + set + "/" + number + ".png");
            });
        }
        // Any server may have set the client's type, also one whose pictures are others.
        if (std::ranges::any_of(tileImages, [](const ImagePtr& image) { return image != nullptr; })) return;
    }
    if (zoom == 1) {
        // The old pictures are let go before the new ones are loaded, so the two sets needn't be
        // held at the same time.
        tileImages.clear();
        client.system->freeMemory();
        // Numbers below 10 are padded: 7 becomes t_07, 12 becomes t_12 and 100 becomes t_100.
        tileImages = loadSingleTiles([&](const std::string& number) {
            return client.pictures->loadScaledImage("/tx1/" + set + "/t_" + (number.size() == 1 ? "0" : "") +
                                                    number);
        });
    } else if (client.pictures->loadZoomImage("/t/" + set + "$1.png")) {
        // Getting here means that the set's first single picture could be loaded, which serves as
        // the test for a set in separate files. The record's name joins zoom and set: zoom 2 and
        // set 5 give x2t5.
        client.records->deleteRecord("x" + std::to_string(zoom) + "t" + set);
        tileImages = loadSingleTiles([&](const std::string& number) {
            return client.pictures->loadZoomImage("/t/" + set + "$" + number + ".png");
        });
    } else if (const ImagePtr strip = client.pictures->loadZoomImage("/t/" + set + ".png")) {
        // A list of one is what marks a strip for paintTileAt. If no strip is found either, the
        // list stays as it is.
        tileImages = {strip};
    }
}

void MapBackground::loadWaterImages() {
    const struct {
        ImagePtr& image;
        const char* name;
    } pictures[] = {{waterfallImage, "wtf"},
                    {waterfallTopImage, "twtf"},
                    {waterImage, "wts"},
                    {waterImageSet5, "wtsN"},
                    {waterImageSet8, "wtsN2"}};
    // Pictures already held are skipped, so repeated calls only fill gaps. The callback refers to
    // the map's own member and not to this local table, so it needs the map to be alive, but not
    // this call to be still running.
    for (const auto& [image, name] : pictures)
        if (!image)
            client.unpacker->load(client.pictures->zoomPicture(std::string("/tWater/") + name + ".png"),
                                  [&place = image](const ImagePtr& picture) { place = picture; });
    client.system->freeMemory();
}

void MapBackground::loadMapCommonImages() {
    const auto load = [this](ImagePtr& picture, const std::string& name) {
        client.unpacker->loadScaled("/mainImage/myTexture2d" + name + ".png", picture);
    };
    load(shadowImage, "bong");
    // At zoom 1 the light picture isn't loaded here, so code that uses it must expect null.
    if (client.surface->zoom != 1) client.unpacker->loadScaled("/bg/light.png", lightImage);
    load(itemImages.aura1, "itemaura1");
    load(itemImages.aura2, "itemaura2");
    load(itemImages.aura3, "itemaura3");
}

// The picture number counts from 0, so callers pass the tile id less one.
void MapBackground::paintTile(DrawSurface& g, int picture, int col, int row) {
    paintTileAt(g, picture, col * tileSize, row * tileSize, tileSize);
}

void MapBackground::paintTileAt(DrawSurface& g, int picture, int x, int y, int size) {
    // In a strip, picture 4 at size 24 is cut from row 96. Single pictures are drawn whole,
    // without regard to the size, and a number outside the list draws nothing.
    if (tileImages.size() == 1) {
        g.drawRegion(tileImages.front(), 0, picture * size, size, size, RegionTransform::none, x, y, 0);
    } else if (picture >= 0 && picture < std::ssize(tileImages)) {
        g.drawImage(tileImages[static_cast<std::size_t>(picture)], x, y, 0);
    }
}

void MapBackground::paintBgLayers(DrawSurface& g, int layer) {
    constexpr int repeatedBackdropMap = 48;
    for (const auto& picture : bgLayers)
        if (picture->pictureId != -1 && picture->layer == layer) picture->paintBgLayer(g);

    const Backdrop& backdrop = *client.backdrop;
    // On this one map, layer 3 also gets the backdrop's first picture, side by side across the
    // whole width.
    if (layer != 3 || mapId != repeatedBackdropMap || backdrop.layerWidths.empty()) return;
    const int width = backdrop.layerWidths.front();
    // The width is a divisor below.
    if (width <= 0) return;
    // The extra copy covers the remainder: a map of 1000 px and a picture of 300 px give 4 copies.
    // Their lower edge is 70 px above the map's bottom.
    for (int i = 0; i < mapWidthPx / width + 1; ++i)
        g.drawImage(backdrop.layerImages.front(), i * width, mapHeightPx - backdrop.layerHeights.front() - 70,
                    0);
}

void MapBackground::paintTiles(DrawSurface& g) {
    if (client.players->mapLoading) return;
    if (client.display->lowGraphics) return paintLowGraphics(g);
    // Order decides what covers what: layer 1 lies behind the item auras, and the tiles go over
    // both.
    paintBgLayers(g, 1);
    for (const ItemMapPtr& item : client.scene->mapItems) item->paintAura(g);

    const TileWindow& window = client.scene->tiles;
    const int lastCol = mapWidth - 1;
    // Both outermost columns are left out even when the window includes them: a map 50 tiles wide
    // paints at most columns 1 to 48 here.
    for (int col = std::max(1, window.colFrom); col < std::min(window.colTo, lastCol); ++col)
        for (int row = window.rowFrom; row < window.rowTo; ++row) paintCell(g, col, row);
    // The outermost columns only block the way; where they come into view they look like their neighbours.
    if (client.scene->camera.x < tileSize) paintEdgeColumn(g, 0, 1);
    if (client.scene->camera.x > client.scene->camera.maxX) paintEdgeColumn(g, lastCol, lastCol - 1);
}

/// Outlines of where one can stand, filled in the first column.
void MapBackground::paintLowGraphics(DrawSurface& g) {
    const TileWindow& window = client.scene->tiles;
    g.setColor(0);
    for (int col = window.colFrom; col < std::min(window.colTo, mapWidth); ++col)
        for (int row = window.rowFrom; row < window.rowTo; ++row) {
            if (tileIds.at(static_cast<std::size_t>(col + row * mapWidth)) == 0) continue;
            const int x = col * tileSize, y = row * tileSize;
            const auto isGround = [&](int rowsBelow) {
                return tileHasAllFlags(x, y + rowsBelow * tileSize, TileFlag::Ground);
            };
            // A filled cell that isn't ground is skipped when ground lies one or two rows below
            // it, which keeps the standing room open. Other filled cells get a box, 8 px lower
            // than the cell.
            if (!isGround(0) && (isGround(1) || isGround(2))) continue;
            if (col == 0)
                g.fillRect(x, y + 8, tileSize, tileSize);
            else
                g.drawRect(x, y + 8, tileSize, tileSize);
        }
}

void MapBackground::paintCell(DrawSurface& g, int col, int row) {
    constexpr int tileSetWithoutTiles = 13;
    const auto cell = static_cast<std::size_t>(col + row * mapWidth);
    // Ids and flags share one index; at() throws for a cell beyond the lists.
    const int id = tileIds.at(cell), flags = tileFlags.at(cell);
    const int x = col * tileSize, y = row * tileSize;
    if (flags & TileFlag::Hidden) return;
    // Tested before the id, so a waterfall cell needs no tile of its own. With both bits set, the
    // plain waterfall wins.
    if (flags & (TileFlag::Waterfall | TileFlag::WaterfallTop)) {
        const ImagePtr& falling = flags & TileFlag::Waterfall ? waterfallImage : waterfallTopImage;
        // Four frames of two steps each: step 5 shows frame 2.
        return paintFrame(g, falling, client.stepClock->stepCounter % 8 / 2, x, y);
    }
    if (id == 0 || tileSetId == tileSetWithoutTiles) return;
    if (flags & TileFlag::Parallax) {
        const int halfWidth = client.scene->view.halfWidth, cameraX = client.scene->camera.x;
        // Shrinks the distance from the view's middle to 22/24. With half width 160, camera at 100
        // and x 500 the distance goes from 240 to 220, so the tile is painted at 480.
        const int fromMiddle = (x - cameraX - halfWidth) * 22 / 24;
        return paintTileAt(g, id - 1, halfWidth + fromMiddle + cameraX, y, tileSize);
    }
    paintTile(g, id - 1, col, row);
    // A second copy one pixel lower, over the first, makes the tile look pressed down.
    if (flags & TileFlag::Sunk) paintTileAt(g, id - 1, x, y + 1, tileSize);
}

// Takes the ids from one column and paints them in another. The flags of the cells aren't
// consulted.
void MapBackground::paintEdgeColumn(DrawSurface& g, int col, int shownCol) {
    const TileWindow& window = client.scene->tiles;
    for (int row = window.rowFrom; row < window.rowTo; ++row) {
        const int id = tileIds.at(static_cast<std::size_t>(shownCol + row * mapWidth));
        if (id > 0) paintTile(g, id - 1, col, row);
    }
}

void MapBackground::paintWaterTiles(DrawSurface& g) {
    if (client.display->lowGraphics) return;
    const TileWindow& window = client.scene->tiles;
    const ImagePtr& water = tileSetId == 5 ? waterImageSet5 : tileSetId == 8 ? waterImageSet8 : waterImage;
    const bool hasSurface = hasWaterSurfaceEffect();
    for (int col = window.colFrom; col < std::min(window.colTo, mapWidth); ++col)
        for (int row = window.rowFrom; row < window.rowTo; ++row) {
            if (!tileHasAllFlags(col * tileSize, row * tileSize, TileFlag::Water)) continue;
            const int x = col * tileSize, y = row * tileSize;
            // Maps without the surface effect get two still copies under the moving frame, 1 and 3
            // px above the cell's top.
            if (!hasSurface) {
                paintFrame(g, water, 0, x, y - 1);
                paintFrame(g, water, 0, x, y - 3);
            }
            // Two frames of four steps each, raised by half a tile.
            paintFrame(g, water, client.stepClock->stepCounter % 8 / 4, x, y - 12);
            // Zero means not started, and y - 12 can't be 0 because y is a multiple of 24, so the
            // effect starts once until the field is reset. The first water cell met, column by
            // column from the top, sets the height: row 20 gives 468, and the effect is added at
            // 483.
            if (waterSurfaceY != 0 || !hasSurface) continue;
            waterSurfaceY = y - 12;
            client.ambience->addAmbientAt(waterSurfaceColour(client.backdrop->backdropKind),
                                          waterSurfaceY + 15);
        }
    // Comes after the loop, so that the effect lies over all the water tiles.
    client.ambience->paintAmbientLayerA(g);
}

// The pointer is borrowed from the template list, which keeps ownership; null means that no
// template has the id.
BgImageLayer* MapBackground::findBgLayerById(int id) const {
    const auto found = std::ranges::find(bgLayerTemplates, id, &BgImageLayer::templateId);
    return found == bgLayerTemplates.end() ? nullptr : found->get();
}

bool MapBackground::isBgLayerRepeated(int id) const {
    constexpr int neverMirrored[] = {156, 330, 334, 345};
    constexpr int enough = 3;
    if (isAmong(neverMirrored, id)) return false;
    if ((mapId >= 54 && mapId <= 59) || mapId == 103) return false;
    // Counts the layers placed on this map, not the templates: two of a kind give false, three
    // give true.
    return std::ranges::count(bgLayers, id, &BgImageLayer::templateId) >= enough;
}
