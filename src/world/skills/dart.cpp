/*
 * Steers the projectile of a skill pose to its caster's focus and makes the skill take effect
 * there. updateDart runs one frame: fly makes several small steps through the shared HomingMotion,
 * and on arrival the carried blow lands and endDart finishes the attack. The focus is looked up
 * anew each frame, so the dart follows a change of target and ends when there is none. The caster
 * owns the dart, which holds it only weakly.
 */
#include "world/skills/dart.h"

#include <utility>

#include "base/game_sound.h"
#include "base/math_util.h"
#include "gfx/draw_surface.h"
#include "host/client_instance.h"
#include "world/map/sky_events.h"
#include "world/monsters/monster.h"
#include "world/people/character.h"

// Takes the pending blow off the shooter and leaves null there, so the same blow can't be handed
// to a second dart. The shooter must not be null. Without a focus the heading is left as it is.
Dart::Dart(ClientInstance& instance, const CharacterPtr& shooter, int kindIndex,
           const std::shared_ptr<const SkillAnimation>& pose, int startX, int startY)
    : client(instance),
      caster(shooter),
      skillAnimation(pose),
      blow(std::exchange(shooter->thrownBlow, nullptr)),
      motion(instance, kindIndex, startX, startY) {
    if (const FocusablePtr goal = focusOf(*shooter))
        motion.setHeading(MathUtil::angleOf(goal->getX() - motion.x, goal->getY() - motion.y));
}

// The monster wins when both are focused; null means that neither is.
FocusablePtr Dart::focusOf(const Character& shooter) {
    if (shooter.focusMonster) return shooter.focusMonster;
    return shooter.focusChar;
}

void Dart::updateDart() {
    const CharacterPtr shooter = caster.lock();
    // The locked pointer also keeps the caster alive through the rest of this update.
    if (!active || !shooter) return;
    const FocusablePtr goal = focusOf(*shooter);
    if (!goal) return endDart();
    // The trail ages once a frame, however many steps fly made, and not in the frame of arrival.
    if (!fly(*shooter, *goal)) return motion.ageTrail();
    if (shooter->focusChar) shooter->focusChar->landBlow(blow);
    endDart();
}

// Aims at half the goal's height, 10 pixels to the shooter's side of it. With the shooter at x 300
// and a goal 40 high at (200, 150), the point is (210, 130).
bool Dart::fly(const Character& shooter, const Focusable& goal) {
    constexpr int inFromTheSide = 10, reach = 19;
    for (int step = motion.stepsPerFrame(); step > 0; --step) {
        motion.dropParticle();
        const int side = goal.getX() < shooter.x ? inFromTheSide : -inFromTheSide;
        motion.dx = goal.getX() + side - motion.x;
        motion.dy = goal.getY() - goal.getHeight() / 2 - motion.y;
        ++motion.stepCount;
        // Tested before moving, so a dart that starts within 19 pixels on both axes arrives
        // without a step.
        if (motion.isWithin(reach)) return true;
        motion.steerAndMove();
    }
    return false;
}

void Dart::paintDart(DrawSurface& g) {
    if (!active) return;
    motion.paint(g);
    g.setColor(0xFF0000);
}

// Also reached without an arrival, when the focus is lost. The attack targets are built before the
// charge states are cancelled.
void Dart::endDart() {
    const CharacterPtr shooter = caster.lock();
    if (!shooter) return;
    // Sound 17 belongs to an ordinary hit in view; with the charge beam on, a white flash at the
    // dart's position marks the end instead.
    if (!shooter->charge.chargeBeamOn && motion.isInView()) client.sound->playSound17();
    shooter->buildAttackTargets();
    if (shooter->charge.chargeBeamOn) {
        shooter->cancelChargeStates();
        client.sky->startWhiteFlash(motion.x, motion.y);
    }
    // Emptying the caster's slot could destroy this dart, so the local takes over ownership until
    // the function ends. updateDart touches no member after this call.
    const std::shared_ptr<Dart> self = std::move(shooter->dart);  // stays until this step is done
    shooter->skillSent = false;
    shooter->posing = {};
}
