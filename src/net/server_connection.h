#pragma once

#include <atomic>
#include <condition_variable>
#include <cstdint>
#include <deque>
#include <memory>
#include <mutex>
#include <string>

#include "net/connection_listener.h"
#include "platform/threads.h"

class ClientInstance;

/// One connection to a server. Each opened socket is a link with two threads of its own: one opens it and
/// reads, one sends what is queued. Any thread may call any operation but `drainReceived`, by which the main
/// thread takes what arrived.
class ServerConnection : public ISession {
public:
    ServerConnection(ClientInstance& instance, ConnectionKind which) : client(instance), kind(which) {}
    ~ServerConnection() override { endThreads(); }
    ServerConnection(const ServerConnection&) = delete;
    ServerConnection& operator=(const ServerConnection&) = delete;

    static constexpr int reconnectPauseMs = 50;
    static constexpr int shortLifeMs = 500;  ///< a link that ends sooner counts as a failed connect
    static constexpr int secondServerDelayMs = 100;
    static constexpr int leastDrainMs = 15;  ///< of one frame

    ClientInstance& client;
    const ConnectionKind kind;

    // What happened since the canvas last looked. Each connection has its own, so no event hides another's.
    std::atomic<bool> connectedFlag = false;
    std::atomic<bool> connectFailedFlag = false;
    std::atomic<bool> disconnectedFlag = false;

    bool isMain() const { return kind == ConnectionKind::main; }
    bool isConnected() const override;
    virtual bool hasAnswered() const;     ///< with its key: only then does it take requests
    virtual bool isUnderWay() const;      ///< open, or about to be
    std::int64_t unansweredMs() const;    ///< since the call, then since it was taken; 0 once answered
    virtual std::string address() const;  ///< "host:port" to which it leads or is to lead; empty while closed
    virtual std::string sender() const;   ///< "host:port" from which all that arrives has come, closed or not
    std::size_t bytesUnderWay() const;    ///< of the message that is coming in
    void setListener(IMessageHandler* handler) override { listener = handler; }
    /// Not while there is a link, or when the last attempt began a moment ago.
    virtual bool mayConnect() const;
    void connect(const std::string& serverHost, int serverPort) override;  ///< nothing when it may not
    void sendMessage(MessagePtr message) override;  ///< waits in the queue until the key is known
    void closeSession() override;                   ///< reports nothing
    /// Hands over what arrived, until the dispatcher holds or the frame has had its share of time.
    virtual void drainReceived(std::int64_t shareMs = leastDrainMs);
    /// Drops what has not been handed over: it was meant for a login that has ended.
    virtual void forgetReceived();
    virtual void resetGameSession();  ///< drops what is queued and not yet written
    void endThreads();                ///< closes, and waits until no thread is left

private:
    struct Link;
    using LinkPtr = std::shared_ptr<Link>;
    using Event = void (IMessageHandler::*)(bool isMain);

    // what the threads of a link do
    void readerLoop(const LinkPtr& own, const std::string& host, int port);
    void openSocket(const LinkPtr& own, const std::string& host, int port);
    void receive(const LinkPtr& own);
    void handleKeyReply(Link& own, Message& reply);
    void endAfterFailure(const LinkPtr& own);
    void senderLoop(const LinkPtr& own);
    void sendFrame(Link& own, const Message& message);

    MessagePtr takeQueued(const LinkPtr& own);
    MessagePtr takeReceived();
    void tellKeyReply();
    std::int64_t steadyNow() const;

    // with the lock held
    bool isFree() const { return !link && steadyNow() >= nextConnectAllowed; }
    void closeLink();
    void forgetUnsent();
    void dropReceived();
    void forgetEvents();
    void report(Event event);

    std::atomic<IMessageHandler*> listener = nullptr;

    mutable std::mutex lock;          ///< guards what follows, and is held for a moment only
    std::condition_variable changed;  ///< wakes a thread that has nothing to send, or no room for what comes
    LinkPtr link;                     ///< none while closed
    std::string lastAddress;
    std::int64_t nextConnectAllowed = 0;
    struct Waiting {
        MessagePtr message;
        std::size_t bytes;
    };
    std::deque<Waiting> sendQueue;
    std::size_t unsentBytes = 0;
    std::deque<Waiting> receivedMessages;
    std::size_t waitingBytes = 0;
    platform::ThreadGroup threads;
};
