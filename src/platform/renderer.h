#pragma once

#include <memory>
#include <optional>

#include "platform/pixels.h"
#include "platform/quad_batch.h"
#include "platform/quad_sink.h"
#include "platform/texture.h"

namespace platform {

struct ScreenDevice;

/// Textures, and painting with them. What is painted stays until it is painted over or cleared, so the
/// picture can be read back at any moment, with a window and without one.
class Renderer : public QuadSink {
public:
    /// On the graphics card where the window has one, else in memory. Both paint the same.
    static std::unique_ptr<Renderer> create(std::shared_ptr<ScreenDevice> screenDevice);

    virtual TexturePtr createTexture(Pixels pixels) = 0;
    virtual TexturePtr createPage(int width, int height) = 0;    ///< holds anything until it is updated
    virtual TexturePtr createTarget(int width, int height) = 0;  ///< can be painted on; transparent at first
    void update(Texture& texture, int x, int y, const Pixels& part);  ///< throws when the part lies beyond it
    Pixels readPixels(const Texture& texture);
    Pixels readPixels(const Texture& texture, PixelRect part);  ///< throws when the part lies beyond it
    Pixels readPicture();                                       ///< what the window shows, or would show

    void setTarget(TexturePtr newTarget);               ///< none: the window's picture again
    void setClip(std::optional<PixelRect> clip) final;  ///< ends with the next setTarget
    void clear(Rgba colour = {0, 0, 0, 255});           ///< the whole target, whatever the clip
    void draw(const Texture* texture, BlendMode blend, std::span<const Quad> quads) final;
    void present();  ///< brings the picture to the window

    /// For single quads. All that is done here first hands over what it holds.
    QuadBatch batch{*this};

protected:
    virtual void updateInside(Texture& texture, int x, int y, const Pixels& part) = 0;
    virtual void drawInside(const Texture* texture, BlendMode blend, std::span<const Quad> quads) = 0;
    virtual Pixels readInside(const Texture& texture, PixelRect part) = 0;
    virtual Pixels readWindow() = 0;
    virtual void useTarget(TexturePtr newTarget) = 0;
    virtual void useClip(std::optional<PixelRect> clip) = 0;
    virtual void fill(Rgba colour) = 0;
    virtual void showWindow() = 0;

private:
    std::vector<Quad> clamped;  ///< quads whose places in the texture had to be corrected
};

// The two kinds; `create` chooses.
std::unique_ptr<Renderer> makeCardRenderer(std::shared_ptr<ScreenDevice> screenDevice);
std::unique_ptr<Renderer> makeMemoryRenderer(std::shared_ptr<ScreenDevice> screenDevice);

}  // namespace platform
