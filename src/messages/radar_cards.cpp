/*
 * Reads the radar's cards and their later changes, and passes them to the radar screen. One
 * message builds the whole list and opens the screen; three others look up a single card by id
 * among the screen's entries and change its use, level or progress. The aura message concerns a
 * character in the scene instead. The count of collected cards is not sent but worked out from the
 * levels, so it has to be renewed when a level changes.
 */
#include <algorithm>
#include <memory>
#include <string>
#include <utility>
#include <vector>

#include "base/byte_reader.h"
#include "base/read_list.h"
#include "host/client_instance.h"
#include "messages/handler_tools.h"
#include "messages/message_topics.h"
#include "requests/command_codes.h"
#include "screens/radar_card.h"
#include "screens/radar_screen.h"
#include "world/data/item.h"
#include "world/people/character.h"

namespace {

/// A card shows a character's look or a monster.
RadarCardPtr readRadarCard(ClientInstance& client, ByteReader& in, int number) {
    // An option is an id of 1 byte, a value of 2 and a level of 1, hence 4 bytes.
    constexpr int noMonster = -1, optionBytes = 4;
    const int id = in.readShort();
    const int icon = in.readShort();
    const int frame = in.readByte();
    const int progress = in.readCount();
    const int maxProgress = in.readCount();
    const bool isLook = in.readByte() != 0;
    CharacterPtr look;
    int monsterTemplateId = noMonster;
    // The flag decides how much follows: four shorts for a look, one for a monster. The side not
    // sent keeps its mark, a null look or monster id -1.
    if (isLook) {
        const int head = in.readShort();
        const int body = in.readShort();
        const int leg = in.readShort();
        // The first three parts are read into variables to fix their order; only the last can be
        // read inside the call.
        look = RadarCard::newLookCharacter(client, head, body, leg, in.readShort());
    } else {
        monsterTemplateId = in.readShort();
    }
    const std::string name = in.readUTF();
    const std::string description = in.readUTF();
    const int level = in.readByte();
    const bool isInUse = in.readByte() != 0;
    std::vector<ItemOption> options = readList(in, in.readCount(), optionBytes, [&](int) {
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

// A card counts as collected from level 1 on: levels 0, 2 and 1 give 2.
int countCollected(const std::vector<RadarCardPtr>& cards) {
    return static_cast<int>(
        std::ranges::count_if(cards, [](const RadarCardPtr& card) { return card->level > 0; }));
}

void onRadarCards(ClientInstance& client, ByteReader& in) {
    // The smallest card shows a monster and has empty texts and no options: 8 bytes up to the
    // flag, 2 for the monster, 4 for the two text lengths, 2 for level and use, and 1 for the
    // option count.
    constexpr int leastCardBytes = 17;
    // Places count from 0 but cards are numbered from 1, so the first card gets number 1.
    const std::vector<RadarCardPtr> cards = readList(
        in, in.readShort(), leastCardBytes, [&](int place) { return readRadarCard(client, in, place + 1); });
    client.radarScreen->openRadar(cards, countCollected(cards), static_cast<int>(cards.size()));
    client.radarScreen->switchToMe();
}

void onRadarCardInUse(ClientInstance& client, ByteReader& in) {
    const RadarCardPtr card = findRadarCard(client.radarScreen->entries, in.readShort());
    const bool isInUse = in.readByte() != 0;
    if (card) card->setInUse(isInUse);
    // Runs even when the card was not found; the list is then filtered again with nothing changed.
    client.radarScreen->filterActiveEntries();
}

void onRadarCardLevel(ClientInstance& client, ByteReader& in) {
    const std::vector<RadarCardPtr>& cards = client.radarScreen->entries;
    const RadarCardPtr card = findRadarCard(cards, in.readShort());
    const int level = in.readByte();
    if (card) card->setLevel(level);
    // A new level can move a card across the line between 0 and 1, so the count is taken afresh:
    // if 3 of 10 were collected and one rises from 0 to 1, the screen gets 4 and 10.
    client.radarScreen->setRadarArgs(countCollected(cards), static_cast<int>(cards.size()));
}

void onRadarCardProgress(ClientInstance& client, ByteReader& in) {
    const RadarCardPtr card = findRadarCard(client.radarScreen->entries, in.readShort());
    // Both numbers are read in separate statements, since reads inside one call could come in
    // either order.
    const int progress = in.readCount();
    const int maxProgress = in.readCount();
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

// The inner number is read by onRadar; this row only ties the command to it and names controller2
// as the one that answers.
constexpr MessageRow radarCardTable[] = {
    {Cmd::radar, "RADAR", onRadar, AnsweredBy::controller2},
};

}  // namespace

const TopicRows radarCardRows = radarCardTable;
