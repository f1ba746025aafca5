#include <string>

#include "base/byte_reader.h"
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

constexpr int duel = 3;

void begin(Session& session, Person& one, Person& other) {
    LivingWorld& world = *session.server.world;
    for (Person* who : {&one, &other}) world.spar(*session.visitor->place, *who, true);
}

/// Those who live here say yes at once, a player is asked.
void challenge(Session& session, int personId, int kind) {
    Visitor& who = *session.visitor;
    Person* opponent = session.server.world->findPerson(*who.place, personId);
    if (!opponent || opponent == &who) return session.tell("Người này không ở đây.");
    if (Session* asked = session.server.world->findSession(personId)) {
        ByteWriter out;
        out.writeByte(kind);
        writeInts(out, {who.id, 0});
        out.writeUTF(who.name + " muốn đấu với bạn. Nhận lời chứ?");
        asked->send(Cmd::pvpInvite, out);
        return session.tell("Đã gửi lời mời đến " + opponent->name + ".");
    }
    begin(session, who, *opponent);
    session.tell(opponent->name + ": Xin mời!");
}

}  // namespace

void onVisit(Session& session, ByteReader& in) {
    const int id = in.readInt();
    if (id == session.visitor->id || isKeptAtHome(session)) return;
    if (!portraitOf(session.server, id).isHere) return session.tell("Người này đang vắng nhà.");
    session.server.world->visit(session, id);
}

void onDuel(Session& session, ByteReader& in) {
    enum { invite, accept };
    const int action = in.readByte();
    const int kind = in.readByte();
    const int id = in.readInt();
    if (action == invite) return challenge(session, id, kind);
    Person* opponent = session.server.world->findPerson(*session.visitor->place, id);
    if (action == accept && opponent) begin(session, *session.visitor, *opponent);
}

/// From the ranking or the list of enemies: the way there comes first.
void challengeFromAfar(Session& session, int id) {
    if (isKeptAtHome(session)) return;
    if (id == session.visitor->id || portraitOf(session.server, id).name.empty()) return;
    if (!portraitOf(session.server, id).isHere) return session.tell("Người này đang vắng nhà.");
    if (!session.server.world->findPerson(*session.visitor->place, id))
        session.server.world->visit(session, id);
    challenge(session, id, duel);
}

void onChallenge(Session& session, ByteReader& in) {
    challengeFromAfar(session, in.readInt());
}

}  // namespace practice
