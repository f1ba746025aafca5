#pragma once

#include <array>
#include <cstdint>
#include <optional>
#include <span>
#include <vector>

namespace platform {

class Texture;

enum class BlendMode {
    none,  ///< replaces what is below, alpha included
    alpha,
};

struct Rgba {
    std::uint8_t red = 255, green = 255, blue = 255, alpha = 255;
    bool operator==(const Rgba&) const = default;
};

struct Vertex {
    float x = 0, y = 0;  ///< pixels from the top left corner of the picture or target
    float u = 0, v = 0;  ///< place in the texture, 0 to 1 from its top left corner; beyond that it is clamped
    Rgba colour;         ///< multiplied with the texture; white leaves it as it is
};

/// Corners in the order top left, top right, bottom right, bottom left of the unturned quad. One colour each.
struct Quad {
    std::array<Vertex, 4> corners;
};

struct Box {
    float left = 0, top = 0, right = 0, bottom = 0;
};

struct PixelRect {
    int x = 0, y = 0, width = 0, height = 0;
};

/// The upright quad; a box with its right left of its left (or bottom above top) mirrors.
Quad uprightQuad(const Box& place, const Box& texturePlace, Rgba colour = {});

/// Where all painting ends. One call is one run: the same texture (none: plain colour) and blend mode.
class QuadSink {
public:
    virtual ~QuadSink() = default;
    virtual void draw(const Texture* texture, BlendMode blend, std::span<const Quad> quads) = 0;
    virtual void setClip(std::optional<PixelRect> clip) = 0;  ///< for what cannot be cut beforehand
};

/// Keeps what was drawn, for tests.
class RecordingQuadSink : public QuadSink {
public:
    struct Run {
        const Texture* texture;
        BlendMode blend;
        std::vector<Quad> quads;
        std::optional<PixelRect> clip;
    };
    std::vector<Run> runs;
    std::optional<PixelRect> clip;

    void draw(const Texture* texture, BlendMode blend, std::span<const Quad> quads) override {
        runs.push_back({texture, blend, {quads.begin(), quads.end()}, clip});
    }
    void setClip(std::optional<PixelRect> newClip) override { clip = newClip; }
};

}  // namespace platform
