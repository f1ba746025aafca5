/*
 * Each function here consists of `NOT_BUILT()` alone. The parameters have no names, so these
 * bodies leave the reader's position and the client as they were, and the number given to
 * `handleClanMessage` has no effect in it.
 */
#include "protocol/dispatch_misc.h"

#include "base/not_built.h"

void handleClanMessage(ClientInstance&, ByteReader&, int) {
    NOT_BUILT();
}

void handleItemOptions(ClientInstance&, ByteReader&) {
    NOT_BUILT();
}

void handleNamedImage(ClientInstance&, ByteReader&) {
    NOT_BUILT();
}

void handleBattleZoneMessage(ClientInstance&, ByteReader&) {
    NOT_BUILT();
}

void handleExtraMessage(ClientInstance&, ByteReader&) {
    NOT_BUILT();
}

void onBattleZoneStart(ClientInstance&, ByteReader&) {
    NOT_BUILT();
}

void onBattleZoneScores(ClientInstance&, ByteReader&) {
    NOT_BUILT();
}

void onBattleZoneEnd(ClientInstance&, ByteReader&) {
    NOT_BUILT();
}

void onBattleZoneMarks(ClientInstance&, ByteReader&) {
    NOT_BUILT();
}

void onBattleZoneTimer(ClientInstance&, ByteReader&) {
    NOT_BUILT();
}

void onHatId(ClientInstance&, ByteReader&) {
    NOT_BUILT();
}

void onPlayerBanner(ClientInstance&, ByteReader&) {
    NOT_BUILT();
}

void onAmbientPicture(ClientInstance&, ByteReader&) {
    NOT_BUILT();
}

void onRunningNotice(ClientInstance&, ByteReader&) {
    NOT_BUILT();
}

// This function and the next promise a result but have no `return`, so `NOT_BUILT()` must not let
// control reach the closing brace: that would be undefined.
ImagePtr decodeImage(ClientInstance&, const Bytes&) {
    NOT_BUILT();
}

std::vector<int> toUnsignedInts(const Bytes&) {
    NOT_BUILT();
}
