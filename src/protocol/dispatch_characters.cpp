/*
 * Each function here consists of `NOT_BUILT()` alone. The parameters have no names, so these
 * bodies take no byte from the reader and change neither the client nor a Character.
 */
#include "protocol/dispatch_characters.h"

#include "base/not_built.h"

// There is no `return` for the bool, so `NOT_BUILT()` itself has to leave the function: running
// off its end would be undefined.
bool readCharacterInfo(ClientInstance&, Character&, ByteReader&) {
    NOT_BUILT();
}

void onCharacterRecord(ClientInstance&, ByteReader&) {
    NOT_BUILT();
}

void onCharacterSpeed(ClientInstance&, ByteReader&) {
    NOT_BUILT();
}

void onCharacterHp(ClientInstance&, ByteReader&) {
    NOT_BUILT();
}

void onCharacterHeadwear(ClientInstance&, ByteReader&) {
    NOT_BUILT();
}

void onCharacterBody(ClientInstance&, ByteReader&) {
    NOT_BUILT();
}

void onCharacterLeg(ClientInstance&, ByteReader&) {
    NOT_BUILT();
}

void onCharacterVitals(ClientInstance&, ByteReader&) {
    NOT_BUILT();
}

void onCharacterHpEffect(ClientInstance&, ByteReader&) {
    NOT_BUILT();
}

void onCharacterRevived(ClientInstance&, ByteReader&) {
    NOT_BUILT();
}

void onPkType(ClientInstance&, ByteReader&) {
    NOT_BUILT();
}
