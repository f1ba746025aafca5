/*
 * Movement, aiming and directional painting of a skill's point, each body being just NOT_BUILT().
 */
#include "world/skill_object.h"

#include "base/not_built.h"

void SkillObject::step() {
    NOT_BUILT();
}

void SkillObject::aimAt(int) {
    NOT_BUILT();
}

void SkillObject::computeVelocity(int, int) {
    NOT_BUILT();
}

void SkillObject::moveToward(int, int) {
    NOT_BUILT();
}

void SkillObject::paintDirectional(DrawSurface&, const ImageRegionPtr&, int, bool) {
    NOT_BUILT();
}

int SkillObject::directionOfAngle(int) {
    NOT_BUILT();
}
