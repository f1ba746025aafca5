/*
 * These tests check how the panels describe an item, which commands a row's menu offers and which
 * bytes the chosen command sends. They put items straight into the player, the chest or the shop
 * lists of the client, open a panel, set selectedRow and call a select method. What follows is
 * read from client.menu or from the messages collected in sent. PanelChoiceTest adds a stocked
 * player and two helpers, so that a case can name a row and an action and compare the request
 * number by number. In the bag panel rows 0 to 11 are the worn places and row 12 + n is bag place
 * n.
 */
#include <gtest/gtest.h>

#include <algorithm>

#include "automation/auto_features.h"
#include "base/mod_config.h"
#include "gfx/game_display.h"
#include "messages/item_records.h"
#include "panels/item_row.h"
#include "panels/panel_actions.h"
#include "panels/panel_shared.h"
#include "panels/panel_views.h"
#include "requests/awaited.h"
#include "requests/command_codes.h"
#include "tests/panels/panel_fixture.h"
#include "tests/support/receive.h"
#include "ui/controls.h"
#include "ui/dialog.h"
#include "ui/dialogs.h"
#include "ui/info_popup.h"
#include "ui/mod_actions.h"
#include "ui/text_prompt.h"
#include "ui/top_hint.h"
#include "world/data/item_templates.h"

namespace {

using ItemPanelsTest = PanelTest;
using Actions = std::vector<int>;
using namespace panelAction;

// The popup's lines come from the name, the options, the template and the seller. Options 72, 102
// and 107 leave no line among the expected ones: the 5 of option 72 stands behind the name as
// [+5], the 8 of 102 becomes starsFilled and the 9 of 107 becomes starsTotal. A leading $ is
// dropped from an option's text.
TEST_F(ItemPanelsTest, APopupTellsWhatAnItemIsAndDoes) {
    player.power = 500;
    const ItemPtr sword = item(7, 0, "Áo vải",
                               {option(41, 3, ""), option(0, 12), option(72, 5, "#"),
                                option(9, 1, "$Không bán"), option(102, 8, ""), option(107, 9, "")});
    // item() makes a template of its own for each call, so writing through the const_cast changes
    // this sword and no other item.
    const_cast<ItemTemplate&>(*sword->itemTemplate).powerRequired = 1000;
    const_cast<ItemTemplate&>(*sword->itemTemplate).description = "Ấm";
    sword->ownerName = "Lan";
    panel.openBagRight();
    panel.buildItemPopup(sword);
    const std::vector<std::string> expected = {
        "|8|1|[7] Áo vải [+5]",       "|1|1|+12 HP", "|1|1|Không bán", "|3|1|Sức mạnh yêu cầu: 1000",
        "|3|1|Sức mạnh của bạn: 500", "--",          "|6|Ấm",          "--",
        "|2|Người bán: Lan"};
    // This has to be an ASSERT: with fewer than nine lines the loop would read beyond the end of
    // the vector. More lines than nine are allowed, since only the first nine are compared.
    ASSERT_GE(panel.itemPopup->lines.size(), expected.size());
    for (std::size_t i = 0; i < expected.size(); ++i) EXPECT_EQ(panel.itemPopup->lines[i], expected[i]);
    EXPECT_EQ(panel.itemPopup->starsFilled, 8);
    EXPECT_EQ(panel.itemPopup->starsTotal, 9);
    // The same sword is built again with the player named like its owner. The seller's line must
    // vanish then, so it is counted over the whole popup and not looked up at one index.
    player.name = sword->ownerName;
    panel.buildItemPopup(sword);
    EXPECT_EQ(std::ranges::count(panel.itemPopup->lines, expected.back()), 0) << "he knows what he sells";
    EXPECT_EQ(itemNameFont(*sword, 12), 4);
    // The first two options are 41, which has an empty text, and 0, which reads "+12 HP". The
    // empty one must leave neither a blank line nor a separator in front of the other.
    EXPECT_EQ(itemOptionText(*sword, OptionLine::firstTwo), "+12 HP") << "an option may have no text";
}

// An item is measured against the worn one of the same type by the value of their option, and the
// sign or size of the result then decides the font of its option text.
TEST_F(ItemPanelsTest, AnItemIsComparedWithTheWornOneOfItsType) {
    player.equipment[0] = item(1, 0, "áo", {option(0, 10)});
    struct Case {
        ItemPtr compared;
        int delta;
    };
    // With 10 worn, a shirt of 25 gives 25 - 10 = 15. Nothing of type 1 is worn, so the full 25
    // counts there. No item and an item without options both give -1, while type 6, which isn't
    // worn, gives 0.
    const Case cases[] = {{nullptr, -1},
                          {item(2, 0, "áo", {option(0, 25)}), 15},
                          {item(2, 0, "áo"), -1},
                          {item(3, 1, "quần", {option(0, 25)}), 25},
                          {item(4, 6, "đậu", {option(0, 25)}), 0}};
    for (const Case& c : cases) EXPECT_EQ(panel.itemPowerDelta(c.compared.get()), c.delta);

    constexpr int red = 15, blue = 16;
    // The stored shirt has 7 against the worn 10 and is therefore red. Once the worn one is gone
    // the same object must turn blue, so the font can't be kept from the first call.
    const ItemPtr stored = item(5, 0, "áo", {option(0, 7)});
    EXPECT_EQ(itemOptionFont(panel, *stored), red);
    player.equipment[0] = nullptr;
    EXPECT_EQ(itemOptionFont(panel, *stored), blue) << "what he wears now counts";
}

// The menu of the bag depends on three things: whether the row is worn or carried, what type of
// item lies there, and which kind and side the panels have. Each case varies one or more of them.
TEST_F(ItemPanelsTest, TheBagOffersWhatFitsTheItemAndThePanelBesideIt) {
    player.equipment[0] = item(1, 0, "áo");
    player.bag[0] = item(2, 0, "áo");
    player.bag[7] = item(3, 6, "đậu");
    player.bag[9] = item(ModConfig::normalCapsuleId, 29, "viên dịch chuyển");
    player.bag[9]->quantity = 5;
    player.bag[10] = item(60, 33, "nước gấc");
    player.hasDisciple = true;
    // Bag place 8 stays empty, so row 20 is the case without an item. The other rows point at the
    // places filled above, for example 12 + 9 = 21 for the capsules.
    constexpr int worn = 0, wearable = 12, other = 12 + 7, empty = 12 + 8, capsule = 12 + 9, drink = 12 + 10;
    struct Case {
        PanelKind mainKind;
        PanelPlacement where;
        int row;
        Actions offered;
    };
    // On the left the last command is dropItem, on the right beside a shop or the pet panel it is
    // sell. Beside a combination or a trade a carried item has a single command, the one that adds
    // it there.
    const Case cases[] = {
        {PanelKind::main, PanelPlacement::left, worn, {takeOff, dropItem}},
        {PanelKind::shop, PanelPlacement::right, worn, {takeOff, sell}},
        {PanelKind::combine, PanelPlacement::right, worn, {takeOff}},
        {PanelKind::main, PanelPlacement::left, wearable, {wearItem, giveToDisciple, dropItem}},
        {PanelKind::shop, PanelPlacement::right, other, {useItem, sell}},
        {PanelKind::pet, PanelPlacement::right, other, {useItem, giveToDisciple, sell}},
        {PanelKind::combine, PanelPlacement::right, other, {addToCombine}},
        {PanelKind::trade, PanelPlacement::left, other, {addToTrade}},
        {PanelKind::main, PanelPlacement::left, empty, {}},
        {PanelKind::main, PanelPlacement::left, capsule, {useItem, giveToDisciple, dropItem}},
        {PanelKind::main, PanelPlacement::left, drink, {useItem, modAction::addAutoItem, dropItem}},
    };
    for (const Case& c : cases) {
        // Each case gets a new second panel, so no popup of the case before can satisfy the last
        // check. The kind is set on the main panel, because the bag asks what stands beside it.
        GamePanel shown(client, PanelRole::second);
        shown.openBagRight();
        panel.kind = c.mainKind;
        // Placement and row are set after openBagRight(), so that what opening sets up doesn't
        // replace the values of the case.
        shown.placement = c.where;
        shown.selectedRow = c.row;
        shown.selectBagItem();
        EXPECT_EQ(takeMenu(), c.offered) << "row " << c.row << " beside " << static_cast<int>(c.mainKind);
        // The popup and the menu go together: a row without commands must not leave a popup
        // either.
        EXPECT_EQ(shown.itemPopup != nullptr, !c.offered.empty());
    }
}

/// Chooses as the player does: the row, then the command of its menu.
class PanelChoiceTest : public PanelTest {
protected:
    using Numbers = std::vector<int>;

    // Every item gets a place of its own, so a request with a wrong index differs from the
    // expected one. The offer lies at index 2 behind two empty places and has the number 77, which
    // keeps its row apart from its number.
    PanelChoiceTest() {
        player.equipment[2] = item(30, 0, "áo");
        player.bag[0] = item(31, 6, "đậu");
        player.bag[7] = item(32, 0, "quần");
        player.box.resize(9);
        player.box[4] = item(33, 0, "găng");
        const ItemPtr goods = item(34, 0, "giày");
        goods->shopItemId = 77;
        // Both prices are below 256 and so fill just the last of the four bytes that a price takes
        // in a request: 250 is sent as 0, 0, 0, 250.
        goods->goldPrice = 250;
        goods->gemPrice = 31;
        client.panelShared->shopItems = {{nullptr, nullptr, goods}};
        panel.titlesOf(PanelKind::shop) = {{"Đồ", ""}};
    }
    // Opens the menu of a row and returns its command with the given action, without performing
    // it. The caller can therefore change the bag or the chest between choosing and acting.
    CommandPtr select(int row, int action) {
        panel.selectedRow = row;
        panelView(panel).select(panel);
        EXPECT_TRUE(client.menu->showing);
        // Only the flag is cleared; the commands stay in the menu and are searched next.
        client.menu->showing = false;
        for (const CommandPtr& command : client.menu->commands)
            if (command->actionId == action) return command;
        ADD_FAILURE() << "no command " << action << " in row " << row;
        // The failure is recorded already. A harmless command is returned so that the caller can
        // still call perform() on it without meeting a null pointer.
        return panel.makeCommand("", closeMenu);
    }
    Numbers sentBy(const CommandPtr& command) {
        return sentBy([&] { command->perform(); });
    }
    // Runs an action and returns the last message it sent, as the command code followed by the
    // payload bytes. An empty list means that nothing was sent, which several tests expect.
    Numbers sentBy(const std::function<void()>& act) {
        sent.messages.clear();
        client.awaited->forget();  // the server has answered what was asked before
        act();
        if (sent.messages.empty()) return {};
        const Bytes bytes = sent.messages.back()->getData();
        Numbers numbers = {sent.messages.back()->command};
        numbers.insert(numbers.end(), bytes.begin(), bytes.end());
        return numbers;
    }
};

// Each row opens a panel, chooses a command and compares the whole request. Indices in the
// requests count from 0 within the bag, the worn things or the chest, so bag row 19 is sent as 19
// - 12 = 7.
TEST_F(PanelChoiceTest, WhatAPanelsChoiceSends) {
    const auto bagLeft = [this] { panel.openKind(PanelKind::bag); };
    const auto bagRight = [this] { panel.openBagRight(); };
    const auto chest = [this] { panel.openChest(); };
    const auto market = [this] { panel.openShop(2); };
    // This sets the prices of the shared offer to 0 for good. The case that uses it has to stay
    // behind the market cases, which expect 250 and 31.
    const auto presents = [this] {
        client.panelShared->shopItems[0][2]->goldPrice = client.panelShared->shopItems[0][2]->gemPrice = 0;
        panel.openShop(4);
    };
    // Row 0 of the chest isn't a box, so row 5 is box 5 - 1 = 4. A shop's list has no such row,
    // and its row 2 is the offer at index 2.
    constexpr int worn = 2, firstOfBag = 12, laterInBag = 12 + 7, inChest = 5, goods = 2;
    const struct {
        int action;
        std::function<void()> open;
        int row;
        // Numbers wider than a byte appear here split, high byte first: the offer 77 is 0, 77. In
        // the consign requests the byte after it is 0 for gold and 1 for gems, followed by the
        // price.
        Numbers request;
    } cases[] = {
        {useItem, bagLeft, firstOfBag, {Cmd::useItemQuestion, 0, 1, 0}},
        {dropItem, bagLeft, firstOfBag, {Cmd::useItemQuestion, 1, 1, 0}},
        {dropItem, bagLeft, worn, {Cmd::useItemQuestion, 1, 0, 2}},
        {takeOff, bagLeft, worn, {Cmd::moveItem, 5, 2}},
        {wearItem, bagLeft, laterInBag, {Cmd::moveItem, 4, 7}},
        {sell, bagRight, firstOfBag, {Cmd::sellConfirm, 0, 1, 0, 0}},
        {sell, bagRight, worn, {Cmd::sellConfirm, 0, 0, 0, 2}},
        {takeFromChest, chest, inChest, {Cmd::moveItem, 0, 4}},
        {buyConsignedForGold, market, goods, {Cmd::consign, 3, 0, 77, 0, 0, 0, 0, 250}},
        {buyConsignedForGems, market, goods, {Cmd::consign, 3, 0, 77, 1, 0, 0, 0, 31}},
        {deleteFromBox, presents, goods, {Cmd::moneyUpdate, 1, 0, 2}},
    };
    for (const auto& one : cases) {
        one.open();
        EXPECT_EQ(sentBy(select(one.row, one.action)), one.request) << one.action << ", row " << one.row;
    }

    // The dialog's left command is the player's yes. It repeats place 5 as 0, 5 behind a leading
    // 1, where the first question of a sale above starts with 0.
    panel.confirmSell(1, "Bán?", 5);
    EXPECT_EQ(sentBy(client.messageDialog->left), (Numbers{Cmd::sellConfirm, 1, 1, 0, 5}));
    panel.offerForTrade(player.bag[7], 0);
    // The request to take an item back names it by its index, so the index is given by hand to an
    // item that was put into the bag directly. Afterwards the offer must be empty on this side
    // too.
    player.bag[7]->index = 7;
    EXPECT_EQ(sentBy(panel.makeCommand("", takeFromTrade, player.bag[7])), (Numbers{Cmd::trade, 4, 7}));
    EXPECT_TRUE(panel.trade.tradeOffer.empty());
}

// A command remembers the item and not the row. When the item has left the bag the command sends
// nothing, and when it lies elsewhere the request carries the new place.
TEST_F(PanelChoiceTest, AMenuActsOnItsItemWhereverThatLiesNow) {
    panel.openKind(PanelKind::bag);
    const CommandPtr use = select(12, useItem);
    // The exchange puts another item into place 0 and hands back the chosen one, so the very same
    // object can return at place 9.
    const ItemPtr chosen = std::exchange(player.bag[0], item(40, 6, "cam"));
    EXPECT_EQ(sentBy(use), Numbers{}) << "another thing lies there now";
    player.bag[9] = chosen;
    // With no row selected, the 9 in the request can come only from searching the bag for the
    // item.
    panel.selectedRow = -1;
    EXPECT_EQ(sentBy(use), (Numbers{Cmd::useItemQuestion, 0, 1, 9}));
}

// Here the whole bag is replaced by new objects, as after a message from the server. The item must
// be found again by what it is, since the old pointer is in no place any more.
TEST_F(PanelChoiceTest, QuestionsAndCombinationsFollowTheirItemsThroughANewBag) {
    const auto bagWith = [](int beansAt) {
        // The 20 places share one object of kind 99. The beans are made anew in each call, so two
        // bags never hold the same beans object.
        std::vector<ItemPtr> items(20, item(99, 6, "ngọc"));
        items[static_cast<std::size_t>(beansAt)] = item(31, 6, "đậu");
        return items;
    };
    // The question is asked with the beans at place 3, then a new bag brings them at place 2. The
    // answer must name 2, otherwise another item would be used or sold.
    const auto asked = [&](const auto& ask) {
        fillBag(client, bagWith(3));
        ask();
        fillBag(client, bagWith(2));
        return sentBy(client.messageDialog->left);
    };
    EXPECT_EQ(asked([this] { panel.confirmUseItem(1, "Bỏ?", 1, 3); }),
              (Numbers{Cmd::useItemQuestion, 2, 1, 2}));
    EXPECT_EQ(asked([this] { panel.confirmSell(1, "Bán?", 3); }), (Numbers{Cmd::sellConfirm, 1, 1, 0, 2}));

    panel.openCombine();
    // The beans still lie at place 2 from the last question. The next bag moves them to 5, and the
    // request then lists one item at index 5; the mark has to pass to the new object as well.
    panel.perform(addToCombine, player.bag[2]);
    fillBag(client, bagWith(5));
    EXPECT_EQ(sentBy([this] { panel.sendCombine(); }), (Numbers{Cmd::combine, 1, 1, 5}));
    EXPECT_TRUE(player.bag[5]->highlighted);

    // This bag has no beans at all, so the combination has lost its only item and must send
    // nothing.
    fillBag(client, std::vector<ItemPtr>(20, item(99, 6, "ngọc")));
    EXPECT_EQ(sentBy([this] { panel.sendCombine(); }), Numbers{}) << "it is used up";
}

// When a new chest arrives, the chosen item must be found among things of the same kind. Place,
// level and quantity all matter, and each case shows a situation where one of them alone would
// pick the wrong thing.
TEST_F(PanelChoiceTest, OfTwoEqualThingsTheChosenOneStaysChosen) {
    struct Thing {
        int kind, level, quantity = 1;
    };
    using Things = std::vector<Thing>;
    // A kind of 0 makes an empty place. The level becomes the value of the single option, so {2,
    // 1} and {2, 5} are two shirts that differ in that value only.
    const auto filled = [](const Things& things) {
        std::vector<ItemPtr> items;
        for (const Thing& thing : things)
            items.push_back(thing.kind == 0
                                ? nullptr
                                : item(thing.kind, 0, "áo", {option(0, thing.level)}, thing.quantity));
        for (const ItemPtr& one : items)  // as the tables of the client hold them
            if (one) one->options[0].optionTemplate = nullptr;
        return items;
    };
    constexpr int gone = -1;
    // In the first case an equal shirt still lies at place 1, yet place 0 is right, because the
    // chosen one changed where it lay. In the third a shirt of level 5 stands at place 0, but it
    // is the old neighbour moved up, so the chosen one is gone. In the last, 50 became 49, which
    // is place 1 and not the stack of 99.
    const struct {
        const char* what;
        Things before;
        int chosen;
        Things after;
        int place;
    } cases[] = {
        {"upgraded", {{2, 1}, {2, 1}}, 0, {{2, 2}, {2, 1}}, 0},
        {"its twin is upgraded", {{2, 1}, {2, 1}}, 1, {{2, 2}, {2, 1}}, 1},
        {"another shirt moves up to its place", {{2, 1}, {2, 5}}, 0, {{2, 5}, {0, 0}}, gone},
        {"it moves up", {{2, 1}, {2, 5}}, 1, {{2, 5}, {0, 0}}, 0},
        {"the smaller stack", {{6, 0, 99}, {6, 0, 1}}, 1, {{6, 0, 99}, {6, 0, 1}}, 1},
        {"the smaller stack moves up", {{3, 0}, {6, 0, 99}, {6, 0, 1}}, 2, {{6, 0, 99}, {6, 0, 1}}, 1},
        {"some of it is used", {{6, 0, 99}, {6, 0, 50}}, 1, {{6, 0, 99}, {6, 0, 49}}, 1},
    };
    for (const auto& one : cases) {
        fillChest(client, filled(one.before));
        // The pointer is taken from the first chest and used after the second has come, so the
        // command gets an object that the chest no longer holds.
        const ItemPtr chosen = player.box[static_cast<std::size_t>(one.chosen)];
        fillChest(client, filled(one.after));
        EXPECT_EQ(sentBy([&] { panel.perform(takeFromChest, chosen); }),
                  one.place == gone ? Numbers{} : (Numbers{Cmd::moveItem, 0, one.place}))
            << one.what;
    }
}

// The player decides on the offer he saw. If a new list arrives meanwhile, the request must still
// carry the old number and price, or he would pay 9999 for something he was offered at 250.
TEST_F(PanelChoiceTest, AnOfferOfTheMarketKeepsItsNumberAndPriceWhileOneDecides) {
    // The message names its item by template id 5 only, so that template has to be known to the
    // client before the list is read.
    client.itemTemplates->put(*item(5, 0, "áo")->itemTemplate);
    // Builds a market list with one tab and one offer; only the offer's number and its gold price
    // differ between calls.
    const auto receiveMarket = [&](int number, int price) {
        receive(client, Cmd::shop, [&](ByteWriter& out) {
            out.writeByte(2);
            out.writeByte(1);
            out.writeUTF("Chợ");
            out.writeByte(1);
            out.writeByte(1);
            out.writeShort(5);
            out.writeShort(number);
            out.writeInt(price);
            out.writeInt(0);
            out.writeByte(0);
            out.writeInt(1);
            for (int i = 0; i < 4; ++i) out.writeByte(0);
        });
    };
    receiveMarket(7, 250);
    const ItemPtr offer = client.panelShared->shopItems.at(0).at(0);
    ASSERT_TRUE(offer);
    receiveMarket(8, 9999);
    EXPECT_EQ(sentBy([&] { panel.perform(buyConsignedForGold, offer); }),
              (Numbers{Cmd::consign, 3, 0, 7, 0, 0, 0, 0, 250}));

    // Row 5 is remembered for the tab. The page that arrives must reset it to -1, so that no row
    // of the new page counts as chosen.
    panel.tabSelectedRow = {5};
    receive(client, Cmd::consign, Bytes{0, 2, 1, 0});
    EXPECT_EQ(panel.tabSelectedRow[0], -1) << "the next page has other things in its rows";
}

// After a present is deleted the client waits, with a sticky hint, until the new list has come.
// Other messages that arrive in between mustn't end the wait, and the scroll position must survive
// it.
TEST_F(PanelChoiceTest, TheNextPresentIsChosenWhereTheLastOneWasOnceTheListHasCome) {
    client.itemTemplates->put(*item(5, 0, "áo")->itemTemplate);
    const auto receivePresents = [&](int count) {
        receive(client, Cmd::shop, [&](ByteWriter& out) {
            for (const int byte : {4, 1}) out.writeByte(byte);
            out.writeUTF("Quà");
            out.writeByte(count);
            for (int i = 0; i < count; ++i) {
                out.writeShort(5);
                out.writeUTF("");
                for (int rest = 0; rest < 3; ++rest) out.writeByte(0);
            }
        });
    };
    const auto hearTheEcho = [&] { receive(client, Cmd::levelCaptions, Bytes{0}); };
    constexpr int scrolled = 200;
    client.awaited->echo.begin(0);
    for (int proof = 0; proof < 2; ++proof) hearTheEcho();
    receivePresents(40);
    host.step(30);
    // Both values are set, because the list glides from scrollY towards scrollTargetY and would
    // otherwise move away from 200.
    panel.scrollY = panel.scrollTargetY = scrolled;
    host.step();
    panel.perform(deleteFromBox, client.panelShared->shopItems.at(0).at(12));
    // A bag and a zone list come first and must leave the hint in place. The list of 39 presents,
    // followed by the echo, is what ends the wait.
    receive(client, Cmd::myBag, Bytes{0, 0});
    receive(client, Cmd::zoneList, Bytes{0});
    client.topHint->tick();
    EXPECT_TRUE(client.topHint->sticky)
        << "bag and zones come for any reason; until the list does, places are wrong";
    receivePresents(39);
    hearTheEcho();
    client.topHint->tick();
    EXPECT_FALSE(client.topHint->sticky);
    EXPECT_EQ(panel.scrollY, scrolled);
}

// With two disciples the row has four commands. The menu's left edge plus four item widths must
// equal the screen width, so the last command ends exactly at the border.
TEST_F(ItemPanelsTest, EveryCommandOfARowStandsOnTheScreen) {
    player.hasDisciple = player.hasSecondDisciple = true;
    player.bag[0] = item(2, 0, "áo");
    panel.openBagRight();
    panel.selectedRow = 12;
    panel.selectBagItem();
    EXPECT_EQ(client.menu->left + 4 * Menu::itemWidth, client.display->screenWidth);
    EXPECT_EQ(takeMenu(), (Actions{wearItem, giveToDisciple, giveToSecondDisciple, sell}));
}

// A count of 12 is left over from an earlier purchase. Another item must start again at 20, not go
// on with 12 or add up to 32.
TEST_F(ItemPanelsTest, AnotherItemIsBoughtTwentyTimesToo) {
    client.autoFeatures->autoBuyRemaining = 12;
    panel.perform(buyRepeatedly, item(2, 0, "áo"));
    EXPECT_EQ(client.autoFeatures->autoBuyRemaining, 20);
}

// Each case gives the shop's mode and the four prices. A price of 0 in every field still offers
// buyForGold, but not the repeated purchases, and in mode 2 a price of -1 means that this way to
// pay isn't offered.
TEST_F(ItemPanelsTest, AShopOffersTheWaysToPay) {
    panel.titlesOf(PanelKind::shop) = {{"Áo", ""}};
    struct Case {
        int mode;
        int gold, gems, potential, tickets;
        Actions offered;
    };
    const Case cases[] = {
        {0, 100, 0, 0, 0, {buyForGold, buyRepeatedly, buyMany}},
        {0, 100, 5, 0, 0, {buyForGold, buyForGems, buyRepeatedly, buyMany}},
        {0, 0, 0, 0, 0, {buyForGold}},
        {1, 0, 0, 900, 0, {learn}},
        {2, -1, 5, 0, 0, {buyConsignedForGems}},
        {2, -1, -1, 0, 0, {closeMenu}},  // else its description couldn't be closed
        {3, 0, 0, 0, 7, {buyForTickets, buyRepeatedly, buyMany}},
        {4, 0, 0, 0, 0, {takeFromBox, deleteFromBox, takeAllFromBox}},
        {8, 3, 0, 0, 0, {takeFromBox}},
    };
    for (const Case& c : cases) {
        const ItemPtr goods = item(1, 0, "áo");
        goods->goldPrice = c.gold;
        goods->gemPrice = c.gems;
        // The potential that mode 1 asks for is held in the item's expiry field, so the 900 of the
        // learning case goes there.
        goods->expiry = c.potential;
        goods->ticketPrice = c.tickets;
        goods->showTicketPrice = c.tickets > 0;
        client.panelShared->shopItems = {{goods}};
        panel.openShop(c.mode);
        panel.selectedRow = 0;
        panel.selectShopItem();
        EXPECT_EQ(takeMenu(), c.offered) << "mode " << c.mode;
    }
}

// Trying on changes the player's body for as long as the shop is open. The own body must return
// afterwards, unless he has put on something else in the meantime.
TEST_F(ItemPanelsTest, WhatAShopLetsThePlayerTryOnComesOffAgain) {
    constexpr int own = 5, tried = 6, bought = 7;
    player.bodyId = own;
    const ItemPtr goods = item(1, 0, "áo");
    // Only the second value is given and becomes the body; the three others are -1.
    goods->setExtraValues(-1, tried, -1, -1);
    client.panelShared->shopItems = {{goods}};
    const auto tryOn = [&] {
        panel.openShop(0);
        panel.show();
        panel.selectedRow = 0;
        panel.selectShopItem();
        EXPECT_EQ(player.bodyId, tried);
        takeMenu();
    };
    tryOn();
    // The second opening finds the player in body 6. If it took that for his own, he would keep 6
    // when the chest opens, where 5 is expected.
    tryOn();  // the server sends the goods again
    panel.openChest();
    EXPECT_EQ(player.bodyId, own);

    tryOn();
    const ItemPtr shirt = item(2, 0, "áo");
    const_cast<ItemTemplate&>(*shirt->itemTemplate).partId = bought;
    // A shirt with part 7 is put on while body 6 is being tried. Closing must then keep 7 and the
    // new bag 9 and not bring back the 5 from before.
    wearItems(player, player.headId, {shirt});
    receive(client, Cmd::bag, [this](ByteWriter& out) {
        out.writeInt(player.charId);
        out.writeByte(9);
    });
    panel.closeNow();
    EXPECT_EQ(player.bodyId, bought);
    EXPECT_EQ(player.bagId, 9);
}

// A page holds 20 boxes under one row for turning pages. 45 boxes make pages of 20, 20 and 5, so
// the first has 21 rows and the last has 6.
TEST_F(ItemPanelsTest, AChestIsTurnedPageByPage) {
    player.box.resize(45);
    player.box[44] = item(1, 0, "áo");
    panel.openChest();
    EXPECT_EQ(panel.gridPageCount, 3);
    EXPECT_EQ(panel.rowCount, 21);
    panel.selectedRow = 0;
    client.controls->pointerX = panel.listX + panel.listW;  // right of the last box
    panel.selectChestItem();
    EXPECT_EQ(panel.gridPage, 0) << "a key has nothing to do with the last tap";
    panel.isRowTapped = true;
    panel.selectChestItem();
    EXPECT_EQ(panel.gridPage, 2);
    EXPECT_EQ(panel.rowCount, 6);
    EXPECT_TRUE(takeMenu().empty());
    panel.chestExtraCommands = true;
    panel.selectedRow = 5;
    // Row 5 on page 2 is box 2 * 20 + 5 - 1 = 44, which is the index that the request carries
    // below.
    panel.selectChestItem();
    EXPECT_EQ(takeMenu(), (Actions{takeFromChest, useFromChest, dropFromChest}));
    panel.perform(takeFromChest, player.box[44]);
    ByteReader moved = sent.lastPayload();
    EXPECT_EQ(moved.readByte(), 0);
    EXPECT_EQ(moved.readByte(), 44);

    // With 3 boxes left, page 2 no longer exists, so laying out the chest must return to page 0.
    player.box.resize(3);
    panel.layoutChest();
    EXPECT_EQ(panel.gridPage, 0);
    EXPECT_EQ(panel.scrollMaxY, 9);
}

// An item may be in the combination once, and a second one of the same id is refused with a
// dialog. The settings for automatic crystallising belong to one item and fall back to -1 when the
// list changes.
TEST_F(ItemPanelsTest, ItemsGoIntoACombinationOnceAndComeOutAgain) {
    const ItemPtr stone = item(5, 6, "đá");
    AutoFeatures& automatic = *client.autoFeatures;
    automatic.autoCrystallise = true;
    panel.perform(addToCombine, stone);
    panel.perform(addToCombine, item(5, 6, "đá"));
    EXPECT_TRUE(client.dialogs->currentDialog);
    ASSERT_EQ(panel.combineList.size(), 1u);
    EXPECT_EQ(automatic.crystalliseItem, stone);
    automatic.crystalliseTargetStars = 3;
    const ItemPtr pearl = item(7, 8, "ngọc");
    panel.perform(addToCombine, pearl);
    EXPECT_EQ(automatic.crystalliseTargetStars, -1) << "it was said of the stone";
    panel.perform(panelAction::askStarCount, stone);
    EXPECT_EQ(automatic.crystalliseItem, stone);
    panel.perform(takeFromCombine, pearl);
    automatic.crystalliseTargetStars = automatic.crystalliseStars = 3;
    panel.perform(takeFromCombine, stone);
    EXPECT_TRUE(panel.combineList.empty());
    EXPECT_FALSE(stone->highlighted);
    // Both numbers must be back at -1, which makes -2 together.
    EXPECT_EQ(automatic.crystalliseTargetStars + automatic.crystalliseStars, -2);
    // The list is empty and no item is passed, so this must do nothing and not follow a null
    // pointer.
    panel.perform(takeFromCombine);  // a command without its item
}

// Asking for a new gift must clear the old percentage at once, before any answer. The name is the
// part of the text before " +1%", and setIntrinsicTarget() then applies to that name.
TEST_F(ItemPanelsTest, WhoChoosesAnotherGiftPaysForTheFormerOneNoMore) {
    AutoFeatures& automatic = *client.autoFeatures;
    automatic.intrinsicTargetName = "Sức đánh";
    automatic.intrinsicTargetPercent = 15;
    panel.perform(panelAction::askOptionValue, std::string("Hồi chiêu +1% đến 20%"));
    EXPECT_EQ(automatic.intrinsicTargetPercent, -1);  // and he may close the prompt
    automatic.setIntrinsicTarget(12);
    EXPECT_EQ(automatic.intrinsicTargetName, "Hồi chiêu");
}

// The first prompt asks for the quantity and the second for the price. A quantity above the 10 in
// the stack keeps the prompt open and shows a dialog.
TEST_F(ItemPanelsTest, AStackIsConsignedInTwoSteps) {
    const ItemPtr stack = item(5, 6, "đá", {}, 10);
    stack->shopItemId = 77;
    panel.openShop(2);
    panel.show();
    panel.perform(consignForGold, stack);
    ASSERT_TRUE(panel.textPrompt && panel.textPrompt->showing);
    panel.submit("11", "");
    EXPECT_TRUE(panel.textPrompt->showing) << "there are not so many";
    client.dialogs->closeDialog();
    panel.submit("4", "");
    EXPECT_FALSE(panel.textPrompt->showing);
    // The second prompt comes with the tenth update after the first was closed: nine of them still
    // show none.
    for (int i = 0; i < 9; ++i) panel.frameUpdate();
    EXPECT_FALSE(panel.textPrompt->showing);
    panel.frameUpdate();
    ASSERT_TRUE(panel.textPrompt->showing);
    sent.messages.clear();
    panel.submit("250", "");
    ASSERT_EQ(sent.count(Cmd::consign), 1);
    ByteReader offer = sent.lastPayload();
    // The offer is read in the order it is written: action 0, the number 77, 0 for gold, the price
    // 250 and at last the quantity 4 from the first prompt.
    EXPECT_EQ(offer.readByte(), 0);
    EXPECT_EQ(offer.readShort(), 77);
    EXPECT_EQ(offer.readByte(), 0);
    EXPECT_EQ(offer.readInt(), 250);
    EXPECT_EQ(offer.readInt(), 4);
}

// The quantity must lie between 1 and the 10 in the stack, and the money may be at most the 100 he
// owns, that amount included.
TEST_F(ItemPanelsTest, ATradeTakesAPartOfAStackAndNoMoreMoneyThanThereIs) {
    player.gold = 100;
    panel.kind = PanelKind::trade;
    panel.selectedItem = player.bag[3] = item(5, 6, "đá", {}, 10);
    // A prompt's answer is treated according to its title, so the title is taken from the text
    // table. A refusal is recognised by the dialog it opens, which is closed again for the next
    // answer.
    const auto answer = [&](int title, const std::string& text) {
        panel.openPrompt(client.texts->text(title), "", InputMode::number, 9);
        panel.submit(text, "");
        const bool isRefused = client.dialogs->currentDialog != nullptr;
        client.dialogs->closeDialog();
        return !isRefused;
    };
    constexpr int quantity = 331, money = 327;
    EXPECT_FALSE(answer(quantity, "0"));
    EXPECT_FALSE(answer(quantity, "11"));
    EXPECT_TRUE(panel.trade.tradeOffer.empty());
    EXPECT_TRUE(answer(quantity, "4"));
    ASSERT_EQ(panel.trade.tradeOffer.size(), 1u);
    EXPECT_EQ(panel.trade.tradeOffer[0]->quantity, 4);
    EXPECT_EQ(panel.trade.tradeOffer[0]->index, 3);
    EXPECT_FALSE(answer(money, "101"));
    EXPECT_TRUE(answer(money, "100"));
    EXPECT_EQ(panel.trade.tradeMoney, 100);
}

// The ring has 2 * (34 + 23) = 114 places, counted along the edges. Half the glow's size is taken
// off, so place 34 gives x = 34 - 2 = 32, and no place may reach width or height.
TEST(GlowRing, RunsOnceAroundTheRectangle) {
    constexpr int width = 34, height = 23, half = 2;
    EXPECT_EQ(glowOffsetX(0, half, width, height), 0);
    EXPECT_EQ(glowOffsetX(width, half, width, height), width - half);
    for (int place = 0; place < 2 * (width + height); ++place) {
        const int x = glowOffsetX(place, half, width, height), y = glowOffsetY(place, half, width, height);
        EXPECT_TRUE(x >= -half && x < width && y >= -half && y < height) << place;
    }
}

}  // namespace
