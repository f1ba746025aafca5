/*
 * Moves a monster through its states: standing, moving, resting, attacking, injured, dying and
 * gone. One call of `update` first refreshes the holds, then runs the method of the current state,
 * which also picks the next one. States reuse the same fields: `vy` is a waiting count when
 * standing or resting, a delivery flag when attacking and a speed when falling, so a change of
 * state must leave them fit for the next. Attacks begin in `attackCharacter` or `attackMonster`,
 * which set `hitPending`; the hit then comes from the attack itself or, if that was cut short,
 * from a later update.
 */
#include <algorithm>
#include <cstdlib>
#include <utility>

#include "base/byte_conv.h"
#include "base/game_sound.h"
#include "base/logger.h"
#include "base/step_clock.h"
#include "base/whole_seconds.h"
#include "gfx/game_display.h"
#include "host/client_instance.h"
#include "world/effects/drawable_effect.h"
#include "world/effects/effect_animation.h"
#include "world/map/map_tiles.h"
#include "world/monsters/monster.h"
#include "world/monsters/monster_frame_set.h"
#include "world/monsters/monster_template.h"
#include "world/monsters/move_kind.h"
#include "world/people/character.h"
#include "world/people/players.h"
#include "world/scene.h"

namespace {

/// The two frames of a monster that was hit.
struct HurtPair {
    int first, last;
};
constexpr HurtPair hurtPairOf(int templateId) {
    return monsterFrameSet(templateId) == MonsterFrameSet::sixteen ? HurtPair{1, 15} : HurtPair{10, 11};
}

constexpr bool roamsByTime(int templateId) {
    return templateId == 95 || templateId == 118;
}

/// Only a point to fly to, for projectiles whose target is no character. Under a negative id no hit shows.
CharacterPtr pointToHit(ClientInstance& client, int x, int y, int charId) {
    const auto point = std::make_shared<Character>(client);
    point->charId = charId;
    point->x = x;
    point->y = y;
    return point;
}

}  // namespace

void Monster::update() {
    if (heldBySkill) return;
    applyServerFrameTables();
    updateHolds();
    // Comes before the readiness check, which may end the step, so a monster that vanished in
    // mid-attack still lands its blow.
    if (state == MonsterState::Gone) deliverPendingHit();
    if (!isReady()) return;
    if (snapToGround) findGround();
    // An attack owns its pending hit, so it branches off before the general delivery below; a held
    // one just pauses with its hit still pending.
    if (state == MonsterState::Attack) {
        if (!isHeld()) updateAttack();
        return;
    }
    deliverPendingHit();
    if (state == MonsterState::Dying) return updateDying();
    if (state == MonsterState::Injured) return updateInjured();
    if (state == MonsterState::FallIn) return fallIn();
    if (isHeld()) {
        if (state == MonsterState::Move && heldBy.none()) bob();  // it hangs in the air
        return;
    }
    injuredTimer = 0;
    if (state == MonsterState::Stand) {
        updateStand();
    } else if (state == MonsterState::Move) {
        updateMove();
    } else if (state == MonsterState::Rest && ++vy > monsterId % 5 + 40) {
        // `vy` counts the rest: monster 7 leaves on the step that brings it above 42, and lifts
        // off by 2 pixels.
        y -= 2;
        vy = 0;
        state = MonsterState::Move;
    }
}

void Monster::fallIn() {
    injuredTimer = 0;
    // Speed grows by one each step, so 10 pixels from rest take four steps, 1 + 2 + 3 + 4; an
    // overshoot is cut back to `homeY`.
    y += ++vy;
    if (y < homeY) return;
    y = homeY;
    vy = 0;
    state = MonsterState::Move;
}

/// What shows that something holds it, and the pose and end of a hold for some seconds.
void Monster::updateHolds() {
    constexpr int layer = 3, burstEffect = 41;
    const int tick = client.stepClock->stepCounter;
    const auto playAtFeet = [&](int effectId, int atY, int loops) {
        client.effectAnimations->addEffect(
            std::make_shared<EffectAnimation>(client, effectId, x, atY, layer, loops, 1));
    };
    if (heldBy[holdSkill::freezing] && tick % 5 == 0)
        client.drawableEffects->spawnAt(effectStrip::held, x, y, 1);
    if (heldBy[holdSkill::sleeping] && tick % 10 == 0) playAtFeet(burstEffect, y, 1);
    fireBeamAnswers();
    if (heldBy[holdSkill::lockOn] && tick % 5 == 0) playAtFeet(holdSkill::lockOn, y + 24, 5);
    if (!timedHold) return;

    if (tick % 5 == 0) client.drawableEffects->spawnAt(effectStrip::held, x, y, 1);
    holdSeconds -= takeSeconds(holdTick, client.now());
    if (holdSeconds < 0) {
        timedHold = false;
        holdSeconds = 0;
    }
    if (playHurtTable()) return;
    const HurtPair hurt = hurtPairOf(templateId);
    // The pair 1 and 15 shows 15 for ticks 0 to 5 of each 20 and 1 for the rest; the pair 10 and
    // 11 shows 10 first, then 11.
    const bool startsWithLast = hurt.first == 1;
    curFrame = (tick % 20 < 6) == startsWithLast ? hurt.last : hurt.first;
}

/// Sparks fly to everyone who stands charging a beam.
void Monster::fireBeamAnswers() {
    constexpr int beamPose = 32, sparkKind = 25, anybody = 0;
    // Monster 10 fires at most on every 35th step; 64 bits keep a large id from overflowing when
    // doubled.
    const std::int64_t pause = std::int64_t{2} * monsterId + 15;
    if (client.display->lowGraphics || state < MonsterState::Stand ||
        client.stepClock->stepCounter % pause != 0)
        return;
    const auto answer = [&](const CharacterPtr& character) {
        if (!character || !character->charge.beamOn || character->frame != beamPose || character->race != 0)
            return;
        client.drawableEffects->spawnFlyingEffect(
            x + dir * width, y, nullptr,
            pointToHit(client, character->x, character->y - character->height, anybody), sparkKind,
            Arrival::flashes);
    };
    std::ranges::for_each(client.scene->characters, answer);
    answer(client.players->getMyCharacter());
}

/// A hit that its attack didn't get to land counts all the same.
void Monster::deliverPendingHit() {
    if (!hitPending) return;
    hitPending = false;
    deliverHit();
}

void Monster::deliverHit() {
    // The exchange empties `blow`, so it is handed over once; a monster target has no blow and is
    // only set injured.
    if (targetChar)
        targetChar->landBlow(std::exchange(blow, nullptr));
    else if (targetMonster)
        targetMonster->setInjured();
}

/// Who is near is bitten, others are shot at.
void Monster::turnToAttack(int targetX, int targetY) {
    hitPending = true;
    state = MonsterState::Attack;
    vx = vy = tableIndex = 0;
    dir = facingFrom(x, targetX);
    // Both distances must be under twice the monster's size: at width 30, 59 pixels away is near
    // and 60 is not.
    const bool isNear = std::abs(targetX - x) < 2 * width && std::abs(targetY - y) < 2 * height;
    ranged = isNear ? 0 : 1;
}

void Monster::attackCharacter(CharacterPtr target) {
    if (!target) return;
    // One target at a time is kept, as `deliverHit` prefers `targetChar` whenever it is set. The
    // blow is obtained from the target now and handed back to it when the hit lands.
    targetMonster = nullptr;
    targetChar = std::move(target);
    blow = targetChar->expectBlow({.hp = hitDamage, .ki = hitDamage2, .isShown = true});
    turnToAttack(targetChar->x, targetChar->y);
}

void Monster::attackMonster(MonsterPtr target) {
    if (!target) return;
    targetChar = nullptr;
    blow = nullptr;
    targetMonster = std::move(target);
    const int targetX = targetMonster->x;
    turnToAttack(targetX, targetMonster->y);
    // A biter jumps to one width from its target, on the side it came from: from 100 towards 150
    // at width 30 it lands on 120.
    if (ranged == 0) x = x < targetX ? targetX - width : targetX + width;
}

void Monster::setInjured() {
    constexpr int recoil = 10, farthest = 29;
    // A hit doesn't interrupt an attack, and a second hit doesn't restart the timer.
    if (hp < 1 || isDead() || state == MonsterState::Attack || state == MonsterState::Injured) return;
    injuredTimer = 4;
    state = MonsterState::Injured;
    const MonsterTemplate* kind = getTemplate();
    if (kind && kind->moveKind != MoveKind::still && std::abs(x - homeX) <= farthest) x -= dir * recoil;
}

void Monster::startDying() {
    hp = 0;
    knockAway = true;
    client.logger->debugLog("MOB DIEEEEEEEEEEEEEEEEEEEEEEEEEEEEEEe");
    startFall(-dir, -3);
}

void Monster::comeBack() {
    state = MonsterState::Move;
    x = homeX;
    y = homeY;
    knockAway = deathDone = false;
    releaseAllHolds();  // those of its former life
}

void Monster::startFall(int speedX, int speedY) {
    state = MonsterState::Dying;
    // While dying, `ranged` counts ticks on the ground, so it must start at 0 or the monster would
    // blink in the air and be gone too early.
    ranged = 0;
    vx = speedX;
    vy = speedY;
}

void Monster::nextFrame(const std::vector<int>& table) {
    if (table.empty()) return;
    // After the last frame the index rests one past the end and wraps only on the next call;
    // `updateAttack` reads that as the end of the animation.
    if (tableIndex < 0 || tableIndex >= std::ssize(table)) tableIndex = 0;
    curFrame = table[static_cast<std::size_t>(tableIndex++)];
}

// Returns false when the monster has no such frames, and the caller then picks from its hurt pair.
bool Monster::playHurtTable() {
    const bool isServers = usesServerFrames();
    if (!isServers && monsterFrameSet(templateId) != MonsterFrameSet::six) return false;
    showFrameByTick(isServers ? hurtFrames : meleeFrames);
    return true;
}

void Monster::showFrameByTick(const std::vector<int>& table) {
    if (!table.empty())
        curFrame = table[static_cast<std::size_t>(client.stepClock->stepCounter) % table.size()];
}

void Monster::findGround() {
    constexpr int mostSteps = 30;
    const MapBackground& map = *client.map;
    groundX = x;
    groundY = y;
    // A tile with any flag at the feet keeps the shadow there. Otherwise up to 30 tiles below are
    // searched, and with no ground found the shadow ends 30 tiles down.
    if (map.tileFlagsAtPixel(x, y) != 0) return;
    for (int step = 0; step < mostSteps; ++step) {
        groundY += MapBackground::tileSize;
        if (!map.tileHasAllFlags(groundX, groundY, TileFlag::Ground)) continue;
        groundY = MapBackground::snapYToTile(groundY);
        return;
    }
}

void Monster::updateStand() {
    constexpr int near = 80;
    nextFrame(standFrames);
    const int kind = getTemplate()->moveKind;
    const auto isNear = [&](const auto& target) { return target && std::abs(target->x - x) <= near; };
    if (MoveKind::mayMove(kind)) {
        // Patience is 0 to 2 steps for flyers and 10 to 19 for others, by id, so a group doesn't
        // set off at once.
        const int patience = MoveKind::isFlyer(kind) ? monsterId % 3 : monsterId % 10 + 10;
        if (++vy > patience && !isNear(targetChar) && !isNear(targetMonster)) state = MonsterState::Move;
    }
    // The divisor runs from 10 to 29. Without the floor of 0, a `vy` of -10 would make it zero.
    if (client.stepClock->stepCounter % (std::max(0, vy) % 20 + 10) == 0) {
        if (targetChar)
            dir = facingFrom(x, targetChar->x);
        else if (targetMonster)
            dir = facingFrom(x, targetMonster->x);
    }
    if (standHold > 0) {
        --standHold;
        state = MonsterState::Stand;
    }
}

/// `vy` tells whether the hit is delivered, `vx` counts the frames up to it.
void Monster::updateAttack() {
    const std::vector<int>& table = ranged ? rangedFrames : meleeFrames;
    const int length = static_cast<int>(table.size());
    const int tick = client.stepClock->stepCounter;
    const int cameraX = client.scene->camera.x;
    if (tableIndex < length) {
        nextFrame(table);
        const bool isInView = x >= cameraX && x <= cameraX + client.display->screenWidth;
        if (isInView && !ranged && tick % 2 == 0) client.sound->playHitSound(false);
    }
    if (vy == 1 && tableIndex >= length) {
        vx = vy = tableIndex = 0;
        state = MonsterState::Stand;
        return;
    }
    if (vy == 0) {
        const MonsterTemplate& kind = *getTemplate();
        const bool keepsHome = monsterFrameSet(templateId) != MonsterFrameSet::slow;
        // Beyond its range a monster hits at once rather than at the end of its frames; the slow
        // set is exempt.
        if (keepsHome && std::abs(x - homeX) > kind.range) vy = 1;
        const int targetX = targetChar ? targetChar->x : targetMonster ? targetMonster->x : x + dir;
        const int targetY = targetChar ? targetChar->y : targetMonster ? targetMonster->y : y;
        if (MoveKind::isFlyer(kind.moveKind) && !rooted) y += (targetY - y) / 20;
        // With 8 frames the hit goes out on the eighth step; an empty table gives it on the first.
        if (++vx > length - 1 || vy == 1) {
            vy = 1;
            // Without this, `update` would deliver the same hit again after the attack.
            hitPending = false;
            if (ranged)
                shootAtTarget();
            else
                deliverHit();
        }
        dir = facingFrom(x, targetX);
    }
    const bool shakesTheGround = (templateId == 88 && ranged) || templateId == 89;
    if (tableIndex == 5 && shakesTheGround && targetChar &&
        targetChar->charId == client.players->getMyCharacter()->charId)
        client.scene->shakeTime = 2;
}

void Monster::shootAtTarget() {
    constexpr int nobody = -100;
    if (!targetChar && !targetMonster) return;
    client.drawableEffects->spawnFlyingEffect(
        x + dir * width, y, std::exchange(blow, nullptr),
        targetChar ? targetChar : pointToHit(client, targetMonster->x, targetMonster->y, nobody),
        getTemplate()->arrowKind);
}

void Monster::updateMove() {
    const MonsterTemplate& kind = *getTemplate();
    if (knockAway) return startFall(8 * (lastAttacker ? lastAttacker->dir : -dir), -5);
    if (frozen) return;
    if (rooted || halted || kind.range == 0) return nextFrame(standFrames);
    if (roamsByTime(templateId)) return roamByTime(kind.range, client.now());
    if (kind.moveKind == MoveKind::still) {
        curFrame = 0;
        if (monsterFrameSet(templateId) == MonsterFrameSet::six) showFrameByTick(standFrames);
    } else if (kind.moveKind == MoveKind::flyer) {
        fly(kind);
    } else if (kind.moveKind == MoveKind::landingFlyer) {
        flyAndLand(kind);
    } else if (kind.moveKind > MoveKind::still && kind.moveKind <= MoveKind::lastWalker) {
        walk(kind);
    }
}

void Monster::walk(const MonsterTemplate& kind) {
    const int odd = client.stepClock->stepCounter % 2;
    if (kind.speed == 1 && odd) return;
    // Speed 1 moves a pixel every other step, speed 2 alternates 2 and 1, and from 3 up odd ids go
    // one pixel faster.
    const int step = kind.speed == 1 ? 1 : kind.speed >= 3 ? kind.speed + monsterId % 2 : kind.speed - odd;
    x += dir * toSignedByte(step);
    // Sets the direction by side instead of flipping it, so a monster several steps outside its
    // range keeps heading home.
    if (x > homeX + kind.range)
        dir = -1;
    else if (x < homeX - kind.range)
        dir = 1;
    keepClearOfPlayer(kind.range);
    stepWalkFrame();
}

void Monster::keepClearOfPlayer(int range) {
    const int playerX = client.players->getMyCharacter()->x;
    const int gap = std::abs(x - playerX);
    if (gap > 39 || std::abs(x - homeX) >= range) return;
    dir = x <= playerX ? 1 : -1;
    // With the player at 100, a monster at 85 faces right and backs off to 75.
    if (gap <= 19) x -= 10 * dir;
    state = MonsterState::Stand;
    standHold = 20;
}

void Monster::fly(const MonsterTemplate& kind) {
    const int step = toSignedByte(monsterId % 2 + kind.speed);
    x += dir * step;
    if (client.stepClock->stepCounter % 10 >= 3) y += vdir * step;
    turnAtHome(kind.range);
    nextFrame(walkFramesBig);
}

void Monster::flyAndLand(const MonsterTemplate& kind) {
    const int tick = client.stepClock->stepCounter;
    const int step = toSignedByte(monsterId % 2 + kind.speed);
    x += dir * step;
    if (tick % 10 >= 3) y += vdir * toSignedByte(step + (monsterId % 2 + tick) % 2);
    turnAtHome(kind.range);
    if (!client.map->tileHasAllFlags(x, y, TileFlag::Ground)) return;
    // Set before the landing test, so it heads upwards both after skimming the ground and after a
    // rest.
    vdir = -1;
    // Touching ground lands it only on ticks 6 to 9 of each ten; Rest then counts in `vy`, hence
    // the reset.
    if (tick % 10 < 6) return;
    y = MapBackground::snapYToTile(y);
    vy = 0;
    state = MonsterState::Rest;
}

void Monster::turnAtHome(int range) {
    const int tick = client.stepClock->stepCounter;
    if (x > homeX + range || x < homeX - range) {
        dir = x > homeX + range ? -1 : 1;
        state = MonsterState::Stand;
        vy = 0;
        standHold = tick % 20 + 20;
    }
    if (y > homeY + 24)
        vdir = -1;
    else if (y < homeY - tick % 10 - 20)
        vdir = 1;
}

void Monster::bob() {
    if (getTemplate()->moveKind != MoveKind::flyer) return;
    // Only the painted offset changes, ten pixels one way and ten back; `y` stays.
    bobOffset += bobUp ? -1 : 1;
    if (++bobStep < 10) return;
    bobStep = 0;
    bobUp = !bobUp;
}

void Monster::roamByTime(int range, std::int64_t now) {
    constexpr std::int64_t pixelsASecond = 105, longestStep = 100, framePeriod = 80;
    const std::int64_t passed = now - roamLastTick;
    roamLastTick = now;
    // A long pause or a clock that didn't advance moves nothing, so the monster doesn't leap after
    // a gap.
    if (passed < 1 || passed > longestStep) {
        roamRemainder = 0;
        return;
    }
    // Sixteen milliseconds give 1680 thousandths: one pixel now and 680 carried, so short steps
    // lose nothing.
    const std::int64_t thousandths = passed * pixelsASecond + roamRemainder;
    roamRemainder = thousandths % 1000;
    if (thousandths < 1000) return;
    const int reach = std::max(0, range);
    x = std::clamp(x + static_cast<int>(thousandths / 1000) * dir, homeX - reach, homeX + reach);
    if (x == homeX + reach * dir) dir = -dir;
    if (roamFrameTick != 0 && now - roamFrameTick < framePeriod) return;
    stepWalkFrame();
    roamFrameTick = now;
}

void Monster::updateInjured() {
    const HurtPair hurt = hurtPairOf(templateId);
    const bool hasTable = usesServerFrames() || monsterFrameSet(templateId) == MonsterFrameSet::six;
    if (client.stepClock->stepCounter % 4 == 0 && !playHurtTable())
        curFrame = curFrame == hurt.first ? hurt.last : hurt.first;
    const MonsterTemplate& kind = *getTemplate();
    // Monsters with a hurt table leave when the timer runs out; others also wait until the last
    // frame of their pair shows.
    if (--injuredTimer > 0 || !(hasTable || curFrame == hurt.last)) {
        const bool isAtHome = std::abs(x - homeX) < kind.range;
        if (kind.moveKind != MoveKind::still && lastAttacker && isAtHome) x += 2 * lastAttacker->dir;
        return;
    }
    const CharacterPtr attacker = std::move(lastAttacker);
    lastAttacker = nullptr;
    if (attacker && (knockAway || hp == 0)) return startFall(2 * attacker->dir, -3);
    if (hp == 0) return startFall(0, 0);
    state = MonsterState::Move;
    if (attacker) {
        dir = -attacker->dir;
        if (std::abs(x - attacker->x) <= 23) state = MonsterState::Stand;
    }
    // Reached only when it lives on; the falls above return early and keep their speeds.
    vx = vy = ranged = injuredTimer = 0;
}

void Monster::updateDying() {
    constexpr int ticksOnTheGround = 15, highestBounce = 4;
    halted = serverFlagA = rooted = serverFlagC = frozen = false;
    y += vy;
    if (client.stepClock->stepCounter % 2 == 0 && std::abs(vx) >= 2) vx -= vx > 0 ? 1 : -1;
    x += vx;
    if (!playHurtTable()) curFrame = hurtPairOf(templateId).last;
    if (deathDone) return leaveAfterDeath();
    if (client.map->tileHasAllFlags(x, y, TileFlag::Ground)) {
        // The bounce is capped: falling at 7 it rises at 4, falling at 3 it rises at 3.
        vy = -std::min(vy, highestBounce);
        if (ranged == 0) {
            // The first touch starts the count and skips this tick's decrement; afterwards it runs
            // on in the air too.
            ranged = ticksOnTheGround;
            return;
        }
    } else {
        ++vy;
    }
    const bool fellOffTheMap = y > client.map->mapHeightPx;
    // Falling below the map ends the death as well, since a monster that misses the ground never
    // starts the count. Leaving waits for the next update.
    if ((ranged >= 1 && --ranged == 0) || fellOffTheMap) deathDone = true;
}

void Monster::leaveAfterDeath() {
    deathDone = false;
    vx = vy = x = y = injuredTimer = 0;
    // Refilled here, as `comeBack` doesn't touch it.
    hp = getTemplate()->hp;
    state = MonsterState::Gone;
    if (!isPet) return;
    // A pet is taken off the scene, and its links are released before the list lets go of it.
    std::erase_if(client.scene->monsters, [&](const MonsterPtr& other) {
        const bool isItself = other && other->isPet && other->monsterId == monsterId;
        if (isItself) other->releaseLinks();
        return isItself;
    });
}
