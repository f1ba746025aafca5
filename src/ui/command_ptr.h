#pragma once

#include <memory>
#include <string>
#include <variant>
#include <vector>

#include "world/entities.h"

class Command;
struct Account;
struct BossNotice;
struct ItemImageRecord;
struct QuestionPair;
struct TextNumRecord;
struct ClanMember;
struct ChatEntry;
struct RankEntry;
struct SkillTemplate;

using CommandPtr = std::shared_ptr<Command>;

/// "Put this skill into that slot" of the skill bar menus.
struct SkillSlotChoice {
    SkillPtr skill;
    int slot = 0;
};

/// An entry of a person's menu: the skill to use on him, or a command of the server's by its code.
struct PersonChoice {
    CharacterPtr person;
    SkillPtr skill = nullptr;
    int code = 0;
};

/// What a command hands to its listener. The set is closed: a new kind of parameter is added here.
using CommandParamValue =
    std::variant<std::monostate, int, std::string, std::vector<int>, std::vector<std::string>, CharacterPtr,
                 MonsterPtr, ItemPtr, SkillPtr, std::shared_ptr<ItemImageRecord>,
                 std::shared_ptr<QuestionPair>, std::shared_ptr<TextNumRecord>, std::shared_ptr<ClanMember>,
                 std::shared_ptr<ChatEntry>, std::shared_ptr<RankEntry>, std::shared_ptr<SkillTemplate>,
                 SkillSlotChoice, PersonChoice, ItemMapPtr, std::shared_ptr<Account>,
                 std::shared_ptr<BossNotice>>;

/// Its copies and its end are compiled once, in command.cpp: they are costly, and every listener reads this.
struct CommandParam : CommandParamValue {
    using CommandParamValue::CommandParamValue;
    CommandParam();
    CommandParam(const CommandParam& other);
    CommandParam(CommandParam&& other) noexcept;
    CommandParam& operator=(const CommandParam& other);
    CommandParam& operator=(CommandParam&& other) noexcept;
    ~CommandParam();
};
