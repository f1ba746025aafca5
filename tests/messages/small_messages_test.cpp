/*
 * Feeds hand-written server messages into a headless client and checks the state or the reply that
 * each one leaves behind. A test passes `receive` a lambda that writes the payload field by field,
 * so the order of the writes is the wire layout under test. The client keeps its state between the
 * messages of one test, so later expectations often rest on earlier messages. What the client
 * sends back is read from the `SentRequests` that belongs to it.
 */
#include <gtest/gtest.h>

#include "base/mod_config.h"
#include "base/record_store.h"
#include "base/text_scrambler.h"
#include "gfx/game_font.h"
#include "gfx/stored_image_cache.h"
#include "gfx/text_table.h"
#include "panels/clan_message.h"
#include "platform/pixels.h"
#include "requests/auth_tag.h"
#include "requests/command_codes.h"
#include "screens/world/world_screen.h"
#include "session/server_list.h"
#include "tests/support/headless_client.h"
#include "tests/support/receive.h"
#include "tests/support/sent_requests.h"
#include "ui/dialogs.h"
#include "world/data/game_data.h"
#include "world/data/item.h"
#include "world/map/battle_zone_info.h"
#include "world/people/character.h"
#include "world/people/players.h"
#include "world/scene.h"

namespace {

// GoogleTest builds a new fixture for each test, so nothing carries over between tests. Fonts and
// texts are filled in the constructor, before a test body can send its first message.
class SmallMessages : public testing::Test {
protected:
    SmallMessages() {
        client.fonts->createFonts();
        client.texts->fillTexts();
    }

    // The order of these three members matters: `client` refers into `host`, and `sent` is looked
    // up through `client`, so each must be initialised after the one it needs.
    HeadlessApp host;
    ClientInstance& client = host.client();
    SentRequests& sent = SentRequests::of(client);
};

}  // namespace

TEST_F(SmallMessages, NamedPicturesAreKept) {
    Bytes png = platform::encodePng(platform::Pixels(8, 8));
    const auto receivePicture = [&](const std::string& name, int frames) {
        receive(client, Cmd::namedImage, [&](ByteWriter& out) {
            out.writeUTF(name);
            out.writeByte(frames);
            out.writeInt(static_cast<int>(png.size()));
            out.writeBytes(png);
        });
        // The first value tells whether the picture is held in memory, the second whether a record
        // was written under the prefixed name.
        return std::pair(client.storedImages->storedImages.containsKey(name),
                         client.records->loadRecord("1ImgByName_" + name).has_value());
    };
    EXPECT_EQ(receivePicture("banner_1", 2), std::pair(true, true));
    // A picture with zero frames is refused altogether, so neither place may know its name.
    EXPECT_EQ(receivePicture("banner_2", 0), std::pair(false, false));
    EXPECT_EQ(receivePicture("../banner", 1), std::pair(true, false)) << "shown, but not stored";
    client.app.modConfig->imageFlip = true;
    EXPECT_EQ(receivePicture("card_aura_1_1", 1), std::pair(true, true)) << "never flipped";
    // The flip changes `png` itself, which the lambda holds by reference, so both later messages
    // carry flipped bytes. They are accepted while `imageFlip` is on and refused once it is off.
    TextScrambler::imageByteFlip(png, true);
    EXPECT_EQ(receivePicture("banner_3", 1), std::pair(true, true));
    client.app.modConfig->imageFlip = false;
    EXPECT_EQ(receivePicture("banner_4", 1), std::pair(false, false));
}

TEST_F(SmallMessages, ClanMessagesOfferTheirAnswers) {
    client.dialogs->currentScreen = client.world.get();
    Character& player = *client.players->getMyCharacter();
    player.charId = 5;
    const auto receiveEntry = [&](int kind, int id, int sender,
                                  const std::function<void(ByteWriter&)>& rest) {
        // Cleared before each message so that the value read afterwards speaks for that message
        // alone.
        client.world->clanNotice = false;
        receive(client, Cmd::clanMessage, [&](ByteWriter& out) {
            out.writeByte(kind);
            out.writeInt(id);
            out.writeInt(sender);
            out.writeUTF("Mây");
            out.writeByte(1);
            out.writeInt(700);
            rest(out);
        });
        // A new entry is expected at the front of the list, so this is the one just received.
        return client.clanMessages->entryList.firstElement();
    };
    const auto beans = [](int given, int wanted, int done) {
        return [=](ByteWriter& out) {
            for (const int value : {given, wanted, done}) out.writeByte(value);
        };
    };
    EXPECT_EQ(receiveEntry(1, 1, 9, beans(1, 5, 0))->actions, std::vector<std::string>{"Cho"});
    EXPECT_FALSE(client.world->clanNotice);
    // Two things differ from the first entry: the sender is 5, the player's own id, and the last
    // byte is 1. The answer disappears and the notice is raised.
    EXPECT_TRUE(receiveEntry(1, 2, 5, beans(1, 5, 1))->actions.empty()) << "one's own request";
    EXPECT_TRUE(client.world->clanNotice);

    player.clanRole = 2;
    EXPECT_TRUE(receiveEntry(2, 3, 9, [](ByteWriter&) {})->actions.empty());
    player.clanRole = 0;
    // The same entry arrives again under id 3. With role 2 it offered nothing, with role 0 it
    // offers two answers.
    EXPECT_EQ(receiveEntry(2, 3, 9, [](ByteWriter&) {})->actions.size(), 2u);

    const std::string longText = "Chiều nay cả bang cùng nhau đi hái đậu trên đồi gió nhé";
    const auto chat =
        receiveEntry(0, 4, 9, [&](ByteWriter& out) { out.writeUTF(longText), out.writeByte(1); });
    EXPECT_GT(chat->lines.size(), 1u);
    // The wire carries seconds counted from 1,000,000,000, so the 700 written above becomes
    // 1,000,000,700.
    EXPECT_EQ(chat->time, 1'000'000'700);
    // Five messages came in, but id 3 was used twice, and a repeated id replaces its entry instead
    // of adding one.
    EXPECT_EQ(client.clanMessages->entryList.size(), 4);
}

TEST_F(SmallMessages, WornItemsGetNewOptions) {
    // Nine templates give the ids 0 to 8, so option 8 in the message is the last one that exists.
    client.gameData->itemOptionTemplates.entries.resize(9);
    std::vector<ItemPtr>& worn = client.players->getMyCharacter()->equipment;
    worn = {nullptr, std::make_shared<Item>()};
    worn[1]->options.resize(3);
    const auto receiveOptions = [&](int slot) {
        receive(client, Cmd::equippedItemOptions, [&](ByteWriter& out) {
            out.writeByte(slot);
            out.writeInt(1);
            // The pair 255, 254 is one unsigned 16-bit value: 255 * 256 + 254 = 65534. Read as
            // signed it would be -2.
            for (const int value : {1, 8, 255, 254, 7, 0}) out.writeByte(value);
        });
    };
    // Slot 0 is empty, 2 lies just past the end, and 200 lies far past it or is -56 as a signed
    // byte. Slot 1 alone holds an item, and its three old options must give way to the single new
    // one.
    for (const int slot : {0, 1, 2, 200}) receiveOptions(slot);
    ASSERT_EQ(worn[1]->options.size(), 1u);
    EXPECT_EQ(worn[1]->options[0].value, 65534);
}

TEST_F(SmallMessages, BattleZoneFollowsItsStart) {
    const auto receiveZone = [&](int sub, const std::function<void(ByteWriter&)>& rest) {
        receive(client, Cmd::battleZone,
                [&](ByteWriter& out) { out.writeByte(0), out.writeByte(sub), rest(out); });
    };
    const auto scores = [](ByteWriter& out) { out.writeInt(3), out.writeInt(4); };
    // Scores that arrive before the start must not create a zone. The same scores are sent again
    // after the start, when they count.
    receiveZone(1, scores);
    EXPECT_FALSE(client.scene->battleZone);
    receiveZone(0, [](ByteWriter& out) {
        out.writeShort(21);
        out.writeUTF("Tre");
        out.writeUTF("Gió");
        out.writeInt(0);
        out.writeShort(90);
        out.writeByte(3);
    });
    receiveZone(1, scores);
    receiveZone(5, [](ByteWriter& out) { out.writeShort(60); });
    const BattleZoneInfo& zone = *client.scene->battleZone;
    // The start sends a highest score of 0, which is raised to 1, and a duration of 90, which the
    // later message with sub-command 5 replaces by 60.
    EXPECT_EQ((std::vector{zone.mapId, zone.maxScore, zone.lifeCount, zone.leftScore, zone.rightScore,
                           zone.durationSeconds}),
              (std::vector{21, 1, 3, 3, 4, 60}));
}

TEST_F(SmallMessages, ChallengesAreAnswered) {
    const auto answersTo = [&](int length) {
        // Emptied first, so the count covers the answers to this one challenge.
        sent.messages.clear();
        receive(client, Cmd::beforeLogin, [&](ByteWriter& out) {
            out.writeByte(3);
            out.writeByte(length);
            out.writeBytes(Bytes(static_cast<std::size_t>(length), 7));
        });
        return sent.count(Cmd::beforeLogin);
    };
    EXPECT_EQ(answersTo(0), 0);
    EXPECT_EQ(answersTo(129), 0);
    // 128 bytes is the longest challenge that gets an answer. Its length does not fit a signed
    // byte, so it has to be read as unsigned.
    ASSERT_EQ(answersTo(128), 1);
    ByteReader reply = sent.lastPayload();
    EXPECT_EQ(reply.readByte(), 4);
    EXPECT_EQ(reply.readBytes(reply.readByte()), makeAuthTag(client, Bytes(128, 7)));
    // One byte for the kind, one for the length and 32 for the tag make 34, so the tag is 32 bytes
    // long.
    EXPECT_EQ(reply.position, 34);
}

TEST_F(SmallMessages, AServerListWithALockIsTheLast) {
    const auto receiveList = [&](const std::string& list, std::initializer_list<int> rest) {
        receive(client, Cmd::beforeLogin, [&](ByteWriter& out) {
            out.writeByte(2);
            out.writeUTF(list);
            for (const int value : rest) out.writeByte(value);
        });
        return client.serverList->listText;
    };
    const std::string lists[] = {"Sen:127.0.0.1:1:0,0,0", "Mai:127.0.0.2:2:0,0,0", "Tre:127.0.0.3:3:0,0,0"};
    // The trailing bytes may be missing, and the list is still taken.
    EXPECT_EQ(receiveList(lists[0], {}), lists[0]);
    EXPECT_EQ(client.records->loadInt("AdminLink"), -1);
    EXPECT_EQ(receiveList(lists[1], {0, 1}), lists[1]);
    EXPECT_EQ(client.records->loadString("VTlink2"), TextScrambler::scramble(lists[1]));
    // The second list ended in a 1, which locks it. The third is therefore ignored and the second
    // list is still the text returned.
    EXPECT_EQ(receiveList(lists[2], {0, 0}), lists[1]);
}
