/*
 * Appends numbers, texts and raw bytes to one growing buffer in the order of the calls. No types
 * or field marks are stored, so a reader must take the values back in the same order and widths.
 */
#pragma once

#include <cstdint>
#include <string>

#include "base/byte_conv.h"

/// Writes big-endian values.
class ByteWriter {
public:
    ByteWriter() = default;
    // Only reserves memory: size() stays 0 and the buffer can still outgrow it. The capacity must
    // not be negative, as the cast would make it huge.
    explicit ByteWriter(int capacity) { buffer.reserve(static_cast<std::size_t>(capacity)); }

    // Keeps the low 8 bits: -1 is stored as 255 and 300 as 44.
    void writeByte(int value) { buffer.push_back(static_cast<std::uint8_t>(value)); }
    void writeBoolean(bool value) { writeByte(value ? 1 : 0); }
    void writeChar(int character);  ///< a zero byte, then the low 8 bits
    void writeShort(int value);
    // The sign makes no difference to the bits: 65535 and -1 both become FF FF.
    void writeUnsignedShort(int value) { writeShort(value); }
    void writeInt(int value);
    void writeLong(std::int64_t value);
    void writeUTF(const std::string& text);  ///< 16-bit byte count, then UTF-8
    void writeBytes(const Bytes& bytes) { buffer.insert(buffer.end(), bytes.begin(), bytes.end()); }
    void writeBytesRange(const Bytes& bytes, int offset, int count);

    int size() const { return static_cast<int>(buffer.size()); }
    // Refers to the live buffer, so later writes or closeWriter change what the caller sees.
    const Bytes& toByteArray() const { return buffer; }
    void closeWriter() { buffer.clear(); }

    Bytes buffer;
};
