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

/// In a narrow row the reward stands alone: the button beside it says that it is earned.
std::string earnedText(const TextTable& texts, const GameFont& font, const std::string& reward, int room) {
    const std::string whole = texts.text(textKey::doneForReward) + reward;
    return font.measureWidth(whole) <= room ? whole : reward;
}

void paintAchievement(GamePanel& panel, DrawSurface& g, const ListRow& row, const AchievementEntry& entry) {
    const TextTable& texts = *panel.client.texts;
    FontSet& fonts = *panel.client.fonts;
    const bool isClaimable = entry.done && !entry.claimed;
    const std::string reward = std::to_string(entry.reward) + " " + texts.text(textKey::redGems);
    fonts.font(10).drawString(g, entry.title, row.x + 5, row.y, alignLeft);
    const GameFont& font = fonts.font(isClaimable ? 16 : 15);
    const int room = row.width - claimButtonWidth - 5;
    font.drawString(g, isClaimable ? earnedText(texts, font, reward, room) : entry.description, row.x + 5,
                    row.y + 11, alignLeft);
    if (isClaimable)
        paintRowButton(panel, g, row.right() - claimButtonWidth / 2, row.y, texts.text(textKey::receive),
                       row.selected, 5);
    else
        fonts.font(17).drawString(g, entry.done ? texts.text(textKey::received) : reward, row.right() - 5,
                                  row.y, alignRight);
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
