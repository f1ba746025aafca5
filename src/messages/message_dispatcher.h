#pragma once

#include "messages/message_topics.h"
#include "net/connection_listener.h"

class ClientInstance;

/// Receives everything that the two connections report. What a message does stands in its handler; the rows
/// of its topic (message_topics.h) lead there.
class MessageDispatcher : public IMessageHandler {
public:
    explicit MessageDispatcher(ClientInstance& instance) : client(instance) {}

    ClientInstance& client;
    const MessageRows rows;

    void onMessage(Message& message) override;
    void onConnectionFail(bool isMain) override;
    void onDisconnected(bool isMain) override;
    void onConnectOK(bool isMain) override;
    void onKeyReply(const KeyReply& reply, bool isMain) override;

private:
    void handle(Message& message);
};
