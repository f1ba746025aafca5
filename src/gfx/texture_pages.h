#pragma once

#include <cstddef>
#include <cstdint>
#include <memory>
#include <optional>
#include <vector>

#include "base/server_limits.h"
#include "platform/texture.h"

class ClientInstance;
class TexturePage;
namespace platform {
class Renderer;
struct Pixels;
}  // namespace platform

/// Where the pixels of a picture lie: in a texture of their own or in a page, which gets the place back when
/// nobody holds it any more.
class TexturePlace {
public:
    TexturePlace(platform::Renderer& pixelReader, platform::TexturePtr pixels, int left, int top, int w,
                 int h, std::shared_ptr<TexturePage> ownerPage = nullptr);
    ~TexturePlace();
    TexturePlace(const TexturePlace&) = delete;
    TexturePlace& operator=(const TexturePlace&) = delete;

    platform::Pixels read() const;

    const platform::TexturePtr texture;
    const int x, y, width, height;

private:
    platform::Renderer& renderer;
    const std::shared_ptr<TexturePage> page;
};
using TexturePlacePtr = std::shared_ptr<const TexturePlace>;

/// How much pictures may take, all together.
struct PictureRoom {
    std::size_t pages;
    std::int64_t pixelsAlone;  ///< of all that share no page
};
inline constexpr PictureRoom roomForSent = {serverLimits::picturePages, serverLimits::largePicturePixels};
/// For what the game itself brings and writes: it is always shown, whatever a server has sent.
inline constexpr PictureRoom roomForOwn = {SIZE_MAX, INT64_MAX};

/// Packs small pictures and glyphs into large textures: what lies in one page is painted in one call.
class TexturePages {
public:
    explicit TexturePages(ClientInstance& instance)
        : client(instance), pixelsAlone(std::make_shared<std::int64_t>(0)) {}

    /// Throws when the room is full.
    TexturePlacePtr add(const platform::Pixels& pixels, const PictureRoom& room);
    const TexturePlace& white();  ///< one pixel that takes any colour

    ClientInstance& client;
    std::vector<std::shared_ptr<TexturePage>> pages;

private:
    TexturePlacePtr addAlone(const platform::Pixels& pixels, std::int64_t mostPixels);

    TexturePlacePtr whitePixel;
    std::shared_ptr<std::int64_t> pixelsAlone;  ///< of all pictures that have a texture of their own
};

/// The free places of one page. Pictures of about the same height stand on one shelf.
class TexturePage {
public:
    static constexpr int side = 2048;
    struct Place {
        int x, y;
    };

    explicit TexturePage(platform::TexturePtr pixels) : texture(std::move(pixels)) {}

    std::optional<Place> take(int width, int height);
    void giveBack(Place place, int width);

    const platform::TexturePtr texture;

private:
    struct Gap {
        int x, width;
    };
    struct Shelf {
        int y, height;
        std::vector<Gap> gaps;  ///< from left to right, never touching each other
    };

    std::optional<Place> takeFrom(Shelf& shelf, int width);

    std::vector<Shelf> shelves;  ///< from top to bottom
};
