/*
 * Holds the methods that move a Monster through its states, from standing and roaming to injury
 * and death. Each body is NOT_BUILT() alone, so no state changes through any other statement here.
 */
#include "world/monster.h"

#include "base/not_built.h"

void Monster::setInjured() {
    NOT_BUILT();
}

void Monster::startDying() {
    NOT_BUILT();
}

void Monster::nextFrame(const std::vector<int>&) {
    NOT_BUILT();
}

void Monster::findGround() {
    NOT_BUILT();
}

void Monster::updateDying() {
    NOT_BUILT();
}

void Monster::updateStand() {
    NOT_BUILT();
}

void Monster::updateAttack() {
    NOT_BUILT();
}

void Monster::updateMove() {
    NOT_BUILT();
}

void Monster::roamByTime(int, std::int64_t) {
    NOT_BUILT();
}

void Monster::updateInjured() {
    NOT_BUILT();
}

void Monster::fireBeamAnswers() {
    NOT_BUILT();
}
