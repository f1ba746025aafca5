/*
 * Runs the list of things to be combined, with a button as one extra row after the last item.
 * Layout counts that row, and updating, painting and selecting all recognise it by an index equal
 * to combineList.size(). Choosing it sends the bag slots of the listed items, while choosing an
 * item offers to take it out. The bag is a second tab, or a second panel beside this one where the
 * screen has room.
 */
#include <algorithm>
#include <string>
#include <vector>

#include "base/require.h"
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
#include "ui/automation_base.h"
#include "ui/controls.h"
#include "ui/mod_actions.h"
#include "ui/top_hint.h"
#include "world/data/item.h"
#include "world/people/character.h"
#include "world/people/players.h"

namespace {

// The block of lines is centred by its full height: three lines make 42, so the first is drawn 16
// above the middle of the list (21 less the 5 added).
void paintCombineHint(const GamePanel& panel, DrawSurface& g) {
    constexpr int linePitch = 14;
    const int height = static_cast<int>(panel.combineListHint.size()) * linePitch;
    int y = panel.listY + panel.listH / 2 - height / 2 + 5;
    for (const std::string& line : panel.combineListHint) {
        panel.client.fonts->font(5).drawString(g, line, panel.listX + panel.listW / 2, y, alignCentre);
        y += linePitch;
    }
}

void paintCombineButton(const GamePanel& panel, DrawSurface& g, const ListRow& row) {
    const ClientInstance& client = panel.client;
    const bool isTouch = client.display->isTouch;
    // Without touch the selected button always looks pressed; with touch it does so only while
    // updateCombine reports a press.
    const bool isPressed = row.selected && (panel.combineButtonPressed || !isTouch);
    if (row.selected && !isTouch) fillCell(g, row.x, row.y, row.width, 25, rowSelectedColour);
    const HudImages& images = *client.hudImages;
    g.drawImage(isPressed ? images.imgBtnlf : images.imgBtnl, row.middle(), row.y + 12, DrawAnchors::CENTER);
    client.fonts->font(isPressed ? 6 : 5)
        .drawString(g, client.texts->text(textKey::upgrade), row.middle(), row.y + 7, alignCentre);
}

void requestCombine(GamePanel& panel) {
    panel.combineButtonPressed = false;
    panel.resetSelection();
    panel.client.topHint->showDefaultTopHint();
    panel.sendCombine();
}

}  // namespace

void GamePanel::sendCombine() {
    constexpr int combineItems = 1;
    client.guard("combine: ", [&] {
        const std::vector<ItemPtr>& bag = client.players->getMyCharacter()->bag;
        const auto isReplaced = [&](const ItemPtr& item) {  // by another thing, which nobody has chosen
            // The request names bag slots, not items, so a slot that now holds another object
            // would combine that one. Objects are compared, not kinds, and an empty slot doesn't
            // count as replaced.
            const ItemPtr there = entryAt(bag, require(item).index);
            return there && there != item;
        };
        // Once anything has been removed nothing is sent: the player sees the shortened list and
        // has to press again.
        if (std::erase_if(combineList, isReplaced) > 0) return layoutCombine();
        std::vector<int> indexes;
        for (const ItemPtr& item : combineList) indexes.push_back(require(item).index);
        client.requests->combine(combineItems, indexes);
    });
}

void GamePanel::openCombine() {
    const TextTable& texts = *client.texts;
    const bool isBagBeside = client.panelShared->hasRoomForSecond();
    // The titles must be set before openKind, which copies them into tabTitles and sizes the
    // per-tab state by them.
    TabTitles& titles = titlesOf(PanelKind::combine);
    titles = {tabTitleOf(texts.list(textKey::combineTab))};
    if (!isBagBeside) titles.push_back(tabTitleOf(texts.list(textKey::bagTab)));
    openKind(PanelKind::combine);
    openSecondBag();
}

void GamePanel::layoutCombine() {
    // sendCombine can get here when another kind is already shown, whose rows must stay as they
    // are.
    if (kind != PanelKind::combine) return;
    constexpr int buttonRows = 1, leastScroll = 9;
    const int lastScroll = tabScrollY[static_cast<std::size_t>(tab)];
    layoutRows(*this, combineList.size() + buttonRows);
    if (rowCount * rowH >= listH) return;
    scrollMaxY = leastScroll;  // even a short list gives way a little
    // A short list with a remembered scroll of 30 comes back at 9, and with 4 at 4.
    scrollTargetY = scrollY = std::clamp(lastScroll, 0, leastScroll);
}

void GamePanel::updateCombine() {
    updateList();
    if (tab != 0) return;
    // The countdown keeps the button down for a while after the pointer has been released.
    const bool isPressed = client.controls->pointerHeld() || pending.selectCountdown > 0;
    combineButtonPressed = selectedRow == std::ssize(combineList) && isPressed;
}

void GamePanel::paintCombine(DrawSurface& g) {
    if (combineList.empty()) {
        paintCombineHint(*this, g);
        return;
    }
    paintRows(*this, g, [&](const ListRow& row) {
        if (row.index < std::ssize(combineList))
            paintItemRow(*this, g, entryAt(combineList, row.index), row.y,
                         row.selected ? RowState::selected : RowState::plain, OptionLine::all);
        else
            paintCombineButton(*this, g, row);
    });
}

void GamePanel::selectCombineItem() {
    if (tab != 0) {
        selectBagItem();
        return;
    }
    // An empty list shows only the hint, so the button row that layout still counts must not
    // react.
    if (combineList.empty() || selectedRow < 0) return;
    if (selectedRow >= std::ssize(combineList)) {
        requestCombine(*this);
        return;
    }
    const ItemPtr item = entryAt(combineList, selectedRow);
    std::vector<CommandPtr> commands = {
        makeCommand(client.texts->text(textKey::takeOut), panelAction::takeFromCombine, item)};
    if (client.automation->isOn(modAction::autoCrystallise))
        commands.push_back(makeCommand("Nhập số sao", panelAction::askStarCount, item));
    showItemMenu(*this, item, commands);
}

void GamePanel::clearCombineList() {
    // The bag shares these item objects, so their highlight has to go before the list lets go of
    // them.
    for (const ItemPtr& item : combineList)
        if (item) item->highlighted = false;
    combineList.clear();
}
