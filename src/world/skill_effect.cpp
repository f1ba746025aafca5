/*
 * Sets up a skill effect's state from constructor arguments and lists its create, update and paint
 * steps for banner, flash, aura and burst. The two constructors differ in how the effect is
 * placed: one takes a caster and a single target point, the other a start point, a facing and a
 * list of targets. Both stamp createdAt from the client's clock while the members are initialised,
 * and then, like the other methods here, run into NOT_BUILT().
 */
#include "world/skill_effect.h"

#include "base/not_built.h"
#include "host/client_instance.h"

// Takes neither a position nor a facing: the caster and the one skill point are stored in their
// place.
SkillEffect::SkillEffect(ClientInstance& instance, int effectType, int kindVariant, int casterLook,
                         const CharacterPtr& casterCopy, const SkillObjectPtr& skillPoint, int listDepth,
                         int durationMs, int scatter, int skillGrade)
    : client(instance),
      type(effectType),
      variant(kindVariant),
      look(casterLook),
      grade(skillGrade),
      spread(scatter),
      depth(listDepth),
      duration(durationMs),
      createdAt(instance.now()),
      caster(casterCopy),
      target(skillPoint) {
    NOT_BUILT();
}

// No caster is passed, so position and facing come in as numbers. The transform follows from the
// facing during initialisation: -1 gives 2, while 1, 0 or another value gives 0.
SkillEffect::SkillEffect(ClientInstance& instance, int effectType, int kindVariant, int casterLook,
                         int startX, int startY, int listDepth, int facingValue, int durationMs,
                         const std::vector<SkillObjectPtr>& skillTargets, int skillGrade)
    : client(instance),
      type(effectType),
      variant(kindVariant),
      look(casterLook),
      grade(skillGrade),
      x(startX),
      y(startY),
      facing(facingValue),
      transform(facingValue == -1 ? 2 : 0),
      depth(listDepth),
      duration(durationMs),
      createdAt(instance.now()),
      targets(skillTargets) {
    NOT_BUILT();
}

void SkillEffect::update() {
    NOT_BUILT();
}

void SkillEffect::paint(DrawSurface&) {
    NOT_BUILT();
}

void SkillEffect::loadImages() {
    NOT_BUILT();
}

void SkillEffect::createEffect() {
    NOT_BUILT();
}

bool SkillEffect::isTimeOver() const {
    NOT_BUILT();
}

void SkillEffect::createBanner() {
    NOT_BUILT();
}

void SkillEffect::updateBanner() {
    NOT_BUILT();
}

void SkillEffect::paintBanner(DrawSurface&) {
    NOT_BUILT();
}

void SkillEffect::createFlash() {
    NOT_BUILT();
}

void SkillEffect::updateFlash() {
    NOT_BUILT();
}

void SkillEffect::paintFlash(DrawSurface&) {
    NOT_BUILT();
}

void SkillEffect::createAura() {
    NOT_BUILT();
}

void SkillEffect::updateAura() {
    NOT_BUILT();
}

void SkillEffect::paintAura(DrawSurface&) {
    NOT_BUILT();
}

void SkillEffect::createBurst() {
    NOT_BUILT();
}

void SkillEffect::updateBurst() {
    NOT_BUILT();
}

void SkillEffect::paintBurst(DrawSurface&) {
    NOT_BUILT();
}
