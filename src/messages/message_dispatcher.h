#pragma once

#include <atomic>
#include <cstdint>
#include <memory>

#include "net/connection_listener.h"

class ByteReader;
class ClientInstance;

/// Receives everything that the two connections report. What a message does stands in its handler; the table
/// of messages (message_table.h) leads there.
class MessageDispatcher : public IMessageHandler {
public:
    explicit MessageDispatcher(ClientInstance& instance) : client(instance) {}

    ClientInstance& client;
    std::atomic<bool> holdMessages = false;         ///< what arrives waits in the connections, in order
    bool resourceDownloadActive = false;            ///< from the first part of a download to its end
    std::shared_ptr<ByteReader> pendingMapMessage;  ///< a map's description that waits for the map's tiles
    int tileRequests = 0;  ///< not answered yet; an answer doesn't name its map, the last one counts
    std::int64_t lastMessageTime = 0;  ///< by the steady clock

    void onMessage(Message& message) override;
    void onConnectionFail(bool isMain) override;
    void onDisconnected(bool isMain) override;
    void onConnectOK(bool isMain) override;
};
