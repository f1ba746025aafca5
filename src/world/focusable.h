#pragma once

#include <memory>

/// The way to look from x to the target: 1 right, -1 left, also when both are at one place.
constexpr int facingFrom(int x, int targetX) {
    return x < targetX ? 1 : -1;
}

/// A map object that can be tapped and focused.
class Focusable {
public:
    virtual ~Focusable() = default;
    virtual int getX() const = 0;  ///< horizontal centre
    virtual int getY() const = 0;  ///< feet
    virtual int getWidth() const = 0;
    virtual int getHeight() const = 0;
    virtual void stopMoving() = 0;
    virtual bool isDead() const = 0;
};

using FocusablePtr = std::shared_ptr<Focusable>;
