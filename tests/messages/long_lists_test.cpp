#include <functional>

#include "messages/item_records.h"
#include "world/data/clan.h"
#include "panels/game_panel.h"
#include "requests/command_codes.h"
#include "tests/messages/message_fixture.h"
#include "world/data/item.h"

using LongLists = MessageTest;

/// A bag has up to 255 places, a clan as many members.
TEST_F(LongLists, TheTwoHundredthPlaceIsOneLikeAnyOther) {
    constexpr int far = 200;
    const auto kind = std::make_shared<ItemTemplate>();
    const struct {
        const char* message;
        int command;
        std::vector<int> bytes;
        std::function<bool()> hasWorked;
    } cases[] = {
        {"dropped", Cmd::groundItemDroppedByMe, {far, 0, 1, 0, 9, 0, 9}, [&] { return !player.bag[far]; }},
        {"withdrawn from a trade", Cmd::trade, {2, far}, [&] { return client.panel->tradeOffer.empty(); }},
        {"chosen for a combination",
         Cmd::combine,
         {1, 2, 100, far, 0, 0, 0, 0, 0, 0},
         [&] { return client.panel->combineList.size() == 2; }},
        {"a member leaves", Cmd::clanMember, {1, far}, [&] { return client.panel->ownMembers.size() == 249; }},
    };
    for (const auto& one : cases) {
        std::vector<ItemPtr> things(250);
        for (ItemPtr& thing : things) {
            thing = std::make_shared<Item>();
            thing->itemTemplate = kind;
        }
        fillBag(client, things);
        client.panel->tradeOffer = {player.bag[far]};
        client.panel->ownMembers.assign(250, std::make_shared<ClanMember>());
        receive(client, one.command, [&](ByteWriter& out) {
            for (const int byte : one.bytes) out.writeByte(byte);
        });
        EXPECT_TRUE(one.hasWorked()) << one.message;
    }
}
