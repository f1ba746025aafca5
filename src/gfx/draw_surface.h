#pragma once

#include <string>

#include "gfx/color.h"
#include "gfx/image_ptr.h"

class ClientInstance;
class GlyphTable;
class TexturePlace;
enum class GlyphLook;
namespace platform {
class QuadBatch;
struct Pixels;
}  // namespace platform

/// What texts are painted on: the world and all else, or white and beige.
enum class Ground { any, light };

/// Where every screen, panel and character paints. Coordinates are game units; `zoom` makes pixels of them.
/// Anchors are the flags of gfx/draw_anchors.h, transforms those of gfx/region_transform.h.
class DrawSurface {
public:
    explicit DrawSurface(ClientInstance& instance);

    // draw_surface.cpp: origin, clip, colour, fills, lines, labels
    void translate(int dx, int dy);
    int getTranslateX() const { return translateX / zoom; }
    int getTranslateY() const { return translateY / zoom + yOffset; }
    void moveToCorner() { translate(-getTranslateX(), -getTranslateY()); }  ///< of the screen
    void resetOrigin();  ///< the same, with the whole screen as the clip
    /// Stays where it is on the screen when the origin moves.
    void setClip(int x, int y, int w, int h);

    void setColor(int rgb) { color = colorFromRgb(rgb); }
    void setColorAlpha(int rgb, float alpha) { color = colorFromRgb(rgb, alpha); }
    void setColorValue(const Color& c) { color = {c.r, c.g, c.b, color.a}; }

    void fillRect(int x, int y, int w, int h);
    void fillRectHalfAlpha(int x, int y, int w, int h, int rgb) { fillRectAlpha(x, y, w, h, rgb, 0.5F); }
    void fillDimBox(int x, int y, int w, int h) { fillRectHalfAlpha(x, y, w + 10, h, 0); }
    void fillRectAlpha(int x, int y, int w, int h, int rgb, float alpha);
    void dimRect(int x, int y, int w, int h);
    void fillRoundRect(int x, int y, int w, int h) { fillRect(x, y, w, h); }
    void fillRoundRectAlt(int x, int y, int w, int h) { fillRect(x, y, w, h); }
    void drawRect(int x, int y, int w, int h);
    void drawRoundRect(int x, int y, int w, int h) { drawRect(x, y, w, h); }
    /// A border of 0 fills the whole box.
    void fillRoundedBox(int x, int y, int w, int h, int borderPixels, int radius);
    void drawLine(int x1, int y1, int x2, int y2);
    void drawThickLine(int x1, int y1, int x2, int y2, int thicknessPixels);
    /// One pass of text. `alignedX` is where each line begins, ends or has its middle, as `align` says.
    void drawLabel(GlyphTable& glyphs, GlyphLook look, const std::string& text, int alignedX, int y,
                   int align, const Color& textColor);

    // draw_surface_images.cpp: regions, transforms, whole images
    void drawRegion(const ImagePtr& image, int sx, int sy, int w, int h, int transform, int x, int y,
                    int anchor);
    void drawRegionF(const ImagePtr& image, int sx, int sy, int w, int h, int transform, float x, float y,
                     int anchor);
    /// All in pixels, without the origin being multiplied.
    void drawRegionAt(const ImagePtr& image, float sx, float sy, int w, int h, int transform, int x, int y,
                      int anchor);
    void drawRegionAtF(const ImagePtr& image, int sx, int sy, int w, int h, int transform, float x, float y,
                       int anchor);
    void drawImage(const ImagePtr& image, int x, int y, int anchor);
    void drawImageWhole(const ImagePtr& image, int x, int y, int anchor) { drawImage(image, x, y, anchor); }
    void drawImageTopLeft(const ImagePtr& image, int x, int y) { drawImage(image, x, y, 0); }
    void drawImageF(const ImagePtr& image, float x, float y, int anchor);
    // These two know no clip, the second no origin either.
    void drawImageScaled(const ImagePtr& image, int x, int y, int w, int h, bool mirror = false);
    void drawImageScaledScreen(const ImagePtr& image, int x, int y, int w, int h);
    /// A copy of the image whose visible pixels are moved toward `rgb` by `level`.
    ImagePtr blend(const ImagePtr& image, float level, int rgb);
    static platform::Pixels blended(platform::Pixels pixels, float level, int rgb);  ///< on any thread

    ClientInstance& client;
    platform::QuadBatch* batch;  ///< takes all that is painted; a test may put its own here

    int zoom = 1;        ///< pixels per game unit, 1 to 4
    int yOffset = 0;     ///< how far the picture is lifted above the on-screen keyboard, game units
    int notchShift = 0;  ///< pixels by which all is painted further right, beside the notch

    Ground ground = Ground::any;  ///< as PaintedOn has it

    Color color;
    int translateX = 0;  ///< pixels, as all that follows
    int translateY = 0;
    int clipX = 0;
    int clipY = 0;
    int clipW = 0;
    int clipH = 0;
    bool clipOn = false;

private:
    enum class Cut { atClip, never };

    /// Along one side of a picture: its pixels `from` to `to` are shown from `at` to `end` on the screen. It
    /// is mirrored when `to` is below `from`.
    struct Stretch {
        float at, end, from, to;

        bool cut(float low, float high);  ///< false when nothing is left
        float placeOf(float pixel) const { return at + (pixel - from) * (end - at) / (to - from); }
    };

    /// When turned, the picture's columns run down the screen.
    void paintPart(const TexturePlace& place, Stretch columns, Stretch rows, bool turned, platform::Rgba tint,
                   Cut cutting = Cut::atClip);
    void paintBeyondEdges(const TexturePlace& place, const Stretch& columns, const Stretch& rows, bool turned,
                          platform::Rgba tint);
    void addQuad(const TexturePlace& place, const Stretch& columns, const Stretch& rows, bool turned,
                 platform::Rgba tint);
    void fillPixels(int x, int y, int w, int h);
    void paintRegion(const ImagePtr& image, float sx, float sy, int w, int h, int transform, float x,
                     float y);
    void paintStretched(const ImagePtr& image, int x, int y, int w, int h);
    void paintBand(int x1, int y1, int x2, int y2, int thickness);
};
