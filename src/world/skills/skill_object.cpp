/*
 * Moves a flying piece of a skill and picks its picture by direction. aimAt turns the way to the
 * goal into whole-number velocities, moveToward then uses them up step by step, and
 * paintDirectional reads the direction and tick left behind.
 */
#include "world/skills/skill_object.h"

#include <algorithm>
#include <cstdlib>

#include "base/math_util.h"
#include "gfx/image_region.h"
#include "host/client_instance.h"

namespace {

constexpr int directionCount = static_cast<int>(std::size(skillDirections));
constexpr int directionOfRight = 12;

/// Not past the end of the way, but never standing still before it.
int velocityAlong(int way, int steps) {
    const int velocity = way / steps;
    // A way of 5 in 10 steps would round to 0, so it becomes 1.
    return velocity != 0 || way == 0 ? velocity : way < 0 ? -1 : 1;
}

void moveAlong(int& place, int& velocity, int goal) {
    // Goes straight to the goal when less than a step is left, or at once when the velocity is 0.
    if (std::abs(velocity) < 1 || std::abs(place - goal) < std::abs(velocity)) {
        place = goal;
        velocity = 0;
    } else {
        place += velocity;
    }
}

}  // namespace

void SkillObject::step() {
    x += vx;
    y += vy;
    ++tick;
}

int SkillObject::directionOfAngle(int angle) {
    if (angle < 16 || angle > 345) return directionOfRight;
    const int sector = (angle - 15) / 15 + 1;
    // Angle 90 is sector 6 and gives row 6. Sectors go up to 23, so the count is added to keep the
    // index from going negative.
    return (directionOfRight - sector + directionCount) % directionCount;
}

void SkillObject::aimAt(int stepSpeed) {
    speed = stepSpeed;
    computeVelocity(targetX - x, targetY - y);
}

void SkillObject::computeVelocity(int dx, int dy) {
    direction = directionOfAngle(MathUtil::angleOf(dx, dy));
    // A way of 80 and 60 is 100 long; at speed 9 that is 11 steps, with velocities 7 and 5.
    const int steps = speed == 0 ? 1 : std::max(1, MathUtil::length(dx, dy) / speed);
    vx = velocityAlong(dx, steps);
    vy = velocityAlong(dy, steps);
}

void SkillObject::moveToward(int toX, int toY) {
    if (toX - x >= 2) direction = directionOfAngle(MathUtil::angleOf(toX - x, toY - y));
    moveAlong(x, vx, toX);
    moveAlong(y, vy, toY);
}

void SkillObject::paintDirectional(DrawSurface& g, const ImageRegionPtr& region, int anchor,
                                   bool simpleCycle) {
    if (!region) return;
    const SkillDirection& look = skillDirections[direction];
    const int count = std::max(1, region->frameCount), thirdStep = tick / 3;
    int frame = thirdStep % count;
    // With exactly three frames the row alone picks the frame.
    if (count > 2 && !simpleCycle) frame = count / 3 * look.row + (count > 3 ? thirdStep % 2 * 3 : 0);
    region->paintFrame(frame, x, y, look.transform, anchor, g);
}
