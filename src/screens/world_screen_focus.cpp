/*
 * Focus, skill and lookup methods share one form here: a single NOT_BUILT() call, with no focus or
 * character list consulted.
 */
#include "screens/world_screen.h"

#include "base/not_built.h"

bool WorldScreen::actOnFocus() {
    NOT_BUILT();
}

void WorldScreen::goToFocusItem() {
    NOT_BUILT();
}

void WorldScreen::confirmSpecialPickUp() {
    NOT_BUILT();
}

// Neither the bool results nor the CharacterPtr of findCharById has a return statement, so control
// must leave through NOT_BUILT(); reaching the end of such a function is undefined.
bool WorldScreen::isBlockedAbove(const Focusable*) {
    NOT_BUILT();
}

bool WorldScreen::checkSkillUsable() {
    NOT_BUILT();
}

bool WorldScreen::isSkillUsable() const {
    NOT_BUILT();
}

void WorldScreen::pressSkill(const SkillPtr&) {
    NOT_BUILT();
}

bool WorldScreen::canAttackMonster(const Monster*) const {
    NOT_BUILT();
}

CharacterPtr WorldScreen::findCharById(int) const {
    NOT_BUILT();
}

void WorldScreen::buildPlayerCommands() {
    NOT_BUILT();
}
