#pragma once

#include <array>
#include <atomic>
#include <cstddef>
#include <cstdint>
#include <functional>
#include <span>
#include <string>

#include "base/byte_conv.h"
#include "net/connection_listener.h"

/// Fills the whole span, or throws when the stream ends before.
using ByteSource = std::function<void(std::span<std::uint8_t>)>;

/// Both ends speak through this codec; only the server sends long frames.
enum class WireSide { client, server };

struct WireFrame {
    int command = 0;
    Bytes payload;
};

/// The server's answer to the key request.
struct KeyReply {
    Bytes key;  ///< 1 to 127 bytes as they travel, not yet chained
    std::string secondHost;
    int secondPort = 0;
    bool connectSecond = false;
};

inline constexpr int keyExchangeCommand = -27;

/// What the server sends with a length of three bytes. The second server's 66 is an ordinary frame.
inline constexpr std::array longFrameCommands = {-87, -74, -67, -66, -32, 11, 66};

constexpr bool isLongFrame(int command, ConnectionKind kind) {
    if (command == 66 && kind == ConnectionKind::second) return false;
    for (const int known : longFrameCommands)
        if (known == command) return true;
    return false;
}

/// Frames and key stream of one open connection. One thread writes, one reads; a new connection takes a new
/// codec.
class WireCodec {
public:
    explicit WireCodec(ConnectionKind which, WireSide end = WireSide::client) : kind(which), side(end) {}

    const ConnectionKind kind;
    const WireSide side;
    std::atomic<bool> keyActive = false;

    /// Chains the raw key and makes it active for both directions. An empty key leaves the stream plain.
    void activateKey(const Bytes& rawKey);

    /// The bytes of one whole frame, encoded once the key is active. Throws for a payload that no length can
    /// state.
    Bytes encodeFrame(int command, std::span<const std::uint8_t> payload);
    WireFrame readFrame(const ByteSource& source);

    static Bytes encodeKeyReply(const KeyReply& reply);

private:
    void encode(std::span<std::uint8_t> bytes) { applyKey(bytes, sendKeyIndex); }
    void decode(std::span<std::uint8_t> bytes) { applyKey(bytes, receiveKeyIndex); }
    void applyKey(std::span<std::uint8_t> bytes, std::size_t& keyIndex) const;

    Bytes streamKey;
    std::size_t sendKeyIndex = 0;
    std::size_t receiveKeyIndex = 0;
};
