/*
 * The big skill methods of Character, with NOT_BUILT() as their bodies.
 */
#include "world/character.h"

#include "base/not_built.h"

void Character::startBigSkill(int, bool, int, int, int, int, int, int) {
    NOT_BUILT();
}

// The single SkillObject comes as a shared pointer by value, the list by reference.
void Character::startBigSkillPhase(int, int, std::shared_ptr<SkillObject>, int, int, int,
                                   const std::vector<std::shared_ptr<SkillObject>>&, int, int) {
    NOT_BUILT();
}

void Character::updateBigSkill() {
    NOT_BUILT();
}

CharacterPtr Character::cloneCaster() const {
    NOT_BUILT();
}
