#pragma once

#include <array>
#include <cstdint>

/// Potential cost of the next step of the critical chance, by the base chance.
inline constexpr std::array<std::int64_t, 14> critCostTable = {
    50'000'000,      250'000'000,     1'250'000'000,   5'000'000'000,  15'000'000'000,
    30'000'000'000,  45'000'000'000,  60'000'000'000,  75'000'000'000, 90'000'000'000,
    110'000'000'000, 130'000'000'000, 150'000'000'000, 170'000'000'000};
