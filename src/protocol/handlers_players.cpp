/*
 * Handlers that share the signature of the other message handlers: a client to act on and a reader
 * placed in the message. Neither parameter is named, and each body is NOT_BUILT() alone, so the
 * reader's position is the same after it as before. Whoever gives a parameter a name has to take
 * the fields in message order, as the reader is shared by reference with the caller.
 */
#include "protocol/handlers_players.h"

#include "base/not_built.h"

void onNpcVisibility(ClientInstance&, ByteReader&) {
    NOT_BUILT();
}

void onPlayerDie(ClientInstance&, ByteReader&) {
    NOT_BUILT();
}

void onPlayerMove(ClientInstance&, ByteReader&) {
    NOT_BUILT();
}

void onPlayerRemove(ClientInstance&, ByteReader&) {
    NOT_BUILT();
}

void onPlayerAdd(ClientInstance&, ByteReader&) {
    NOT_BUILT();
}

void onPlayersPosition(ClientInstance&, ByteReader&) {
    NOT_BUILT();
}

void onCharChat(ClientInstance&, ByteReader&) {
    NOT_BUILT();
}

void onVehicle(ClientInstance&, ByteReader&) {
    NOT_BUILT();
}

void onPlayerAttackPlayer(ClientInstance&, ByteReader&) {
    NOT_BUILT();
}

void onPvpInvite(ClientInstance&, ByteReader&) {
    NOT_BUILT();
}

void onPlayerAttackNP(ClientInstance&, ByteReader&) {
    NOT_BUILT();
}

void onResetPoint(ClientInstance&, ByteReader&) {
    NOT_BUILT();
}

void onPlayerAttackMonster(ClientInstance&, ByteReader&) {
    NOT_BUILT();
}

void onPlayerDamaged(ClientInstance&, ByteReader&) {
    NOT_BUILT();
}

void onMoveFast(ClientInstance&, ByteReader&) {
    NOT_BUILT();
}

void onHuntMe(ClientInstance&, ByteReader&) {
    NOT_BUILT();
}

void onHuntTarget(ClientInstance&, ByteReader&) {
    NOT_BUILT();
}

void onClearHunt(ClientInstance&, ByteReader&) {
    NOT_BUILT();
}

void onCompanionAttackMonster(ClientInstance&, ByteReader&) {
    NOT_BUILT();
}

void onPlayerRevive(ClientInstance&, ByteReader&) {
    NOT_BUILT();
}
