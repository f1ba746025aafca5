#include "messages/message_topics.h"

#include <cstdint>

std::vector<TopicRows> messageTopics() {
    return {accountRows,     bossRows,       clanRows,       clientDataRows, companionRows,
            discipleRows,    groundItemRows, holdRows,       itemRows,       mapEntryRows,
            mapEventRows,    monsterRows,    noticeRows,     ownChangeRows,  ownCharacterRows,
            pastimeRows,     peopleRows,     peopleListRows, peopleMoveRows, pictureRows,
            playerFightRows, skillPhaseRows, talkRows,       taskRows,       tradeAndCombineRows};
}

MessageRows::MessageRows() {
    for (const auto topic : messageTopics())
        for (const MessageRow& row : topic) rows[static_cast<std::uint8_t>(row.command)] = &row;
}

const MessageRow* MessageRows::find(int command) const {
    return rows[static_cast<std::uint8_t>(command)];
}
