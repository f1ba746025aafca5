/*
 * Runs the fight and the pick-up in short ticks with rests between them. massKillTick first
 * honours the pause, then lets pickStep have the tick, and only then fights monsters or
 * characters. What must last between ticks lies in the pause fields, the pick-up queue and the
 * player's focus, so each step can stop halfway and go on at the next tick. The bool results of
 * the fight steps are not success or failure: true asks for a rest, false wants the next tick at
 * once.
 */
#include "automation/auto_kill_pick.h"

#include <algorithm>
#include <cstdlib>

#include "automation/mass_kill_settings.h"
#include "automation/mod_helper.h"
#include "base/among.h"
#include "base/math_util.h"
#include "base/step_clock.h"
#include "host/client_instance.h"
#include "requests/request_sender.h"
#include "screens/world/world_screen.h"
#include "world/map/item_map.h"
#include "world/monsters/monster.h"
#include "world/monsters/monster_template.h"
#include "world/monsters/move_kind.h"
#include "world/people/character.h"
#include "world/people/players.h"
#include "world/scene.h"
#include "world/skills/skill.h"

namespace {

constexpr int armReach = 48;  ///< a target up to so many pixels away is struck where the player stands

}  // namespace

void AutoKillPick::massKillTick() {
    constexpr int restMs = 100;
    const CharacterPtr player = client.players->getMyCharacter();
    // Picking up comes before the fight switches are read, so it works with both of them off.
    // isPaused has to come first, or the rests set by pickStep would have no effect.
    if (isPaused() || !player->canAct() || pickStep()) return;
    const MassKillSettings& settings = *client.massKill;
    if (!settings.massKill && !settings.massKillPlayers) return;
    // While he recovers, neither fight step is called and the tick just rests. If both fights are
    // switched on, only monsters are fought.
    if (player->isStillRecovering() || (settings.massKill ? killMonstersStep() : killCharactersStep()))
        pauseFor(restMs);
}

// The first call fills the queue and ends the tick. Each later one handles the front item, rests
// and fills the queue anew from what lies there. When nothing is left it returns false and the
// fight has the tick; the next call finds the queue empty, closes it and takes a short rest.
bool AutoKillPick::pickStep() {
    constexpr int emptyRestMs = 100, pickRestMs = 500;
    const Character& player = *client.players->getMyCharacter();
    const bool isOnHisWay = player.walk.moveStep || player.vx != 0;
    if (!client.massKill->autoPick || isOnHisWay) return false;  // it would set him back
    const std::vector<ItemMapPtr>& lying = client.scene->mapItems;
    if (pickQueueActive) {
        if (pickQueue.empty()) {
            pickQueueActive = false;
            pauseFor(emptyRestMs);
            return true;
        }
        const ItemMapPtr item = pickQueue.front();
        // The queue dates from an earlier tick, so the item may have left the scene or been taken
        // since.
        if (isAmong(lying, item) && !item->isTaken()) {
            // Where it comes to lie: who stops beside a falling thing hangs in the air.
            if (client.isPrimary()) client.modHelper->moveSelfTo(item->targetX, item->targetY);
            client.requests->pickItem(item->itemId);
            // Counted on the item itself, because the queue is thrown away below; pickKind reads
            // it to give up in the end.
            ++item->pickUpTries;
        }
        pauseFor(pickRestMs);
    }
    pickQueue.clear();
    std::ranges::copy_if(lying, std::back_inserter(pickQueue), [this](const ItemMapPtr& item) {
        return pickKind(*item) != PickItemKind::canNotPickItem;
    });
    if (pickQueue.empty()) return false;
    pickQueueActive = true;
    return true;
}

// The refusals come first, and the kinds after them differ only in why the item may be fetched.
// pickStep treats all but canNotPickItem alike.
PickItemKind AutoKillPick::pickKind(const ItemMap& item) const {
    constexpr int nobody = -1, atHand = 99;
    const MassKillSettings& settings = *client.massKill;
    const Character& player = *client.players->getMyCharacter();
    if (item.isTaken()) return PickItemKind::canNotPickItem;
    if (item.ownerId != nobody && item.ownerId != player.charId && !settings.pickAll)
        return PickItemKind::canNotPickItem;
    // The bound itself still passes: with a maximum of 3, an item at 3 tries gets a fourth
    // request.
    if (item.pickUpTries > MassKillSettings::maxPickTries) return PickItemKind::canNotPickItem;
    if (item.itemTemplate && std::ranges::count(settings.noPickList, item.itemTemplate->id))
        return PickItemKind::canNotPickItem;
    if (client.players->isThrownAway(item)) return PickItemKind::canNotPickItem;
    // A square and not a circle: 99 off on both axes is at hand, 100 off on one is not.
    const bool isAtHand =
        std::abs(player.x - item.targetX) <= atHand && std::abs(player.y - item.targetY) <= atHand;
    if (settings.pickFar || isAtHand) return PickItemKind::pickItemNormal;
    if (isTraining()) return PickItemKind::pickItemTraining;
    return settings.massKill ? PickItemKind::pickItemMassKill : PickItemKind::canNotPickItem;
}

// Keeps to one monster until it is no longer targetable, then chooses anew. With nothing to strike
// he goes to the fallback's home and waits, except in training, where the tick just rests.
bool AutoKillPick::killMonstersStep() {
    const CharacterPtr player = client.players->getMyCharacter();
    if (player->focusMonster && !isTargetable(*player->focusMonster)) player->focusMonster = nullptr;
    if (!player->focusMonster) {
        const MonsterPtr nearest = nearestTargetable();
        const MonsterPtr chosen = nearest || isTraining() ? nearest : fallbackTarget();
        if (!chosen) return true;
        player->setFocus(chosen);
        if (!nearest) return approach(chosen->homeX, chosen->homeY);
        if (isTraining() && !comeTo(chosen->homeX, chosen->homeY)) return false;
    }
    const SkillPtr skill = findReadySkill();
    // Passes a pointer of its own, so the monster stays the same for strike even if the focus
    // changes on the way.
    return !skill || strike(MonsterPtr(player->focusMonster), skill);
}

// One blow at most: puts the monster at its home position, gets the skill selected, closes in if
// needed and only then strikes. A call that has to approach ends there, and a later tick strikes.
bool AutoKillPick::strike(const MonsterPtr& monster, const SkillPtr& skill) {
    constexpr int flyingSteps = 50;
    const CharacterPtr player = client.players->getMyCharacter();
    monster->x = monster->homeX;
    monster->y = monster->homeY;
    if (skill != player->selectedSkill) {
        if (client.isPrimary()) {
            client.players->selectSkill(skill->skillTemplate->templateId);
            player->selectedSkill = skill;
        } else {
            client.world->pressSkill(skill);
        }
    }
    // Exactly armReach away is still close enough.
    if (MathUtil::distance(monster->homeX, monster->homeY, player->x, player->y) > armReach)
        return approach(monster->homeX, monster->homeY);

    const MonsterTemplate* kind = monster->getTemplate();
    // One pixel below a flyer's home the player is held in the air. An instance that isn't primary
    // does so only at every fiftieth count of the step clock.
    if (kind && kind->moveKind == MoveKind::flyer &&
        (client.isPrimary() || client.stepClock->stepCounter % flyingSteps == 0))
        holdAt(monster->homeX, monster->homeY + 1);
    if (skill->skillTemplate->isAttack()) {
        attackMonster(monster);
        if (client.isPrimary())
            client.world->pressSkill(player->selectedSkill);
        else
            markSkillUsed(skill);
    } else if (skill->skillTemplate->isForSelf()) {
        client.modHelper->selectObject(monster);
    }
    return true;
}

// The counterpart of killMonstersStep, without a fallback: with nobody to attack it rests. A newly
// chosen character is always come to first, and with teleportToTarget the attack waits for the
// next tick.
bool AutoKillPick::killCharactersStep() {
    const CharacterPtr player = client.players->getMyCharacter();
    if (player->focusChar && !player->canAttackCharacter(player->focusChar.get()))
        player->focusChar = nullptr;
    if (!player->focusChar) {
        const CharacterPtr chosen = lastAttackableCharacter();
        if (!chosen) return true;
        player->setFocus(chosen);
        if (!comeTo(chosen->x, chosen->y)) return false;
    }
    const CharacterPtr target = player->focusChar;
    const SkillPtr skill = findReadySkill();
    if (!skill) return true;
    if (skill != player->selectedSkill) client.world->pressSkill(skill);
    if (MathUtil::distance(target->x, target->y, player->x, player->y) > armReach)
        return approach(target->x, target->y);
    client.modHelper->selectObject(target);
    return true;
}

/// Beside a flyer he stays in the air until the fight is switched off.
void AutoKillPick::holdAt(int x, int y) {
    client.modHelper->moveSelfTo(x, y);
    // A reference, so the change reaches the character. Only a fall becomes a stand; any other
    // status is kept.
    int& status = client.players->getMyCharacter()->status;
    if (status == CharStatus::Fall) status = CharStatus::Stand;
}

void AutoKillPick::jumpTo(int x, int y) {
    constexpr int near = 19;
    const Character& player = *client.players->getMyCharacter();
    // Small offsets are left alone so that he isn't moved again at each tick: 19 off on both axes
    // stays, 20 on one jumps.
    if (std::abs(x - player.x) > near || std::abs(y - player.y) > near) holdAt(x, y);
}

bool AutoKillPick::comeTo(int x, int y) {
    // False even when he was near enough not to be moved. The focus is set by then, so the next
    // tick skips this call and goes on to the skill.
    if (client.massKill->teleportToTarget) {
        jumpTo(x, y);
        return false;
    }
    holdAt(x, y);
    return true;
}

bool AutoKillPick::approach(int x, int y) {
    constexpr int aligned = 10;
    if (client.massKill->teleportToTarget) {
        jumpTo(x, y);
        return false;
    }
    const Character& player = *client.players->getMyCharacter();
    // Only x counts here, so he is also "here" when far above or below the target.
    const bool isHere = std::abs(x - player.x) <= aligned;
    if (isHere && player.y < y && player.isOnGround())
        client.modHelper->moveSelfTo(x, y);  // no walk leads down through the ground
    else
        walkTo(x, y);
    return !isHere;  // in a fast game he would be back on the ground after a rest
}

// No skill is chosen while the pose of the last one still plays. Readiness is asked once more
// because chooseSkill may return an unready skill.
SkillPtr AutoKillPick::findReadySkill() {
    if (client.players->getMyCharacter()->getSkillPoseFrames()) return nullptr;
    const SkillPtr skill = chooseSkill();
    return skill && isSkillReady(skill) ? skill : nullptr;
}

// Ends the pause itself when the time is up: one of 100 begun at 5000 is over at 5100.
bool AutoKillPick::isPaused() {
    if (paused && client.now() - pauseStart >= pauseLength) paused = false;
    return paused;
}

// Replaces a running pause and doesn't add to it.
void AutoKillPick::pauseFor(int ms) {
    paused = true;
    pauseStart = client.now();
    pauseLength = ms;
}
