/*
 * Runs the clans: founding, search, joining, leaving, roles, notes and gifts of beans. Membership
 * is held twice, as a person's id in the clan's members and as the clan's id in the visitor, and
 * both must change together; the first of the members is the leader. Handlers find the sender's
 * clan with clanOf, check role and state, change the clan and then tell the members who have a
 * session. Requests to join or for beans are notes, which later messages refer to by id.
 */
#include <algorithm>
#include <ctime>
#include <string>

#include "base/byte_reader.h"
#include "base/text.h"
#include "base/text_util.h"
#include "practice/server/belongings.h"
#include "practice/server/clans.h"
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

// A lower number is a higher rank, and mayGiveRole compares them that way. Expelled is something
// to ask for in a request, never a result of roleIn.
constexpr int mostMembers = 10, askedBeans = 5, capsulesOfEach = 10, expelled = -1, leader = 0, deputy = 1,
              member = 2;
constexpr int said = 0, askForBeans = 1, askToJoin = 2;  // kinds of notes

// Null for a visitor without a clan, since that is -1 and ids begin at 1. The session must have a
// visitor.
Clan* clanOf(Session& session) {
    return session.server.clans.find(session.visitor->clan);
}

// The clan must have a member, as front() is undefined on an empty list. The leader is tested
// first and so wins over an entry in deputies. A stranger counts as a plain member, so callers
// check membership themselves where it matters.
int roleIn(const Clan& clan, int personId) {
    if (clan.members.front() == personId) return leader;
    return clan.deputies.contains(personId) ? deputy : member;
}

void writeClan(ByteWriter& out, const Clan& clan, const std::string& leaderName) {
    out.writeUTF(clan.name);
    out.writeUTF(clan.slogan);
    out.writeByte(clan.icon);
    // Text made from the number of members: 3 of them give "300".
    out.writeUTF(std::to_string(clan.members.size() * 100));
    out.writeUTF(leaderName);
    writeBytes(out, {static_cast<int>(clan.members.size()), mostMembers});
}

void writeMember(ByteWriter& out, Server& server, const Clan& clan, int id) {
    const Portrait who = portraitOf(server, id);
    out.writeInt(id);
    writeShorts(out, {who.head, facePicture(who.head), who.body, who.leg});
    out.writeUTF(who.name);
    out.writeByte(roleIn(clan, id));
    out.writeUTF(formatShortMoney(who.power));
    // Who has neither given nor received is missing from the maps and counts as 0.
    for (const std::map<int, int>* beans : {&clan.beansGiven, &clan.beansReceived})
        out.writeInt(beans->contains(id) ? beans->at(id) : 0);
    writeInts(out, {capsulesOfEach, 0});
    out.writeInt(static_cast<int>(std::time(nullptr)));
}

void writeNote(ByteWriter& out, const ClanNote& note) {
    constexpr int timeBase = 1'000'000'000;
    out.writeByte(note.kind);
    writeInts(out, {note.id, note.authorId});
    out.writeUTF(note.author);
    out.writeByte(member);
    // Sent as the distance from timeBase, so 1'700'000'000 goes out as 700'000'000.
    out.writeInt(static_cast<int>(note.sentAt - timeBase));
    // The tail depends on the kind: a text and a byte, three bytes for beans, or nothing for a
    // request to join. The reader has to branch in the same way.
    if (note.kind == said) {
        out.writeUTF(note.text);
        out.writeByte(0);
    } else if (note.kind == askForBeans) {
        writeBytes(out, {note.beans, askedBeans, 0});
    }
}

}  // namespace

// Without a clan the message is just -1, which also tells someone who has left. The role in it is
// that of the receiver, so it is built anew for each member instead of being shared.
void sendOwnClan(Session& session) {
    const Clan* clan = clanOf(session);
    ByteWriter out;
    out.writeInt(clan ? clan->id : -1);
    if (!clan) return session.send(Cmd::clanInfo, out);
    writeClan(out, *clan, portraitOf(session.server, clan->members.front()).name);
    out.writeByte(roleIn(*clan, session.visitor->id));
    out.writeInt(static_cast<int>(clan->members.size()) * capsulesOfEach);
    out.writeByte(1);
    for (const int id : clan->members) writeMember(out, session.server, *clan, id);
    out.writeByte(static_cast<int>(clan->notes.size()));
    for (const ClanNote& note : clan->notes) writeNote(out, note);
    session.send(Cmd::clanInfo, out);
}

namespace {

// Members without a session are passed over. The action must not add or remove members, since the
// loop is running over that list.
void forEachMember(Session& session, const Clan& clan, const std::function<void(Session&)>& action) {
    for (const int id : clan.members)
        if (Session* other = session.server.world->findSession(id)) action(*other);
}

/// Anew when it has changed.
void show(Session& session, const Clan& clan, const ClanNote& note) {
    ByteWriter out;
    writeNote(out, note);
    // A note holds nothing that depends on the receiver, so one message serves them all.
    forEachMember(session, clan, [&](Session& other) { other.send(Cmd::clanMessage, out); });
}

/// A request stands there once, however often it is made.
bool isAskedAlready(const Clan& clan, int kind, int authorId) {
    return std::ranges::any_of(clan.notes, [=](const ClanNote& note) {
        // A request with all 5 beans no longer counts, so its author may ask again. An answered
        // request to join has become another kind and doesn't count either.
        return note.kind == kind && note.authorId == authorId && note.beans < askedBeans;
    });
}

// Gives the note its number, so callers pass 0. The counter is shared by all clans, which keeps
// ids unique across them. The newest stands in front, and the 21st note pushes out the oldest,
// even an open request.
void post(Session& session, Clan& clan, ClanNote note) {
    constexpr std::size_t kept = 20;
    note.id = ++session.server.clans.notes;
    clan.notes.push_front(note);
    if (clan.notes.size() > kept) clan.notes.pop_back();
    show(session, clan, note);
}

/// Others see it, too.
void belongTo(Session& session, const Clan* clan) {
    Visitor& who = *session.visitor;
    // Just the visitor's side of membership; the clan's list of members has to be changed by the
    // caller, before this.
    who.clan = clan ? clan->id : -1;
    session.server.world->showClan(who, *who.place);
    showFinery(session);
}

// Callers make sure that the person has no clan yet. The newcomer is added first and so gets the
// full clan along with the others. When there is no room, the one who wants in is told, not the
// one who agreed.
void join(Session& session, Clan& clan) {
    if (clan.members.size() >= mostMembers) return session.tell("Bang đã đủ người.");
    clan.members.push_back(session.visitor->id);
    belongTo(session, &clan);
    forEachMember(session, clan, sendOwnClan);
    hint(session, "Chào mừng bạn đến với " + clan.name + "!");
}

/// An emblem costs either gold or gems.
int goldForIcon(int icon) {
    return icon < 4 ? 500 : 0;
}

int gemsForIcon(int icon) {
    return goldForIcon(icon) == 0 ? 2 : 0;
}

bool payForIcon(Session& session, int icon) {
    if (!pay(*session.visitor->player, goldForIcon(icon), gemsForIcon(icon)))
        return session.tell("Không đủ vàng hoặc ngọc."), false;
    sendMoney(session);
    return true;
}

// Serves both leaving and expulsion. When the leader goes, the next in the list takes over: of 7,
// 9 and 12, it is 9 once 7 has left. Open requests for beans go along, while other notes stay.
void dismiss(Session& session, Clan& clan, int id) {
    std::erase(clan.members, id);
    clan.deputies.erase(id);
    clan.beansGiven.erase(id);
    clan.beansReceived.erase(id);
    std::erase_if(clan.notes,
                  [id](const ClanNote& note) { return note.kind == askForBeans && note.authorId == id; });
    // No longer in the list, this person isn't reached by the loop below and needs a message of
    // their own.
    if (Session* gone = session.server.world->findSession(id)) {
        belongTo(*gone, nullptr);
        sendOwnClan(*gone);
        if (gone != &session) hint(*gone, "Bạn không còn trong bang " + clan.name);
    }
    forEachMember(session, clan, sendOwnClan);
}

// The giver must rank above the other person, which rules out oneself, and can't give a role above
// their own. So a deputy (1) may expel a member (2) or make them deputy, but not leader, as 1 <= 0
// fails.
bool mayGiveRole(Session& session, int id, int role) {
    const Clan* clan = clanOf(session);
    if (!clan || std::ranges::count(clan->members, id) == 0) return false;
    const int own = roleIn(*clan, session.visitor->id);
    return own < roleIn(*clan, id) && (role == expelled || own <= role);
}

/// Alone, so that the list of members stays open.
void showMember(Session& session, const Clan& clan, int id) {
    constexpr int changed = 2;
    ByteWriter out;
    out.writeByte(changed);
    writeMember(out, session.server, clan, id);
    forEachMember(session, clan, [&](Session& one) { one.send(Cmd::clanMember, out); });
}

// Needs a mayGiveRole that has just succeeded, since the clan is used unchecked.
void giveRole(Session& session, int id, int role) {
    Clan& clan = *clanOf(session);
    if (role == expelled) return dismiss(session, clan, id);
    // Removed in each case, then put back for a deputy; this alone makes a plain member.
    clan.deputies.erase(id);
    if (role == deputy) clan.deputies.insert(id);
    if (role == leader) {
        // Leading means standing first, so the two swap places: with 7, 9 and 12, giving it to 12
        // leaves 12, 9 and 7. The old leader's role changes as well and is shown, too.
        std::iter_swap(clan.members.begin(), std::ranges::find(clan.members, id));
        showMember(session, clan, session.visitor->id);
    }
    showMember(session, clan, id);
}

// The kind must match, too. A request to join that has been answered is found no more, so a second
// answer does nothing.
ClanNote* findNote(Clan& clan, int id, int kind) {
    const auto note = std::ranges::find(clan.notes, id, &ClanNote::id);
    return note == clan.notes.end() || note->kind != kind ? nullptr : &*note;
}

void offerIcons(Session& session, int action) {
    ByteWriter out;
    writeBytes(out, {action, pictures::flagCount});
    for (int icon = 0; icon < pictures::flagCount; ++icon) {
        out.writeByte(icon);
        out.writeUTF("Cờ số " + std::to_string(icon + 1));
        writeInts(out, {goldForIcon(icon), gemsForIcon(icon)});
    }
    session.send(Cmd::clanCreateOrEdit, out);
}

}  // namespace

Clans::Clans() {
    // The returned reference is used up within the statement, before the next found() adds to the
    // list.
    found("Hội Diều Sáo", 2, firstPasserby).members.push_back(firstPasserby + 3);
    found("Xóm Chài Nhỏ", 5, firstPasserby + 1).members.push_back(firstPasserby + 4);
    all[0].slogan = "Gió lên là chạy!";
    all[1].slogan = "Cá nhiều, lưới chắc";
}

Clan* Clans::find(int id) {
    // The id is the place in the list plus one: 2 means all[1]. Clans therefore can't be removed
    // or reordered, and one without members stays where it is.
    return id >= 1 && id <= std::ssize(all) ? &all[static_cast<std::size_t>(id - 1)] : nullptr;
}

int Clans::clanOf(int personId) const {
    const auto own = std::ranges::find_if(
        all, [personId](const Clan& clan) { return std::ranges::count(clan.members, personId) > 0; });
    return own == all.end() ? -1 : own->id;
}

Clan& Clans::found(const std::string& name, int icon, int leaderId) {
    const int id = static_cast<int>(all.size()) + 1;
    return all.emplace_back(Clan{id, name, "Cùng nhau vui chơi", icon, {leaderId}, {}, {}});
}

void onClanSearch(Session& session, ByteReader& in) {
    const auto plain = [](const std::string& name) { return lowerCase(withoutMarks(name)); };
    const std::string wanted = plain(in.readUTF());
    constexpr std::size_t mostShown = 100;
    std::vector<const Clan*> found;
    // Clans without members are left out, as their first member is read below. An empty search is
    // contained in every name and lists them all, up to 100, which still fits the byte for the
    // count.
    for (const Clan& clan : session.server.clans.all)
        if (!clan.members.empty() && found.size() < mostShown &&
            plain(clan.name).find(wanted) != std::string::npos)
            found.push_back(&clan);
    ByteWriter out;
    out.writeByte(static_cast<int>(found.size()));
    for (const Clan* clan : found) {
        out.writeInt(clan->id);
        writeClan(out, *clan, portraitOf(session.server, clan->members.front()).name);
        out.writeInt(static_cast<int>(std::time(nullptr)));
    }
    session.send(Cmd::clanSearch, out);
}

void onClanEdit(Session& session, ByteReader& in) {
    enum { iconsForNew = 1, create = 2, iconsForOwn = 3, edit = 4 };
    const int action = in.readByte();
    if (action == iconsForNew || action == iconsForOwn) return offerIcons(session, action);
    const int icon = in.readUnsignedByte();
    // The name for a new clan, the slogan for an existing one.
    const std::string text = in.readUTF();
    if (icon >= pictures::flagCount) return;
    Clan* clan = clanOf(session);
    if (action == create && !clan) {
        if (trimmed(text).empty()) return session.tell("Bang cần có tên.");
        // Paid after the checks of emblem and name, so a refused request costs nothing.
        if (!payForIcon(session, icon)) return;
        belongTo(session, &session.server.clans.found(text, icon, session.visitor->id));
        return sendOwnClan(session);
    }
    if (action != edit || !clan || roleIn(*clan, session.visitor->id) != leader) return;
    // Keeping the emblem is free, so a slogan alone can be changed without paying; an empty text
    // keeps the old slogan.
    if (icon != clan->icon && !payForIcon(session, icon)) return;
    clan->icon = icon;
    if (!text.empty()) clan->slogan = text;
    ByteWriter out;
    writeBytes(out, {edit, clan->icon});
    out.writeUTF(clan->slogan);
    session.send(Cmd::clanCreateOrEdit, out);
    forEachMember(session, *clan, showFinery);
}

void onClanMembers(Session& session, ByteReader& in) {
    const Clan* clan = session.server.clans.find(in.readInt());
    if (!clan) return;
    ByteWriter out;
    out.writeByte(static_cast<int>(clan->members.size()));
    for (const int id : clan->members) writeMember(out, session.server, *clan, id);
    session.send(Cmd::clanMembers, out);
}

void onClanNote(Session& session, ByteReader& in) {
    const int kind = in.readByte();
    const Visitor& who = *session.visitor;
    Clan* clan = clanOf(session);
    if (kind == askToJoin) {
        Clan* wanted = session.server.clans.find(in.readInt());
        if (!wanted || clan || wanted->members.empty()) return;
        // If the accounts don't hold the leader, nobody could answer the request, so the person
        // joins at once.
        if (!session.server.accounts.findPlayer(wanted->members.front())) return join(session, *wanted);
        // Asking again gets the same reply but adds no second note.
        if (!isAskedAlready(*wanted, kind, who.id)) post(session, *wanted, {0, kind, who.id, who.name, ""});
        return hint(session, "Đã gửi lời xin vào " + wanted->name);
    }
    if (!clan) return;
    if (kind == said) post(session, *clan, {0, kind, who.id, who.name, in.readUTF()});
    if (kind != askForBeans) return;
    if (isAskedAlready(*clan, kind, who.id)) return hint(session, "Bạn đã xin đậu rồi");
    post(session, *clan, {0, kind, who.id, who.name, ""});
}

void onClanLeave(Session& session, ByteReader&) {
    Clan* clan = clanOf(session);
    if (!clan) return;
    // Just the id is kept while the question is open. The clan is looked up again on the answer,
    // because the person may have left or changed clans by then.
    askFirst(session, "Bạn có chắc muốn rời bang " + clan->name + "?", [id = clan->id](Session& leaving) {
        Clan* left = clanOf(leaving);
        if (!left || left->id != id) return;
        dismiss(leaving, *left, leaving.visitor->id);
    });
}

/// The answer names the clan and who has invited.
void onClanInvitation(Session& session, ByteReader& in) {
    enum { invite, agree, refuse };
    const int action = in.readByte();
    // A person's id when inviting, the clan's id when answering.
    const int first = in.readInt();
    LivingWorld& world = *session.server.world;
    const Visitor& who = *session.visitor;
    if (action == invite) {
        const Clan* clan = clanOf(session);
        const Person* other = world.findPerson(*who.place, first);
        if (!clan || roleIn(*clan, who.id) == member) return;
        if (!other) return session.tell("Người này không ở đây.");
        Session* asked = world.findSession(first);
        // Someone in the place without a session can't answer, so they are turned down like one
        // who has a clan.
        if (!asked || other->clan != -1) return session.tell(other->name + " không thể vào bang.");
        ByteWriter out;
        out.writeUTF(who.name + " mời bạn vào bang " + clan->name);
        writeInts(out, {clan->id, who.id});
        asked->send(Cmd::clanInvite, out);
        return hint(session, "Đã mời " + other->name + " vào bang");
    }
    const int inviter = in.readInt();
    Clan* clan = session.server.clans.find(first);
    // Judged by the clan as it is now: the inviter must still belong to it and be leader or
    // deputy. The count comes before roleIn, which needs a clan with members.
    const bool isMeant =
        clan && std::ranges::count(clan->members, inviter) && roleIn(*clan, inviter) != member;
    if (!isMeant || clanOf(session)) return session.tell("Lời mời đã hết hạn.");
    if (action == agree) return join(session, *clan);
    if (Session* other = world.findSession(inviter)) hint(*other, who.name + " đã từ chối vào bang");
}

void onClanBeans(Session& session, ByteReader& in) {
    constexpr int bean = 0;
    Clan* clan = clanOf(session);
    ClanNote* note = clan ? findNote(*clan, in.readInt(), askForBeans) : nullptr;
    if (!note || note->authorId == session.visitor->id || note->beans >= askedBeans) return;
    const auto given = std::ranges::find(session.visitor->player->bag, bean, &BagSlot::itemId);
    if (given == session.visitor->player->bag.end()) return hint(session, "Bạn không còn đậu");
    Player* author = session.server.accounts.findPlayer(note->authorId);
    // The bean reaches the author before it is taken from the giver, so a full bag costs nobody
    // anything. The author is found through the accounts and needs no session; one who has it gets
    // the new bag below.
    if (!author || !putInto(author->bag, {bean, 1}, true))
        return hint(session, "Hành trang của " + note->author + " đã đầy");
    takeFrom(*given, 1);
    sendBag(session);
    // The fifth bean completes the request, and further ones are refused above.
    ++note->beans;
    show(session, *clan, *note);
    ++clan->beansGiven[session.visitor->id];
    ++clan->beansReceived[note->authorId];
    for (const int id : {session.visitor->id, note->authorId}) showMember(session, *clan, id);
    Session* present = session.server.world->findSession(note->authorId);
    if (!present) return;
    sendBag(*present);
    hint(*present, session.visitor->name + " đã cho bạn một hạt đậu");
}

/// The request becomes a line that says how it ended.
void onClanJoinAnswer(Session& session, ByteReader& in) {
    constexpr int agree = 0;
    Clan* clan = clanOf(session);
    ClanNote* note = clan ? findNote(*clan, in.readInt(), askToJoin) : nullptr;
    if (!note || roleIn(*clan, session.visitor->id) != leader) return;
    const bool isWelcome = in.readByte() == agree;
    Session* asking = session.server.world->findSession(note->authorId);
    // Returns before the note is changed, so the leader can accept later. A refusal goes through
    // even without a session.
    if (isWelcome && !asking) return session.tell("Người này đang offline.");
    const bool isFree = asking && !clanOf(*asking);
    // Turned into an ordinary line before it is shown, which also closes it for findNote.
    note->kind = said;
    note->text = isWelcome && isFree ? "đã vào bang" : "chưa vào được bang";
    show(session, *clan, *note);
    if (!isFree) return;
    if (isWelcome) return join(*asking, *clan);
    hint(*asking, clan->name + " đã từ chối bạn");
}

/// Others see at once what has become of a member. What can't be taken back is asked first.
void onClanRole(Session& session, ByteReader& in) {
    const int id = in.readInt(), role = in.readByte();
    if (!mayGiveRole(session, id, role)) return;
    // Making someone a deputy or a plain member can be undone and happens without a question.
    if (role != expelled && role != leader) return giveRole(session, id, role);
    const std::string name = portraitOf(session.server, id).name;
    askFirst(session,
             "Bạn có chắc muốn " +
                 (role == leader ? "phong " + name + " làm bang chủ?" : "loại " + name + " khỏi bang?"),
             [=](Session& asked) {
                 // Checked again, because roles and members may have changed while the question
                 // was open.
                 if (mayGiveRole(asked, id, role)) giveRole(asked, id, role);
             });
}

void onClanIcon(Session& session, ByteReader& in) {
    const int icon = in.readUnsignedByte();
    ByteWriter out;
    writeBytes(out, {0, 1});
    writeShorts(out, {0, icon});
    // The remainder keeps the picture within the flags, whatever byte the client sends.
    out.writeInt(pictures::flags + icon % pictures::flagCount);
    session.send(Cmd::recordFrames, out);
}

}  // namespace practice
