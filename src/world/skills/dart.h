#pragma once

#include <memory>

#include "world/entities.h"
#include "world/people/blow.h"
#include "world/skills/homing_motion.h"

class Focusable;
struct SkillAnimation;

/// The projectile of a character's skill pose. The caster owns it and steps it.
class Dart {
public:
    Dart(ClientInstance& instance, const CharacterPtr& shooter, int kindIndex,
         const std::shared_ptr<const SkillAnimation>& pose, int startX, int startY);

    void updateDart();
    void paintDart(DrawSurface& g);
    void endDart();

    ClientInstance& client;
    std::weak_ptr<Character> caster;  ///< weak: the caster holds its dart
    std::shared_ptr<const SkillAnimation> skillAnimation;
    BlowPtr blow;  ///< may be none
    bool active = true;
    HomingMotion motion;

private:
    static std::shared_ptr<Focusable> focusOf(const Character& shooter);
    bool fly(const Character& shooter, const Focusable& goal);  ///< true when it has arrived
};
