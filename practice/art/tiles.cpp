/*
 * Draws the ground tiles for four landscapes and writes the map files that refer to tiles by
 * number. drawTile picks the drawing from the order of the tile ids and lets drawEarth, drawTurf,
 * drawTurfEnd and openSides paint over one another, so their order matters. addTiles registers the
 * tiles singly and as strips, both through drawTile. addMaps turns each plan that has a file into
 * one file of tile ids and one of scenery positions.
 */
#include <cmath>
#include <numbers>
#include <string>

#include "practice/art/artwork.h"
#include "practice/art/palette.h"
#include "practice/art/resource_maker.h"
#include "practice/art/scatter.h"
#include "practice/world/tables.h"

namespace practice {

using namespace palette;

namespace {

// Many shapes below use fixed coordinates, such as three brick rows of 8 or a centre at 12, so
// they do not follow a change of tileSize by themselves.
constexpr float side = tileSize;
// Tile ids run from 1 to this number; it also sets the height of a strip.
constexpr int tileCount = tile::last;

struct Ground {
    // Goes into the resource paths, seeds the scattered stones, and selects the special colours
    // for set 5.
    int set;
    Colour turf, earth, stone, bloom;
    // Chooses bricks and slabs instead of loose earth and turf, and stone planks instead of wooden
    // ones.
    bool isPaved;
};
constexpr Ground grounds[] = {
    {1, rgb(0x7DB95F), rgb(0xA9774C), rgb(0xC49A6C), rgb(0xF0A3A8), false},
    {3, rgb(0xE0CFA9), rgb(0xA98F78), rgb(0xC9B199), rgb(0xE4795B), true},
    {5, rgb(0xEAF4FA), rgb(0x8FA5B8), rgb(0xB3C6D4), rgb(0x8FB4E6), false},
    {9, rgb(0xE0935A), rgb(0xA9553F), rgb(0xC97A5A), rgb(0xF5C04B), false},
};

/// People stand this far below the upper edge of their tile: all that one walks on reaches down to there.
constexpr float walkDepth = 14;

/// The lower edge of the turf; it meets itself at the tile's sides.
Shape turfShape(float depth, float seed) {
    // The outline runs along the top and then back from right to left along the wavy edge, two
    // units beyond the tile on both sides.
    std::vector<Point> points{{-2, -2}, {side + 2, -2}};
    for (int x = static_cast<int>(side) + 2; x >= -2; --x) {
        const float turn = 2 * std::numbers::pi_v<float> * static_cast<float>(x) / side;
        // Both waves complete whole turns across the tile, two and three of them, so the depth at
        // x = 0 equals that at x = side for the same seed. Together they move the edge by at most
        // 2.2 units.
        points.push_back({static_cast<float>(x),
                          depth + 1.3f * std::sin(turn * 2 + seed) + 0.9f * std::sin(turn * 3 + seed * 2)});
    }
    return polygon(std::move(points));
}

void drawEarth(Painter& p, const Ground& ground, int variant) {
    p.fill(box(0, 0, side, side), ground.earth);
    if (ground.isPaved) {
        for (int row = 0; row < 3; ++row) {
            // Odd rows shift by half a brick: joints lie at 0, 12 and 24 in even rows and at 6 and
            // 18 in odd ones. A joint on the tile's border is half drawn here and completed by the
            // neighbour.
            const float y = static_cast<float>(row) * 8, shift = row % 2 ? 6.0f : 0.0f;
            p.fill(box(0, y + 7.2f, side, 0.8f), faded(darker(ground.earth, 0.4f), 0.55f));
            for (float x = shift; x <= side; x += 12)
                p.fill(box(x - 0.4f, y, 0.8f, 8), faded(darker(ground.earth, 0.4f), 0.55f));
        }
        return;
    }
    const Scatter chance(variant * 17 + ground.set);
    // The plain variant gets one stone and the other gets four. The offsets 20 and 40 keep the
    // numbers for x, y and size apart as long as there are no more than 20 stones.
    for (int i = 0; i < 1 + variant * 3; ++i) {
        const float x = 4 + 16 * chance.at(i), y = 4 + 16 * chance.at(i + 20),
                    size = 1 + 1.6f * chance.at(i + 40);
        p.fill(ellipse(x, y, size * 1.4f, size),
               i % 2 ? faded(ground.stone, 0.7f) : faded(darker(ground.earth, 0.3f), 0.22f));
    }
}

void drawTurf(Painter& p, const Ground& ground, int variant) {
    if (ground.isPaved) {
        p.fill(box(0, 0, side, walkDepth), down(lighter(ground.turf, 0.4f), ground.turf));
        p.fill(box(0, walkDepth, side, 1.6f), darker(ground.turf, 0.35f));
        // The joint sits in the middle for the other variant and at the right border for the plain
        // one.
        p.fill(box(variant ? 11.6f : 23.4f, 0, 0.8f, walkDepth), faded(darker(ground.turf, 0.4f), 0.6f));
        return;
    }
    const float seed = static_cast<float>(variant) * 2;
    // The shadow has the same seed as the turf and reaches 1.4 units deeper, so an even dark rim
    // remains once the turf covers it.
    p.fill(turfShape(walkDepth + 2.4f, seed), faded(darker(ground.earth, 0.45f), 0.4f));
    p.fill(turfShape(walkDepth + 1, seed), down(lighter(ground.turf, 0.16f), darker(ground.turf, 0.12f)));
    p.fill(box(0, 0, side, 1.3f), lighter(ground.turf, 0.5f));
    for (int i = 0; i < 4; ++i) {
        const float x = 3 + 6 * static_cast<float>(i) + static_cast<float>(variant), y = i % 2 ? 8.6f : 3.6f;
        p.fill(line({{x, y}, {x + 1, y + 1.8f}}, 0.7f), faded(darker(ground.turf, 0.35f), 0.5f));
    }
}

/// Where high ground begins, the turf of the lower one ends before it.
void drawTurfEnd(Painter& p, const Ground& ground, bool isRight) {
    const auto end = [&](float x, float bottom, float radius) {
        // The box starts at -12 on both axes, so its right and lower edges land at x and bottom,
        // and the lower right rounding is the one that shows inside the tile. The depths match
        // those in drawTurf, so the turf carries on from the neighbouring tile.
        const Shape shape = roundBox(-12, -12, 12 + x, 12 + bottom, radius);
        return isRight ? shape.mirrored(side / 2) : shape;
    };
    p.fill(end(4.4f, walkDepth + 2.4f, 5.4f), faded(darker(ground.earth, 0.45f), 0.4f));
    p.fill(end(3.4f, walkDepth + 1, 4.4f), down(lighter(ground.turf, 0.16f), darker(ground.turf, 0.12f)));
    p.fill(end(3.4f, 1.3f, 0.4f), lighter(ground.turf, 0.5f));
}

/// Rounds what is open to the air and darkens its edge.
void openSides(Painter& p, const Ground& ground, bool left, bool right, bool isTop) {
    const auto edge = [&](bool isRight) {
        const auto turn = [&](Shape shape) { return isRight ? shape.mirrored(side / 2) : shape; };
        // Cuts away the corner outside a circle of radius 6. This has to happen after earth and
        // turf are painted, or they would fill the corner again.
        if (isTop)
            p.erase(
                turn(box(-1, -1, 7, 7).cut(circle(6, 6, 6)).cut(box(6, -1, 4, 12)).cut(box(-1, 6, 12, 4))));
        // Two bands side by side, the outer one stronger, make the edge darken in steps.
        p.shade(turn(box(0, 0, 1.3f, side)), faded(darker(ground.earth, 0.6f), 0.5f));
        p.shade(turn(box(1.3f, 0, 1.4f, side)), faded(darker(ground.earth, 0.6f), 0.2f));
    };
    if (left) edge(false);
    if (right) edge(true);
}

void drawPlank(Painter& p, const Ground& ground, bool left, bool right) {
    const Colour board = ground.isPaved ? ground.stone : mix(oak, ground.earth, 0.25f);
    // A closed end runs 6 units past the tile, which pushes its rounded corners out of sight and
    // lets neighbouring planks join; an open end stops 1 unit short of the border.
    const float from = left ? 1.0f : -6.0f, to = right ? side - 1 : side + 6;
    p.fill(roundBox(from, 0, to - from, walkDepth + 2, 2.4f), darker(board, 0.45f));
    p.fill(roundBox(from + 0.8f, 0.6f, to - from - 1.6f, walkDepth - 1, 1.8f),
           down(lighter(board, 0.35f), board));
    p.shade(box(11.6f, 0.6f, 0.8f, walkDepth - 1), faded(darker(board, 0.5f), 0.6f));
    for (const float x : {5.0f, 18.0f}) p.fill(circle(x, walkDepth / 2, 0.8f), darker(board, 0.45f));
    // An end piece gets a post near its open side and a leaf that points inwards; the middle piece
    // has neither.
    if (left || right) {
        const float x = left ? 4.0f : side - 4;
        p.fill(limb({x, walkDepth}, 2, {x, side - 3}, 1.2f), darker(board, 0.4f));
        p.fill(petal({x, 18}, {x + (left ? 5.0f : -5.0f), 22}, 3), ground.isPaved ? gold : ground.turf);
    }
}

void drawPlant(Painter& p, const Ground& ground, int id) {
    // The turf of set 5 is almost white, so leaves derived from it would hardly stand out.
    const Colour leafColour = ground.set == 5 ? rgb(0x9FC4B8) : darker(ground.turf, 0.12f);
    switch (id) {
        case tile::tuft:
            // The blades spread from roots close together, and the more one leans the shorter it
            // is: upright it rises 10 units above the tile's lower edge, at a lean of 6 only 6.4.
            for (const float lean : {-6.0f, -3.0f, 0.0f, 3.4f, 6.4f})
                p.fill(
                    petal({12 + lean * 0.3f, side + 1}, {12 + lean, side - 10 + std::abs(lean) * 0.6f}, 2.6f),
                    leafColour);
            break;
        case tile::flower:
            p.fill(limb({12, side}, 1, {12.6f, 14}, 0.9f), leafColour);
            p.fill(petal({12, 21}, {17, 17}, 2.6f).add(petal({12, 22}, {7, 18.6f}, 2.6f)), leafColour);
            // Five copies of one petal, turned by 72 degrees each about the flower's centre; the
            // disc drawn afterwards covers where they meet.
            for (int i = 0; i < 5; ++i)
                p.fill(petal({12.6f, 13}, {12.6f, 8.6f}, 3.4f)
                           .turned(72.0f * static_cast<float>(i), {12.6f, 13}),
                       ground.bloom);
            p.fill(circle(12.6f, 13, 1.3f), cream);
            break;
        case tile::pebbles:
            p.fill(ellipse(8, 22, 4, 2.8f), down(lighter(ground.stone, 0.3f), ground.stone));
            p.fill(ellipse(15.4f, 22.6f, 3, 2),
                   down(lighter(ground.stone, 0.2f), darker(ground.stone, 0.14f)));
            break;
        // Catches whatever id from tuft upwards has no case of its own, so a new plant needs a
        // case or it will appear as a fence.
        default:  // fence
            for (const float x : {4.0f, 12.0f, 20.0f})
                p.fill(roundBox(x - 1.6f, 9, 3.2f, 15, 1.2f), down(lighter(oak, 0.2f), oak));
            p.fill(box(0, 13, side, 2.2f).add(box(0, 18.6f, side, 2.2f)), wood);
            break;
    }
}

// Relies on the numeric order of the ids: ground up to wallNarrow, then planks up to plankRight,
// then water, and plants from tuft on. An id that fits none of the branches leaves the painter
// untouched. Renumbering the tiles therefore means checking these comparisons.
void drawTile(Painter& p, const Ground& ground, int id) {
    using namespace tile;
    const bool isTop = id == topLeft || id == top || id == topOther || id == topRight || id == topNarrow;
    // The narrow tiles count as open on both sides, so they appear in this list and in the next.
    const bool left = id == topLeft || id == wallLeft || id == topNarrow || id == wallNarrow;
    const bool right = id == topRight || id == wallRight || id == topNarrow || id == wallNarrow;
    if (id <= wallNarrow) {
        const int variant = id == topOther || id == earthOther ? 1 : 0;
        drawEarth(p, ground, variant);
        if (isTop) drawTurf(p, ground, variant);
        if (id == turfFromLeft || id == turfFromRight) drawTurfEnd(p, ground, id == turfFromRight);
        // Comes last because it erases corners and darkens edges of what the steps before have
        // painted.
        openSides(p, ground, left, right, isTop);
    } else if (id <= plankRight) {
        drawPlank(p, ground, id == plankLeft, id == plankRight);
    } else if (id == waterSurface || id == waterDeep) {
        const Colour colour = ground.set == 5 ? rgb(0x9FD0E6) : water;
        // The surface tile leaves its top 4 units free of water, and the light strip from 3 to 4.4
        // covers the boundary.
        p.fill(box(0, id == waterSurface ? 4.0f : 0.0f, side, side), faded(darker(colour, 0.12f), 0.72f));
        if (id == waterSurface) p.fill(box(0, 3, side, 1.4f), faded(white, 0.7f));
    } else if (id >= tuft) {
        drawPlant(p, ground, id);
    }
}

/// All tiles of a set, one below the other.
void drawStrip(Painter& p, const Ground& ground) {
    for (int id = 1; id <= tileCount; ++id) {
        // Shapes reach beyond their tile, planks by 6 units for instance, so a painter of tile
        // size keeps them out of the neighbours in the strip.
        Painter one(side, side, static_cast<int>(p.scale));
        drawTile(one, ground, id);
        p.paste(one, 0, static_cast<float>(id - 1) * side);
    }
}

// High byte first: 300 is written as 1, 44.
void writeShort(platform::Bytes& out, int value) {
    out.push_back(static_cast<std::uint8_t>(value >> 8));
    out.push_back(static_cast<std::uint8_t>(value));
}

// Width and height take one byte each, so neither may exceed 255, and the same holds for a tile
// id. No tile count is written, so the list must hold width * height ids.
platform::Bytes mapFile(const MapPlan& plan) {
    platform::Bytes file{static_cast<std::uint8_t>(plan.width), static_cast<std::uint8_t>(plan.height)};
    for (const int id : plan.tiles) file.push_back(static_cast<std::uint8_t>(id));
    return file;
}

// A count and then six bytes per spot: three spots make 2 + 3 * 6 = 20 bytes.
platform::Bytes mapTableFile(const MapPlan& plan) {
    platform::Bytes file;
    writeShort(file, static_cast<int>(plan.scenery.size()));
    for (const Spot& spot : plan.scenery)
        writeShort(file, spot.id), writeShort(file, spot.x), writeShort(file, spot.y);
    return file;
}

}  // namespace

void addTiles(ResourceMaker& maker) {
    for (const Ground& ground : grounds) {
        const std::string set = std::to_string(ground.set);
        // At zoom 1 the client takes single tiles or one strip, above it a strip for each zoom.
        for (int id = 1; id <= tileCount; ++id) {
            // The callback writes its picture through the maker itself and so holds it by
            // reference, which means the maker must still exist when the callback runs. Ground,
            // set and id are copied.
            maker.add([=, &maker] {
                Painter p(side, side, 1);
                drawTile(p, ground, id);
                // Ids are padded to two digits, so tile 7 ends in t_07 and tile 12 in t_12.
                maker.writePicture("res/x4/tx1/" + set + "/t_" + (id < 10 ? "0" : "") + std::to_string(id),
                                   p);
            });
        }
        maker.add([=, &maker] {
            Painter p(side, side * tileCount, 1);
            drawStrip(p, ground);
            maker.writePicture("res/x4/tx1/" + set, p);
        });
        maker.zoomPictures("/t/" + set, tileSize, tileSize * tileCount,
                           [=](Painter& p) { drawStrip(p, ground); });
    }
}

void addMaps(ResourceMaker& maker) {
    for (const MapPlan& plan : mapPlans()) {
        // Skips the scenery table along with the map.
        if (plan.id == mapWithoutFile) continue;
        // Captures a copy of the plan, so the callback does not depend on the loop's reference.
        maker.add("res/mymap/" + std::to_string(plan.id), [=] { return mapFile(plan); });
        maker.add("res/mymap/mapTable" + std::to_string(plan.id), [=] { return mapTableFile(plan); });
    }
}

}  // namespace practice
