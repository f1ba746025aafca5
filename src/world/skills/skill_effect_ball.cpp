/*
 * Runs the energy ball from its opening flash to the release of its targets. updateBall goes
 * through the phases in order: the targets spiral into the centre and vanish, the ball hangs and
 * falls, lands, bursts, and smoulders until the duration is over. Two frame tables run side by
 * side, sequence for the ground picture and sequence2 for the ball, each with its own position in
 * ball. A phase change swaps a table and resets its position in the same step, since paintBall
 * uses the position as a direct index.
 */
#include <algorithm>
#include <cstdlib>

#include "base/game_sound.h"
#include "base/math_util.h"
#include "base/step_clock.h"
#include "gfx/draw_anchors.h"
#include "gfx/image_region.h"
#include "gfx/region_transform.h"
#include "host/client_instance.h"
#include "world/monsters/monster.h"
#include "world/people/character.h"
#include "world/people/players.h"
#include "world/scene.h"
#include "world/skills/skill_effect.h"
#include "world/skills/skill_effect_list.h"

namespace {

// Frames of the ground picture.
constexpr std::uint8_t groundOpens[] = {0, 0, 0, 1, 1, 1, 2, 2, 2};
constexpr std::uint8_t groundBursts[] = {2, 2, 1, 1, 0, 0, 3, 3, 3, 0, 0, 0, 4, 4, 4, 0, 0};
constexpr std::uint8_t groundSmoulders[] = {0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0,
                                            3, 3, 3, 0, 0, 0, 4, 4, 4, 0, 0, 0, 0, 0, 0, 0, 0,
                                            0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 3, 3, 0, 0, 4, 4};
// Frames of the ball.
constexpr std::uint8_t ballHangs[] = {1, 1, 0, 0, 0, 0, 1, 1, 1, 1, 0, 0, 0, 1, 1, 1, 0, 0, 1, 1, 1, 2};
constexpr std::uint8_t ballLands[] = {3, 3, 3, 3, 3, 4, 4, 4, 5, 5, 5};

// Counts in both the landing limit of dropBall and the paint position in paintBall; change it in
// one alone and the ball stops off its place on the ground picture.
constexpr int ballImageLift = 25;

/// The character or the monster that a target names; none when it has left the map.
struct BallVictim {
    CharacterPtr character;
    MonsterPtr monster;

    // Looks the target up by id each time and is thrown away after use, so a target that leaves
    // between two steps is simply passed over.
    BallVictim(ClientInstance& client, const SkillObject& target) {
        const CharacterPtr& player = client.players->getMyCharacter();
        if (target.targetKind == 0)
            monster = client.scene->findMonsterById(target.targetId);
        else
            character =
                target.targetId == player->charId ? player : client.scene->findCharById(target.targetId);
    }
};

int lastOf(std::span<const std::uint8_t> frames) {
    return static_cast<int>(frames.size()) - 1;
}

}  // namespace

void SkillEffect::createBall() {
    const int extra = variant == 1 ? 21 : variant == 2 ? 31 : 19;
    // At least one place, so that a ball without targets does not divide by zero in angleStep.
    const int count = std::max(1, static_cast<int>(targets.size()));
    sequence = groundOpens;
    ball = {.x = x,
            .y = y + 12,
            .fallExtra = extra,
            .riseSpan = images.at(1)->frameHeight - extra + 50,
            .dropOffset = 1,
            .fallSpeed = 1,
            .radius = 90,
            .angle = 25,
            .leadAngle = 25,
            .angleStep = 360 / count,
            .spinSpeed = 1,
            .orbit = std::vector<Ball::Place>(static_cast<std::size_t>(count))};
    // Up to here y led to the ground line, which ball.y now keeps. From here on y is the raised
    // centre that the targets circle and from which the ball falls, so ball has to be filled
    // first.
    y = ball.y - ball.riseSpan;
    startBallFlash(0, ball.x, ball.y, SkillEffectDepth::front, -1);
    client.sound->playSoundAt(soundId::specialB0, 0.5F);
}

void SkillEffect::startBallFlash(int kind, int atX, int atY, int listDepth, int durationMs) {
    client.skillEffects->addServerEffectWithKind(SkillEffectType::ballFlash, kind, look, atX, atY, listDepth,
                                                 0, durationMs, {}, grade);
}

void SkillEffect::updateBall() {
    switch (ball.phase) {
        case Ball::Phase::pullIn: return pullTargetsIn();
        case Ball::Phase::drop: return dropBall();
        case Ball::Phase::land:
            if (++ball.seq2Pos <= lastOf(sequence2)) return;
            ball.seq2Pos = lastOf(sequence2);
            ball.seqPos = 0;
            sequence = groundBursts;
            ball.phase = Ball::Phase::burst;
            return;
        case Ball::Phase::burst:
            if (++ball.seqPos == 3) client.sound->playSoundAt(soundId::specialB1, 0.5F);
            if (ball.seqPos <= lastOf(sequence)) return;
            ball.seqPos = 0;
            sequence = groundSmoulders;
            ball.phase = Ball::Phase::hold;
            return;
        case Ball::Phase::hold:
            if (++ball.seqPos > lastOf(sequence)) ball.seqPos = 0;
            if (!isTimeOver()) return;
            startBallFlash(0, ball.x, ball.y, SkillEffectDepth::front, -1);
            // Also clears the flags that hideTargets set; without this call the targets would stay
            // hidden after the effect is gone.
            holdTargets(false);
            ended = true;
            return;
    }
}

void SkillEffect::pullTargetsIn() {
    constexpr int flashTick = 14, flashMs = 2945, fastestSpin = 39;
    if (tick == 3) client.sound->playSoundAt(soundId::specialB1, 0.5F);
    ball.seqPos = std::min(ball.seqPos + 1, lastOf(sequence));
    if (tick == flashTick) startBallFlash(1, x, y, SkillEffectDepth::back, flashMs);
    if (tick <= flashTick) return;
    // The radius runs from 89 down to 0, which makes 90 moving steps; the step that would give -1
    // starts the drop instead.
    if (--ball.radius >= 0) {
        // Grows by 2 from 1 and tops out at 41, as 39 still passes the test. The first moving step
        // thus turns by 3 degrees, from 25 to 22.
        if (ball.spinSpeed <= fastestSpin) ball.spinSpeed += 2;
        // leadAngle remembers where the first target stands, because placeTargets uses up
        // ball.angle on its way round the circle.
        ball.angle = ball.leadAngle = MathUtil::wrapAngle(ball.leadAngle - ball.spinSpeed);
        placeTargets();
        return holdTargets(true);
    }
    ball.radius = tick = ball.seq2Pos = 0;
    sequence2 = ballHangs;
    hideTargets();
    ball.phase = Ball::Phase::drop;
}

void SkillEffect::placeTargets() {
    for (Ball::Place& place : ball.orbit) {
        ball.angle = MathUtil::wrapAngle(ball.angle);
        place.x = x + ball.radius * MathUtil::cosDeg(ball.angle) / 1024;
        place.y = y - ball.radius * MathUtil::sinDeg(ball.angle) / 1024;
        // A whole number of degrees: seven targets stand 51 apart, which leaves 54 between the
        // last and the first.
        ball.angle -= ball.angleStep;
    }
}

void SkillEffect::holdTargets(bool held) {
    for (std::size_t i = 0; i < targets.size(); ++i) {
        const BallVictim victim(client, *targets[i]);
        // orbit got its size from targets in createBall, so the index holds only while targets
        // does not grow.
        const Ball::Place& place = ball.orbit[i];
        if (victim.character) {
            victim.character->away.insideEffect = false;
            victim.character->away.paintAtEffectPos = held;
            victim.character->effectPosX = place.x;
            victim.character->effectPosY = place.y;
        } else if (victim.monster) {
            victim.monster->hidden = false;
            victim.monster->heldBySkill = held;
            victim.monster->heldX = place.x;
            victim.monster->heldY = place.y;
        }
    }
}

void SkillEffect::hideTargets() {
    for (const SkillObjectPtr& named : targets) {
        const BallVictim victim(client, *named);
        if (victim.character) victim.character->away.insideEffect = true;
        if (victim.monster) victim.monster->hidden = true;
    }
}

void SkillEffect::dropBall() {
    // The first 21 calls only play the hanging frames. After that the position is pinned to the
    // last entry while the ball falls.
    if (++ball.seq2Pos <= lastOf(sequence2)) return;
    ball.seq2Pos = lastOf(sequence2);
    if (client.stepClock->stepCounter % 2 == 0) ++ball.fallSpeed;
    ball.dropOffset += ball.fallSpeed;
    // fallExtra cancels out of the limit but not out of the height. With a ball 100 high, a ground
    // picture 60 high and an extra of 19, riseSpan is 131 and the limit 65, so the ball's lower
    // edge ends 41 above ball.y, 19 below the top of the ground picture.
    const int limit = ball.riseSpan + ball.fallExtra - images.at(0)->frameHeight - ballImageLift;
    if (ball.dropOffset < limit) return;
    ball.dropOffset = limit;
    tick = ball.seq2Pos = 0;
    sequence2 = ballLands;
    ball.phase = Ball::Phase::land;
}

void SkillEffect::paintBall(DrawSurface& g) {
    images.at(0)->paintFrame(sequence[static_cast<std::size_t>(ball.seqPos)], ball.x, ball.y,
                             RegionTransform::none, DrawAnchors::BOTTOM_HCENTER, g);
    if (ball.phase != Ball::Phase::drop && ball.phase != Ball::Phase::land) return;
    const int frame = sequence2[static_cast<std::size_t>(ball.seq2Pos)], top = y + ball.dropOffset;
    // Frames 0 and 1 hang by their centre; later ones stand on their lower edge, which is what the
    // landing limit is reckoned for.
    if (frame > 1)
        images.at(1)->paintFrame(frame, x, top + ballImageLift, RegionTransform::none,
                                 DrawAnchors::BOTTOM_HCENTER, g);
    else
        images.at(1)->paintFrame(frame, x, top, RegionTransform::none, DrawAnchors::CENTER, g);
}
