#pragma once

#include <string>
#include <unordered_map>

#include "gfx/image_ptr.h"

class BgImageLayer;
class ClientInstance;
namespace platform {
struct Pixels;
}

/// Tints background pictures for their depth layer and keeps the results as stored records.
class LayerBlender {
public:
    explicit LayerBlender(ClientInstance& instance) : client(instance) {}

    struct Tint {
        float level = 0;  ///< 0 leaves the picture as it is
        int colour = 0;
    };
    static platform::Pixels blendLayerPicture(platform::Pixels picture, Tint tint);  ///< on any thread
    /// Brings the variant that the layer shows into the cache: the stored one, or a new one, which is stored.
    void loadVariant(const BgImageLayer& layer, const ImagePtr& plain);
    /// Of a picture that has just come: makes the variants of every layer that shows it.
    void storeBlendedPicture(int pictureId);
    void forgetVariants(int pictureId);  ///< made from a picture that no longer counts

    ClientInstance& client;

private:
    std::unordered_map<std::string, ImagePtr> underWay;  ///< what they are made from, by blend key
};

/// How a tile set tints its layers; level 0 leaves the picture as it is.
struct LayerTint {
    float layer1;
    float layer3;
    int colour;
};
/// By tile set from 1; sets above the last row use the last one, also for layer 2.
inline constexpr LayerTint layerTints[13] = {
    {0.3f, 0, 0x0C5414},     {0.35f, 0, 0x0B480B},     {0.1f, 0, 0x3CB2F7},     {0.2f, 0.1f, 0xE8F0C8},
    {0.3f, 0.1f, 0x144C02},  {0.35f, 0.15f, 0x31E8F7}, {0.3f, 0.15f, 0x066A1E}, {0, 0, 0},
    {0.3f, 0.15f, 0x6C4100}, {0.3f, 0.15f, 0xB8D6DB},  {0.2f, 0, 0xE3F0C8},     {0.3f, 0.15f, 0x000000},
    {0.3f, 0.15f, 0x000000},
};
