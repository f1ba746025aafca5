/*
 * Makes tinted variants of background pictures. loadVariant() hands the unpacker work that decodes
 * a stored variant or blends a new one, and its callback puts the result in the picture cache and
 * saves it if new. The underWay map ties each blend key to the plain picture in use, which tells
 * repeated and outdated loads apart.
 */
#include "world/map/layer_blender.h"

#include <algorithm>
#include <iterator>
#include <memory>
#include <optional>
#include <string>
#include <utility>

#include "base/record_store.h"
#include "gfx/draw_surface.h"
#include "gfx/image.h"
#include "gfx/picture_unpacker.h"
#include "host/client_instance.h"
#include "platform/pixels.h"
#include "world/map/bg_image_layer.h"

namespace {

constexpr int tintCount = static_cast<int>(std::size(layerTints));

std::string blendedRecord(const ClientInstance& client, int pictureId, int layer) {
    return "x" + std::to_string(client.surface->zoom) + "blend" + std::to_string(pictureId) + "layer" +
           std::to_string(layer);
}

const LayerTint& tintOf(int tileSet) {
    return layerTints[std::min(tileSet, tintCount) - 1];
}

// Tile sets must start at 1 here; loadVariant() keeps 0 out. Set 20 uses the last row, so its
// layer 2 gets 0.3, while layer 2 of set 4 gets 0.
float tintLevel(int tileSet, int layer) {
    const LayerTint& tint = tintOf(tileSet);
    if (layer == 1 || (layer == 2 && tileSet >= tintCount)) return tint.layer1;
    return layer == 3 ? tint.layer3 : 0;
}

}  // namespace

platform::Pixels LayerBlender::blendLayerPicture(platform::Pixels picture, Tint tint) {
    return tint.level > 0 ? DrawSurface::blended(std::move(picture), tint.level, tint.colour) : picture;
}

void LayerBlender::loadVariant(const BgImageLayer& layer, const ImagePtr& plain) {
    ImagePtr& source = underWay[layer.blendKey()];
    // The same plain picture is already being worked on; a different one takes its place and
    // starts a load of its own.
    if (std::exchange(source, plain) == plain) return;
    const int tileSet = layer.tileSetId;
    const Tint tint = tileSet > 0 ? Tint{tintLevel(tileSet, layer.layer), tintOf(tileSet).colour} : Tint{};
    const std::string record = blendedRecord(client, layer.pictureId, layer.layer);
    const auto toKeep = std::make_shared<Bytes>();  // of a new one
    const auto unpack = [=, stored = client.records->loadRecord(record), pixels = plain->getPixels()] {
        std::optional<platform::Pixels> variant;
        // A record that doesn't decode is blended again and then overwritten.
        if (stored) variant = platform::decodePng(*stored);
        if (variant) return variant;
        variant = blendLayerPicture(pixels, tint);
        *toKeep = platform::encodePng(*variant);
        return variant;
    };
    client.unpacker->load(unpack, [=, this, key = layer.blendKey()](const ImagePtr& variant) {
        // A load whose plain picture was replaced meanwhile drops its result, or the old look
        // could overwrite the new one.
        if (const auto mine = underWay.find(key); mine == underWay.end() || mine->second != plain) return;
        underWay.erase(key);
        client.bgImages->pictureCache[key] = variant;
        if (!toKeep->empty())
            client.guard("ERR blended picture: ", [&] { client.records->saveRecord(record, *toKeep); });
    });
}

void LayerBlender::forgetVariants(int pictureId) {
    for (const int layer : {1, 3}) {
        client.records->deleteRecord(blendedRecord(client, pictureId, layer));
        client.bgImages->pictureCache.erase(std::to_string(pictureId) + "blend" + std::to_string(layer));
    }
}

void LayerBlender::storeBlendedPicture(int pictureId) {
    // Old records go first, because loadVariant() prefers a stored one to blending the new
    // picture.
    forgetVariants(pictureId);
    client.bgImages->tintPlaced(pictureId);
}
