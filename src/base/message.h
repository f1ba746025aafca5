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

    const Bytes& getData() const { return writer.toByteArray(); }
    int readIntPayload() { return reader.readInt(); }
    std::int64_t readLongPayload() { return reader.readLongPayload(); }

    int command;
    ByteReader reader;
    ByteWriter writer;
};
