/*
 * Feeds single messages to a headless client and checks both the state they leave behind and the
 * requests the client sends back. The tests write the bytes by hand, mostly through small local
 * functions that send one kind of message and return what is to be compared. Several of them send
 * the same message repeatedly, so the order of the calls within a test matters: each expectation
 * builds on the state left by the one before.
 */
#include "messages/message_controller2.h"

#include <gtest/gtest.h>

#include "base/record_store.h"
#include "gfx/game_display.h"
#include "gfx/image_source.h"
#include "requests/command_codes.h"
#include "requests/request_sender.h"
#include "tests/support/headless_client.h"
#include "tests/support/receive.h"
#include "tests/support/sent_requests.h"
#include "world/map/sky_events.h"
#include "world/people/boss_character.h"
#include "world/people/character.h"
#include "world/people/players.h"
#include "world/scene.h"

namespace {

class ControllerMessages : public testing::Test {
protected:
    // Must stay the first member, because the two references below are taken from it and members
    // are initialised in the order of their declaration.
    HeadlessApp host;
    ClientInstance& client = host.client();
    SentRequests& sent = SentRequests::of(client);
};

}  // namespace

// The server's number 5 and the client's record "5" have to stay apart. A leading 1 asks for a
// record and a leading 0 stores one. Before anything is stored the answer is 1 and the int -1;
// afterwards it is 1, the number 5, the length 2 and the bytes 7 and 8.
TEST_F(ControllerMessages, TheServersRecordsNeverMeetTheClientsOwn) {
    client.records->saveRecord("5", {1});  // a notice that was read
    const auto ask = [&](int number) {
        receive(client, Cmd::storedRecord, [&](ByteWriter& out) { out.writeByte(1), out.writeInt(number); });
        return sent.lastPayload().buffer;
    };
    EXPECT_EQ(ask(5), (Bytes{1, 0xFF, 0xFF, 0xFF, 0xFF}));
    receive(client, Cmd::storedRecord, [](ByteWriter& out) {
        out.writeByte(0), out.writeInt(5), out.writeShort(2), out.writeBytes({7, 8});
    });
    EXPECT_EQ(ask(5), (Bytes{1, 0, 0, 0, 5, 0, 2, 7, 8}));
    // The client's own record still holds what was saved at the start, so storing the server's
    // record has not written over it.
    EXPECT_EQ(client.records->loadRecord("5"), Bytes{1});
}

TEST_F(ControllerMessages, PicturesAreAnnouncedAsAWhole) {
    // Writes a single entry whatever the count says, so a count of 2 makes a message that ends too
    // early. The list from the call before must then stay, while a count of 0 empties it.
    const auto announce = [&](int count) {
        receive(client, Cmd::imageSource, [&](ByteWriter& out) {
            out.writeShort(count);
            out.writeUTF("leaf"), out.writeByte(3);
        });
        return client.imageSources->serverImageList.size();
    };
    EXPECT_EQ(announce(1), 1u);
    EXPECT_EQ(sent.lastPayload().buffer, (Bytes{0, 0}));
    EXPECT_EQ(announce(2), 1u) << "a cut list changes nothing";
    EXPECT_EQ(announce(0), 0u);
}

TEST_F(ControllerMessages, StatesAreKept) {
    receive(client, Cmd::worldState, [](ByteWriter& out) { out.writeByte(100); });
    EXPECT_TRUE(client.sky->eventBlast);
    // Set by hand so that the second message has something to reset: the blast stays on, but its
    // ticks go back to 0.
    client.sky->eventBlastTicks = 30;
    receive(client, Cmd::worldState, [](ByteWriter& out) { out.writeByte(101); });
    EXPECT_TRUE(client.sky->eventBlast);
    EXPECT_EQ(client.sky->eventBlastTicks, 0);
    EXPECT_TRUE(client.players->sequenceOn);

    // Pretends that the last ping left 40 ago. The answer must give a delay of 40 and send the
    // next ping, which sets the time anew. The exact comparisons need a clock that stands still
    // between the calls.
    client.requests->lastPingSent = client.now() - 40;
    receive(client, Cmd::ping);
    EXPECT_EQ(client.requests->pingDelay, 40);
    EXPECT_EQ(sent.count(Cmd::ping), 1);
    EXPECT_EQ(client.requests->lastPingSent, client.now());
}

TEST_F(ControllerMessages, TheBossLetsGoAlsoWhomItsArmHasNotReached) {
    const auto tell = [&](int sub, std::initializer_list<int> ids) {
        receive(client, Cmd::bossState, [&](ByteWriter& out) {
            out.writeByte(sub);
            for (const int id : ids) out.writeInt(id);
        });
    };
    // A grab names the boss first and then those it takes; a release names only those who are let
    // go.
    constexpr int release = 0, grab = 2;
    Character& player = *client.players->getMyCharacter();
    player.charId = 7;
    const auto boss = std::make_shared<BossCharacter>(client);
    boss->charId = 8;
    client.scene->characters.push_back(boss);
    tell(grab, {8, 7});
    EXPECT_TRUE(boss->grabbedChar);
    tell(release, {7});
    // The release arrives before the boss has been updated even once. A hundred updates give its
    // arm time to finish, and the player must not be swallowed after all.
    for (int i = 0; i < 100; ++i) client.guard("boss: ", [&] { boss->update(); });
    EXPECT_FALSE(player.swallowed() || boss->grabbedChar);

    // Now the other case, in which the player is already inside. Released in mid-air, he has to
    // fall and not stay standing.
    player.away.swallowed = true;  // high above the ground
    player.status = CharStatus::Stand;
    tell(release, {7});
    EXPECT_EQ(player.status, CharStatus::Fall);
}

TEST_F(ControllerMessages, ACharacterIsPlacedWhereTheServerSays) {
    Character& player = *client.players->getMyCharacter();
    player.charId = 7;
    receive(client, Cmd::placeCharacter, [](ByteWriter& out) {
        out.writeInt(7), out.writeShort(300), out.writeShort(120), out.writeByte(1);
    });
    // The position is compared only after an update, so the test leaves open whether the message
    // or the update moves him.
    player.update();
    EXPECT_EQ(std::pair(player.x, player.y), std::pair(300, 120));
}

TEST_F(ControllerMessages, EffectsAreHungOnCharactersUnlessGraphicsAreLow) {
    Character& player = *client.players->getMyCharacter();
    player.charId = 7;
    // Returns the number of effects on the player after the message. Action 0 adds an effect, 1
    // removes the one with that number and 2 removes them all. With low graphics nothing is added,
    // but removing still works, so effect 22 leaves the count at 1 and the last call brings it to
    // 0.
    const auto change = [&](int action, int effect) {
        receive(client, Cmd::characterEffect, [&](ByteWriter& out) {
            out.writeByte(action);
            out.writeInt(7);
            out.writeShort(effect);
            out.writeByte(1);
            out.writeByte(-1);
            out.writeShort(1);
            out.writeByte(1);
        });
        return player.charEffects.size();
    };
    EXPECT_EQ(change(0, 20), 1u);
    EXPECT_EQ(change(0, 20), 1u) << "it takes the place of the one before";
    EXPECT_EQ(change(0, 21), 2u);
    EXPECT_EQ(change(1, 20), 1u);
    client.display->lowGraphics = true;
    EXPECT_EQ(change(0, 22), 1u);
    EXPECT_EQ(change(2, 0), 0u);
}
