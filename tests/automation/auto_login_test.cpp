/*
 * Walks the automatic login from the start menu to the login screen with a hand-moved clock. The
 * account name is taken from the remembered accounts, written to the records, and the login
 * command may go out just once.
 */
#include <gtest/gtest.h>

#include "automation/account_manager.h"
#include "automation/auto_features.h"
#include "base/record_store.h"
#include "base/sealed_records.h"
#include "host/canvas_controller.h"
#include "protocol/command_codes.h"
#include "screens/login_form_screen.h"
#include "screens/start_menu_screen.h"
#include "tests/support/headless_client.h"
#include "tests/support/sent_requests.h"

TEST(AutoLogin, FindsItsWayToTheLoginAndLogsInOnce) {
    HeadlessApp host;
    ClientInstance& client = host.start();
    SentRequests& sent = SentRequests::of(client);
    AutoFeatures& features = *client.autoFeatures;
    client.accounts->rememberAccount("an", "bí mật");
    // Another name is stored beforehand, so the record shows exactly when the helper writes its
    // own.
    client.records->saveString("acc", "ai khác");
    features.autoLogin = true;
    features.autoLoginTarget = std::make_shared<AutoLoginTarget>("an", 7, client.now());
    client.startMenuScreen->connectState = ConnectState::connected;

    // 3000 ms after the target was made is still too early; one more millisecond lets it act.
    host.clock->advanceMs(3000);
    features.autoLoginStep();
    EXPECT_EQ(client.records->loadString("acc"), "ai khác") << "too early";
    host.clock->advanceMs(1);
    features.autoLoginStep();
    EXPECT_EQ(client.canvas->currentScreen, client.loginScreen.get());
    EXPECT_EQ(client.records->loadString("acc"), "an");
    for (int i = 0; i < 3; ++i) {
        host.clock->advanceMs(3001);
        features.autoLoginStep();
    }
    EXPECT_EQ(sent.count(Cmd::beforeLogin), 1);

    // The target "an" can no longer be found among the accounts. The step must then leave the
    // sealed password of the last login as it was.
    client.accounts->accounts.clear();
    client.canvas->currentScreen = client.startMenuScreen.get();
    features.autoLoginTarget->restart(client.now());
    host.clock->advanceMs(3001);
    features.autoLoginStep();
    EXPECT_EQ(loadSealedString(client, "pass"), "bí mật") << "the last login is not forgotten";
}
