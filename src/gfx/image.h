#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "base/byte_conv.h"
#include "gfx/color.h"
#include "gfx/image_ptr.h"

class ClientInstance;
namespace platform {
class Texture;
}

/// A picture. Its size is told in game units and kept in pixels.
class Image {
public:
    Image(std::shared_ptr<platform::Texture> pixels, int width, int height, int zoomLevel)
        : texture(std::move(pixels)), pixelWidth(width), pixelHeight(height), zoom(zoomLevel) {}

    int getWidth() const { return pixelWidth / zoom; }
    int getHeight() const { return pixelHeight / zoom; }

    /// Loads a picture drawn for zoom 4 and fits it to the zoom in force. Throws when the resource is
    /// missing, as loadResourceImage does.
    static ImagePtr createScaledImage(ClientInstance& client, const std::string& path);
    static ImagePtr loadResourceImage(ClientInstance& client, const std::string& path);
    static ImagePtr createImage(ClientInstance& client, const std::string& path) {
        return loadResourceImage(client, path);
    }
    static Bytes loadResourceBytes(ClientInstance& client, const std::string& path);
    /// None when the bytes are no picture.
    static ImagePtr decodeImage(ClientInstance& client, const Bytes& bytes);
    static ImagePtr createImageFromBytes(ClientInstance& client, const Bytes& bytes, int offset, int length);
    static ImagePtr createBlankImage(ClientInstance& client, int widthPixels, int heightPixels);
    static ImagePtr createEmptyImage(ClientInstance& client) { return createBlankImage(client, 1, 1); }
    static ImagePtr createRGBImage(ClientInstance& client, const std::vector<int>& rgb, int widthPixels,
                                   int heightPixels);
    /// Pixels, counted from the top; transform 2 mirrors.
    static ImagePtr createSubImage(ClientInstance& client, const ImagePtr& source, int x, int y, int w, int h,
                                   int transform);
    static ImagePtr shareImage(const ImagePtr& source) { return std::make_shared<Image>(*source); }

    std::vector<Color> getPixels() const;  ///< top row first
    /// 0xRRGGBB of the block of pixels whose lowest row is y and which extends upward.
    std::vector<int> getRGB(int x, int y, int w, int h) const;

    std::shared_ptr<platform::Texture> texture;
    int pixelWidth;
    int pixelHeight;
    int zoom;
};

/// A picture that a cache looks after.
struct CachedImage {
    ImagePtr cachedImage;
    std::int64_t lastUse = -1;  ///< seconds; 0 when made with an image
    int retryCountdown = 0;     ///< look-ups left before the server is asked again
    int frameCount = 1;
    std::int64_t createdAt = 0;
};
