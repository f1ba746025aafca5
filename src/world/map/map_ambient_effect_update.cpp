/*
 * Advances the ambient effect by one step per call of update(), which picks the method for the
 * current type. The particle methods move items by their own dx and dy, pace frames with a
 * per-item timer and send items that have left their area back to a start. Positions, frames and
 * landed marks are left in the items for the paint methods to read. Dots also share their speeds
 * with painting through the ambience's speed table.
 */
#include <cstdlib>

#include "base/math_util.h"
#include "base/step_clock.h"
#include "gfx/game_display.h"
#include "host/client_instance.h"
#include "world/map/aircraft_animation.h"
#include "world/map/backdrop.h"
#include "world/map/map_ambient_effect.h"
#include "world/map/map_tiles.h"
#include "world/scene.h"

void MapAmbientEffect::update() {
    // The behaviour holds a pointer to a member function; a null one means that the type has
    // nothing to update.
    if (behaviour().update) (this->*behaviour().update)();
}

void MapAmbientEffect::driftFog() {
    client.ambience->driftFog();
}

void MapAmbientEffect::updateRain() {
    constexpr int ticksPerFrame = 3, splashFrames = 2;
    const int bottom = client.scene->camera.y + client.display->screenHeight;
    for (std::size_t i = 0; i < items.size(); ++i) {
        Item& drop = items[i];
        // Every third drop ignores the ground and restarts once it is below the view. The others,
        // in plain rain, land when the tile at their height less the ground offset is ground.
        if (i % 3 == 0) {
            if (drop.y > bottom) restartDrop(drop, -100, 0);
        } else if (type == AmbientType::rain &&
                   client.map->tileHasAllFlags(drop.x, drop.y - client.backdrop->groundOffset,
                                               TileFlag::Ground)) {
            drop.landed = true;
        }
        if (!drop.landed) {
            drop.x += drop.dx;
            drop.y += drop.dy;
        } else if (++drop.timer == ticksPerFrame) {
            drop.timer = 0;
            if (++drop.frame < splashFrames) continue;
            drop.frame = 0;
            drop.landed = false;
            restartDrop(drop, -100, 0);
        }
    }
}

void MapAmbientEffect::updateLeaves() {
    constexpr int lyingTime = 100, frames = 4, raisedTileSet = 15;
    const MapBackground& map = *client.map;
    const bool isFlake = type == AmbientType::snow || type == AmbientType::imageFlakes;
    const int ticksPerFrame = type == AmbientType::leaves2 ? 4 : 2;
    // Looking 10 px lower makes leaves in this tile set come to rest 10 px higher.
    const int belowLeaf = map.tileSetId == raisedTileSet ? 10 : 0;
    for (std::size_t i = 0; i < items.size(); ++i) {
        Item& leaf = items[i];
        if (i % 3 == 0) {
            if (leaf.y > map.mapHeightPx) restartLeaf(leaf);
        } else if (map.tileHasAllFlags(leaf.x, leaf.y + belowLeaf, TileFlag::Ground)) {
            leaf.landed = true;
        }
        if (leaf.landed) {
            // Falling and lying share the timer, and landing doesn't clear it, so a leaf may lie a
            // few updates less than 100. The test for equality needs the timer to start below 100.
            if (++leaf.timer != lyingTime) continue;
            leaf.timer = 0;
            leaf.landed = false;
            restartLeaf(leaf);
            continue;
        }
        pushByVehicles(leaf);
        leaf.x += leaf.dx;
        leaf.y += leaf.dy;
        // The timer has to exceed the limit, so a frame lasts 3 updates, or 5 for leaves2. Flakes
        // keep their frame.
        if (++leaf.timer <= ticksPerFrame) continue;
        leaf.timer = 0;
        if (!isFlake) leaf.frame = (leaf.frame + 1) % frames;
    }
}

// Each moving vehicle less than 80 px away on both axes pushes the leaf 10 px away from itself: a
// leaf at 100 beside a vehicle at 130 goes to 90. Pushes add up, and later vehicles see the
// shifted place.
void MapAmbientEffect::pushByVehicles(Item& leaf) const {
    constexpr int reach = 80, push = 10;
    for (const AircraftPtr& vehicle : client.aircraft->aircraftList)
        if (vehicle->moving && std::abs(leaf.x - vehicle->x) < reach && std::abs(leaf.y - vehicle->y) < reach)
            leaf.x += leaf.x < vehicle->x ? -push : push;
}

void MapAmbientEffect::updateStars() {
    constexpr int ticksPerPhase = 10;
    for (Item& star : items) {
        if (++star.timer <= ticksPerPhase) continue;
        star.timer = 0;
        // The phase is a place in the twinkle sequence and the frame is the picture listed there,
        // changed every 11 updates.
        star.phase = (star.phase + 1) % static_cast<int>(starTwinkle.size());
        star.frame = starTwinkle[static_cast<std::size_t>(star.phase)];
    }
}

void MapAmbientEffect::updateShip() {
    if (++ship.flameTimer == 3) {
        ship.flameTimer = 0;
        ship.flameFrame = 1 - ship.flameFrame;
    }
    // The period must not be 0. A waiting ship stays put, though its flame goes on flickering.
    if (client.stepClock->stepCounter % ship.period == 0) ship.moving = true;
    if (!ship.moving) return;
    const bool goesRight = ship.direction == 1;
    ship.x += goesRight ? ship.speed : -ship.speed;
    // Both sides let the ship go more than 50 px past the map's edge before it is reset.
    if (goesRight ? ship.x > client.map->mapWidthPx + 50 : ship.x <= -51) resetShip();
}

void MapAmbientEffect::updateDots() {
    std::vector<int>& speeds = client.ambience->speedTable;
    for (std::size_t i = 0; i < items.size(); ++i) {
        Item& dot = items[i];
        dot.x -= dot.dx;
        if (dot.x >= -dot.dx) continue;
        // The new speed goes into the table as well, because paintLayerB chooses the dot's picture
        // from there.
        speeds.at(i) = dot.dx = client.math->randomRange(1, 3);
        dot.x = dot.dx + client.display->screenWidth;
    }
}

void MapAmbientEffect::updateShimmer() {
    const int left = client.scene->camera.x;
    for (Item& item : items) {
        item.x -= item.dx;
        // Shimmer lives in world pixels, hence the camera's left edge in both places: with left
        // 100, width 320 and dx 2, an item below 98 reappears at 422.
        if (item.x < left - item.dx) item.x = item.dx + client.display->screenWidth + left;
    }
}
