/*
 * Looks up the player's item lists by request place and finds an item's present index in such a
 * list.
 */
#include "panels/item_place.h"

#include <algorithm>

#include "host/client_instance.h"
#include "requests/request_sender.h"
#include "world/data/item.h"
#include "world/people/character.h"
#include "world/people/players.h"

int templateIdOf(const Item& item) {
    return item.itemTemplate ? item.itemTemplate->id : -1;
}

const std::vector<ItemPtr>& itemsAt(const ClientInstance& client, int where) {
    // Static, since a reference is returned: an unknown place yields this lasting empty list.
    static const std::vector<ItemPtr> none;
    const Character& player = *client.players->getMyCharacter();
    switch (where) {
        case itemPlace::worn: return player.equipment;
        case itemPlace::bag: return player.bag;
        case itemPlace::chest: return player.box;
        default: return none;
    }
}

// Compares pointers, not contents, so an equal copy of the item is not found.
int placeOf(const std::vector<ItemPtr>& items, const ItemPtr& chosen) {
    const auto found = std::ranges::find(items, chosen);
    return found == items.end() ? noPlace : static_cast<int>(found - items.begin());
}
