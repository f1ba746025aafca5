/*
 * Supplies bodies for Character's movement methods; each is NOT_BUILT() alone, so the arguments go
 * unread and no position or path state is touched here.
 */
#include "world/character.h"

#include "base/not_built.h"

void Character::enqueueMove(int, int, int) {
    NOT_BUILT();
}

void Character::jumpTo(int, int) {
    NOT_BUILT();
}

void Character::setTrail(int, int, int) {
    NOT_BUILT();
}

void Character::checkNameOverlap() {
    NOT_BUILT();
}

void Character::takeNextStep() {
    NOT_BUILT();
}

void Character::updateWaiting() {
    NOT_BUILT();
}

void Character::updatePathHop() {
    NOT_BUILT();
}

void Character::updateFlyTo() {
    NOT_BUILT();
}

void Character::walkToMoveStep() {
    NOT_BUILT();
}
