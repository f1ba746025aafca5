/*
 * Fills the enemy, friend and ranking lists of the game panel from server messages and opens the
 * matching view. A whole list replaces the old one before the panel opens on it. Friends also get
 * small updates, a removal or an online flag, which find their entry by character id in the list
 * the panel holds.
 */
#include <algorithm>
#include <memory>
#include <string>
#include <vector>

#include "base/byte_reader.h"
#include "base/read_list.h"
#include "gfx/text_keys.h"
#include "gfx/text_table.h"
#include "host/client_instance.h"
#include "messages/field_readers.h"
#include "messages/message_topics.h"
#include "panels/game_panel.h"
#include "requests/command_codes.h"
#include "ui/chat_entry.h"
#include "world/people/character.h"

namespace {

using PersonPtr = std::shared_ptr<ChatEntry>;

// After the part read by readPerson, an enemy's bag is a short and the online flag comes last,
// while a friend's bag is one byte and the flag comes before the last string. One reader cannot
// serve both.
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

PersonPtr readFriend(ClientInstance& client, ByteReader& in) {
    const CharacterPtr person = readPerson(client, in);
    person->legId = in.readShort();
    person->bagId = in.readUnsignedByte();
    person->name = in.readUTF();
    // Kept aside because the entry it belongs to is built from the string that follows.
    const bool isOnline = in.readBoolean();
    const auto entry = std::make_shared<ChatEntry>(client.texts->text(textKey::power) + ": " + in.readUTF());
    entry->speaker = person;
    entry->online = isOnline;
    return entry;
}

// Gives the list's end when nobody matches, and callers must test for that before using it. The
// iterator should not be kept across a change of the list. An entry without a speaker is passed
// over.
std::vector<PersonPtr>::iterator findFriend(ClientInstance& client, int charId) {
    return std::ranges::find_if(client.panel->people.friendList, [charId](const PersonPtr& entry) {
        return entry->speaker && entry->speaker->charId == charId;
    });
}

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

void onEnemyList(ClientInstance& client, ByteReader& in) {
    // One byte more than for a friend, whose bag takes a byte where an enemy's takes a short.
    constexpr int wholeList = 0, leastBytes = 19;
    if (in.readByte() != wholeList) return;
    client.panel->people.enemyList =
        readList(in, in.readCount(), leastBytes, [&](int) { return readEnemy(client, in); });
    client.panel->openEnemies();
    client.panel->show();
}

void onTopList(ClientInstance& client, ByteReader& in) {
    // Two ints, four shorts and three empty strings: 8 + 8 + 6 = 22.
    constexpr int leastBytes = 22;
    const int kind = in.readByte();
    const std::string title = in.readUTFAsItCame();
    client.panel->ranking.rankingList =
        readList(in, in.readCountOrNone(), leastBytes, [&](int) { return readRank(in); });
    client.panel->ranking.rankingTitle = title;
    client.panel->openTopList(kind);
    client.panel->show();
}

void onFriends(ClientInstance& client, ByteReader& in) {
    constexpr int leastBytes = 18;
    client.panel->people.friendList =
        readList(in, in.readCount(), leastBytes, [&](int) { return readFriend(client, in); });
    client.panel->openFriends();
    client.panel->show();
}

void onFriendRemoved(ClientInstance& client, ByteReader& in) {
    const auto removed = findFriend(client, in.readInt());
    if (removed != client.panel->people.friendList.end()) client.panel->people.friendList.erase(removed);
    // The list is corrected in any case; the rows are laid out again only if the friends are on
    // screen.
    if (!client.panel->isShown || client.panel->kind != PanelKind::friends) return;
    client.panel->resetSelection();  // the rows have moved: a tap meant another one
    client.panel->layoutFriends();
}

void onFriendOnline(ClientInstance& client, ByteReader& in) {
    const auto changed = findFriend(client, in.readInt());
    // The entry is shared with the list, so the flag changes there without replacing anything.
    if (changed != client.panel->people.friendList.end()) (*changed)->online = in.readBoolean();
}

constexpr MessageRow friendMessages[] = {
    {0, "FRIENDS", onFriends},
    {2, "FRIEND_REMOVED", onFriendRemoved},
    {3, "FRIEND_ONLINE", onFriendOnline},
};

void onFriendList(ClientInstance& client, ByteReader& in) {
    runRow(friendMessages, in.readByte(), client, in);
}

constexpr MessageRow peopleListTable[] = {
    {Cmd::enemyList, "ENEMY_LIST", onEnemyList},
    {Cmd::topList, "TOP_LIST", onTopList},
    {Cmd::friendList, "FRIEND_LIST", onFriendList},
};

}  // namespace

const TopicRows peopleListRows = peopleListTable;
