/*
 * Lays out and paints a list of two-line rows: the row count comes from pickListLines, and
 * pickListDetails is read with the same index, so entry 3 of one belongs to entry 3 of the other.
 */
#include "gfx/draw_surface.h"
#include "gfx/game_font.h"
#include "host/client_instance.h"
#include "panels/game_panel.h"
#include "panels/list_rows.h"

void GamePanel::openPickList() {
    openKind(PanelKind::pickList);
    appearAtOnce();
}

void GamePanel::layoutPickList() {
    layoutRows(*this, pickListLines.size());
}

void GamePanel::paintPickList(DrawSurface& g) {
    paintRows(*this, g, [&](const ListRow& row) {
        fillRow(g, row);
        const int room = row.width - 6;
        client.fonts->drawLineWithin(g, {2, textAt(pickListLines, row.index)}, 5, row.y + 1, alignLeft, room);
        client.fonts->drawLineWithin(g, {14, textAt(pickListDetails, row.index)}, 5, row.y + 11, alignLeft,
                                     room);
    });
}
