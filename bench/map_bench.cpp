// How long the game stands still when a player enters a map.
#include <benchmark/benchmark.h>

#include <algorithm>
#include <chrono>

#include "gfx/picture_unpacker.h"
#include "tests/support/headless_client.h"
#include "tests/support/practice_road.h"
#include "tests/support/receive.h"

namespace {

using Milliseconds = std::chrono::duration<double, std::milli>;

template <class Work>
Milliseconds timeOf(const Work& work) {
    const auto start = std::chrono::steady_clock::now();
    work();
    return std::chrono::steady_clock::now() - start;
}

/// The frame that takes in the first map, and the longest of those that follow it.
void enterMap(benchmark::State& state) {
    practice::ServerOptions options;
    options.resources = RESOURCE_FOLDER;
    const practice::Server server(options);
    const std::vector<WireFrame> road = messagesToTheWorld(server);
    constexpr int framesThatFollow = 50;
    constexpr Milliseconds frame{20};
    Milliseconds longest{0};
    for ([[maybe_unused]] auto _ : state) {
        HeadlessApp host;
        ClientInstance& client = host.start();
        client.unpacker->isAwaited = false;  // as in a window
        const auto take = [&](const WireFrame& message) {
            receive(client, message.command, message.payload);
        };
        std::for_each(road.begin(), road.end() - 1, take);
        host.step();

        const Milliseconds entering = timeOf([&] {
            take(road.back());
            host.step();
        });
        state.SetIterationTime(entering.count() / 1000);
        for (int i = 0; i < framesThatFollow; ++i) {
            const Milliseconds taken = timeOf([&] { host.step(); });
            longest = std::max(longest, taken);
            platform::sleepMs(static_cast<int>(std::max(frame - taken, Milliseconds(0)).count()));
        }
    }
    state.counters["longest_later_ms"] = longest.count();
}

BENCHMARK(enterMap)->Unit(benchmark::kMillisecond)->UseManualTime()->Iterations(5);

}  // namespace
