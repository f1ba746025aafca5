/*
 * The ball's create, update and paint steps and the four methods that pull, place, hold and hide
 * its targets, each body being just NOT_BUILT().
 */
#include "world/skill_effect.h"

#include "base/not_built.h"

void SkillEffect::createBall() {
    NOT_BUILT();
}

void SkillEffect::updateBall() {
    NOT_BUILT();
}

void SkillEffect::paintBall(DrawSurface&) {
    NOT_BUILT();
}

void SkillEffect::pullTargetsIn() {
    NOT_BUILT();
}

void SkillEffect::placeTargets() {
    NOT_BUILT();
}

void SkillEffect::holdTargets(bool) {
    NOT_BUILT();
}

void SkillEffect::hideTargets(bool) {
    NOT_BUILT();
}
