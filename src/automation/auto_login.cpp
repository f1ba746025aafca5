#include "automation/account_manager.h"
#include "automation/auto_features.h"
#include "base/record_store.h"
#include "base/sealed_records.h"
#include "host/canvas_controller.h"
#include "host/client_instance.h"
#include "screens/login_form_screen.h"
#include "screens/select_char_screen.h"
#include "screens/start_menu_screen.h"

void AutoFeatures::autoLoginStep() {
    constexpr std::int64_t pauseMs = 3000;
    const auto target = autoLoginTarget;
    if (!autoLogin || !target || target->done || client.now() - target->lastTry <= pauseMs) return;

    const Screen* screen = client.canvas->currentScreen;
    if (client.startMenuScreen->connectState != ConnectState::connected) {
        client.startMenuScreen->switchToMe();
    } else if (screen == client.loginScreen.get()) {
        client.loginScreen->loginWithStoredAccount();
        target->done = true;
    } else if (screen == client.selectCharScreen.get()) {
        client.selectCharScreen->perform(SelectCharScreen::enterAction, target->characterId);
        target->done = true;
    } else {
        const Account account = target->findAccount(client.accounts->accounts);
        // An account that is remembered no more may still be the one of the last login.
        if (!account.username.empty() || client.records->loadString("acc") != target->accountName) {
            client.records->saveString("acc", account.username);
            saveSealedString(client, "pass", account.password);
        }
        client.loginScreen->ensureMade();
        client.loginScreen->switchToMe();
    }
    target->lastTry = client.now();
}
