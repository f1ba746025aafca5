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

Bytes& TextScrambler::imageByteFlip(Bytes&, bool) {
    NOT_BUILT();
}
