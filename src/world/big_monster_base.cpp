/*
 * Gives the members of BigMonsterBase that are defined here NOT_BUILT() as their body. The
 * constructor first builds Monster from the instance alone.
 */
#include "world/big_monster_base.h"

#include "base/not_built.h"

BigMonsterBase::BigMonsterBase(ClientInstance& instance, int, int, int, int, std::int64_t, std::int64_t)
    : Monster(instance) {
    NOT_BUILT();
}

void BigMonsterBase::stopMoving() {
    NOT_BUILT();
}

void BigMonsterBase::attackCharacter(CharacterPtr) {
    NOT_BUILT();
}

void BigMonsterBase::attackMonster(MonsterPtr) {
    NOT_BUILT();
}

// A span does not own its numbers: the caller's sequence has to live at least as long as the call,
// and longer if the span is kept.
void BigMonsterBase::advanceFrame(std::span<const int>) {
    NOT_BUILT();
}

void BigMonsterBase::easeToward(int, int) {
    NOT_BUILT();
}

void BigMonsterBase::faceFirstTarget() {
    NOT_BUILT();
}

void BigMonsterBase::hitTargets(int) {
    NOT_BUILT();
}

void BigMonsterBase::paintHeldBody(DrawSurface&) {
    NOT_BUILT();
}

void BigMonsterBase::paintBody(DrawSurface&) {
    NOT_BUILT();
}

void BigMonsterBase::paintBigShadow(DrawSurface&, int) {
    NOT_BUILT();
}

void BigMonsterBase::paintDoubleHpBar(DrawSurface&, int) {
    NOT_BUILT();
}
