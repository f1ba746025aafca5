#include "world/monster.h"

#include "base/not_built.h"

bool Monster::isVisibleInView() const {
    NOT_BUILT();
}

void Monster::paintShadow(DrawSurface&) {
    NOT_BUILT();
}
