/*
 * Sends account and server messages to a headless client and checks its login state, its records
 * and the messages it sends back. Replies are read field by field from the last payload, so the
 * order of the reads is the order on the wire. The tests cover guest accounts, the repeated login,
 * waiting times, server switches, challenges and server lists.
 */
#include "base/record_store.h"
#include "base/text_scrambler.h"
#include "base/text_util.h"
#include "requests/auth_tag.h"
#include "requests/command_codes.h"
#include "screens/front/login_form_screen.h"
#include "screens/front/select_char_screen.h"
#include "session/login.h"
#include "session/server_link.h"
#include "session/server_list.h"
#include "session/session_settings.h"
#include "session/waiting.h"
#include "tests/messages/message_fixture.h"
#include "ui/dialogs.h"

using Accounts = MessageTest;

TEST_F(Accounts, AGuestIsRememberedAndLoggedIn) {
    client.serverList->selectedIndex = 3;
    receive(client, Cmd::guestAccount, [](ByteWriter& out) { out.writeUTF("khach7"); });
    EXPECT_TRUE(client.login->guestLogin);
    // The guest's name is stored per server address. The colon before the port becomes an
    // underscore in the record's name, so the key here must be built the same way.
    EXPECT_EQ(client.records->loadString("userAo@" + replace(client.settings->address(), ":", "_")),
              "khach7");
    ByteReader login = sent.lastPayload();
    EXPECT_EQ(login.readByte(), 0);
    EXPECT_EQ(login.readUTF(), "khach7");
    EXPECT_EQ(login.readUTF(), "");
    // This text is not compared, but it must be read so that the next read lands on the byte
    // behind it.
    login.readUTF();
    EXPECT_EQ(login.readByte(), 1);
}

TEST_F(Accounts, TheStoredLoginIsRepeatedWhenTheServerAsks) {
    client.login->setAccount({"binh", "Mot Hai"});
    // The host is changed after the account is set, so the stored login now meets an address it
    // was not sent to before. Neither flag nor a guest account may make the client send anything
    // until trustServer is called for that address.
    client.settings->serverHost = "somewhere.else";
    for (const int flag : {0, 1})
        receive(client, Cmd::loginFlag, [&](ByteWriter& out) { out.writeByte(flag); });
    receive(client, Cmd::guestAccount, [](ByteWriter& out) { out.writeUTF("khach7"); });
    EXPECT_TRUE(sent.messages.empty()) << "the player has not sent his login there";
    client.login->trustServer(client.login->serverAddress());
    receive(client, Cmd::loginFlag, [](ByteWriter& out) { out.writeByte(0); });
    EXPECT_TRUE(sent.messages.empty());
    receive(client, Cmd::loginFlag, [](ByteWriter& out) { out.writeByte(1); });
    ByteReader login = sent.lastPayload();
    login.readByte();
    EXPECT_EQ(login.readUTF(), "binh");
    EXPECT_EQ(login.readUTF(), "Mot Hai");
}

TEST_F(Accounts, OnlyWhoLogsInIsMadeToWait) {
    // The false case has to come first: the true case sets retrySeconds to 5, and the 0 expected
    // here would no longer hold after it.
    for (const bool isLoggingIn : {false, true}) {
        client.dialogs->currentScreen = client.selectCharScreen.get();
        client.players->mapLoading = isLoggingIn;
        receive(client, Cmd::waitSeconds, [](ByteWriter& out) { out.writeShort(5); });
        EXPECT_EQ(client.login->retrySeconds, isLoggingIn ? 5 : 0);
        EXPECT_EQ(client.dialogs->currentScreen == client.loginScreen.get(), isLoggingIn);
        EXPECT_EQ(client.waiting->isWaiting(), isLoggingIn);
    }
}

TEST_F(Accounts, AnUnknownServerIsNotChosen) {
    // Two servers give the indices 0 and 1, so 2 is the first one past the end. Neither it nor -1
    // may start a switch or move the selection.
    client.serverList->parseServerEntries("Một:127.0.0.1:1:0,Hai:127.0.0.1:2:0,0,0");
    for (const int server : {2, -1}) {
        receive(client, Cmd::chooseServer, [&](ByteWriter& out) { out.writeByte(server); });
        EXPECT_FALSE(client.serverLink->switchPending()) << server;
    }
    EXPECT_EQ(client.serverList->selectedIndex, 0);

    const auto isFollowed = [&] {
        // A frame count left at 70 stands for an unfinished switch. A switch that is followed must
        // set it back to 0; one that is refused leaves the 70, which is how the two are told
        // apart.
        client.serverLink->switchFrames = 70;  // the switch before was cut short
        receive(client, Cmd::chooseServer, [](ByteWriter& out) { out.writeByte(1); });
        return client.serverLink->switchFrames == 0;  // else it would never connect to the new server
    };
    // Three switches in a row are followed and the fourth is refused, until pass(31000) has let
    // the time go by.
    for (int i = 0; i < 3; ++i) EXPECT_TRUE(isFollowed());
    EXPECT_FALSE(isFollowed()) << "they send him round and round";
    host.pass(31000);
    EXPECT_TRUE(isFollowed()) << "after a rest it is for a new reason";
}

TEST_F(Accounts, ChallengesAreAnswered) {
    // Earlier messages are cleared on each call, so the count belongs to this one challenge.
    const auto answersTo = [&](int length) {
        sent.messages.clear();
        receive(client, Cmd::beforeLogin, [&](ByteWriter& out) {
            out.writeByte(3);
            out.writeByte(length);
            out.writeBytes(Bytes(static_cast<std::size_t>(length), 7));
        });
        return sent.count(Cmd::beforeLogin);
    };
    // The lengths stand at the borders: 0 and 129 get no answer, 128 gets one. As a signed byte
    // 128 would be -128, so the client has to read the length as unsigned.
    EXPECT_EQ(answersTo(0), 0);
    EXPECT_EQ(answersTo(129), 0);
    ASSERT_EQ(answersTo(128), 1);
    ByteReader reply = sent.lastPayload();
    EXPECT_EQ(reply.readByte(), 4);
    EXPECT_EQ(reply.readBytes(reply.readByte()), makeAuthTag(client, Bytes(128, 7)));
    // 34 is one byte for the kind, one for the length and 32 for the tag.
    EXPECT_EQ(reply.position, 34);
}

TEST_F(Accounts, AServerListWithALockIsTheLast) {
    const auto receiveList = [&](const std::string& list, std::initializer_list<int> rest) {
        receive(client, Cmd::beforeLogin, [&](ByteWriter& out) {
            out.writeByte(2);
            out.writeUTF(list);
            for (const int value : rest) out.writeByte(value);
        });
        return client.serverList->listText;
    };
    const std::string lists[] = {"Sen:127.0.0.1:1:0,0,0", "Mai:127.0.0.2:2:0,0,0", "Tre:127.0.0.3:3:0,0,0"};
    // The first list ends right after its text, and must be taken although no further bytes
    // follow.
    EXPECT_EQ(receiveList(lists[0], {}), lists[0]);
    EXPECT_EQ(client.records->loadInt("AdminLink"), -1);
    EXPECT_EQ(receiveList(lists[1], {0, 1}), lists[1]);
    EXPECT_EQ(client.records->loadString("VTlink2"), TextScrambler::scramble(lists[1]));
    // The second list came with 0 and 1 behind it and is final: the third is dropped, and the text
    // is still that of the second.
    EXPECT_EQ(receiveList(lists[2], {0, 0}), lists[1]);
}
