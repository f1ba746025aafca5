#include "base/math_util.h"
#include "host/canvas_controller.h"
#include "host/client_instance.h"
#include "panels/game_panel.h"
#include "screens/lucky_wheel_screen.h"
#include "screens/world/world_screen.h"
#include "ui/dialog.h"
#include "ui/info_popup.h"
#include "ui/key_map.h"
#include "ui/menu.h"
#include "ui/screen.h"
#include "ui/text_prompt.h"

namespace {

constexpr int dragThreshold = 9;

/// Which place in the arrays of key states a key has, and whether its release is told.
struct StateRow {
    int key;
    int place;
    bool tellsRelease;
};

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

bool isTyped(int key) {
    return isDigit(key) || (key >= 'A' && key <= 'z') || key == '\b' || key == '\n' || key == '\r' ||
           key == 31 || key == ' ';
}

}  // namespace

template <class Work>
void CanvasController::forStatesOf(int key, Work work) {
    if (isDigit(key)) {
        const bool isDirection = key != '0' && key != '7' && key != '9';
        if (!isDirection || digitsAreKeys()) work(static_cast<std::size_t>(key - '0'), true);
        return;
    }
    for (const StateRow& row : stateRows)
        if (row.key == key) work(static_cast<std::size_t>(row.place), row.tellsRelease);
}

bool CanvasController::digitsAreKeys() const {
    return currentScreen == client.luckyWheelScreen.get() ||
           (currentScreen == client.world.get() && !client.textPrompt->showing);
}

void CanvasController::onKeyPressed(int key) {
    lastInputTime = client.now();
    if (currentDialog) {
        currentDialog->keyPress(key);
        lastTypedKey = 0;
        return;
    }
    if (isTyped(key)) lastTypedKey = key;
    if (currentScreen) client.guard("ERR key: ", [&] { currentScreen->keyPress(key); });
    forStatesOf(key, [this](std::size_t place, bool) { keysHeld[place] = keysPressed[place] = true; });
}

void CanvasController::onKeyReleased(int key) {
    if (lastTypedKey == key) lastTypedKey = 0;
    if (isDigit(key)) keysHeld[static_cast<std::size_t>(key - '0')] = false;  // also while somebody types
    forStatesOf(key, [this](std::size_t place, bool tellsRelease) {
        keysHeld[place] = false;
        if (tellsRelease) keysReleased[place] = true;
    });
}

void CanvasController::onPointerPressed(int x, int y) {
    pointerActive = pointerDown = pointerHeld = true;
    pointerReleased = pointerDragged = false;
    client.menu->pressBegan = true;
    pressX = lastX = pointerX = x;
    pressY = lastY = pointerY = y;
    lastInputTime = client.now();
}

void CanvasController::onPointerDragged(int x, int y) {
    if (MathUtil::abs(x - lastX) > dragThreshold || MathUtil::abs(y - lastY) > dragThreshold) {
        pointerDown = pointerDragged = true;
        pointerHeld = false;
    }
    pointerX = x;
    pointerY = y;
    pointerTrailIndex = (pointerTrailIndex + 1) % static_cast<int>(pointerTrail.size());
    pointerTrail[static_cast<std::size_t>(pointerTrailIndex)] = {x, y};
}

void CanvasController::onPointerReleased(int x, int y) {
    pointerDown = pointerDragged = false;
    pointerReleased = true;
    client.screenShared->pressedControl = pressedKey::none;
    pointerX = x;
    pointerY = y;
}

void CanvasController::onMouseWheel(int steps) {
    wheelDelta += steps;
    if (steps == 0 || client.infoPopups->scrollByWheel(steps)) return;
    if (!client.panel->isShown) return;
    client.panel->keyScroll(steps);
    if (client.panel2) client.panel2->keyScroll(steps);
}

bool CanvasController::isPointerInRect(int x, int y, int w, int h) const {
    return (pointerDown || pointerReleased) && MathUtil::pointInRect(x, y, w, h, pointerX, pointerY);
}

bool CanvasController::isHoverInRect(int x, int y, int w, int h) const {
    return MathUtil::pointInRect(x, y, w, h, hoverX, hoverY);
}

void CanvasController::clearKeyPressed() {
    keysPressed.fill(false);
    pointerReleased = false;
}
