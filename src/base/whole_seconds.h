#pragma once

#include <algorithm>
#include <cstdint>

/// How many whole seconds have passed since then, which moves on by them: after a sleep of the machine all
/// that it has missed.
inline int takeSeconds(std::int64_t& since, std::int64_t now) {
    constexpr std::int64_t secondMs = 1000, longest = 1'000'000'000;
    const std::int64_t passed = std::clamp<std::int64_t>((now - since) / secondMs, 0, longest);
    since += passed * secondMs;
    return static_cast<int>(passed);
}
