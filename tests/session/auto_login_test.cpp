/*
 * Runs the automatic login of a headless client on a clock moved by hand and judges it by the
 * beforeLogin messages that go out. The fixture puts one account into the login form and names
 * another as the target, so a test can tell from the account in the form whether the automation
 * has acted. The tests then take away one condition at a time, such as the remembered account, the
 * player's consent, the trusted server or the ordered wait, and expect no login until it holds
 * again.
 */
#include <gtest/gtest.h>

#include "panels/settings_actions.h"
#include "requests/command_codes.h"
#include "screens/front/front_view.h"
#include "screens/front/login_form_screen.h"
#include "screens/front/select_char_screen.h"
#include "screens/front/start_menu_screen.h"
#include "screens/world/world_screen.h"
#include "session/account_manager.h"
#include "session/login.h"
#include "session/logout.h"
#include "session/session_settings.h"
#include "session/waiting.h"
#include "tests/support/headless_client.h"
#include "tests/support/receive.h"
#include "tests/support/sent_requests.h"
#include "ui/command.h"
#include "ui/dialog.h"
#include "ui/dialogs.h"

class AutoLogin : public testing::Test {
protected:
    // The form holds binh while the target names an with character 7. The remembered password and
    // the trusted address are both set here because later tests show that the login stays away
    // without them.
    AutoLogin() {
        client.accounts->rememberAccount("an", "bí mật");
        client.login->setAccount({"binh", "khác"});
        login.autoLogin = true;
        login.autoLoginTarget = std::make_shared<AutoLoginTarget>("an", 7, client.now());
        client.login->trustServer(client.login->serverAddress());
    }
    // Each round passes 3001 ms, one more than the 3000 ms after which the first test still finds
    // nothing done, so the step in each round is due.
    void wait(int times) {
        for (int i = 0; i < times; ++i) {
            host.clock->advanceMs(3001);
            autoLoginStep(client);
        }
    }

    HeadlessApp host;
    // The references are bound in the order of declaration: the host must exist before it starts
    // the client, and the client before its requests and login are looked up.
    ClientInstance& client = host.start();
    SentRequests& sent = SentRequests::of(client);
    Login& login = *client.login;
};

TEST_F(AutoLogin, FindsItsWayToTheLoginAndLogsInOnce) {
    host.clock->advanceMs(3000);
    autoLoginStep(client);
    EXPECT_EQ(client.login->account().username, "binh") << "too early";
    host.clock->advanceMs(1);
    autoLoginStep(client);
    EXPECT_EQ(client.dialogs->currentScreen, client.loginScreen.get());
    EXPECT_EQ(client.login->account(), (Account{"an", "bí mật"}));
    // Three more due rounds follow the login that has gone out, so a count of 1 proves that it is
    // not repeated while its answer is pending.
    wait(3);
    EXPECT_EQ(sent.count(Cmd::beforeLogin), 1);
}

TEST_F(AutoLogin, LeavesTheLoginOfAnotherAccountAlone) {
    // With the account of the target forgotten there is no password to log in with, and what the
    // form holds for binh must stay as it is.
    client.accounts->removeAccount({"an", "bí mật"});
    wait(3);
    EXPECT_EQ(client.login->account(), (Account{"binh", "khác"}));
    EXPECT_EQ(sent.count(Cmd::beforeLogin), 0);
}

TEST_F(AutoLogin, RestsWhenThePlayerHasLeftByHandAndThenFollowsHim) {
    const std::function<void()> waysOut[] = {
        [&] { client.loginScreen->logout(); }, [&] { client.settingsActions->logoutToLogin(); },
        [&] {  // the server wants him to make another account
            receive(client, Cmd::openRegistration, [](ByteWriter& out) { out.writeByte(0); });
            client.startMenuScreen->switchToMe();
        },
        [&] { client.startMenuScreen->perform(startMenuAction::changeAccount, {}); }};
    for (const auto& leave : waysOut) {
        // Cleared before each way out, so that each has to set the flag by itself and cannot
        // profit from the one before.
        login.autoLoginTarget->leftByHand = false;
        leave();
        wait(3);
        EXPECT_EQ(sent.count(Cmd::beforeLogin), 0) << "he may be typing";
    }
    client.selectCharScreen->selectedRow = 0;
    // Entering with a character by hand aims the target anew: the account comes from the login in
    // use, binh, the character is 12, and the rest is over.
    client.selectCharScreen->perform(SelectCharScreen::enterAction, 12);
    EXPECT_EQ(login.autoLoginTarget->accountName, "binh");
    EXPECT_EQ(login.autoLoginTarget->characterId, 12);
    EXPECT_FALSE(login.autoLoginTarget->leftByHand);
}

TEST_F(AutoLogin, GoesOnForAGuestWhoStays) {
    client.login->guestLogin = true;
    client.loginScreen->logout();
    // A guest is asked before he is logged out. The right button keeps him in and must not count
    // as leaving, while the left one does.
    client.dialogs->currentDialog->right->perform();
    EXPECT_FALSE(login.autoLoginTarget->leftByHand);
    client.loginScreen->logout();
    client.dialogs->currentDialog->left->perform();
    EXPECT_TRUE(login.autoLoginTarget->leftByHand);
}

TEST_F(AutoLogin, SendsNoLoginToAServerThatThePlayerHasNotChosen) {
    client.login->trustServer("somewhere.else:1");
    client.settings->serverPort = 9;  // nor does it come with the client
    wait(3);
    EXPECT_EQ(sent.count(Cmd::beforeLogin), 0);
}

TEST_F(AutoLogin, WaitsAsLongAsTheServerHasOrdered) {
    // Counted in steps of the host. The server orders 5 seconds, so nothing may go out after 4 *
    // 50 = 200 steps, and the login must be out after 300.
    constexpr int second = 50;
    client.waiting->hideWorldForLoading();  // for the answer to a login
    client.waiting->startWatchdog();
    receive(client, Cmd::waitSeconds, [](ByteWriter& out) { out.writeShort(5); });
    host.step(4 * second);
    EXPECT_EQ(sent.count(Cmd::beforeLogin), 0);
    host.step(2 * second);
    EXPECT_EQ(sent.count(Cmd::beforeLogin), 1);

    client.login->startRetry(9);
    client.logout->resetToLoginScreen(*client.startMenuScreen);  // it hangs up behind the order
    // The reset has hung up. With the line marked as up again, silence in the next 8 seconds comes
    // from the retry time of 9 seconds and not from a lost connection.
    sent.connected = true;
    host.step(8 * second);
    EXPECT_EQ(sent.count(Cmd::beforeLogin), 1);
    host.step(7 * second);
    EXPECT_EQ(sent.count(Cmd::beforeLogin), 2);
}

TEST_F(AutoLogin, RepeatsARefusedLoginOnlyWhereThatCanHelp) {
    const struct {
        const char* why;
        int loginsInAMinute;
    } refusals[] = {{"Máy chủ Sài Gòn đã đầy", 3}, {"Tài khoản hoặc MẬT KHẨU không đúng.", 1}};
    host.machine.window->setSize(1, 1);  // nobody looks at the pictures
    for (const auto& refusal : refusals) {
        SCOPED_TRACE(refusal.why);
        login.autoLoginTarget->follow("an", 7);
        client.startMenuScreen->switchToMe();
        const int before = sent.count(Cmd::beforeLogin);
        // Runs 3000 steps, a minute. The count in answered marks the logins already refused, so
        // each new login gets exactly one refusal, and the steps without a new one are skipped.
        for (int answered = before, steps = 0; steps < 3000; ++steps) {
            host.step();
            if (sent.count(Cmd::beforeLogin) == answered) continue;
            answered = sent.count(Cmd::beforeLogin);
            receive(client, Cmd::serverMessage, [&](ByteWriter& out) { out.writeUTF(refusal.why); });
        }
        EXPECT_EQ(sent.count(Cmd::beforeLogin) - before, refusal.loginsInAMinute);
    }
    EXPECT_EQ(client.dialogs->currentDialog, client.messageDialog.get()) << "why can still be read";

    login.autoLoginTarget->follow("an", 7);
    login.send();
    login.rememberTypedLogin();
    // This welcome speaks of the password just as the refusal above does. It comes after the login
    // has been remembered as typed, and must therefore not stop the automation.
    receive(client, Cmd::serverMessage,
            [](ByteWriter& out) { out.writeUTF("Chào mừng! Đừng cho ai biết mật khẩu."); });
    EXPECT_FALSE(login.autoLoginTarget->leftByHand) << "he is in: that was no refusal";
}

TEST_F(AutoLogin, LeavesItsAccountToTheOtherGameThatPlaysIt) {
    host.app.instances->loadSecondInstance();
    host.step(20);
    ClientInstance& other = *host.app.instances->second;
    other.login->setAccount({"an", "bí mật"});
    // Gives the number of logins sent once the other game is back at its start menu. While it
    // shows the given screen with the same account, three due rounds must send none, since a login
    // there would compete with it.
    const auto loginsBehind = [&](Screen& screen) {
        sent.messages.clear();
        other.dialogs->currentScreen = &screen;
        wait(3);
        EXPECT_EQ(sent.count(Cmd::beforeLogin), 0);
        other.dialogs->currentScreen = other.startMenuScreen.get();
        wait(3);
        return sent.count(Cmd::beforeLogin);
    };
    EXPECT_EQ(loginsBehind(*other.selectCharScreen), 1) << "it got no further";
    client.startMenuScreen->switchToMe();
    EXPECT_EQ(loginsBehind(*other.world), 0) << "it has lost its line, and comes back itself";
}
