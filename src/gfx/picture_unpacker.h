#pragma once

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
    void loadScaled(const std::string& path, Take take);  ///< a packaged one that was drawn for zoom 4
    void loadScaled(const std::string& path, ImagePtr& picture);  ///< of something that lives as long as this
    void handOver();                                              ///< what is ready, some of it each step

    ClientInstance& client;
    bool isAwaited;  ///< Without a window nobody sees a long frame, and each run shall be the same.

private:
    struct Ready;

    std::mutex lock;  ///< guards what is ready
    std::list<Ready> ready;
    platform::Worker worker;
};
