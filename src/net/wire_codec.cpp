#include "net/wire_codec.h"

#include "base/not_built.h"

void WireCodec::activateKey(const Bytes&) {
    NOT_BUILT();
}

std::uint8_t WireCodec::encodeByte(std::uint8_t) {
    NOT_BUILT();
}

std::uint8_t WireCodec::decodeByte(std::uint8_t) {
    NOT_BUILT();
}

Bytes WireCodec::encodeFrame(int, std::span<const std::uint8_t>) {
    NOT_BUILT();
}

WireFrame WireCodec::readFrame(const ByteSource&) {
    NOT_BUILT();
}

WireFrame WireCodec::readLongFrame(int, const ByteSource&) {
    NOT_BUILT();
}

Bytes WireCodec::encodeKeyReply(const KeyReply&) {
    NOT_BUILT();
}
