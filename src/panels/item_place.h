#pragma once

#include <vector>

#include "world/entities.h"

class ClientInstance;

inline constexpr int noPlace = -1;

int templateIdOf(const Item& item);  ///< -1 when its template is not known

/// What the player wears, carries or keeps in his chest, by the `itemPlace` of the requests.
const std::vector<ItemPtr>& itemsAt(const ClientInstance& client, int where);

/// Where the chosen item lies now, or `noPlace`.
int placeOf(const std::vector<ItemPtr>& items, const ItemPtr& chosen);
