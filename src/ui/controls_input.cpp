/*
 * Turns the window's key and pointer events into the state that the screens poll in their steps. A
 * key goes to the open dialog alone, or else to the screen and then into the key arrays. A pointer
 * press moves from down to tapped, or by way of dragged to letGo, and rests there until somebody
 * takes it. A press that was dropped in between stays dropped until the next onPointerPressed.
 */
#include "base/math_util.h"
#include "host/client_instance.h"
#include "ui/controls.h"
#include "ui/dialog.h"
#include "ui/dialogs.h"
#include "ui/info_popup.h"
#include "ui/key_map.h"
#include "ui/panel_base.h"
#include "ui/screen.h"

namespace {

constexpr int dragThreshold = 9;

/// Which place in the arrays of key states a key has, and whether its release is told.
struct StateRow {
    int key;
    int place;
    bool tellsRelease;
};

// One key may have several rows, and all of them apply: '\n' sets both fire and ok. Keys whose
// last column is false still clear keysHeld on release, but never show up in keysReleased.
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

// The range from 'A' to 'z' also takes in the six signs between 'Z' and 'a', such as '_'.
bool isTyped(int key) {
    return isDigit(key) || (key >= 'A' && key <= 'z') || key == '\b' || key == '\n' || key == '\r' ||
           key == 31 || key == ' ';
}

}  // namespace

template <class Work>
void Controls::forStatesOf(int key, Work work) {
    if (isDigit(key)) {
        // The digits 1 to 6 and 8 reach the key states only if the current screen takes digits; 0,
        // 7 and 9 always do. The place of a digit is its value, so '7' sets place 7.
        const bool isDirection = key != '0' && key != '7' && key != '9';
        if (!isDirection || (client.dialogs->currentScreen && client.dialogs->currentScreen->takesDigits()))
            work(static_cast<std::size_t>(key - '0'), true);
        return;
    }
    for (const StateRow& row : stateRows)
        if (row.key == key) work(static_cast<std::size_t>(row.place), row.tellsRelease);
}

void Controls::onKeyPressed(int key) {
    lastInputTime = client.now();
    if (client.dialogs->currentDialog) {
        client.dialogs->currentDialog->keyPress(key);
        lastTypedKey = 0;
        return;
    }
    if (isTyped(key)) lastTypedKey = key;
    // The screen hears of the key before the arrays change, so its keyPress still sees the state
    // from before this key.
    if (client.dialogs->currentScreen)
        client.guard("ERR key: ", [&] { client.dialogs->currentScreen->keyPress(key); });
    forStatesOf(key, [this](std::size_t place, bool) { keysHeld[place] = keysPressed[place] = true; });
}

void Controls::onKeyReleased(int key) {
    if (lastTypedKey == key) lastTypedKey = 0;
    // takesDigits may have changed since the press, and forStatesOf would then skip the digit and
    // leave it held.
    if (isDigit(key)) keysHeld[static_cast<std::size_t>(key - '0')] = false;  // also while somebody types
    forStatesOf(key, [this](std::size_t place, bool tellsRelease) {
        keysHeld[place] = false;
        if (tellsRelease) keysReleased[place] = true;
    });
}

void Controls::onPointerPressed(int x, int y) {
    press = Press::down;
    pointerActive = true;
    pressX = lastX = pointerX = x;
    pressY = lastY = pointerY = y;
    lastInputTime = client.now();
}

void Controls::onPointerDragged(int x, int y) {
    // Measured from the start of the press, each axis by itself: from x 100 a move to 109 can
    // still end as a tap, one to 110 makes it a drag. Moving back doesn't undo the drag.
    const bool isFar = MathUtil::abs(x - lastX) > dragThreshold || MathUtil::abs(y - lastY) > dragThreshold;
    if (isFar && pointerDown()) press = Press::dragged;  // one that was dropped does not come back
    pointerX = x;
    pointerY = y;
    pointerTrailIndex = (pointerTrailIndex + 1) % static_cast<int>(pointerTrail.size());
    pointerTrail[static_cast<std::size_t>(pointerTrailIndex)] = {x, y};
}

void Controls::onPointerReleased(int x, int y) {
    if (press == Press::down) press = Press::tapped;
    if (press == Press::dragged) press = Press::letGo;
    client.screenShared->pressedControl = pressedKey::none;
    pointerX = x;
    pointerY = y;
}

void Controls::onMouseWheel(int steps) {
    // Counted before anybody handles the step, so Dialog::scroll can read it although a dialog
    // keeps the panels below from scrolling.
    wheelDelta += steps;
    if (steps == 0 || client.infoPopups->scrollByWheel(steps)) return;
    if (client.dialogs->currentDialog || !client.dialogs->panel->isShown) return;
    client.dialogs->panel->keyScroll(steps);
    if (client.dialogs->panel2) client.dialogs->panel2->keyScroll(steps);
}

void Controls::onPointerMoved(int x, int y) {
    hoverX = x;
    hoverY = y;
}
