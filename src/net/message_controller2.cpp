/*
 * Gives one member function and a row of free functions their bodies. The free functions share one
 * signature, a client and a byte reader, and neither parameter is given a name. Each body is the
 * statement NOT_BUILT() alone, so the code here takes no byte from a reader and reads or changes
 * no client state itself. The functions do not call one another and share nothing, so their order
 * has no meaning.
 */
#include "net/message_controller2.h"

#include "base/not_built.h"

// Takes a whole message, where the free functions below take a client and a reader.
void MessageController2::handleMessage(Message&) {
    NOT_BUILT();
}

void onOpenRegistration(ClientInstance&, ByteReader&) {
    NOT_BUILT();
}

void onChooseServer(ClientInstance&, ByteReader&) {
    NOT_BUILT();
}

void onNoticeText(ClientInstance&, ByteReader&) {
    NOT_BUILT();
}

void onTickerText(ClientInstance&, ByteReader&) {
    NOT_BUILT();
}

void onAdvertCounts(ClientInstance&, ByteReader&) {
    NOT_BUILT();
}

void onAdvertId(ClientInstance&, ByteReader&) {
    NOT_BUILT();
}

void onWaitSeconds(ClientInstance&, ByteReader&) {
    NOT_BUILT();
}

void onNpcSpeech(ClientInstance&, ByteReader&) {
    NOT_BUILT();
}

void onCanvasFlag(ClientInstance&, ByteReader&) {
    NOT_BUILT();
}

void onGuestAccount(ClientInstance&, ByteReader&) {
    NOT_BUILT();
}

void onLoginFlag(ClientInstance&, ByteReader&) {
    NOT_BUILT();
}

void onTransport(ClientInstance&, ByteReader&) {
    NOT_BUILT();
}

void onStoredRecord(ClientInstance&, ByteReader&) {
    NOT_BUILT();
}

void onImageSource(ClientInstance&, ByteReader&) {
    NOT_BUILT();
}

void onSkillBar(ClientInstance&, ByteReader&) {
    NOT_BUILT();
}

void onAutoPlay(ClientInstance&, ByteReader&) {
    NOT_BUILT();
}

void onWorldState(ClientInstance&, ByteReader&) {
    NOT_BUILT();
}

void onPing(ClientInstance&, ByteReader&) {
    NOT_BUILT();
}

void onPingAlt(ClientInstance&, ByteReader&) {
    NOT_BUILT();
}

void onNpcCountdown(ClientInstance&, ByteReader&) {
    NOT_BUILT();
}

void onClientInput(ClientInstance&, ByteReader&) {
    NOT_BUILT();
}

void onLuckyNumber(ClientInstance&, ByteReader&) {
    NOT_BUILT();
}
