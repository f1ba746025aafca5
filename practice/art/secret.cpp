/*
 * Registers 32 random bytes, written as Base64 text, as a resource; the bytes are drawn inside the
 * callback given to the maker, and nothing is added if the maker already has that name.
 */
#include <random>

#include "practice/art/artwork.h"
#include "practice/art/resource_maker.h"

namespace practice {

namespace {

constexpr int keyBytes = 32;

platform::Bytes toBase64(const platform::Bytes& bytes) {
    constexpr char digits[] = "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789+/";
    platform::Bytes text;
    for (std::size_t i = 0; i < bytes.size(); i += 3) {
        const auto at = [&](std::size_t place) { return place < bytes.size() ? bytes[place] : 0u; };
        const unsigned three = at(i) << 16 | at(i + 1) << 8 | at(i + 2);
        for (int digit = 0; digit < 4; ++digit) {
            // A group with n input bytes fills n + 1 digits. The last group of 32 bytes starts at
            // 30 and holds two, so digits 0 to 2 are filled and the fourth is '=', which makes 44
            // characters.
            const bool isFilled = i + static_cast<std::size_t>(digit) <= bytes.size();
            text.push_back(isFilled ? static_cast<std::uint8_t>(digits[three >> (18 - 6 * digit) & 63])
                                    : '=');
        }
    }
    return text;
}

}  // namespace

void addSecret(ResourceMaker& maker) {
    const std::string name = "AuthSecret";
    if (maker.has(name)) return;  // a server that runs goes on with it
    maker.add(name, [] {
        std::random_device chance;
        platform::Bytes key;
        for (int i = 0; i < keyBytes; ++i) key.push_back(static_cast<std::uint8_t>(chance()));
        return toBase64(key);
    });
}

}  // namespace practice
