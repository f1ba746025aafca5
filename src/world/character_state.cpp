/*
 * Changes a character's condition: damage, death, revival, vanishing, holds, binding and attached
 * effects. Most methods set plain fields that other code reads later, and add side effects on
 * bars, panels, input or requests when the character is the local player. Damage leads to death
 * only through dieOnNextHit, not through hp reaching zero. Binding and its end work as a pair
 * around the shared input lock.
 */
#include <algorithm>
#include <array>

#include "gfx/text_table.h"
#include "host/client_instance.h"
#include "panels/game_panel.h"
#include "protocol/request_sender.h"
#include "screens/world_screen.h"
#include "world/character.h"
#include "world/character_shared.h"
#include "world/drawable_effect.h"
#include "world/effect_animation.h"
#include "world/skill.h"

namespace {

constexpr int hurtFrames = 6;
constexpr int hitColour = 0, criticalColour = 3, missColour = 4, ownMissColour = 7;
constexpr int missText = 239;
constexpr int noDuel = -9999;

/// The player's bars stand still for a moment, so that the loss shows.
void holdOwnBars(ClientInstance& client) {
    auto& bars = client.world->bars;
    bars.hpHold = bars.mpHold = true;
    bars.hpHoldSteps = bars.mpHoldSteps = 0;
}

}  // namespace

// Losses are clamped at zero: 30 hp minus 50 leaves 0, not -20. A hit that empties hp does not
// kill by itself; die() is called here only if dieOnNextHit was set beforehand.
void Character::takeDamage(std::int64_t hpLoss, std::int64_t kiLoss, bool critical, bool shown) {
    constexpr int hitStrip = 80, silentFights = 4;
    lastHitCrit = critical;
    lastHitFlag = shown;
    hp = std::max<std::int64_t>(0, hp - hpLoss);
    mp = std::max<std::int64_t>(0, mp - kiLoss);
    if (isLocalPlayer) holdOwnBars(client);
    if (hpLoss > 0) hurtTicks = hurtFrames;
    // With pkType 4 the number appears only when the caller asks for it through shown; with other
    // values it always appears.
    if (shown || pkType != silentFights) showDamage(hpLoss, critical);
    playStripOnSelf(hitStrip, 1);
    if (!dieOnNextHit) return;
    // Must be cleared before die(), which returns early for the local player while this flag is
    // still set.
    dieOnNextHit = false;
    if (isLocalPlayer) client.characterShared->inputLocked = false;
    die(groundX, groundY);
}

// A loss of zero or less counts as a miss and shows text 239, whatever critical says. A loss of
// 150 shows "-150" in colour 3 if critical, else 0. A miss takes colour 7 for the local player and
// 4 for others.
void Character::showDamage(std::int64_t hpLoss, bool critical) {
    const bool isMiss = hpLoss <= 0;
    const std::string text = isMiss ? client.texts->text(missText) : "-" + std::to_string(hpLoss);
    const int colour =
        isMiss ? (isLocalPlayer ? ownMissColour : missColour) : (critical ? criticalColour : hitColour);
    client.world->addFlyingText(text, x, y - height, 0, -2, colour);
}

// Plays a hit without touching hp or mp, and restarts both the hurt and the hit counters.
void Character::playHitReaction() {
    constexpr int hitStrip = 8;
    if (isLocalPlayer) holdOwnBars(client);
    hurtTicks = hurtFrames;
    playStripOnSelf(hitStrip, 1);
    hitReaction = true;
    hitTicks = 0;
}

void Character::die(int targetX, int targetY) {
    constexpr int gongSkill = 14;
    poseState = 0;
    transformed = beamOn = false;
    if (isLocalPlayer) {
        // The pending killing hit will call die() again, so the rest waits for it; the pose,
        // transformation and beam are already reset by then.
        if (dieOnNextHit) return;
        if (eyesClosed) endBlinding();
        moveLocked = true;
        // The local player's death ends the duel mark of all characters in the world, not just its
        // own.
        for (const CharacterPtr& other : client.world->characters)
            if (other) other->duelCharId = noDuel;
        for (GamePanel* panel : {client.panel.get(), client.panel2.get()})
            if (panel) panel->itemPopup = nullptr;
    }
    eyesClosed = false;
    status = CharStatus::DeadFly;
    stateTicks = 0;
    stateTargetX = targetX;
    stateTargetY = targetY;
    hp = 0;
    duelCharId = noDuel;
    // Skill template 14 is the exception: its charge state survives the death.
    if (isLocalPlayer && selectedSkill && selectedTemplateId() != gongSkill) cancelChargeStates();
    pkType = 0;
}

// Only stores the place; status and hp stay as they are until die() runs.
void Character::scheduleDeath(int targetX, int targetY) {
    pendingDeathX = targetX;
    pendingDeathY = targetY;
}

// Undoes the lock, status and empty bars that die() leaves. pkType and duelCharId are not
// restored.
void Character::reviveFull() {
    constexpr int reviveStrip = 109;
    mp = mpMax;
    hp = hpMax;
    stateTicks = stateTargetX = stateTargetY = 0;
    status = CharStatus::Stand;
    moveLocked = serverDead = false;
    playStripOnSelf(reviveStrip, 2);
    if (!isLocalPlayer) return;
    client.world->endRevival();
}

void Character::startVanish() {
    vanished = true;
    playEffect(107, x, y + 25, 3, 15, 1);
}

void Character::endVanish() {
    vanished = false;
    playEffect(107, x, y + 25, 3, 10, 1);
}

void Character::clearHoldEffect() {
    holdByEffect = false;
    holdEffect = nullptr;
}

// Releases the lock-on and the holds together, so that no pointer to a target outlives its flag.
void Character::clearAllHolds() {
    lockOnSkillKind = 0;
    lockedOn = false;
    lockOnChar = nullptr;
    lockOnMonster = nullptr;
    clearHoldEffect();
    holdFlagN = holdFlagP = false;
}

void Character::scheduleTeleport(int toX, int toY, int kind) {
    teleportPending = true;
    teleportX = toX;
    teleportY = toY;
    teleportKind = kind;
    if (!isLocalPlayer) return;
    // The first panel must exist here, while the second may be absent.
    client.panel->back();
    if (client.panel2) client.panel2->back();
}

// Kinds 4 to 6 are fusions: the local player also sends a request, and the effect is 34 for kinds
// 4 and 5 but 38 for kind 6. Kind 1 still binds, but without the periodic effect. The input lock
// set here stays until endBindState() or a killing hit in takeDamage() lifts it.
void Character::startBindState(int kind) {
    constexpr int release = 1, fusion = 4, lastingFusion = 5, otherFusion = 6;
    boundTicks = 0;
    if (kind >= fusion && kind <= otherFusion) {
        if (isLocalPlayer) client.requests->fusion(kind);
        playEffect(kind <= lastingFusion ? 34 : 38, x, y + 12, 2, 1, -1);
    }
    if (isLocalPlayer) {
        client.panel->closeNow();
        client.characterShared->inputLocked = true;
    }
    bound = true;
    periodicEffectFlag = kind != release;
}

void Character::endBindState() {
    bound = false;
    boundTicks = 0;
    if (isLocalPlayer) client.characterShared->inputLocked = false;
}

// The search reads effectId through each pointer, so the list must hold no null; addCharEffect()
// turns nulls away for that reason.
EffectAnimationPtr Character::findCharEffect(int effectId) const {
    const auto found = std::ranges::find(charEffects, effectId, &EffectAnimation::effectId);
    return found == charEffects.end() ? nullptr : *found;
}

void Character::addCharEffect(EffectAnimationPtr effect) {
    if (!effect) return;
    // Removing the same id first keeps one effect per id: a new one replaces the old and goes to
    // the end of the list.
    removeCharEffect(0, effect->effectId);
    charEffects.push_back(std::move(effect));
}

// Mode -1 clears the list and ignores effectId. Any other mode removes the first effect with that
// id, and an unknown id changes nothing.
void Character::removeCharEffect(int mode, int effectId) {
    constexpr int all = -1;
    if (mode == all) return charEffects.clear();
    const auto found = std::ranges::find(charEffects, effectId, &EffectAnimation::effectId);
    if (found != charEffects.end()) charEffects.erase(found);
}
