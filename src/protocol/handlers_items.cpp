/*
 * Handlers with one shared signature, a client and a reader over a message's bytes. Both
 * parameters are unnamed, so the NOT_BUILT() that makes up each body cannot reach them: no byte is
 * taken from the reader and no client state changes through these arguments.
 */
#include "protocol/handlers_items.h"

#include "base/not_built.h"

void onUseItemQuestion(ClientInstance&, ByteReader&) {
    NOT_BUILT();
}

void onMyEquipment(ClientInstance&, ByteReader&) {
    NOT_BUILT();
}

void onMyBag(ClientInstance&, ByteReader&) {
    NOT_BUILT();
}

void onMyChest(ClientInstance&, ByteReader&) {
    NOT_BUILT();
}

void onShop(ClientInstance&, ByteReader&) {
    NOT_BUILT();
}

void onTrade(ClientInstance&, ByteReader&) {
    NOT_BUILT();
}

void onCombine(ClientInstance&, ByteReader&) {
    NOT_BUILT();
}

void onTradeInvite(ClientInstance&, ByteReader&) {
    NOT_BUILT();
}

void onTradeOpen(ClientInstance&, ByteReader&) {
    NOT_BUILT();
}

void onTradeItemWithdrawn(ClientInstance&, ByteReader&) {
    NOT_BUILT();
}

void onTradePartnerOffer(ClientInstance&, ByteReader&) {
    NOT_BUILT();
}

void onTradeEnd(ClientInstance&, ByteReader&) {
    NOT_BUILT();
}
