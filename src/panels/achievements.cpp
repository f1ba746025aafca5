#include <string>

#include "gfx/draw_surface.h"
#include "gfx/game_font.h"
#include "gfx/text_keys.h"
#include "gfx/text_table.h"
#include "host/client_instance.h"
#include "panels/achievement_entry.h"
#include "panels/game_panel.h"
#include "panels/list_rows.h"
#include "panels/panel_shared.h"
#include "requests/request_sender.h"
#include "ui/controls.h"

namespace {

constexpr int claimButtonWidth = 40;

void paintAchievement(GamePanel& panel, DrawSurface& g, const ListRow& row, const AchievementEntry& entry) {
    const TextTable& texts = *panel.client.texts;
    FontSet& fonts = *panel.client.fonts;
    const bool isClaimable = entry.done && !entry.claimed;
    const std::string reward = std::to_string(entry.reward) + " " + texts.text(textKey::redGems);
    const std::string state = isClaimable ? "" : entry.done ? texts.text(textKey::received) : reward;
    paintLine(panel, g, row.x + 5, row.right() - (isClaimable ? claimButtonWidth : 5), row.y,
              {10, entry.title}, {17, state});
    const GameFont& font = fonts.font(isClaimable ? 16 : 15);
    const int room = row.width - claimButtonWidth - 5;
    font.drawStringWithin(g,
                          isClaimable ? font.fitting({texts.text(textKey::doneForReward) + reward, reward}, room)
                                      : entry.description,
                          row.x + 5, row.y + 11, alignLeft, isClaimable ? room : row.width - 10);
    if (isClaimable)
        paintRowButton(panel, g, row.right() - claimButtonWidth / 2, row.y, texts.text(textKey::receive),
                       row.selected, 5);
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
    if (!entry || !entry->done || entry->claimed) return;
    const bool isOnButton = client.controls->pointerX > listX + listW - claimButtonWidth;
    if (isOnButton || !isRowTapped) client.requests->claimAchievementGems(selectedRow);
}
