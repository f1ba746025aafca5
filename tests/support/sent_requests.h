/*
 * Records outgoing messages in order instead of sending them, so tests can count commands or read
 * the last payload. A test may clear `messages` between steps and set `connected` to false to play
 * a broken line.
 */
#pragma once

#include <algorithm>
#include <memory>
#include <vector>

#include "base/message.h"
#include "host/client_instance.h"
#include "net/server_connection.h"
#include "session/session_settings.h"

/// Takes the place of a connection and keeps what the client sends.
class SentRequests : public ServerConnection {
public:
    static SentRequests& of(ClientInstance& client, ConnectionKind kind = ConnectionKind::main) {
        // The reference is taken before ownership moves to the client, and it stays valid only
        // while the client keeps this connection.
        auto connection = std::make_unique<SentRequests>(client, kind);
        SentRequests& sent = *connection;
        (kind == ConnectionKind::main ? client.mainSession : client.secondSession) = std::move(connection);
        return sent;
    }
    using ServerConnection::ServerConnection;

    bool isConnected() const override { return connected; }
    bool hasAnswered() const override { return connected; }
    std::string address() const override { return connected ? client.settings->address() : ""; }
    std::string sender() const override { return server; }
    void sendMessage(MessagePtr message) override { messages.push_back(std::move(message)); }

    int count(int command) const {
        return static_cast<int>(
            std::ranges::count(messages, command, [](const auto& m) { return m->command; }));
    }
    // At least one message must have been sent, as back() on an empty vector is undefined.
    ByteReader lastPayload() const { return ByteReader(messages.back()->getData()); }

    bool connected = true;
    std::string server = "sen.example:1";
    std::vector<MessagePtr> messages;
};
