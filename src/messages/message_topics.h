#pragma once

#include <array>
#include <span>
#include <vector>

#include "messages/message_row.h"

using TopicRows = std::span<const MessageRow>;

// Each topic has a source of its own, which ends with its rows.
extern const TopicRows accountRows;          // login, registration, the way into the game
extern const TopicRows achievementRows;      // goals with a reward
extern const TopicRows battleZoneRows;       // two sides fight for a map
extern const TopicRows beanTreeRows;         // the magic tree
extern const TopicRows bossRows;             // the great monsters and bosses that look like people
extern const TopicRows captchaRows;          // the mark over a monster, which asks whether somebody plays
extern const TopicRows chatRows;             // what players say
extern const TopicRows clanRows;             // the clan, its members and its messages
extern const TopicRows clientDataRows;       // the game data that the client keeps, and its versions
extern const TopicRows companionRows;        // the small monsters that follow a player
extern const TopicRows discipleRows;         // the player's two disciples
extern const TopicRows flagRows;             // the flags that tell friend from foe
extern const TopicRows groundItemRows;       // what lies on the ground
extern const TopicRows holdAndEffectRows;    // what holds or marks a character or a monster
extern const TopicRows intrinsicRows;        // the player's intrinsic, and the list to choose from
extern const TopicRows itemRows;             // bag, chest, worn items and shops
extern const TopicRows luckyGameRows;        // the wheel and the lucky number
extern const TopicRows mapEntryRows;         // entering a map
extern const TopicRows mapEventRows;         // great figures, zones, ships, effects
extern const TopicRows monsterRows;          // monsters: life, hits, looks, states
extern const TopicRows noticeRows;           // hints and lines that run over the screen
extern const TopicRows ownChangeRows;        // the own character's life, money, power
extern const TopicRows ownCharacterRows;     // the own character as a whole, its skills
extern const TopicRows peopleListRows;       // enemies, friends, the best
extern const TopicRows peopleMoveRows;       // who comes, moves and goes
extern const TopicRows peopleRows;           // how other characters are
extern const TopicRows pictureRows;          // pictures and their download
extern const TopicRows playerFightRows;      // fights and hunts between players
extern const TopicRows radarCardRows;        // the collection of cards
extern const TopicRows skillPhaseRows;       // a skill from its pose to its end
extern const TopicRows talkAndMenuRows;      // what an NPC says, questions, menus and prompts
extern const TopicRows taskRows;             // the player's task
extern const TopicRows tradeAndCombineRows;  // trade with a player, combining items

// What OWN_CHARACTER tells belongs to three of them.
extern const TopicRows ownCharacterSubRows;
extern const TopicRows ownChangeSubRows;
extern const TopicRows peopleSubRows;

std::vector<TopicRows> messageTopics();

/// The rows of all topics, by command.
class MessageRows {
public:
    MessageRows();
    const MessageRow* find(int command) const;  ///< none for a message that nobody knows

private:
    std::array<const MessageRow*, 256> rows{};  ///< a command is one byte
};
