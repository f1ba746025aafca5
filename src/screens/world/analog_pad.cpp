#include "screens/world/analog_pad.h"

#include <algorithm>
#include <array>
#include <cstdlib>
#include <utility>

#include "base/math_util.h"
#include "gfx/draw_anchors.h"
#include "gfx/draw_surface.h"
#include "host/canvas_controller.h"
#include "host/client_instance.h"
#include "screens/world/world_screen.h"
#include "ui/key_map.h"
#include "world/people/character.h"
#include "world/people/character_shared.h"

namespace {

struct StickDirection {
    int lastAngle;
    std::array<int, 2> keys;  ///< 0: none
};
constexpr StickDirection stickDirections[] = {
    {20, {keyState::right}},  {40, {}},
    {69, {keyState::right}},  {110, {keyState::down}},
    {200, {keyState::left}},  {249, {keyState::up, keyState::left}},
    {290, {keyState::up}},    {339, {keyState::up, keyState::right}},
    {360, {keyState::right}},
};

}  // namespace

void AnalogPad::layout() {
    const CanvasController& canvas = *client.canvas;
    sizeSmall = canvas.screenWidth <= 299;
    sizeLarge = canvas.screenWidth > 380;
    sizeMedium = !sizeSmall && !sizeLarge;
    zoneLeft = 0;
    zoneTop = canvas.halfHeight / 2;
    zoneRight = sizeLarge ? canvas.halfWidth / 4 * 3 - 20 : canvas.halfWidth;
    zoneBottom = sizeLarge ? canvas.screenHeight : canvas.screenHeight - 80;
}

void AnalogPad::updatePad() {
    constexpr int deadZone = 4, steadyLimit = 2;
    CanvasController& canvas = *client.canvas;
    if (!client.world->analogMode) return;
    if (!canvas.pointerDown || canvas.pointerReleased) {
        const bool isPulled = padActive && (knobX != baseX || knobY != baseY);
        if (isPulled) canvas.pointerReleased = false;  // the end of a walk is no tap on the world
        return rest();
    }
    if (!isInZone(canvas.pressX, canvas.pressY)) return;
    if (!std::exchange(padActive, true)) {
        baseX = knobX = canvas.pressX;
        baseY = knobY = canvas.pressY;
    }
    offsetX = canvas.pointerX - baseX;
    offsetY = canvas.pointerY - baseY;
    if (std::abs(offsetX) <= deadZone && std::abs(offsetY) <= deadZone) return;
    angle = MathUtil::angleOf(offsetX, offsetY);
    moveKnob();
    releasePadKeys();
    if (isSteady(steadyLimit)) pressKeys();
}

void AnalogPad::rest() {
    baseX = knobX = 45;
    baseY = knobY = client.canvas->screenHeight - (sizeLarge ? 45 : 90);
    padActive = false;
    releasePadKeys();
}

/// Under the finger, but never outside the base.
void AnalogPad::moveKnob() {
    const CanvasController& canvas = *client.canvas;
    knobX = canvas.pointerX;
    knobY = canvas.pointerY;
    if (canvas.isPointerInRect(baseX - radius, baseY - radius, 2 * radius, 2 * radius)) return;
    const int distance = std::max(1, MathUtil::length(offsetX, offsetY));
    knobX = baseX + offsetX * radius / distance;
    knobY = baseY + offsetY * radius / distance;
}

void AnalogPad::pressKeys() {
    CanvasController& canvas = *client.canvas;
    const StickDirection& direction =
        *std::ranges::lower_bound(stickDirections, std::clamp(angle, 0, 360), {}, &StickDirection::lastAngle);
    for (const int key : direction.keys)
        if (key != 0) canvas.keysHeld.at(key) = canvas.keysPressed.at(key) = true;
}

void AnalogPad::releasePadKeys() {
    client.canvas->clearKeyHeld();
}

bool AnalogPad::isSteady(int limit) const {
    constexpr std::pair notYetDragged = {0, 0};
    if (!client.world->analogMode) return false;
    if (client.characterShared->getMyCharacter()->status == CharStatus::Jump) return true;
    const auto& trail = client.canvas->pointerTrail;
    for (const std::size_t later : {2U, 1U}) {
        const auto &to = trail[later], &from = trail[later - 1];
        if (to == notYetDragged || from == notYetDragged) return true;
        if (std::abs(to.first - from.first) > limit && std::abs(to.second - from.second) > limit)
            return false;
    }
    return true;
}

void AnalogPad::paintPad(DrawSurface& g) {
    const HudImages& images = client.world->images;
    g.drawImage(images.imgAnalog1, baseX, baseY, DrawAnchors::CENTER);
    g.drawImage(images.imgAnalog2, knobX, knobY, DrawAnchors::CENTER);
}

bool AnalogPad::claimsPointer() const {
    constexpr int buttonColumn = 50;
    const CanvasController& canvas = *client.canvas;
    return client.world->analogMode && (isInZone(canvas.pointerX, canvas.pointerY) ||
                                        canvas.pointerX >= canvas.screenWidth - buttonColumn);
}

bool AnalogPad::isInZone(int x, int y) const {
    return MathUtil::pointInRect(zoneLeft, zoneTop, zoneRight - zoneLeft, zoneBottom - zoneTop, x, y);
}
