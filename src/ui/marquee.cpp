/*
 * Draws the line at its present offset and then moves a too wide one on by one step, so the
 * drawing calls are its clock. A changed text starts over from rest.
 */
#include "ui/marquee.h"

#include <algorithm>

#include "base/text_util.h"
#include "gfx/draw_surface.h"
#include "gfx/game_font.h"

void Marquee::drawMarquee(DrawSurface& g, const std::string& line, int x, int y, int w, int h,
                          GameFont& font) {
    if (source != line) {
        source = line;
        text = replace(line, "\n", " ");
        resetMarquee();
    }
    textWidth = font.measureWidth(text);
    const bool tooWide = textWidth > w;
    g.setClip(x, y, w, h);
    font.drawString(g, text, tooWide ? x - offset : x + w / 2, y, tooWide ? alignLeft : alignCentre);
    g.resetOrigin();
    if (tooWide) advance(w);
}

void Marquee::advance(int w) {
    constexpr int restFrames = 50;
    if (returning) {
        // The slide back gains speed: with w at 100 the offset runs -70, -55, -33, 0, and min()
        // keeps it from passing 0.
        if (offset < 0) offset += (w + offset) >> 1;
        offset = std::min(offset, 0);
        if (offset == 0 && ++pause == restFrames) {
            pause = 0;
            returning = false;
        }
        return;
    }
    if (++pause <= restFrames) return;
    if (++offset >= textWidth) {
        // The text comes back with its first 30 units already inside the right edge.
        offset = 30 - w;
        pause = 0;
        returning = true;
    }
}
