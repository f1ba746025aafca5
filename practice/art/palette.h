#pragma once

#include "practice/art/painter.h"

/// The colours of our world: warm paper and wood for what frames, calm greens and blues for what grows.
namespace practice::palette {

constexpr Colour ink = rgb(0x3B2B3A);  // rims of figures and things
constexpr Colour bark = rgb(0x5A3A26);
constexpr Colour wood = rgb(0x8B5E3C);
constexpr Colour oak = rgb(0xBE8050);
constexpr Colour honey = rgb(0xE0B27A);
constexpr Colour paper = rgb(0xFFE5C7);
constexpr Colour cream = rgb(0xFFF4E2);
constexpr Colour white = rgb(0xFFFDF8);

constexpr Colour mint = rgb(0xB7E8B0);
constexpr Colour leaf = rgb(0x7DB95F);
constexpr Colour grass = rgb(0x5E9F56);
constexpr Colour moss = rgb(0x4D9677);
constexpr Colour pine = rgb(0x2F6B55);

constexpr Colour sky = rgb(0x8BCAFF);
constexpr Colour haze = rgb(0xDBFFFF);
constexpr Colour water = rgb(0x4FA9CF);
constexpr Colour lake = rgb(0x2E7FA6);
constexpr Colour night = rgb(0x2F3557);

constexpr Colour gold = rgb(0xF5BE4B);
constexpr Colour amber = rgb(0xE8913A);
constexpr Colour coral = rgb(0xE4705A);
constexpr Colour red = rgb(0xC9404A);
constexpr Colour rose = rgb(0xF0A3A8);
constexpr Colour plum = rgb(0x8C5A9E);
constexpr Colour lilac = rgb(0xB7A2DB);

constexpr Colour stone = rgb(0x9C9AA3);
constexpr Colour slate = rgb(0x64677A);
constexpr Colour ash = rgb(0xCFCBD0);
constexpr Colour skin = rgb(0xF6C9A0);

}  // namespace practice::palette
