/*
 * Takes the serial and code of a prepaid card and submits them in one request. Coming from another
 * screen lays the form out anew and so empties it. An incomplete form stays open with the focus on
 * the missing field, while closing or submitting leads back to the world.
 */
#include "screens/card_top_up_screen.h"

#include "gfx/game_display.h"
#include "gfx/text_keys.h"
#include "gfx/text_table.h"
#include "host/client_instance.h"
#include "requests/request_sender.h"
#include "screens/world/world_screen.h"
#include "ui/controls.h"
#include "ui/dialogs.h"
#include "ui/key_map.h"
#include "ui/text_field.h"

namespace {

constexpr int closeAction = 1;
constexpr int topUpAction = 2;

}  // namespace

// With a title 20 high on a screen of 240, the box runs from 90 to 200 and the fields start at 125
// and 160. The two named pointers share the fields just made, so they have to be set again after
// each layFields.
void CardTopUpScreen::reset() {
    const TextTable& texts = *client.texts;
    const int titleHeight = layTitle(texts.text(textKey::topUpByCard), 6);
    boxY = client.display->screenHeight - titleHeight - 130;
    boxHeight = titleHeight + 90;
    layFields(2, boxY + titleHeight + 15);
    serialField = fields[0];
    codeField = fields[1];
    serialField->placeholder = texts.text(textKey::cardSerial);
    codeField->placeholder = texts.text(textKey::cardCode);
    layButtons(texts.text(textKey::close), closeAction, texts.text(textKey::topUpCard), topUpAction);
}

void CardTopUpScreen::switchToMe() {
    // Switching to the form while it is already current keeps what has been typed.
    if (client.dialogs->currentScreen != this) reset();
    Screen::switchToMe();
}

void CardTopUpScreen::updateKey() {
    const bool up = client.controls->keysPressed[keyState::up];
    const bool tab = client.controls->keysPressed[keyState::tab];
    if (up || tab || client.controls->keysPressed[keyState::down]) {
        client.controls->clearKeyPressed();
        // Up and tab toggle between the two fields; down goes to the code from either one and
        // doesn't wrap.
        focusOnly((up || tab) && focusIndex == 1 ? 0 : 1);
    }
    Screen::updateKey();
    client.controls->clearKeyPressed();
}

void CardTopUpScreen::perform(int actionId, const CommandParam&) {
    if (actionId == topUpAction) {
        const bool hasSerial = !serialField->text.empty();
        // The serial is checked first, so with both fields empty the player is asked for the
        // serial.
        if (!hasSerial || codeField->text.empty()) {
            focusOnly(hasSerial ? 1 : 0);
            return client.dialogs->showOkDialog(
                client.texts->text(hasSerial ? textKey::enterCardCode : textKey::enterCardSerial));
        }
        client.requests->submitTwoTexts(serialField->text, codeField->text);
    } else if (actionId != closeAction) {
        return;
    }
    client.world->switchToMe();
}
