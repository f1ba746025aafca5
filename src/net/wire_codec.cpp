/*
 * Turns a command and its payload into the bytes of a frame and back, and applies the repeating
 * key by XOR once it is active. As XOR undoes itself, one routine serves both directions. Each
 * direction keeps its own position in the key, which moves with every byte, so frames must be
 * written whole and in the order in which they were encoded.
 */
#include "net/wire_codec.h"

#include <algorithm>

#include "base/byte_reader.h"
#include "base/byte_writer.h"

namespace {

constexpr std::size_t longestPayload = 0xFFFF;
constexpr std::size_t longestLongPayload = 0xFFFFFF;
// A key is repeated in whole copies up to at least this length: 10 bytes become 1030. Wrapping at
// the end therefore lands on the start of the key.
constexpr std::size_t strideLength = 1024;

/// A digit of a long frame's length travels as a signed byte: the digit minus 128.
constexpr std::uint8_t lengthDigit(std::size_t value) {
    // The XOR is its own inverse, so writing and reading both use it. The cast keeps the low eight
    // bits: 300 gives the digits 172, 129 and 128, lowest first.
    return static_cast<std::uint8_t>(value ^ 0x80);
}

}  // namespace

void WireCodec::activateKey(const Bytes& rawKey) {
    if (rawKey.empty()) return;
    streamKey = rawKey;
    // Each byte takes in its already changed predecessor: 1, 2, 3 becomes 1, 3, 0.
    for (std::size_t i = 1; i < streamKey.size(); ++i) streamKey[i] ^= streamKey[i - 1];
    // Written out many times over, it is applied in long strides.
    const Bytes once = streamKey;
    while (streamKey.size() < strideLength) streamKey.insert(streamKey.end(), once.begin(), once.end());
    keyActive = true;  // last: the sending thread waits for it
}

void WireCodec::applyKey(std::span<std::uint8_t> bytes, std::size_t& keyIndex) const {
    // The position stays at 0 while the stream is plain, so the first encoded byte meets the first
    // key byte.
    if (!keyActive) return;
    while (!bytes.empty()) {
        // Stops at the end of the key: with 1030 key bytes, position 1000 and 100 bytes to do, it
        // takes 30, then 70, and ends at 70.
        const std::size_t count = std::min(bytes.size(), streamKey.size() - keyIndex);
        std::transform(bytes.begin(), bytes.begin() + static_cast<std::ptrdiff_t>(count),
                       streamKey.begin() + static_cast<std::ptrdiff_t>(keyIndex), bytes.begin(),
                       std::bit_xor());
        keyIndex = (keyIndex + count) % streamKey.size();
        bytes = bytes.subspan(count);
    }
}

Bytes WireCodec::encodeFrame(int command, std::span<const std::uint8_t> payload) {
    const bool isLong = side == WireSide::server && isLongFrame(command, kind);
    const std::size_t length = payload.size();
    if (length > (isLong ? longestLongPayload : longestPayload))
        throw MalformedMessage("a message of " + std::to_string(length) + " bytes is too long to be sent");

    Bytes frame;
    frame.reserve(length + 4);
    frame.push_back(static_cast<std::uint8_t>(command));
    if (isLong) {
        for (const int shift : {0, 8, 16}) frame.push_back(lengthDigit(length >> shift));
    } else {
        for (const int shift : {8, 0}) frame.push_back(static_cast<std::uint8_t>(length >> shift));
    }
    frame.insert(frame.end(), payload.begin(), payload.end());
    // Command and length are encoded too, not just the payload.
    encode(frame);
    return frame;
}

WireFrame WireCodec::readFrame(const ByteSource& source) {
    const auto take = [&](std::span<std::uint8_t> bytes) {
        source(bytes);
        decode(bytes);
    };
    // Both forms of frame have at least three bytes, and the command must be decoded before it
    // shows whether a fourth belongs to the length.
    std::array<std::uint8_t, 3> head{};
    take(head);
    WireFrame frame{toSignedByte(head[0]), {}};
    std::size_t length = static_cast<std::size_t>(head[1] << 8 | head[2]);
    if (side == WireSide::client && isLongFrame(frame.command, kind)) {
        std::uint8_t highest = 0;
        take({&highest, 1});
        // Here the first digit is the lowest: 172, 129, 128 gives 300 again.
        length = static_cast<std::size_t>(lengthDigit(head[1]) | lengthDigit(head[2]) << 8 |
                                          lengthDigit(highest) << 16);
    }
    frame.payload.resize(length);
    take(frame.payload);
    return frame;
}

// The order must match what handleKeyReply reads. The key goes out raw; each end chains it in
// activateKey.
Bytes WireCodec::encodeKeyReply(const KeyReply& reply) {
    ByteWriter out;
    out.writeByte(static_cast<int>(reply.key.size()));
    out.writeBytes(reply.key);
    out.writeUTF(reply.secondHost);
    out.writeInt(reply.secondPort);
    out.writeBoolean(reply.connectSecond);
    return out.toByteArray();
}
