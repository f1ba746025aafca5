/*
 * Runs a connection with two threads for each link and two bounded queues. The reader thread opens
 * the socket, asks for the key and queues what arrives; the sender thread waits until the key is
 * active, then writes what was queued. The main thread takes the received messages in
 * drainReceived. One mutex guards the link and both queues, and one condition variable wakes
 * either thread. A link ends when `link` no longer equals a thread's own: the threads compare the
 * two under the lock, so a late one changes nothing.
 */
#include "net/server_connection.h"

#include <algorithm>
#include <optional>
#include <utility>

#include "base/logger.h"
#include "base/message.h"
#include "base/server_limits.h"
#include "host/client_instance.h"
#include "net/message_hold.h"
#include "net/wire_codec.h"
#include "platform/clock.h"
#include "platform/platform.h"
#include "platform/tcp_socket.h"

namespace {

// Counted in both queues, so that empty messages reach the limit too: a payload of 1000 bytes
// counts as 1200, an empty one as 200.
constexpr std::size_t bytesBesidePayload = 200;  ///< what a waiting message takes beside it

}  // namespace

/// One opened socket with its key stream. Its threads share it, so a close never takes it from under them,
/// and a late thread can only touch its own.
struct ServerConnection::Link {
    Link(ConnectionKind kind, const std::string& leadsTo, std::int64_t now)
        : address(leadsTo), calledAt(now), codec(kind) {}

    // The reader thread writes the key request and the sender thread all the rest. They never
    // overlap, because the sender waits for a key that the reader takes in only after its own
    // write.
    void write(int command, const Bytes& payload) { socket.write(codec.encodeFrame(command, payload)); }
    WireFrame read() {
        // Starts anew with each frame and counts the head as well: an ordinary frame with 10000
        // bytes of payload ends at 10003.
        bytesUnderWay = 0;
        return codec.readFrame([this](std::span<std::uint8_t> bytes) {
            constexpr std::size_t pieceBytes = 4096;
            while (!bytes.empty()) {
                // Reading in pieces lets the count grow while a large message is still coming in;
                // one read of the whole would move it only at the end.
                const std::size_t piece = std::min(pieceBytes, bytes.size());
                socket.readExactly(bytes.first(piece));
                bytesUnderWay += piece;
                bytes = bytes.subspan(piece);
            }
        });
    }

    const std::string address;
    const std::int64_t calledAt;
    platform::TcpSocket socket;
    WireCodec codec;
    std::optional<std::int64_t> openedAt;  ///< none until the socket is open
    std::optional<KeyReply> keyReply;      ///< until the main thread has followed it
    std::int64_t followAt = 0;
    std::atomic<std::size_t> bytesUnderWay = 0;
};

std::int64_t ServerConnection::steadyNow() const {
    return client.platform().clock->steadyMs();
}

bool ServerConnection::isConnected() const {
    const std::lock_guard guard(lock);
    return link && link->openedAt;
}

bool ServerConnection::hasAnswered() const {
    const std::lock_guard guard(lock);
    return link && link->codec.keyActive;
}

bool ServerConnection::isUnderWay() const {
    const std::lock_guard guard(lock);
    return link != nullptr;
}

// The count starts again when the socket opens: called at 1000 and opened at 1300, it gives 200 at
// 1200 and again 200 at 1500.
std::int64_t ServerConnection::unansweredMs() const {
    const std::lock_guard guard(lock);
    if (!link || link->codec.keyActive) return 0;
    return steadyNow() - link->openedAt.value_or(link->calledAt);
}

std::string ServerConnection::address() const {
    const std::lock_guard guard(lock);
    return link ? link->address : std::string();
}

std::string ServerConnection::sender() const {
    const std::lock_guard guard(lock);
    return lastAddress;
}

std::size_t ServerConnection::bytesUnderWay() const {
    const std::lock_guard guard(lock);
    return link ? link->bytesUnderWay.load() : 0;
}

bool ServerConnection::mayConnect() const {
    const std::lock_guard guard(lock);
    return isFree();
}

void ServerConnection::connect(const std::string& serverHost, int serverPort) {
    const std::lock_guard guard(lock);
    if (!isFree()) return;
    // Set before the outcome is known, so a failed attempt also holds back the next one.
    nextConnectAllowed = steadyNow() + reconnectPauseMs;

    // What the last link left behind must not be taken for the new one's.
    dropReceived();
    // The send queue is left alone: what was queued while closed goes out over the new link once
    // its key is active.
    forgetEvents();
    // Both connections obey the same hold, so one left over from the last game link would stop
    // them both.
    if (isMain()) client.messageHold->release();
    lastAddress = serverHost + ":" + std::to_string(serverPort);
    client.logger->platformInfo("host: " + lastAddress);

    // The lock is held until `link` is set. Otherwise the sender could find that `link` is not its
    // own and end at once. Each lambda keeps its own shared pointer, so the link outlives a close
    // for as long as a thread uses it.
    const auto own = std::make_shared<Link>(kind, lastAddress, steadyNow());
    threads.start([=, this] { readerLoop(own, serverHost, serverPort); });
    threads.start([=, this] { senderLoop(own); });
    link = own;
}

void ServerConnection::closeSession() {
    const std::lock_guard guard(lock);
    closeLink();
}

// Needs the lock. The shutdown ends a blocked read, and the notification wakes a sender without
// work or a reader without room, so both threads can finish.
void ServerConnection::closeLink() {
    if (link) link->socket.shutdown();
    link.reset();
    changed.notify_all();
    forgetEvents();
}

void ServerConnection::forgetEvents() {
    connectedFlag = connectFailedFlag = disconnectedFlag = false;
}

void ServerConnection::endThreads() {
    platform::ThreadGroup ending;
    {
        const std::lock_guard guard(lock);
        if (link) closeLink();
        std::swap(ending, threads);
    }
    // Waits without the lock, since the ending threads need it to finish; holding it here would be
    // a deadlock.
    ending.wait();
}

// Called with the lock held, on the link's own thread. The handler must not call an operation of
// this connection that locks, because the mutex is not recursive.
void ServerConnection::report(Event event) {
    if (IMessageHandler* handler = listener) (handler->*event)(isMain());
}

void ServerConnection::sendMessage(MessagePtr message) {
    client.logger->debugLog("SEND MSG: " + std::to_string(message->command));
    const std::size_t bytes = message->getData().size() + bytesBesidePayload;
    const std::lock_guard guard(lock);
    if (unsentBytes + bytes > serverLimits::waitingBytes) {  // it asks, and takes no answer
        // Drops the whole queue and the new message with it. The link is only shut down, not
        // closed here, so the reader fails and reports the end in the usual way.
        forgetUnsent();
        if (link) link->socket.shutdown();
        return;
    }
    sendQueue.push_back({std::move(message), bytes});
    unsentBytes += bytes;
    // Reader and sender wait on the same condition, so waking just one could wake the wrong one.
    changed.notify_all();
}

void ServerConnection::resetGameSession() {
    const std::lock_guard guard(lock);
    forgetUnsent();
}

void ServerConnection::forgetUnsent() {
    sendQueue.clear();
    unsentBytes = 0;
}

void ServerConnection::forgetReceived() {
    const std::lock_guard guard(lock);
    dropReceived();
    // The reader may be waiting for room, which there is now.
    changed.notify_all();
}

void ServerConnection::dropReceived() {
    receivedMessages.clear();
    waitingBytes = 0;
}

void ServerConnection::drainReceived(std::int64_t shareMs) {
    tellKeyReply();
    const std::int64_t until = steadyNow() + shareMs;
    // Both conditions are checked again before each message, as a handler may start a hold. A
    // running handler is not cut short: with a share of 15 ms and handlers of 10 ms, two messages
    // are handled.
    while (!client.messageHold->holdMessages() && steadyNow() <= until) {
        const MessagePtr message = takeReceived();
        if (!message) return;
        if (IMessageHandler* handler = listener) handler->onMessage(*message);
    }
}

// Gives null when nothing waits. The lock is gone before the handler runs, so the handler may send
// or close.
MessagePtr ServerConnection::takeReceived() {
    const std::lock_guard guard(lock);
    if (receivedMessages.empty()) return nullptr;
    auto [message, bytes] = std::move(receivedMessages.front());
    receivedMessages.pop_front();
    waitingBytes -= bytes;
    changed.notify_all();
    return message;
}

/// The key is in force already; the second server's address is the main thread's business.
void ServerConnection::tellKeyReply() {
    std::optional<KeyReply> reply;
    {
        const std::lock_guard guard(lock);
        if (!link || !link->keyReply || steadyNow() < link->followAt) return;
        // The swap leaves the link without a reply, so it is told once; until `followAt` it stays
        // where it is.
        reply.swap(link->keyReply);
    }
    if (IMessageHandler* handler = listener) handler->onKeyReply(*reply, isMain());
}

void ServerConnection::readerLoop(const LinkPtr& own, const std::string& host, int port) {
    try {
        openSocket(own, host, port);
        // When the link has been closed, `receive` returns without queueing, and the next read on
        // the shut socket throws and ends the loop.
        for (;;) receive(own);  // until the socket fails or is shut down
    } catch (const std::exception& failure) {
        client.logger->debugLog(std::string("error read message! ") + failure.what());
        endAfterFailure(own);
    }
}

void ServerConnection::openSocket(const LinkPtr& own, const std::string& host, int port) {
    // Connecting can take long, so it happens without the lock.
    own->socket.connect(host, port);
    {
        const std::lock_guard guard(lock);
        own->openedAt = steadyNow();
    }
    // Goes out plain, since no key is active yet.
    own->write(keyExchangeCommand, {});
    // Check and report share one lock, so a close cannot come between them and be followed by a
    // stale event.
    const std::lock_guard guard(lock);
    if (link != own) return;
    report(&IMessageHandler::onConnectOK);
}

void ServerConnection::receive(const LinkPtr& own) {
    WireFrame frame = own->read();
    // Must come before the payload is moved into the message.
    const std::size_t bytes = frame.payload.size() + bytesBesidePayload;
    auto message = std::make_shared<Message>(frame.command, std::move(frame.payload));
    if (frame.command == keyExchangeCommand) {
        handleKeyReply(*own, *message);
        // The sender tests the key under this lock. Without it, the notification could fall
        // between that test and the sender's sleep, and be lost.
        const std::lock_guard guard(lock);
        changed.notify_all();  // the queue may go out
        return;
    }
    std::unique_lock guard(lock);
    // While the queue is full the socket is not read. Room is tested before the message is added,
    // so the last one may carry the sum past the limit.
    changed.wait(guard, [&] { return link != own || waitingBytes < serverLimits::waitingBytes; });
    if (link != own) return;
    receivedMessages.push_back({std::move(message), bytes});
    waitingBytes += bytes;
}

/// A reply that is cut off behind the key still starts the key stream: the server speaks through it from now
/// on.
void ServerConnection::handleKeyReply(Link& own, Message& message) {
    // A second reply is ignored, because changing the key in mid-stream would put both directions
    // out of step.
    if (own.codec.keyActive) return;
    try {
        ByteReader& in = message.reader;
        const int keyLength = in.readByte();
        // Thrown before the key is touched, so the stream stays plain and the sender goes on
        // waiting.
        if (keyLength < 1) throw MalformedMessage("no key");
        own.codec.activateKey(in.readBytes(keyLength));
        KeyReply reply;
        reply.secondHost = in.readUTF();
        reply.secondPort = in.readInt();
        reply.connectSecond = in.readByte() != 0;
        const std::lock_guard guard(lock);
        own.keyReply = std::move(reply);
        // For the main connection of the primary client, a reply read at 5000 is followed from
        // 5100 on; for others, at once.
        own.followAt = steadyNow() + (isMain() && client.isPrimary() ? secondServerDelayMs : 0);
    } catch (const MalformedMessage& failure) {
        client.logger->logInfo(std::string("the server's key reply is broken: ") + failure.what());
    }
}

/// Nobody wants to hear of a link that was closed before.
void ServerConnection::endAfterFailure(const LinkPtr& own) {
    const std::lock_guard guard(lock);
    if (link != own) return;
    // A link that never opened, or lived 500 ms or less, is a failed connect; from 501 ms on it is
    // a loss.
    const bool isLoss = own->openedAt && steadyNow() - *own->openedAt > shortLifeMs;
    // Comes before the report, because it clears the event flags and would wipe one that the
    // handler sets.
    closeLink();
    report(isLoss ? &IMessageHandler::onDisconnected : &IMessageHandler::onConnectionFail);
}

void ServerConnection::senderLoop(const LinkPtr& own) {
    while (const MessagePtr message = takeQueued(own)) sendFrame(*own, *message);
}

/// Waits for it; none when the link has ended.
MessagePtr ServerConnection::takeQueued(const LinkPtr& own) {
    std::unique_lock guard(lock);
    changed.wait(guard, [&] { return link != own || (own->codec.keyActive && !sendQueue.empty()); });
    // Tested before the queue is touched, so an ended link leaves the messages for the next one.
    if (link != own) return nullptr;
    auto [message, bytes] = std::move(sendQueue.front());
    sendQueue.pop_front();
    unsentBytes -= bytes;
    return message;
}

void ServerConnection::sendFrame(Link& own, const Message& message) {
    try {
        own.write(message.command, message.getData());
    } catch (const MalformedMessage& failure) {
        // The length is checked before encoding, so the key position has not moved and later
        // frames still fit.
        client.logger->platformError(failure.what());  // nothing of it was written
    } catch (const std::exception& failure) {
        client.logger->debugLog(std::string("error send message! ") + failure.what());
        own.socket.shutdown();  // part of a frame leaves the key stream out of step for good
    }
}
