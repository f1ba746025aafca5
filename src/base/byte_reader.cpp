/*
 * Decodes big-endian numbers, texts and runs of bytes from one buffer, moving a shared position
 * forward. Reads pass through need, which checks what is left before a byte is touched. On a
 * shortage it puts the position at the end and throws, so further reads fail as well until the
 * position is set back.
 */
#include "base/byte_reader.h"

#include <algorithm>

#include "base/text.h"

int ByteReader::readByte() {
    need(1);
    return toSignedByte(buffer[static_cast<std::size_t>(position++)]);
}

// The byte FF reads as -1 and gives 0, so the largest count is 254, from FE.
int ByteReader::readCountOrNone() {
    const int count = readByte();
    return count == -1 ? 0 : toUnsignedByte(count);
}

int ByteReader::readShort() {
    return static_cast<std::int16_t>(readBigEndian(2));
}

int ByteReader::readInt() {
    return static_cast<std::int32_t>(readBigEndian(4));
}

std::int64_t ByteReader::readLong() {
    return static_cast<std::int64_t>(readBigEndian(8));
}

std::string ByteReader::readUTF() {
    // In UTF-8 the combining marks U+0300 to U+036F begin with CC or CD, bytes that cannot occur
    // inside another character. Text without them needs no composing.
    constexpr const char* firstBytesOfMarks = "\xCC\xCD";
    const std::string text = readUTFAsItCame();
    return text.find_first_of(firstBytesOfMarks) == std::string::npos ? text : composed(text);
}

std::string ByteReader::readUTFAsItCame() {
    // The length is signed, so a prefix of 0x8000 or more turns negative and readBytes throws.
    const Bytes bytes = readBytes(readShort());
    return validText({bytes.begin(), bytes.end()});
}

int ByteReader::readBytesCounted(Bytes& out) {
    readFully(out, 0, static_cast<int>(out.size()));
    return static_cast<int>(out.size());
}

void ByteReader::readFullyIfAvailable(Bytes& out) {
    // With too few bytes left, both the array and the position stay as they were.
    if (static_cast<std::int64_t>(out.size()) <= available()) readBytesCounted(out);
}

void ByteReader::readFully(Bytes& out, int offset, int count) {
    if (count <= 0) return;
    // A destination that is too small is the caller's mistake and throws out_of_range; a message
    // that is too short throws MalformedMessage in need.
    if (offset < 0 || static_cast<std::size_t>(offset) + static_cast<std::size_t>(count) > out.size())
        throw std::out_of_range("readFully: the array is too short");
    need(count);
    std::copy_n(buffer.begin() + position, count, out.begin() + offset);
    position += count;
}

Bytes ByteReader::readBytes(int count) {
    // need would let a negative count through, since it only looks for counts above what is left.
    if (count < 0) throw MalformedMessage("negative length");
    need(count);
    const auto from = buffer.begin() + position;
    position += count;
    return {from, from + count};
}

int ByteReader::checkedCount(int count, int bytesEach) const {
    // The product is taken in 64 bits so that it cannot overflow. With 10 bytes left and 4 for
    // each element, a count of 2 passes and 3 throws, as it needs 12.
    if (count < 0 || std::int64_t{count} * bytesEach > available())
        throw MalformedMessage("a count of " + std::to_string(count) + " with " +
                               std::to_string(available()) + " bytes left");
    return count;
}

void ByteReader::need(int count) {
    if (count <= available()) return;
    position = static_cast<int>(buffer.size());
    throw MalformedMessage(" loi doc sbyte eof ");
}

std::uint64_t ByteReader::readBigEndian(int count) {
    need(count);
    std::uint64_t value = 0;
    for (int i = 0; i < count; ++i) value = value << 8 | buffer[static_cast<std::size_t>(position++)];
    return value;
}
