/*
 * Draws the vehicles, the hole and the footprints out of vector shapes and hands each picture to
 * the resource maker with its path and size. The draw functions keep no state; addVehicles ties
 * them to names. Pods, the large ship and the hole share a lambda that puts the origin at the
 * middle of the ground line, so what stands above it has a negative y. The travel ship, submarine
 * and footprints count from the picture's corner. Later shapes cover earlier ones, so the order of
 * the fills matters.
 */
#include <string>

#include "practice/art/artwork.h"
#include "practice/art/palette.h"
#include "practice/art/resource_maker.h"

namespace practice {

using namespace palette;

namespace {

/// What brings people to a map, by race, drawn to the left with the units 0, 0 below its middle. The head of
/// whoever sits in it is seen through the round window.
struct VehicleRow {
    // Counted from the middle of the bottom edge: -28 puts the window's centre 28 above it.
    float windowX, windowY;
    int width, height;
    Colour body, trim;
};
// The index is the race, and addVehicles takes rows 0 to 2.
constexpr VehicleRow vehicles[] = {
    {-15, -28, 76, 62, leaf, honey}, {-7, -43, 70, 78, sky, white}, {-18, -40, 84, 72, coral, gold}};

void drawPod(Painter& p, const VehicleRow& row) {
    // The first row, 76 by 62, gives a half width of 36 and a top of -59, which leaves 2 free at
    // each side and 3 above.
    const float halfWidth = static_cast<float>(row.width) / 2 - 2, top = -static_cast<float>(row.height) + 3;
    // The sign picks the side and the factor 1.3 spreads the feet: from 18 off the middle to 23.4
    // for the first row.
    for (const float foot : {-0.5f, 0.5f})
        p.fill(limb({foot * halfWidth, -12}, 3, {foot * halfWidth * 1.3f, -3.4f}, 4), slate);
    p.fill(petal({halfWidth * 0.5f, -20}, {halfWidth + 1, top * 0.8f}, 12), down(row.trim, darker(row.trim)));
    p.fill(blob({{-halfWidth, row.windowY + 8},
                 {-halfWidth * 0.6f, top + 6},
                 {0, top},
                 {halfWidth * 0.7f, top * 0.6f},
                 {halfWidth * 0.8f, -14},
                 {0, -6},
                 {-halfWidth * 0.7f, -10}}),
           down(lighter(row.body, 0.35f), row.body));
    p.shade(box(-halfWidth, -19, 2 * halfWidth, 4), row.trim);
    p.rim(ink, 0.8f);
    // The hull is cut away before the pale glass goes in; without that the faded fill would lie
    // over the hull's colour and the head behind would stay hidden.
    p.erase(circle(row.windowX, row.windowY, 12));
    p.fill(circle(row.windowX, row.windowY, 12), faded(haze, 0.25f));
    p.fill(ring(row.windowX, row.windowY, 12.5f, 2.4f), row.trim);
    p.fill(arc(row.windowX, row.windowY, 9, 200, 250, 1.6f), faded(white, 0.8f));
}

// The ramp's far corner lies at (120, 1) from the ship's foot, 20 past the half width of 100 and 1
// below the ground, so 22 and 2 make room for it.
constexpr int shipWidth = 200, shipHeight = 120, rampLength = 22, rampDrop = 2;

/// With its door open the ship's picture reaches further to the side and a little lower.
void drawLargeShip(Painter& p, bool isOpen) {
    for (const float x : {-56.0f, 48.0f}) p.fill(limb({x, -26}, 7, {x * 1.15f, -6}, 9), slate);
    p.fill(blob({{-96, -52}, {-70, -88}, {-10, -104}, {60, -92}, {94, -60}, {80, -28}, {0, -18}, {-80, -26}}),
           down(cream, honey));
    p.fill(blob({{-66, -84}, {-46, -108}, {0, -116}, {34, -106}, {44, -94}, {-10, -98}}), down(haze, sky));
    p.shade(box(-100, -50, 200, 6), coral);
    for (int i = 0; i < 4; ++i) {
        const float x = -64 + 24 * static_cast<float>(i);
        p.fill(circle(x, -66, 7), wood);
        p.fill(circle(x, -66, 5.4f), down(haze, water));
    }
    p.fill(roundBox(42, -76, 28, 48, 6), isOpen ? night : oak);
    // The ramp starts at -30, 2 above the door's lower edge at -28, so no gap shows between them.
    if (isOpen)
        p.fill(polygon({{44, -30}, {70, -30}, {120, 1}, {98, 1}}), down(honey, wood));
    else
        p.fill(circle(48, -52, 2), gold);
    p.rim(ink, 0.9f);
}

void drawHole(Painter& p) {
    p.fill(ellipse(0, -13, 62, 12), bark);
    p.fill(ellipse(0, -12, 54, 9), darker(bark, 0.5f));
    for (int i = 0; i < 7; ++i) {
        // Seven stars run from -57 to 57, at heights -7 and -19 by turns, each turned 30 degrees
        // further.
        const float x = -57 + 19 * static_cast<float>(i);
        p.fill(star(x, -7 - static_cast<float>(i % 2) * 12, 5, 5, 3.4f, 30 * static_cast<float>(i)), oak);
    }
}

/// It stands on its tail: the client lays it on its side.
void drawTravelShip(Painter& p) {
    p.fill(petal({36, 92}, {36, 66}, 18), down(gold, coral));
    for (const float way : {-1.0f, 1.0f})
        p.fill(polygon({{36 + way * 12, 40}, {36 + way * 33, 76}, {36 + way * 12, 70}}), down(coral, red));
    p.fill(blob({{36, 3}, {54, 26}, {52, 62}, {36, 74}, {20, 62}, {18, 26}}), across(honey, cream));
    p.fill(circle(36, 32, 9), wood);
    p.fill(circle(36, 32, 7), down(haze, sky));
    p.rim(ink, 0.9f);
}

void drawSubmarine(Painter& p) {
    // Tube, then turret, then hull: each covers the lower end of the one before.
    p.fill(limb({66, 22}, 4, {66, 5}, 4).add(limb({66, 5}, 4, {54, 5}, 4)), slate);
    p.fill(roundBox(52, 16, 36, 20, 7), down(gold, amber));
    p.fill(petal({112, 46}, {140, 24}, 12).add(petal({112, 48}, {140, 70}, 12)), down(amber, coral));
    p.fill(blob({{4, 46}, {24, 28}, {70, 24}, {112, 34}, {126, 48}, {104, 66}, {56, 74}, {18, 66}}),
           down(gold, amber));
    for (const float x : {28.0f, 56.0f, 84.0f}) {
        p.fill(circle(x, 47, 9), wood);
        p.fill(circle(x, 47, 7), down(haze, water));
    }
    p.rim(ink, 0.9f);
}

/// One foot after the other.
void drawFootprint(Painter& p, bool isLeft) {
    const float y = isLeft ? 3.0f : 4.4f;
    p.fill(ellipse(5, y, 3.4f, 1.5f).add(ellipse(9.4f, y - 0.2f, 1.2f, 1.1f)), faded(bark, 0.55f));
}

}  // namespace

void addVehicles(ResourceMaker& maker) {
    const auto add = [&](const std::string& name, int width, int height, int below,
                         const ResourceMaker::Draw& draw) {
        // Captured by value, with a copy of draw, so the function does not depend on this call's
        // variables.
        maker.scaledPicture("/mainImage/" + name, width, height, [=](Painter& p) {
            // A pod of 76 by 62 gets its origin at (38, 62); below lifts it to leave room under
            // the ground line.
            p.moveOrigin(static_cast<float>(width) / 2, static_cast<float>(height - below));
            draw(p);
        });
    };
    for (int race = 0; race < 3; ++race)
        add("myTexture2dmaybay" + std::to_string(race + 1), vehicles[race].width, vehicles[race].height, 0,
            [race](Painter& p) { drawPod(p, vehicles[race]); });
    add("myTexture2dmaybay4a", shipWidth, shipHeight, 0, [](Painter& p) { drawLargeShip(p, false); });
    add("myTexture2dmaybay4b", shipWidth + rampLength, shipHeight + rampDrop, rampDrop, [](Painter& p) {
        p.moveOrigin(shipWidth / 2, shipHeight);
        drawLargeShip(p, true);
    });
    add("hole", 130, 28, 0, drawHole);
    maker.scaledPicture("/mainImage/myTexture2dfutherShip", 72, 95, drawTravelShip);
    maker.scaledPicture("/mainImage/taungam", 144, 79, drawSubmarine);
    maker.scaledPicture("/mainImage/myTexture2dmove-1", 12, 6, [](Painter& p) { drawFootprint(p, true); });
    maker.scaledPicture("/mainImage/myTexture2dmove-3", 12, 6, [](Painter& p) { drawFootprint(p, false); });
}

}  // namespace practice
