#pragma once

#include <span>
#include <string>

#include "practice/server/accounts.h"

class ByteWriter;

/// What players have: where it lies, what it makes of them, and how their clients are told.
namespace practice {

class Session;
struct Item;

/// The places of a player's things, as requests number them; an unknown one has no slots.
namespace Where {
constexpr int worn = 0, bag = 1, chest = 2;
}
std::span<BagSlot> slotsAt(Player& player, int where);
BagSlot* slotAt(std::span<BagSlot> slots, int index);  ///< none for an empty one, too

void giveFirstThings(Player& player);
std::vector<Trait> traitsOf(const Item& kind);    ///< of a new one
std::string nameOf(const Item& kind, int count);  ///< "Quả sim x5"
/// On a pile of its kind, or into a free slot; false when there is none.
bool putInto(std::span<BagSlot> slots, const BagSlot& thing, bool isStackable);
void takeFrom(BagSlot& slot, int count);
bool useOne(Session& session, int itemId);  ///< out of the bag, which is shown; false when there is none
bool pay(Player& player, std::int64_t gold, int gems);  ///< false when the player can't

/// The place on the body for a kind of thing; below 0 for what isn't worn.
int wornPlace(const Item& kind);
struct Strength {
    int hp = 0, mp = 0, damage = 0, armor = 0, crit = 0;
};
Strength strengthOf(const Player& player);
constexpr int pointsPerRaise[] = {20, 20, 1, 1, 1};  ///< in the order of Player::raised

/// A skill rises by itself as soon as the player has the potential for it. Returns the new levels' ids.
std::vector<int> improveSkills(Player& player);
void improveSkills(Session& session);

void writeTraits(ByteWriter& out, std::span<const Trait> traits);
void writeSlots(ByteWriter& out, std::span<const BagSlot> slots);
void sendBag(Session& session);
void sendChest(Session& session);
void sendWorn(Session& session);  ///< and the strength that comes with it
void sendStats(Session& session, const Player& player);
void sendMoney(Session& session);
void hint(Session& session, const std::string& text);  ///< beside the player, without a dialog

}  // namespace practice
