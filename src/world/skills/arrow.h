#pragma once

#include <memory>
#include <utility>

#include "world/entities.h"

class DrawSurface;
struct ArrowKind;

/// An arrow on its way to what its shooter has focused. On arrival the shooter's attack takes effect.
struct ArrowShot {
    ArrowShot(const CharacterPtr& shooter, std::shared_ptr<const ArrowKind> look)
        : owner(shooter), kind(std::move(look)) {}

    std::weak_ptr<Character> owner;  ///< weak: the owner holds its arrow
    std::shared_ptr<const ArrowKind> kind;
    int lifeTicks = 10;
    int x = 0, y = 0;
    int targetX = 0, targetY = 0;
    int fracX = 0, fracY = 0;  ///< sixteenths carried between steps

    void arrowUpdate();
    void arrowEnd();
    void arrowPaint(DrawSurface& g);
};
