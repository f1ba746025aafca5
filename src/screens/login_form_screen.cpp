/*
 * Holds the form's account and password fields and carries out logins from the stored records. OK
 * writes both fields to the records and moves on to the start menu or the download offer;
 * loginWithStoredAccount() later reads those records, not the fields, and sends the request.
 * Without a stored account it falls back to the guest name kept for the selected server. update()
 * counts down a wait set by the server and then logs in again, and it asks for the character once
 * the pending data is in. reset() makes the commands, so it has to come before the soft keys are
 * of use.
 */
#include "screens/login_form_screen.h"

#include <optional>
#include <utility>
#include <vector>

#include "automation/account_manager.h"
#include "automation/auto_features.h"
#include "automation/mod_action_listener.h"
#include "automation/mod_config.h"
#include "automation/mod_texts.h"
#include "base/game_sound.h"
#include "base/music_folder.h"
#include "base/record_store.h"
#include "base/sealed_records.h"
#include "base/system_util.h"
#include "base/text.h"
#include "gfx/draw_surface.h"
#include "gfx/text_keys.h"
#include "gfx/text_table.h"
#include "host/app.h"
#include "host/backdrop.h"
#include "host/canvas_controller.h"
#include "host/client_instance.h"
#include "host/key_map.h"
#include "host/main.h"
#include "host/session_settings.h"
#include "net/server_connection.h"
#include "panels/game_panel.h"
#include "platform/input.h"
#include "platform/platform.h"
#include "protocol/request_sender.h"
#include "screens/front_view.h"
#include "screens/register_screen.h"
#include "screens/server_list.h"
#include "screens/start_menu_screen.h"
#include "ui/command.h"
#include "ui/info_popup.h"
#include "world/drawable_effect.h"

namespace {

constexpr int okAction = 2008;

// of the automation and of the game panel
constexpr int openAccountsAction = 101;
constexpr int closeAccountsAction = 104;
constexpr int leaveGuestAction = 10019;
constexpr int keepGuestAction = 10020;

/// The record "check" says whether a login that the server accepted stays stored.
constexpr int rememberLogin = 1;
constexpr int forgetLogin = 2;

}  // namespace

void LoginFormScreen::reset() {
    made = true;
    const CanvasController& canvas = *client.canvas;
    chooseMapBackground(client);
    startFrontView(client);
    client.main->hideKeyboard();

    fieldWidth = canvas.screenWidth < 200 ? 140 : 160;
    for (TextField* field : {&accountField, &passwordField}) {
        field->width = fieldWidth;
        field->height = client.screenShared->fieldHeight + 2;
        field->clearText();
    }
    accountField.setInputMode(InputMode::text);
    accountField.placeholder = "Tài khoản";
    passwordField.setInputMode(InputMode::password);
    passwordField.placeholder = "Mật khẩu";
    // Anything other than the stored 2 counts as remember.
    remember = client.records->loadInt("check") != forgetLogin;
    guestLogin = false;
    // Has to follow clearText() above, which would otherwise wipe the values taken from the
    // records.
    refillFromRecords();
    focusField(0);

    ActionListener* const automation = client.modActions.get();
    // A screen 240 high gets the buttons at 120 + 80 = 200; one of 199 or less has no room for
    // them below the fields.
    const int keysY = canvas.screenHeight > 199 ? canvas.screenHeight / 2 + 80 : 0;  // 0: in the bar
    const int middle = canvas.screenWidth / 2;
    okCommand = std::make_shared<Command>(client, "OK", this, okAction, CommandParam(), middle - 84, keysY);
    client.accounts->manageButton =
        std::make_shared<Command>(client, client.app.modTexts->accountManager, automation, openAccountsAction,
                                  CommandParam(), middle + 3, keysY);
    client.accounts->closeButton = std::make_shared<Command>(client, "Đóng", automation, closeAccountsAction);
    client.accounts->closeButton->width = Command::normalWidth;
    client.accounts->loadAccounts();
    // Needs okCommand and the manage button, both made just above.
    placeSoftKeys();
}

// Called again from update() and updateKey(), so soft keys that were replaced elsewhere return to
// these two.
void LoginFormScreen::placeSoftKeys() {
    centre = okCommand;
    left = client.accounts->manageButton;
}

void LoginFormScreen::switchToMe() {
    if (client.isPrimary()) {
        client.app.musicFolder->playing = false;
        client.sound->stopMusic();
    }
    accountField.unfocus();
    passwordField.unfocus();
    client.backdrop->loadEntranceBackground();
    Screen::switchToMe();
    if (client.autoFeatures->autoLoginTarget) client.autoFeatures->autoLoginTarget->restart(client.now());
}

// At most one field has the focus. An index other than 0 or 1 would leave both without it, while
// focusIndex still kept the value.
void LoginFormScreen::focusField(int index) {
    focusIndex = index;
    accountField.focused = index == 0;
    passwordField.focused = index == 1;
}

// Each server index has its own guest name: for index 3 the record is "userAo3". The selected
// server must therefore be set before this is asked. A missing record gives an empty name.
std::string LoginFormScreen::storedGuest() const {
    const std::string record = "userAo" + std::to_string(client.serverList->selectedIndex);
    return client.records->loadString(record).value_or("");
}

std::string LoginFormScreen::storedPlayer() const {
    const std::string account = client.records->loadString("acc").value_or("");
    return account.empty() ? storedGuest() : account;
}

void LoginFormScreen::loginWithStoredAccount() {
    // Ends a running countdown, so that countRetry() does not start a second login on top of this
    // one.
    retrySeconds = 0;
    const std::string player = storedPlayer();
    // True only if storedPlayer() had to fall back to the guest name. It decides below which
    // password and which login kind are sent.
    guestLogin = client.records->loadString("acc").value_or("").empty() && !player.empty();
    const std::optional<std::string> password =
        guestLogin ? client.app.modConfig->guestPassword : loadSealedString(client, "pass");
    // Without a player or a password record nothing is sent. A record that is there but empty puts
    // the focus on the password field instead, so that it can be typed.
    if (player.empty() || !password) return;
    if (password->empty() && !guestLogin) return focusField(1);

    client.canvas->connectMainServer();
    client.requests->login(player, *password, client.settings->versionText,
                           guestLogin ? LoginKind::guest : LoginKind::account);
    // If the session may still connect right after the attempt, no connection has come about, and
    // the player is told that the server is off.
    if (client.mainSession->mayConnect())
        client.canvas->showOkDialog(client.texts->text(textKey::serverOff));
    else
        client.canvas->hideWorldForLoading();
    // For a guest only the index goes back to 0; the fields' own focus is left as it is.
    if (guestLogin)
        focusIndex = 0;
    else
        focusField(0);
    client.canvas->startWatchdog();
}

/// What the server accepted is what the records hold: the login takes nothing else.
void LoginFormScreen::rememberTypedLogin() {
    client.records->saveInt("check", remember ? rememberLogin : forgetLogin);
    if (remember) return;
    // Both records are emptied, so the next storedPlayer() finds no account and falls back to the
    // guest name.
    client.records->saveString("acc", "");
    saveSealedString(client, "pass", "");
}

void LoginFormScreen::refillFromRecords() {
    const std::string account = client.records->loadString("acc").value_or("");
    const std::string password = loadSealedString(client, "pass").value_or("");
    // An empty record leaves the field as it is instead of clearing it.
    if (!account.empty()) accountField.setText(account);
    if (!password.empty()) passwordField.setText(password);
}

void LoginFormScreen::openRegistration() {
    client.canvas->closeDialog();
    client.registerScreen->showRegister();
}

void LoginFormScreen::logout() {
    client.canvas->startWatchdog();
    client.startMenuScreen->idleCount = 0;
    if (!guestLogin) {
        client.canvas->resetPending = false;
        client.canvas->resetToLoginScreen(*this);
        return;
    }
    // The answers go to the game panel under the ids 10019 and 10020, as perform() here accepts
    // nothing but okAction.
    ActionListener* const panel = client.panel.get();
    client.canvas->showTwoCommandDialog(
        "Bạn sẽ mất tài khoản đang chơi và không thể khôi phục được nếu đổi tài khoản khác, bạn có đồng ý "
        "không ?",
        std::make_shared<Command>(client, client.texts->text(textKey::yes), panel, leaveGuestAction),
        std::make_shared<Command>(client, client.texts->text(textKey::no), panel, keepGuestAction));
}

void LoginFormScreen::update() {
    constexpr int keyboardLift = 50;
    client.autoFeatures->autoLoginStep();
    countRetry();
    updateFields();
    if (client.platform().input->isScreenKeyboardVisible()) client.surface->yOffset = keyboardLift;
    // The loop runs over a copy, so an effect may add to mainEffectList or leave it during its
    // update() without upsetting the iteration.
    const std::vector<DrawableEffectPtr> effects = client.drawableEffects->mainEffectList;
    for (const DrawableEffectPtr& effect : effects) effect->update();
    chooseCharacterWhenReady();
    moveFrontView(client);
    // With a popup open the fields get a single update in this step, and the soft keys are not put
    // back.
    if (client.infoPopups->currentPopup) return;
    updateFields();  // carets and their timers run at double speed here
    placeSoftKeys();
}

void LoginFormScreen::updateFields() {
    accountField.update();
    passwordField.update();
}

/// The server has told how long to wait before the next try.
void LoginFormScreen::countRetry() {
    constexpr std::int64_t second = 1000;
    if (retrySeconds <= 0) return;
    client.canvas->hideWorldForLoading();
    retryNow = client.now();
    client.canvas->startWatchdog();  // this wait has an end of its own
    // The next second starts at the time measured here, not at the exact end of the last one. A
    // step that comes after 1016 ms drops the extra 16, so the whole wait can last slightly longer
    // than ordered.
    if (retryNow - retryStart < second) return;
    retryStart = retryNow;
    // With 3 seconds left the count goes 2, 1, 0, and the login follows the third.
    if (--retrySeconds == 0) loginWithStoredAccount();
}

void LoginFormScreen::chooseCharacterWhenReady() {
    // All four pending flags must be down first. The request flag is then cleared, so the
    // character is asked for once per data update.
    if (!dataUpdateRequested || pendingData || pendingItems || pendingMapTemplates || pendingSkills) return;
    dataUpdateRequested = false;
    client.system->freeMemory();
    client.requests->selectCharacterDefault();
}

void LoginFormScreen::updateKey() {
    if (waiting) return;
    CanvasController& canvas = *client.canvas;
    const auto isPressed = [&](int key) { return canvas.keysPressed[static_cast<std::size_t>(key)]; };
    if (isPressed(keyState::up) || isPressed(keyState::down) || isPressed(keyState::tab)) {
        // Taking the index from 1 swaps 0 and 1, so up, down and tab all do the same with two
        // choices. For a guest only the index changes, and the fields do not take the focus.
        if (guestLogin || accountField.focused || passwordField.focused) focusIndex = 1 - focusIndex;
        canvas.clearKeyPressed();
        if (!guestLogin) focusField(focusIndex);
    }
    placeSoftKeys();
    if (client.accounts->listOpen) {
        updateAccountList();
    } else if (canvas.pointerReleased && !guestLogin) {
        const TextField* const fields[] = {&accountField, &passwordField};
        // A tap changes only focusIndex here, not the focused flags of the fields. The next up,
        // down or tab starts from that index.
        for (int i = 1; i >= 0; --i)
            if (canvas.isPointerInRect(fields[i]->x, fields[i]->y, fields[i]->width, fields[i]->height))
                focusIndex = i;
    }
    Screen::updateKey();
    // Drops whatever press is left, after Screen::updateKey() has had its turn, so it does not
    // carry over into the next step.
    canvas.clearKeyPressed();
}

void LoginFormScreen::updateAccountList() {
    const AccountManager& accounts = *client.accounts;
    // Holds copies of the pointers, so the button being performed stays alive even if its action
    // rebuilds the account lists. Only the first button hit is performed.
    std::vector<CommandPtr> buttons = accounts.loginButtons;
    buttons.insert(buttons.end(), accounts.deleteButtons.begin(), accounts.deleteButtons.end());
    buttons.push_back(accounts.closeButton);
    for (const CommandPtr& button : buttons)
        if (button->isPointerIn()) return button->perform();
}

void LoginFormScreen::keyPress(int key) {
    if (accountField.focused)
        accountField.keyPressed(key);
    else if (passwordField.focused)
        passwordField.keyPressed(key);
    Screen::keyPress(key);
}

void LoginFormScreen::perform(int actionId, const CommandParam&) {
    if (actionId != okAction) return;
    const std::string account = trimmed(accountField.getText());
    const std::string password = trimmed(passwordField.getText());
    client.accounts->rememberAccount(account, password);
    // Stored even when the login is not to be remembered, because loginWithStoredAccount() takes
    // it from the records. rememberTypedLogin() empties them afterwards.
    client.records->saveString("acc", account);
    saveSealedString(client, "pass", password);
    if (client.startMenuScreen->menuMode)
        client.startMenuScreen->switchToMe();
    else
        client.startMenuScreen->enterStartMenuState();
}
