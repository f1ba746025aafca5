/*
 * Stores the target and both damages and starts a homing motion at the given place; beyond these
 * initialisers each body consists of NOT_BUILT alone.
 */
#include "world/flying_effect.h"

#include "base/not_built.h"

FlyingEffect::FlyingEffect(ClientInstance& instance, int startX, int startY, std::int64_t hp, std::int64_t mp,
                           const CharacterPtr& aim, int kindIndex)
    : client(instance), motion(instance, kindIndex, startX, startY), target(aim), hpDamage(hp), mpDamage(mp) {
    NOT_BUILT();
}

void FlyingEffect::update() {
    NOT_BUILT();
}

void FlyingEffect::arrive() {
    NOT_BUILT();
}
