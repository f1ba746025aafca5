#pragma once

#include <optional>
#include <utility>

#include "platform/bytes.h"

namespace platform {

/// Neither a picture nor a texture is wider or higher than this: tiles may stand below each other in one
/// strip.
inline constexpr int largestPictureSide = 16384;
/// Nor has it more pixels; a picture that comes as PNG has fewer still.
inline constexpr std::int64_t largestPictureArea = 4096 * 4096, largestPngArea = 2048 * 2048;

/// A picture in memory: red, green, blue, alpha of each pixel, the top row first, alpha not multiplied in.
struct Pixels {
    int width = 0, height = 0;
    Bytes rgba;

    Pixels() = default;
    /// All transparent; throws std::invalid_argument beyond the limit.
    Pixels(int pixelWidth, int pixelHeight);
    std::uint8_t* at(int x, int y) { return rgba.data() + (static_cast<std::size_t>(y) * width + x) * 4; }
    const std::uint8_t* at(int x, int y) const { return const_cast<Pixels*>(this)->at(x, y); }
};

/// Width and height, without unpacking it; none when it is no PNG or announces a picture beyond the limit.
std::optional<std::pair<int, int>> sizeOfPng(ByteView png);
/// None in the same cases, and when it is damaged. Any thread.
std::optional<Pixels> decodePng(ByteView png);
Bytes encodePng(const Pixels& pixels);

}  // namespace platform
