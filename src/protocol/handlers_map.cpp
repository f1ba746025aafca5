#include "protocol/handlers_map.h"

#include "base/not_built.h"

void onMapEnter(ClientInstance&, ByteReader&) {
    NOT_BUILT();
}

void onMapChangeStart(ClientInstance&, ByteReader&) {
    NOT_BUILT();
}

void onGroundItemGone(ClientInstance&, ByteReader&) {
    NOT_BUILT();
}

void onGroundItemPickedByMe(ClientInstance&, ByteReader&) {
    NOT_BUILT();
}

void onGroundItemPickedByOther(ClientInstance&, ByteReader&) {
    NOT_BUILT();
}

void onGroundItemDroppedByMe(ClientInstance&, ByteReader&) {
    NOT_BUILT();
}

void onGroundItemDroppedByOther(ClientInstance&, ByteReader&) {
    NOT_BUILT();
}

void onPickList(ClientInstance&, ByteReader&) {
    NOT_BUILT();
}

void onSummonEvent(ClientInstance&, ByteReader&) {
    NOT_BUILT();
}

void onTileTypes(ClientInstance&, ByteReader&) {
    NOT_BUILT();
}

void onSummonStart(ClientInstance&, ByteReader&) {
    NOT_BUILT();
}

void onSummonEnd(ClientInstance&, ByteReader&) {
    NOT_BUILT();
}

void onMagicTree(ClientInstance&, ByteReader&) {
    NOT_BUILT();
}

void onTreeState(ClientInstance&, ByteReader&) {
    NOT_BUILT();
}

void onTreeMenu(ClientInstance&, ByteReader&) {
    NOT_BUILT();
}

void onTreeHarvest(ClientInstance&, ByteReader&) {
    NOT_BUILT();
}

void onBgItemImage(ClientInstance&, ByteReader&) {
    NOT_BUILT();
}

void onBgItemTemplates(ClientInstance&, ByteReader&) {
    NOT_BUILT();
}
