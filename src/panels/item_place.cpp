#include "panels/item_place.h"

#include <algorithm>

#include "host/client_instance.h"
#include "panels/item_row.h"
#include "panels/list_rows.h"
#include "requests/request_sender.h"
#include "world/data/item.h"
#include "world/people/character.h"
#include "world/people/players.h"

namespace {

bool readsTheSame(const Item& a, const Item& b) {
    return templateIdOf(a) == templateIdOf(b) &&
           std::ranges::equal(a.options, b.options, [](const ItemOption& one, const ItemOption& other) {
               return optionId(one) == optionId(other) && one.value == other.value;
           });
}

}  // namespace

int templateIdOf(const Item& item) {
    return item.itemTemplate ? item.itemTemplate->id : -1;
}

const std::vector<ItemPtr>& itemsAt(const ClientInstance& client, int where) {
    static const std::vector<ItemPtr> none;
    const Character& player = *client.players->getMyCharacter();
    switch (where) {
        case itemPlace::worn: return player.equipment;
        case itemPlace::bag: return player.bag;
        case itemPlace::chest: return player.box;
        default: return none;
    }
}

int placeOf(const std::vector<ItemPtr>& items, const ItemPtr& chosen) {
    const auto isSame = [&](const ItemPtr& item) { return item && readsTheSame(*item, *chosen); };
    auto found = std::ranges::find(items, chosen);
    if (found == items.end() && isSame(entryAt(items, chosen->index))) return chosen->index;
    if (found == items.end()) found = std::ranges::find_if(items, isSame);
    return found == items.end() ? noPlace : static_cast<int>(found - items.begin());
}
