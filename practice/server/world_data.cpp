/*
 * Turns the world's tables into the byte strings that the client reads. Each builder fetches a
 * table, writes how many records follow and then writes the fields one after another with no tags,
 * so the order and width of every write is the format itself: a field added, dropped or widened
 * shifts all that comes after it. The data, map, skill and item messages open with their number
 * from worldVersions, which has to change along with their contents, or clients go on using the
 * table they kept.
 */
#include "practice/server/world_data.h"

#include <algorithm>

#include "base/byte_writer.h"
#include "practice/world/looks.h"
#include "practice/world/tables.h"

namespace practice {

namespace {

// The writer takes int while size() is unsigned; the cast here spares each caller its own. Nothing
// checks that the count fits the byte or short it is then written to.
int sizeOf(const auto& list) {
    return static_cast<int>(list.size());
}

void writeShorts(ByteWriter& out, const std::vector<int>& values) {
    out.writeShort(sizeOf(values));
    for (const int value : values) out.writeShort(value);
}

// Each inner list carries its own count, so the lists may differ in length: {{5, 6}, {7}} becomes
// the shorts 2, 2, 5, 6, 1, 7.
void writeShortLists(ByteWriter& out, const std::vector<std::vector<int>>& lists) {
    out.writeShort(sizeOf(lists));
    for (const std::vector<int>& list : lists) writeShorts(out, list);
}

// The count is a byte and a frame has a fixed size: one byte for the body and twelve shorts, 25
// bytes in all. The six frames that skillPoses gives a pose thus take 1 + 6 * 25 = 151 bytes.
void writePoseFrames(ByteWriter& out, const std::vector<SkillAnimationFrame>& frames) {
    out.writeByte(sizeOf(frames));
    for (const SkillAnimationFrame& frame : frames) {
        out.writeByte(frame.bodyFrame);
        // Strip or projectile first, then its two offsets, four times over. The order of this list
        // is the order on the wire.
        for (const int value : {frame.frontStrip, frame.frontDx, frame.frontDy, frame.backStrip, frame.backDx,
                                frame.backDy, frame.groundStrip, frame.groundDx, frame.groundDy,
                                frame.projectile, frame.projectileDx, frame.projectileDy}) {
            out.writeShort(value);
        }
    }
}

// The race isn't written, since skillTemplates groups the skills under their race.
void writeSkill(ByteWriter& out, const SkillKind& kind) {
    out.writeByte(kind.id);
    out.writeUTF(kind.name);
    out.writeByte(kind.maxLevel);
    out.writeByte(kind.manaKind);
    out.writeByte(kind.kind);
    out.writeShort(kind.icon);
    out.writeUTF(kind.effectText);
    out.writeUTF(kind.description);
    out.writeByte(sizeOf(kind.levels));
    for (const SkillLevel& level : kind.levels) {
        out.writeShort(level.id);
        out.writeByte(level.level);
        out.writeLong(level.powerRequired);
        out.writeShort(level.manaCost);
        out.writeInt(level.cooldown);
        out.writeShort(level.rangeX);
        out.writeShort(level.rangeY);
        // A constant that holds the place of a field between the range and the damage; without it
        // the client would read the rest of the level one byte off. The zero short after the
        // damage does the same.
        out.writeByte(0);
        out.writeShort(level.damagePercent);
        out.writeShort(0);
        out.writeUTF(level.info);
    }
}

// Writes no count and no ids. The caller puts the count or the range of ids in front, and an
// item's id follows from its place, so the items must come in order of id and without gaps.
void writeItems(ByteWriter& out, const std::vector<Item>& items) {
    for (const Item& item : items) {
        out.writeByte(static_cast<int>(item.type));
        out.writeByte(item.race);
        out.writeUTF(item.name);
        out.writeUTF(item.description);
        out.writeByte(item.level);
        out.writeInt(item.powerRequired);
        out.writeShort(item.icon);
        out.writeShort(item.part);
        out.writeBoolean(item.stackable);
    }
}

}  // namespace

Bytes dartData() {
    constexpr int speedUnit = 256;  // the client multiplies by it
    ByteWriter out;
    const std::vector<DartKind> kinds = dartKinds();
    out.writeShort(sizeOf(kinds));
    for (const DartKind& kind : kinds) {
        out.writeShort(kind.id);
        out.writeShort(kind.stepsPerFrame);
        // Whole units only, as the division drops any remainder: the 4 * 256 set in dartKinds goes
        // out as 4, and a speed below 256 would go out as 0.
        out.writeShort(kind.speed / speedUnit);
        out.writeShort(kind.sparkChance);
        writeShorts(out, kind.trailFrames);
        writeShorts(out, kind.tailFrames);
        writeShorts(out, kind.sparkFramesEven);
        writeShorts(out, kind.sparkFramesOdd);
        writeShortLists(out, kind.headTopFrames);
        writeShortLists(out, kind.headUnderFrames);
    }
    return out.buffer;
}

Bytes arrowData() {
    ByteWriter out;
    const std::vector<ArrowKind> kinds = arrowKinds();
    out.writeShort(sizeOf(kinds));
    for (const ArrowKind& kind : kinds) {
        out.writeShort(kind.id);
        // No count goes ahead of the images, so every arrow must have the same number. arrowKinds
        // gives each one three.
        for (const int image : kind.frameImageIds) out.writeShort(image);
    }
    return out.buffer;
}

Bytes effectData() {
    ByteWriter out;
    const std::vector<SkillFrameStrip> strips = effectStrips();
    out.writeShort(sizeOf(strips));
    for (const SkillFrameStrip& strip : strips) {
        out.writeShort(strip.id);
        out.writeByte(sizeOf(strip.frames));
        for (const StripFrame& frame : strip.frames) {
            out.writeShort(frame.imageId);
            // The offsets have just one byte each, unlike those of the skill poses, so they must
            // stay within -128 to 127.
            out.writeByte(frame.dx);
            out.writeByte(frame.dy);
        }
    }
    return out.buffer;
}

// A record is nine bytes, the atlas and four shorts, and has no id. Its place in the list tells
// which image it is, so inserting a row in the middle renumbers all that follow.
Bytes imageData() {
    ByteWriter out;
    const std::vector<AtlasPlace> places = atlasPlaces();
    out.writeShort(sizeOf(places));
    for (const AtlasPlace& place : places) {
        out.writeByte(place.atlas);
        for (const int value : {place.x, place.y, place.width, place.height}) out.writeShort(value);
    }
    return out.buffer;
}

Bytes partData() {
    ByteWriter out;
    const std::vector<PartTemplate> templates = parts();
    out.writeShort(sizeOf(templates));
    for (const PartTemplate& part : templates) {
        out.writeByte(part.kind);
        // The number of frames isn't written, so the reader has to know beforehand how many a part
        // has. A part with one too many or too few would garble the ones after it.
        for (const PartFrame& frame : part.frames) {
            out.writeShort(frame.imageId);
            out.writeByte(frame.dx);
            out.writeByte(frame.dy);
        }
    }
    return out.buffer;
}

Bytes skillPoseData() {
    ByteWriter out;
    const std::vector<SkillAnimation> poses = skillPoses();
    out.writeShort(sizeOf(poses));
    for (const SkillAnimation& pose : poses) {
        out.writeShort(pose.id);
        out.writeShort(pose.hitEffect);
        out.writeByte(pose.spareByte);
        writePoseFrames(out, pose.groundFrames);
        writePoseFrames(out, pose.airFrames);
    }
    return out.buffer;
}

Bytes gameDataMessage() {
    ByteWriter out;
    out.writeByte(worldVersions.data);
    for (const Bytes& block :
         {dartData(), arrowData(), effectData(), imageData(), partData(), skillPoseData()}) {
        // The length lets a reader cut out one block without understanding it. It is an int
        // because a block can easily outgrow a short.
        out.writeInt(sizeOf(block));
        out.writeBytes(block);
    }
    return out.buffer;
}

Bytes mapTemplates() {
    ByteWriter out;
    out.writeByte(worldVersions.map);
    out.writeByte(mapNameCount);
    // The names go out in order of id, without the id. Their count is a byte, so there can be 255
    // at most.
    for (int id = 0; id < mapNameCount; ++id) out.writeUTF(mapName(id));

    const std::vector<Npc> people = npcs();
    out.writeByte(sizeOf(people));
    for (const Npc& npc : people) {
        out.writeUTF(npc.name);
        out.writeShort(npc.head);
        out.writeShort(npc.body);
        out.writeShort(npc.leg);
        // A menu is a list of rows, each with its own count, so rows may be of different lengths
        // and an empty one is just a zero byte.
        out.writeByte(sizeOf(npc.menu));
        for (const std::vector<std::string>& row : npc.menu) {
            out.writeByte(sizeOf(row));
            for (const std::string& text : row) out.writeUTF(text);
        }
    }

    const std::vector<Monster> kinds = monsters();
    out.writeByte(sizeOf(kinds));
    for (const Monster& monster : kinds) {
        out.writeByte(monster.moveKind);
        out.writeUTF(monster.name);
        out.writeInt(monster.hp);
        out.writeByte(monster.range);
        out.writeByte(monster.speed);
        out.writeByte(monster.dart);
    }
    return out.buffer;
}

Bytes skillTemplates() {
    ByteWriter out;
    out.writeByte(worldVersions.skill);
    const std::vector<std::string> options = skillOptions();
    out.writeByte(sizeOf(options));
    for (const std::string& text : options) out.writeUTF(text);

    const std::vector<SkillKind>& kinds = skillKinds();
    out.writeByte(raceCount);
    for (int race = 0; race < raceCount; ++race) {
        out.writeUTF(raceName(race));
        // The count and the loop below share this test. If they differed, the client would expect
        // more or fewer skills than follow.
        const auto isOfRace = [&](const SkillKind& kind) { return kind.race == race; };
        out.writeByte(static_cast<int>(std::ranges::count_if(kinds, isOfRace)));
        for (const SkillKind& kind : kinds) {
            if (isOfRace(kind)) writeSkill(out, kind);
        }
    }
    return out.buffer;
}

Bytes itemTemplates(int part) {
    ByteWriter out;
    out.writeByte(worldVersions.item);
    out.writeByte(part);
    const std::vector<ItemRange> ranges = items();
    switch (part) {
        case 0: {
            const std::vector<ItemOption> options = itemOptions();
            // An option's id is its place in the list. itemOptions returns 255 of them, the most
            // that this byte can count.
            out.writeByte(sizeOf(options));
            for (const ItemOption& option : options) {
                out.writeUTF(option.text);
                out.writeByte(option.kind);
            }
            break;
        }
        case 1:
            // This range starts at id 0, so a count is enough and place and id are the same.
            out.writeShort(sizeOf(ranges[0].items));
            writeItems(out, ranges[0].items);
            break;
        case 2:
            // Here the ids start higher, so both ends are sent, the second one exclusive: with ten
            // items from 450 on, 450 and 460.
            out.writeShort(ranges[1].firstId);
            out.writeShort(ranges[1].firstId + sizeOf(ranges[1].items));
            writeItems(out, ranges[1].items);
            break;
        case 100:
            out.writeShort(1);
            out.writeByte(sizeOf(animatedHeads));
            for (const int head : animatedHeads) out.writeShort(head);
            break;
        // An unknown part gets a message of two bytes, the version and the part.
        default: break;
    }
    return out.buffer;
}

Bytes tileTypeMessage() {
    ByteWriter out;
    const std::vector<TileType> types = tileTypes();
    out.writeByte(tileSets);
    for (int set = 0; set < tileSets; ++set) {
        // The same types are repeated for each set, so all the sets behave alike.
        out.writeByte(sizeOf(types));
        for (const TileType& type : types) {
            out.writeInt(type.mask);
            out.writeByte(sizeOf(type.tiles));
            for (const int tile : type.tiles) out.writeByte(tile);
        }
    }
    return out.buffer;
}

Bytes sceneryMessage() {
    ByteWriter out;
    const std::vector<Scenery> rows = sceneries();
    out.writeShort(sizeOf(rows));
    for (const Scenery& row : rows) {
        out.writeShort(row.picture);
        out.writeByte(row.layer);
        out.writeShort(0);
        // The height goes out negated, as an offset upwards: a row 40 high gives -40.
        out.writeShort(-row.height);
        out.writeByte(0);
    }
    return out.buffer;
}

Bytes sceneryCheckMessage() {
    constexpr std::uint8_t nothingStored = 255;
    int count = 0;
    // The answer is a table indexed by picture number, so it must reach the highest one, gaps
    // included. Pictures 0, 3 and 7 give 8 entries; no scenery at all gives 0 and an empty table.
    for (const Scenery& row : sceneries()) count = std::max(count, row.picture + 1);
    ByteWriter out;
    out.writeShort(count);
    out.writeBytes(Bytes(static_cast<std::size_t>(count), nothingStored));
    return out.buffer;
}

Bytes pictureCheckMessage() {
    ByteWriter out;
    out.writeShort(pictures::count);
    out.writeBytes(Bytes(pictures::count));
    return out.buffer;
}

}  // namespace practice
