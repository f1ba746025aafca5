/*
 * Each function here is `NOT_BUILT()` alone and uses none of its arguments, be they reader,
 * strings or number.
 */
#include "protocol/dispatch_map.h"

#include "base/not_built.h"

void readMapInfo(ClientInstance&, ByteReader&) {
    NOT_BUILT();
}

void applyMapEffect(ClientInstance&, const std::string&, const std::string&) {
    NOT_BUILT();
}

void onMapTileData(ClientInstance&, ByteReader&) {
    NOT_BUILT();
}

void resetWorldForNewMap(ClientInstance&, int) {
    NOT_BUILT();
}
