#pragma once

#include <memory>

struct SDL_Window;

namespace platform {

/// Knows whether other windows lie over the whole of one. Only X11 tells, and only where no compositor draws
/// the desktop; else no window counts as covered.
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
