/*
 * Runs the market in which players sell things from their bags and the residents offer a fixed
 * stock. Each player's consigned list holds his wares, and what buyers see is gathered from these
 * lists anew for each page. A thing moves from the bag into the list when put up; the buyer gets a
 * copy, while the seller's entry stays, marked as sold, until he collects the price. openMarket
 * sends all five parts at once, then onMarket carries out one action at a time and answers with a
 * page.
 */
#include <algorithm>
#include <array>
#include <string>
#include <utility>
#include <vector>

#include "base/byte_reader.h"
#include "practice/server/belongings.h"
#include "practice/server/living_world.h"
#include "practice/server/place_messages.h"
#include "practice/server/requests.h"
#include "practice/server/server.h"
#include "practice/server/session.h"
#include "requests/command_codes.h"

namespace practice {

namespace {

constexpr std::array titles = {"Quần\náo", "Đồ\nđeo", "Đồ\năn", "Đồ\nkhác", "Kí\ngửi"};
constexpr int ownTab = 4;
constexpr std::size_t pageSize = 10;
// Lies above the residents' ids, which waresFor counts from 1 up to 22. If they met, buying a
// resident's ware would mark a player's as sold.
constexpr int firstPlayersId = 1000;
enum : int { unlisted, selling, sold };

// The first test that fits decides: a type up to charm counts as clothes even if wornPlace has a
// place for it. This relies on the order of the values in ItemType.
int tabOf(const Item& kind) {
    constexpr int clothes = 0, finery = 1, food = 2, others = 3;
    if (kind.type <= ItemType::charm) return clothes;
    if (wornPlace(kind) >= 0) return finery;
    return kind.type == ItemType::tool || kind.type == ItemType::bean ? food : others;
}

// A row's position gives the ware its id, and each itemId must be known to itemRanges, since
// waresFor uses what it finds there at once.
struct WareRow {
    int itemId, count, ingots, gems;
};
/// Those who live here always have some.
constexpr WareRow residentsWares[] = {
    {103, 1, 3, 0}, {108, 1, 3, 0}, {113, 1, 3, 0}, {14, 1, 0, 8},        {52, 1, 0, 6}, {81, 1, 2, 0},
    {62, 5, 1, 0},  {63, 5, 1, 0},  {64, 5, 1, 0},  {65, 5, 1, 0},        {66, 5, 1, 0}, {67, 5, 1, 0},
    {60, 9, 1, 0},  {61, 9, 1, 0},  {2, 9, 1, 0},   {3, 9, 1, 0},         {4, 9, 1, 0},  {68, 9, 1, 0},
    {33, 5, 2, 0},  {34, 5, 0, 4},  {193, 3, 1, 0}, {luckyCoin, 20, 1, 0}};

const Item* kindOfThing(const Session& session, const BagSlot& thing) {
    return findItem(session.server.world->itemRanges, thing.itemId);
}

/// What others sell in a part of the market, what was moved up first.
std::vector<Consignment> waresFor(const Session& session, int tab) {
    std::vector<Consignment> wares;
    const auto add = [&](const Consignment& one) {
        const Item* kind = kindOfThing(session, one.thing);
        if (!one.isSold && kind && tabOf(*kind) == tab) wares.push_back(one);
    };
    // The player's own wares are left out: they are shown under ownTab, and buyWare, which
    // searches these lists, can't sell them to him.
    for (const Player* player : session.server.accounts.allPlayers())
        if (player != session.visitor->player) std::ranges::for_each(player->consigned, add);
    for (int id = 1; const WareRow& row : residentsWares) {
        const Item* kind = findItem(session.server.world->itemRanges, row.itemId);
        add({id++, {row.itemId, row.count, traitsOf(*kind)}, row.ingots, row.gems});
    }
    std::stable_partition(wares.begin(), wares.end(), [](const Consignment& one) { return one.isOnTop; });
    return wares;
}

/// What the player has in the market, and in the bag what could go there: its id is its place.
std::vector<std::pair<Consignment, int>> ownWares(const Session& session) {
    constexpr int tied = 30, forGems = 87;
    std::vector<std::pair<Consignment, int>> wares;
    const Player& player = *session.visitor->player;
    for (const Consignment& one : player.consigned) wares.emplace_back(one, one.isSold ? sold : selling);
    for (int place = 0; const BagSlot& slot : player.bag) {
        const Item* kind = kindOfThing(session, slot);
        // The place counts on before anything is skipped, so the id stays the index in the bag
        // that putUp needs: with an ingot at 0 and a shirt at 1, the shirt gets 1.
        Consignment one{place++, slot};
        if (!kind || slot.itemId == ingot || std::ranges::count(slot.traits, tied, &Trait::option)) continue;
        // Added to the copy that is shown; the thing in the bag stays without it, and putUp takes
        // its thing from there.
        if (priceOf(*kind).gems > 0) one.thing.traits.push_back({forGems, 0});
        wares.emplace_back(one, unlisted);
    }
    return wares;
}

enum class Message { shop, page };

// An unlisted thing has no price yet, so both go out as -1. The layout depends on the message: a
// shop has one byte more for each ware than a page.
void writeWare(ByteWriter& out, const Consignment& one, int state, Message message) {
    constexpr int notForSale = -1;
    writeShorts(out, {one.thing.itemId, one.id});
    writeInts(out, {one.ingots > 0 ? one.ingots : notForSale, one.gems > 0 ? one.gems : notForSale});
    out.writeByte(state);
    out.writeInt(one.thing.count);
    out.writeByte(one.isOnTop);
    writeTraits(out, one.thing.traits);
    if (message == Message::shop) out.writeByte(0);  // not new
    out.writeByte(0);                                // not to be tried on
}

/// The page that the player looks at, which may have gone.
void writePage(ByteWriter& out, const Session& session, int tab, Message message) {
    if (tab == ownTab) {
        const auto wares = ownWares(session);
        out.writeByte(1);
        if (message == Message::page) out.writeByte(0);
        out.writeByte(static_cast<int>(wares.size()));
        for (const auto& [one, state] : wares) writeWare(out, one, state, message);
        return;
    }
    const std::vector<Consignment> wares = waresFor(session, tab);
    // Rounded up, and at least 1 for an empty part: 23 wares give (23 + 9) / 10 = 3 pages, the
    // last with the wares 20 to 22.
    const std::size_t pages = std::max<std::size_t>(1, (wares.size() + pageSize - 1) / pageSize);
    // A reference, so the corrected page is remembered. Pages count from 0: if the player looked
    // at page 2 and 20 wares are left, he gets page 1.
    int& page = session.visitor->dealings.marketPages.at(static_cast<std::size_t>(tab));
    page = std::clamp(page, 0, static_cast<int>(pages) - 1);
    const std::size_t first = static_cast<std::size_t>(page) * pageSize;
    const std::size_t end = std::min(wares.size(), first + pageSize);
    out.writeByte(static_cast<int>(pages));
    if (message == Message::page) out.writeByte(page);
    out.writeByte(static_cast<int>(end - first));
    for (std::size_t i = first; i < end; ++i) writeWare(out, wares[i], selling, message);
}

void sendPage(Session& session, int tab) {
    ByteWriter out;
    out.writeByte(tab);
    writePage(out, session, tab, Message::page);
    session.send(Cmd::consign, out);
}

// Sold wares count too until they are collected, so no two entries share an id. With 1001 and 1004
// in the lists, the next is 1005.
int nextId(const Server& server) {
    int highest = firstPlayersId;
    for (const Player* player : server.accounts.allPlayers())
        for (const Consignment& one : player->consigned) highest = std::max(highest, one.id);
    return highest + 1;
}

void putUp(Session& session, int place, bool isForGems, int price, int count) {
    constexpr std::size_t most = 10;
    Player& player = *session.visitor->player;
    BagSlot* slot = slotAt(player.bag, place);
    if (price < 1) return session.tell("Giá phải từ 1 trở lên.");
    if (!slot || count < 1 || count > slot->count) return session.tell("Không kí gửi được món này.");
    if (player.consigned.size() >= most) return session.tell("Mỗi người chỉ kí gửi được 10 món.");
    // Whatever can refuse stands above, so from here the list and the bag change together. The
    // entry copies the whole slot and then gets the count for sale: 3 of 9 leave 6 in the bag.
    Consignment one{nextId(session.server), *slot, isForGems ? 0 : price, isForGems ? price : 0};
    one.thing.count = count;
    player.consigned.push_back(one);
    takeFrom(*slot, count);
    sendBag(session);
}

void takeOffSale(Session& session, std::vector<Consignment>::iterator one) {
    Player& player = *session.visitor->player;
    const Item* kind = kindOfThing(session, one->thing);
    if (one->isSold) return;
    // With a full bag the ware stays on sale; it is erased after it has found room, or it would be
    // lost.
    if (!putInto(player.bag, one->thing, kind && kind->stackable)) return session.tell("Hành trang đã đầy.");
    player.consigned.erase(one);
    sendBag(session);
}

/// Gems come as rubies.
void collect(Session& session, std::vector<Consignment>::iterator one) {
    Player& player = *session.visitor->player;
    if (!one->isSold) return;
    // The step that can fail comes first: with a full bag neither the rubies nor the entry change,
    // and the player can try again.
    if (one->ingots > 0 && !putInto(player.bag, {ingot, one->ingots}, true))
        return session.tell("Hành trang đã đầy.");
    player.rubies += one->gems;
    player.consigned.erase(one);
    sendBag(session);
    sendMoney(session);
}

void moveUp(Session& session, Consignment& one) {
    const Item* kind = kindOfThing(session, one.thing);
    if (one.isSold || !kind) return;
    one.isOnTop = true;
    hint(session, kind->name + " nay đứng đầu chợ: ai mở chợ cũng thấy trước");
}

// Goes through the accounts and not the sessions, since the seller may be away; the hint needs a
// session, the mark doesn't. A resident's id matches no entry, so that stock never runs out.
void noteSale(Server& server, int id, const std::string& buyer, const std::string& thing) {
    for (auto& [name, account] : server.accounts.all) {
        for (Player& player : account.players) {
            const auto one = std::ranges::find(player.consigned, id, &Consignment::id);
            if (one == player.consigned.end()) continue;
            one->isSold = true;
            if (Session* seller = server.world->findSession(player.id))
                hint(*seller, buyer + " đã mua " + thing + " của bạn");
        }
    }
}

void buyWare(Session& session, int id) {
    Player& player = *session.visitor->player;
    for (int tab = 0; tab < ownTab; ++tab) {
        const std::vector<Consignment> wares = waresFor(session, tab);
        const auto one = std::ranges::find(wares, id, &Consignment::id);
        if (one == wares.end()) continue;
        const Item& kind = *kindOfThing(session, one->thing);
        // Payment and ware are tried on a copy: if the ware finds no room after the ingots were
        // taken, the real bag is still as before.
        auto bag = player.bag;
        const auto money = std::ranges::find(bag, ingot, &BagSlot::itemId);
        const bool hasIngots = one->ingots == 0 || (money != bag.end() && money->count >= one->ingots);
        if (!hasIngots || player.gems < one->gems) return session.tell("Không đủ thỏi vàng hoặc ngọc.");
        // For a ware priced in gems, money may be the end of the bag, which must not be touched.
        if (one->ingots > 0) takeFrom(*money, one->ingots);
        if (!putInto(bag, one->thing, kind.stackable)) return session.tell("Hành trang đã đầy.");
        player.bag = bag;
        player.gems -= one->gems;
        const std::string thing = nameOf(kind, one->thing.count);
        noteSale(session.server, id, player.name, thing);
        sendBag(session);
        sendMoney(session);
        hint(session, "Nhận được " + thing);
        return sendPage(session, tab);
    }
    session.tell("Món này đã có người mua.");
}

}  // namespace

void openMarket(Session& session) {
    constexpr int marketShop = 2;
    session.visitor->dealings.marketPages = {};
    ByteWriter out;
    writeBytes(out, {marketShop, static_cast<int>(titles.size())});
    for (int tab = 0; tab < std::ssize(titles); ++tab) {
        out.writeUTF(titles[static_cast<std::size_t>(tab)]);
        writePage(out, session, tab, Message::shop);
    }
    session.send(Cmd::shop, out);
}

void onMarket(Session& session, ByteReader& in) {
    enum { putsUp, cancels, fetches, buys, turnsPage, movesUp };
    const int action = in.readByte();
    if (action == turnsPage) {
        const int tab = in.readUnsignedByte();
        if (tab >= ownTab) return sendPage(session, ownTab);
        session.visitor->dealings.marketPages[static_cast<std::size_t>(tab)] = in.readUnsignedByte();
        return sendPage(session, tab);
    }
    // For putsUp this is a place in the bag, for the other actions a ware's id.
    const int id = in.readShort();
    std::vector<Consignment>& own = session.visitor->player->consigned;
    const auto one = std::ranges::find(own, id, &Consignment::id);
    if (action == putsUp) {
        const bool isForGems = in.readByte() == 1;
        // Read ahead of the call, because C++ doesn't fix the order in which arguments are
        // evaluated and the count follows the price in the message.
        const int price = in.readInt();
        putUp(session, id, isForGems, price, in.readInt());
    } else if (action == buys) {
        buyWare(session, id);
    } else if (one != own.end()) {
        // The first two may erase the entry that the iterator points at; action matches one test
        // at most, so it isn't used afterwards.
        if (action == cancels) takeOffSale(session, one);
        if (action == fetches) collect(session, one);
        if (action == movesUp) moveUp(session, *one);
    }
    sendPage(session, ownTab);
}

}  // namespace practice
