/*
 * Steps a character through its charged skills and through a transformation.
 * startChargeSkillIfReady picks one of two charges by the selected template: a rise into the air
 * or a hold on the spot. startCharge marks in the shared charge state which one runs, stepBeamRise
 * or stepBeamHold advances it, and isChargeComplete or isChargeOverdue ends it by clock or by
 * count. cancelChargeStates wipes that state, so whatever must outlast it has to be set
 * afterwards.
 */
#include "base/game_sound.h"
#include "base/random_gen.h"
#include "host/client_instance.h"
#include "platform/fixed_step_loop.h"
#include "platform/platform.h"
#include "requests/request_sender.h"
#include "world/data/game_data.h"
#include "world/effects/drawable_effect.h"
#include "world/map/map_tiles.h"
#include "world/map/sky_events.h"
#include "world/people/character.h"
#include "world/people/players.h"
#include "world/skills/skill.h"

namespace {

constexpr int longestChargeMs = 10000;
constexpr int longestChargeSteps = 500;  // at the usual speed of the game

Character::PosePtr selectedPose(const Character& who) {
    return who.selectedSkill ? who.client.gameData->skillAnimations.get(who.selectedSkill->skillId) : nullptr;
}

/// The player lets go of what was gathered. A skill that is refused ends the charge too.
void fireCharge(Character& who, int side) {
    // While this is set startCharge returns at once, so no new charge begins over the one being
    // fired.
    who.charge.chargeBeamOn = true;
    who.useSkill(selectedPose(who), side);
    if (!who.posing.skillPose) who.cancelChargeStates();
}

}  // namespace

bool Character::isChargeSkillActive() const {
    return !charge.chargeOn && (selectedTemplateId() == 10 || selectedTemplateId() == 11);
}

void Character::startChargeSkillIfReady() {
    constexpr int beamSkill = 10, chargeSkill = 11;
    if (!canStartSkill()) {
        client.players->repeatedFire = {};
        return;
    }
    if (isLocalPlayer && selectedSkill && isCoolingDown()) return;
    if (selectedTemplateId() == beamSkill) startCharge(false);
    if (selectedTemplateId() == chargeSkill) startCharge(true);
}

void Character::startCharge(bool chargeUp) {
    constexpr int longestHoldMs = 50000;
    if (charge.chargeBeamOn) return;
    if (isLocalPlayer) client.players->repeatedFire = {};
    if (chargeUp ? charge.beamHold : charge.beamOn) return;
    charge.specialTimeLeft = longestHoldMs;
    // Both counters start from zero here: chargeTicks times the rise, chargePhase feeds the limit
    // in isChargeOverdue.
    charge.chargeTicks = chargePhase = 0;
    if (isLocalPlayer) moveLocked = true;
    if (isLocalPlayer && (!chargeUp || race == 1)) client.requests->sendSkillPhase(SkillPhase::chargeStarts);
    if (chargeUp) {
        // The hold counts its time from here; the rise sets this clock later, at its twentieth
        // step.
        specialStartTime = client.now();
        if (race == 1) client.sound->playSound27();
        charge.beamHold = true;
    } else {
        charge.chargeOn = false;
        charge.beamOn = true;
    }
}

void Character::cancelChargeStates() {
    charge = {};
    if (!isLocalPlayer) return;
    if (!isDown()) moveLocked = false;
    client.players->repeatedFire = {};
}

/// Charges and transformations end by themselves, should nothing else end them.
bool Character::isChargeOverdue() {
    // Each call counts, so ask at most once a step. At a time scale of 1 the 500th call reports
    // true, at 2 the 1000th.
    return ++chargePhase >= longestChargeSteps * client.platform().steps->timeScale();
}

void Character::stepTransformation() {
    moveLocked = true;
    frame = 17;
    if (isEvery(5)) {
        client.drawableEffects->spawnAt(154, x, y - 10, 2);
        client.drawableEffects->spawnAt(1, x, y + 10, 1);
    }
    if (isChargeOverdue()) transformed = moveLocked = false;
}

bool Character::isChargeComplete() {
    skillUseTime = client.now();
    const std::int64_t charged = skillUseTime - specialStartTime;
    // startCharge sets specialTimeLeft to 50000, so the limit of 10000 ms decides unless something
    // lowers it: 10000 isn't enough yet, 10001 is.
    return charged > longestChargeMs || charged > charge.specialTimeLeft;
}

void Character::stepBeamHold() {
    const int side = client.players->getMyCharacter()->groundSide();
    stepHitTargets();
    stepSkillPose();
    // Teleports and steps that came in meanwhile are thrown away on each step, which keeps the
    // character on its spot.
    pendingTeleport.reset();
    walk = {};
    frame = side == 0 || race == 2 ? 17 : 12;
    showCharge();
    if (isChargeComplete()) releaseBeamHold(side);
    if (isChargeOverdue()) cancelChargeStates();
}

void Character::showCharge() {
    DrawableEffectLists& effects = *client.drawableEffects;
    if (race == 2) {
        if (isEvery(3)) effects.spawnAt(154, x, y - height / 2 + 10, 1);
        if (isEvery(5)) {
            const int dx = client.random->nextIntRange(-20, 20), dy = client.random->nextIntRange(-20, 20);
            effects.spawnAt(114, x + dx, y + dy, 1);
        }
    } else if (race == 1 && isEvery(2)) {
        effects.spawnAt(70, x - 18 * dir, y - height / 2 + 8, 1);
        effects.spawnAt(70, x + 23 * dir, y - height / 2 + 15, 1);
    }
}

void Character::releaseBeamHold(int side) {
    // This comes first because fireCharge sets chargeBeamOn, which a later cancel would wipe.
    cancelChargeStates();
    if (isLocalPlayer) {
        client.players->firedBySkillPress = false;
        if (race == 2) {
            startSkillPose(selectedPose(*this), side);
            client.requests->sendSkillPhase(SkillPhase::chargeReleased);
        } else if (race == 1) {
            fireCharge(*this, side);
        }
    } else if (race == 2) {
        startSkillPose(client.gameData->skillAnimations.get(skillPoseIndex), side);
    }
    if (race == 2 && !isDown()) client.sky->startWhiteFlash(x, y);
}

void Character::stepBeamRise() {
    constexpr int riseSteps = 20;
    stepHitTargets();
    stepSkillPose();
    pendingTeleport.reset();
    walk = {};
    ++charge.chargeTicks;
    // A ceiling at head height cancels the charge without a shot, even after the rise.
    if (client.map->tileHasAllFlags(x, y - height, TileFlag::Ceiling)) return cancelChargeStates();
    // The clock starts with the last rising step. Twenty steps of 3 lift the character by 60, and
    // isChargeComplete is first asked at step 21, when the start time is set.
    if (charge.chargeTicks == riseSteps) specialStartTime = client.now();
    if (charge.chargeTicks <= riseSteps) {
        if (!isDown()) status = CharStatus::Jump;
        vy = -3;
        y += vy;
        frame = 7;
        return;
    }
    if (isChargeComplete()) {
        // For other characters the beam just ends here. The own player fires, and fireCharge wipes
        // chargeOn again if the skill is refused.
        charge.beamOn = false;
        if (!isLocalPlayer) return;
        charge.chargeOn = true;
        return fireCharge(*this, groundSide());
    }
    frame = 32;
    if (race == 0 && isEvery(3)) client.drawableEffects->spawnAt(153, x, y - height, 2);
    if (isChargeOverdue()) cancelChargeStates();
}
