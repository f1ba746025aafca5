/*
 * Holds part of the methods of Character, and one of AttackTarget, each with NOT_BUILT() as its
 * body. The rest of Character is spread over the files for big skills, focus, motion, mounts and
 * painting, which include the same header; a method may be defined in only one of them.
 */
#include "world/character.h"

#include "base/not_built.h"

int AttackTarget::currentImageId() const {
    NOT_BUILT();
}

void Character::update() {
    NOT_BUILT();
}

void Character::paint(DrawSurface&) {
    NOT_BUILT();
}

void Character::releaseLinks() {
    NOT_BUILT();
}

void Character::updateLevelFromPower() {
    NOT_BUILT();
}

// Not const, unlike the avatar lookups below, so it cannot be called through a const Character.
std::string Character::levelText() {
    NOT_BUILT();
}

int Character::getHeadAvatarId() const {
    NOT_BUILT();
}

int Character::avatarIdForHead(int) const {
    NOT_BUILT();
}

// The text comes by reference, so it has to be copied if it is to outlast the call.
void Character::setHeadMessage(const std::string&, int, int, int) {
    NOT_BUILT();
}

void Character::sayChat(const std::string&) {
    NOT_BUILT();
}

void Character::sortBox() {
    NOT_BUILT();
}

SkillPtr Character::findOwnSkill(int) const {
    NOT_BUILT();
}

MapWaypointPtr Character::findMapExitHere() const {
    NOT_BUILT();
}

MapWaypointPtr Character::findMapExitHereAlt() const {
    NOT_BUILT();
}

void Character::setDefaultBodyLeg() {
    NOT_BUILT();
}

void Character::clearExtraPartForClass0() {
    NOT_BUILT();
}

void Character::setDefaultBody() {
    NOT_BUILT();
}

void Character::setDefaultLeg() {
    NOT_BUILT();
}

bool Character::useFirstType6Item() {
    NOT_BUILT();
}

bool Character::isOnPeacefulMap() const {
    NOT_BUILT();
}

bool Character::hasStatusIcon(int) const {
    NOT_BUILT();
}

void Character::saveParts() {
    NOT_BUILT();
}

void Character::setParts(int, int, int, int) {
    NOT_BUILT();
}

void Character::restoreSavedParts() {
    NOT_BUILT();
}

bool Character::hasCostumeItem(int) const {
    NOT_BUILT();
}
