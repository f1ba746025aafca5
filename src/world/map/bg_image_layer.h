#pragma once

#include <cstdint>
#include <memory>
#include <optional>
#include <string>
#include <unordered_map>
#include <vector>

#include "base/byte_conv.h"
#include "gfx/image_ptr.h"
#include "world/map/layer_blender.h"

class ClientInstance;
class DrawSurface;

/// One background picture placed on the map; also the template that such pictures are made from.
class BgImageLayer {
public:
    explicit BgImageLayer(ClientInstance& instance) : client(instance) {}

    bool skipsBlend() const;
    bool hasSlowParallax() const;
    bool isBlended() const;  ///< shows a variant of its own
    void loadBlendedPicture();
    void paintBgLayer(DrawSurface& g);
    std::string plainKey() const { return std::to_string(pictureId); }
    std::string blendKey() const { return plainKey() + "blend" + std::to_string(layer); }

    ClientInstance& client;
    int templateId = 0;
    int transform = 0;
    int pictureId = 0;  ///< -1 none
    int tileSetId = 0;  ///< of the map that it stands on: lends it its tint
    int x = 0;
    int y = 0;
    int offsetX = 0;
    int offsetY = 0;
    int layer = 0;
    int parallaxX = 0;
    int parallaxY = 0;

private:
    void updateParallax();
    void paintWaterBelow(DrawSurface& g, int left, int top);
};

/// The background pictures of an instance, plain and blended.
class BgImageCache {
public:
    explicit BgImageCache(ClientInstance& instance) : client(instance), blender(instance) {}

    bool isPictureInUse(const std::string& idText) const;
    /// Makes what a newly placed layer shows available: stored, packaged, or asked of the server.
    void providePicture(const std::shared_ptr<BgImageLayer>& layer);
    void tintPlaced(int pictureId);  ///< for all that show it, on the map and behind a new character
    void dropUnused();               ///< pictures that the current map doesn't show
    void forgetUnanswered();         ///< pictures that the server never sent
    void askAgain();                 ///< for them, when the server that was asked has gone
    void forgetAll();
    std::string recordName(int pictureId) const;
    ImagePtr find(const std::string& key) const;

    ClientInstance& client;
    LayerBlender blender;
    std::unordered_map<std::string, ImagePtr> pictureCache;  ///< by plain or blend key
    std::vector<std::string> picturesInUse;                  ///< ids of the current map's pictures
    std::vector<std::string> picturesCached;
    std::vector<std::int8_t> pictureCheckBytes;  ///< one a picture id; empty until the server sends them

private:
    std::optional<Bytes> storedPicture(int pictureId);
    void loadPicture(int pictureId);
    void takePicture(int pictureId, const ImagePtr& placeholder, const ImagePtr& picture);

    std::vector<std::weak_ptr<BgImageLayer>> placed;
};

inline constexpr int noBlendPictureIds[] = {
    79,  80,  81,  82,  83,  84,  85,  86,  87,  88,  89,  90,  91,  92,  95,  99,  100, 101, 102, 103,
    104, 105, 106, 107, 108, 109, 110, 111, 112, 113, 114, 115, 117, 118, 119, 120, 121, 122, 123, 124,
    125, 126, 127, 132, 133, 134, 139, 140, 141, 142, 143, 144, 145, 146, 147, 171, 218, 229};
inline constexpr int slowParallaxPictureIds[] = {79,  80,  81,  85,  86,  90,  91,  92,  99,
                                                 100, 101, 102, 103, 104, 105, 106, 107, 108};
