/*
 * Declares the handlers that bring one client's item lists and item panels up to date from a
 * message. Each gets a reader standing at the part it has to read.
 */
#pragma once

class ByteReader;
class ClientInstance;

// Messages about items.

// bag, chest, worn items
void onUseItemQuestion(ClientInstance& client, ByteReader& in);
void onMyEquipment(ClientInstance& client, ByteReader& in);
void onMyBag(ClientInstance& client, ByteReader& in);
void onMyChest(ClientInstance& client, ByteReader& in);

// shops, trade, combining
void onShop(ClientInstance& client, ByteReader& in);
void onTrade(ClientInstance& client, ByteReader& in);
void onCombine(ClientInstance& client, ByteReader& in);

// These read on behind the sub-command byte that onTrade has already taken.
void onTradeInvite(ClientInstance& client, ByteReader& in);
void onTradeOpen(ClientInstance& client, ByteReader& in);
void onTradeItemWithdrawn(ClientInstance& client, ByteReader& in);
void onTradePartnerOffer(ClientInstance& client, ByteReader& in);
void onTradeEnd(ClientInstance& client, ByteReader& in);
