/*
 * Lets a player add stars to a piece of equipment for gold. openStarMaking shows the window,
 * askForStar checks the one chosen thing and asks for consent, and addStar runs once the player
 * agrees. The stars are kept as a trait of the thing in its bag slot; a thing without that trait
 * has none.
 */
#include <algorithm>
#include <string>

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

constexpr int stars = 107, mostStars = 8;
// The texts below name this price by hand in three places and have to change with it.
constexpr int price = 50'000'000;

int starsOf(const BagSlot& thing) {
    const auto trait = std::ranges::find(thing.traits, stars, &Trait::option);
    return trait == thing.traits.end() ? 0 : trait->value;
}

/// Succeeds at some moments, at others not.
void addStar(Session& session, int place, int itemId) {
    // The bag may have changed between question and answer, so the slot must still hold the same
    // item, below the limit, before gold is taken.
    constexpr int success = 2, failure = 3;
    Player& player = *session.visitor->player;
    BagSlot* thing = slotAt(player.bag, place);
    if (!thing || thing->itemId != itemId || starsOf(*thing) >= mostStars) return;
    if (!pay(player, price, 0)) return session.tell("Cần 50 triệu vàng. Mỗi thỏi vàng đổi được 500 triệu.");
    // Fails on every third beat: 300 fails, 301 and 302 succeed. The price is gone either way.
    const bool isGood = session.server.world->beats % 3 != 0;
    if (isGood) {
        const auto trait = std::ranges::find(thing->traits, stars, &Trait::option);
        if (trait == thing->traits.end())
            thing->traits.push_back({stars, 1});
        else
            ++trait->value;
    }
    ByteWriter out;
    out.writeByte(isGood ? success : failure);
    writeShorts(out, {starMaker, session.visitor->x, session.visitor->y});
    session.send(Cmd::combine, out);
    sendMoney(session);
    sendBag(session);
    chooseForCombining(session, {place});
}

}  // namespace

void openStarMaking(Session& session) {
    ByteWriter out;
    out.writeByte(0);
    out.writeUTF("Chọn một món trang bị\nđể ép sao pha lê");
    out.writeUTF("Mỗi lần ép tốn\n50 triệu vàng.\nCó lúc không thành!");
    writeShorts(out, {starMaker, session.visitor->x, session.visitor->y});
    session.send(Cmd::combine, out);
}

void askForStar(Session& session, ByteReader& in) {
    const int count = in.readUnsignedByte();
    // Only the first place is read, as any count but 1 is refused below.
    const int place = count > 0 ? in.readByte() : -1;
    const BagSlot* thing = slotAt(session.visitor->player->bag, place);
    const Item* kind = thing ? findItem(session.server.world->itemRanges, thing->itemId) : nullptr;
    if (count != 1 || !kind || wornPlace(*kind) < 0) return session.tell("Chỉ chọn một món trang bị thôi.");
    const int reached = starsOf(*thing);
    if (reached >= mostStars)
        return letChoose(session, starMaker,
                         kind->name + " đã đạt tối đa " + std::to_string(reached) + " sao pha lê.",
                         {{"Nâng cấp\nmón khác"}});
    // The answer keeps the place and item id by value, not the slot, which may be gone or refilled
    // by then.
    letChoose(session, starMaker, "Ép " + kind->name + " lên " + std::to_string(reached + 1) + " sao?",
              {{"Nâng cấp\n50 triệu\nvàng",
                [place, itemId = thing->itemId](Session& asking) { addStar(asking, place, itemId); }},
               {"Từ chối"}});
}

}  // namespace practice
