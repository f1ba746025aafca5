/*
 * Paints regions of images and whole images, and makes tinted copies of them. The region calls
 * scale by zoom where needed, add the origin and the anchor's shift, and meet in paintRegion,
 * which turns the transform into swapped source ends for paintPart. The scaled calls go through
 * paintStretched, which passes no clip. blend works on pixels in memory and paints nothing.
 */
#include <algorithm>
#include <cmath>
#include <cstdint>
#include <utility>

#include "gfx/draw_anchors.h"
#include "gfx/draw_surface.h"
#include "gfx/image.h"
#include "gfx/region_transform.h"
#include "host/client_instance.h"
#include "platform/pixels.h"

namespace {

/// How far an anchor moves a picture of this size along one side.
float anchorShift(int size, bool isCentre, bool isEnd) {
    // For size 10 the shift is -5 at the centre, -10 at the end and 0 with neither flag, so LEFT,
    // TOP and an anchor of 0 all mean the near corner.
    return -(isCentre ? static_cast<float>(size) / 2 : 0) - (isEnd ? static_cast<float>(size) : 0);
}

float anchorShiftX(int anchor, int w) {
    return anchorShift(w, anchor & DrawAnchors::HCENTER, anchor & DrawAnchors::RIGHT);
}

float anchorShiftY(int anchor, int h) {
    return anchorShift(h, anchor & DrawAnchors::VCENTER, anchor & DrawAnchors::BOTTOM);
}

}  // namespace

void DrawSurface::drawRegion(const ImagePtr& image, int sx, int sy, int w, int h, int transform, int x, int y,
                             int anchor) {
    // The source rectangle is scaled as well, so sx, sy, w and h are game units of the image, not
    // its pixels.
    drawRegionAt(image, static_cast<float>(sx) * static_cast<float>(zoom),
                 static_cast<float>(sy) * static_cast<float>(zoom), w * zoom, h * zoom, transform, x * zoom,
                 y * zoom, anchor);
}

void DrawSurface::drawRegionF(const ImagePtr& image, int sx, int sy, int w, int h, int transform, float x,
                              float y, int anchor) {
    drawRegionAtF(image, sx * zoom, sy * zoom, w * zoom, h * zoom, transform, x * static_cast<float>(zoom),
                  y * static_cast<float>(zoom), anchor);
}

void DrawSurface::drawRegionAt(const ImagePtr& image, float sx, float sy, int w, int h, int transform, int x,
                               int y, int anchor) {
    // The cast drops the half pixel of an odd size: width 5, centred, moves by -2. drawRegionAtF
    // keeps the fraction.
    const int left = x + translateX + static_cast<int>(anchorShiftX(anchor, w));
    const int top = y + translateY + static_cast<int>(anchorShiftY(anchor, h));
    paintRegion(image, sx, sy, w, h, transform, static_cast<float>(left), static_cast<float>(top));
}

void DrawSurface::drawRegionAtF(const ImagePtr& image, int sx, int sy, int w, int h, int transform, float x,
                                float y, int anchor) {
    paintRegion(image, static_cast<float>(sx), static_cast<float>(sy), w, h, transform,
                x + static_cast<float>(translateX) + anchorShiftX(anchor, w),
                y + static_cast<float>(translateY) + anchorShiftY(anchor, h));
}

void DrawSurface::paintRegion(const ImagePtr& image, float sx, float sy, int w, int h, int transform, float x,
                              float y) {
    // An image without a place is skipped silently, as is a null one. A transform outside the
    // known range is painted like 0.
    if (!image || !image->place || w <= 0 || h <= 0) return;
    // The transforms are three bits: flipped upside down, mirrored, and then turned together with a
    // mirroring.
    const int bits = transform >= 0 && transform <= RegionTransform::mirroredRot90 ? transform : 0;
    const bool turned = bits & 4;
    const auto width = static_cast<float>(w), height = static_cast<float>(h);
    if (turned) {  // about the centre, onto whole pixels
        // The anchor was worked out for the unturned size, so the swapped box is moved to keep its
        // centre: a 30 by 10 region at 0, 0 goes to 10, -10 and covers 10 by 30 pixels around the
        // same point. floor avoids half pixels when the difference is odd.
        x += std::floor((width - height) / 2);
        y += std::floor((height - width) / 2);
    }
    // Columns always carry the source x range; when turned they are laid out from y, as paintPart
    // expects.
    const float columnsAt = turned ? y : x, rowsAt = turned ? x : y;
    Stretch columns{columnsAt, columnsAt + width, sx, sx + width};
    Stretch rows{rowsAt, rowsAt + height, sy, sy + height};
    // Swapping the source ends mirrors the picture while its place on the screen stays the same.
    if (bits & 2) std::swap(columns.from, columns.to);
    if (bits & 1) std::swap(rows.from, rows.to);
    paintPart(*image->place, columns, rows, turned, {});
}

void DrawSurface::drawImage(const ImagePtr& image, int x, int y, int anchor) {
    // The size is read in game units, as drawRegion multiplies it by zoom.
    if (image) drawRegion(image, 0, 0, image->getWidth(), image->getHeight(), 0, x, y, anchor);
}

void DrawSurface::drawImageF(const ImagePtr& image, float x, float y, int anchor) {
    if (image) drawRegionF(image, 0, 0, image->getWidth(), image->getHeight(), 0, x, y, anchor);
}

void DrawSurface::drawImageScaled(const ImagePtr& image, int x, int y, int w, int h, bool mirror) {
    // Mirrored, x is the right edge: x 50 and w 20 cover 30 to 50.
    paintStretched(image, x * zoom + translateX, y * zoom + translateY, (mirror ? -w : w) * zoom, h * zoom);
}

void DrawSurface::drawImageScaledScreen(const ImagePtr& image, int x, int y, int w, int h) {
    // Zoom still applies, and so does the notch shift that addQuad adds; only the origin is left
    // out.
    paintStretched(image, x * zoom, y * zoom, w * zoom, h * zoom);
}

/// With a width below 0 it is mirrored and lies to the left of x.
void DrawSurface::paintStretched(const ImagePtr& image, int x, int y, int w, int h) {
    if (!image || !image->place || w == 0 || h <= 0) return;
    const auto left = static_cast<float>(std::min(x, x + w)), right = static_cast<float>(std::max(x, x + w));
    const auto width = static_cast<float>(image->pixelWidth), height = static_cast<float>(image->pixelHeight);
    // The whole picture is the source, whatever the target size, and a negative width swaps its
    // ends.
    paintPart(*image->place, {left, right, w < 0 ? width : 0, w < 0 ? 0 : width},
              {static_cast<float>(y), static_cast<float>(y + h), 0, height}, false, {}, Cut::never);
}

ImagePtr DrawSurface::blend(const ImagePtr& image, float level, int rgb) {
    return image ? Image::fromPixels(client, blended(image->getPixels(), level, rgb)) : nullptr;
}

// Works on its own copy of the pixels and uses no member, so it needs no surface. The data must
// hold four bytes per pixel.
platform::Pixels DrawSurface::blended(platform::Pixels pixels, float level, int rgb) {
    const Color target = colorFromRgb(rgb);
    const auto moved = [&](std::uint8_t& channel, float towards) {
        // Level 0 keeps the channel and level 1 reaches the target, with the result clamped for
        // levels outside that. A channel of 100 moved halfway to 0x80 becomes 114.
        const float from = static_cast<float>(channel) / 255;
        channel =
            static_cast<std::uint8_t>(std::clamp(from + (towards - from) * level, 0.0F, 1.0F) * 255 + 0.5F);
    };
    for (std::size_t at = 0; at < pixels.rgba.size(); at += 4) {
        std::uint8_t* pixel = &pixels.rgba[at];
        const auto part = [&](int channel) { return static_cast<float>(pixel[channel]) / 255; };
        // Clear black and clear white pixels stay as they are. Alpha is not changed for the
        // others, so the outline of the image is kept.
        if (!isVisibleColor({part(0), part(1), part(2), part(3)})) continue;
        moved(pixel[0], target.r);
        moved(pixel[1], target.g);
        moved(pixel[2], target.b);
    }
    return pixels;
}
