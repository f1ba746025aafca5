/*
 * Shows and runs a trade inside the game panel, with tabs for the bag, the own offer and the
 * partner's offer. An offer is a list of items followed by the rows of TradeRow, which painting
 * and selection find by subtracting the number of items from the row index. panel.trade holds both
 * offers, the locks and tradeDone. Both sides lock first, then done becomes possible and asks
 * before it acts; cancelling a lock leaves the trade. If a second panel fits, the partner's offer
 * goes there.
 */
#include <string>

#include "base/text_util.h"
#include "gfx/draw_anchors.h"
#include "gfx/draw_surface.h"
#include "gfx/game_display.h"
#include "gfx/game_font.h"
#include "gfx/hud_images.h"
#include "gfx/text_keys.h"
#include "gfx/text_table.h"
#include "host/client_instance.h"
#include "panels/game_panel.h"
#include "panels/list_rows.h"
#include "panels/panel_actions.h"
#include "panels/panel_shared.h"
#include "requests/request_sender.h"
#include "ui/dialogs.h"
#include "ui/text_field.h"
#include "ui/top_hint.h"
#include "world/data/item.h"

namespace {

// Rows below the offered items
enum TradeRow { moneyRow, lockRow, doneRow, tradeRowCount };

const std::vector<ItemPtr>& offerOf(const GamePanel& panel, OfferSide side) {
    return side == OfferSide::own ? panel.trade.tradeOffer : panel.trade.tradePartnerOffer;
}

TabTitles tradeTitles(const GamePanel& panel, std::initializer_list<int> lists) {
    TabTitles titles;
    for (const int key : lists) titles.push_back(tabTitleOf(panel.client.texts->list(key)));
    return titles;
}

void paintTradeMoney(const GamePanel& panel, DrawSurface& g, const ListRow& row, std::int64_t money) {
    ClientInstance& client = panel.client;
    const int boxColour = row.selected ? 0x6F6455 : iconBoxColour;
    // A locked row keeps its colour even when selected. The icon cell is 34 wide and this one
    // starts at 36, which leaves a gap of 2.
    fillCell(g, row.x + 36, row.y, row.width - 36, row.height,
             panel.trade.tradeLocked ? lockedRowColour
             : row.selected          ? rowSelectedColour
                                     : rowColour);
    fillCell(g, row.x, row.y, 34, row.height, panel.trade.tradeLocked ? lockedRowColour : boxColour);
    g.drawImage(client.hudImages->goldImage, row.x + 17, row.y + 11, DrawAnchors::CENTER);
    client.fonts->font(12).drawString(g, client.texts->text(textKey::tradeMoney), row.x + 41, row.y,
                                      alignLeft);
    client.fonts->font(12).drawString(g, formatThousandsLong(money) + " " + client.texts->text(textKey::gold),
                                      row.x + 41, row.y + 11, alignLeft);
}

void paintTradeButton(const GamePanel& panel, DrawSurface& g, const ListRow& row, int caption,
                      const std::string& text) {
    const HudImages& images = *panel.client.hudImages;
    FontSet& fonts = *panel.client.fonts;
    g.drawImage(row.selected ? images.imgBtnlf2 : images.imgBtnl2, row.right() - 5, row.y + 2,
                DrawAnchors::TOP_RIGHT);
    fonts.font(row.selected ? 6 : 5)
        .drawString(g, panel.client.texts->text(caption), row.right() - 22, row.y + 7, alignCentre);
    fonts.font(14).drawString(g, text, row.x + 5, row.y + 7, alignLeft);
}

void paintOwnLock(const GamePanel& panel, DrawSurface& g, const ListRow& row) {
    const TextTable& texts = *panel.client.texts;
    fillCell(g, row.x, row.y, row.width, row.height, rowColour);
    // After done the row has no button, but toggleTradeLock still answers there and takes done
    // back.
    if (panel.trade.tradeDone) return;
    // The caption names what a tap does, the text beside it the present state: a locked offer
    // shows cancel.
    paintTradeButton(panel, g, row, panel.trade.tradeLocked ? textKey::cancel : textKey::lock,
                     texts.text(textKey::you) +
                         texts.text(panel.trade.tradeLocked ? textKey::locked : textKey::notLocked));
}

void paintPartnerLock(const GamePanel& panel, DrawSurface& g, const ListRow& row) {
    const int state = panel.trade.tradePartnerLocked ? textKey::tradeLocked : textKey::tradeNotLocked;
    panel.client.fonts->font(5).drawString(g, panel.client.texts->text(state), row.middle(), row.y + 7,
                                           alignCentre);
}

void paintTradeDone(const GamePanel& panel, DrawSurface& g, const ListRow& row) {
    const TextTable& texts = *panel.client.texts;
    const std::string partner =
        texts.text(textKey::opponentName) +
        texts.text(panel.trade.tradePartnerLocked ? textKey::locked : textKey::notLocked);
    fillCell(g, row.x, row.y, row.width, row.height, rowColour);
    // The button needs the two locks that askToTrade also checks; until then the row just tells
    // the partner's state.
    if (panel.trade.tradeLocked && panel.trade.tradePartnerLocked)
        paintTradeButton(panel, g, row, textKey::done, partner);
    else
        panel.client.fonts->font(14).drawString(g, partner, row.middle(), row.y + 7, alignCentre);
}

void toggleTradeLock(GamePanel& panel) {
    if (panel.trade.tradeDone) {
        // Taking done back is local: no request goes out and the lock stays.
        panel.trade.tradeDone = false;
        return;
    }
    // Who taps twice to lock would end the trade: the button means that now.
    if (panel.isSecondStroke(panel.selectedRow)) return;
    panel.trade.tradeLocked = !panel.trade.tradeLocked;
    if (panel.trade.tradeLocked) {
        panel.client.requests->tradeAction(tradeStep::lock);
        return;
    }
    // A lock can't simply be opened again: pressing it while locked leaves the panel and tells the
    // server to cancel the trade.
    panel.back();
    panel.client.topHint->showDefaultTopHint();
    panel.client.requests->tradeAction(tradeStep::cancel);
}

void askToTrade(GamePanel& panel) {
    if (!panel.trade.tradeLocked || panel.trade.tradeDone || !panel.trade.tradePartnerLocked) return;
    const TextTable& texts = *panel.client.texts;
    // tradeDone isn't set here; the yes command, confirmTrade, carries on from the dialog.
    panel.client.dialogs->showTwoCommandDialog(
        texts.text(textKey::askToTrade),
        panel.makeCommand(texts.text(textKey::yes), panelAction::confirmTrade),
        panel.makeCommand(texts.text(textKey::no), panelAction::closeDialog));
}

void showOfferedItem(GamePanel& panel, OfferSide side) {
    // On the partner's side the rows below the items aren't filtered out, so selectedRow may lie
    // past the offer's end.
    const ItemPtr item = entryAt(offerOf(panel, side), panel.selectedRow);
    showItemMenu(panel, item,
                 {panel.makeCommand(panel.client.texts->text(textKey::close), panelAction::closeMenu, item)});
}

void selectOwnOffer(GamePanel& panel) {
    // The cast keeps the difference signed. With 3 items, row 1 gives -2, an item, and rows 3, 4
    // and 5 give money, lock and done.
    const int below = panel.selectedRow - static_cast<int>(panel.trade.tradeOffer.size());
    // Lock and done are tested without regard to the lock; money and items are frozen by it.
    if (below == lockRow)
        toggleTradeLock(panel);
    else if (below == doneRow)
        askToTrade(panel);
    else if (!panel.trade.tradeLocked && below == moneyRow)
        panel.askTradeMoney();
    else if (!panel.trade.tradeLocked)
        showOfferedItem(panel, OfferSide::own);
}

}  // namespace

void GamePanel::openTrade(const CharacterPtr& partner) {
    // Asked once, so the tab titles and the later choice of a second panel agree: the partner's
    // offer gets either a third tab here or a panel of its own.
    const bool isPartnerBeside = client.panelShared->hasRoomForSecond();
    titlesOf(PanelKind::trade) =
        isPartnerBeside
            ? tradeTitles(*this, {textKey::bagTab, textKey::ownOfferTab})
            : tradeTitles(*this, {textKey::bagTab, textKey::ownOfferTab, textKey::partnersOfferTab});
    trade.tradeDone = true;                                         // for the server the former one is over
    rememberedTab[static_cast<std::size_t>(PanelKind::trade)] = 0;  // the bag: nothing is offered yet
    openKind(PanelKind::trade);
    targetCharacter = partner;
    if (!isPartnerBeside) return;
    GamePanel& beside = client.panelShared->makeSecondPanel();
    // This panel has a single tab, so its tab index doesn't tell the side; selectTradeItem asks
    // isMain instead.
    beside.titlesOf(PanelKind::trade) = tradeTitles(*this, {textKey::partnersOfferTab});
    beside.targetCharacter = partner;
    beside.openKind(PanelKind::trade, PanelPlacement::right);
    beside.show();
}

void GamePanel::layoutTradeList(OfferSide side) {
    if (kind != PanelKind::trade) return;
    // An offer of 4 items makes 7 rows, an empty one still 3.
    layoutRows(*this, offerOf(*this, side).size() + tradeRowCount);
}

void GamePanel::updateTrade() {
    updateList();
}

void GamePanel::paintTradeList(DrawSurface& g, OfferSide side) {
    const std::vector<ItemPtr>& offer = offerOf(*this, side);
    const bool isOwn = side == OfferSide::own;
    paintRows(*this, g, [&](const ListRow& row) {
        // Item rows come out negative and fall to the default.
        switch (row.index - std::ssize(offer)) {
            case moneyRow:
                paintTradeMoney(*this, g, row, isOwn ? trade.tradeMoney : trade.tradePartnerMoney);
                break;
            case lockRow: isOwn ? paintOwnLock(*this, g, row) : paintPartnerLock(*this, g, row); break;
            case doneRow:
                // The partner's list leaves this row empty, though the layout counts it for both
                // sides.
                if (isOwn) paintTradeDone(*this, g, row);
                break;
            default:
                // The own lock marks the items on both sides and wins over the selection.
                paintItemRow(*this, g, entryAt(offer, row.index), row.y,
                             trade.tradeLocked ? RowState::locked
                             : row.selected    ? RowState::selected
                                               : RowState::plain,
                             OptionLine::allWithFirst);
        }
    });
}

void GamePanel::selectTradeItem() {
    if (isMain() && tab == 0) {
        selectBagItem();
        return;
    }
    // A second panel and tab 2 of the main one both hold the partner's offer; tab 1 is the own.
    if (!isMain() || tab == 2)
        showOfferedItem(*this, OfferSide::partner);
    else
        selectOwnOffer(*this);
    // Cleared last, because the calls above read selectedRow. The bag has returned before this
    // point.
    if (client.display->isTouch) selectedRow = -1;
}

void GamePanel::askTradeMoney() {
    // Nine digits end at 999,999,999, which still fits a signed 32-bit number.
    constexpr int mostDigits = 9;
    openPrompt(client.texts->text(textKey::enterTradeMoney), client.texts->text(textKey::enterMoney),
               InputMode::number, mostDigits);
}

void GamePanel::askTradeQuantity() {
    openPrompt(client.texts->text(textKey::enterTradeQuantity), client.texts->text(textKey::enterQuantity),
               InputMode::number);
}
