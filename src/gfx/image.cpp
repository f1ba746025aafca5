/*
 * Turns PNG files, server bytes, colour lists and parts of other pictures into Image objects whose
 * pixels lie on the client's texture pages. The direct way is to produce plain pixels and pass
 * them to fromPixels, which asks texturePages for a place and notes the zoom in force.
 * createScaledImage goes another way: it returns an Image of known size at once and leaves
 * decoding and resizing to the unpacker, which delivers the place later. Missing resources throw,
 * while bytes handed in that cannot be decoded give null.
 */
#include "gfx/image.h"

#include <algorithm>
#include <array>
#include <cstring>

#include "base/logger.h"
#include "base/require.h"
#include "base/text_scrambler.h"
#include "gfx/color.h"
#include "gfx/draw_surface.h"
#include "gfx/picture_unpacker.h"
#include "gfx/region_transform.h"
#include "host/client_instance.h"
#include "platform/folder.h"
#include "platform/pixels.h"
#include "platform/platform.h"

namespace {

// An empty file counts as missing. The extension is appended as it stands, so a caller that passes
// "" must give the whole file name.
Bytes resourceBytes(const platform::Folder& resources, const std::string& path, const char* extension) {
    std::optional<Bytes> bytes = resources.read(path + extension);
    if (!bytes || bytes->empty())
        throw MissingObject(("NULL POINTER EXCEPTION AT Image __createImage " + path).c_str());
    return std::move(*bytes);
}

platform::Pixels resourcePixels(const platform::Folder& resources, const std::string& path) {
    // A file that is there but cannot be decoded throws the same MissingObject as an absent one.
    std::optional<platform::Pixels> pixels = platform::decodePng(resourceBytes(resources, path, ".png"));
    if (!pixels) throw MissingObject(("NULL POINTER EXCEPTION AT Image __createImage " + path).c_str());
    return std::move(*pixels);
}

// The division comes first, so a remainder is lost: 30 at zoom 3 gives 30 / 4 = 7, then 21. Sizes
// below 4 would become 0 and are raised to 1. Paths with "/tx1/" keep their size whatever the
// zoom.
int fittedSize(const std::string& path, int size, int zoom) {
    return zoom == 4 || path.find("/tx1/") != std::string::npos ? size : std::max(1, size / 4 * zoom);
}

/// How much of each source pixel belongs to one pixel of the new size.
struct Share {
    int pixel;
    std::int64_t weight;
};
// Both sizes are laid on one scale of oldSize * newSize units, where an old pixel is newSize long
// and a new one oldSize, so overlaps are whole numbers. From 4 to 3, new pixel 0 covers units 0 to
// 4: 3 of old pixel 0 and 1 of old pixel 1. The weights of a new pixel add up to oldSize.
std::vector<std::vector<Share>> shares(int oldSize, int newSize) {
    std::vector<std::vector<Share>> result(static_cast<std::size_t>(newSize));
    for (int i = 0; i < newSize; ++i) {
        const int from = i * oldSize, to = from + oldSize;
        for (int pixel = from / newSize; pixel * newSize < to; ++pixel) {
            const int part = std::min(to, (pixel + 1) * newSize) - std::max(from, pixel * newSize);
            result[static_cast<std::size_t>(i)].push_back({pixel, part});
        }
    }
    return result;
}

/// Each new pixel is the mean of those that it covers; transparent ones lend no colour.
platform::Pixels resized(platform::Pixels pixels, int width, int height) {
    // At zoom 4 the fitted size equals the file's own, so the pixels pass through without being
    // averaged.
    if (width == pixels.width && height == pixels.height) return pixels;
    platform::Pixels result(width, height);
    const auto columns = shares(pixels.width, width), rows = shares(pixels.height, height);
    // The weights of one new pixel over both axes add up to this, so dividing by it gives the mean
    // alpha.
    const std::int64_t whole = std::int64_t{pixels.width} * pixels.height;
    std::uint8_t* out = result.rgba.data();
    for (const auto& row : rows) {
        for (const auto& column : columns) {
            std::array<std::int64_t, 4> sum = {};
            for (const Share& y : row) {
                for (const Share& x : column) {
                    const std::uint8_t* pixel = pixels.at(x.pixel, y.pixel);
                    // Colours are weighted by alpha. Shrinking two pixels to one, red 200 at alpha
                    // 255 and a clear one, gives red 200 at alpha (255 + 1) / 2 = 128, not a
                    // darkened red.
                    const std::int64_t alpha = x.weight * y.weight * pixel[3];
                    for (std::size_t channel = 0; channel < 3; ++channel)
                        sum[channel] += alpha * pixel[channel];
                    sum[3] += alpha;
                }
            }
            // An alpha sum of 0 would mean a division by zero, so the colour is left alone then.
            // Adding half the divisor rounds to the nearest value.
            for (std::size_t channel = 0; channel < 3 && sum[3] > 0; ++channel)
                out[channel] = static_cast<std::uint8_t>((sum[channel] + sum[3] / 2) / sum[3]);
            out[3] = static_cast<std::uint8_t>((sum[3] + whole / 2) / whole);
            out += 4;
        }
    }
    return result;
}

/// None when there is no room for it, or when the graphics card refuses its size.
ImagePtr textureOf(ClientInstance& client, const platform::Pixels& pixels) {
    try {
        // Trouble with the texture ends here as a log entry; callers of fromPixels itself have to
        // expect the exception.
        return Image::fromPixels(client, pixels, roomForSent);
    } catch (const std::exception& refused) {
        client.logger->logError(std::string("a picture has no texture: ") + refused.what());
        return nullptr;
    }
}

}  // namespace

// The zoom is stored with the picture because getWidth and getHeight divide the pixel size by it.
ImagePtr Image::fromPixels(ClientInstance& client, const platform::Pixels& pixels, const PictureRoom& room) {
    return std::make_shared<Image>(client.texturePages->add(pixels, room), client.surface->zoom);
}

// Works in the calling thread and makes no texture; the zoom is passed in, so no client is needed.
platform::Pixels Image::unpackScaled(const platform::Folder& resources, const std::string& path, int zoom) {
    platform::Pixels pixels = resourcePixels(resources, path);
    const int width = fittedSize(path, pixels.width, zoom), height = fittedSize(path, pixels.height, zoom);
    return resized(std::move(pixels), width, height);
}

ImagePtr Image::createScaledImage(ClientInstance& client, const std::string& path) {
    const int zoom = client.surface->zoom;
    Bytes file = resourceBytes(*client.platform().resources, path, ".png");
    // The size is read ahead of the decoding so that the returned picture can already be used for
    // layout. This must come before the bytes are moved into the task.
    const auto size = platform::sizeOfPng(file);
    if (!size) throw MissingObject("no picture");
    const int width = fittedSize(path, size->first, zoom), height = fittedSize(path, size->second, zoom);
    const auto image = std::make_shared<Image>(width, height, zoom);
    // The task owns the file bytes and copies of the sizes and holds no reference to the client.
    auto unpack = [file = std::move(file), width, height] {
        std::optional<platform::Pixels> pixels = platform::decodePng(file);
        if (pixels) pixels = resized(std::move(*pixels), width, height);
        return pixels;
    };
    // Holding the picture here keeps it alive until the result arrives, even if the caller drops
    // it. The damaged mark tells "never" from "not yet", as place is empty in both cases.
    const auto take = [image](const ImagePtr& unpacked) {
        if (unpacked)
            image->place = unpacked->place;
        else
            image->isDamaged = true;
    };
    // Counted after fitting: 100 x 100 still goes to loadSmall, 101 x 100 to load.
    constexpr int mostSmallPixels = 10000;
    if (width * height <= mostSmallPixels)
        client.unpacker->loadSmall(std::move(unpack), take, roomForOwn);
    else
        client.unpacker->load(std::move(unpack), take, roomForOwn);
    return image;
}

ImagePtr Image::loadResourceImage(ClientInstance& client, const std::string& path) {
    return fromPixels(client, resourcePixels(*client.platform().resources, path));
}

Bytes Image::loadResourceBytes(ClientInstance& client, const std::string& path) {
    Bytes bytes = resourceBytes(*client.platform().resources, path, "");
    client.logger->platformError("CHIEU DAI MANG BYTE IMAGE CREAT = " + std::to_string(bytes.size()));
    return bytes;
}

ImagePtr Image::decodeImage(ClientInstance& client, const Bytes& bytes) {
    if (bytes.empty()) {
        client.logger->logError("Create Image from byte array fail");
        return nullptr;
    }
    const std::optional<platform::Pixels> pixels = platform::decodePng(bytes);
    return pixels ? textureOf(client, *pixels) : nullptr;
}

ImagePtr Image::decodeServerImage(ClientInstance& client, Bytes& bytes) {
    const std::optional<platform::Pixels> pixels = unpackServerImage(bytes);
    return pixels ? textureOf(client, *pixels) : nullptr;
}

std::optional<platform::Pixels> Image::unpackServerImage(Bytes& bytes) {
    if (bytes.empty()) return std::nullopt;
    std::optional<platform::Pixels> pixels = platform::decodePng(bytes);
    // Plain decoding goes first, so the flip is tried just on bytes that are no PNG as they stand.
    return pixels ? std::move(pixels) : platform::decodePng(TextScrambler::imageByteFlip(bytes));
}

ImagePtr Image::createImageFromBytes(ClientInstance& client, const Bytes& bytes, int offset, int length) {
    // The sum is taken in 64 bits, since two large ints could overflow and slip through the test.
    // A length of 0 passes and ends as null in decodeImage.
    if (offset < 0 || length < 0 || std::int64_t{offset} + length > static_cast<std::int64_t>(bytes.size()))
        return nullptr;
    return decodeImage(client, Bytes(bytes.begin() + offset, bytes.begin() + offset + length));
}

ImagePtr Image::createBlankImage(ClientInstance& client, int widthPixels, int heightPixels) {
    return fromPixels(client, platform::Pixels(widthPixels, heightPixels));
}

ImagePtr Image::createRGBImage(ClientInstance& client, const std::vector<int>& rgb, int widthPixels,
                               int heightPixels) {
    platform::Pixels pixels(widthPixels, heightPixels);
    std::size_t next = 0;
    // Rows are filled from the bottom up: of four values for 2 x 2, the first two land in y = 1.
    // Too few values make at() throw; surplus ones are ignored.
    for (int y = heightPixels - 1; y >= 0; --y) {
        for (int x = 0; x < widthPixels; ++x) {
            const platform::Rgba colour = toRgba(colorFromRgb(rgb.at(next++)));
            std::memcpy(pixels.at(x, y), &colour, sizeof colour);
        }
    }
    return fromPixels(client, pixels);
}

ImagePtr Image::createSubImage(ClientInstance& client, const ImagePtr& source, int x, int y, int w, int h,
                               int transform) {
    const platform::Pixels from = require(source).getPixels();
    platform::Pixels part(w, h);
    for (int row = 0; row < h; ++row) {
        for (int column = 0; column < w; ++column) {
            // With x = 10 and w = 3, mirroring reads 12, 11, 10. Any other transform copies
            // straight.
            const int sourceX = x + (transform == RegionTransform::mirrored ? w - 1 - column : column);
            // Positions outside the source repeat its nearest edge pixel instead of reading beyond
            // the picture.
            std::memcpy(
                part.at(column, row),
                from.at(std::clamp(sourceX, 0, from.width - 1), std::clamp(y + row, 0, from.height - 1)), 4);
        }
    }
    return fromPixels(client, part);
}

platform::Pixels Image::getPixels() const {
    // A picture from createScaledImage has no place until the unpacker delivers it, so it cannot
    // be read or cut before then.
    return require(place, "the picture is not unpacked yet").read();
}

std::vector<int> Image::getRGB(int x, int y, int w, int h) const {
    const platform::Pixels pixels = getPixels();
    std::vector<int> result;
    // With y = 5 and h = 2 this yields row 5, then row 4, the order that createRGBImage takes.
    // Alpha is dropped, and positions outside repeat the edge.
    for (int row = y; row > y - h; --row) {
        for (int column = x; column < x + w; ++column) {
            const std::uint8_t* pixel =
                pixels.at(std::clamp(column, 0, pixels.width - 1), std::clamp(row, 0, pixels.height - 1));
            result.push_back(pixel[0] << 16 | pixel[1] << 8 | pixel[2]);
        }
    }
    return result;
}
