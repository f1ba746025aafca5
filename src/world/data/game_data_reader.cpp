/*
 * Decodes packed bytes into tables of shared, read-only records. Each public reader opens a
 * DataReader, and readTable() or a loop of its own creates the entries while small helpers read
 * the nested lists. The reader is a moving cursor shared by reference, so the order of the read
 * calls is the data format and must not change.
 */
#include "world/data/game_data_reader.h"

#include "base/data_stream.h"
#include "base/read_list.h"

namespace {

template <class Record, class ReadRecord>
void readTable(DataReader& in, RecordTable<Record>& table, ReadRecord readRecord) {
    const int count = in.checkedCount(in.readShort(), 0);
    table.assign(static_cast<std::size_t>(count), nullptr);
    for (std::shared_ptr<const Record>& place : table) {
        const auto record = std::make_shared<Record>();
        // The record enters the table before its fields are read, so a throw halfway leaves this
        // entry partly filled. The table sees it as const, while the local pointer still allows
        // writing.
        place = record;
        readRecord(*record);
    }
}

/// Small images with their offsets, as parts and strips have them.
template <class Frame>
std::vector<Frame> readFrames(DataReader& in, int count) {
    // One entry takes 4 bytes: 2 for the image and 1 for each offset. The braces evaluate the
    // reads from left to right, as the format needs.
    return readList(in, count, 4, [&](int) { return Frame{in.readShort(), in.readByte(), in.readByte()}; });
}

std::vector<int> readShorts(DataReader& in) {
    return readList(in, in.readShort(), 2, [&](int) { return in.readShort(); });
}

std::vector<std::vector<int>> readShortLists(DataReader& in) {
    // The 2 is the smallest size of an inner list: an empty one is just its own two-byte count.
    return readList(in, in.readShort(), 2, [&](int) { return readShorts(in); });
}

std::vector<SkillAnimationFrame> readPoseFrames(DataReader& in) {
    // One byte for the body frame plus twelve shorts: 1 + 12 * 2 = 25.
    constexpr int frameBytes = 25;
    return readList(in, in.readCount(), frameBytes, [&](int) {
        SkillAnimationFrame frame;
        frame.bodyFrame = in.readByte();
        // The order of these pointers is the order of the values in the bytes.
        for (int* value : {&frame.frontStrip, &frame.frontDx, &frame.frontDy, &frame.backStrip, &frame.backDx,
                           &frame.backDy, &frame.groundStrip, &frame.groundDx, &frame.groundDy,
                           &frame.projectile, &frame.projectileDx, &frame.projectileDy})
            *value = in.readShort();
        return frame;
    });
}

}  // namespace

void readPartTable(const Bytes& bytes, RecordTable<PartTemplate>& table) {
    DataReader in(bytes);
    readTable(in, table, [&](PartTemplate& part) {
        part.kind = in.readByte();
        // The bytes carry no frame count; the kind, read just before, chooses it. Kind 1 has 17
        // frames, thus 68 bytes. A kind outside 0 to 3, negative ones included, makes at() throw.
        part.frames = readFrames<PartFrame>(in, partFrameCounts.at(static_cast<std::size_t>(part.kind)));
    });
}

void readStripTable(const Bytes& bytes, RecordTable<SkillFrameStrip>& table) {
    DataReader in(bytes);
    readTable(in, table, [&](SkillFrameStrip& strip) {
        strip.id = in.readShort();
        strip.frames = readFrames<StripFrame>(in, in.readCount());
    });
}

void readArrowTable(const Bytes& bytes, RecordTable<ArrowKind>& table) {
    DataReader in(bytes);
    readTable(in, table, [&](ArrowKind& kind) {
        kind.id = in.readShort();
        for (int& image : kind.frameImageIds) image = in.readShort();
    });
}

void readDartTable(const Bytes& bytes, RecordTable<DartKind>& table) {
    constexpr int speedUnit = 256;
    DataReader in(bytes);
    readTable(in, table, [&](DartKind& kind) {
        kind.id = in.readShort();
        kind.stepsPerFrame = in.readShort();
        // A stored 4 becomes 1024, which is one pixel a step in the unit of the field.
        kind.speed = in.readShort() * speedUnit;
        kind.sparkChance = in.readShort();
        kind.trailFrames = readShorts(in);
        kind.tailFrames = readShorts(in);
        kind.sparkFramesEven = readShorts(in);
        kind.sparkFramesOdd = readShorts(in);
        kind.headTopFrames = readShortLists(in);
        kind.headUnderFrames = readShortLists(in);
    });
}

// Unlike the other tables, this one is sized by the caller and filled by id, so skills without a
// pose keep an empty place. If an id occurs twice, the later pose wins.
void readSkillAnimationTable(const Bytes& bytes, std::size_t places, RecordTable<SkillAnimation>& table) {
    constexpr int lastPose = 1111;  // stands for the number of the record's last one
    constexpr int usualHitEffect = 80;
    DataReader in(bytes);
    const int count = in.readShort();
    table.assign(places, nullptr);
    for (int i = 0; i < count; ++i) {
        const auto pose = std::make_shared<SkillAnimation>();
        pose->id = in.readShort();
        // With 120 poses in the record, id 1111 becomes 119.
        if (pose->id == lastPose) pose->id = count - 1;
        // at() throws when the id lies outside the known skills, which ends the reading.
        table.at(static_cast<std::size_t>(pose->id)) = pose;
        const int hitEffect = in.readShort();
        // Zero or a negative number selects strip 80.
        pose->hitEffect = hitEffect > 0 ? hitEffect : usualHitEffect;
        // Has to be read even if unused, since the frame lists start right after it.
        pose->spareByte = in.readByte();
        pose->groundFrames = readPoseFrames(in);
        pose->airFrames = readPoseFrames(in);
    }
}
