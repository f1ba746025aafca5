/*
 * Free functions of one shared signature, a client and a byte reader, whose bodies are NOT_BUILT()
 * alone; they hold no state, do not call one another and take nothing from the reader here.
 */
#include "net/message_controller2.h"

#include "base/not_built.h"

void onItemUpdate(ClientInstance&, ByteReader&) {
    NOT_BUILT();
}

void onRadar(ClientInstance&, ByteReader&) {
    NOT_BUILT();
}

void onRadarCards(ClientInstance&, ByteReader&) {
    NOT_BUILT();
}

void onRadarCardInUse(ClientInstance&, ByteReader&) {
    NOT_BUILT();
}

void onRadarCardLevel(ClientInstance&, ByteReader&) {
    NOT_BUILT();
}

void onRadarCardProgress(ClientInstance&, ByteReader&) {
    NOT_BUILT();
}

void onAuraCard(ClientInstance&, ByteReader&) {
    NOT_BUILT();
}

void onConsign(ClientInstance&, ByteReader&) {
    NOT_BUILT();
}

void onLuckyWheel(ClientInstance&, ByteReader&) {
    NOT_BUILT();
}

void onFlagChoices(ClientInstance&, ByteReader&) {
    NOT_BUILT();
}
