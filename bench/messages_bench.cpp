// Times of received messages: the largest data set beside a plain copy of its bytes, and a burst of small
// ones.
#include <benchmark/benchmark.h>

#include <algorithm>

#include "base/message.h"
#include "host/app.h"
#include "host/client_instance.h"
#include "host/instance_switcher.h"
#include "messages/message_dispatcher.h"
#include "net/wire_codec.h"
#include "platform/platform.h"
#include "requests/command_codes.h"

namespace {

// Times the reading of messages: one huge frame beside a bare copy of as many bytes, and many
// one-byte frames that are also dispatched to a headless client. Stream encodes its frames once,
// before the timed loop, and each read decodes them again from the beginning with a new codec.
// Both sides activate the same key and handle the frames in the same order.
constexpr std::size_t largestDataSet = 10'000'000;
constexpr int burst = 10'000;
const Bytes key = {0x4B, 0x9D, 0x21, 0xF6, 0x58, 0x13};

/// Frames of a server, and a reader that takes them as the client does.
struct Stream {
    explicit Stream(int command, const Bytes& payload, int count) {
        WireCodec server(ConnectionKind::main, WireSide::server);
        server.activateKey(key);
        for (int i = 0; i < count; ++i) {
            const Bytes frame = server.encodeFrame(command, payload);
            bytes.insert(bytes.end(), frame.begin(), frame.end());
        }
    }

    // The count must not exceed the number of frames encoded, since the source doesn't check for
    // the end of the bytes.
    template <class Take>
    void read(int count, const Take& take) const {
        WireCodec client(ConnectionKind::main);
        client.activateKey(key);
        auto next = bytes.begin();
        // Gives exactly as many bytes as the codec asks for and moves on, so the next request
        // continues where this one stopped.
        const ByteSource source = [&](std::span<std::uint8_t> into) {
            std::copy_n(next, into.size(), into.begin());
            next += static_cast<std::ptrdiff_t>(into.size());
        };
        for (int i = 0; i < count; ++i) take(client.readFrame(source));
    }

    Bytes bytes;
};

void plainCopy(benchmark::State& state) {
    const Bytes bytes(largestDataSet, 7);
    for ([[maybe_unused]] auto _ : state) {
        // The target is allocated anew in each round, so the time holds the allocation as well as
        // the copying.
        Bytes copy(bytes.size());
        std::ranges::copy(bytes, copy.begin());
        benchmark::DoNotOptimize(copy.data());
    }
}

void decodeDataSet(benchmark::State& state) {
    const Stream stream(Cmd::resourceData, Bytes(largestDataSet, 7), 1);
    for ([[maybe_unused]] auto _ : state)
        stream.read(1, [](const WireFrame& frame) { benchmark::DoNotOptimize(frame.payload.data()); });
}

void handleBurst(benchmark::State& state) {
    platform::Platform machine({.display = platform::Display::headless,
                                .sound = platform::Sound::off,
                                .dataFolder = "/tmp/langmay-bench",
                                .resourceFolder = RESOURCE_FOLDER});
    App app(machine);
    app.instances->startFirst();
    MessageDispatcher& dispatcher = *app.instances->first->dispatcher;
    const Stream stream(Cmd::canvasFlag, {1}, burst);
    for ([[maybe_unused]] auto _ : state) {
        // Takes the frame by value, so that its payload can be moved into the message instead of
        // copied.
        stream.read(burst, [&](WireFrame frame) {
            Message message(frame.command, std::move(frame.payload));
            dispatcher.onMessage(message);
        });
    }
}

BENCHMARK(plainCopy)->Unit(benchmark::kMillisecond);
BENCHMARK(decodeDataSet)->Unit(benchmark::kMillisecond);
BENCHMARK(handleBurst)->Unit(benchmark::kMillisecond);

}  // namespace
