/*
 * Lays out, paints and handles the shop panel in its several modes, and the market's list of the
 * player's own goods. The tab, or the panel kind for own goods, picks a vector from PanelShared;
 * layout, painting and selection all reach it through shopGoods, so they agree on what a row
 * holds. Painting writes prices from the right first and then gives name and options the room that
 * is left. A selection collects commands in a ShopMenu, whose choice depends on the shop mode, the
 * prices and the item's state.
 */
#include <algorithm>
#include <array>

#include "base/mod_texts.h"
#include "base/step_clock.h"
#include "gfx/draw_anchors.h"
#include "gfx/draw_surface.h"
#include "gfx/game_display.h"
#include "gfx/game_font.h"
#include "gfx/hud_images.h"
#include "gfx/picture_files.h"
#include "gfx/region_transform.h"
#include "gfx/small_image_source.h"
#include "gfx/text_keys.h"
#include "gfx/text_table.h"
#include "host/app.h"
#include "host/client_instance.h"
#include "panels/game_panel.h"
#include "panels/item_row.h"
#include "panels/list_rows.h"
#include "panels/panel_actions.h"
#include "panels/panel_shared.h"
#include "panels/shop_goods.h"
#include "world/data/item.h"
#include "world/people/character.h"
#include "world/people/players.h"

namespace {

constexpr int shopIconWidth = 24;
constexpr std::size_t ownGoods = 4;  ///< the market's list of what the player sells
// Differs from 0, which is a real price: in offerGoods two zeros mean free, while -1 withholds
// that currency.
constexpr int notForSale = -1;

// Values of Item::shopFlag. Their order counts, because paintShopItem tests for "not yet sold"
// with <= selling.
enum ConsignState { unlisted = 0, selling = 1, sold = 2 };

/// The player's own things stand in the list: in the market's second panel, or on the last tab where there is
/// no room for one.
bool showsOwnGoods(const GamePanel& panel) {
    return panel.kind == PanelKind::ownConsignment || panel.isOwnGoodsTab();
}
bool isMarket(const GamePanel& panel) {
    return panel.shop.shopMode == shopKind::market;
}

void paintHint(const GamePanel& panel, DrawSurface& g, int text, int y) {
    panel.client.fonts->font(14).drawString(g, panel.client.texts->text(text), panel.listX + panel.listW / 2,
                                            y, alignCentre);
}

/// Beyond its ends the market's list says that another page comes.
void paintPullHints(const GamePanel& panel, DrawSurface& g) {
    constexpr int pulledFar = 50;
    const int middle = panel.listX + panel.listW / 2;
    const int bottom = panel.listY + panel.listH;
    // Positive when scrolled past the end: scrollY 330 with a maximum of 300 gives 30 and shows
    // the text, while more than 50 shows the loading icon. The upper end works alike with negative
    // scrollY.
    const int beyondEnd = panel.scrollY - panel.scrollMaxY;
    if (panel.scrollY < -pulledFar)
        panel.client.pictures->paintLoadingIcon(middle, panel.listY + 30, g);
    else if (panel.scrollY < 0)
        paintHint(panel, g, textKey::pullDown, panel.listY + 15);
    if (beyondEnd > pulledFar)
        panel.client.pictures->paintLoadingIcon(middle, bottom - 30, g);
    else if (beyondEnd > 0)
        paintHint(panel, g, textKey::pullUp, bottom - 25);
}

/// Paints prices at a row's right end, and keeps in mind where the texts beside them have to stop.
struct PriceTags {
    const GamePanel& panel;
    DrawSurface& g;
    int y;
    // The members below are initialised from this one, so it has to stay declared before them.
    int right = panel.listX + panel.listW;
    int pictureX = right - 7;
    int textX = right - 15;
    // Where the first and second text line must stop. With listX 0 and listW 170 both start at
    // 165, and write() moves them left.
    std::array<int, 2> lineEnds = {right - 5, right - 5};

    void write(const std::string& text, int x, int textY, int font) {
        constexpr int secondLine = 11, gap = 4;
        const GameFont& letters = panel.client.fonts->font(font);
        letters.drawString(g, text, x, y + textY, alignRight);
        // Texts placed above 11 count for the first line, those from 11 on for the second.
        int& end = lineEnds[textY < secondLine ? 0 : 1];
        // A text 30 wide that ends at 155 leaves 155 - 30 - 4 = 121 for the line beside it. Taking
        // the minimum lets several tags share a line without giving back room.
        end = std::min(end, x - letters.measureWidth(text) - gap);
    }
    void paint(const ImagePtr& picture, int pictureY, const std::string& text, int textY, int font) {
        g.drawImage(picture, pictureX, y + pictureY, DrawAnchors::CENTER);
        write(text, textX, textY, font);
    }
};

/// A price as the list of goods has it: gold above gems, each only where it is asked for.
void paintPrices(PriceTags& tags, const Item& item) {
    const GamePanel& panel = tags.panel;
    const ClientInstance& client = panel.client;
    const HudImages& pictures = *client.hudImages;
    const Character& player = *client.players->getMyCharacter();
    const bool isInMarket = isMarket(panel);
    // The second client writes all amounts short, and marks what is too dear in the shops, not in the market.
    const bool isPrimary = client.isPrimary();
    // The primary client thus marks dear prices in the market alone, and the other client in the
    // shops alone.
    const bool marksDear = isInMarket == isPrimary;
    const auto amount = [&](std::int64_t value) {
        return isInMarket || !isPrimary ? client.texts->formatShortNumber(value)
                                        : client.texts->formatMoneyShort(value);
    };
    const bool hasGold = item.goldPrice >= 1;
    if (hasGold)
        tags.paint(isInMarket ? pictures.goldBarImage : pictures.goldImage, 7, amount(item.goldPrice), 1,
                   marksDear && player.tokenItemCount < item.goldPrice ? 1 : 4);
    if (item.gemPrice >= 1)
        tags.paint(pictures.gemImage, hasGold ? 18 : 7, amount(item.gemPrice), hasGold ? 12 : 1,
                   marksDear && player.gems < item.gemPrice ? 1 : 7);
}

/// What has become of a thing that the player sells.
void paintConsignState(PriceTags& tags, const Item& item) {
    const ClientInstance& client = tags.panel.client;
    // A thing not yet listed gets no tag, so its name and options keep the full width.
    if (item.shopFlag != selling && item.shopFlag != sold) return;
    const bool isSold = item.shopFlag == sold;
    tags.write(client.texts->text(isSold ? textKey::isSold : textKey::isSelling), tags.right - 5, 1,
               isSold ? 2 : 17);
    const HudImages& pictures = *client.hudImages;
    // Moved for the price below; the state text above has already been written against the right
    // edge.
    tags.pictureX = tags.right - 10;
    tags.textX = tags.right - 17;
    // A gold price goes before one in gems if both are set. The test is against -1, so a price of
    // 0 is still painted.
    if (item.goldPrice != notForSale)
        tags.paint(pictures.goldBarImage, isSold ? 17 : 19, client.texts->formatShortNumber(item.goldPrice),
                   isSold ? 11 : 13, 4);
    else if (item.gemPrice != notForSale)
        tags.paint(pictures.lockedGemImage, 17, client.texts->formatShortNumber(item.gemPrice), 11, 1);
}

void paintShopItem(const GamePanel& panel, DrawSurface& g, const Item& item, int y) {
    const ClientInstance& client = panel.client;
    FontSet& fonts = *client.fonts;
    const int x = panel.listX;
    const bool isInMarket = isMarket(panel);
    const bool isOwn = isInMarket && showsOwnGoods(panel);
    const bool isMarked = item.shopMarker != 0 && isInMarket && !isOwn;

    // All tags have to be written before lineEnds is read further down, or the name would run into
    // the prices.
    PriceTags tags{panel, g, y};
    if (item.ticketPrice > 0) {
        constexpr int wider = 4;  // an item's picture, wider than those of the money
        client.smallImages->drawSmallImage(g, item.priceIconId, tags.pictureX - wider, y + 11,
                                           RegionTransform::none, DrawAnchors::CENTER);
        tags.write(client.texts->formatMoneyShort(item.ticketPrice), tags.textX - 2 * wider, 1, 2);
    }
    if (isOwn)
        paintConsignState(tags, item);
    else if (item.expiry == 0)
        paintPrices(tags, item);

    constexpr int textX = shopIconWidth + 7;
    // With x 0 and a line end of 121, the name starts at 31 and has 90 pixels.
    const auto [nameEnd, optionEnd] = tags.lineEnds;
    fonts.drawLineWithin(g, {itemNameFont(item, isMarked ? 7 : 12), itemNameText(item)}, x + textX, y + 1,
                         alignLeft, nameEnd - x - textX);
    // A sold thing in the market leaves out its option line.
    if (!isInMarket || item.shopFlag <= selling)
        paintOptionLine(panel, g, item, OptionLine::first, x + textX, y + 11, optionEnd - x - textX);

    client.smallImages->drawSmallImage(g, item.itemTemplate->iconId, x + shopIconWidth / 2, y + 11,
                                       RegionTransform::none, DrawAnchors::CENTER);
    paintQuantity(panel, g, item, fonts.font(32), x + shopIconWidth, y + 23, shopIconWidth);
    // Shown during steps 6 to 9 of every ten.
    if (item.blink && client.stepClock->stepCounter % 10 > 5)
        g.drawImage(client.panelShared->newMarkImage, x + shopIconWidth / 2, y + 19, DrawAnchors::CENTER);
}

/// Collects the commands of a row's menu.
struct ShopMenu {
    GamePanel& panel;
    // Held by reference, so the item must outlive the menu. Each command made by offer() is given
    // the item as well.
    const ItemPtr& item;
    std::vector<CommandPtr> commands;

    const std::string& text(int key) const { return panel.client.texts->text(key); }
    std::string amount(std::int64_t value) const { return panel.client.texts->formatShortNumber(value); }

    void offer(const std::string& caption, panelAction::Id action) {
        commands.push_back(panel.makeCommand(caption, action, item));
    }
    void offerForGold(panelAction::Id action) {
        offer(text(textKey::buyFor) + "\n" + amount(item->goldPrice) + "\n" + text(textKey::gold), action);
    }
    void offerForGems(panelAction::Id action) {
        offer(text(textKey::buyFor) + "\n" + amount(item->gemPrice) + "\n" + text(textKey::gems), action);
    }
    void offerMany() {
        offer(panel.client.app.modTexts->buyTwenty, panelAction::buyRepeatedly);
        offer("Mua số\nlượng", panelAction::buyMany);
    }
    void offerOwn();
    void offerGoods();
};

void ShopMenu::offerOwn() {
    // The option's id; an item that carries it is consigned for gems, and any other for gold.
    constexpr int sellsForGems = 87;
    switch (item->shopFlag) {
        case sold: offer(text(textKey::collect), panelAction::collectConsignment); break;
        case selling:
            offer(text(textKey::cancelConsignment), panelAction::cancelConsignment);
            offer(text(textKey::moveUp), panelAction::moveConsignmentUp);
            break;
        case unlisted:
            if (item->hasOption(sellsForGems))
                offer(text(textKey::sellForGems), panelAction::consignForGems);
            else
                offer(text(textKey::sellForGold), panelAction::consignForGold);
            break;
        default: break;
    }
}

void ShopMenu::offerGoods() {
    const int mode = panel.shop.shopMode;
    // The order of these branches matters. A ticket price goes before the mode, and one below 1
    // offers nothing at all.
    if (item->showTicketPrice) {
        if (item->ticketPrice < 1) return;
        offer(text(textKey::buyFor) + "\n" + amount(item->ticketPrice), panelAction::buyForTickets);
        offerMany();
    } else if (mode == shopKind::box) {
        offer(text(textKey::take), panelAction::takeFromBox);
        offer(text(textKey::erase), panelAction::deleteFromBox);
        offer(text(textKey::takeAll), panelAction::takeAllFromBox);
    } else if (item->goldPrice == 0 && item->gemPrice == 0) {
        // Two zero prices mean either a skill, whose cost in potential stands in expiry, or
        // something free, which goes through the action for gold.
        if (item->expiry != 0)
            offer(text(textKey::learnFor) + "\n" + panel.client.texts->formatMoneyShort(item->expiry) +
                      " \n" + text(textKey::potential),
                  panelAction::learn);
        else
            offer(text(textKey::take) + "\n" + text(textKey::free), panelAction::buyForGold);
    } else if (mode == shopKind::market) {
        // With gold at -1 and gems at 500 the menu offers gems alone; with both set it offers
        // both.
        if (item->goldPrice != notForSale) offerForGold(panelAction::buyConsignedForGold);
        if (item->gemPrice != notForSale) offerForGems(panelAction::buyConsignedForGems);
    } else if (mode == shopKind::event) {
        // Here the two box actions serve as buying for gold and for gems, so their handlers have
        // to look at the shop mode.
        if (item->goldPrice > 0) offerForGold(panelAction::takeFromBox);
        if (item->gemPrice > 0) offerForGems(panelAction::deleteFromBox);
    } else {
        if (item->goldPrice > 0) offerForGold(panelAction::buyForGold);
        if (item->gemPrice > 0) offerForGems(panelAction::buyForGems);
        // Buying in numbers is offered once, however many currencies the item has, and not at all
        // without a positive price.
        if (item->goldPrice > 0 || item->gemPrice > 0) offerMany();
    }
}

}  // namespace

const std::vector<ItemPtr>& shopGoods(const GamePanel& panel) {
    // Lets the function return a reference even when the tab has no list. Callers must not keep
    // the reference across a change of the shop's lists.
    static const std::vector<ItemPtr> none;
    const auto& lists = panel.client.panelShared->shopItems;
    // A negative tab becomes a huge index by the cast and so ends at the empty list below.
    const auto list =
        panel.kind == PanelKind::ownConsignment ? ownGoods : static_cast<std::size_t>(panel.tab);
    return list < lists.size() ? lists[list] : none;
}

ItemPtr shopItemAt(const GamePanel& panel, int row) {
    return entryAt(shopGoods(panel), row);
}

void GamePanel::openShop(int mode) {
    setType(PanelKind::shop, PanelPlacement::left);
    // Tab and mode are set before the layout, which takes its row count from the tab's list.
    tab = 0;
    shop.shopMode = mode;
    layoutShop();
}

void GamePanel::openSpecialShop() {
    setType(PanelKind::ownConsignment, PanelPlacement::right);
    // The own goods panel has to be in market mode, as isMarket() reads the mode and not the panel
    // kind.
    shop.shopMode = shopKind::market;
    layoutSpecialShop();
}

void GamePanel::layoutShop() {
    if (isBagTab()) {
        layoutBag();
        return;
    }
    layoutSpecialShop();
}

void GamePanel::layoutSpecialShop() {
    layoutRows(*this, shopGoods(*this).size());
}

void GamePanel::paintShop(DrawSurface& g) {
    if (isBagTab()) {
        paintBagList(g);
        return;
    }
    const std::vector<ItemPtr>& goods = shopGoods(*this);
    g.setClip(listX, listY, listW, listH);
    // Shown in touch mode for what others sell; the player's own list gets no paging hints.
    if (isMarket(*this) && !showsOwnGoods(*this) && client.display->isTouch) paintPullHints(*this, g);
    if (isMarket(*this) && goods.empty()) {
        // An empty list in any other mode simply paints no rows.
        paintHint(*this, g, textKey::nothingOnSale, listY + listH / 2 - 10);
        return;
    }
    paintRows(*this, g, [&](const ListRow& row) {
        fillRow(g, row, shopIconWidth + 2, placement == PanelPlacement::right ? 3 : 0);
        fillIconCell(g, row, shopIconWidth);
        // An entry may be null or lack its template; its row then keeps the background without any
        // content.
        const ItemPtr item = shopItemAt(*this, row.index);
        if (item && item->itemTemplate) paintShopItem(*this, g, *item, row.y);
    });
}

void GamePanel::selectShopItem() {
    // Cleared before the row is tested, so that leaving early does not keep the last selection.
    selectedItem = nullptr;
    if (selectedRow < 0) return;
    // On the bag tab of a goods shop the row stands for one of the player's things, and the menu
    // offers to sell it.
    const bool buysBack = isBagTab() && shop.shopMode == shopKind::goods;
    const ItemPtr item = buysBack ? ownItemInRow(selectedRow) : shopItemAt(*this, selectedRow);
    ShopMenu menu{*this, item, {}};
    if (item && buysBack)
        menu.offer(client.texts->text(textKey::sell), panelAction::sell);
    else if (item && showsOwnGoods(*this))
        menu.offerOwn();
    else if (item)
        menu.offerGoods();
    // Called even without an item, and then with an empty list of commands.
    showItemMenu(*this, item, menu.commands);
}
