#include "world/map/layer_blender.h"

#include <algorithm>
#include <iterator>
#include <optional>
#include <string>

#include "base/record_store.h"
#include "base/require.h"
#include "gfx/draw_surface.h"
#include "gfx/image.h"
#include "host/client_instance.h"
#include "platform/pixels.h"
#include "world/map/bg_image_layer.h"
#include "world/map/map_tiles.h"

namespace {

constexpr int tintCount = static_cast<int>(std::size(layerTints));

std::string blendedRecord(const ClientInstance& client, int pictureId, int layer) {
    return "x" + std::to_string(client.surface->zoom) + "blend" + std::to_string(pictureId) + "layer" +
           std::to_string(layer);
}

const LayerTint& tintOf(int tileSet) {
    return layerTints[std::min(tileSet, tintCount) - 1];
}

float tintLevel(int tileSet, int layer) {
    const LayerTint& tint = tintOf(tileSet);
    if (layer == 1 || (layer == 2 && tileSet >= tintCount)) return tint.layer1;
    return layer == 3 ? tint.layer3 : 0;
}

}  // namespace

ImagePtr LayerBlender::blendLayerPicture(const ImagePtr& picture, int layer, int pictureId) {
    const int tileSet = client.map->tileSetId;
    const float level = tileSet > 0 ? tintLevel(tileSet, layer) : 0;
    const ImagePtr result =
        level > 0 ? client.surface->blend(picture, level, tintOf(tileSet).colour) : picture;
    if (const Bytes png = encodePng(result); !png.empty())
        client.guard("ERR blended picture: ",
                     [&] { client.records->saveRecord(blendedRecord(client, pictureId, layer), png); });
    return result;
}

Bytes LayerBlender::encodePng(const ImagePtr& picture) {
    Bytes png;
    client.guard("ERR blended picture: ", [&] { png = platform::encodePng(require(picture).getPixels()); });
    return png;
}

ImagePtr LayerBlender::variantOf(const BgImageLayer& layer, const ImagePtr& plain) {
    const std::optional<Bytes> stored =
        client.records->loadRecord(blendedRecord(client, layer.pictureId, layer.layer));
    const ImagePtr variant = stored ? Image::decodeImage(client, *stored) : nullptr;
    return variant ? variant : blendLayerPicture(plain, layer.layer, layer.pictureId);
}

void LayerBlender::storeBlendedPicture(int pictureId, const ImagePtr& picture) {
    auto& cache = client.bgImages->pictureCache;
    for (const int layer : {1, 3}) {  // made from the picture that this one replaces
        client.records->deleteRecord(blendedRecord(client, pictureId, layer));
        cache.erase(std::to_string(pictureId) + "blend" + std::to_string(layer));
    }
    for (const auto& layer : client.map->bgLayers)
        if (layer->pictureId == pictureId && layer->isBlended() && !cache.contains(layer->blendKey()))
            cache[layer->blendKey()] = variantOf(*layer, picture);
}
