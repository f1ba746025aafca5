/*
 * Gives a companion its random first frame; its movement, painting and vanishing are NOT_BUILT
 * bodies.
 */
#include "world/effect_state.h"

#include "base/not_built.h"
#include "base/random_gen.h"
#include "host/client_instance.h"

// The random generator of the instance must exist before this runs, as it is read in the
// initializer list.
EffectState::EffectState(ClientInstance& instance) : client(instance), frame(instance.random->nextInt(3)) {}

void EffectState::setFrames(int, const std::vector<int>&, int, int) {
    NOT_BUILT();
}

void EffectState::updateCompanion() {
    NOT_BUILT();
}

void EffectState::paintCompanion(DrawSurface&) {
    NOT_BUILT();
}

void EffectState::vanish() {
    NOT_BUILT();
}

void EffectState::easeToTarget() {
    NOT_BUILT();
}

int EffectState::bob() const {
    NOT_BUILT();
}
