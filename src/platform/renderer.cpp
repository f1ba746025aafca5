/*
 * Puts painting in order before the renderer for card or memory carries it out. Single quads wait
 * in `batch`; whatever paints, reads pixels or changes target, clip or texture hands them over
 * first, then calls the virtual method that does the work. So the outcome is as if no quad had
 * waited.
 */
#include "platform/renderer.h"

#include <algorithm>
#include <stdexcept>
#include <utility>

#include "platform/screen_device.h"

namespace platform {

namespace {

void checkPart(const Texture& texture, PixelRect part) {
    // Subtracting cannot overflow once x and y are known not to be negative, as x + width could.
    // With a texture 256 wide and x = 250, a width of 6 passes and 10 throws.
    if (part.x < 0 || part.y < 0 || part.width > texture.width - part.x ||
        part.height > texture.height - part.y) {
        throw std::out_of_range("this part lies beyond the texture");
    }
}

}  // namespace

Quad uprightQuad(const Box& place, const Box& texturePlace, Rgba colour) {
    const Box& at = place;
    const Box& from = texturePlace;
    return {{{{at.left, at.top, from.left, from.top, colour},
              {at.right, at.top, from.right, from.top, colour},
              {at.right, at.bottom, from.right, from.bottom, colour},
              {at.left, at.bottom, from.left, from.bottom, colour}}}};
}

std::unique_ptr<Renderer> Renderer::create(std::shared_ptr<ScreenDevice> screenDevice) {
    return screenDevice->hasCard ? makeCardRenderer(std::move(screenDevice))
                                 : makeMemoryRenderer(std::move(screenDevice));
}

void Renderer::update(Texture& texture, int x, int y, const Pixels& part) {
    checkPart(texture, {x, y, part.width, part.height});
    // Waiting quads may use this texture and must be painted with its old pixels.
    batch.flush();
    updateInside(texture, x, y, part);
}

Pixels Renderer::readPixels(const Texture& texture) {
    return readPixels(texture, {0, 0, texture.width, texture.height});
}

Pixels Renderer::readPixels(const Texture& texture, PixelRect part) {
    checkPart(texture, part);
    batch.flush();
    return readInside(texture, part);
}

Pixels Renderer::readPicture() {
    batch.flush();
    return readWindow();
}

void Renderer::setTarget(TexturePtr newTarget) {
    batch.flush();
    useTarget(std::move(newTarget));
}

void Renderer::setClip(std::optional<PixelRect> clip) {
    batch.flush();
    useClip(clip);
}

void Renderer::clear(Rgba colour) {
    batch.flush();
    fill(colour);
}

void Renderer::present() {
    batch.flush();
    showWindow();
}

void Renderer::draw(const Texture* texture, BlendMode blend, std::span<const Quad> quads) {
    // Keeps the order of painting. When the batch itself calls, it has already emptied its list,
    // so this returns at once instead of recursing.
    batch.flush();
    const auto isInside = [](const Vertex& at) { return at.u >= 0 && at.u <= 1 && at.v >= 0 && at.v <= 1; };
    const auto isGood = [&](const Quad& quad) { return std::ranges::all_of(quad.corners, isInside); };
    if (texture && !std::ranges::all_of(quads, isGood)) {
        clamped.assign(quads.begin(), quads.end());
        for (Quad& quad : clamped) {
            for (Vertex& corner : quad.corners) {
                // 1.25 becomes 1 and -0.5 becomes 0; NaN fails the comparison and becomes 0 too.
                corner.u = corner.u > 0 ? std::min(corner.u, 1.0f) : 0;
                corner.v = corner.v > 0 ? std::min(corner.v, 1.0f) : 0;
            }
        }
        quads = clamped;
    }
    if (!quads.empty()) drawInside(texture, blend, quads);
}

}  // namespace platform
