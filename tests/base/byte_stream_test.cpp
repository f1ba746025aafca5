/*
 * Checks the wire format of messages from both sides: values written by ByteWriter must come back
 * unchanged from ByteReader, and data shorter than it claims must end in an exception. A reader
 * consumes its bytes in order, so the reads in a test have to follow the writes exactly. Texts are
 * joined to composed letters when read, unless the raw reading is asked for.
 */
#include <gtest/gtest.h>

#include "base/message.h"

TEST(ByteStreams, ReadBackWhatWasWritten) {
    ByteWriter out;
    out.writeByte(200);
    out.writeBoolean(true);
    out.writeChar('A');
    out.writeShort(-2);
    out.writeInt(-1'000'000);
    out.writeLong(-5'000'000'000);
    // The byte C3 opens a two-byte letter, but a bracket follows. The writer passes it through,
    // and the reader turns the broken byte into U+FFFD and keeps the bracket.
    out.writeUTF("ạ\xC3(");
    out.writeBytesRange({1, 2, 3, 4}, 1, 2);
    // Numbers go out with the highest byte first, and a char takes two bytes. -1,000,000 is FF F0
    // BD C0.
    const Bytes expected = {200, 1, 0, 'A', 0xFF, 0xFE, 0xFF, 0xF0, 0xBD, 0xC0};
    EXPECT_EQ(Bytes(out.buffer.begin(), out.buffer.begin() + 10), expected);

    ByteReader in(out.toByteArray());
    EXPECT_EQ(in.readByte(), -56);
    EXPECT_TRUE(in.readBoolean());
    EXPECT_EQ(in.readShort(), 'A');
    // The same two bytes are read twice, once as 65534 and after the reset as -2.
    in.mark();
    EXPECT_EQ(in.readUnsignedShort(), 65534);
    in.reset();
    EXPECT_EQ(in.readShort(), -2);
    EXPECT_EQ(in.readInt(), -1'000'000);
    EXPECT_EQ(in.readLong(), -5'000'000'000);
    EXPECT_EQ(in.readUTF(), "ạ\uFFFD(");
    Bytes rest(3, 9);
    // Takes all or nothing: with three bytes wanted and two left, the target stays untouched and
    // nothing is consumed, so the next read still finds both.
    in.readFullyIfAvailable(rest);
    EXPECT_EQ(rest, Bytes(3, 9)) << "only two bytes are left";
    in.readFully(rest, 1, 2);
    EXPECT_EQ(rest, (Bytes{9, 2, 3}));
    EXPECT_EQ(in.available(), 0);
}

TEST(ByteStreams, SeparateMarksJoinTheirLetters) {
    const std::string typed = "Tie\u0302\u0301ng Vie\u0323\u0302t";
    ByteWriter out;
    // Written twice because each way of reading consumes its copy. The writer doesn't join the
    // marks; that happens in readUTF.
    out.writeUTF(typed);
    out.writeUTF(typed);
    ByteReader in(out.toByteArray());
    EXPECT_EQ(in.readUTF(), "Tiếng Việt");
    EXPECT_EQ(in.readUTFAsItCame(), typed);
}

TEST(ByteStreams, DataThatPromisesTooMuchIsRefused) {
    // The reader must throw and also must not run past its end, which would show as a negative
    // number of available bytes.
    const auto refuses = [](const Bytes& data, auto read) {
        ByteReader in(data);
        EXPECT_THROW(read(in), MalformedMessage);
        EXPECT_GE(in.available(), 0);
    };
    refuses({}, [](ByteReader& in) { in.readByte(); });
    refuses({1, 2, 3}, [](ByteReader& in) { in.readInt(); });
    refuses({0, 4, 0xE1, 0xBA, 0xA1}, [](ByteReader& in) { in.readUTF(); });
    refuses({0x80, 0, 1}, [](ByteReader& in) { in.readUTF(); });
    // Asks for 2,147,483,647 bytes with a single one left. The next two cases test counts: FF is
    // read as -1, and three elements of two bytes need six where three are left.
    refuses({0x7F, 0xFF, 0xFF, 0xFF, 1}, [](ByteReader& in) { in.readBytes(in.readInt()); });
    refuses({0xFF, 1}, [](ByteReader& in) { in.checkedCount(in.readByte()); });
    refuses({3, 1, 2, 3}, [](ByteReader& in) { in.checkedCount(in.readByte(), 2); });

    ByteWriter out;
    // One more than the largest signed short, which is what the length has to fit. The check comes
    // before the first byte is written, so the writer stays empty.
    EXPECT_THROW(out.writeUTF(std::string(32768, 'a')), std::length_error);
    EXPECT_EQ(out.size(), 0);
}

TEST(Message, KnowsTheWidthOfLongNumbers) {
    EXPECT_EQ(Message(200).command, -56);
    // First come four bytes for -2, then eight for 256. The flag longAsInt decides which width
    // readLongPayload takes, and it is on by default.
    Message message(-27, {0xFF, 0xFF, 0xFF, 0xFE, 0, 0, 0, 0, 0, 0, 1, 0});
    EXPECT_EQ(message.readLongPayload(), -2);
    message.reader.longAsInt = false;
    EXPECT_EQ(message.readLongPayload(), 256);
}
