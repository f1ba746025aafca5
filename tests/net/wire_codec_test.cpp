/*
 * Checks the frame format by encoding with one codec and reading with another that holds the same
 * key. One test compares the first bytes with values worked out by hand, one sends many frames in
 * both directions, and one makes sure that a refused frame changes nothing. Both ends must use up
 * the key at the same pace, or every later frame would be garbled.
 */
#include "net/wire_codec.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <numeric>

#include "base/byte_reader.h"

namespace {

/// Bytes on their way from one codec to the other.
struct Wire {
    Bytes bytes;
    std::size_t taken = 0;

    // `taken` lives in the wire, so a new source goes on where the last one stopped. The wire must
    // outlive its sources and stay in place, because they capture `this`. A read that asks for too
    // much throws and takes nothing.
    ByteSource source() {
        return [this](std::span<std::uint8_t> into) {
            if (bytes.size() - taken < into.size()) throw MalformedMessage("the stream ended");
            std::copy_n(bytes.begin() + static_cast<std::ptrdiff_t>(taken), into.size(), into.begin());
            taken += into.size();
        };
    }
};

// Counts 7, 8 and so on, and wraps from 255 to 0.
Bytes numbered(std::size_t count) {
    Bytes bytes(count);
    std::iota(bytes.begin(), bytes.end(), std::uint8_t{7});
    return bytes;
}

}  // namespace

TEST(WireCodec, FramesHaveTheirBytes) {
    // Negative commands go out as 256 + command, so -27 becomes 229 or 0xE5, and a length of 300
    // is 1 * 256 + 44. In the last case the key {1, 2, 4} works as 1, 3, 7: it masks the command
    // and both length bytes, then starts again at 1 for the payload.
    const struct {
        const char* what;
        WireSide from;
        ConnectionKind kind;
        int command;
        std::size_t length;
        Bytes key, head;
    } cases[] = {
        {"the key request", WireSide::client, ConnectionKind::main, -27, 0, {}, {0xE5, 0, 0}},
        {"an ordinary frame", WireSide::server, ConnectionKind::main, 5, 300, {}, {5, 1, 44}},
        {"a request is never long", WireSide::client, ConnectionKind::main, -87, 2, {}, {0xA9, 0, 2}},
        {"a long frame", WireSide::server, ConnectionKind::main, 66, 256, {0}, {66, 0x80, 0x81, 0x80}},
        {"the second server's 66", WireSide::server, ConnectionKind::second, 66, 256, {0}, {66, 1, 0}},
        {"the key is chained and starts anew",
         WireSide::client,
         ConnectionKind::main,
         1,
         2,
         {1, 2, 4},
         {0, 0x0 ^ 0x3, 0x2 ^ 0x7, 0x7 ^ 0x1, 0x8 ^ 0x3}},
    };
    for (const auto& each : cases) {
        WireCodec codec(each.kind, each.from);
        codec.activateKey(each.key);
        Bytes frame = codec.encodeFrame(each.command, numbered(each.length));
        WireCodec other(each.kind, each.from == WireSide::client ? WireSide::server : WireSide::client);
        other.activateKey(each.key);
        Wire wire{frame};
        EXPECT_EQ(other.readFrame(wire.source()).payload, numbered(each.length)) << each.what;
        // The smaller size is taken because a plain resize would pad a frame that is too short.
        frame.resize(std::min(frame.size(), each.head.size()));
        EXPECT_EQ(frame, each.head) << each.what;
    }
}

TEST(WireCodec, BothSidesUnderstandEachOther) {
    for (const std::size_t keyLength : {1, 3, 127}) {
        WireCodec client(ConnectionKind::main), server(ConnectionKind::main, WireSide::server);
        for (WireCodec* codec : {&client, &server}) codec->activateKey(numbered(keyLength));
        Wire up, down;
        const std::size_t lengths[] = {0, 1, 255, 65535};
        // Answers are five times as long, up to 327675 bytes, which two length bytes cannot hold.
        // All frames are written before one is read, so each codec needs separate key positions
        // for sending and reading.
        for (const std::size_t length : lengths) {
            const Bytes request = client.encodeFrame(-87, numbered(length));
            up.bytes.insert(up.bytes.end(), request.begin(), request.end());
            const Bytes answer = server.encodeFrame(-87, numbered(length * 5));
            down.bytes.insert(down.bytes.end(), answer.begin(), answer.end());
        }
        for (const std::size_t length : lengths) {
            EXPECT_EQ(server.readFrame(up.source()).payload, numbered(length));
            const WireFrame answer = client.readFrame(down.source());
            EXPECT_EQ(answer.command, -87);
            EXPECT_EQ(answer.payload, numbered(length * 5));
        }
        EXPECT_THROW(client.readFrame(down.source()), MalformedMessage);
    }
}

TEST(WireCodec, ATooLongPayloadIsRefusedAndLeavesTheKeyInStep) {
    WireCodec codec(ConnectionKind::main), other(ConnectionKind::main);
    for (WireCodec* each : {&codec, &other}) each->activateKey({9, 8, 7});
    // One byte more than two length bytes can tell. `other` never sees this call, so equal frames
    // afterwards prove that the key did not move.
    EXPECT_THROW(codec.encodeFrame(1, numbered(65536)), MalformedMessage);
    EXPECT_EQ(codec.encodeFrame(1, numbered(10)), other.encodeFrame(1, numbered(10)));
}
