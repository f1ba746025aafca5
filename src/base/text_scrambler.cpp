/*
 * Mixes a text with a repeating key and writes the bytes as pairs of hexadecimal digits;
 * unscramble goes the same way back and needs the same key. Image bytes have a simpler, keyless
 * change of their own.
 */
#include "base/text_scrambler.h"

#include <algorithm>

#include "base/record_store.h"

// Its own inverse: a second pass with the same key restores the bytes. An empty key changes
// nothing, and the early return avoids a division by zero.
std::string TextScrambler::xorBytes(const std::string& bytes, std::string_view key) {
    std::string result = bytes;
    if (key.empty()) return result;
    for (std::size_t i = 0; i < result.size(); ++i)
        result[i] = static_cast<char>(result[i] ^ key[i % key.size()]);
    return result;
}

std::string TextScrambler::scramble(const std::string& text, std::string_view key) {
    const std::string mixed = xorBytes(text, key);
    const std::string digits = RecordStore::bytesToHex(Bytes(mixed.begin(), mixed.end()));
    std::string result;
    for (std::size_t i = 0; i < digits.size(); i += 2) {
        if (i > 0) result += '-';
        result.append(digits, i, 2);
    }
    return result;
}

std::string TextScrambler::unscramble(const std::string& text, std::string_view key) {
    std::string digits = text;
    std::erase(digits, '-');
    const auto isDigit = [](unsigned char digit) { return std::isxdigit(digit) != 0; };
    if (!std::all_of(digits.begin(), digits.end(), isDigit)) return {};
    // Half a byte at the end is dropped, so "1F-A" is read as the single byte 1F.
    if (digits.size() % 2 != 0) digits.pop_back();
    const Bytes mixed = RecordStore::hexToBytes(digits);
    return xorBytes(std::string(mixed.begin(), mixed.end()), key);
}

Bytes& TextScrambler::imageByteFlip(Bytes& bytes) {
    // Works in place, and a second call undoes it. Of 12 bytes the first 2 stay; below 6 bytes all
    // are changed.
    for (std::size_t i = bytes.size() / 6; i < bytes.size(); ++i) bytes[i] ^= 1;
    return bytes;
}
