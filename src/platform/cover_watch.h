#pragma once

#include <memory>

struct SDL_Window;

namespace platform {

/// Knows whether other windows lie over the whole of one, and lets go of all keys when another program takes
/// the keyboard. Only X11 tells, of the windows only where no compositor draws the desktop; else none counts
/// as covered.
class CoverWatch {
public:
    explicit CoverWatch(SDL_Window* window);
    ~CoverWatch();

    bool isCovered();

private:
    struct Connection;
    std::unique_ptr<Connection> connection;
    bool covered = false;
};

}  // namespace platform
