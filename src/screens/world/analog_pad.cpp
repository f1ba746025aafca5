/*
 * Turns a finger's drag into direction keys for the rest of the game. layout() sets the zone where
 * a drag may start, and updatePad() puts the base under the first press, measures the offset from
 * it, moves the knob and presses the keys for its angle. When the finger lifts, rest() returns the
 * pad to its corner and releases the keys. Base, knob, offset and angle are shared between these
 * steps, so their order matters.
 */
#include "screens/world/analog_pad.h"

#include <algorithm>
#include <array>
#include <cstdlib>
#include <utility>

#include "base/math_util.h"
#include "gfx/draw_anchors.h"
#include "gfx/draw_surface.h"
#include "gfx/game_display.h"
#include "gfx/hud_images.h"
#include "host/client_instance.h"
#include "screens/world/world_screen.h"
#include "ui/controls.h"
#include "ui/key_map.h"
#include "world/people/character.h"
#include "world/people/players.h"

namespace {

struct StickDirection {
    int lastAngle;
    std::array<int, 2> keys;  ///< 0: none
};
// Each row reaches from the previous lastAngle up to its own, inclusive, and the rows must stay in
// rising order for the search in pressKeys(). Angles grow clockwise on the screen, with 90
// pointing down. From 21 to 40 no key is pressed.
constexpr StickDirection stickDirections[] = {
    {20, {keyState::right}},  {40, {}},
    {69, {keyState::right}},  {110, {keyState::down}},
    {200, {keyState::left}},  {249, {keyState::up, keyState::left}},
    {290, {keyState::up}},    {339, {keyState::up, keyState::right}},
    {360, {keyState::right}},
};

}  // namespace

void AnalogPad::layout() {
    sizeSmall = client.display->screenWidth <= 299;
    sizeLarge = client.display->screenWidth > 380;
    sizeMedium = !sizeSmall && !sizeLarge;
    zoneLeft = 0;
    zoneTop = client.display->halfHeight / 2;
    // On a wide screen the zone stops short of the middle: a half width of 240 gives 160.
    zoneRight = sizeLarge ? client.display->halfWidth / 4 * 3 - 20 : client.display->halfWidth;
    zoneBottom = sizeLarge ? client.display->screenHeight : client.display->screenHeight - 80;
}

void AnalogPad::updatePad() {
    constexpr int deadZone = 4, steadyLimit = 2;
    if (!client.world->analogMode) return;
    if (!client.controls->pointerDown()) {
        // Must be worked out before rest(), which puts the knob back on the base.
        const bool isPulled = padActive && (knobX != baseX || knobY != baseY);
        if (isPulled) client.controls->takeRelease();  // the end of a walk is no tap on the world
        return rest();
    }
    // The place of the press decides, not the finger's present one, so a drag may leave the zone
    // and still steer.
    if (!isInZone(client.controls->pressX, client.controls->pressY)) return;
    if (!std::exchange(padActive, true)) {
        baseX = knobX = client.controls->pressX;
        baseY = knobY = client.controls->pressY;
    }
    offsetX = client.controls->pointerX - baseX;
    offsetY = client.controls->pointerY - baseY;
    // Returns before anything is released, so inside the dead zone the knob and keys stay as the
    // last step left them.
    if (std::abs(offsetX) <= deadZone && std::abs(offsetY) <= deadZone) return;
    angle = MathUtil::angleOf(offsetX, offsetY);
    moveKnob();
    // The old direction goes first, or a turn from left to up would hold both.
    releasePadKeys();
    if (isSteady(steadyLimit)) pressKeys();
}

void AnalogPad::rest() {
    baseX = knobX = 45;
    baseY = knobY = client.display->screenHeight - (sizeLarge ? 45 : 90);
    padActive = false;
    releasePadKeys();
}

/// Under the finger, but never outside the base.
void AnalogPad::moveKnob() {
    knobX = client.controls->pointerX;
    knobY = client.controls->pointerY;
    if (client.controls->isPointerInRect(baseX - radius, baseY - radius, 2 * radius, 2 * radius)) return;
    // Beyond the square the offset is shortened to the radius: (60, 80) has length 100 and gives
    // 60 and 80 hundredths of it. The lower limit of 1 rules out a division by zero.
    const int distance = std::max(1, MathUtil::length(offsetX, offsetY));
    knobX = baseX + offsetX * radius / distance;
    knobY = baseY + offsetY * radius / distance;
}

void AnalogPad::pressKeys() {
    // Finds the first row whose lastAngle isn't below the angle: 225 lands on 249, up and left.
    // Clamping to 360 ensures there is such a row, so the result can be dereferenced.
    const StickDirection& direction =
        *std::ranges::lower_bound(stickDirections, std::clamp(angle, 0, 360), {}, &StickDirection::lastAngle);
    for (const int key : direction.keys)
        if (key != 0) client.controls->keysHeld.at(key) = client.controls->keysPressed.at(key) = true;
}

void AnalogPad::releasePadKeys() {
    client.controls->clearKeyHeld();
}

// Unsteady means that both axes moved more than the limit between two neighbouring points: with
// limit 2, a move of (3, 2) is steady and (3, 3) is not. A jumping character, or a trail not yet
// filled, counts as steady.
bool AnalogPad::isSteady(int limit) const {
    constexpr std::pair notYetDragged = {0, 0};
    if (!client.world->analogMode) return false;
    if (client.players->getMyCharacter()->status == CharStatus::Jump) return true;
    const auto& trail = client.controls->pointerTrail;
    for (const std::size_t later : {2U, 1U}) {
        const auto &to = trail[later], &from = trail[later - 1];
        if (to == notYetDragged || from == notYetDragged) return true;
        if (std::abs(to.first - from.first) > limit && std::abs(to.second - from.second) > limit)
            return false;
    }
    return true;
}

void AnalogPad::paintPad(DrawSurface& g) {
    const HudImages& images = *client.hudImages;
    g.drawImage(images.imgAnalog1, baseX, baseY, DrawAnchors::CENTER);
    g.drawImage(images.imgAnalog2, knobX, knobY, DrawAnchors::CENTER);
}

bool AnalogPad::claimsPointer() const {
    constexpr int buttonColumn = 50;
    // Besides the zone, the rightmost 50 pixels are claimed while the pad is in use: from x 270 on
    // a screen 320 wide.
    return client.world->analogMode &&
           (isInZone(client.controls->pointerX, client.controls->pointerY) ||
            client.controls->pointerX >= client.display->screenWidth - buttonColumn);
}

bool AnalogPad::isInZone(int x, int y) const {
    return MathUtil::pointInRect(zoneLeft, zoneTop, zoneRight - zoneLeft, zoneBottom - zoneTop, x, y);
}
