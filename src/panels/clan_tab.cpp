/*
 * Runs the clan tab of the game panel, where one list shows found clans, members or messages. Two
 * rows stand above the entries, so a record's index is its row less rowsAboveClanList.
 * layoutClanTab picks the view and may ask for clans, then refreshClanTab derives the title and
 * the number of rows from it. Painting, pointer and keys work on the selectedRow and
 * selectedButton kept in the panel. selectClanRow hands a press to the handler for that row, which
 * may send a request, open a prompt or show a menu. After a change of view or list, refreshClanTab
 * must run before the rows are used.
 */
#include <algorithm>
#include <span>
#include <string>
#include <vector>

#include "base/mod_texts.h"
#include "base/text.h"
#include "base/text_util.h"
#include "gfx/draw_anchors.h"
#include "gfx/draw_surface.h"
#include "gfx/game_display.h"
#include "gfx/game_font.h"
#include "gfx/small_image_source.h"
#include "gfx/text_keys.h"
#include "gfx/text_table.h"
#include "host/app.h"
#include "host/client_instance.h"
#include "panels/clan_emblem_panel.h"
#include "panels/clan_message.h"
#include "panels/game_panel.h"
#include "panels/item_row.h"
#include "panels/list_rows.h"
#include "panels/panel_actions.h"
#include "requests/request_sender.h"
#include "screens/world/world_screen.h"
#include "ui/controls.h"
#include "ui/dialogs.h"
#include "ui/key_map.h"
#include "ui/popup_markup.h"
#include "ui/text_field.h"
#include "ui/text_prompt.h"
#include "ui/top_hint.h"
#include "world/data/clan.h"
#include "world/data/icon_records.h"
#include "world/people/character.h"
#include "world/people/players.h"

namespace {

constexpr int leaderRole = 0, deputyRole = 1, memberRole = 2;
constexpr int rowsAboveClanList = 2;  // the buttons, the title

// The player's character must exist by now, since the pointer is followed without a test. The clan
// inside it may be null, which means that the player is in no clan.
const Character& clanPlayer(const GamePanel& panel) {
    return *panel.client.players->getMyCharacter();
}

// A set viewedMembers wins even when its list is empty, so the two lists never mix. The result
// refers to the list itself, without a copy, and is valid only as long as that list stays in
// place.
const std::vector<std::shared_ptr<ClanMember>>& shownMembers(const GamePanel& panel) {
    return panel.clanTab.viewedMembers ? *panel.clanTab.viewedMembers : panel.clanTab.ownMembers;
}

/// The buttons of the first row, by their captions in the text table.
std::span<const int> clanButtonsOf(const GamePanel& panel) {
    // These arrays are static because the returned span only points at them. Their order is the
    // order on the screen, and selectedButton is an index into it.
    static constexpr int outside[] = {textKey::searchButton, textKey::foundButton};
    static constexpr int members[] = {textKey::messagesButton, textKey::leaveButton};
    static constexpr int membersForLeader[] = {textKey::messagesButton, textKey::leaveButton,
                                               textKey::sloganButton, textKey::emblemButton};
    static constexpr int membersForLonelyLeader[] = {textKey::messagesButton, textKey::sloganButton,
                                                     textKey::emblemButton};
    static constexpr int messages[] = {textKey::chatButton, textKey::beansButton, textKey::membersButton};
    static constexpr int lonelyMessages[] = {textKey::membersButton};

    const Character& player = clanPlayer(panel);
    // An own list that is still empty counts as lonely too, for 0 is below 2. So a leader gets the
    // button to leave only when at least two members are listed.
    const bool isLonely = panel.clanTab.ownMembers.size() < 2;
    if (!player.clan) return outside;
    // Arrays of different lengths have no common type for the conditional, so one side is made a
    // span by hand.
    if (!panel.membersView()) return isLonely ? std::span<const int>(lonelyMessages) : messages;
    if (player.clanRole != leaderRole) return members;
    return isLonely ? std::span<const int>(membersForLonelyLeader) : membersForLeader;
}

// Centres the buttons on the list: three of width 50 start 75 to the left of its middle.
// paintClanButtons and clanSubListPointer both use this result, so what is drawn and what is
// touched stay aligned.
int clanButtonsLeft(const GamePanel& panel) {
    const int count = static_cast<int>(clanButtonsOf(panel).size());
    return panel.listX + panel.listW / 2 - panel.tabW * count / 2;
}

// Painting

void paintClanButtons(const GamePanel& panel, DrawSurface& g) {
    const GameFont& font = panel.client.fonts->font(14);
    const std::span<const int> buttons = clanButtonsOf(panel);
    int x = clanButtonsLeft(panel);
    for (int i = 0; i < std::ssize(buttons); ++i) {
        const bool isChosen = panel.selectedRow == 0 && panel.selectedButton == i;
        fillCell(g, x, panel.listY, panel.tabW - 1, panel.rowH - 1, isChosen ? rowSelectedColour : 0xEFECE7);
        int y = panel.listY + 2;
        // A caption may have several lines, each 11 below the one before, the first 2 under the
        // top of the row.
        for (const std::string& line : panel.client.texts->list(buttons[static_cast<std::size_t>(i)])) {
            font.drawString(g, line, x + panel.tabW / 2, y, alignCentre);
            y += 11;
        }
        x += panel.tabW;
    }
}

void paintClanIcon(ClientInstance& client, DrawSurface& g, const ListRow& row, int iconId) {
    if (const IdRecordPtr icon = client.idRecords->findIdRecord(iconId)) {
        if (!icon->recordIcon.empty())
            client.smallImages->drawSmallImage(g, icon->recordIcon[0], row.x + 12, row.y + 11, 0,
                                               DrawAnchors::CENTER);
        return;
    }
    // An unknown id gets a record that holds nothing but the id. Once findIdRecord returns it, the
    // branch above leaves early, and it draws nothing while recordIcon is empty, so repainting
    // does not add a new record each time.
    const auto wanted = std::make_shared<IdRecord>();
    wanted->recordId = iconId;
    client.idRecords->addIdRecord(wanted);
}

void paintFoundClan(GamePanel& panel, DrawSurface& g, const ListRow& row, const TextNumRecord& clan) {
    constexpr int longestName = 23;
    const int left = row.x + personTextX, right = row.right() - 5;
    fillPersonRow(g, row);
    paintClanIcon(panel.client, g, row, clan.clanImageId);
    // A name of 23 characters stays whole, while one of 24 is cut to 23 and gets three dots.
    const bool isLong = textLength(clan.clanName) > longestName;
    paintLine(panel, g, left, right, row.y,
              {6, isLong ? textStart(clan.clanName, longestName) + "..." : clan.clanName},
              {12, std::to_string(clan.memberCount) + "/" + std::to_string(clan.memberMax)});
    panel.client.fonts->drawLineWithin(g, {16, clan.clanSlogan}, left, row.y + 11, alignLeft, right - left);
}

void paintMember(GamePanel& panel, DrawSurface& g, const ListRow& row, const ClanMember& member) {
    constexpr int capsulePicture = 7223;
    ClientInstance& client = panel.client;
    fillPersonRow(g, row);
    paintHead(panel, g, row, member.memberHead, member.memberAvatar, 3);
    client.smallImages->drawSmallImage(g, capsulePicture, row.right() - 7, row.y + 12, 0,
                                       DrawAnchors::CENTER);
    constexpr int capsulesRoom = 30;
    // The number is fitted, drawn and measured in one font, because its width decides how much
    // room the texts lose.
    const GameFont& font = client.fonts->font(16);
    const std::string capsules = client.texts->numberWithin(
        font, member.clanCapsuleGiven, std::to_string(member.clanCapsuleGiven), capsulesRoom);
    font.drawString(g, capsules, row.right() - 15, row.y + 6, alignRight);
    ListRow texts = row;  // both lines end before the number between them
    // The number ends 15 before the right edge and grows to the left. If it is 20 wide, the texts
    // lose 35 of their width, which keeps a long name from running into it.
    texts.width -= 15 + font.measureWidth(capsules);
    paintPersonTexts(panel, g, texts, {clanRoleFont(member.memberRole), member.memberName},
                     {16, client.texts->text(textKey::power) + ": " + member.memberPower});
}

void paintClanMessage(GamePanel& panel, DrawSurface& g, const ListRow& row, PanelListEntry& message) {
    // A row with buttons keeps its plain colour when it is selected, because there the chosen
    // button is marked instead.
    const bool isMarked = row.selected && message.actions.empty();
    fillCell(g, row.x, row.y, row.width, row.height, isMarked ? rowSelectedColour : rowColour);
    message.paintEntry(g, row.x, row.y);
    const int count = static_cast<int>(message.actions.size());
    // The places count back from the right edge. With two buttons they are 80 - 18 = 62 and 40 -
    // 18 = 22 before it, which are the middles of the 40 wide spans that clanSubListPointer tests.
    // Change the numbers in both places together.
    for (int i = 0; i < count; ++i)
        paintRowButton(panel, g, row.right() - messageButtonWidth * (count - i) + 18, row.y,
                       message.actions[static_cast<std::size_t>(i)],
                       row.selected && panel.selectedButton == i);
}

void paintEmptyClanList(GamePanel& panel, DrawSurface& g) {
    paintEmptyList(panel, g, panel.clanTab.statusText, 24);
    // The extra words need exactly one own member. An empty list does not count as being alone
    // here, unlike in clanButtonsOf.
    if (!panel.messagesView() || panel.clanTab.ownMembers.size() != 1) return;
    int y = panel.listY + panel.listH / 2 - 6;
    for (const std::string& line : panel.client.texts->list(textKey::onlyMember)) {
        panel.client.fonts->font(5).drawString(g, line, panel.listX + panel.listW / 2, y, alignCentre);
        y += 12;
    }
}

// Selecting

void pressClanButton(GamePanel& panel) {
    constexpr int askForBeans = 1, emblemsForNewClan = 1, emblemsForOwnClan = 3;
    // The buttons are looked up again at each press, since they depend on clan, role and view. The
    // range test also catches -1, which stands for no button.
    const std::span<const int> buttons = clanButtonsOf(panel);
    if (panel.selectedButton < 0 || panel.selectedButton >= std::ssize(buttons)) return;
    if (panel.isSecondStroke(panel.selectedRow)) return;  // else he would leave the clan
    RequestSender& requests = *panel.client.requests;
    // viewedMembers is dropped first, or shownMembers would go on preferring it to the own list.
    // The refresh comes last because it reads the new view.
    const auto show = [&panel](ClanView view) {
        panel.clanTab.viewedMembers.reset();
        panel.clanTab.clanView = view;
        panel.refreshClanTab();
    };
    switch (buttons[static_cast<std::size_t>(panel.selectedButton)]) {
        case textKey::searchButton: panel.promptClanSearch(); break;
        case textKey::foundButton:
            panel.client.topHint->showDefaultTopHint();
            // openClanIconChooser reads the clan's name from the text prompt, so the prompt is
            // opened before the emblems are asked for.
            panel.promptClanCreate();
            requests.clanCreateOrEdit(emblemsForNewClan, 0, "");
            break;
        case textKey::chatButton: panel.promptClanChat(); break;
        case textKey::beansButton: requests.sendClanMessage(askForBeans, "", -1); break;
        case textKey::membersButton: show(ClanView::members); break;
        case textKey::messagesButton: show(ClanView::messages); break;
        case textKey::leaveButton: requests.leaveClan(); break;
        case textKey::sloganButton: panel.promptClanSlogan(); break;
        case textKey::emblemButton: requests.clanCreateOrEdit(emblemsForOwnClan, 0, ""); break;
    }
}

// On the list of clans the title repeats the search that layoutClanTab starts. On a clan's members
// it asks a player without a clan whether to join, and both commands of the dialog carry that
// clan. Otherwise a press does nothing.
void selectClanTitle(GamePanel& panel) {
    const ClanPtr& clan = panel.clanTab.viewedClan;
    if (panel.clanListView()) {
        panel.client.requests->searchClan("");
    } else if (!clanPlayer(panel).clan && panel.membersView() && clan) {
        const TextTable& texts = *panel.client.texts;
        panel.client.dialogs->showTwoCommandDialog(
            texts.text(textKey::askToJoinClan) + clan->clanName,
            panel.makeCommand(texts.text(textKey::yes), panelAction::joinClan, clan),
            panel.makeCommand(texts.text(textKey::no), panelAction::closeDialog, clan));
    }
}

void selectFoundClan(GamePanel& panel) {
    // viewedClan is written even if the row has no record, and is then null. The question about
    // joining and the title above the members take their clan from this field.
    const ClanPtr clan = panel.clanTab.viewedClan = panel.selectedClanRecord();
    if (!clan) return;
    const TextTable& texts = *panel.client.texts;
    std::vector<CommandPtr> commands;
    if (!clanPlayer(panel).clan)
        commands.push_back(panel.makeCommand(texts.text(textKey::joinClan), panelAction::joinClan, clan));
    commands.push_back(
        panel.makeCommand(texts.text(textKey::showMembers), panelAction::showClanMembers, clan));
    panel.showRowMenu(commands, panel.selectedRow);
    panel.showClanInfo(*clan);
}

/// What the player may do with a member of the own clan. Ranks count from the leader's 0 up.
std::vector<CommandPtr> memberCommands(GamePanel& panel, const std::shared_ptr<ClanMember>& member) {
    const TextTable& texts = *panel.client.texts;
    const Character& player = clanPlayer(panel);
    std::vector<CommandPtr> commands;
    const auto add = [&](int caption, panelAction::Id action) {
        commands.push_back(panel.makeCommand(texts.text(caption), action, member));
    };
    const int own = player.clanRole, role = member->memberRole;
    // Appointing needs the own list, a rank above plain member and somebody other than the player
    // himself. A smaller number is the higher rank, so own < memberRole lets through 0 and 1.
    const bool mayAppoint =
        player.clan && !panel.clanTab.viewedMembers && own < memberRole && member->memberId != player.charId;
    // Close is left out only where a leader or deputy opens a plain member. A deputy then sees
    // make deputy and expel, while a leader who opens a deputy sees close, make leader, demote and
    // expel, in both cases before the teleport.
    if (!mayAppoint || role < memberRole) add(textKey::close, panelAction::closeMenu);
    if (mayAppoint) {
        if (role == memberRole) add(textKey::makeDeputy, panelAction::makeDeputy);
        if (own == leaderRole) add(textKey::makeLeader, panelAction::makeLeader);
        if (own == leaderRole && role == deputyRole) add(textKey::demote, panelAction::makeMember);
        // The comparison is strict, so a deputy can expel neither another deputy, as 1 < 1 fails,
        // nor the leader.
        if (own < role) add(textKey::expel, panelAction::expelMember);
    }
    // This asks only that the player has a clan and has not picked himself, so rank does not
    // matter and it is also offered while viewedMembers is shown. The command carries the member's
    // id, whereas those made by add carry the record.
    if (player.clan && member->memberId != player.charId)
        commands.push_back(panel.makeCommand(panel.client.app.modTexts->teleportTo,
                                             panelAction::teleportToPlayer, member->memberId));
    return commands;
}

void selectMember(GamePanel& panel) {
    const std::shared_ptr<ClanMember> member = panel.clanTab.selectedMember = panel.selectedMemberRecord();
    if (!member) return;
    panel.showRowMenu(memberCommands(panel, member), panel.selectedRow);
    panel.showMemberInfo(*member);
}

// Chat opens a menu and a popup, while the two kinds of request only react to their buttons. The
// local reference points into selectedMessage, so that field must keep its value until the method
// ends.
void selectClanMessage(GamePanel& panel) {
    panel.clanTab.selectedMessage = panel.selectedMessageRecord();
    if (!panel.clanTab.selectedMessage) return;
    const PanelListEntry& message = *panel.clanTab.selectedMessage;
    RequestSender& requests = *panel.client.requests;
    switch (message.kind) {
        case ClanMessageKind::joinRequest: {
            // The first button refuses and the second accepts, but the request counts the other
            // way round: button 0 sends 1 and button 1 sends 0. A row without actions sends no
            // answer, even if selectedButton still holds an index from another row.
            const bool isAnswer = panel.selectedButton == 0 || panel.selectedButton == 1;
            constexpr int refuse = 1, accept = 0;
            if (isAnswer && !message.actions.empty())
                requests.answerClanRequest(message.id, panel.selectedButton == 0 ? refuse : accept);
            break;
        }
        case ClanMessageKind::beanRequest:
            // Any chosen button answers the request, except on one that the player sent himself.
            if (message.senderId != clanPlayer(panel).charId && panel.selectedButton != -1)
                requests.clanMessageReply(message.id);
            break;
        case ClanMessageKind::chat:
            panel.showRowMenu(
                {panel.makeCommand(panel.client.texts->text(textKey::close), panelAction::closeMenu)},
                panel.selectedRow);
            panel.showMessageInfo(message);
            break;
    }
}

// Popups

std::string contributionText(const TextTable& texts, const ClanMember& member) {
    // Each line brings its own break and colour mark, so callers can append the whole text without
    // a separator.
    const auto line = [&texts](const char* colour, int caption, int count) {
        return colour + texts.text(caption) + ": " + std::to_string(count);
    };
    const std::string times = texts.text(textKey::times);
    return line("\n|5|", textKey::capsuleForClan, member.clanCapsuleGiven) +
           line("\n|5|", textKey::ownCapsule, member.personalCapsule) +
           line("\n|4|", textKey::beansGiven, member.beansGiven) + times +
           line("\n|4|", textKey::beansReceived, member.beansReceived) + times;
}

std::array<int, 3> partsOf(const ClanMember& member) {
    return {member.memberHead, member.memberBody, member.memberLeg};
}

}  // namespace

// The view is set afresh from the player's membership, so a members view left earlier does not
// come back. The words about the search are written before refreshClanTab, which keeps them for
// the list of clans and clears them in the other two views.
void GamePanel::layoutClanTab() {
    client.world->clanNotice = false;
    const bool isInClan = clanPlayer(*this).clan != nullptr;
    clanTab.clanView = isInClan ? ClanView::messages : ClanView::clans;
    if (!isInClan) {
        clanTab.statusText = client.texts->text(textKey::searchingClans);
        client.requests->searchClan("");
    }
    selectedButton = -1;
    refreshClanTab();
    if (!isClanTab()) return;
    // This is a reference, so the remembered row itself is corrected. The button row, 0, and any
    // row on a touch display become -1, no selection, while row 4 without touch is kept.
    int& lastRow = tabSelectedRow[static_cast<std::size_t>(tab)];
    if (lastRow == 0 || client.display->isTouch) lastRow = -1;
    selectedRow = lastRow;
}

void GamePanel::refreshClanTab() {
    const TextTable& texts = *client.texts;
    std::size_t entries = 0;
    if (clanListView()) {
        entries = clanTab.foundClans.size();
        clanTab.clanListTitle = texts.text(textKey::clanList);
    } else if (membersView()) {
        // The name in the title has to match the list that shownMembers picks, so the viewed clan
        // counts only while its members are set. Without any clan the title ends after the word
        // for members.
        const std::shared_ptr<TextNumRecord>& shown =
            clanTab.viewedMembers && clanTab.viewedClan ? clanTab.viewedClan : clanPlayer(*this).clan;
        entries = shownMembers(*this).size();
        clanTab.clanListTitle = texts.text(textKey::members) + " " + (shown ? shown->clanName : "");
        clanTab.statusText.clear();
    } else {
        entries = static_cast<std::size_t>(client.clanMessages->entryList.size());
        clanTab.clanListTitle = texts.text(textKey::messages);
        clanTab.statusText.clear();
    }
    // The server's news come at any time: the rows of another list stay as they are.
    if (!isClanTab()) return;
    rowH = listRowHeight;
    // Five messages make 7 rows. With no entries the count is 2, which paintClanTab takes as the
    // sign of an empty list.
    rowCount = static_cast<int>(entries) + rowsAboveClanList;
    restoreScroll(rowCount * rowH);
}

void GamePanel::paintClanTab(DrawSurface& g) {
    paintRows(*this, g, [&](const ListRow& row) {
        const int entry = row.index - rowsAboveClanList;
        if (row.index == 0) {
            // The words for an empty list are drawn along with the buttons, because then there is
            // no entry row that could draw them.
            paintClanButtons(*this, g);
            if (rowCount == rowsAboveClanList) paintEmptyClanList(*this, g);
        } else if (row.index == 1) {
            fillRow(g, row);
            client.fonts->drawLineWithin(g, {5, clanTab.clanListTitle}, row.middle(), row.y + 6, alignCentre,
                                         row.width - 6);
        } else if (clanListView()) {
            // rowCount dates from the last refresh, while the lists are read now. Each record is
            // therefore tested first, and a row without one stays unpainted.
            if (const auto clan = entryAt(clanTab.foundClans, entry)) paintFoundClan(*this, g, row, *clan);
        } else if (membersView()) {
            if (const auto member = entryAt(shownMembers(*this), entry)) paintMember(*this, g, row, *member);
        } else if (const auto message = client.clanMessages->entryList.elementAt(entry)) {
            paintClanMessage(*this, g, row, *message);
        }
    });
}

// The title and a missing selection, -1, never show actions. The button row shows them except in
// the members view, and the entries show them except in the list of clans.
void GamePanel::clanTabPointer() {
    rowActionsShown = isClanTab() && (selectedRow == 0 ? !membersView() : selectedRow > 1 && !clanListView());
}

void GamePanel::clanSubListPointer() {
    if (!isClanTab() || selectedRow < 0) return;
    // These are the measures of the button row; a message row replaces all three below.
    int left = clanButtonsLeft(*this), width = tabW, count = static_cast<int>(clanButtonsOf(*this).size());
    if (selectedRow > 0) {
        // Only messages have buttons of their own. In the other views the message becomes null and
        // count 0, and the method leaves selectedButton as it was.
        clanTab.selectedMessage = messagesView() ? selectedMessageRecord() : nullptr;
        count = clanTab.selectedMessage ? static_cast<int>(clanTab.selectedMessage->actions.size()) : 0;
        if (count == 0) return;
        width = messageButtonWidth;
        left = listX + listW - width * count - 2;
    }
    const int fromLeft = client.controls->pointerX - left;
    // The sign is tested first because division cuts toward zero: 5 to the left of the buttons, -5
    // / 40 is 0 and would hit the first one. With two buttons of 40, a distance of 79 gives button
    // 1, while 80 gives 2, which is too far, so the result is -1.
    selectedButton = fromLeft >= 0 && fromLeft / width < count ? fromLeft / width : -1;
}

void GamePanel::updateClanTab() {
    // Left wins if both keys are down.
    const int move = client.controls->keysPressed[keyState::left]    ? -1
                     : client.controls->keysPressed[keyState::right] ? 1
                                                                     : 0;
    if (move == 0) return;
    int count = 0;
    if (selectedRow == 0) {
        count = static_cast<int>(clanButtonsOf(*this).size());
    } else if (messagesView()) {
        clanTab.selectedMessage = selectedMessageRecord();
        if (clanTab.selectedMessage) count = static_cast<int>(clanTab.selectedMessage->actions.size());
    }
    // Adding count keeps a step to the left from going negative: with three buttons, left from 0
    // gives (0 - 1 + 3) % 3 = 2, and right from 2 gives 0. Right from no button, -1, leads to the
    // first. A count of 0 must not get here, as it would be the divisor.
    if (count > 0) selectedButton = (selectedButton + move + count) % count;
}

// The handlers read the selection and may fill popupPicture. So the picture is emptied before
// them, or an old one could stay with a new popup, and a touch display drops the selection only
// after them. clanTabPointer comes last to judge the selection that remains.
void GamePanel::selectClanRow() {
    popupPicture = {};
    if (selectedRow == 0)
        pressClanButton(*this);
    else if (selectedRow == 1)
        selectClanTitle(*this);
    else if (selectedRow > 1 && clanListView())
        selectFoundClan(*this);
    else if (selectedRow > 1 && membersView())
        selectMember(*this);
    else if (selectedRow > 1)
        selectClanMessage(*this);
    if (client.display->isTouch) selectedRow = selectedButton = -1;
    clanTabPointer();
}

// Row 2 is the first found clan. The two methods below shift the row in the same way for their own
// lists.
std::shared_ptr<TextNumRecord> GamePanel::selectedClanRecord() const {
    return entryAt(clanTab.foundClans, selectedRow - rowsAboveClanList);
}

std::shared_ptr<ClanMember> GamePanel::selectedMemberRecord() const {
    return entryAt(shownMembers(*this), selectedRow - rowsAboveClanList);
}

std::shared_ptr<PanelListEntry> GamePanel::selectedMessageRecord() const {
    return client.clanMessages->entryList.elementAt(selectedRow - rowsAboveClanList);
}

// Gives the id of the record in a row, from whichever list is on view. The result does not tell
// clan, message and member ids apart, so a remembered id has a meaning only while the view stays
// the same. The buttons, the title and other tabs give no id.
std::optional<int> GamePanel::clanEntryIn(int row) const {
    const int entry = row - rowsAboveClanList;
    if (!isClanTab() || entry < 0) return std::nullopt;
    const auto clan = clanListView() ? entryAt(clanTab.foundClans, entry) : nullptr;
    if (clan) return clan->clanId;
    const auto message = messagesView() ? client.clanMessages->entryList.elementAt(entry) : nullptr;
    const auto member = membersView() ? entryAt(shownMembers(*this), entry) : nullptr;
    if (message) return message->id;
    return member ? std::optional(member->memberId) : std::nullopt;
}

// Finds an entry again by its id, so rowCount must already fit the current list. selectedRow is
// itself the loop variable and simply stays on the match; a row without an id equals no number. If
// an id occurs twice, the later row wins. Without a match the loop stops at 1, the title, so the
// selection is cleared.
void GamePanel::followClanEntry(int id) {
    for (selectedRow = rowCount - 1; selectedRow >= rowsAboveClanList; --selectedRow)
        if (clanEntryIn(selectedRow) == id) return;
    selectedRow = selectedButton = -1;
    clanTabPointer();
}

void GamePanel::showClanInfo(const TextNumRecord& clan) {
    const TextTable& texts = *client.texts;
    const auto line = [&texts](const char* colour, int caption, const std::string& value) {
        return colour + texts.text(caption) + ": " + value;
    };
    std::string text = verbatim(0, clan.clanName);
    // The slogan is split to the list's width less 60, and each part goes through verbatim by
    // itself because it starts a line of its own.
    for (const std::string& part : client.fonts->font(17).splitToLines(clan.clanSlogan, listW - 60))
        text += "\n" + verbatim(2, part);
    text += "\n--" + line("\n|7|", textKey::clanLeader, clan.clanLeader) +
            line("\n|1|", textKey::pointsOfPower, clan.clanPoints) +
            line("\n|4|", textKey::members,
                 std::to_string(clan.memberCount) + "/" + std::to_string(clan.memberMax)) +
            line("\n|4|", textKey::level, std::to_string(clan.clanLevel)) + "\n|4|" +
            texts.text(textKey::founded) + formatDateFromSeconds(clan.clanFounded);
    showTextPopup(*this, text);
    // Unlike paintClanIcon, this adds no record for an unknown id; popupPicture is then left as it
    // is.
    const IdRecordPtr icon = client.idRecords->findIdRecord(clan.clanImageId);
    if (icon && !icon->recordIcon.empty()) popupPicture.popupIconId = icon->recordIcon[0];
}

void GamePanel::showMemberInfo(const ClanMember& member) {
    const TextTable& texts = *client.texts;
    // The role is the index: leader, deputy, member. A role outside 0 to 2 gets the other colour
    // below instead of reading past the array.
    constexpr const char* roleColours[] = {"\n|7|1|", "\n|1|1|", "\n|0|1|"};
    const int rank = member.memberRole;
    showTextPopup(*this, "|0|1|" + member.memberName +
                             (rank >= 0 && rank < std::ssize(roleColours) ? roleColours[rank] : "\n|2|1|") +
                             ClanMember::pickText(client, rank) + "\n|2|1|" + texts.text(textKey::power) +
                             ": " + member.memberPower + "\n--" + contributionText(texts, member) + "\n|6|" +
                             texts.text(textKey::joinedOn) + ": " + member.joinDate);
    popupPicture.popupPartIds = partsOf(member);
}

void GamePanel::showMessageInfo(const PanelListEntry& message) {
    std::string text =
        verbatim(0, message.senderName) + "\n|1|" + ClanMember::pickText(client, message.senderRole);
    // The message knows only its sender's id, name and role, so contributions and body parts come
    // from the own members. For a sender who is not listed there, the popup goes without them. The
    // pointer is tested before its id is compared.
    const auto sender = std::ranges::find_if(clanTab.ownMembers, [&message](const auto& member) {
        return member && member->memberId == message.senderId;
    });
    const bool isKnown = sender != clanTab.ownMembers.end();
    if (isKnown) text += contributionText(*client.texts, **sender);
    std::string said;  // the list has other lines than the popup
    // Only the second and later lines get a blank in front, so "a" and "b" become "a b".
    for (const std::string& line : message.lines) said += (said.empty() ? "" : " ") + line;
    showTextPopup(*this, text + "\n--\n" + verbatim(isKnown ? 4 : 1, said));
    if (isKnown) popupPicture.popupPartIds = partsOf(**sender);
}

void GamePanel::promptClanSearch() {
    openPrompt(client.texts->text(textKey::enterClanName), client.texts->text(textKey::clanName),
               InputMode::text);
}

void GamePanel::promptClanChat() {
    openPrompt(client.texts->text(textKey::clanChat), client.texts->text(textKey::chat), InputMode::text);
}

void GamePanel::promptClanCreate() {
    openPrompt(client.texts->text(textKey::enterNewClanName), client.texts->text(textKey::enterClanName),
               InputMode::text);
}

void GamePanel::promptClanSlogan() {
    const std::string& title = client.texts->text(textKey::enterSlogan);
    openPrompt(title, title, InputMode::text);
}

// The chooser is made on first use and kept for later ones. A typed name is copied before its
// prompt is hidden; without a prompt the chooser keeps the clanName it has.
void GamePanel::openClanIconChooser() {
    if (!clanIconChooser) clanIconChooser = std::make_shared<ClanEmblemPanel>(client);
    if (textPrompt) {
        clanIconChooser->clanName = textPrompt->field.getText();
        textPrompt->showing = false;
    }
    clanIconChooser->openEmblemPanel(false);
}
