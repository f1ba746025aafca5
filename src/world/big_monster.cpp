/*
 * Every body of BigMonster here is NOT_BUILT(); the constructor first passes all its arguments to
 * BigMonsterBase, whose own body therefore runs before this one.
 */
#include "world/big_monster.h"

#include "base/not_built.h"

BigMonster::BigMonster(ClientInstance& instance, int id, int atX, int atY, int kind, std::int64_t hpNow,
                       std::int64_t hpFull)
    : BigMonsterBase(instance, id, atX, atY, kind, hpNow, hpFull) {
    NOT_BUILT();
}

void BigMonster::bigMonsterMoveTo(int, int) {
    NOT_BUILT();
}

// Both lists are taken by value, so changes to them here would not reach the caller's.
void BigMonster::bigMonsterAttack(std::vector<CharacterPtr>, std::vector<std::int64_t>, int, int) {
    NOT_BUILT();
}

void BigMonster::showMonsterChat(const std::string&) {
    NOT_BUILT();
}

void BigMonster::update() {
    NOT_BUILT();
}

void BigMonster::paint(DrawSurface&) {
    NOT_BUILT();
}

FrameImagePtr BigMonster::bodyFrames() const {
    NOT_BUILT();
}

void BigMonster::updateAttackSequence() {
    NOT_BUILT();
}

void BigMonster::updateWalk() {
    NOT_BUILT();
}
