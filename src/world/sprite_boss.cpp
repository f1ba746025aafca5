/*
 * Gives SpriteBoss, SpriteBossA and SpriteBossB their member definitions, whose bodies run
 * NOT_BUILT() and nothing else. The two derived constructors differ only in class: both hand the
 * instance, id, position, kind and both hit point values to SpriteBoss first.
 */
#include "world/sprite_boss.h"

#include "base/not_built.h"

void SpriteBoss::setMultiTarget(std::vector<CharacterPtr>, std::vector<std::int64_t>, int) {
    NOT_BUILT();
}

void SpriteBoss::leaveMap() {
    NOT_BUILT();
}

void SpriteBoss::paint(DrawSurface&) {
    NOT_BUILT();
}

void SpriteBoss::loadFrames(int, FrameImagePtr&) {
    NOT_BUILT();
}

void SpriteBoss::updateStanding() {
    NOT_BUILT();
}

void SpriteBoss::updateFallIn() {
    NOT_BUILT();
}

// There is no return statement after NOT_BUILT() here or in the two bodyFrames(), so control must
// not come back from it.
bool SpriteBoss::stepAttack(std::span<const int>) {
    NOT_BUILT();
}

SpriteBossA::SpriteBossA(ClientInstance& instance, int id, int atX, int atY, int kind, std::int64_t hpNow,
                         std::int64_t hpFull)
    : SpriteBoss(instance, id, atX, atY, kind, hpNow, hpFull) {
    NOT_BUILT();
}

void SpriteBossA::update() {
    NOT_BUILT();
}

FrameImagePtr SpriteBossA::bodyFrames() const {
    NOT_BUILT();
}

void SpriteBossA::updateAttackSequence() {
    NOT_BUILT();
}

void SpriteBossA::updateWalk() {
    NOT_BUILT();
}

SpriteBossB::SpriteBossB(ClientInstance& instance, int id, int atX, int atY, int kind, std::int64_t hpNow,
                         std::int64_t hpFull)
    : SpriteBoss(instance, id, atX, atY, kind, hpNow, hpFull) {
    NOT_BUILT();
}

void SpriteBossB::update() {
    NOT_BUILT();
}

FrameImagePtr SpriteBossB::bodyFrames() const {
    NOT_BUILT();
}

void SpriteBossB::updateAttackSequence() {
    NOT_BUILT();
}
