/*
 * Supplies bodies for Character's drawing methods, its two animated-head queries and its two
 * monster mount methods, and each body is NOT_BUILT() alone. The parameters are unnamed because
 * nothing reads them. The int and bool queries have no return statement after the macro, so
 * control must not run on past it.
 */
#include "world/character.h"

#include "base/not_built.h"

void Character::paintParts(DrawSurface&, int, int, int, int, bool) {
    NOT_BUILT();
}

void Character::paintBag(DrawSurface&, const std::vector<int>&, int, int, int, bool) {
    NOT_BUILT();
}

void Character::paintHeadIcon(DrawSurface&, int, int, int) {
    NOT_BUILT();
}

void Character::paintHeadIconAt(DrawSurface&, int, int, bool) {
    NOT_BUILT();
}

void Character::paintHatBack(DrawSurface&, int, int) {
    NOT_BUILT();
}

void Character::paintHatFront(DrawSurface&, int, int) {
    NOT_BUILT();
}

void Character::paintRedEyes(DrawSurface&, int, int, int, int) {
    NOT_BUILT();
}

void Character::paintFlagIcon(DrawSurface&) {
    NOT_BUILT();
}

void Character::paintMount(DrawSurface&) {
    NOT_BUILT();
}

void Character::paintMountBack(DrawSurface&) {
    NOT_BUILT();
}

int Character::resolveAnimatedHead(int) const {
    NOT_BUILT();
}

bool Character::isAnimatedHead(int) const {
    NOT_BUILT();
}

void Character::loadMonsterMountTemplate() {
    NOT_BUILT();
}

void Character::advanceMonsterMountFrame(std::span<const int>) {
    NOT_BUILT();
}
