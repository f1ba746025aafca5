/*
 * Keeps the player's clan, its members, its messages and the clan tab of the panel in step with
 * the server. Each handler reads its fields, stores them in the player's clan record, the tab's
 * lists or the shared message list, and then refreshes the tab if it is open. Changes that can
 * shift rows go through changeClanList, which carries the selection along. The player's role
 * decides which messages offer buttons, so it has to be stored before those are worked out.
 */
#include <algorithm>
#include <cstdint>
#include <iterator>
#include <memory>
#include <optional>
#include <string>
#include <utility>
#include <vector>

#include "base/byte_reader.h"
#include "base/read_list.h"
#include "base/server_limits.h"
#include "base/text_util.h"
#include "gfx/game_display.h"
#include "gfx/game_font.h"
#include "gfx/text_keys.h"
#include "gfx/text_table.h"
#include "host/client_instance.h"
#include "messages/handler_tools.h"
#include "messages/message_topics.h"
#include "panels/clan_emblem_panel.h"
#include "panels/clan_message.h"
#include "panels/game_panel.h"
#include "requests/command_codes.h"
#include "screens/world/world_screen.h"
#include "ui/dialogs.h"
#include "world/data/clan.h"
#include "world/data/icon_records.h"
#include "world/people/character.h"
#include "world/people/players.h"

namespace {

std::vector<std::string> chatLines(ClientInstance& client, const std::string& text) {
    constexpr int chatFont = 10;
    const GameFont& font = client.fonts->font(chatFont);
    const int width = client.display->panelWidth;
    // With a panel 200 wide, text up to 140 stays in one piece; anything wider is split at 190, so
    // a text of 150 may still end up as one line.
    if (font.measureWidth(text) <= width - 60) return {text};
    return font.splitToLines(text, width - 10);
}

using MemberPtr = std::shared_ptr<ClanMember>;

// Five ints and the join date make 24, four shorts 8, two empty strings 4 and the role 1: together
// 37. A new field in readMember has to be added here too.
constexpr int leastMemberBytes = 37;

MemberPtr readMember(ByteReader& in) {
    const auto member = std::make_shared<ClanMember>();
    member->memberId = in.readInt();
    member->memberHead = in.readShort();
    member->memberAvatar = in.readShort();
    member->memberBody = in.readShort();
    member->memberLeg = in.readShort();
    member->memberName = in.readUTF();
    member->memberRole = in.readByte();
    member->memberPower = in.readUTF();
    member->beansGiven = in.readInt();
    member->beansReceived = in.readInt();
    member->clanCapsuleGiven = in.readInt();
    member->personalCapsule = in.readInt();
    member->joinDate = formatDateFromSeconds(in.readInt());
    return member;
}

/// What every description of a clan has in common.
void readClan(ByteReader& in, TextNumRecord& clan) {
    clan.clanName = in.readUTF();
    clan.clanSlogan = in.readUTF();
    clan.clanImageId = in.readUnsignedByte();
    clan.clanPoints = in.readUTF();
    clan.clanLeader = in.readUTF();
    // onClanInfo uses this count as the length of the member list that follows, so it is more than
    // a number to show.
    clan.memberCount = in.readCount();
    clan.memberMax = in.readCount();
}

void forgetClan(ClientInstance& client) {
    // The clan record, messages and member lists go together, so nothing of the former clan
    // remains in them. The tab is not laid out here; that is left to the caller.
    client.players->getMyCharacter()->clan = nullptr;
    client.clanMessages->entryList.removeAllElements();
    GamePanel::ClanTab& tab = client.panel->clanTab;
    tab.ownMembers.clear();
    if (tab.viewedMembers) tab.viewedMembers->clear();
}

bool isClanTabOpen(const ClientInstance& client) {
    return client.panel->isShown && client.panel->isClanTab();
}

/// Entering the tab lays it out anew, so that only an open one needs to know.
void refreshOpenClanTab(ClientInstance& client) {
    if (isClanTabOpen(client)) client.panel->refreshClanTab();
}

/// The same after a list has changed: the chosen row goes along with what stands in it, and a tap is none any
/// more when another entry has come below the finger.
template <class Change>
void changeClanList(ClientInstance& client, const Change& change) {
    GamePanel& panel = *client.panel;
    constexpr int nothing = -1;
    // Selection and pointer are translated into entries before the change, because afterwards the
    // same rows may hold other entries.
    const std::optional<int> chosen = panel.clanEntryIn(panel.selectedRow);
    const std::optional<int> pressed = panel.clanEntryIn(panel.rowUnderPointer());
    // The change may itself switch the view, as a search does, so the old view is noted for the
    // comparison below.
    const ClanView view = panel.clanTab.clanView;
    change();
    refreshOpenClanTab(client);
    // Compared after the refresh, when the rows show the new list.
    if (panel.clanEntryIn(panel.rowUnderPointer()) != pressed) panel.drag.loseItem();
    // Entry numbers mean something within one view only; after a switch the selection follows
    // nothing. Without a chosen entry the selection is left alone.
    if (chosen) panel.followClanEntry(view == panel.clanTab.clanView ? *chosen : nothing);
}

/// The clan comes whole once; afterwards its header follows the list of members.
void updateClanRecord(ClientInstance& client, const ClanMember* changed = nullptr) {
    constexpr int leader = 0;
    const ClanPtr& clan = client.players->getMyCharacter()->clan;
    if (!clan) return;
    // The count is taken from the list and not adjusted by one, so callers must change ownMembers
    // before they call this.
    clan->memberCount = static_cast<int>(client.panel->clanTab.ownMembers.size());
    // Role 0 is the leader. A changed member with another role leaves the leader's name as it is.
    if (changed && changed->memberRole == leader) clan->clanLeader = changed->memberName;
}

void offerClanIcons(ClientInstance& client, ByteReader& in) {
    // A byte, an empty string and two ints: 1 + 2 + 4 + 4 = 11.
    constexpr int leastIconBytes = 11;
    const auto icons = readList(in, in.readCount(), leastIconBytes, [&](int) {
        const auto icon = std::make_shared<IdRecord>();
        icon->recordId = in.readUnsignedByte();
        icon->recordName = in.readUTF();
        icon->recordGoldPrice = in.readInt();
        icon->recordGemPrice = in.readInt();
        return icon;
    });
    // The dialog closes and the old list is cleared once all icons have been read.
    client.dialogs->closeDialog();
    client.idRecords->clanIcons.clear();
    for (const IdRecordPtr& icon : icons) {
        const IdRecordPtr known = client.idRecords->findIdRecord(icon->recordId);
        if (known)
            *known = *icon;
        else
            client.idRecords->addIdRecord(icon);
    }
    const std::shared_ptr<ClanEmblemPanel>& chooser = client.panel->clanIconChooser;
    // A player with a clan and an open clan tab gets the chooser opened from here. In other cases
    // a chooser is laid out again if it is already open.
    if (client.players->getMyCharacter()->clan && isClanTabOpen(client))
        client.panel->openClanIconChooser();
    else if (chooser && chooser->isOpen)
        chooser->layout();  // it has waited for its rows
}

/// Only the leader takes people in.
std::vector<std::string> answersTo(ClientInstance& client, const PanelListEntry& entry) {
    constexpr int leader = 0;
    const TextTable& texts = *client.texts;
    const bool isOwn = isOwnCharacter(client, entry.senderId);
    switch (entry.kind) {
        case ClanMessageKind::chat: break;
        case ClanMessageKind::beanRequest:
            // Others may give as long as something is lacking: 3 of 5 offers the button, 5 of 5
            // does not, and one's own request never does.
            if (!isOwn && entry.given < entry.wanted) return {texts.text(textKey::give)};
            break;
        case ClanMessageKind::joinRequest:
            // The order of the two answers is the order of the entry's actions: cancel first,
            // receive second.
            if (client.players->getMyCharacter()->clanRole == leader)
                return {texts.text(textKey::cancel), texts.text(textKey::receive)};
            break;
    }
    return {};
}

/// Position 0 puts a new message first, -1 appends it.
void handleClanMessage(ClientInstance& client, ByteReader& in, int position) {
    constexpr std::int64_t timeBase = 1'000'000'000;  // seconds since 1970
    const auto entry = std::make_shared<PanelListEntry>(client);
    entry->kind = static_cast<ClanMessageKind>(in.readByte());
    entry->id = in.readInt();
    entry->senderId = in.readInt();
    entry->senderName = in.readUTF();
    entry->senderRole = in.readByte();
    // The message carries seconds counted from the base, so 5 stands for 1,000,000,005. The base
    // is 64 bits wide, which makes the sum so too.
    entry->time = in.readInt() + timeBase;

    // Two separate matters: isNews may light the notice on the world screen, toFront is handed on
    // to the list.
    bool isNews = false;
    bool toFront = false;
    switch (entry->kind) {
        case ClanMessageKind::chat:
            entry->lines = chatLines(client, in.readUTF());
            entry->highlight = in.readByte();
            isNews = true;
            break;
        case ClanMessageKind::beanRequest:
            entry->given = in.readCount();
            entry->wanted = in.readCount();
            // For a bean request one byte decides both, so a request that is moved to the front is
            // also news.
            isNews = toFront = in.readByte() == 1;
            break;
        // A join request is news only to someone who can answer it, which is the leader.
        case ClanMessageKind::joinRequest: isNews = !answersTo(client, *entry).empty(); break;
    }
    entry->actions = answersTo(client, *entry);
    bool& notice = client.world->clanNotice;
    // Once lit, the notice survives later messages that are no news. Any message puts it out when
    // the clan tab is open or the world is not shown.
    notice = (notice || isNews) && client.dialogs->isWorldShown() && !isClanTabOpen(client);
    client.clanMessages->addEntry(entry, position, toFront);
}

void onClanId(ClientInstance& client, ByteReader& in) {
    const int charId = in.readInt();
    const int clanId = in.readInt();
    const CharacterPtr who = findCharacter(client, charId);
    if (!who) return;
    // For other characters the id is a field of their own; for the player it belongs to the clan
    // record and is dropped when there is none.
    if (!isOwnCharacter(client, charId))
        who->clanId = clanId;
    else if (who->clan)
        who->clan->clanId = clanId;
}

void onClanInvite(ClientInstance& client, ByteReader& in) {
    const std::string text = in.readUTF();
    // Read ahead of the call, so that the two numbers keep their order; the second is the sole
    // read among the arguments.
    const int first = in.readInt();
    client.world->showYesNoPanel(text, first, in.readInt());
}

void onClanInfo(ClientInstance& client, ByteReader& in) {
    constexpr int noClan = -1;
    Character& player = *client.players->getMyCharacter();
    const int clanId = in.readInt();
    if (clanId == noClan) {
        forgetClan(client);
        if (isClanTabOpen(client)) client.panel->layoutClanTab();
        return;
    }
    // Work is done on a copy, so a read that throws leaves the player's clan untouched. Fields
    // that this message does not carry keep the values of the record copied.
    TextNumRecord clan = player.clan ? *player.clan : TextNumRecord();
    clan.clanId = clanId;
    readClan(in, clan);
    const int ownRole = in.readByte();
    clan.clanCapsule = in.readInt();
    clan.clanLevel = in.readByte();
    std::vector<MemberPtr> members =
        readList(in, clan.memberCount, leastMemberBytes, [&](int) { return readMember(in); });

    // Has to be settled before update runs, which overwrites the id it is compared with.
    const bool isSame = player.clan && player.clan->clanId == clanId;
    // Runs once on either path below, as it moves the members out and goes on reading the messages
    // from the stream.
    const auto update = [&] {
        if (!player.clan) player.clan = std::make_shared<TextNumRecord>();
        *player.clan = clan;
        player.clanRole = ownRole;
        client.panel->clanTab.ownMembers = std::move(members);
        // Clan, role and members are already stored, so trouble among the messages does not undo
        // them. The role is also needed for the answers each message offers.
        client.guard("clan messages: ", [&] {
            const int count = in.readCount();
            client.clanMessages->entryList.removeAllElements();  // they come whole, like the members
            // Appending with -1 hands the messages to the list in the order in which they are
            // sent.
            for (int i = 0; i < count; ++i) handleClanMessage(client, in, -1);
        });
    };
    if (isSame) return changeClanList(client, update);  // somebody has come or gone
    // Another clan, or the first one: the old chooser is dropped and the tab laid out from the
    // start, with no selection to carry along.
    client.panel->clanIconChooser = nullptr;
    update();
    if (isClanTabOpen(client)) client.panel->layoutClanTab();
}

void onClanMemberJoined(ClientInstance& client, ByteReader& in) {
    const MemberPtr member = readMember(in);
    serverLimits::add(client.panel->clanTab.ownMembers, member, serverLimits::listedTexts);
    // Counts what is in the list after the addition, and takes over the name if the newcomer is
    // the leader.
    updateClanRecord(client, member.get());
    refreshOpenClanTab(client);
}

void onClanMemberLeft(ClientInstance& client, ByteReader& in) {
    std::vector<MemberPtr>& members = client.panel->clanTab.ownMembers;
    const int index = in.readPlace();
    // A place behind the end is ignored: with five members, 4 is the last that counts.
    if (index >= std::ssize(members)) return;
    changeClanList(client, [&] { members.erase(members.begin() + index); });
    // Must follow the removal, since the count is read from the list.
    updateClanRecord(client);
}

void onClanMemberChanged(ClientInstance& client, ByteReader& in) {
    const MemberPtr member = readMember(in);
    std::vector<MemberPtr>& members = client.panel->clanTab.ownMembers;
    // Members are matched by id, so the new record takes the place of the old one and the order of
    // rows stays. An unknown id changes nothing.
    const auto old = std::ranges::find(members, member->memberId, &ClanMember::memberId);
    if (old == members.end()) return;
    *old = member;
    updateClanRecord(client, member.get());
    if (!isOwnCharacter(client, member->memberId)) return;
    // The new role has to be stored first, because answersTo reads it from the player for every
    // message gone through below.
    client.players->getMyCharacter()->clanRole = member->memberRole;
    for (const PanelListEntryPtr& entry : client.clanMessages->entryList)
        entry->actions = answersTo(client, *entry);
}

constexpr MessageRow clanMemberMessages[] = {
    {0, "CLAN_MEMBER_JOINED", onClanMemberJoined},
    {1, "CLAN_MEMBER_LEFT", onClanMemberLeft},
    {2, "CLAN_MEMBER_CHANGED", onClanMemberChanged},
};

void onClanMember(ClientInstance& client, ByteReader& in) {
    runRow(clanMemberMessages, in.readByte(), client, in);
}

void onClanMessage(ClientInstance& client, ByteReader& in) {
    changeClanList(client, [&] {
        const Vector<PanelListEntryPtr>& messages = client.clanMessages->entryList;
        // Held as a shared pointer, so the former first entry can still be compared after the list
        // has changed.
        const PanelListEntryPtr last = messages.elementAt(0);
        handleClanMessage(client, in, 0);
        // The ids tell a new first row from an update: if the entry on top was merely replaced by
        // one with the same id, no room is made.
        const bool isOnTop = last && messages.elementAt(0)->id != last->id;
        if (isOnTop && isClanTabOpen(client) && client.panel->messagesView()) client.panel->makeRoomOnTop();
    });
}

void onClanMembers(ClientInstance& client, ByteReader& in) {
    GamePanel::ClanTab& tab = client.panel->clanTab;
    const ClanPtr& own = client.players->getMyCharacter()->clan;
    if (own && tab.viewedClan && tab.viewedClan->clanId != own->clanId) return;  // he has joined meanwhile
    // The viewed list is kept apart from the player's own members, and the view is switched before
    // the refresh so that the tab shows it.
    tab.viewedMembers = readList(in, in.readCount(), leastMemberBytes, [&](int) { return readMember(in); });
    tab.clanView = ClanView::members;
    refreshOpenClanTab(client);
}

void onClanSearch(ClientInstance& client, ByteReader& in) {
    // The id and the founding date take 8, four empty strings 8, the emblem 1 and the two counts 1
    // each: 19.
    constexpr int leastClanBytes = 19;
    const std::vector<ClanPtr> found = readList(in, in.readCount(), leastClanBytes, [&](int) {
        const auto clan = std::make_shared<TextNumRecord>();
        clan->clanId = in.readInt();
        readClan(in, *clan);
        clan->clanFounded = in.readInt();
        return clan;
    });
    if (client.players->getMyCharacter()->clan) return;  // which has taken him in meanwhile
    // The view switches to the clans inside the change, so a row chosen in another view is not
    // carried over.
    changeClanList(client, [&] {
        GamePanel::ClanTab& tab = client.panel->clanTab;
        tab.foundClans = found;
        if (found.empty()) tab.statusText = client.texts->text(textKey::noClanFound);
        tab.clanView = ClanView::clans;
    });
}

void onClanCreateOrEdit(ClientInstance& client, ByteReader& in) {
    constexpr int iconsForNewClan = 1, iconsForOwnClan = 3, ownClanChanged = 4;
    const int sub = in.readByte();
    // Both requests for icons are answered alike; the chooser that is open or opened tells them
    // apart.
    if (sub == iconsForNewClan || sub == iconsForOwnClan) return offerClanIcons(client, in);
    if (sub != ownClanChanged) return;
    const int imageId = in.readUnsignedByte();
    const std::string slogan = in.readUTF();
    const ClanPtr clan = client.players->getMyCharacter()->clan;
    // Emblem and slogan have been read by now, so a player without a clan just lets them go.
    if (!clan) return;
    clan->clanImageId = imageId;
    clan->clanSlogan = slogan;
}

constexpr MessageRow clanTable[] = {
    {Cmd::clanId, "CLAN_ID", onClanId},
    {Cmd::clanInvite, "CLAN_INVITE", onClanInvite},
    {Cmd::clanInfo, "CLAN_INFO", onClanInfo},
    {Cmd::clanMember, "CLAN_MEMBER", onClanMember},
    {Cmd::clanMessage, "CLAN_MESSAGE", onClanMessage},
    {Cmd::clanMembers, "CLAN_MEMBERS", onClanMembers},
    {Cmd::clanSearch, "CLAN_SEARCH", onClanSearch},
    {Cmd::clanCreateOrEdit, "CLAN_CREATE_OR_EDIT", onClanCreateOrEdit},
};

}  // namespace

const TopicRows clanRows = clanTable;
