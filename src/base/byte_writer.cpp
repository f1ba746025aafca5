/*
 * Breaks numbers into big-endian bytes by halving them: a long becomes two ints, an int two shorts
 * and a short two bytes, the high half first. Each step keeps just the low bits it needs, so
 * numbers are not checked for range.
 */
#include "base/byte_writer.h"

#include <limits>
#include <stdexcept>

#include "base/text.h"

void ByteWriter::writeChar(int character) {
    writeShort(character & 0xFF);
}

void ByteWriter::writeShort(int value) {
    writeByte(value >> 8);
    writeByte(value);
}

void ByteWriter::writeInt(int value) {
    // 0x12345678 passes on 0x1234 first; of the whole value, the second call keeps 56 and 78.
    writeShort(value >> 16);
    writeShort(value);
}

void ByteWriter::writeLong(std::int64_t value) {
    writeInt(static_cast<std::int32_t>(value >> 32));
    writeInt(static_cast<std::int32_t>(value));
}

void ByteWriter::writeUTF(const std::string& text) {
    const std::string valid = validText(text);
    // The count must fit the signed short that ByteReader reads: 32767 bytes pass, while 32768
    // throw before anything is written.
    if (valid.size() > std::numeric_limits<std::int16_t>::max())
        throw std::length_error("a text of " + std::to_string(valid.size()) +
                                " bytes is too long to be written");
    writeShort(static_cast<int>(valid.size()));
    buffer.insert(buffer.end(), valid.begin(), valid.end());
}

void ByteWriter::writeBytesRange(const Bytes& bytes, int offset, int count) {
    // A count of zero or less writes nothing, whatever the offset is.
    if (count <= 0) return;
    if (offset < 0 || static_cast<std::size_t>(offset) + static_cast<std::size_t>(count) > bytes.size())
        throw std::out_of_range("writeBytesRange: the array is too short");
    buffer.insert(buffer.end(), bytes.begin() + offset, bytes.begin() + offset + count);
}
