/*
 * Declares a drawable effect that leaves movement and painting to a HomingMotion and adds a
 * target, a blow and an ending.
 */
#pragma once

#include "world/effects/drawable_effect.h"
#include "world/people/blow.h"
#include "world/skills/homing_motion.h"

/// A projectile that flies to a character.
class FlyingEffect : public DrawableEffect {
public:
    FlyingEffect(ClientInstance& instance, int startX, int startY, BlowPtr carried, const CharacterPtr& aim,
                 int kindIndex, Arrival end);

    void update() override;
    void paint(DrawSurface& g) override { motion.paint(g); }
    void arrive();

    ClientInstance& client;
    HomingMotion motion;
    // Owned, so the character outlives the flight.
    CharacterPtr target;
    BlowPtr blow;  ///< may be none
    Arrival arrival;
};
