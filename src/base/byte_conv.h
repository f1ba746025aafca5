#pragma once

#include <cstdint>
#include <vector>

/// Bytes of records, messages and resources.
using Bytes = std::vector<std::uint8_t>;

constexpr int toSignedByte(int value) {
    return static_cast<std::int8_t>(value);
}
constexpr int toUnsignedByte(int value) {
    return value & 0xFF;
}
