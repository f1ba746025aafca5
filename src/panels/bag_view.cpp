/*
 * Shows the worn equipment and the bag as one list under a single running index: the worn slots
 * come first, one to a row, then the bag slots, bagColumnCount to a row. fitBag derives the counts
 * and the scroll range from the player's current lists, and both layout and painting go through
 * it. Selecting turns the index back into an item and collects the commands that suit its place,
 * the side the panel stands on and the kind of the main panel. The two confirm methods pack an
 * item and its place into a record that travels with the yes command.
 */
#include <algorithm>

#include "automation/auto_features.h"
#include "automation/bag_item_helper.h"
#include "base/among.h"
#include "base/mod_texts.h"
#include "gfx/draw_anchors.h"
#include "gfx/draw_surface.h"
#include "gfx/game_font.h"
#include "gfx/hud_images.h"
#include "gfx/region_transform.h"
#include "gfx/small_image_source.h"
#include "gfx/text_keys.h"
#include "gfx/text_table.h"
#include "host/app.h"
#include "host/client_instance.h"
#include "panels/game_panel.h"
#include "panels/item_place.h"
#include "panels/item_row.h"
#include "panels/list_rows.h"
#include "panels/panel_actions.h"
#include "ui/command.h"
#include "ui/dialogs.h"
#include "ui/mod_actions.h"
#include "world/data/item.h"
#include "world/people/character.h"
#include "world/people/players.h"

namespace {

constexpr int bagRowHeight = 28;
constexpr int shadowSlot = 11;  ///< the worn slot that says what it is for while it is empty

struct CellColours {
    int plain;
    int selected;
    int of(bool isSelected) const { return isSelected ? selected : plain; }
};
constexpr CellColours wornIconColours = {iconBoxColour, rowSelectedColour};
constexpr CellColours bagCellColours = {0xB49F84, rowSelectedColour};
constexpr CellColours autoItemColours = {0x890EB7, 0xFF1CFF};
constexpr CellColours combineColours = {0x5C482D, 0x6B6F0B};

// Later checks win: an automatic item replaces the colours passed in, and a highlighted item
// replaces both while the main panel combines. Selection then only picks the shade within the
// chosen pair. The kind is read from client.panel, since the bag being drawn may be a different
// panel standing beside it. An empty slot keeps the colours passed in.
int bagCellColour(const GamePanel& panel, const ItemPtr& item, CellColours colours, bool isSelected) {
    if (!item || !item->itemTemplate) return colours.of(isSelected);
    const ItemAuto key = {item->itemTemplate->iconId, item->itemTemplate->id};
    const std::vector<ItemAuto>& automatic = panel.client.autoFeatures->autoItems;
    if (isAmong(automatic, key)) colours = autoItemColours;
    if (item->highlighted && panel.client.panel->kind == PanelKind::combine) colours = combineColours;
    return colours.of(isSelected);
}

void fillBagBox(DrawSurface& g, int colour, int x, int y, int width) {
    g.setColor(colour);
    g.fillRoundedBox(x, y, width, bagRowHeight - 2, 0, 5);
}

/// `right` is the picture's middle; the number stands left of it.
void paintStarBadge(const GamePanel& panel, DrawSurface& g, const Item& item, int right, int y, int textY) {
    const int stars = itemStarCount(item);
    // Items without stars get neither picture nor number.
    if (stars <= 0) return;
    g.drawImage(panel.client.hudImages->star8Image, right, y, DrawAnchors::CENTER);
    panel.client.fonts->font(4).drawStringEdged(g, std::to_string(stars), right - 6, textY, alignRight);
}

void paintBagQuantity(const GamePanel& panel, DrawSurface& g, const Item& item, int right, int top) {
    paintQuantity(panel, g, item, panel.client.fonts->smallFont(32), right, top + bagRowHeight - 1,
                  bagCellPitch - 2);
}

void paintBagIcon(const GamePanel& panel, DrawSurface& g, const Item& item, int x, int top) {
    // The icon is anchored at its centre, so it goes to the middle of the box, which is
    // bagRowHeight - 2 = 26 high: 13 below the top.
    panel.client.smallImages->drawSmallImage(g, item.itemTemplate->iconId, x, top + (bagRowHeight - 2) / 2,
                                             RegionTransform::none, DrawAnchors::CENTER);
}

// Paints one box for the icon and one for the text, both of them also for an empty slot. Only the
// name gives way to the star badge; the option line below it uses the full room.
void paintWornRow(const GamePanel& panel, DrawSurface& g, const ItemPtr& item, int slot) {
    const int y = panel.listY + slot * bagRowHeight;
    const int top = y + 3;
    const int x = panel.listX;
    // The text box starts 38 pixels in, so with 40 taken off it ends 2 pixels before the list's
    // right edge, and with 43 taken off 5 pixels before it.
    const int width = panel.listW - (panel.placement == PanelPlacement::right ? 43 : 40);
    const bool isSelected = panel.selectedRow == slot;
    FontSet& fonts = *panel.client.fonts;
    fillBagBox(g, isSelected ? rowSelectedColour : rowColour, x + 38, top, width);
    fillBagBox(g, bagCellColour(panel, item, wornIconColours, isSelected), x + 2, top, bagCellPitch);
    if (!item || !item->itemTemplate) {
        if (slot == shadowSlot) fonts.font(5).drawString(g, "Bóng mờ", x + 42, y + 11, alignLeft);
        return;
    }
    const int room = width - 8;
    fonts.drawLineWithin(g, {itemNameFont(*item, 5), itemNameText(*item)}, x + 43, y + 5, alignLeft,
                         room - starBadgeWidth(panel, *item));
    paintOptionLine(panel, g, *item, OptionLine::firstTwo, x + 43, y + 16, room);
    paintBagIcon(panel, g, *item, x + 19, top);
    paintStarBadge(panel, g, *item, x + 38 + width - 5, y + 8, y + 4);
    paintBagQuantity(panel, g, *item, x + 35, top);
}

// `index` counts through the whole list and decides the row and the selection; `slot` counts
// through the bag alone and decides the column. Mixing them up would shift the cells by the number
// of worn slots.
void paintBagCell(const GamePanel& panel, DrawSurface& g, const ItemPtr& item, int index, int slot) {
    const int y = panel.listY + panel.bagRowOf(index) * bagRowHeight;
    const int top = y + 3;
    const int frame = panel.placement == PanelPlacement::right ? 2 : 0;  // the last column stands before it
    const int x = panel.listX - frame + slot % bagColumnCount * bagCellPitch;
    fillBagBox(g, bagCellColour(panel, item, bagCellColours, panel.selectedRow == index), x + 2, top,
               bagCellPitch - 2);
    if (!item || !item->itemTemplate) return;
    paintBagIcon(panel, g, *item, x + 18, top);
    paintBagQuantity(panel, g, *item, x + 33, top);
    paintStarBadge(panel, g, *item, x + 29, y + 8, top);
}

/// Whom the item can be given to.
void addGiveCommands(GamePanel& panel, std::vector<CommandPtr>& commands, const ItemPtr& item, bool toFirst,
                     bool toSecond) {
    const ClientInstance& client = panel.client;
    const Character& player = *client.players->getMyCharacter();
    if (toFirst && player.hasDisciple)
        commands.push_back(
            panel.makeCommand(client.texts->text(textKey::toDisciple), panelAction::giveToDisciple, item));
    if (toSecond && player.hasSecondDisciple)
        commands.push_back(
            panel.makeCommand(client.app.modTexts->forPartner, panelAction::giveToSecondDisciple, item));
}

// Caption and action both follow from isIn, so the menu offers to remove an item that is listed
// and to add one that is not. The test goes through the panel's isSelectedItemAuto and not through
// `item`, which is why selectBagItem sets selectedItem before it collects commands.
CommandPtr autoItemCommand(GamePanel& panel, const ItemPtr& item) {
    ClientInstance& client = panel.client;
    const ModTexts& texts = *client.app.modTexts;
    const bool isIn = std::ranges::any_of(client.autoFeatures->autoItems, [&](const ItemAuto& entry) {
        return panel.isSelectedItemAuto(entry);
    });
    return std::make_shared<Command>(client, isIn ? texts.removeAutoItem : texts.addAutoItem,
                                     isIn ? modAction::removeAutoItem : modAction::addAutoItem, item);
}

/// What can be done with an item of the bag, where no exchange with the main panel is open.
void addBagCommands(GamePanel& panel, std::vector<CommandPtr>& commands, const ItemPtr& item) {
    const ClientInstance& client = panel.client;
    const PanelKind main = client.panel->kind;
    const bool isWearable = item->isWearable();
    commands.push_back(panel.makeCommand(client.texts->text(textKey::useItem),
                                         isWearable ? panelAction::wearItem : panelAction::useItem, item));
    // The order of these cases matters. Wearable items can go to either companion from both sides.
    // Other items on the right side can only go to the one whose panel is the main one. On the
    // left side a candidate for automatic use gets that command in place of the giving ones.
    if (isWearable)
        addGiveCommands(panel, commands, item, true, true);
    else if (panel.placement == PanelPlacement::right)
        addGiveCommands(panel, commands, item, main == PanelKind::pet, main == PanelKind::pet2);
    else if (client.bagItems->isAutoItemCandidate(*item))
        commands.push_back(autoItemCommand(panel, item));
    else
        addGiveCommands(panel, commands, item, true, true);
}

}  // namespace

void GamePanel::openBagRight() {
    openKind(PanelKind::bag, PanelPlacement::right);
}

// Must run whenever the bag may have changed size, as it renews the number of entries and the
// scroll range. rowCount counts slots, not painted rows, because several bag slots share a row.
// With 10 painted rows in a list 200 high the range is 10 * 28 + 6 - 200 = 86.
void GamePanel::fitBag() {
    constexpr int border = 6;
    const Character& player = *client.players->getMyCharacter();
    const int worn = static_cast<int>(player.equipment.size());
    const int slots = static_cast<int>(player.bag.size());
    // Rounds up, so a last row that is only partly filled still counts as a whole one.
    const int rows = worn + (slots + bagColumnCount - 1) / bagColumnCount;
    // The bag is not split into pages; the chest keeps its number of pages in this same field.
    gridPageCount = 0;
    rowCount = worn + slots;
    scrollMaxY = std::max(0, rows * bagRowHeight + border - listH);
    // Pulls the target back when the list has become shorter than the place it was scrolling to.
    scrollTargetY = std::min(scrollTargetY, scrollMaxY);
}

// Returns to the scroll position remembered for this tab. A position beyond the present end goes
// back to the top and not to the end: with a range of 86, a remembered 120 becomes 0 while 60
// stays 60. Position and target are set together, so the list does not glide there.
void GamePanel::layoutBag() {
    rowH = bagRowHeight;
    fitBag();
    const int last = tabScrollY.at(static_cast<std::size_t>(tab));
    scrollTargetY = scrollY = last > scrollMaxY ? 0 : std::max(0, last);
    resetSelection();
}

void GamePanel::paintBagList(DrawSurface& g) {
    const Character& player = *client.players->getMyCharacter();
    const int worn = static_cast<int>(player.equipment.size());
    // The equipment and the bag can change between two paints, so the counts are renewed before
    // the loop relies on them.
    fitBag();
    startList(g);
    for (int index = 0; index < rowCount; ++index) {
        // The 3 is the same inset at which the boxes of both kinds of row are painted. Slots in
        // one painted row share this y and are skipped or shown together.
        if (!isRowVisible(listY + bagRowOf(index) * bagRowHeight + 3, bagRowHeight)) continue;
        const auto slot = static_cast<std::size_t>(index < worn ? index : index - worn);
        if (index < worn)
            paintWornRow(*this, g, player.equipment[slot], index);
        else
            paintBagCell(*this, g, player.bag[slot], index, index - worn);
    }
    paintScrollBar(g);
}

// Undoes the running index of the list: with 12 worn slots, row 11 is the last of them and row 14
// is bag slot 2. The chest's bag tab uses it as well, so both views must keep the worn slots
// first.
ItemPtr GamePanel::ownItemInRow(int row) const {
    const Character& player = *client.players->getMyCharacter();
    const int worn = static_cast<int>(player.equipment.size());
    return row < worn ? entryAt(player.equipment, row) : entryAt(player.bag, row - worn);
}

// Opens the menu for the selected slot. A player lying dead gets a dialog in its place, and
// without a selection nothing happens. An empty slot still reaches showItemMenu, with no item and
// no commands.
void GamePanel::selectBagItem() {
    const Character& player = *client.players->getMyCharacter();
    if (player.status == CharStatus::DeadLying) {
        client.dialogs->showOkDialog(client.texts->text(textKey::exhausted));
        return;
    }
    if (selectedRow < 0) return;
    const bool isWorn = selectedRow < std::ssize(player.equipment);
    // Stored in the panel before the commands are built, because addBagCommands and the checks
    // below it work on the panel's selection.
    selectedItem = ownItemInRow(selectedRow);
    std::vector<CommandPtr> commands;
    if (selectedItem) {
        const auto offer = [&](const std::string& caption, panelAction::Id action) {
            commands.push_back(makeCommand(caption, action, selectedItem));
        };
        const PanelKind main = client.panel->kind;
        // While the main panel combines or trades, a bag item can only be put into that exchange;
        // using, giving, dropping and selling are not offered. A worn item can still be taken off.
        const bool isExchange = main == PanelKind::combine || main == PanelKind::trade;
        if (isWorn)
            offer(client.texts->text(textKey::takeOut), panelAction::takeOff);
        else if (main == PanelKind::combine)
            offer(client.texts->text(textKey::toCombine), panelAction::addToCombine);
        else if (main == PanelKind::trade)
            offer(client.texts->text(textKey::toTrade), panelAction::addToTrade);
        else
            addBagCommands(*this, commands, selectedItem);
        // Dropping belongs to the left side and selling to the right, so a menu holds at most one
        // of the two.
        if (!isExchange && placement == PanelPlacement::left)
            offer(client.texts->text(textKey::drop), panelAction::dropItem);
        if (!isExchange && placement == PanelPlacement::right)
            offer(client.texts->text(textKey::sell), panelAction::sell);
    }
    showItemMenu(*this, selectedItem, commands);
}

// Closes the current dialog, then asks the question. `where` picks the list and `index` the slot
// in it, and the item found there goes into the record at the time of asking. The mode is only
// passed on to the yes command.
void GamePanel::confirmUseItem(int mode, const std::string& question, int where, int index) {
    client.dialogs->closeDialog();
    const auto record = std::make_shared<ItemImageRecord>(
        ItemImageRecord{mode, where, index, entryAt(itemsAt(client, where), index)});
    client.dialogs->showTwoCommandDialog(
        question, makeCommand(client.texts->text(textKey::yes), panelAction::confirmUse, record),
        makeCommand(client.texts->text(textKey::no), panelAction::closeDialog));
}

// Here the mode itself names the list the item is taken from. The record's place is therefore a
// fixed 0, and the handler of the yes command has to tell the lists apart by the mode.
void GamePanel::confirmSell(int mode, const std::string& question, int index) {
    const auto record = std::make_shared<ItemImageRecord>(
        ItemImageRecord{mode, 0, index, entryAt(itemsAt(client, mode), index)});
    client.dialogs->showTwoCommandDialog(
        question, makeCommand(client.texts->text(textKey::yes), panelAction::confirmSell, record),
        makeCommand(client.texts->text(textKey::no), panelAction::closeDialog));
}
