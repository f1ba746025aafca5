/*
 * Owns one file descriptor and passes it on by moving, never by copying.
 */
#pragma once

#include <utility>

namespace platform {

/// A file descriptor that closes itself.
class Descriptor {
public:
    Descriptor() = default;
    explicit Descriptor(int value) : fd(value) {}
    ~Descriptor();
    Descriptor(Descriptor&& other) noexcept : fd(std::exchange(other.fd, -1)) {}
    Descriptor& operator=(Descriptor&& other) noexcept {
        // The old descriptor goes to the other object, whose destructor closes it.
        std::swap(fd, other.fd);
        return *this;
    }
    int get() const { return fd; }
    explicit operator bool() const { return fd >= 0; }

private:
    int fd = -1;
};

}  // namespace platform
