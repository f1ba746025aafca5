/*
 * Shares the pointer out between the on-screen controls, the dragging of the view and taps on the
 * world. A control claims a press by clearing pointerActive and a click by taking it from
 * Controls, so whatever runs later sees just what is left. updateTouchControls therefore has to
 * come before updateDragPan, which turns an unclaimed press into a pan, and updateWorldTap after
 * both, since a drag takes its own release away. The pan state and the scene's WorldTap carry a
 * gesture from one step to the next.
 */
#include <algorithm>
#include <cstdlib>
#include <utility>

#include "base/game_sound.h"
#include "base/text.h"
#include "gfx/game_display.h"
#include "host/client_instance.h"
#include "requests/request_sender.h"
#include "screens/world/analog_pad.h"
#include "screens/world/world_screen.h"
#include "ui/automation_base.h"
#include "ui/command.h"
#include "ui/controls.h"
#include "ui/dialogs.h"
#include "ui/info_popup.h"
#include "ui/key_map.h"
#include "ui/menu.h"
#include "ui/panel_base.h"
#include "ui/screen.h"
#include "ui/text_prompt.h"
#include "ui/top_hint.h"
#include "world/map/map_tiles.h"
#include "world/monsters/monster_captcha.h"
#include "world/people/character.h"
#include "world/people/npc_character.h"
#include "world/people/players.h"
#include "world/scene.h"

namespace {

struct ScreenArea {
    int x, y, width, height;
};

constexpr ScreenArea buttonArea(ScreenPoint corner, int side) {
    return {corner.x, corner.y, side, side};
}

/// The pointer as one step of the on-screen controls sees it.
class ControlPointer {
public:
    explicit ControlPointer(WorldScreen& screen) : world(screen), shared(*screen.client.screenShared) {}

    bool isOn(const ScreenArea& area) const {
        return world.client.controls->isPointerInRect(area.x, area.y, area.width, area.height);
    }
    /// Lights the control up; its press drags no view. True for a click, which nothing else gets then.
    bool takes(const ScreenArea& area, int control) {
        // While the view is being dragged, controls under the finger stay dark and get no click.
        if (!isOn(area) || world.pan.moving) return false;
        // Set before the click is known, so that the control is lit for as long as it is held.
        shared.pressedControl = control;
        // Clearing pointerActive keeps a new pan from starting, and clearing pan.active ends one
        // that has begun but not yet moved the view.
        world.client.controls->pointerActive = world.pan.active = false;
        return world.client.controls->takeTap();
    }

private:
    WorldScreen& world;
    ScreenShared& shared;
};

/// The view gives way only in part where it nears an edge of the map.
int slowedAtEdge(int position, int moved, int beyond) {
    // The caller has already moved the position by the full distance; this takes it back and
    // applies a fraction. A view dragged by 12 from x 24 stands at 12, which is 12 beyond the
    // limit, so it gets 12 / 4 = 3 and ends at 21. The max prevents a division by zero close to
    // the edge.
    return position + moved - moved / std::max(1, beyond / 3);
}

}  // namespace

bool WorldScreen::isTouchBlocked() const {
    // One of these is enough to turn the controls off: a display without touch, or something that
    // lies over the world and wants the tap itself.
    return (!client.display->wideScreen && client.dialogs->currentScreen == this) ||
           !client.display->isTouch || client.textPrompt->showing || client.topHint->sticky ||
           client.dialogs->currentDialog || client.infoPopups->currentPopup || client.menu->showing ||
           client.dialogs->panel->isShown;
}

void WorldScreen::updateTouchControls() {
    if (isTouchBlocked()) return;
    // Reset in every unblocked step, so a control stays lit only while its press is seen again.
    client.screenShared->pressedControl = pressedKey::none;
    // The automation is asked first, except over the speech box, which keeps its own taps. Once a
    // tap is taken here, the remaining controls are left out for this step.
    if ((!isSpeechAt(client.controls->pointerX, client.controls->pointerY) && client.automation->takeTap()) ||
        takeButtonTap())
        return;
    updateAnalogButtons();
    ControlPointer pointer(*this);
    const Character& player = *client.players->getMyCharacter();
    // The button sets a key flag in place of eating directly, so the key handling does the rest.
    if (player.status != CharStatus::DeadLying && !client.monsterCaptcha->monster &&
        pointer.takes(buttonArea(beanButton, analogMode ? 34 : 40), hudButton::bean))
        client.controls->keysPressed[keyState::star] = true;
    // The captcha keys take the place of the skill slots; the two are not handled in the same
    // step.
    if (client.monsterCaptcha->monster) {
        updateCaptchaKeys();
    } else if (skillBar.shown) {
        if (client.players->isPlayerBusy()) return;
        takeSkillTap();
    }
    if (analogMode && client.controls->pointerReleased()) releaseStick();
}

/// The player's picture, the chat button and the menu over another player.
bool WorldScreen::takeButtonTap() {
    constexpr ScreenArea avatarBox = {0, 0, 60, 50};
    constexpr int side = 34;
    ControlPointer pointer(*this);
    const CharacterPtr player = client.players->getMyCharacter();
    // Holding a copy keeps the command alive while it is performed, even if the player's
    // pendingCommand is replaced meanwhile.
    const CommandPtr playerMenu = player->pendingCommand;
    if (pointer.isOn(avatarBox) && client.controls->isTapped()) {
        client.controls->clearPointerState();
        player->walk = {};
        avatarFlare = true;
        avatarFlareFrames = 5;
        if (playerMenu) playerMenu->perform();
        return true;
    }
    updateHover();
    if (!client.map->isCurrentMapListed() && pointer.takes(buttonArea(chatButton, side), hudButton::chat)) {
        client.controls->clearPointerState();
        player->walk = {};
        client.sound->playSound8();
        openChat();
        return true;
    }
    if (!playerMenu) return false;
    // The command stores its centre: at x 200 the button reaches from 183 to 217.
    const ScreenPoint corner = {playerMenu->x - side / 2, playerMenu->y - side / 2};
    if (!pointer.takes(buttonArea(corner, side), hudButton::playerMenu)) return false;
    playerMenu->perform();
    return true;
}

void WorldScreen::takeSkillTap() {
    constexpr int slotsInARow = 5, inset = 12;
    ControlPointer pointer(*this);
    const int size = skillBar.slotSize, half = size / 2;
    skillBar.pressedSlot = -1;
    // A size of 0 would divide by zero below, and rowFrom(slotsInARow) reads slot 5, so more than
    // five positions must exist.
    if (size <= 0 || skillBar.slotX.size() <= slotsInARow) return;
    const auto rowFrom = [&](std::size_t slot) {
        return ScreenArea{skillBar.x + skillBar.slotX[slot] - half + inset,
                          skillBar.slotY[slot] - half + inset, slotsInARow * size, size};
    };
    if (pan.moving || (!pointer.isOn(rowFrom(0)) && !pointer.isOn(rowFrom(slotsInARow)))) return;
    // Counts columns from the row's left edge. With size 30, bar x 100 and slotX[0] 20 the row
    // starts at 117, so a press at 180 gives 63 / 30 = 2.
    int slot = (client.controls->pressX + half - skillBar.x - skillBar.slotX[0] - inset) / size;
    // The second row lies above the first, so the same press higher up means slot 7.
    if (client.controls->pressY < skillBar.slotY[0]) slot += slotsInARow;
    // The area was tested with the pointer but the column comes from where the press began, which
    // may lie outside the row.
    slot = std::clamp(slot, 0, skillSlotCount - 1);
    const SkillPtr skill = skills.keySkills[static_cast<std::size_t>(slot)];
    if (!skill) return;  // what lies behind an empty place gets the tap
    client.controls->pointerActive = pan.active = false;
    skillBar.pressedSlot = slot;
    // Until the click comes, the slot is just shown as pressed.
    if (!client.controls->takeTap()) return;
    skillBar.selectedSlot = slot;
    pressSkill(skill);
}

/// Letting go of the stick ends the walk, and is no tap on the world.
void WorldScreen::releaseStick() {
    // The release is taken only if one of these keys was held, so a tap made without the stick
    // still reaches the world.
    for (const int key : {1, 3, keyState::up, keyState::left, keyState::right})
        if (std::exchange(client.controls->keysHeld[static_cast<std::size_t>(key)], false))
            client.controls->takeRelease();
}

void WorldScreen::updateAnalogButtons() {
    const CharacterPtr player = client.players->getMyCharacter();
    if (!analogMode || player->status == CharStatus::DeadLying) return;
    ControlPointer pointer(*this);
    if (pointer.takes(buttonArea(fireButton, 40), hudButton::fire))
        client.controls->keysPressed[keyState::fire] = true;
    client.analogPad->updatePad();
    if (pointer.takes(buttonArea(focusButton, 34), hudButton::focus)) player->cycleFocus();
}

void WorldScreen::updateHover() {
    const auto isOver = [&](const ScreenArea& area) {
        return client.controls->isHoverInRect(area.x, area.y, area.width, area.height);
    };
    const bool isDown = client.players->getMyCharacter()->status == CharStatus::DeadLying;
    int& hovered = client.screenShared->pressedControl2;
    // The first area that matches decides, so where buttons overlap chat goes before bean, bean
    // before fire, and the menu comes last.
    if (isOver(buttonArea(chatButton, 34))) {
        if (!client.map->isCurrentMapListed()) hovered = hudButton::chat;
    } else if (isOver(buttonArea(beanButton, 40))) {
        if (!isDown) hovered = hudButton::bean;
    } else if (isOver(buttonArea(fireButton, 40))) {
        if (!isDown) hovered = hudButton::fire;
    } else {
        const bool overMenu = menuCommand && isOver({menuCommand->x, menuCommand->y, menuCommand->width / 2,
                                                     menuCommand->height});
        hovered = overMenu ? hudButton::menu : hudButton::nothingHovered;
    }
}

void WorldScreen::updateCaptchaKeys() {
    MonsterCaptcha& captcha = *client.monsterCaptcha;
    if (isTouchBlocked()) return;
    const std::u32string keys = charactersOf(captcha.keys);
    // All keys go back to -1 first, which leaves at most the touched one at 1.
    captcha.keyState.assign(keys.size(), -1);
    if (!isCaptchaKeyRowTouched() || captcha.keyPitch <= 0) return;
    const int rowX = (client.display->screenWidth - captcha.keyPitch * static_cast<int>(keys.size())) / 2;
    // With the row at x 85 and a pitch of 30, a pointer at 150 gives 65 / 30 = 2, the third key.
    const auto key = static_cast<std::size_t>((client.controls->pointerX - rowX) / captcha.keyPitch);
    if (key >= keys.size()) return;
    captcha.keyState[key] = 1;
    if (!client.controls->takeTap()) return;  // typed once
    client.controls->pointerActive = false;
    typeCaptcha(textOf(keys.substr(key, 1)));
    client.requests->sendCaptchaKey(static_cast<int>(keys[key]));
}

void WorldScreen::updateDragPan() {
    constexpr int dragDistance = 15;
    if (analogMode) return;
    Character& player = *client.players->getMyCharacter();
    const int x = client.controls->pointerX, y = client.controls->pointerY;
    player.isOwnSingleton = true;
    // Taking the flag makes the pan start once per press, at the point where the finger came down.
    if (std::exchange(client.controls->pointerActive, false))
        pan = {.active = true, .lastX = x, .lastY = y, .startX = x, .startY = y};
    if (!pan.active) return;
    const bool isFar = std::abs(x - pan.startX) > dragDistance || std::abs(y - pan.startY) > dragDistance;
    // Once the drag has begun it goes on, even if the finger returns to within 15 of its start.
    pan.moving = pan.moving || isFar;
    // The last point is kept up to date before the drag begins too; otherwise the view would jump
    // by the whole distance at its first move.
    const int dx = x - std::exchange(pan.lastX, x), dy = y - std::exchange(pan.lastY, y);
    if (pan.moving) {
        player.isOwnSingleton = false;
        dragCamera(dx, dy);
    }
    if (!client.controls->pointerReleased()) return;
    pan.active = pan.moving = false;
    if (isFar || !client.controls->isTapped()) client.controls->takeRelease();  // it slid, and is no tap
}

void WorldScreen::dragCamera(int dx, int dy) {
    Camera& camera = client.scene->camera;
    constexpr int leastX = 24;
    camera.x -= dx;
    camera.y -= dy;
    // The slowing sets in 3 beyond the limit, so tiny overshoots move at full speed before
    // keepCameraInMap is applied.
    if (camera.x <= leastX - 3) camera.x = slowedAtEdge(camera.x, dx, leastX - camera.x);
    if (camera.x >= camera.maxX + 3) camera.x = slowedAtEdge(camera.x, dx, camera.x - camera.maxX);
    if (camera.y < -2) camera.y = slowedAtEdge(camera.y, dy, -camera.y);
    keepCameraInMap();
    // The target is put where the view now stands, so no distance between them is left over from
    // before the drag.
    camera.targetX = camera.x;
    camera.targetY = camera.y;
}

/// Nothing else speaks to people, so that a slow hand gets more time for them.
std::int64_t WorldScreen::longestDoubleTapMs() const {
    constexpr std::int64_t usualMs = 299, slowMs = 600;
    const WorldTap& tap = client.scene->tap;
    const Character& player = *client.players->getMyCharacter();
    const FocusablePtr tapped =
        objectAt(client.controls->pointerX + tap.cameraX, client.controls->pointerY + tap.cameraY);
    // tapped is tested first, since with nothing there it would equal an empty focus.
    const bool isPerson = tapped && (tapped == player.focusNpc || tapped == player.focusChar);
    return isPerson ? slowMs : usualMs;
}

/// A release is a tap; the next step settles it, and one that follows soon is a double tap.
void WorldScreen::updateWorldTap() {
    WorldTap& tap = client.scene->tap;
    if (client.players->isPlayerBusy()) return;
    if (isCaptchaKeyRowTouched()) return;
    const std::int64_t now = client.now();
    // tap.time doubles as a flag: anything but 0 means that an earlier step's tap still waits to
    // be settled. Taking it here settles that tap once.
    if (std::exchange(tap.time, 0) != 0) {
        client.controls->pointerActive = false;
        if (!tap.hit) {
            onTapSettled();
            client.controls->takeRelease();
            // The window opens at settling, not at the tap itself. Settled at 1040, a second tap
            // at 1300 is 260 later and counts as double; on a focused person it may come as late
            // as 1640.
            tap.doubleTapOpen = true;
            tap.doubleTapStart = now;
        }
    }
    // Asked before takeRelease, because the release is spent there.
    const bool isTap = client.controls->isTapped();
    if (!client.controls->takeRelease() || !isTap) return;  // it slid, and is no tap
    if (tap.doubleTapOpen && now - tap.doubleTapStart <= longestDoubleTapMs()) {
        // Closed at once, so that a third tap does not pair up with the same first one.
        tap.doubleTapOpen = false;
        if (onDoubleTap()) return;  // and is no single tap on what the view shows there by now
    }
    tap.hit = onTap();
    tap.time = now;
    // Saved for the settling and for a double tap, which must look at this view although the
    // camera may move on.
    tap.cameraX = client.scene->camera.x;
    tap.cameraY = client.scene->camera.y;
}
