#pragma once

#include <algorithm>
#include <cstdint>
#include <limits>

/// Whole percents, cut; 0 of nothing. More than all is told up to ten times as much.
constexpr int percentOf(std::int64_t part, std::int64_t whole) {
    if (whole <= 0) return 0;
    const bool isVast = part > std::numeric_limits<std::int64_t>::max() / 100;
    const std::int64_t percent = isVast ? part / std::max<std::int64_t>(1, whole / 100)
                                        : std::max<std::int64_t>(0, part) * 100 / whole;
    return static_cast<int>(std::min<std::int64_t>(percent, 1000));
}

/// So many percent of a value, cut. The value itself may be too large to be multiplied.
constexpr std::int64_t shareOf(std::int64_t value, int percent) {
    return value / 100 * percent + value % 100 * percent / 100;
}
