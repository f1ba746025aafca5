/*
 * Sends a client messages whose places, numbers and counts lie above 127 and checks that each list
 * takes them whole. The fixture fills the scene, the template lists and the bag with 250 things
 * apiece, so place 200 exists wherever a message points at it. Two of the tests run tables of
 * cases: a row holds the raw bytes to send and a function that looks at the client's state
 * afterwards. The remaining test goes the other way and checks that lists which grow message by
 * message stop at 1000.
 */
#include <algorithm>
#include <functional>

#include "messages/item_records.h"
#include "panels/achievement_entry.h"
#include "panels/game_panel.h"
#include "panels/help_entry.h"
#include "panels/panel_shared.h"
#include "requests/command_codes.h"
#include "screens/front/select_char_screen.h"
#include "screens/world/world_screen.h"
#include "tests/messages/message_fixture.h"
#include "ui/menu.h"
#include "world/data/clan.h"
#include "world/data/game_data.h"
#include "world/data/icon_records.h"
#include "world/data/item.h"
#include "world/data/item_templates.h"
#include "world/effects/effect_animation.h"
#include "world/effects/frame_image.h"
#include "world/map/map_tiles.h"
#include "world/monsters/monster.h"
#include "world/monsters/monster_template.h"
#include "world/people/npc_character.h"
#include "world/people/npc_template.h"
#include "world/scene.h"

namespace {

/// Servers may be ten years old: a bag has up to 255 places, a clan as many members, a map as many monsters.
class LongLists : public MessageTest {
protected:
    // 200 does not fit a signed byte, where it would be read as -56, so a reader that forgets the
    // sign fails here. 250 is larger than far, so index 200 exists, and it still fits one unsigned
    // byte.
    static constexpr int far = 200, things = 250;

    LongLists() {
        client.panel->setUp();
        ItemTemplate kind;
        kind.id = 9;
        client.itemTemplates->put(kind);
        client.monsterTemplates->templates.resize(things);
        // Only kind 200 gets frames; the other 249 templates keep what resize gave them.
        client.monsterTemplates->templates[far].frames = std::make_shared<FrameImage>(client);
        for (int id = 0; id < things; ++id) {
            const auto monster = std::make_shared<Monster>(client);
            // The id equals the index in the list, which is why farMonster() may look up by index
            // what the messages name by number.
            monster->monsterId = id;
            monster->state = MonsterState::Stand;
            monster->hp = monster->hpMax = 100;
            client.scene->monsters.push_back(monster);
        }
    }

    // Puts back the lists that the cases change. It needs template 9, which the constructor
    // registers, and it must fill the bag before the trade and the combination, because both take
    // their items from it.
    void fillPlaces() {
        std::vector<ItemPtr> items(things);
        for (ItemPtr& item : items) {
            item = std::make_shared<Item>();
            item->itemTemplate = client.itemTemplates->get(9);
        }
        fillBag(client, items);
        client.panel->trade.tradeOffer = {player.bag[far]};
        client.panel->combineList = {player.bag[1]};  // the player's choice, until the server makes another
        // All 250 entries share one member object, so a case can check the length of this list but
        // not tell its members apart.
        client.panel->clanTab.ownMembers.assign(things, std::make_shared<ClanMember>());
    }

    Monster& farMonster() { return *client.scene->monsters[far]; }
};

// Each of the 1100 rounds sends four messages, one for each list. The scene already holds 250
// monsters, so the companions reach the limit after 750 rounds, and the other three lists after
// 1000 if they begin empty.
TEST_F(LongLists, AMapHasRoomForAThousandOfAKind) {
    constexpr int companionOut = 0;
    for (int id = 0; id < 1100; ++id) {
        receive(client, Cmd::groundItemLies, [id](ByteWriter& out) {
            // The number changes with each round while the kind stays 9, so every item is a new
            // one of a known kind.
            for (const int number : {id, 9, 100, 100}) out.writeShort(number);
            out.writeInt(-1);
        });
        receive(client, Cmd::companionMonster, [id](ByteWriter& out) {
            out.writeByte(companionOut);
            // Companions are numbered from 250 upward, because 0 to 249 belong to the fixture's
            // monsters and a repeated number would not add one.
            out.writeInt(things + id);
            out.writeShort(0);
            out.writeInt(100);
        });
        // The same bytes are sent each time, so this list is expected to count repeats as separate
        // entries.
        receive(client, Cmd::mapAnimation, Bytes{1, 1, 5, 0, 100, 0, 100});
        receive(client, Cmd::objectiveAdd, Bytes(11));
    }
    // Exactly 1000 is expected: a lower limit would cut the lists earlier, and no limit would
    // leave 1100 or more.
    EXPECT_EQ(client.effectAnimations->effectList.size(), 1000u);
    EXPECT_EQ(client.scene->mapItems.size(), 1000u);
    EXPECT_EQ(client.scene->monsters.size(), 1000u);
    EXPECT_EQ(player.taskItems.size(), 1000u);
}

// Each row names place, monster or NPC 200 in a single byte. In the row for a monster that is hit,
// the bytes 200, 0, 0, 0, 7 are the monster's number and then its hit points as four bytes, so
// monster 200 must end with 7.
TEST_F(LongLists, TheTwoHundredthPlaceIsOneLikeAnyOther) {
    const auto kind = std::make_shared<NpcTemplate>();
    kind->id = far;
    // One kind fills all 250 entries, so looking up entry 200 finds a template whose id is 200 as
    // well.
    client.gameData->npcTemplates.entries.assign(things, kind);
    const auto npc = std::make_shared<NpcCharacter>(client, far, 1, 0, 0, far, 0);
    client.scene->npcs = {npc};
    // Monster 0 plays the player's companion; the row in which a companion strikes reads its
    // target and would follow a null pointer without it.
    player.attackMonster = client.scene->monsters[0];
    const struct {
        const char* message;
        int command;
        std::vector<int> bytes;
        // Runs after the message has been received. The functions capture by reference, so they
        // see the lists as the message left them: the clan has to go from 250 members to 249, and
        // the combination from one item to two, not to three, since the new choice replaces the
        // old.
        std::function<bool()> hasWorked;
    } cases[] = {
        {"dropped", Cmd::groundItemDroppedByMe, {far, 0, 1, 0, 9, 0, 9}, [&] { return !player.bag[far]; }},
        {"changed",
         Cmd::itemUpdate,
         {1, far, 0, 9, 0, 0, 0, 7, 0, 0, 0, 0, 0},
         [&] { return player.bag[far]->quantity == 7; }},
        {"withdrawn from a trade",
         Cmd::trade,
         {2, far},
         [&] { return client.panel->trade.tradeOffer.empty(); }},
        {"chosen for a combination",
         Cmd::combine,
         {1, 2, 100, far, 0, 0, 0, 0, 0, 0},
         [&] { return client.panel->combineList.size() == 2; }},
        {"a member leaves",
         Cmd::clanMember,
         {1, far},
         [&] { return client.panel->clanTab.ownMembers.size() == 249; }},
        {"a monster is hit", Cmd::monsterHpMiss, {far, 0, 0, 0, 7}, [&] { return farMonster().hp == 7; }},
        {"a monster's picture", Cmd::mobImageSwap, {1, far, 0, 5}, [&] { return farMonster().stillImageOn; }},
        {"a companion strikes",
         Cmd::companionMonster,
         {1, 0, 0, 0, 0, far},
         [&] { return player.attackMonster->targetMonster.get() == &farMonster(); }},
        {"a monster is blinded",
         Cmd::skillPhase,
         {0, 0, 0, 0, 0, 0, 42, 1, far, 3, 0},
         [&] { return farMonster().timedHold; }},
        {"the look of a kind of monsters",
         Cmd::monsterTemplate,
         {far, 0, 0, 0, 0, 2, 0, 0, 0, 0, 0, 2, 0, 0, 1, 1, 1, 5},
         [&] { return client.monsterTemplates->monsterFrameTables.contains(far); }},
        {"an NPC hides", Cmd::npcVisibility, {far, 0}, [&] { return npc->status == CharStatus::Invisible; }},
    };
    for (const auto& one : cases) {
        // Filled anew for each row, because the row before may have changed the lists: the first
        // one empties place 200, which later rows expect to be taken.
        fillPlaces();
        receive(client, one.command, [&](ByteWriter& out) {
            for (const int byte : one.bytes) out.writeByte(byte);
        });
        EXPECT_TRUE(one.hasWorked()) << one.message;
    }
}

// Each row describes a message as a head, a count and one entry. The test sends the head, the
// count 200 and 200 copies of the entry, then expects the list to have 200 elements. A count read
// as a signed byte would be negative and give no such list.
TEST_F(LongLists, TwoHundredEntriesAreReadLikeTwo) {
    GamePanel& panel = *client.panel;
    PanelShared& shared = *client.panelShared;
    // Two bytes of 0xFF make the short -1. Such a slot carries no further fields, yet it still
    // counts towards the length of the bag, the chest or the clothes.
    const std::vector<int> emptySlot = {0xFF, 0xFF};
    // The round brackets matter: they ask for that many zeros, where braces would make a list
    // holding the number itself.
    const auto zeros = [](int count) { return std::vector<int>(static_cast<std::size_t>(count)); };
    const struct {
        const char* message;
        int command;
        // The bytes ahead of the count, and those of one entry. For friends that is one zero, the
        // count 200 and then 200 times 18 zeros.
        std::vector<int> before, entry;
        std::function<std::size_t()> count;
    } cases[] = {
        {"members of a clan",
         Cmd::clanMembers,
         {},
         zeros(37),
         [&] { return panel.clanTab.viewedMembers->size(); }},
        {"clans", Cmd::clanSearch, {}, zeros(19), [&] { return panel.clanTab.foundClans.size(); }},
        {"friends", Cmd::friendList, {0}, zeros(18), [&] { return panel.people.friendList.size(); }},
        {"enemies", Cmd::enemyList, {0}, zeros(19), [&] { return panel.people.enemyList.size(); }},
        {"ranks", Cmd::topList, {0, 0, 0}, zeros(22), [&] { return panel.ranking.rankingList.size(); }},
        {"achievements", Cmd::achievements, {0}, zeros(8), [&] { return shared.achievements.size(); }},
        {"flags", Cmd::flag, {0}, emptySlot, [&] { return panel.flagList.size(); }},
        {"places to go to", Cmd::pickList, {}, zeros(4), [&] { return panel.pickListLines.size(); }},
        {"the bag", Cmd::myBag, {0}, emptySlot, [&] { return player.bag.size(); }},
        {"the chest", Cmd::myChest, {0}, emptySlot, [&] { return player.box.size(); }},
        {"clothes", Cmd::myEquipment, {0, 0, 0}, emptySlot, [&] { return player.equipment.size(); }},
        {"goods", Cmd::shop, {0, 1, 0, 0}, emptySlot, [&] { return shared.shopItems.at(0).size(); }},
        {"options of a thing",
         Cmd::itemUpdate,
         {1, far, 0, 9, 0, 0, 0, 7, 0, 0, 0, 0},
         zeros(3),
         [&] { return player.bag[far]->options.size(); }},
        {"number, people and room of a zone",
         Cmd::zoneList,
         {},
         {far, 0, 200, 250, 0},
         [&] {
             // The 200th zone stands at index 199. Its number of players, also 200, is returned in
             // place of a length, so the shared comparison below checks the value too; a wrong id
             // or capacity gives 0 and fails.
             const ZoneRow& last = client.world->zones.at(199);
             return last.id == far && last.capacity == 250 ? static_cast<std::size_t>(last.players) : 0;
         }},
        {"notices",
         Cmd::noticeList,
         {},
         zeros(6),
         [&] { return std::ranges::count(shared.notices, "", &HelpEntry::title); }},
        {"steps of a task", Cmd::taskGet, zeros(7), zeros(7),
         [&] { return client.scene->taskMapIds.size(); }},
        {"levels", Cmd::levelCaptions, {}, zeros(2), [&] { return player.levelNames.size(); }},
        {"a menu", Cmd::serverMenu, {0, 0}, zeros(4), [&] { return client.menu->commands.size(); }},
        {"pictures of a bag",
         Cmd::bagFrames,
         {5},
         zeros(6),
         [&] { return client.idRecords->bagFrames.at(5)->recordIcon.size(); }},
        {"sets of tiles", Cmd::tileTypes, {}, zeros(1), [&] { return client.map->tileTypes.size(); }},
        {"what a monster drops",
         Cmd::monsterDie,
         {far, 0, 0, 0, 1, 0},
         zeros(12),
         [&] { return client.scene->mapItems.size(); }},
        {"characters",
         Cmd::characterList,
         {},
         zeros(21),
         [&] { return client.selectCharScreen->characterList.size(); }},
    };
    for (const auto& one : cases) {
        player.bag.clear();
        fillPlaces();
        // Notices are counted by their title, so entries left from before would be added to the
        // 200.
        shared.notices.clear();
        receive(client, one.command, [&](ByteWriter& out) {
            for (const int byte : one.before) out.writeByte(byte);
            out.writeByte(far);
            for (int i = 0; i < far; ++i)
                for (const int byte : one.entry) out.writeByte(byte);
            for (int i = 0; i < 8; ++i) out.writeByte(0);  // what may follow
        });
        // Stays 0 if the function throws, as at() does on a list that is too short. The row is
        // then reported by name and the loop goes on to the next one.
        std::size_t count = 0;
        EXPECT_NO_THROW(count = one.count()) << one.message;
        EXPECT_EQ(count, far) << one.message;
    }
}

}  // namespace
