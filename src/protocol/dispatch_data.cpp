/*
 * Each function here consists of `NOT_BUILT()` alone, those that are given a message and the two
 * that get only the client. The parameters have no names, so the reader stays where it was, and
 * the StoreCopy given to `readDataBlocks` makes no difference to what its body does.
 */
#include "protocol/dispatch_data.h"

#include "base/not_built.h"

void handleDataMessage(ClientInstance&, ByteReader&) {
    NOT_BUILT();
}

void onVersionAnswer(ClientInstance&, ByteReader&) {
    NOT_BUILT();
}

void onMapTemplates(ClientInstance&, ByteReader&) {
    NOT_BUILT();
}

void onSkillTemplates(ClientInstance&, ByteReader&) {
    NOT_BUILT();
}

void onItemTemplates(ClientInstance&, ByteReader&) {
    NOT_BUILT();
}

void onOpenCardTopUp(ClientInstance&, ByteReader&) {
    NOT_BUILT();
}

void onTaskDropped(ClientInstance&, ByteReader&) {
    NOT_BUILT();
}

void onRenamePrompt(ClientInstance&, ByteReader&) {
    NOT_BUILT();
}

void onAggressivePoints(ClientInstance&, ByteReader&) {
    NOT_BUILT();
}

void onDataNotice(ClientInstance&, ByteReader&) {
    NOT_BUILT();
}

void readDataBlocks(ClientInstance&, ByteReader&, StoreCopy) {
    NOT_BUILT();
}

void loadDataFiles(ClientInstance&) {
    NOT_BUILT();
}

void checkDataReady(ClientInstance&) {
    NOT_BUILT();
}
