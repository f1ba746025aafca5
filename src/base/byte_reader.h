#pragma once

#include <cstddef>
#include <cstdint>
#include <stdexcept>
#include <string>
#include <utility>

#include "base/byte_conv.h"

/// Data from outside that does not hold what it promises.
class MalformedMessage : public std::runtime_error {
public:
    explicit MalformedMessage(const std::string& what) : std::runtime_error(what) {}
};

/// Reads big-endian values. Reading past the end throws MalformedMessage.
class ByteReader {
public:
    ByteReader() = default;
    explicit ByteReader(Bytes bytes) : buffer(std::move(bytes)) {}

    int readByte();  ///< -128..127
    int readUnsignedByte() { return toUnsignedByte(readByte()); }
    int readCount() { return readUnsignedByte(); }  ///< of what follows
    int readCountOrNone();                          ///< where -1 says that there is nothing
    int readPlace() { return readUnsignedByte(); }  ///< in a list
    bool readBoolean() { return readByte() > 0; }
    int readShort();
    int readUnsignedShort() { return readShort() & 0xFFFF; }
    int readInt();
    std::int64_t readLong();
    std::int64_t readLongPayload() { return longAsInt ? readInt() : readLong(); }
    std::string readUTF();          ///< a letter and its separate marks have become one character
    std::string readUTFAsItCame();  ///< for what the server wants back

    int readBytesCounted(Bytes& out);       ///< fills the whole array, returns its length
    void readFullyIfAvailable(Bytes& out);  ///< fills the array only when enough bytes are left
    void readFully(Bytes& out, int offset, int count);
    Bytes readBytes(int count);  ///< checks the count before it allocates
    /// A count of elements of at least `bytesEach` bytes; throws when that many cannot be left.
    int checkedCount(int count, int bytesEach = 1) const;

    int available() const { return static_cast<int>(buffer.size()) - position; }
    void mark() { markedPosition = position; }
    void reset() { position = markedPosition; }
    void closeReader() { *this = ByteReader(); }

    Bytes buffer;
    int position = 0;
    int markedPosition = 0;
    bool longAsInt = true;  ///< what readLongPayload reads: 4 bytes, or 8

private:
    void need(int count);  ///< throws when fewer bytes are left; the reader then stands at the end
    std::uint64_t readBigEndian(int count);
};
