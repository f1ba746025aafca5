#pragma once

#include <cstdint>
#include <utility>

#include "base/byte_reader.h"
#include "base/byte_writer.h"

/// One command of the protocol with its payload: written when it goes out, read when it came in.
class Message {
public:
    explicit Message(int commandNumber = 0) : command(toSignedByte(commandNumber)) {}
    Message(int commandNumber, Bytes payload)
        : command(toSignedByte(commandNumber)), reader(std::move(payload)) {}

    /// That came in. Some commands are told apart by their first byte.
    static constexpr int anyFirstByte = -1;
    bool is(int which, int firstByte = anyFirstByte) const {
        const Bytes& bytes = reader.buffer;
        return command == which &&
               (firstByte == anyFirstByte || (!bytes.empty() && bytes.front() == firstByte));
    }

    const Bytes& getData() const { return writer.toByteArray(); }
    int readIntPayload() { return reader.readInt(); }
    std::int64_t readLongPayload() { return reader.readLongPayload(); }

    int command;
    ByteReader reader;
    ByteWriter writer;
};
