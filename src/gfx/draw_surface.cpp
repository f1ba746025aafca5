/*
 * Turns fills, lines and labels into textured quads for the batch. Public calls take game units,
 * multiply them by zoom and add the origin, which is kept in pixels. Fills and letters then pass
 * through paintPart, which cuts them to the clip, and addQuad, which adds the notch shift; slanted
 * and thick lines go through paintBand instead. Solid colour is the white place of the texture
 * pages, tinted. Colour, origin and clip stay set until another call changes them, so they must be
 * set before painting.
 */
#include "gfx/draw_surface.h"

#include <algorithm>
#include <array>
#include <climits>
#include <cmath>
#include <string_view>
#include <utility>

#include "base/mod_config.h"
#include "base/text.h"
#include "gfx/game_display.h"
#include "gfx/game_font.h"
#include "gfx/glyph_table.h"
#include "gfx/texture_pages.h"
#include "host/app.h"
#include "host/client_instance.h"
#include "platform/platform.h"
#include "platform/renderer.h"

// The renderer must exist by now, since the address of its batch is taken here.
DrawSurface::DrawSurface(ClientInstance& instance)
    : client(instance), batch(&instance.platform().renderer->batch) {}

// The step is scaled by the zoom of this moment, so a later change of zoom does not rescale an
// origin already set.
void DrawSurface::translate(int dx, int dy) {
    translateX += dx * zoom;
    translateY += dy * zoom;
}

void DrawSurface::resetOrigin() {
    // The origin has to move first, because setClip adds it to the clip. getTranslateY includes
    // yOffset, so the origin ends yOffset units above the corner: with zoom 2, yOffset 30 and
    // translateY 20 it moves by -40 units, to -60 pixels.
    moveToCorner();
    setClip(0, 0, client.display->screenWidth, client.display->screenHeight);
}

// Replaces the former clip rather than intersecting with it. The notch shift is left out, as it is
// added only after cutting.
void DrawSurface::setClip(int x, int y, int w, int h) {
    clipX = x * zoom + translateX;
    clipY = y * zoom + translateY;
    clipW = w * zoom;
    clipH = h * zoom;
    clipOn = true;
}

void DrawSurface::fillRect(int x, int y, int w, int h) {
    fillPixels(x * zoom + translateX, y * zoom + translateY, w * zoom, h * zoom);
}

void DrawSurface::fillRectAlpha(int x, int y, int w, int h, int rgb, float alpha) {
    // The colour stays set after the call, so a following fillRect uses it as well.
    setColorAlpha(rgb, alpha);
    fillRect(x, y, w, h);
}

void DrawSurface::dimRect(int x, int y, int w, int h) {
    color = {0, 0, 0, 0.5F};
    fillRect(x, y, w, h);
}

// The right and bottom sides lie at x + w and y + h, so the frame covers w + 1 by h + 1 units.
void DrawSurface::drawRect(int x, int y, int w, int h) {
    fillRect(x, y, w, 1);
    fillRect(x, y, 1, h);
    fillRect(x + w, y, 1, h + 1);
    fillRect(x, y + h, w + 1, 1);
}

void DrawSurface::fillRoundedBox(int x, int y, int w, int h, int borderPixels, int radius) {
    const int left = x * zoom + translateX, top = y * zoom + translateY, width = w * zoom, height = h * zoom;
    // The radius comes in game units, the border in pixels. Both are held to half the shorter
    // side, so that opposite corners or borders cannot overlap.
    const int corner = std::clamp(radius * zoom, 0, std::max(0, std::min(width, height) / 2));
    const int border = std::min(borderPixels, std::min(width, height) / 2);
    /// How much a corner takes from the end of a row of a box.
    const auto inset = [](int row, int rows, int radiusPixels) {
        // Counting from the nearer end lets one formula serve top and bottom corners. The 0.5
        // measures the circle at the middle of the row: with radius 4, row 0 has up = 3.5, a half
        // width of 1.94 rounded to 2, and so an inset of 2.
        const int fromEnd = std::min(row, rows - 1 - row);
        if (fromEnd >= radiusPixels) return 0;
        const float r = static_cast<float>(radiusPixels), up = r - static_cast<float>(fromEnd) - 0.5F;
        return radiusPixels - static_cast<int>(std::lround(std::sqrt(r * r - up * up)));
    };
    const auto fillRows = [&](int row, int count) {
        const int outer = inset(row, height, corner);
        // Rows within the top or bottom border are filled from side to side; the others get only a
        // left and a right piece.
        if (border <= 0 || row < border || row >= height - border) {
            fillPixels(left + outer, top + row, width - 2 * outer, count);
            return;
        }
        // The inner outline uses a radius smaller by the border, so both arcs share a centre.
        const int inner = border + inset(row - border, height - 2 * border, std::max(0, corner - border));
        fillPixels(left + outer, top + row, inner - outer, count);
        fillPixels(left + width - inner, top + row, inner - outer, count);
    };
    // Only rows within the corner or the border differ from one another, so they are painted
    // singly from both ends, and all the rest go in one fill. For height 20, corner 4 and border 1
    // that is 8 single rows and one fill of 12.
    const int single = std::max(corner, border);
    for (int row = 0; row < single; ++row) {
        fillRows(row, 1);
        fillRows(height - 1 - row, 1);
    }
    fillRows(single, height - 2 * single);
}

void DrawSurface::drawLine(int x1, int y1, int x2, int y2) {
    if (client.app.modConfig->notchShiftActive != 0) return;
    // Straight lines become fills one game unit thick that leave out the far end: from 3 to 7 they
    // cover 3 to 6. A slanted line is one pixel thick, since paintBand takes its thickness in
    // pixels.
    if (y1 == y2) {
        fillRect(std::min(x1, x2), y1, std::abs(x2 - x1), 1);
    } else if (x1 == x2) {
        fillRect(x1, std::min(y1, y2), 1, std::abs(y2 - y1));
    } else {
        paintBand(x1, y1, x2, y2, 1);
    }
}

void DrawSurface::drawThickLine(int x1, int y1, int x2, int y2, int thicknessPixels) {
    // Equal ends must be turned away here, as paintBand divides by the length.
    if (client.app.modConfig->notchShiftActive != 0 || (x1 == x2 && y1 == y2)) return;
    paintBand(x1, y1, x2, y2, thicknessPixels);
}

void DrawSurface::paintBand(int x1, int y1, int x2, int y2, int thickness) {
    const auto x = static_cast<float>(x1 * zoom + translateX + notchShift);
    const auto y = static_cast<float>(y1 * zoom + translateY);
    const auto dx = static_cast<float>((x2 - x1) * zoom), dy = static_cast<float>((y2 - y1) * zoom);
    const float length = std::hypot(dx, dy);
    // This is the line's direction turned by a right angle and scaled to the thickness. The band
    // lies wholly on that side of the line: going right by 10 with thickness 3, it reaches 3
    // pixels down.
    const float acrossX = -dy / length * static_cast<float>(thickness);
    const float acrossY = dx / length * static_cast<float>(thickness);
    const TexturePlace& white = client.texturePages->white();
    // All four corners sample the middle of the same white pixel, so the tint alone decides the
    // colour.
    const float u = (static_cast<float>(white.x) + 0.5F) / static_cast<float>(white.texture->width);
    const float v = (static_cast<float>(white.y) + 0.5F) / static_cast<float>(white.texture->height);
    // The alpha of the current colour is dropped: bands are opaque.
    const platform::Rgba tint = toRgba({color.r, color.g, color.b, 1});
    const platform::Quad band{{{{x, y, u, v, tint},
                                {x + dx, y + dy, u, v, tint},
                                {x + dx + acrossX, y + dy + acrossY, u, v, tint},
                                {x + acrossX, y + acrossY, u, v, tint}}}};

    // Only what is turned freely needs the renderer's own clip, and only where it crosses the edge.
    const platform::PixelRect clip{clipX + notchShift, clipY, std::max(0, clipW), std::max(0, clipH)};
    const auto isInside = [&](const platform::Vertex& corner) {
        return corner.x >= static_cast<float>(clip.x) &&
               corner.x <= static_cast<float>(clip.x + clip.width) &&
               corner.y >= static_cast<float>(clip.y) && corner.y <= static_cast<float>(clip.y + clip.height);
    };
    const bool needsClip = clipOn && !std::ranges::all_of(band.corners, isInside);
    if (needsClip) batch->setClip(clip);
    batch->add(white.texture, platform::BlendMode::alpha, band);
    // The clip is lifted again at once, because the batch is shared and paintPart cuts its quads
    // itself.
    if (needsClip) batch->setClip(std::nullopt);
}

void DrawSurface::drawLabel(GlyphTable& glyphs, GlyphLook look, const std::string& text, int alignedX, int y,
                            int align, const Color& textColor) {
    const platform::Rgba tint = toRgba(textColor);
    int top = y * zoom + translateY;
    // Each pass takes one line off the text. Line height, widths and advances are added to pixel
    // positions as they are, without zoom.
    for (std::string_view rest = text; !rest.empty(); top += glyphs.lineHeight()) {
        const std::string_view line = rest.substr(0, rest.find('\n'));
        // The line break goes too, if there is one; the last line has none, hence the minimum. A
        // break at the very end adds no further line.
        rest.remove_prefix(std::min(line.size() + 1, rest.size()));
        int x = alignedX * zoom + translateX;
        if (align != alignLeft) x -= align == alignRight ? glyphs.width(line) : glyphs.width(line) / 2;
        // Letters past the clip's right edge are not even looked up. One line height is allowed
        // beyond it, as a picture may begin left of its letter's position.
        const int beyond = clipOn ? clipX + clipW + glyphs.lineHeight() : INT_MAX;  // a text may have no end
        for (std::size_t position = 0; position < line.size() && x < beyond;) {
            GlyphTable::Letter& letter = glyphs.letter(nextCharacter(line, position));
            // A letter without a picture paints nothing but still moves x on.
            if (const auto& picture = glyphs.picture(letter, look); picture.place) {
                const auto left = static_cast<float>(x + picture.left),
                           above = static_cast<float>(top + picture.top);
                const auto width = static_cast<float>(picture.place->width);
                const auto height = static_cast<float>(picture.place->height);
                paintPart(*picture.place, {left, left + width, 0, width}, {above, above + height, 0, height},
                          false, tint);
            }
            x += letter.advance;
        }
    }
}

void DrawSurface::fillPixels(int x, int y, int w, int h) {
    if (w <= 0 || h <= 0) return;
    const auto left = static_cast<float>(x), top = static_cast<float>(y);
    // Equal source ends of 0.5 keep the whole fill on the middle of the white pixel, even after
    // cutting.
    paintPart(client.texturePages->white(), {left, left + static_cast<float>(w), 0.5F, 0.5F},
              {top, top + static_cast<float>(h), 0.5F, 0.5F}, false, toRgba(color));
}

bool DrawSurface::Stretch::cut(float low, float high) {
    const float first = std::max(at, low), last = std::min(end, high);
    // Written as a negation so that NaN ends here too, along with empty stretches.
    if (!(first < last)) return false;
    if (first != at || last != end) {
        // The source range shrinks in proportion, also when mirrored, as perPixel is then
        // negative. Pixels 0 to 5 shown from 10 to 20 and cut at 12 become 1 to 5 shown from 12 to
        // 20.
        const float perPixel = (to - from) / (end - at);
        *this = {first, last, from + (first - at) * perPixel, from + (last - at) * perPixel};
    }
    return true;
}

void DrawSurface::paintPart(const TexturePlace& place, Stretch columns, Stretch rows, bool turned,
                            platform::Rgba tint, Cut cutting) {
    if (clipOn && cutting == Cut::atClip) {
        // A turned picture has its columns running down the screen, so the clip's x range must cut
        // the rows instead.
        Stretch& across = turned ? rows : columns;
        Stretch& down = turned ? columns : rows;
        if (!across.cut(static_cast<float>(clipX), static_cast<float>(clipX + clipW))) return;
        if (!down.cut(static_cast<float>(clipY), static_cast<float>(clipY + clipH))) return;
    }
    // Tested after the cut, so only what is still to be shown counts. Source pixels outside the
    // place would fetch whatever else its texture holds there, so they take the slower way.
    const auto isInside = [](const Stretch& stretch, int size) {
        return std::min(stretch.from, stretch.to) >= 0 &&
               std::max(stretch.from, stretch.to) <= static_cast<float>(size);
    };
    if (isInside(columns, place.width) && isInside(rows, place.height)) {
        addQuad(place, columns, rows, turned, tint);
    } else {
        paintBeyondEdges(place, columns, rows, turned, tint);
    }
}

/// What lies beyond a picture's edge shows its outermost pixels.
void DrawSurface::paintBeyondEdges(const TexturePlace& place, const Stretch& columns, const Stretch& rows,
                                   bool turned, platform::Rgba tint) {
    // Cuts a stretch into the parts before, on and behind the picture. Pixels -2 to 12 of a
    // picture 10 wide, shown from 0 to 14, give 0 to 2 with pixel 0.5, 2 to 12 with pixels 0 to
    // 10, and 12 to 14 with pixel 9.5. The stretch must not have equal source ends, since placeOf
    // divides by their difference.
    const auto split = [](const Stretch& whole, int pictureSize) -> std::array<Stretch, 3> {
        const auto size = static_cast<float>(pictureSize);
        const bool isMirrored = whole.to < whole.from;
        const auto edge = [&](float pixel) { return std::clamp(whole.placeOf(pixel), whole.at, whole.end); };
        const float first = edge(isMirrored ? size : 0), last = edge(isMirrored ? 0 : size);
        const float before = isMirrored ? size - 0.5F : 0.5F, behind = size - before;
        return {{{whole.at, first, before, before},
                 {first, last, std::clamp(whole.from, 0.0F, size), std::clamp(whole.to, 0.0F, size)},
                 {last, whole.end, behind, behind}}};
    };
    for (const Stretch& row : split(rows, place.height)) {
        for (const Stretch& column : split(columns, place.width)) {
            // Parts of no length are dropped, so of the nine pieces only those that show something
            // are added.
            if (column.at < column.end && row.at < row.end) addQuad(place, column, row, turned, tint);
        }
    }
}

void DrawSurface::addQuad(const TexturePlace& place, const Stretch& columns, const Stretch& rows, bool turned,
                          platform::Rgba tint) {
    const auto u = [&](float pixel) {
        return (static_cast<float>(place.x) + pixel) / static_cast<float>(place.texture->width);
    };
    const auto v = [&](float pixel) {
        return (static_cast<float>(place.y) + pixel) / static_cast<float>(place.texture->height);
    };
    const Stretch& across = turned ? rows : columns;
    const Stretch& down = turned ? columns : rows;
    // Added last, so that clip and origin can be kept without the notch.
    const auto shift = static_cast<float>(notchShift);
    platform::Quad quad =
        platform::uprightQuad({across.at + shift, down.at, across.end + shift, down.end},
                              {u(columns.from), v(rows.from), u(columns.to), v(rows.to)}, tint);
    if (turned) {  // the top right corner shows the picture's bottom left one, and the other way round
        std::swap(quad.corners[1].u, quad.corners[3].u);
        std::swap(quad.corners[1].v, quad.corners[3].v);
    }
    batch->add(place.texture, platform::BlendMode::alpha, quad);
}
