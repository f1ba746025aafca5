/*
 * Runs the ambient effects of a map, its fog and the fireworks on a small map made by hand, mostly
 * by placing a single item and measuring what one or more steps do to it. The ambience moves with
 * the step counter, the fireworks with the clock, so each test drives the one it needs. Painting
 * is covered too, either for staying free of logged errors or through the boxes that it paints.
 */
#include <gtest/gtest.h>

#include "base/step_clock.h"
#include "gfx/game_display.h"
#include "gfx/picture_unpacker.h"
#include "tests/support/headless_client.h"
#include "tests/support/painted_boxes.h"
#include "world/effects/particle_screen.h"
#include "world/map/aircraft_animation.h"
#include "world/map/map_ambient_effect.h"
#include "world/map/map_tiles.h"

namespace {

class MapAmbienceTest : public testing::Test {
protected:
    // The map has 40 x 20 tiles of 24 pixels, 960 x 480 in all. Cells from 400 on are rows 10 to
    // 19, so the ground begins at y = 240. Low graphics must be off, because in that mode no
    // ambient effect is added.
    MapAmbienceTest() {
        client.display->lowGraphics = false;
        client.display->screenWidth = 400;
        client.display->screenHeight = 300;
        client.map->mapWidth = 40;
        client.map->mapHeight = 20;
        client.map->mapWidthPx = 960;
        client.map->mapHeightPx = 480;
        client.map->tileFlags.assign(800, 0);
        for (std::size_t cell = 400; cell < 800; ++cell) client.map->tileFlags[cell] = TileFlag::Ground;
        client.map->tileIds.assign(800, 1);
    }
    // Returns the effect just added. The reference is good only as long as the effect stays on the
    // list.
    MapAmbientEffect& add(AmbientType type) {
        ambience.addAmbient(static_cast<int>(type));
        return *ambience.ambientList.back();
    }
    void step(int steps = 1) {
        for (; steps > 0; --steps) {
            ++client.stepClock->stepCounter;
            ambience.updateAmbient();
        }
    }

    HeadlessApp host;
    ClientInstance& client = host.client();
    MapAmbience& ambience = *client.ambience;
};

TEST_F(MapAmbienceTest, EveryKindLivesAndIsPainted) {
    // The range deliberately starts below zero, since addAmbient takes a plain int. All kinds then
    // live together for 400 steps and are painted on every layer.
    for (int type = -1; type < 18; ++type) ambience.addAmbient(type);
    ambience.addAmbientAt(0xFFFFFF, 100);
    DrawSurface& g = *client.surface;
    for (int i = 0; i < 400; ++i) {
        step();
        ambience.paintAmbientBack(g);
        ambience.paintAmbientMiddle(g);
        ambience.paintAmbientFront(g);
        ambience.paintAmbientLayerA(g);
        ambience.paintAmbientLayerB(g);
        ambience.paintFogBand(g);
    }
    // The log's first line is read only if the check fails, so front() is not called on an empty
    // log.
    EXPECT_TRUE(host.log.empty()) << host.log.front();
    ambience.ambientList.clear();
    client.display->lowGraphics = true;
    ambience.addAmbient(0);
    EXPECT_TRUE(ambience.ambientList.empty());
}

TEST_F(MapAmbienceTest, RainSplashesOnTheGround) {
    MapAmbientEffect& rain = add(AmbientType::rain);
    EXPECT_TRUE(ambience.hasRain());
    MapAmbientEffect::Item& drop = rain.items[1];
    // Puts the drop below the ground line at 240, so that it lands in the next step, and counts
    // the steps until it is no longer marked as landed.
    const auto stepsOfASplash = [&] {
        drop.x = 300;
        drop.y = 300;
        int steps = 0;
        for (step(), ++steps; drop.landed; step()) ++steps;
        return steps;
    };
    EXPECT_EQ(stepsOfASplash(), 3) << "the first one begins with its last picture";
    EXPECT_EQ(stepsOfASplash(), 6);
}

TEST_F(MapAmbienceTest, WaterShimmersDownToTheGround) {
    constexpr int surface = 7, below = 8, bottom = 9, side = MapBackground::tileSize;
    // Gives a whole row of tiles the same flag, so the result does not depend on where along the
    // row the shimmer is painted.
    const auto fill = [this](int row, int flag) {
        std::fill_n(client.map->tileFlags.begin() + row * client.map->mapWidth, client.map->mapWidth, flag);
    };
    ambience.addAmbientAt(0xFFFFFF, surface * side + 3);
    client.unpacker->handOver();
    // Paints the layer, takes the largest top edge among the boxes and turns it into a tile row.
    // If nothing is painted the result is 0.
    const auto lowest = [this] {
        float y = 0;
        for (const PaintedBox& box :
             paintedBoxes(*client.surface, [this](DrawSurface& g) { ambience.paintAmbientLayerA(g); }))
            y = std::max(y, box.top);
        return static_cast<int>(y) / side;
    };
    EXPECT_EQ(lowest(), 0) << "there is no water";
    // Only row 7 is marked as water, yet the shimmer goes on through the unmarked rows until it
    // meets ground at row 10. Each further row of ground then raises the lowest one.
    fill(surface, TileFlag::Water);
    EXPECT_EQ(lowest(), bottom) << "the lower rows are not marked";
    fill(bottom, TileFlag::Ground);
    EXPECT_EQ(lowest(), below);
    fill(below, TileFlag::Ground);
    EXPECT_EQ(lowest(), surface);
}

TEST_F(MapAmbienceTest, VehiclesBlowLeavesAside) {
    MapAmbientEffect& leaves = add(AmbientType::leaves);
    const auto vehicle =
        std::make_shared<AircraftAnimation>(client, 500, 100, 0, 1, AircraftTrip::arrival, false, 0);
    client.aircraft->addAircraft(vehicle);
    vehicle->y = 100;
    // Places a leaf afresh, takes one step and returns how far it was moved sideways.
    const auto pushAt = [&](int x, bool moving) {
        vehicle->moving = moving;
        MapAmbientEffect::Item& leaf = leaves.items[0];
        leaf = {.x = x, .y = 50, .dy = 1};
        step();
        return leaf.x - x;
    };
    // Leaves are pushed away from the vehicle at x = 500. A leaf at the very same x goes right,
    // one 80 pixels away is out of reach, and a vehicle that stands still moves nothing.
    EXPECT_EQ(pushAt(450, true), -10);
    EXPECT_EQ(pushAt(500, true), 10);
    EXPECT_EQ(pushAt(420, true), 0) << "too far away";
    EXPECT_EQ(pushAt(450, false), 0);
}

TEST_F(MapAmbienceTest, FogDriftsOnlyWhileSomethingMovesIt) {
    // This kind turns the fog on but does not move it, so the offset stays 0.
    add(AmbientType::inert);
    step(5);
    EXPECT_TRUE(ambience.fogOn);
    EXPECT_EQ(ambience.fogOffset, 0);
    add(AmbientType::fogDrift);
    // The fog moves one pixel to the left per step and starts again at 0 on step 288, so -287 is
    // the furthest it gets.
    step(287);
    EXPECT_EQ(ambience.fogOffset, -287);
    step();
    EXPECT_EQ(ambience.fogOffset, 0);
}

TEST_F(MapAmbienceTest, AFireworkBurstsEveryFiveSeconds) {
    ParticleScreen& sky = *client.particles;
    // Advances the clock in pieces of 50 ms and paints after each, because the fireworks make
    // their progress while being painted.
    const auto paintFor = [&](int ms) {
        for (; ms > 0; ms -= 50) {
            host.clock->advanceMs(50);
            sky.paint(*client.surface);
        }
    };
    paintFor(4800);
    EXPECT_TRUE(sky.groups.empty());
    // This brings the total to 5100 ms, just past the first burst and far from a second.
    paintFor(300);
    ASSERT_EQ(sky.groups.size(), 1u);
    EXPECT_EQ(sky.groups[0].particles.size(), 72u);
    EXPECT_TRUE(sky.groups[0].x >= 50 && sky.groups[0].x < 350);

    // Both particles have speed 4, and each step also takes 1 from y: at 90 degrees 100 + 4 - 1 =
    // 103, at 270 degrees 100 - 4 - 1 = 95. The second paint comes without any time passing, so it
    // must not move the particle.
    ScreenParticle rising(client, 100, 100, 4, 90, 0), falling(client, 100, 100, 4, 270, 0);
    rising.paint(*client.surface);
    EXPECT_EQ(rising.y, 103);
    rising.paint(*client.surface);
    EXPECT_EQ(rising.y, 103) << "the next step comes later";
    falling.paint(*client.surface);
    EXPECT_EQ(falling.y, 95);
}

}  // namespace
