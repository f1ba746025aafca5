/*
 * Fills the game panel with one of three lists: commands for a chosen player, friends or enemies.
 * Opening sets the panel kind, layout sizes the rows from the matching list, and painting and
 * selection look entries up again by row number. Lists and rows can therefore be out of step for a
 * while, which is why a missing entry is skipped instead of assumed away. Friends and enemies
 * share their painting and their popup and differ in the commands offered.
 */
#include <string>
#include <vector>

#include "gfx/draw_surface.h"
#include "gfx/game_font.h"
#include "gfx/text_keys.h"
#include "gfx/text_table.h"
#include "host/client_instance.h"
#include "panels/game_panel.h"
#include "panels/list_rows.h"
#include "panels/panel_actions.h"
#include "ui/chat_entry.h"
#include "ui/command.h"
#include "world/people/character.h"

namespace {

// Shared by friends and enemies; the caller supplies the text for an empty list. A row whose entry
// or speaker is missing keeps its background and nothing more. Being online only changes the fonts
// of the two lines.
void paintPeople(GamePanel& panel, DrawSurface& g, const std::vector<ChatEntryPtr>& people, int emptyText) {
    if (people.empty()) {
        paintEmptyList(panel, g, panel.client.texts->text(emptyText));
        return;
    }
    paintRows(panel, g, [&](const ListRow& row) {
        fillPersonRow(g, row);
        const ChatEntryPtr entry = entryAt(people, row.index);
        if (!entry || !entry->speaker) return;
        paintHead(panel, g, row, entry->speaker->headId, entry->speaker->avatarId, 3);
        paintPersonTexts(panel, g, row, {entry->online ? 7 : 14, entry->speaker->name},
                         {entry->online ? 16 : 14, entry->text});
    });
}

}  // namespace

// Remembers whom the commands are about, while the commands themselves come from commandList.
void GamePanel::openPlayerCommands(const CharacterPtr& character) {
    openKind(PanelKind::playerCommands);
    targetCharacter = character;
}

void GamePanel::openFriends() {
    openKind(PanelKind::friends);
}

void GamePanel::openEnemies() {
    openKind(PanelKind::enemies);
}

void GamePanel::layoutPlayerCommands() {
    // Leaves the rows alone while the panel shows another kind, so a late call can't resize a
    // different list.
    if (kind != PanelKind::playerCommands) return;
    layoutRows(*this, commandList.size(), Selection::keep);  // the server's rows come in below
}

// Keeps the selection, so a changed list doesn't throw the player off the selected row.
void GamePanel::layoutFriends() {
    layoutRows(*this, people.friendList.size(), Selection::keep);
    appearAtOnce();
}

void GamePanel::layoutEnemies() {
    layoutRows(*this, people.enemyList.size(), Selection::keep);
    appearAtOnce();
}

void GamePanel::selectFriend() {
    const ChatEntryPtr entry = entryAt(people.friendList, selectedRow);
    // Covers a row without an entry. The speaker is needed too, for the id below and for the name
    // in showPlayerPopup, which doesn't check it again.
    if (!entry || !entry->speaker) return;
    const TextTable& texts = *client.texts;
    showRowMenu({makeCommand(texts.text(textKey::chat), panelAction::chatWithPlayer, entry),
                 makeCommand(texts.text(textKey::erase), panelAction::removeFriend, entry),
                 makeCommand(texts.text(textKey::teleportToFriend), panelAction::teleportToPlayer,
                             entry->speaker->charId)},
                selectedRow);
    showPlayerPopup(*entry);
}

// Works like selectFriend, with revenge in place of chat and teleport.
void GamePanel::selectEnemy() {
    const ChatEntryPtr entry = entryAt(people.enemyList, selectedRow);
    if (!entry || !entry->speaker) return;
    const TextTable& texts = *client.texts;
    showRowMenu({makeCommand(texts.text(textKey::revenge), panelAction::revenge, entry),
                 makeCommand(texts.text(textKey::erase), panelAction::removeEnemy, entry)},
                selectedRow);
    showPlayerPopup(*entry);
}

// Needs an entry with a speaker. The power caption is added only where the text lacks it: with the
// caption "Power: ", both "Power: 1200" and "1200" end up as "Power: 1200".
void GamePanel::showPlayerPopup(const ChatEntry& entry) {
    const TextTable& texts = *client.texts;
    const std::string power = texts.text(textKey::power) + ": ";
    // A friend's text begins with the caption, an enemy's does not.
    const std::string text = entry.text.starts_with(power) ? entry.text : power + entry.text;
    showTextPopup(*this, "|0|1|" + entry.speaker->name + "\n" +
                             (entry.online ? "|4|1|" + texts.text(textKey::online)
                                           : "|3|1|" + texts.text(textKey::offline)) +
                             "\n--\n|5|" + text);
    popupPicture.popupCharacter = entry.speaker;
}

// Centres each caption in its row, cut to 6 pixels less than the row's width. A lone caption sits
// at y + 6; with a sub-caption the two lines move to y + 1 and y + 11.
void GamePanel::paintPlayerCommands(DrawSurface& g) {
    paintRows(*this, g, [&](const ListRow& row) {
        fillRow(g, row, 0, 1);
        const CommandPtr command = entryAt(commandList, row.index);
        if (!command) return;
        const bool hasTwoLines = !command->subCaption.empty();
        const auto write = [&](const std::string& text, int y) {
            client.fonts->drawLineWithin(g, {5, text}, row.middle(), row.y + y, alignCentre, row.width - 6);
        };
        write(command->caption, hasTwoLines ? 1 : 6);
        if (hasTwoLines) write(command->subCaption, 11);
    });
}

void GamePanel::paintFriends(DrawSurface& g) {
    paintPeople(*this, g, people.friendList, textKey::noFriends);
}

void GamePanel::paintEnemies(DrawSurface& g) {
    paintPeople(*this, g, people.enemyList, textKey::noEnemies);
}
