/*
 * The create, update and paint steps of the beam and the volley, with a separate painter for the
 * beam's body that takes three image regions, each body being just NOT_BUILT().
 */
#include "world/skill_effect.h"

#include "base/not_built.h"

void SkillEffect::createBeam() {
    NOT_BUILT();
}

void SkillEffect::updateBeam() {
    NOT_BUILT();
}

void SkillEffect::paintBeam(DrawSurface&) {
    NOT_BUILT();
}

void SkillEffect::paintBeamBody(DrawSurface&, const ImageRegionPtr&, const ImageRegionPtr&,
                                const ImageRegionPtr&, int, int, int, int) {
    NOT_BUILT();
}

void SkillEffect::createVolley() {
    NOT_BUILT();
}

void SkillEffect::updateVolley() {
    NOT_BUILT();
}

void SkillEffect::paintVolley(DrawSurface&) {
    NOT_BUILT();
}
