
/*
 * Runs the summoning, of which the world holds one at a time. summon writes its caller into
 * summonerId, tells everybody in the world and offers three wishes; the chosen wish uses up a
 * whaleBell and ends in endSummon, which frees summonerId again. Until then other callers are
 * turned away, so one who leaves has to be passed to endSummon, too.
 */
#include "practice/server/belongings.h"
#include "practice/server/living_world.h"
#include "practice/server/place_messages.h"
#include "practice/server/requests.h"
#include "practice/server/server.h"
#include "practice/server/session.h"
#include "requests/command_codes.h"

namespace practice {

namespace {

void tellAll(const Server& server, const ByteWriter& out) {
    for (const auto& session : server.sessions)
        if (session->visitor) session->send(Cmd::summonEvent, out);
}

// The returned function runs later, so it copies its two values. Both arguments must agree on
// Money, hence the explicit int64_t for potential. The bell is taken only here, and without one
// the summoning ends with no gain.
template <class Money>
auto wish(Money Player::*money, Money gain) {
    return [=](Session& session) {
        if (!useOne(session, whaleBell)) return endSummon(session);
        session.visitor->player->*money += gain;
        sendMoney(session);
        hint(session, "Điều ước đã thành sự thật");
        endSummon(session);
    };
}

}  // namespace

/// The sky darkens until the one who called has wished for something, or has gone.
void summon(Session& session) {
    constexpr int starts = 0, plainKind = 0;
    LivingWorld& world = *session.server.world;
    const Visitor& who = *session.visitor;
    if (world.summonerId != 0) return session.tell("Cá Voi Mây đang bận ở nơi khác.");
    world.summonerId = who.id;
    ByteWriter out;
    out.writeByte(starts);
    writeShorts(out, {who.place->plan->id, 0});
    out.writeByte(who.place->zone);
    out.writeInt(who.id);
    out.writeUTF(who.name);
    writeShorts(out, {who.x, who.y});
    out.writeByte(plainKind);
    tellAll(session.server, out);
    ask(session, "Ta là Cá Voi Mây. Hãy ước một điều.", {"50 ngọc", "50\nhồng ngọc", "20 nghìn\ntiềm năng"});
    session.visitor->dealings.answers = {wish(&Player::gems, 50), wish(&Player::rubies, 50),
                                         wish(&Player::potential, std::int64_t{20'000})};
}

void endSummon(Session& session) {
    LivingWorld& world = *session.server.world;
    // Nothing happens for anybody but the summoner, so another player's leaving does not end the
    // summoning.
    if (world.summonerId != session.visitor->id) return;
    world.summonerId = 0;
    ByteWriter out;
    out.writeByte(1);
    tellAll(session.server, out);
}

}  // namespace practice
