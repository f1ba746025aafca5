/*
 * Holds free functions that take a client and a byte reader, each with NOT_BUILT() as its whole
 * body. They neither call one another nor keep state, and with their parameters unnamed they read
 * no bytes here.
 */
#include "net/message_controller2.h"

#include "base/not_built.h"

void onCharacterStrip(ClientInstance&, ByteReader&) {
    NOT_BUILT();
}

void onBossAttack(ClientInstance&, ByteReader&) {
    NOT_BUILT();
}

void onBossState(ClientInstance&, ByteReader&) {
    NOT_BUILT();
}

void onEffectMonster(ClientInstance&, ByteReader&) {
    NOT_BUILT();
}

void onBigMonster(ClientInstance&, ByteReader&) {
    NOT_BUILT();
}

// The extra int sets this one apart: it cannot stand where a pointer to a function of client and
// reader is wanted, as its neighbours can.
void handleBigMonster(ClientInstance&, ByteReader&, int) {
    NOT_BUILT();
}

void onMapAnimation(ClientInstance&, ByteReader&) {
    NOT_BUILT();
}

void onPlaceCharacter(ClientInstance&, ByteReader&) {
    NOT_BUILT();
}

void onFusion(ClientInstance&, ByteReader&) {
    NOT_BUILT();
}

void onFlag(ClientInstance&, ByteReader&) {
    NOT_BUILT();
}

void onCharacterFlag(ClientInstance&, ByteReader&) {
    NOT_BUILT();
}

void onFlagImage(ClientInstance&, ByteReader&) {
    NOT_BUILT();
}

void onTimedIcon(ClientInstance&, ByteReader&) {
    NOT_BUILT();
}

void onNoticePopup(ClientInstance&, ByteReader&) {
    NOT_BUILT();
}

void onRank(ClientInstance&, ByteReader&) {
    NOT_BUILT();
}

void onSizePercent(ClientInstance&, ByteReader&) {
    NOT_BUILT();
}

void onHoldEffect(ClientInstance&, ByteReader&) {
    NOT_BUILT();
}

void onCharacterEffect(ClientInstance&, ByteReader&) {
    NOT_BUILT();
}
