/*
 * Checks when the client hands the player's login to a server. The fixture swaps the main
 * connection for a SentRequests, and start() sets the packaged list, the known addresses, the
 * account and the chosen server. After that a test lets a server message come in or presses play,
 * and counts the beforeLogin commands that follow. The last two tests look at records instead:
 * which guest name belongs to which server, and which account goes with which password, as seen by
 * fresh client instances on the same app.
 */
#include <gtest/gtest.h>

#include "base/mod_config.h"
#include "base/record_store.h"
#include "base/sealed_records.h"
#include "base/text_scrambler.h"
#include "platform/folder.h"
#include "requests/command_codes.h"
#include "screens/front/start_menu_screen.h"
#include "session/login.h"
#include "session/server_list.h"
#include "tests/support/headless_client.h"
#include "tests/support/receive.h"
#include "tests/support/sent_requests.h"
#include "ui/command.h"
#include "ui/dialog.h"

namespace {

constexpr const char* packaged = "Sen:sen.example:1:0,Mai:mai.example:2:0,0,0";

struct LoginTrust : testing::Test {
    void start(const char* list, int chosen, const char* trusted) {
        host.app.modConfig->defaultServerList = TextScrambler::scramble(packaged);
        // An empty `trusted` writes no record at all, which gives the state of a player who has
        // not logged in anywhere yet.
        if (*trusted) client.records->saveString("loginServer", trusted);
        client.login->setAccount({"binhan", "MotHai3"});
        client.serverList->parseServerList(list);
        client.serverList->useServer(chosen);
        client.startMenuScreen->switchToMe();
        sent.messages.clear();
    }
    // Old messages are cleared first, so the result counts only the logins that `act` itself
    // causes. It is 0 when the client asks the player instead of sending.
    int loginsAfter(const std::function<void()>& act) {
        sent.messages.clear();
        act();
        return sent.count(Cmd::beforeLogin);
    }
    void play() { client.startMenuScreen->perform(startMenuAction::play, {}); }

    // The order of these three matters, as members are built from top to bottom: the app must
    // exist before it can start a client, and the client before its main connection can be
    // replaced. The client owns what `sent` refers to.
    HeadlessApp host;
    ClientInstance& client = host.start();
    SentRequests& sent = SentRequests::of(client);
};

}  // namespace

TEST(LoginTrustCases, OnlyAnAddressThatThePlayerKnowsByItsNameGetsHisLoginUnasked) {
    const struct {
        const char* what;
        const char* list;
        int chosen;
        const char* trusted;
        // `isSent` tells whether a press on play is enough, `isSentUnasked` whether the server's
        // loginFlag alone brings the login. Mai in the packaged list gives true and false when
        // only sen.example:1 is on record: the flag sends nothing, the press sends one login.
        bool isSent, isSentUnasked;
    } cases[] = {
        {"the first login", packaged, 0, "", true, true},
        {"his server", packaged, 0, "sen.example:1", true, true},
        {"he only looks at another one", packaged, 1, "sen.example:1", true, false},
        {"a stranger's address", "Sen:x.example:9:0,0,0", 0, "sen.example:1", false, false},
        {"another server in its place", "Sen:mai.example:2:0,0,0", 0, "sen.example:1", false, false},
        {"a server with a new name", "Sen 1:sen.example:1:0,0,0", 0, "", true, true},
        {"one of several that he agreed to", "Sen:x.example:9:0,0,0", 0, "y.example:8,x.example:9", true,
         false},
    };
    for (const auto& one : cases) {
        // Deriving from the fixture inside the loop gives each case its own app, records and
        // connection; with TEST_F all cases would share one. TestBody is pure virtual in gtest and
        // has to be defined, though nobody runs it here.
        struct Client : LoginTrust {
            void TestBody() override {}
        } at;
        at.start(one.list, one.chosen, one.trusted);
        // The flag comes before the press on play, so this count covers a login for which the
        // player has done nothing.
        const int unasked = at.loginsAfter(
            [&] { receive(at.client, Cmd::loginFlag, [](ByteWriter& out) { out.writeByte(1); }); });
        EXPECT_EQ(unasked == 1, one.isSentUnasked) << one.what;
        EXPECT_EQ(at.loginsAfter([&] { at.play(); }) == 1, one.isSent) << one.what;
    }
}

TEST_F(LoginTrust, ANewAddressGetsTheLoginThatThePlayerAgreedToAndIsKnownFromThenOn) {
    start("Sen:x.example:9:0,Mai:mai.example:2:0,0,0", 0, "sen.example:1");
    play();
    // The dialog's command is kept in a variable because it is performed twice below, each time
    // with a different server chosen.
    const CommandPtr yes = client.messageDialog->left;
    ASSERT_TRUE(yes);
    client.serverList->useServer(1);
    // The consent was given for x.example:9. While Mai is chosen the same command must send
    // nothing, and it works again once server 0 is back.
    EXPECT_EQ(loginsAfter([&] { yes->perform(); }), 0) << "another server is meant now";
    client.serverList->useServer(0);
    EXPECT_EQ(loginsAfter([&] { yes->perform(); }), 1);
    client.serverList->useServer(1);
    EXPECT_EQ(loginsAfter([&] { play(); }), 1);
    client.serverList->useServer(0);
    // The login to Mai in between must not push x.example:9 out of the known addresses, or the
    // player would be asked again here.
    EXPECT_EQ(loginsAfter([&] { play(); }), 1) << "he isn't asked at each change";
}

TEST_F(LoginTrust, WhoIsSentToAnotherWorldIsLetInWhereHeHasBeenBefore) {
    start("Sen:sen.example:1:0,Mai:mai.example:2:0,Moi:c:3:0,0,0", 0, "sen.example:1,mai.example:2");
    const auto loginsWhenSent = [&](int from, int to) {
        client.serverList->useServer(from);
        // The byte in chooseServer is an index into the list. The 120 steps, 2.4 seconds of game
        // time, give the client room to change servers and log in before the count is taken.
        return loginsAfter([&] {
            receive(client, Cmd::chooseServer, [&](ByteWriter& out) { out.writeByte(to); });
            host.step(120);
        });
    };
    EXPECT_EQ(loginsWhenSent(0, 2), 0) << "a world that is new to him";
    // Mai is known to him, yet nothing is sent: the order comes from Moi at c:3, whose address is
    // not in the loginServer record.
    EXPECT_EQ(loginsWhenSent(2, 1), 0) << "a server at which he only looks doesn't send him anywhere";
    EXPECT_EQ(loginsWhenSent(0, 1), 1);
}

TEST_F(LoginTrust, AGuestIsKnownByTheServersAddress) {
    // The 1 at the end of the record's name is the server's index, so this guest belongs to Mai in
    // the packaged list.
    client.records->saveString("userAo1", "khach7");  // as an older client has written it
    client.serverList->parseServerList(packaged);
    client.serverList->useServer(1);
    EXPECT_EQ(client.login->guest(), "khach7");
    ClientInstance next(host.app, InstanceRole::primary);
    next.serverList->parseServerList("Moi:c:3:0,Sen:sen.example:1:0,Mai:mai.example:2:0,0,0");
    next.serverList->useServer(1);
    // Index 1 is Sen in this list. A lookup by index alone would give Mai's guest to Sen.
    EXPECT_EQ(next.login->guest(), "");
    next.serverList->useServer(2);
    EXPECT_EQ(next.login->guest(), "khach7");
    // From here the chosen server is remembered, so Mai is found again by name at new.example. In
    // the list after that neither her name nor her address is left, and the guest must not pass to
    // Súng at the same index.
    next.serverList->rememberServer();
    next.serverList->parseServerList("Moi:c:3:0,Mai:new.example:2:0,Sen:sen.example:1:0,0,0");
    EXPECT_EQ(next.login->guest(), "khach7") << "the server has moved";
    next.serverList->parseServerList("Moi:c:3:0,Súng:d:4:0,Sen:sen.example:1:0,0,0");
    EXPECT_EQ(next.login->guest(), "") << "the server has gone, and another one has its place";

    // An address such as mai.example:2 contains a colon, which Windows doesn't allow in a file
    // name, so it must not go into a record's name unchanged.
    for (const platform::FolderEntry& record : host.machine.data->list())
        EXPECT_EQ(record.name.find(':'), std::string::npos) << record.name << " is no name on each disk";
}

TEST_F(LoginTrust, NoAccountStandsBesideAnotherOnesPassword) {
    // Each call builds a new ClientInstance, so the account comes from the records and not from
    // what `client` has in memory.
    const auto known = [&] { return ClientInstance(host.app, InstanceRole::primary).login->account(); };
    client.login->setAccount({"binhan", "MotHai3"});
    client.records->saveString("acc", "an");  // a killed program had written only the password
    EXPECT_EQ(known(), (Account{"binhan", "MotHai3"}));
    // With `acc` changed alone, the old pair was still valid. Now both single records have new
    // values, and they count together as a pair.
    saveSealedString(client, "pass", "cu");  // as an older client has written it
    EXPECT_EQ(known(), (Account{"an", "cu"}));
}
