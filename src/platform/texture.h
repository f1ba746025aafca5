#pragma once

#include <memory>

namespace platform {

enum class Filter { nearest, linear };

/// A picture that the renderer who made it can draw. It may outlive the renderer.
class Texture {
public:
    virtual ~Texture() = default;
    Texture(const Texture&) = delete;
    Texture& operator=(const Texture&) = delete;

    virtual void setFilter(Filter filter) = 0;  ///< nearest at first

    const int width, height;

protected:
    Texture(int pixelWidth, int pixelHeight) : width(pixelWidth), height(pixelHeight) {}
};

using TexturePtr = std::shared_ptr<Texture>;

}  // namespace platform
