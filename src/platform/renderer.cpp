#include "platform/renderer.h"

#include <algorithm>
#include <stdexcept>

#include "platform/screen_device.h"

namespace platform {

Quad uprightQuad(const Box& place, const Box& texturePlace, Rgba colour) {
    const Box& at = place;
    const Box& from = texturePlace;
    return {{{{at.left, at.top, from.left, from.top, colour},
              {at.right, at.top, from.right, from.top, colour},
              {at.right, at.bottom, from.right, from.bottom, colour},
              {at.left, at.bottom, from.left, from.bottom, colour}}}};
}

std::unique_ptr<Renderer> Renderer::create(std::shared_ptr<ScreenDevice> screenDevice) {
    return screenDevice->hasCard ? makeCardRenderer(std::move(screenDevice)) : makeMemoryRenderer(std::move(screenDevice));
}

TexturePtr Renderer::createTextureFromPng(ByteView png) {
    const std::optional<Pixels> pixels = decodePng(png);
    return pixels ? createTexture(*pixels) : nullptr;
}

void Renderer::update(Texture& texture, int x, int y, const Pixels& part) {
    if (x < 0 || y < 0 || part.width > texture.width - x || part.height > texture.height - y) {
        throw std::out_of_range("this part lies beyond the texture");
    }
    updateInside(texture, x, y, part);
}

void Renderer::draw(const Texture* texture, BlendMode blend, std::span<const Quad> quads) {
    const auto isInside = [](const Vertex& at) { return at.u >= 0 && at.u <= 1 && at.v >= 0 && at.v <= 1; };
    const auto isGood = [&](const Quad& quad) { return std::ranges::all_of(quad.corners, isInside); };
    if (texture && !std::ranges::all_of(quads, isGood)) {
        clamped.assign(quads.begin(), quads.end());
        for (Quad& quad : clamped) {
            for (Vertex& corner : quad.corners) {
                corner.u = corner.u > 0 ? std::min(corner.u, 1.0f) : 0;
                corner.v = corner.v > 0 ? std::min(corner.v, 1.0f) : 0;
            }
        }
        quads = clamped;
    }
    if (!quads.empty()) drawInside(texture, blend, quads);
}

}  // namespace platform
