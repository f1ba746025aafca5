/*
 * Lets two persons swap things and gold. Each visitor's dealings hold an Exchange that goes from
 * invited to open, locked and agreed; between players each side has its own, naming the other as
 * partner. Somebody who lives here has no session, so residentsOffer stands in for that side.
 * Things stay in the bags until both have agreed, when close works out both new bags and changes
 * either both or neither.
 */
#include <algorithm>
#include <optional>

#include "base/byte_reader.h"
#include "practice/server/belongings.h"
#include "practice/server/living_world.h"
#include "practice/server/requests.h"
#include "practice/server/server.h"
#include "practice/server/session.h"
#include "requests/command_codes.h"

namespace practice {

namespace {

// The numbers serve in both directions, but two differ by sender: 2 is layDown from the client and
// withdrawn from the server, 7 is agree and ended.
enum : int {
    invite = 0,
    open = 1,
    layDown = 2,
    cancel = 3,
    takeBack = 4,
    lock = 5,
    partnersOffer = 6,
    agree = 7
};
constexpr int withdrawn = 2, ended = 7;  // as the server says it

using Bag = decltype(Player::bag);

/// Those who live here give the same for everything.
Exchange residentsOffer() {
    // Both onTrade and close call this, so what is shown is also what is given.
    constexpr int berries = 63;
    Exchange offer;
    offer.things[0] = {berries, 2};
    offer.gold = 200;
    return offer;
}

Exchange& exchangeOf(Session& session) {
    return session.visitor->dealings.exchange;
}

// Null both when nothing is open and when the partner has no session. Where the difference
// matters, partner has to be compared with 0.
Session* partnerOf(Session& session) {
    const int partner = exchangeOf(session).partner;
    return partner == 0 ? nullptr : session.server.world->findSession(partner);
}

void openWith(Session& session, int partner) {
    // Assigning a whole new Exchange also drops the old things, gold, invitation and marks.
    exchangeOf(session) = {.partner = partner};
    ByteWriter out;
    out.writeByte(open);
    out.writeInt(partner);
    session.send(Cmd::trade, out);
}

void inviteTo(Session& session, int id) {
    const Visitor& who = *session.visitor;
    const Person* other = partnerFor(session, id);
    if (!other) return;
    if (exchangeOf(session).partner != 0 && !exchangeOf(session).isAgreed) return;  // somebody was faster
    // Must come before invited is set, because it wipes the whole Exchange.
    endExchange(session);
    Session* asked = session.server.world->findSession(id);
    if (!asked) return openWith(session, id);
    if (exchangeOf(*asked).partner != 0) return session.tell(other->name + " đang giao dịch với người khác.");
    exchangeOf(session).invited = id;
    ByteWriter out;
    out.writeByte(invite);
    out.writeInt(who.id);
    asked->send(Cmd::trade, out);
    hint(session, "Đã gửi lời mời giao dịch đến " + other->name);  // in the words that clients use
}

void accept(Session& session, int inviter) {
    const int own = session.visitor->id;
    // The first to accept has opened the exchange for both, so the second finds it open and must
    // not start it afresh.
    if (exchangeOf(session).partner == inviter) return;  // both have invited, and both agree
    Session* other = session.server.world->findSession(inviter);
    // The invitation counts only while both are in the same place and the inviter hasn't invited
    // somebody else since, as invited holds a single id.
    const bool isInvited =
        other && other->visitor->place == session.visitor->place && exchangeOf(*other).invited == own;
    if (!isInvited) return session.tell("Lời mời đã hết hạn.");
    endExchange(session);
    openWith(session, inviter);
    openWith(*other, own);
}

void offer(Session& session, int place, int amount) {
    constexpr int money = -1, tied = 30;
    Exchange& own = exchangeOf(session);
    Player& player = *session.visitor->player;
    if (place == money) {
        // With 500 gold, an amount of 800 becomes 500 and -5 becomes 0. Clamping in 64 bits keeps
        // a large fortune from overflowing, and the result still fits an int.
        own.gold = static_cast<int>(std::clamp<std::int64_t>(amount, 0, player.gold));
        return;
    }
    const BagSlot* slot = slotAt(player.bag, place);
    if (!slot) return;
    // A thing with trait 30 can't be given away; the client is told to take it back out of the
    // offer.
    if (std::ranges::count(slot->traits, tied, &Trait::option)) {
        session.send(Cmd::trade, Bytes{withdrawn, static_cast<std::uint8_t>(place)});
        return hint(session, "Món này không thể giao dịch");
    }
    // This is a copy, and the thing itself stays in the bag. Laying down the same place again
    // replaces it. From a slot of 5, asking for 9 offers 5 and asking for 0 offers 1.
    own.things[place] = *slot;
    own.things[place].count = std::clamp(amount, 1, slot->count);
}

void show(Session& to, const Exchange& given) {
    ByteWriter out;
    out.writeByte(partnersOffer);
    out.writeInt(given.gold);
    out.writeByte(static_cast<int>(given.things.size()));
    for (const auto& [place, thing] : given.things) {
        out.writeShort(thing.itemId);
        out.writeInt(thing.count);
        writeTraits(out, thing.traits);
    }
    to.send(Cmd::trade, out);
}

/// None when something is gone or doesn't fit.
std::optional<Bag> bagAfter(Session& session, const Exchange& given, const Exchange& taken) {
    const Player& player = *session.visitor->player;
    if (player.gold < given.gold) return std::nullopt;
    // All changes are made to a copy, so giving up halfway leaves the player's bag as it was.
    Bag bag = player.bag;
    for (const auto& [place, thing] : given.things) {
        BagSlot* slot = slotAt(bag, place);
        // The bag may have changed since the thing was laid down, so the slot must still hold the
        // same item with the same traits and enough of it.
        if (!slot || slot->itemId != thing.itemId || slot->traits != thing.traits ||
            slot->count < thing.count)
            return std::nullopt;
        takeFrom(*slot, thing.count);
    }
    // What is given has already left the copy, so the room it frees can take what comes in.
    for (const auto& [place, thing] : taken.things) {
        const Item* kind = findItem(session.server.world->itemRanges, thing.itemId);
        if (!putInto(bag, thing, kind && kind->stackable)) return std::nullopt;
    }
    return bag;
}

// The gold is the net change and may be negative. Without a bag the exchange has failed and
// neither bag nor gold is touched.
void finish(Session& session, const std::optional<Bag>& bag, int gold) {
    Player& player = *session.visitor->player;
    exchangeOf(session) = {};
    session.send(Cmd::trade, Bytes{ended});
    if (!bag) return hint(session, "Giao dịch không thành: hành trang đầy hoặc thiếu đồ");
    player.bag = *bag;
    player.gold += gold;
    sendBag(session);
    sendMoney(session);
    hint(session, "Giao dịch xong, vui vẻ nhé!");
}

void close(Session& session) {
    Session* partner = partnerOf(session);
    // Copies are needed here, since finish empties the partner's Exchange before the second call
    // uses both offers.
    const Exchange own = exchangeOf(session);
    const Exchange others = partner ? exchangeOf(*partner) : residentsOffer();
    std::optional<Bag> bag = bagAfter(session, own, others), partnersBag;
    if (partner) {
        partnersBag = bagAfter(*partner, others, own);
        // If one side fails, both results are emptied, so nobody gives without getting.
        if (!bag || !partnersBag) bag = partnersBag = std::nullopt;
        // If own holds 300 gold and others 100, the partner gains 200 and this player loses 200.
        finish(*partner, partnersBag, own.gold - others.gold);
    }
    finish(session, bag, others.gold - own.gold);
}

void agreeTo(Session& session) {
    Session* partner = partnerOf(session);
    Exchange& own = exchangeOf(session);
    // Agreeing counts only once both offers are locked; a resident needs no lock.
    if (!own.isLocked || (partner && !exchangeOf(*partner).isLocked)) return;
    own.isAgreed = true;
    if (!partner || exchangeOf(*partner).isAgreed) return close(session);
    hint(session, "Đã báo cho " + partner->visitor->name + " là bạn đồng ý");
}

}  // namespace

void endExchange(Session& session) {
    // Looked up first, as the next line erases the partner's id.
    Session* partner = partnerOf(session);
    exchangeOf(session) = {};
    // The partner may be in an exchange with somebody else by now, and that one must be left
    // alone.
    if (!partner || exchangeOf(*partner).partner != session.visitor->id) return;
    exchangeOf(*partner) = {};
    partner->send(Cmd::trade, Bytes{ended});
    hint(*partner, session.visitor->name + " đã hủy giao dịch");
}

void onTrade(Session& session, ByteReader& in) {
    const int action = in.readByte();
    if (action == invite) return inviteTo(session, in.readInt());
    if (action == open) return accept(session, in.readInt());
    Exchange& own = exchangeOf(session);
    if (own.partner == 0) return;
    if (action == cancel) return endExchange(session);
    if (action == agree) return agreeTo(session);
    // Cancelling and agreeing are handled above because they must work on a locked offer. From
    // here on a locked offer can't change, so the partner gets what was shown.
    if (own.isLocked) return;
    if (action == layDown) {
        // Read on its own line because C++ doesn't fix the order in which arguments are evaluated,
        // and the place comes before the amount.
        const int place = in.readByte();
        offer(session, place, in.readInt());
    }
    if (action == takeBack) own.things.erase(in.readByte());
    if (action != lock) return;
    own.isLocked = true;
    if (Session* partner = partnerOf(session))
        show(*partner, own);
    else
        show(session, residentsOffer());
}

}  // namespace practice
