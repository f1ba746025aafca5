#pragma once

#include <algorithm>
#include <cstdint>
#include <span>
#include <vector>

#include "base/byte_conv.h"
#include "net/wire_codec.h"

/// What happens to a client in the world. One input of the fuzzer is a row of these.
enum class Event : std::uint8_t {
    arrival,  ///< the client comes into the world anew
    message,  ///< `detail` is its command
    steps,
    tap,
    drag,
    key,
    text,
    panel,
    feature,  ///< an automatic feature is turned on or off
    action,   ///< of the automation's menu
};
constexpr int eventCount = 10;

struct PlayEvent {
    Event kind = Event::steps;
    std::uint8_t detail = 0, more = 0;
    Bytes payload = {};  ///< of messages only
};

inline PlayEvent messageEvent(const WireFrame& frame) {
    return {Event::message, static_cast<std::uint8_t>(frame.command), 0, frame.payload};
}

/// Any bytes are a row of events, so that every input means something.
inline std::vector<PlayEvent> readEvents(std::span<const std::uint8_t> bytes) {
    std::vector<PlayEvent> events;
    const auto next = [&bytes]() -> std::uint8_t {
        if (bytes.empty()) return 0;
        const std::uint8_t byte = bytes.front();
        bytes = bytes.subspan(1);
        return byte;
    };
    while (!bytes.empty()) {
        PlayEvent event{static_cast<Event>(next() % eventCount)};
        event.detail = next();
        event.more = next();
        if (event.kind == Event::message) {
            const std::size_t announced = static_cast<std::size_t>(event.more << 8 | next());
            const std::size_t length = std::min(announced, bytes.size());
            event.payload.assign(bytes.begin(), bytes.begin() + static_cast<std::ptrdiff_t>(length));
            bytes = bytes.subspan(length);
        }
        events.push_back(std::move(event));
    }
    return events;
}

inline Bytes writeEvents(std::span<const PlayEvent> events) {
    constexpr std::size_t longestPayload = 0xffff;
    Bytes bytes;
    for (const PlayEvent& event : events) {
        bytes.push_back(static_cast<std::uint8_t>(event.kind));
        bytes.push_back(event.detail);
        if (event.kind != Event::message) {
            bytes.push_back(event.more);
            continue;
        }
        const std::size_t length = std::min(event.payload.size(), longestPayload);
        bytes.push_back(static_cast<std::uint8_t>(length >> 8));
        bytes.push_back(static_cast<std::uint8_t>(length));
        bytes.insert(bytes.end(), event.payload.begin(),
                     event.payload.begin() + static_cast<std::ptrdiff_t>(length));
    }
    return bytes;
}
