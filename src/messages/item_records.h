#pragma once

#include <vector>

#include "world/entities.h"

class ByteReader;
class ClientInstance;
struct ItemOption;

// Items as messages carry them. An empty slot is its template id -1 and gives none; so does a kind of item
// that this client doesn't know.

/// The least that an item takes on the wire: an empty slot.
inline constexpr int emptyItemBytes = 2;

/// Id and parameter of each option; a count below 1 means none.
std::vector<ItemOption> readItemOptions(ClientInstance& client, ByteReader& in, int count);

/// A slot of the bag, the chest or the worn items, and such a list behind its count.
ItemPtr readInventoryItem(ClientInstance& client, ByteReader& in);
std::vector<ItemPtr> readInventory(ClientInstance& client, ByteReader& in);

/// A slot of a shop's tab.
ItemPtr readShopItem(ClientInstance& client, ByteReader& in, int shopType);

/// A slot of a page of the consignment shop.
ItemPtr readConsignItem(ClientInstance& client, ByteReader& in);

/// An item that a trade partner offers.
ItemPtr readTradeItem(ClientInstance& client, ByteReader& in);

/// An item that lies on the map.
ItemMapPtr readGroundItem(ClientInstance& client, ByteReader& in);

/// Puts new clothes on: head, body and leg follow them.
void wearItems(Character& owner, int headId, std::vector<ItemPtr> items);

/// The player's bag and chest, with what is counted in them.
void fillBag(ClientInstance& client, std::vector<ItemPtr> items);
void fillChest(ClientInstance& client, std::vector<ItemPtr> items);
void countBag(ClientInstance& client);
