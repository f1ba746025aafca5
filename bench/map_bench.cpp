// How long the game stands still when it starts and when a player enters a map.
#include <benchmark/benchmark.h>
#include <time.h>

#include <algorithm>
#include <chrono>

#include "gfx/picture_unpacker.h"
#include "tests/support/headless_client.h"
#include "tests/support/practice_road.h"
#include "tests/support/receive.h"

namespace {

using Milliseconds = std::chrono::duration<double, std::milli>;

/// What this thread has worked: the time that others take from it on a busy machine doesn't count.
Milliseconds worked() {
    timespec time{};
    clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
    return std::chrono::seconds(time.tv_sec) + std::chrono::nanoseconds(time.tv_nsec);
}

template <class Work>
Milliseconds timeOf(const Work& work) {
    const Milliseconds start = worked();
    work();
    return worked() - start;
}

/// The frame that makes the client.
void makeClient(benchmark::State& state) {
    for ([[maybe_unused]] auto _ : state) {
        HeadlessApp host;
        host.begin();
        host.client().unpacker->isAwaited = false;  // as in a window
        host.step(Main::warmUpSteps - 1);
        state.SetIterationTime(timeOf([&] { host.step(); }).count() / 1000);
    }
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

BENCHMARK(makeClient)->Unit(benchmark::kMillisecond)->UseManualTime()->Iterations(5);
BENCHMARK(enterMap)->Unit(benchmark::kMillisecond)->UseManualTime()->Iterations(5);

}  // namespace
