/*
 * Shows the player's chest one page at a time, with a bag tab beside it when no second panel fits.
 * Row 0 holds the page numbers and the rows after it hold the slots of the current page, so rows
 * and slots are converted through chestSlotOf. fitChestPage keeps page, row count and scroll range
 * in step with the chest's size and runs on layout, on each paint and after a change of page.
 */
#include <algorithm>

#include "base/step_clock.h"
#include "gfx/draw_surface.h"
#include "gfx/game_font.h"
#include "gfx/text_keys.h"
#include "gfx/text_table.h"
#include "host/client_instance.h"
#include "panels/game_panel.h"
#include "panels/item_row.h"
#include "panels/list_rows.h"
#include "panels/panel_actions.h"
#include "panels/panel_shared.h"
#include "ui/controls.h"
#include "world/data/item.h"
#include "world/people/character.h"
#include "world/people/players.h"

namespace {

constexpr int slotsPerPage = 20;
constexpr int leastChestScroll = 9;  ///< shows that the list can be moved

const std::vector<ItemPtr>& chestSlots(const GamePanel& panel) {
    return panel.client.players->getMyCharacter()->box;
}

// Row 0 has to be ruled out first: on page 0 chestSlotOf would turn it into slot -1, and on later
// pages into the last slot of the page before.
ItemPtr chestItemInRow(const GamePanel& panel, int row) {
    return row > 0 ? entryAt(chestSlots(panel), panel.chestSlotOf(row)) : nullptr;
}

void paintPageRow(const GamePanel& panel, DrawSurface& g) {
    constexpr int currentPageColour = 0xF9FF4A, pageColour = 0xEFECE7, pageBoxHeight = 14;
    if (panel.gridPageCount == 0) return;
    // While the page row is selected, the current page's box is raised by one pixel for 7 of every
    // 10 steps, which makes it bob.
    const bool isShaking = panel.selectedRow == 0 && panel.client.stepClock->stepCounter % 10 < 7;
    const int width = panel.listW / panel.gridPageCount;
    for (int page = 0; page < panel.gridPageCount; ++page) {
        const bool isCurrent = page == panel.gridPage;
        const int lift = isCurrent && isShaking ? 1 : 0;
        const int left = panel.listX + page * width;
        g.setColor(isCurrent ? currentPageColour : pageColour);
        g.fillRect(left, panel.listY + 9 - lift, width - 1, pageBoxHeight);
        panel.client.fonts->font(14).drawString(g, std::to_string(page), left + width / 2,
                                                panel.listY + 11 - lift, alignCentre);
    }
}

}  // namespace

void GamePanel::openChest() {
    TabTitles& titles = titlesOf(PanelKind::chest);
    titles = {tabTitleOf(client.texts->list(textKey::chestTab))};
    // The bag becomes a second tab only where the screen has no room for a second panel.
    if (!client.panelShared->hasRoomForSecond())
        titles.push_back(tabTitleOf(client.texts->list(textKey::bagTab)));
    openKind(PanelKind::chest);
    openSecondBag();
}

// With 45 slots there are 3 pages, and page 2 holds 45 - 40 = 5 slots, which makes 6 rows with the
// page row. The page is clamped before the rows are counted, so a chest that has shrunk does not
// give a negative count. An empty chest has no pages and just row 0.
void GamePanel::fitChestPage() {
    const int slots = static_cast<int>(chestSlots(*this).size());
    gridPageCount = (slots + slotsPerPage - 1) / slotsPerPage;
    gridPage = std::clamp(gridPage, 0, std::max(0, gridPageCount - 1));
    rowCount = std::min(slotsPerPage, slots - gridPage * slotsPerPage) + 1;
    const int hidden = rowCount * listRowHeight - listH;
    scrollMaxY = hidden < 0 ? leastChestScroll : hidden;
    scrollTargetY = std::min(scrollTargetY, scrollMaxY);
}

void GamePanel::layoutChest() {
    rowH = listRowHeight;
    fitChestPage();
    scrollTargetY = scrollY = std::clamp(tabScrollY.at(static_cast<std::size_t>(tab)), 0, scrollMaxY);
    resetSelection();
}

void GamePanel::paintChest(DrawSurface& g) {
    fitChestPage();
    paintRows(*this, g, [&](const ListRow& row) {
        if (row.index == 0)
            paintPageRow(*this, g);
        else
            paintItemRow(*this, g, chestItemInRow(*this, row.index), row.y,
                         row.selected ? RowState::selected : RowState::plain, OptionLine::allWithFirst);
    });
}

// Row 3 on page 2 is slot 3 - 1 + 40 = 42. Only meant for rows from 1 on.
int GamePanel::chestSlotOf(int row) const {
    return row - 1 + slotsPerPage * gridPage;
}

// Uses the same page width as paintPageRow, so a tap hits the box drawn under it. For a list 170
// wide and 3 pages the width is 56; a tap 169 pixels in gives 3 and is clamped to page 2. The
// inner max avoids dividing by zero when there are no pages.
void GamePanel::selectChestPage(int slotCount) {
    const int width = listW / std::max(1, gridPageCount);
    const int lastPage = (slotCount + slotsPerPage - 1) / slotsPerPage - 1;
    gridPage = std::clamp((client.controls->pointerX - listX) / width, 0, std::max(0, lastPage));
    fitChestPage();
}

void GamePanel::selectChestItem() {
    if (selectedRow < 0) return;
    const Character& player = *client.players->getMyCharacter();
    ItemPtr item;
    std::vector<CommandPtr> commands;
    // Holds `item` by reference, so the item must be looked up before the first offer; without
    // one, no command is added.
    const auto offer = [&](int caption, panelAction::Id action) {
        if (item) commands.push_back(makeCommand(client.texts->text(caption), action, item));
    };
    if (!isBagTab()) {
        // Only a tap has a pointer position that names a page. Row 0 then yields no item, and the
        // menu is called without commands.
        if (selectedRow == 0 && isRowTapped) selectChestPage(static_cast<int>(player.box.size()));
        item = chestItemInRow(*this, selectedRow);
        offer(textKey::takeOut, panelAction::takeFromChest);
        if (chestExtraCommands) offer(textKey::useItem, panelAction::useFromChest);
    } else {
        item = ownItemInRow(selectedRow);
        if (selectedRow < std::ssize(player.equipment)) {
            offer(textKey::putWornIntoChest, panelAction::putWornIntoChest);
        } else {
            offer(textKey::putIntoChest, panelAction::putIntoChest);
            offer(textKey::useItem,
                  item && item->isWearable() ? panelAction::wearItem : panelAction::useItem);
        }
    }
    // A row of the bag is no slot of the chest.
    if (chestExtraCommands)
        offer(textKey::drop, isBagTab() ? panelAction::dropItem : panelAction::dropFromChest);
    showItemMenu(*this, item, commands);
}
