#pragma once

namespace platform {

/// A program without a window ends when somebody presses Ctrl+C or stops it. Made before the first thread, it
/// leaves the program the time to end in order.
class EndRequest {
public:
    EndRequest();
    void wait() const;
};

}  // namespace platform
