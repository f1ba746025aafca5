/*
 * Writes the messages from which a client draws a place and the people in it: the whole map on
 * entering, a person with all his looks, a change of looks, and a step. The values go out without
 * names, so their order and width are the format, and zeros that look idle hold a place in it. The
 * small writers are shared: a change in writePerson or writeHat alters both messages about a
 * person's looks.
 */
#include "practice/server/place_messages.h"

#include <string>

#include "practice/world/looks.h"
#include "practice/world/tables.h"

namespace practice {

namespace {

void writeBeast(ByteWriter& out, const Beast& beast) {
    constexpr int stands = 5, gone = 0;
    writeBytes(out, {0, 0, 0, 0, 0});
    writeBytes(out, {beast.kind, 0});
    out.writeInt(beast.hp);
    out.writeByte(0);
    out.writeInt(beast.hpMax);
    writeShorts(out, {beast.home.x, beast.home.y});
    // The state follows from the hp alone: above zero the beast stands (5), otherwise it is gone
    // (0), though it remains in the list.
    writeBytes(out, {beast.hp > 0 ? stands : gone, 0, beast.kind == greatMonster});
}

void writeExit(ByteWriter& out, const MapExit& exit) {
    writeShorts(out, {exit.x1, exit.y1, exit.x2, exit.y2});
    writeBytes(out, {exit.isDoor, 0});
    out.writeUTF(mapName(exit.map));
}

void writeNpc(ByteWriter& out, const Spot& npc) {
    constexpr int noPortrait = -1;
    // The id is the position in the table of npcs; at() throws for one outside it. A thing has no
    // portrait and gets -1.
    const int head = npcs().at(static_cast<std::size_t>(npc.id)).head;
    out.writeByte(0);
    writeShorts(out, {npc.x, npc.y});
    out.writeByte(npc.id);
    out.writeShort(isThing(npc.id) ? noPortrait : portraitPicture(head));
}

void writeGroundItem(ByteWriter& out, const GroundItem& item) {
    constexpr int nobody = -1;
    writeShorts(out, {item.id, item.itemId, item.x, item.y});
    out.writeInt(nobody);
}

// The number goes first, as one byte, so a list can announce 255 things at most. Scenery and
// effects are counted with a short and don't use this.
template <class Things, class Write>
void writeEach(ByteWriter& out, const Things& things, Write write) {
    out.writeByte(static_cast<int>(things.size()));
    for (const auto& thing : things) write(out, thing);
}

void writeMapEffects(ByteWriter& out, const MapPlan& plan) {
    constexpr const char* behindPeople = ".2.";
    out.writeShort(1 + static_cast<int>(plan.effects.size()));
    out.writeUTF("beff");
    out.writeUTF(std::to_string(plan.weather));
    for (const Spot& spot : plan.effects) {
        out.writeUTF("eff");
        out.writeUTF(std::to_string(spot.id) + behindPeople + std::to_string(spot.x) + "." +
                     std::to_string(spot.y));
    }
}

}  // namespace

void writeBytes(ByteWriter& out, std::initializer_list<int> values) {
    for (const int value : values) out.writeByte(value);
}

void writeShorts(ByteWriter& out, std::initializer_list<int> values) {
    for (const int value : values) out.writeShort(value);
}

void writeInts(ByteWriter& out, std::initializer_list<int> values) {
    for (const int value : values) out.writeInt(value);
}

/// Who comes by vehicle is let down from the sky.
int heightOf(int y, int vehicle) {
    // Zero is the top of the map: a y of 336 stays 336 on foot and becomes 0 with any vehicle.
    return vehicle == 0 ? y : 0;
}

// The spot is passed in by the caller and is where the receiver lands; the lists come from the
// plan for what is fixed and from the place for beasts and items, which change.
ByteWriter mapMessage(const Place& place, Spot at, int vehicle) {
    const MapPlan& plan = *place.plan;
    ByteWriter out;
    writeBytes(out, {plan.id, plan.region, plan.tileSet, plan.backdrop, 0});
    out.writeUTF(mapName(plan.id));
    out.writeByte(place.zone);
    writeShorts(out, {at.x, heightOf(at.y, vehicle)});
    writeEach(out, plan.exits, writeExit);
    writeEach(out, place.beasts, writeBeast);
    out.writeByte(0);
    writeEach(out, plan.npcs, writeNpc);
    writeEach(out, place.items, writeGroundItem);
    out.writeShort(static_cast<int>(plan.scenery.size()));
    for (const Spot& spot : plan.scenery) writeShorts(out, {spot.id, spot.x, spot.y});
    writeMapEffects(out, plan);
    writeBytes(out, {0, vehicle, 0});  // background variant before it, then an ordinary map
    return out;
}

/// From the id to what makes others see how somebody looks and stands.
void writePerson(ByteWriter& out, const Person& who) {
    writeInts(out, {who.id, who.clan});
    writeBytes(out, {1, 0, static_cast<int>(who.fighting), who.race, who.race});
    out.writeShort(who.head);
    out.writeUTF(who.name);
    for (const int hp : {who.hp, who.hpMax}) out.writeLong(hp);
    writeShorts(out, {who.body, who.leg});
    writeBytes(out, {who.finery.backpack, 0});
    writeShorts(out, {who.x, heightOf(who.y, who.vehicle), 0, 0});
    out.writeByte(0);  // no timed effects
}

void writeHat(ByteWriter& out, const Person& who) {
    constexpr int noAura = -1;
    out.writeShort(noAura);
    out.writeByte(0);
    out.writeShort(who.finery.hat);
}

// The full message: it alone carries vehicle, mount and flag.
ByteWriter personMessage(const Person& who) {
    ByteWriter out;
    writePerson(out, who);
    writeBytes(out, {who.vehicle, 0});  // no other shape
    out.writeShort(who.finery.mount);
    writeBytes(out, {who.flag, 0});
    writeHat(out, who);
    writeBytes(out, {0, 0});
    return out;
}

// Opens with the kind of record and leaves out vehicle, mount and flag, so a change in one of
// these doesn't show through it.
ByteWriter looksMessage(const Person& who) {
    constexpr int record = 7;
    ByteWriter out;
    out.writeByte(record);
    writePerson(out, who);
    writeHat(out, who);
    return out;
}

// Sends the real height, without the start in the sky that heightOf gives to arrivals by vehicle.
ByteWriter positionMessage(const Person& who) {
    ByteWriter out;
    out.writeInt(who.id);
    writeShorts(out, {who.x, who.y});
    return out;
}

}  // namespace practice
