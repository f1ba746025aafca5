/*
 * Carries out what a player in the world asks for. Handlers that need fields read them from the
 * payload in the client's order, then call the living world or change the visitor and his player.
 * Moving, picking up and attacking first look at `hasArrived`, so that a message sent before a
 * change of map has no effect on the new one.
 */
#include <array>
#include <string>

#include "base/byte_reader.h"
#include "practice/server/belongings.h"
#include "practice/server/living_world.h"
#include "practice/server/place_messages.h"
#include "practice/server/requests.h"
#include "practice/server/server.h"
#include "practice/server/session.h"
#include "practice/server/story.h"
#include "requests/command_codes.h"

namespace practice {

namespace {

LivingWorld& worldOf(Session& session) {
    return *session.server.world;
}

// Reads `beasts` one-byte numbers, then four-byte ids of people while more than four bytes are
// left, so that a closing byte is never taken for part of an id. After a count of 2, a payload
// with two beasts, one person and the side has 7 bytes: two go to beasts, 5 > 4 lets one id
// through, and 1 is left.
void attackListed(Session& session, ByteReader& in, int beasts) {
    constexpr int idBytes = 4;
    if (!session.visitor->hasArrived) return;  // it was meant for somebody on the last map
    for (int i = 0; i < beasts; ++i) worldOf(session).attackBeast(session, in.readByte());
    while (in.available() > idBytes) worldOf(session).attackPerson(session, in.readInt());
}

}  // namespace

void onMapShown(Session& session, ByteReader&) {
    worldOf(session).showPlace(session);
    challengeSoughtOut(session);
    showTheWay(session);
}

void onMove(Session& session, ByteReader& in) {
    if (!session.visitor->hasArrived) return;  // it set out on the last map
    in.readByte();
    // Read in a statement of its own, because C++ doesn't fix the order in which arguments are
    // evaluated. Without a second short the player keeps his height.
    const int x = in.readShort();
    worldOf(session).move(session, x, in.available() > 0 ? in.readShort() : session.visitor->y);
}

void onExit(Session& session, ByteReader&) {
    worldOf(session).goThroughExit(session);
}

void onZoneListRequest(Session& session, ByteReader&) {
    worldOf(session).listZones(session);
}

void onZoneChange(Session& session, ByteReader& in) {
    worldOf(session).changeZone(session, in.readByte());
}

void onPickUp(Session& session, ByteReader& in) {
    if (!session.visitor->hasArrived) return;  // it lay on the last map
    worldOf(session).pickUp(session, in.readShort());
}

void onChat(Session& session, ByteReader& in) {
    worldOf(session).say(session, in.readUTF());
}

/// The last byte is the side that the player faces.
void onBeastAttack(Session& session, ByteReader& in) {
    attackListed(session, in, in.available() - 1);
}

void onPersonAttack(Session& session, ByteReader& in) {
    attackListed(session, in, 0);
}

void onMixedAttack(Session& session, ByteReader& in) {
    attackListed(session, in, in.readByte());
}

void onWakeUp(Session& session, ByteReader&) {
    constexpr int price = 1;
    // Only the dead pay: a repeated request after the revival costs nothing.
    if (session.visitor->hp > 0) return;
    if (!pay(*session.visitor->player, 0, price))
        return hint(session, "Bạn không đủ ngọc, hãy chọn \"Về nhà\"");
    sendMoney(session);
    worldOf(session).revive(session);
}

void onReturnHome(Session& session, ByteReader&) {
    worldOf(session).returnHome(session);
}

void onSkillChoice(Session& session, ByteReader& in) {
    const int templateId = in.readShort();
    // The pose is the id of the kind's first level, whereas `chosenSkill` holds the id of the kind
    // itself.
    for (const SkillKind& kind : skillKinds())
        if (kind.id == templateId) session.visitor->pose = kind.levels.front().id;
    session.visitor->player->chosenSkill = templateId;
}

void onSkillBar(Session& session, ByteReader& in) {
    constexpr int mostSlots = 10;
    // A longer bar is ignored and the old one stays.
    if (in.available() <= mostSlots) session.visitor->player->skillBar = in.readBytes(in.available());
}

void onSkillPhase(Session& session, ByteReader& in) {
    constexpr int transformation = 6;
    const int phase = in.readByte();
    phase == transformation ? worldOf(session).transform(session) : worldOf(session).cast(session, phase);
}

void onLevelNamesRequest(Session& session, ByteReader&) {
    constexpr std::array ranks = {"Tập sự", "Thành thạo", "Tinh thông", "Cao thủ", "Bậc thầy"};
    constexpr int steps = 4;
    ByteWriter out;
    // The count goes first: 5 ranks of 4 steps announce 20 names, from "Tập sự cấp 1" to "Bậc thầy
    // cấp 4".
    out.writeByte(static_cast<int>(ranks.size()) * steps);
    for (const std::string rank : ranks)
        for (int step = 1; step <= steps; ++step) out.writeUTF(rank + " cấp " + std::to_string(step));
    session.send(Cmd::levelCaptions, out);
}

}  // namespace practice
