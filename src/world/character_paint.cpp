/*
 * The painting methods of Character and the queries beside them consist of NOT_BUILT() alone. The
 * painters take the surface by reference, so what they set on it would last beyond the call.
 */
#include "world/character.h"

#include "base/not_built.h"

void Character::paintBody(DrawSurface&) {
    NOT_BUILT();
}

void Character::paintShadow(DrawSurface&) {
    NOT_BUILT();
}

void Character::paintSkillPoseEffects(DrawSurface&) {
    NOT_BUILT();
}

void Character::paintHpBar(DrawSurface&, int, int) {
    NOT_BUILT();
}

void Character::paintNamePlate(DrawSurface&) {
    NOT_BUILT();
}

void Character::paintAuraLayer(DrawSurface&, const std::string&) {
    NOT_BUILT();
}

void Character::paintAttackMarkers(DrawSurface&) {
    NOT_BUILT();
}

void Character::paintTaskPointer(DrawSurface&) {
    NOT_BUILT();
}

bool Character::isOutsideViewX() const {
    NOT_BUILT();
}

bool Character::shouldPaint() const {
    NOT_BUILT();
}

// Returns its string by value, so the caller holds a copy of its own.
std::string Character::auraCardUnderImage(int) {
    NOT_BUILT();
}

std::string Character::auraCardOverImage(int) {
    NOT_BUILT();
}

void Character::setAuraCards(int) {
    NOT_BUILT();
}
