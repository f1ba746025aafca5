#pragma once

#include <cstdint>

#include "world/effects/drawable_effect.h"
#include "world/skills/homing_motion.h"

/// A projectile that flies to a character and then applies the damage that the server already decided.
class FlyingEffect : public DrawableEffect {
public:
    static constexpr int noDamage = -1, flashOnly = -100;  ///< in place of the damage

    FlyingEffect(ClientInstance& instance, int startX, int startY, std::int64_t hp, std::int64_t mp,
                 const CharacterPtr& aim, int kindIndex);

    void update() override;
    void paint(DrawSurface& g) override { motion.paint(g); }
    void arrive();

    ClientInstance& client;
    HomingMotion motion;
    CharacterPtr target;
    std::int64_t hpDamage;
    std::int64_t mpDamage;
};
