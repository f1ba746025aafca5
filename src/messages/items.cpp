/*
 * Handles messages about what the player wears, carries, stores, buys and puts up for sale. The
 * usual path is to read the message into local values with the readers of item_records, check them
 * against the present lists, and only then change the character or the panels. Shop tabs live in
 * two places that must keep the same index: the items in panelShared->shopItems, the titles and
 * page numbers in panel.shop. onShop builds both, and onConsign later replaces one page of one
 * tab, so it depends on the sizes onShop has set.
 */
#include <iterator>
#include <memory>
#include <string>
#include <utility>
#include <vector>

#include "base/byte_reader.h"
#include "base/logger.h"
#include "base/read_list.h"
#include "gfx/text_keys.h"
#include "gfx/text_table.h"
#include "host/client_instance.h"
#include "messages/field_readers.h"
#include "messages/item_records.h"
#include "messages/message_topics.h"
#include "panels/game_panel.h"
#include "panels/panel_shared.h"
#include "panels/shop_goods.h"
#include "requests/command_codes.h"
#include "world/data/item.h"
#include "world/data/item_templates.h"
#include "world/people/character.h"
#include "world/people/players.h"

namespace {

/// What a message about the bag or the chest begins with.
namespace ListAction {
// Not every list takes each action: worn items answer to whole alone, and the bag ignores
// openChest.
constexpr int whole = 0;
constexpr int openChest = 1;
constexpr int quantity = 2;
}  // namespace ListAction

// Holds a tab between reading and showing, so that onShop can finish reading before it touches the
// panel. pageCount stays 0 outside the market.
struct ShopTab {
    TabTitle title;
    int pageCount = 0;
    std::vector<ItemPtr> items;
};

int readListAction(ClientInstance& client, ByteReader& in) {
    const int action = in.readByte();
    client.logger->debugLog("cAction= " + std::to_string(action));
    return action;
}

void readQuantity(ByteReader& in, std::vector<ItemPtr>& slots) {
    const int index = in.readPlace();
    const int quantity = in.readInt();
    if (index >= std::ssize(slots) || !slots[index]) return;
    // Items are shared pointers, so whoever still holds this one sees the quantity 0 too, even
    // though the slot is emptied next.
    slots[index]->quantity = quantity;
    if (quantity == 0) slots[index] = nullptr;
}

ShopTab readShopTab(ClientInstance& client, ByteReader& in, int shopType) {
    ShopTab tab;
    tab.title = readTabTitle(in);
    if (shopType == shopKind::market) tab.pageCount = in.readCount();
    tab.items =
        readList(in, in.readCount(), emptyItemBytes, [&](int) { return readShopItem(client, in, shopType); });
    return tab;
}

/// Beside the shop stands the bag, beside the consignment market what the player has put up for sale there.
void openBesideShop(ClientInstance& client, int shopType, std::size_t tabCount) {
    // This is an index, so the market needs at least five tabs before the second panel opens; with
    // four, nothing is opened.
    constexpr std::size_t ownOffersTab = 4;
    if (shopType != shopKind::market) return client.panel->openSecondBag();
    if (tabCount <= ownOffersTab) return;
    GamePanel& ownOffers = client.panelShared->makeSecondPanel();
    ownOffers.openSpecialShop();
    ownOffers.show();
}

void handleItemOptions(ClientInstance& client, ByteReader& in) {
    const auto slot = static_cast<std::size_t>(in.readPlace());
    // These two fields aren't used but have to be read to reach the options.
    in.readInt();
    in.readByte();
    const std::vector<ItemPtr>& worn = client.players->getMyCharacter()->equipment;
    if (slot >= worn.size() || !worn[slot]) return;
    constexpr int optionBytes = 3;
    std::vector<ItemOption>& options = worn[slot]->options;
    options.clear();
    // The options come without a count and run to the end of the message. With 7 bytes left, two
    // options are read and the last byte stays.
    while (in.available() >= optionBytes) {
        const int id = in.readUnsignedByte();
        options.emplace_back(client, id, in.readUnsignedShort());
    }
}

// The id precedes the text on the wire but follows it in the call, so it is read beforehand; the
// call itself contains a single read.
void onSellConfirm(ClientInstance& client, ByteReader& in) {
    const int itemType = in.readByte();
    const int itemId = in.readShort();
    client.panel->confirmSell(itemType, in.readUTF(), itemId);
}

void onUseItemQuestion(ClientInstance& client, ByteReader& in) {
    const int kind = in.readByte();
    const int where = in.readByte();
    const int index = in.readPlace();
    client.panel->confirmUseItem(kind, in.readUTF(), where, index);
}

void onMyEquipment(ClientInstance& client, ByteReader& in) {
    if (in.readByte() != ListAction::whole) return;
    const int headId = in.readShort();
    std::vector<ItemPtr> worn = readInventory(client, in);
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
        // The totals derive from the bag, so a single changed quantity needs a recount too. The
        // chest has no such totals.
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
        client.panel->chestExtraCommands = mayUse;
        client.panel->show();
    } else if (action == ListAction::quantity) {
        readQuantity(in, client.players->getMyCharacter()->box);
    }
}

void onShop(ClientInstance& client, ByteReader& in) {
    constexpr int leastTabBytes = 3;
    const int shopType = in.readByte();
    std::vector<ShopTab> tabs =
        readList(in, in.readCount(), leastTabBytes, [&](int) { return readShopTab(client, in, shopType); });

    GamePanel& panel = *client.panel;
    PanelShared& shared = *client.panelShared;
    // Asked once, because the extra bag tab, the limit on market tabs and the second panel must
    // all follow the same answer.
    const bool hasSecond = shared.hasRoomForSecond();
    const bool isSeen = panel.isOpenAs(PanelKind::shop) && panel.shop.shopMode == shopType;
    // Title, tab and scroll are copied here because panel.shop is reset below and the shop is
    // opened anew.
    const TabTitles lastTitles = panel.shop.shopTabTitles;
    const int lastTab = panel.tab;
    const std::vector<int> lastScroll = panel.tabScrollY;
    shared.shopItems.resize(tabs.size());
    panel.shop = {};
    for (std::size_t i = 0; i < tabs.size(); ++i) {
        panel.shop.shopTabTitles.push_back(tabs[i].title);
        panel.shop.consignPageCount.push_back(tabs[i].pageCount);
        if (shopType == shopKind::box)  // a present is taken by its place
            replaceItems(shared.shopItems[i], std::move(tabs[i].items));
        else  // an open question holds the old thing with the old price
            shared.shopItems[i] = std::move(tabs[i].items);
    }
    panel.shop.consignPage.assign(tabs.size(), 0);
    // Without room for a second panel the bag becomes one more tab of the shop: three tabs of
    // goods give four titles but still three lists in shopItems.
    if (!hasSecond) {
        const TextTable::Texts& bag = client.texts->list(textKey::bagTab);
        panel.shop.shopTabTitles.push_back({bag[0], bag[1]});
    }
    shared.shopGreeting =
        client.texts->text(shopType == shopKind::skills ? textKey::whatToLearn : textKey::whatToBuy);

    TabTitles& titles = panel.titlesOf(PanelKind::shop);
    titles = panel.shop.shopTabTitles;
    // For a market of five tabs, the fifth title is cut if there is a second panel to show that
    // tab. Without one, the bag makes six titles and is itself cut.
    const std::size_t marketTabs = hasSecond ? 4 : 5;
    if (shopType == shopKind::market && titles.size() > marketTabs) titles.resize(marketTabs);
    panel.openShop(shopType);
    // The same shop with the same titles counts as a refresh, so the player keeps his tab and
    // scroll position. This has to come after openShop, or the layout would be made for the old
    // state.
    if (isSeen && panel.shop.shopTabTitles == lastTitles) {  // something has been taken from it
        panel.tab = lastTab;
        panel.tabScrollY = lastScroll;
        panel.layoutShop();
        panel.appearAtOnce();
    }
    if (hasSecond) openBesideShop(client, shopType, tabs.size());
    panel.show();
}

void onItemUpdate(ClientInstance& client, ByteReader& in) {
    constexpr int worn = 0, inBag = 1, unchanged = -1;
    const int place = in.readByte();
    const int index = in.readPlace();
    const int templateId = in.readShort();
    // With template id -1 the message ends here for this handler, and the slot stays as it is.
    if (templateId == unchanged) return;
    const int quantity = in.readInt();
    const std::string info = in.readUTF();
    const std::string content = in.readUTF();
    std::vector<ItemOption> options = readItemOptions(client, in, in.readCountOrNone());

    Character& player = *client.players->getMyCharacter();
    const ItemTemplatePtr itemTemplate = client.itemTemplates->get(templateId);
    std::vector<ItemPtr>& slots = place == inBag ? player.bag : player.equipment;
    if ((place != worn && place != inBag) || index >= std::ssize(slots) || !itemTemplate) return;
    ItemPtr& item = slots[static_cast<std::size_t>(index)];
    // Another kind of item gets a new object, so holders of the old pointer keep the old thing.
    // The same kind is updated in place.
    if (!item || item->itemTemplate != itemTemplate) {
        item = std::make_shared<Item>();
        item->index = index;
        item->itemTemplate = itemTemplate;
    }
    item->quantity = quantity;
    item->infoText = info;
    item->contentText = content;
    // An empty list leaves the options as they were; this message can't take them away.
    if (!options.empty()) item->options = std::move(options);
    if (place != inBag) return;
    countBag(client);
}

void onConsign(ClientInstance& client, ByteReader& in) {
    const int tab = in.readByte();
    client.logger->debugLog("t Indxe= " + std::to_string(tab));
    const int pageCount = in.readCount();
    const int page = in.readPlace();
    client.logger->debugLog("max page= " + std::to_string(pageCount) + " curr page= " + std::to_string(page));
    std::vector<ItemPtr> items =
        readList(in, in.readCount(), emptyItemBytes, [&](int) { return readConsignItem(client, in); });

    GamePanel& panel = *client.panel;
    auto& tabs = client.panelShared->shopItems;
    const auto place = static_cast<std::size_t>(tab);
    if (panel.shop.shopMode != shopKind::market) return;  // another shop has been opened since
    // consignPageCount needs no test of its own, since onShop gives it one entry for each tab, as
    // it does consignPage.
    if (tab < 0 || place >= tabs.size() || place >= panel.shop.consignPage.size()) return;
    panel.shop.consignPageCount[place] = pageCount;
    panel.shop.consignPage[place] = page;
    tabs[place] = std::move(items);
    client.panelShared->shopGreeting = client.texts->text(textKey::whatToBuy);
    // The second panel may show the player's own offers, so it is laid out again whichever tab the
    // page belongs to.
    if (client.panel2 && client.panel2->kind == PanelKind::ownConsignment) client.panel2->layoutSpecialShop();
    if (place < panel.tabSelectedRow.size()) panel.tabSelectedRow[place] = -1;  // that was another thing
    if (!panel.isShop() || panel.tab != tab) return;  // the list that is seen hasn't changed
    panel.layoutShop();
    panel.scrollY = panel.scrollTargetY = 0;
}

// Rows that don't name AnsweredBy take the default of MessageRow.
constexpr MessageRow itemTable[] = {
    {Cmd::equippedItemOptions, "EQUIPPED_ITEM_OPTIONS", handleItemOptions},
    {Cmd::useItemQuestion, "USE_ITEM_QUESTION", onUseItemQuestion},
    {Cmd::myEquipment, "MY_EQUIPMENT", onMyEquipment},
    {Cmd::myBag, "MY_BAG", onMyBag},
    {Cmd::myChest, "MY_CHEST", onMyChest},
    {Cmd::shop, "SHOP", onShop},
    {Cmd::sellConfirm, "SELL_CONFIRM", onSellConfirm},
    {Cmd::itemUpdate, "ITEM_UPDATE", onItemUpdate, AnsweredBy::controller2},
    {Cmd::consign, "CONSIGN", onConsign, AnsweredBy::controller2},
};

}  // namespace

const TopicRows itemRows = itemTable;
