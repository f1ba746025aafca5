#pragma once

#include <cstdint>

namespace practice {

/// Numbers from 0 to 1 that look random and are the same in every run.
class Scatter {
public:
    explicit Scatter(int seedValue) : seed(static_cast<std::uint32_t>(seedValue)) {}

    float at(int index) const {
        std::uint32_t value =
            seed * 0x9E3779B9u + static_cast<std::uint32_t>(index) * 0x85EBCA6Bu + 0x27D4EB2Fu;
        value = (value ^ value >> 15) * 0x2C1B3C6Du;
        value = (value ^ value >> 12) * 0x297A2D39u;
        return static_cast<float>((value ^ value >> 15) >> 8) / 16777216.0f;
    }

private:
    std::uint32_t seed;
};

}  // namespace practice
