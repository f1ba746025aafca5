/*
 * The motion methods of Character, among them one update for each of several kinds of movement,
 * have NOT_BUILT() as their whole body.
 */
#include "world/character.h"

#include "base/not_built.h"

void Character::updateStand() {
    NOT_BUILT();
}

void Character::updateRun() {
    NOT_BUILT();
}

void Character::updateJump() {
    NOT_BUILT();
}

void Character::updateFall() {
    NOT_BUILT();
}

void Character::updateDeadFly() {
    NOT_BUILT();
}

void Character::updateFly() {
    NOT_BUILT();
}

void Character::updateSlowFall() {
    NOT_BUILT();
}

void Character::startFlyFromJump() {
    NOT_BUILT();
}

void Character::findGroundBelow() {
    NOT_BUILT();
}

void Character::checkLongFall() {
    NOT_BUILT();
}

// The one method here with a result; without a return statement, it must not be left by its
// closing brace.
float Character::runStepVolume() const {
    NOT_BUILT();
}

void Character::spawnFootDust(int) {
    NOT_BUILT();
}

void Character::markSteppedTiles() {
    NOT_BUILT();
}
