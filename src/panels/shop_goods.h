#pragma once

#include <vector>

#include "world/entities.h"

class GamePanel;

/// How the server opened a shop, which decides what prices its items have and what its rows offer.
/// `GamePanel::shop.shopMode` holds it.
namespace shopKind {
inline constexpr int goods = 0;    ///< for gold and gems; also buys from the player
inline constexpr int skills = 1;   ///< taught for potential
inline constexpr int market = 2;   ///< players sell to each other
inline constexpr int tickets = 3;  ///< a third price
inline constexpr int box = 4;      ///< presents to be taken
inline constexpr int event = 8;    ///< as a shop, but bought by its row
}  // namespace shopKind

const std::vector<ItemPtr>& shopGoods(const GamePanel& panel);  ///< of the open tab; its entries may be none
ItemPtr shopItemAt(const GamePanel& panel, int row);
