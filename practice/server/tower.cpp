/*
 * Keeps the prizes of the wheel in a box beside the bag. openTower offers the wheel or the box,
 * openPrizes lists the box, and fetchPrizes moves things to the bag or throws them away and then
 * lists the box again. A thing's position in that list is its index in player.prizes.
 */
#include <algorithm>
#include <string>

#include "practice/server/belongings.h"
#include "practice/server/living_world.h"
#include "practice/server/place_messages.h"
#include "practice/server/requests.h"
#include "practice/server/server.h"
#include "practice/server/session.h"
#include "requests/command_codes.h"

namespace practice {

namespace {

constexpr int mostPrizes = 60;

void openPrizes(Session& session) {
    constexpr int boxShop = 4, tabs = 1;
    const std::vector<BagSlot>& prizes = session.visitor->player->prizes;
    ByteWriter out;
    writeBytes(out, {boxShop, tabs});
    out.writeUTF("Rương\nphụ");
    out.writeByte(static_cast<int>(prizes.size()));
    for (const BagSlot& prize : prizes) {
        out.writeShort(prize.itemId);
        out.writeUTF("Phần thưởng của vòng quay");
        writeTraits(out, prize.traits);
        writeBytes(out, {0, 0});  // neither new nor to be tried on
    }
    session.send(Cmd::shop, out);
}

}  // namespace

void openTower(Session& session) {
    const std::size_t count = session.visitor->player->prizes.size();
    letChoose(session, towerNpc, "Quà trúng thưởng cất trong rương phụ.",
              {{"Quay ngay", openWheel}, {"Rương phụ\n(" + std::to_string(count) + " món)", openPrizes}});
}

// Exactly full still passes: 55 kept and 5 more make 60, while 6 more are refused.
bool hasRoomForPrizes(const Player& player, int count) {
    return std::ssize(player.prizes) + count <= mostPrizes;
}

void fetchPrizes(Session& session, int action, int place) {
    enum { takeOne, remove, takeAll };
    Player& player = *session.visitor->player;
    // More than a test: it puts the prize into the bag and is true if that worked, so what finds
    // no room stays in the box.
    const auto isFetched = [&](const BagSlot& prize) {
        const Item* kind = findItem(session.server.world->itemRanges, prize.itemId);
        return putInto(player.bag, prize, kind && kind->stackable);
    };
    if (action == takeAll) {
        std::erase_if(player.prizes, isFetched);
    } else if (place >= 0 && place < std::ssize(player.prizes)) {
        const auto chosen = player.prizes.begin() + place;
        // For remove, the || skips isFetched, so the prize is dropped without reaching the bag.
        if (action == remove || isFetched(*chosen)) player.prizes.erase(chosen);
    }
    if (action != remove && !player.prizes.empty() &&
        std::ranges::none_of(player.bag, [](const BagSlot& slot) { return slot.itemId == BagSlot::empty; }))
        hint(session, "Hành trang đã đầy");
    sendBag(session);
    openPrizes(session);
}

}  // namespace practice
