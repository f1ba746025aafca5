/*
 * Runs a boss through standing, attacks, flight and death, one step per update. effectMobAttack
 * stores the order and sets the state; update then dispatches on that state, and the attack step
 * delivers blows when the frame cursor reaches fixed positions. Flight and stamping both shake the
 * scene and start a ground wave, which advances separately from the state.
 */
#include "world/monsters/effect_mob.h"

#include <algorithm>
#include <span>
#include <utility>

#include "base/step_clock.h"
#include "host/client_instance.h"
#include "world/effects/drawable_effect.h"
#include "world/effects/effect_animation.h"
#include "world/monsters/monster_template.h"
#include "world/people/character.h"
#include "world/scene.h"

namespace {

constexpr int landingShake = 10;

/// The attacks that the server numbers.
namespace MobAttack {
// Values 0 to 2 also index the sequence tables in updateAttackSequence, so they must stay in that
// order.
constexpr int shots = 0, rush = 1, stamp = 2, flight = 3, damageOnly = 4, breathe = 7;
}

}  // namespace

EffectMob::EffectMob(ClientInstance& instance, int id, int atX, int atY, int kind, std::int64_t hpNow,
                     std::int64_t hpFull, int look)
    : BigMonsterBase(instance, id, atX, atY, kind, hpNow, hpFull) {
    landX = homeX;
    landY = homeY;
    variant = look == 2;
    // Looks 1 and 2 share effect 100 and differ by the variant sequences; look 0 uses effect 101.
    if (look == 1 || look == 2) loadEffectData();
    if (look == 0) loadAltEffectData();
}

void EffectMob::loadEffectData() {
    loadEffectFrames(100, client.monsterTemplates->effectMobFrames);
    state = MonsterState::Stand;
}

void EffectMob::loadAltEffectData() {
    // Both loaders fill the same slot in the shared templates, so loading one set replaces the
    // other for every monster that draws from it.
    loadEffectFrames(101, client.monsterTemplates->effectMobFrames);
}

FrameImagePtr EffectMob::bodyFrames() const {
    return client.monsterTemplates->effectMobFrames;
}

void EffectMob::effectMobAttack(std::vector<CharacterPtr> targets, const std::vector<std::int64_t>& damages,
                                int kind) {
    // Returning before startAttack keeps the running attack's targets, blows and cursor intact.
    if (kind == MobAttack::damageOnly) {  // beside an attack that goes on
        for (std::size_t i = 0; i < std::min(targets.size(), damages.size()); ++i)
            if (targets[i]) targets[i]->takeDamage(damages[i], 0, false, false);
        return;
    }
    startAttack(std::move(targets), damages, kind);
    frameCursor = 0;
    if (kind <= MobAttack::stamp || kind == MobAttack::breathe) state = MonsterState::Attack;
    if (kind == MobAttack::flight) effectMobFlyUp();
}

void EffectMob::update() {
    // The same number as MonsterState::Rest, which this boss uses for flight.
    constexpr int flying = 4;
    const auto stand = [this] {
        advanceFrame(variant ? std::span<const int>(standVariantSeq) : standSeq);
        easeToward(homeX, homeY);
    };
    // Runs before the check for Gone, so a wave already started still finishes after the boss has
    // vanished.
    if (waveOn) spreadGroundWave();
    if (state == MonsterState::Gone) return;
    shadowX = x;
    if (state == MonsterState::Dying) {
        const int chest = variant ? y : y - 40;
        smoke(30, chest, chest + 20);
        stand();
    } else if (state == MonsterState::Stand) {
        stand();
    } else if (state == MonsterState::Attack) {
        updateAttackSequence();
    } else if (state == flying) {
        updateFlight();
    } else if (state == MonsterState::FallIn) {
        fallIn();
    }
}

void EffectMob::updateAttackSequence() {
    constexpr int breathStrip = 70, rushStrip = 102;
    if (attackKind == MobAttack::breathe) {
        // The cap holds the pose: the cursor goes from 8 to 9, is pulled back to 8 and advances to
        // 9 again, showing frame 2 each time. This branch never changes the state, so breathing
        // lasts until something else does.
        frameCursor = std::min(frameCursor, 8);
        advanceFrame(attack0Seq);
        if (client.stepClock->stepCounter % 4 == 0)
            client.drawableEffects->spawnAt(breathStrip, x + (dir == 1 ? 15 : -15), y - 40, 1);
        return;
    }
    const std::span<const int> plain[] = {attack0Seq, attack1Seq, attack2Seq};
    const std::span<const int> other[] = {attack0Seq, attack1VariantSeq, attack2VariantSeq};
    if (attackKind < 0 || attackKind >= std::ssize(plain)) return;
    const std::span<const int> sequence = (variant ? other : plain)[attackKind];
    // On the last entry the state changes first, then advanceFrame wraps the cursor to 0, ready
    // for standing.
    if (frameCursor + 1 >= std::ssize(sequence)) state = MonsterState::Stand;
    faceFirstTarget();
    advanceFrame(sequence);
    // The cursor passes each position once per attack, so the shots leave only once. The cue
    // positions 8, 13 and 18 must exist in both looks' sequences.
    if (attackKind == MobAttack::shots && frameCursor == 8) shootAtTargets(y - 30);
    if (attackKind == MobAttack::rush) {
        if (const CharacterPtr target = firstTarget()) easeToward(target->x, target->y);
        if (frameCursor == 18) hitTargets(rushStrip);
    }
    if (attackKind == MobAttack::stamp && frameCursor == 13) {
        client.scene->shakeTime = landingShake;
        waveOn = true;
        hitTargets(0);
    }
}

/// Off the top of the screen, and down again at another place.
void EffectMob::updateFlight() {
    constexpr int outOfSight = -499;
    if (flyingUp) {
        // From y 400 with speed 0, the climb of 1, 2, 3 and so on passes the limit on step 42, at
        // -503. The fall then begins in the same call.
        y -= ++flySpeed;
        advanceFrame(flyUpSeq);
        if (y < outOfSight) {
            flyingUp = false;
            fallingDown = true;
            flySpeed = 0;
        }
    }
    if (!fallingDown) return;
    flySpeed += 2;
    x = landX;
    y += flySpeed;
    advanceFrame(attack2Seq);
    // Overshoot is cut back to homeY; standing afterwards eases x from landX toward homeX.
    if (y <= homeY) return;
    y = homeY;
    fallingDown = false;
    flySpeed = 0;
    state = MonsterState::Stand;
    client.scene->shakeTime = landingShake;
    waveOn = true;
}

void EffectMob::paint(DrawSurface& g) {
    paintBoss(g);
}

/// A ring of bursts runs away from it along the ground.
void EffectMob::spreadGroundWave() {
    constexpr int steps = 50, stepWidth = 50, layer = 2;
    // Step 1 places bursts 50 pixels to each side, step 50 places them 2500 away. Position and
    // attack kind are read anew on each step.
    const int effect = attackKind == MobAttack::stamp ? 19 : 22;
    ++waveStep;
    for (const int side : {1, -1})
        client.effectAnimations->addEffect(std::make_shared<EffectAnimation>(
            client, effect, x + side * stepWidth * waveStep, y + 25, layer, 1, 1));
    if (waveStep < steps) return;
    waveStep = 0;
    waveOn = false;
}
