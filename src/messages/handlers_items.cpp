/*
 * Applies the server's messages about items to the player's lists and to the panels that show
 * them. Most handlers read their values first, then replace or patch the bag, chest, shop or trade
 * offer, and last have the panel laid out or shown. Trades go through a table of sub-commands,
 * while combinations are sorted out here: opening, choosing, ending, or just a new place. With
 * room for a second panel, shop and trade spread over two, and several steps below depend on which
 * of the two is meant.
 */
#include "messages/handlers_items.h"

#include <algorithm>
#include <string>
#include <utility>
#include <vector>

#include "automation/auto_features.h"
#include "base/logger.h"
#include "base/read_list.h"
#include "gfx/game_font.h"
#include "gfx/text_table.h"
#include "host/client_instance.h"
#include "messages/item_records.h"
#include "messages/message_table.h"
#include "messages/tab_titles.h"
#include "panels/game_panel.h"
#include "panels/panel_shared.h"
#include "requests/request_sender.h"
#include "screens/world/world_screen.h"
#include "ui/top_hint.h"
#include "world/data/item.h"
#include "world/people/character.h"
#include "world/people/npc_character.h"
#include "world/people/players.h"
#include "world/scene.h"

namespace {

/// What a message about the bag or the chest begins with.
namespace ListAction {
constexpr int whole = 0;
// Only the chest reacts to this one; the bag ignores it.
constexpr int openChest = 1;
constexpr int quantity = 2;
}  // namespace ListAction

// Holds a tab between reading and showing, so that a shop can be read completely before the old
// one is cleared. Outside the consignment market pageCount stays 0.
struct ShopTab {
    TabTitle title;
    int pageCount = 0;
    std::vector<ItemPtr> items;
};

/// How a combination ended: the sub-command decides the motion and which pictures come with it.
struct CombineEnd {
    int sub;
    CombineResult result;
    int effectKind;
    // Decides which picture numbers stand in the message, and so how many shorts are read before
    // the place.
    enum class Pictures { ofTheItems, result, inputAndResult, none } pictures;
};
// Sub-command 6, for example, is a success with motion 3, and its message holds two picture
// numbers before the place. 8 shares motion 4 with 7 but is a failure and has no picture.
// Sub-commands outside this table only move the effect.
constexpr CombineEnd combineEnds[] = {
    {2, CombineResult::success, 0, CombineEnd::Pictures::ofTheItems},
    {3, CombineResult::failure, 0, CombineEnd::Pictures::ofTheItems},
    {4, CombineResult::success, 1, CombineEnd::Pictures::result},
    {5, CombineResult::success, 2, CombineEnd::Pictures::result},
    {6, CombineResult::success, 3, CombineEnd::Pictures::inputAndResult},
    {7, CombineResult::success, 4, CombineEnd::Pictures::result},
    {8, CombineResult::failure, 4, CombineEnd::Pictures::none},
};

/// Where a combination is done; each of its messages ends with it.
struct CombinePlace {
    int npcTemplateId = 0;
    int x = 0;
    int y = 0;
};

int readListAction(ClientInstance& client, ByteReader& in) {
    const int action = in.readByte();
    client.logger->debugLog("cAction= " + std::to_string(action));
    return action;
}

// Both values are read before the slot is checked, so the reader moves on even when nothing is
// changed. An index past the end or an empty slot is ignored. Quantity 0 frees the slot: index 3
// with quantity 0 leaves slot 3 empty but keeps the list's length.
void readQuantity(ByteReader& in, std::vector<ItemPtr>& slots) {
    const int index = in.readUnsignedByte();
    const int quantity = in.readInt();
    if (index >= std::ssize(slots) || !slots[index]) return;
    slots[index]->quantity = quantity;
    if (quantity == 0) slots[index] = nullptr;
}

ShopTab readShopTab(ClientInstance& client, ByteReader& in, int shopType) {
    constexpr int emptySlotBytes = 2;
    ShopTab tab;
    tab.title = readTabTitle(in);
    // The page count stands between title and items, and only in the consignment market. Reading
    // it for another shop would take the item count for it.
    if (shopType == ShopType::consignment) tab.pageCount = in.readUnsignedByte();
    tab.items = readList(in, in.readUnsignedByte(), emptySlotBytes,
                         [&](int) { return readShopItem(client, in, shopType); });
    return tab;
}

/// Beside the shop stands the bag, beside the consignment market what the player has put up for sale there.
void openBesideShop(ClientInstance& client, int shopType, std::size_t tabCount) {
    constexpr std::size_t ownOffersTab = 4;
    if (shopType != ShopType::consignment) return client.panel->openSecondBag();
    // The player's own offers are the fifth tab, index 4. With four tabs or fewer there are none
    // to show, and no second panel opens.
    if (tabCount <= ownOffersTab) return;
    GamePanel& ownOffers = client.panelShared->makeSecondPanel();
    ownOffers.openSpecialShop();
    ownOffers.show();
}

// The lines fit the panel's width at the time of the call, so the font given here has to be the
// one they are drawn with.
std::vector<std::string> panelLines(ClientInstance& client, const std::string& text, int font) {
    return client.fonts->font(font).splitToLines(text, client.panelShared->panelWidth);
}

CombinePlace readCombinePlace(ByteReader& in) {
    CombinePlace place;
    place.npcTemplateId = in.readShort();
    place.x = in.readShort();
    place.y = in.readShort();
    return place;
}

// An NPC found on the map wins over the coordinates in the message. The centre is kept relative to
// the camera: an NPC at x 500 with the camera at 420 gives 80. It is worked out once, so a camera
// that moves later doesn't change it. Without the NPC the effect keeps its former npcTemplateId.
void placeCombination(ClientInstance& client, const CombinePlace& place) {
    CombineEffect& effect = client.panel->combineEffect;
    const NpcPtr npc = client.scene->findNpcByTemplate(place.npcTemplateId);
    if (npc) effect.npcTemplateId = place.npcTemplateId;
    effect.centreX = (npc ? npc->x : place.x) - client.scene->camera.x;
    effect.centreY = (npc ? npc->y : place.y) - client.scene->camera.y;
}

void openCombination(ClientInstance& client, ByteReader& in) {
    constexpr int listFont = 2, headerFont = 10;
    const std::string listHint = in.readUTF();
    const std::string instruction = in.readUTF();
    const CombinePlace place = readCombinePlace(in);
    GamePanel& panel = *client.panel;
    // Texts and place are set after this call, so that nothing it resets can wipe them.
    panel.openCombine();
    panel.combineListHint = panelLines(client, listHint, listFont);
    panel.combineInstructionLines = panelLines(client, instruction, headerFont);
    panel.show();
    placeCombination(client, place);
}

void chooseForCombination(ClientInstance& client, ByteReader& in) {
    const std::vector<int> chosen = readList(in, in.readByte(), 1, [&](int) { return in.readByte(); });
    const CombinePlace place = readCombinePlace(in);
    GamePanel& panel = *client.panel;
    panel.clearCombineList();
    // The server's choice is the outer loop, so the list keeps its order and not that of the bag:
    // 7, 2 puts item 7 first. Items are matched by their own index, not by their position in the
    // list, and an index that no item has adds nothing.
    for (const int index : chosen) {
        for (const ItemPtr& item : client.players->getMyCharacter()->bag) {
            if (!item || item->index != index) continue;
            item->highlighted = true;
            panel.combineList.push_back(item);
        }
    }
    // The layout is redone only while its tab is in view.
    if (panel.isShown && panel.tab == 0) panel.layoutCombine();
    placeCombination(client, place);
}

void endCombination(ClientInstance& client, ByteReader& in, const CombineEnd& end) {
    using Pictures = CombineEnd::Pictures;
    constexpr int noPicture = -1;
    // The input's picture comes before the result's, and each is read only if this end has one.
    // The place follows directly, so a wrong kind of pictures in the table would shift all that is
    // read after it.
    const int input = end.pictures == Pictures::inputAndResult ? in.readShort() : noPicture;
    const bool hasResult = end.pictures == Pictures::result || end.pictures == Pictures::inputAndResult;
    const int result = hasResult ? in.readShort() : noPicture;
    // The place is taken over even if no animation follows, hence before the return below.
    placeCombination(client, readCombinePlace(in));
    const AutoFeatures& features = *client.autoFeatures;
    // The next attempt follows at once: the animation would keep the player from stopping it.
    const bool isAutomatic = features.autoCrystallise && features.canCrystallise();
    if (!client.panel->isShown || isAutomatic) return;
    CombineEffect& effect = client.panel->combineEffect;
    effect.state = end.result;
    client.panel->startCombineEffect(end.effectKind);
    if (end.pictures == Pictures::inputAndResult) effect.iconA = input;
    // The pictures are set once the effect has been started. An end without pictures writes -1
    // here, so the result of an earlier combination doesn't show again; with ofTheItems the old
    // value is left alone.
    if (end.pictures != Pictures::ofTheItems) effect.resultIcon = result;
}

}  // namespace

// The text stands last in the message but second in the call, so the three numbers are read into
// locals first.
void onUseItemQuestion(ClientInstance& client, ByteReader& in) {
    const int kind = in.readByte();
    const int where = in.readByte();
    const int index = in.readByte();
    client.panel->confirmUseItem(kind, in.readUTF(), where, index);
}

void onMyEquipment(ClientInstance& client, ByteReader& in) {
    // Other actions are dropped together with the rest of their message.
    if (in.readByte() != ListAction::whole) return;
    const int headId = in.readShort();
    std::vector<ItemPtr> worn = readInventory(client, in);
    // The size is logged before the list is moved away, as its content can't be relied on
    // afterwards.
    client.logger->debugLog("num body = " + std::to_string(worn.size()));
    wearItems(*client.players->getMyCharacter(), headId, std::move(worn));
}

void onMyBag(ClientInstance& client, ByteReader& in) {
    const int action = readListAction(client, in);
    if (action == ListAction::whole) {
        std::vector<ItemPtr> items = readInventory(client, in);
        client.logger->debugLog("numC=" + std::to_string(items.size()));
        fillBag(client, std::move(items));
    } else if (action == ListAction::quantity) {
        readQuantity(in, client.players->getMyCharacter()->bag);
        // Counted again because the amount has changed and the slot may have become empty.
        countBag(client);
    }
}

void onMyChest(ClientInstance& client, ByteReader& in) {
    const int action = readListAction(client, in);
    if (action == ListAction::whole) {
        fillChest(client, readInventory(client, in));
    } else if (action == ListAction::openChest) {
        const bool mayUse = in.readByte() == 1;
        client.panel->openChest();
        // Set after openChest(), so that opening can't overwrite what the server allows.
        client.panel->chestExtraCommands = mayUse;
        client.panel->show();
    } else if (action == ListAction::quantity) {
        readQuantity(in, client.players->getMyCharacter()->box);
        countChest(client);
    }
}

void onShop(ClientInstance& client, ByteReader& in) {
    constexpr int leastTabBytes = 3;
    constexpr int bagTitle = 204, buyGreeting = 345, learnGreeting = 346;
    const int shopType = in.readByte();
    // All tabs are read before the lists below are cleared. A tab takes at least three bytes: two
    // for an empty title and one for its item count.
    std::vector<ShopTab> tabs = readList(in, in.readUnsignedByte(), leastTabBytes,
                                         [&](int) { return readShopTab(client, in, shopType); });

    Character& player = *client.players->getMyCharacter();
    GamePanel& panel = *client.panel;
    const bool hasSecond = client.panelShared->hasRoomForSecond();
    player.shopItems.clear();
    panel.shopTabTitles.clear();
    panel.consignPageCount.clear();
    // Titles, page counts and item lists are filled side by side, so the same index means the same
    // tab in all three. Only the items are moved out, and the size of tabs is still used below.
    for (ShopTab& tab : tabs) {
        panel.shopTabTitles.push_back(tab.title);
        panel.consignPageCount.push_back(tab.pageCount);
        player.shopItems.push_back(std::move(tab.items));
        compareWithWorn(client, player.shopItems.back());
    }
    panel.consignPage.assign(tabs.size(), 0);
    // With one panel the bag becomes a last tab of the shop: three tabs give four titles but still
    // three item lists, so the last title has no entry in shopItems.
    if (!hasSecond) {
        const TextTable::Texts& bag = client.texts->list(bagTitle);
        panel.shopTabTitles.push_back({bag[0], bag[1]});
    }
    client.panelShared->shopGreeting =
        client.texts->text(shopType == ShopType::learning ? learnGreeting : buyGreeting);

    TabTitles& titles = panel.titlesOf(PanelKind::shop);
    // This is a copy, so the cut below shortens only the titles on display and leaves
    // shopTabTitles whole.
    titles = panel.shopTabTitles;
    // With two panels the own offers, the fifth tab, stand in the second one, so four titles
    // remain. With one panel a market of five tabs has six titles, and the cut to five removes the
    // bag.
    const std::size_t marketTabs = hasSecond ? 4 : 5;
    if (shopType == ShopType::consignment && titles.size() > marketTabs) titles.resize(marketTabs);
    panel.openShop(shopType);
    if (hasSecond) openBesideShop(client, shopType, tabs.size());
    panel.show();
}

void onTrade(ClientInstance& client, ByteReader& in) {
    runRow(tradeMessages, in.readByte(), client, in);
}

void onTradeInvite(ClientInstance& client, ByteReader& in) {
    client.world->showTradeQuestion(in.readInt());
}

void onTradeOpen(ClientInstance& client, ByteReader& in) {
    const int partnerId = in.readInt();
    const CharacterPtr partner = client.scene->findCharById(partnerId);
    // The partner may have left the map by now; then no panel opens and nothing is requested.
    if (!partner) return;
    client.panel->openTrade(partner);
    client.panel->show();
    client.requests->requestPlayerInfo(partnerId);
}

void onTradeItemWithdrawn(ClientInstance& client, ByteReader& in) {
    std::vector<ItemPtr>& offer = client.panel->tradeOffer;
    // The place is read in the capture, which runs once when the lambda is made. Read inside the
    // body, it would take another byte for each item compared.
    const auto withdrawn = std::ranges::find_if(
        offer, [place = in.readByte()](const ItemPtr& item) { return item && item->index == place; });
    if (withdrawn == offer.end()) return;
    offer.erase(withdrawn);
    constexpr int ownOfferTab = 1;
    // The list is laid out again only if the player is looking at it; the offer itself has changed
    // in any case.
    if (client.panel->tab == ownOfferTab) client.panel->layoutTradeList(OfferSide::own);
}

void onTradePartnerOffer(ClientInstance& client, ByteReader& in) {
    constexpr int leastItemBytes = 7;
    constexpr int partnersTab = 2;
    const int money = in.readInt();
    std::vector<ItemPtr> items =
        readList(in, in.readByte(), leastItemBytes, [&](int) { return readTradeItem(client, in); });
    // Empty items go before the comparison with the worn ones, so neither that nor the trade list
    // meets a null.
    std::erase(items, nullptr);
    compareWithWorn(client, items);

    GamePanel& panel = *client.panel;
    // The partner's offer goes to the second panel if there is one. Otherwise shownIn and panel
    // are the same object.
    GamePanel& shownIn = client.panel2 ? *client.panel2 : panel;
    panel.tradePartnerLocked = shownIn.tradePartnerLocked = true;
    // This has to come before the new items are stored: with a single panel, clearing afterwards
    // would wipe them.
    panel.tradePartnerOffer.clear();
    shownIn.tradePartnerOffer = std::move(items);
    shownIn.tradePartnerMoney = money;
    // A second panel is laid out whatever tab the first one shows. A single panel waits until the
    // partner's tab is chosen.
    if (client.panel2 || panel.tab == partnersTab) shownIn.layoutTradeList(OfferSide::partner);
}

void onTradeEnd(ClientInstance& client, ByteReader&) {
    client.topHint->clearTopHint();
    GamePanel& panel = *client.panel;
    // A panel of another kind, opened in the meantime, is left open.
    if (!panel.isShown || panel.kind != PanelKind::trade) return;
    panel.showGuard = 0;  // that is for taps
    panel.back();
}

void onCombine(ClientInstance& client, ByteReader& in) {
    constexpr int open = 0, choose = 1;
    const int sub = in.readByte();
    if (sub == open) return openCombination(client, in);
    if (sub == choose) return chooseForCombination(client, in);
    // Opening and choosing have returned by now. What isn't in the table either, such as 9, holds
    // just a place.
    const auto end = std::ranges::find(combineEnds, sub, &CombineEnd::sub);
    if (end != std::end(combineEnds)) return endCombination(client, in, *end);
    placeCombination(client, readCombinePlace(in));
}
