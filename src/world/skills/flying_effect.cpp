/*
 * Flies a projectile to one fixed character, then lands its blow or merely shows a flash. update
 * makes the frame's steps through HomingMotion, and arrive takes the effect off the main list and
 * plays out the chosen ending. Running out of steps counts as arriving, so a flight that can't
 * catch its target still delivers.
 */
#include "world/skills/flying_effect.h"

#include <utility>

#include "base/game_sound.h"
#include "base/math_util.h"
#include "host/client_instance.h"
#include "world/map/map_tiles.h"
#include "world/people/character.h"

namespace {

constexpr int hitFlashStrip = 80, hitStrip = 81;

}  // namespace

// The aim must not be null, because the first heading is computed from it right here.
FlyingEffect::FlyingEffect(ClientInstance& instance, int startX, int startY, BlowPtr carried,
                           const CharacterPtr& aim, int kindIndex, Arrival end)
    : client(instance),
      motion(instance, kindIndex, startX, startY),
      target(aim),
      blow(std::move(carried)),
      arrival(end) {
    motion.setHeading(MathUtil::angleOf(target->x - motion.x, target->y - motion.y));
    if (motion.isInView()) client.sound->playFlyingEffectSound(kindIndex);
}

void FlyingEffect::update() {
    constexpr int aboveFeet = 10, reach = 15, longestFlight = 60, longestFlightOnFirstMap = 600;
    // Counted in steps, not frames: at 3 steps a frame, 60 steps last 20 frames.
    const int lifetime = client.map->mapId == 0 ? longestFlightOnFirstMap : longestFlight;
    const bool isTargetDown = target->isDown();
    for (int step = motion.stepsPerFrame(); step > 0; --step) {
        motion.dropParticle();
        motion.dx = target->x - motion.x;
        motion.dy = target->y - motion.y - aboveFeet;
        ++motion.stepCount;
        // A target that is down is approached by half the gap on top of the normal step, from 100
        // pixels away to 50. dx and dy were taken before this jump, so arrival is still judged by
        // the earlier distance.
        if (isTargetDown) {
            motion.x += (target->x - motion.x) / 2;
            motion.y += (target->y - motion.y) / 2;
        }
        // Returns straight away so that an effect already taken off its list makes no further
        // steps.
        if (motion.isWithin(reach) || motion.stepCount > lifetime) return arrive();
        motion.steerAndMove();
    }
    motion.ageTrail();
}

void FlyingEffect::arrive() {
    DrawableEffectLists& lists = *client.drawableEffects;
    // target, blow and motion are still read below, so the removal must not destroy this effect at
    // once.
    lists.remove(lists.mainEffectList, this);
    // This ending doesn't land the blow, and it shows its flash just for a charId of zero or more.
    if (arrival == Arrival::flashes) {
        if (target->charId >= 0) lists.spawnOnCharacter(hitFlashStrip, target, 1);
        return;
    }
    target->landBlow(blow);
    lists.spawnOnCharacter(hitStrip, target, 1);
    if (motion.isInView()) client.sound->playSound17();
}
