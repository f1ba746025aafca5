/*
 * Fills, draws and answers picks in the chat, ranking and notice lists of a panel. Each list has a
 * method that opens its kind, one that paints its rows and one that looks up the picked entry by
 * selectedRow; the rows are laid out between opening and painting. Chat lines and rankings belong
 * to the panel, while notices are read from panelShared. The chat list has a switch in row 0, so
 * its lines sit one row lower than their index; the other two lists use the row as the index. A
 * picked notice is remembered in openNoticeIndex, from which its text page is opened.
 */
#include <algorithm>
#include <string>
#include <vector>

#include "base/mod_texts.h"
#include "base/record_names.h"
#include "base/record_store.h"
#include "gfx/draw_anchors.h"
#include "gfx/draw_surface.h"
#include "gfx/game_display.h"
#include "gfx/game_font.h"
#include "gfx/hud_images.h"
#include "gfx/picture_files.h"
#include "gfx/small_image_source.h"
#include "gfx/text_keys.h"
#include "gfx/text_table.h"
#include "host/app.h"
#include "host/client_instance.h"
#include "panels/game_panel.h"
#include "panels/list_rows.h"
#include "panels/panel_actions.h"
#include "panels/panel_shared.h"
#include "requests/request_sender.h"
#include "ui/ui_records.h"
#include "world/data/game_data_records.h"
#include "world/people/character.h"
#include "world/people/players.h"

namespace {

constexpr int worldChatRow = 0;

// The switch counts too, so layout gets one row more than there are messages, and at least one.
int messageRows(const GamePanel& panel) {
    constexpr int switchRows = 1;
    return static_cast<int>(panel.messageList.size()) + switchRows;
}

// The caption is chosen by what the tap would change: viewChat true gives the text for hiding,
// false the text for showing.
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

void paintMessage(GamePanel& panel, DrawSurface& g, const ListRow& row, const ChatEntry& entry) {
    FontSet& fonts = *panel.client.fonts;
    fillPersonRow(g, row);
    // The background is already filled, so a line without a speaker shows as a bare row.
    if (!entry.speaker) return;
    paintHead(panel, g, row, entry.speaker->headId, entry.speaker->avatarId, 0);
    fonts.font(6).drawString(g, entry.speaker->name, row.x + personTextX, row.y, alignLeft);
    // These are font numbers, not colour values. speakerFont merely decides between them: set
    // gives 21, unset gives 16.
    constexpr int red = 21, blue = 16;
    fonts.font(blue).drawStringColored(g, entry.text, row.x + personTextX, row.y + 11, alignLeft,
                                       entry.speakerFont ? red : blue);
}

void paintRankHead(const GamePanel& panel, DrawSurface& g, const ListRow& row, const RankEntry& entry) {
    SmallImageSource& pictures = *panel.client.smallImages;
    // An id of -1 means that the entry has no icon of its own. The standing head is then looked up
    // by headId, and if that finds none the space stays free. The icon hangs from the top of the
    // row, while the head stands on its lower edge, one pixel up, moved sideways by the frame's
    // dx.
    if (entry.headIconId != -1)
        pictures.drawSmallImage(g, entry.headIconId, row.x, row.y, 0, DrawAnchors::TOP_LEFT);
    else if (const PartFrame* head = standingHead(panel.client, entry.headId))
        pictures.drawSmallImage(g, head->imageId, row.x + head->dx, row.y + row.height - 1, 0,
                                DrawAnchors::BOTTOM_LEFT);
}

void paintRank(const GamePanel& panel, DrawSurface& g, const ListRow& row, const RankEntry& entry) {
    ClientInstance& client = panel.client;
    // The player's own row is told by id, not by name, and gets font 1 in place of 7.
    const bool isOwn = entry.playerId == client.players->getMyCharacter()->charId;
    fillPersonRow(g, row);
    paintRankHead(panel, g, row, entry);
    client.fonts->font(isOwn ? 1 : 7).drawString(g, entry.name, row.x + personTextX, row.y, alignLeft);
    // Drawn from the right edge, because the rank number may take the left end of the same line.
    client.fonts->font(16).drawString(g, entry.infoText, row.right() - 5, row.y + 11, alignRight);
    if (!panel.hideRankNumbers)
        client.fonts->font(12).drawString(
            g, client.texts->text(textKey::rank) + ": " + std::to_string(entry.rank), row.x + personTextX,
            row.y + 11, alignLeft);
}

}  // namespace

// Puts the line in front and keeps the list at 20 or fewer. The list is kept up to date even while
// the panel shows another kind; just the selection and the rows wait for the chat list to be open.
void GamePanel::addMessage(const std::shared_ptr<ChatEntry>& entry) {
    constexpr std::size_t mostMessages = 20;
    messageList.insert(messageList.begin(), entry);
    if (messageList.size() > mostMessages) messageList.pop_back();
    // Below, the selection follows its line: with 4 messages after the insert there are 5 rows, so
    // a selected row 3 becomes 4. In a full list of 21 rows, row 20 has lost its line and the
    // selection becomes -1.
    if (kind != PanelKind::messages) return;
    // The tapped line has moved down, or out of the list.
    if (selectedRow > worldChatRow) selectedRow = selectedRow < messageRows(*this) - 1 ? selectedRow + 1 : -1;
    layoutRows(*this, static_cast<std::size_t>(messageRows(*this)), Selection::keep);
}

void GamePanel::openMessages() {
    openKind(PanelKind::messages);
}

// Unlike addMessage, this also makes the panel appear, so it belongs to opening and not to a list
// already in view.
void GamePanel::layoutMessages() {
    layoutRows(*this, static_cast<std::size_t>(messageRows(*this)), Selection::keep);
    appearAtOnce();
}

void GamePanel::selectMessage() {
    if (selectedRow == worldChatRow) {
        viewChat = !viewChat;
        // Saved at each flip, as 1 or 0, since the record holds an int.
        client.records->saveInt(recordName::showsWorldChat, viewChat ? 1 : 0);
        // Clearing the selection keeps the switch from staying highlighted after a tap.
        if (client.display->isTouch) selectedRow = -1;
        return;
    }
    const ChatEntryPtr entry = entryAt(messageList, selectedRow - 1);
    // The commands and the popup below need the speaker, so a line without one opens nothing.
    if (!entry || !entry->speaker) return;
    // Chatting and befriending carry the whole entry, teleporting just the id. The actions in the
    // panel's table ask for these types and ignore others.
    showRowMenu(
        {makeCommand(client.texts->text(textKey::chat), panelAction::chatWithPlayer, entry),
         makeCommand(client.texts->text(textKey::befriend), panelAction::addFriend, entry),
         makeCommand(client.app.modTexts->teleportTo, panelAction::teleportToPlayer, entry->speaker->charId)},
        selectedRow);
    showMessagePopup(*entry);
}

// Reads the speaker unchecked; selectMessage has turned away lines that have none.
void GamePanel::showMessagePopup(const ChatEntry& entry) {
    // The colour stands on a line of its own: bars in what was said are no markup.
    showTextPopup(*this, "|0|1|" + entry.speaker->name + "\n|5|\n--\n" + entry.text);
    popupCharacter = entry.speaker;
}

void GamePanel::paintMessages(DrawSurface& g) {
    paintRows(*this, g, [&](const ListRow& row) {
        if (row.index == worldChatRow) {
            paintWorldChatSwitch(*this, g, row);
            // Without messages the switch is the sole row, so the note has to be drawn along with
            // it.
            if (messageList.empty()) paintEmptyList(*this, g, client.texts->text(textKey::noMessages), 24);
        } else if (const ChatEntryPtr entry = entryAt(messageList, row.index - 1)) {
            paintMessage(*this, g, row, *entry);
        }
    });
}

// Mode 0 clears both flags and mode 3 sets both. Another mode, such as 1, asks the server on a
// pick and still shows numbers.
void GamePanel::openTopList(int mode) {
    constexpr int plainRanking = 0, withoutNumbers = 3;
    pickAsksServer = mode != plainRanking;
    hideRankNumbers = mode == withoutNumbers;
    openKind(PanelKind::ranking);
}

void GamePanel::layoutTopList() {
    layoutRows(*this, rankingList.size(), Selection::keep);
    appearAtOnce();
}

void GamePanel::selectTopEntry() {
    const RankEntryPtr entry = entryAt(rankingList, selectedRow);
    if (!entry) return;
    // Mode 0 goes on to the menu at once. Mode 1 always asks the server and stops here. Mode 3
    // asks while extraText is empty, and shows the popup for an entry that has it.
    if (pickAsksServer && (!hideRankNumbers || entry->extraText.empty())) {
        client.requests->requestTopList(rankingTitle, selectedRow);
        return;
    }
    const TextTable& texts = *client.texts;
    // With numbers hidden the one command is to close. Otherwise this is the plain ranking, where
    // the picked player can be challenged.
    showRowMenu({hideRankNumbers
                     ? makeCommand(texts.text(textKey::close), panelAction::closeRankMenu)
                     : makeCommand(texts.list(textKey::playerCommands).at(0), panelAction::challenge, entry)},
                selectedRow);
    showRankEntryPopup(*entry);
}

void GamePanel::showRankEntryPopup(const RankEntry& entry) {
    // The line break belongs to the rank part, so hiding the number leaves no blank line behind.
    // Rank 3 adds a line "Top 3".
    const std::string rank = hideRankNumbers ? "" : "\n|1|Top " + std::to_string(entry.rank);
    showTextPopup(*this, "|0|1|" + entry.name + rank + "\n|1|" + entry.infoText + "\n|2|" + entry.extraText);
    // Head, body and leg, in this order.
    popupPartIds = {entry.headId, entry.bodyId, entry.legId};
}

void GamePanel::paintTopList(DrawSurface& g) {
    paintRows(*this, g, [&](const ListRow& row) {
        if (const RankEntryPtr entry = entryAt(rankingList, row.index)) paintRank(*this, g, row, *entry);
    });
}

// Lays out its rows itself, where openMessages and openTopList just open their kind.
void GamePanel::openNotices() {
    openKind(PanelKind::notices);
    layoutRows(*this, client.panelShared->notices.size());
}

void GamePanel::selectNotice() {
    std::vector<HelpEntry>& notices = client.panelShared->notices;
    if (selectedRow < 0 || selectedRow >= std::ssize(notices)) return;
    openNoticeIndex = selectedRow;
    HelpEntry& notice = notices[static_cast<std::size_t>(openNoticeIndex)];
    notice.read = true;
    // The record is named after the notice's own index and not after its row, so a notice with
    // index 7 is saved under "7" wherever it stands in the list.
    client.records->saveInt(std::to_string(notice.index), 1);
    openNoticeText();
}

void GamePanel::openNoticeText() {
    const std::vector<HelpEntry>& notices = client.panelShared->notices;
    // A negative index becomes a huge number here, so the one comparison below covers both ends of
    // the list.
    const auto place = static_cast<std::size_t>(openNoticeIndex);
    if (place < notices.size()) openTextLines(*this, PanelKind::noticeText, notices[place].text);
}

void GamePanel::paintNotices(DrawSurface& g) {
    const std::vector<HelpEntry>& notices = client.panelShared->notices;
    paintRows(*this, g, [&](const ListRow& row) {
        const auto place = static_cast<std::size_t>(row.index);
        if (place >= notices.size()) return;
        paintTextRow(*this, g, row, notices[place].title, alignCentre);
        // The mark goes once selectNotice has set read.
        if (!notices[place].read) paintNewMark(*this, g, row);
    });
}

void GamePanel::paintNoticeText(DrawSurface& g) {
    paintTextLines(g);
}
