#pragma once

#include <atomic>
#include <cstdint>
#include <deque>
#include <memory>
#include <mutex>
#include <string>
#include <thread>
#include <vector>

#include "net/session.h"
#include "net/wire_codec.h"

class ClientInstance;
namespace platform {
class TcpSocket;
}

/// One TCP connection: a thread connects, one sends what is queued, one reads. The main thread takes what
/// arrived.
class ServerConnection : public ISession {
public:
    ServerConnection(ClientInstance& instance, ConnectionKind which)
        : client(instance), kind(which), isMain(which == ConnectionKind::main) {}
    ~ServerConnection() override;
    ServerConnection(const ServerConnection&) = delete;
    ServerConnection& operator=(const ServerConnection&) = delete;

    static constexpr int reconnectPauseMs = 50;
    static constexpr int pollPauseMs = 5;
    static constexpr int shortLifeMs = 500;  ///< a connection that ends sooner counts as a failed connect
    static constexpr int secondServerDelayMs = 100;

    ClientInstance& client;
    const ConnectionKind kind;
    const bool isMain;

    // What happened since the canvas last looked. Each connection has its own, so no event hides another's.
    std::atomic<bool> connectedFlag = false;
    std::atomic<bool> connectFailedFlag = false;
    std::atomic<bool> disconnectedFlag = false;

    std::atomic<bool> connected = false;
    std::atomic<bool> connecting = false;
    std::string host;
    int port = 0;
    std::int64_t nextConnectAllowed = 0;

    // server_connection.cpp: what the main thread asks for
    bool isConnected() const override;
    void setListener(IMessageHandler* handler) override { listener = handler; }
    void connect(const std::string& serverHost, int serverPort) override;
    void sendMessage(MessagePtr message) override;
    void closeSession() override;
    void drainReceived();     ///< hands over what arrived, until the dispatcher holds
    void resetGameSession();  ///< drops what is queued and not yet written
    bool isConnectingOrKeyWait() const { return true; }
    /// Connected, and not still opening its socket: requests for data may go this way.
    bool isUsable() const { return isConnected() && !connecting; }

private:
    /// One opened socket. Its threads share it, so a close never takes it from under them.
    struct Link {
        explicit Link(ConnectionKind which) : codec(which) {}
        std::shared_ptr<platform::TcpSocket> socket;
        WireCodec codec;
        std::atomic<bool> open = true;
        std::int64_t connectTime = 0;
    };
    using LinkPtr = std::shared_ptr<Link>;

    // server_connection_threads.cpp: what runs beside the main thread
    void runConnect(LinkPtr link, std::string serverHost, int serverPort);
    void openSocket(const LinkPtr& link, const std::string& serverHost, int serverPort);
    void senderLoop(LinkPtr link);
    void readerLoop(LinkPtr link);
    void sendFrame(Link& link, Message& message);
    MessagePtr readFrame(Link& link);  ///< none when the connection ended
    void handleKeyReply(Link& link, Message& message);
    void enqueue(MessagePtr message);
    void deliverReceived(MessagePtr message);
    void closeConnection(Link& link);

    std::atomic<IMessageHandler*> listener = nullptr;

    mutable std::mutex linkLock;
    LinkPtr current;                   ///< none while closed
    std::vector<std::thread> threads;  ///< ended ones are joined by the main thread

    std::mutex sendLock;
    std::deque<MessagePtr> sendQueue;
    std::mutex receivedLock;
    std::deque<MessagePtr> receivedMessages;
};
