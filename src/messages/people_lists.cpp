#include <algorithm>
#include <memory>
#include <string>
#include <vector>

#include "base/byte_reader.h"
#include "base/logger.h"
#include "base/read_list.h"
#include "gfx/text_keys.h"
#include "gfx/text_table.h"
#include "host/client_instance.h"
#include "messages/handler_tools.h"
#include "messages/item_records.h"
#include "messages/message_topics.h"
#include "panels/game_panel.h"
#include "requests/command_codes.h"
#include "screens/world/world_screen.h"
#include "ui/top_hint.h"
#include "ui/chat_entry.h"
#include "world/data/item.h"
#include "world/data/item_templates.h"
#include "world/people/character.h"
#include "world/people/flag_image.h"
#include "world/people/players.h"
#include "world/scene.h"

namespace {

using PersonPtr = std::shared_ptr<ChatEntry>;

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
    const bool isOnline = in.readBoolean();
    const auto entry = std::make_shared<ChatEntry>(client.texts->text(textKey::power) + ": " + in.readUTF());
    entry->speaker = person;
    entry->online = isOnline;
    return entry;
}

std::vector<PersonPtr>::iterator findFriend(ClientInstance& client, int charId) {
    return std::ranges::find_if(client.panel->friendList, [charId](const PersonPtr& entry) {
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

/// A choice of the flag list; its place there is the flag's number, so that an unknown item keeps it.
ItemPtr readFlagChoice(ClientInstance& client, ByteReader& in) {
    constexpr int noItem = -1;
    const auto choice = std::make_shared<Item>();
    const int templateId = in.readShort();
    if (templateId == noItem) return choice;
    choice->itemTemplate = client.itemTemplates->get(templateId);
    choice->options = readItemOptions(client, in, in.readByte());
    return choice;
}

void onEnemyList(ClientInstance& client, ByteReader& in) {
    constexpr int wholeList = 0, leastBytes = 19;
    client.topHint->clearTopHint();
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
    client.panel->rankingList =
        readList(in, std::max(0, in.readByte()), leastBytes, [&](int) { return readRank(in); });
    client.panel->rankingTitle = title;
    client.panel->openTopList(kind);
    client.panel->show();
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
    if (removed != client.panel->friendList.end()) client.panel->friendList.erase(removed);
    if (client.panel->isShown && client.panel->kind == PanelKind::friends) client.panel->layoutFriends();
}

void onFriendOnline(ClientInstance& client, ByteReader& in) {
    const auto changed = findFriend(client, in.readInt());
    if (changed != client.panel->friendList.end()) (*changed)->online = in.readBoolean();
}

constexpr MessageRow friendMessages[] = {
    {0, "FRIENDS", onFriends},
    {2, "FRIEND_REMOVED", onFriendRemoved},
    {3, "FRIEND_ONLINE", onFriendOnline},
};

void onFriendList(ClientInstance& client, ByteReader& in) {
    client.topHint->clearTopHint();
    runRow(friendMessages, in.readByte(), client, in);
}

void onFlagChoices(ClientInstance& client, ByteReader& in) {
    client.panel->flagList =
        readList(in, in.readByte(), emptyItemBytes, [&](int) { return readFlagChoice(client, in); });
    client.panel->openFlagList();
    client.panel->show();
}

void onCharacterFlag(ClientInstance& client, ByteReader& in) {
    const int charId = in.readInt();
    const int flag = in.readByte();
    client.logger->debugLog("---------------actionFlag1:  " + std::to_string(charId) + " : " +
                            std::to_string(flag));
    if (const CharacterPtr who = findCharacter(client, charId)) who->flagId = flag;
    client.world->setCharAction(charId, flag);
}

void onFlagImage(ClientInstance& client, ByteReader& in) {
    const int flag = in.readByte();
    const int picture = in.readShort();
    auto& pictures = client.world->pairList;
    const auto known = std::ranges::find(pictures, flag, [](const auto& one) { return one->cflag; });
    if (known != pictures.end())
        (*known)->IDimageFlag = picture;
    else
        pictures.push_back(std::make_shared<FlagImage>(FlagImage{flag, picture}));
    const auto show = [&](const CharacterPtr& who) {
        if (who->flagId == flag) who->flagImageId = picture;
    };
    std::ranges::for_each(client.scene->characters, show);
    show(client.players->getMyCharacter());
}

constexpr MessageRow flagMessages[] = {
    {0, "FLAG_CHOICES", onFlagChoices},
    {1, "CHARACTER_FLAG", onCharacterFlag},
    {2, "FLAG_IMAGE", onFlagImage},
};

void onFlag(ClientInstance& client, ByteReader& in) {
    runRow(flagMessages, in.readByte(), client, in);
}

constexpr MessageRow peopleListTable[] = {
    {Cmd::enemyList, "ENEMY_LIST", onEnemyList},
    {Cmd::topList, "TOP_LIST", onTopList},
    {Cmd::friendList, "FRIEND_LIST", onFriendList},
    {Cmd::flag, "FLAG", onFlag, AnsweredBy::controller2},
};

}  // namespace

const TopicRows peopleListRows = peopleListTable;
