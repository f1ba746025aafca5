/*
 * Paints plain and textured quads into pictures in memory. For each quad the map from canvas to
 * quad is worked out once; it yields the rows and columns to paint and the place in the texture
 * for each pixel, and each row then goes to the quickest painter that fits it. Painting lands on
 * the target if one is set, otherwise on the window's picture. Asking for that picture to paint on
 * marks it as not shown, so that the next call to show it passes it to the screen device, and
 * further calls do nothing until it is painted on again.
 */
#include <algorithm>
#include <bit>
#include <cmath>
#include <cstring>
#include <utility>

#include "platform/renderer.h"
#include "platform/screen_device.h"

namespace platform {

namespace {

class MemoryTexture : public Texture {
public:
    // The base class is built first, so it reads the size before the pixels are moved out.
    explicit MemoryTexture(Pixels texturePixels)
        : Texture(texturePixels.width, texturePixels.height), pixels(std::move(texturePixels)) {}
    // Starts with one row but reserves room for the whole page, so that fillTo can add rows
    // without moving those already there.
    MemoryTexture(int pageWidth, int pageHeight) : Texture(pageWidth, pageHeight), pixels(pageWidth, 1) {
        pixels.rgba.reserve(static_cast<std::size_t>(pageWidth) * pageHeight * 4);
    }
    void setFilter(Filter newFilter) override { filter = newFilter; }

    // Only ever adds rows. The texture's own height stays that of the whole page, while
    // pixels.height counts the rows in use.
    void fillTo(int row) {
        if (row <= pixels.height) return;
        pixels.height = row;
        pixels.rgba.resize(static_cast<std::size_t>(width) * row * 4);
    }

    Pixels pixels;  ///< of a page only the rows that are in use: to clear it whole takes long
    Filter filter = Filter::nearest;
};

/// A place in a texture, in 1/65536 of a pixel.
struct TexturePoint {
    std::int64_t x = 0, y = 0;
};
// nearestPixel takes this factor out again with a shift by 16 bits, so the two have to agree.
constexpr double placesPerPixel = 65536;

/// A value that grows evenly over the canvas.
struct Slope {
    double atZero = 0, perX = 0, perY = 0;

    double at(double x, double y) const { return atZero + perX * x + perY * y; }
    Slope operator+(Slope other) const {
        return {atZero + other.atZero, perX + other.perX, perY + other.perY};
    }
    Slope operator*(double factor) const { return {atZero * factor, perX * factor, perY * factor}; }
};

struct Span {
    int first = 0, end = 0;
    // Where the two do not meet, the end comes out at or before the first, so whoever uses the
    // result has to compare them.
    Span within(Span other) const { return {std::max(first, other.first), std::min(end, other.end)}; }
};

/// The pixels whose middle lies from one coordinate up to the other.
Span pixelsBetween(double from, double to, int limit) {
    // Pixel n has its middle at n + 0.5, so an edge at 2.5 still gives pixel 2 and one at 2.6
    // gives 3. Two quads that share an edge thus neither overlap nor leave a gap. The limit is
    // applied before the cast, as a huge number would not fit an int.
    const auto pixel = [&](double at) {
        return at > 0 ? static_cast<int>(std::ceil(std::min<double>(at, limit) - 0.5)) : 0;
    };
    return {pixel(from), pixel(to)};
}

/// A pixel as one number, alpha highest: two channels are reckoned at a time, which is what makes this quick.
using Pixel = std::uint32_t;
// Red is the first byte in memory and has to be the lowest one of the number; the shifts and masks
// below rest on that.
static_assert(std::endian::native == std::endian::little);

constexpr Pixel evenChannels = 0x00ff00ff;

Pixel pixelAt(const std::uint8_t* at) {
    Pixel pixel;
    std::memcpy(&pixel, at, sizeof pixel);
    return pixel;
}

// Reads four bytes from red onwards, so the colour has to lie in memory just as a pixel does.
Pixel pixelOf(Rgba colour) {
    return pixelAt(&colour.red);
}

/// Each half divided by 255 and rounded.
Pixel dividedBy255(Pixel halves) {
    // Each half may be up to 255 * 255 = 65025, which leaves room for the 128 without a carry into
    // the other half. With 255 * 128 = 32640 the sum is 32768, its upper byte 128 is added, and
    // the shift leaves 128.
    halves += 0x00800080;
    return (halves + (halves >> 8 & evenChannels)) >> 8 & evenChannels;
}

/// `part` of 255 of one, the rest of the other.
Pixel mixed(Pixel from, Pixel to, Pixel part) {
    // The two weights add up to 255, so no half outgrows what dividedBy255 takes; part must not be
    // above 255. Green and alpha are shifted down into the even places for the reckoning and back
    // up afterwards.
    const auto mix = [&](Pixel a, Pixel b) {
        return dividedBy255((a & evenChannels) * (255 - part) + (b & evenChannels) * part);
    };
    return mix(from, to) | mix(from >> 8, to >> 8) << 8;
}

Pixel tinted(Pixel pixel, Rgba tint) {
    if (pixel == 0) return 0;  // most of a text's box
    // Each product gets 16 bits of its own, red the lower half and blue the upper one, as
    // dividedBy255 expects them.
    const Pixel redAndBlue = (pixel & 0xff) * tint.red | (pixel >> 16 & 0xff) * tint.blue << 16;
    const Pixel greenAndAlpha = (pixel >> 8 & 0xff) * tint.green | (pixel >> 24) * tint.alpha << 16;
    return dividedBy255(redAndBlue) | dividedBy255(greenAndAlpha) << 8;
}

Pixel nearestPixel(const Pixels& pixels, TexturePoint place) {
    // The shift rounds down for negative places too, and the clamp then repeats the edge pixel for
    // whatever lies outside. On a page the edge is the last row in use.
    const auto x = std::clamp<std::int64_t>(place.x >> 16, 0, pixels.width - 1);
    const auto y = std::clamp<std::int64_t>(place.y >> 16, 0, pixels.height - 1);
    return pixelAt(pixels.at(static_cast<int>(x), static_cast<int>(y)));
}

Pixel linearPixel(const Pixels& pixels, TexturePoint place) {
    constexpr std::int64_t half = 32768, one = 65536;
    // Pixel middles lie at halves. Once the place is moved back by half a pixel, its whole part
    // names the upper left of four neighbours and its fraction is the share of the next one. A
    // place at 1.0 becomes 0.5 and mixes pixels 0 and 1 with a share of 127 in 255.
    place = {place.x - half, place.y - half};
    // The mask yields the fraction for negative places as well, and the share ends at 254.
    const auto part = [](std::int64_t along) { return static_cast<Pixel>((along & 65535) * 255 >> 16); };
    const auto row = [&](std::int64_t y) {
        return mixed(nearestPixel(pixels, {place.x, y}), nearestPixel(pixels, {place.x + one, y}),
                     part(place.x));
    };
    return mixed(row(place.y), row(place.y + one), part(place.y));
}

/// `next` gives the colour of one pixel after the other.
template <class Next>
void paintRow(std::uint8_t* at, int count, BlendMode blend, Next next) {
    for (const std::uint8_t* const end = at + count * 4; at != end; at += 4) {
        // Taken even for pixels that are then skipped, because next also moves on through the
        // texture.
        Pixel pixel = next();
        // In any other blend mode the pixel counts as solid here and is written as it is, its own
        // alpha included.
        const Pixel alpha = blend == BlendMode::alpha ? pixel >> 24 : 255;
        if (alpha == 0) continue;
        // With its alpha set to 255, the colour raises the canvas's alpha by its share: 128 over a
        // clear pixel leaves 128, over a solid one 255.
        if (alpha != 255) pixel = mixed(pixelAt(at), pixel | 0xff000000, alpha);
        std::memcpy(at, &pixel, sizeof pixel);
    }
}

/// Pixel by pixel, which is most of what is painted. Most pixels come in groups that are wholly see-through,
/// or wholly solid.
void paintCopy(std::uint8_t* at, const std::uint8_t* source, int count, BlendMode blend, Rgba tint) {
    constexpr int group = 4;
    // The alpha bytes of two neighbouring pixels; a group of four pixels is held in two such
    // numbers.
    constexpr std::uint64_t solid = 0xff000000ff000000;
    const bool isWhite = tint == Rgba{};
    // Moves both source and at onwards, just as the quick path below does by hand, so that the two
    // can take turns.
    const auto paintSingly = [&](int pixels) {
        const auto next = [&] { return pixelAt(std::exchange(source, source + 4)); };
        if (isWhite) {
            paintRow(at, pixels, blend, next);
        } else {
            paintRow(at, pixels, blend, [&] { return tinted(next(), tint); });
        }
        at += pixels * 4;
    };
    for (; blend == BlendMode::alpha && count >= group; count -= group) {
        std::uint64_t pairs[2];
        std::memcpy(pairs, source, sizeof pairs);
        const bool isClear = ((pairs[0] | pairs[1]) & solid) == 0;
        // A clear group can be skipped under any tint, since tinting leaves an alpha of zero at
        // zero. A solid one may be copied only without a tint, which could change its colours and
        // its alpha.
        if (!isClear && !(isWhite && (pairs[0] & pairs[1] & solid) == solid)) {
            paintSingly(group);
            continue;
        }
        if (!isClear) std::memcpy(at, pairs, sizeof pairs);
        at += sizeof pairs;
        source += sizeof pairs;
    }
    // What is left of the last group, or the whole row when the blend mode kept the loop from
    // running.
    paintSingly(count);
}

/// How far a point lies along a quad's first side and down its last one: from 0 to 1 inside the quad.
struct Sides {
    explicit Sides(const Quad& quad) {
        // The third corner is not used: the quad is taken as a parallelogram spanned by its first
        // and last sides.
        const auto& [origin, right, opposite, below] = quad.corners;
        const double alongX = right.x - origin.x, alongY = right.y - origin.y;
        const double downX = below.x - origin.x, downY = below.y - origin.y;
        const double area = alongX * downY - alongY * downX;
        // Written as a negation so that corners that are not numbers count as empty too. The
        // slopes below are then of no use, and drawQuad leaves before it reads them.
        isEmpty = !(std::abs(area) > 1e-9);
        // Holds for quarter turns as well. The box around such a quad is the quad itself, so its
        // rows need no further cutting.
        isUpright = (alongY == 0 && downX == 0) || (alongX == 0 && downY == 0);
        // Solves point = origin + along * first side + down * last side for the two factors, which
        // makes each of them a slope over the canvas.
        along = {(origin.y * downX - origin.x * downY) / area, downY / area, -downX / area};
        down = {(origin.x * alongY - origin.y * alongX) / area, -alongY / area, alongX / area};
    }

    Slope along, down;
    bool isEmpty, isUpright;
};

/// The pixels of a row where the value is between 0 and 1.
Span pixelsInside(Slope value, double y, int limit) {
    const double atLeft = value.at(0, y);
    // The value hardly changes along the row, so either the whole row is inside or none of it, and
    // the division below is avoided.
    if (std::abs(value.perX) < 1e-12) return atLeft >= 0 && atLeft < 1 ? Span{0, limit} : Span{};
    const double atNone = -atLeft / value.perX, atWhole = (1 - atLeft) / value.perX;
    // The value may fall from left to right, in which case the place where it reaches 1 comes
    // first.
    return pixelsBetween(std::min(atNone, atWhole), std::max(atNone, atWhole), limit);
}

class MemoryRenderer : public Renderer {
public:
    explicit MemoryRenderer(std::shared_ptr<ScreenDevice> screenDevice) : device(std::move(screenDevice)) {}

    TexturePtr createTexture(Pixels pixels) override {
        return std::make_shared<MemoryTexture>(std::move(pixels));
    }
    TexturePtr createPage(int width, int height) override {
        return std::make_shared<MemoryTexture>(width, height);
    }
    TexturePtr createTarget(int width, int height) override { return createTexture(Pixels(width, height)); }

protected:
    Pixels readInside(const Texture& texture, PixelRect part) override {
        const Pixels& source = static_cast<const MemoryTexture&>(texture).pixels;
        Pixels pixels(part.width, part.height);
        // A page may have fewer rows in use than are asked for; the rest stay transparent, as they
        // were created.
        for (int row = 0; row < std::min(part.height, source.height - part.y); ++row) {
            std::memcpy(pixels.at(0, row), source.at(part.x, part.y + row),
                        static_cast<std::size_t>(part.width) * 4);
        }
        return pixels;
    }
    Pixels readWindow() override { return windowPicture(); }

    void updateInside(Texture& texture, int x, int y, const Pixels& part) override {
        auto& own = static_cast<MemoryTexture&>(texture);
        // Has to come before the copying, because the rows may not exist yet.
        own.fillTo(y + part.height);
        for (int row = 0; row < part.height; ++row) {
            std::memcpy(own.pixels.at(x, y + row), part.at(0, row), static_cast<std::size_t>(part.width) * 4);
        }
    }

    // A clip belongs to one target and is dropped with it, so it has to be set after the target.
    void useTarget(TexturePtr newTarget) override {
        target = std::move(newTarget);
        clipRect.reset();
    }

    void useClip(std::optional<PixelRect> clip) override { clipRect = clip; }

    void fill(Rgba colour) override {
        Pixels& canvas = targetPixels();
        // Paints the first row pixel by pixel and copies it to the others. The clip plays no part
        // here.
        for (int x = 0; x < canvas.width; ++x) std::memcpy(canvas.at(x, 0), &colour, sizeof colour);
        const std::size_t rowSize = static_cast<std::size_t>(canvas.width) * 4;
        for (int y = 1; y < canvas.height; ++y) std::memcpy(canvas.at(0, y), canvas.at(0, 0), rowSize);
    }

    void drawInside(const Texture* texture, BlendMode blend, std::span<const Quad> quads) override {
        // A null texture stays null through the cast and stands for a plain colour.
        for (const Quad& quad : quads) drawQuad(static_cast<const MemoryTexture*>(texture), blend, quad);
    }

    void showWindow() override {
        if (std::exchange(isShown, true)) return;  // frames come more often than steps, which paint
        // Takes the picture directly, since targetPixels would mark it as not shown again.
        device->show(windowPicture());
    }

private:
    Pixels& windowPicture() {
        // When the device has changed its size, the old picture is dropped for a black, solid one.
        if (picture.width != device->width || picture.height != device->height) {
            picture = Pixels(device->width, device->height);
            for (std::size_t at = 3; at < picture.rgba.size(); at += 4) picture.rgba[at] = 255;
        }
        return picture;
    }

    /// To paint on.
    Pixels& targetPixels() {
        if (target) return static_cast<MemoryTexture&>(*target).pixels;
        isShown = false;
        return windowPicture();
    }

    void drawQuad(const MemoryTexture* texture, BlendMode blend, const Quad& quad) {
        const Sides sides(quad);
        if (sides.isEmpty) return;
        Pixels& canvas = targetPixels();
        const auto& [c0, c1, c2, c3] = quad.corners;
        Span columns = pixelsBetween(std::min({c0.x, c1.x, c2.x, c3.x}), std::max({c0.x, c1.x, c2.x, c3.x}),
                                     canvas.width);
        Span rows = pixelsBetween(std::min({c0.y, c1.y, c2.y, c3.y}), std::max({c0.y, c1.y, c2.y, c3.y}),
                                  canvas.height);
        if (clipRect) {
            // The spans already end at the canvas, so a clip that reaches beyond it does no harm.
            columns = columns.within({clipRect->x, clipRect->x + clipRect->width});
            rows = rows.within({clipRect->y, clipRect->y + clipRect->height});
        }
        Slope textureX, textureY;
        if (texture) {
            // Starts from the first corner and adds what changes along each side. The result is
            // scaled by the texture's full size and not by the rows in use, so places on a page
            // stay where they are while it grows.
            textureX =
                (Slope{c0.u} + sides.along * (c1.u - c0.u) + sides.down * (c3.u - c0.u)) * texture->width;
            textureY =
                (Slope{c0.v} + sides.along * (c1.v - c0.v) + sides.down * (c3.v - c0.v)) * texture->height;
        }
        const auto place = [](double pixels) { return std::llround(pixels * placesPerPixel); };
        // The step is the same for all rows, while the start is reckoned anew for each, so
        // rounding errors add up along one row only: at most 1/32 of a pixel after 4096 of them.
        const TexturePoint step{place(textureX.perX), place(textureY.perX)};
        for (int y = rows.first; y < rows.end; ++y) {
            Span row = columns;
            if (!sides.isUpright) {
                row = row.within(pixelsInside(sides.along, y + 0.5, canvas.width))
                          .within(pixelsInside(sides.down, y + 0.5, canvas.width));
            }
            if (row.first >= row.end) continue;
            std::uint8_t* const at = canvas.at(row.first, y);
            const int count = row.end - row.first;
            if (!texture) {
                // The first corner's colour goes for the whole quad.
                paintRow(at, count, blend, [colour = pixelOf(c0.colour)] { return colour; });
                continue;
            }
            const double x = row.first + 0.5;
            paintTextureRow(at, count, blend, *texture, c0.colour,
                            {place(textureX.at(x, y + 0.5)), place(textureY.at(x, y + 0.5))}, step);
        }
    }

    static void paintTextureRow(std::uint8_t* at, int count, BlendMode blend, const MemoryTexture& texture,
                                Rgba tint, TexturePoint from, TexturePoint step) {
        const Pixels& pixels = texture.pixels;
        // Hands out the present place and then moves on, so the first pixel gets the start itself.
        const auto next = [&] { return std::exchange(from, {from.x + step.x, from.y + step.y}); };
        const bool isNearest = texture.filter == Filter::nearest;
        const bool isWhite = tint == Rgba{};
        if (isNearest && step.x == 0 && step.y == 0) {
            // The whole row shows a single pixel of the texture, so it is looked up and tinted
            // once.
            paintRow(at, count, blend,
                     [colour = tinted(nearestPixel(pixels, from), tint)] { return colour; });
        } else if (isNearest && step.x == placesPerPixel && step.y == 0 && count <= pixels.width) {
            // Texture and canvas advance pixel by pixel together, so the row is one stretch of
            // memory. The clamp keeps all of it inside the texture: with a width of 10 and a count
            // of 4, x ends at 6.
            const int x = std::clamp(static_cast<int>(from.x >> 16), 0, pixels.width - count);
            const int y = std::clamp(static_cast<int>(from.y >> 16), 0, pixels.height - 1);
            paintCopy(at, pixels.at(x, y), count, blend, tint);
        } else if (isNearest && isWhite) {
            // Without a tint the multiplication for each pixel is saved.
            paintRow(at, count, blend, [&] { return nearestPixel(pixels, next()); });
        } else if (isNearest) {
            paintRow(at, count, blend, [&] { return tinted(nearestPixel(pixels, next()), tint); });
        } else {
            paintRow(at, count, blend, [&] { return tinted(linearPixel(pixels, next()), tint); });
        }
    }

    const std::shared_ptr<ScreenDevice> device;
    Pixels picture;        ///< what the window shows
    bool isShown = false;  ///< as it is now
    // Null while the window's picture is painted on.
    TexturePtr target;
    std::optional<PixelRect> clipRect;
};

}  // namespace

std::unique_ptr<Renderer> makeMemoryRenderer(std::shared_ptr<ScreenDevice> screenDevice) {
    return std::make_unique<MemoryRenderer>(std::move(screenDevice));
}

}  // namespace platform
