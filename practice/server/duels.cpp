/*
 * Handles visits and the fights between two persons of one place. A challenge to a player is kept
 * in the challenger's dealings and turns into a fight only when the other agrees and accept finds
 * it still standing; residents fight at once. A challenge from afar visits the opponent first and
 * leaves the id in soughtOut, where challengeSoughtOut picks it up.
 */
#include <utility>

#include "base/byte_reader.h"
#include "practice/server/belongings.h"
#include "practice/server/living_world.h"
#include "practice/server/people.h"
#include "practice/server/place_messages.h"
#include "practice/server/requests.h"
#include "practice/server/server.h"
#include "practice/server/session.h"
#include "practice/server/story.h"
#include "requests/command_codes.h"

namespace practice {

namespace {

/// Those who live here say yes at once, a player is asked.
void challenge(Session& session, int personId, Fighting kind) {
    Visitor& who = *session.visitor;
    Person* opponent = partnerFor(session, personId);
    if (!opponent) return;
    if (opponent->hp <= 0 || who.hp <= 0) return session.tell("Không thể đấu khi có người kiệt sức.");
    if (Session* asked = session.server.world->findSession(personId)) {
        // There is room for one challenge, so a new one replaces the last, and agreeing to the
        // older one then fails in accept.
        who.dealings.challenged = personId;
        who.dealings.challenge = kind;
        ByteWriter out;
        out.writeByte(static_cast<int>(kind));
        writeInts(out, {who.id, 0});
        out.writeUTF(who.name + (kind == Fighting::practice ? " muốn luyện tập" : " muốn đấu") +
                     " với bạn. Nhận lời chứ?");
        asked->send(Cmd::pvpInvite, out);
        return hint(session, "Đã gửi lời mời đến " + opponent->name);
    }
    session.server.world->beginFight(*who.place, who, *opponent, kind);
    hint(session, opponent->name + ": Xin mời!");
}

void accept(Session& session, int challengerId, Fighting kind) {
    Visitor& who = *session.visitor;
    Visitor* challenger = session.server.world->findVisitor(*who.place, challengerId);
    // The kind is compared too, so an invitation to practise can't be accepted as a duel. The
    // challenger is looked up in the accepter's own place, so the invitation lapses once they are
    // apart.
    const bool isStillMeant = challenger && challenger->dealings.challenged == who.id &&
                              challenger->dealings.challenge == kind && challenger->hp > 0 && who.hp > 0;
    if (!isStillMeant) return session.tell("Lời thách đấu đã hết hạn.");
    // Cleared before the fight begins, so one challenge can be accepted only once.
    challenger->dealings.challenged = 0;
    session.server.world->beginFight(*who.place, *challenger, who, kind);
}

/// Else the player reads why not.
bool canBeVisited(Session& session, int id) {
    // tell has no value to return, so the comma makes false the result after the message is sent.
    if (!portraitOf(session.server, id).isHere) return session.tell("Người này đang offline."), false;
    const Session* other = session.server.world->findSession(id);
    // Somebody without a session can't be on a voyage and may be visited. A voyage of 0 or more
    // means that the person is under way.
    if (!other || other->visitor->dealings.voyage < 0) return true;
    return session.tell(other->visitor->name + " đang đi tàu, hãy đợi tàu đến nơi."), false;
}

}  // namespace

void onVisit(Session& session, ByteReader& in) {
    const int id = in.readInt();
    if (id == session.visitor->id || isKeptAtHome(session)) return;
    if (canBeVisited(session, id)) session.server.world->visit(session, id);
}

void onDuel(Session& session, ByteReader& in) {
    enum { invite, agree, stop };
    const int action = in.readByte();
    const auto kind = static_cast<Fighting>(in.readByte());
    const int id = in.readInt();
    // Stopping stands before the check of the kind, so it works whatever kind the message names.
    if (action == stop) return session.server.world->endFight(*session.visitor->place, *session.visitor);
    // The cast accepts any byte, so kinds other than these two have to be dropped here.
    if (kind != Fighting::duel && kind != Fighting::practice) return;
    if (action == invite) challenge(session, id, kind);
    if (action == agree) accept(session, id, kind);
}

/// From the ranking or the list of enemies: the way there comes first.
void challengeFromAfar(Session& session, int id) {
    if (isKeptAtHome(session)) return;
    // An empty name in the portrait means that nobody is known by this id.
    if (id == session.visitor->id || portraitOf(session.server, id).name.empty()) return;
    if (!canBeVisited(session, id)) return;
    // Somebody already in the same place is challenged without a journey.
    if (session.server.world->findPerson(*session.visitor->place, id))
        return challenge(session, id, Fighting::duel);
    session.server.world->visit(session, id);
    session.visitor->dealings.soughtOut = id;
}

void challengeSoughtOut(Session& session) {
    // Swapping in 0, which stands for nobody, before the challenge makes sure that it is raised
    // once and not again at a later call.
    if (const int id = std::exchange(session.visitor->dealings.soughtOut, 0); id != 0)
        challenge(session, id, Fighting::duel);
}

void onChallenge(Session& session, ByteReader& in) {
    challengeFromAfar(session, in.readInt());
}

}  // namespace practice
