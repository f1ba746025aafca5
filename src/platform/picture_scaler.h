#pragma once

#include <array>
#include <cstddef>
#include <cstdint>
#include <utility>
#include <vector>

#include "platform/pixels.h"

namespace platform {

/// Where the picture lies in an area of another size: as large as fits, in the middle.
struct Fit {
    float x = 0, y = 0, scale = 1;
    int scaled(int length) const { return static_cast<int>(static_cast<float>(length) * scale); }
};
Fit fitInto(int pictureWidth, int pictureHeight, int areaWidth, int areaHeight);
/// The point of the picture that is shown at this one of the area.
std::pair<int, int> pointInPicture(const Fit& fit, int areaX, int areaY);

/// Brings one picture after the other to an area of any size. Without a graphics card it takes longer to
/// scale a picture than to paint it, so only the rows that have changed are scaled.
class PictureScaler {
public:
    /// Blue, green, red and an unused byte for each pixel, as nearly every screen has it.
    struct Area {
        std::uint8_t* pixels;
        int pitch, width, height;
        std::uint8_t* at(int x, int y) const {
            return pixels + static_cast<std::ptrdiff_t>(y) * pitch + static_cast<std::ptrdiff_t>(x) * 4;
        }
    };
    void bring(const Pixels& picture, const Area& area, bool holdsLast);

private:
    /// Between two pixels of the picture, with the second one's share in 256 parts.
    struct Place {
        std::uint16_t first, share;
    };
    /// A row of the picture as wide as the area wants it, 16 bits for each colour.
    struct Stretched {
        int y = -1;
        std::vector<std::uint16_t> colours;
    };
    static std::vector<Place> placesOf(int length, int scaledLength);
    void begin(const Pixels& picture, const Area& area);
    void findChanges(const Pixels& picture);
    const std::uint16_t* stretchedRow(int y);
    void mix(const std::uint16_t* upper, const std::uint16_t* lower, int lowerShare, std::uint8_t* to) const;

    Pixels last;
    std::vector<std::uint8_t> changed;  ///< each row of the picture
    std::vector<Place> columns, rows;   ///< those of the area that the picture covers
    std::vector<std::uint64_t> wide;    ///< the row that is being stretched, 16 bits for each colour
    std::array<Stretched, 2> stretched;
};

}  // namespace platform
