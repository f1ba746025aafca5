/*
 * Draws flying mounts as sheets of three frames in which leaves, wings or flames beat. The table
 * pairs a picture name with a cell size and a draw function, and small lambdas reuse one function
 * in several colours. addMounts goes through the table, lays out a sheet for the row and calls its
 * function once per frame with a beat of -1, 0 or 1. The draw functions work from back to front
 * and finish with an ink rim round everything painted.
 */
#include <string>

#include "practice/art/artwork.h"
#include "practice/art/palette.h"
#include "practice/art/resource_maker.h"
#include "practice/art/sheet.h"

namespace practice {

using namespace palette;

namespace {

// What people ride up in the air, drawn to the left; the feet of whoever stands on it are at 0, 0. Leaves,
// wings and flames beat from -1 to 1.

/// A feather or a petal: it has an edge of its own among its like.
void drawFeather(Painter& p, Point root, Point tip, float width, Colour colour) {
    // The dark petal below is 1.2 wider, which leaves an edge of up to 0.6 on either side. The rim
    // at the end follows the outer silhouette and would not part feathers that overlap.
    p.fill(petal(root, tip, width + 1.2f), darker(colour, 0.45f));
    p.fill(petal(root, tip, width), down(lighter(colour, 0.4f), colour));
}

/// Only its near side is painted, over the rider: he stands in it.
void drawLeafBoat(Painter& p, float beat) {
    // The two ends rock against each other: from beat -1 to 1 the left end sinks from -10 to -8
    // while the right one rises from -6 to -8. The long vein uses the same terms, so that it stays
    // in place on the leaf.
    p.fill(curve({{24, -4}, {29, -9 - beat}, {27, -14 - beat}, {23.4f, -13 - beat}}, 2), moss);
    p.fill(blob({{-17.6f, -9 + beat},
                 {-11, -3},
                 {2, -1},
                 {16, -2},
                 {27, -7 - beat},
                 {25, 3},
                 {13, 10},
                 {-2, 11},
                 {-13, 5}}),
           down(lighter(leaf, 0.35f), grass));
    const Colour vein = lighter(leaf, 0.6f);
    p.shade(curve({{-17, -7 + beat}, {-9, 3}, {3, 6.4f}, {15, 4}, {27, -5 - beat}}, 1.1f), vein);
    for (const float x : {-6.0f, 2.0f, 10.0f, 17.0f}) {
        p.shade(curve({{x, 5.6f}, {x - 1, 2}, {x - 4, -2}}, 0.7f), vein);
        p.shade(curve({{x, 5.6f}, {x + 1, 8}, {x + 4, 11}}, 0.7f), vein);
    }
    p.rim(ink, 0.7f);
}

void drawLotus(Painter& p, float beat) {
    p.fill(ellipse(1, 13, 16, 3.6f), down(leaf, grass));
    // The outermost pair comes first, so that the inner petals overlap it. Tips mirror about x =
    // 1: with beat 1 the first pair ends at 18.8 and -16.8.
    for (const Point tip : {Point{17, 0}, Point{13, -8}, Point{7, -6}, Point{0, -3}}) {
        for (const float side : {-1.0f, 1.0f})
            drawFeather(p, {1 + side * tip.x * 0.3f, 14},
                        {1 + side * (tip.x + 0.8f * beat), tip.y + 0.6f * beat}, 9, rose);
    }
    p.rim(ink, 0.7f);
}

void drawFarWing(Painter& p, float beat, Colour colour) {
    // Counts down so that the farthest feather is painted first and the next ones lie over it.
    for (const float along : {3.0f, 2.0f, 1.0f, 0.0f})
        drawFeather(p, {3 + 2 * along, 4}, {11 + 5.6f * along, -12 + 3 * beat + 3 * along}, 7, colour);
    p.rim(ink, 0.7f);
}

/// Its far wing is behind the rider.
void drawCrane(Painter& p, float beat, Colour colour) {
    for (const float y : {8.0f, 4.0f, 0.0f}) drawFeather(p, {12, 4}, {28, y - beat}, 6, darker(colour, 0.4f));
    p.fill(polygon({{-13, -11}, {-18, -8.2f}, {-12.4f, -7.4f}}), amber);
    p.fill(curve({{-4, 5}, {-10, 3}, {-9, -3}, {-11.4f, -8}}, 3.6f).add(circle(-11.4f, -9.4f, 3)), colour);
    p.fill(blob({{-8, 2}, {-2, -1.4f}, {8, -1}, {18, 3}, {10, 9}, {-2, 10}}),
           down(lighter(colour, 0.3f), colour));
    p.shade(circle(-11, -12.8f, 2.2f), coral);
    p.fill(ellipse(-12.2f, -9.6f, 0.7f, 1), ink);
    // The near wing hangs below the body and takes the beat with the opposite sign to drawFarWing.
    // With beat 1 both wings draw in towards the body, with -1 both spread.
    for (const float along : {3.0f, 2.0f, 1.0f, 0.0f})
        drawFeather(p, {1 + 2 * along, 2}, {8 + 5 * along, 15 - 3 * beat - 2.6f * along}, 7, colour);
    p.rim(ink, 0.7f);
}

/// A plate that rides on its own fire.
void drawFirePlate(Painter& p, float beat, Colour flame, Colour plate) {
    struct Tongue {
        Point root, tip;
    };
    constexpr Tongue tongues[] = {
        {{-12, 3}, {-4, 15}}, {{-5, 3}, {7, 20}}, {{4, 2}, {19, 18}}, {{10, 1}, {29, 10}}};
    // Paints all tongues at a share of their length. flicker changes sign from one to the next, so
    // neighbours sway in opposite ways, and it starts from beat again on each call, so the inner
    // flames follow the outer ones. With beat 1 the first tip moves from -4, 15 to -3, 17.
    const auto burn = [&](float length, float width, const Fill& fill) {
        float flicker = beat;
        for (const auto& [root, tip] : tongues) {
            p.fill(petal(root,
                         {root.x + (tip.x - root.x + flicker) * length,
                          root.y + (tip.y - root.y + 2 * flicker) * length},
                         width),
                   fill);
            flicker = -flicker;
        }
    };
    burn(1, 10, down(lighter(flame, 0.3f), flame));
    // This rim must come before the plate, so that it edges the flames alone; the ink rim at the
    // end then goes round flames and plate together.
    p.rim(darker(flame, 0.2f), 0.6f);
    burn(0.8f, 5, lighter(flame, 0.65f));
    p.fill(ellipse(2, 2.6f, 19, 5.4f), darker(plate, 0.3f));
    p.fill(ellipse(2, 0.6f, 19, 5), down(lighter(plate, 0.3f), plate));
    p.shade(ellipse(2, 0.6f, 14, 3.4f).cut(ellipse(2, 0.6f, 12.6f, 2.8f)), gold);
    p.rim(ink, 0.7f);
}

void drawDragonWing(Painter& p, float beat) {
    const float top = -10 + 4 * beat;
    // The wrist and the tips share top, which is -14, -10 or -6, so the wing swings about its
    // fixed root. The points between the tips lie further in and give the skin its notched edge.
    const Point wrist{15, top}, tips[] = {{38, top}, {34, top + 13}, {23, top + 19}};
    p.fill(polygon({{7, 9}, wrist, tips[0], {32, top + 6}, tips[1], {26, top + 12}, tips[2], {15, 12}}),
           down(lighter(coral, 0.4f), coral));
    for (const Point tip : tips) p.fill(limb(wrist, 2, tip, 0.8f), red);
    p.fill(limb({7, 9}, 3.4f, wrist, 2.4f), red);
    p.rim(ink, 0.7f);
}

void drawDragon(Painter& p, float beat) {
    const Fill scales = down(lighter(moss, 0.3f), moss);
    p.fill(curve({{12, 10}, {25, 17}, {33, 10 + beat}, {34, 1 + beat}}, 5), moss);
    p.fill(petal({34, 4 + beat}, {37, -10 + beat}, 8), down(gold, amber));
    for (const float x : {-2.0f, 13.0f})
        p.fill(limb({x, 13}, 6, {x - 1, 21 - beat}, 4).add(ellipse(x - 2.4f, 22 - beat, 3.4f, 1.8f)),
               darker(moss, 0.15f));
    // The spikes, like the tail and legs, come before the body, which covers their roots.
    for (const float x : {9.0f, 13.0f, 17.0f}) p.fill(petal({x, 4}, {x + 3, -4 + 0.5f * (x - 9)}, 5), amber);
    p.fill(blob({{-9, 5}, {-2, 0}, {10, 0}, {19, 6}, {16, 16}, {2, 18}, {-8, 14}}), scales);
    p.fill(curve({{-3, 9}, {-9, 6}, {-10, -3}}, 8), moss);
    p.shade(curve({{-13, 0}, {-11, 9}, {-3, 15}, {10, 18}}, 5), lighter(honey, 0.3f));
    for (const float x : {-7.0f, -3.0f}) p.fill(limb({x - 1, -10}, 2.2f, {x + 2, -15.6f}, 0.8f), honey);
    p.fill(blob({{-18, -4}, {-17, -8}, {-12, -12.6f}, {-6, -11.6f}, {-4.6f, -7}, {-8, -2.6f}, {-14, -1.6f}}),
           scales);
    p.fill(ellipse(-10.6f, -8, 1.2f, 1.7f), ink);
    p.fill(circle(-10.9f, -8.7f, 0.5f), white);
    p.fill(circle(-16.4f, -6, 0.6f), ink);
    p.fill(curve({{-17, -3.6f}, {-13, -3.4f}, {-10, -4.6f}}, 0.7f), ink);
    p.rim(ink, 0.7f);
}

struct MountRow {
    const char* name;
    int width, height;
    void (*draw)(Painter&, float beat);
};
constexpr MountRow mounts[] = {
    {"thucuoi10", 50, 40, drawLeafBoat},
    {"thucuoi11", 50, 40, drawLotus},
    {"thucuoi20", 50, 40, [](Painter& p, float beat) { drawFarWing(p, beat, white); }},
    {"thucuoi21", 50, 40, [](Painter& p, float beat) { drawCrane(p, beat, white); }},
    {"thucuoi22", 50, 40, [](Painter& p, float beat) { drawFarWing(p, beat, sky); }},
    {"thucuoi23", 50, 40, [](Painter& p, float beat) { drawCrane(p, beat, sky); }},
    {"thucuoi30", 50, 40, [](Painter& p, float beat) { drawFirePlate(p, beat, amber, oak); }},
    {"thucuoi31", 50, 40, [](Painter& p, float beat) { drawFirePlate(p, beat, sky, night); }},
    {"rong", 60, 60, drawDragon},
    {"canhrong", 60, 60, drawDragonWing},
};

}  // namespace

void addMounts(ResourceMaker& maker) {
    for (const MountRow& row : mounts) {
        // The corner at -19, -17 is the same for both sizes, so the rider's feet keep their place:
        // a cell of 50 by 40 reaches to 31, 23 and one of 60 by 60 to 41, 43.
        const SheetLayout sheet{row.width, row.height, 1, 3, {-19, -17}};
        maker.scaledPicture(
            "/mainImage/myTexture2d" + std::string(row.name), sheet.width(), sheet.height(), [=](Painter& p) {
                drawCells(p, sheet,
                          [&](Painter& cell, int frame) { row.draw(cell, static_cast<float>(frame - 1)); });
            });
    }
}

}  // namespace practice
