#pragma once

#include <algorithm>
#include <cstdint>

/// How many whole periods have passed since then, which moves on by them: after a sleep of the machine all
/// that it has missed.
inline int takePeriods(std::int64_t& since, std::int64_t now, std::int64_t periodMs) {
    constexpr std::int64_t most = 1'000'000'000;
    const std::int64_t passed = std::clamp<std::int64_t>((now - since) / periodMs, 0, most);
    since += passed * periodMs;
    return static_cast<int>(passed);
}

inline int takeSeconds(std::int64_t& since, std::int64_t now) {
    return takePeriods(since, now, 1000);
}
