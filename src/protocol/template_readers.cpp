/*
 * Template readers whose bodies are NOT_BUILT() alone; only readShortTable returns its result, the
 * others having the client to put theirs in.
 */
#include "protocol/template_readers.h"

#include "base/not_built.h"

void readMapTemplates(ClientInstance&, ByteReader&) {
    NOT_BUILT();
}

void readSkillTemplates(ClientInstance&, ByteReader&) {
    NOT_BUILT();
}

void readItemTemplates(ClientInstance&, ByteReader&, StoreCopy) {
    NOT_BUILT();
}

IntTable readShortTable(ByteReader&) {
    NOT_BUILT();
}

void readMonsterFrameTable(ClientInstance&, ByteReader&, int) {
    NOT_BUILT();
}
