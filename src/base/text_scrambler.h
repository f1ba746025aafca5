#pragma once

#include <string>
#include <string_view>

#include "base/byte_conv.h"

/// A keyed, dash-separated hexadecimal form of a text ("1F-A0-..."). It hides links from a casual look, no
/// more: nothing secret is stored in it.
class TextScrambler {
public:
    static constexpr std::string_view fixedKey = "k";

    static std::string scramble(const std::string& text, std::string_view key = fixedKey);
    /// Empty on bad digits.
    static std::string unscramble(const std::string& text, std::string_view key = fixedKey);
    static std::string xorBytes(const std::string& bytes, std::string_view key);

    /// Flips the lowest bit of every byte from a sixth of the length on.
    static Bytes& imageByteFlip(Bytes& bytes);
};
