/*
 * Paints through SDL's renderer on an off-screen picture as large as the window, which reaches the
 * screen only when the window is shown. The methods share one piece of state inside SDL, the
 * render target with its clip rectangle. Whatever turns that elsewhere for a moment, to clear a
 * new target or to read pixels back, calls aim() afterwards, which sets it again from the members.
 * Results given to check() become exceptions. Each texture holds the device too, so it may outlive
 * the renderer.
 */
#include <SDL2/SDL.h>

#include <stdexcept>
#include <string>
#include <utility>

#include "platform/renderer.h"
#include "platform/screen_device.h"

namespace platform {

// SDL reads the vertices where they lie, without a copy: an Rgba as an SDL_Color, and a row of
// quads as one row of vertices, four to a quad. Padding in either type would shift all that
// follows.
static_assert(sizeof(Rgba) == sizeof(SDL_Color) && sizeof(Quad) == 4 * sizeof(Vertex));

namespace {

// SDL_GetError() tells of the latest failure, so a result has to be checked before SDL is called
// again.
void check(int sdlResult, const char* whatFailed) {
    if (sdlResult != 0) throw std::runtime_error(std::string(whatFailed) + ": " + SDL_GetError());
}

SDL_BlendMode sdlBlend(BlendMode blend) {
    return blend == BlendMode::none ? SDL_BLENDMODE_NONE : SDL_BLENDMODE_BLEND;
}

class CardTexture : public Texture {
public:
    CardTexture(std::shared_ptr<ScreenDevice> screenDevice, SDL_TextureAccess access, int pixelWidth,
                int pixelHeight)
        : Texture(pixelWidth, pixelHeight),
          device(std::move(screenDevice)),
          handle(
              SDL_CreateTexture(device->renderer, SDL_PIXELFORMAT_RGBA32, access, pixelWidth, pixelHeight)) {
        check(handle ? 0 : -1, "a texture cannot be made");
        setFilter(Filter::nearest);
    }
    ~CardTexture() override { SDL_DestroyTexture(handle); }

    void setFilter(Filter filter) override {
        SDL_SetTextureScaleMode(handle,
                                filter == Filter::linear ? SDL_ScaleModeLinear : SDL_ScaleModeNearest);
    }

    // Held so that the device is still there when the destructor destroys the texture. It stands
    // before the handle because members are made in this order and the handle needs it.
    const std::shared_ptr<ScreenDevice> device;
    SDL_Texture* const handle;
};

SDL_Texture* handleOf(const Texture& texture) {
    // Nothing checks the type: the texture has to come from a card renderer.
    return static_cast<const CardTexture&>(texture).handle;
}

class CardRenderer : public Renderer {
public:
    explicit CardRenderer(std::shared_ptr<ScreenDevice> screenDevice) : device(std::move(screenDevice)) {
        aim();
    }

    TexturePtr createTexture(Pixels pixels) override {
        auto texture =
            std::make_shared<CardTexture>(device, SDL_TEXTUREACCESS_STATIC, pixels.width, pixels.height);
        updateInside(*texture, 0, 0, pixels);
        return texture;
    }

    TexturePtr createPage(int width, int height) override {
        return std::make_shared<CardTexture>(device, SDL_TEXTUREACCESS_STATIC, width, height);
    }

    TexturePtr createTarget(int width, int height) override {
        auto texture = std::make_shared<CardTexture>(device, SDL_TEXTUREACCESS_TARGET, width, height);
        check(SDL_SetRenderTarget(device->renderer, texture->handle), "a texture cannot be painted on");
        // A new target's content is undefined, so it starts out transparent.
        fillTarget({0, 0, 0, 0});
        aim();
        return texture;
    }

protected:
    void updateInside(Texture& texture, int x, int y, const Pixels& part) override {
        const SDL_Rect place{x, y, part.width, part.height};
        // The rows lie without gaps, four bytes a pixel: a part 10 pixels wide has rows of 40
        // bytes.
        check(SDL_UpdateTexture(handleOf(texture), &place, part.rgba.data(), part.width * 4),
              "a texture cannot be changed");
    }

    Pixels readInside(const Texture& texture, PixelRect part) override {
        // Only what was painted can be read, so the texture is painted on a target first.
        const CardTexture copy(device, SDL_TEXTUREACCESS_TARGET, part.width, part.height);
        check(SDL_SetRenderTarget(device->renderer, copy.handle), "a texture cannot be painted on");
        // Copies colour and alpha as they are; blending would mix them with the undefined content
        // of the new copy. The mode may stay changed, since drawInside() sets it before it paints
        // with a texture.
        SDL_SetTextureBlendMode(handleOf(texture), SDL_BLENDMODE_NONE);
        const SDL_Rect source{part.x, part.y, part.width, part.height};
        SDL_RenderCopy(device->renderer, handleOf(texture), &source, nullptr);
        Pixels pixels = readTarget(part.width, part.height);
        // Turns SDL away from the copy before the end of this method destroys it.
        aim();
        return pixels;
    }

    Pixels readWindow() override {
        const TexturePtr before = std::exchange(target, nullptr);
        aim();
        // Measured only after aim(), which may have put a picture of another size in place.
        Pixels pixels = readTarget(picture->width, picture->height);
        target = before;
        aim();
        return pixels;
    }

    void useTarget(TexturePtr newTarget) override {
        target = std::move(newTarget);
        // A clip ends with its target, so useClip() has to come after useTarget().
        clipRect.reset();
        aim();
    }

    void useClip(std::optional<PixelRect> clip) override {
        clipRect = clip;
        aim();
    }

    void fill(Rgba colour) override {
        followWindowSize();
        fillTarget(colour);
    }

    void drawInside(const Texture* texture, BlendMode blend, std::span<const Quad> quads) override {
        followWindowSize();
        // The list only grows and serves later calls. When it holds the 6 entries of one quad,
        // first is 6 / 6 * 4 = 4, and the second quad gets 4, 5, 6 and 4, 6, 7.
        while (triangles.size() < quads.size() * 6) {
            const int first = static_cast<int>(triangles.size() / 6 * 4);
            triangles.insert(triangles.end(), {first, first + 1, first + 2, first, first + 2, first + 3});
        }
        SDL_Texture* handle = texture ? handleOf(*texture) : nullptr;
        if (handle) {
            SDL_SetTextureBlendMode(handle, sdlBlend(blend));
        } else {
            // Without a texture SDL takes the blend mode from the renderer.
            SDL_SetRenderDrawBlendMode(device->renderer, sdlBlend(blend));
        }
        // There has to be at least one quad. Position, colour and texture place are read from the
        // same vertices, each one stride after the last.
        const Vertex& first = quads.front().corners.front();
        constexpr int stride = sizeof(Vertex);
        check(SDL_RenderGeometryRaw(device->renderer, handle, &first.x, stride,
                                    reinterpret_cast<const SDL_Color*>(&first.colour), stride, &first.u,
                                    stride, static_cast<int>(quads.size() * 4), triangles.data(),
                                    static_cast<int>(quads.size() * 6), sizeof(int)),
              "nothing can be painted");
    }

    void showWindow() override {
        followWindowSize();
        device->show(handleOf(*picture));
        aim();
    }

private:
    void followWindowSize() {
        // The picture is never null here, because the constructor has called aim().
        if (picture->width != device->width || picture->height != device->height) aim();
    }

    /// Makes the device paint where it should: on the target, or on a picture of the window's present size.
    void aim() {
        if (!picture || picture->width != device->width || picture->height != device->height) {
            picture = std::make_shared<CardTexture>(device, SDL_TEXTUREACCESS_TARGET, device->width,
                                                    device->height);
            check(SDL_SetRenderTarget(device->renderer, handleOf(*picture)),
                  "the picture cannot be painted on");
            fillTarget({0, 0, 0, 255});
        }
        // The clip is set after the target, because SDL's clip rectangle goes with the target in
        // use. A null rectangle turns clipping off.
        check(SDL_SetRenderTarget(device->renderer, handleOf(target ? *target : *picture)),
              "a texture cannot be painted on");
        const PixelRect clip = clipRect.value_or(PixelRect{});
        const SDL_Rect rect{clip.x, clip.y, clip.width, clip.height};
        SDL_RenderSetClipRect(device->renderer, clipRect ? &rect : nullptr);
    }

    // SDL_RenderClear() heeds neither clip nor blend mode: a half transparent colour replaces what
    // was there, alpha included.
    void fillTarget(Rgba colour) {
        SDL_SetRenderDrawColor(device->renderer, colour.red, colour.green, colour.blue, colour.alpha);
        SDL_RenderClear(device->renderer);
    }

    Pixels readTarget(int width, int height) {
        Pixels pixels(width, height);
        // Reads the whole of the present target, so width and height have to be that target's own,
        // or the rows wouldn't fit the buffer.
        check(SDL_RenderReadPixels(device->renderer, nullptr, SDL_PIXELFORMAT_RGBA32, pixels.rgba.data(),
                                   width * 4),
              "a picture cannot be read back");
        return pixels;
    }

    const std::shared_ptr<ScreenDevice> device;
    // A null target means that the window's picture is painted on.
    TexturePtr picture, target;
    std::optional<PixelRect> clipRect;
    std::vector<int> triangles;  ///< which corners make the two triangles of each quad
};

}  // namespace

std::unique_ptr<Renderer> makeCardRenderer(std::shared_ptr<ScreenDevice> screenDevice) {
    return std::make_unique<CardRenderer>(std::move(screenDevice));
}

}  // namespace platform
