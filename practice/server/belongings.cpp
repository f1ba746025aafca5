/*
 * Keeps what players wear, carry and store, works out their strength from it and tells clients
 * about it. Things lie in rows of slots, and the id BagSlot::empty marks a free one. Changing and
 * telling are separate steps: pay, putInto and takeFrom just alter the data, and the caller then
 * sends the bag, the chest or the money, while useOne does both. A change of worn things goes out
 * through sendWorn, which sends the stats as well, because strengthOf adds up the worn traits anew
 * on each call instead of keeping a total.
 */
#include "practice/server/belongings.h"

#include <algorithm>
#include <array>

#include "practice/server/living_world.h"
#include "practice/server/place_messages.h"
#include "practice/server/requests.h"
#include "practice/server/session.h"
#include "practice/world/tables.h"
#include "requests/command_codes.h"

namespace practice {

namespace {

constexpr int clothingRows = 5, clothesOfRace = 5;  // shirt to charm, and the tiers of each

// Ids run by row, then race, then tier, so a race has five neighbouring ids in each row. Race 1,
// row 0, tier 1 gives 100 + (0 + 1) * 5 + 1 = 106. The item table must be numbered the same way.
int clothing(int race, int row, int tier) {
    constexpr int first = 100;
    return first + (row * raceCount + race) * clothesOfRace + tier;
}

/// In the client's table of options.
namespace option {
constexpr int attack = 0, hp = 6, mp = 7, crit = 14, quality = 41, armor = 47, attackPercent = 50,
              stars = 102, mostStars = 107, daysLeft = 93, noTrade = 30;
}

}  // namespace

std::span<BagSlot> slotsAt(Player& player, int where) {
    switch (where) {
        case Where::worn: return player.worn;
        case Where::bag: return player.bag;
        case Where::chest: return player.chest;
        default: return {};
    }
}

BagSlot* slotAt(std::span<BagSlot> slots, int index) {
    if (index < 0 || index >= std::ssize(slots)) return nullptr;
    BagSlot& slot = slots[static_cast<std::size_t>(index)];
    return slot.itemId == BagSlot::empty ? nullptr : &slot;
}

std::vector<Trait> traitsOf(const Item& kind) {
    // The first five item types serve as indexes here, so the order of both must agree. The value
    // grows with the level: type 2 gives 2 + 0 + 2 = 4 at level 1 and 2 + 4 * 1 * 2 + 2 = 12 at
    // level 2.
    constexpr std::array gains = {option::armor, option::hp, option::attack, option::mp, option::crit};
    const auto type = static_cast<std::size_t>(kind.type);
    if (type < gains.size())
        return {{gains[type], 2 + 4 * (kind.level - 1) * kind.level + static_cast<int>(type)}};
    switch (kind.type) {
        case ItemType::hat: return {{option::crit, 3}};
        case ItemType::backpack: return {{option::hp, 30}};
        case ItemType::mount: return {{option::attackPercent, 5}};
        default: return {};
    }
}

std::string nameOf(const Item& kind, int count) {
    return count > 1 ? kind.name + " x" + std::to_string(count) : kind.name;
}

void giveFirstThings(Player& player) {
    const std::vector<ItemRange> kinds = items();
    const auto one = [&](int itemId, std::vector<Trait> more = {}) {
        // The result of findItem is used unchecked, so an id passed to one() has to be in the item
        // table.
        BagSlot thing{itemId, 1, traitsOf(*findItem(kinds, itemId))};
        thing.traits.insert(thing.traits.end(), more.begin(), more.end());
        return thing;
    };
    // The lowest tier is worn and the next one lies in the bag, in the same order of rows. Quality
    // starts over after four rows, so rows 0 to 4 get 1, 2, 3, 4 and 1, with 0 to 4 stars.
    for (int row = 0; row < clothingRows; ++row) {
        const auto place = static_cast<std::size_t>(row);
        player.worn[place] = one(clothing(player.race, row, 0));
        player.bag[place] =
            one(clothing(player.race, row, 1),
                {{option::quality, 1 + row % 4}, {option::stars, row}, {option::mostStars, 7}});
    }
    constexpr int hat = 10, firstBook = 20, backpack = 51, mount = 80;
    const BagSlot things[] = {
        {0, 20},  // beans
        one(hat, {{option::noTrade, 0}}),
        {firstBook + player.race, 1},
        {30, 12},  // stones
        one(backpack, {{option::daysLeft, 7}}),
        {60, 5},   // something to drink
        {194, 1},  // a capsule that lasts
        {457, 3},  // ingots
        one(mount),
    };
    // The nine things go behind the five clothes, into slots 5 to 13. The copy knows no end of its
    // target, so the bag needs at least 14 slots and the chest 8 for what is stored below.
    std::ranges::copy(things, player.bag.begin() + clothingRows);
    const BagSlot stored[] = {{12, 1}, {62, 8},  {63, 4},         {66, 1},
                              {70, 1}, {193, 3}, {luckyCoin, 40}, {twinEarrings, 1}};
    std::ranges::copy(stored, player.chest.begin());
    constexpr int sparringPartner = firstPasserby + 2;
    player.friends = {firstPasserby};
    player.enemies = {sparringPartner};
    player.discipleWorn[0] = one(clothing(player.race, 0, 2));
    constexpr std::size_t firstSkills = 2;
    // Takes the first two skills of the race in the order of the table. The size of the map is the
    // counter, so it has to be empty before.
    for (const SkillKind& kind : skillKinds())
        if (kind.race == player.race && player.skills.size() < firstSkills) player.skills[kind.id] = 1;
}

bool putInto(std::span<BagSlot> slots, const BagSlot& thing, bool isStackable) {
    auto slot = isStackable ? std::ranges::find(slots, thing.itemId, &BagSlot::itemId) : slots.end();
    if (slot == slots.end()) slot = std::ranges::find(slots, BagSlot::empty, &BagSlot::itemId);
    if (slot == slots.end()) return false;
    // Added up before the assignment, which overwrites the old count: 3 put on a pile of 12 make
    // 15. The pile takes over the traits of what is added, and a free slot must have a count of 0.
    const int count = slot->count + thing.count;
    *slot = thing;
    slot->count = count;
    return true;
}

// Taking as much as there is, or more, resets the whole slot, traits included. A shortfall isn't
// reported, so callers that care must compare first.
void takeFrom(BagSlot& slot, int count) {
    slot.count -= count;
    if (slot.count <= 0) slot = {};
}

bool pay(Player& player, std::int64_t gold, int gems) {
    // Both are compared before either is taken, so a player who is short of gems keeps the gold,
    // too.
    if (player.gold < gold || player.gems < gems) return false;
    player.gold -= gold;
    player.gems -= gems;
    return true;
}

int wornPlace(const Item& kind) {
    constexpr int backpackPlace = 6, mountPlace = 7;
    // Up to the hat, the number of the type is the place itself, so reordering ItemType would move
    // things to other places on the body.
    if (kind.type <= ItemType::hat) return static_cast<int>(kind.type);
    return kind.type == ItemType::backpack ? backpackPlace : kind.type == ItemType::mount ? mountPlace : -1;
}

Strength strengthOf(const Player& player) {
    Strength strength{200, 100, 15, 0, 0};
    // Values, options and Player::raised share one order: hp, mp, damage, armor, crit. Three
    // raises of hp and a worn backpack of 30 make 200 + 3 * 20 + 30 = 290.
    const std::array values = {&strength.hp, &strength.mp, &strength.damage, &strength.armor, &strength.crit};
    constexpr std::array options = {option::hp, option::mp, option::attack, option::armor, option::crit};
    for (std::size_t i = 0; i < values.size(); ++i) {
        *values[i] += player.raised[i] * pointsPerRaise[i];
        for (const BagSlot& slot : player.worn)
            for (const Trait& trait : slot.traits)
                if (trait.option == options[i]) *values[i] += trait.value;
    }
    return strength;
}

std::vector<int> improveSkills(Player& player) {
    std::vector<int> risen;
    for (const SkillKind& kind : skillKinds()) {
        const auto known = player.skills.find(kind.id);
        if (known == player.skills.end()) continue;
        const int before = known->second;
        // One pass climbs several levels if they are listed in rising order: with potential for
        // levels 2 and 3, a skill at 1 ends at 3, and just that last level is reported. Potential
        // is compared, not spent.
        for (const SkillLevel& next : kind.levels)
            if (next.level == known->second + 1 && next.powerRequired <= player.potential) ++known->second;
        if (known->second != before) risen.push_back(skillId(kind.id, known->second));
    }
    return risen;
}

void improveSkills(Session& session) {
    constexpr int skillUpdate = 62;
    for (const int risen : improveSkills(*session.visitor->player)) {
        ByteWriter out;
        out.writeByte(skillUpdate);
        out.writeShort(risen);
        session.send(Cmd::ownCharacter, out);
    }
}

void writeTraits(ByteWriter& out, std::span<const Trait> traits) {
    out.writeByte(static_cast<int>(traits.size()));
    for (const Trait& trait : traits) {
        out.writeByte(trait.option);
        out.writeShort(trait.value);
    }
}

void writeSlots(ByteWriter& out, std::span<const BagSlot> slots) {
    out.writeByte(static_cast<int>(slots.size()));
    for (const BagSlot& slot : slots) {
        out.writeShort(slot.itemId);
        // An empty slot is its id alone. Writing a count or traits for it would shift everything
        // that follows for the reader.
        if (slot.itemId == BagSlot::empty) continue;
        out.writeInt(slot.count);
        out.writeUTF("");
        out.writeUTF("");
        writeTraits(out, slot.traits);
    }
}

bool useOne(Session& session, int itemId) {
    std::span<BagSlot> bag = session.visitor->player->bag;
    const auto one = std::ranges::find(bag, itemId, &BagSlot::itemId);
    if (one == bag.end()) return false;
    takeFrom(*one, 1);
    sendBag(session);
    return true;
}

void sendBag(Session& session) {
    ByteWriter out;
    out.writeByte(0);
    writeSlots(out, session.visitor->player->bag);
    session.send(Cmd::myBag, out);
}

void sendChest(Session& session) {
    ByteWriter out;
    out.writeByte(0);
    writeSlots(out, session.visitor->player->chest);
    session.send(Cmd::myChest, out);
}

void sendWorn(Session& session) {
    const Player& player = *session.visitor->player;
    ByteWriter out;
    out.writeByte(0);
    out.writeShort(player.head);
    writeSlots(out, player.worn);
    session.send(Cmd::myEquipment, out);
    showFinery(session);
    sendStats(session, player);
}

void sendStats(Session& session, const Player& player) {
    constexpr int speed = 5, raiseCost = 100;
    const Strength strength = strengthOf(player);
    int hp = strength.hp, mp = strength.mp;
    // Without a visitor, full hp and mp are sent. Otherwise the current ones are cut to the new
    // maximum and stored that way: 230 of 230 becomes 200 once a backpack of 30 is taken off.
    if (session.visitor) {
        session.visitor->hpMax = strength.hp;
        hp = session.visitor->hp = std::min(session.visitor->hp, strength.hp);
        mp = session.visitor->mp = std::min(session.visitor->mp, strength.mp);
    }
    ByteWriter out;
    // Start values with raises but without worn things. The 200, 100 and 15 repeat those in
    // strengthOf and must change together with them.
    for (const int value :
         {200 + player.raised[0] * pointsPerRaise[0], 100 + player.raised[1] * pointsPerRaise[1]})
        out.writeLong(value);
    out.writeInt(15 + player.raised[2]);
    for (const int value : {strength.hp, strength.mp, hp, mp}) out.writeLong(value);
    writeBytes(out, {speed, pointsPerRaise[0], pointsPerRaise[1], pointsPerRaise[2]});
    out.writeInt(strength.damage);
    out.writeInt(strength.armor);
    out.writeByte(strength.crit);
    out.writeLong(player.potential);
    out.writeShort(raiseCost);
    out.writeInt(player.raised[3]);
    out.writeByte(player.raised[4]);
    for (int i = 0; i < 7; ++i) out.writeInt(0);  // damage taken off, thrown back, dodged and so on
    writeBytes(out, {0, 0, 0, 0});
    for (int i = 0; i < 2; ++i) out.writeInt(0);
    session.send(Cmd::myStats, out);
}

void sendMoney(Session& session) {
    const Player& player = *session.visitor->player;
    ByteWriter out;
    out.writeLong(player.gold);
    for (const int money : {player.gems, player.rubies}) out.writeInt(money);
    session.send(Cmd::moneyUpdate, out);
}

void hint(Session& session, const std::string& text) {
    ByteWriter out;
    out.writeUTF(text);
    session.send(Cmd::serverHint, out);
}

}  // namespace practice
