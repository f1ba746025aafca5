#pragma once

#include <optional>

#include "platform/bytes.h"

namespace platform {

/// Neither a picture nor a texture is wider or higher than this.
constexpr int largestPictureSide = 4096;

/// A picture in memory: red, green, blue, alpha of each pixel, the top row first, alpha not multiplied in.
struct Pixels {
    int width = 0, height = 0;
    Bytes rgba;

    Pixels() = default;
    Pixels(int pixelWidth,
           int pixelHeight);  ///< all transparent; throws std::invalid_argument beyond the limit
    std::uint8_t* at(int x, int y) { return rgba.data() + (static_cast<std::size_t>(y) * width + x) * 4; }
    const std::uint8_t* at(int x, int y) const { return const_cast<Pixels*>(this)->at(x, y); }
};

/// None when it is no PNG, is damaged, or announces a picture beyond the limit. Any thread.
std::optional<Pixels> decodePng(ByteView png);
Bytes encodePng(const Pixels& pixels);

}  // namespace platform
