/*
 * Draws the beam and the burst of light as strips of glowing frames, and two small signs, then
 * hands them to the resource maker. The strips' heights and the drawing loops share one frame
 * count, so they change together.
 */
#include "practice/art/artwork.h"
#include "practice/art/palette.h"
#include "practice/art/resource_maker.h"

namespace practice {

using namespace palette;

namespace {

constexpr int glowFrames = 4;

/// The beam of light that runs along the ground behind the player.
void drawBeam(Painter& p) {
    for (int frame = 0; frame < glowFrames; ++frame) {
        // Half widths of 9 and 11 alternate, both inside the 15 on either side of the middle.
        const float y = 15 + 30 * static_cast<float>(frame), width = 9 + 2 * static_cast<float>(frame % 2);
        p.fill(box(0, y - width, 30, 2 * width), faded(gold, 0.35f));
        p.fill(box(0, y - width / 2, 30, width), faded(cream, 0.7f));
        p.fill(box(0, y - 1.5f, 30, 3), white);
    }
}

/// ... and where it comes from.
void drawBurst(Painter& p) {
    for (int frame = 0; frame < glowFrames; ++frame) {
        // An eight-pointed star looks the same after 45 degrees, so steps of 22.5 show two
        // pictures by turns and the fourth frame runs back into the first.
        const float y = 32.5f + 65 * static_cast<float>(frame), turn = 22.5f * static_cast<float>(frame);
        p.fill(circle(34, y, 30), outward(faded(gold, 0.9f), faded(gold, 0)));
        p.fill(star(34, y, 8, 30, 11, turn), outward(white, faded(gold, 0.5f)));
        p.fill(circle(34, y, 9), white);
    }
}

void drawCloseSign(Painter& p) {
    p.fill(line({{5, 5}, {15, 15}}, 3).add(line({{15, 5}, {5, 15}}, 3)), red);
    p.rim(cream, 0.8f);
}

void drawAgainSign(Painter& p) {
    // 280 degrees of arc leave a gap of 80, with the arrowhead at one end.
    p.fill(arc(10, 10, 6, -60, 220, 2.6f), pine);
    p.fill(polygon({{9.4f, 1}, {16, 3.4f}, {10.6f, 8.4f}}), pine);
    p.rim(cream, 0.8f);
}

}  // namespace

void addWheel(ResourceMaker& maker) {
    maker.scaledPicture("/e/e_0", 68, 65 * glowFrames, drawBurst);
    maker.scaledPicture("/e/e_1", 30, 30 * glowFrames, drawBeam);
    maker.scaledPicture("/e/nut2", 20, 20, drawAgainSign);
    maker.scaledPicture("/e/nut3", 20, 20, drawCloseSign);
}

}  // namespace practice
