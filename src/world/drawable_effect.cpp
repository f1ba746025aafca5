/*
 * Takes effects out of a list by object identity; the update, paint, spawn and clear members
 * consist of the NOT_BUILT macro alone.
 */
#include "world/drawable_effect.h"

#include "base/not_built.h"

void EffectInstance::update() {
    NOT_BUILT();
}

void EffectInstance::paint(DrawSurface&) {
    NOT_BUILT();
}

void TimedPointEffect::update() {
    NOT_BUILT();
}

void TimedPointEffect::paint(DrawSurface&) {
    NOT_BUILT();
}

void FootprintMark::update() {
    NOT_BUILT();
}

void FootprintMark::paint(DrawSurface&) {
    NOT_BUILT();
}

void DrawableEffectLists::spawnAt(int, int, int, int) {
    NOT_BUILT();
}

void DrawableEffectLists::spawnAtWithFlags(int, int, int, int, int) {
    NOT_BUILT();
}

void DrawableEffectLists::spawnOnCharacter(int, const CharacterPtr&, int) {
    NOT_BUILT();
}

void DrawableEffectLists::spawnTimedEffect(int, int, int, int) {
    NOT_BUILT();
}

void DrawableEffectLists::spawnFootprint(int, int, int, int, bool) {
    NOT_BUILT();
}

void DrawableEffectLists::spawnFlyingEffect(int, int, std::int64_t, std::int64_t, const CharacterPtr&, int) {
    NOT_BUILT();
}

void DrawableEffectLists::updateAll() {
    NOT_BUILT();
}

void DrawableEffectLists::clearAll() {
    NOT_BUILT();
}

void DrawableEffectLists::remove(std::vector<DrawableEffectPtr>& list, const DrawableEffect* effect) {
    // Compares addresses, not contents, so two effects with equal fields stay distinct, and an
    // effect that is not in the list leaves it unchanged. If the list held the last reference, the
    // effect is destroyed here, and neither the caller nor the effect itself may touch it
    // afterwards.
    std::erase_if(list, [effect](const DrawableEffectPtr& entry) { return entry.get() == effect; });
}
