/*
 * Gathers the rows of the topics into one array indexed by the command byte, so a lookup needs no
 * search.
 */
#include "messages/message_topics.h"

#include <cstdint>

std::vector<TopicRows> messageTopics() {
    // The three SubRows lists stay out: their sub-command numbers would overwrite commands of
    // equal number.
    return {accountRows,     achievementRows, battleZoneRows,     beanTreeRows,      bossRows,
            captchaRows,     chatRows,        clanRows,           clientDataRows,    companionRows,
            discipleRows,    flagRows,        groundItemRows,     holdAndEffectRows, intrinsicRows,
            itemRows,        luckyGameRows,   mapEntryRows,       mapEventRows,      monsterRows,
            noticeRows,      ownChangeRows,   ownCharacterRows,   peopleListRows,    peopleMoveRows,
            peopleRows,      pictureRows,     playerFightRows,    radarCardRows,     skillPhaseRows,
            talkAndMenuRows, taskRows,        tradeAndCombineRows};
}

// If two rows share a command, the later one wins.
MessageRows::MessageRows() {
    for (const auto topic : messageTopics())
        for (const MessageRow& row : topic) rows[static_cast<std::uint8_t>(row.command)] = &row;
}

// The cast turns -1 into 255, so signed bytes work too.
const MessageRow* MessageRows::find(int command) const {
    return rows[static_cast<std::uint8_t>(command)];
}
