/*
 * Sends bags, clothes, shop goods and item options to a headless client and checks the items it
 * builds from them. The fixture makes a few item templates, writes slots in wire order and keeps
 * the player at hand. Many slots and lists are wrong on purpose: an id without a template, an
 * index outside the list or a missing end must neither shift what is read next nor change what is
 * already there.
 */
#include <gtest/gtest.h>

#include <limits>

#include "gfx/game_font.h"
#include "gfx/text_table.h"
#include "messages/item_records.h"
#include "panels/game_panel.h"
#include "panels/panel_shared.h"
#include "panels/shop_goods.h"
#include "practice/server/place_messages.h"
#include "requests/command_codes.h"
#include "tests/support/headless_client.h"
#include "tests/support/receive.h"
#include "world/data/game_data.h"
#include "world/data/item_templates.h"
#include "world/people/character.h"
#include "world/people/players.h"

namespace {

using practice::writeBytes, practice::writeInts, practice::writeShorts;

// unknown has no template in the fixture, while empty is the id that is sent for a slot without an
// item.
constexpr int shirt = 1, trousers = 2, bean = 3, token = 457, unknown = 99, empty = -1;

class ItemMessages : public testing::Test {
protected:
    ItemMessages() {
        client.fonts->createFonts();
        client.texts->fillTexts();
        // Type 0 is worn on the body and type 1 on the legs; their parts 70 and 71 are what the
        // clothes test looks for. The bean and the token have no part.
        for (const auto& [id, type, part] :
             {std::tuple{shirt, 0, 70}, {trousers, 1, 71}, {bean, 6, -1}, {token, 29, -1}})
            client.itemTemplates->put({id, type, 0, "Đồ", "", 0, 0, 0, part, false});
    }

    /// A slot that holds so many; each with one option, so that the next slot is only found behind it.
    static void putSlot(ByteWriter& out, int templateId, int quantity) {
        out.writeShort(templateId);
        // An empty slot is only its id. Writing more here would shift all the slots after it.
        if (templateId == empty) return;
        out.writeInt(quantity);
        out.writeUTF("info");
        out.writeUTF("content");
        // One option with the id 6 and a value in two bytes, high byte first: 0 * 256 + 50 = 50.
        writeBytes(out, {1, 6, 0, 50});
    }
    // With announced left out the true number of slots is sent; a larger one makes a message that
    // ends too early.
    void receiveBag(std::initializer_list<std::pair<int, int>> slots, int announced = -1) {
        receive(client, Cmd::myBag, [&](ByteWriter& out) {
            writeBytes(out, {0, announced < 0 ? static_cast<int>(slots.size()) : announced});
            for (const auto& [id, quantity] : slots) putSlot(out, id, quantity);
        });
    }

    HeadlessApp host;
    ClientInstance& client = host.client();
    Character& player = *client.players->getMyCharacter();
};

}  // namespace

TEST_F(ItemMessages, TheBagIsCountedWheneverItChanges) {
    // The beans are 5 + 1 = 6 and the tokens 2 + 3 = 5. The unknown item leaves its slot empty,
    // but its quantity, texts and option must still be read, or the tokens behind it would be
    // lost.
    receiveBag({{bean, 5}, {empty, 0}, {unknown, 7}, {token, 2}, {token, 3}, {bean, 1}});
    ASSERT_EQ(player.bag.size(), 6u);
    EXPECT_FALSE(player.bag[1] || player.bag[2]);
    EXPECT_EQ(player.bag[5]->index, 5);
    EXPECT_EQ(player.bag[5]->options.size(), 1u);
    EXPECT_EQ(std::pair(client.players->beanCount, player.tokenItemCount), std::pair(6, 5));

    const auto change = [&](int slot, int quantity) {
        receive(client, Cmd::myBag, [&](ByteWriter& out) {
            writeBytes(out, {2, slot}), out.writeInt(quantity);
        });
    };
    // Slot 0 goes down to 4 beans and a quantity of 0 empties slot 5. The slots 6 and -1 are
    // outside the bag and slot 1 holds nothing, so these are ignored and the count is 4.
    change(0, 4);
    change(5, 0);
    change(6, 9);
    change(-1, 9);
    change(1, 9);
    EXPECT_FALSE(player.bag[5]);
    EXPECT_EQ(client.players->beanCount, 4);

    player.box.resize(160);
    // A copy and not the same pointer, so that what happens to the chest does not touch the item
    // in the bag.
    player.box[140] = std::make_shared<Item>(*player.bag[0]);
    // Slot 140 would be -116 as a signed byte, so the slot has to be read as unsigned to be found.
    receive(client, Cmd::myChest, [](ByteWriter& out) { writeBytes(out, {2, 140}), out.writeInt(0); });
    EXPECT_FALSE(player.box[140]);

    receiveBag({{bean, 9}}, 2);
    EXPECT_EQ(player.bag.size(), 6u) << "a cut list changes nothing";

    constexpr int most = std::numeric_limits<int>::max();
    // The sum of both slots is larger than an int can hold, so the count must stop at the largest
    // int instead of overflowing.
    receiveBag({{bean, most}, {bean, 9}});
    EXPECT_EQ(client.players->beanCount, most);
}

TEST_F(ItemMessages, ClothesAreWornFromHeadToLeg) {
    player.headId = player.bodyId = player.legId = 1;
    // The head comes as a number of its own, 64. Body and legs are taken from the parts of the
    // shirt and the trousers, and the empty slot between them changes nothing.
    receive(client, Cmd::myEquipment, [](ByteWriter& out) {
        out.writeByte(0);
        out.writeShort(64);
        out.writeByte(3);
        putSlot(out, shirt, 1);
        putSlot(out, empty, 0);
        putSlot(out, trousers, 1);
    });
    const auto shown = [&] { return std::array{player.headId, player.bodyId, player.legId}; };
    EXPECT_EQ(shown(), (std::array{64, 70, 71}));

    constexpr int unchanged = -1;
    // With -1 the body must come back as the 70 saved before, not as the 5 that was only tried on.
    // With 82 the server's value replaces the saved one.
    for (const int body : {unchanged, 82}) {
        player.saveParts();  // a shop opens, and the player tries something on
        player.headId = player.bodyId = 5;
        // The message has to arrive between saveParts and restoreSavedParts: it must change the
        // saved looks as well, or restoring them would bring back the old ones.
        receive(client, Cmd::appearanceOverride, [&](ByteWriter& out) {
            out.writeByte(0);
            out.writeInt(player.charId);
            writeShorts(out, {81, body, 83});
            out.writeByte(0);
        });
        player.restoreSavedParts();
        EXPECT_EQ(shown(), (std::array{81, body == unchanged ? 70 : body, 83}))
            << "what the server gave meanwhile stays, and nothing else";
    }
}

TEST_F(ItemMessages, EachKindOfShopHasPricesOfItsOwn) {
    // The shop type decides which fields stand between the template id and the options. Each case
    // writes the fields of one type and tests some of the values that came from them.
    struct Case {
        int shopType;
        std::function<void(ByteWriter&)> fields;
        std::function<bool(const Item&)> isRead;
    };
    const Case cases[] = {
        {0,
         [](ByteWriter& out) {
             writeInts(out, {7, 8});
         },
         [](const Item& item) { return item.goldPrice == 7 && item.gemPrice == 8; }},
        {1, [](ByteWriter& out) { out.writeLong(5'000'000'000); },
         [](const Item& item) { return item.expiry == 5'000'000'000; }},
        {2,
         [](ByteWriter& out) {
             out.writeShort(300), writeInts(out, {7, 8}), out.writeByte(2), out.writeInt(9), out.writeByte(1);
         },
         [](const Item& item) {
             return item.shopItemId == 300 && item.gemPrice == 8 && item.shopFlag == 2 && item.quantity == 9;
         }},
        {3, [](ByteWriter& out) { out.writeShort(41), out.writeInt(12); },
         [](const Item& item) {
             return item.showTicketPrice && item.priceIconId == 41 && item.ticketPrice == 12;
         }},
        {4, [](ByteWriter& out) { out.writeUTF("Mới về"); },
         [](const Item& item) { return item.extraInfo == "Mới về"; }},
        {8,
         [](ByteWriter& out) {
             writeInts(out, {7, 8, 20});
         },
         [](const Item& item) { return item.quantity == 20; }},
        {5, [](ByteWriter&) {}, [](const Item&) { return true; }},
    };
    for (const Case& one : cases) {
        ByteWriter out;
        out.writeShort(shirt);
        one.fields(out);
        // This end is the same for all types: one option, two single bytes and four shorts, of
        // which the last is the 7 that previewPartD must show.
        writeBytes(out, {1, 6, 0, 50, 1, 1});
        writeShorts(out, {4, 5, 6, 7});
        ByteReader in(out.toByteArray());
        const ItemPtr item = readShopItem(client, in, one.shopType);
        ASSERT_TRUE(item) << one.shopType;
        EXPECT_TRUE(one.isRead(*item)) << one.shopType;
        // With no byte left over and the last field correct, the reader has taken just as many
        // bytes as the type has. A field too many or too few would show here.
        EXPECT_TRUE(item->blink && item->previewPartD == 7 && in.available() == 0) << one.shopType;
    }
}

TEST_F(ItemMessages, APageOfNoTabOrForAnotherShopIsDropped) {
    for (const int shop : {shopKind::goods, shopKind::market}) {
        // There are two tabs, so -1 and 2 are outside and only 1 exists.
        client.panelShared->shopItems.assign(2, {});
        client.panel->shop.shopMode = shop;
        client.panel->shop.consignPage = client.panel->shop.consignPageCount = {0, 0};
        client.panel->kind = PanelKind::shop;
        client.panel->selectedRow = 3;
        for (const int tab : {-1, 2, 1}) {
            receive(client, Cmd::consign, [&](ByteWriter& out) {
                // The page number is 3 and one item follows. Its slot is empty, but it still
                // counts as an entry, so the tab has a size of 1 in the market. For goods the same
                // message changes nothing.
                writeBytes(out, {tab, 9, 3, 1});
                out.writeShort(empty);
            });
        }
        const bool isMarket = shop == shopKind::market;
        EXPECT_EQ(client.panel->shop.consignPage, (std::vector{0, isMarket ? 3 : 0}));
        EXPECT_EQ(client.panelShared->shopItems[1].size(), isMarket ? 1u : 0u);
        EXPECT_EQ(client.panel->selectedRow, 3) << "the tab that is open stays as it is";
    }
}

TEST_F(ItemMessages, WornItemsGetNewOptions) {
    // Nine entries make 8 the highest option id, which is the one sent below.
    client.gameData->itemOptionTemplates.entries.resize(9);
    std::vector<ItemPtr>& worn = client.players->getMyCharacter()->equipment;
    worn = {nullptr, std::make_shared<Item>()};
    // Three old options, of which none may be left: the new ones replace the list and are not
    // added to it.
    worn[1]->options.resize(3);
    const auto receiveOptions = [&](int slot) {
        receive(client, Cmd::equippedItemOptions, [&](ByteWriter& out) {
            out.writeByte(slot);
            out.writeInt(1);
            for (const int value : {1, 8, 255, 254, 7, 0}) out.writeByte(value);
        });
    };
    // Only slot 1 has an item. Slot 0 holds a null pointer, 2 is just past the end, and 200 is far
    // outside, whether it is read as 200 or as -56.
    for (const int slot : {0, 1, 2, 200}) receiveOptions(slot);
    ASSERT_EQ(worn[1]->options.size(), 1u);
    // The value comes in two bytes, 255 and 254, and is unsigned: 255 * 256 + 254 = 65534. Read as
    // a signed short it would be -2.
    EXPECT_EQ(worn[1]->options[0].value, 65534);
}
