/*
 * Sets up animations of numbered effects, either at a fixed point or on a character, and asks the
 * template cache of the client for the effect's template during construction. The cache must
 * therefore exist before the first animation is made. The update, paint and list members consist
 * of the NOT_BUILT macro.
 */
#include "world/effect_animation.h"

#include "base/not_built.h"
#include "host/client_instance.h"
#include "world/effect_template_cache.h"

static constexpr int statusAuraEffect = 78;  // its frames follow the status of its owner

// Effect 78 gets byOwnerStatus even here, where no owner is passed; another number, such as 77,
// gets inPlace.
EffectAnimation::EffectAnimation(ClientInstance& instance, int effect, int startX, int startY, int paintLayer,
                                 int loopCount, int playsALoop)
    : client(instance),
      effectId(effect),
      mode(effect == statusAuraEffect ? EffectMode::byOwnerStatus : EffectMode::inPlace),
      x(startX),
      y(startY),
      loops(loopCount),
      playsPerLoop(playsALoop),
      layer(paintLayer) {
    client.effectTemplates->obtainTemplate(effectId, true);
}

// Takes the place from a character instead of a point: x and y are not set here, only the shift.
// The mode is onOwner, except for effect 78, which again gets byOwnerStatus.
EffectAnimation::EffectAnimation(ClientInstance& instance, int effect, const CharacterPtr& followed,
                                 int paintLayer, int loopCount, int playsALoop, int always, int shiftX,
                                 int shiftY)
    : client(instance),
      effectId(effect),
      mode(effect == statusAuraEffect ? EffectMode::byOwnerStatus : EffectMode::onOwner),
      owner(followed),
      loops(loopCount),
      playsPerLoop(playsALoop),
      layer(paintLayer),
      showAlways(always),
      flip(-1),
      offsetX(shiftX),
      offsetY(shiftY) {
    // The second argument is false for an effect on a character and true for one at a point.
    client.effectTemplates->obtainTemplate(effectId, false);
}

void EffectAnimation::updateEffectAnimation() {
    NOT_BUILT();
}

void EffectAnimation::paintEffectAnimation(DrawSurface&) {
    NOT_BUILT();
}

void EffectAnimation::paintEffectAnimationAt(DrawSurface&, int, int) {
    NOT_BUILT();
}

EffectAnimationPtr EffectAnimationList::findEffectById(int) const {
    NOT_BUILT();
}

void EffectAnimationList::removeEffectById(int) {
    NOT_BUILT();
}

void EffectAnimationList::remove(const EffectAnimation*) {
    NOT_BUILT();
}

void EffectAnimationList::updateEffects() {
    NOT_BUILT();
}

void EffectAnimationList::paintLayer(DrawSurface&, int) {
    NOT_BUILT();
}

void EffectAnimationList::paintBackgroundLayerEffects(DrawSurface&, int, int, int) {
    NOT_BUILT();
}
