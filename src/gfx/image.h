#pragma once

#include <cstdint>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "base/byte_conv.h"
#include "gfx/image_ptr.h"
#include "gfx/texture_pages.h"

class ClientInstance;
namespace platform {
class Folder;
}

/// A picture. Its size is told in game units and kept in pixels.
class Image {
public:
    Image(TexturePlacePtr pixels, int zoomLevel)
        : place(std::move(pixels)), pixelWidth(place->width), pixelHeight(place->height), zoom(zoomLevel) {}

    /// Nothing is painted until it gets its place.
    Image(int width, int height, int zoomLevel) : pixelWidth(width), pixelHeight(height), zoom(zoomLevel) {}

    int getWidth() const { return pixelWidth / zoom; }
    int getHeight() const { return pixelHeight / zoom; }

    // Resource paths have no ".png" at their end; the files do. A missing picture throws MissingObject.
    /// A picture drawn for zoom 4, fitted to the zoom in force. Its pixels are unpacked beside the game.
    static ImagePtr createScaledImage(ClientInstance& client, const std::string& path);
    static platform::Pixels unpackScaled(const platform::Folder& resources, const std::string& path,
                                         int zoom);
    static ImagePtr loadResourceImage(ClientInstance& client, const std::string& path);
    static ImagePtr createImage(ClientInstance& client, const std::string& path) {
        return loadResourceImage(client, path);
    }
    static Bytes loadResourceBytes(ClientInstance& client, const std::string& path);
    /// None when the bytes are no picture.
    static ImagePtr decodeImage(ClientInstance& client, const Bytes& bytes);
    /// The same for what a server sent. Some flip the bytes, which are put right then.
    static ImagePtr decodeServerImage(ClientInstance& client, Bytes& bytes);
    static std::optional<platform::Pixels> unpackServerImage(Bytes& bytes);
    static ImagePtr createImageFromBytes(ClientInstance& client, const Bytes& bytes, int offset, int length);
    static ImagePtr fromPixels(ClientInstance& client, const platform::Pixels& pixels,
                               const PictureRoom& room = roomForOwn);
    static ImagePtr createBlankImage(ClientInstance& client, int widthPixels, int heightPixels);
    static ImagePtr createEmptyImage(ClientInstance& client) { return createBlankImage(client, 1, 1); }
    /// Opaque; the first row of values is the lowest one.
    static ImagePtr createRGBImage(ClientInstance& client, const std::vector<int>& rgb, int widthPixels,
                                   int heightPixels);
    /// Pixels, counted from the top; transform 2 mirrors.
    static ImagePtr createSubImage(ClientInstance& client, const ImagePtr& source, int x, int y, int w, int h,
                                   int transform);
    static ImagePtr shareImage(const ImagePtr& source) { return std::make_shared<Image>(*source); }

    platform::Pixels getPixels() const;
    /// 0xRRGGBB of the block of pixels whose lowest row is y and which extends upward, that row first.
    std::vector<int> getRGB(int x, int y, int w, int h) const;

    TexturePlacePtr place;
    int pixelWidth;
    int pixelHeight;
    int zoom;
    bool isDamaged = false;  ///< it never gets its place
};

/// A picture that a cache looks after.
struct CachedImage {
    ImagePtr cachedImage;
    std::int64_t lastUse = -1;  ///< seconds; 0 when made with an image
    int retryCountdown = 0;     ///< look-ups left before the server is asked again
    int frameCount = 1;
};
