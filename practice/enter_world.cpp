/*
 * Sends a player all that comes before the first map: the character, the stats, the skill bars and
 * the first task, and then lets the world take over. Each message is a row of fields without
 * names, so the order and width of the writes are the format itself. Much of it is fixed; the
 * player supplies such things as name, race, power, money and bag.
 */
#include <string>

#include "practice/accounts.h"
#include "practice/living_world.h"
#include "practice/place_messages.h"
#include "practice/requests.h"
#include "practice/server.h"
#include "practice/session.h"
#include "practice/world_tables.h"
#include "protocol/command_codes.h"

namespace practice {

namespace {

int firstSkill(int race) {
    // Kinds without levels are passed over, so front is never taken from an empty list; 0 means
    // that none was found.
    for (const SkillKind& kind : skillKinds())
        if (kind.race == race && !kind.levels.empty()) return kind.levels.front().id;
    return 0;
}

void writeEmptySlots(ByteWriter& out, int count) {
    // The count goes first and must equal the number of -1 entries that follow.
    out.writeByte(count);
    for (int i = 0; i < count; ++i) out.writeShort(BagSlot::empty);
}

void sendOwnCharacter(Session& session, const Player& player) {
    ByteWriter out;
    // The same command also carries the skill bars: 0 leads this message, 61 leads those.
    out.writeByte(0);
    out.writeInt(player.id);
    writeBytes(out, {0, player.race});
    out.writeShort(player.head);
    out.writeUTF(player.name);
    writeBytes(out, {0, 0});
    out.writeLong(player.power);
    writeShorts(out, {1, 1});  // what comes back by itself
    writeBytes(out, {player.race, 1});
    out.writeShort(firstSkill(player.race));
    out.writeLong(player.gold);
    for (const int money : {player.rubies, player.gems}) out.writeInt(money);
    writeEmptySlots(out, 10);  // worn
    writeBag(out, player);
    writeEmptySlots(out, 20);        // box
    writeShorts(out, {0, 0, 0, 0});  // no avatars, no icons
    out.writeByte(0);
    out.writeInt(0);
    out.writeByte(0);
    out.writeShort(-1);
    out.writeByte(0);
    out.writeShort(-1);
    out.writeByte(0);
    session.send(Cmd::ownCharacter, out);
}

void sendStats(Session& session, const Player& player) {
    // The same for everybody: health and energy go out three times each, and only power is read
    // from the player.
    constexpr int health = 200, energy = 100, damage = 15;
    ByteWriter out;
    for (const int value : {health, energy}) out.writeLong(value);
    out.writeInt(damage);
    for (const int value : {health, energy, health, energy}) out.writeLong(value);
    writeBytes(out, {5, 20, 20, 1});  // speed, then what a point of potential raises
    out.writeInt(damage);
    out.writeInt(0);
    out.writeByte(0);
    out.writeLong(player.power);
    out.writeShort(100);
    out.writeInt(0);
    out.writeByte(0);
    for (int i = 0; i < 7; ++i) out.writeInt(0);
    writeBytes(out, {0, 0, 0, 0});
    for (int i = 0; i < 2; ++i) out.writeInt(0);
    session.send(Cmd::myStats, out);
}

void sendSkillBars(Session& session) {
    for (const char* bar : {"KSkill", "OSkill", "CSkill"}) {
        ByteWriter out;
        out.writeByte(61);
        out.writeUTF(bar);
        out.writeInt(0);
        session.send(Cmd::ownCharacter, out);
    }
}

void sendTask(Session& session, int race) {
    // Race 2, for example, gets neighbour 15 and map 14.
    constexpr int firstNeighbour = 13, mapsOfRace = 7;
    ByteWriter out;
    out.writeShort(0);
    out.writeByte(0);
    out.writeUTF("Ngày đầu tiên");
    out.writeUTF("Hãy đi một vòng và làm quen với mọi người.");
    out.writeByte(1);
    out.writeUTF("Chào hàng xóm");
    out.writeByte(firstNeighbour + race);
    out.writeShort(mapsOfRace * race);
    out.writeUTF("Ai cũng vui khi có người mới đến.");
    session.send(Cmd::taskGet, out);
}

}  // namespace

void enterWorld(Session& session, Player& player) {
    sendOwnCharacter(session, player);
    sendStats(session, player);
    sendSkillBars(session);
    sendTask(session, player.race);
    // Comes last, so the character's own messages are sent before anything the world sends on
    // entry.
    session.server.world->enter(session, player);
}

}  // namespace practice
