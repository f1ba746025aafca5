#pragma once

#include <array>

/// Which point of a picture or text lies at the given position.
namespace DrawAnchors {
inline constexpr int HCENTER = 1;
inline constexpr int VCENTER = 2;
inline constexpr int LEFT = 4;
inline constexpr int RIGHT = 8;
inline constexpr int TOP = 16;
inline constexpr int BOTTOM = 32;

inline constexpr int TOP_HCENTER = TOP | HCENTER;
inline constexpr int TOP_LEFT = TOP | LEFT;
inline constexpr int TOP_RIGHT = TOP | RIGHT;
inline constexpr int BOTTOM_HCENTER = BOTTOM | HCENTER;
inline constexpr int BOTTOM_LEFT = BOTTOM | LEFT;
inline constexpr int BOTTOM_RIGHT = BOTTOM | RIGHT;
inline constexpr int CENTER = HCENTER | VCENTER;
inline constexpr int LEFT_VCENTER = LEFT | VCENTER;
}  // namespace DrawAnchors

/// Sky colours by background id.
inline constexpr std::array<int, 17> backgroundColors = {
    0x18B0F8, 0x1D92B6, 0x00A9E0, 0xF8F870, 0x18D89C, 0x31E8F7, 0x369493, 0x6ACEAD, 0xDEB06B,
    0x82A7B8, 0xF48B8C, 0x101010, 0xD4E6EB, 0xE8F8F8, 0x18D89C, 0x282848, 0x3E3E3E,
};
