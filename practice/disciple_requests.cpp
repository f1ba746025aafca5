/*
 * Tells a player about the disciple and takes orders for him. An order is kept in the player and
 * goes out with the next full description; giving one is answered only by a hint. Both need a
 * session whose visitor has a player.
 */
#include <array>
#include <string>

#include "base/byte_reader.h"
#include "practice/belongings.h"
#include "practice/living_world.h"
#include "practice/place_messages.h"
#include "practice/requests.h"
#include "practice/session.h"
#include "practice/world_looks.h"
#include "protocol/command_codes.h"

namespace practice {

void sendDisciple(Session& session) {
    constexpr int learnedSkills = 1, lockedSkills = 2;
    const Player& player = *session.visitor->player;
    ByteWriter out;
    out.writeByte(2);
    out.writeShort(firstTownHead + 8);
    writeSlots(out, player.discipleWorn);
    for (const int value : {150, 150, 80, 80}) out.writeLong(value);
    out.writeInt(12);
    out.writeUTF("Mầm Nhỏ");
    out.writeUTF("Tập sự cấp 2");
    for (const int value : {1500, 900}) out.writeLong(value);
    out.writeByte(player.discipleOrder);
    writeShorts(out, {90, 100});
    out.writeByte(1);
    out.writeShort(3);
    // The count must match the entries after it: one skill id, then two of -1, each with the text
    // of what it needs.
    out.writeByte(learnedSkills + lockedSkills);
    // Takes the first kind in the map, so the player must own a skill.
    out.writeShort(skillId(player.skills.begin()->first, 1));
    for (int i = 0; i < lockedSkills; ++i) {
        out.writeShort(-1);
        out.writeUTF("Cần " + std::to_string(10 * (i + 1)) + "k sức mạnh");
    }
    session.send(Cmd::discipleInfo, out);
}

void onDisciple(Session& session, ByteReader&) {
    sendDisciple(session);
}

void onDiscipleOrder(Session& session, ByteReader& in) {
    constexpr std::array answers = {"Con theo sát đây!", "Con sẽ bảo vệ thầy!", "Xông lên!",
                                    "Con về nhà nhé."};
    const auto order = static_cast<std::size_t>(in.readUnsignedByte());
    // The byte cannot be negative, so only the upper end needs a check: 4 and above leave the old
    // order standing.
    if (order >= answers.size()) return session.tell("Mầm Nhỏ chưa biết làm điều đó.");
    session.visitor->player->discipleOrder = static_cast<int>(order);
    hint(session, std::string("Mầm Nhỏ: ") + answers[order]);
}

}  // namespace practice
