/*
 * Paints bars, plates, buttons and small signs from a table: a row gives a name, a size and a
 * plain function, and addHud registers the rows one after the other. The bars and the dark windows
 * of the plates are separate pictures that have to fit each other, so the bar sizes return in the
 * plates' coordinates. Painters with fixed coordinates hold for the size in their row, while
 * drawBar and drawBeanButton also read the size from the painter.
 */
#include <string>

#include "practice/art/artwork.h"
#include "practice/art/palette.h"
#include "practice/art/resource_maker.h"

namespace practice {

using namespace palette;

namespace {

// Sized by the painter, so one function serves bars from 66 by 10 down to 26 by 3. The highlight
// takes the upper 24 percent, 2.4 units of a bar 10 high.
void drawBar(Painter& p, Colour colour) {
    p.fill(box(0, 0, p.width(), p.height()), down(lighter(colour, 0.4f), darker(colour, 0.1f)));
    p.fill(box(0, 0, p.width(), p.height() * 0.24f), faded(white, 0.4f));
}

/// The plate of the own character: name on the left, bars on the right. Of a fighter only the right 95 units
/// are shown, which the plate must not reach into.
void drawPlate(Painter& p) {
    // The two right-hand plates begin at 77.5, under the left one, which is painted after them and
    // covers their rounded left ends. It ends at 81, exactly where the right 95 of the 176 units
    // begin.
    p.fill(roundBox(77.5f, 2, 75, 16, 5), wood);
    p.fill(roundBox(77.5f, 17, 68, 12, 5), wood);
    p.fill(roundBox(0, 0, 81, 38, 7), wood);
    p.fill(roundBox(1, 1, 79, 35.6f, 6), down(rgb(0xFFEED8), rgb(0xF7D3A2)));
    // Windows of 66 by 10 and 59 by 6, the sizes of the HP and MP pictures in the table; change a
    // window and its bars together.
    p.fill(box(83, 5, 66, 10).add(box(83, 20, 59, 6)), bark);
}

/// A third bar, for what runs out.
void drawExtraPlate(Painter& p) {
    p.fill(roundBox(0, 0, 90, 14, 5), wood);
    p.fill(circle(13, 7, 5), down(gold, amber));
    p.fill(line({{13, 4}, {13, 7}, {15.4f, 7}}, 1.1f), bark);
    p.fill(box(25, 2, 61, 10), bark);
}

/// Name, two thin bars and what is in focus, for narrow screens.
void drawCompactPlate(Painter& p) {
    p.fill(roundBox(0, 0, 86, 48, 7), wood);
    p.fill(roundBox(1, 1, 84, 45.6f, 6), down(rgb(0xFFEED8), rgb(0xF7D3A2)));
    // This window has the 80 by 12 units of i_hp, which holds both bars in one picture.
    p.fill(box(3, 19, 80, 12), bark);
}

void drawSlot(Painter& p, bool active) {
    p.fill(roundBox(0, 0, 28, 28, 6), active ? amber : wood);
    p.fill(roundBox(1.4f, 1.4f, 25.2f, 25.2f, 5), active ? rgb(0xFFE9A8) : rgb(0xF3DDBD));
    p.fill(roundBox(3, 3, 22, 22, 4), active ? rgb(0xD9B26A) : rgb(0xB9936A));
}

/// A round button with a window through which the client fills it.
void drawBeanButton(Painter& p, bool pressed, float windowY, float windowHeight) {
    const Colour colour = pressed ? moss : leaf;
    // Used as the corner radius, less the inset. At a height of 40 the outer box is 38 by 38 with
    // radius 19, a circle; at 36 it is 38 by 34 with radius 17.
    const float half = p.height() / 2;
    p.fill(roundBox(1, 1, 38, p.height() - 2, half - 1), darker(colour, 0.35f));
    p.fill(roundBox(2.4f, 2.4f, 35.2f, p.height() - 5.6f, half - 3), down(lighter(colour, 0.35f), colour));
    p.fill(petal({24, 5}, {34, 0.6f}, 5), grass);
    // Erased last, since a later fill would close the window again.
    p.erase(roundBox(9, windowY, 22, windowHeight, 6));
}

void drawStickBase(Painter& p) {
    p.fill(circle(28, 28, 27.6f), rgb(0x3B2B3A, 0.35f));
    p.fill(ring(28, 28, 26, 2.4f), faded(cream, 0.7f));
    // One triangle at the top, turned about the middle of the 56 units in quarter turns to make
    // four.
    const Shape mark = polygon({{28, 4.6f}, {32, 9.6f}, {24, 9.6f}});
    for (int i = 0; i < 4; ++i) p.fill(mark.turned(90 * static_cast<float>(i), {28, 28}), faded(cream, 0.8f));
}

void drawStickKnob(Painter& p) {
    p.fill(circle(13, 13, 12.6f), wood);
    p.fill(circle(13, 12.6f, 11), down(rgb(0xFFEED8), honey));
    p.fill(ring(13, 12.6f, 6, 1.2f), faded(wood, 0.5f));
}

/// Cap and piece of the score bar, one below the other: empty, then filled for each side.
void drawScoreBar(Painter& p) {
    constexpr Colour fillings[] = {bark, coral, water};
    for (int i = 0; i < 3; ++i) {
        const float capY = static_cast<float>(i) * 30;
        const Fill filling = down(lighter(fillings[i], 0.3f), fillings[i]);
        // A band of 30 units holds a cap of 15 and below it a piece of 15. The cap begins at -6,
        // so its left half lies outside the picture and just its right end looks rounded. The
        // piece runs across the full width without an end, so copies of it join.
        p.fill(roundBox(-6, capY, 12, 15, 5), wood);
        p.fill(roundBox(-6, capY + 2, 10, 11, 4), filling);
        p.fill(box(0, capY + 15, 6, 15), wood);
        p.fill(box(0, capY + 17, 6, 11), filling);
    }
}

void drawScoreClock(Painter& p) {
    p.fill(roundBox(0, 0, 38, 21, 7), wood);
    p.fill(roundBox(1.2f, 1.2f, 35.6f, 18, 6), down(slate, night));
}

void drawCrossedSwords(Painter& p) {
    for (const float turn : {45.0f, -45.0f}) {
        p.fill(line({{9, 1}, {9, 11}}, 2).turned(turn, {9, 9}), ash);
        p.fill(line({{6, 12}, {12, 12}}, 1.6f).add(line({{9, 12}, {9, 16}}, 2)).turned(turn, {9, 9}), oak);
    }
    p.rim(ink, 0.6f);
}

/// A life that is left, and below it one that is lost.
void drawLives(Painter& p) {
    for (const float y : {0.0f, 10.0f}) {
        p.fill(circle(3.2f, y + 3.4f, 2.3f)
                   .add(circle(6.8f, y + 3.4f, 2.3f))
                   .add(polygon({{1.2f, y + 4.4f}, {8.8f, y + 4.4f}, {5, y + 9}})),
               y > 0 ? slate : coral);
    }
    p.rim(ink, 0.5f);
}

struct HudPicture {
    const char* name;
    int width, height;
    // A plain function pointer, so the lambdas in the table must capture nothing; a colour or
    // state is written into their body instead.
    void (*draw)(Painter&);
};
constexpr HudPicture hudPictures[] = {
    {"myTexture2dpanel", 176, 38, drawPlate},
    {"myTexture2dHP", 66, 10, [](Painter& p) { drawBar(p, coral); }},
    {"myTexture2dhpLost", 66, 10, [](Painter& p) { drawBar(p, gold); }},
    {"myTexture2dMP", 59, 6, [](Painter& p) { drawBar(p, water); }},
    {"myTexture2dmpLost", 59, 6, [](Painter& p) { drawBar(p, lilac); }},
    {"tm-xam", 26, 3, [](Painter& p) { drawBar(p, slate); }},
    {"tm-do", 26, 3, [](Painter& p) { drawBar(p, red); }},
    {"tm-vang", 26, 3, [](Painter& p) { drawBar(p, gold); }},
    {"tm-xanh", 26, 3, [](Painter& p) { drawBar(p, leaf); }},
    {"panel2", 90, 14, drawExtraPlate},
    {"SP", 61, 10, [](Painter& p) { drawBar(p, amber); }},
    {"i_khung", 86, 48, drawCompactPlate},
    {"i_hp", 80, 12,
     [](Painter& p) {
         p.fill(box(0, 0, 80, 5.4f), down(sky, lake));
         p.fill(box(0, 6, 80, 5.4f), down(rose, red));
     }},
    {"myTexture2dskill", 28, 28, [](Painter& p) { drawSlot(p, false); }},
    {"myTexture2dskill2", 28, 28, [](Painter& p) { drawSlot(p, true); }},
    {"myTexture2dPea0", 40, 40, [](Painter& p) { drawBeanButton(p, false, 10, 20); }},
    {"myTexture2dPea1", 40, 40, [](Painter& p) { drawBeanButton(p, true, 10, 20); }},
    {"myTexture2dPea2", 40, 36, [](Painter& p) { drawBeanButton(p, false, 11, 18); }},
    {"myTexture2dPea3", 40, 36, [](Painter& p) { drawBeanButton(p, true, 11, 18); }},
    {"myTexture2danalog1", 56, 56, drawStickBase},
    {"myTexture2danalog2", 26, 26, drawStickKnob},
    {"i_pve_bar_0", 6, 90, drawScoreBar},
    {"i_pve_bar_1", 38, 21, drawScoreClock},
    {"i_vs", 18, 18, drawCrossedSwords},
    {"i_charlife", 10, 20, drawLives},
};

}  // namespace

void addHud(ResourceMaker& maker) {
    for (const HudPicture& row : hudPictures)
        maker.scaledPicture("/mainImage/" + std::string(row.name), row.width, row.height, row.draw);
}

}  // namespace practice
