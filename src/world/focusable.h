#pragma once

#include <memory>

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
