#pragma once

#include <span>

#include "messages/message_row.h"

class ByteReader;
class ClientInstance;
class Message;

/// Sees every received message before the dispatcher and serves the commands of its own table.
class MessageController2 {
public:
    explicit MessageController2(ClientInstance& instance) : client(instance) {}

    ClientInstance& client;

    /// Runs the command's handler; false when the command is none of its own. What fails ends there and is
    /// logged.
    bool handleMessage(Message& message);
};

extern const std::span<const MessageRow> controllerMessages;
extern const std::span<const MessageRow> flagMessages;
extern const std::span<const MessageRow> radarMessages;
