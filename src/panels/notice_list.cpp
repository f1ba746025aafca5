/*
 * Lists notices and opens the text of the one picked. Picking stores the row in openNoticeIndex,
 * marks the notice as read and then opens the text page, which finds the notice by that index. The
 * notices live in panelShared, so the read mark set here is what the list shows when it is painted
 * again.
 */
#include <string>
#include <utility>
#include <vector>

#include "base/record_store.h"
#include "gfx/draw_surface.h"
#include "gfx/game_font.h"
#include "host/client_instance.h"
#include "panels/game_panel.h"
#include "panels/list_rows.h"
#include "panels/panel_shared.h"

void GamePanel::openNotices() {
    openKind(PanelKind::notices);
    layoutRows(*this, client.panelShared->notices.size());
}

void GamePanel::selectNotice() {
    std::vector<HelpEntry>& notices = client.panelShared->notices;
    if (selectedRow < 0 || selectedRow >= std::ssize(notices)) return;
    openNoticeIndex = selectedRow;
    HelpEntry& notice = notices[static_cast<std::size_t>(openNoticeIndex)];
    // exchange sets the mark and returns the old one, so the record is written at the first
    // reading and not again.
    if (!std::exchange(notice.read, true)) client.records->saveInt(notice.mark, 1);
    openNoticeText();
}

void GamePanel::openNoticeText() {
    const std::vector<HelpEntry>& notices = client.panelShared->notices;
    // A negative index turns into a huge one and fails the test below.
    const auto place = static_cast<std::size_t>(openNoticeIndex);
    if (place < notices.size()) openTextLines(*this, PanelKind::noticeText, notices[place].text);
}

void GamePanel::paintNotices(DrawSurface& g) {
    const std::vector<HelpEntry>& notices = client.panelShared->notices;
    paintRows(*this, g, [&](const ListRow& row) {
        const auto place = static_cast<std::size_t>(row.index);
        if (place >= notices.size()) return;
        paintTextRow(*this, g, row, notices[place].title, alignCentre);
        if (!notices[place].read) paintNewMark(*this, g, row);
    });
}

void GamePanel::paintNoticeText(DrawSurface& g) {
    paintTextLines(g);
}
