/*
 * Runs the step-by-step behaviour of two bosses. An attack order stores its targets and damages,
 * rewinds the frame cursor and sets the state to Attack; after that update() picks a branch by
 * state, and the attack branch advances the animation, moves the boss and lands the hits at a
 * fixed cursor value. standX and standY are the shared resting place: standing eases back to them,
 * and attacks that move the boss rewrite them.
 */
#include "world/monsters/sprite_boss.h"

#include <cstdlib>

#include "host/client_instance.h"
#include "world/monsters/monster_template.h"
#include "world/people/character.h"

void SpriteBoss::setMultiTarget(std::vector<CharacterPtr> targets, const std::vector<std::int64_t>& damages,
                                int kind) {
    startAttack(std::move(targets), damages, kind);
    // The hits hang on exact cursor values, so a cursor left over from standing could skip the
    // strike or bring it early.
    frameCursor = 0;
    state = MonsterState::Attack;
}

void SpriteBoss::leaveMap() {
    constexpr int farAway = -1000;
    // The standing place has to move too, or updateStanding() would ease the boss back onto the
    // map.
    x = y = homeX = homeY = standX = standY = farAway;
}

void SpriteBoss::paint(DrawSurface& g) {
    paintBoss(g);
}

void SpriteBoss::updateStanding() {
    advanceFrame(standSeq);
    easeToward(standX, standY);
}

void SpriteBoss::stepAttack(std::span<const int> sequence) {
    // On the last entry, cursor 11 of 12, the state becomes Stand, but the rest of this step still
    // runs as an attack; updateStanding() takes over on the next update.
    if (frameCursor + 1 >= std::ssize(sequence)) state = MonsterState::Stand;
    faceFirstTarget();
    advanceFrame(sequence);
}

void SpriteBoss::rushAtTarget() {
    if (const CharacterPtr target = firstTarget()) easeToward(target->x, target->y);
    // standY is left alone, so after the rush the boss keeps its new x and eases back to its
    // former height.
    standX = x;
}

void SpriteBoss::strikeTargets() {
    constexpr int strikeStrip = 102;
    hitTargets(strikeStrip);
}

SpriteBossA::SpriteBossA(ClientInstance& instance, int id, int atX, int atY, int kind, std::int64_t hpNow,
                         std::int64_t hpFull)
    : SpriteBoss(instance, id, atX, atY, kind, hpNow, hpFull) {
    loadEffectFrames(108, client.monsterTemplates->bossAFrames);
}

FrameImagePtr SpriteBossA::bodyFrames() const {
    return client.monsterTemplates->bossAFrames;
}

void SpriteBossA::update() {
    if (state == MonsterState::Gone) return;
    shadowX = x;
    if (state == MonsterState::Dying) smoke(20, y - 20, y);
    if (state == MonsterState::Dying || state == MonsterState::Stand)
        updateStanding();
    else if (state == MonsterState::Attack)
        updateAttackSequence();
    else if (state == MonsterState::Move)
        updateWalk();
    else if (state == MonsterState::FallIn)
        fallIn();
}

void SpriteBossA::updateAttackSequence() {
    constexpr int rush = 3, blast = 4;
    if (attackKind != rush && attackKind != blast) return;
    // The two sequences have 12 and 17 entries and thus different types, so one side is made a
    // span to give the conditional a common type.
    stepAttack(attackKind == rush ? std::span<const int>(attack3Seq) : attack4Seq);
    if (attackKind == rush) rushAtTarget();
    if (frameCursor == strikeFrame) strikeTargets();
}

void SpriteBossA::updateWalk() {
    injuredTimer = 0;
    advanceFrame(walkSeq);
    x += x < standX ? 2 : -2;
    y = standY;
    dir = facingFrom(x, standX);
    // Steps of 2 can miss an odd distance, so a gap of 1 counts as arrived: from 100 to 105 the
    // boss goes 102, 104 and is then set to 105.
    if (std::abs(x - standX) > 1) return;
    x = standX;
    state = MonsterState::Stand;
}

SpriteBossB::SpriteBossB(ClientInstance& instance, int id, int atX, int atY, int kind, std::int64_t hpNow,
                         std::int64_t hpFull)
    : SpriteBoss(instance, id, atX, atY, kind, hpNow, hpFull) {
    loadEffectFrames(109, client.monsterTemplates->bossBFrames);
}

FrameImagePtr SpriteBossB::bodyFrames() const {
    return client.monsterTemplates->bossBFrames;
}

void SpriteBossB::update() {
    if (state == MonsterState::Gone) return;
    shadowX = x;
    if (state == MonsterState::Dying) smoke(25, y - 30, y - 10);
    if (state == MonsterState::Dying || state == MonsterState::Stand)
        updateStanding();
    else if (state == MonsterState::Attack)
        updateAttackSequence();
    else if (state == MonsterState::FallIn)
        fallIn();
    else
        injuredTimer = 0;
}

void SpriteBossB::updateAttackSequence() {
    constexpr int rush = 0, shots = 1, slam = 2, slamFrame = 12;
    // Indexed by attackKind, so the order must follow the constants above; the range check has to
    // come before the lookup.
    const std::span<const int> sequences[] = {attack0Seq, attack1Seq, attack2Seq};
    if (attackKind < rush || attackKind > slam) return;
    stepAttack(sequences[attackKind]);
    if (attackKind == rush) {
        rushAtTarget();
        if (frameCursor == strikeFrame) strikeTargets();
    } else if (attackKind == shots) {
        if (frameCursor == strikeFrame) shootAtTargets(y - 25);
    } else {
        // Passing the boss's own y keeps its height, so it follows the target sideways only.
        if (const CharacterPtr target = firstTarget()) easeToward(target->x, y);
        standX = x;
        standY = y;
        if (frameCursor == slamFrame) strikeTargets();
    }
}
