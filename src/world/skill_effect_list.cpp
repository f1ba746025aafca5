#include "world/skill_effect_list.h"

#include "base/not_built.h"

void SkillEffectList::updateSkillEffects() {
    NOT_BUILT();
}

void SkillEffectList::paintSkillEffects(DrawSurface&) {
    NOT_BUILT();
}

void SkillEffectList::clearSkillEffects() {
    NOT_BUILT();
}

void SkillEffectLists::addSkillEffect(const SkillEffectPtr&) {
    NOT_BUILT();
}

void SkillEffectLists::updateAllSkillEffects() {
    NOT_BUILT();
}

void SkillEffectLists::clearAllSkillEffects() {
    NOT_BUILT();
}

ImagePtr SkillEffectLists::loadEffectPicture(int) {
    NOT_BUILT();
}
