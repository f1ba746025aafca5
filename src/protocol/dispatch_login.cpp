/*
 * Each function here has the same shape, a client and a reader without names and `NOT_BUILT()` as
 * the whole body, so no field of a message is consumed here.
 */
#include "protocol/dispatch_login.h"

#include "base/not_built.h"

void handleCharacterList(ClientInstance&, ByteReader&) {
    NOT_BUILT();
}

void handleClientControlMessage(ClientInstance&, ByteReader&) {
    NOT_BUILT();
}

void onServerList(ClientInstance&, ByteReader&) {
    NOT_BUILT();
}

void onAuthChallenge(ClientInstance&, ByteReader&) {
    NOT_BUILT();
}

void onImageFlip(ClientInstance&, ByteReader&) {
    NOT_BUILT();
}

void onRegisterCaptcha(ClientInstance&, ByteReader&) {
    NOT_BUILT();
}

void onRegisterAnswer(ClientInstance&, ByteReader&) {
    NOT_BUILT();
}
