/*
 * Places, tints and paints the pictures that stand on the map, and keeps the cache they share.
 * providePicture registers a layer and starts loading its picture if the cache has none; a
 * placeholder holds the entry meanwhile. takePicture puts the result in its place, or asks the
 * server if there is none, and then has the tinted variants made for the layers that use it.
 * Painting only looks pictures up by plain or blended key, so a layer whose variant isn't there
 * yet is left out.
 */
#include "world/map/bg_image_layer.h"

#include <algorithm>
#include <optional>

#include "base/among.h"
#include "base/record_store.h"
#include "base/step_clock.h"
#include "gfx/draw_anchors.h"
#include "gfx/draw_surface.h"
#include "gfx/game_display.h"
#include "gfx/image.h"
#include "gfx/picture_unpacker.h"
#include "gfx/region_transform.h"
#include "host/client_instance.h"
#include "platform/pixels.h"
#include "platform/platform.h"
#include "requests/request_sender.h"
#include "world/map/map_tiles.h"
#include "world/people/players.h"
#include "world/scene.h"

namespace {

constexpr int neverPainted = 96;
constexpr int waterWheel = 11;  // a strip of moving water runs below it
constexpr int farPictures[] = {28, 67, 68, 69, 70};

constexpr int firstMirrored = 138;
constexpr int uprightPictures[] = {156, 157, 159, 165, 167, 168, 169, 170, 238};
constexpr int neverMirroredFrom = 241, neverMirroredTo = 265;

// 150 and 266 are mirrored; 100, 156 and 241 to 265 are not.
bool isMirrored(int pictureId) {
    return pictureId >= firstMirrored && !isAmong(uprightPictures, pictureId) &&
           (pictureId < neverMirroredFrom || pictureId > neverMirroredTo);
}

/// Until then a tiny picture stands in its place.
bool hasCome(const ImagePtr& picture) {
    // Counted in the picture's own pixels. A picture 4 wide or narrower is taken as not yet come,
    // and so is null.
    constexpr int placeholderWidth = 4;
    return picture && picture->pixelWidth > placeholderWidth;
}

}  // namespace

bool BgImageLayer::skipsBlend() const {
    return client.surface->zoom == 1 || client.map->isBottomExitMap() ||
           isAmong(noBlendPictureIds, pictureId);
}

bool BgImageLayer::hasSlowParallax() const {
    return isAmong(slowParallaxPictureIds, pictureId);
}

bool BgImageLayer::isBlended() const {
    return layer != 2 && layer != 4 && !skipsBlend();
}

// Does nothing until the plain picture has come, so it is called both when a layer is placed and
// when a picture arrives. An existing variant is kept, which lets the first layer to ask decide
// the tint.
void BgImageLayer::loadBlendedPicture() {
    BgImageCache& cache = *client.bgImages;
    if (!isBlended() || cache.pictureCache.contains(blendKey())) return;
    const ImagePtr plain = cache.find(plainKey());
    if (hasCome(plain)) cache.blender.loadVariant(*this, plain);
}

// With the camera's x at 300, layer 4 gets -50 and a far picture on layer 3 gets 100. Layers that
// match no case keep the offsets they had.
void BgImageLayer::updateParallax() {
    const Camera& camera = client.scene->camera;
    if (layer == 4) {
        parallaxX = -camera.x / 2 + 100;
    } else if (layer == 3 && isAmong(farPictures, pictureId)) {
        parallaxX = -camera.x / 3 + 200;
    }
    // Comes last, so it overrides the far-picture offset. A camera at 300, 320 gives 32 and -5.
    if (layer <= 3 && hasSlowParallax()) {
        parallaxX = 50 - (camera.x >> 4);
        parallaxY = (camera.y >> 5) - 15;
    }
}

void BgImageLayer::paintBgLayer(DrawSurface& g) {
    if (client.players->mapLoading || pictureId == neverPainted) return;
    const ImagePtr picture = client.bgImages->find(isBlended() ? blendKey() : plainKey());
    if (!picture) return;
    // Has to run before left and top are worked out, since they include the offsets.
    updateParallax();

    const Camera& camera = client.scene->camera;
    const MapBackground& map = *client.map;
    const int left = x + offsetX + parallaxX, top = y + offsetY + parallaxY;
    const int width = picture->getWidth(), height = picture->getHeight();
    // Positions are in map coordinates, so they are compared with the camera's rectangle and not
    // with the screen's.
    const bool isInRows = top + height >= camera.y && top <= camera.y + client.display->screenHeight;
    const auto isInColumns = [&](int from) {
        return from + width >= camera.x && from <= camera.x + client.display->screenWidth;
    };
    if (isInRows && isInColumns(left)) {
        g.drawRegion(picture, 0, 0, width, height, transform, left, top, 0);
        if (pictureId == waterWheel && map.mapId != 122) paintWaterBelow(g, left, top + 24);
    }
    if (!map.isMapKindB() || !isMirrored(pictureId)) return;
    // Reflects the place about the middle of the map: on a map 1000 wide, a picture from 100 to
    // 140 gets a copy from 860 to 900. The copy has its own column test because it can be in view
    // while the original is not.
    const int right = map.mapWidthPx - x - offsetX - parallaxX;
    if (isInRows && isInColumns(right - width))
        g.drawRegion(picture, 0, 0, width, height, RegionTransform::mirrored, right, top,
                     DrawAnchors::TOP_RIGHT);
}

void BgImageLayer::paintWaterBelow(DrawSurface& g, int left, int top) {
    constexpr int side = MapBackground::tileSize;
    // Steps 0 to 3 show the upper frame of the water picture and 4 to 7 the lower one.
    const int frame = client.stepClock->stepCounter % 8 / 4;
    g.setClip(left, top, 2 * side, 14);
    for (const int tileX : {left, left + side})
        g.drawRegion(client.map->waterImage, 0, frame * side, side, side, RegionTransform::none, tileX, top,
                     0);
    // Without this, whatever is painted next would be cut to the small strip of water.
    g.setClip(client.scene->camera.x, client.scene->camera.y, client.scene->view.width,
              client.scene->view.height);
}

bool BgImageCache::isPictureInUse(const std::string& idText) const {
    return isAmong(picturesInUse, idText);
}

// Null means no entry. A picture still on its way gives its placeholder, so a result other than
// null doesn't prove that it has come.
ImagePtr BgImageCache::find(const std::string& key) const {
    const auto found = pictureCache.find(key);
    return found == pictureCache.end() ? nullptr : found->second;
}

// The zoom is part of the name, so each zoom has its own record: picture 45 at zoom 2 is
// 2bgItem45.
std::string BgImageCache::recordName(int pictureId) const {
    return std::to_string(client.surface->zoom) + "bgItem" + std::to_string(pictureId);
}

std::optional<Bytes> BgImageCache::storedPicture(int pictureId) {
    constexpr std::size_t checkModulus = 127;
    std::optional<Bytes> record = client.records->loadRecord(recordName(pictureId));
    if (!record) return std::nullopt;
    const auto place = static_cast<std::size_t>(pictureId);
    // A record is current if its length modulo 127 equals the check byte: 1000 bytes give 111.
    // With no check bytes at all, the record is accepted; a picture beyond the end of the list is
    // not current.
    const bool isCurrent = pictureCheckBytes.empty() ||
                           (place < pictureCheckBytes.size() &&
                            static_cast<int>(record->size() % checkModulus) == pictureCheckBytes[place]);
    if (isCurrent) return record;
    client.records->deleteRecord(recordName(pictureId));
    // The variants were made from the outdated picture, so they go with it.
    blender.forgetVariants(pictureId);
    return std::nullopt;
}

void BgImageCache::loadPicture(int pictureId) {
    const ImagePtr placeholder = Image::createEmptyImage(client);
    // Entered before the load starts, because takePicture recognises its own request by this very
    // object.
    pictureCache[std::to_string(pictureId)] = placeholder;
    // The record is read here, while the closure is built. The closure holds copies and a
    // reference to the resources but not the cache, so unpacking doesn't touch the cache's state.
    const auto unpack = [stored = storedPicture(pictureId), &resources = *client.platform().resources,
                         zoom = client.surface->zoom,
                         path = "res/x4/mapBackGround/" + std::to_string(pictureId)] {
        // The stored record goes first; if it yields no picture, the one from the resources is
        // scaled to the zoom.
        Bytes bytes = stored.value_or(Bytes());
        auto pixels = Image::unpackServerImage(bytes);
        return pixels ? std::move(pixels) : std::optional(Image::unpackScaled(resources, path, zoom));
    };
    client.unpacker->load(
        unpack, [=, this](const ImagePtr& picture) { takePicture(pictureId, placeholder, picture); });
}

void BgImageCache::takePicture(int pictureId, const ImagePtr& placeholder, const ImagePtr& picture) {
    const std::string key = std::to_string(pictureId);
    if (find(key) != placeholder) return;  // the map has ended, or the server has sent another one
    // The placeholder stays in the cache meanwhile, so placing the same picture again doesn't
    // start another load.
    if (!picture) return client.requests->requestBackgroundImage(pictureId);
    pictureCache[key] = picture;
    // Only after the entry is replaced, since the variants are made from the picture found there.
    tintPlaced(pictureId);
}

/// The newest first: the picture takes the tint of the map that is seen.
void BgImageCache::tintPlaced(int pictureId) {
    for (auto one = placed.rbegin(); one != placed.rend(); ++one)
        if (const auto layer = one->lock(); layer && layer->pictureId == pictureId)
            layer->loadBlendedPicture();
}

void BgImageCache::providePicture(const std::shared_ptr<BgImageLayer>& layer) {
    const std::string key = layer->plainKey();
    if (!find(key)) {
        loadPicture(layer->pictureId);
        picturesCached.push_back(key);
    }
    if (!isPictureInUse(key)) picturesInUse.push_back(key);
    placed.push_back(layer);
    // Serves a picture that had already come, for which no takePicture will follow.
    layer->loadBlendedPicture();
}

// Removes the entry as well as the key, so the next providePicture loads the picture anew. A late
// result then no longer finds its placeholder and is dropped.
void BgImageCache::forgetUnanswered() {
    std::erase_if(picturesCached, [this](const std::string& key) {
        if (hasCome(find(key))) return false;
        pictureCache.erase(key);
        return true;
    });
}

void BgImageCache::askAgain() {
    // The keys must be plain numbers for stoi. Each new load brings a new placeholder, so a result
    // of the earlier one is ignored.
    for (const std::string& key : picturesCached)
        if (!hasCome(find(key))) loadPicture(std::stoi(key));
}

void BgImageCache::forgetAll() {
    pictureCache.clear();
    picturesCached.clear();
    // With the check bytes gone, storedPicture accepts the records it finds until new ones are
    // set.
    pictureCheckBytes.clear();
}

// Goes by picturesInUse, so that list must already name what is to be kept. For key 12 it erases
// 12, 12blend1 and 12blend3. Layers are held weakly, so the expired ones are only swept out of the
// list.
void BgImageCache::dropUnused() {
    std::erase_if(placed, [](const std::weak_ptr<BgImageLayer>& one) { return one.expired(); });
    std::erase_if(picturesCached, [this](const std::string& key) {
        if (isPictureInUse(key)) return false;
        for (const char* variant : {"", "blend1", "blend3"}) pictureCache.erase(key + variant);
        return true;
    });
}
