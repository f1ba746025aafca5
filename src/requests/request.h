#pragma once

#include <cstdint>
#include <exception>
#include <memory>
#include <string>

#include "base/message.h"

class ServerConnection;

enum class Again { allowed, refused };  ///< while the same request waits for its answer

/// A request while it is written; it queues itself on its connection when it goes out of scope. It is dropped
/// when writing it failed, or when a text is too long to be sent.
class Request {
public:
    static constexpr std::size_t maxBlockBytes = 32767;  ///< a length travels as a signed 16-bit value

    Request(ServerConnection& target, int command)
        : connection(target), message(std::make_shared<Message>(command)) {}
    ~Request();
    Request(Request&&) = default;
    Request& operator=(Request&&) = delete;

    /// Something waits until the server has dealt with it.
    Request& awaited() { return isAwaited = true, *this; }
    /// The same request isn't sent again before that.
    Request& once() { return again = Again::refused, awaited(); }

    Request& putByte(int value) { return message->writer.writeByte(value), *this; }
    Request& putBool(bool value) { return message->writer.writeBoolean(value), *this; }
    Request& putChar(int character) { return message->writer.writeChar(character), *this; }
    Request& putShort(int value) { return message->writer.writeShort(value), *this; }
    Request& putInt(int value) { return message->writer.writeInt(value), *this; }
    Request& putText(const std::string& text);
    Request& putBlock(const Bytes& bytes);  ///< its length, then the bytes; up to maxBlockBytes

private:
    ServerConnection& connection;
    std::shared_ptr<Message> message;  ///< none when another object has taken over
    int failuresAtStart = std::uncaught_exceptions();
    bool broken = false;
    bool isAwaited = false;
    Again again = Again::allowed;
};
