/*
 * Makes pixel arrays of limited size and turns them to and from PNG with SDL_image. Before
 * decoding, the size is read from the head of the file and the chunks are followed to the closing
 * one; only then does the decoder run, and its surface is brought to four bytes a pixel. Encoding
 * writes through a stream that appends to a byte array.
 */
#include "platform/pixels.h"

#include <SDL2/SDL.h>
#include <SDL2/SDL_image.h>

#include <algorithm>
#include <cstring>
#include <memory>
#include <stdexcept>

namespace platform {

namespace {

struct SurfaceCloser {
    void operator()(SDL_Surface* surface) const { SDL_FreeSurface(surface); }
};
using Surface = std::unique_ptr<SDL_Surface, SurfaceCloser>;

bool isAllowedSize(std::int64_t width, std::int64_t height, std::int64_t largestArea) {
    const auto isSide = [](std::int64_t side) { return side > 0 && side <= largestPictureSide; };
    // The sides are checked first, so the product stays small however large the numbers in a file
    // are.
    return isSide(width) && isSide(height) && width * height <= largestArea;
}

std::int64_t numberAt(ByteView png, std::size_t at) {
    // The first byte is widened before the shift, so that lengths from 2^31 upwards do not turn
    // negative.
    return std::int64_t{png[at]} << 24 | png[at + 1] << 16 | png[at + 2] << 8 | png[at + 3];
}

/// The decoder never ends when the file does before its closing chunk.
bool isWhole(ByteView png) {
    constexpr std::size_t signature = 8, aroundChunk = 12;  // length, name and checksum
    constexpr char closing[] = {'I', 'E', 'N', 'D'};
    for (std::size_t at = signature; at + aroundChunk <= png.size();) {
        if (std::equal(std::begin(closing), std::end(closing),
                       png.begin() + static_cast<std::ptrdiff_t>(at) + 4))
            return true;
        // The length counts only the data. A header chunk at 8 with 13 bytes leads to 8 + 12 + 13
        // = 33. Even an empty chunk moves on by 12, so the loop comes to an end.
        at += aroundChunk + static_cast<std::size_t>(numberAt(png, at));
    }
    return false;
}

std::size_t SDLCALL appendToBytes(SDL_RWops* stream, const void* data, std::size_t size, std::size_t count) {
    // encodePng has put the address of its byte array here, which has to live until the saving is
    // done.
    auto& bytes = *static_cast<Bytes*>(stream->hidden.unknown.data1);
    const auto* first = static_cast<const std::uint8_t*>(data);
    bytes.insert(bytes.end(), first, first + size * count);
    // SDL takes a smaller count for a failed write.
    return count;
}

/// The decoder hands back a grey picture with one see-through shade as pairs of grey and alpha, but labels it
/// as another kind.
Pixels fromGreyPairs(const SDL_Surface& pairs) {
    Pixels pixels(pairs.w, pairs.h);
    for (int y = 0; y < pixels.height; ++y) {
        // Rows may be padded, so each one is found by the pitch and not by the width.
        const auto* pair = static_cast<const std::uint8_t*>(pairs.pixels) + y * pairs.pitch;
        for (int x = 0; x < pixels.width; ++x, pair += 2) {
            std::fill_n(pixels.at(x, y), 3, pair[0]);
            pixels.at(x, y)[3] = pair[1];
        }
    }
    return pixels;
}

}  // namespace

Pixels::Pixels(int pixelWidth, int pixelHeight) : width(pixelWidth), height(pixelHeight) {
    if (!isAllowedSize(width, height, largestPictureArea))
        throw std::invalid_argument("no picture can have this size");
    rgba.resize(static_cast<std::size_t>(width) * static_cast<std::size_t>(height) * 4);
}

std::optional<std::pair<int, int>> sizeOfPng(ByteView png) {
    constexpr std::uint8_t opening[] = {0x89, 'P', 'N', 'G', '\r', '\n', 0x1a, '\n',
                                        0,    0,   0,   13,  'I',  'H',  'D',  'R'};
    // The 16 fixed bytes and the two numbers of 4 bytes behind them have to be there before
    // numberAt reads up to byte 23.
    if (png.size() < sizeof opening + 8 || !std::equal(std::begin(opening), std::end(opening), png.begin()))
        return std::nullopt;
    const std::int64_t width = numberAt(png, 16), height = numberAt(png, 20);
    // This limit lies below that of Pixels, so a size accepted here does not make its constructor
    // throw.
    if (!isAllowedSize(width, height, largestPngArea)) return std::nullopt;
    return std::pair(static_cast<int>(width), static_cast<int>(height));
}

std::optional<Pixels> decodePng(ByteView png) {
    // The decoder allocates what the file announces, so that is looked at first.
    if (!sizeOfPng(png) || !isWhole(png)) return std::nullopt;
    SDL_RWops* stream = SDL_RWFromConstMem(png.data(), static_cast<int>(png.size()));
    const Surface decoded(IMG_LoadPNG_RW(stream));
    // The loader leaves the stream open, whether it succeeds or not.
    SDL_RWclose(stream);
    if (!decoded) return std::nullopt;
    // Has to come before the conversion, which would go by the wrong label.
    if (decoded->format->BytesPerPixel == 2) return fromGreyPairs(*decoded);
    const Surface surface(SDL_ConvertSurfaceFormat(decoded.get(), SDL_PIXELFORMAT_RGBA32, 0));
    if (!surface) return std::nullopt;

    Pixels pixels(surface->w, surface->h);
    for (int y = 0; y < pixels.height; ++y) {
        std::memcpy(pixels.at(0, y), static_cast<const std::uint8_t*>(surface->pixels) + y * surface->pitch,
                    static_cast<std::size_t>(pixels.width) * 4);
    }
    return pixels;
}

Bytes encodePng(const Pixels& pixels) {
    Bytes png;
    // The surface borrows the pixels without copying them, so they have to stay in place until it
    // is freed.
    const Surface surface(SDL_CreateRGBSurfaceWithFormatFrom(const_cast<std::uint8_t*>(pixels.rgba.data()),
                                                             pixels.width, pixels.height, 32,
                                                             pixels.width * 4, SDL_PIXELFORMAT_RGBA32));
    SDL_RWops* stream = SDL_AllocRW();
    if (!surface || !stream) throw std::runtime_error("a picture cannot be written as PNG");
    stream->type = SDL_RWOPS_UNKNOWN;
    stream->hidden.unknown.data1 = &png;
    stream->write = appendToBytes;
    // The 0 leaves the stream open: it has no close function and is freed by hand below.
    const int result = IMG_SavePNG_RW(surface.get(), stream, 0);
    SDL_FreeRW(stream);
    if (result != 0) throw std::runtime_error("a picture cannot be written as PNG");
    return png;
}

}  // namespace platform
