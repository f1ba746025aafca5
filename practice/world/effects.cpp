/*
 * Builds the looks of skills: numbered effect strips, darts, arrows and the poses of each skill
 * level. Pictures are referred to by numbers worked out from style, tone and frame or from dart
 * kind and frame, so the layout of those numbers must agree with whatever draws the pictures.
 * effectStrips gives out the strip numbers, stripNumber searches them backwards from a look, and
 * skillPoses combines the strips found with body poses and darts.
 */
#include <array>

#include "practice/world/looks.h"
#include "practice/world/tables.h"

namespace practice {

namespace {

using enum EffectStyle;

struct StyleRow {
    EffectStyle style;
    int dy;  ///< from the feet to the middle of the picture
};
// Read by the number of the style, not by the style column, so the rows must stand in the order of
// the enum. A row out of place would shift the heights of other styles.
constexpr StyleRow styleRows[effectStyles] = {
    {puff, -18},      {hit, -18},   {sparkle, -20}, {dust, -4},     {dizzy, -42},
    {ring, 0},        {slash, -18}, {flame, -20},   {leaves, -20},  {swirl, -20},
    {bubbles, -20},   {bolt, -24},  {rocks, -10},   {petals, -20},  {question, 0},
    {exclamation, 0}, {pea, 0},     {vanish, -20},  {crosses, -24},
};

/// Numbers that the client itself asks for.
struct StripRow {
    int number;
    EffectStyle style;
    Tone tone;
    int lower = 0;  ///< than the style is drawn: for what the client places higher than at the feet
};
// These numbers are fixed; the ones between them are filled by effectStrips. A number listed twice
// would take the look of its later row.
constexpr StripRow stripRows[] = {
    {8, hit, goldTone},        {11, sparkle, leafTone},  {41, swirl, leafTone},       {55, crosses, leafTone},
    {58, question, goldTone},  {60, puff, whiteTone},    {63, exclamation, goldTone}, {77, bubbles, skyTone},
    {80, hit, whiteTone},      {81, hit, flameTone},     {98, pea, leafTone},         {99, question, skyTone},
    {104, crosses, goldTone},  {109, sparkle, goldTone}, {111, dust, whiteTone},      {113, dizzy, goldTone},
    {114, sparkle, whiteTone}, {132, sparkle, plumTone}, {134, ring, leafTone},       {135, ring, flameTone},
    {136, ring, goldTone},     {153, sparkle, leafTone}, {154, flame, flameTone, 21}, {173, vanish, skyTone},
};
// Must reach the highest number in stripRows, or that row would get no strip.
constexpr int stripCount = 173;
constexpr EffectStyle otherStyles[] = {hit,  slash,   flame,  leaves, swirl,
                                       bolt, bubbles, petals, rocks,  sparkle};

// Finds the strip that shows a style in a tone by comparing first pictures, and returns its number
// counted from 1. Sparkle in leafTone is found at index 10, so the result is 11, the number set
// for it in stripRows. The whole list is built anew on each call, so results are better kept than
// asked for again.
int stripNumber(EffectStyle style, int tone) {
    // The free numbers hold every style in every tone; the first that fits will do.
    const std::vector<SkillFrameStrip> strips = effectStrips();
    for (std::size_t i = 0; i < strips.size(); ++i) {
        if (strips[i].frames[0].imageId == effectPicture(style, tone, 0)) return static_cast<int>(i) + 1;
    }
    // The white hit from stripRows, for a look that no strip has.
    return 80;
}

/// A way to strike: body poses on the ground, the same in the air, and where the blow shows.
struct Move {
    std::array<int, 6> ground, air;
    // strikeAt is an index into the six poses, 0 to 5. In the moves below it is the first frame of
    // the second pose: with 13, 13, 14, 14, 14, 0 it is 2.
    int strikeAt, dx, dy;
};
constexpr Move blows[] = {
    {{13, 13, 14, 14, 14, 0}, {26, 26, 27, 27, 27, 12}, 2, 22, -20},
    {{14, 14, 13, 13, 13, 0}, {27, 27, 26, 26, 26, 12}, 2, 22, -20},
    {{15, 15, 16, 16, 16, 0}, {28, 28, 29, 29, 29, 12}, 2, 20, -16},
    {{19, 19, 20, 20, 20, 0}, {30, 30, 31, 31, 31, 12}, 2, 24, -20},
    {{17, 17, 21, 21, 21, 0}, {7, 7, 32, 32, 32, 12}, 2, 14, -30},
    {{16, 16, 14, 14, 14, 0}, {9, 9, 10, 10, 10, 12}, 2, 22, -18},
    {{18, 18, 15, 15, 15, 0}, {11, 11, 28, 28, 28, 12}, 2, 18, -22},
};
constexpr Move throwing{{19, 19, 19, 20, 20, 20}, {30, 30, 30, 31, 31, 31}, 3, 24, -18};
constexpr Move raising{{17, 17, 18, 18, 18, 18}, {7, 7, 12, 12, 12, 12}, 2, 0, 0};

// This and the next two tables are indexed by race and belong together: tone, blow and dart of one
// race share a position.
constexpr int raceTones[raceCount] = {leafTone, skyTone, flameTone};
constexpr EffectStyle raceBlows[raceCount] = {leaves, slash, flame};
constexpr DartShape raceDarts[raceCount] = {DartShape::leaf, DartShape::arrow, DartShape::orb};
constexpr int firstDart = 100;  ///< from this number on a projectile is a dart

struct PoseLook {
    // Points at one of the constant moves above, which live as long as the program; a local Move
    // must not be put here.
    const Move* move;
    // Strips are numbered from 1, so 0 stands for no strip.
    int strip, hitStrip;
    int dart;  ///< its kind, -1 none
};

// Makes one frame for each body pose. Strip and dart are put on the striking frame alone; the
// others keep the defaults of the frame.
std::vector<SkillAnimationFrame> framesOf(const PoseLook& look, const std::array<int, 6>& bodies) {
    std::vector<SkillAnimationFrame> frames;
    for (int i = 0; i < static_cast<int>(bodies.size()); ++i) {
        SkillAnimationFrame frame;
        frame.bodyFrame = bodies[static_cast<std::size_t>(i)];
        if (i == look.move->strikeAt) {
            frame.frontStrip = look.strip;
            frame.frontDx = look.move->dx;
            // Without this the strip's own height would count twice. A blow at -20 gives -2, and
            // slash, drawn at -18, then ends up at -20 again.
            frame.frontDy = look.move->dy + 18;  // the strip itself is drawn above the feet
            if (look.dart >= 0) {
                frame.projectile = firstDart + look.dart;
                frame.projectileDx = look.move->dx;
                frame.projectileDy = look.move->dy;
            }
        }
        frames.push_back(frame);
    }
    return frames;
}

}  // namespace

// Pictures lie in blocks, one for each style, divided into tones and then frames. A frame must
// stay below the tone pitch and a tone within the style pitch, or the number lands on another
// look's picture.
int effectPicture(EffectStyle style, int tone, int frame) {
    return pictures::effectFrames + static_cast<int>(style) * pictures::effectStylePitch +
           tone * pictures::effectTonePitch + frame;
}

int dartPicture(int kind, int frame) {
    return pictures::dartFrames + kind * pictures::dartPitch + frame;
}

std::vector<SkillFrameStrip> effectStrips() {
    std::vector<SkillFrameStrip> strips;
    int place = 0;
    for (int number = 1; number <= stripCount; ++number) {
        // The free numbers run through all of otherStyles in one tone before the next tone begins.
        // place counts free numbers only: 1 to 7 take places 0 to 6, 8 is fixed, 9 takes place 7,
        // which is petals, and 13 takes place 10, hit again in tone 1.
        EffectStyle style = otherStyles[place % std::size(otherStyles)];
        int tone = place / static_cast<int>(std::size(otherStyles)) % toneCount;
        int lower = 0;
        bool isAskedFor = false;
        for (const StripRow& row : stripRows) {
            if (row.number != number) continue;
            style = row.style;
            tone = row.tone;
            lower = row.lower;
            isAskedFor = true;
        }
        if (!isAskedFor) ++place;
        // The id counts from 0 while the numbers count from 1, so strip 8 has id 7, which is also
        // its index in the result.
        SkillFrameStrip strip{number - 1, {}};
        // Strip 154 is the one with a shift: flame at -20 plus 21 gives 1, about at the feet.
        const int dy = styleRows[static_cast<int>(style)].dy + lower;
        for (int frame = 0; frame < effectFrameCount; ++frame)
            strip.frames.push_back({effectPicture(style, tone, frame), 0, dy});
        strips.push_back(std::move(strip));
    }
    return strips;
}

std::vector<ArrowKind> arrowKinds() {
    std::vector<ArrowKind> kinds;
    for (int i = 0; i < dartKindCount; ++i) {
        kinds.push_back({i, {dartPicture(i, 0), dartPicture(i, 1), dartPicture(i, 2)}});
    }
    return kinds;
}

std::vector<DartKind> dartKinds() {
    std::vector<DartKind> kinds;
    for (int i = 0; i < dartKindCount; ++i) {
        DartKind kind;
        kind.id = i;
        kind.stepsPerFrame = 2;
        // In units of 1/256, which dartData divides out again; a speed that isn't a multiple of
        // 256 would be cut there.
        kind.speed = 4 * 256;
        kind.sparkChance = 12;
        for (int age = 0; age < dartTrail; ++age) {
            // Within a dart's pictures the heads come first, then the glow at dartGlow, then the
            // trail from dartGlow + 1 to dartGlow + dartTrail.
            const int picture = dartPicture(i, dartGlow + 1 + age);
            kind.trailFrames.push_back(picture);
            kind.tailFrames.push_back(picture);
            // Sparks look the same at every age: the last picture of the trail on even ones, the
            // first on odd ones. The lists are still as long as the trail.
            kind.sparkFramesEven.push_back(dartPicture(i, dartGlow + dartTrail));
            kind.sparkFramesOdd.push_back(dartPicture(i, dartGlow + 1));
        }
        for (int phase = 0; phase < dartPhases; ++phase) {
            std::vector<int> heads;
            for (int direction = 0; direction < dartDirections; ++direction) {
                // The heads of one phase lie together, one for each direction, so phase 1 begins
                // at picture dartDirections.
                heads.push_back(dartPicture(i, phase * dartDirections + direction));
            }
            kind.headTopFrames.push_back(std::move(heads));
            // The glow beneath looks the same from all sides, so its one picture is repeated for
            // each direction.
            kind.headUnderFrames.push_back(std::vector<int>(dartDirections, dartPicture(i, dartGlow)));
        }
        kinds.push_back(std::move(kind));
    }
    return kinds;
}

// Makes one pose for each level of each skill, under the level's id. Skills of kind 0 or 1 strike,
// by throwing a dart when the level reaches farther than 100 and with a blow otherwise; all other
// kinds raise the hands and shine. Reach is judged level by level, so a skill may change from
// blows to darts as it grows.
std::vector<SkillAnimation> skillPoses() {
    constexpr int longReach = 100;
    int blowStrips[raceCount], shineStrips[raceCount], hitStrips[raceCount];
    for (int race = 0; race < raceCount; ++race) {
        // Looked up once for each race ahead of the loop, since every search builds all the
        // strips.
        blowStrips[race] = stripNumber(raceBlows[race], raceTones[race]);
        shineStrips[race] = stripNumber(sparkle, raceTones[race]);
        hitStrips[race] = stripNumber(hit, raceTones[race]);
    }
    std::vector<SkillAnimation> poses;
    for (const SkillKind& kind : skillKinds()) {
        for (const SkillLevel& level : kind.levels) {
            const bool strikes = kind.kind == 1 || kind.kind == 0;
            const bool throws = strikes && level.rangeX > longReach;
            PoseLook look{&raising, shineStrips[kind.race], hitStrips[kind.race], -1};
            if (throws) {
                look.move = &throwing;
                look.strip = 0;
                // Dart kinds are numbered by shape and then by tone, toneCount to a shape, so the
                // result must stay below dartKindCount.
                look.dart = static_cast<int>(raceDarts[kind.race]) * toneCount + raceTones[kind.race];
            } else if (strikes) {
                // Levels count from 1 and go through the seven blows in turn: level 1 takes the
                // first, level 7 the last and level 8 the first again.
                look.move = &blows[static_cast<std::size_t>(level.level - 1) % std::size(blows)];
                look.strip = blowStrips[kind.race];
            }
            poses.push_back({level.id, look.hitStrip, 0, framesOf(look, look.move->ground),
                             framesOf(look, look.move->air)});
        }
    }
    return poses;
}

}  // namespace practice
