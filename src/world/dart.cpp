/*
 * Fills a dart's client, caster, pose and motion from the constructor arguments; beyond that, each
 * body is NOT_BUILT() alone.
 */
#include "world/dart.h"

#include "base/not_built.h"

Dart::Dart(ClientInstance& instance, const CharacterPtr& shooter, int kindIndex,
           const std::shared_ptr<const SkillAnimation>& pose, int startX, int startY)
    : client(instance), caster(shooter), skillAnimation(pose), motion(instance, kindIndex, startX, startY) {
    NOT_BUILT();
}

void Dart::updateDart() {
    NOT_BUILT();
}

void Dart::paintDart(DrawSurface&) {
    NOT_BUILT();
}

void Dart::endDart() {
    NOT_BUILT();
}
