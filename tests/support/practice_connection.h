/*
 * Connects a client to the practice server without letting real time decide when answers arrive.
 * connect() and sendMessage() only take notes; the work is done in drainReceived(), which opens
 * the connection, sends the queued requests, collects the answers and delivers those that are due.
 * Each answer gets a due time on the game's clock, from which lateness and pauses follow. The
 * server must outlive this object, whose destructor still talks to it.
 */
#pragma once

#include <algorithm>
#include <deque>
#include <memory>
#include <optional>
#include <string>
#include <thread>
#include <utility>

#include "base/message.h"
#include "host/client_instance.h"
#include "messages/message_dispatcher.h"
#include "net/message_hold.h"
#include "net/server_connection.h"
#include "net/wire_codec.h"
#include "platform/clock.h"
#include "platform/platform.h"
#include "practice/server/session.h"
#include "tests/support/bare_caller.h"

/// Takes the place of a connection and talks to the practice server in step with the game: all that is asked
/// in one frame is answered before the next one, or later by the game's own clock. So a game can be played
/// twice.
class PracticeConnection : public ServerConnection {
public:
    static PracticeConnection& of(ClientInstance& client, practice::Server& server) {
        auto connection = std::make_unique<PracticeConnection>(client, server);
        PracticeConnection& result = *connection;
        client.mainSession = std::move(connection);
        result.setListener(client.dispatcher.get());
        return result;
    }
    PracticeConnection(ClientInstance& instance, practice::Server& practiceServer)
        : ServerConnection(instance, ConnectionKind::main), server(practiceServer) {}
    ~PracticeConnection() override { hangUp(); }

    void setListener(IMessageHandler* handler) override { listener = handler; }
    bool isConnected() const override { return caller != nullptr; }
    bool hasAnswered() const override { return caller && now() >= answersAt; }
    // Under way covers the wait before opening too, so a second connect() is refused during that
    // time.
    bool isUnderWay() const override { return caller || opensAt; }
    std::string address() const override { return isUnderWay() ? lastAddress : std::string(); }
    std::string sender() const override { return lastAddress; }
    bool mayConnect() const override { return !isUnderWay() && now() >= nextConnectAllowed; }

    void connect(const std::string& serverHost, int serverPort) override {
        if (!mayConnect()) return;
        nextConnectAllowed = now() + reconnectPauseMs;
        received.clear();
        connectedFlag = connectFailedFlag = disconnectedFlag = false;
        client.messageHold->release();
        lastAddress = serverHost + ":" + std::to_string(serverPort);
        // Nothing is opened yet; drainReceived() does it when this time has come.
        opensAt = now() + latenessMs;
    }
    // Requests wait here until the key counts as answered, also those sent before the connection
    // is open.
    void sendMessage(MessagePtr message) override { queue.push_back(std::move(message)); }
    void closeSession() override {
        hangUp();
        // What is already due stays and can still be delivered. At time 100 a message due at 100
        // is kept and one due at 150 is dropped.
        std::erase_if(received, [this](const Late& one) { return one.due > now(); });  // it was under way
        connectedFlag = connectFailedFlag = disconnectedFlag = false;
    }
    void resetGameSession() override { queue.clear(); }
    void forgetReceived() override {
        while (!received.empty() && received.front().due <= now()) received.pop_front();
    }
    void drainReceived(std::int64_t /*shareMs*/ = leastDrainMs) override {
        if (opensAt && now() >= *opensAt) open();
        if (hasAnswered()) {
            if (!std::exchange(hasToldKey, true)) listener->onKeyReply({}, isMain());
            ask();
        }
        // The hold is checked again for each message, since handling one may start it. The message
        // leaves the queue before the listener sees it, because the listener may close the session
        // and so change `received`.
        while (!client.messageHold->holdMessages() && !received.empty() && received.front().due <= now()) {
            const MessagePtr message = std::move(received.front().message);
            received.pop_front();
            listener->onMessage(*message);
        }
        // This comes last, so that messages due by now are delivered before the loss is reported,
        // unless messageHold stops them.
        if (lostAt && now() >= *lostAt) endByLoss();
    }

    /// Takes what the server says, also unasked, until it has answered all. The game gets it when it is due.
    void hear() {
        if (!caller || lostAt) return;
        try {
            for (;;) {
                // This must be read before `said` is looked at. Once the server has handled all
                // requests, their answers are already counted in `said`; in the opposite order an
                // answer given between the two reads could be missed.
                const bool isAll = session->handled == asked || !session->isOpen;
                if (heard < session->said)
                    take(caller->next());
                else if (isAll)
                    break;
                else
                    std::this_thread::yield();
            }
        } catch (const platform::SocketError&) {  // it has hung up
        }
        // The loss is reported no earlier than the last message is due, so the server's parting
        // words are not overtaken.
        if (!session->isOpen) lostAt = std::max(lastDue, now() + latenessMs);
    }

    static constexpr int longestTrainMs = 1500;
    int latenessMs = 0;  ///< of every answer
    int apartMs = 0;     ///< what is said at once comes with such pauses, but all of it before that time

private:
    std::int64_t now() const { return client.platform().clock->steadyMs(); }

    void open() {
        opensAt.reset();
        caller = std::make_unique<BareCaller>(server);
        // The session list is read inside server.run(). The newest entry is taken as ours, which
        // holds as long as nobody else connects at the same moment.
        server.run([this] { session = server.sessions.back(); });
        // BareCaller's constructor has already asked for the key and read the reply, so both
        // counters start at 1 to agree with the session's.
        asked = heard = 1;  // the key
        openedAt = now();
        answersAt = now() + latenessMs;
        hasToldKey = false;
        listener->onConnectOK(isMain());
    }
    void take(WireFrame frame) {
        ++heard;
        received.push_back({nextDue(), std::make_shared<Message>(frame.command, std::move(frame.payload))});
    }
    // With latenessMs 100, apartMs 50 and the clock at 1000, the first messages are due at 1100,
    // 1150 and 1200, and from the 31st on all at 2600. Without pauses both bounds are 1100 and all
    // come at once.
    std::int64_t nextDue() {
        const std::int64_t soonest = now() + latenessMs;
        const std::int64_t latest = apartMs > 0 ? soonest + longestTrainMs : soonest;
        return lastDue = std::clamp(lastDue + apartMs, soonest, latest);
    }
    // Each request is answered in full before the next one goes out, which keeps the order the
    // same in each run. The queue is emptied at the start, so requests left over after a loss are
    // dropped.
    void ask() {
        for (const MessagePtr& message : std::exchange(queue, {})) {
            if (lostAt || !session->isOpen) break;
            caller->ask(message->command, [&](ByteWriter& out) { out.writeBytes(message->getData()); });
            ++asked;
            hear();
        }
    }
    void endByLoss() {
        const bool isLoss = now() - openedAt > shortLifeMs;
        // Hanging up comes before the report, because a listener that connects again at once would
        // be refused while this connection is still under way.
        hangUp();
        isLoss ? listener->onDisconnected(isMain()) : listener->onConnectionFail(isMain());
    }
    /// The server knows it before the game goes on.
    void hangUp() {
        opensAt.reset();
        lostAt.reset();
        if (!caller) return;
        caller.reset();
        // Closing the socket is noticed by the server a little later, so this asks until the
        // session has left its list.
        for (bool isGone = false; !isGone;)
            server.run(
                [&] { isGone = std::ranges::find(server.sessions, session) == server.sessions.end(); });
        session.reset();
    }

    practice::Server& server;
    IMessageHandler* listener = nullptr;
    std::unique_ptr<BareCaller> caller;
    std::shared_ptr<practice::Session> session;  ///< the server's end of it
    std::string lastAddress;
    // Both are empty when nothing is planned: `opensAt` is set between connect() and open(),
    // `lostAt` from the moment the server has hung up.
    std::optional<std::int64_t> opensAt, lostAt;
    std::int64_t openedAt = 0, answersAt = 0, nextConnectAllowed = 0, lastDue = 0;
    bool hasToldKey = false;
    int asked = 0, heard = 0;
    std::deque<MessagePtr> queue;
    struct Late {
        std::int64_t due;
        MessagePtr message;
    };
    std::deque<Late> received;
};
