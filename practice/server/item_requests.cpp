/*
 * Handles what a player does with things: moving, wearing, using, buying, selling, combining, and
 * raising what he is trained in. A place and an index lead through slotsAt and slotAt to a pointer
 * into the player's own lists; the kind comes from the world's table, and without a kind nothing
 * happens. Changes are made through that pointer, then the places touched are sent anew. The
 * dealings hold what spans several messages: npc decides shop and counter, wanted the thing whose
 * number was asked for. Checks come before payment, since nothing is given back.
 */
#include <algorithm>
#include <string>
#include <vector>

#include "base/byte_reader.h"
#include "base/text_util.h"
#include "practice/server/belongings.h"
#include "practice/server/living_world.h"
#include "practice/server/place_messages.h"
#include "practice/server/requests.h"
#include "practice/server/server.h"
#include "practice/server/session.h"
#include "practice/server/story.h"
#include "practice/world/looks.h"
#include "requests/command_codes.h"
#include "world/data/potential_costs.h"

namespace practice {

namespace {

Player& playerOf(Session& session) {
    return *session.visitor->player;
}

const Item* kindOf(Session& session, int itemId) {
    return findItem(session.server.world->itemRanges, itemId);
}

void sendPlace(Session& session, int where) {
    if (where == Where::worn) sendWorn(session);
    if (where == Where::bag) sendBag(session);
    if (where == Where::chest) sendChest(session);
}

/// From one place into another; the client sees both anew.
void carry(Session& session, int from, int index, int to) {
    BagSlot* slot = slotAt(slotsAt(playerOf(session), from), index);
    const Item* kind = slot ? kindOf(session, slot->itemId) : nullptr;
    if (!kind) return;
    // The slot is emptied only once the other place has taken the thing; when that is full, it
    // stays where it was.
    if (!putInto(slotsAt(playerOf(session), to), *slot, kind->stackable))
        return session.tell(to == Where::chest ? "Rương đồ đã đầy." : "Hành trang đã đầy.");
    *slot = {};
    sendPlace(session, from);
    sendPlace(session, to);
}

/// Otherwise the player is told for whom it is.
bool isForOwnPeople(Session& session, const Item& kind) {
    if (kind.race == anyRace || kind.race == playerOf(session).race) return true;
    session.tell(kind.name + " dành cho " + raceName(kind.race) + ".");
    return false;
}

/// What lay in its place comes back into the hand.
bool putOn(Session& session, std::span<BagSlot> body, BagSlot& thing) {
    const Item* kind = kindOf(session, thing.itemId);
    // -1 stands for what can't be worn. The upper bound keeps the swap below inside this body's
    // list.
    const int place = kind ? wornPlace(*kind) : -1;
    if (place < 0 || place >= std::ssize(body)) return session.tell("Không dùng được món này."), false;
    if (!isForOwnPeople(session, *kind)) return false;
    // Race and power are the player's own, even when a disciple is to wear the thing.
    if (playerOf(session).power < kind->powerRequired) {
        session.tell("Cần " + formatThousands(kind->powerRequired) + " sức mạnh.");
        return false;
    }
    // thing is the slot in the bag itself, so no free slot is needed; with nothing worn there, the
    // slot ends up empty.
    std::swap(body[static_cast<std::size_t>(place)], thing);
    return true;
}

void wear(Session& session, int index) {
    BagSlot* slot = slotAt(playerOf(session).bag, index);
    if (!slot || !putOn(session, playerOf(session).worn, *slot)) return;
    sendBag(session);
    sendWorn(session);
    noteDeed(session, Deed::dressing, 0);
}

/// A disciple puts it on, and its record is sent anew.
void giveTo(Session& session, std::span<BagSlot> disciple, int index, void (*show)(Session&)) {
    BagSlot* slot = slotAt(playerOf(session).bag, index);
    if (!slot || !putOn(session, disciple, *slot)) return;
    sendBag(session);
    show(session);
}

void takeFrom(Session& session, std::span<BagSlot> disciple, int index, void (*show)(Session&)) {
    BagSlot* slot = slotAt(disciple, index);
    // With a full bag the disciple keeps the thing, and nothing is sent.
    if (!slot || !putInto(playerOf(session).bag, *slot, false)) return;
    *slot = {};
    sendBag(session);
    show(session);
}

/// Its picture stands on the screen as long as it works.
void enjoy(Session& session, int itemId) {
    // The world counts beats and the client seconds, so the same minute is given in both. The
    // whole-number division makes it exact only when beatMs divides 1000.
    constexpr int seconds = 60, beatsASecond = 1000 / LivingWorld::beatMs;
    refresh(session);
    session.visitor->refreshedUntil = session.server.world->beats + seconds * beatsASecond;
    ByteWriter out;
    writeShorts(out, {pictures::itemIcons + itemId, seconds});
    session.send(Cmd::timedIcon, out);
}

enum class Lesson { usual, ultimate };

/// The next skill of the player's people; the ultimate one stands in no book.
bool study(Session& session, Lesson lesson) {
    constexpr int usedByNobody = 0, ultimate = 4;
    Player& player = playerOf(session);
    const std::vector<SkillKind>& kinds = skillKinds();
    // The order of the table is the order of learning. Comparing the two tests keeps the ultimate
    // skill out of usual lessons, and all others out of ultimate ones.
    const auto isNext = [&](const SkillKind& kind) {
        return kind.race == player.race && kind.kind != usedByNobody && !player.skills.contains(kind.id) &&
               (kind.kind == ultimate) == (lesson == Lesson::ultimate);
    };
    const auto next = std::ranges::find_if(kinds, isNext);
    // False lets the caller keep the book or the potential unspent.
    if (next == kinds.end()) return session.tell("Không còn gì để học."), false;
    player.skills[next->id] = 1;
    ByteWriter out;
    out.writeByte(23);
    out.writeShort(skillId(next->id, 1));
    session.send(Cmd::ownCharacter, out);
    hint(session, "Mở trang Kỹ Năng để gán kỹ năng mới vào ô phím tắt.");
    return true;
}

/// As the disciple's panel does it; once more parts them.
void fuse(Session& session) {
    constexpr int asOne = 4;
    if (playerOf(session).progress.task < firstFreeTask) return session.tell("Bạn chưa có đệ tử.");
    session.server.world->fuse(session, asOne);
}

bool useUp(Session& session, const BagSlot& thing, const Item& kind) {
    // True tells onUseItem to take one piece away. Things with an effect of their own are
    // recognised by id first, because the switch knows only types.
    constexpr int ingotWorth = 500'000'000, lastingCapsule = 194;
    if (thing.itemId == ingot) {
        playerOf(session).gold += ingotWorth;
        sendMoney(session);
        return true;
    }
    // What a journey or a wish costs is taken when it comes to that.
    if (thing.itemId == capsule || thing.itemId == lastingCapsule)
        return openCapsule(session, thing.itemId), false;
    if (thing.itemId == whaleBell) return summon(session), false;
    if (thing.itemId == twinEarrings) return fuse(session), false;
    switch (kind.type) {
        case ItemType::bean: return refresh(session), true;
        case ItemType::tool: return enjoy(session, thing.itemId), true;
        case ItemType::book: return study(session, Lesson::usual);
        default: return session.tell("Chưa dùng được " + kind.name + " ở đây."), false;
    }
}

void askToThrowAway(Session& session, int where, int index, const std::string& name) {
    ByteWriter out;
    writeBytes(out, {1, where, index});
    out.writeUTF("Bạn có chắc muốn bỏ " + name + "?");
    session.send(Cmd::useItemQuestion, out);
}

const Shop* findOffer(const Shop& shop, int itemId) {
    for (const ShopTab& tab : shop.tabs)
        if (std::ranges::count(tab.items, itemId)) return &shop;
    return nullptr;
}

/// Takes what the things cost; false with a word to the player when he has too little.
bool takePrice(Session& session, const Shop& shop, const Item& kind, int count) {
    constexpr int coinShop = 3;
    Player& player = playerOf(session);
    const Price price = priceOf(kind);
    if (shop.type == coinShop) {
        // One coin a piece, all from the first pile in the bag. buy sends the bag afterwards, so
        // it isn't sent here.
        const auto coins = std::ranges::find(player.bag, luckyCoin, &BagSlot::itemId);
        if (coins == player.bag.end() || coins->count < count)
            return session.tell("Không đủ xu may mắn. Hãy mua ở chợ kí gửi."), false;
        takeFrom(*coins, count);
        return true;
    }
    if (!pay(player, std::int64_t{price.gold} * count, price.gems * count))
        return session.tell("Không đủ vàng hoặc ngọc."), false;
    sendMoney(session);
    return true;
}

/// Masters teach at once; books are for those who want to read on the way.
void learn(Session& session, Lesson lesson) {
    Player& player = playerOf(session);
    if (player.potential < lessonPrice)
        return session.tell("Cần " + formatThousands(lessonPrice) + " tiềm năng.");
    // Paid only after the skill has been learnt; with none left, the potential stays.
    if (!study(session, lesson)) return;
    player.potential -= lessonPrice;
    sendStats(session, player);
}

void buy(Session& session, int itemId, int count) {
    constexpr int learningShop = 1;
    const Shop shop = shopOf(session.visitor->dealings.npc, playerOf(session).race);
    const Item* kind = kindOf(session, itemId);
    // Both numbers come from the client, so the thing must be on offer with this npc, and more
    // than one needs a kind that piles up.
    if (!kind || !findOffer(shop, itemId) || count < 1 || (count > 1 && !kind->stackable)) return;
    // The thing chosen here makes no difference: study gives the next skill in turn.
    if (shop.type == learningShop) return learn(session, Lesson::usual);
    Player& player = playerOf(session);
    if (!isForOwnPeople(session, *kind)) return;
    // A pile of the same kind has room, too. This is asked before takePrice, which is the last
    // test because it takes the money when it succeeds.
    const auto isFree = [&](const BagSlot& slot) {
        return slot.itemId == BagSlot::empty || (kind->stackable && slot.itemId == itemId);
    };
    if (std::ranges::none_of(player.bag, isFree)) return session.tell("Hành trang đã đầy.");
    if (!takePrice(session, shop, *kind, count)) return;
    putInto(player.bag, {itemId, count, traitsOf(*kind)}, kind->stackable);
    sendBag(session);
    hint(session, "Nhận được " + nameOf(*kind, count));
}

void askHowMany(Session& session, int itemId) {
    constexpr int numbersOnly = 0, hasLimit = 1;
    const Item* kind = kindOf(session, itemId);
    if (!kind) return;
    // The reply holds only a typed number; onInput finds the thing here.
    session.visitor->dealings.wanted = itemId;
    ByteWriter out;
    out.writeUTF("Mua " + kind->name);
    out.writeByte(1);
    out.writeUTF("Số lượng");
    writeBytes(out, {numbersOnly, hasLimit});
    const int most = kind->stackable ? 99 : 1;
    for (const int limit : {1, most}) out.writeInt(limit);
    out.writeUTF("Mỗi lần mua được " + std::to_string(most) + " món thôi.");
    session.send(Cmd::clientInput, out);
}

/// The chosen things: one that is worn, and stones that make it better.
struct Mixture {
    // Both point into the bag, so they hold only as long as its slots stay where they are.
    BagSlot* clothing = nullptr;
    BagSlot* stones = nullptr;
    bool isClean = true;  ///< nothing else is among them
};

Mixture readMixture(Session& session, ByteReader& in) {
    Mixture mixture;
    for (int left = in.readUnsignedByte(); left > 0; --left) {
        BagSlot* slot = slotAt(playerOf(session).bag, in.readByte());
        const Item* kind = slot ? kindOf(session, slot->itemId) : nullptr;
        // A second pile of stones replaces the first without harm; a second piece of clothing, an
        // unknown thing or anything else makes the mixture unclean.
        if (kind && kind->type == ItemType::stone)
            mixture.stones = slot;
        else if (kind && wornPlace(*kind) >= 0 && !mixture.clothing)
            mixture.clothing = slot;
        else
            mixture.isClean = false;
    }
    return mixture;
}

/// Every third attempt fails; stones are gone in any case.
bool improve(Mixture& mixture) {
    constexpr int level = 72, highest = 12, failsEvery = 3;
    std::vector<Trait>& traits = mixture.clothing->traits;
    // A thing that was never improved has no level trait yet; it is added on the first success.
    auto reached = std::ranges::find(traits, level, &Trait::option);
    const bool isHighest = reached != traits.end() && reached->value == highest;
    // Judged by the pile before a stone is taken: 7 or 5 stones succeed, 6 fail. At level 12 it
    // fails whatever the count.
    const bool isGood = mixture.stones->count % failsEvery != 0 && !isHighest;
    takeFrom(*mixture.stones, 1);
    if (!isGood) return false;
    // insert may move the list, so the iterator it returns has to be used from here.
    if (reached == traits.end()) reached = traits.insert(reached, {level, 0});
    ++reached->value;
    // A quarter more, at least 1: 20 becomes 25 and 3 becomes 4. The level itself is left out.
    for (Trait& trait : traits)
        if (trait.option != level) trait.value += std::max(1, trait.value / 4);
    return true;
}

/// The list holds the things as they are now; stones may have run out.
void chooseAgain(Session& session, const Mixture& mixture) {
    // The places are distances from the start of the bag, which works because readMixture takes
    // slots from there alone.
    const BagSlot* bag = playerOf(session).bag.data();
    std::vector<int> places;
    for (const BagSlot* slot : {mixture.clothing, mixture.stones})
        if (slot->itemId != BagSlot::empty) places.push_back(static_cast<int>(slot - bag));
    chooseForCombining(session, places);
}

/// What the client's panel says that the next step costs.
std::int64_t raiseCost(std::size_t stat, int raised) {
    // In the order of player.raised. The cost is for one step up from raised: with 10, damage
    // costs 100 * 25 = 2500. Armor is multiplied as 64 bits, as 100,000 * 30,005 is too much for
    // an int.
    enum { hp, mp, damage, armor };
    switch (stat) {
        case hp: return 1200 + raised * pointsPerRaise[hp];
        case mp: return 1100 + raised * pointsPerRaise[mp];
        case damage: return 100 * (15 + raised);
        case armor: return 100'000 * std::int64_t{5 + raised};
        default:
            // Past the end of the table the last cost stays.
            return critCostTable[std::min<std::size_t>(static_cast<std::size_t>(raised),
                                                       critCostTable.size() - 1)];
    }
}

}  // namespace

void chooseForCombining(Session& session, const std::vector<int>& places) {
    constexpr int chosen = 1;
    ByteWriter out;
    writeBytes(out, {chosen, static_cast<int>(places.size())});
    for (const int place : places) out.writeByte(place);
    writeShorts(out, {session.visitor->dealings.npc, session.visitor->x, session.visitor->y});
    session.send(Cmd::combine, out);
}

void refresh(Session& session) {
    constexpr int ownHp = 5, ownMp = 6;
    Visitor& who = *session.visitor;
    const Strength strength = strengthOf(*who.player);
    who.hp = strength.hp;
    who.mp = strength.mp;
    for (const auto& [sub, value] : {std::pair{ownHp, who.hp}, {ownMp, who.mp}}) {
        ByteWriter out;
        out.writeByte(sub);
        out.writeLong(value);
        session.send(Cmd::ownCharacter, out);
    }
    session.server.world->showHp(*who.place, who);
}

void onUseItem(Session& session, ByteReader& in) {
    // refresh fills hp without the messages of a revival, so a bean must not reach somebody who
    // has fallen.
    if (session.visitor->hp <= 0) return hint(session, "Hãy hồi sinh trước đã.");
    enum { use, throwAway, throwAwayForGood, useForGood };
    constexpr int byTemplate = -1;
    const int action = in.readByte();
    const int where = in.readByte();
    int index = in.readByte();
    const std::span<BagSlot> slots = slotsAt(playerOf(session), where);
    // -1 means that the thing's id follows; the first slot holding it is taken.
    if (index == byTemplate)
        index = static_cast<int>(std::ranges::find(slots, in.readShort(), &BagSlot::itemId) - slots.begin());
    BagSlot* slot = slotAt(slots, index);
    const Item* kind = slot ? kindOf(session, slot->itemId) : nullptr;
    if (!kind) return;
    if (action == throwAway) return askToThrowAway(session, where, index, nameOf(*kind, slot->count));
    // The data pointer tells whether this is the bag: from there the world takes over, from
    // elsewhere the thing is simply gone.
    if (action == throwAwayForGood && slots.data() == playerOf(session).bag.data())
        return session.server.world->throwAway(session, index);
    if (action == throwAwayForGood)
        *slot = {};
    else if (useUp(session, *slot, *kind))
        takeFrom(*slot, 1);
    sendPlace(session, where);
}

void learnUltimate(Session& session) {
    learn(session, Lesson::ultimate);
}

void onMoveItem(Session& session, ByteReader& in) {
    enum {
        fromChest = 0,
        intoChest = 1,
        wornIntoChest = 3,
        putItOn = 4,
        takeItOff = 5,
        toDisciple = 6,
        fromDisciple = 7,
        toSecond = 8,
        fromSecond = 9
    };
    const int action = in.readByte();
    const int index = in.readByte();
    Player& player = playerOf(session);
    switch (action) {
        case fromChest:
            carry(session, Where::chest, index, Where::bag);
            return noteDeed(session, Deed::unpacking, chestNpc);
        case intoChest: return carry(session, Where::bag, index, Where::chest);
        case wornIntoChest: return carry(session, Where::worn, index, Where::chest);
        case putItOn: return wear(session, index);
        case takeItOff: return carry(session, Where::worn, index, Where::bag);
        // The worn list and the function that shows it must belong to the same disciple.
        case toDisciple: return giveTo(session, player.discipleWorn, index, sendDisciple);
        case fromDisciple: return takeFrom(session, player.discipleWorn, index, sendDisciple);
        case toSecond: return giveTo(session, player.secondDiscipleWorn, index, sendSecondDisciple);
        case fromSecond: return takeFrom(session, player.secondDiscipleWorn, index, sendSecondDisciple);
        default: break;
    }
}

void onBuy(Session& session, ByteReader& in) {
    constexpr int howMany = 4;
    const int payment = in.readByte();
    const int itemId = in.readShort();
    // With this npc the same two fields are handed to fetchPrizes, before they can be taken for a
    // purchase.
    if (session.visitor->dealings.npc == towerNpc) return fetchPrizes(session, payment, itemId);
    if (payment == howMany) return askHowMany(session, itemId);
    // A message without a number means one piece.
    buy(session, itemId, in.available() > 1 ? in.readShort() : 1);
}

void onInput(Session& session, ByteReader& in) {
    // Taken out at once, so each question is answered at most once. A text that isn't a number
    // becomes 0, which buy turns down.
    const int wanted = std::exchange(session.visitor->dealings.wanted, -1);
    if (wanted < 0 || in.readByte() < 1) return;
    buy(session, wanted, parseInteger(in.readUTF()).value_or(0));
}

void onSell(Session& session, ByteReader& in) {
    constexpr int ask = 0, buysAt = 4;
    const int step = in.readByte();
    const int where = in.readByte();
    const int index = in.readShort();
    BagSlot* slot = slotAt(slotsAt(playerOf(session), where), index);
    const Item* kind = slot ? kindOf(session, slot->itemId) : nullptr;
    if (!kind) return;
    const Price price = priceOf(*kind);
    // A quarter of the price, a gem counting as 100 gold, at least 1: 1000 gold and 2 gems, three
    // pieces, bring 1200 * 3 / 4 = 900.
    const int worth = std::max(1, (price.gold + price.gems * 100) * slot->count / buysAt);
    // Asking changes nothing. The worth is worked out anew for the sale, so it fits what lies in
    // the slot by then.
    if (step == ask) {
        ByteWriter out;
        out.writeByte(where);
        out.writeShort(index);
        out.writeUTF("Bán " + nameOf(*kind, slot->count) + " lấy " + formatThousands(worth) + " vàng?");
        return session.send(Cmd::sellConfirm, out);
    }
    *slot = {};
    playerOf(session).gold += worth;
    sendMoney(session);
    sendPlace(session, where);
}

void onCombine(Session& session, ByteReader& in) {
    constexpr int start = 1, success = 2, failure = 3;
    if (in.readByte() != start) return;
    // askForStar gets the rest of the message unread, so this must come before readMixture.
    if (session.visitor->dealings.npc == starMaker) return askForStar(session, in);
    Mixture mixture = readMixture(session, in);
    // improve uses both pointers unchecked and relies on this.
    if (!mixture.isClean || !mixture.clothing || !mixture.stones)
        return session.tell("Cần một món trang bị và đá nâng cấp.");
    const bool isGood = improve(mixture);
    ByteWriter out;
    out.writeByte(isGood ? success : failure);
    writeShorts(out, {session.visitor->dealings.npc, session.visitor->x, session.visitor->y});
    session.send(Cmd::combine, out);
    sendBag(session);
    // After sendBag, so that the places refer to the bag the client now has.
    chooseAgain(session, mixture);
}

void onRaise(Session& session, ByteReader& in) {
    constexpr int mostTimes = 100;
    Player& player = playerOf(session);
    const auto stat = static_cast<std::size_t>(in.readUnsignedByte());
    const int times = in.readShort();
    // stat is used as an index below, and the limit on times bounds the loop.
    if (stat >= player.raised.size() || times < 1 || times > mostTimes) return;
    std::int64_t cost = 0;
    // Each step has its own price: three steps of damage from 0 cost 1500 + 1600 + 1700 = 4800. It
    // is all of them or none.
    for (int i = 0; i < times; ++i) cost += raiseCost(stat, player.raised[stat] + i);
    if (player.potential < cost) return hint(session, "Chưa đủ tiềm năng.");
    player.potential -= cost;
    player.raised[stat] += times;
    sendStats(session, player);
    hint(session, "Mạnh hơn một chút!");
}

void onProtectionCode(Session& session, ByteReader&) {
    session.tell("Ở đây không ai lấy đồ của bạn, nên chưa cần mã bảo vệ.");
}

}  // namespace practice
