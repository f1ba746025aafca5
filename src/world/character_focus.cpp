/*
 * The focus methods of Character consist of NOT_BUILT() alone; the two const queries return bool
 * and need the macro not to fall through.
 */
#include "world/character.h"

#include "base/not_built.h"

void Character::setFocus(const FocusablePtr&) {
    NOT_BUILT();
}

void Character::cycleFocus() {
    NOT_BUILT();
}

void Character::stepAutoFocus() {
    NOT_BUILT();
}

void Character::keepFocusKind(int) {
    NOT_BUILT();
}

void Character::clearNpcFocus() {
    NOT_BUILT();
}

void Character::focusNearestItem() {
    NOT_BUILT();
}

bool Character::isOnScreen() const {
    NOT_BUILT();
}

bool Character::hasAttackableFocus() const {
    NOT_BUILT();
}
