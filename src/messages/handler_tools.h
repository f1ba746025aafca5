#pragma once

#include <cstdint>

#include "world/entities.h"

class ByteReader;
class ClientInstance;

// What many handlers look up or show.

/// The own character when the id is its own, else the one on the map. May be none.
CharacterPtr findCharacter(ClientInstance& client, int charId);

/// Companions stand among the map's monsters, under the id of their owner.
bool isCompanionOf(const MonsterPtr& monster, int ownerId);
MonsterPtr findCompanion(ClientInstance& client, int ownerId);
void placeCompanion(const Character& owner);  ///< where it appears, above him

bool isOwnCharacter(ClientInstance& client, int charId);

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

/// A monster's HP as the server tells it, with the bar above its head.
void setHp(Monster& monster, std::int64_t hp);

/// The hit lands with the monster's attack. While one is still on its way, it lands at once, as do those of
/// the great kinds, whose attacks have orders of their own.
void hitCharacter(Monster& monster, const CharacterPtr& target, std::int64_t damage, int mpLoss);

/// What has come could not be stored.
void tellOfFullDisk(ClientInstance& client);
