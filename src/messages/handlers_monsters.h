/*
 * Declares the handlers for messages about monsters: their life, hits, drops, looks, templates,
 * states and companions. They share one signature, the client to act on and the reader of the
 * message, so they can be stored side by side in a table of function pointers. None returns a
 * value, so a caller cannot learn from the call whether the message changed something.
 */
#pragma once

// Forward declarations do for references; a source file that reads fields or touches the client
// has to include the full headers itself.
class ByteReader;
class ClientInstance;

// Messages about monsters.

// life, hits and drops
void onMonsterAttackFlag(ClientInstance& client, ByteReader& in);
void onMonsterRevive(ClientInstance& client, ByteReader& in);
void onMonsterDie(ClientInstance& client, ByteReader& in);
void onMonsterAttackMe(ClientInstance& client, ByteReader& in);
void onMonsterAttackPlayer(ClientInstance& client, ByteReader& in);
void onMonsterHp(ClientInstance& client, ByteReader& in);
void onMonsterHpMiss(ClientInstance& client, ByteReader& in);
void onMonsterDropItem(ClientInstance& client, ByteReader& in);

// looks and highest HP
void onMobImageSwap(ClientInstance& client, ByteReader& in);
void onMonsterMaxHp(ClientInstance& client, ByteReader& in);

// templates, states, things on the map
void onMonsterTemplate(ClientInstance& client, ByteReader& in);
void onMapTimedEffect(ClientInstance& client, ByteReader& in);
void onItemMapAdd(ClientInstance& client, ByteReader& in);
void onMonsterStatusA(ClientInstance& client, ByteReader& in);
void onMonsterRooted(ClientInstance& client, ByteReader& in);
void onMonsterStatusC(ClientInstance& client, ByteReader& in);
void onMonsterFrozen(ClientInstance& client, ByteReader& in);
void onMonsterHeld(ClientInstance& client, ByteReader& in);

// companions
void onCompanionMonster(ClientInstance& client, ByteReader& in);

void onCompanionOut(ClientInstance& client, ByteReader& in);
void onCompanionAttacks(ClientInstance& client, ByteReader& in);
void onCompanionHitsCharacter(ClientInstance& client, ByteReader& in);
void onCompanionHitsMonster(ClientInstance& client, ByteReader& in);
void onCompanionVanishEffect(ClientInstance& client, ByteReader& in);
void onCompanionOwnerStrikes(ClientInstance& client, ByteReader& in);
void onCompanionDies(ClientInstance& client, ByteReader& in);
void onCompanionGone(ClientInstance& client, ByteReader& in);
