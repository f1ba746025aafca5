#include "base/text_scrambler.h"

#include "base/not_built.h"

std::string TextScrambler::scramble(const std::string&, std::string_view) {
    NOT_BUILT();
}

std::string TextScrambler::unscramble(const std::string&, std::string_view) {
    NOT_BUILT();
}

std::string TextScrambler::xorBytes(const std::string&, std::string_view) {
    NOT_BUILT();
}

Bytes& TextScrambler::imageByteFlip(Bytes& bytes, bool flip) {
    if (!flip) return bytes;
    for (std::size_t i = bytes.size() / 6; i < bytes.size(); ++i) bytes[i] ^= 1;
    return bytes;
}
