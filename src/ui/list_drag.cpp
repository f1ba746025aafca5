#include "ui/list_drag.h"

#include <algorithm>
#include <cstdlib>
#include <utility>

void ListDrag::press(int pointer) {
    *this = {.dragging = true,
             .stoppedFling = flingSpeed != 0,
             .pressedAt = pointer,
             .recent = {pointer, pointer, pointer}};
}

bool ListDrag::restsAt(int pointer) {
    constexpr int longPressSteps = 5;
    if (++heldSteps <= longPressSteps || pressedAt != pointer || stoppedFling) return false;
    pressedAt.reset();
    return hasRested = true;
}

/// The list follows the pointer, half as far beyond its ends.
bool ListDrag::pull(int pointer, ListPlace place) {
    const int moved = pointer - recent[0];
    const bool isStretched = place.shown < 0 || place.shown > place.furthest;
    place.target = std::clamp(place.target - moved, 0, place.furthest);
    place.shown -= isStretched ? moved / 2 : moved;
    recent = {pointer, recent[0], recent[1]};
    if (moved != 0) hasRested = false;
    return moved != 0;
}

/// A list that is let go returns from beyond its ends, or runs on after a swift sweep of the last three
/// steps.
ListDrag::Picked ListDrag::release(int pointer, ListPlace place) {
    constexpr int reach = 19, swift = 10, startSpeed = 1000;
    const auto isNear = [&](int other) { return std::abs(pointer - other) <= reach; };
    dragging = false;
    if (std::exchange(stoppedFling, false)) return Picked::nothing;
    if (hasRested) return Picked::byRest;
    const bool isTap = pressedAt && isNear(*pressedAt) && isNear(recent[0]);
    const int swept = pointer - recent[2];
    if (isTap || place.shown < 0 || place.shown > place.furthest)
        place.target = std::clamp(place.shown, 0, place.furthest);
    else if (std::abs(swept) > swift)
        flingSpeed = swept > 0 ? -startSpeed : startSpeed;
    return isTap ? Picked::byTap : Picked::nothing;
}

void ListDrag::loseItem() {
    pressedAt.reset();
}
