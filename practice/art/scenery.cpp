/*
 * Paints the things that stand on the maps and the small landscapes for the races, and queues each
 * as a scaled picture. The table's picture number leads through drawScenery to one drawing
 * function, while the table's size becomes the Painter's. Many drawings use fixed coordinates, so
 * a changed size in the table needs a matching change here. Parts are painted from back to front:
 * fill may widen the silhouette, shade stays within it, and a rim comes last because it goes
 * around whatever is painted by then.
 */
#include <string>

#include "practice/art/artwork.h"
#include "practice/art/palette.h"
#include "practice/art/resource_maker.h"
#include "practice/art/scatter.h"
#include "practice/world/tables.h"

namespace practice {

using namespace palette;

namespace {

// Each thing stands on the picture's lower edge.

void drawTrunk(Painter& p, float x, float foot, float height, float width, Colour bark_) {
    // The trunk starts 2 units below the foot, so its lower end lies outside the picture. It is
    // half as wide again at the foot and stops at half the height; both branches start lower than
    // that, inside the trunk, so no gap shows.
    p.fill(limb({x, foot + 2}, width * 1.5f, {x, foot - height * 0.5f}, width),
           across(lighter(bark_, 0.2f), darker(bark_, 0.15f)));
    p.fill(limb({x, foot - height * 0.4f}, width * 0.8f, {x - height * 0.24f, foot - height * 0.8f},
                width * 0.4f),
           bark_);
    p.fill(limb({x, foot - height * 0.45f}, width * 0.8f, {x + height * 0.24f, foot - height * 0.84f},
                width * 0.4f),
           darker(bark_, 0.1f));
}

// Offsets and radii are shares of size. The rightmost puff reaches 0.64 + 0.46 = 1.1 sizes from
// the middle, which sets how large a crown fits into a picture.
void drawCrown(Painter& p, float x, float y, float size, Colour colour) {
    const Point puffs[] = {{-0.62f, 0.1f}, {-0.3f, -0.34f}, {0.3f, -0.4f}, {0.64f, 0.04f}, {0, 0.16f}};
    for (const Point puff : puffs)
        p.fill(circle(x + puff.x * size, y + puff.y * size, size * 0.46f),
               down(lighter(colour, 0.16f), darker(colour, 0.12f)));
    // The highlights need a loop of their own, or the later puffs would cover those of the earlier
    // ones.
    for (const Point puff : puffs)
        p.fill(ellipse(x + puff.x * size - size * 0.1f, y + puff.y * size - size * 0.2f, size * 0.22f,
                       size * 0.1f),
               faded(lighter(colour, 0.6f), 0.4f));
}

void drawSceneryTree(Painter& p, Colour colour) {
    const float w = p.width(), h = p.height();
    // The branches end at about half the picture's height. The crown is painted afterwards, around
    // 0.4 of the height, and so lies over their ends.
    drawTrunk(p, w / 2, h, h * 0.62f, 11, wood);
    drawCrown(p, w / 2, h * 0.4f, w * 0.44f, colour);
    p.rim(ink, 0.7f);
}

void drawBambooGrove(Painter& p) {
    const Scatter chance(5);
    // The canes stand from x 10 to 86, with tops between 8 and 42 and a lean of up to 4 units to
    // either side. Each is finished with joints and leaves before the next, so later canes cover
    // earlier ones.
    for (int i = 0; i < 9; ++i) {
        const float x = 10 + 9.5f * static_cast<float>(i), top = 8 + 34 * chance.at(i),
                    lean = 8 * (chance.at(i + 9) - 0.5f);
        const Colour cane = i % 2 ? leaf : grass;
        p.fill(limb({x, p.height() + 2}, 4.4f, {x + lean, top}, 2.4f),
               across(lighter(cane, 0.3f), darker(cane, 0.15f)));
        // The joints follow the lean: the shift is all of it at the top and shrinks towards the
        // foot, where the cane stands at x.
        for (float y = top + 14; y < p.height(); y += 17)
            p.fill(roundBox(x + lean * (1 - (y - top) / p.height()) - 2.8f, y, 5.6f, 1.3f, 0.6f),
                   darker(cane, 0.3f));
        for (int blade = 0; blade < 5; ++blade) {
            const float from = top + 3 + 9 * static_cast<float>(blade);
            // Leaves go left and right in turn. The clamp keeps tips inside the picture: at x 10
            // without lean, a left leaf would end at -3 and is drawn to 1.5 instead.
            const float tip = std::clamp(x + lean + (blade % 2 ? 13 : -13), 1.5f, p.width() - 1.5f);
            p.fill(petal({x + lean, from}, {tip, from + 5 - 4 * chance.at(blade + i)}, 4),
                   blade % 2 ? leaf : lighter(grass, 0.1f));
        }
    }
    p.rim(ink, 0.5f);
}

void drawPine(Painter& p) {
    const float w = p.width(), h = p.height();
    p.fill(limb({w / 2, h + 1}, 9, {w / 2, h - 26}, 7), bark);
    // Tiers go from the bottom up, each 22 units higher and narrower by 0.18 of the width. A tier
    // is 38 tall, so its tip reaches 16 units into the next one, which covers it. The top tip is
    // at h - 16 - 66 - 38 = h - 120, so the picture has to be about that tall.
    for (int tier = 0; tier < 4; ++tier) {
        const float y = h - 16 - 22 * static_cast<float>(tier),
                    half = w * (0.48f - 0.09f * static_cast<float>(tier));
        p.fill(blob({{w / 2 - half, y}, {w / 2, y - 38}, {w / 2 + half, y}, {w / 2, y + 3}}),
               down(rgb(0x6FA39A), rgb(0x3F7A78)));
        // The snow's point lies a unit above the tier's; shade cuts off what sticks out.
        p.shade(blob({{w / 2 - half * 0.7f, y - 12},
                      {w / 2, y - 39},
                      {w / 2 + half * 0.7f, y - 12},
                      {w / 2 + half * 0.2f, y - 17},
                      {w / 2 - half * 0.2f, y - 15}}),
                white);
    }
    p.rim(ink, 0.7f);
}

struct HouseLook {
    Colour wall, roof, trim;
    bool hasSnow;
};

void drawHouse(Painter& p, const HouseLook& look) {
    const float w = p.width(), h = p.height();
    // The height h starts at y 40 and so runs past the lower edge, which hides the wall's end. The
    // posts and the door do the same.
    p.fill(box(14, 40, w - 28, h), down(lighter(look.wall, 0.15f), look.wall));
    // The outer posts end flush with the wall: the last runs from w - 20 to w - 14, where the wall
    // stops.
    for (const float x : {14.0f, w / 2 - 3, w - 20}) p.fill(box(x, 40, 6, h), look.trim);
    p.fill(roundBox(w / 2 - 27, 56, 20, h, 2), darker(look.trim, 0.25f));
    p.fill(circle(w / 2 - 11, 78, 1.2f), gold);
    p.fill(roundBox(w / 2 + 12, 56, 18, 16, 2), darker(look.trim, 0.3f));
    p.fill(roundBox(w / 2 + 14, 58, 14, 12, 1), rgb(0xFFE3A0));
    // The bars cross in the middle of the pane: 20.4 + 0.6 = 14 + 7 across, and 63.4 + 0.6 = 58 +
    // 6 down.
    p.fill(box(w / 2 + 20.4f, 58, 1.2f, 12).add(box(w / 2 + 14, 63.4f, 14, 1.2f)), darker(look.trim, 0.3f));
    // A roof with turned-up eaves.
    p.fill(blob({{0, 40}, {14, 32}, {26, 12}, {w / 2, 7}, {w - 26, 12}, {w - 14, 32}, {w, 40}, {w / 2, 46}}),
           down(lighter(look.roof, 0.2f), darker(look.roof, 0.12f)));
    // The seams lean towards the middle as they rise. With a width of 120, the one at x 22 starts
    // at 22 + 38 * 0.24, about 31.
    for (float x = 22; x < w - 16; x += 11)
        p.shade(line({{x + (w / 2 - x) * 0.24f, 10}, {x, 46}}, 1), faded(darker(look.roof, 0.5f), 0.4f));
    p.fill(roundBox(24, 6, w - 48, 5, 2.5f), darker(look.roof, 0.25f));
    // The snow comes after the ridge and reaches y 2.4, above the ridge's 6. It has to be filled,
    // as shade would cut off that part.
    if (look.hasSnow)
        p.fill(blob({{18, 22},
                     {27, 7},
                     {w / 2, 2.4f},
                     {w - 27, 7},
                     {w - 18, 22},
                     {w - 34, 17},
                     {w / 2 + 8, 22},
                     {w / 2 - 14, 16},
                     {34, 22}}),
               white);
    p.rim(ink, 0.8f);
}

void drawWell(Painter& p) {
    p.fill(box(7, 14, 4, 24).add(box(37, 14, 4, 24)), wood);
    p.fill(polygon({{2, 16}, {24, 2}, {46, 16}}), down(coral, red));
    p.fill(line({{24, 14}, {24, 26}}, 1), honey);
    p.fill(roundBox(20, 24, 8, 7, 1.5f), oak);
    // The wall is painted after the bucket and hides its lowest 3 units, so the bucket seems to
    // hang inside.
    p.fill(roundBox(4, 28, 40, 18, 3), stone);
    // Two rows of four stones, the upper one shifted by 4 units. Its last stone would reach x
    // 47.6, but the wall ends at 44 and shade trims the rest.
    for (int i = 0; i < 8; ++i)
        p.shade(roundBox(5 + 10 * static_cast<float>(i % 4) + (i / 4 ? 0.0f : 4.0f),
                         29.4f + 7 * static_cast<float>(i / 4), 8.6f, 5.6f, 1.6f),
                lighter(stone, 0.3f));
    p.rim(ink, 0.7f);
}

void drawKitePole(Painter& p) {
    p.fill(limb({12, 122}, 4, {12, 30}, 3), across(honey, wood));
    p.fill(curve({{12, 34}, {24, 26}, {30, 22}}, 0.7f), ink);
    p.fill(polygon({{32, 4}, {45, 20}, {32, 36}, {19, 20}}), down(sky, lake));
    // Two opposite quarters of the kite, upper right and lower left, are made lighter.
    p.shade(polygon({{32, 4}, {45, 20}, {32, 20}}).add(polygon({{32, 20}, {32, 36}, {19, 20}})),
            faded(white, 0.55f));
    p.fill(curve({{32, 36}, {36, 46}, {28, 54}, {34, 62}}, 1), coral);
    for (const Point bow : {Point{35, 46}, Point{29, 54}})
        p.fill(petal(bow, {bow.x - 5, bow.y - 2}, 3).add(petal(bow, {bow.x + 5, bow.y + 2}, 3)), gold);
    p.rim(ink, 0.6f);
}

void drawHaystack(Painter& p) {
    p.fill(blob({{2, 41}, {8, 20}, {30, 5}, {48, 7}, {64, 22}, {70, 41}}), down(gold, honey));
    // The straws fan out from one point near the top. The white cap comes afterwards and hides
    // where they meet.
    for (float x = 12; x < 62; x += 7)
        p.shade(curve({{36, 8}, {x, 24}, {x - 3, 41}}, 0.8f), faded(wood, 0.35f));
    p.fill(blob({{14, 17}, {30, 4}, {48, 6}, {60, 18}, {46, 15}, {34, 19}, {24, 14}}), white);
    p.rim(ink, 0.7f);
}

void drawKiln(Painter& p) {
    // The chimney comes first, so that the dome covers its foot.
    p.fill(box(48, 4, 12, 30), rgb(0xB5563B));
    p.fill(roundBox(46, 2, 16, 6, 2), rgb(0xC97A5A));
    p.fill(blob({{3, 73}, {6, 36}, {24, 18}, {46, 18}, {64, 36}, {69, 73}}),
           down(rgb(0xD98F66), rgb(0xB5563B)));
    for (int row = 0; row < 5; ++row)
        p.shade(line({{2, 30 + 9 * static_cast<float>(row)}, {70, 30 + 9 * static_cast<float>(row)}}, 0.8f),
                faded(ink, 0.2f));
    // The opening runs down to y 82, below the kiln's foot at 73, so that most of the rounding at
    // its lower corners falls beneath the ground.
    p.fill(roundBox(22, 42, 28, 40, 13), ink);
    p.fill(blob({{26, 73}, {28, 58}, {34, 62}, {37, 50}, {42, 62}, {46, 73}}), down(gold, amber));
    p.rim(ink, 0.7f);
}

// Everything is measured in sizes up from the foot. The lip adds 0.12 to the height, so a jar of
// size 30 is about 34 tall.
void drawJar(Painter& p, float x, float foot, float size, Colour colour) {
    p.fill(blob({{x - size * 0.3f, foot},
                 {x - size * 0.5f, foot - size * 0.6f},
                 {x - size * 0.24f, foot - size},
                 {x + size * 0.24f, foot - size},
                 {x + size * 0.5f, foot - size * 0.6f},
                 {x + size * 0.3f, foot}}),
           across(lighter(colour, 0.3f), darker(colour, 0.14f)));
    p.fill(roundBox(x - size * 0.32f, foot - size * 1.12f, size * 0.64f, size * 0.16f, size * 0.08f),
           darker(colour, 0.2f));
    // From 40 to 140 degrees the arc passes through 90, which is down, so it curves like a bowl
    // across the belly.
    p.fill(arc(x, foot - size * 0.66f, size * 0.34f, 40, 140, 1.2f), cream);
}

// The large jar comes last because it stands in front of both others. One rim at the end outlines
// the group as a whole, with no ink between the jars.
void drawJars(Painter& p) {
    drawJar(p, 14, 39, 24, rgb(0xC97A5A));
    drawJar(p, 46, 39, 22, rgb(0x8F5A48));
    drawJar(p, 30, 40, 30, rgb(0xD98F4A));
    p.rim(ink, 0.7f);
}

void drawRocks(Painter& p) {
    const Colour colour = rgb(0xB5604A);
    p.fill(polygon({{2, 61}, {10, 26}, {22, 10}, {34, 18}, {44, 61}}), down(lighter(colour, 0.3f), colour));
    p.fill(polygon({{30, 61}, {42, 30}, {56, 22}, {72, 36}, {82, 61}}),
           down(lighter(colour, 0.2f), darker(colour, 0.14f)));
    // These polygons reuse the corners of the rocks' right sides, so a changed rock needs its
    // shadow changed too.
    p.shade(polygon({{22, 10}, {34, 18}, {44, 61}, {28, 61}})
                .add(polygon({{56, 22}, {72, 36}, {82, 61}, {62, 61}})),
            faded(ink, 0.14f));
    p.rim(ink, 0.7f);
}

void drawBush(Painter& p) {
    for (const Point at : {Point{12, 22}, Point{47, 22}, Point{22, 14}, Point{37, 13}, Point{30, 22}})
        p.fill(circle(at.x, at.y, 11), down(leaf, grass));
    for (const Point at : {Point{14, 18}, Point{28, 11}, Point{42, 17}, Point{33, 23}})
        p.fill(circle(at.x, at.y, 1.9f), rose);
    p.rim(ink, 0.7f);
}

void drawFrontGrass(Painter& p) {
    // Offsets of 30 and 60 give place, lean and height their own numbers, as long as there are no
    // more than 30 blades.
    const Scatter chance(14);
    for (int i = 0; i < 24; ++i) {
        const float x = 3 + 66 * chance.at(i), lean = 8 * (chance.at(i + 30) - 0.5f);
        p.fill(petal({x, 19}, {x + lean, 2 + 8 * chance.at(i + 60)}, 3), i % 3 ? grass : leaf);
    }
}

void drawPots(Painter& p) {
    // For each pot the leaves come first, fanning out by up to 8.8 units; the pot, painted last,
    // covers their roots at y 24.
    for (const float x : {9.0f, 26.0f}) {
        for (int i = 0; i < 5; ++i)
            p.fill(
                petal({x, 24}, {x + 4.4f * static_cast<float>(i - 2), 12 + 2 * static_cast<float>(i % 2)}, 4),
                leaf);
        p.fill(circle(x - 3, 12, 3).add(circle(x + 3, 11, 3)).add(circle(x, 7, 3)), x < 15 ? rose : gold);
        p.fill(polygon({{x - 7, 23}, {x + 7, 23}, {x + 5, 40}, {x - 5, 40}}), down(honey, oak));
    }
    p.rim(ink, 0.6f);
}

void drawLanternPost(Painter& p) {
    p.fill(box(12.4f, 14, 4, 52), across(oak, bark));
    p.fill(line({{14, 15}, {25, 15}}, 2.4f), bark);
    p.fill(circle(22, 28, 8), outward(faded(gold, 0.5f), faded(gold, 0)));
    // The lamp has a Painter of its own because rim goes around all that is painted: on p it would
    // also outline the soft glow and the post. The equal scale and the paste at 0, 0 let the lamp
    // use the same coordinates as the post.
    Painter lamp(30, 64, static_cast<int>(p.scale));
    lamp.fill(ellipse(22, 27, 6, 7.4f), down(rgb(0xF58A5A), coral));
    lamp.fill(roundBox(18.4f, 18.6f, 7.2f, 2.2f, 1).add(roundBox(18.4f, 33, 7.2f, 2.2f, 1)), gold);
    lamp.fill(line({{22, 35}, {22, 40}}, 1.6f), red);
    lamp.rim(ink, 0.6f);
    p.paste(lamp, 0, 0);
}

void drawShip(Painter& p) {
    p.fill(blob({{8, 78}, {36, 58}, {150, 56}, {186, 70}, {168, 100}, {40, 104}}), down(cream, honey));
    // The stripe is as wide as the picture and shade trims it to the hull. It has to come before
    // the later parts, so that only the hull is there to take it.
    p.shade(box(0, 84, 192, 6), coral);
    for (float x = 56; x < 150; x += 22) {
        p.fill(circle(x, 74, 6.4f), wood);
        p.fill(circle(x, 74, 4.6f), down(haze, water));
    }
    p.fill(blob({{60, 56}, {96, 8}, {134, 12}, {142, 56}}), down(white, sky));
    p.shade(line({{98, 8}, {98, 56}}, 1.4f).add(line({{118, 8}, {122, 56}}, 1.4f)), faded(lake, 0.5f));
    p.fill(polygon({{10, 78}, {0, 52}, {26, 66}}), coral);
    for (const float x : {50.0f, 140.0f}) p.fill(limb({x, 102}, 5, {x - 4, 121}, 4), slate);
    p.rim(ink, 0.8f);
}

void drawStall(Painter& p) {
    p.fill(box(6, 16, 4, 58).add(box(74, 16, 4, 58)), wood);
    // Six strips of 13.4 units lie edge to edge from x 2 to 82.4. The circle's radius is half a
    // strip, so each ends in a full half round.
    for (int i = 0; i < 6; ++i) {
        const float x = 2 + 13.4f * static_cast<float>(i);
        p.fill(box(x, 6, 13.4f, 14).add(circle(x + 6.7f, 20, 6.7f)), i % 2 ? cream : coral);
    }
    p.fill(roundBox(4, 46, 76, 28, 2), down(honey, oak));
    p.fill(roundBox(2, 42, 80, 6, 2), wood);
    // The fruits reach down to y 43.4, past the top of the board at 42, so they are painted after
    // it to lie in front.
    for (int i = 0; i < 6; ++i)
        p.fill(circle(14 + 11 * static_cast<float>(i), 39, 4.4f), i % 3 == 0   ? amber
                                                                  : i % 3 == 1 ? leaf
                                                                               : red);
    p.rim(ink, 0.7f);
}

// A number without a case, such as 11, paints nothing, yet its picture is still written.
void drawScenery(Painter& p, int picture) {
    switch (picture) {
        case 1: drawBambooGrove(p); break;
        case 2: drawHouse(p, {rgb(0xD9B98A), moss, wood, false}); break;
        case 3: drawSceneryTree(p, grass); break;
        case 4: drawWell(p); break;
        case 5: drawPine(p); break;
        case 6: drawHouse(p, {rgb(0xE6EEF2), lake, rgb(0x7F93A6), true}); break;
        case 7: drawKitePole(p); break;
        case 8: drawHaystack(p); break;
        case 9: drawHouse(p, {rgb(0xE5AE86), rgb(0x9C3F33), rgb(0x7A4336), false}); break;
        case 10: drawKiln(p); break;
        case 12: drawJars(p); break;
        case 13: drawSceneryTree(p, rgb(0xD9703A)); break;
        case 14: drawRocks(p); break;
        case 15: drawBush(p); break;
        case 16: drawFrontGrass(p); break;
        case 17: drawPots(p); break;
        case 18: drawLanternPost(p); break;
        case 19: drawShip(p); break;
        case 20: drawStall(p); break;
        default: break;
    }
}

/// What stands behind a character in the list: the land of its race, fading into the paper.
void drawHomeland(Painter& p, int race) {
    // race is the index into both tables, in the order that the branches below use: 0 gets canes,
    // 1 pointed trees and 2 jars.
    constexpr Colour skies[raceCount] = {rgb(0xBFE8D9), rgb(0xC4DEF2), rgb(0xFBD9B0)};
    constexpr Colour hills[raceCount] = {leaf, rgb(0xDCE9F2), rgb(0xD98F66)};
    // The card is 100 wide but the picture only 80, so the right corners fall outside and just the
    // left ones look round. All that follows is shaded, to stay within the card.
    p.fill(roundBox(0, 0, 100, 58, 5), down(lighter(skies[race], 0.1f), lighter(skies[race], 0.6f)));
    p.shade(circle(64, 14, 7), lighter(gold, 0.5f));
    p.shade(blob({{-10, 62}, {8, 30}, {34, 40}, {58, 26}, {90, 44}, {90, 64}}),
            lighter(darker(hills[race], 0.08f), 0.3f));
    p.shade(blob({{-10, 64}, {4, 46}, {30, 42}, {62, 50}, {90, 46}, {90, 66}}),
            down(hills[race], darker(hills[race], 0.1f)));
    for (const float x : {8.0f, 60.0f}) {
        if (race == 0)
            p.shade(limb({x, 48}, 2, {x + 2, 16}, 1.4f)
                        .add(petal({x + 1, 24}, {x + 10, 20}, 3.4f))
                        .add(petal({x + 1, 30}, {x - 7, 27}, 3.4f)),
                    grass);
        if (race == 1) p.shade(polygon({{x - 7, 48}, {x, 22}, {x + 7, 48}}), rgb(0x8DB4BF));
        if (race == 2)
            p.shade(roundBox(x - 5, 34, 10, 14, 3).add(roundBox(x - 3, 31, 6, 4, 1)), rgb(0xB5563B));
    }
    // The white goes from clear at x 44 to full at 80, the picture's right edge, and so has to
    // come last to cover the hills and plants too.
    p.shade(box(44, 0, 36, 58), across(faded(rgb(0xFFFFFF), 0), rgb(0xFFFFFF)));
}

}  // namespace

void addScenery(ResourceMaker& maker) {
    for (const Scenery& row : sceneries()) {
        // The job runs later, in ResourceMaker::run, so it takes the number by value instead of
        // holding on to row.
        maker.scaledPicture("/mapBackGround/" + std::to_string(row.picture), row.width, row.height,
                            [picture = row.picture](Painter& p) { drawScenery(p, picture); });
    }
    for (int race = 0; race < raceCount; ++race) {
        // drawHomeland counts on this size of 80 by 58 for its card and its fade.
        maker.scaledPicture("/bg/" + std::to_string(race), 80, 58,
                            [race](Painter& p) { drawHomeland(p, race); });
    }
}

}  // namespace practice
