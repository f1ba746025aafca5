/*
 * Brings the player back to a remembered character by itself, one move per call. autoLoginStep has
 * to be called again and again: it gets the connection, then the login form, then the character
 * screen, depending on which screen is open. The target carries the state between calls, and its
 * done or leftByHand stops further tries.
 */
#include "automation/auto_features.h"
#include "host/client_instance.h"
#include "screens/front/login_form_screen.h"
#include "screens/front/select_char_screen.h"
#include "screens/front/start_menu_screen.h"
#include "session/account_manager.h"
#include "ui/dialogs.h"

void AutoFeatures::autoLoginStep() {
    constexpr std::int64_t pauseMs = 3000;
    const auto target = autoLoginTarget;
    if (!autoLogin || !target || target->done || target->leftByHand) return;
    if (client.now() - target->lastTry <= pauseMs) return;
    // Noted before anything is tried, so a call that returns early also uses up its three seconds.
    target->lastTry = client.now();

    const Screen* screen = client.dialogs->currentScreen;
    if (client.startMenuScreen->connectState != ConnectState::connected)
        return client.startMenuScreen->switchToMe();
    if (screen == client.selectCharScreen.get()) {
        client.dialogs->closeDialog();  // it told of the lost server
        client.selectCharScreen->perform(SelectCharScreen::enterAction, target->characterId);
        target->done = true;
        return;
    }
    if (!client.accounts->mayLogInUnasked()) return;
    if (screen == client.loginScreen.get()) {
        client.loginScreen->loginUnasked();
        target->done = true;
        return;
    }
    // An account that is remembered no more may still be the one of the last login.
    const Account account = target->findAccount(client.accounts->accounts);
    if (!account.username.empty()) client.accounts->setLogin(account);
    // Another stored player than the target's ends the attempt without a login. Otherwise done
    // stays false, and a later call finds the form open and logs in.
    target->done = client.loginScreen->storedPlayer() != target->accountName;
    if (target->done) return;
    client.loginScreen->ensureMade();
    client.loginScreen->switchToMe();
}

void AutoFeatures::leaveByHand() {
    if (autoLoginTarget) autoLoginTarget->leftByHand = true;
}
