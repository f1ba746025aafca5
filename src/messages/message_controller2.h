#pragma once

class ClientInstance;
class Message;

/// Sees every received message before the dispatcher and answers those whose row names it.
class MessageController2 {
public:
    explicit MessageController2(ClientInstance& instance) : client(instance) {}

    ClientInstance& client;

    /// Runs the command's handler; false when the command is none of its own. What fails ends there and is
    /// logged.
    bool handleMessage(Message& message);
};
