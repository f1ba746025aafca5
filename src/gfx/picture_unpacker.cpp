/*
 * Moves slow unpacking to a worker thread and brings the results back to the main one. load posts
 * the work, and the finished pixels wait in the locked list until handOver, meant to run each
 * step, takes them out in order; give then makes an image of them and passes it to its taker.
 * loadSmall goes round the queue as long as the step's budget lasts, which handOver refills.
 */
#include "gfx/picture_unpacker.h"

#include <utility>

#include "gfx/draw_surface.h"
#include "gfx/image.h"
#include "gfx/picture_files.h"
#include "host/client_instance.h"
#include "platform/clock.h"
#include "platform/pixels.h"
#include "platform/platform.h"

struct PictureUnpacker::Ready {
    std::optional<platform::Pixels> pixels;
    Take take;
    PictureRoom room;
};

namespace {

/// None when it is missing or damaged.
std::optional<platform::Pixels> unpacked(const PictureUnpacker::Unpack& unpack) {
    // An exception ends here, on either thread, and reaches the taker as a null picture.
    try {
        return unpack();
    } catch (const std::exception&) {
        return std::nullopt;
    }
}

}  // namespace

PictureUnpacker::PictureUnpacker(ClientInstance& instance)
    : client(instance), isAwaited(instance.platform().options.display == platform::Display::headless) {}

// Stands here because destroying the list needs Ready and Pixels to be complete types.
PictureUnpacker::~PictureUnpacker() = default;

void PictureUnpacker::load(Unpack unpack, Take take, const PictureRoom& room) {
    worker.post([this, room, unpack = std::move(unpack), take = std::move(take)] {
        std::optional<platform::Pixels> pixels = unpacked(unpack);
        // Locked only after unpacking, so that handOver never waits for the slow part.
        const std::lock_guard guard(lock);
        ready.push_back({std::move(pixels), take, room});
    });
}

void PictureUnpacker::loadSmall(Unpack unpack, const Take& take, const PictureRoom& room) {
    // The last one may overdraw the budget: with 200 left, one that takes 700 leaves -500, and the
    // next goes to the worker.
    if (isAwaited || microsLeft <= 0) return load(std::move(unpack), take, room);
    const platform::SystemClock clock;
    const std::int64_t begin = clock.steadyMicros();
    give({unpacked(unpack), take, room});
    microsLeft -= clock.steadyMicros() - begin;
}

void PictureUnpacker::give(const Ready& one) {
    client.guard("ERR unpacked picture: ",
                 [&] { one.take(one.pixels ? Image::fromPixels(client, *one.pixels, one.room) : nullptr); });
}

void PictureUnpacker::loadScaled(const std::string& path, Take take) {
    // The zoom is read here, on the caller's thread, and travels as a copy.
    load([&resources = *client.platform().resources, file = PictureFiles::stripPng("res/x4" + path),
          zoom = client.surface->zoom] { return Image::unpackScaled(resources, file, zoom); },
         std::move(take), roomForOwn);
}

void PictureUnpacker::loadScaled(const std::string& path, ImagePtr& picture) {
    loadScaled(path, [&picture](const ImagePtr& unpacked) { picture = unpacked; });
}

void PictureUnpacker::handOver() {
    constexpr int mostMicros = 3000;  // to make a texture takes time, too
    constexpr int microsForSmall = 1000;
    const platform::SystemClock clock;  // the game's own may stand still during a step
    const std::int64_t end = clock.steadyMicros() + mostMicros;
    microsLeft = microsForSmall;
    if (isAwaited) worker.wait();
    do {
        std::unique_lock guard(lock);
        if (ready.empty()) return;
        const Ready one = std::move(ready.front());
        ready.pop_front();
        // Released before the taker runs, so that the worker can add results meanwhile.
        guard.unlock();
        give(one);
    } while (isAwaited || clock.steadyMicros() < end);
}
