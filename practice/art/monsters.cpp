/*
 * Paints the monsters and passes them to a ResourceMaker as frame files and picture sheets of
 * twelve poses. A draw function builds one kind of body from shapes that go through Body, which
 * bends them by the current Pose and chooses the face by its mood; the rim is drawn round the
 * finished figure. addMonsters is the way in: it takes the draw function from the monster's shape,
 * then adds the effect files of the bosses and the fire spirit. The same draw functions serve
 * ordinary monsters and, at 1.7 times the size, the great ones.
 */
#include <array>
#include <functional>
#include <string>

#include "practice/art/artwork.h"
#include "practice/art/palette.h"
#include "practice/art/resource_maker.h"
#include "practice/art/sheet.h"
#include "practice/world/tables.h"

namespace practice {

using namespace palette;

namespace {

// With the feet at 0, 0 a cell reaches from -29 to 29 across and from -44 to 2 down.
constexpr int cellWidth = 58, cellHeight = 46, belowFeet = 2;

enum class Mood { calm, angry, loud, hurt };

/// How a body is bent, squeezed and lifted in one frame.
struct Pose {
    // A stretch of 0.9 makes a body 0.9 times as tall and 1.1 times as wide. lean is in degrees,
    // and a positive one tips the head to the right, the way the body looks. hop lifts, reach
    // moves to the right.
    float stretch, lean, hop, reach;
    // From -1 to 1. Draw functions turn it into a shift of the feet or a beat of wings and fins;
    // the snail and the dummy do not read it.
    int step;
    Mood mood;
};
// The index is the cell number on a sheet, so lists such as those in addFireSpirit depend on this
// order, and the sheet layouts take their number of frames from the size of this array.
constexpr std::array<Pose, 12> poses{{
    {1, 0, 0, 0, 0, Mood::calm},
    {0.95f, 0, 0, 0, 1, Mood::calm},  // standing
    {1.04f, 4, 2, 0, 0, Mood::calm},
    {1, -3, 1, 0, -1, Mood::calm},  // walking
    {0.9f, -9, 1.2f, -2, 0, Mood::angry},
    {1.05f, 9, 1, 4, 1, Mood::angry},
    {1, 6, 0.6f, 2, 0, Mood::angry},  // striking
    {0.88f, -4, 0, 0, 0, Mood::angry},
    {1.08f, 3, 2, 0, 1, Mood::loud},
    {1, 2, 0, 0, 0, Mood::loud},  // throwing
    {0.94f, -10, 1, -3, 0, Mood::hurt},
    {0.9f, -9, 2, -3, 1, Mood::hurt},  // hit
}};

/// Draws a body that stands at 0, 0 and looks to the right.
class Body {
public:
    // Keeps references, so the pose and the painter must outlive the body.
    Body(Painter& target, const Pose& bodyPose, float bodyScale = 1)
        : pose(bodyPose), painter(target), scale(bodyScale) {}

    void fill(const Shape& shape, const Fill& colour) { painter.fill(bent(shape), colour); }
    void shade(const Shape& shape, const Fill& colour) { painter.shade(bent(shape), colour); }
    // The rim is neither bent nor scaled. It follows what has been painted so far, so it must come
    // after the last part of a body.
    void rim() { painter.rim(ink, 0.7f); }

    // The centres lie at x and x + apart. Hurt eyes are crosses and get nothing else; the others
    // get a white glint, which must follow the dark ellipse to show on it.
    void eyes(float x, float y, float apart, float size = 1.9f) {
        for (const float at : {x, x + apart}) {
            if (pose.mood == Mood::hurt) {
                fill(line({{at - size * 0.7f, y - size * 0.6f}, {at + size * 0.7f, y + size * 0.6f}}, 0.8f)
                         .add(line({{at - size * 0.7f, y + size * 0.6f}, {at + size * 0.7f, y - size * 0.6f}},
                                   0.8f)),
                     ink);
                continue;
            }
            fill(ellipse(at, y, size * 0.72f, size), ink);
            fill(circle(at + size * 0.22f, y - size * 0.4f, size * 0.3f), white);
            if (pose.mood == Mood::angry)
                fill(line({{at - size, y - size * 1.3f}, {at + size * 0.8f, y - size * 0.7f}}, 0.8f), ink);
        }
    }
    // y grows downwards, so adding 0.8 to the middle point gives a smile when calm, and -0.6 gives
    // a frown when angry or hurt.
    void mouth(float x, float y) {
        if (pose.mood == Mood::loud)
            fill(ellipse(x, y, 1.9f, 2.1f), darker(coral, 0.45f));
        else
            fill(curve({{x - 1.5f, y}, {x, y + (pose.mood == Mood::calm ? 0.8f : -0.6f)}, {x + 1.5f, y}},
                       0.7f),
                 ink);
    }

    const Pose& pose;

private:
    // Squeezing comes before tilting, so that a leaning body is not skewed, and moving comes last,
    // so that hop and reach are not turned. The third pose at a scale of 1.7 makes a shape 1.632
    // times as wide and 1.768 times as tall, tilts it by 4 degrees and lifts it by 3.4.
    Shape bent(const Shape& shape) const {
        return shape.scaled((2 - pose.stretch) * scale, pose.stretch * scale)
            .turned(pose.lean)
            .moved(pose.reach * scale, -pose.hop * scale);
    }

    Painter& painter;
    const float scale;
};

void drawMushroom(Body& b, Colour colour) {
    b.fill(ellipse(-4 + static_cast<float>(b.pose.step), -1.6f, 3.2f, 1.8f)
               .add(ellipse(4 + static_cast<float>(b.pose.step), -1.6f, 3.2f, 1.8f)),
           wood);
    b.fill(blob({{-7, -1}, {-6, -14}, {6, -14}, {7.4f, -1}}), down(cream, paper));
    b.fill(blob({{-14, -12}, {-10, -23}, {0, -28}, {10, -23}, {14, -12}, {0, -14.6f}}),
           down(lighter(colour, 0.2f), darker(colour, 0.1f)));
    for (const Point spot : {Point{-6, -20}, Point{3, -24}, Point{8, -17}})
        b.shade(ellipse(spot.x, spot.y, 2.6f, 2), cream);
    b.eyes(0, -9, 4.6f);
    b.mouth(2.4f, -5);
}

void drawSnail(Body& b, Colour colour) {
    b.fill(blob({{-14, 0}, {-8, -5}, {6, -5}, {9, -16}, {14, -16}, {15, -7}, {12, 0}}), down(paper, honey));
    b.fill(limb({11, -15}, 1.6f, {9, -21}, 1.2f).add(limb({13, -15}, 1.6f, {15.4f, -20.4f}, 1.2f)), honey);
    b.fill(circle(9, -21.6f, 1.6f).add(circle(15.6f, -21, 1.6f)), ink);
    b.fill(circle(-2, -12, 10), down(lighter(colour, 0.25f), darker(colour, 0.1f)));
    b.shade(curve({{-2, -12}, {1, -13}, {0, -16}, {-5, -15}, {-6, -9}, {1, -6}, {6, -11}, {4, -18}}, 1.4f),
            darker(colour, 0.35f));
    b.mouth(12.4f, -8);
}

void drawFrog(Body& b, Colour colour) {
    for (const float x : {-8.0f, 8.0f})
        b.fill(ellipse(x + static_cast<float>(b.pose.step), -2, 5, 2.4f), darker(colour, 0.14f));
    b.fill(blob({{-12, -4}, {-10, -14}, {0, -18}, {11, -14}, {13, -4}, {0, 0}}),
           down(lighter(colour, 0.2f), colour));
    b.shade(ellipse(3, -3.4f, 8, 4.6f), lighter(colour, 0.65f));
    b.fill(circle(-3, -18, 4).add(circle(7, -18, 4)), colour);
    b.eyes(-2.4f, -18, 10, 2.3f);
    b.fill(curve({{-2, -9}, {4, -7.6f}, {10, -9.6f}}, 0.9f), ink);
    if (b.pose.mood == Mood::loud) b.fill(ellipse(5, -8, 4, 2.6f), darker(coral, 0.4f));
}

void drawBird(Body& b, Colour colour) {
    const float flap = b.pose.step > 0 ? -9.0f : b.pose.step < 0 ? 7.0f : -2.0f;
    b.fill(polygon({{-8, -12}, {-19, -17}, {-16, -9}}), darker(colour, 0.2f));
    b.fill(blob({{-10, -12}, {-2, -19}, {8, -19}, {12, -13}, {6, -6}, {-4, -6}}),
           down(lighter(colour, 0.2f), darker(colour, 0.08f)));
    b.fill(polygon({{11, -15}, {18, -13}, {11, -11}}), amber);
    b.fill(petal({2, -13}, {-9, -14 + flap}, 8), darker(colour, 0.18f));
    b.eyes(6.6f, -15, 3.4f, 1.5f);
}

void drawCrab(Body& b, Colour colour) {
    for (const float x : {-9.0f, -4.0f, 4.0f, 9.0f})
        b.fill(line({{x * 0.8f, -5}, {x * 1.3f, -3}, {x * 1.3f + static_cast<float>(b.pose.step), 0}}, 1.7f),
               darker(colour, 0.2f));
    const float raise = b.pose.mood == Mood::calm ? 0.0f : 5.0f;
    for (const float way : {-1.0f, 1.0f}) {
        b.fill(limb({way * 9, -9}, 3, {way * 14, -13 - raise}, 2.6f), colour);
        // The triangle reaches beyond the circle. Outside the outline a hole has nothing to take
        // away, so what remains is an open wedge.
        b.fill(circle(way * 15, -16 - raise, 4.4f)
                   .cut(polygon({{way * 15, -16 - raise}, {way * 13, -23 - raise}, {way * 19, -22 - raise}})),
               down(lighter(colour, 0.25f), colour));
    }
    b.fill(ellipse(0, -8.6f, 12, 7.4f), down(lighter(colour, 0.25f), darker(colour, 0.08f)));
    b.fill(limb({-3, -14}, 1.6f, {-3, -18}, 1.4f).add(limb({4, -14}, 1.6f, {4, -18}, 1.4f)), colour);
    b.eyes(-3, -18.6f, 7, 1.8f);
    b.mouth(1, -7);
}

void drawBear(Body& b, Colour colour) {
    // A body whose red is above 0.9 gets a fixed dark colour for feet, ears and paws; others get a
    // darker shade of their own.
    const Colour dark = colour.red > 0.9f ? rgb(0x4A4550) : darker(colour, 0.3f);
    for (const float x : {-6.0f, 6.0f})
        b.fill(roundBox(x - 3.6f + static_cast<float>(b.pose.step), -5, 7.2f, 5.4f, 2.4f), dark);
    b.fill(blob({{-11, -5}, {-9, -18}, {0, -20}, {9, -18}, {11, -5}, {0, -1}}),
           down(lighter(colour, 0.15f), darker(colour, 0.06f)));
    b.fill(circle(-7, -29, 3.4f).add(circle(7, -29, 3.4f)), dark);
    b.fill(ellipse(0, -22.6f, 10.6f, 9), down(lighter(colour, 0.2f), colour));
    b.fill(ellipse(5, -19.6f, 4.6f, 3.4f), lighter(colour, 0.6f));
    b.fill(ellipse(6, -21.4f, 1.6f, 1.1f), ink);
    b.eyes(0, -24, 7.4f, 1.8f);
    b.mouth(5.6f, -18.4f);
    const float paw = b.pose.mood == Mood::calm ? 0.0f : -7.0f;
    b.fill(limb({-6, -15}, 5, {-8, -8}, 4.4f).add(limb({7, -15}, 5, {12, -9 + paw}, 4.6f)), dark);
}

void drawBat(Body& b, Colour colour) {
    // flap counts in full at the two outer corners, by 0.6 and 0.4 along the lower edge and not at
    // all near the body, so the wing bends instead of moving as a stiff plate.
    const float flap = b.pose.step > 0 ? -8.0f : b.pose.step < 0 ? 6.0f : 0.0f;
    for (const float way : {-1.0f, 1.0f}) {
        b.fill(polygon({{way * 4, -15},
                        {way * 12, -23 + flap},
                        {way * 20, -19 + flap},
                        {way * 16, -14 + flap * 0.6f},
                        {way * 13, -10 + flap * 0.4f},
                        {way * 8, -12},
                        {way * 4, -8}}),
               down(darker(colour, 0.08f), darker(colour, 0.28f)));
    }
    b.fill(polygon({{-5, -18}, {-5, -26}, {0, -20}}).add(polygon({{0, -20}, {5, -26}, {5, -18}})), colour);
    b.fill(ellipse(0, -14, 7, 7.4f), down(lighter(colour, 0.25f), colour));
    b.eyes(-1, -15.4f, 5);
    b.mouth(1.6f, -11);
    b.fill(polygon({{0, -10.6f}, {1, -8.6f}, {2, -10.6f}}), white);
}

void drawFish(Body& b, Colour colour) {
    // The fins beat against each other: with step 1 the tips close in to -22 and -9, with step -1
    // they spread to -32 and 1.
    const float flap = static_cast<float>(b.pose.step) * 5;
    b.fill(polygon({{-10, -13}, {-19, -20}, {-17, -12}, {-19, -5}}), darker(colour, 0.14f));
    b.fill(petal({2, -17}, {-8, -27 + flap}, 8), faded(lighter(colour, 0.5f), 0.95f));
    b.fill(ellipse(0, -13, 13, 7.4f), down(lighter(colour, 0.25f), colour));
    b.shade(ellipse(2, -7, 10, 4), lighter(colour, 0.7f));
    b.fill(petal({0, -11}, {-9, -4 - flap}, 6), lighter(colour, 0.35f));
    // The fish is seen from the side, so the pair that eyes() draws is put almost on one spot and
    // looks like one eye.
    b.eyes(7, -15, 0.01f, 2.2f);
    b.mouth(11, -11);
}

void drawSprite(Body& b, Colour colour) {
    const float sway = static_cast<float>(b.pose.step) * 2.4f;
    b.fill(blob({{0, -2}, {-9, -7}, {-8, -16}, {-3, -20}, {sway, -31}, {4, -21}, {9, -15}, {9, -7}}),
           down(lighter(colour, 0.45f), colour));
    b.fill(blob({{0, -4}, {-5, -8}, {0, -16}, {5, -8}}), faded(white, 0.45f));
    b.eyes(-1, -12, 5.4f);
    b.mouth(1.8f, -7.6f);
}

void drawGolem(Body& b, Colour colour) {
    const Fill fill = down(lighter(colour, 0.25f), darker(colour, 0.08f));
    for (const float x : {-6.0f, 6.0f})
        b.fill(roundBox(x - 4.4f + static_cast<float>(b.pose.step), -8, 8.8f, 8.4f, 2),
               darker(colour, 0.18f));
    const float raise = b.pose.mood == Mood::calm ? 0.0f : -9.0f;
    b.fill(roundBox(-18, -22, 8, 13, 3), darker(colour, 0.12f));
    b.fill(polygon({{-12, -7}, {-13, -22}, {-8, -30}, {8, -31}, {13, -22}, {12, -7}}), fill);
    b.shade(blob({{-12, -24}, {-8, -31}, {4, -32}, {2, -27}, {-4, -25}}), leaf);
    b.shade(line({{2, -14}, {6, -10}, {4, -7}}, 0.9f), faded(ink, 0.35f));
    b.fill(roundBox(10, -22 + raise, 8.6f, 13, 3), fill);
    b.eyes(-1, -21, 7, 2);
    b.mouth(3, -16);
}

void drawDummy(Body& b, Colour colour) {
    b.fill(limb({0, 0}, 3, {0, -20}, 3).add(limb({-12, -16}, 2.6f, {12, -16}, 2.6f)), wood);
    b.fill(roundBox(-6.4f, -20, 12.8f, 14, 4), down(lighter(colour, 0.2f), darker(colour, 0.1f)));
    b.shade(box(-7, -13.6f, 14, 2), coral);
    for (const float way : {-1.0f, 1.0f})
        for (const float y : {-2.0f, 0.0f, 2.0f})
            b.fill(limb({way * 11, -16}, 1, {way * 16, -16 + y}, 0.6f), gold);
    b.fill(circle(0, -26, 7), down(lighter(colour, 0.35f), colour));
    b.eyes(-1, -26.6f, 4.6f, 1.5f);
    b.mouth(1.4f, -22.6f);
    b.fill(polygon({{-9, -29}, {0, -38}, {9, -29}}), down(honey, oak));
}

using DrawMonster = void (*)(Body&, Colour);
struct ShapeRow {
    DrawMonster draw;
    int height;
};
// The monster's shape is the index, so the order must match the values that it can take.
// addMonsters adds belowFeet to the height, and addGreatMonster multiplies it by 1.7.
constexpr ShapeRow shapes[] = {{drawMushroom, 30}, {drawSnail, 25}, {drawFrog, 24}, {drawBird, 22},
                               {drawCrab, 23},     {drawBear, 34},  {drawBat, 28},  {drawFish, 29},
                               {drawSprite, 33},   {drawGolem, 33}, {drawDummy, 40}};

/// The great ones are drawn from effect files; their frames are many, but share twelve poses.
struct BossRow {
    int effect, frames;
    DrawMonster draw;
    // This height is passed on as it is, so it must already be that of the enlarged body.
    int height, colour;
};
constexpr BossRow bosses[] = {{100, 41, drawGolem, 57, 0x8F9A7E},
                              {101, 41, drawGolem, 57, 0xC97B5A},
                              {108, 12, drawBear, 60, 0xE8913A},
                              {109, 13, drawFrog, 42, 0x8C5A9E}};

constexpr int fireColour = 0xE8913A;

// The corner at -52, -78 puts 0, 0 half way across a cell of 104 by 80 and 2 above its bottom
// edge.
SheetLayout greatSheet(int height) {
    return {104, 80, 3, static_cast<int>(poses.size()), {-52, belowFeet - 80}, height};
}

std::function<void(Painter&, int pose)> greatOne(DrawMonster draw, int colour) {
    constexpr float size = 1.7f;
    // The returned function outlives this call, so draw and colour are captured by value. pose is
    // used as an index without a check and must be from 0 to 11.
    return [=](Painter& p, int pose) {
        Body body(p, poses[static_cast<std::size_t>(pose)], size);
        draw(body, rgb(colour));
        body.rim();
    };
}

void addBosses(ResourceMaker& maker) {
    for (const BossRow& row : bosses) {
        const SheetLayout sheet = greatSheet(row.height);
        std::vector<int> cells;
        // 41 frames go through the poses 0 to 11 three times and end with 0 to 4.
        for (int frame = 0; frame < row.frames; ++frame) cells.push_back(frame % sheet.frames);
        addEffectFile(maker, row.effect, sheet, {}, cells, greatOne(row.draw, row.colour));
    }
}

/// It runs along the ground, which lies a little higher than where the client plays it.
void drawFireWave(Painter& p, int frame) {
    constexpr float ground = -8, heights[] = {15, 24, 33, 24, 15};
    const Colour fire = rgb(fireColour);
    for (const float size : {1.0f, 0.55f}) {
        for (int i = 0; i < 5; ++i) {
            const float x = 8 * static_cast<float>(i) - 16;
            // The remainder hands a bonus of 0, 5 or 10 from tongue to tongue as frame goes from 0
            // to 2, which makes the flames flicker. In frame 0 the middle tongue gets 10, so its
            // top is at -8 - 43 = -51 and that of its pale core at -31.65.
            const float top = ground - size * (heights[i] + 5 * static_cast<float>((i + frame) % 3));
            p.fill(blob({{x - 6 * size, ground - 2},
                         {x - 5 * size, (ground + top) / 2},
                         {x + 4 * size, top},
                         {x + 5 * size, (ground + top) / 2},
                         {x + 6 * size, ground - 2},
                         {x, ground}}),
                   size == 1 ? down(lighter(fire, 0.3f), fire) : Fill(lighter(fire, 0.65f)));
        }
        if (size == 1) p.rim(ink, 0.7f);
    }
}

/// What a boss among the people turns into while it acts. It sweeps and rises in the first file, hovers and
/// dives in the second one, which also holds the wave that it sends out: that plays by itself.
void addFireSpirit(ResourceMaker& maker) {
    // In the second file the cells 9 to 11 hold the wave instead of the last three poses, so the
    // spirit's own frames there must stay below 9.
    constexpr int firstOfWave = 9;
    const SheetLayout sheet = greatSheet(56);
    const auto draw = greatOne(drawSprite, fireColour);
    addEffectFile(maker, 102, sheet, {}, {0, 1, 3, 4, 7, 5, 1, 2, 8, 9, 8}, draw);

    std::vector<int> cells{7, 6, 4, 6, 7, 6, 4, 6, 7, 6, 4, 6, 8, 5, 6, 5, 6}, wave;
    for (int cell = firstOfWave; cell < sheet.frames; ++cell) {
        // wave holds places in cells, not cell numbers, so the size has to be read before the cell
        // is appended. cells starts with 17 entries, which makes wave 17, 17, 18, 18, 19, 19: two
        // frames for each picture.
        wave.insert(wave.end(), 2, static_cast<int>(cells.size()));
        cells.push_back(cell);
    }
    addEffectFile(maker, 103, sheet, wave, cells, [=](Painter& p, int cell) {
        cell < firstOfWave ? draw(p, cell) : drawFireWave(p, cell - firstOfWave);
    });
}

/// The server keeps these pictures to itself until a client asks for them.
void addGreatMonster(ResourceMaker& maker, const Monster& monster) {
    const ShapeRow& shape = shapes[static_cast<std::size_t>(monster.shape)];
    // Multiplying first matters with whole numbers: 24 * 17 / 10 gives 40, while 17 / 10 alone
    // would be 1.
    const SheetLayout sheet = greatSheet(shape.height * 17 / 10);
    maker.add(greatMonsterFrames, [=] { return frameFile(sheet); });
    maker.zoomPictures(
        greatMonsterPicture, sheet.width(), sheet.height(),
        [sheet, draw = greatOne(shape.draw, monster.colour)](Painter& p) { drawCells(p, sheet, draw); });
}

}  // namespace

void addMonsters(ResourceMaker& maker) {
    const std::vector<Monster> kinds = monsters();
    for (std::size_t id = 0; id < kinds.size(); ++id) {
        const Monster& monster = kinds[id];
        // The id is the place in the list, so an unnamed entry is passed over without shifting the
        // ids after it.
        if (monster.name.empty()) continue;
        if (id == greatMonster) {
            addGreatMonster(maker, monster);
            continue;
        }
        const ShapeRow& shape = shapes[static_cast<std::size_t>(monster.shape)];
        const SheetLayout sheet{cellWidth,
                                cellHeight,
                                4,
                                static_cast<int>(poses.size()),
                                {-cellWidth / 2, belowFeet - cellHeight},
                                shape.height + belowFeet};
        const std::string folder = "/Mob/" + std::to_string(id);
        maker.add("res" + folder + "/data", [sheet] { return frameFile(sheet); });
        // Although shape and monster are references here, [=] copies the objects themselves. kinds
        // is gone when this function returns, so a drawing that runs later needs those copies.
        maker.scaledPicture(folder + "/img", sheet.width(), sheet.height(), [=](Painter& p) {
            drawCells(p, sheet, [&](Painter& cell, int frame) {
                Body body(cell, poses[static_cast<std::size_t>(frame)]);
                shape.draw(body, rgb(monster.colour));
                body.rim();
            });
        });
    }
    addBosses(maker);
    addFireSpirit(maker);
}

}  // namespace practice
