#pragma once

#include <span>

#include "messages/message_row.h"

struct SkillPhaseStart;

/// Every message of the dispatcher. Those of the second controller stand in its own table.
extern const std::span<const MessageRow> dispatcherMessages;

// Messages whose first byte is a sub-command.
extern const std::span<const MessageRow> ownCharacterMessages;
extern const std::span<const MessageRow> beforeLoginMessages;
extern const std::span<const MessageRow> dataMessages;
extern const std::span<const MessageRow> battleZoneMessages;
extern const std::span<const MessageRow> extraMessages;
extern const std::span<const MessageRow> companionMessages;
extern const std::span<const MessageRow> summonMessages;
extern const std::span<const MessageRow> treeMessages;
extern const std::span<const MessageRow> tradeMessages;
extern const std::span<const MessageRow> friendMessages;
extern const std::span<const MessageRow> clanMemberMessages;
extern const std::span<const MessageRow> intrinsicMessages;
extern const std::span<const MessageRow> captchaMessages;
extern const std::span<const MessageRow> resourceMessages;

/// A phase of a skill; its handler gets what all phases begin with.
struct SkillPhaseRow {
    int phase;
    const char* name;
    void (*handler)(ClientInstance& client, ByteReader& in, const SkillPhaseStart& start);
};

extern const std::span<const SkillPhaseRow> skillPhases;
