/*
 * Loading, sending, choosing and sorting skills are single NOT_BUILT() calls here, so no byte of
 * the passed data is parsed and no skill slot changes in these bodies.
 */
#include "screens/world_screen.h"

#include "base/not_built.h"

void WorldScreen::loadScreenSkills(const Bytes&) {
    NOT_BUILT();
}

void WorldScreen::loadKeySkills(const Bytes&) {
    NOT_BUILT();
}

void WorldScreen::loadCurrentSkill(const Bytes&) {
    NOT_BUILT();
}

void WorldScreen::loadDefaultScreenSkills() {
    NOT_BUILT();
}

void WorldScreen::loadDefaultKeySkills() {
    NOT_BUILT();
}

void WorldScreen::sendScreenSkills() {
    NOT_BUILT();
}

void WorldScreen::sendKeySkills() {
    NOT_BUILT();
}

void WorldScreen::showKeySlotMenu(const SkillTemplate&) {
    NOT_BUILT();
}

void WorldScreen::showSkillBarSlotMenu(const SkillTemplate&) {
    NOT_BUILT();
}

// The skill pointer is not dereferenced here, so this body puts no demand on it being set; the
// same holds for chooseSkillAndFire.
void WorldScreen::chooseSkill(const SkillPtr&) {
    NOT_BUILT();
}

void WorldScreen::chooseSkillAndFire(const SkillPtr&) {
    NOT_BUILT();
}

void WorldScreen::sortSkillsById() {
    NOT_BUILT();
}
