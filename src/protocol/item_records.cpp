/*
 * Item readers whose bodies are NOT_BUILT() alone. All but readEquipment return a value.
 */
#include "protocol/item_records.h"

#include "base/not_built.h"

// Control must not run past NOT_BUILT() here: reaching the end of a function that returns a value
// is undefined behaviour.
int readItemOptions(ByteReader&, Item&) {
    NOT_BUILT();
}

ItemPtr readInventoryItem(ClientInstance&, ByteReader&) {
    NOT_BUILT();
}

void readEquipment(ClientInstance&, ByteReader&, Character&) {
    NOT_BUILT();
}

ItemPtr readShopItem(ClientInstance&, ByteReader&, int) {
    NOT_BUILT();
}

ItemPtr readConsignItem(ClientInstance&, ByteReader&) {
    NOT_BUILT();
}

ItemPtr readTradeItem(ClientInstance&, ByteReader&) {
    NOT_BUILT();
}
