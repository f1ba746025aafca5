/*
 * Paints the effects and other moving pictures out of plain shapes and hands them to a
 * ResourceMaker as small pictures, strips and animation files. At the heart is EffectMoment, which
 * paints one style in one colour at one moment from 0 to 1 around the origin. The strips, most of
 * the great skills and the animations turn a frame number into such a moment, set origin and size,
 * and call its draw(). Darts, beams, banners, sparks, the whale, the bags and the moths have
 * painters of their own. The painting lambdas given to the maker hold copies of what they need, so
 * they do not lean on the loops that made them. addEffects, at the end, is the one way in from
 * outside and calls all the rest.
 */
#include <cmath>
#include <numbers>
#include <set>
#include <string>

#include "practice/art/artwork.h"
#include "practice/art/palette.h"
#include "practice/art/resource_maker.h"
#include "practice/art/scatter.h"
#include "practice/art/sheet.h"
#include "practice/world/looks.h"
#include "practice/world/tables.h"

namespace practice {

using namespace palette;

namespace {

// Held as a float, so that the sines and cosines below take their float forms and nothing widens
// to double.
constexpr float pi = std::numbers::pi_v<float>;

// `turn` counts whole turns, not degrees or radians: 0 lies to the right, 0.25 gives (0, radiusY),
// which is below the middle since y grows downwards. Values over 1 simply go round again, so
// callers may add t without wrapping it.
Point around(float turn, float radiusX, float radiusY) {
    return {radiusX * std::cos(turn * 2 * pi), radiusY * std::sin(turn * 2 * pi)};
}

/// One moment of an effect around the origin, some forty units wide; `t` runs from 0 to 1.
struct EffectMoment {
    // Keeps the painter by reference, so a moment must not outlive it; the callers here build one
    // and draw it in the same statement.
    EffectMoment(Painter& painter, EffectStyle shownStyle, Colour shownColour, float moment)
        : p(painter), style(shownStyle), colour(shownColour), t(moment) {}

    void draw() const;
    void drawPuff() const;
    void drawHit() const;
    void drawSparkle() const;
    void drawDust() const;
    void drawDizzy() const;
    void drawRing() const;
    void drawSlash() const;
    void drawFlame() const;
    void drawLeaves() const;
    void drawSwirl() const;
    void drawBubbles() const;
    void drawBolt() const;
    void drawRocks() const;
    void drawPetals() const;
    void drawMark() const;
    void drawPea() const;
    void drawVanish() const;
    void drawCrosses() const;

    /// Seven things side by side, but not in a row.
    float across(int i) const {
        // i * 3 % 7 sends 0..6 to 0, 3, 6, 2, 5, 1, 4, so each of the seven slots is taken once
        // while neighbours in i stand apart. The scatter then shifts a thing within its slot: with
        // chance.at(1) at 0.5, i = 1 lands at -15 + 30 * 3.5 / 7 = 0. An i of 7 or more would
        // share a slot with an earlier one.
        return -15 + 30 * (static_cast<float>(i * 3 % 7) + 0.2f + 0.6f * chance.at(i)) / 7;
    }
    // Gives each of seven things its own start, a multiple of 1/7, and wraps at 1: i = 3 starts at
    // 6/7, so at t = 0.5 it has passed the end and stands at about 0.36. At t = 1 everything is
    // back where it was at t = 0, which lets the styles built on this run in a loop.
    float phaseOf(int i) const { return std::fmod(t + static_cast<float>(i * 2 % 7) / 7, 1.0f); }

    Painter& p;
    EffectStyle style;
    Colour colour;
    float t;
    // This and the two fields below are worked out from t, colour and style. Members are set up in
    // the order they are declared, so those three have to stay above them.
    float left = 1 - t;
    Colour bright = lighter(colour, 0.6f);
    // The seed comes from the style alone, not from the moment or the colour, so the frames of one
    // effect share their scatter.
    Scatter chance{static_cast<int>(style) + 3};
};

// Seven circles move out from 4 to 15 units sideways and to 13 up and down, while they shrink from
// 7 to 2.4. The opacity falls from 0.9 to 0.3 only, so the last frame still shows something.
void EffectMoment::drawPuff() const {
    for (int i = 0; i < 7; ++i) {
        const Point at = around(static_cast<float>(i) / 7, 4 + 11 * t, 4 + 9 * t);
        p.fill(circle(at.x, at.y, 7 - 4.6f * t), faded(i % 2 ? bright : colour, 0.3f + 0.6f * left));
    }
}

// The pale core goes over the large star and the ring over both. At t = 1 the core and the ring
// have faded to nothing and only the star is left, at a quarter of its strength.
void EffectMoment::drawHit() const {
    p.fill(star(0, 0, 8, 6 + 11 * t, 3 + 3 * t, 20 * t), faded(colour, 0.25f + 0.7f * left));
    p.fill(star(0, 0, 6, 4 + 6 * t, 2.4f, 30), faded(white, 0.9f * left));
    p.fill(ring(0, 0, 5 + 13 * t, 1.4f), faded(bright, left));
}

void EffectMoment::drawSparkle() const {
    for (int i = 0; i < 7; ++i) {
        const float phase = phaseOf(i);
        // The sine makes a star smallest at both ends of its way, just where phaseOf wraps and it
        // jumps from the top back to the bottom, so the jump hardly shows. The small amounts added
        // below keep the star from having no size at all there.
        const float size = 4.6f * std::sin(phase * pi);
        p.fill(star(across(i), 14 - 28 * phase, 4, size + 0.4f, size * 0.3f + 0.1f), i % 3 ? bright : colour);
    }
}

void EffectMoment::drawDust() const {
    for (int i = 0; i < 6; ++i) {
        // Runs from -2.5 to 2.5, so the six puffs lie evenly on both sides of the middle. The
        // outer ones go from 6 to 14.5 units away.
        const float way = static_cast<float>(i) - 2.5f;
        p.fill(ellipse(way * (2.4f + 3.4f * t), -2 - 4 * t * chance.at(i), 4 + 2 * t, 2.6f),
               faded(bright, 0.7f * left + 0.1f));
    }
}

// Three stars, a third of a turn apart, go once round a flat ellipse during a play, so their
// places at t = 1 are those at t = 0. The ones in the lower half count as nearer and are brighter.
void EffectMoment::drawDizzy() const {
    for (int i = 0; i < 3; ++i) {
        const Point at = around(t + static_cast<float>(i) / 3, 11, 3.4f);
        p.fill(star(at.x, at.y, 5, 3.6f, 1.6f, 60 * t), at.y > 0 ? bright : darker(colour, 0.1f));
    }
    p.rim(faded(ink, 0.8f), 0.5f);
}

// The inner ellipse is cut out of the outer one, which leaves a band. Sideways both shrink by 9 *
// t, so the band stays 2.6 wide there; at t = 1 the hole is still 4.4 by 1.2, so the cut keeps a
// true size over the whole range.
void EffectMoment::drawRing() const {
    p.fill(ellipse(0, 0, 16 - 9 * t, 6 - 3.4f * t).cut(ellipse(0, 0, 13.4f - 9 * t, 4.2f - 3 * t)),
           faded(colour, 0.95f));
    p.fill(ellipse(0, 0, 7 - 4 * t, 2.6f - 1.4f * t), faded(bright, 0.5f));
}

void EffectMoment::drawSlash() const {
    // The start of the arc moves on while its length shrinks by the same amount, so the far end
    // stands still at 10 degrees: -110 + 120 at t = 0, and -50 + 60 at t = 1. The stroke thus
    // seems to be wiped away from its tail. Changing one of the two 60s alone would let the tip
    // drift.
    const float from = -110 + 60 * t;
    p.fill(arc(-6, 0, 15, from, from + 60 + 60 * left, 5 * left + 1), faded(colour, 0.85f));
    p.fill(arc(-6, 0, 15.6f, from + 12, from + 52 + 56 * left, 2 * left + 0.6f), faded(white, 0.9f));
}

void EffectMoment::drawFlame() const {
    // The tall middle flame comes last so that it lies over the two at the sides.
    for (const float way : {-7.0f, 7.0f, 0.0f}) {
        // `way` shifts the beat by 0.35 of a turn to either side, so the three flames do not
        // flicker together. The heights swing by 3 around 27 and 17; at rest the middle tip is at
        // 15 - 27 = -12. A whole beat fits into one play, so it loops.
        const float beat = std::sin((t + way * 0.05f) * 2 * pi),
                    height = (way == 0 ? 27.0f : 17.0f) + 3 * beat;
        p.fill(blob({{way - 6, 13},
                     {way - 5, 15 - height * 0.5f},
                     {way + 2 * beat, 15 - height},
                     {way + 5, 15 - height * 0.45f},
                     {way + 6, 13},
                     {way, 16}}),
               down(faded(colour, 0.6f), faded(bright, 0.4f)));  // somebody may stand in it
    }
    p.fill(ellipse(0, 11, 4, 5), faded(white, 0.3f));
}

void EffectMoment::drawLeaves() const {
    for (int i = 0; i < 8; ++i) {
        const float turn = static_cast<float>(i) / 8 + 0.3f * t;
        // Root and tip both move out by 8 * t, so a leaf flies without growing. The tip is 0.08 of
        // a turn ahead of the root, which sets the leaf aslant instead of pointing straight out.
        const Point root = around(turn, 3 + 8 * t, 3 + 8 * t),
                    tip = around(turn + 0.08f, 9 + 8 * t, 9 + 8 * t);
        p.fill(petal(root, tip, 4.4f), faded(i % 2 ? colour : bright, 0.35f + 0.65f * left));
    }
}

void EffectMoment::drawSwirl() const {
    // Each arm is a curve through six points, every one 0.07 of a turn further and further out
    // than the last, from 3 by 2 units to 17 by 13.5. The whole figure turns once as t goes from 0
    // to 1, so the first and last moments agree.
    for (int arm = 0; arm < 3; ++arm) {
        std::vector<Point> points;
        for (int i = 0; i < 6; ++i)
            points.push_back(around(t + static_cast<float>(arm) / 3 + 0.07f * static_cast<float>(i),
                                    3 + 2.8f * static_cast<float>(i), 2 + 2.3f * static_cast<float>(i)));
        p.fill(curve(points, 2.4f), faded(arm ? colour : bright, 0.85f));
    }
}

void EffectMoment::drawBubbles() const {
    for (int i = 0; i < 7; ++i) {
        // The size reads the scatter nine places on, so that it is not tied to the sideways place,
        // which across() takes from chance.at(i).
        const float phase = phaseOf(i), size = 2 + 2.6f * chance.at(i + 9);
        const Point at{across(i), 14 - 28 * phase};
        p.fill(circle(at.x, at.y, size), faded(colour, 0.45f));
        p.fill(ring(at.x, at.y, size, 0.7f), bright);
        p.fill(circle(at.x - size * 0.3f, at.y - size * 0.3f, size * 0.24f), white);
    }
}

void EffectMoment::drawBolt() const {
    std::vector<Point> points;
    // Six corners jump from side to side and run from y = -16 down to 15, where the glow lies. The
    // scatter index grows by 7 whenever t passes another sixth: at t = 0.5 it is i + 21. As i
    // stays below 7, no two steps share an index, and the bolt leaps to a new path instead of
    // sliding.
    for (int i = 0; i < 6; ++i)
        points.push_back({(i % 2 ? 4.0f : -4.0f) + 3 * chance.at(i + static_cast<int>(t * 6) * 7),
                          -16 + 6.2f * static_cast<float>(i)});
    p.fill(line(points, 3.6f * left + 1), faded(colour, 0.8f));
    p.fill(line(points, 1.4f), white);
    p.fill(ellipse(0, 15, 5 + 9 * t, 2.6f), faded(bright, left));
}

void EffectMoment::drawRocks() const {
    for (int i = 0; i < 6; ++i) {
        // A throw: a steady rise that differs for each rock, less a fall that grows with t
        // squared. With chance.at(i) at 0.5 a rock starts at y = 12, is at 4 when t = 0.5, is
        // highest near t = 0.65 and has come down to 6 at the end. Meanwhile `way` drives the
        // outer rocks from 5 to 15 units aside.
        const float way = static_cast<float>(i) - 2.5f, x = way * (2 + 4 * t),
                    y = 12 - 26 * t * (0.5f + chance.at(i)) + 20 * t * t;
        p.fill(star(x, y, 5, 3.2f, 2.8f, 90 * t + 40 * way), down(bright, darker(colour, 0.2f)));
    }
    p.rim(faded(ink, 0.6f), 0.5f);
}

void EffectMoment::drawPetals() const {
    for (int i = 0; i < 7; ++i) {
        const float phase = phaseOf(i);
        const Point at{across(i) + 3 * std::sin(phase * 6), -16 + 32 * phase};
        // Turned around its own place. Around the origin the turn would swing the petal through
        // the whole picture.
        p.fill(petal({at.x - 2.6f, at.y}, {at.x + 2.6f, at.y + 1.6f}, 3.4f).turned(200 * phase, at),
               i % 2 ? colour : bright);
    }
}

// Serves both marks and looks at `style` again to tell them apart. The bob y goes into the stroke
// and the dot alike, so the mark moves as one piece; it is highest, at -1.6, when t = 0.25 and
// back at 0 when t = 1.
void EffectMoment::drawMark() const {
    const float y = -1.6f * std::sin(t * 2 * pi);
    if (style == EffectStyle::question)
        p.fill(curve({{-4.6f, -5 + y},
                      {-2, -9.6f + y},
                      {3.4f, -8.6f + y},
                      {3, -3.6f + y},
                      {0, 0.4f + y},
                      {0, 2.4f + y}},
                     3.2f),
               down(bright, colour));
    else
        p.fill(limb({0, -9 + y}, 4.6f, {0, 1 + y}, 2.6f), down(bright, colour));
    p.fill(circle(0, 7 + y, 2.1f), colour);
    p.rim(ink, 0.9f);
}

void EffectMoment::drawPea() const {
    // Falls from -4 to 8, faster and faster because of t squared, and shrinks from 4.4 to 1, while
    // the five sparks below spread from 3 to 12 units.
    p.fill(circle(0, 12 * t * t - 4, 3.4f * left + 1), down(bright, colour));
    for (int i = 0; i < 5; ++i) {
        const Point at = around(static_cast<float>(i) / 5, 3 + 9 * t, 3 + 9 * t);
        p.fill(star(at.x, at.y, 4, 2.6f * left + 0.3f, 0.8f * left + 0.1f), bright);
    }
}

void EffectMoment::drawVanish() const {
    for (int i = 0; i < 5; ++i) {
        // The columns stand on y = 18 and are tallest in the middle: 30 units at x = 0 but 15 at x
        // = 5, before the factor. That factor is about 0.75 at t = 0, full at t = 0.3 and 0.4 from
        // t = 0.8 on. The min() holds the sine at its zero from there; without it the sine would
        // go negative and the columns would sink further.
        const float x = -10 + 5 * static_cast<float>(i),
                    height = (30 - 3 * std::abs(x)) * (0.4f + 0.6f * std::sin(pi * std::min(t + 0.2f, 1.0f)));
        p.fill(roundBox(x - 1.6f * left - 0.3f, 18 - height, 3.2f * left + 0.6f, height, 1.4f),
               down(faded(bright, 0.1f), faded(i % 2 ? colour : white, 0.9f)));
    }
    p.fill(ellipse(0, 17, 13 - 5 * t, 2.6f), faded(bright, 0.8f * left + 0.1f));
}

void EffectMoment::drawCrosses() const {
    for (int i = 0; i < 5; ++i) {
        const float phase = phaseOf(i), size = 0.5f + 0.5f * std::sin(phase * pi);
        const Point at{across(i), 14 - 28 * phase};
        // The cross is built and scaled around the origin and moved only then. Moved first, its
        // distance from the middle would be scaled along with it. Its size swells from half to
        // full and back on the way up.
        p.fill(roundBox(-1.3f, -3.6f, 2.6f, 7.2f, 1.2f)
                   .add(roundBox(-3.6f, -1.3f, 7.2f, 2.6f, 1.2f))
                   .scaled(size, size)
                   .moved(at.x, at.y),
               i % 2 ? colour : bright);
    }
}

// Sends the style to its painter. There is no default: a style without a case here paints nothing,
// so a new one needs its line.
void EffectMoment::draw() const {
    switch (style) {
        case EffectStyle::puff: return drawPuff();
        case EffectStyle::hit: return drawHit();
        case EffectStyle::sparkle: return drawSparkle();
        case EffectStyle::dust: return drawDust();
        case EffectStyle::dizzy: return drawDizzy();
        case EffectStyle::ring: return drawRing();
        case EffectStyle::slash: return drawSlash();
        case EffectStyle::flame: return drawFlame();
        case EffectStyle::leaves: return drawLeaves();
        case EffectStyle::swirl: return drawSwirl();
        case EffectStyle::bubbles: return drawBubbles();
        case EffectStyle::bolt: return drawBolt();
        case EffectStyle::rocks: return drawRocks();
        case EffectStyle::petals: return drawPetals();
        case EffectStyle::question: return drawMark();
        case EffectStyle::exclamation: return drawMark();
        case EffectStyle::pea: return drawPea();
        case EffectStyle::vanish: return drawVanish();
        case EffectStyle::crosses: return drawCrosses();
    }
}

// The side of the square that an EffectMoment is drawn for. Larger pictures divide by it or
// multiply it to find their scale, so changing it means changing the shapes above too.
constexpr int momentSide = 40;

void addStrips(ResourceMaker& maker) {
    // Collects first which pictures the strips really name; a set, since several strips may use
    // the same one. The loops below then go through every mix of style, tone and frame and make
    // only those that were found.
    std::set<int> wanted;
    for (const SkillFrameStrip& strip : effectStrips()) {
        for (const StripFrame& frame : strip.frames) wanted.insert(frame.imageId);
    }
    for (int style = 0; style < effectStyles; ++style) {
        for (int tone = 0; tone < toneCount; ++tone) {
            for (int frame = 0; frame < effectFrameCount; ++frame) {
                const int picture = effectPicture(static_cast<EffectStyle>(style), tone, frame);
                if (!wanted.contains(picture)) continue;
                maker.smallPicture(picture, momentSide, momentSide, [=](Painter& p) {
                    p.moveOrigin(momentSide / 2, momentSide / 2);
                    // Divided by one less than the number of frames, so the first frame is exactly
                    // 0 and the last exactly 1. This needs at least two frames.
                    EffectMoment(p, static_cast<EffectStyle>(style), rgb(effectTones[tone]),
                                 static_cast<float>(frame) / (effectFrameCount - 1))
                        .draw();
                });
            }
        }
    }
}

// ---- What flies: drawn to the right, then turned up by the direction.

void drawDartHead(Painter& p, DartShape shape, Colour colour, int phase) {
    // Two phases make a head throb: any phase but 0 is the larger one. The heads are drawn around
    // the origin and point to the right, so that the turn set by addDarts carries them into their
    // direction.
    const float beat = phase ? 1.1f : 0.95f;
    const Colour bright = lighter(colour, 0.6f);
    switch (shape) {
        case DartShape::orb: p.fill(circle(0, 0, 6 * beat), outward(white, colour)); break;
        case DartShape::leaf:
            p.fill(petal({-9, 0}, {9, 0}, 7 * beat), down(bright, colour));
            p.fill(line({{-7, 0}, {6, 0}}, 0.8f), darker(colour, 0.3f));
            break;
        case DartShape::arrow:
            p.fill(limb({-9, 0}, 1, {6, 0}, 3), bright);
            p.fill(polygon({{3, -5 * beat}, {11, 0}, {3, 5 * beat}, {5, 0}}), colour);
            break;
        case DartShape::star:
            // With five points, 72 degrees lie between two of them, so 36 puts the points where
            // the notches were and the star seems to spin.
            p.fill(star(0, 0, 5, 7 * beat, 3.2f, phase ? 36.0f : 0.0f), down(bright, colour));
            break;
        case DartShape::bubble:
            p.fill(circle(0, 0, 6 * beat), faded(colour, 0.5f));
            p.fill(ring(0, 0, 6 * beat, 1), bright);
            p.fill(circle(-2, -2, 1.4f), white);
            break;
    }
}

void addDarts(ResourceMaker& maker) {
    constexpr int headSide = 24;
    // Degrees, where less than zero turns upwards. Should dartDirections grow, angles without a
    // value here would silently be 0.
    constexpr float directions[dartDirections] = {0, -26, -45};
    for (int kind = 0; kind < dartKindCount; ++kind) {
        // A kind holds both shape and tone as shape * toneCount + tone. The division and the
        // remainder take it apart again, so kinds must be numbered in that same way wherever they
        // are chosen.
        const auto shape = static_cast<DartShape>(kind / toneCount);
        const Colour colour = rgb(effectTones[kind % toneCount]);
        // Takes `kind` and the maker by reference, which is fine because it is called only within
        // this round of the loop. The lambda it passes on holds copies of `side` and `draw`.
        const auto add = [&](int frame, int side, std::function<void(Painter&)> draw) {
            maker.smallPicture(dartPicture(kind, frame), side, side, [=](Painter& p) {
                p.moveOrigin(static_cast<float>(side) / 2, static_cast<float>(side) / 2);
                draw(p);
            });
        };
        for (int phase = 0; phase < dartPhases; ++phase) {
            for (int direction = 0; direction < dartDirections; ++direction) {
                // The directions of one phase stand together: with three directions, phase 1 and
                // direction 2 make frame 5. The glow and the trail are numbered on their own, from
                // dartGlow.
                add(phase * dartDirections + direction, headSide, [=](Painter& p) {
                    p.setTurn(directions[direction]);
                    drawDartHead(p, shape, colour, phase);
                });
            }
        }
        // Fades to the same colour at no strength, so the rim of the glow takes on no other tint.
        // The radius of 13 leaves one unit free on each side of 28.
        add(dartGlow, 28,
            [=](Painter& p) { p.fill(circle(0, 0, 13), outward(faded(colour, 0.6f), faded(colour, 0))); });
        for (int age = 0; age < dartTrail; ++age) {
            add(dartGlow + 1 + age, 12, [=](Painter& p) {
                // Sizes 5, 3.6, 2.2, 0.8: a trail of more than four ages would get a radius below
                // zero.
                const float size = 5 - 1.4f * static_cast<float>(age);
                p.fill(circle(0, 0, size), outward(faded(lighter(colour, 0.5f), 0.8f), faded(colour, 0.1f)));
            });
        }
    }
}

// ---- The great skills: strips whose sizes the client knows.

struct GreatRow {
    // Width and height are those of the whole strip; the frames lie below one another, so the
    // first row has frames of 68 by 264 / 4 = 66.
    int width, height, frames;
    EffectStyle style;
    Tone tone;
};
using enum EffectStyle;
// The place in this table is the look number, so rows cannot be moved freely. drawGreat treats 4
// to 6 as banners and 11 to 13 as beams whatever their style says, and secondLooks points here by
// place as well. The row of zeros keeps number 3 empty. Each height divides evenly by its frames;
// addGreatSkills uses whole numbers and would drop a remainder.
constexpr GreatRow greatRows[] = {
    {68, 264, 4, flame, goldTone},   {30, 120, 4, hit, goldTone},    {66, 280, 4, flame, skyTone},
    {0, 0, 1, hit, goldTone},        {111, 68, 2, crosses, skyTone}, {90, 68, 2, crosses, goldTone},
    {125, 68, 2, crosses, plumTone}, {47, 282, 6, swirl, skyTone},   {10, 40, 4, hit, whiteTone},
    {92, 525, 7, swirl, leafTone},   {62, 372, 6, hit, leafTone},    {80, 352, 4, ring, leafTone},
    {80, 352, 4, ring, leafTone},    {80, 352, 4, ring, leafTone},   {72, 240, 3, flame, flameTone},
    {20, 42, 3, hit, flameTone},     {65, 160, 4, hit, flameTone},   {50, 300, 6, flame, flameTone},
    {84, 168, 2, rocks, flameTone},  {90, 540, 6, flame, flameTone}, {180, 900, 6, hit, flameTone},
    {62, 186, 3, swirl, skyTone},    {34, 80, 4, hit, skyTone},      {140, 560, 4, swirl, skyTone},
    {64, 600, 6, sparkle, skyTone},  {36, 200, 5, bubbles, skyTone}, {35, 200, 5, bubbles, plumTone},
    {50, 250, 5, bubbles, goldTone}, {50, 240, 6, hit, skyTone},
};
// These are left out under their own numbers by addGreatSkills, though secondLooks still draws
// looks 0 and 1 under later ones.
constexpr int drawnWithWheel = 2;  ///< the first ones show there, too
/// The pictures from here on are the same ones again, in another look.
constexpr int secondLooks[] = {0,  1,  9,  10, 11, 12, 13, 14, 15, 16, 17, 17,
                               18, 18, 19, 20, 21, 22, 23, 23, 24, 26, 27, 28};

void drawBeam(Painter& p, int piece, Colour colour, float t) {
    // Piece 0 begins at the middle, piece 2 ends just past it, and piece 1 runs right through. The
    // picture is 80 wide, so an end at 60 lies beyond its edge at 40 and the pieces meet without a
    // gap. The beat widens the outer layer while it narrows the inner one.
    const float beat = 3 * std::sin(t * 2 * pi), from = piece == 0 ? 0.0f : -60.0f,
                to = piece == 2 ? 10.0f : 60.0f;
    p.fill(roundBox(from, -28 - beat, to - from, 56 + 2 * beat, 28),
           down(faded(colour, 0.35f), faded(colour, 0.8f)));
    p.fill(roundBox(from, -19 + beat, to - from, 38 - 2 * beat, 19), faded(lighter(colour, 0.6f), 0.9f));
    p.fill(roundBox(from, -9, to - from, 18, 9), white);
}

/// A banner that drops from above when a battle ends: even, won, lost.
void drawBanner(Painter& p, int result, float width, float t) {
    constexpr Colour colours[] = {lake, amber, slate};
    // Keeps three units free at each side: a width of 111 gives half = 52.5. The cloth then
    // reaches from -42.5 to 42.5 and, being drawn after the two tails, covers their inner ends.
    // `result` picks from three colours and must be 0, 1 or 2.
    const float half = width / 2 - 3, wave = t > 0.5f ? 1.0f : -1.0f;
    p.fill(polygon(
               {{-half, -8 + wave}, {-half + 16, -12}, {-half + 16, 10}, {-half, 14 + wave}, {-half + 7, 3}}),
           darker(colours[result], 0.3f));
    p.fill(polygon({{half, -8 - wave}, {half - 16, -12}, {half - 16, 10}, {half, 14 - wave}, {half - 7, 3}}),
           darker(colours[result], 0.3f));
    p.fill(roundBox(-half + 10, -11, 2 * half - 20, 22, 4),
           down(lighter(colours[result], 0.3f), colours[result]));
    for (int i = -1; i <= 1; ++i) {
        const float x = 15 * static_cast<float>(i), lift = i == 0 ? -2.0f : 0.0f;
        if (result == 1)
            p.fill(star(x, lift, 5, 7, 3.2f, 8 * wave), gold);
        else if (result == 0)
            p.fill(circle(x, lift, 4.6f), cream);
        else
            p.fill(petal({x, -6 + lift}, {x + wave, 8 + lift}, 7), ash);
    }
    p.rim(ink, 0.8f);
}

// `id` is the look, not the number in the file name. File 33, for instance, has look 11 and so
// becomes the first piece of a beam.
void drawGreat(Painter& p, int id, const GreatRow& row, float t) {
    const Colour colour = rgb(effectTones[row.tone]);
    const float frameHeight = static_cast<float>(row.height) / static_cast<float>(row.frames);
    if (id >= 4 && id <= 6) return drawBanner(p, id - 4, static_cast<float>(row.width), t);
    if (id >= 11 && id <= 13) return drawBeam(p, id - 11, colour, t);
    // Scales by the shorter side so that the effect fits in its frame: 68 by 66 gives 66 / 40 =
    // 1.65. Banners and beams have returned before this and are drawn in plain units.
    p.setSize(std::min(static_cast<float>(row.width), frameHeight) / momentSide);
    EffectMoment(p, row.style, colour, t).draw();
}

void addGreatSkills(ResourceMaker& maker) {
    const auto add = [&](int id, int look) {
        const GreatRow& row = greatRows[look];
        // Leaves out the empty row, which has nothing to draw.
        if (row.width == 0) return;
        const int frameHeight = row.height / row.frames;
        const SheetLayout sheet{row.width,
                                frameHeight,
                                1,
                                row.frames,
                                {static_cast<float>(-row.width) / 2, static_cast<float>(-frameHeight) / 2}};
        // `row` is a reference, but capturing it by value copies the row itself.
        maker.scaledPicture("/e/e_" + std::to_string(id), row.width, row.height, [=](Painter& p) {
            drawCells(p, sheet, [&](Painter& cell, int frame) {
                // Divided by the number of frames, so the moment never reaches 1: four frames show
                // 0, 0.25, 0.5 and 0.75. A strip played in a loop does not show its turning point
                // twice.
                drawGreat(cell, look, row, static_cast<float>(frame) / static_cast<float>(row.frames));
            });
        });
    };
    const int first = static_cast<int>(std::size(greatRows));
    for (int id = drawnWithWheel; id < first; ++id) add(id, id);
    // The second looks follow straight on: 29 rows make the first of them number 29, and the 24
    // entries reach up to 52. Adding a row to greatRows therefore renumbers all of these.
    for (int i = 0; i < static_cast<int>(std::size(secondLooks)); ++i) add(first + i, secondLooks[i]);
}

/// They fly off to the right of whatever is struck.
void addSparks(ResourceMaker& maker) {
    constexpr int side = 20, ages = 3;
    for (int age = 0; age < ages; ++age) {
        maker.scaledPicture("/e/sp" + std::to_string(age), side, side, [=](Painter& p) {
            // Two units from the left edge, halfway down, since the sparks go only to the right.
            // At the last age they reach about 15.3 units, which still fits within 20.
            p.moveOrigin(2, side / 2);
            const float t = static_cast<float>(age) / ages;
            const Shape spark = limb({3 + 7 * t, 0}, 2.4f - 1.4f * t, {10 + 8 * t, 0}, 0.4f);
            // With the line below this makes a fan of four sparks, 34 degrees apart, gold and
            // cream by turns.
            for (const float turn : {-51.0f, 17.0f}) p.fill(spark.turned(turn), gold);
            for (const float turn : {-17.0f, 51.0f}) p.fill(spark.turned(turn), cream);
        });
    }
}

// ---- Animations with files of their own.

struct AnimationRow {
    int id;
    EffectStyle style;
    int tone;
    // Times momentSide this is the side of a frame: 1.25 gives 50 and 1.5 gives 60. It is also the
    // painter's scale, so the effect fills the frame it gets.
    float size;
    int rise = 0;   ///< of what the client places below the feet
    int turns = 1;  ///< a play
};
constexpr AnimationRow animations[] = {
    {18, EffectStyle::bolt, 3, 1.25f},         {19, EffectStyle::dust, 5, 1.5f},
    {20, EffectStyle::sparkle, 3, 1.5f},       {21, EffectStyle::sparkle, 1, 1.25f},
    {22, EffectStyle::puff, 5, 1.25f},         {23, EffectStyle::swirl, 1, 1.25f},
    {32, EffectStyle::leaves, 0, 1.25f, 16},   {33, EffectStyle::bubbles, 1, 1.25f, 42},
    {34, EffectStyle::swirl, 0, 1.25f},        {38, EffectStyle::dizzy, 3, 1.25f},
    {39, EffectStyle::hit, 5, 1.25f},          {41, EffectStyle::dizzy, 4, 1.25f},
    {105, EffectStyle::swirl, 2, 1.5f, 10, 8}, {107, EffectStyle::crosses, 0, 1.25f},
    {114, EffectStyle::sparkle, 5, 1.25f},     {167, EffectStyle::hit, 3, 1.25f},
};

/// The great creature that comes when it is called: a whale of clouds.
void drawCloudWhale(Painter& p, Colour colour, int frame) {
    // Only two poses, by odd and even frames; tail and fin move together with it.
    const float beat = frame % 2 ? 4.0f : -3.0f;
    p.fill(
        blob({{-34, 2}, {-48, -14 + beat}, {-56, -12 + beat}, {-48, 0}, {-56, 12 + beat}, {-46, 12 + beat}}),
        down(lighter(colour, 0.4f), colour));
    p.fill(blob({{-40, 2}, {-14, -20}, {24, -24}, {52, -8}, {50, 12}, {20, 24}, {-14, 16}}),
           down(lighter(colour, 0.5f), colour));
    p.shade(blob({{-20, 16}, {16, 10}, {54, 6}, {46, 24}, {14, 30}}), lighter(colour, 0.75f));
    for (int i = 0; i < 5; ++i)
        p.shade(curve({{10 + 8 * static_cast<float>(i), 13}, {6 + 8 * static_cast<float>(i), 22}}, 0.9f),
                faded(colour, 0.8f));
    p.fill(petal({6, 12}, {-12, 28 + beat}, 12), darker(colour, 0.08f));
    p.fill(ellipse(36, -2, 2.2f, 3), ink);
    p.fill(circle(36.8f, -3.2f, 0.9f), white);
    // The puffs are joined into one shape and filled once. Filled one by one, the half clear lower
    // parts would show darker seams where they overlap.
    Shape cloud = circle(-34, -8, 5);
    for (const Point puff :
         {Point{-26, -13}, Point{-15, -18}, Point{-3, -22}, Point{10, -24}, Point{22, -23}})
        cloud.add(circle(puff.x, puff.y, 7 + std::fmod(puff.x + 40, 3.0f)));
    p.fill(cloud, down(white, faded(white, 0.75f)));
    p.rim(faded(ink, 0.7f), 0.7f);
}

/// What clan members carry on their backs.
void drawBag(Painter& p, int id, int frame) {
    // Colour and kind come from two remainders of the same id, so bags with neighbouring ids
    // differ in kind.
    const Colour colour = rgb(effectTones[id % toneCount]);
    const float sway = frame % 2 ? 1.4f : -1.4f;
    switch (id % 4) {
        case 0:  // a small flag
            p.fill(limb({0, 12}, 1.8f, {-2, -13}, 1.6f), wood);
            p.fill(polygon({{-2, -13}, {-16, -10 + sway}, {-13, -6 + sway}, {-16, -2 + sway}, {-1, -4}}),
                   down(lighter(colour, 0.3f), colour));
            break;
        case 1:  // a lantern
            p.fill(limb({0, 8}, 1.6f, {-6, -11}, 1.4f), wood);
            p.fill(ellipse(-9 + sway, -4, 5, 6), down(lighter(colour, 0.5f), colour));
            break;
        case 2:  // wings
            // The comma ties the rim to the fill, so both belong to the loop and each wing gets
            // its outline before the next one covers it.
            for (const Point tip : {Point{-10, 8}, Point{-15, 0}, Point{-16, -10}})
                p.fill(petal({1, 3}, {tip.x, tip.y + sway}, 7), down(lighter(colour, 0.6f), colour)),
                    p.rim(ink, 0.6f);
            break;
        default:  // a basket of flowers
            p.fill(roundBox(-9, -4, 11, 12, 2.4f), down(honey, oak));
            for (const float x : {-8.0f, 1.0f, -3.4f}) {
                // The comparison is exact because x comes from the very same literal. The middle
                // flower is last in the list, so it lies over the two others, three units higher.
                const float y = (x == -3.4f ? -8.0f : -5.0f) + sway * 0.4f;
                p.fill(star(x, y, 5, 3.6f, 2.4f), colour);
                p.fill(circle(x, y, 1.2f), cream);
            }
            break;
    }
    p.rim(ink, 0.6f);
}

void drawMoths(Painter& p, int frame) {
    // The 8 must equal the number of frames in addMoths; then the moths have gone round exactly
    // once when the file starts again.
    const float t = static_cast<float>(frame) / 8;
    p.fill(circle(0, 0, 15), outward(faded(gold, 0.5f), faded(gold, 0)));
    for (int i = 0; i < 3; ++i) {
        const float share = static_cast<float>(i) / 3;
        const Point at = around(t + share, 9 + 3 * share, 5 + 4 * share);
        // Wings open and close on alternate frames, and neighbouring moths are out of step. Eight
        // is even, so this loops as well.
        const float wing = (frame + i) % 2 ? 3.0f : 1.4f;
        p.fill(ellipse(at.x - 1.2f, at.y, 1.2f, wing).add(ellipse(at.x + 1.2f, at.y, 1.2f, wing)), cream);
    }
}

void addMoths(ResourceMaker& maker) {
    const SheetLayout sheet{32, 32, 4, 8, {-16, -16}};
    const std::string name = sentEffects + std::to_string(mothEffect);
    std::vector<int> order;
    // Each frame is listed five times in a row, which makes 40 steps and slows the flight down.
    for (int frame = 0; frame < sheet.frames; ++frame) order.insert(order.end(), 5, frame);
    // The frame list and the picture are added apart but share one name, the list with "res"
    // before it; both come from the same sheet layout and have to agree.
    maker.add("res" + name, [=] { return frameFile(sheet, order); });
    maker.zoomPictures(name, sheet.width(), sheet.height(),
                       [sheet](Painter& p) { drawCells(p, sheet, drawMoths); });
}

}  // namespace

void addEffects(ResourceMaker& maker) {
    addMoths(maker);
    addStrips(maker);
    addDarts(maker);
    addGreatSkills(maker);
    addSparks(maker);
    for (const AnimationRow& row : animations) {
        const int side = static_cast<int>(momentSide * row.size);
        // `rise` goes into the offset only: a side of 50 and a rise of 16 give -25 and -41, so the
        // whole picture is placed 16 higher.
        const SheetLayout sheet{side,
                                side,
                                3,
                                effectFrameCount,
                                {static_cast<float>(-side / 2), static_cast<float>(-side / 2 - row.rise)}};
        std::vector<int> order;
        // Repeats the frames once for every turn: with eight turns, the list is eight times as
        // long, but the sheet holds no more pictures.
        for (int place = 0; place < row.turns * sheet.frames; ++place) order.push_back(place % sheet.frames);
        addEffectFile(maker, row.id, sheet, order, {}, [=](Painter& p, int frame) {
            // The middle of the frame whatever the rise is, since an EffectMoment draws evenly
            // around the origin.
            p.moveOrigin(static_cast<float>(side) / 2, static_cast<float>(side) / 2);
            p.setSize(row.size);
            EffectMoment(p, row.style, rgb(effectTones[row.tone]),
                         static_cast<float>(frame) / (effectFrameCount - 1))
                .draw();
        });
    }
    for (const int id : {17, 25}) {
        addEffectFile(maker, id, {124, 76, 2, 4, {-62, -34}}, {}, {},
                      [id](Painter& p, int frame) { drawCloudWhale(p, id == 25 ? rose : sky, frame); });
    }
    addEffectFile(
        maker, 106, {50, 50, 5, 10, {-25, -25}}, {}, {},
        [](Painter& p, int frame) {  // two moments in each of five tones
            p.setSize(1.25f);
            // Frames go in pairs: frame 7 has tone 3 and the later moment. The size of 1.25 set
            // above fits the frames of 50 to the 40 units of an effect.
            EffectMoment(p, EffectStyle::ring, rgb(effectTones[frame / 2]), frame % 2 ? 0.5f : 0.1f).draw();
        });
    constexpr int firstBag = 201, lastBag = 254;
    // What stands before this mark plays in every state without a list of its own.
    constexpr int whileStanding = 2 - 500;
    for (int id = firstBag; id <= lastBag; ++id) {
        // Two pictures, each held for three steps, with the mark closing the list. The id goes
        // along to drawBag, which finds kind and colour from it.
        addEffectFile(maker, id, {34, 30, 2, 2, {-20, -15}}, {0, 0, 0, 1, 1, 1, whileStanding}, {},
                      [id](Painter& p, int frame) { drawBag(p, id, frame); });
    }
}

}  // namespace practice
