/*
 * Moves a projectile toward a point that its owner keeps updating, and paints its head, trail and
 * sparks. For each step the owner drops a particle, sets dx and dy, tests the reach and then calls
 * steerAndMove; once a frame it calls ageTrail. Without a kind it still flies, from speed zero,
 * but leaves no trail and paints nothing.
 */
#include "world/skills/homing_motion.h"

#include <algorithm>
#include <cstdlib>

#include "base/math_util.h"
#include "base/random_gen.h"
#include "base/step_clock.h"
#include "gfx/draw_anchors.h"
#include "gfx/game_display.h"
#include "gfx/region_transform.h"
#include "gfx/small_image_source.h"
#include "host/client_instance.h"
#include "world/data/game_data.h"
#include "world/data/game_data_records.h"
#include "world/scene.h"

HomingMotion::HomingMotion(ClientInstance& instance, int kindIndex, int startX, int startY)
    : client(instance),
      kind(instance.gameData->dartKinds.get(kindIndex)),
      x(startX),
      y(startY),
      speed(kind ? kind->speed : 0) {}

int HomingMotion::stepsPerFrame() const {
    return kind ? std::max(1, kind->stepsPerFrame) : 1;
}

bool HomingMotion::isWithin(int reach) const {
    return std::abs(dx) <= reach && std::abs(dy) <= reach;
}

// Looks at the horizontal position alone; height plays no part.
bool HomingMotion::isInView() const {
    const int cameraX = client.scene->camera.x;
    return x >= cameraX && x <= cameraX + client.display->screenWidth;
}

void HomingMotion::setHeading(int angle) {
    heading = angle;
    // The product is taken in 64 bits against overflow, and the shift removes the 1024 scale of
    // the cosine. Speed 4096 at heading 0 gives vx 4096, or 4 pixels a step.
    vx = static_cast<int>(std::int64_t{speed} * MathUtil::cosDeg(heading) >> 10);
    vy = static_cast<int>(std::int64_t{speed} * MathUtil::sinDeg(heading) >> 10);
}

void HomingMotion::dropParticle() {
    if (kind && !kind->trailFrames.empty()) trail.push_back({.age = 0, .x = x, .y = y});
}

// Needs dx and dy set for the current position beforehand.
void HomingMotion::steerAndMove() {
    constexpr int turn = 15, near = 64, topSpeed = 8192, speedUp = 1024;
    const int wanted = MathUtil::angleOf(dx, dy), apart = wanted - heading;
    const bool isFar = std::int64_t{dx} * dx + std::int64_t{dy} * dy > near * near;
    int angle = heading;
    // Within 64 pixels, a raw difference of 90 degrees or more leaves the heading alone, so the
    // projectile flies on instead of turning round its goal. Farther out it turns whatever the
    // difference.
    if (std::abs(apart) < 90 || isFar) {
        // Picks the shorter way round. From heading 350 to 10, apart is -340, so it turns
        // clockwise by 15 to 365, wrapped to 5; the next step is under 15 degrees and takes 10
        // exactly.
        const bool clockwise = apart < -180 || (apart >= 0 && apart < 180);
        angle = std::abs(apart) < turn ? wanted : MathUtil::wrapAngle(heading + (clockwise ? turn : -turn));
    }
    // The last increase may pass the limit: a start at 1500 ends at 8668.
    if (speed < topSpeed) speed += speedUp;
    // Comes after the speed-up so that vx and vy already use the new speed.
    setHeading(angle);
    // The pixel distance is added to the 1/1024 units as a small pull: vx 4000 with dx 100 moves 4
    // pixels instead of 3.
    x += (vx + dx) >> 10;
    y += (vy + dy) >> 10;
}

void HomingMotion::ageTrail() {
    if (!kind) return;
    for (TrailParticle& particle : trail) ++particle.age;
    // A particle lives for as many frames as trailFrames has entries: with 4 entries, the fourth
    // ageing removes it.
    std::erase_if(trail, [lifetime = std::ssize(kind->trailFrames)](const TrailParticle& particle) {
        return particle.age >= lifetime;
    });
}

void HomingMotion::paint(DrawSurface& g) const {
    if (!kind) return;
    // An index past the end paints nothing, so the picture lists may differ in length.
    const auto paintPart = [&](const std::vector<int>& images, int place, int atX, int atY, int transform) {
        if (place < std::ssize(images))
            client.smallImages->drawSmallImage(g, images[static_cast<std::size_t>(place)], atX, atY,
                                               transform, DrawAnchors::CENTER);
    };
    const auto paintTrail = [&](const std::vector<int>& images, std::size_t from) {
        for (std::size_t i = from; i < trail.size(); ++i)
            paintPart(images, trail[i].age, trail[i].x, trail[i].y, RegionTransform::none);
    };
    const int counter = client.stepClock->stepCounter;
    // At least 1, since an empty list would otherwise divide by zero.
    const auto phase =
        static_cast<std::size_t>(counter) % std::max<std::size_t>(1, kind->headUnderFrames.size());
    // Headings grow clockwise and sectors the other way. Heading 90, down, becomes 270 and gets
    // frame 0 with transform 5; heading 0 becomes 360, which the last sector catches.
    const DirectionSector& sector = directionSector(360 - heading);
    const auto paintHead = [&](const std::vector<std::vector<int>>& phases) {
        if (phase < phases.size()) paintPart(phases[phase], sector.frame, x, y, sector.transform);
    };

    // The order of painting is the order of layers. The tail covers the newer half of the trail,
    // as the oldest particles come first.
    paintTrail(kind->tailFrames, trail.size() / 2);
    paintHead(kind->headUnderFrames);
    paintTrail(kind->trailFrames, 0);
    paintHead(kind->headTopFrames);
    const std::vector<int>& sparks = counter % 2 != 0 ? kind->sparkFramesOdd : kind->sparkFramesEven;
    // Rolled again for each particle at every paint, so the sparks flicker; the chance is in
    // percent.
    for (const TrailParticle& particle : trail)
        if (client.random->nextInt(100) < kind->sparkChance)
            paintPart(sparks, particle.age, particle.x, particle.y, RegionTransform::none);
}
