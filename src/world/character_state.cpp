#include "world/character.h"

#include "base/not_built.h"

void Character::takeDamage(std::int64_t, std::int64_t, bool, bool) {
    NOT_BUILT();
}

void Character::playHitReaction() {
    NOT_BUILT();
}

void Character::die(int, int) {
    NOT_BUILT();
}

void Character::scheduleDeath(int, int) {
    NOT_BUILT();
}

void Character::reviveFull() {
    NOT_BUILT();
}

void Character::startVanish() {
    NOT_BUILT();
}

void Character::endVanish() {
    NOT_BUILT();
}

void Character::clearHoldEffect() {
    NOT_BUILT();
}

void Character::clearAllHolds() {
    NOT_BUILT();
}

void Character::scheduleTeleport(int, int, int) {
    NOT_BUILT();
}

void Character::startBindState(int) {
    NOT_BUILT();
}

void Character::endBindState() {
    NOT_BUILT();
}

EffectAnimationPtr Character::findCharEffect(int) const {
    NOT_BUILT();
}

void Character::addCharEffect(EffectAnimationPtr) {
    NOT_BUILT();
}

void Character::removeCharEffect(int, int) {
    NOT_BUILT();
}
