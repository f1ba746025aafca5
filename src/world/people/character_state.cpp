/*
 * Applies what changes a character's condition: blows, death, revival, vanishing, teleports,
 * binding and effects on the body. An expected blow waits in a list; landing it takes the HP and
 * carries out a death that was waiting for it. Some deaths and all teleports are only noted here,
 * and the character's update step acts on them later. A told HP total replaces the counted one, so
 * open blows land before it is set.
 */
#include <algorithm>
#include <memory>
#include <utility>

#include "host/client_instance.h"
#include "requests/request_sender.h"
#include "ui/dialogs.h"
#include "ui/panel_base.h"
#include "ui/world_base.h"
#include "world/effects/effect_animation.h"
#include "world/effects/flying_texts.h"
#include "world/people/character.h"
#include "world/people/players.h"
#include "world/scene.h"

namespace {

constexpr int hurtFrames = 6;

/// The player's bars stand still for a moment, so that the loss shows.
void holdOwnBars(ClientInstance& client) {
    auto& bars = client.players->bars;
    bars.hpHold = bars.mpHold = true;
    bars.hpHoldSteps = bars.mpHoldSteps = 0;
}

}  // namespace

/// The HP counted here may be off by a little: only the server says who has fallen.
void Character::takeDamage(std::int64_t hpLoss, std::int64_t kiLoss, bool critical, bool shown) {
    constexpr int hitStrip = 80;
    // Damage leaves at least 1 HP, and someone already at 0 stays there: 100 less 130 gives max(1,
    // -30) = 1, while 0 less 30 gives max(0, -30) = 0.
    hp = std::max(std::min<std::int64_t>(hp, 1), hp - hpLoss);
    mp = std::max<std::int64_t>(0, mp - kiLoss);
    if (isLocalPlayer) holdOwnBars(client);
    if (hpLoss > 0) hurtTicks = hurtFrames;
    if (shown || pkType != PkType::practice) showDamage(hpLoss, critical);
    playStripOnSelf(hitStrip, 1);
    if (!dieOnNextHit) return;
    // Cleared before die(), which for the own player would otherwise only put the death off again.
    dieOnNextHit = false;
    die(groundX, groundY);
}

// The returned pointer is also a claim on the blow: landLostBlows() lands it once nobody but the
// list holds it, or after 3 seconds. A due time set by the caller is overwritten.
BlowPtr Character::expectBlow(Blow blow) {
    constexpr std::int64_t longestWayMs = 3000;
    blow.due = client.now() + longestWayMs;
    return blows.emplace_back(std::make_shared<const Blow>(blow));
}

// The result lines up with struck, index by index; a null stays where there is no character or no
// loss for it.
std::vector<BlowPtr> expectBlows(const std::vector<CharacterPtr>& struck,
                                 const std::vector<std::int64_t>& losses) {
    std::vector<BlowPtr> blows(struck.size());
    for (std::size_t i = 0; i < std::min(struck.size(), losses.size()); ++i)
        if (struck[i]) blows[i] = struck[i]->expectBlow({.hp = losses[i]});
    return blows;
}

// Taken by value, because landBlows() passes the list's own element, which the erase destroys. A
// blow no longer in the list does nothing, so none costs HP twice.
void Character::landBlow(BlowPtr blow) {
    if (std::erase(blows, blow) != 0) takeDamage(blow->hp, blow->ki, blow->isCritical, blow->isShown);
}

void Character::landBlows() {
    while (!blows.empty()) landBlow(blows.front());
}

void Character::takeToldHp(std::int64_t told) {
    // With 100 HP, an open blow of 30 and 70 told, landing first ends at 70; landing it later
    // would leave 40.
    landBlows();
    hp = told;
}

void Character::showDamage(std::int64_t hpLoss, bool critical) {
    const int top = y - height;
    if (hpLoss <= 0)
        return client.flyingTexts->addMiss(x, top,
                                           isLocalPlayer ? FlyingColour::ownMiss : FlyingColour::miss);
    client.flyingTexts->addLoss(hpLoss, x, top, critical ? FlyingColour::critical : FlyingColour::hit);
}

// Shows a hit without taking HP. hitReaction makes stepShownHp() hold the shown HP still for a
// while.
void Character::playHitReaction() {
    constexpr int hitStrip = 8;
    if (isLocalPlayer) holdOwnBars(client);
    hurtTicks = hurtFrames;
    playStripOnSelf(hitStrip, 1);
    hitReaction = true;
    hitTicks = 0;
}

/// Death ends what held the character and what it was about to do. The own one waits for the blow that kills
/// it, but not for ever: its attacker may be gone.
void Character::die(int targetX, int targetY) {
    constexpr int gongSkill = 14;
    constexpr std::int64_t longestWaitMs = 2000;
    poseState = 0;
    transformed = charge.beamOn = false;
    // The flag stays set, so either takeDamage() ends the wait with the next blow or
    // carryOutDeath() does when the time is up.
    if (isLocalPlayer && dieOnNextHit) {
        pendingDeath = {.x = targetX, .y = targetY, .due = client.now() + longestWaitMs};
        return;
    }
    pendingDeath.reset();
    dieOnNextHit = false;
    if (posing.skillPose) endSkillPose();
    holds = {};
    away.swallowed = false;
    if (isLocalPlayer) {
        client.players->nextMap.freeHands();
        if (blinding.eyesClosed) endBlinding();
        // Has to follow endBlinding(), which unlocks the own player's movement.
        moveLocked = true;
        for (const CharacterPtr& other : client.scene->characters)
            if (other) other->duelCharId = nobodyId;
        for (PanelBase* panel : {client.dialogs->panel, client.dialogs->panel2})
            if (panel) panel->itemPopup = nullptr;
    } else {
        cancelChargeStates();
        moveQueue.clear();
    }
    blinding = {};
    walk = {};
    status = CharStatus::DeadFly;
    stateTicks = 0;
    stateTargetX = targetX;
    stateTargetY = targetY;
    hp = 0;
    duelCharId = nobodyId;
    if (isLocalPlayer && selectedSkill && selectedTemplateId() != gongSkill) cancelChargeStates();
    pkType = 0;
}

void Character::scheduleDeath(int targetX, int targetY) {
    pendingDeath = {.x = targetX, .y = targetY, .due = client.now()};
}

void Character::reviveFull() {
    constexpr int reviveStrip = 109;
    // Open blows land in here and may still kill him, so getUp() has to come after.
    takeToldHp(hpMax);
    mp = mpMax;
    getUp();
    playStripOnSelf(reviveStrip, 2);
    if (!isLocalPlayer) return;
    client.dialogs->world->endRevival();
}

/// Death is over, also one that was only announced. Who died in the air falls.
void Character::getUp() {
    pendingDeath.reset();
    dieOnNextHit = serverDead = moveLocked = false;
    standOrFall();
    if (!isLocalPlayer) return;
    client.players->refuseNextMap();
    client.players->nextMap.end();  // an exit may ask again
}

void Character::standOrFall() {
    moveParam = 0;
    halt();
    status = isOnGround() ? CharStatus::Stand : CharStatus::Fall;
}

void Character::startVanish() {
    away.vanished = true;
    playEffect(107, x, y + 25, 3, 15, 1);
}

void Character::endVanish() {
    away.vanished = false;
    playEffect(107, x, y + 25, 3, 10, 1);
}

void Character::clearHoldEffect() {
    holds.holdByEffect = false;
    holds.holdEffect = nullptr;
}

// Only notes the place; landTeleport() moves him in a later update, and a second call before that
// replaces the first.
void Character::scheduleTeleport(int toX, int toY, int kind) {
    teleportPending = true;
    teleportX = toX;
    teleportY = toY;
    teleportKind = kind;
    if (!isLocalPlayer) return;
    client.dialogs->panel->back();
    if (client.dialogs->panel2) client.dialogs->panel2->back();
}

void Character::startBindState(int kind) {
    constexpr int release = 1, fusion = 4, lastingFusion = 5, otherFusion = 6;
    boundTicks = 0;
    if (kind >= fusion && kind <= otherFusion) {
        if (isLocalPlayer) client.requests->fusion(kind);
        playEffect(kind <= lastingFusion ? 34 : 38, x, y + 12, 2, 1, -1);
    }
    if (isLocalPlayer) client.dialogs->panel->closeNow();
    bound = true;
    periodicEffectFlag = kind != release;
}

void Character::endBindState() {
    bound = false;
    boundTicks = 0;
}

EffectAnimationPtr Character::findCharEffect(int effectId) const {
    const auto found = std::ranges::find(charEffects, effectId, &EffectAnimation::effectId);
    return found == charEffects.end() ? nullptr : *found;
}

void Character::addCharEffect(EffectAnimationPtr effect) {
    // No null gets in, as the searches by id read through the pointers.
    if (!effect) return;
    removeCharEffect(0, effect->effectId);
    charEffects.push_back(std::move(effect));
}

// Mode -1 empties the list and ignores the id; any other mode removes the one effect with that id,
// if there is one.
void Character::removeCharEffect(int mode, int effectId) {
    constexpr int all = -1;
    if (mode == all) return charEffects.clear();
    const auto found = std::ranges::find(charEffects, effectId, &EffectAnimation::effectId);
    if (found != charEffects.end()) charEffects.erase(found);
}
