#pragma once

/// How DrawSurface turns a region of a picture.
namespace RegionTransform {
inline constexpr int none = 0;
inline constexpr int flipped = 1;   ///< upside down
inline constexpr int mirrored = 2;  ///< left to right
inline constexpr int rot180 = 3;
inline constexpr int mirroredRot270 = 4;
inline constexpr int rot90 = 5;
inline constexpr int rot270 = 6;
inline constexpr int mirroredRot90 = 7;
}  // namespace RegionTransform
