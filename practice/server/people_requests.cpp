/*
 * Answers requests about other people: friends, enemies, the ranking, gestures, chat and
 * information. Nearly all of them go through portraitOf, which turns an id into one form for
 * townspeople and players alike, whether a player is here or away. An empty name in that form
 * means that nobody was found, and the handlers test for it. What needs the other person nearby
 * asks the world for somebody in the same place instead.
 */
#include <algorithm>
#include <string>

#include "base/byte_reader.h"
#include "base/text_util.h"
#include "practice/server/belongings.h"
#include "practice/server/living_world.h"
#include "practice/server/people.h"
#include "practice/server/place_messages.h"
#include "practice/server/requests.h"
#include "practice/server/server.h"
#include "practice/server/session.h"
#include "practice/world/looks.h"
#include "requests/command_codes.h"

namespace practice {

namespace {

constexpr int noBag = 255;
// Shared by all townspeople, so they stand level in the ranking.
constexpr std::int64_t powerOfPassersby = 12500;

/// What the menu of another person offers besides what the client knows.
struct Gesture {
    // The text stands between two names, or a name and "bạn", in both hints of onGesture, so it
    // must end with a space.
    const char *caption, *text;
};
constexpr Gesture gestures[] = {{"Vẫy tay", "vẫy tay chào "}, {"Cúi chào", "cúi chào "}};

void writeLooks(ByteWriter& out, const Portrait& who) {
    out.writeInt(who.id);
    writeShorts(out, {who.head, facePicture(who.head), who.body, who.leg});
}

// The set gives the friends in ascending order of id. An id that belongs to nobody still gets its
// entry, a blank one with id 0, so the count sent first stays right.
void sendFriends(Session& session) {
    const std::set<int>& friends = session.visitor->player->friends;
    ByteWriter out;
    writeBytes(out, {0, static_cast<int>(friends.size())});
    for (const int id : friends) {
        const Portrait who = portraitOf(session.server, id);
        writeLooks(out, who);
        out.writeByte(noBag);
        out.writeUTF(who.name);
        out.writeBoolean(who.isHere);
        out.writeUTF(formatShortMoney(who.power));
    }
    session.send(Cmd::friendList, out);
}

void sendEnemies(Session& session) {
    const std::set<int>& enemies = session.visitor->player->enemies;
    ByteWriter out;
    writeBytes(out, {0, static_cast<int>(enemies.size())});
    for (const int id : enemies) {
        const Portrait who = portraitOf(session.server, id);
        writeLooks(out, who);
        // Here a short stands where the list of friends has a byte, and the power comes before the
        // mark for being here. The two layouts can't be swapped.
        out.writeShort(-1);
        out.writeUTF(who.name);
        out.writeUTF("Sức mạnh: " + formatShortMoney(who.power));
        out.writeBoolean(who.isHere);
    }
    session.send(Cmd::enemyList, out);
}

/// A line that only the receiver reads, or everybody in the world.
ByteWriter lineFrom(const Portrait& who, const std::string& text, int kind) {
    ByteWriter out;
    out.writeUTF(who.name);
    out.writeUTF("|5|" + text);  // a colour comes first
    out.writeInt(who.id);
    writeShorts(out, {who.head, facePicture(who.head), who.body, -1, who.leg});
    writeBytes(out, {kind, 0, 0});
    return out;
}

}  // namespace

// Townspeople are searched first and count as always here. A player is found through the accounts
// even when away; only the last field depends on a running session.
Portrait portraitOf(Server& server, int id) {
    for (const Passerby& who : passersby())
        if (who.id == id) return {id, who.name, who.head, who.body, who.leg, powerOfPassersby, true};
    const Player* player = server.accounts.findPlayer(id);
    // The blank portrait has id 0 and an empty name, which callers take as "nobody".
    if (!player) return {};
    return {id,
            player->name,
            player->head,
            player->body,
            player->leg,
            player->power,
            server.world->findSession(id) != nullptr};
}

void sendRanking(Session& session) {
    constexpr int strongest = 0;
    std::vector<Portrait> people;
    for (const Passerby& who : passersby()) people.push_back(portraitOf(session.server, who.id));
    for (const Player* player : session.server.accounts.allPlayers())
        people.push_back(portraitOf(session.server, player->id));
    // Stable, so equals keep the order in which they were added: a player with exactly 12500 comes
    // after the townspeople.
    std::ranges::stable_sort(people, std::ranges::greater(), &Portrait::power);
    ByteWriter out;
    out.writeByte(strongest);
    out.writeUTF("Cao thủ ba cõi");
    // The count must match the entries written below, so both stop at 30: of 36 people, 30 are
    // announced and the loop ends at rank 31.
    out.writeByte(static_cast<int>(std::min<std::size_t>(people.size(), 30)));
    int rank = 0;
    for (const Portrait& who : people) {
        if (++rank > 30) break;
        out.writeInt(rank);
        writeLooks(out, who);
        out.writeUTF(who.name);
        out.writeUTF("Sức mạnh " + formatShortMoney(who.power));
        out.writeUTF("Ngày nào cũng luyện tập.");
    }
    session.send(Cmd::topList, out);
}

// Finds somebody in the same place with whom the player can deal. On null the player has already
// been told why, so a caller only has to stop. The player himself and disciples are refused.
Person* partnerFor(Session& session, int id) {
    const Visitor& who = *session.visitor;
    Person* other = session.server.world->findPerson(*who.place, id);
    if (!other || other == &who) return session.tell("Người này không ở đây."), nullptr;
    if (isDisciple(*other))
        return session.tell(other->name + " là đệ tử, không tự kết bạn, giao dịch hay thách đấu."), nullptr;
    return other;
}

void onRanking(Session& session, ByteReader&) {
    sendRanking(session);
}

void onFriends(Session& session, ByteReader& in) {
    constexpr int list = 0, add = 1, remove = 2;
    const int action = in.readByte();
    if (action == list) return sendFriends(session);
    // Only read after the list request has been dealt with, since that one is answered from the
    // action alone.
    const int id = in.readInt();
    const std::string name = portraitOf(session.server, id).name;
    std::set<int>& friends = session.visitor->player->friends;
    // Adding the same person again changes nothing in the set but is confirmed all the same.
    if (action == add && !name.empty()) {
        friends.insert(id);
        hint(session, "Đã kết bạn với " + name);
    }
    if (action == add && name.empty()) partnerFor(session, id);  // a disciple: the player reads why not
    if (action != remove || !friends.contains(id)) return;
    // The deletion waits for the player's answer. The lambda therefore holds its own copy of the
    // id and works on the session it is handed, not on variables of this call.
    askFirst(session, "Bạn có chắc muốn xóa " + name + " khỏi danh sách bạn bè?", [id](Session& asking) {
        asking.visitor->player->friends.erase(id);
        ByteWriter out;
        out.writeByte(remove);
        out.writeInt(id);
        asking.send(Cmd::friendList, out);
    });
}

// Revenge and removal carry an id, the list doesn't. Removal asks no question, unlike with
// friends, and sends the whole list again; an unknown id is simply not there to erase.
void onEnemies(Session& session, ByteReader& in) {
    constexpr int list = 0, revenge = 1, remove = 2;
    const int action = in.readByte();
    if (action == revenge) return challengeFromAfar(session, in.readInt());
    std::set<int>& enemies = session.visitor->player->enemies;
    if (action == remove) enemies.erase(in.readInt());
    if (action == list || action == remove) sendEnemies(session);
}

void onCommandsRequest(Session& session, ByteReader& in) {
    constexpr int commands = 63;
    if (!session.server.world->findPerson(*session.visitor->place, in.readInt())) return;
    ByteWriter out;
    writeBytes(out, {commands, static_cast<int>(std::size(gestures))});
    for (int i = 0; i < std::ssize(gestures); ++i) {
        out.writeUTF(gestures[i].caption);
        out.writeUTF("");
        // This index comes back as the choice in onGesture, so both depend on the order of the
        // gestures.
        out.writeShort(i);
    }
    session.send(Cmd::ownCharacter, out);
}

/// The other one is told, too.
void onGesture(Session& session, ByteReader& in) {
    // The two are read from left to right, the id first, as they come in the message.
    const int id = in.readInt(), chosen = in.readShort();
    const Visitor& who = *session.visitor;
    const Person* other = session.server.world->findPerson(*who.place, id);
    if (!other || chosen < 0 || chosen >= std::ssize(gestures)) return session.tell("Người này không ở đây.");
    hint(session, std::string("Bạn ") + gestures[chosen].text + other->name);
    // Townspeople have no session, so for them only the first hint is sent.
    if (Session* greeted = session.server.world->findSession(id))
        hint(*greeted, who.name + " " + gestures[chosen].text + "bạn");
}

// A player who is here gets the line under the sender's portrait. Otherwise the person written to
// seems to answer, quoting the text, be it a townsperson or a player who is away. An id that
// belongs to nobody gets no answer.
void onWhisper(Session& session, ByteReader& in) {
    constexpr int whispered = 1;
    const int id = in.readInt();
    const std::string text = in.readUTF();
    if (Session* other = session.server.world->findSession(id))
        return other->send(Cmd::chatMessage,
                           lineFrom(portraitOf(session.server, session.visitor->id), text, whispered));
    const Portrait who = portraitOf(session.server, id);
    if (!who.name.empty())
        session.send(Cmd::chatMessage, lineFrom(who, "Ừ, \"" + text + "\" à? Hay đấy!", whispered));
}

void onWorldChat(Session& session, ByteReader& in) {
    constexpr int toAll = 0;
    // Written once and sent to everybody, the sender included. Sessions without a visitor are
    // passed over.
    const ByteWriter line = lineFrom(portraitOf(session.server, session.visitor->id), in.readUTF(), toAll);
    for (const auto& other : session.server.sessions)
        if (other->visitor) other->send(Cmd::chatMessage, line);
}

void onInformation(Session& session, ByteReader& in) {
    const Portrait who = portraitOf(session.server, in.readInt());
    const Player* player = session.server.accounts.findPlayer(who.id);
    ByteWriter out;
    out.writeInt(who.id);
    // Whoever has no account, such as a townsperson, is given the shared power.
    out.writeLong(player ? player->power : powerOfPassersby);
    out.writeUTF("Thành thạo");
    session.send(Cmd::viewedCharPower, out);
}

}  // namespace practice
