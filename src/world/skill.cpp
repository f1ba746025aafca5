/*
 * Skill option text, percent and cooldown texts and the icon painter, each body being just
 * NOT_BUILT().
 */
#include "world/skill.h"

#include "base/not_built.h"

const std::string& SkillOption::optionText() {
    NOT_BUILT();
}

std::string Skill::percentText() const {
    NOT_BUILT();
}

std::string Skill::cooldownSecondsText() const {
    NOT_BUILT();
}

void Skill::paintSkillIcon(ClientInstance&, int, int, DrawSurface&) {
    NOT_BUILT();
}
