#pragma once

#include <memory>
#include <string>

class Message;
struct KeyReply;

using MessagePtr = std::shared_ptr<Message>;

/// The game server's connection, or that to the second server, which serves data and pictures.
enum class ConnectionKind { main, second };

/// Hears what a connection has to tell. Messages come on the main thread, events on the connection's own.
class IMessageHandler {
public:
    virtual ~IMessageHandler() = default;
    virtual void onMessage(Message& message) = 0;
    virtual void onConnectionFail(bool isMain) = 0;
    virtual void onDisconnected(bool isMain) = 0;
    virtual void onConnectOK(bool isMain) = 0;
    /// Comes on the main thread, before the first message.
    virtual void onKeyReply(const KeyReply& /*reply*/, bool /*isMain*/) {}
};

class ISession {
public:
    virtual ~ISession() = default;
    virtual bool isConnected() const = 0;
    virtual void setListener(IMessageHandler* handler) = 0;
    virtual void connect(const std::string& serverHost, int serverPort) = 0;
    virtual void sendMessage(MessagePtr message) = 0;
    virtual void closeSession() = 0;
};
