/*
 * Plays clan messages to a headless client and follows them into the player's clan, the message
 * list and the clan tab of the panel. The fixture writes members, bean requests and whole clan
 * descriptions, and the tests send these again with small changes. Much of it is about what must
 * survive such an update: the open view, the order of the messages, the scroll position, and a
 * chosen row that has to follow its entry when the list moves.
 */
#include "panels/clan_emblem_panel.h"
#include "panels/clan_message.h"
#include "panels/game_panel.h"
#include "practice/server/place_messages.h"
#include "requests/command_codes.h"
#include "screens/world/world_screen.h"
#include "tests/messages/message_fixture.h"
#include "ui/dialogs.h"
#include "world/data/clan.h"

using practice::writeBytes, practice::writeInts, practice::writeShorts;

namespace {

class Clans : public MessageTest {
protected:
    // Writes one member in wire order. The same layout serves the clan description and the single
    // member update, so a change here affects both.
    static void putMember(ByteWriter& out, int id, int role, const std::string& name = "Mây") {
        out.writeInt(id);
        writeShorts(out, {0, -1, 0, 0});
        out.writeUTF(name);
        out.writeByte(role);
        out.writeUTF("1k");
        writeInts(out, {0, 0, 0, 0, 0});
    }
    // Each request wants 5 beans, as putRequest writes it, so a given of 5 means that it is
    // fulfilled.
    struct BeanRequest {
        int id, given = 0;
    };
    static void putRequest(ByteWriter& out, const BeanRequest& request) {
        out.writeByte(static_cast<int>(ClanMessageKind::beanRequest));
        writeInts(out, {request.id, 9});
        out.writeUTF("Mây");
        out.writeByte(1);
        out.writeInt(700);
        writeBytes(out, {request.given, 5, 0});
    }
    // The message announces as many members as the first number says but describes only the
    // second, with ids from 0 upwards. When the two differ, the message is cut short: the reader
    // runs into the bytes that follow, and then out of them.
    void receiveClan(int members, int described, const std::vector<BeanRequest>& requests = {}) {
        receive(client, Cmd::clanInfo, [&](ByteWriter& out) {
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
            out.writeByte(static_cast<int>(requests.size()));
            for (const BeanRequest& request : requests) putRequest(out, request);
        });
    }
};

}  // namespace

TEST_F(Clans, ClanMembersComeAndGo) {
    // The player is the member with id 1, so the update further down is about himself.
    player.charId = 1;
    receiveClan(3, 1);
    EXPECT_FALSE(player.clan) << "a cut description changes nothing";
    receiveClan(3, 3);
    ASSERT_TRUE(player.clan);
    EXPECT_EQ(player.clan->clanName, "Làng Sen");

    client.panel->clanTab.clanView = ClanView::messages;
    receive(client, Cmd::clanSearch, [](ByteWriter& out) { out.writeByte(0); });
    EXPECT_EQ(client.panel->clanTab.clanView, ClanView::messages)
        << "he looked for it before he was taken in";

    client.panel->rowCount = 20;  // another list is open
    // Code 1 removes the member at an index. With three members, 7 and -1 point at nobody and are
    // ignored, and 0 takes one away, which leaves two.
    for (const int index : {7, -1, 0})
        receive(client, Cmd::clanMember, [=](ByteWriter& out) { writeBytes(out, {1, index}); });
    EXPECT_EQ(client.panel->clanTab.ownMembers.size(), 2u);
    EXPECT_EQ(client.panel->rowCount, 20);
    // Code 2 replaces a member's data. Id 1 is the player, so his own role changes with it, and as
    // role 0 leads, the clan's leader becomes "Tre".
    receive(client, Cmd::clanMember, [](ByteWriter& out) { out.writeByte(2), putMember(out, 1, 0, "Tre"); });
    EXPECT_EQ(player.clanRole, 0);
    EXPECT_EQ(player.clan->memberCount, 2) << "the panel's header names both";
    EXPECT_EQ(player.clan->clanLeader, "Tre");
    // A clan id of -1 means that the player has no clan; nothing follows it in the message.
    receive(client, Cmd::clanInfo, [](ByteWriter& out) { out.writeInt(-1); });
    EXPECT_FALSE(player.clan);
    EXPECT_TRUE(client.panel->clanTab.ownMembers.empty());
}

TEST_F(Clans, ClanMessagesOfferTheirAnswers) {
    client.dialogs->currentScreen = client.world.get();
    player.charId = 5;
    const auto receiveEntry = [&](int kind, int id, int sender,
                                  const std::function<void(ByteWriter&)>& rest) {
        // Reset before each message, so that the flag afterwards tells about this message only.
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
        // The newest message is put first, so this is the entry that has just been received.
        return client.clanMessages->entryList.firstElement();
    };
    const auto beans = [](int given, int wanted, int done) {
        return [=](ByteWriter& out) {
            for (const int value : {given, wanted, done}) out.writeByte(value);
        };
    };
    // 200 does not fit a signed byte and would be read as -56. The 100 beans given would then seem
    // to be more than enough, so the answer is only offered if the amounts are read as unsigned.
    EXPECT_EQ(receiveEntry(1, 1, 9, beans(100, 200, 0))->actions, std::vector<std::string>{"Cho"});
    EXPECT_FALSE(client.world->clanNotice);
    EXPECT_TRUE(receiveEntry(1, 2, 5, beans(1, 5, 1))->actions.empty()) << "one's own request";
    EXPECT_TRUE(client.world->clanNotice);

    player.clanRole = 2;
    EXPECT_TRUE(receiveEntry(2, 3, 9, [](ByteWriter&) {})->actions.empty());
    player.clanRole = 0;
    // The same id 3 as above: the entry is replaced and not added a second time, and now that the
    // player leads it offers two answers.
    const auto request = receiveEntry(2, 3, 9, [](ByteWriter&) {});
    EXPECT_EQ(request->actions.size(), 2u);
    // The update below looks for the member by his id, so the player has to be in the list for his
    // role to change.
    client.panel->clanTab.ownMembers = {std::make_shared<ClanMember>()};
    client.panel->clanTab.ownMembers[0]->memberId = player.charId;
    for (const int role : {1, 0}) {
        receive(client, Cmd::clanMember,
                [&](ByteWriter& out) { out.writeByte(2), putMember(out, player.charId, role); });
        // The entry is the one received before. Its answers must be worked out anew when the role
        // changes, without the message being sent again.
        EXPECT_EQ(request->actions.size(), role == 0 ? 2u : 0u) << "who leads now answers";
    }

    const std::string longText = "Chiều nay cả bang cùng nhau đi hái đậu trên đồi gió nhé";
    const auto chat =
        receiveEntry(0, 4, 9, [&](ByteWriter& out) { out.writeUTF(longText), out.writeByte(1); });
    EXPECT_GT(chat->lines.size(), 1u);
    // The message carries 700, and 1,000,000,000 is added to it.
    EXPECT_EQ(chat->time, 1'000'000'700);
    // Five messages came, but two of them had the id 3, so four entries are left.
    EXPECT_EQ(client.clanMessages->entryList.size(), 4);
}

TEST_F(Clans, TheNewestMessageStandsOnTopAlsoWhenTheClanComesAgain) {
    const auto order = [this] {
        std::vector<int> ids;
        for (const PanelListEntryPtr& entry : client.clanMessages->entryList) ids.push_back(entry->id);
        return ids;
    };
    // Traced from 3, 2, 1: request 4 goes on top, 3 has its 5 beans and leaves, 5 goes on top, and
    // 2 has got one bean and is updated where it stands. That gives 5, 4, 2, 1.
    receiveClan(1, 1, {{3}, {2}, {1}});
    for (const BeanRequest& request : {BeanRequest{4}, BeanRequest{3, 5}, BeanRequest{5}, BeanRequest{2, 1}})
        receive(client, Cmd::clanMessage, [&](ByteWriter& out) { putRequest(out, request); });
    EXPECT_EQ(order(), (std::vector{5, 4, 2, 1})) << "the third has got its beans";
    // The description still lists the fulfilled request 3, which must not come back, and it must
    // not turn the order round or double the entries already there.
    receiveClan(2, 2, {{5}, {4}, {3, 5}, {2, 1}, {1}});
    EXPECT_EQ(order(), (std::vector{5, 4, 2, 1})) << "somebody has joined";
    receiveClan(3, 3, {{5}, {4}, {3, 5}, {2, 1}, {1, 5}});
    EXPECT_EQ(order(), (std::vector{5, 4, 2})) << "the oldest has got its beans, too";
}

TEST_F(Clans, TheChosenRowGoesAlongWithItsMessageOrMember) {
    GamePanel& panel = *client.panel;
    receiveClan(4, 4);
    panel.mainTabTitles().assign(5, TabTitle{});
    // The clan tab has the index 3, and openMainPanel goes to the remembered tab.
    panel.rememberedTab[0] = 3;
    panel.openMainPanel();
    panel.isShown = true;
    const auto say = [&](int id) {
        receive(client, Cmd::clanMessage, [=](ByteWriter& out) {
            out.writeByte(0);
            writeInts(out, {id, 9});
            out.writeUTF("Mây");
            out.writeByte(1);
            out.writeInt(700);
            out.writeUTF("Chào");
            out.writeByte(0);
        });
    };
    say(1);
    // Two rows stand above the entries, so row 2 is the first message, here the only one.
    panel.selectedRow = 2;
    panel.clanTabPointer();
    // Each new message goes on top and pushes the chosen one down by a row. The selection has to
    // move with it, or it would point at another message.
    for (int id = 2; id < 20; ++id) say(id);
    ASSERT_TRUE(panel.selectedMessageRecord());
    EXPECT_EQ(panel.selectedMessageRecord()->id, 1);
    // The list is limited: after 19 messages the first was still there, but by the 29th it has
    // been pushed out, and the selection must go with it.
    for (int id = 20; id < 30; ++id) say(id);
    EXPECT_EQ(panel.selectedRow, -1) << "it has left the list";
    EXPECT_FALSE(panel.rowActionsShown) << "the tabs work";
    // Row 0 lies above the messages and does not move. The messages below it do, so the scroll
    // position grows by the height of one row.
    panel.selectedRow = 0;
    panel.scrollY = 100;
    say(30);
    EXPECT_EQ(panel.selectedRow, 0) << "the buttons stay where they are";
    EXPECT_EQ(panel.scrollY, 100 + panel.rowH) << "and so does what is being read";

    panel.clanTab.clanView = ClanView::members;
    panel.refreshClanTab();
    panel.openClanIconChooser();
    // The same clan comes with one more member. This must refresh the data without leaving the
    // members view or closing the icon chooser.
    receiveClan(5, 5);
    EXPECT_TRUE(panel.membersView()) << "though somebody has joined";
    EXPECT_TRUE(panel.clanIconChooser && panel.clanIconChooser->isOpen);
    receiveClan(4, 4);
    // Row 4 is the member at index 2, with id 2. When index 0 leaves he moves up to row 3, now at
    // index 1. The second message removes index 1, which is he himself, so nothing is chosen any
    // more.
    panel.selectedRow = 4;
    for (const int leaving : {0, 1}) {
        const int chosen = panel.selectedMemberRecord()->memberId;
        receive(client, Cmd::clanMember, [=](ByteWriter& out) { writeBytes(out, {1, leaving}); });
        EXPECT_EQ(panel.selectedRow, leaving == 0 ? 3 : -1) << "member " << chosen;
    }
}

TEST_F(Clans, TheTappedClanIsFoundInANewerList) {
    GamePanel& panel = *client.panel;
    panel.mainTabTitles().assign(5, TabTitle{});
    panel.rememberedTab[0] = 3;
    panel.openMainPanel();
    panel.isShown = true;
    const auto find = [&](const std::vector<int>& ids) {
        receive(client, Cmd::clanSearch, [&](ByteWriter& out) {
            out.writeByte(static_cast<int>(ids.size()));
            for (const int id : ids) {
                out.writeInt(id);
                for (int i = 0; i < 2; ++i) out.writeUTF("Sen");
                out.writeByte(3);
                for (int i = 0; i < 2; ++i) out.writeUTF("5");
                writeBytes(out, {1, 10});
                out.writeInt(0);
            }
        });
    };
    find({7, 8});
    // Row 2 is the first clan found, with id 7. In the next list it comes second, so the choice
    // has to follow the id and not the row. The last list does not have it, which clears the
    // choice.
    panel.selectedRow = 2;
    find({9, 7});
    ASSERT_TRUE(panel.selectedClanRecord());
    EXPECT_EQ(panel.selectedClanRecord()->clanId, 7);
    find({9});
    EXPECT_EQ(panel.selectedRow, -1);
}
