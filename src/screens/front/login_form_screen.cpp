/*
 * Runs the login form: it fills two fields from the remembered login, takes keys and taps, and
 * sends the login. "OK" only stores what was typed and hands over to the start menu, while a
 * stored account goes through loginAt and a retry through loginUnasked; these two end in
 * sendLogin. The list of accounts lies over the same screen, and while it is open the fields rest
 * and the soft keys are gone. Callers use ensureMade before switchToMe, as loginAt does.
 */
#include "screens/front/login_form_screen.h"

#include <memory>
#include <vector>

#include "base/mod_texts.h"
#include "base/sound_func.h"
#include "base/text.h"
#include "gfx/draw_surface.h"
#include "gfx/game_display.h"
#include "host/app.h"
#include "host/client_instance.h"
#include "platform/input.h"
#include "platform/platform.h"
#include "screens/front/front_view.h"
#include "screens/front/register_screen.h"
#include "screens/front/start_menu_screen.h"
#include "session/account_manager.h"
#include "session/login.h"
#include "session/logout.h"
#include "session/server_link.h"
#include "session/waiting.h"
#include "ui/command.h"
#include "ui/controls.h"
#include "ui/dialogs.h"
#include "ui/info_popup.h"
#include "ui/key_map.h"
#include "ui/mod_actions.h"
#include "world/effects/drawable_effect.h"
#include "world/map/backdrop.h"
#include "world/people/players.h"

// The fields are cleared before refillFromRecords, or the remembered login would be wiped again.
// placeSoftKeys comes last because it hands out the commands made here.
void LoginFormScreen::reset() {
    made = true;
    chooseMapBackground(client);
    startFrontView(client);
    client.controls->hideKeyboard();

    fieldWidth = client.display->screenWidth < 200 ? 140 : 160;
    for (TextField* field : {&accountField, &passwordField}) {
        field->width = fieldWidth;
        field->height = client.screenShared->fieldHeight + 2;
        field->clearText();
    }
    accountField.setInputMode(InputMode::text);
    accountField.placeholder = "Tài khoản";
    passwordField.setInputMode(InputMode::password);
    passwordField.placeholder = "Mật khẩu";
    client.login->begin();
    refillFromRecords();
    focusField(0);

    const int height = client.display->screenHeight;
    // The form's box ends at height / 2 + 65, so the keys start 15 below it. At a height of 320
    // that is 240.
    const int keysY = height > 199 ? height / 2 + 80 : 0;  // 0: in the bar
    const int middle = client.display->screenWidth / 2;
    okCommand = std::make_shared<Command>(client, "OK", this, okAction, CommandParam(), middle - 84, keysY);
    constexpr int rowStep = 28;
    registerCommand = nullptr;
    // Needs room for two rows of 28 below keysY. At 320 it fits, as 240 + 56 = 296; at 240 it
    // doesn't, as 200 + 56 = 256. The lowest height that has it is 271.
    if (keysY > 0 && keysY + 2 * rowStep <= height) {  // else both fields left empty do it
        registerCommand = std::make_shared<Command>(client, "Tạo tài khoản", this, registerAction,
                                                    CommandParam(), middle - 82, keysY + rowStep);
        registerCommand->setType();
    }
    // These two buttons belong to the account manager and name no listener, so their actions don't
    // arrive in perform below.
    client.accounts->manageButton =
        std::make_shared<Command>(client, client.app.modTexts->accountManager, modAction::showAccounts,
                                  CommandParam(), middle + 3, keysY);
    client.accounts->closeButton = std::make_shared<Command>(client, "Đóng", modAction::hideAccounts);
    client.accounts->closeButton->width = Command::normalWidth;
    client.accounts->loadAccounts();
    placeSoftKeys();
}

// Called on each pass of updateKey and at the end of update, so whoever opens or closes the list
// needn't care about the keys. registerCommand may be null on a low screen, which leaves that slot
// empty.
void LoginFormScreen::placeSoftKeys() {
    const bool isFormShown = !client.accounts->listOpen;
    centre = isFormShown ? okCommand : nullptr;
    left = isFormShown ? client.accounts->manageButton : nullptr;
    right = isFormShown ? registerCommand : nullptr;
}

void LoginFormScreen::switchToMe() {
    // The sound player belongs to the app that the games share, so only the primary game silences
    // it.
    if (client.isPrimary()) client.app.soundPlayer->stopBackground();  // the click that led here goes on
    client.login->dataUpdateRequested = false;  // a login that went another way has left it
    accountField.unfocus();
    passwordField.unfocus();
    client.backdrop->loadEntranceBackground();
    Screen::switchToMe();
    client.login->restartAutoLogin();
}

void LoginFormScreen::onHide() {
    // Else the player would come back to the open list instead of the form.
    client.accounts->listOpen = false;
}

// The index must stay 0 or 1, since updateKey finds the other field as 1 - focusIndex.
void LoginFormScreen::focusField(int index) {
    focusIndex = index;
    accountField.focused = index == 0;
    passwordField.focused = index == 1;
}

void LoginFormScreen::loginWithStoredAccount() {
    // When the player is asked first, his "yes" comes back to perform as loginAction, with the
    // address, and goes on in loginAt as well.
    if (!askBeforeNewServer(client, *this, loginAction)) loginAt(client.login->serverAddress());
}

void LoginFormScreen::loginAt(const std::string& address) {
    // If the question was about one address and the list has since brought another, the "yes" does
    // nothing: he agreed only to the first.
    if (address != client.login->serverAddress()) return;  // another list has come while he thought
    client.login->trustServer(address);
    ensureMade();
    switchToMe();
    sendLogin();
}

void LoginFormScreen::loginUnasked() {
    if (client.login->mayLogInUnasked()) return sendLogin();
    client.login->retrySeconds = 0;
    // Only when this form is showing; a retry that may not go on must not pull the player away
    // from another screen.
    if (client.dialogs->currentScreen == this) client.startMenuScreen->switchToMe();
}

void LoginFormScreen::sendLogin() {
    Login& login = *client.login;
    login.send();
    // A guest has nothing to type, so no field gets the focus. With a stored name but no password
    // the cursor goes to the password, and with no name at all it stays where it was.
    if (login.guestLogin)
        focusIndex = 0;
    else if (!login.storedPlayer().empty())
        focusField(login.account().password.empty() ? 1 : 0);
}

void LoginFormScreen::refillFromRecords() {
    const Account& account = client.login->account();
    accountField.setText(account.username);
    passwordField.setText(account.password);
}

void LoginFormScreen::openRegistration() {
    client.dialogs->closeDialog();
    // Comes before showRegister, which at once calls for a connection to fetch its captcha.
    client.serverLink->leaveOtherServer();
    client.registerScreen->showRegister();
}

void LoginFormScreen::logout() {
    client.waiting->startWatchdog();
    client.serverLink->idleCount = 0;
    // An ordinary account can be entered again, so it leaves without a question. A guest is asked
    // first, and his answer arrives in perform.
    if (!client.login->guestLogin) {
        client.login->leaveByHand();
        client.logout->resetPending = false;
        client.logout->resetToLoginScreen(*this);
        return;
    }
    askGuestToLeave(client, *this);
}

void LoginFormScreen::leaveGuestAccount() {
    client.login->leaveByHand();
    client.login->setGuest("");
    client.login->guestLogin = false;
    // The fields go blank together with the stored guest, or the form would still show the lost
    // account.
    accountField.setText("");
    passwordField.setText("");
    client.dialogs->closeDialog();
    client.logout->resetToLoginScreen(*this);
}

void LoginFormScreen::update() {
    constexpr int keyboardLift = 50;
    autoLoginStep(client);
    if (client.login->countRetry()) loginUnasked();
    updateFields();
    // Assigned and not added, so that the lift doesn't grow from frame to frame.
    if (client.platform().input->isScreenKeyboardVisible()) client.surface->yOffset = keyboardLift;
    // A copy, so that an effect may change the list during its own update without upsetting the
    // loop.
    const std::vector<DrawableEffectPtr> effects = client.drawableEffects->mainEffectList;
    for (const DrawableEffectPtr& effect : effects) effect->update();
    client.login->chooseCharacterWhenReady();
    moveFrontView(client);
    if (client.infoPopups->currentPopup) return;
    updateFields();  // carets and their timers run at double speed here
    placeSoftKeys();
}

void LoginFormScreen::updateFields() {
    if (client.accounts->listOpen) return;  // it lies over them
    accountField.update();
    passwordField.update();
}

bool LoginFormScreen::waiting() const {
    return client.players->mapLoading;
}

bool LoginFormScreen::isBeingFilled() const {
    if (client.dialogs->currentScreen != this || waiting()) return false;
    // Compares the text as it stands, without trimming: "abc " counts as being filled where "abc"
    // is remembered.
    return Account{accountField.getText(), passwordField.getText()} != client.login->account();
}

void LoginFormScreen::updateKey() {
    if (waiting()) return;
    const auto isPressed = [&](int key) {
        return client.controls->keysPressed[static_cast<std::size_t>(key)];
    };
    if (isPressed(keyState::up) || isPressed(keyState::down) || isPressed(keyState::tab)) {
        // When neither field has the focus, the first press just gives it to the field at
        // focusIndex; only the next one changes sides. The keys are cleared right after, so that
        // Screen::updateKey doesn't act on the same press.
        if (client.login->guestLogin || accountField.focused || passwordField.focused)
            focusIndex = 1 - focusIndex;
        client.controls->clearKeyPressed();
        if (!client.login->guestLogin) focusField(focusIndex);
    }
    placeSoftKeys();
    if (client.accounts->listOpen) {
        updateAccountList();
    } else if (client.controls->pointerReleased() && !client.login->guestLogin) {
        const TextField* const fields[] = {&accountField, &passwordField};
        for (int i = 1; i >= 0; --i)
            if (client.controls->isPointerInRect(fields[i]->x, fields[i]->y, fields[i]->width,
                                                 fields[i]->height))
                focusIndex = i;
    }
    Screen::updateKey();
    client.controls->clearKeyPressed();
}

void LoginFormScreen::updateAccountList() {
    const AccountManager& accounts = *client.accounts;
    // Holds its own pointers, because an action may rebuild the manager's lists while its button
    // is still running. The first hit ends the search, so one tap sets off one button.
    std::vector<CommandPtr> buttons = accounts.loginButtons;
    buttons.insert(buttons.end(), accounts.deleteButtons.begin(), accounts.deleteButtons.end());
    buttons.push_back(accounts.closeButton);
    for (const CommandPtr& button : buttons)
        if (button->isPointerIn()) return button->perform();
}

void LoginFormScreen::keyPress(int key) {
    // The focused flags decide here and not focusIndex; without a focused field the key goes to
    // the base screen alone.
    if (accountField.focused)
        accountField.keyPressed(key);
    else if (passwordField.focused)
        passwordField.keyPressed(key);
    Screen::keyPress(key);
}

void LoginFormScreen::perform(int actionId, const CommandParam& param) {
    if (actionId == loginAction) {
        // Closed first, because loginAt may return without doing anything. The command must carry
        // a string, or std::get throws.
        client.dialogs->closeDialog();
        return loginAt(std::get<std::string>(param));
    }
    if (actionId == okAction) return takeTyped();
    if (actionId == registerAction) return openRegistration();
    if (actionId == guestAnswer::leave) return leaveGuestAccount();
    if (actionId == guestAnswer::stay) client.dialogs->closeDialog();
}

/// Who has no account to type makes one; the way back from there keeps the login that is remembered.
void LoginFormScreen::takeTyped() {
    // Trimmed first, so blanks alone count as empty. One empty field gets the focus and nothing is
    // stored; only a complete pair replaces the remembered login.
    const Account typed = {trimmed(accountField.getText()), trimmed(passwordField.getText())};
    if (typed.username.empty() && typed.password.empty()) return openRegistration();
    if (typed.username.empty()) return focusField(0);
    if (typed.password.empty()) return focusField(1);
    client.login->setAccount(typed);
    if (client.startMenuScreen->menuMode())
        client.startMenuScreen->switchToMe();
    else
        client.startMenuScreen->enterStartMenuState();
}
