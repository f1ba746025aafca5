#pragma once

#include <cstdint>

#include "world/entities.h"

class ByteReader;
class ClientInstance;

// What many handlers look up or show.

/// The own character when the id is its own, else the one on the map. May be none.
CharacterPtr findCharacter(ClientInstance& client, int charId);

/// The monster at a position of the map's list. May be none.

/// Companions stand among the map's monsters, under the id of their owner.
bool isCompanionOf(const MonsterPtr& monster, int ownerId);
MonsterPtr findCompanion(ClientInstance& client, int ownerId);

bool isOwnCharacter(ClientInstance& client, int charId);

/// HP, money, power: kept to what the game can count with, so that no sum or percentage of them overflows.
std::int64_t readAmount(ByteReader& in);
std::int64_t readShortAmount(ByteReader& in);  ///< as wide as the settings say

/// 0 to 2; tables go by it, so another number is taken for 0.
int readRace(ByteReader& in);

/// Gold and gems as the panels show them.
void refreshMoneyTexts(Character& who);

/// One companion picture celebrates a gain with a spark on itself and on the player.
void celebrateGain(ClientInstance& client, int companionPicture);

/// Starts the skill pose of a table entry, on the ground or in the air as the character stands.
void playSkill(ClientInstance& client, Character& who, int skillIndex);

/// Turns towards a point: right when it is not left of the character.
void faceTowards(Character& who, int x);

/// The rising number over a monster that was hit, or "Hụt" for a miss, which also puts it back home.
void showMonsterDamage(ClientInstance& client, Monster& monster, std::int64_t damage);

/// A new item on the ground drops the own character's focus on another character when it lies close.
void dropItem(ClientInstance& client, const ItemMapPtr& item);

/// The animated effect of a worn bag; a bag without one removes what another bag left.
void showBagEffect(ClientInstance& client, const CharacterPtr& owner);
