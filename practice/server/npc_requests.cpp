/*
 * Answers a player who talks to a townsperson or thing, picks from its menu, tends the bean tree
 * or spins the prize wheel. onTalk stores in the visitor's dealings whom the player speaks with;
 * onNpcChoice works the offers out again and serves the chosen one only for that same npc. The
 * wheel reads the stored npc too, for its price and for the place its prizes go. Harvesting and
 * spinning check everything first, then change the player, and send the new state last.
 */
#include <algorithm>
#include <array>
#include <ctime>
#include <string>
#include <utility>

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

namespace practice {

namespace {

void talk(Session& session, int npc, const std::string& text) {
    ByteWriter out;
    out.writeShort(npc);
    out.writeUTF(text);
    session.send(Cmd::npcTalk, out);
}

// The id picks the line, so the same npc repeats the same greeting: 5 gives 5 % 4 = 1, the second
// one. The mask keeps a negative id from becoming a huge or negative index; -1 turns into 65535
// and gives 3.
void greet(Session& session, int npc) {
    constexpr std::array greetings = {
        "Chào nhé! Hôm nay trời đẹp, đi đâu đấy?", "Cứ thong thả, việc gì rồi cũng xong.",
        "Ra khỏi làng nhớ ngó chừng lũ quái nhé.", "Nếu mệt thì cứ nghỉ một lát nhé."};
    talk(session, npc, greetings.at(static_cast<std::size_t>(npc & 0xFFFF) % greetings.size()));
}

// The shop's type decides the layout as well as the amount. A learning shop gets one long of gold,
// the coin shop an icon and the number 1 whatever priceOf says, and the others two ints, gold
// before gems.
void writePrice(ByteWriter& out, const Shop& shop, const Item& kind) {
    constexpr int learningShop = 1, coinShop = 3;
    const Price price = priceOf(kind);
    if (shop.type == learningShop) return out.writeLong(price.gold);
    if (shop.type == coinShop) {
        out.writeShort(pictures::itemIcons + luckyCoin);
        return out.writeInt(1);
    }
    for (const int amount : {price.gold, price.gems}) out.writeInt(amount);
}

/// Clothes are shown on the player who looks at them.
void writeTryOn(ByteWriter& out, const Item& kind) {
    constexpr int asItIs = -1;
    const bool isShown = kind.part >= 0 && kind.type <= ItemType::trousers;
    out.writeByte(isShown);
    if (!isShown) return;
    // Whatever passed the test above and is no shirt counts as trousers. A shirt with part 40 is
    // written as -1, 40, -1, -1, and trousers with that part as -1, -1, 40, -1.
    const bool isShirt = kind.type == ItemType::shirt;
    writeShorts(out, {asItIs, isShirt ? kind.part : asItIs, isShirt ? asItIs : kind.part, asItIs});
}

void openShop(Session& session, int npc) {
    const Shop shop = shopOf(npc, session.visitor->player->race);
    ByteWriter out;
    writeBytes(out, {shop.type, static_cast<int>(shop.tabs.size())});
    for (const ShopTab& tab : shop.tabs) {
        out.writeUTF(tab.title);
        out.writeByte(static_cast<int>(tab.items.size()));
        for (const int itemId : tab.items) {
            // The result is used without a test, so a shop's tabs may list only ids that the
            // world's item ranges know.
            const Item& kind = *findItem(session.server.world->itemRanges, itemId);
            out.writeShort(itemId);
            writePrice(out, shop, kind);
            writeTraits(out, traitsOf(kind));
            out.writeByte(itemId == tab.items.front());  // is new
            writeTryOn(out, kind);
        }
    }
    session.send(Cmd::shop, out);
}

void openCombining(Session& session, int npc) {
    ByteWriter out;
    out.writeByte(0);
    out.writeUTF("Chọn một món trang bị\nvà đá nâng cấp");
    out.writeUTF("Mỗi lần nâng cấp\ndùng một viên đá.\nCó lúc không thành!");
    writeShorts(out, {npc, session.visitor->x, session.visitor->y});
    session.send(Cmd::combine, out);
}

/// In the tower it costs as much as clients expect that play by themselves.
int wheelPrice(const Session& session) {
    // Follows the npc last stored by onTalk, so the price shown and the price paid agree only
    // while the player addresses nobody else in between.
    return session.visitor->dealings.npc == towerNpc ? 10'000'000 : 50;
}

void showWheel(Session& session) {
    constexpr int capsules = 7, gold = 0;
    ByteWriter out;
    writeBytes(out, {0, capsules});
    // The two neighbouring pictures take turns: four capsules get 193 and three get 194.
    for (int i = 0; i < capsules; ++i) out.writeShort(pictures::itemIcons + 193 + i % 2);
    out.writeByte(gold);
    out.writeInt(wheelPrice(session));
    out.writeShort(luckyCoin);
    session.send(Cmd::luckyWheel, out);
}

/// Coins stand in for gold, as clients count it.
bool payWheel(Session& session, int capsules) {
    Player& player = *session.visitor->player;
    const auto coins = std::ranges::find(player.bag, luckyCoin, &BagSlot::itemId);
    // With 3 coins and 5 capsules at 50 gold, 3 coins are used and 2 * 50 = 100 gold is asked for.
    // Without a stack of coins in the bag everything is paid in gold.
    const int used = coins == player.bag.end() ? 0 : std::min(coins->count, capsules);
    // Gold is tried before the coins are taken, so a player who can't pay keeps his coins.
    if (!pay(player, std::int64_t{wheelPrice(session)} * (capsules - used), 0)) return false;
    if (used > 0) takeFrom(*coins, used);
    return true;
}

constexpr int treeCapacity = 7, secondsABean = 30;

// A clock that was set back would give a negative time, and with it negative beans; zero is the
// floor.
std::int64_t secondsSinceHarvest(const Session& session) {
    return std::max<std::int64_t>(0, std::time(nullptr) - session.visitor->player->lastHarvest);
}

// One bean for each full 30 seconds: 100 seconds give 3, and from 210 seconds on it stays at 7.
// The limit is applied before the cast, so even a very long absence fits an int.
int grownBeans(const Session& session) {
    return static_cast<int>(
        std::min<std::int64_t>(secondsSinceHarvest(session) / secondsABean, treeCapacity));
}

// After 100 seconds 10 of the current 30 have passed, so 20 are left. A full tree has no next bean
// and yields -1.
int secondsToNextBean(const Session& session) {
    constexpr int allGrown = -1;
    if (grownBeans(session) == treeCapacity) return allGrown;
    return secondsABean - static_cast<int>(secondsSinceHarvest(session) % secondsABean);
}

void sendTree(Session& session) {
    constexpr int level = 3;
    const int beans = grownBeans(session);
    ByteWriter out;
    out.writeByte(0);
    out.writeShort(pictures::beanTree);
    out.writeUTF("Cây đậu thần cấp " + std::to_string(level));
    writeShorts(out, {0, 0});
    out.writeByte(level);
    writeShorts(out, {beans, treeCapacity});
    out.writeUTF("");
    out.writeInt(secondsToNextBean(session));
    out.writeByte(treeCapacity);
    // Places of the beans on the picture: the first number runs 9, 16, 23 up to 51, while the
    // second goes round 12, 30, 21, because i * 5 % 3 gives 0, 2, 1.
    for (int i = 0; i < treeCapacity; ++i) writeBytes(out, {9 + i * 7, 12 + i * 5 % 3 * 9});
    out.writeByte(0);
    session.send(Cmd::magicTree, out);
}

// Reached both from the npc's menu and from the tree's own request, so all checks are made here.
void harvest(Session& session) {
    constexpr int bean = 2;
    Player& player = *session.visitor->player;
    const int beans = grownBeans(session);
    if (beans < 1) return session.tell("Đậu chưa chín, đợi thêm chút nữa nhé.");
    // The harvest time is set only after the beans are in the bag; with a full bag they stay on
    // the tree.
    if (!putInto(player.bag, {bean, beans}, true)) return session.tell("Hành trang đã đầy.");
    // Starts the count from zero, also for a bean that was half grown: after 100 seconds 3 beans
    // are picked and the 10 seconds towards the fourth are lost.
    player.lastHarvest = std::time(nullptr);
    ByteWriter out;
    out.writeByte(2);
    out.writeShort(0);
    out.writeInt(secondsABean);
    session.send(Cmd::magicTree, out);
    sendBag(session);
    hint(session, "Hái được " + std::to_string(beans) + " hạt đậu. Ăn đậu để hồi HP và KI.");
    noteDeed(session, Deed::harvesting, beanTreeNpc);
}

// A shop and a learning shop open the same way, since shopOf supplies the type that tells them
// apart. A voyage is the one service that also needs the offer's map.
void serve(Session& session, int npc, const Offer& offer) {
    switch (offer.service) {
        case Service::talk: return greet(session, npc);
        case Service::shop:
        case Service::learning: return openShop(session, npc);
        case Service::combining: return openCombining(session, npc);
        case Service::ranking: return sendRanking(session);
        case Service::achievements: return sendAchievements(session);
        case Service::wheel: return openWheel(session);
        case Service::harvest: return harvest(session);
        case Service::tower: return openTower(session);
        case Service::ultimate: return learnUltimate(session);
        case Service::stars: return openStarMaking(session);
        case Service::market: return openMarket(session);
        case Service::captcha: return sendCaptcha(session);
        case Service::neighbour: return sendToNeighbour(session);
        case Service::voyage: return sail(session, offer.map);
    }
}

// Called once to write the menu and again to read the answer. The client sends back only an index,
// so the list must come out in the same order both times; it depends on the npc, the map and the
// visitor's race.
std::vector<Offer> offersHere(const Session& session, int npc) {
    return offersOf(npc, session.visitor->place->plan->id, session.visitor->race);
}

}  // namespace

/// Its own screen names a price only once a capsule is chosen.
void openWheel(Session& session) {
    showWheel(session);
    hint(session, "Mỗi capsule giá " + formatThousands(wheelPrice(session)) + " vàng.");
}

void onTalk(Session& session, ByteReader& in) {
    const int npc = in.readShort();
    session.visitor->dealings.npc = npc;
    // onNpcChoice looks at waiting answers and the intrinsic menu before the npc's offers. Left
    // over from an earlier talk, they would swallow the choice made in the new menu.
    session.visitor->dealings.intrinsicMenu = Dealings::IntrinsicMenu::closed;
    session.visitor->dealings.answers.clear();
    // Worked out before noteDeed counts this greeting, so it belongs to the player's state at the
    // moment of speaking.
    const std::string reply = replyOf(*session.visitor->player, npc);
    if (!isThing(npc)) noteDeed(session, Deed::greeting, npc);
    if (npc == chestNpc) return session.send(Cmd::myChest, Bytes{1, 1});
    const std::vector<Offer> offers = offersHere(session, npc);
    // A reply goes before the menu: the offers are shown only when there is nothing to reply.
    if (!reply.empty()) return talk(session, npc, reply);
    if (offers.empty()) return greet(session, npc);
    ByteWriter out;
    out.writeShort(npc);
    out.writeUTF(npc == beanTreeNpc ? "Cây đậu thần rung rinh trong gió." : "Cần gì cứ nói nhé!");
    out.writeByte(static_cast<int>(offers.size()));
    for (const Offer& offer : offers) out.writeUTF(offer.caption);
    session.send(Cmd::npcMenuDialog, out);
}

// A choice can belong to three things, tried in this order: a question waiting for its answer, the
// open intrinsic menu, and the offers of the npc last spoken to. A choice that fits none of them
// is dropped without a message.
void onNpcChoice(Session& session, ByteReader& in) {
    const int npc = in.readShort();
    const auto chosen = static_cast<std::size_t>(in.readUnsignedByte());
    // The answers are moved out before one is run, so each question is answered once, and an
    // answer can ask a new question without having it wiped afterwards.
    if (const auto answers = std::exchange(session.visitor->dealings.answers, {}); !answers.empty()) {
        if (chosen < answers.size() && answers[chosen]) answers[chosen](session);
        return;
    }
    if (session.visitor->dealings.intrinsicMenu != Dealings::IntrinsicMenu::closed)
        return onIntrinsicChoice(session, static_cast<int>(chosen));
    const std::vector<Offer> offers = offersHere(session, npc);
    if (npc == session.visitor->dealings.npc && chosen < offers.size()) serve(session, npc, offers[chosen]);
}

void onTree(Session& session, ByteReader& in) {
    constexpr int pick = 1;
    if (in.readByte() == pick) return harvest(session);
    sendTree(session);
}

void onWheel(Session& session, ByteReader& in) {
    constexpr int spin = 2;
    const int action = in.readByte();
    const int capsules = in.readByte();
    // Every other action, and a count outside 1 to 7, just shows the wheel. The upper limit also
    // keeps the index into the seven prizes in range.
    if (action != spin || capsules < 1 || capsules > 7) return showWheel(session);
    Player& player = *session.visitor->player;
    const bool isInTower = session.visitor->dealings.npc == towerNpc;
    if (isInTower && !hasRoomForPrizes(player, capsules)) return hint(session, "Rương phụ đã đầy.");
    // Asks for one empty slot for each capsule, because the result of putInto is not looked at
    // below. Room is checked before paying, so a full chest costs nothing.
    if (!isInTower && std::ranges::count(player.chest, BagSlot::empty, &BagSlot::itemId) < capsules)
        return session.tell("Rương đồ ở nhà đã đầy.");
    if (!payWheel(session, capsules)) return session.tell("Không đủ vàng.");
    // Prizes follow this fixed order, not chance: three capsules give 60, 62 and 30.
    constexpr std::array prizes = {60, 62, 30, 63, 65, 1, 66};
    ByteWriter out;
    writeBytes(out, {1, capsules});
    for (int i = 0; i < capsules; ++i) {
        const int prize = prizes[static_cast<std::size_t>(i)];
        if (isInTower)
            player.prizes.push_back({prize, 1});
        else
            putInto(player.chest, {prize, 1}, true);
        out.writeShort(pictures::itemIcons + prize);
    }
    session.send(Cmd::luckyWheel, out);
    if (!isInTower) hint(session, "Quà trúng thưởng cất trong rương đồ ở nhà.");
    sendChest(session);
    sendBag(session);
    sendMoney(session);
}

}  // namespace practice
