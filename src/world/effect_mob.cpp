/*
 * Builds a monster on top of BigMonsterBase, which receives the id, position, kind and both hp
 * values; the remaining behaviour is a set of NOT_BUILT bodies.
 */
#include "world/effect_mob.h"

#include "base/not_built.h"

// The last parameter has no name and is not passed on, so its value has no influence here.
EffectMob::EffectMob(ClientInstance& instance, int id, int atX, int atY, int kind, std::int64_t hpNow,
                     std::int64_t hpFull, int)
    : BigMonsterBase(instance, id, atX, atY, kind, hpNow, hpFull) {
    NOT_BUILT();
}

void EffectMob::loadEffectData() {
    NOT_BUILT();
}

void EffectMob::loadAltEffectData() {
    NOT_BUILT();
}

void EffectMob::effectMobAttack(std::vector<CharacterPtr>, std::vector<std::int64_t>, int) {
    NOT_BUILT();
}

void EffectMob::update() {
    NOT_BUILT();
}

void EffectMob::paint(DrawSurface&) {
    NOT_BUILT();
}

FrameImagePtr EffectMob::bodyFrames() const {
    NOT_BUILT();
}

void EffectMob::loadFrames(int) {
    NOT_BUILT();
}

void EffectMob::updateAttackSequence() {
    NOT_BUILT();
}

void EffectMob::updateFlight() {
    NOT_BUILT();
}

void EffectMob::paintGroundWave() {
    NOT_BUILT();
}
