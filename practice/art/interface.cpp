/*
 * Draws the signs, buttons, counters and small figures of the game's interface and hands each to a
 * ResourceMaker under a path or a picture number. Constant tables pair a name or number with a
 * size and a drawing function, and addInterface walks them and passes every row on to the maker.
 * The drawing functions keep no state of their own: they lay shapes on the Painter they are given
 * from back to front, so the order of calls decides what covers what. Whether 0, 0 is the corner
 * or the middle of a picture depends on the table that lists the function.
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

using Draw = void (*)(Painter&);

// A row of pictureRows. addInterface puts /mainImage/ in front of the name, so the name carries no
// folder of its own.
struct PictureRow {
    const char* name;
    // A picture with several frames is one tall strip, so its height is the frame height times the
    // count written in the drawing function: 3 wing beats of 40 make 120, 10 pointer states of 6
    // make 60. Change both together.
    int width, height;
    // A plain function pointer, so a lambda in the table may capture nothing. Functions that need
    // more than the Painter are wrapped in such a lambda with their arguments written out.
    Draw draw;
};

// ---- Signs that lie around in the main folder; 0, 0 is their top left corner.

void drawNew(Painter& p) {
    // The star has an outer radius of 6 and is stretched to twice its width about its own middle,
    // so it spreads over the 24 by 12 picture. Stretched about 0, 0 it would slide off to the
    // right.
    p.fill(star(12, 6, 9, 6, 4.4f).scaled(2, 1, {12, 6}), coral);
    p.fill(roundBox(3, 2.4f, 18, 7.2f, 3.4f), down(coral, red));
    p.fill(star(12, 6, 5, 2.8f, 1.2f), cream);
}

void drawHand(Painter& p) {
    p.fill(limb({5, 7}, 3.2f, {5, 2.2f}, 3), skin);
    p.fill(roundBox(3, 6, 9, 7.4f, 2.8f), skin);
    for (const float x : {7.6f, 10.2f}) p.fill(circle(x, 6.6f, 1.6f), skin);
    p.fill(limb({2.4f, 9.4f}, 2.4f, {4, 10}, 2.4f), skin);
    p.fill(roundBox(4, 12, 7.4f, 3, 1), lake);
    // The rim takes no shape but goes by what has been painted so far. Called once after the last
    // part, it gives fingers, palm and cuff one common outline.
    p.rim(ink, 0.8f);
}

void drawFlare(Painter& p) {
    // The gold fades to nothing at the edge of the circle, which just touches the sides of the 16
    // by 16 picture, so no hard border shows.
    p.fill(circle(8, 8, 8), outward(faded(gold, 0.8f), faded(gold, 0)));
    p.fill(star(8, 8, 4, 7.6f, 1.6f), white);
    // Turned by 45 degrees, these four points fall between those of the larger star, which gives
    // eight rays, long and short in turn.
    p.fill(star(8, 8, 4, 4, 1.4f, 45), faded(white, 0.9f));
}

void drawArrow(Painter& p) {
    p.fill(polygon({{1.6f, 5}, {5.6f, 5}, {5.6f, 1.6f}, {12, 8}, {5.6f, 14.4f}, {5.6f, 11}, {1.6f, 11}}),
           down(gold, amber));
    p.rim(bark, 0.9f);
}

void drawCross(Painter& p) {
    p.fill(roundBox(0.5f, 0.5f, 17, 17, 5), wood);
    p.fill(roundBox(1.6f, 1.6f, 14.8f, 14.4f, 4), down(rose, coral));
    p.fill(line({{6, 6}, {12, 12}}, 2).add(line({{12, 6}, {6, 12}}, 2)), cream);
}

// What the player pays with, on a field of 12 by 12.
void drawCoin(Painter& p) {
    p.fill(circle(6, 6, 5), down(gold, amber));
    p.fill(ring(6, 6, 3.4f, 0.9f), bark);
}
void drawGoldBar(Painter& p) {
    p.fill(polygon({{3, 3}, {9, 3}, {11.4f, 9.4f}, {0.6f, 9.4f}}), down(gold, amber));
    p.rim(bark, 0.7f);
}
void drawSmallGem(Painter& p, Colour colour) {
    p.fill(polygon({{3.4f, 1.6f}, {8.6f, 1.6f}, {11.2f, 5}, {6, 11}, {0.8f, 5}}),
           down(lighter(colour, 0.5f), colour));
    p.rim(ink, 0.7f);
}
void drawTicket(Painter& p) {
    // The circles are centred on the left and right edges of the box, at x 0.6 and 11.4, so half
    // of each bites a notch into the ticket.
    p.fill(roundBox(0.6f, 2.6f, 10.8f, 6.8f, 1.4f).cut(circle(0.6f, 6, 1.4f)).cut(circle(11.4f, 6, 1.4f)),
           coral);
    p.fill(star(6, 6, 5, 2.4f, 1), cream);
}
/// Stronger or weaker than what is worn.
void drawComparison(Painter& p, Colour colour, bool isUp) {
    const Shape arrow = polygon({{6, 1}, {11, 6.4f}, {8, 6.4f}, {8, 11}, {4, 11}, {4, 6.4f}, {1, 6.4f}});
    // Half a turn about 6, 6, the middle of the 12 by 12 picture, keeps the arrow inside it: the
    // tip goes from 6, 1 to 6, 11.
    p.fill(isUp ? arrow : arrow.turned(180, {6, 6}), colour);
}
/// A corner that marks a rare item's cell.
void drawCorner(Painter& p, Colour colour) {
    // The slanting side follows the diagonal from 0, 0, so the lower left half is filled in the 10
    // by 10 picture and in the 8 by 8 ones alike; in the smaller ones the triangle just runs past
    // the edge.
    p.fill(polygon({{0, 10}, {0, 0}, {10, 10}}), down(lighter(colour, 0.4f), colour));
}

/// Grows out of the screen's edge; the icons of what works on the player stand close beside it.
void drawMenuSign(Painter& p) {
    // Starts at x -8, outside the picture, with a corner radius of 8 as well, so the rounded left
    // corners stay out of sight and the visible left edge is straight.
    p.fill(roundBox(-8, 1, 29, 28, 8), wood);
    p.fill(roundBox(-8, 2, 28, 25, 7), down(rgb(0xFFEED8), rgb(0xF7D3A2)));
    for (int i = 0; i < 3; ++i)
        p.fill(roundBox(3, 8 + 5 * static_cast<float>(i), 12, 2.8f, 1.4f), i == 1 ? moss : wood);
}

void drawShadow(Painter& p) {
    p.fill(ellipse(14, 4, 13, 3.6f), outward(rgb(0x1E1A2A, 0.5f), rgb(0x1E1A2A, 0.12f)));
}

void drawBigShadow(Painter& p) {
    p.fill(ellipse(40, 8, 39, 7.4f), outward(rgb(0x1E1A2A, 0.5f), rgb(0x1E1A2A, 0.1f)));
}

/// What lies on the ground and is guarded by a ring of light.
void drawGuardedPearl(Painter& p, float glow) {
    p.fill(circle(12, 14, 10), outward(faded(gold, glow), faded(gold, 0)));
    p.fill(circle(12, 15, 6.4f), down(white, lilac));
    p.fill(circle(9.8f, 12.6f, 1.6f), white);
    p.rim(plum, 0.6f);
}

/// A moth with a lamp, three beats of its wings, one below the other.
void drawLampMoth(Painter& p) {
    for (int frame = 0; frame < 3; ++frame) {
        // The origin is set anew for each frame, not added to the last one: it lies at y 20, 60
        // and 100, the middles of three fields of 40.
        p.moveOrigin(20, 20 + 40 * static_cast<float>(frame));
        // The beat of 0, 5 and 10 lowers the tips of the upper wings from -13 to -8 and -3, and
        // those of the lower wings by half as much, from 9 to 11.5 and 14.
        const float beat = 5 * static_cast<float>(frame);
        // Mirrors the x values, so the same two calls serve both sides. The body is painted after
        // the wings and hides where they start.
        for (const float side : {-1.0f, 1.0f}) {
            p.fill(petal({side * 2, -1}, {side * 16, -13 + beat}, 12), down(lilac, plum));
            p.fill(petal({side * 2, 2}, {side * 12, 9 + beat * 0.5f}, 9), down(lilac, plum));
        }
        p.fill(ellipse(0, 1, 5, 9), down(cream, honey));
        p.fill(circle(6, 10, 3.6f), outward(white, gold));
        for (const float x : {-1.6f, 2.4f}) p.fill(ellipse(x, -3, 0.9f, 1.4f), ink);
    }
    p.rim(ink, 0.7f);
}

// Takes a Fill and not a Colour, so that the star pictures can share one shape and pass their own
// gradients.
void drawStarSign(Painter& p, const Fill& fill) {
    p.fill(star(5, 5.3f, 5, 4.5f, 2.1f), fill);
    p.rim(ink, 0.5f);
}

/// The client puts the eyes of the wind people a little higher than the others'.
void drawBlink(Painter& p, Colour face, float down) {
    // Patches in the colour of the face, with the closed lids drawn on top. They end at y 5 when
    // down is 0 and at y 6 when it is 1, which is why the second picture is one unit taller. The
    // parameter hides the gradient function of the same name inside this body.
    p.fill(ellipse(2.6f, 2.4f, 2, 2.6f).add(ellipse(7.2f, 2.4f, 2, 2.6f)).moved(0, down), face);
    p.fill(curve({{1, 2.4f}, {2.6f, 3.4f}, {4.2f, 2.4f}}, 0.8f)
               .add(curve({{5.6f, 2.4f}, {7.2f, 3.4f}, {8.8f, 2.4f}}, 0.8f))
               .moved(0, down),
           ink);
}

/// They glow, and glow brighter.
void drawRedEyes(Painter& p) {
    for (int frame = 0; frame < 2; ++frame) {
        const float y = 10 * static_cast<float>(frame) + 5;
        for (const float x : {4.4f, 9.6f}) {
            p.fill(ellipse(x, y, 3.4f, 4.4f), outward(faded(red, 0.9f), faded(red, 0)));
            // The glow around it is the same in both frames; this core alone changes, from coral
            // to cream.
            p.fill(ellipse(x, y, 1.3f, 2), frame == 0 ? coral : cream);
        }
    }
}

/// Points down at what is in focus, the emptier the weaker that is. Lists take the first one as their arrow.
void drawPointers(Painter& p) {
    const Shape pointer = polygon({{0.6f, 0.6f}, {8.4f, 0.6f}, {4.5f, 5.6f}});
    for (int state = 0; state < 10; ++state) {
        p.moveOrigin(0, static_cast<float>(state) * 6);
        p.fill(pointer, slate);
        // The coloured pointer gets a Painter of its own, because erasing on p would take away the
        // slate one as well. It has the same scale so that the two match when pasted.
        Painter full(9, 6, static_cast<int>(p.scale));
        // Leaf for states 0 to 4, gold for 5 to 7, red for 8 and 9.
        full.fill(pointer, state < 5 ? leaf : state < 8 ? gold : red);
        // Wipes from the right, 0.9 units more with each state: state 0 starts at x 9 and removes
        // nothing, state 5 starts at 4.5 and leaves the left half, state 9 starts at 0.9 and
        // leaves a sliver.
        full.erase(box(9 - static_cast<float>(state) * 0.9f, 0, 9, 6));
        p.paste(full, 0, 0);
    }
    p.rim(ink, 0.5f);  // it also points on green land
}

// Expects a square picture, as the middle is taken from the width alone. The discs grow with the
// side, while the borders between them keep the same thickness.
void drawRoundButton(Painter& p, bool pressed, Draw sign) {
    const float middle = p.width() / 2;
    const Colour colour = pressed ? mint : paper;
    p.fill(circle(middle, middle, middle - 0.4f), pressed ? rgb(0x4C8A55) : wood);
    p.fill(circle(middle, middle + 0.3f, middle - 1.4f), darker(colour, 0.22f));
    // Lies 0.6 units higher than the darker disc and is slightly smaller, so a dark strip is left
    // mainly at the bottom. With a side of 22 the darker disc ends at y 20.9 and this one at 20.1.
    p.fill(circle(middle, middle - 0.3f, middle - 1.6f), down(lighter(colour, 0.5f), colour));
    p.moveOrigin(middle, middle);
    // Signs are drawn for a middle of 11, that is a side of 22. A button with side 40 has its
    // middle at 20 and enlarges its sign about 1.82 times. Origin and size stay changed, so the
    // sign comes last.
    p.setSize(middle / 11);
    sign(p);
}

// Signs of the round buttons, around their middle.
void signCapsule(Painter& p) {
    p.fill(limb({-2.4f, 2.4f}, 5, {1, -1}, 5), lake);
    p.fill(limb({0.6f, -0.6f}, 5, {2.4f, -2.4f}, 5), coral);
}
void signEarring(Painter& p) {
    p.fill(ring(-2.6f, 0.6f, 3.2f, 1.3f).add(ring(2.6f, 0.6f, 3.2f, 1.3f)), amber);
}
void signZone(Painter& p) {
    for (const float x : {-3.4f, 3.4f})
        p.fill(circle(x, -1.6f, 1.9f).add(roundBox(x - 2.4f, 0.8f, 4.8f, 4, 2)), lake);
    // Painted last and in a darker shade, so the middle figure stands in front of the two at its
    // sides.
    p.fill(circle(0, -2.8f, 2.3f).add(roundBox(-3, 0, 6, 5, 2.4f)), darker(lake, 0.2f));
}
void signNext(Painter& p) {
    p.fill(line({{-1.8f, -4}, {2.4f, 0}, {-1.8f, 4}}, 2.2f), moss);
}
void signBack(Painter& p) {
    p.fill(line({{1.8f, -4}, {-2.4f, 0}, {1.8f, 4}}, 2.2f), moss);
}
void signHouse(Painter& p) {
    p.fill(polygon({{-5.4f, 0}, {0, -5}, {5.4f, 0}}).add(roundBox(-3.6f, -0.6f, 7.2f, 5, 0.8f)), moss);
    p.fill(box(-1, 1.4f, 2, 3), cream);
}
void signGear(Painter& p) {
    p.fill(star(0, 0, 8, 6.4f, 4.4f).cut(circle(0, 0, 2)), slate);
}
// Gives a bare button. drawRoundButton calls its sign without a check, so a row needs a real
// function even when there is nothing to draw.
void signNothing(Painter&) {}
void signPlay(Painter& p) {
    p.fill(polygon({{-2.6f, -4.4f}, {4.4f, 0}, {-2.6f, 4.4f}}), plum);
}
void signSongBack(Painter& p) {
    p.fill(polygon({{4, -3.8f}, {-1.6f, 0}, {4, 3.8f}}).add(box(-4, -3.8f, 1.9f, 7.6f)), plum);
}
void signSongNext(Painter& p) {
    p.fill(polygon({{-4, -3.8f}, {1.6f, 0}, {-4, 3.8f}}).add(box(2.1f, -3.8f, 1.9f, 7.6f)), plum);
}
void signFist(Painter& p) {
    p.fill(roundBox(-4.4f, -3.4f, 8.8f, 7.4f, 2.4f), coral);
    // Lines between the fingers at x -2, 0.2 and 2.4, running down from the upper edge of the
    // fist.
    for (int i = 0; i < 3; ++i)
        p.shade(
            line({{-2 + 2.2f * static_cast<float>(i), -3.4f}, {-2 + 2.2f * static_cast<float>(i), 0}}, 0.6f),
            darker(coral, 0.4f));
}
void signAim(Painter& p) {
    p.fill(ring(0, 0, 4.6f, 1.3f).add(circle(0, 0, 1.3f)), lake);
    // The upper tick is turned about 0, 0 in steps of 90 degrees to give all four.
    for (int i = 0; i < 4; ++i)
        p.fill(line({{0, -6}, {0, -4}}, 1.2f).turned(90 * static_cast<float>(i)), lake);
}
void signTalk(Painter& p) {
    p.fill(roundBox(-5, -4.4f, 10, 7, 3).add(polygon({{-2.4f, 2}, {1, 2}, {-3, 5.4f}})), lake);
    for (const float x : {-2.4f, 0.0f, 2.4f}) p.fill(circle(x, -1, 0.8f), cream);
}

// Both states of one button. Here the names do carry their folder, and addInterface adds only the
// leading slash, so mainimage and mainImage reach the maker in the case written below.
struct ButtonRow {
    const char* normal;
    const char* pressed;
    // Serves as width and height, which keeps the picture square for drawRoundButton.
    int side;
    Draw sign;
};
constexpr ButtonRow buttonRows[] = {
    {"mainimage/btnCapsule", "mainimage/btnCapsuleF", 22, signCapsule},
    {"mainimage/btnEarring", "mainimage/btnEarringF", 22, signEarring},
    {"mainimage/btnZone", "mainimage/btnZoneF", 22, signZone},
    {"mainimage/btnNextMap", "mainimage/btnNextMapF", 22, signNext},
    {"mainimage/btnPreMap", "mainimage/btnPreMapF", 22, signBack},
    {"mainimage/btnMidMap", "mainimage/btnMidMapF", 22, signHouse},
    {"mainImage/imgModFuc", "mainImage/imgModFucF", 22, signGear},
    {"mainImage/btnNut", "mainImage/btnNutF", 24, signNothing},
    {"mainImage/btnMusicBack", "mainImage/btnMusicBackF", 22, signSongBack},
    {"mainImage/btnMusicNext", "mainImage/btnMusicNextF", 22, signSongNext},
    {"mainImage/btnMusicPlay", "mainImage/btnMusicPlayF", 22, signPlay},
    {"mainImage/myTexture2dfirebtn0", "mainImage/myTexture2dfirebtn1", 40, signFist},
    {"mainImage/myTexture2dfocus", "mainImage/myTexture2dfocus2", 32, signAim},
    {"mainImage/myTexture2dchat", "mainImage/myTexture2dchat2", 28, signTalk},
};

void drawRipeBean(Painter& p) {
    p.fill(petal({4.5f, 0.5f}, {4.5f, 10.5f}, 7).add(circle(4.5f, 6, 3)), down(lighter(gold, 0.4f), gold));
    p.rim(ink, 0.6f);
}

// Some names share a function, such as the two rows for drawPointers and the two for drawFlare, so
// a change there shows in both pictures.
constexpr PictureRow pictureRows[] = {
    {"new", 24, 12, drawNew},
    {"myTexture2dbantay", 14, 16, drawHand},
    {"myTexture2dhatdau", 9, 11, drawRipeBean},
    {"myTexture2dflare", 16, 16, drawFlare},
    {"myTexture2darrow3", 13, 16, drawArrow},
    {"myTexture2dmenu", 22, 30, drawMenuSign},
    {"myTexture2dbtX", 18, 18, drawCross},
    {"myTexture2dimgMoney", 12, 12, drawCoin},
    {"thoivang", 12, 12, drawGoldBar},
    {"myTexture2dimgDiamond", 12, 12, [](Painter& p) { drawSmallGem(p, leaf); }},
    {"luongkhoa", 12, 12, [](Painter& p) { drawSmallGem(p, coral); }},
    {"ticket12", 12, 12, drawTicket},
    {"myTexture2dup", 12, 12, [](Painter& p) { drawComparison(p, leaf, true); }},
    {"myTexture2ddown", 12, 12, [](Painter& p) { drawComparison(p, red, false); }},
    {"o_0", 10, 10, [](Painter& p) { drawCorner(p, slate); }},
    {"o_1", 8, 8, [](Painter& p) { drawCorner(p, sky); }},
    {"o_2", 8, 8, [](Painter& p) { drawCorner(p, lilac); }},
    {"o_3", 8, 8, [](Painter& p) { drawCorner(p, gold); }},
    {"myTexture2dbong", 28, 8, drawShadow},
    {"shadowBig", 80, 16, drawBigShadow},
    {"myTexture2ditemaura1", 24, 24, [](Painter& p) { drawGuardedPearl(p, 0.9f); }},
    {"myTexture2ditemaura2", 24, 24, [](Painter& p) { drawGuardedPearl(p, 0.5f); }},
    {"myTexture2ditemaura3", 16, 16, drawFlare},
    {"myTexture2dmobCapcha", 40, 120, drawLampMoth},
    {"star", 10, 10, [](Painter& p) { drawStarSign(p, down(gold, amber)); }},
    {"starE", 10, 10, [](Painter& p) { drawStarSign(p, down(ash, stone)); }},
    {"star8", 10, 10, [](Painter& p) { drawStarSign(p, down(lilac, plum)); }},
    {"myTexture2dmat-trai-dat", 10, 5, [](Painter& p) { drawBlink(p, skin, 0); }},
    {"myTexture2dmat-gio", 10, 6, [](Painter& p) { drawBlink(p, rgb(0xFBE3D2), 1); }},
    {"myTexture2dmobHP", 9, 60, drawPointers},
    {"myTexture2dmobHP2", 9, 60, drawPointers},
};

// ---- Small pictures that the client asks for by number; 0, 0 is their middle.

void drawHalo(Painter& p) {
    // The inner ellipse is cut out and not painted over, so the middle of the halo stays
    // see-through.
    p.fill(ellipse(0, 0, 9, 3.2f).cut(ellipse(0, 0, 6.4f, 1.7f)), down(white, gold));
    p.rim(faded(amber, 0.6f), 0.5f);
}
void drawChest(Painter& p) {
    p.fill(roundBox(-20, -6, 40, 21, 3), down(oak, wood));
    p.fill(blob({{-20, -5}, {-18, -14}, {0, -17}, {18, -14}, {20, -5}, {0, -4}}), down(honey, oak));
    // The bands run from y -20 to 20, past the chest on both ends, and count on shade to keep to
    // what is already painted. With fill they would stick out above the lid and below the box.
    p.shade(box(-14, -20, 4, 40).add(box(10, -20, 4, 40)), gold);
    p.fill(roundBox(-4, -8, 8, 9, 2), gold);
    p.fill(circle(0, -4, 1.5f), bark);
    p.rim(ink, 0.8f);
}
void drawSmallChest(Painter& p) {
    // Has to come before the drawing. At 0.48 the chest, 40 wide, shrinks to 19.2 and fits the
    // picture of 24 by 20.
    p.setSize(0.48f);
    drawChest(p);
}
void drawZoneSign(Painter& p) {
    p.fill(box(-2, -8, 4, 32), across(oak, bark));
    p.fill(roundBox(-21, -20, 42, 20, 4), wood);
    p.fill(roundBox(-19, -18, 38, 16, 3), down(cream, paper));
    p.rim(ink, 0.8f);
}
void drawWheelSign(Painter& p) {
    // Each wedge is 10 wide at a distance of 8.6, a little over 60 degrees, so six of them close
    // the circle without gaps. The rim and hub come afterwards and cover the corners and the
    // meeting tips.
    for (int i = 0; i < 6; ++i)
        p.fill(polygon({{0, 0}, {-5, -8.6f}, {5, -8.6f}}).turned(60 * static_cast<float>(i)),
               i % 2 ? coral : cream);
    p.fill(ring(0, 0, 9.4f, 1.6f), wood);
    p.fill(circle(0, 0, 2), gold);
}
/// A wheel that is turned again and again.
void drawEndlessWheelSign(Painter& p) {
    for (int i = 0; i < 6; ++i)
        p.fill(polygon({{0, 0}, {-2.8f, -4.8f}, {2.8f, -4.8f}}).turned(60 * static_cast<float>(i)),
               i % 2 ? coral : cream);
    p.fill(ring(0, 0, 7.6f, 1.8f), grass);
    // The head on the right points down; half a turn puts the other on the left pointing up, so
    // both lead the same way round the ring.
    for (const float turn : {0.0f, 180.0f})
        p.fill(polygon({{3.4f, -1.6f}, {10, -1.6f}, {6.8f, 3.4f}}).turned(turn), grass);
}
/// A sign that leaves room for the number of the zone.
void drawZonePlate(Painter& p) {
    p.fill(roundBox(-18, -9, 36, 22, 5), wood);
    p.fill(roundBox(-16, -7, 32, 18, 4), bark);
    p.fill(limb({-11, 13}, 3, {-11, 21}, 3).add(limb({11, 13}, 3, {11, 21}, 3)), oak);
    p.rim(ink, 0.7f);
}
void drawPower(Painter& p) {
    p.fill(polygon({{2, -9}, {-6, 1.4f}, {-1, 1.4f}, {-3, 9}, {6, -2}, {0.6f, -2}}), down(gold, amber));
    p.rim(ink, 0.7f);
}
void drawScroll(Painter& p) {
    p.fill(roundBox(-7, -8, 14, 16, 2), down(cream, honey));
    p.fill(roundBox(-8.6f, -9.4f, 17.2f, 3.6f, 1.8f).add(roundBox(-8.6f, 6, 17.2f, 3.6f, 1.8f)), oak);
    for (const float y : {-3.0f, 0.0f, 3.0f}) p.fill(line({{-4, y}, {4, y}}, 0.9f), wood);
    p.rim(ink, 0.6f);
}
void drawHealth(Painter& p) {
    p.fill(circle(-3.6f, -2.6f, 4.4f)
               .add(circle(3.6f, -2.6f, 4.4f))
               .add(polygon({{-7.6f, -0.6f}, {7.6f, -0.6f}, {0, 8.6f}})),
           down(coral, red));
    p.fill(circle(-4, -3.6f, 1.4f), faded(white, 0.7f));
    p.rim(ink, 0.7f);
}
void drawKi(Painter& p) {
    p.fill(blob({{0, -9}, {5.6f, 0}, {4.6f, 6.4f}, {0, 8.4f}, {-4.6f, 6.4f}, {-5.6f, 0}}), down(sky, lake));
    p.fill(ellipse(-2, 3, 1.2f, 2), faded(white, 0.7f));
    p.rim(ink, 0.7f);
}
void drawArmourSign(Painter& p) {
    p.fill(blob({{-7, -6.4f}, {0, -8.6f}, {7, -6.4f}, {6, 2.4f}, {0, 9}, {-6, 2.4f}}), down(ash, slate));
    p.shade(line({{0, -8}, {0, 8}}, 1.4f).add(line({{-6, -1}, {6, -1}}, 1.4f)), gold);
    p.rim(ink, 0.7f);
}
void drawCrossedStaffs(Painter& p) {
    p.fill(limb({-7, 7}, 2.2f, {7, -7}, 2.6f).add(limb({7, 7}, 2.2f, {-7, -7}, 2.6f)), down(honey, oak));
    p.fill(circle(7, -7, 2).add(circle(-7, -7, 2)), gold);
    p.rim(ink, 0.7f);
}
void drawPod(Painter& p) {
    p.fill(petal({-9, 5}, {9, -6}, 12), down(leaf, grass));
    // The peas follow the line between the two ends of the pod, from -9, 5 to 9, -6. If the ends
    // move, these points have to move with them.
    for (const Point pea : {Point{-3.8f, 1.8f}, Point{0, -0.4f}, Point{3.8f, -2.6f}})
        p.fill(circle(pea.x, pea.y, 2.2f), down(mint, leaf));
    p.rim(ink, 0.7f);
}
/// Covers the body of who lies dead: only the lower part is filled, the head shows above it.
void drawBlanket(Painter& p) {
    p.fill(blob({{-9, 8}, {-9, -3}, {0, -11}, {9, -3}, {10, 8}, {5, 6}, {0, 8.4f}, {-5, 6}}),
           down(white, ash));
    p.rim(ink, 0.6f);
}
void drawHidingBush(Painter& p, bool blinks) {
    for (const Point at : {Point{-10, 3}, Point{10, 3}, Point{-4, -5}, Point{6, -5}, Point{0, 4}})
        p.fill(circle(at.x, at.y, 8), down(leaf, grass));
    p.rim(ink, 0.7f);
    // Painted after the rim, so the eyes get no outline. They are all that differs between the two
    // bush pictures, so nothing else shifts when one replaces the other.
    for (const float x : {-3.4f, 3.4f}) {
        if (blinks)
            p.fill(line({{x - 1.6f, 0}, {x + 1.6f, 0}}, 0.9f), ink);
        else
            p.fill(circle(x, 0, 2), white), p.fill(circle(x + 0.4f, 0, 1.1f), ink);
    }
}
void drawAnvil(Painter& p) {
    p.fill(
        polygon({{-9, -5}, {6, -5}, {9.4f, -3}, {3, 1}, {3, 5}, {6, 8}, {-6, 8}, {-3, 5}, {-3, 1}, {-7, -1}}),
        down(ash, slate));
    p.rim(ink, 0.7f);
}
void drawSackOfGold(Painter& p) {
    // The sack reaches up to y -9, but the picture of 14 by 16 ends at -8. At 0.8 the top comes to
    // -7.2 and fits.
    p.setSize(0.8f);
    p.fill(blob({{-7, 7}, {-7, -1}, {-2, -5}, {2, -5}, {7, -1}, {7, 7}}), down(honey, oak));
    p.fill(polygon({{-4, -9}, {0, -6}, {4, -9}, {2, -4}, {-2, -4}}), oak);
    p.fill(circle(0, 2, 2.6f), gold);
    p.rim(ink, 0.6f);
}
/// Four frames, one below the other.
void drawFlakes(Painter& p) {
    for (int frame = 0; frame < 4; ++frame) {
        // Middles of the frames at -24, -8, 8 and 24, counted from the middle of a strip 64 high.
        const float y = -24 + 16 * static_cast<float>(frame);
        for (int i = 0; i < 3; ++i)
            p.fill(line({{-5, y}, {5, y}}, 1.2f)
                       .turned(60 * static_cast<float>(i) + 15 * static_cast<float>(frame), {0, y}),
                   white);
    }
}

// A row of numberedRows. addInterface moves the origin to the middle before it calls draw, so a
// function that counts from the corner would come out shifted by half the picture if it were
// listed here.
struct NumberedRow {
    int picture, width, height;
    Draw draw;
};
constexpr NumberedRow numberedRows[] = {
    {0, 20, 20, drawScroll},
    {79, 20, 8, drawHalo},
    {265, 44, 36, drawChest},
    {526, 24, 20, drawSmallChest},
    {540, 20, 20, drawWheelSign},
    {542, 20, 20, drawPod},
    {545, 46, 52, drawZoneSign},
    {561, 40, 42, drawZonePlate},
    {567, 20, 20, drawHealth},
    {568, 20, 20, drawCrossedStaffs},
    {569, 20, 20, drawKi},
    {719, 20, 20, drawPower},
    {721, 20, 20, drawArmourSign},
    {834, 24, 34, drawBlanket},
    {1410, 22, 20, drawAnvil},
    {4387, 20, 20, drawEndlessWheelSign},
    {7223, 14, 16, drawSackOfGold},
    {11120, 16, 64, drawFlakes},
    {1195, 40, 30, [](Painter& p) { drawHidingBush(p, false); }},
    {1196, 40, 30, [](Painter& p) { drawHidingBush(p, true); }},
};

/// The small companion of each race: a sprout, a puff of cloud, an ember.
void drawGuide(Painter& p, int race, int frame) {
    // Frame 0 is at rest, frame 1 lifts the figure by 1.4 and narrows its eyes, frame 2 enlarges
    // it by a twentieth.
    const float bob = frame == 1 ? -1.4f : 0.0f;
    p.moveOrigin(p.width() / 2, p.height() / 2 + bob);
    if (frame == 2) p.setSize(1.05f);
    // Indexed by race without a check, so race must lie between 0 and raceCount - 1. A race also
    // needs a branch of its own below, or it gets a face without a body.
    constexpr Colour colours[raceCount] = {leaf, white, amber};
    const Fill fill = down(lighter(colours[race], 0.3f), race == 1 ? sky : colours[race]);
    // The comma joins both fills into one statement under the if. With a semicolon in its place
    // the sprout's body would be painted for every race.
    if (race == 0)
        p.fill(petal({0, -4}, {-6, -10}, 4).add(petal({0, -4}, {6, -10}, 4)), grass),
            p.fill(ellipse(0, 1, 7, 6.4f), fill);
    if (race == 1)
        p.fill(circle(-4, 1, 4.6f).add(circle(4, 1, 4.6f)).add(circle(0, -3, 5)).add(ellipse(0, 4, 7, 3)),
               fill);
    if (race == 2)
        p.fill(blob({{-6, 5}, {-6, -1}, {-2, -3}, {0, -10}, {4, -3}, {6.4f, 0}, {6, 5}, {0, 7}}), fill);
    p.rim(ink, 0.7f);
    // The face comes after the rim and so stays without an outline. The eyes are 1.5 in half
    // height, and 0.5 in frame 1.
    for (const float x : {-2.4f, 2.8f}) p.fill(ellipse(x, 0.6f, 1, frame == 1 ? 0.5f : 1.5f), ink);
    p.fill(curve({{-0.9f, 3.4f}, {0.2f, 4.2f}, {1.3f, 3.4f}}, 0.7f), ink);
}

// Counts from the top left corner, as addInterface does not move the origin for flags. id must lie
// between 0 and flagCount - 1, as it picks the colour unchecked.
void drawFlag(Painter& p, int id) {
    // The position is the flag's id, so new colours belong at the end. If flagCount grew without
    // them, the missing entries would be zero.
    constexpr int colours[pictures::flagCount] = {0xCFCBD0, 0x4FA9CF, 0xC9404A, 0x8C5A9E, 0xF5BE4B,
                                                  0x5E9F56, 0xF0A3A8, 0xE8913A, 0x3B2B3A, 0x2E7FA6,
                                                  0xFFFDF8, 0x8B5E3C, 0xB7A2DB};
    const Colour colour = rgb(colours[id]);
    p.fill(limb({2.4f, 15}, 1.4f, {2.4f, 1.4f}, 1.4f), wood);
    p.fill(blob({{2.6f, 2}, {7, 3.4f}, {13.4f, 1.6f}, {13, 9}, {7.4f, 10.4f}, {2.6f, 9}}),
           down(lighter(colour, 0.25f), colour));
    // Only the flag with the darkest colour, 0x3B2B3A at position 8, bears a white cross. The test
    // goes by position, so it has to follow if the colours are reordered.
    if (id == 8)
        p.fill(line({{5.6f, 4.4f}, {10, 8.2f}}, 1.1f).add(line({{10, 4.4f}, {5.6f, 8.2f}}, 1.1f)), white);
    p.rim(ink, 0.6f);
}

// Counts from the top left corner of a picture of 64 by 72; the trunk stands on the middle of the
// lower edge, at 32, 72.
void drawBeanTree(Painter& p) {
    p.fill(limb({32, 72}, 7, {32, 36}, 4), down(lighter(wood, 0.2f), wood));
    // The branches end inside the round masses of the crown, which is painted next and hides their
    // tips.
    p.fill(curve({{32, 48}, {20, 42}, {14, 32}}, 2.6f).add(curve({{32, 44}, {44, 40}, {50, 30}}, 2.6f)),
           wood);
    p.fill(circle(18, 26, 14).add(circle(46, 26, 14)).add(circle(32, 16, 14)).add(ellipse(32, 32, 22, 9)),
           down(lighter(grass, 0.35f), grass));
    for (const Point at : {Point{16, 20}, {30, 10}, {44, 20}, {33, 27}})
        p.shade(petal({at.x - 5, at.y + 3}, {at.x + 6, at.y - 3}, 4), lighter(grass, 0.45f));
    p.rim(ink, 0.8f);
}

}  // namespace

// Hands over everything drawn above. Pictures with a path go to scaledPicture, those with a number
// to smallPicture.
void addInterface(ResourceMaker& maker) {
    for (const PictureRow& row : pictureRows)
        maker.scaledPicture("/mainImage/" + std::string(row.name), row.width, row.height, row.draw);
    // Kept out of pictureRows because its path lies outside /mainImage/.
    maker.scaledPicture("/redeye", 14, 20, drawRedEyes);
    for (const ButtonRow& row : buttonRows) {
        // The row is captured by value, so the function keeps its own copy of the sign and does
        // not depend on the loop variable.
        maker.scaledPicture("/" + std::string(row.normal), row.side, row.side,
                            [row](Painter& p) { drawRoundButton(p, false, row.sign); });
        maker.scaledPicture("/" + std::string(row.pressed), row.side, row.side,
                            [row](Painter& p) { drawRoundButton(p, true, row.sign); });
    }
    for (const NumberedRow& row : numberedRows) {
        maker.smallPicture(row.picture, row.width, row.height, [row](Painter& p) {
            // Makes 0, 0 the middle for the functions in numberedRows. The guides, the tree and
            // the flags below are passed on without this step; drawGuide moves the origin itself.
            p.moveOrigin(p.width() / 2, p.height() / 2);
            row.draw(p);
        });
    }
    for (int race = 0; race < raceCount; ++race) {
        // Numbers run race by race with three frames each: race 2, frame 1 gets guides + 7. A
        // fourth frame would need the factor 3 changed too, or it would take the number of the
        // next race's first frame.
        for (int frame = 0; frame < 3; ++frame)
            maker.smallPicture(pictures::guides + race * 3 + frame, 24, 24,
                               [=](Painter& p) { drawGuide(p, race, frame); });
    }
    maker.smallPicture(pictures::beanTree, 64, 72, drawBeanTree);
    for (int id = 0; id < pictures::flagCount; ++id)
        maker.smallPicture(pictures::flags + id, 16, 16, [id](Painter& p) { drawFlag(p, id); });
}

}  // namespace practice
