/*
 * Supplies bodies for Character methods, each NOT_BUILT() alone; the two bool queries have no
 * return statement after it, so control must not run on.
 */
#include "world/character.h"

#include "base/not_built.h"

bool Character::isAtMapExit() const {
    NOT_BUILT();
}

bool Character::isMeleePose() const {
    NOT_BUILT();
}

void Character::playMotionSounds() {
    NOT_BUILT();
}

void Character::followAttackMonster() {
    NOT_BUILT();
}

void Character::performArrivalCommand() {
    NOT_BUILT();
}

void Character::updateCharEffects() {
    NOT_BUILT();
}

void Character::updateEyeFrames() {
    NOT_BUILT();
}

void Character::updateHeadAnimTicks() {
    NOT_BUILT();
}
