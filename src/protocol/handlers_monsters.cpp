/*
 * Message handlers that all return nothing and take a client and a reader by reference. As the
 * signatures are identical, the compiler cannot notice when two of them are swapped where they are
 * assigned to commands. The parameters have no names, so each body, a lone NOT_BUILT(), works
 * without the message and without the client it was called for.
 */
#include "protocol/handlers_monsters.h"

#include "base/not_built.h"

void onMonsterAttackFlag(ClientInstance&, ByteReader&) {
    NOT_BUILT();
}

void onMonsterRevive(ClientInstance&, ByteReader&) {
    NOT_BUILT();
}

void onMonsterDie(ClientInstance&, ByteReader&) {
    NOT_BUILT();
}

void onMonsterAttackMe(ClientInstance&, ByteReader&) {
    NOT_BUILT();
}

void onMonsterAttackPlayer(ClientInstance&, ByteReader&) {
    NOT_BUILT();
}

void onMonsterHp(ClientInstance&, ByteReader&) {
    NOT_BUILT();
}

void onMonsterHpMiss(ClientInstance&, ByteReader&) {
    NOT_BUILT();
}

void onMonsterDropItem(ClientInstance&, ByteReader&) {
    NOT_BUILT();
}

void onMobImageSwap(ClientInstance&, ByteReader&) {
    NOT_BUILT();
}

void onMonsterMaxHp(ClientInstance&, ByteReader&) {
    NOT_BUILT();
}

void onMonsterTemplate(ClientInstance&, ByteReader&) {
    NOT_BUILT();
}

void onMapTimedEffect(ClientInstance&, ByteReader&) {
    NOT_BUILT();
}

void onItemMapAdd(ClientInstance&, ByteReader&) {
    NOT_BUILT();
}

void onMonsterStatusA(ClientInstance&, ByteReader&) {
    NOT_BUILT();
}

void onMonsterRooted(ClientInstance&, ByteReader&) {
    NOT_BUILT();
}

void onMonsterStatusC(ClientInstance&, ByteReader&) {
    NOT_BUILT();
}

void onMonsterFrozen(ClientInstance&, ByteReader&) {
    NOT_BUILT();
}

void onMonsterHeld(ClientInstance&, ByteReader&) {
    NOT_BUILT();
}

void onCompanionMonster(ClientInstance&, ByteReader&) {
    NOT_BUILT();
}

void onCompanionOut(ClientInstance&, ByteReader&) {
    NOT_BUILT();
}

void onCompanionAttacks(ClientInstance&, ByteReader&) {
    NOT_BUILT();
}

void onCompanionHitsCharacter(ClientInstance&, ByteReader&) {
    NOT_BUILT();
}

void onCompanionHitsMonster(ClientInstance&, ByteReader&) {
    NOT_BUILT();
}

void onCompanionVanishEffect(ClientInstance&, ByteReader&) {
    NOT_BUILT();
}

void onCompanionOwnerStrikes(ClientInstance&, ByteReader&) {
    NOT_BUILT();
}

void onCompanionDies(ClientInstance&, ByteReader&) {
    NOT_BUILT();
}

void onCompanionGone(ClientInstance&, ByteReader&) {
    NOT_BUILT();
}
