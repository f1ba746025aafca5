/*
 * Empties the lists of running skill effects, one list or all four layers at once; adding,
 * updating, painting and picture loading are NOT_BUILT().
 */
#include "world/skill_effect_list.h"

#include "base/not_built.h"

void SkillEffectList::updateSkillEffects() {
    NOT_BUILT();
}

void SkillEffectList::paintSkillEffects(DrawSurface&) {
    NOT_BUILT();
}

void SkillEffectList::clearSkillEffects() {
    effects.clear();
}

void SkillEffectLists::addSkillEffect(const SkillEffectPtr&) {
    NOT_BUILT();
}

void SkillEffectLists::updateAllSkillEffects() {
    NOT_BUILT();
}

// Walks over pointers to the layers, so the lists themselves are emptied and not copies.
void SkillEffectLists::clearAllSkillEffects() {
    for (SkillEffectList* list : {&screenLayer, &frontLayer, &middleLayer, &backLayer})
        list->clearSkillEffects();
}

ImagePtr SkillEffectLists::loadEffectPicture(int) {
    NOT_BUILT();
}
