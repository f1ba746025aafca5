/*
 * Moves a character on by one step of the game. Open blows and death come first, then states that
 * take over the whole step, such as being held, blinded or locked on to a target, and last the
 * ordinary motion and the report of the own player's place. Deaths, blows and teleports that were
 * only noted elsewhere are carried out here. Repeats go by the shared step counter, waits by
 * counters on the character or by the clock. The own player also has the map's borders and exits
 * to look after.
 */
#include <algorithm>
#include <utility>

#include "base/among.h"
#include "base/game_sound.h"
#include "base/math_util.h"
#include "base/percent.h"
#include "base/random_gen.h"
#include "base/step_clock.h"
#include "base/text_util.h"
#include "base/whole_seconds.h"
#include "gfx/game_display.h"
#include "gfx/text_keys.h"
#include "gfx/text_table.h"
#include "host/client_instance.h"
#include "requests/request_sender.h"
#include "ui/command.h"
#include "ui/controls.h"
#include "ui/dialogs.h"
#include "ui/key_map.h"
#include "ui/panel_base.h"
#include "ui/top_hint.h"
#include "ui/world_actions.h"
#include "world/data/game_data_records.h"
#include "world/effects/drawable_effect.h"
#include "world/effects/effect_animation.h"
#include "world/effects/flying_texts.h"
#include "world/map/map_tiles.h"
#include "world/map/map_waypoint.h"
#include "world/map/sky_events.h"
#include "world/monsters/monster.h"
#include "world/people/character.h"
#include "world/people/chat_hint_box.h"
#include "world/people/companion_picture.h"
#include "world/people/players.h"
#include "world/point_rect.h"
#include "world/scene.h"
#include "world/skills/arrow.h"
#include "world/skills/dart.h"
#include "world/skills/skill.h"

namespace {

constexpr int oneSecondMs = 1000;
// Counted in update steps: the bind ends on the hundredth.
constexpr int longestBind = 99;

// Both ends belong to the group, so {14, 20} covers seven pose ids.
struct PoseGroup {
    int first, last;
};
constexpr PoseGroup meleePoses[] = {{0, 6},     {14, 20},   {28, 34},   {63, 69},
                                    {164, 164}, {183, 183}, {186, 186}, {192, 192}};

}  // namespace

void Character::update() {
    // Before the checks below, so that they see the HP after the blows.
    landLostBlows();
    stayAlive();
    if (isLocalPlayer) {
        client.players->waitForNextMap();
        client.players->followFight();
    }
    countPoseTick();
    carryOutDeath();
    if (swallowed() && isOwnSingleton) aimCamera();
    // stepHeldBody() comes first, as it also counts how long the body has been held; behind a
    // vanished() that is true it wouldn't run.
    if (stepHeldBody() || vanished() || swallowed()) return;
    if (attachedEffect) stepCompanion();
    if (diesWithoutHp() && hp < 1 && !isDown()) die(x, y);
    stepShownHp();
    stepHeadMessage();
    if (bigSkill.on) return stepBigSkill();
    if (isDown()) holds = {};  // held in the air, he would never get up
    stepHoldEffects();
    stepBannerEffect();
    if (focusChar && focusChar->y < 0) focusChar = nullptr;
    if (bound && ++boundTicks > longestBind) endBindState();
    if (periodicEffectFlag && isEvery(25)) playStripOnSelf(114, 1);
    // Reached only when none of the states above has ended the step, so a teleport waits while he
    // is held or vanished.
    if (teleportPending) return landTeleport();
    playMotionSounds();
    if (holds.by[holdSkill::dazing]) return;
    if (blinding.eyesClosed) return stepBlinded();
    if (transformed) return stepTransformation();
    if (charge.beamHold) return stepBeamHold();
    if (charge.beamOn) return stepBeamRise();
    if (!stepAttachments()) return;
    if (isHeldByFoe()) return;
    if (holds.lockedOn) return stepLockOn();
    if (hp > 0) regenerate();
    if (isOwnSingleton) aimCamera();
    if (isLocalPlayer) {
        if (stepOwnPlayer()) return;
    } else {
        checkNameOverlap();
        takeNextStep();
    }
    stepMotion();
    if (isLocalPlayer) reportPlace();
}

// Goes by the game's step counter, not one per character, so characters due every 25 steps act in
// the same step. The number must not be 0.
bool Character::isEvery(int steps) const {
    return client.stepClock->stepCounter % steps == 0;
}

EffectAnimationPtr Character::playEffect(int effectId, int atX, int atY, int layer, int loops,
                                         int playsALoop) {
    const auto effect =
        std::make_shared<EffectAnimation>(client, effectId, atX, atY, layer, loops, playsALoop);
    client.effectAnimations->addEffect(effect);
    return effect;
}

// Needs a character that a shared_ptr already owns, so it can't be called from a constructor.
void Character::playStripOnSelf(int stripNumber, int loops) {
    client.drawableEffects->spawnOnCharacter(stripNumber, shared_from_this(), loops);
}

/// Those that only the list still holds, and those that are overdue.
void Character::landLostBlows() {
    // The index stands still after a landing, because landBlow() erases the entry and the next one
    // moves into its place. A use count of 1 means that whoever expected the blow has dropped it.
    for (std::size_t i = 0; i < blows.size();)
        if (blows[i].use_count() == 1 || client.now() >= blows[i]->due)
            landBlow(blows[i]);
        else
            ++i;
}

/// Told that he has no HP left, he hasn't fallen before the server says that, too.
void Character::stayAlive() {
    // Lifting him to 1 keeps the death check in update() from firing. Without a maximum above 0,
    // or once serverDead is set, the HP stays as it is.
    if (isLocalPlayer && hp < 1 && hpMax > 0 && !serverDead && !isDown()) hp = 1;
}

/// A pose runs out also while its character can't go on with it.
void Character::countPoseTick() {
    // The first step only sets poseBegun, so tick 0 lasts a full step: after three steps poseTick
    // has gone up by 2.
    if (posing.skillPose && std::exchange(posing.poseBegun, true)) ++posing.poseTick;
}

void Character::carryOutDeath() {
    if (!pendingDeath || client.now() < pendingDeath->due) return;
    const PendingDeath death = *pendingDeath;
    // With the flag still set, die() would only put the own player's death off by another 2
    // seconds, over and over.
    dieOnNextHit = false;
    die(death.x, death.y);
}

/// True while a skill effect carries the body.
bool Character::stepHeldBody() {
    constexpr int longestHold = 151;
    if (!paintAtEffectPos()) {
        paintAtEffectTicks = 0;
        return false;
    }
    frame = 23;
    // The 151st step in a row lets go of the body by itself, so that nobody hangs there for ever;
    // that step still counts as held.
    if (++paintAtEffectTicks >= longestHold) away.paintAtEffectPos = false;
    return true;
}

void Character::stepCompanion() {
    EffectState& companion = *attachedEffect;
    if (isEvery(3)) {
        const int playerDir = client.players->getMyCharacter()->dir;
        companion.targetX = playerDir == 1 ? x - 20 : x + 20;
        companion.targetY = y - 40;
        companion.facing = x < companion.x ? -1 : 1;
        companion.targetX = std::max(100, std::min(companion.targetX, client.map->mapWidthPx - 100));
    }
    companion.updateCompanion();
}

void Character::stepShownHp() {
    // After a hit reaction the shown HP waits 20 steps and only then slides down to the real
    // value.
    constexpr int hitSteps = 20;
    if (!hitReaction) return easeDown(hpShown, hp);
    if (++hitTicks < hitSteps) return;
    hitTicks = 0;
    hitReaction = false;
}

void Character::stepHeadMessage() {
    if (headMessage.seconds <= 0) return;
    headMessage.time = client.now();
    headMessage.seconds = std::max(0, headMessage.seconds - takeSeconds(headMessage.start, headMessage.time));
}

void Character::stepBigSkill() {
    constexpr int lastPhase = 2;
    if (bigSkill.endTime < client.stepClock->frameTime) bigSkill.phase = lastPhase;
    if (isDown())
        bigSkill.on = false;
    else
        updateBigSkill();
    // update() returns right after this, so stepAttachments(), which otherwise looks for the
    // ground, isn't reached.
    if (active) findGroundBelow();
}

void Character::stepHoldEffects() {
    if (holds.by[holdSkill::lockOn] && isEvery(5)) playEffect(32, x, y + 24, 3, 5, 1);
    if (holds.by[holdSkill::sleeping] && isEvery(10)) playEffect(41, x, y, 3, 1, 1);
    if (holds.by[holdSkill::freezing] && isEvery(5)) playStripOnSelf(effectStrip::held, 1);
    if (!holds.holdByEffect) return;
    const int effectY = y + bodyLift + bodyTop + 73;
    // Belongs to this character and isn't added to the client's running effects, so it is updated
    // and moved by hand below. A fresh one starts every fifth step.
    if (isEvery(5)) holds.holdEffect = std::make_shared<EffectAnimation>(client, 33, x, effectY, 3, 3, 1);
    if (!holds.holdEffect) return;
    holds.holdEffect->updateEffectAnimation();
    holds.holdEffect->x = x;
    holds.holdEffect->y = effectY;
}

/// The server's banner for this character: the effect's id and for how many seconds it shows.
void Character::stepBannerEffect() {
    auto& banners = client.players->bannerTable;
    if (!holdEffectB) {
        if (banners.count() == 0) return;
        const std::string key = std::to_string(charId);
        const std::string* banner = banners.find(key);
        if (!banner) return;
        // The entry reads as id and seconds: "12,30" shows effect 12 for 30 seconds.
        const std::vector<std::string> parts = splitAll(*banner, ",");
        const auto effectId = parseInteger(parts.at(0));
        const auto seconds = parts.size() > 1 ? parseInteger(parts[1]) : std::nullopt;
        // A broken entry is removed, else it would be parsed again in every step.
        if (!effectId || !seconds) return banners.remove(key);
        holdEffectB = std::make_shared<EffectAnimation>(client, *effectId, x, y, 1, -1, -1);
        holdEffectB->expiry = client.now() + std::int64_t{*seconds} * oneSecondMs;
    }
    holdEffectB->updateEffectAnimation();
    holdEffectB->x = x;
    holdEffectB->y = y + bodyLift + bodyTop;
    if (client.now() < holdEffectB->expiry) return;
    holdEffectB = nullptr;
    // Left in the table, the entry would start the banner anew in the next step.
    banners.remove(std::to_string(charId));
}

void Character::landTeleport() {
    teleportPending = false;
    stateTargetX = stateTargetY = stateTicks = 0;
    placeAt(teleportX, teleportY);
    const bool isConfirmed = teleportKind == 1;
    // A confirmed place counts as already reported, so reportPlace() doesn't take the jump for a
    // long way walked.
    if (isConfirmed) {
        lastSentX = x;
        lastSentY = y;
        walk = {};
        skillLocked = false;
    }
    client.drawableEffects->spawnAt(isConfirmed ? effectStrip::skillSmoke : effectStrip::smoke, x, y, 1);
    if (!isDown()) status = isOnGround() ? CharStatus::Stand : CharStatus::Fall;
}

void Character::stepBlinded() {
    if (isEvery(5)) client.drawableEffects->spawnAt(effectStrip::held, x, y, 1);
    frame = 23;
    blinding.eyesClosedTime -= takeSeconds(blinding.eyesClosedTickTime, client.now());
    // Ends below 0, not at 0: from 2 seconds, two whole seconds leave 0 and the third ends it.
    if (blinding.eyesClosedTime < 0) endBlinding();
    if (client.map->tileFlagsAtPixel(x, y) == 0) bobInAir();
}

void Character::endBlinding() {
    blinding = {};
    charge.specialTimeLeft = 0;
    if (!isLocalPlayer) return;
    moveLocked = false;
    client.sky->blindFlash = false;
    client.sky->summon.frame = 0;
}

// Ten steps one way, ten back: with bobUp unset, bodyLift goes from 0 to 10 and returns to 0.
// While he is blinded the lift survives, because update() returns before stepMotion(), which
// clears it outside of flight.
void Character::bobInAir() {
    constexpr int stepsEachWay = 10;
    ++statusTicks;
    bodyLift += bobUp ? -1 : 1;
    if (++bobTicks < stepsEachWay) return;
    bobTicks = 0;
    bobUp = !bobUp;
}

/// False in a vehicle, where nothing else moves.
bool Character::stepAttachments() {
    if (isLocalPlayer && client.display->isTouch) updateMenuButton();
    if (active) findGroundBelow();
    if (inTransport()) return false;
    if (chatBubble) chatBubble->updateChatHintBox();
    if (trailTicks > 0) --trailTicks;
    stepSkillPose();
    if (attackMonster) followAttackMonster();
    if (const auto flying = arrow) flying->arrowUpdate();
    if (const auto flying = dart) flying->updateDart();
    stepHitTargets();
    return true;
}

/// A "Menu" button hangs over a focused player who is near.
void Character::updateMenuButton() {
    if (!canOfferMenu()) {
        pendingCommand = nullptr;
        return;
    }
    if (!pendingCommand)
        pendingCommand =
            std::make_shared<Command>(client, client.texts->text(textKey::menu), worldAction::openPlayerMenu);
    // focusChar isn't null here, as canOfferMenu() has checked it. Taking off the camera's place
    // turns map positions into screen positions.
    pendingCommand->x = focusChar->x - client.scene->camera.x;
    pendingCommand->y = focusChar->y - client.scene->camera.y - focusChar->height - 30;
}

bool Character::canOfferMenu() const {
    constexpr int edge = 100, nearX = 59, nearY = 39, arenas[] = {51, 52};
    if (!focusChar || focusChar->charId < 0 || isFightingPkMode()) return false;
    const bool isNear = std::abs(x - focusChar->x) <= nearX && std::abs(y - focusChar->y) <= nearY;
    const bool isInside = focusChar->x > edge && focusChar->x < client.map->mapWidthPx - edge;
    if (!isNear || !isInside || isAmong(arenas, client.map->mapId)) return false;
    return !client.dialogs->panel->commandList.empty() && !client.players->isPlayerBusy() &&
           !findMapExitHere() && !findMapExitHereAlt();
}

void Character::stepLockOn() {
    const bool isTargetGone = (holds.lockOnChar && holds.lockOnChar->isDown()) ||
                              (holds.lockOnMonster && holds.lockOnMonster->isDead());
    const bool isLeaving = isLocalPlayer && walk.moveStep;
    if (isTargetGone || isLeaving) clearLockOn();
    frame = isOnGround() ? 16 : 31;
}

// Lasting effects act once in a step, however many ticks have passed, while regeneration
// multiplies: 2 ticks at hpRegen 20 give 40 HP. Negative regeneration counts as 0, and a maximum
// of 0 sets no cap.
void Character::regenerate() {
    if (client.stepClock->ticks780 > 0)
        for (const LastingEffect& effect : lastingEffects) applyLastingEffect(effect);
    hp += std::int64_t{client.stepClock->ticks7800} * std::max(0, hpRegen);
    mp += std::int64_t{client.stepClock->ticks7800} * std::max(0, mpRegen);
    if (hpMax > 0) hp = std::min(hp, hpMax);
    if (mpMax > 0) mp = std::min(mp, mpMax);
}

void Character::applyLastingEffect(const LastingEffect& effect) {
    constexpr int healsBoth[] = {0, 12}, healsHp[] = {4, 17}, poison = 13;
    if (isAmong(healsBoth, effect.kind)) mp += effect.amount;
    if (isAmong(healsBoth, effect.kind) || isAmong(healsHp, effect.kind)) hp += effect.amount;
    // Poison never takes the last HP: with a maximum of 1000 it costs 30, and from 20 HP it leaves
    // 1. regenerate() is called only with HP above 0, so this floor doesn't revive the dead.
    if (effect.kind == poison) hp = std::max<std::int64_t>(1, hp - shareOf(hpMax, 3));
}

void Character::aimCamera() const {
    const ViewMetrics& view = client.scene->view;
    Camera& camera = client.scene->camera;
    camera.targetX = x - view.halfWidth;
    // On a narrow screen the view shifts a sixth towards where he looks. At x 1000, with a half of
    // 240 and a sixth of 80, dir 1 gives 840 and dir -1 gives 680.
    if (!client.display->wideScreen) camera.targetX += dir * view.sixthWidth;
    camera.targetY = y - view.twoThirdsHeight;
}

/// True when the player leaves the map.
bool Character::stepOwnPlayer() {
    constexpr std::int64_t longestStrikeMs = 2000;
    const auto& others = client.scene->characters;
    if (focusChar && !isAmong(others, focusChar)) focusChar = nullptr;
    // Puts him back inside the borders first, so that the exit check goes by the corrected place.
    stayInView();
    if (leaveThroughExit()) return true;
    // A rush strike that the server doesn't confirm, as its target is gone, is over after a while.
    if (skillLocked && (!selectedSkill || client.now() - selectedSkill->lastUseTime > longestStrikeMs))
        skillLocked = false;
    if (moveLocked || needsRevival()) walk = {};
    if (walk.moveStep) walkToMoveStep();
    stepAutoFocus();
    return false;
}

/// Where he stands, where he runs on after a fall, and now and then on a long way. Behind the motion, which
/// tells its own turns: else the server would get two places in one step.
void Character::reportPlace() const {
    constexpr int reportDistance = 69;
    if (status == CharStatus::FlyTo) return;  // the server has sent him there
    // Both axes are added up: 40 across and 30 down make 70, which is just far enough.
    const bool isFar = std::abs(x - lastSentX) + std::abs(y - lastSentY) > reportDistance;
    const bool hasComeDown = status == CharStatus::Run && y != lastSentY;
    // y grows downwards, so a long way is reported only while he is no lower than the last place
    // sent; a fall is told once he stands or runs on.
    if (status == CharStatus::Stand || hasComeDown || (isFar && status != CharStatus::Fall && y <= lastSentY))
        client.players->reportMove();
}

/// The view ends a tile before the map does, and only an exit that lets him out leads farther. Nobody is sent
/// where he can't get: he would be on his way for ever.
void Character::stayInView() {
    constexpr int mapEdge = 10, viewEdge = MapBackground::tileSize + 12;
    const int width = client.map->mapWidthPx, bottom = client.map->mapHeightPx, top = getHeight();
    // True when an exit overlaps the columns from fromX to toX and its upper edge lies no lower
    // than highest. After a refusal no exit counts, so the borders close.
    const auto hasExit = [&](int fromX, int toX, int highest) {
        return !client.players->nextMap.isRefused() &&
               std::ranges::any_of(client.map->waypoints, [&](const MapWaypointPtr& exit) {
                   return exit && exit->x1 <= toX && exit->x2 >= fromX && exit->y1 <= highest;
               });
    };
    const int left = hasExit(0, viewEdge, bottom) ? mapEdge : viewEdge;
    const int right = width - (hasExit(width - viewEdge, width, bottom) ? mapEdge : viewEdge);
    const auto keep = [&](int& atX, int& atY) {
        // The sides come first, because the check for an exit above uses the corrected column.
        atX = std::max(left, std::min(atX, right));
        if (!hasExit(atX, atX, top)) atY = std::max(atY, top);
        atY = std::min(atY, bottom);
    };
    const int formerX = x;
    keep(x, y);
    const bool isAtTop = y <= top + MapBackground::tileSize / 2;
    const auto& keys = client.controls->keysHeld;
    const bool isSteered = walk.moveStep || keys[keyState::left] || keys[keyState::right];
    // Sideways speed is dropped at a border, and also near the top when nothing steers him.
    if (x != formerX || (isAtTop && !isSteered)) vx = 0;
    if (walk.moveStep) keep(walk.moveStep->x, walk.moveStep->y);
    if (status == CharStatus::DeadFly || status == CharStatus::FlyTo) keep(stateTargetX, stateTargetY);
}

bool Character::leaveThroughExit() {
    NextMap& nextMap = client.players->nextMap;
    const bool isAtExit = isAtMapExit();
    // Who was refused may have been sent back, and something may have ended that flight.
    if (!isAtExit && status != CharStatus::FlyTo) nextMap.forgetRefusal();
    // Asks once: while an answer is open, standing in the exit does nothing.
    if (nextMap.isAsked() || !isAtExit || isDown()) return false;
    client.players->askForNextMap(client.map->isMap39to41() ? ExitKind::alternative : ExitKind::plain);
    return true;
}

bool Character::isAtMapExit() const {
    const MapBackground& map = *client.map;
    constexpr int bottomEdge = 48, fallMap = 47;
    if (map.isBottomExitMap() && map.hasGround && y >= map.mapHeightPx - bottomEdge) return true;
    if (inTransport()) return false;
    for (const MapWaypointPtr& exit : map.waypoints) {
        const bool isAboveExit = exit->y1 + exit->y2 >= y && x > exit->x1 && x < exit->x2;
        if (isAboveExit && map.isBottomExitMap()) return pkType == PkType::peaceful;
        if (isAboveExit && map.mapId == fallMap) return true;
        if (exit->contains(x, y) && !exit->enterable) return true;
    }
    return false;
}

void Character::stepMotion() {
    stepStatus();
    // After stepStatus(), so that the hurt frame replaces the one the status has set. takeDamage()
    // asks for 6 such steps.
    if (hurtTicks > 0) {
        frame = 23;
        --hurtTicks;
    }
    if (pendingTeleport) stepSkillJump();
    if (status != CharStatus::Fly) bodyLift = 0;
    if (recovering) stepRecovery();
    if (risingUp && !isDown()) stepRising();
    updateMount();
    updateCharEffects();
    updateEyeFrames();
    updateHeadAnimTicks();
}

void Character::stepStatus() {
    switch (status) {
        case CharStatus::Stand: return updateStand();
        case CharStatus::Run: return updateRun();
        case CharStatus::Jump: return updateJump();
        case CharStatus::Fall: return updateFall();
        case CharStatus::DeadFly: return updateDeadFly();
        case CharStatus::Waiting: return updateWaiting();
        case CharStatus::PathHop: return updatePathHop();
        case CharStatus::Fly: return updateFly();
        case CharStatus::SlowFall: return updateSlowFall();
        case CharStatus::DeadLying: return breathe();
        case CharStatus::FlyTo: return updateFlyTo();
        default: return;
    }
}

void Character::stepSkillJump() {
    constexpr int flashSteps = 10;
    if (pendingTeleport->ticks == 0) playStripOnSelf(effectStrip::smoke, 1);
    // Ten calls only count up, from 0 to 10; the eleventh moves him.
    if (pendingTeleport->ticks < flashSteps) {
        ++pendingTeleport->ticks;
        return;
    }
    placeAt(pendingTeleport->x, pendingTeleport->y);
    pendingTeleport.reset();
    playStripOnSelf(effectStrip::smoke, 1);
    if (!isLocalPlayer) return;
    // In the air nothing is reported yet; reportPlace() tells the place once he has come down.
    if (isOnGround() || isDown())
        client.players->reportMove();
    else
        status = CharStatus::Fall;
}

void Character::stepRecovery() {
    frame = 17;
    if (isEvery(4)) client.drawableEffects->spawnAt(1, x, y + client.drawableEffects->effectGroundOffset, 1);
    // The effect above is drawn for everyone; HP and KI are counted only for the own player, once
    // a second.
    if (!isLocalPlayer || client.now() - specialStartTime < oneSecondMs) return;
    specialStartTime = client.now();
    const int percent = selectedSkill ? selectedSkill->effectValue : 0;
    // Without a selected skill the share is 0; with 5 percent and a maximum of 2000 it is 100. The
    // sum may pass the maximum until regenerate() caps it in a later step.
    const std::int64_t hpGain = shareOf(hpMax, percent), mpGain = shareOf(mpMax, percent);
    hp += hpGain;
    mp += mpGain;
    const int textY = y - height - 20;
    if (hp < hpMax)
        client.flyingTexts->addFlyingText("+" + std::to_string(hpGain) + " HP", x, textY, 0, -1,
                                          FlyingColour::hp);
    if (mp < mpMax)
        client.flyingTexts->addFlyingText("+" + std::to_string(mpGain) + " KI", x, textY, 0, -2,
                                          FlyingColour::ki);
    client.requests->sendSkillPhase(SkillPhase::recoverySecond);
}

/// Up to a height above the map's bottom; a low map ends it at its top.
void Character::stepRising() {
    constexpr int riseHeight = 240;
    status = CharStatus::Jump;
    vy = -8;
    // On a map 1000 high, with getHeight() at 50, he rises to 760; on one 200 high he rises to 50,
    // as 50 is more than -40.
    if (y > std::max(getHeight(), client.map->mapHeightPx - riseHeight)) return;
    risingUp = false;
    status = isLocalPlayer ? CharStatus::Fall : CharStatus::Stand;
    if (!isLocalPlayer) vy = 0;
}

bool Character::isMeleePose() const {
    return posing.skillPose && std::ranges::any_of(meleePoses, [this](const PoseGroup& group) {
               return posing.skillPose->id >= group.first && posing.skillPose->id <= group.last;
           });
}

void Character::playMotionSounds() {
    constexpr int levelFlightFrame = 8, levelFlightSteps = 20;
    if (isLocalPlayer && status == CharStatus::Fly && frame == levelFlightFrame &&
        statusTicks > levelFlightSteps && isEvery(20))
        client.sound->playSound4();
    if (!isPosing() || !isMeleePose() || !isEvery(5)) return;
    if (isLocalPlayer || !isOutsideViewX()) client.sound->playHitSound(frame >= 9 && frame <= 11);
}

void Character::followAttackMonster() {
    // Waits until the counter is down to 1, where it stays.
    if (attackMonsterTicks > 1) {
        --attackMonsterTicks;
        return;
    }
    const int toX = dir == 1 ? x - 30 : x + 30, toY = y - 60;
    // Closes a quarter of the gap in each step: 40 pixels become 30, then 23. Whole-number
    // division stops it once less than 4 are left.
    attackMonster->x += (toX - attackMonster->x) / 4;
    attackMonster->y += (toY - attackMonster->y) / 4;
    attackMonster->dir = dir;
}

void Character::performArrivalCommand() {
    // Taken out before it runs, so it runs once and may itself set a new arrival command.
    if (const CommandPtr command = std::exchange(walk.arrivalCommand, nullptr)) command->run();
}

void Character::updateCharEffects() {
    // Goes by index and holds a copy of the pointer, so the loop stays valid even if an update
    // changes the list.
    for (std::size_t i = 0; i < charEffects.size(); ++i)
        if (const EffectAnimationPtr effect = charEffects[i]) effect->updateEffectAnimation();
}

void Character::updateEyeFrames() {
    constexpr int shortestPause = 2000, longestPause = 3500;
    if (headId != redEyedHead) return;
    const std::int64_t now = client.stepClock->frameTime;
    // eyeFrameTime lies ahead during a pause, so the eyes stay on frame 0 until it has passed.
    if (now - eyeFrameTime < 1) {
        eyeFrameIndex = 0;
        return;
    }
    if (++eyeFrameIndex < std::ssize(eyeSeqCurrent) - 1) return;
    eyeFrameIndex = 0;
    // The next run waits 2 to 3.5 seconds, and either sequence is as likely as the other.
    eyeFrameTime = now + client.random->nextIntRange(shortestPause, longestPause);
    eyeSeqCurrent = eyeSeqB;
    if (client.random->nextInt(2) == 0) eyeSeqCurrent = eyeSeqA;
}

void Character::updateHeadAnimTicks() {
    // Starts over after 10000, and drops to 0 for a head that isn't animated.
    headAnimTicks = isAnimatedHead(headId) && headAnimTicks < 10000 ? headAnimTicks + 1 : 0;
}
