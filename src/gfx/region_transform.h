#pragma once

/// How DrawSurface turns a region of a picture.
namespace RegionTransform {
constexpr int none = 0;
constexpr int flipped = 1;   ///< upside down
constexpr int mirrored = 2;  ///< left to right
constexpr int rot180 = 3;
constexpr int mirroredRot270 = 4;
constexpr int rot90 = 5;
constexpr int rot270 = 6;
constexpr int mirroredRot90 = 7;
}  // namespace RegionTransform
