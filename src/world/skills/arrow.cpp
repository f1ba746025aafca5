/*
 * Flies an arrow from its shooter to whatever the shooter has focused and then sets off the
 * attack. Each arrowUpdate reads the target's place afresh, closes part of the gap on both axes
 * and ends the flight on arrival or when the ticks run out. The shooter owns the arrow and the
 * arrow points back weakly, so every method first locks the owner and does nothing once it is
 * gone.
 */
#include "world/skills/arrow.h"

#include <cstdlib>

#include "base/math_util.h"
#include "gfx/draw_anchors.h"
#include "gfx/draw_surface.h"
#include "gfx/small_image_source.h"
#include "host/client_instance.h"
#include "world/data/game_data_records.h"
#include "world/monsters/monster.h"
#include "world/people/character.h"
#include "world/skills/homing_motion.h"

namespace {

/// What an arrow flies to: a point, and how near it is enough.
struct ArrowAim {
    int x, y;
    int reachX, reachY;
};

// Aims a quarter of the height above y and accepts a quarter of the size on each side. A body 40
// wide and 60 high at (200, 300) gives the point (200, 285) with a reach of 10 and 15.
ArrowAim arrowAimAt(int x, int y, int width, int height) {
    return {x, y - height / 4, width / 4, height / 4};
}

/// Closes the gap by so many halves; sixteenths are carried over.
void closeGap(int target, int& position, int& fraction, int halves) {
    const int gap = target - position;
    // Snaps the last four pixels, where the shifted step could come out as zero and leave the
    // arrow hanging short.
    if (std::abs(gap) <= 4) {
        position = target;
        return;
    }
    // With 4 halves and nothing carried, a gap of 50 makes 200 sixteenths: 12 pixels now and 8
    // sixteenths kept for the next step.
    const int sixteenths = fraction + 4 * gap;
    position += sixteenths >> halves;
    fraction = sixteenths & 15;
}

}  // namespace

void ArrowShot::arrowUpdate() {
    const CharacterPtr shooter = owner.lock();
    // Losing the focus in mid-flight ends the arrow at once, and arrowEnd still builds the attack
    // targets.
    if (!shooter || (!shooter->focusMonster && !shooter->focusChar)) return arrowEnd();
    const Monster* monster = shooter->focusMonster.get();
    const Character* character = shooter->focusChar.get();
    // A focused monster takes precedence over a focused character.
    const ArrowAim aim = monster
                             ? arrowAimAt(monster->x, monster->y, monster->width, monster->height)
                             : arrowAimAt(character->x, character->y, character->hitWidth, character->height);
    // Kept in members because arrowPaint takes the picture's direction from them.
    targetX = aim.x;
    targetY = aim.y;
    const int halves = aim.x - x + aim.y - y < 60 ? 3 : 4;
    closeGap(aim.x, x, fracX, halves);
    closeGap(aim.y, y, fracY, halves);
    // From the initial 10, the tenth update ends the flight even if the target was never reached.
    if (lifeTicks > 0) --lifeTicks;
    const bool arrived = std::abs(x - aim.x) <= aim.reachX && std::abs(y - aim.y) <= aim.reachY;
    // Has to stay the last statement: arrowEnd may release the last reference to this arrow.
    if (lifeTicks == 0 || arrived) arrowEnd();
}

void ArrowShot::arrowEnd() {
    const CharacterPtr shooter = owner.lock();
    if (!shooter) return;
    // Moving the shooter's pointer into a local keeps this object alive until the function
    // returns, and the shooter's slot is already empty when buildAttackTargets runs.
    const std::shared_ptr<ArrowShot> untilDone = std::move(shooter->arrow);
    shooter->arrow = nullptr;
    shooter->buildAttackTargets();
}

void ArrowShot::arrowPaint(DrawSurface& g) {
    const CharacterPtr shooter = owner.lock();
    if (!shooter || !kind) return;
    // The y difference is turned round because screen y grows downwards while the sectors count
    // upwards. A target straight above gives 90, which falls in the sector up to 105: frame 0 with
    // transform 6.
    const DirectionSector& sector = directionSector(MathUtil::angleOf(targetX - x, y - targetY));
    shooter->client.smallImages->drawSmallImage(
        g, kind->frameImageIds.at(static_cast<std::size_t>(sector.frame)), x, y, sector.transform,
        DrawAnchors::CENTER);
}
