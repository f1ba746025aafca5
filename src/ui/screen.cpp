/*
 * Turns key presses and taps on the soft-key areas into commands, and handles the change from one
 * screen to the next. Screen::updateKey offers the keys to the text prompt or else to the screen's
 * own commands; runSoftKey lights a touched key, uses up the input and performs the command.
 * Screen::paint draws the command bar unless something covers it.
 */
#include "ui/screen.h"

#include "gfx/draw_surface.h"
#include "gfx/game_display.h"
#include "host/client_instance.h"
#include "ui/command.h"
#include "ui/controls.h"
#include "ui/dialog.h"
#include "ui/dialogs.h"
#include "ui/info_popup.h"
#include "ui/key_map.h"
#include "ui/layers.h"
#include "ui/menu.h"
#include "ui/paint_helper.h"
#include "ui/text_prompt.h"
#include "ui/world_base.h"

bool ScreenShared::isKeyAreaTouched(int keyIndex) {
    const bool isLeft = keyIndex == keyState::leftSoft, isRight = keyIndex == keyState::rightSoft;
    // Any index but the two soft keys means the centre: at a screen width of 320 the areas start
    // at 0, 126 and 252.
    const int free = client.display->screenWidth - softKeyWidth;
    const int x = isLeft ? 0 : isRight ? free : free / 2;
    if (!client.controls->isPointerInRect(x, client.display->screenHeight - softKeyHeight - 5, softKeyWidth,
                                          softKeyHeight + 10))
        return false;
    if (client.controls->pointerDown())
        pressedControl = isLeft ? pressedKey::left : isRight ? pressedKey::right : pressedKey::centre;
    return true;
}

void ScreenShared::putOutSoftKeys() {
    // The world screen's buttons share this field under higher numbers, which must survive.
    if (pressedControl >= pressedKey::left && pressedControl <= pressedKey::right)
        pressedControl = pressedKey::none;
}

void ScreenShared::runSoftKey(int keyIndex, CommandPtr command) {
    bool& keyPressed = client.controls->keysPressed[static_cast<std::size_t>(keyIndex)];
    const auto isTapped = [&] {
        if (command->hasOwnPosition()) return command->isPointerIn();
        return isKeyAreaTouched(keyIndex) && client.controls->isTapped();
    };
    // A key press is used up even where no command is set; a tap counts only with one, since
    // isTapped dereferences it.
    if (!keyPressed && !(command && isTapped())) return;
    // Press and release are used up before the command runs, so that what it opens does not react
    // to them again.
    keyPressed = false;
    client.controls->takeRelease();
    if (command) command->perform();
    pressedControl = pressedKey::none;
}

void Screen::switchToMe() {
    client.layers->opened();
    if (client.dialogs->currentScreen != this)
        client.controls->clearKeyHeld();  // else the player walks on, in the next map
    // The old screen is told while it is still the current one; a screen that switches to itself
    // gets onHide too.
    if (client.dialogs->currentScreen) client.dialogs->currentScreen->onHide();
    if (client.dialogs->currentScreen != this)
        client.textPrompt->returnToChat();  // it would take the new one's keys
    client.dialogs->currentScreen = this;
    client.dialogs->world->endLoading();
    client.menu->selected = -1;
}

void Screen::updateKey() {
    ScreenShared& shared = *client.screenShared;
    const TextPrompt& prompt = *client.textPrompt;
    if (!client.dialogs->currentDialog) shared.putOutSoftKeys();
    if (prompt.showing) {  // it covers the screen's own keys
        shared.runSoftKey(keyState::leftSoft, prompt.okCommand);
        shared.runSoftKey(keyState::rightSoft, prompt.rightCommand);
    } else if (!client.infoPopups->currentPopup) {  // which hides them
        shared.runSoftKey(keyState::fire, centre);
        shared.runSoftKey(keyState::leftSoft, left);
        shared.runSoftKey(keyState::rightSoft, right);
    }
    // A tap beside everything does not hit what appears there later.
    client.controls->takeRelease();
}

void Screen::paint(DrawSurface& g) {
    g.moveToCorner();
    g.setClip(0, 0, client.display->screenWidth, client.display->screenHeight + 1);
    const InfoPopups& popups = *client.infoPopups;
    const bool covered = client.textPrompt->showing || client.dialogs->currentDialog ||
                         client.menu->showing || popups.currentPopup || popups.npcTextPopup;
    if (covered) return;
    client.paintHelper->paintCommandBar(g, left, centre, right);
}
