/*
 * Shows the panels of a player's two disciples and takes the orders given to them. Both panels
 * share the record that writeDisciple builds, and both kinds of order pass through giveOrder,
 * which stores them in the Player. Only the first disciple's orders go on to the LivingWorld,
 * which places, dismisses or fuses it.
 */
#include <array>
#include <span>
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

/// The two of them differ in how wide their numbers are sent.
void writeDisciple(ByteWriter& out, const Player& player, std::span<const BagSlot> worn, int head,
                   const std::string& name, bool isSecond) {
    constexpr int learnedSkills = 1, lockedSkills = 2;
    out.writeShort(head);
    writeSlots(out, worn);
    for (const int value : {150, 150, 80, 80}) isSecond ? out.writeInt(value) : out.writeLong(value);
    out.writeInt(12);
    out.writeUTF(name);
    out.writeUTF("Tập sự cấp 2");
    for (const int value : {1500, 900}) out.writeLong(value);
    out.writeByte(isSecond ? player.secondDiscipleOrder : player.discipleOrder);
    writeShorts(out, {90, 100});
    out.writeByte(1);
    out.writeShort(3);
    out.writeByte(learnedSkills + lockedSkills);
    // The one learned skill is the master's own first skill at level 1, so the master must have at
    // least one skill.
    out.writeShort(skillId(player.skills.begin()->first, 1));
    for (int i = 0; i < lockedSkills; ++i) {
        out.writeShort(-1);
        // The first locked skill asks for 10'000 and the second for 20'000.
        out.writeUTF("Cần " + formatThousands(10'000 * (i + 1)) + " sức mạnh");
    }
}

constexpr int discipleRecord = 2;

// The pointer to member picks whose order is set. An order is an index into answers, so 0 to 3 are
// stored; from 4 on it is refused and the old order stays.
void giveOrder(Session& session, const std::string& name, int Player::*order, ByteReader& in) {
    constexpr std::array answers = {"Con theo sát đây!", "Con sẽ bảo vệ sư phụ!", "Xông lên!",
                                    "Con về nhà nhé."};
    const auto given = static_cast<std::size_t>(in.readUnsignedByte());
    if (given >= answers.size()) return session.tell(name + " chưa biết làm điều đó.");
    session.visitor->player->*order = static_cast<int>(given);
    hint(session, name + ": " + answers[given]);
}

}  // namespace

void sendDisciple(Session& session) {
    const Player& player = *session.visitor->player;
    ByteWriter out;
    out.writeByte(discipleRecord);
    writeDisciple(out, player, player.discipleWorn, discipleHead, discipleName, false);
    session.send(Cmd::discipleInfo, out);
}

void sendSecondDisciple(Session& session) {
    const Player& player = *session.visitor->player;
    ByteWriter out;
    out.writeByte(discipleRecord);
    writeInts(out, {150, 80, 12, 1, 3});
    writeDisciple(out, player, player.secondDiscipleWorn, firstTownHead + 10, "Bông Nhỏ", true);
    session.send(Cmd::secondDiscipleInfo, out);
}

void onSecondDisciple(Session& session, ByteReader& in) {
    constexpr int show = 0;
    // A 0 asks for the panel; after another value the next byte is the order.
    if (in.readByte() == show) return sendSecondDisciple(session);
    giveOrder(session, "Bông Nhỏ", &Player::secondDiscipleOrder, in);
}

void onDisciple(Session& session, ByteReader&) {
    sendDisciple(session);
}

void onDiscipleOrder(Session& session, ByteReader& in) {
    constexpr int fuse = 4, fuseForGood = 5;
    LivingWorld& world = *session.server.world;
    // Reading from a copy leaves the byte in place for giveOrder, which reads it again from in.
    ByteReader order = in;
    const int given = order.readByte();
    // These two are caught here because giveOrder knows no answer for 4 and 5.
    if (given == fuse || given == fuseForGood) return world.fuse(session, given);
    giveOrder(session, discipleName, &Player::discipleOrder, in);
    // Must follow giveOrder, since callDisciple acts on the order just stored.
    world.callDisciple(session);
}

/// The client has shown how the two become one.
void onFusion(Session& session, ByteReader&) {
    // Unless it was ordered home, the disciple is still standing there after LivingWorld::fuse,
    // and this takes it away.
    session.server.world->sendDiscipleAway(session);
}

}  // namespace practice
