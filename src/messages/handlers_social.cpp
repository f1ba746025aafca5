/*
 * Handles messages about other people and what surrounds them: enemies, friends, rankings, clans,
 * achievements, notices, chat and intrinsics. The helpers at the top turn bytes into records; the
 * handlers store those in the panel, the own character or shared lists and then lay out or open
 * the view that shows them. Some messages carry a second byte that runRow uses to pick a row from
 * a table. Lists are mostly read completely before the old ones are replaced, and clan handlers
 * must keep the member list, the clan record and the own role in step.
 */
#include "messages/handlers_social.h"

#include <algorithm>
#include <cstdint>
#include <memory>
#include <string>
#include <utility>
#include <vector>

#include "automation/auto_features.h"
#include "automation/mass_kill_settings.h"
#include "automation/mod_action_listener.h"
#include "automation/mod_settings.h"
#include "base/game_sound.h"
#include "base/read_list.h"
#include "base/record_store.h"
#include "base/text_util.h"
#include "gfx/game_display.h"
#include "gfx/text_keys.h"
#include "gfx/text_table.h"
#include "host/client_instance.h"
#include "messages/dispatch_misc.h"
#include "messages/handler_tools.h"
#include "messages/message_table.h"
#include "messages/tab_titles.h"
#include "panels/clan_emblem_panel.h"
#include "panels/game_panel.h"
#include "panels/panel_list_entry.h"
#include "panels/panel_shared.h"
#include "screens/world/world_screen.h"
#include "ui/command.h"
#include "ui/dialogs.h"
#include "ui/info_popup.h"
#include "ui/notice_controller.h"
#include "ui/top_hint.h"
#include "ui/ui_records.h"
#include "world/data/shared_records.h"
#include "world/people/character.h"
#include "world/people/npc_character.h"
#include "world/people/players.h"

namespace {

using PersonPtr = std::shared_ptr<ChatEntry>;
using MemberPtr = std::shared_ptr<ClanMember>;

/// Somebody who needn't be on the map.
CharacterPtr readPerson(ClientInstance& client, ByteReader& in) {
    // Reads just the ten bytes that enemies, friends and chat speakers have in common. What
    // follows differs: enemies and friends send the leg before the bag, a chat speaker the bag
    // before the leg, so the callers read those themselves.
    const auto person = std::make_shared<Character>(client);
    person->charId = in.readInt();
    person->headId = in.readShort();
    person->avatarId = in.readShort();
    person->bodyId = in.readShort();
    return person;
}

// The text comes before the online flag here, and the bag is a short. With empty texts an entry
// takes 19 bytes, the minimum onEnemyList passes on.
PersonPtr readEnemy(ClientInstance& client, ByteReader& in) {
    const CharacterPtr person = readPerson(client, in);
    person->legId = in.readShort();
    person->bagId = in.readShort();
    person->name = in.readUTF();
    const auto entry = std::make_shared<ChatEntry>(in.readUTF());
    entry->speaker = person;
    entry->online = in.readBoolean();
    return entry;
}

// Differs from an enemy on the wire: the bag is one unsigned byte and the online flag precedes the
// text, which gives a minimum of 18 bytes. The flag waits in a local because the entry is built
// from the text.
PersonPtr readFriend(ClientInstance& client, ByteReader& in) {
    constexpr int powerText = 260;
    const CharacterPtr person = readPerson(client, in);
    person->legId = in.readShort();
    person->bagId = in.readUnsignedByte();
    person->name = in.readUTF();
    const bool isOnline = in.readBoolean();
    const auto entry = std::make_shared<ChatEntry>(client.texts->text(powerText) + ": " + in.readUTF());
    entry->speaker = person;
    entry->online = isOnline;
    return entry;
}

// Gives the end of the friend list when nobody matches, so callers compare before they use the
// result. Entries without a speaker are passed over.
std::vector<PersonPtr>::iterator findFriend(ClientInstance& client, int charId) {
    return std::ranges::find_if(client.panel->friendList, [charId](const PersonPtr& entry) {
        return entry->speaker && entry->speaker->charId == charId;
    });
}

// Two ints, four shorts and three texts: at least 22 bytes, as onTopList states.
RankEntryPtr readRank(ByteReader& in) {
    const auto entry = std::make_shared<RankEntry>();
    entry->rank = in.readInt();
    entry->playerId = in.readInt();
    entry->headId = in.readShort();
    entry->headIconId = in.readShort();
    entry->bodyId = in.readShort();
    entry->legId = in.readShort();
    entry->name = in.readUTF();
    entry->infoText = in.readUTF();
    entry->extraText = in.readUTF();
    return entry;
}

// What readMember consumes when both texts are empty: five ints after the role make 20, the id 4,
// four shorts 8, the role 1 and two text lengths 4. Change it together with the reads below.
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
    // The image and both member numbers are unsigned bytes, so they reach 255; onClanInfo uses
    // memberCount as the length of its member list.
    clan.clanImageId = in.readUnsignedByte();
    clan.clanPoints = in.readUTF();
    clan.clanLeader = in.readUTF();
    clan.memberCount = in.readUnsignedByte();
    clan.memberMax = in.readUnsignedByte();
}

// Drops everything tied to membership together, so that no members or messages of the old clan
// remain. Redrawing the tab is left to the caller.
void forgetClan(ClientInstance& client) {
    client.players->getMyCharacter()->clan = nullptr;
    client.clanMessages->entryList.removeAllElements();
    client.panel->ownMembers.clear();
    if (client.panel->viewedMembers) client.panel->viewedMembers->clear();
}

/// Entering the tab lays it out anew, so that only an open one needs to know.
void refreshOpenClanTab(ClientInstance& client) {
    if (isClanTabOpen(client)) client.panel->refreshClanTab();
}

/// The clan comes whole once; afterwards its header follows the list of members.
void updateClanRecord(ClientInstance& client, const ClanMember* changed = nullptr) {
    constexpr int leader = 0;
    const ClanPtr& clan = client.players->getMyCharacter()->clan;
    if (!clan) return;
    // Must run after the member list has changed, since the count is taken from its size: 12
    // members and one joining gives 13. The leader's name changes only if the member passed in
    // holds role 0.
    clan->memberCount = static_cast<int>(client.panel->ownMembers.size());
    if (changed && changed->memberRole == leader) clan->clanLeader = changed->memberName;
}

// The icons are read into a separate list first, so the dialog and the stored icons stay as they
// were until the reading is done.
void offerClanIcons(ClientInstance& client, ByteReader& in) {
    constexpr int leastIconBytes = 11;
    const auto icons = readList(in, in.readUnsignedByte(), leastIconBytes, [&](int) {
        const auto icon = std::make_shared<IdRecord>();
        icon->recordId = in.readUnsignedByte();
        icon->recordName = in.readUTF();
        icon->recordGoldPrice = in.readInt();
        icon->recordGemPrice = in.readInt();
        return icon;
    });
    client.dialogs->closeDialog();
    client.idRecords->clanIcons.clear();
    for (const IdRecordPtr& icon : icons) {
        // A record already known is overwritten in place, which keeps the object the same for
        // whoever holds a pointer to it.
        const IdRecordPtr known = client.idRecords->findIdRecord(icon->recordId);
        if (known)
            *known = *icon;
        else
            client.idRecords->addIdRecord(icon);
    }
    const std::shared_ptr<ClanEmblemPanel>& chooser = client.panel->clanIconChooser;
    // With a clan and its tab open, the chooser is opened. Otherwise one that is already open gets
    // a new layout, and with neither the icons are just stored.
    if (client.players->getMyCharacter()->clan && isClanTabOpen(client))
        client.panel->openClanIconChooser();
    else if (chooser && chooser->isOpen)
        chooser->layout();  // it has waited for its rows
}

// Icons and texts run in parallel: the same index in both belongs to the same row.
struct IntrinsicTab {
    TabTitle title;
    std::vector<int> icons;
    std::vector<std::string> texts;
};

IntrinsicTab readIntrinsicTab(ByteReader& in) {
    IntrinsicTab tab;
    tab.title = readTabTitle(in);
    // A row is a short and a text, so it takes at least four bytes.
    for (int left = in.checkedCount(in.readByte(), 4); left > 0; --left) {
        tab.icons.push_back(in.readShort());
        tab.texts.push_back(in.readUTF());
    }
    return tab;
}

}  // namespace

void onEnemyList(ClientInstance& client, ByteReader& in) {
    constexpr int wholeList = 0, leastBytes = 19;
    client.topHint->clearTopHint();
    // Other kinds are dropped here, after the hint has been cleared.
    if (in.readByte() != wholeList) return;
    client.panel->enemyList =
        readList(in, in.readUnsignedByte(), leastBytes, [&](int) { return readEnemy(client, in); });
    client.panel->openEnemies();
    client.panel->show();
}

void onTopList(ClientInstance& client, ByteReader& in) {
    constexpr int leastBytes = 22;
    const int kind = in.readByte();
    const std::string title = in.readUTF();
    // A negative count byte becomes 0 and gives an empty ranking.
    client.panel->rankingList =
        readList(in, std::max(0, in.readByte()), leastBytes, [&](int) { return readRank(in); });
    client.panel->rankingTitle = title;
    client.panel->openTopList(kind);
    client.panel->show();
}

void onFriendList(ClientInstance& client, ByteReader& in) {
    client.topHint->clearTopHint();
    // The byte read here selects the row; the chosen handler continues with the same reader right
    // after it.
    runRow(friendMessages, in.readByte(), client, in);
}

void onFriends(ClientInstance& client, ByteReader& in) {
    constexpr int leastBytes = 18;
    client.panel->friendList =
        readList(in, in.readUnsignedByte(), leastBytes, [&](int) { return readFriend(client, in); });
    client.panel->openFriends();
    client.panel->show();
}

void onFriendRemoved(ClientInstance& client, ByteReader& in) {
    const auto removed = findFriend(client, in.readInt());
    // Erasing at the end iterator is not allowed, hence the check. An open friends view is laid
    // out again because its rows may have moved up.
    if (removed != client.panel->friendList.end()) client.panel->friendList.erase(removed);
    if (client.panel->isShown && client.panel->kind == PanelKind::friends) client.panel->layoutFriends();
}

void onFriendOnline(ClientInstance& client, ByteReader& in) {
    const auto changed = findFriend(client, in.readInt());
    // The flag is read only if the friend is found; otherwise it stays in the message.
    if (changed != client.panel->friendList.end()) (*changed)->online = in.readBoolean();
}

void onClanId(ClientInstance& client, ByteReader& in) {
    const int charId = in.readInt();
    const int clanId = in.readInt();
    const CharacterPtr who = findCharacter(client, charId);
    if (!who) return;
    // For other characters the id is kept on the character itself, for the own one in its clan
    // record. If the own character has no clan record, the id is ignored.
    if (!isOwnCharacter(client, charId))
        who->clanId = clanId;
    else if (who->clan)
        who->clan->clanId = clanId;
}

void onClanInvite(ClientInstance& client, ByteReader& in) {
    const std::string text = in.readUTF();
    // C++ doesn't fix the order in which arguments are evaluated, so two reads inside the call
    // below could swap. Taking the first one here leaves a single read there.
    const int first = in.readInt();
    client.world->showYesNoPanel(text, first, in.readInt());
}

void onClanInfo(ClientInstance& client, ByteReader& in) {
    constexpr int noClan = -1;
    Character& player = *client.players->getMyCharacter();
    const int clanId = in.readInt();
    client.topHint->clearTopHint();
    // An id of -1 means being in no clan, and no further fields are read.
    if (clanId == noClan) {
        forgetClan(client);
        if (isClanTabOpen(client)) client.panel->layoutClanTab();
        return;
    }
    // The fields are read into a copy, so a read that throws leaves the current clan untouched.
    // Starting from the existing record also keeps fields this message doesn't carry.
    TextNumRecord clan = player.clan ? *player.clan : TextNumRecord();
    clan.clanId = clanId;
    readClan(in, clan);
    const int ownRole = in.readByte();
    clan.clanCapsule = in.readInt();
    clan.clanLevel = in.readByte();
    std::vector<MemberPtr> members =
        readList(in, clan.memberCount, leastMemberBytes, [&](int) { return readMember(in); });

    client.panel->clanIconChooser = nullptr;
    // The record is created only if missing and otherwise overwritten in place, so other holders
    // of the pointer see the new values.
    if (!player.clan) player.clan = std::make_shared<TextNumRecord>();
    *player.clan = clan;
    player.clanRole = ownRole;
    client.panel->ownMembers = std::move(members);
    // The clan and its members are stored before the messages are read, so trouble with a message
    // doesn't take them back.
    client.guard("clan messages: ", [&] {
        for (int left = in.readUnsignedByte(); left > 0; --left) handleClanMessage(client, in, -1);
    });
    if (isClanTabOpen(client)) client.panel->layoutClanTab();
}

void onClanMember(ClientInstance& client, ByteReader& in) {
    runRow(clanMemberMessages, in.readByte(), client, in);
}

void onClanMemberJoined(ClientInstance& client, ByteReader& in) {
    const MemberPtr member = readMember(in);
    // New members go to the end. onClanMemberLeft names a member by position, so the order of this
    // list matters and sorting it would make a later removal hit the wrong person.
    client.panel->ownMembers.push_back(member);
    updateClanRecord(client, member.get());
    refreshOpenClanTab(client);
}

void onClanMemberLeft(ClientInstance& client, ByteReader& in) {
    std::vector<MemberPtr>& members = client.panel->ownMembers;
    // This is a position in the list, not a member id. With 12 members, 0 to 11 are accepted and
    // others ignored.
    const int index = in.readByte();
    if (index < 0 || index >= std::ssize(members)) return;
    members.erase(members.begin() + index);
    updateClanRecord(client);
    refreshOpenClanTab(client);
}

void onClanMemberChanged(ClientInstance& client, ByteReader& in) {
    const MemberPtr member = readMember(in);
    // The member is found by id and replaced at the same position, which keeps positions valid for
    // later removals. Somebody not in the list is not added.
    const auto old = std::ranges::find(client.panel->ownMembers, member->memberId, &ClanMember::memberId);
    if (old == client.panel->ownMembers.end()) return;
    *old = member;
    updateClanRecord(client, member.get());
    // The own role is stored a second time on the character, so it has to follow the change in the
    // list.
    if (isOwnCharacter(client, member->memberId))
        client.players->getMyCharacter()->clanRole = member->memberRole;
}

void onClanMessage(ClientInstance& client, ByteReader& in) {
    client.topHint->clearTopHint();
    handleClanMessage(client, in, 0);
    // The selection is dropped only while the messages are in view; in other views the rows are
    // not messages, and it stays.
    GamePanel& panel = *client.panel;
    if (isClanTabOpen(client) && panel.messagesView)
        panel.selectedRow = panel.selectedButton = -1;  // the rows have moved: a tap meant another one
    refreshOpenClanTab(client);
}

void onClanMembers(ClientInstance& client, ByteReader& in) {
    client.topHint->clearTopHint();
    GamePanel& panel = *client.panel;
    // These go into a list apart from ownMembers, so looking at members here doesn't alter the
    // count or leader of the own clan.
    panel.viewedMembers =
        readList(in, std::max(0, in.readByte()), leastMemberBytes, [&](int) { return readMember(in); });
    panel.showClanView(ClanView::members);
    refreshOpenClanTab(client);
}

void onClanSearch(ClientInstance& client, ByteReader& in) {
    // The clan id, the 11 bytes readClan needs at least and the founding value make 19.
    constexpr int leastClanBytes = 19, nothingFoundText = 297;
    client.topHint->clearTopHint();
    GamePanel& panel = *client.panel;
    panel.foundClans = readList(in, in.readByte(), leastClanBytes, [&](int) {
        const auto clan = std::make_shared<TextNumRecord>();
        clan->clanId = in.readInt();
        readClan(in, *clan);
        clan->clanFounded = in.readInt();
        return clan;
    });
    if (panel.foundClans.empty()) panel.statusText = client.texts->text(nothingFoundText);
    panel.showClanView(ClanView::clans);
    refreshOpenClanTab(client);
}

void onClanCreateOrEdit(ClientInstance& client, ByteReader& in) {
    constexpr int iconsForNewClan = 1, iconsForOwnClan = 3, ownClanChanged = 4;
    client.topHint->clearTopHint();
    const int sub = in.readByte();
    // Both icon kinds are handled alike; whether the player already has a clan is checked inside
    // the helper.
    if (sub == iconsForNewClan || sub == iconsForOwnClan) return offerClanIcons(client, in);
    if (sub != ownClanChanged) return;
    const int imageId = in.readUnsignedByte();
    const std::string slogan = in.readUTF();
    // The pointer is copied, which keeps the record alive through the two writes.
    const ClanPtr clan = client.players->getMyCharacter()->clan;
    if (!clan) return;
    clan->clanImageId = imageId;
    clan->clanSlogan = slogan;
}

void onAchievements(ClientInstance& client, ByteReader& in) {
    constexpr int wholeList = 0, claimed = 1, leastBytes = 8;
    auto& achievements = client.players->getMyCharacter()->achievements;
    const int sub = in.readByte();
    if (sub == claimed) {
        // Reading it unsigned keeps places above 127 usable, and the size check ignores one beyond
        // the list.
        const auto index = static_cast<std::size_t>(in.readUnsignedByte());
        if (index < achievements.size()) achievements[index]->claimed = true;
    }
    if (sub != wholeList) return;
    const int count = in.readByte();
    // An empty or negative count leaves the old achievements in place and opens nothing.
    if (count <= 0) return;
    achievements = readList(in, count, leastBytes, [&](int place) {
        const auto entry = std::make_shared<AchievementEntry>();
        // Places count from 0 but are shown from 1, so the first title starts with "1. ".
        entry->title = std::to_string(place + 1) + ". " + in.readUTF();
        entry->description = in.readUTF();
        entry->reward = in.readShort();
        entry->done = in.readBoolean();
        entry->claimed = in.readBoolean();
        return entry;
    });
    client.panel->openAchievements();
    client.panel->show();
}

void onNpcPopup(ClientInstance& client, ByteReader& in) {
    constexpr int massKillAction = 11, switchOn = 1;
    constexpr int untilAnswered = 100000, noTemplate = -1, withLink = 1;
    client.dialogs->closeWaitDialog();
    // While mass kill is on, the popup is not shown: the action is performed instead and the rest
    // of the message stays unread.
    if (client.massKill->massKill) return client.modActions->perform(massKillAction, switchOn);

    const int portrait = in.readShort();
    const std::string text = in.readUTF();
    const int kind = in.readByte();
    // The link and its caption are present only for kind 1, in this order. Reading them for
    // another kind would run past its fields.
    const std::string link = kind == withLink ? in.readUTF() : "";
    const std::string caption = kind == withLink ? in.readUTF() : "";
    InfoPopups& popups = *client.infoPopups;
    popups.showNpcText(text, untilAnswered,
                       std::make_shared<NpcCharacter>(client, noTemplate, 0, 0, 0, noTemplate, portrait));
    const InfoPopupPtr popup = popups.npcTextPopup;
    // On a screen 240 wide and 320 high the buttons sit at height 285. Close alone is at 85; with
    // a link it moves right to 131 and the link button takes 45.
    const int centre = client.display->screenWidth / 2;
    const int top = client.display->screenHeight - 35;
    popup->leftCommand = std::make_shared<Command>(client, client.texts->text(textKey::close), &popups,
                                                   InfoPopups::closeTextAction, CommandParam{},
                                                   kind == withLink ? centre + 11 : centre - 35, top);
    if (kind == withLink)
        popup->rightCommand = std::make_shared<Command>(client, caption, &popups, InfoPopups::openLinkAction,
                                                        link, centre - 75, top);
}

void onMaxStamina(ClientInstance& client, ByteReader& in) {
    client.players->getMyCharacter()->staminaMax = in.readShort();
}

void onStamina(ClientInstance& client, ByteReader& in) {
    client.players->getMyCharacter()->stamina = in.readShort();
}

void onMoneyUpdate(ClientInstance& client, ByteReader& in) {
    Character& player = *client.players->getMyCharacter();
    // These are whole balances, not gains. They are read first and stored together, so a read that
    // throws can't leave new gold beside old gems.
    const std::int64_t gold = readAmount(in);
    const int gems = in.readInt();
    const int bonusGems = in.readInt();
    player.gold = gold;
    player.gems = gems;
    player.bonusGems = bonusGems;
    refreshMoneyTexts(player);
    client.dialogs->closeWaitDialog();
}

void onZoneList(ClientInstance& client, ByteReader& in) {
    client.world->readZoneList(in);
}

// Accepts the message and deliberately leaves its contents unread.
void onStepMark(ClientInstance&, ByteReader&) {}

void onResetCommands(ClientInstance& client, ByteReader&) {
    client.world->resetCommands();
}

void onNoticeList(ClientInstance& client, ByteReader& in) {
    constexpr int leastNoticeBytes = 6, unread = -1;
    std::vector<HelpEntry> received = readList(in, in.readByte(), leastNoticeBytes, [&](int) {
        HelpEntry entry;
        entry.index = in.readShort();
        entry.title = in.readUTF();
        entry.text = in.readUTF();
        return entry;
    });
    // Runs before the offsets below are taken, so that notices added by it are counted in them.
    client.modSettings->addHelpEntries();
    std::vector<HelpEntry>& notices = client.panelShared->notices;
    for (HelpEntry& entry : received) {
        // On the primary client the index is shifted by the current size of the list, which grows
        // with each entry: with 3 notices present, indexes 0 and 1 become 3 and 5. The shift has
        // to come before the lookup, because the read mark is stored under the final index.
        if (client.isPrimary()) entry.index += static_cast<int>(notices.size());
        entry.read = client.records->loadInt(std::to_string(entry.index)) != unread;
        notices.push_back(std::move(entry));
    }
}

void onDeleteAccountEntry(ClientInstance& client, ByteReader& in) {
    client.sound->deleteAccountAllowed = in.readByte() != 0;
}

void onChatMessage(ClientInstance& client, ByteReader& in) {
    constexpr int speakerFontKind = 0;
    const std::string from = in.readUTF();
    const std::string text = in.readUTF();
    CharacterPtr speaker;
    int kind = speakerFontKind;
    // A message without a sender name ends after the text. With a name, the fields of the speaker
    // follow.
    if (!from.empty()) {
        speaker = readPerson(client, in);
        speaker->bagId = in.readShort();
        speaker->legId = in.readShort();
        speaker->name = from;
        kind = in.readByte();
        // Both flags are optional at the end of the message. Checking available() first avoids
        // reading past it, and a missing flag counts as false.
        speaker->listFlagA = in.available() > 0 && in.readByte() == 1;
        speaker->listFlagB = in.available() > 0 && in.readByte() == 1;
    }
    if (client.dialogs->isWorldShown()) client.dialogs->closeWaitDialog();
    client.topHint->clearTopHint();
    // Without a speaker the text becomes a plain hint, and the message list of the panel is not
    // touched.
    if (!speaker) return client.noticeMain->addChatHint(text);
    client.noticeSecond->addSpeech(text, speaker, kind == speakerFontKind);
    if (client.panel->isShown && client.panel->kind == PanelKind::messages) client.panel->layoutMessages();
}

void onServerHint(ClientInstance& client, ByteReader& in) {
    client.noticeMain->addChatHint(in.readUTF());
}

void onIntrinsic(ClientInstance& client, ByteReader& in) {
    runRow(intrinsicMessages, in.readByte(), client, in);
}

void onIntrinsicText(ClientInstance& client, ByteReader& in) {
    const int icon = in.readShort();
    const std::string text = in.readUTF();
    // Both fields are stored before the automation hears of the result, so it can already find the
    // new values there.
    client.panelShared->intrinsicIcon = icon;
    client.panelShared->intrinsicText = text;
    client.autoFeatures->onIntrinsicResult(text);
}

void onIntrinsicList(ClientInstance& client, ByteReader& in) {
    Character& player = *client.players->getMyCharacter();
    // The tabs are read completely before the old ones are cleared, so a failed read leaves the
    // previous list whole.
    const auto tabs = readList(in, in.readByte(), 3, [&](int) { return readIntrinsicTab(in); });
    TabTitles& titles = client.panel->titlesOf(PanelKind::optionList);
    titles.clear();
    player.shopTabNames.clear();
    player.shopTabIcons.clear();
    // The three lists are filled in step: the title, texts and icons of a tab share one index, and
    // adding to one alone would pair titles with the wrong rows.
    for (const IntrinsicTab& tab : tabs) {
        titles.push_back(tab.title);
        player.shopTabNames.push_back(tab.texts);
        player.shopTabIcons.push_back(tab.icons);
    }
    client.panel->openOptionList();
    client.panel->show();
}
