/*
 * Carries a character's skill from the request to the hit. For the local player useSkill checks
 * and pays first and then runs the skill's own start; a pose may follow for any character. While
 * it plays, stepSkillPose moves its effect layers, launches arrows and darts, and on the last
 * frame has the targets gathered. The local player strikes his focus and sends the attack, while
 * others strike whoever waits in attackMonsters and attackChars. stepHitTargets then strikes each
 * gathered target once and plays its hit strip to the end. The remaining methods decide who may be
 * attacked and keep the lock-on state.
 */
#include <algorithm>
#include <utility>

#include "base/among.h"
#include "base/game_sound.h"
#include "base/percent.h"
#include "base/random_gen.h"
#include "host/client_instance.h"
#include "requests/request_sender.h"
#include "world/data/game_data.h"
#include "world/data/game_data_records.h"
#include "world/effects/drawable_effect.h"
#include "world/effects/flying_texts.h"
#include "world/map/map_tiles.h"
#include "world/map/sky_events.h"
#include "world/monsters/effect_mob.h"
#include "world/people/character.h"
#include "world/people/players.h"
#include "world/scene.h"
#include "world/skills/arrow.h"
#include "world/skills/dart.h"
#include "world/skills/skill.h"

namespace {

// With none, useSkill returns right after the start function, so no pose follows.
enum class Pose { played, none };

/// What some skills begin with.
struct SkillStart {
    int templateId;
    Pose pose;
    void (*start)(Character& who);
};

// The flag flips before the request goes out, so the phase sent is the new state. Both times
// restart only when recovery goes on.
void toggleRecovery(Character& who) {
    who.recovering = !who.recovering;
    if (who.recovering) who.skillUseTime = who.specialStartTime = who.client.now();
    who.client.requests->sendSkillPhase(who.recovering ? SkillPhase::recoveryOn : SkillPhase::recoveryOff);
}

void startTransformation(Character& who) {
    who.client.sound->playSound23();
    who.client.requests->sendSkillPhase(SkillPhase::transform);
    who.chargePhase = 0;
    who.transformed = true;
}

// The phase is a template argument because SkillStart holds a plain function pointer, which can't
// carry a captured value.
template <int phase>
void tellServer(Character& who) {
    who.client.requests->sendSkillPhase(phase);
}

// Searched by templateId, one row for each id. A skill without a row goes straight to its pose, as
// does one without a template, since -1 matches no row.
constexpr SkillStart skillStarts[] = {
    {6, Pose::played,
     [](Character& who) {
         who.client.requests->sendSkillPhase(SkillPhase::flash);
         who.client.sky->screenFlash = true;
         who.client.sound->playSound21();
     }},
    {7, Pose::played, [](Character& who) { who.client.sound->playSound22(); }},
    {8, Pose::played, toggleRecovery},
    {12, Pose::played, tellServer<SkillPhase::chargeReleased>},
    {13, Pose::none,
     [](Character& who) {
         // While poseState isn't 0 this only stops the repeated fire. By now useSkill has already
         // taken the price in each of these cases.
         if (who.poseState != 0)
             who.client.players->repeatedFire = {};
         else if (!who.charge.chargeBeamOn)
             startTransformation(who);
     }},
    {14, Pose::played,
     [](Character& who) {
         who.client.sound->playSound23();
         who.client.requests->sendSkillPhase(SkillPhase::ofSkill14);
         who.startCharge(true);
     }},
    {19, Pose::none, tellServer<SkillPhase::ofSkill19>},
    {21, Pose::none, tellServer<SkillPhase::ofSkill21>},
    {27, Pose::none, startTransformation},
    {28, Pose::none, startTransformation},
};

constexpr int lifeCostSkill = 9, lockOnStrike = 23;

/// Poses that are played as one of several: the higher the id asked for, the more of them are drawn from.
struct PoseVariants {
    // The ids asked for that fall into this group, both ends included.
    int first, last;
    // Id of the first variant; the drawn number, 0 to 6, is added to it.
    int base;
    // Added to the id asked for, it gives the number of draws: 14 - 10 = 4 and 20 - 10 = 10.
    int drawOffset;
};
constexpr PoseVariants poseVariants[] = {
    {0, 6, 0, 4},        {14, 20, 14, -10}, {28, 34, 28, -24},
    {164, 164, 28, -24}, {63, 69, 63, -59}, {107, 109, 107, -103},
};
constexpr int strikeOfFirstForm = 105, leapOfFirstForm = 106;

// Moves one effect layer on by a frame. A strip number counts from 1, and 0 keeps the strip that
// is playing. A new strip replaces the whole layer, so its frame and offsets start over.
void stepLayer(Character::PoseLayer& layer, const GameData& data, int stripNumber, int dx, int dy) {
    ++layer.frame;
    if (stripNumber != 0) layer = {.strip = data.effectStrips.get(stripNumber - 1)};
    // A strip that has run out, or none at all, empties the layer. This comes before the offsets,
    // which are filled in only where they are still 0, so the first one given holds while the
    // strip plays.
    if (!stripFrameAt(layer.strip.get(), layer.frame)) layer = {};
    if (layer.dx == 0) layer.dx = dx;
    if (layer.dy == 0) layer.dy = dy;
}

}  // namespace

// Also false without a selected skill or without its template, so callers needn't check for
// either.
bool Character::isSkillOfKind(int kind) const {
    return selectedSkill && selectedSkill->skillTemplate && selectedSkill->skillTemplate->kind == kind;
}

bool Character::isSupportSkill() const {
    return isSkillOfKind(SkillKind::support);
}

bool Character::isSelfSkill() const {
    return isSkillOfKind(SkillKind::self);
}

bool Character::isSpecialSkill() const {
    return isSkillOfKind(SkillKind::special);
}

int Character::selectedTemplateId() const {
    return selectedSkill && selectedSkill->skillTemplate ? selectedSkill->skillTemplate->templateId : -1;
}

// For anyone but the local player the checks, the price and the start function are skipped, and
// only the pose is played. The cooldown is checked last, since a refusal there marks the skill as
// not ready.
void Character::useSkill(PosePtr pose, int side) {
    if (isLocalPlayer && !canStartSkill()) return;
    if (client.map->isCurrentMapListed()) return;
    if (isLocalPlayer) {
        if (!selectedSkill || (isSupportSkill() && !focusChar)) return;
        if (isCoolingDown()) return;
        // Paid before the start function and whether or not a pose follows, so switching recovery
        // off costs as much as switching it on.
        payForSkill();
        // Lets attackFocus send one request for this use; left true, it would hold the new attack
        // back.
        skillSent = false;
        const auto own = std::ranges::find(skillStarts, selectedTemplateId(), &SkillStart::templateId);
        if (own != std::end(skillStarts)) {
            own->start(*this);
            if (own->pose == Pose::none) return;
        }
    }
    if (pose) startSkillPose(preparePose(pose), side);
}

/// Targets that are gone end a charge, but not the skill.
bool Character::canStartSkill() {
    if (!canAct()) return false;
    // With hpMax 1000 the skill is refused at 100 hp and allowed at 101.
    if (selectedTemplateId() == lifeCostSkill && hp <= hpMax / 10) return false;
    const bool hasNoTarget = !focusMonster && !focusChar;
    if (hasNoTarget || (focusMonster && focusMonster->isDead()) || (focusChar && focusChar->isDown()))
        cancelChargeStates();
    // A hold on him or on either focus bars only another lock-on strike. A dart of his that still
    // exists bars every skill.
    const bool isLocked = holds.by[holdSkill::lockOn] ||
                          (focusChar && focusChar->holds.by[holdSkill::lockOn]) ||
                          (focusMonster && focusMonster->heldBy[holdSkill::lockOn]);
    return !dart && !(isLocked && selectedTemplateId() == lockOnStrike);
}

/// A refusal is shown on the skill's icon.
bool Character::isCoolingDown() {
    // Exactly cooldownMs after the last use the skill is ready again.
    const bool isEarly = client.now() - selectedSkill->lastUseTime < selectedSkill->cooldownMs;
    if (isEarly) selectedSkill->notReady = true;
    return isEarly;
}

/// A skill that takes all KI but one asks for its full value before a player's own stroke. The automatic
/// fights are content with one: the skill leaves as much, and they would else never use it again.
std::int64_t Character::kiNeededFor(const Skill& skill, KiCheck check) const {
    // A skill without a template falls back to cost type 0.
    const int costType = skill.skillTemplate ? skill.skillTemplate->kiCostType : 0;
    if (costType == KiCostType::percent) return shareOf(mpMax, skill.kiCost);
    return costType == KiCostType::allButOne && check == KiCheck::automatic ? 1 : skill.kiCost;
}

// A skill that takes all but one leaves mp at 1 whatever it was before. Any other stops at 0: 30
// KI less a price of 50 leaves 0.
void Character::payForSkill() {
    if (!selectedSkill) return;
    // Starts the cooldown that isCoolingDown measures.
    selectedSkill->lastUseTime = client.now();
    const auto& kind = selectedSkill->skillTemplate;
    const bool takesAll = kind && kind->kiCostType == KiCostType::allButOne;
    mp = takesAll ? 1 : std::max<std::int64_t>(0, mp - kiNeededFor(*selectedSkill, KiCheck::byHand));
    --stamina;
    client.players->bars.mpHold = true;
    client.players->bars.mpHoldSteps = 0;
}

/// Some poses stand for another one and for what happens before it.
Character::PosePtr Character::preparePose(const PosePtr& pose) {
    constexpr int strikes = 63;
    const auto& poses = client.gameData->skillAnimations;
    const auto isWithin = [&](int first, int last) { return pose->id >= first && pose->id <= last; };
    // Id 165 leads here in any form, 35 to 41 only while poseState is 1.
    if (pose->id == 165 || (poseState == 1 && isWithin(35, 41))) return poses.get(leapOfFirstForm);
    if (isWithin(128, 134)) {
        leapOntoTarget();
        // Keeps the place within the group: 130 becomes 130 - 128 + 63 = 65. startSkillPose may
        // then draw another variant, as 63 to 69 are a group of their own.
        return poses.get(pose->id - 128 + strikes);
    }
    if (isWithin(107, 113)) {
        playEffect(23, x, y + height / 2, 3, 2, 1);
        return poses.get(pose->id - 107 + strikes);
    }
    return pose;
}

// Without a focus he stays where he is, but the smoke and the lock come all the same. The walk is
// dropped so that an old step doesn't pull him back from the target.
void Character::leapOntoTarget() {
    const auto leapTo = [this](int toX, int toY) {
        walk = {};
        x = toX;
        y = toY;
    };
    if (focusMonster)
        leapTo(focusMonster->x, focusMonster->y);
    else if (focusChar)
        leapTo(focusChar->x, focusChar->y);
    client.drawableEffects->spawnAt(effectStrip::smoke, x, y, 1);
    skillLocked = true;
}

// Acts on the local player's character, whichever one it is called on. The skill's skillId is the
// id of the pose it asks for.
void Character::useSelectedSkill() {
    client.players->repeatedFire = {};
    Character& me = *client.players->getMyCharacter();
    if (me.selectedSkill)
        me.useSkill(client.gameData->skillAnimations.get(me.selectedSkill->skillId), me.groundSide());
}

void Character::startSkillPose(PosePtr pose, int side) {
    if (!pose || isDown()) return;
    posing = {};
    // skillPose keeps what was asked for; skillPoseNext is the one whose frames are played, and a
    // drawn variant replaces only that.
    posing.skillPose = posing.skillPoseNext = pose;
    posing.poseSide = side;
    vy = 0;
    const auto variants = std::ranges::find_if(poseVariants, [&](const PoseVariants& group) {
        return pose->id >= group.first && pose->id <= group.last;
    });
    if (variants != std::end(poseVariants)) {
        constexpr int mostVariants = 7, strikeGroup = 28, drawsOfFirstForm = 4;
        // Both rows with base 28 count here, so id 164 also ends in the fixed pose 105 while
        // poseState is 1.
        const bool isFirstForm = poseState == 1 && variants->base == strikeGroup;
        const int draws = isFirstForm ? drawsOfFirstForm : pose->id + variants->drawOffset;
        // Rolls 0 and 1 both give variant 0, a roll of 5 gives 4, and from 7 on it stays at 6. The
        // clamp matters for id 164, whose 164 - 24 = 140 draws go far beyond the seven variants.
        const int variant = std::clamp(client.random->nextInt(draws) - 1, 0, mostVariants - 1);
        const auto& poses = client.gameData->skillAnimations;
        const PosePtr drawn = poses.get(isFirstForm ? strikeOfFirstForm : variants->base + variant);
        // If the drawn pose is missing, the one asked for is played.
        if (drawn) posing.skillPoseNext = drawn;
    }
}

// The result points into the pose held by posing, so a caller that may clear or replace posing
// must keep that pose alive. Side 0 plays the ground frames, any other side the air frames.
const std::vector<SkillAnimationFrame>* Character::getSkillPoseFrames() const {
    if (!posing.skillPose || !posing.skillPoseNext) return nullptr;
    return posing.poseSide == 0 ? &posing.skillPoseNext->groundFrames : &posing.skillPoseNext->airFrames;
}

bool Character::isPosing() const {
    const std::vector<SkillAnimationFrame>* frames = getSkillPoseFrames();
    return frames && posing.poseTick >= 0 && posing.poseTick < std::ssize(*frames);
}

// The local player's status is left as it is; others are put on Stand or Waiting, with the wait
// counted from 0 again.
void Character::endSkillPose() {
    if (!isLocalPlayer) {
        stateTargetY = 0;
        status = isOnGround() ? CharStatus::Stand : CharStatus::Waiting;
    }
    posing = {};
    arrow = nullptr;
    thrownBlow = nullptr;
    constexpr int pauseInAir = 5;
    if (!isOnGround()) noMoveTicks = pauseInAir;
    if (charge.chargeBeamOn && !dart) cancelChargeStates();  // no shot will land and end the charge
}

void Character::stepSkillPose() {
    if (isDown() || !posing.skillPose) return;
    // When the monster is gone, the pose breaks off before its last frame, and both focuses, the
    // gathered targets and the walk go with it.
    if (focusMonster && focusMonster->state == MonsterState::Gone) {
        endSkillPose();
        focusMonster = nullptr;
        focusChar = nullptr;
        attackTargets.clear();
        walk = {};
        return;
    }
    const std::vector<SkillAnimationFrame>* frames = getSkillPoseFrames();
    // While an arrow is still set, a pose that has run out neither ends nor steps on; the pose
    // ends once the arrow is cleared.
    if (!arrow && frames && posing.poseTick >= std::ssize(*frames)) return endSkillPose();
    if (!isPosing()) return;
    const PosePtr playing = posing.skillPoseNext;  // an attack may end or replace it
    // A reference into the frames of the pose that playing holds, so it outlives a change of
    // posing further down.
    const SkillAnimationFrame& step = (*frames)[static_cast<std::size_t>(posing.poseTick)];
    stepLayer(posing.poseFront, *client.gameData, step.frontStrip, step.frontDx, step.frontDy);
    stepLayer(posing.poseBack, *client.gameData, step.backStrip, step.backDx, step.backDy);
    stepLayer(posing.poseGround, *client.gameData, step.groundStrip, step.groundDx, step.groundDy);
    // Has to come before isAttackDue: an arrow or dart launched on the last frame holds back the
    // local player's attack on a character.
    launch(step);
    if (posing.poseTick == std::ssize(*frames) - 1 && isAttackDue()) buildAttackTargets();
    if (!isLocalPlayer) turnToTarget();
}

// A focused monster is always due. For other characters any focus will do; the local player must
// also be allowed to attack the character or be using a support skill.
bool Character::isAttackDue() const {
    if (focusMonster) return true;
    if (!focusChar) return false;
    return !isLocalPlayer || (!arrow && !dart && (canAttackCharacter(focusChar.get()) || isSupportSkill()));
}

// Below 1 nothing is launched, 1 to 99 are arrows counted from 1, and from 100 on they are darts:
// 5 takes arrow kind 4, 103 takes dart kind 3.
void Character::launch(const SkillAnimationFrame& step) {
    constexpr int firstDart = 100;
    if (step.projectile >= firstDart) return launchDart(step, step.projectile - firstDart);
    if (step.projectile < 1) return;
    const auto look = client.gameData->arrowKinds.get(step.projectile - 1);
    if (!look) return;
    arrow = std::make_shared<ArrowShot>(shared_from_this(), look);
    arrow->x = x + step.projectileDx;
    arrow->y = y + step.projectileDy;
}

void Character::launchDart(const SkillAnimationFrame& step, int kind) {
    if (!focusMonster && !focusChar) {
        // Without a target no dart is made that could end the charge, so it ends here.
        if (charge.beamOn || charge.chargeOn) cancelChargeStates();
        return;
    }
    const int toX = focusMonster ? focusMonster->x : focusChar->x;
    const int toY = focusMonster ? focusMonster->y : focusChar->y;
    // A target nearly level gets no correction: 100 across and 20 up gives 80 < 100, so 0. With 30
    // up, 120 isn't below 100, and the dart starts 3 higher.
    int aim = std::abs(toY - y) * 4 < std::abs(toX - x) ? 0 : toY < y ? -3 : 3;
    const auto* boss = dynamic_cast<const EffectMob*>(focusMonster.get());
    if (boss && boss->variant) aim = -20;
    // The offset is mirrored by dir: with projectileDx 30 the dart starts 20 ahead on whichever
    // side he faces.
    dart = std::make_shared<Dart>(client, shared_from_this(), kind, posing.skillPoseNext,
                                  x + dir * (step.projectileDx - 10), y + step.projectileDy + aim);
    switch (selectedTemplateId()) {
        case 1: return client.sound->playSound19();
        case 3: return client.sound->playSound15();
        case 5: return client.sound->playSound16();
        case 11: return client.sound->playSound26();
        default: return;
    }
}

void Character::turnToTarget() {
    constexpr int tooClose = 9, distance = 10;
    if (!focusMonster && !focusChar) return;
    const int targetX = focusMonster ? focusMonster->x : focusChar->x;
    // Moves him off a target he nearly stands on, so that there is a side to face. At the same x
    // he goes 10 to the right.
    if (std::abs(targetX - x) <= tooClose) x += targetX > x ? -distance : distance;
    dir = facingFrom(x, targetX);
}

void Character::buildAttackTargets() {
    // The dart brings the pose it was thrown with, as he may have ended or changed his own before
    // it lands.
    const PosePtr pose = dart ? dart->skillAnimation : posing.skillPoseNext;
    if (!pose) return;
    const auto hitStrip = client.gameData->effectStrips.get(pose->hitEffect - 1);
    if (isLocalPlayer) return attackFocus(hitStrip);
    // With nobody waiting, the targets gathered earlier stay and play out their strips.
    if (attackMonsters.empty() && attackChars.empty()) return;
    attackTargets.clear();
    if (!attackMonsters.empty()) {
        // The exchange empties the list, so the same monsters aren't gathered again by a later
        // pose. Waiting characters are taken only when no monsters are.
        for (const MonsterPtr& monster : std::exchange(attackMonsters, {}))
            attackTargets.push_back({monster, nullptr, hitStrip});
    } else {
        for (const CharacterPtr& character : std::exchange(attackChars, {}))
            attackTargets.push_back({nullptr, character, hitStrip});
    }
}

/// One request for each pose. A skill on oneself strikes nobody.
void Character::attackFocus(const std::shared_ptr<const SkillFrameStrip>& hitStrip) {
    constexpr int onMonsters = 1, onCharacters = 2;
    attackTargets.clear();
    if (!focusMonster && !focusChar) return cancelChargeStates();
    std::vector<MonsterPtr> monsters;
    std::vector<CharacterPtr> characters;
    AttackTarget target{nullptr, nullptr, hitStrip};
    // With both in focus the monster is struck, except by a support skill, which goes to the
    // character.
    const bool isAtMonster = focusMonster && !(focusChar && isSupportSkill());
    if (isAtMonster) {
        monsters.push_back(focusMonster);
        // For a skill on oneself the target stays empty: strike then does nothing, but the hit
        // strip is still counted through.
        if (!isSelfSkill()) target.monster = focusMonster;
    } else {
        characters.push_back(focusChar);
        target.character = focusChar;
    }
    attackTargets.push_back(std::move(target));
    if (isSelfSkill() || skillSent) return;
    client.players->sendAttack(monsters, characters, isAtMonster ? onMonsters : onCharacters);
    skillSent = true;
}

void Character::stepHitTargets() {
    // Goes by index and hands over a copy, so a strike that changes attackTargets leaves no
    // dangling reference. applied is set before the strike, which keeps it to one for each target.
    for (std::size_t i = 0; i < attackTargets.size(); ++i)
        if (!std::exchange(attackTargets[i].applied, true)) strike(AttackTarget(attackTargets[i]));
    // A target without a strip is dropped in the same step it was struck; the others stay until
    // their last frame has passed.
    std::erase_if(attackTargets, [](AttackTarget& target) {
        return !target.strip || ++target.frameIndex >= std::ssize(target.strip->frames);
    });
    if (!isEvery(2) || markerFrame < 0 || !markerStrip) return;
    if (++markerFrame < std::ssize(markerStrip->frames)) return;
    markerFrame = -1;
    markerStrip = nullptr;
}

void Character::strike(const AttackTarget& target) {
    if (Monster* monster = target.monster.get()) {
        monster->setInjured();
        monster->lastAttacker = shared_from_this();
        client.flyingTexts->addHitSpark(monster->x, monster->getY() - monster->getHeight() / 2, dir);
    } else if (Character* character = target.character.get()) {
        // Characters with a negative id show the spark but no reaction.
        if (character->charId >= 0) character->playHitReaction();
        client.flyingTexts->addHitSpark(character->x, character->y - character->height / 2, dir);
    }
}

// The first rule that fits decides: someone who fights everyone may attack any monster, even the
// one in attackMonster. A pet whose owner isn't found in the scene may be attacked too.
bool Character::canAttackMonster(const Monster* monster) const {
    if (!monster) return false;
    if (pkType == PkType::everyone) return true;
    if (isFightingPkMode() && !monster->isPet) return false;
    if (monster == attackMonster.get()) return false;
    // A companion carries its owner's id.
    const CharacterPtr owner = monster->isPet ? client.scene->findCharById(monster->monsterId) : nullptr;
    return !owner || owner->pkType == PkType::everyone || canAttackCharacter(owner.get());
}

// Judged for the local player, not for the character it is called on. A support or special skill,
// or none selected, rules out any attack.
bool Character::canAttackCharacter(const Character* target) const {
    const Character& me = *client.players->getMyCharacter();
    if (!target || !me.selectedSkill || me.isSupportSkill() || me.isSpecialSkill()) return false;
    if (target->isDown()) return false;

    // These modes count only when both are in the same one.
    constexpr int fightsSame[] = {1, PkType::duel, PkType::practice};
    if (me.pkType == PkType::everyone || target->pkType == PkType::everyone) return true;
    if (me.pkType == target->pkType && isAmong(fightsSame, me.pkType)) return true;

    const auto challenges = [](const Character& one, const Character& other) {
        return one.duelCharId >= 0 && one.duelCharId == other.charId;
    };
    // It is enough that one of the two names the other. A peaceful map stops only these duels, as
    // the modes above have already been decided.
    if ((challenges(me, *target) || challenges(*target, me)) && !isOnPeacefulMap()) return true;

    return me.isEnemyByFlag(*target);
}

// Flags of 0 or below make no enemies. 3 against 3 is peace, 3 against 5 is not, and 8 is hostile
// even to another 8.
bool Character::isEnemyByFlag(const Character& other) const {
    constexpr int hostile = 8;
    if (flagId <= 0 || other.flagId <= 0) return false;
    return flagId == hostile || flagId != other.flagId;
}

void Character::lockOnCharacter(CharacterPtr target) {
    if (!target) return;
    // The facing must be taken first, since the target is moved away below.
    dir = facingFrom(x, target->x);
    holds.lockOnChar = std::move(target);
    holds.lockedOn = true;
}

void Character::lockOnMonsterTarget(MonsterPtr target) {
    if (!target) return;
    dir = facingFrom(x, target->x);
    holds.lockOnMonster = std::move(target);
    holds.lockedOn = true;
}

// Undoes one side at a time: if he holds somebody, that ends, and a hold on himself stays until
// the next call. Both targets are let go either way.
void Character::clearLockOn() {
    if (holds.lockedOn)
        holds.lockedOn = false;
    else
        holds.by[holdSkill::lockOn] = false;
    holds.lockOnChar = nullptr;
    holds.lockOnMonster = nullptr;
}

void Character::sendSkillAim(int templateId) {
    if (!canAct() || !client.map->hasGround) return;
    // -1, -1 is sent when there is no target, which includes a focused character whose name is
    // cyan or orange.
    int toX = -1, toY = -1;
    if (focusMonster) {
        toX = focusMonster->x;
        toY = focusMonster->y;
    } else if (focusChar && !focusChar->nameColourCyan && !focusChar->nameColourOrange) {
        toX = focusChar->x;
        toY = focusChar->y;
    }
    client.requests->sendSkillAtPoint(templateId, x, y, dir, toX, toY);
}
