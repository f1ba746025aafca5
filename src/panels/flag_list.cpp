/*
 * Lists the flags a player can change to, each with its name, first option and icon. Choosing a
 * row opens a small menu whose command carries the row number on to the panel's action.
 */
#include "gfx/draw_anchors.h"
#include "gfx/draw_surface.h"
#include "gfx/game_font.h"
#include "gfx/small_image_source.h"
#include "gfx/text_keys.h"
#include "gfx/text_table.h"
#include "host/client_instance.h"
#include "panels/game_panel.h"
#include "panels/list_rows.h"
#include "panels/panel_actions.h"
#include "world/data/item.h"

namespace {

void paintFlag(GamePanel& panel, DrawSurface& g, const ListRow& row, const Item& flag) {
    if (!flag.itemTemplate) return;
    ClientInstance& client = panel.client;
    constexpr int textX = 31;
    // The text may run to 3 pixels from the right edge: a row 172 wide leaves 138.
    const int room = row.width - textX - 3;
    client.fonts->drawLineWithin(g, {12, flag.itemTemplate->name}, row.x + textX, row.y + 1, alignLeft, room);
    if (flag.options.empty()) return;
    client.fonts->drawLineWithin(g, {16, itemOptionText(flag, OptionLine::first)}, row.x + textX, row.y + 11,
                                 alignLeft, room);
    client.smallImages->drawSmallImage(g, flag.itemTemplate->iconId, row.x + 12, row.y + row.height / 2, 0,
                                       DrawAnchors::CENTER);
}

}  // namespace

void GamePanel::openFlagList() {
    openKind(PanelKind::flags);
}

void GamePanel::layoutFlagList() {
    layoutRows(*this, flagList.size(), Selection::keep);
    appearAtOnce();
}

void GamePanel::paintFlagList(DrawSurface& g) {
    paintRows(*this, g, [&](const ListRow& row) {
        // Both cells are painted before the entry is looked up, so a missing flag leaves a blank
        // row.
        fillRow(g, row, 26);
        fillIconCell(g, row, 24);
        if (const ItemPtr flag = entryAt(flagList, row.index)) paintFlag(*this, g, row, *flag);
    });
}

void GamePanel::selectFlag() {
    // On a touch screen no row is selected until one is tapped, and the number is then -1.
    if (selectedRow < 0) return;
    // The row number travels with the command, so the action doesn't depend on what is selected by
    // the time it runs.
    showRowMenu({makeCommand(client.texts->text(textKey::changeFlag), panelAction::changeFlag, selectedRow),
                 makeCommand(client.texts->text(textKey::close), panelAction::closeFlagMenu)},
                selectedRow);
}
