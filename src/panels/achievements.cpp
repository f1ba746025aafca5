/*
 * Shows the achievements held in panelShared as a list in the panel and asks for the reward of a
 * finished one. A row's index is also the entry's place in the shared list, and claimAchievement
 * sends that same index with its request. Painting and claiming look the entry up anew by index,
 * so a row without an entry is left blank and a claim on it does nothing.
 */
#include <string>

#include "gfx/draw_surface.h"
#include "gfx/game_font.h"
#include "gfx/text_keys.h"
#include "gfx/text_table.h"
#include "host/client_instance.h"
#include "panels/achievement_entry.h"
#include "panels/game_panel.h"
#include "panels/list_rows.h"
#include "panels/panel_actions.h"
#include "panels/panel_shared.h"
#include "requests/request_sender.h"
#include "ui/controls.h"

namespace {

constexpr int claimButtonWidth = 40;

// A finished, unclaimed entry gives up its description for the claim button: a row 200 wide leaves
// 200 - 40 - 5 = 155 pixels for the title and the reward. Other rows show the description, with
// the reward at the right, or the received text once the entry is done.
void paintAchievement(GamePanel& panel, DrawSurface& g, const ListRow& row, const AchievementEntry& entry) {
    const TextTable& texts = *panel.client.texts;
    FontSet& fonts = *panel.client.fonts;
    const int left = row.x + 5, secondLine = row.y + 11;
    const std::string reward = std::to_string(entry.reward) + " " + texts.text(textKey::redGems);
    if (entry.done && !entry.claimed) {
        const int room = row.width - claimButtonWidth - 5;
        fonts.drawLineWithin(g, {10, entry.title}, left, row.y, alignLeft, room);
        // In a narrow row the reward stands alone: the button beside it says that it is earned.
        const std::string earned =
            fonts.font(16).fitting({texts.text(textKey::doneForReward) + reward, reward}, room);
        fonts.drawLineWithin(g, {16, earned}, left, secondLine, alignLeft, room);
        paintRowButton(panel, g, row.right() - claimButtonWidth / 2, row.y, texts.text(textKey::receive),
                       row.selected, 5);
        return;
    }
    paintLine(panel, g, left, row.right() - 5, row.y, {10, entry.title},
              {17, entry.done ? texts.text(textKey::received) : reward});
    fonts.drawLineWithin(g, {15, entry.description}, left, secondLine, alignLeft, row.width - 10);
}

}  // namespace

void GamePanel::openAchievements() {
    openKind(PanelKind::achievements);
    layoutRows(*this, client.panelShared->achievements.size());
}

void GamePanel::paintAchievements(DrawSurface& g) {
    if (rowCount == 0) {
        paintEmptyList(*this, g, client.texts->text(textKey::noTask));
        return;
    }
    const auto& achievements = client.panelShared->achievements;
    paintRows(*this, g, [&](const ListRow& row) {
        fillRow(g, row);
        if (const auto entry = entryAt(achievements, row.index)) paintAchievement(*this, g, row, *entry);
    });
}

void GamePanel::claimAchievement() {
    const auto entry = entryAt(client.panelShared->achievements, selectedRow);
    if (!entry) return;
    if (!entry->done || entry->claimed) {  // its row may be too narrow for all that it says
        showRowMenu({makeCommand(client.texts->text(textKey::close), panelAction::closeMenu)}, selectedRow);
        return showTextPopup(*this, "|0|" + entry->title + "\n--\n|5|" + entry->description);
    }
    // A tap claims only within the last claimButtonWidth pixels of the list; a row chosen without
    // a tap claims wherever the pointer is.
    const bool isOnButton = client.controls->pointerX > listX + listW - claimButtonWidth;
    if (isOnButton || !isRowTapped) client.requests->claimAchievementGems(selectedRow);
}
