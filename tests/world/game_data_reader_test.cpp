/*
 * Checks the readers of the packed game tables from two sides. Tables packed by the practice
 * server must come back equal to the records they were made from, and damaged tables written byte
 * by byte must throw yet keep the records read before the fault.
 */
#include "world/data/game_data_reader.h"

#include <gtest/gtest.h>

#include "base/byte_writer.h"
#include "practice/server/world_data.h"
#include "practice/world/tables.h"

namespace {

// Entries of a table may be null, so each is asserted before it is dereferenced. A failed
// assertion leaves only this helper, and the calling test goes on with its next table.
template <class Record>
void expectSame(const RecordTable<Record>& read, const std::vector<Record>& expected) {
    ASSERT_EQ(read.size(), expected.size());
    for (std::size_t i = 0; i < expected.size(); ++i) {
        ASSERT_TRUE(read[i]) << i;
        EXPECT_TRUE(*read[i] == expected[i]) << i;
    }
}

Bytes shorts(std::initializer_list<int> values) {
    ByteWriter out;
    for (const int value : values) out.writeShort(value);
    return out.toByteArray();
}

}  // namespace

TEST(GameDataReader, UnpacksWhatTheServerPacks) {
    RecordTable<PartTemplate> parts;
    RecordTable<SkillFrameStrip> strips;
    RecordTable<ArrowKind> arrows;
    RecordTable<DartKind> darts;
    RecordTable<SkillAnimation> poses;
    readPartTable(practice::partData(), parts);
    readStripTable(practice::effectData(), strips);
    readArrowTable(practice::arrowData(), arrows);
    readDartTable(practice::dartData(), darts);
    // Unlike the other readers, this one is told the size of its table, because poses are stored
    // by skill number.
    readSkillAnimationTable(practice::skillPoseData(), practice::skillPoses().size(), poses);
    expectSame(parts, practice::parts());
    expectSame(strips, practice::effectStrips());
    expectSame(arrows, practice::arrowKinds());
    expectSame(darts, practice::dartKinds());
    expectSame(poses, practice::skillPoses());
}

TEST(GameDataReader, KeepsWhatStandsBeforeAFault) {
    RecordTable<PartTemplate> parts;
    Bytes bytes = {0, 3, 3, 0, 7, 255, 1, 0, 8, 0, 0};  // three parts: one with two frames ...
    bytes.push_back(5);                                 // ... and one of no known kind
    EXPECT_THROW(readPartTable(bytes, parts), std::exception);
    ASSERT_EQ(parts.size(), 3u);
    // The first frame is packed as 0, 7, 255, 1: a two-byte 7, then 255 read as a signed byte, so
    // -1, then 1.
    EXPECT_EQ(parts[0]->frames.at(0), (PartFrame{7, -1, 1}));
    // The unknown kind still gets a record, only without frames. The data ends before the third
    // part, so that slot stays null.
    EXPECT_TRUE(parts[1] && parts[1]->frames.empty());
    EXPECT_FALSE(parts[2]);

    const RecordTable<PartTemplate> before = parts;
    // When the count itself is missing, cut off or not acceptable (255, 255 is -1 as a signed
    // short), the table must keep its former contents.
    for (const Bytes& broken : {Bytes{}, Bytes{0}, Bytes{255, 255}}) {
        EXPECT_THROW(readPartTable(broken, parts), std::exception);
        EXPECT_EQ(parts, before);
    }
}

TEST(GameDataReader, PutsPosesToTheirSkills) {
    constexpr int lastOne = 1111;
    const auto pose = [](int id, int hitEffect) {
        Bytes bytes = shorts({id, hitEffect});
        bytes.insert(bytes.end(), {9, 0, 0});
        return bytes;
    };
    Bytes bytes = shorts({4});
    // With four skills the id 1111 stands for the last one, index 3, and a hit effect of -3
    // becomes 80. Pose 4 is out of range and stops the reading, so the pose for skill 0 behind it
    // is not stored.
    for (const Bytes& one : {pose(lastOne, 12), pose(1, -3), pose(4, 1), pose(0, 1)})
        bytes.insert(bytes.end(), one.begin(), one.end());
    RecordTable<SkillAnimation> poses;
    EXPECT_THROW(readSkillAnimationTable(bytes, 4, poses), std::exception) << "there is no skill 4";
    ASSERT_EQ(poses.size(), 4u);
    ASSERT_TRUE(poses[3] && poses[1]);
    EXPECT_EQ(poses[3]->id, 3);
    EXPECT_EQ(poses[3]->hitEffect, 12);
    EXPECT_EQ(poses[1]->hitEffect, 80);
    EXPECT_FALSE(poses[0]);
}
