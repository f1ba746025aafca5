#pragma once

#include <algorithm>
#include <memory>
#include <vector>

#include "base/byte_reader.h"
#include "base/message.h"
#include "host/client_instance.h"
#include "net/server_connection.h"

/// Takes the place of the main connection and keeps what the client sends.
class SentRequests : public ServerConnection {
public:
    static SentRequests& of(ClientInstance& client) {
        auto connection = std::make_unique<SentRequests>(client);
        SentRequests& sent = *connection;
        client.mainSession = std::move(connection);
        return sent;
    }
    explicit SentRequests(ClientInstance& instance) : ServerConnection(instance, ConnectionKind::main) {}

    bool isConnected() const override { return true; }
    void sendMessage(MessagePtr message) override { messages.push_back(std::move(message)); }

    int count(int command) const {
        return static_cast<int>(
            std::ranges::count(messages, command, [](const auto& m) { return m->command; }));
    }
    ByteReader lastPayload() const { return ByteReader(messages.back()->writer.toByteArray()); }

    std::vector<MessagePtr> messages;
};
