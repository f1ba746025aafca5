/*
 * Paints item and skill icons, and the hats and mounts that others see, from the tables of items
 * and skills. An item's icon takes its shape from iconRows by the item's picture and its main
 * colour from the item; a skill takes a sign from skillSigns by its id and a badge colour by its
 * race. icons() turns both tables into painters, and addIcons registers them after moving the
 * origin to the picture's middle, which the coordinates of the draw functions rely on. The worn
 * pictures come from addFinery and have sizes and origins of their own.
 */
#include <string>

#include "practice/art/artwork.h"
#include "practice/art/palette.h"
#include "practice/art/resource_maker.h"
#include "practice/world/looks.h"
#include "practice/world/tables.h"

namespace practice {

using namespace palette;

namespace {

using DrawIcon = void (*)(Painter&, Colour);

// Makes a body light above and darker below out of a single colour, so an item needs no second
// one. The details around it mostly use further steps of the same colour.
Fill shine(Colour colour) {
    return down(lighter(colour, 0.25f), darker(colour, 0.12f));
}

/// Everything is drawn around the middle of a picture of twenty units a side.
struct IconRow {
    ItemPicture picture;
    DrawIcon draw;
};

void drawGarment(Painter& p, Colour colour) {
    // The sleeves belong to the body's outline, so one fill covers them without a seam.
    p.fill(polygon({{-3, -6},
                    {-8, -3.4f},
                    {-6.6f, 1},
                    {-4.4f, 0},
                    {-4.4f, 7},
                    {4.4f, 7},
                    {4.4f, 0},
                    {6.6f, 1},
                    {8, -3.4f},
                    {3, -6}}),
           shine(colour));
    p.shade(polygon({{-3, -6.4f}, {0, -2.4f}, {3, -6.4f}}), darker(colour, 0.35f));
    p.shade(line({{0, -2}, {0, 7}}, 0.9f), lighter(colour, 0.55f));
}

void drawTrousers(Painter& p, Colour colour) {
    p.fill(polygon({{-5, -7}, {5, -7}, {6.4f, 7}, {1.4f, 7}, {0, -0.6f}, {-1.4f, 7}, {-6.4f, 7}}),
           shine(colour));
    p.shade(box(-6, -7, 12, 2.2f), darker(colour, 0.3f));
    p.shade(circle(0, -5.9f, 0.9f), gold);
}

void drawGlove(Painter& p, Colour colour) {
    // Palm and thumb are one shape. The fingers start at y -1, inside the palm, so no gap shows
    // where they join, and the cuff comes last to cover the palm's lower edge.
    p.fill(roundBox(-4, -2, 8.4f, 7, 2.4f).add(limb({-3, 1}, 3, {-6.4f, -1.6f}, 2.6f)), shine(colour));
    for (int finger = 0; finger < 3; ++finger) {
        const float x = -2.4f + 2.8f * static_cast<float>(finger);
        p.fill(limb({x, -1}, 2.7f, {x, -6}, 2.5f), shine(colour));
    }
    p.fill(roundBox(-4.4f, 4, 9.2f, 3.4f, 1.2f), lighter(colour, 0.5f));
}

void drawBoot(Painter& p, Colour colour) {
    p.fill(blob({{-5, -7}, {0.6f, -7}, {1, 0}, {7, 2}, {7.6f, 6}, {-5, 6}}), shine(colour));
    // Sole and cuff are painted after the leg and reach a little past it on both sides, so they
    // seem to wrap around it.
    p.fill(roundBox(-5.8f, 5, 13.8f, 2, 1), darker(colour, 0.4f));
    p.fill(roundBox(-5.6f, -7.6f, 7, 2.6f, 1.2f), lighter(colour, 0.5f));
}

void drawCharm(Painter& p, Colour colour) {
    // From 180 to 360 degrees is the upper half of the circle; drawBasket makes its handle in the
    // same way.
    p.fill(arc(0, -3.6f, 4, 180, 360, 1.2f), wood);
    p.fill(star(0, 2, 5, 6.4f, 3.4f), shine(colour));
    p.fill(circle(0, 2, 2), lighter(colour, 0.6f));
}

void drawHat(Painter& p, Colour colour) {
    p.fill(polygon({{-8.6f, 4}, {0, -6.6f}, {8.6f, 4}}), shine(colour));
    p.fill(ellipse(0, 4, 8.8f, 2), darker(colour, 0.15f));
    p.shade(line({{-4, 0.4f}, {4, 0.4f}}, 1.2f), lighter(colour, 0.5f));
}

void drawBean(Painter& p, Colour colour) {
    // A wide stroke on a short arc makes the bean: 7.6 units across a radius of 4.8 leaves an
    // inner radius of 1 and an outer one of 8.6. The highlight shares the centre and runs at 6.4,
    // inside the outer edge.
    p.fill(arc(0, 3.6f, 4.8f, 190, 350, 7.6f), shine(colour));
    p.fill(arc(0, 3.6f, 6.4f, 215, 275, 1.3f), faded(white, 0.7f));
    p.fill(petal({1, -4.6f}, {7, -8.6f}, 3.4f), leaf);
}

void drawBook(Painter& p, Colour colour) {
    p.fill(roundBox(-6, -7, 12, 14, 1.4f), shine(colour));
    p.fill(box(-4.2f, 4.6f, 10.2f, 1.6f), cream);
    p.fill(box(-6, -7, 2, 14), darker(colour, 0.3f));
    p.fill(star(1.2f, -1.4f, 5, 3, 1.4f), gold);
}

void drawCoins(Painter& p, Colour colour) {
    // The two lower coins come first, so the upper one lies on them. The darker ellipse one unit
    // further down shows as the thickness of the coin.
    for (const Point at : {Point{-3.4f, 3.4f}, Point{3.6f, 3}, Point{0, -2}}) {
        p.fill(ellipse(at.x, at.y + 1, 4.4f, 3.4f), darker(colour, 0.3f));
        p.fill(ellipse(at.x, at.y, 4.4f, 3.4f), shine(colour));
        p.fill(ring(at.x, at.y, 2.2f, 0.7f), darker(colour, 0.2f));
    }
}

void drawGem(Painter& p, Colour colour) {
    p.fill(polygon({{-4.4f, -5}, {4.4f, -5}, {7.4f, -1}, {0, 7.4f}, {-7.4f, -1}}), shine(colour));
    // The facets reuse corners of the outline, such as (0, 7.4) and (-7.4, -1). If a corner moves,
    // move it here too, or the facet no longer meets the edge.
    p.fill(polygon({{-3, -1}, {3, -1}, {0, 7.4f}}), faded(white, 0.35f));
    p.fill(polygon({{-4.4f, -5}, {0, -5}, {-3, -1}, {-7.4f, -1}}), faded(white, 0.4f));
}

void drawBackpack(Painter& p, Colour colour) {
    p.fill(roundBox(-6, -5, 12, 12, 3), shine(colour));
    p.fill(roundBox(-6, -6.4f, 12, 5.4f, 2.4f), darker(colour, 0.16f));
    p.fill(roundBox(-3, 1, 6, 4.4f, 1.4f), lighter(colour, 0.3f));
    p.fill(box(-0.9f, -2.4f, 1.8f, 2.4f), gold);
}

void drawStone(Painter& p, Colour colour) {
    p.fill(polygon({{-6.4f, 3}, {-5, -3.6f}, {0.6f, -6.4f}, {5.4f, -3}, {7, 2.6f}, {2.6f, 6}, {-3.4f, 6}}),
           shine(colour));
    // The light face at the upper left and the shadow at the lower right meet at (1, -1) and
    // otherwise borrow corners of the outline, apart from (-3, 1).
    p.fill(polygon({{-5, -3.6f}, {0.6f, -6.4f}, {1, -1}, {-3, 1}}), faded(white, 0.35f));
    p.fill(polygon({{1, -1}, {7, 2.6f}, {2.6f, 6}}), faded(darker(colour, 0.5f), 0.3f));
}

void drawAura(Painter& p, Colour colour) {
    // Fades to nothing at 8.6 units, inside the 10 the picture has on each side, so the glow is
    // not cut off at the edge.
    p.fill(circle(0, 0, 8.6f), outward(colour, faded(colour, 0)));
    p.fill(ring(0, 0, 6, 1.7f), lighter(colour, 0.4f));
    p.fill(star(0, 0, 4, 4.4f, 1.4f), white);
}

void drawMount(Painter& p, Colour colour) {
    // The four round parts are joined before the fill, so their overlaps do not show in the
    // gradient.
    p.fill(ellipse(0, 3, 8.4f, 3.4f)
               .add(circle(-4, 0.6f, 3.4f))
               .add(circle(1, -1, 4.4f))
               .add(circle(5, 1.4f, 3)),
           shine(colour));
    p.fill(curve({{-6, 6.6f}, {0, 7.4f}, {6, 6.6f}}, 0.8f), faded(sky, 0.9f));
}

void drawCapsule(Painter& p, Colour colour) {
    const Shape pill = limb({-3.2f, 3.2f}, 7, {3.2f, -3.2f}, 7);
    p.fill(pill, shine(colour));
    // The second triangle's side from (-6, -6) to (6, 6) crosses the pill at its middle, at right
    // angles to its length, and both triangles lie below that line. The lower left half thus turns
    // cream. Their corner at (-9, 9) is well outside the pill.
    p.shade(polygon({{-9, 0}, {0, 9}, {-9, 9}}).add(polygon({{-6, -6}, {6, 6}, {-9, 9}})), cream);
    p.fill(limb({-1, 0}, 1, {3, -4.6f}, 1), faded(white, 0.7f));
}

void drawIngot(Painter& p, Colour colour) {
    p.fill(polygon({{-8, 4.6f}, {-5.4f, -2}, {5.4f, -2}, {8, 4.6f}}), shine(colour));
    p.fill(polygon({{-5.4f, -2}, {-3.4f, -5}, {3.4f, -5}, {5.4f, -2}}), lighter(colour, 0.5f));
    p.fill(line({{-4, 1.4f}, {4, 1.4f}}, 1), darker(colour, 0.25f));
}

void drawEarrings(Painter& p, Colour colour) {
    for (const float x : {-3.8f, 3.8f}) {
        // From 120 to 420 degrees the loop runs on through 360 and covers 300 degrees. The gap of
        // 60 that is left points down to the drop.
        p.fill(arc(x, -4, 2, 120, 420, 0.9f), darker(colour, 0.25f));
        p.fill(circle(x, 2, 3), shine(colour));
        p.fill(circle(x - 0.8f, 1.2f, 0.9f), white);
    }
}

void drawPotion(Painter& p, Colour colour) {
    p.fill(circle(0, 2, 5.6f).add(roundBox(-2, -6, 4, 5, 1)), faded(haze, 0.95f));
    p.fill(circle(0, 2.4f, 4.6f), shine(colour));
    // Laid over the upper part of the liquid in the colour of the glass, so the liquid seems to
    // end at y 0.4. Painted before the liquid, this band would be covered by it.
    p.fill(box(-5, -3, 10, 3.4f), faded(haze, 0.6f));
    p.fill(roundBox(-2.4f, -7.6f, 4.8f, 2.4f, 0.8f), wood);
    p.fill(circle(-2, 1, 1.1f), faded(white, 0.8f));
}

void drawFruit(Painter& p, Colour colour) {
    p.fill(circle(0, 1.4f, 6), shine(colour));
    p.fill(limb({0, -4}, 1.3f, {1, -7}, 1), wood);
    p.fill(petal({0.6f, -5}, {6.4f, -6.4f}, 3), leaf);
    p.fill(ellipse(-2.4f, -0.8f, 1.6f, 1.1f), faded(white, 0.6f));
}

void drawFish(Painter& p, Colour colour) {
    // The tail starts at x 3.6, under the body, which reaches to 5.6 and is painted after it, so
    // the two join without a gap.
    p.fill(polygon({{3.6f, 0}, {8.4f, -4}, {7, 0}, {8.4f, 4}}), darker(colour, 0.15f));
    p.fill(ellipse(-1, 0, 6.6f, 4), shine(colour));
    p.fill(circle(-4.4f, -1, 0.9f), ink);
    p.fill(arc(-2.4f, 0, 2.6f, -50, 50, 0.8f), darker(colour, 0.25f));
}

void drawLantern(Painter& p, Colour colour) {
    p.fill(limb({0, -8}, 1, {0, -5}, 1), wood);
    p.fill(ellipse(0, 0, 6, 5.4f), shine(colour));
    // Cutting a slightly narrower ellipse out of another leaves a curved rib on the left and one
    // on the right. For 4.2 the inner half width is 3.6, so the rib is 0.6 wide at its middle and
    // runs out to nothing at top and bottom.
    for (const float half : {1.6f, 4.2f})
        p.fill(ring(0, 0, 1, 1).scaled(0, 0), colour),
            p.shade(ellipse(0, 0, half, 5.4f).cut(ellipse(0, 0, half - 0.6f, 5.4f)),
                    faded(darker(colour, 0.4f), 0.5f));
    p.fill(roundBox(-2.6f, -6, 5.2f, 1.8f, 0.8f).add(roundBox(-2.6f, 4.4f, 5.2f, 1.8f, 0.8f)), gold);
    p.fill(line({{0, 6}, {0, 8.4f}}, 1.2f), red);
}

void drawLetter(Painter& p, Colour colour) {
    p.fill(roundBox(-7.4f, -5, 14.8f, 10.4f, 1.2f), shine(colour));
    p.fill(line({{-7, -4.4f}, {0, 1}, {7, -4.4f}}, 0.9f), darker(colour, 0.35f));
    p.fill(circle(0, 1.4f, 1.9f), red);
}

void drawKey(Painter& p, Colour colour) {
    p.fill(ring(-3.6f, -3.4f, 4, 1.8f), shine(colour));
    p.fill(line({{-0.8f, -0.8f}, {6.4f, 6.2f}}, 2), shine(colour));
    p.fill(line({{4.2f, 4}, {6.2f, 2}}, 1.6f).add(line({{2, 1.8f}, {3.6f, 0.2f}}, 1.6f)), colour);
}

void drawFeather(Painter& p, Colour colour) {
    p.fill(petal({-5, 6}, {6.4f, -7.4f}, 7), shine(colour));
    // The quill starts at (-7, 8), beyond the vane's foot at (-5, 6), so its end sticks out.
    p.fill(limb({-7, 8}, 0.9f, {5, -6}, 0.5f), darker(colour, 0.35f));
}

void drawShell(Painter& p, Colour colour) {
    p.fill(blob({{0, 6}, {-7, 1}, {-5, -5}, {0, -6.4f}, {5, -5}, {7, 1}}), shine(colour));
    // Ribs fan out from one point at the bottom, (0, 6). The factor 1.2 spreads their upper ends:
    // the outermost goes to 4.8 instead of 4.
    for (const float x : {-4.0f, -1.4f, 1.4f, 4.0f})
        p.shade(line({{0, 6}, {x * 1.2f, -6}}, 0.7f), faded(darker(colour, 0.4f), 0.6f));
}

void drawBasket(Painter& p, Colour colour) {
    p.fill(arc(0, 0, 5.6f, 180, 360, 1.3f), darker(colour, 0.25f));
    // Painted after the handle and before the basket, whose body starts at y 0 and hides the lower
    // part of these circles, so they seem to lie inside.
    p.fill(circle(-2.6f, -0.8f, 2.6f).add(circle(2.2f, -1.2f, 2.8f)), leaf);
    p.fill(polygon({{-7.4f, 0}, {7.4f, 0}, {5.6f, 7}, {-5.6f, 7}}), shine(colour));
    p.shade(line({{-7, 2.4f}, {7, 2.4f}}, 0.8f).add(line({{-6.4f, 4.8f}, {6.4f, 4.8f}}, 0.8f)),
            darker(colour, 0.25f));
}

void drawDrum(Painter& p, Colour colour) {
    p.fill(roundBox(-6.4f, -4, 12.8f, 9, 2), shine(colour));
    p.fill(ellipse(0, -4, 6.4f, 2.4f), cream);
    p.shade(line({{-6, 0}, {-2, 4}, {2, 0}, {6, 4}}, 0.8f), gold);
}

void drawTicket(Painter& p, Colour colour) {
    p.fill(roundBox(-7.6f, -4.4f, 15.2f, 9, 1.4f), shine(colour));
    // Erased, not painted over, so the background shows through the notches. It comes before the
    // outline that icons() adds at the end.
    p.erase(circle(-7.6f, 0, 1.6f).add(circle(7.6f, 0, 1.6f)));
    p.fill(star(0, 0, 5, 3, 1.4f), cream);
}

void drawFlower(Painter& p, Colour colour) {
    p.fill(limb({0, 1}, 1.2f, {0.6f, 8.4f}, 1), grass);
    // Five petals 72 degrees apart make the full 360. They turn about (0, -1), where the first one
    // starts, and the middle is painted last to cover the place where they meet.
    for (int i = 0; i < 5; ++i)
        p.fill(petal({0, -1}, {0, -8}, 5).turned(72.0f * static_cast<float>(i), {0, -1}), shine(colour));
    p.fill(circle(0, -1, 1.9f), gold);
}

void drawBread(Painter& p, Colour colour) {
    p.fill(blob({{-7, 4}, {-7, -1}, {-2, -5}, {4, -4.4f}, {7.4f, 0}, {6.4f, 4.6f}}), shine(colour));
    for (const float x : {-3.4f, 0.4f, 4.0f})
        p.shade(line({{x - 1, -1.6f}, {x + 1, 1.4f}}, 1), lighter(colour, 0.5f));
}

void drawKite(Painter& p, Colour colour) {
    p.fill(polygon({{0, -8}, {6, -1.4f}, {0, 5}, {-6, -1.4f}}), shine(colour));
    // The two spars run between the corners of the outline above and have to move with them.
    p.shade(line({{0, -8}, {0, 5}}, 0.6f).add(line({{-6, -1.4f}, {6, -1.4f}}, 0.6f)), cream);
    p.fill(curve({{0, 5}, {2, 6.6f}, {-1, 8.4f}}, 0.9f), red);
}

void drawBell(Painter& p, Colour colour) {
    p.fill(blob({{-6, 4}, {-4.4f, -3}, {0, -6.4f}, {4.4f, -3}, {6, 4}}), shine(colour));
    p.fill(roundBox(-7, 3, 14, 2, 1), darker(colour, 0.2f));
    p.fill(circle(0, 6, 1.6f), wood);
}

void drawMap(Painter& p, Colour colour) {
    // Upper and lower edge rise and fall together at -2.4 and 2.4 and stay 11.4 units apart, which
    // makes the sheet look folded.
    p.fill(polygon({{-7.4f, -5},
                    {-2.4f, -6.4f},
                    {2.4f, -5},
                    {7.4f, -6.4f},
                    {7.4f, 5},
                    {2.4f, 6.4f},
                    {-2.4f, 5},
                    {-7.4f, 6.4f}}),
           shine(colour));
    p.shade(curve({{-5, 3}, {-1, -1}, {1, 2}, {5, -3}}, 0.9f), red);
    p.shade(line({{4, -4}, {6, -2}}, 0.9f).add(line({{6, -4}, {4, -2}}, 0.9f)), ink);
}

void drawCrate(Painter& p, Colour colour) {
    p.fill(roundBox(-7, -5.4f, 14, 12, 1.2f), shine(colour));
    p.shade(box(-7, -2.4f, 14, 0.8f).add(box(-7, 2.2f, 14, 0.8f)), darker(colour, 0.3f));
    p.fill(box(-5.4f, -5.4f, 1.8f, 12).add(box(3.6f, -5.4f, 1.8f, 12)), darker(colour, 0.18f));
    p.fill(roundBox(-1.6f, -0.8f, 3.2f, 3.2f, 0.8f), gold);
}

void drawBanner(Painter& p, Colour colour) {
    p.fill(limb({-5, 8.4f}, 1.8f, {-5, -8}, 1.8f), wood);
    // The cloth starts at x -4.6, on top of the pole, which reaches to about -4.1, so no gap shows
    // between them.
    p.fill(blob({{-4.6f, -7.4f}, {1, -5.8f}, {8, -7.6f}, {7.4f, 1.4f}, {1, 2.8f}, {-4.6f, 1.2f}}),
           shine(colour));
}

// Rows are found by their picture, so their order does not matter; gold and coin share one
// painter. A picture without a row would give an icon with no body.
constexpr IconRow iconRows[] = {
    {ItemPicture::shirt, drawGarment},     {ItemPicture::trousers, drawTrousers},
    {ItemPicture::gloves, drawGlove},      {ItemPicture::boots, drawBoot},
    {ItemPicture::charm, drawCharm},       {ItemPicture::hat, drawHat},
    {ItemPicture::bean, drawBean},         {ItemPicture::book, drawBook},
    {ItemPicture::gold, drawCoins},        {ItemPicture::gem, drawGem},
    {ItemPicture::backpack, drawBackpack}, {ItemPicture::stone, drawStone},
    {ItemPicture::aura, drawAura},         {ItemPicture::mount, drawMount},
    {ItemPicture::capsule, drawCapsule},   {ItemPicture::ingot, drawIngot},
    {ItemPicture::earrings, drawEarrings}, {ItemPicture::potion, drawPotion},
    {ItemPicture::fruit, drawFruit},       {ItemPicture::fish, drawFish},
    {ItemPicture::lantern, drawLantern},   {ItemPicture::letter, drawLetter},
    {ItemPicture::key, drawKey},           {ItemPicture::feather, drawFeather},
    {ItemPicture::shell, drawShell},       {ItemPicture::basket, drawBasket},
    {ItemPicture::drum, drawDrum},         {ItemPicture::ticket, drawTicket},
    {ItemPicture::flower, drawFlower},     {ItemPicture::bread, drawBread},
    {ItemPicture::kite, drawKite},         {ItemPicture::bell, drawBell},
    {ItemPicture::map, drawMap},           {ItemPicture::coin, drawCoins},
    {ItemPicture::crate, drawCrate},       {ItemPicture::banner, drawBanner},
};

// ---- Skills: a round badge in the colour of the race, with a sign of its own.

void drawFist(Painter& p, Colour colour) {
    p.fill(roundBox(-4, -3, 8.4f, 7, 2.4f), colour);
    // The lines at x -1.6, 0.6 and 2.8 part the fist into four fingers. They are translucent ink
    // because the sign itself has a single colour.
    for (int i = 0; i < 3; ++i)
        p.shade(line({{-1.6f + 2.2f * static_cast<float>(i), -3}, {-1.6f + 2.2f * static_cast<float>(i), 0}},
                     0.6f),
                faded(ink, 0.6f));
}
void drawRay(Painter& p, Colour colour) {
    // Widens from 1 to 4 units towards (3, -2.4), which is also the middle of the star, so the ray
    // seems to burst there.
    p.fill(limb({-5, 4}, 1, {3, -2.4f}, 4), colour);
    p.fill(star(3, -2.4f, 6, 4.6f, 2), colour);
}
void drawStaff(Painter& p, Colour colour) {
    p.fill(limb({-5, 5}, 1.8f, {5, -5}, 1.8f), colour);
    // Two quarter arcs exactly 180 degrees apart, so they read as one turning movement of the
    // staff.
    p.fill(arc(0, 0, 5.6f, 200, 290, 1).add(arc(0, 0, 5.6f, 20, 110, 1)), colour);
}
void drawArrow(Painter& p, Colour colour) {
    p.fill(line({{-5, 5}, {4, -4}}, 1.5f).add(polygon({{5.6f, -5.6f}, {5, 0}, {0, -5}})), colour);
    p.fill(line({{-5.4f, 2}, {-3, 2.6f}, {-2.4f, 5}}, 1), colour);
}
void drawFlameSign(Painter& p, Colour colour) {
    p.fill(blob({{0, 6}, {-5, 3}, {-4, -2}, {-1, -2}, {0.6f, -7}, {4.4f, -1}, {5, 3}}), colour);
    p.shade(blob({{0, 5}, {-2, 3}, {0.4f, -0.6f}, {2.4f, 3}}), faded(coral, 0.7f));
}
void drawFlash(Painter& p, Colour colour) {
    p.fill(star(0, 0, 8, 7, 2.6f), colour);
}
void drawHeart(Painter& p, Colour colour) {
    p.fill(circle(-2.4f, -1.6f, 3).add(circle(2.4f, -1.6f, 3)).add(polygon({{-5.2f, 0}, {5.2f, 0}, {0, 6}})),
           colour);
}
void drawShield(Painter& p, Colour colour) {
    p.fill(blob({{-5, -4.6f}, {0, -6}, {5, -4.6f}, {4.4f, 1.6f}, {0, 6.4f}, {-4.4f, 1.6f}}), colour);
    p.shade(line({{0, -5}, {0, 5}}, 1).add(line({{-4, -1}, {4, -1}}, 1)), faded(ink, 0.45f));
}
void drawSphere(Painter& p, Colour colour) {
    p.fill(circle(0, 0, 5), colour);
    p.fill(arc(0, 0, 6.6f, 150, 330, 0.9f), colour);
    p.shade(circle(-1.6f, -1.8f, 1.4f), white);
}
void drawSwirl(Painter& p, Colour colour) {
    p.fill(curve({{0, 0}, {2, -1.4f}, {0.6f, -3.6f}, {-3, -2.4f}, {-3.4f, 2}, {1, 4.6f}, {5.4f, 1}, {4, -5}},
                 1.6f),
           colour);
}
void drawSwallow(Painter& p, Colour colour) {
    p.fill(blob({{-7, -3}, {-1, -2}, {0, -0.6f}, {1, -2}, {7, -3}, {2, 1.4f}, {0, 5}, {-2, 1.4f}}), colour);
}
void drawPaw(Painter& p, Colour colour) {
    p.fill(ellipse(0, 2.4f, 3.8f, 3), colour);
    for (const Point at : {Point{-4.4f, -1}, Point{-1.6f, -3.6f}, Point{1.6f, -3.6f}, Point{4.4f, -1}})
        p.fill(circle(at.x, at.y, 1.5f), colour);
}
void drawNote(Painter& p, Colour colour) {
    p.fill(ellipse(-3, 4, 2.2f, 1.7f).add(ellipse(3.4f, 2.6f, 2.2f, 1.7f)), colour);
    p.fill(line({{-1.2f, 4}, {-1.2f, -4}, {5.2f, -5.4f}, {5.2f, 2.6f}}, 1.2f), colour);
}
void drawMoonSign(Painter& p, Colour colour) {
    // The circle that is cut away lies to the upper right and leaves a crescent open on that side.
    // The star stands in the opening.
    p.fill(circle(0, 0, 5.6f).cut(circle(2.6f, -1.4f, 4.4f)), colour);
    p.fill(star(3.4f, -1.4f, 4, 2.4f, 0.8f), colour);
}
void drawRope(Painter& p, Colour colour) {
    for (const float y : {-3.6f, 0.0f, 3.6f})
        p.fill(curve({{-5, y + 1}, {0, y - 1}, {5, y + 1}}, 1.7f), colour);
}
void drawTree(Painter& p, Colour colour) {
    p.fill(limb({0, 6.4f}, 2.4f, {0, 0}, 1.8f), colour);
    p.fill(circle(-2.6f, -0.6f, 3).add(circle(2.6f, -0.6f, 3)).add(circle(0, -3.6f, 3.2f)), colour);
}
void drawCloudSign(Painter& p, Colour colour) {
    p.fill(ellipse(0, 2, 6.4f, 2.8f).add(circle(-2.4f, -0.4f, 2.8f)).add(circle(1.8f, -1.4f, 3.4f)), colour);
}

// The position is the skill's id, so the order must not change: id 5, for example, gets the flame
// sign. Signs may repeat. There are 29 entries, so an id has to lie between 0 and 28, and a
// further skill needs an entry of its own at the end.
constexpr DrawIcon skillSigns[] = {
    drawFist,      drawRay,   drawStaff,     drawArrow,  drawFist,    drawFlameSign, drawFlash,    drawHeart,
    drawFlameSign, drawFlash, drawSphere,    drawSwirl,  drawSwallow, drawPaw,       drawFlash,    drawPaw,
    drawNote,      drawSwirl, drawCloudSign, drawShield, drawSwirl,   drawNote,      drawMoonSign, drawRope,
    drawRay,       drawFlash, drawSphere,    drawTree,   drawSwallow,
};

void drawSkill(Painter& p, int id, int race) {
    constexpr Colour badgeColours[raceCount] = {moss, lake, red};
    // The race serves as an index and has to lie between 0 and raceCount - 1.
    const Colour colour = badgeColours[race];
    p.fill(roundBox(-10, -10, 20, 20, 4), darker(colour, 0.35f));
    // Consecutive ids get a different brightness, which helps to tell badges of one race apart: id
    // 7 gives 7 % 3 = 1 and lightens the top by 0.4, id 8 by 0.5.
    p.fill(roundBox(-9, -9, 18, 18, 3.2f),
           down(lighter(colour, 0.3f + 0.1f * static_cast<float>(id % 3)), colour));
    p.shade(ellipse(0, -9, 12, 6), faded(white, 0.18f));
    skillSigns[static_cast<std::size_t>(id)](p, cream);
}

/// Tells whose clothes they are.
void drawRaceSign(Painter& p, int race) {
    constexpr Colour colours[raceCount] = {leaf, sky, amber};
    // Sits at the lower right and ends at 6.6 + 3.2 = 9.8, just inside the picture's 10 units. The
    // ink disc shows as a ring around the colour, as the sign is painted after the icon's outline.
    p.fill(circle(6.6f, 6.6f, 3.2f), ink);
    p.fill(circle(6.6f, 6.6f, 2.5f), colours[race]);
    p.fill(circle(5.9f, 5.8f, 0.8f), faded(white, 0.7f));
}

struct Icon {
    int picture;
    // A std::function, because these painters carry an item, or a skill's id and race, with them,
    // which a plain DrawIcon pointer cannot.
    std::function<void(Painter&)> draw;
};

// Items come first, then skills. Nothing is merged here: two items with the same icon number give
// two entries.
std::vector<Icon> icons() {
    std::vector<Icon> result;
    for (const ItemRange& range : items()) {
        for (const Item& item : range.items) {
            // The painter holds its own copy of the item, so it can run after this loop has ended.
            // The order inside counts: first the body, then the outline, which needs something
            // painted to go around, then the race sign on top of both.
            result.push_back({item.icon, [item](Painter& p) {
                                  for (const IconRow& row : iconRows) {
                                      if (row.picture == item.picture) row.draw(p, rgb(item.colour));
                                  }
                                  if (item.picture != ItemPicture::aura)
                                      p.rim(ink, 0.7f);  // its glow has no edge
                                  // anyRace has to be kept out here, since drawRaceSign uses the
                                  // race as an index.
                                  if (item.race != anyRace) drawRaceSign(p, item.race);
                              }});
        }
    }
    for (const SkillKind& kind : skillKinds()) {
        result.push_back(
            {kind.icon, [id = kind.id, race = kind.race](Painter& p) { drawSkill(p, id, race); }});
    }
    return result;
}

}  // namespace

void drawCloudMount(Painter& p, Colour colour) {
    // These coordinates count from the upper left corner of the 64 by 30 picture, not from its
    // middle as in the icons. The cloud spans x 4 to 60 and y 3 to 27, which leaves room for the
    // outline.
    p.fill(ellipse(32, 20, 28, 7).add(circle(20, 15, 8)).add(circle(34, 12, 9)).add(circle(46, 16, 6)),
           down(lighter(colour, 0.4f), colour));
    p.rim(ink, 0.8f);
}

/// The client paints the head over it: only high up, on the top of the hair, is it worn and not carried
/// behind. The head's middle lies a little left of the picture's.
void drawWornHat(Painter& p, Colour colour) {
    // The origin becomes the middle of the brim. In the picture of 40 by 22 that is 4 units left
    // of the middle, and the peak ends up at 15.5 - 11 = 4.5 units from the top.
    p.moveOrigin(16, 15.5f);
    p.fill(polygon({{-12, 0}, {0, -11}, {12, 0}}), shine(colour));
    p.fill(ellipse(0, 0, 12.5f, 3), darker(colour, 0.15f));
    p.rim(ink, 0.7f);
}

/// As others see it; the client shows nothing where a picture is empty.
void addFinery(ResourceMaker& maker) {
    const std::string folder = fineryPictures;
    // The painter does nothing, so this picture of one unit stays empty.
    maker.zoomPictures(folder + "nothing", 1, 1, [](Painter&) {});
    for (const ItemRange& range : items()) {
        for (int id = range.firstId; const Item& item : range.items) {
            // The number goes up for each item, also for those that get no picture here: with a
            // firstId of 10 the third item is 12. Moving the increment into one of the branches
            // below would give later hats and mounts the wrong names.
            const std::string number = std::to_string(id++);
            const Colour colour = rgb(item.colour);
            if (item.type == ItemType::mount)
                maker.zoomPictures(folder + "mount_" + number + "_1", 64, 30,
                                   [=](Painter& p) { drawCloudMount(p, colour); });
            if (item.type == ItemType::hat)
                maker.zoomPictures(folder + "hat_sau_" + number, 40, 22,
                                   [=](Painter& p) { drawWornHat(p, colour); });
        }
    }
}

void addIcons(ResourceMaker& maker) {
    addFinery(maker);
    for (const Icon& icon : icons()) {
        // The painter takes its own copy of draw, since the vector that icons() returned is gone
        // once the loop ends.
        maker.smallPicture(icon.picture, iconSide, iconSide, [draw = icon.draw](Painter& p) {
            // Has to come before draw: the icon shapes have coordinates on both sides of zero, and
            // counted from the corner a large part of them would fall outside the picture.
            p.moveOrigin(iconSide / 2, iconSide / 2);
            draw(p);
        });
    }
}

}  // namespace practice
