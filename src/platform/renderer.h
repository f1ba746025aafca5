#pragma once

#include <memory>
#include <optional>

#include "platform/pixels.h"
#include "platform/quad_sink.h"
#include "platform/texture.h"

namespace platform {

struct ScreenDevice;

struct PixelRect {
    int x = 0, y = 0, width = 0, height = 0;
};

/// Textures, and painting with them. What is painted stays until it is painted over or cleared, so the
/// picture can be read back at any moment, with a window and without one.
class Renderer : public QuadSink {
public:
    /// On the graphics card where the window has one, else in memory. Both paint the same.
    static std::unique_ptr<Renderer> create(std::shared_ptr<ScreenDevice> screenDevice);

    TexturePtr createTextureFromPng(ByteView png);                           ///< none when it cannot be decoded
    virtual TexturePtr createTexture(const Pixels& pixels) = 0;
    virtual TexturePtr createTarget(int width, int height) = 0;              ///< can be painted on; transparent at first
    void update(Texture& texture, int x, int y, const Pixels& part);         ///< throws when the part lies beyond it
    virtual Pixels readPixels(const Texture& texture) = 0;
    virtual Pixels readPicture() = 0;                                        ///< what the window shows, or would show

    virtual void setTarget(TexturePtr newTarget) = 0;                        ///< none: the window's picture again
    virtual void setClip(std::optional<PixelRect> clip) = 0;                 ///< ends with the next setTarget
    virtual void clear(Rgba colour = {0, 0, 0, 255}) = 0;                    ///< the whole target, whatever the clip
    void draw(const Texture* texture, BlendMode blend, std::span<const Quad> quads) final;
    virtual void present() = 0;                                              ///< brings the picture to the window

protected:
    virtual void updateInside(Texture& texture, int x, int y, const Pixels& part) = 0;
    virtual void drawInside(const Texture* texture, BlendMode blend, std::span<const Quad> quads) = 0;

private:
    std::vector<Quad> clamped;  ///< quads whose places in the texture had to be corrected
};

// The two kinds; `create` chooses.
std::unique_ptr<Renderer> makeCardRenderer(std::shared_ptr<ScreenDevice> screenDevice);
std::unique_ptr<Renderer> makeMemoryRenderer(std::shared_ptr<ScreenDevice> screenDevice);

}  // namespace platform
