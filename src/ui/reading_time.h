#pragma once

#include <algorithm>
#include <string_view>

#include "base/text.h"

/// For so many milliseconds of real time a text stays on the screen, whatever the game's speed.
inline int readingMs(std::string_view text) {
    constexpr int shortest = 2500, perCharacter = 60;
    return std::max(shortest, perCharacter * textLength(text));
}
