#pragma once

#include <algorithm>
#include <array>
#include <cstddef>
#include <cstdint>
#include <span>

#include "base/byte_conv.h"

/// The check sum of a chunk of a PNG file.
inline std::uint32_t pngSum(std::span<const std::uint8_t> bytes) {
    std::uint32_t sum = ~0U;
    for (const std::uint8_t byte : bytes) {
        sum ^= byte;
        for (int bit = 0; bit < 8; ++bit) sum = sum >> 1 ^ (sum % 2 == 0 ? 0 : 0xEDB88320);
    }
    return ~sum;
}

/// A changed picture would be refused for its sums alone: they are made right, so that it is unpacked.
inline void rightPngSums(Bytes& message) {
    constexpr std::array<std::uint8_t, 8> signature = {0x89, 'P', 'N', 'G', '\r', '\n', 0x1A, '\n'};
    constexpr std::size_t lengthBytes = 4, typeBytes = 4, sumBytes = 4;
    std::span<std::uint8_t> rest(
        std::search(message.begin(), message.end(), signature.begin(), signature.end()), message.end());
    if (rest.empty()) return;
    rest = rest.subspan(signature.size());
    while (rest.size() >= lengthBytes + typeBytes + sumBytes) {
        const std::size_t length = std::size_t{rest[0]} << 24 | rest[1] << 16 | rest[2] << 8 | rest[3];
        if (length > rest.size() - lengthBytes - typeBytes - sumBytes) return;
        const std::uint32_t sum = pngSum(rest.subspan(lengthBytes, typeBytes + length));
        rest = rest.subspan(lengthBytes + typeBytes + length);
        for (std::size_t i = 0; i < sumBytes; ++i) rest[i] = static_cast<std::uint8_t>(sum >> (24 - 8 * i));
        rest = rest.subspan(sumBytes);
    }
}
