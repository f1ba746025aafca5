/*
 * Loads the scenery behind a map and works out where its layers and suns stand. loadBackground
 * takes the row of the kind from the tables below, fetches the pictures, stacks the layers by
 * their measured heights and hangs the suns on the layer tops. When kind and variant stay the same
 * the pictures are kept, and only the ambience and, for one kind, the layout are renewed. Pictures
 * go through a small list of recent ones, which unpackLayers fills ahead with the help of threads.
 */
#include "world/map/backdrop.h"

#include <algorithm>
#include <initializer_list>
#include <map>
#include <optional>
#include <string>

#include "base/logger.h"
#include "base/mod_config.h"
#include "base/require.h"
#include "gfx/draw_anchors.h"
#include "gfx/game_display.h"
#include "gfx/image.h"
#include "gfx/picture_files.h"
#include "host/app.h"
#include "host/client_instance.h"
#include "platform/pixels.h"
#include "platform/threads.h"
#include "world/map/map_ambient_effect.h"
#include "world/map/map_tiles.h"
#include "world/scene.h"

namespace {

/// A layer stands so far below the camera's anchor, less the heights of the layers that `heights` lists.
struct LayerRow {
    int shiftX;  ///< the camera's x moves it by this many bits less
    // Each digit names a layer, counted from 1. With the anchor at 300, an offset of 90 and "12"
    // for layers 100 and 60 high, the layer stands at 300 + 90 - 160 = 230.
    const char* heights;
    int offset;
    int scroll = 0;  ///< drifts on its own from here, by `scrollStep` a picture
    int scrollStep = 0;
};

struct BackdropKindRow {
    int kind;
    int groundOffset;
    std::initializer_list<LayerRow> layers;  ///< the nearest first
    // -1 means none; values from 0 on are cast to AmbientType.
    int ambientEffect = -1;
};

// rowOf takes the first row with the kind, and kinds that are not listed, such as 14 or 16, get
// anyOtherKind. No row has more than five layers, the number of shifts that startKind sets
// beforehand.
constexpr BackdropKindRow backdropKindRows[] = {
    {0, 12, {{1, "1", 70}, {3, "12", 90}, {5, "123", 120}, {7, "1234", 170}}},
    {1, 7, {{1, "1", 120}, {2, "12", 160}, {3, "12", 70}, {7, "12", 45}}},
    {2, 12, {{1, "1", 150}, {2, "12", 90}, {3, "123", 50, 1, 2}, {7, "1234", 40}, {8, "12345", 40}}},
    {3, 12, {{1, "1", 10}, {2, "1", 90}, {3, "13", 80}}},
    {4, 12, {{1, "1", 130}, {2, "12", 130, 1, 1}, {3, "123", 110}, {7, "123", 50}}, 3},
    {5, 12, {{1, "1", 40}, {2, "12", 50}, {3, "123", 65}, {7, "1234", 115}}},
    {6, 12, {{1, "1", 100, 1, 2}, {2, "12", 70}, {3, "123", 80}, {7, "1234", 95}, {8, "12345", 110}}},
    {7, 12, {{1, "1", 20}, {2, "12", 35}, {3, "123", 55}, {7, "123", 25}}},
    {8, 8, {{1, "", 47}, {2, "2", 37}, {3, "23", 77}, {7, "234", 87}}},
    {9, 12, {{1, "1", 100}, {2, "12", 122}, {3, "123", 172}, {7, "1234", 172}}, 9},
    {10, 12, {{1, "1", -45}, {2, "12", -55}}},
    {11, 7, {{1, "1", 60}, {2, "12", 65}, {0, "123", 50}}},
    {12, 12, {{1, "", 40, 1, 2}, {2, "", 0, 1, 1}, {3, "", -40}}},
    {13, 12, {{1, "", -80}, {2, "", -80}}},
    {15, 12, {{1, "", -20}, {2, "", -100}}},
    {19, 12, {{1, "1", 150}, {2, "12", 90, 2, 2}, {3, "123", 50, 1, 1}, {7, "1234", 40}, {8, "12345", 40}}},
};
constexpr BackdropKindRow anyOtherKind = {
    -1, 12, {{1, "1", 75}, {3, "12", 125}, {5, "123", 175}, {7, "1234", 265}}};

const BackdropKindRow& rowOf(int kind) {
    const auto* row =
        std::find_if(std::begin(backdropKindRows), std::end(backdropKindRows),
                     [kind](const BackdropKindRow& candidate) { return candidate.kind == kind; });
    return row == std::end(backdropKindRows) ? anyOtherKind : *row;
}

enum class Across { middle, twoThirds };
enum class Variant { ignored, named };

/// A sun stands `dy` below the top of a layer.
struct SunRow {
    int kind;
    const char* picture;
    Across across;
    int dx;
    int layer;
    int dy;
    Variant variant = Variant::named;
};

// layer counts from 1. In a view 300 wide the sun of kind 2 stands at 300 / 2 + 50 = 200, and 40
// above the top of the fifth layer. A row with Variant::ignored uses the same picture for all
// variants of the map.
constexpr SunRow firstSuns[] = {
    {2, "sun0", Across::middle, 50, 5, -40, Variant::ignored},
    {4, "sun2", Across::middle, 30, 4, 0, Variant::ignored},
    {5, "sun8", Across::middle, -50, 4, 20},
    {6, "sun5", Across::twoThirds, 0, 5, 0},
    {7, "sun3", Across::twoThirds, 0, 4, -80},
    {8, "sun9", Across::middle, -30, 4, 60},
    {9, "sun11", Across::twoThirds, 0, 4, 20},
    {10, "sun13", Across::twoThirds, 0, 2, -30},
    {11, "sun15", Across::middle, -30, 3, -30},
};
constexpr SunRow secondSuns[] = {
    {5, "sun7", Across::middle, 20, 4, -30},      {6, "sun6", Across::twoThirds, -100, 5, 20},
    {7, "sun4", Across::twoThirds, -100, 4, -30}, {8, "sun10", Across::middle, 20, 4, 10},
    {9, "sun12", Across::twoThirds, -80, 4, 40},  {10, "sun14", Across::twoThirds, -80, 2, 0},
};
// Its height and its suns also depend on the map's id, so two maps of this kind may need different
// layouts of the same pictures.
constexpr int kindLaidOutByMap = 8;
constexpr int kindsWithoutSun[] = {0, 12, 16, 19};

struct SmallPicture {
    const char* path;
    int x;
    int dy;  ///< from the top of layer 3
};
// loadSuns walks extraImages and reads the row with the same index, so extraImages must not be
// longer than these seven rows.
constexpr SmallPicture smallPicturesOfKind16[] = {
    {"/bg/sun160.png", 90, 5},    {"/bg/sun161.png", 170, -20}, {"/bg/sun160.png", 250, -50},
    {"/bg/sun160.png", 320, -30}, {"/bg/sun161.png", 400, -50}, {"/bg/sun161.png", 450, 0},
    {"/bg/sun160.png", 500, -40},
};

/// Every map entry empties the ambience, also when both maps are of one kind.
void keepAmbience(MapAmbience& ambience, int kind) {
    const int effect = rowOf(kind).ambientEffect;
    // The effect may already be there; the check keeps it from being added twice.
    if (effect >= 0 && !ambience.holds(static_cast<AmbientType>(effect))) ambience.addAmbient(effect);
}

constexpr int variantOfSharedLayers = 100;
constexpr const char* sharedLayers[] = {"/bg/b100.png", "/bg/b100.png", "/bg/b82-1.png", "/bg/b93.png"};

}  // namespace

void Backdrop::loadEntranceBackground() {
    constexpr int ofSecondInstance = 2;
    // Only the primary instance follows the configured background; the others show kind 2.
    loadBackground(client.isPrimary() ? client.app.modConfig->loginBackgroundId : ofSecondInstance);
}

void Backdrop::loadBackground(int kind) {
    MapBackground& map = *client.map;
    client.ambience->fogY = map.mapHeightPx - (backdropKind == 12 ? 100 : 160);
    client.guard("ERR ambience: ", [this] { client.ambience->resetAmbientFlag(); });
    backdropReady = client.guard("ERR load backdrop: ", [&] {
        if (kind == -1) return;
        // The pictures still fit, so only what the map entry has emptied or the map's id changes
        // is done again. fullBackdrop is false after a load with low graphics, when there are no
        // layers of this kind to lay out.
        if (kind == map.loadedBgKind && map.bgVariant == map.loadedBgVariant) {
            keepAmbience(*client.ambience, kind);
            flashEnabled = client.ambience->holds(AmbientType::lightning);
            if (kind != kindLaidOutByMap || !fullBackdrop) return;
            layoutBackdropLayers(kind);
            loadSuns();
            return;
        }
        map.loadedBgKind = kind;
        map.loadedBgVariant = map.bgVariant;
        startKind(kind);
        if (client.display->lowGraphics) {
            lowGraphicsStrip = loadPicture("/bg/b63.png");
            fullBackdrop = false;
            return;
        }
        // The order matters: the layout needs the heights that loadLayers measures, and the suns
        // need the layer tops that the layout sets.
        loadLayers();
        layoutBackdropLayers(kind);
        loadSuns();
        fullBackdrop = true;
    });
    if (!backdropReady) map.loadedBgKind = -1;  // the next call tries again
}

void Backdrop::startKind(int kind) {
    const BackdropKindRow& row = rowOf(kind);
    backdropKind = kind;
    groundOffset = kind == 0 && client.map->bgVariant == 2 ? 8 : row.groundOffset;
    layerCount = static_cast<int>(row.layers.size());
    layerShiftX = {1, 2, 3, 7, 8};
    layerScroll.fill(0);
    layerScrollStep.fill(0);
    std::size_t layer = 0;
    for (const LayerRow& one : row.layers) {
        // Replaces the default shifts only for layers the row has; their number differs from kind
        // to kind.
        layerShiftX[layer] = one.shiftX;
        layerScroll[layer] = one.scroll;
        layerScrollStep[layer] = one.scrollStep;
        ++layer;
    }
    layerImages.clear();
    // loadLayers replaces these with colours taken from the pictures. With low graphics it does
    // not run, and these stay in use.
    layerTopColours.assign(backgroundColors.begin(), backgroundColors.end());
    layerBottomColours = layerTopColours;
    sun.image = treeImage = nullptr;
    flashEnabled = client.ambience->holds(AmbientType::lightning);  // the server's comes before the map
    client.map->waterImage = loadPicture(kind == 19 ? "/tWater/water_flow_32" : "/tWater/wts");
    // Guarded separately, so that a failure of the ambience does not end the loading of the
    // backdrop.
    if (row.ambientEffect >= 0)
        client.guard("ERR ambience: ", [&] { client.ambience->addAmbient(row.ambientEffect); });
    if (kind == 0) treeImage = loadPicture("/bg/caycot.png");
    if (kind == 15) client.logger->debugLog("HELL");
}

/// Most changes of map lead to and fro between a few kinds.
ImagePtr Backdrop::loadPicture(const std::string& path) {
    // The list is ordered by last use: a hit is taken out and put back at the end, so the first
    // entry is the one to drop at 24. The picture is copied before the erase, which ends the life
    // of the entry.
    constexpr std::size_t most = 24;
    ImagePtr picture;
    if (const auto known = std::ranges::find(recentPictures, path, &RecentPicture::first);
        known != recentPictures.end()) {
        picture = known->second;
        recentPictures.erase(known);
    } else {
        picture = client.pictures->loadZoomImage(path);
    }
    // A failed load is not remembered, so the next request tries it again.
    if (!picture) return nullptr;
    if (recentPictures.size() >= most) recentPictures.erase(recentPictures.begin());
    recentPictures.emplace_back(path, picture);
    return picture;
}

std::string Backdrop::withVariant(const std::string& path) const {
    const int variant = client.map->bgVariant;
    // Variant 0 turns /bg/sun8 into /bg/sun8.png, variant 2 into /bg/sun8-2.png.
    return path + (variant == 0 ? "" : "-" + std::to_string(variant)) + ".png";
}

std::string Backdrop::layerPath(std::size_t layer) const {
    // Kind and layer are joined without a separator, the layer counted from 0: kind 8, layer 2 and
    // variant 1 give /bg/b82-1.png.
    if (client.map->bgVariant != variantOfSharedLayers)
        return withVariant("/bg/b" + std::to_string(backdropKind) + std::to_string(layer));
    return layer < std::size(sharedLayers) ? sharedLayers[layer] : "";
}

/// Side by side: one after the other they would take longer than all else of a new map.
void Backdrop::unpackLayers() {
    // Each thread writes through a reference to its own entry. Entries of a std::map stay in place
    // when others are added, so these references hold while the loop goes on inserting.
    std::map<std::string, std::optional<platform::Pixels>> unpacked;
    platform::ThreadGroup threads;
    for (int i = 0; i < layerCount; ++i) {
        const std::string path = layerPath(static_cast<std::size_t>(i));
        if (path.empty() || std::ranges::count(recentPictures, path, &RecentPicture::first) != 0) continue;
        const auto [place, isNew] = unpacked.try_emplace(path);  // two layers may share a picture
        if (!isNew) continue;
        // zoomPicture is called here, while the capture is being built; only the unpack it
        // returned runs on the thread.
        threads.start(
            [&pixels = place->second, unpack = client.pictures->zoomPicture(path)] { pixels = unpack(); });
    }
    // The entries may be read only after all threads are done. The images are then made on the
    // calling thread, each under its own guard, so one failure does not cost the others.
    threads.wait();
    for (const auto& one : unpacked) {
        client.guard("ERR load backdrop: ", [&] {
            // Adds beyond the limit of 24, so that no fresh picture is dropped before loadLayers
            // fetches it. With 24 old and 4 new ones there are 28; each of the four hits in
            // loadPicture then removes one old entry, which ends at 24 again.
            if (one.second)
                recentPictures.emplace_back(one.first, Image::fromPixels(client, *one.second, roomForSent));
        });
    }
}

void Backdrop::loadLayers() {
    const auto count = static_cast<std::size_t>(layerCount);
    layerImages.assign(count, nullptr);
    for (std::vector<int>* list : {&layerWidths, &layerHeights, &layerTopColours, &layerBottomColours})
        list->assign(count, 0);
    unpackLayers();
    for (std::size_t i = 0; i < count; ++i) {
        const std::string path = layerPath(i);
        ImagePtr picture = path.empty() ? nullptr : loadPicture(path);
        if (picture) {
            // Takes the first and the last pixel of the middle column. pixelWidth and pixelHeight
            // are used because getRGB is addressed in the picture's own pixels here.
            const int middle = picture->pixelWidth / 2;
            layerTopColours[i] = picture->getRGB(middle, 0, 1, 1).at(0);
            layerBottomColours[i] = picture->getRGB(middle, picture->pixelHeight - 1, 1, 1).at(0);
        } else {
            // A layer without a picture borrows the kind's first one in its plain variant; its two
            // colours remain 0.
            picture = loadPicture("/bg/b" + std::to_string(backdropKind) + "0.png");
        }
        // From here on picture must not be null, since the next line uses it unchecked.
        layerWidths[i] = require(picture, "a backdrop layer has no picture").getWidth();
        layerHeights[i] = picture->getHeight();
        layerImages[i] = picture;
    }
}

void Backdrop::layoutBackdropLayers(int kind) {
    // Map 103 has all layers of this kind 100 higher. The suns move along, because they are placed
    // from layerY.
    const bool highUp = kind == kindLaidOutByMap && client.map->mapId == 103;
    const int anchor = client.scene->view.twoThirdsHeight - (highUp ? 100 : 0);
    std::size_t layer = 0;
    for (const LayerRow& row : rowOf(kind).layers) {
        int y = anchor + row.offset;
        // The digit '1' is index 0 of layerHeights; at throws for a layer that the kind does not
        // have.
        for (const char* digit = row.heights; *digit != 0; ++digit)
            y -= layerHeights.at(static_cast<std::size_t>(*digit - '1'));
        layerY[layer++] = y;
    }
}

void Backdrop::loadSuns() {
    MapBackground& map = *client.map;
    const int width = client.scene->view.width;
    const auto load = [&](const auto& rows, Sun& target) {
        for (const SunRow& row : rows) {
            // The first row of the kind decides. It counts as found even if its picture is null,
            // so the general sun below is for kinds without a row.
            if (row.kind != backdropKind) continue;
            const std::string path = std::string("/bg/") + row.picture;
            target.image = loadPicture(row.variant == Variant::named ? withVariant(path) : path + ".png");
            target.x = (row.across == Across::middle ? width / 2 : width - width / 3) + row.dx;
            target.y = layerY[static_cast<std::size_t>(row.layer - 1)] + row.dy;
            return true;
        }
        return false;
    };

    // Clears what kind 16 may have left behind before another kind is shown.
    extraImages = {};
    if (backdropKind == 16) {
        for (std::size_t i = 0; i < extraImages.size(); ++i) {
            const SmallPicture& row = smallPicturesOfKind16[i];
            extraImages[i] = {loadPicture(row.path), row.x, layerY[2] + row.dy};
        }
    }
    if (std::ranges::count(kindsWithoutSun, backdropKind) != 0) return;
    // Kind 8 on maps from id 90 on is treated like a kind without a row: a single sun at two
    // thirds of the width, 30 above the third layer.
    const bool usesRow = backdropKind != 8 || map.mapId < 90;
    if (usesRow && load(firstSuns, sun)) {
        load(secondSuns, sun2);
        if (backdropKind == 11) sun2.image = loadPicture(withVariant("/bg/b113"));
    } else {
        const std::string path = "/bg/sun" + std::to_string(backdropKind);
        sun = {loadPicture(withVariant(path)), width - width / 3, layerY[2] - 30};
        sun2.image = nullptr;
    }
}
