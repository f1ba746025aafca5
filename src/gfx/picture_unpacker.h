#pragma once

#include <cstdint>
#include <functional>
#include <list>
#include <mutex>
#include <optional>
#include <string>

#include "gfx/image_ptr.h"
#include "gfx/texture_pages.h"
#include "platform/threads.h"

class ClientInstance;
namespace platform {
struct Pixels;
}

/// Unpacks pictures beside the game, so that no frame waits for them: they are there a few steps later, and
/// what shows them goes without until then.
class PictureUnpacker {
public:
    using Unpack = std::function<std::optional<platform::Pixels>()>;
    using Take = std::function<void(const ImagePtr&)>;

    explicit PictureUnpacker(ClientInstance& instance);
    ~PictureUnpacker();

    /// `unpack` runs on another thread; `take` gets the picture on the main one, or none.
    void load(Unpack unpack, Take take, const PictureRoom& room = roomForSent);
    /// The same for a small one, of which a step unpacks some at once: else a figure that moves for the first
    /// time would lack its body for a moment.
    void loadSmall(Unpack unpack, const Take& take, const PictureRoom& room);
    void loadScaled(const std::string& path, Take take);  ///< a packaged one that was drawn for zoom 4
    void loadScaled(const std::string& path, ImagePtr& picture);  ///< of something that lives as long as this
    void handOver();                                              ///< what is ready, some of it each step

    ClientInstance& client;
    bool isAwaited;  ///< Without a window nobody sees a long frame, and each run shall be the same.

private:
    struct Ready;
    void give(const Ready& one);

    std::int64_t microsLeft = 0;  ///< of this step, to unpack small ones at once
    std::mutex lock;              ///< guards what is ready
    std::list<Ready> ready;
    platform::Worker worker;
};
