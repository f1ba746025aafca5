/*
 * Turns keys and the pointer into a selection, a countdown or a cancel, and performs no command
 * itself: updateMenu() acts on what is set here. Keys are read before the pointer, and both are
 * ignored while the row slides. The pointer either drags the row, picks an entry, scrolls the text
 * above the menu or cancels by a release outside.
 */
#include <algorithm>
#include <cstdlib>
#include <string>

#include "base/logger.h"
#include "gfx/game_display.h"
#include "host/client_instance.h"
#include "ui/controls.h"
#include "ui/dialogs.h"
#include "ui/drag_scroller.h"
#include "ui/info_popup.h"
#include "ui/key_map.h"
#include "ui/menu.h"
#include "ui/world_base.h"

namespace {

// Places in keysPressed; either of the two in a direction moves the selection.
struct MenuKeys {
    int previous[2];
    int next[2];
    int choose;
};
constexpr MenuKeys desktopKeys = {
    {keyState::up, keyState::left}, {keyState::down, keyState::right}, keyState::fire};
constexpr MenuKeys keypadKeys = {{2, 4}, {8, 6}, 5};

}  // namespace

void Menu::updateMenuKey() {
    if (client.dialogs->world->isSceneStarting() || !showing || isMenuAnimating()) return;
    updateKeys();
    updatePointer();
    client.controls->clearKeyPressed();
    client.controls->clearKeyHeld();
}

void Menu::updateKeys() {
    const auto& pressed = client.controls->keysPressed;
    const auto isPressed = [&](int place) { return pressed[static_cast<std::size_t>(place)]; };
    const MenuKeys& keys = client.display->isPC ? desktopKeys : keypadKeys;
    // This holds back the two soft keys and, in updatePointer(), the cancel by a release outside;
    // moving and the choose key still work.
    const bool locked = client.dialogs->world->isSummonViewHeld();
    if (isPressed(keys.previous[0]) || isPressed(keys.previous[1])) {
        select(selected - 1);
    } else if (isPressed(keys.next[0]) || isPressed(keys.next[1])) {
        select(selected + 1);
    } else if (isPressed(keys.choose)) {
        fireCountdown = 2;
    } else if (isPressed(keyState::leftSoft)) {
        if (!locked) fireCountdown = 2;
    } else if (isPressed(keyState::rightSoft)) {
        if (!locked && !noCancel) cancel();
    }
}

void Menu::cancel() {
    // The row slides down first; menuFire() then sees cancelled and returns before it performs
    // anything.
    cancelled = closing = true;
}

void Menu::select(int entry) {
    const int last = static_cast<int>(commands.size()) - 1;
    // With 4 entries, -1 leads to 3 and 4 leads to 0. From no selection, next gives the first
    // entry and previous the last.
    selected = entry < 0 ? last : entry > last ? 0 : entry;
    // Brings the right edge of the entry to the middle of the screen: entry 4 on a width of 320
    // asks for 300 - 160 = 140. At either end of the row the view jumps there instead of easing.
    scroll = std::clamp((selected + 1) * itemWidth - client.display->screenWidth / 2, 0, maxScroll);
    if (selected == 0 || selected == last) shownScroll = scroll;
}

void Menu::updatePointer() {
    const InfoPopupPtr popup = client.infoPopups->aboveMenu();
    const bool scrolls = popup && popup->scrollable;
    if (scrolls) popup->scrollByPointer();
    if (client.controls->isPointerLost()) drag.dragging = false;
    const bool isOnText =
        scrolls && client.controls->isPointerInRect(popup->x, popup->y, popup->width + 2, popup->height);
    if (!isOnText && !noCancel && !drag.dragging && client.controls->pointerReleased() &&
        !client.dialogs->world->isSummonViewHeld() &&
        !client.controls->isPointerInRect(left, rowY, rowWidth, itemHeight)) {
        client.controls->clearPointerState();
        client.logger->debugLog("menu select= " + std::to_string(selected));
        cancel();
        return;
    }
    // A drag that began in the text keeps the pointer, even when it crosses the row.
    if (client.controls->pointerDown() && !(scrolls && popup->scroller.drag.dragging)) dragEntries();
    if (!drag.dragging || !client.controls->takeRelease()) return;
    const ListDrag::Picked picked = drag.release(client.controls->pointerX, {scroll, shownScroll, maxScroll});
    if (picked == ListDrag::Picked::byTap) selected = entryUnderPointer();
    // A tap has only now marked its entry, so it stays in view for some steps. A resting finger
    // has marked it earlier and fires on the next step.
    if (picked != ListDrag::Picked::nothing) fireCountdown = picked == ListDrag::Picked::byTap ? 10 : 1;
}

void Menu::dragEntries() {
    const int x = client.controls->pointerX;
    if (drag.dragging) {
        if (drag.restsAt(x)) selected = entryUnderPointer();
        // Moving takes the mark away again, so a finger that rested and then moved on picks
        // nothing.
        if (drag.pull(x, {scroll, shownScroll, maxScroll})) selected = -1;
    } else if (client.controls->isPointerInRect(left, rowY, rowWidth, itemHeight)) {
        drag.press(x);
    }
}

int Menu::entryUnderPointer() const {
    // With left at 1 and the row scrolled by 100, a pointer at 50 gives 149 / 60 = entry 2. The
    // result may lie past the last entry; selectedCommand() checks for that.
    return (client.controls->pointerX + shownScroll - left) / itemWidth;
}
