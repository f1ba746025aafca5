#pragma once

#include "world/entities.h"

class ByteReader;
class ClientInstance;

// Items as messages carry them. An empty slot is its template id -1 and gives none.

/// An item's options: a count, then id and parameter of each. Returns how many there were.
int readItemOptions(ByteReader& in, Item& item);

/// A slot of the bag, the chest or the worn items.
ItemPtr readInventoryItem(ClientInstance& client, ByteReader& in);

/// All worn items of a character, whose body and leg they set.
void readEquipment(ClientInstance& client, ByteReader& in, Character& owner);

/// A slot of a shop's tab; the shop's type decides which prices it has.
ItemPtr readShopItem(ClientInstance& client, ByteReader& in, int shopType);

/// A slot of a page of the consignment shop.
ItemPtr readConsignItem(ClientInstance& client, ByteReader& in);

/// An item that a trade partner offers.
ItemPtr readTradeItem(ClientInstance& client, ByteReader& in);
