#include <array>
#include <string>
#include <vector>

#include "practice/accounts.h"
#include "practice/requests.h"
#include "practice/session.h"
#include "practice/world_tables.h"
#include "protocol/command_codes.h"

namespace practice {

namespace {

void writeShorts(ByteWriter& out, std::initializer_list<int> values) {
    for (const int value : values) out.writeShort(value);
}

void writeBytes(ByteWriter& out, std::initializer_list<int> values) {
    for (const int value : values) out.writeByte(value);
}

int firstSkill(int race) {
    for (const SkillKind& kind : skillKinds())
        if (kind.race == race && !kind.levels.empty()) return kind.levels.front().id;
    return 0;
}

void sendOwnCharacter(Session& session, const Player& player) {
    constexpr int slots[] = {10, 20, 20};  // worn, bag, box
    ByteWriter out;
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
    out.writeLong(2000);
    for (const int money : {20, 20}) out.writeInt(money);
    for (const int count : slots) {
        out.writeByte(count);
        for (int i = 0; i < count; ++i) out.writeShort(-1);  // empty
    }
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

void sendTask(Session& session, const MapPlan& plan) {
    ByteWriter out;
    out.writeShort(0);
    out.writeByte(0);
    out.writeUTF("Ngày đầu tiên");
    out.writeUTF("Hãy đi một vòng và làm quen với mọi người.");
    out.writeByte(1);
    out.writeUTF("Chào hàng xóm");
    out.writeByte(plan.npcs.empty() ? -1 : plan.npcs.front().id);
    out.writeShort(plan.id);
    out.writeUTF("Ai cũng vui khi có người mới đến.");
    session.send(Cmd::taskGet, out);
}

void writeMonster(ByteWriter& out, const Spot& spot, const Monster& kind) {
    writeBytes(out, {0, 0, 0, 0, 0});
    writeBytes(out, {spot.id, 0});
    out.writeInt(kind.hp);
    out.writeByte(0);
    out.writeInt(kind.hp);
    writeShorts(out, {spot.x, spot.y});
    writeBytes(out, {5, 0, 0});  // it stands ready
}

void sendMap(Session& session, const MapPlan& plan) {
    const std::vector<Monster> kinds = monsters();
    ByteWriter out;
    writeBytes(out, {plan.id, plan.region, plan.tileSet, plan.backdrop, 0});
    out.writeUTF(mapName(plan.id));
    out.writeByte(0);
    writeShorts(out, {plan.start.x, plan.start.y});
    out.writeByte(static_cast<int>(plan.exits.size()));
    for (const MapExit& exit : plan.exits) {
        writeShorts(out, {exit.x1, exit.y1, exit.x2, exit.y2});
        writeBytes(out, {exit.isDoor, 0});
        out.writeUTF(mapName(exit.map));
    }
    out.writeByte(static_cast<int>(plan.monsters.size()));
    for (const Spot& spot : plan.monsters)
        writeMonster(out, spot, kinds.at(static_cast<std::size_t>(spot.id)));
    out.writeByte(0);
    out.writeByte(static_cast<int>(plan.npcs.size()));
    for (const Spot& spot : plan.npcs) {
        out.writeByte(0);
        writeShorts(out, {spot.x, spot.y});
        out.writeByte(spot.id);
        out.writeShort(-1);
    }
    out.writeByte(0);  // nothing lies on the ground
    out.writeShort(static_cast<int>(plan.scenery.size()));
    for (const Spot& spot : plan.scenery) writeShorts(out, {spot.id, spot.x, spot.y});
    out.writeShort(0);
    writeBytes(out, {0, 0, 0});
    session.send(Cmd::mapEnter, out);
}

}  // namespace

void enterWorld(Session& session, const Player& player) {
    constexpr std::array homes = {0, 7, 14};  // by race
    const std::vector<MapPlan> plans = mapPlans();
    const MapPlan* home = findMap(plans, homes.at(static_cast<std::size_t>(player.race)));
    if (!home) return;
    sendOwnCharacter(session, player);
    sendStats(session, player);
    sendSkillBars(session);
    sendTask(session, *home);
    sendMap(session, *home);
}

}  // namespace practice
