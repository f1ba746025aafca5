/*
 * Turns key, pointer and wheel events into state in client.controls that the update step reads
 * later. A key goes to the open dialog alone; with none open it goes to the current screen and
 * then into the arrays of key states. The pointer callbacks record position, press, drag and
 * release and leave it to the updating code to test them against panels and buttons. Wheel steps
 * are counted too, but also scroll a popup or the panels at once.
 */
#include "base/math_util.h"
#include "host/canvas_controller.h"
#include "host/client_instance.h"
#include "panels/game_panel.h"
#include "screens/lucky_wheel_screen.h"
#include "ui/controls.h"
#include "ui/dialog.h"
#include "ui/dialogs.h"
#include "ui/info_popup.h"
#include "ui/key_map.h"
#include "ui/menu.h"
#include "ui/screen.h"
#include "ui/text_prompt.h"

namespace {

// More than this on one axis makes a drag: 9 across and 9 down is still none, 10 across is one.
constexpr int dragThreshold = 9;

/// Which place in the arrays of key states a key has, and whether its release is told.
struct StateRow {
    int key;
    int place;
    bool tellsRelease;
};

// A key with two rows marks two places: '\n' sets both fire and ok. Two keys may also share a
// place, so the release of gameKey::f1 ends leftSoft even while gameKey::leftSoft is down. Digits
// have no rows, since forStatesOf works out their place.
constexpr StateRow stateRows[] = {
    {'\n', keyState::fire, true},
    {'\n', keyState::ok, true},
    {gameKey::fire, keyState::fire, true},
    {gameKey::fire, keyState::ok, true},
    {gameKey::f1, keyState::leftSoft, true},
    {gameKey::leftSoft, keyState::leftSoft, true},
    {gameKey::f2, keyState::rightSoft, true},
    {gameKey::rightSoft, keyState::rightSoft, true},
    {'*', keyState::star, true},
    {'#', keyState::hash, true},
    {'q', keyState::q, true},
    {gameKey::up, keyState::up, false},
    {gameKey::upAlt, keyState::up, false},
    {gameKey::down, keyState::down, false},
    {gameKey::downAlt, keyState::down, false},
    {gameKey::left, keyState::left, false},
    {gameKey::right, keyState::right, false},
    {gameKey::clear, keyState::clear, false},
    {gameKey::tab, keyState::tab, false},
};

bool isDigit(int key) {
    return key >= '0' && key <= '9';
}

// The range from 'A' to 'z' also lets through the six characters between 'Z' and 'a', such as '['
// and '_'.
bool isTyped(int key) {
    return isDigit(key) || (key >= 'A' && key <= 'z') || key == '\b' || key == '\n' || key == '\r' ||
           key == 31 || key == ' ';
}

}  // namespace

template <class Work>
void CanvasController::forStatesOf(int key, Work work) {
    if (isDigit(key)) {
        // '1' to '6' and '8' count only where digitsAreKeys allows it; '0', '7' and '9' count
        // everywhere. The place is the digit's value, so '8' gives 8.
        const bool isDirection = key != '0' && key != '7' && key != '9';
        if (!isDirection || digitsAreKeys()) work(static_cast<std::size_t>(key - '0'), true);
        return;
    }
    for (const StateRow& row : stateRows)
        if (row.key == key) work(static_cast<std::size_t>(row.place), row.tellsRelease);
}

bool CanvasController::digitsAreKeys() const {
    return client.dialogs->currentScreen == client.luckyWheelScreen.get() ||
           (client.dialogs->isWorldShown() && !client.textPrompt->showing);
}

void CanvasController::onKeyPressed(int key) {
    client.controls->lastInputTime = client.now();
    if (client.dialogs->currentDialog) {
        client.dialogs->currentDialog->keyPress(key);
        // The dialog has used the key, so nobody may find an earlier one as typed; the key states
        // stay untouched as well.
        client.controls->lastTypedKey = 0;
        return;
    }
    if (isTyped(key)) client.controls->lastTypedKey = key;
    if (client.dialogs->currentScreen)
        client.guard("ERR key: ", [&] { client.dialogs->currentScreen->keyPress(key); });
    forStatesOf(key, [this](std::size_t place, bool) {
        client.controls->keysHeld[place] = client.controls->keysPressed[place] = true;
    });
}

void CanvasController::onKeyReleased(int key) {
    if (client.controls->lastTypedKey == key) client.controls->lastTypedKey = 0;
    // forStatesOf skips a digit that was pressed while digits were keys if a text prompt has
    // opened since. Without this line its place would stay held.
    if (isDigit(key))
        client.controls->keysHeld[static_cast<std::size_t>(key - '0')] = false;  // also while somebody types
    forStatesOf(key, [this](std::size_t place, bool tellsRelease) {
        client.controls->keysHeld[place] = false;
        if (tellsRelease) client.controls->keysReleased[place] = true;
    });
}

void CanvasController::onPointerPressed(int x, int y) {
    client.controls->pointerActive = client.controls->pointerDown = client.controls->pointerHeld = true;
    client.controls->pointerReleased = client.controls->pointerDragged = false;
    client.menu->pressBegan = true;
    client.controls->pressX = client.controls->lastX = client.controls->pointerX = x;
    client.controls->pressY = client.controls->lastY = client.controls->pointerY = y;
    client.controls->lastInputTime = client.now();
}

void CanvasController::onPointerDragged(int x, int y) {
    if (MathUtil::abs(x - client.controls->lastX) > dragThreshold ||
        MathUtil::abs(y - client.controls->lastY) > dragThreshold) {
        client.controls->pointerDown = client.controls->pointerDragged = true;
        // Moving back towards the start does not undo this; among these callbacks only the next
        // press sets it again.
        client.controls->pointerHeld = false;
    }
    client.controls->pointerX = x;
    client.controls->pointerY = y;
    // The trail is a ring: with a size of 3 the index runs 0, 1, 2, 0, and the oldest point is
    // overwritten.
    client.controls->pointerTrailIndex =
        (client.controls->pointerTrailIndex + 1) % static_cast<int>(client.controls->pointerTrail.size());
    client.controls->pointerTrail[static_cast<std::size_t>(client.controls->pointerTrailIndex)] = {x, y};
}

void CanvasController::onPointerReleased(int x, int y) {
    client.controls->pointerDown = client.controls->pointerDragged = false;
    client.controls->pointerReleased = true;
    client.screenShared->pressedControl = pressedKey::none;
    client.controls->pointerX = x;
    client.controls->pointerY = y;
}

void CanvasController::onMouseWheel(int steps) {
    client.controls->wheelDelta += steps;
    // A popup that takes the wheel keeps it from the panels. The steps are counted in wheelDelta
    // either way, until updateCanvas clears it.
    if (steps == 0 || client.infoPopups->scrollByWheel(steps)) return;
    if (!client.panel->isShown) return;
    client.panel->keyScroll(steps);
    if (client.panel2) client.panel2->keyScroll(steps);
}

void CanvasController::onPointerMoved(int x, int y) {
    client.controls->hoverX = x;
    client.controls->hoverY = y;
}
