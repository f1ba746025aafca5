/*
 * Every BossCharacter body here is NOT_BUILT(), and the constructor builds Character before
 * reaching it.
 */
#include "world/boss_character.h"

#include "base/not_built.h"

BossCharacter::BossCharacter(ClientInstance& instance) : Character(instance) {
    NOT_BUILT();
}

void BossCharacter::loadBossFramesA() {
    NOT_BUILT();
}

void BossCharacter::loadBossFramesB() {
    NOT_BUILT();
}

// The targets and damages are this call's own copies.
void BossCharacter::startBossAction(int, int, int, std::vector<CharacterPtr>, std::vector<std::int64_t>) {
    NOT_BUILT();
}

void BossCharacter::startGrab(int) {
    NOT_BUILT();
}

void BossCharacter::update() {
    NOT_BUILT();
}

void BossCharacter::paint(DrawSurface&) {
    NOT_BUILT();
}

void BossCharacter::updateGrab() {
    NOT_BUILT();
}

void BossCharacter::updateSweep() {
    NOT_BUILT();
}

void BossCharacter::updateDive() {
    NOT_BUILT();
}

// The sequence is only viewed, so its owner must keep it alive during the call.
void BossCharacter::advanceBossFrame(std::span<const int>) {
    NOT_BUILT();
}
