/*
 * Draws the people of the game in parts, heads, bodies and legs, and adds every frame of each look
 * to a ResourceMaker as a small picture, with a list face and a portrait for each head. Every part
 * is drawn around a joint that its canvas gives, so that the parts can be put together in any
 * pose. Arms and legs come from tables of hand and ankle places, indexed by frame, and middleJoint
 * finds the elbow or knee between. Where limbs overlap, they are drawn on layers of their own,
 * outlined there and then pasted from back to front. addFigures is the way in and takes the looks
 * from the world's lists.
 */
#include <array>
#include <cmath>

#include "practice/art/artwork.h"
#include "practice/art/palette.h"
#include "practice/art/resource_maker.h"
#include "practice/world/looks.h"
#include "world/data/game_data_records.h"

namespace practice {

using namespace palette;

namespace {

constexpr float rimWidth = 0.6f;

/// Where the joint between two bones of one length lies; it bends to the side that `bend` says.
Point middleJoint(Point from, Point to, float bone, float bend) {
    const float dx = to.x - from.x, dy = to.y - from.y;
    // Never zero, as the sum below divides by it; hand and shoulder may fall on the same spot.
    const float length = std::max(std::hypot(dx, dy), 0.01f);
    // Half the distance and one bone are two sides of a right triangle, and this is the third.
    // Bones of 5 between (0, 0) and (8, 0) give 3, so the joint lies at (4, 3), or at (4, -3) for
    // a bend of -1. If the ends are further apart than both bones, the max() makes it 0: the joint
    // falls in the middle and the limb is stretched straight.
    const float rise = std::sqrt(std::max(bone * bone - length * length / 4, 0.0f)) * bend;
    return {(from.x + to.x) / 2 - dy / length * rise, (from.y + to.y) / 2 + dx / length * rise};
}

// ---- Heads: the middle is the origin, the face looks to the right.

void drawHairBehind(Painter& p, const HeadLook& look) {
    // Has to run before the face is drawn, so that the head covers the inner part of this hair.
    // Cuts with nothing behind the head take the default.
    const Colour hair = rgb(look.hairColour), shadow = darker(hair, 0.14f);
    switch (look.hair) {
        case Hair::long_:
            p.fill(blob({{-9, -4}, {-3, -9}, {4, -6}, {3, 6}, {-2, 11}, {-10, 10.5f}}), down(hair, shadow));
            break;
        case Hair::tail:
            p.fill(blob({{-6, -5}, {-11.5f, -3}, {-12, 6}, {-9, 10}, {-7, 2}}), down(hair, shadow));
            break;
        case Hair::bun: p.fill(circle(-7.5f, -7, 3.8f), down(hair, shadow)); break;
        case Hair::hood:
            p.fill(blob({{-9.5f, 2}, {-8, -8}, {2, -11.5f}, {9, -5}, {8, 4}, {0, 10}, {-8, 9}}),
                   down(hair, shadow));
            break;
        default: break;
    }
}

// The plain cut that several styles share or build upon. Its lower edge is drawn up in front to
// leave the face free.
Shape hairCap() {
    return blob({{-9, 2.5f},
                 {-9.2f, -4},
                 {-4, -10},
                 {3, -10.4f},
                 {8.6f, -5},
                 {8.2f, -1.5f},
                 {4, -3.6f},
                 {-1, -2.6f},
                 {-4.4f, 0},
                 {-6, 4}});
}

// The front part of the hair, drawn over the face. Cuts that have no case of their own get the
// plain cap.
void drawHair(Painter& p, const HeadLook& look) {
    const Colour hair = rgb(look.hairColour);
    const Fill fill = down(lighter(hair, 0.18f), darker(hair, 0.08f));
    const Fill dark = darker(hair, 0.2f);
    switch (look.hair) {
        case Hair::bald: p.fill(ellipse(-8, 2, 1.6f, 3), fill); break;
        case Hair::beard:
            p.fill(blob({{-8.5f, 1}, {-8, -5}, {-3, -9}, {2, -9}, {-4, -5}, {-6, 2}}), fill);
            p.fill(blob({{-4, 5}, {1, 6.4f}, {7.5f, 4}, {7, 9}, {3, 12}, {-2, 10}}), fill);
            p.fill(line({{3, 5.6f}, {6.4f, 5.2f}}, 1), dark);
            break;
        case Hair::cap:
            p.fill(hairCap(), dark);
            p.fill(blob({{-9.5f, -3}, {-7, -9.5f}, {1, -11.5f}, {7.6f, -8}, {9, -3.4f}, {0, -4.4f}}),
                   down(coral, red));
            p.fill(roundBox(3, -5, 9, 2.2f, 1.1f), darker(red, 0.15f));
            break;
        case Hair::hood: p.fill(ring(1, 0.6f, 10.4f, 2.4f), fill); break;
        case Hair::leaves:
            p.fill(hairCap(), fill);
            for (const Point tip :
                 {Point{-11, -7}, Point{-7.4f, -11.6f}, Point{-1, -12.6f}, Point{5.4f, -11.6f}}) {
                // Root and tip lie on one line through the middle of the head, so each leaf points
                // straight outwards: the tip (-11, -7) has its root at (-4.95, -3.15). The vein
                // below stops at 0.86 of the way, short of the tip.
                const Point root{tip.x * 0.45f, tip.y * 0.45f};
                p.fill(petal(root, tip, 5), fill);
                p.fill(limb(root, 0.7f, {tip.x * 0.86f, tip.y * 0.86f}, 0.3f), faded(white, 0.4f));
            }
            break;
        case Hair::crest:
            p.fill(hairCap(), dark);
            p.fill(blob({{-8, -3},
                         {-9, -9},
                         {-5, -8},
                         {-4, -12},
                         {0, -9},
                         {3, -12.4f},
                         {5, -7.6f},
                         {7.6f, -8},
                         {6, -3.4f},
                         {0, -5}}),
                   fill);
            break;
        case Hair::swept:  // blown back by the wind
            p.fill(petal({2, -2}, {-12.6f, -0.6f}, 9)
                       .add(petal({4, -4}, {-12.4f, -6}, 9))
                       .add(petal({7, -4.6f}, {-8.6f, -11.4f}, 9)),
                   dark);
            p.fill(
                blob({{-8, 1}, {-9.4f, -4}, {-4, -10}, {3, -10.6f}, {9, -6}, {8, -3}, {2, -4.4f}, {-3, -2}}),
                fill);
            break;
        case Hair::curls:
            for (const Point at :
                 {Point{-8, 0}, Point{-7.4f, -5}, Point{-3.4f, -8.4f}, Point{1.6f, -8.8f}, Point{6, -6}})
                p.fill(circle(at.x, at.y, 3.5f), fill);
            p.fill(ellipse(-1, -5, 7, 3.6f), fill);
            break;
        default: p.fill(hairCap(), fill); break;
    }
    // The four cuts that end in the default above, where the bare cap shows; they get a streak of
    // light. A new cut that uses the plain cap has to be named here to get it too.
    if (look.hair == Hair::short_ || look.hair == Hair::tail || look.hair == Hair::bun ||
        look.hair == Hair::long_) {
        p.shade(curve({{-5, -7}, {0, -8.6f}, {5, -6.6f}}, 1), faded(white, 0.28f));
    }
    if (look.hair == Hair::tail) p.fill(roundBox(-9.6f, -5.6f, 3.4f, 2.6f, 1), coral);
}

// Race 0 has a leaf, 1 a pointed ear and 2 a pair of horns. Any other number, such as one below
// zero, gets no mark.
void drawRaceMark(Painter& p, const HeadLook& look) {
    const Colour skinColour = rgb(look.skin);
    if (look.race == 1)
        p.fill(polygon({{-5.6f, 0}, {-11.4f, -3.4f}, {-7, 4.6f}}), skinColour);  // pointed ear
    if (look.race == 2) {
        p.fill(limb({-3, -7.6f}, 3, {-5.4f, -12.2f}, 0.8f), honey);
        p.fill(limb({4.4f, -7.6f}, 3, {6.6f, -12.2f}, 0.8f), honey);
    }
    if (look.race == 0) p.fill(petal({3, -8.6f}, {9.4f, -11.6f}, 3.6f), leaf);
}

void drawFace(Painter& p, const HeadLook& look, int frame) {
    const Colour skinColour = rgb(look.skin), eye = rgb(look.eyes);
    p.shade(ellipse(-1.4f, 5, 2, 1.2f), faded(coral, 0.3f));
    p.shade(ellipse(7.2f, 4.8f, 1.4f, 1.1f), faded(coral, 0.3f));
    // Both eyes lie right of the middle, because the face looks that way.
    for (const float x : {1.2f, 5.8f}) {
        // Frame 2 shuts the eyes and, further down, frame 1 opens the mouth; any other frame is
        // the calm face.
        if (frame == 2) {
            p.fill(line({{x - 1, 1.8f}, {x + 1, 2.4f}}, 1), ink);
            continue;
        }
        p.fill(ellipse(x, 2, 1.35f, 2.1f), ink);
        p.fill(ellipse(x, 2.7f, 0.9f, 1.1f), eye);
        p.fill(circle(x + 0.35f, 1.1f, 0.5f), white);
    }
    if (frame == 1)
        p.fill(ellipse(4, 6, 1.2f, 0.9f), darker(coral, 0.35f));
    else
        p.fill(curve({{2.6f, 5.7f}, {3.8f, 6.2f}, {5, 5.7f}}, 0.6f), darker(skinColour, 0.5f));
}

/// Around the origin.
void drawHeadShapes(Painter& p, const HeadLook& look, int frame) {
    const Colour skinColour = rgb(look.skin);
    drawHairBehind(p, look);
    p.fill(ellipse(-6.4f, 2.6f, 2, 2.4f), darker(skinColour, 0.08f));
    p.fill(blob({{-7.6f, 0}, {-4, -7}, {3, -7.6f}, {8.2f, -3}, {8.4f, 3}, {5, 8}, {0, 8.8f}, {-5.6f, 6}}),
           down(lighter(skinColour, 0.12f), darker(skinColour, 0.05f)));
    drawFace(p, look, frame);
    // The ear belongs beneath the hair, while leaf and horns sit on top of it. That is why the
    // same call stands before and after drawHair, with opposite conditions, and runs just once.
    if (look.race == 1) drawRaceMark(p, look);
    drawHair(p, look);
    if (look.race != 1) drawRaceMark(p, look);
    // Outlines the finished head as a whole, so it has to come after the last shape.
    p.rim(ink, rimWidth);
}

void drawHead(Painter& p, const HeadLook& look, int frame) {
    const PartCanvas canvas = headCanvas(frame);
    p.moveOrigin(canvas.jointX, canvas.jointY);
    drawHeadShapes(p, look, frame);
}

/// As large as a row of a list.
void drawSmallFace(Painter& p, const HeadLook& look) {
    // One unit below the middle, as the hair reaches further up than the chin reaches down.
    p.moveOrigin(faceSide / 2.0f, faceSide / 2.0f + 1);
    p.setSize(0.85f);
    drawHeadShapes(p, look, 0);
}

/// Head and shoulders, larger.
void drawPortrait(Painter& p, const HeadLook& look) {
    constexpr Colour shirts[] = {grass, lake, red};
    // A race below zero has no shirt of its own and wears oak. The list has three entries, so a
    // race above 2 would read past its end.
    const Colour shirt = look.race < 0 ? oak : shirts[look.race];
    p.moveOrigin(portraitCanvas.jointX, portraitCanvas.jointY);
    p.setSize(1.7f);
    // Drawn before the head, which then covers the neck. The scale is already set, so shoulders
    // and head grow alike.
    p.fill(blob({{-9, 14}, {-7.6f, 9.4f}, {0, 7}, {7.6f, 9.4f}, {9, 14}}), down(lighter(shirt, 0.1f), shirt));
    drawHeadShapes(p, look, 0);
}

// ---- Bodies: the hip is the origin.

struct Arms {
    float lean;         ///< how far the shoulders stand before the hip
    Point front, back;  ///< hands
};
// One row for each body frame, in the order of the frame numbers; hands are measured from the hip.
// drawBody looks up its frame without a check, so partFrameCounts[1] must not be more than 17.
constexpr std::array<Arms, 17> armPoses{{
    {-2, {6, -7}, {4.4f, -10}},        // hurt
    {0, {-2.6f, 1.4f}, {4.6f, 0.4f}},  // standing
    {2, {-5, -3}, {6.4f, -5}},
    {1.6f, {-4, -2}, {5.4f, -3}},
    {1.4f, {1.4f, -1}, {0, -1}},  // running
    {2, {6.4f, -5}, {-4.6f, -3}},
    {1.6f, {5.4f, -3}, {-3.6f, -2}},
    {3, {-6, -3}, {-4, -5.4f}},        // flying, gathering strength
    {0, {-11.4f, -15}, {11.4f, -15}},  // both arms up
    {1, {12, -15}, {-4, -3}},          // one arm up
    {2, {11, -8.6f}, {-3, -5}},
    {2, {0.6f, -4.4f}, {11, -8.6f}},      // punches
    {-2, {-6, -8}, {4, -10}},             // kicking
    {3, {9.4f, -3.4f}, {-4, -7}},         // low hook
    {-1, {-5, -4}, {-2.4f, -5}},          // drawing back
    {2.4f, {11, -9.4f}, {10.4f, -6.4f}},  // thrusting both hands
    {4, {-7, -6}, {-5.6f, -3}},           // dashing
}};

/// A part's empty picture, to be drawn around its joint.
Painter layerOf(const PartCanvas& canvas, float scale) {
    // The layer has the same canvas, joint and scale as the picture it is pasted on, so the two
    // match at (0, 0). The scale is cut to a whole number here.
    Painter layer(canvas.width, canvas.height, static_cast<int>(scale));
    layer.moveOrigin(canvas.jointX, canvas.jointY);
    return layer;
}

void drawArm(Painter& p, const OutfitLook& look, Point shoulder, Point hand, float shade) {
    const Colour sleeve = darker(rgb(look.cloth), shade), skinColour = darker(rgb(look.skin), shade * 0.6f);
    // A hand ahead of the shoulder bends the arm one way, a hand behind it the other, and in both
    // cases the elbow sinks below the line between them. A hand less than one unit behind still
    // counts as ahead.
    const Point elbow = middleJoint(shoulder, hand, 5.4f, hand.x + 1 >= shoulder.x ? 1.0f : -1.0f);
    const bool isLong = look.cut == Cut::robe || look.cut == Cut::jacket;
    // The lower arm goes first, so that the end of the sleeve lies over it. Only robes and jackets
    // have cloth down to the hand.
    p.fill(limb(elbow, 3.1f, hand, 2.8f), isLong ? sleeve : skinColour);
    p.fill(limb(shoulder, 4.4f, elbow, isLong ? 4 : 3.6f), sleeve);
    if (look.cut == Cut::armour)
        p.fill(circle(shoulder.x, shoulder.y + 0.4f, 3), darker(rgb(look.trim), shade));
    p.fill(circle(hand.x, hand.y, 2.1f), skinColour);
}

void drawTorso(Painter& p, const OutfitLook& look, Point shoulder) {
    const Colour cloth = rgb(look.cloth), trim = rgb(look.trim);
    const Fill fill = down(lighter(cloth, 0.1f), darker(cloth, 0.1f));
    const float hem = look.cut == Cut::robe ? 5.0f : 1.4f, flare = look.cut == Cut::robe ? 5.8f : 4.6f;
    // The upper points follow the shoulder while the waist and hem stay around the hip, so a lean
    // slants the torso without moving the feet of the figure. A robe hangs lower, to 5, and is
    // wider at the hem.
    p.fill(blob({{shoulder.x - 4.4f, shoulder.y},
                 {shoulder.x, shoulder.y - 2},
                 {shoulder.x + 4.4f, shoulder.y},
                 {4.4f, -2.4f},
                 {flare, hem},
                 {0, hem + 1},
                 {-flare, hem},
                 {-4.4f, -2.4f}}),
           fill);
    // Seven tenths of the way from hip to shoulder and one unit forward: a lean of 2 gives (2.4,
    // -5.6). Collar and buttons hang on this point, so they lean along.
    const Point chest{shoulder.x * 0.7f + 1, shoulder.y * 0.7f};
    switch (look.cut) {
        case Cut::vest:
        case Cut::robe:
            p.shade(
                line({{shoulder.x - 1.4f, shoulder.y - 2}, chest, {shoulder.x + 3.6f, shoulder.y - 2}}, 1.3f),
                trim);
            if (look.cut == Cut::robe) p.shade(line({chest, {1.4f, hem + 1}}, 1), trim);
            break;
        case Cut::jacket:
            p.shade(line({{shoulder.x + 1.4f, shoulder.y - 2}, {1.6f, 2}}, 1.2f), trim);
            for (int i = 0; i < 2; ++i)
                p.shade(circle(chest.x + 2, chest.y + 1.6f + 2.6f * static_cast<float>(i), 0.6f), trim);
            break;
        case Cut::apron: p.shade(roundBox(-1.4f, shoulder.y + 2, 6.4f, 12, 1.4f), trim); break;
        case Cut::armour:
            p.shade(blob({{shoulder.x - 2, shoulder.y - 1},
                          {shoulder.x + 4.6f, shoulder.y},
                          {4, -3.6f},
                          {-1, -3}}),
                    trim);
            p.shade(line({{shoulder.x + 1.4f, shoulder.y}, {1.4f, -3.6f}}, 0.7f), darker(trim, 0.25f));
            break;
    }
    // Comes after the trimmings, so the belt crosses aprons and robes.
    p.shade(line({{-5, -1.4f}, {5, -1.4f}}, 1.7f), darker(rgb(look.trousers), 0.1f));  // belt
    p.shade(box(0.6f, -2.3f, 2, 1.9f), gold);
}

void drawBody(Painter& p, const OutfitLook& look, int frame) {
    const Arms& arms = armPoses[static_cast<std::size_t>(frame)];
    const PartCanvas canvas = bodyCanvas(frame);
    p.moveOrigin(canvas.jointX, canvas.jointY);
    // Only the lean changes; the shoulders stay 8 units above the hip. The two arms start a little
    // behind and ahead of this point.
    const Point shoulder{arms.lean, -8};
    drawArm(p, look, {shoulder.x + 2, shoulder.y + 0.6f}, arms.back, 0.16f);
    p.rim(ink, rimWidth);
    // Torso and near arm each get a layer, so that the rim runs around each one alone. Drawn
    // straight onto p, they would share one outline and the arm would not stand out from the
    // chest.
    Painter near = layerOf(canvas, p.scale);
    drawTorso(near, look, shoulder);
    near.rim(ink, rimWidth);
    Painter arm = layerOf(canvas, p.scale);
    drawArm(arm, look, {shoulder.x - 2.4f, shoulder.y + 1}, arms.front, 0);
    arm.rim(ink, rimWidth);
    // The layers already hold their shapes at the joint. Pasted without this reset they would be
    // shifted by it a second time.
    p.moveOrigin(0, 0);
    p.paste(near, 0, 0);
    p.paste(arm, 0, 0);
}

// ---- Legs: the hip is the origin.

struct Feet {
    Point front, back;  ///< ankles
};
// One row for each leg frame, in frame order, with the ankles measured from the hip. As with the
// arms, the lookup is not checked, so partFrameCounts[2] must not be more than 14.
constexpr std::array<Feet, 14> footPoses{{
    {{-8.4f, 4}, {-9, 0.6f}},       // flying
    {{2.6f, 7.4f}, {-2.8f, 7.4f}},  // standing
    {{5.6f, 6.2f}, {-6, 4.4f}},
    {{3, 7.4f}, {-5.6f, 3}},
    {{-0.6f, 8.2f}, {1, 5}},  // running
    {{-6, 4.4f}, {5.6f, 6.2f}},
    {{-5.4f, 3}, {2.4f, 7.4f}},
    {{3.4f, 5}, {-2.6f, 7}},  // jumping
    {{4, 5.4f}, {-5, 6}},     // fighting in the air
    {{6, 6.4f}, {-6, 6.4f}},  // standing firm
    {{9.4f, -2.6f}, {-3, 6}},
    {{9, -5}, {-4, 5}},           // kicking
    {{2, 6}, {-3, 8.4f}},         // rising
    {{-8.6f, 3.4f}, {-5.4f, 6}},  // dashing
}};

void drawLeg(Painter& p, const OutfitLook& look, Point hip, Point ankle, float shade) {
    const Colour cloth = darker(rgb(look.trousers), shade), shoe = darker(rgb(look.shoes), shade);
    // A bend of -1 puts the knee forward, to the right, when the foot is below the hip. Standing,
    // the near leg runs from (-1.4, 0) to (2.6, 7.4) and its knee comes out near (2.2, 2.8).
    const Point knee = middleJoint(hip, ankle, 4.6f, -1);
    p.fill(limb(knee, 4.2f, ankle, 3.6f), cloth);
    p.fill(limb(hip, 5, knee, 4.4f), cloth);
    // Reaches 2 units behind the ankle and 3.4 ahead, so the toes point to the right.
    p.fill(roundBox(ankle.x - 2, ankle.y - 1, 5.4f, 2.7f, 1.3f), shoe);
}

void drawLegs(Painter& p, const OutfitLook& look, int frame) {
    const Feet& feet = footPoses[static_cast<std::size_t>(frame)];
    const PartCanvas canvas = legCanvas(frame);
    p.moveOrigin(canvas.jointX, canvas.jointY);
    // The far leg is darker and drawn first; the near one is pasted over it from its own layer, as
    // in drawBody.
    drawLeg(p, look, {1.4f, 0}, feet.back, 0.2f);
    p.rim(ink, rimWidth);
    Painter near = layerOf(canvas, p.scale);
    drawLeg(near, look, {-1.4f, 0}, feet.front, 0);
    near.rim(ink, rimWidth);
    p.moveOrigin(0, 0);
    p.paste(near, 0, 0);
}

// Adds the frames of one part under numbers that run on from firstPicture. Heads, bodies and legs
// differ only in the canvas and drawing functions they pass. `look` is a reference, but the lambda
// copies what it refers to, so it does not depend on the caller's list, which is gone once
// addFigures returns.
template <typename Look>
void addFrames(ResourceMaker& maker, const Look& look, PartCanvas (*canvasOf)(int frame), int firstPicture,
               int frames, void (*draw)(Painter&, const Look&, int)) {
    for (int frame = 0; frame < frames; ++frame) {
        const PartCanvas canvas = canvasOf(frame);
        maker.smallPicture(firstPicture + frame, canvas.width, canvas.height,
                           [=](Painter& p) { draw(p, look, frame); });
    }
}

}  // namespace

void addFigures(ResourceMaker& maker) {
    const std::vector<HeadLook> heads = headLooks();
    // The place in the list is the number of the head, which also sets its face and portrait.
    // Moving a look to another place therefore changes the numbers of all three.
    for (std::size_t i = 0; i < heads.size(); ++i) {
        addFrames(maker, heads[i], headCanvas, headPicture(static_cast<int>(i), 0), partFrameCounts[0],
                  drawHead);
        maker.smallPicture(pictures::faces + static_cast<int>(i), faceSide, faceSide,
                           [look = heads[i]](Painter& p) { drawSmallFace(p, look); });
        maker.smallPicture(pictures::portraits + static_cast<int>(i), portraitCanvas.width,
                           portraitCanvas.height, [look = heads[i]](Painter& p) { drawPortrait(p, look); });
    }
    const std::vector<OutfitLook> outfits = outfitLooks();
    for (std::size_t i = 0; i < outfits.size(); ++i) {
        // Bodies and legs of one outfit share this number, so the two can be matched.
        const int place = static_cast<int>(i);
        addFrames(maker, outfits[i], bodyCanvas, bodyPicture(place, 0), partFrameCounts[1], drawBody);
        addFrames(maker, outfits[i], legCanvas, legPicture(place, 0), partFrameCounts[2], drawLegs);
    }
}

}  // namespace practice
