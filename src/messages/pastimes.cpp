/*
 * Turns server messages about achievements, intrinsics, the lucky number, radar cards and the
 * lucky wheel into state on the client's panels and screens. The table at the end maps a command
 * to its handler; intrinsic and radar messages carry one more byte that picks from a table of
 * their own. Fields are read in wire order, so moving a read changes the meaning of those after
 * it. The radar list has to come first: later messages look up their card by id in the radar
 * screen's entries.
 */
#include <algorithm>
#include <memory>
#include <string>
#include <utility>
#include <vector>

#include "automation/auto_features.h"
#include "base/byte_reader.h"
#include "base/logger.h"
#include "base/read_list.h"
#include "host/client_instance.h"
#include "messages/handler_tools.h"
#include "messages/message_topics.h"
#include "messages/tab_titles.h"
#include "panels/achievement_entry.h"
#include "panels/game_panel.h"
#include "panels/panel_shared.h"
#include "requests/command_codes.h"
#include "screens/lucky_wheel_screen.h"
#include "screens/radar_card.h"
#include "screens/radar_screen.h"
#include "screens/world/world_screen.h"
#include "world/data/item.h"
#include "world/people/character.h"

namespace {

struct IntrinsicTab {
    TabTitle title;
    std::vector<int> icons;
    std::vector<std::string> texts;
};

// Each pass adds one icon and one text, so an index means the same entry in both lists. The 4 is
// the smallest size of a pair: two bytes for the short and two for the length of an empty string.
IntrinsicTab readIntrinsicTab(ByteReader& in) {
    IntrinsicTab tab;
    tab.title = readTabTitle(in);
    for (int left = in.checkedCount(in.readByte(), 4); left > 0; --left) {
        tab.icons.push_back(in.readShort());
        tab.texts.push_back(in.readUTF());
    }
    return tab;
}

/// A card shows a character's look or a monster.
RadarCardPtr readRadarCard(ClientInstance& client, ByteReader& in, int number) {
    // An option takes four bytes on the wire: one for its id, two for the unsigned short and one
    // for its level.
    constexpr int noMonster = -1, optionBytes = 4;
    const int id = in.readShort();
    const int icon = in.readShort();
    const int frame = in.readByte();
    const int progress = in.readByte();
    const int maxProgress = in.readByte();
    const bool isLook = in.readByte() != 0;
    CharacterPtr look;
    int monsterTemplateId = noMonster;
    // The flag decides what follows, eight bytes for a look or two for a monster's template id.
    // The other one keeps its default, a null look or -1.
    if (isLook) {
        // Head, body and leg are read in statements of their own because C++ leaves the order of
        // evaluating call arguments open; several reads inside one call could swap the parts.
        const int head = in.readShort();
        const int body = in.readShort();
        const int leg = in.readShort();
        look = RadarCard::newLookCharacter(client, head, body, leg, in.readShort());
    } else {
        monsterTemplateId = in.readShort();
    }
    const std::string name = in.readUTF();
    const std::string description = in.readUTF();
    const int level = in.readByte();
    const bool isInUse = in.readByte() != 0;
    std::vector<ItemOption> options = readList(in, in.readByte(), optionBytes, [&](int) {
        const int optionId = in.readUnsignedByte();
        ItemOption option(client, optionId, in.readUnsignedShort());
        option.optionLevel = in.readByte();
        return option;
    });

    const auto card = std::make_shared<RadarCard>(client);
    card->setCard(id, number, icon, frame, isLook, monsterTemplateId, name, description, look,
                  std::move(options));
    card->setLevel(level);
    card->setInUse(isInUse);
    card->setProgress(progress, maxProgress);
    return card;
}

// A card counts as collected once its level is above 0, so levels 0, 2 and 1 give 2.
int countCollected(const std::vector<RadarCardPtr>& cards) {
    return static_cast<int>(
        std::ranges::count_if(cards, [](const RadarCardPtr& card) { return card->level > 0; }));
}

// Sub 1 marks one entry of the list already held as claimed, sub 0 replaces the whole list, and
// another value does nothing. The smallest entry has 8 bytes: two empty strings of 2 each, a short
// and two booleans.
void onAchievements(ClientInstance& client, ByteReader& in) {
    constexpr int wholeList = 0, claimed = 1, leastBytes = 8;
    auto& achievements = client.panelShared->achievements;
    const int sub = in.readByte();
    if (sub == claimed) {
        // An index past the end is ignored, as when a claim arrives while the list is empty.
        const auto index = static_cast<std::size_t>(in.readUnsignedByte());
        if (index < achievements.size()) achievements[index]->claimed = true;
    }
    if (sub != wholeList) return;
    const int count = in.readByte();
    // With nothing to show, the old list stays and the panel is not opened.
    if (count <= 0) return;
    achievements = readList(in, count, leastBytes, [&](int place) {
        const auto entry = std::make_shared<AchievementEntry>();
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

void onIntrinsicText(ClientInstance& client, ByteReader& in) {
    const int icon = in.readShort();
    const std::string text = in.readUTF();
    client.panelShared->intrinsicIcon = icon;
    client.panelShared->intrinsicText = text;
    client.autoFeatures->onIntrinsicResult(text);
}

void onIntrinsicList(ClientInstance& client, ByteReader& in) {
    // The tabs are read in full before the old ones are cleared. One loop then fills titles, texts
    // and icons side by side, so a position belongs to the same tab in all three.
    const auto tabs = readList(in, in.readByte(), 3, [&](int) { return readIntrinsicTab(in); });
    TabTitles& titles = client.panel->titlesOf(PanelKind::optionList);
    PanelShared& lists = *client.panelShared;
    titles.clear();
    lists.shopTabNames.clear();
    lists.shopTabIcons.clear();
    for (const IntrinsicTab& tab : tabs) {
        titles.push_back(tab.title);
        lists.shopTabNames.push_back(tab.texts);
        lists.shopTabIcons.push_back(tab.icons);
    }
    client.panel->openOptionList();
    client.panel->show();
}

constexpr MessageRow intrinsicMessages[] = {
    {0, "INTRINSIC_TEXT", onIntrinsicText},
    {1, "INTRINSIC_LIST", onIntrinsicList},
};

void onIntrinsic(ClientInstance& client, ByteReader& in) {
    runRow(intrinsicMessages, in.readByte(), client, in);
}

// Kind 0 carries one text to show. Kind 1 carries a byte that is stepped over, then the digits and
// a second string, read in that order. Other kinds are only logged.
void onLuckyNumber(ClientInstance& client, ByteReader& in) {
    const int kind = in.readByte();
    client.logger->debugLog("type quay= " + std::to_string(kind));
    if (kind == 0) {
        client.world->setSpinText(in.readUTF());
    } else if (kind == 1) {
        in.readByte();
        const std::string digits = in.readUTF();
        client.world->startNumberSpin(digits, in.readUTF());
    }
}

void onRadarCards(ClientInstance& client, ByteReader& in) {
    // The shortest card is a monster with empty texts and no options: 8 bytes up to and including
    // the flag, 2 for the template id, 4 for two string lengths, and 1 each for level, in-use flag
    // and option count.
    constexpr int leastCardBytes = 17;
    const std::vector<RadarCardPtr> cards = readList(
        in, in.readShort(), leastCardBytes, [&](int place) { return readRadarCard(client, in, place + 1); });
    client.radarScreen->openRadar(cards, countCollected(cards), static_cast<int>(cards.size()));
    client.radarScreen->switchToMe();
}

void onRadarCardInUse(ClientInstance& client, ByteReader& in) {
    const RadarCardPtr card = findRadarCard(client.radarScreen->entries, in.readShort());
    const bool isInUse = in.readByte() != 0;
    if (card) card->setInUse(isInUse);
    client.radarScreen->filterActiveEntries();
}

void onRadarCardLevel(ClientInstance& client, ByteReader& in) {
    const std::vector<RadarCardPtr>& cards = client.radarScreen->entries;
    const RadarCardPtr card = findRadarCard(cards, in.readShort());
    const int level = in.readByte();
    if (card) card->setLevel(level);
    // Counted after the level is set, because a card going from 0 to 1 raises the collected total
    // by one. The reference reads the screen's own entries, not a copy.
    client.radarScreen->setRadarArgs(countCollected(cards), static_cast<int>(cards.size()));
}

void onRadarCardProgress(ClientInstance& client, ByteReader& in) {
    const RadarCardPtr card = findRadarCard(client.radarScreen->entries, in.readShort());
    const int progress = in.readByte();
    const int maxProgress = in.readByte();
    if (card) card->setProgress(progress, maxProgress);
}

void onAuraCard(ClientInstance& client, ByteReader& in) {
    const CharacterPtr who = findCharacter(client, in.readInt());
    const int cardId = in.readShort();
    if (who) who->setAuraCards(cardId);
}

constexpr MessageRow radarMessages[] = {
    {0, "RADAR_CARDS", onRadarCards},
    {1, "RADAR_CARD_IN_USE", onRadarCardInUse},
    {2, "RADAR_CARD_LEVEL", onRadarCardLevel},
    {3, "RADAR_CARD_PROGRESS", onRadarCardProgress},
    {4, "AURA_CARD", onAuraCard},
};

void onRadar(ClientInstance& client, ByteReader& in) {
    runRow(radarMessages, in.readByte(), client, in);
}

void onLuckyWheel(ClientInstance& client, ByteReader& in) {
    constexpr int opens = 0, showsPrizes = 1;
    const int sub = in.readByte();
    if (sub != opens && sub != showsPrizes) return;
    const std::vector<int> icons = readList(in, in.readByte(), 2, [&](int) { return in.readShort(); });
    // The prize message ends with its icons; currency, price and a final short follow only when
    // the wheel opens.
    if (sub == showsPrizes) return client.luckyWheelScreen->setPrizes(icons);
    const int currency = in.readByte();
    const int price = in.readInt();
    client.luckyWheelScreen->startWheel(icons, currency, price, in.readShort());
}

constexpr MessageRow pastimeTable[] = {
    {Cmd::achievements, "ACHIEVEMENTS", onAchievements},
    {Cmd::intrinsic, "INTRINSIC", onIntrinsic},
    {Cmd::luckyNumber, "LUCKY_NUMBER", onLuckyNumber, AnsweredBy::controller2},
    {Cmd::radar, "RADAR", onRadar, AnsweredBy::controller2},
    {Cmd::luckyWheel, "LUCKY_WHEEL", onLuckyWheel, AnsweredBy::controller2},
};

}  // namespace

const TopicRows pastimeRows = pastimeTable;
