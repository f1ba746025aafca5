/*
 * Checks what clan, task, NPC menu and radar messages do to the player, the panel and the scene of
 * a headless client. The fixture writes the long clan records, and the tests write the shorter
 * payloads in place. Messages within a test build on each other: members have to be received
 * before one can leave, and radar cards before one can grow. Several payloads are cut short or
 * name something unknown, to show that the state then stays as it was.
 */
#include <gtest/gtest.h>

#include "automation/auto_features.h"
#include "gfx/game_font.h"
#include "gfx/text_table.h"
#include "panels/game_panel.h"
#include "practice/server/place_messages.h"
#include "requests/command_codes.h"
#include "screens/radar_card.h"
#include "screens/radar_screen.h"
#include "screens/world/world_screen.h"
#include "tests/support/headless_client.h"
#include "tests/support/receive.h"
#include "ui/command.h"
#include "ui/info_popup.h"
#include "ui/menu.h"
#include "world/data/clan.h"
#include "world/data/task_record.h"
#include "world/people/character.h"
#include "world/people/npc_character.h"
#include "world/people/npc_template.h"
#include "world/people/players.h"
#include "world/scene.h"

namespace {

using practice::writeBytes, practice::writeInts, practice::writeShorts;

// `client` and `player` are references into `host`, so `host` has to be declared first.
class SocialMessages : public testing::Test {
protected:
    SocialMessages() {
        client.fonts->createFonts();
        client.texts->fillTexts();
    }

    // Writes one member record. The full clan description and the single-member update share this
    // layout, so both use it. It is static so that lambdas without a capture can call it.
    static void putMember(ByteWriter& out, int id, int role, const std::string& name = "Mây") {
        out.writeInt(id);
        writeShorts(out, {0, -1, 0, 0});
        out.writeUTF(name);
        out.writeByte(role);
        out.writeUTF("1k");
        writeInts(out, {0, 0, 0, 0, 0});
    }
    // `members` is the number announced in the header, `described` the number of records that
    // follow. Passing 3 and 1 gives a message that ends before its announced members do.
    void receiveClan(int members, int described) {
        receive(client, Cmd::clanInfo, [=](ByteWriter& out) {
            out.writeInt(12);
            out.writeUTF("Làng Sen");
            out.writeUTF("Cùng nhau");
            out.writeByte(3);
            out.writeUTF("5");
            out.writeUTF("Mây");
            writeBytes(out, {members, 10, 2});
            out.writeInt(0);
            out.writeByte(1);
            for (int id = 0; id < described; ++id) putMember(out, id, 2);
            out.writeByte(0);
        });
    }

    HeadlessApp host;
    ClientInstance& client = host.client();
    Character& player = *client.players->getMyCharacter();
};

}  // namespace

TEST_F(SocialMessages, ClanMembersComeAndGo) {
    // Set before the clan arrives: the members get the ids 0, 1 and 2, so the player is one of
    // them.
    player.charId = 1;
    receiveClan(3, 1);
    EXPECT_FALSE(player.clan) << "a cut description changes nothing";
    receiveClan(3, 3);
    ASSERT_TRUE(player.clan);
    EXPECT_EQ(player.clan->clanName, "Làng Sen");

    client.panel->rowCount = 20;  // another list is open
    // With three members, 7 and -1 name nobody and are ignored. Index 0 removes one, which leaves
    // two.
    for (const int index : {7, -1, 0})
        receive(client, Cmd::clanMember, [=](ByteWriter& out) { writeBytes(out, {1, index}); });
    EXPECT_EQ(client.panel->ownMembers.size(), 2u);
    EXPECT_EQ(client.panel->rowCount, 20);
    // Member 1 is the player, so the update also has to reach his own role. Role 0 makes this
    // member the leader, and the clan takes over the new name "Tre".
    receive(client, Cmd::clanMember, [](ByteWriter& out) { out.writeByte(2), putMember(out, 1, 0, "Tre"); });
    EXPECT_EQ(player.clanRole, 0);
    EXPECT_EQ(player.clan->memberCount, 2) << "the panel's header names both";
    EXPECT_EQ(player.clan->clanLeader, "Tre");
    // A clan id of -1 means that the player has no clan, so both the clan and the member list are
    // dropped.
    receive(client, Cmd::clanInfo, [](ByteWriter& out) { out.writeInt(-1); });
    EXPECT_FALSE(player.clan);
    EXPECT_TRUE(client.panel->ownMembers.empty());
}

TEST_F(SocialMessages, ATaskMayLeaveItsCountsOut) {
    const auto receiveTask = [&](std::initializer_list<int> counts) {
        receive(client, Cmd::taskGet, [&](ByteWriter& out) {
            out.writeShort(7);
            out.writeByte(1);
            out.writeUTF("Việc");
            out.writeUTF("Làm đi");
            out.writeByte(2);
            for (const char* name : {"Một", ""}) {
                out.writeUTF(name);
                out.writeByte(4);
                out.writeShort(21);
                out.writeUTF("Gợi ý");
            }
            writeShorts(out, counts);
        });
        return player.task;
    };
    // Without any counts each of the two steps gets -1.
    EXPECT_EQ(receiveTask({})->stepCounts, (std::vector{-1, -1}));
    // The first number is the progress of the current step, the others are the goals of the steps
    // in order: 2, then 5 and 6.
    EXPECT_EQ(receiveTask({2, 5, 6})->stepCounts, (std::vector{5, 6}));
    EXPECT_EQ(player.task->count, 2);
    // The second step has an empty name, so its hint is dropped although the message carries one.
    // Its map id is still kept.
    EXPECT_EQ(player.task->stepHints, (std::vector<std::string>{"Gợi ý", ""}));
    EXPECT_EQ(client.scene->taskMapIds, (std::vector{21, 21}));
    receive(client, Cmd::taskUpdate, [](ByteWriter& out) { out.writeShort(3); });
    EXPECT_EQ(player.task->count, 3);
}

TEST_F(SocialMessages, OnlyTheStarMakerInFocusEndsTheStarWork) {
    client.autoFeatures->crystalliseStars = 6;
    const auto talk = [&](int npcId) {
        // 9 is a marker that differs from the 6 stars set above, so a returned 6 proves that the
        // message has lowered the target to them.
        client.autoFeatures->crystalliseTargetStars = 9;
        client.menu->showing = false;
        receive(client, Cmd::npcMenuDialog, [&](ByteWriter& out) {
            out.writeShort(npcId);
            out.writeUTF("Vật phẩm đã đạt số sao pha lê tối đa");
            out.writeByte(1);
            out.writeUTF("Nâng cấp 1 lần");
        });
        EXPECT_TRUE(client.menu->showing);
        return client.autoFeatures->crystalliseTargetStars;
    };
    EXPECT_EQ(talk(21), 9) << "not on the map";
    const auto npc = std::make_shared<NpcCharacter>(client, 0, 0, 100, 100, 21, 0);
    npc->npcTemplate = std::make_shared<NpcTemplate>();
    npc->npcTemplate->id = 21;
    client.scene->npcs.push_back(npc);
    player.focusNpc = npc;
    EXPECT_EQ(talk(21), 6);
    // NPC 21 is still in focus, so the same words from NPC 20 leave the target alone.
    EXPECT_EQ(talk(20), 9);
}

TEST_F(SocialMessages, CardsOfTheRadarGrow) {
    receive(client, Cmd::radar, [](ByteWriter& out) {
        out.writeByte(0);
        out.writeShort(2);
        for (const int id : {5, 6}) {
            writeShorts(out, {id, 40});
            writeBytes(out, {1, 2, 9, 1});
            writeShorts(out, {0, 0, 0, -1});
            out.writeUTF("Thẻ");
            out.writeUTF("Mô tả");
            // The first byte is the level: card 5 starts at 1 and card 6 at 0, so one card counts
            // as collected.
            writeBytes(out, {id == 5, 0, 1, 6, 0, 10, 2});
        }
    });
    ASSERT_EQ(client.radarScreen->entries.size(), 2u);
    EXPECT_EQ(client.radarScreen->collectedCount, 1);
    for (const int id : {6, 7})
        receive(client, Cmd::radar,
                [=](ByteWriter& out) { out.writeByte(2), out.writeShort(id), out.writeByte(3); });
    // Card 6 rises from level 0 to 3 and now counts too. Card 7 is not in the list, so its message
    // changes nothing.
    EXPECT_EQ(client.radarScreen->collectedCount, 2);
    const RadarCard& card = *client.radarScreen->entries[1];
    EXPECT_EQ((std::array{card.level, card.progress, card.maxProgress, card.options[0].optionLevel}),
              (std::array{3, 2, 9, 2}));
}
