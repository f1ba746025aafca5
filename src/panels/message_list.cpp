/*
 * Keeps the latest chat lines, newest first, and shows them under a row that switches world chat
 * on and off. New lines come in through addMessage at any time, whether or not the list is on
 * screen. Row 0 is the switch, so row n stands for messageList[n - 1], and the code that goes from
 * a row to a line takes one off. Picking a row either flips the switch or opens a menu and a popup
 * for the line.
 */
#include <vector>

#include "base/mod_texts.h"
#include "base/record_names.h"
#include "base/record_store.h"
#include "gfx/draw_anchors.h"
#include "gfx/draw_surface.h"
#include "gfx/game_display.h"
#include "gfx/game_font.h"
#include "gfx/hud_images.h"
#include "gfx/text_keys.h"
#include "gfx/text_table.h"
#include "host/app.h"
#include "host/client_instance.h"
#include "panels/game_panel.h"
#include "panels/list_rows.h"
#include "panels/panel_actions.h"
#include "ui/chat_entry.h"
#include "ui/popup_markup.h"
#include "world/people/character.h"
#include "world/people/players.h"

namespace {

constexpr int worldChatRow = 0;

// An empty list still has one row, the switch; 20 messages make 21 rows.
int messageRows(const GamePanel& panel) {
    constexpr int switchRows = 1;
    return static_cast<int>(panel.people.messageList.size()) + switchRows;
}

// addMessage calls this before and after an insert and compares the two results.
ChatEntryPtr messageUnderPointer(const GamePanel& panel) {
    return entryAt(panel.people.messageList, panel.rowUnderPointer() - 1);
}

// The caption names what a tap will do, not the present state: while viewChat is true it offers to
// hide.
void paintWorldChatSwitch(const GamePanel& panel, DrawSurface& g, const ListRow& row) {
    const ClientInstance& client = panel.client;
    const HudImages& images = *client.hudImages;
    const int explanation = panel.viewChat ? textKey::hideWorldChat : textKey::showWorldChat;
    fillCell(g, row.x, row.y, row.width, row.height, rowColour);
    g.drawImage(row.selected ? images.imgBtnlf2 : images.imgBtnl2, row.right() - 5, row.y + 2,
                DrawAnchors::TOP_RIGHT);
    client.fonts->font(row.selected ? 6 : 5)
        .drawString(g, client.texts->text(textKey::choose), row.right() - 22, row.y + 7, alignCentre);
    client.fonts->font(14).drawString(g, client.texts->text(explanation), row.x + 5,
                                      row.y + row.height / 2 - 4, alignLeft);
}

// A line without a speaker leaves a bare row, since the head and the name are both read from the
// speaker.
void paintMessage(GamePanel& panel, DrawSurface& g, const ListRow& row, const ChatEntry& entry) {
    fillPersonRow(g, row);
    if (!entry.speaker) return;
    paintHead(panel, g, row, entry.speaker->headId, entry.speaker->avatarId, 0);
    constexpr int red = 21, blue = 16;
    paintPersonTexts(panel, g, row, {6, entry.speaker->name}, {blue, entry.text, entry.isToAll ? red : blue});
}

}  // namespace

void GamePanel::addMessage(const std::shared_ptr<ChatEntry>& entry) {
    constexpr std::size_t mostMessages = 20;
    // Taken before the insert, because afterwards the same row stands for another line.
    const ChatEntryPtr pressed = messageUnderPointer(*this);
    people.messageList.insert(people.messageList.begin(), entry);
    // One line comes in per call, so taking one off is enough: 20 become 21, then 20 again.
    if (people.messageList.size() > mostMessages) people.messageList.pop_back();
    // With 20 messages kept there are 21 rows: a selected row 5 becomes 6, while row 20, whose
    // line was just dropped, becomes -1. The switch row stays selected, as it does not move.
    if (kind != PanelKind::messages) return;
    // The tapped line has moved down, or out of the list.
    if (selectedRow > worldChatRow) selectedRow = selectedRow < messageRows(*this) - 1 ? selectedRow + 1 : -1;
    makeRoomOnTop();
    layoutRows(*this, static_cast<std::size_t>(messageRows(*this)), Selection::keep);
    // If another line has slid under the pointer, the press must not count for it.
    if (messageUnderPointer(*this) != pressed) drag.loseItem();
}

void GamePanel::openMessages() {
    openKind(PanelKind::messages);
}

void GamePanel::layoutMessages() {
    layoutRows(*this, static_cast<std::size_t>(messageRows(*this)), Selection::keep);
    appearAtOnce();
}

void GamePanel::selectMessage() {
    if (selectedRow == worldChatRow) {
        // Without this return a second stroke would flip the switch back and save it again.
        if (isSecondStroke(selectedRow)) return;
        viewChat = !viewChat;
        client.records->saveInt(recordName::showsWorldChat, viewChat ? 1 : 0);
        // On touch screens the switch is not left drawn as selected after the tap.
        if (client.display->isTouch) selectedRow = -1;
        return;
    }
    const ChatEntryPtr entry = entryAt(people.messageList, selectedRow - 1);
    // What follows reads the speaker without asking again, showMessagePopup included.
    if (!entry || !entry->speaker) return;
    const int speakerId = entry->speaker->charId;
    std::vector<CommandPtr> commands;
    if (speakerId != client.players->getMyCharacter()->charId)  // what he says to all comes back to him
        commands = {makeCommand(client.texts->text(textKey::chat), panelAction::chatWithPlayer, entry),
                    makeCommand(client.texts->text(textKey::befriend), panelAction::addFriend, entry),
                    makeCommand(client.app.modTexts->teleportTo, panelAction::teleportToPlayer, speakerId)};
    // For one's own line the command list is empty, but the popup below still opens.
    showRowMenu(commands, selectedRow);
    showMessagePopup(*entry);
}

// The speaker must be set. What was said goes through verbatim and is not joined to the markup
// directly.
void GamePanel::showMessagePopup(const ChatEntry& entry) {
    showTextPopup(*this, "|0|1|" + entry.speaker->name + "\n\n--\n" + verbatim(5, entry.text));
    popupPicture.popupCharacter = entry.speaker;
}

void GamePanel::paintMessages(DrawSurface& g) {
    paintRows(*this, g, [&](const ListRow& row) {
        // The switch row also draws the note about an empty list, since without messages it is the
        // only row there is.
        if (row.index == worldChatRow) {
            paintWorldChatSwitch(*this, g, row);
            if (people.messageList.empty())
                paintEmptyList(*this, g, client.texts->text(textKey::noMessages), 24);
        } else if (const ChatEntryPtr entry = entryAt(people.messageList, row.index - 1)) {
            paintMessage(*this, g, row, *entry);
        }
    });
}
