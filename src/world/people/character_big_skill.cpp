/*
 * Plays a skill that runs in three phases: a wind-up, a hold in which it strikes, and a short end.
 * The start call fills the character's `bigSkill` record, copies the matching frame lists and adds
 * the first effects. From then on each update picks a body frame from the phase and the step
 * count. Nothing here leaves the wind-up by itself: the hold begins when `startBigSkillPhase` is
 * called with phase 1. The hold ends on its own once its time has run out.
 */
#include <algorithm>
#include <initializer_list>

#include "base/step_clock.h"
#include "host/client_instance.h"
#include "world/data/item.h"
#include "world/map/map_tiles.h"
#include "world/people/character.h"
#include "world/scene.h"
#include "world/skills/skill_effect.h"
#include "world/skills/skill_effect_list.h"
#include "world/skills/skill_object.h"

namespace {

/// Body frames of the three phases.
struct BigSkillFrames {
    int kind;
    bool inAir;
    // `start` and `end` stay on their last frame, while `hold` repeats from the beginning.
    std::initializer_list<int> start, hold, end;
};
constexpr BigSkillFrames bigSkillFrames[] = {
    {1, true, {31, 31, 31, 31, 31, 31, 30}, {31}, {12}},
    {1, false, {20, 20, 20, 20, 20, 20, 19}, {20}, {0}},
    {2, true, {31}, {26, 26, 26, 27, 27, 27}, {12}},
    {2, false, {20}, {13, 13, 13, 14, 14, 14}, {0}},
    {3, true, {23, 23, 23, 7, 7, 7, 12, 12, 12, 12}, {31}, {12}},
    {3, false, {24, 24, 24, 17, 17, 17, 18, 18, 18}, {20}, {0}},
    {4, true, {7, 7, 7, 12, 12, 12, 12}, {12}, {12}},
    {4, false, {17, 17, 17, 18, 18, 18}, {18}, {0}},
};

/// The effects that a big skill is made of.
struct BigSkillEffects {
    int templateId;  ///< and the type of what strikes
    int aura, burst;
    // The wind-up uses variant 0 for every aura, so only the beam changes its aura when the hold
    // begins.
    int launchedAura;  ///< variant of the aura in the second phase
};
constexpr BigSkillEffects bigSkillEffects[] = {
    {SkillEffectType::beam, SkillEffectType::beamAura, SkillEffectType::beamBurst, 1},
    {SkillEffectType::volley, SkillEffectType::volleyAura, SkillEffectType::volleyBurst, 0},
    {SkillEffectType::ball, SkillEffectType::ballAura, SkillEffectType::ballBurst, 0},
};

// Null for a template without a row; callers then add no effects but still run the phases.
const BigSkillEffects* effectsOfBigSkill(int templateId) {
    const auto found = std::ranges::find(bigSkillEffects, templateId, &BigSkillEffects::templateId);
    return found == std::end(bigSkillEffects) ? nullptr : found;
}

/// The last frame stays.
int frameAt(const std::vector<int>& frames, int step) {
    // An empty list gives -1 here and so frame 0. With seven frames, step 50 is cut to index 6.
    const int last = static_cast<int>(frames.size()) - 1;
    return last < 0 ? 0 : frames[static_cast<std::size_t>(std::min(step, last))];
}

}  // namespace

void Character::startBigSkill(int templateId, bool flag, int kind, int paramA, int facing, int duration,
                              int paramB, int extra) {
    bigSkill.on = true;
    bigSkill.templateId = templateId;
    bigSkill.flag = flag;
    bigSkill.kind = kind;
    bigSkill.paramA = paramA;
    bigSkill.paramB = paramB;
    bigSkill.endTime = client.stepClock->frameTime + 10000;
    bigSkill.step = bigSkill.phase = 0;
    dir = facing;
    // Other characters go through the same start, but only the local player pays here.
    if (isLocalPlayer) payForSkill();
    if (const BigSkillEffects* effects = effectsOfBigSkill(templateId)) {
        const auto add = [&](int type, int depth) {
            client.skillEffects->addCasterEffect(type, 0, paramA, *this, nullptr, depth, duration, 0, extra);
        };
        add(effects->aura, SkillEffectDepth::back);
        add(effects->burst, SkillEffectDepth::front);
    }
    for (const BigSkillFrames& row : bigSkillFrames) {
        if (row.kind != kind || row.inAir != flag) continue;
        bigSkill.seqA = row.start;
        bigSkill.seqB = row.hold;
        bigSkill.frames = row.end;
    }
}

// `duration` is the length of the phase, whereas `param` goes into `bigSkill.duration` and serves
// as the spread of the effect. Passing a null `target` drops the object held from the phase
// before.
void Character::startBigSkillPhase(int phase, int templateId, std::shared_ptr<SkillObject> target,
                                   int duration, int param, int paramA,
                                   const std::vector<std::shared_ptr<SkillObject>>& objects, int paramB,
                                   int extra) {
    bigSkill.phase = phase;
    bigSkill.templateId = templateId;
    bigSkill.step = 0;
    bigSkill.object = std::move(target);
    bigSkill.paramA = paramA;
    bigSkill.paramB = paramB;
    bigSkill.phaseEnd = client.now() + duration;
    bigSkill.duration = param;
    const BigSkillEffects* effects = effectsOfBigSkill(templateId);
    // Only the hold launches something; the end phase just needs the fields set above.
    if (phase != 1 || !effects) return;
    const auto add = [&](int type, int variant, const auto& aim, int depth, int spread) {
        client.skillEffects->addCasterEffect(type, variant, paramA, *this, aim, depth, duration, spread,
                                             extra);
    };
    add(effects->aura, effects->launchedAura, nullptr, SkillEffectDepth::back, 0);
    // A ball goes to a fixed point and takes the whole object list, so without a target object
    // only its aura appears. The others aim at the object itself.
    if (templateId != SkillEffectType::ball)
        add(templateId, 0, bigSkill.object, SkillEffectDepth::front, param);
    else if (const SkillObject* point = bigSkill.object.get())
        client.skillEffects->addServerEffectWithKind(templateId, paramB, paramA, point->x, point->y,
                                                     SkillEffectDepth::front, 0, duration, objects, extra);
}

void Character::updateBigSkill() {
    constexpr int riseSteps = 19, riseSpeed = 3, lastPhase = 2;
    if (bigSkill.phase == 0) {
        // Steps 0 to 19 lift the body 3 pixels each, 60 in all; y grows downwards.
        if (bigSkill.flag && bigSkill.step <= riseSteps) {
            vy = -riseSpeed;
            y += vy;
        }
        frame = frameAt(bigSkill.seqA, bigSkill.step);
    } else if (bigSkill.phase == 1) {
        holdBigSkill();
    } else if (bigSkill.phase == lastPhase) {
        frame = frameAt(bigSkill.frames, bigSkill.step);
        // In the air the speed is cleared first, so that the fall starts from rest.
        if (bigSkill.flag) {
            vx = vy = 0;
            status = CharStatus::Fall;
        }
        // The end phase lasts a single update.
        bigSkill.on = false;
    }
    // This also runs after the hold has switched to the end phase, whose first frame lookup
    // therefore uses step 1, not 0. The one-entry end lists hide that, as `frameAt` stays on the
    // last entry.
    ++bigSkill.step;
}

void Character::holdBigSkill() {
    constexpr int shakeFrames = 5, recoilKind = 1, recoilSteps = 9, lastPhase = 2;
    const int step = bigSkill.step;
    // The check for an empty list also prevents a remainder by zero. With six frames, step 7 shows
    // index 1.
    if (!bigSkill.seqB.empty()) frame = bigSkill.seqB[static_cast<std::size_t>(step) % bigSkill.seqB.size()];
    if (step % 5 == 0) client.scene->shakeTime = shakeFrames;
    // Pushes the body back one pixel a step against its facing, at most ten pixels over steps 0 to
    // 9, and not while the tile just behind it blocks.
    if (bigSkill.kind == recoilKind && step <= recoilSteps) {
        const int wall = dir == 1 ? TileFlag::BlockLeft : TileFlag::BlockRight;
        if (!client.map->tileHasAllFlags(x - dir * (probeHalfWidth + 1), y, wall)) x -= dir;
    }
    if (client.now() > bigSkill.phaseEnd) startBigSkillPhase(lastPhase, 0, nullptr, 0, 0, 0, {}, 0, -1);
}

// A separate character with the place, facing, id and equipment of this one; all other fields keep
// their defaults.
CharacterPtr Character::cloneCaster() const {
    const auto copy = std::make_shared<Character>(client);
    copy->x = x;
    copy->y = y;
    copy->dir = dir;
    copy->charId = charId;
    // Items are cloned, and empty slots stay as null so that each item keeps its slot index.
    for (const ItemPtr& item : equipment) copy->equipment.push_back(item ? item->clone() : nullptr);
    return copy;
}
