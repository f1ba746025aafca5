/*
 * The mount methods of Character, each with NOT_BUILT() as its body.
 */
#include "world/character.h"

#include "base/not_built.h"

void Character::updateMountRide() {
    NOT_BUILT();
}

bool Character::detectMount() {
    NOT_BUILT();
}

void Character::startMountArrival(int, int, int) {
    NOT_BUILT();
}

void Character::updateMount() {
    NOT_BUILT();
}
