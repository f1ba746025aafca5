/*
 * Runs a client's connection against practice servers and bare sockets on the local machine and
 * checks what reaches its listener. Messages arrive there when a test calls drainReceived, while
 * connection events are counted without any draining, so the tests poll for them with waitUntil.
 * Limits that depend on time are reached by moving the app's clock by hand instead of sleeping.
 * Each test gets a fresh client from the fixture and brings its own server.
 */
#include "net/server_connection.h"

#include <gtest/gtest.h>

#include <thread>

#include "base/message.h"
#include "base/server_limits.h"
#include "messages/message_dispatcher.h"
#include "net/message_hold.h"
#include "platform/tcp_socket.h"
#include "practice/server/server.h"
#include "practice/server/session.h"
#include "session/server_link.h"
#include "session/session_settings.h"
#include "tests/support/full_port.h"
#include "tests/support/headless_client.h"
#include "tests/support/slow_reader.h"
#include "tests/support/wait_until.h"

namespace {

// The counters are atomic because they change while the test thread merely polls them. The command
// list is a plain vector and belongs to the thread that drains.
struct Recorder : IMessageHandler {
    void onMessage(Message& message) override { commands.push_back(message.command); }
    void onConnectionFail(bool) override { ++failed; }
    void onDisconnected(bool) override { ++lost; }
    void onConnectOK(bool) override { ++opened; }

    std::vector<int> commands;
    std::atomic<int> failed = 0, lost = 0, opened = 0;
};

class ServerConnectionTest : public testing::Test {
protected:
    ServerConnectionTest() { main.setListener(&heard); }
    // The main connection keeps a pointer to `heard`, which is destroyed before `host` because
    // members go in reverse order. The threads must have ended by then, or a late event would
    // reach a dead listener.
    ~ServerConnectionTest() override {
        main.endThreads();
        second.endThreads();
    }

    // Moves the clock first, so that two connects in a row lie at least the reconnect pause apart.
    void connect(const practice::Server& server) {
        host.clock->advanceMs(ServerConnection::reconnectPauseMs);
        main.connect("127.0.0.1", server.port());
    }
    /// A new connection that the server has seen as well.
    bool opens(practice::Server& server) {
        const auto hasSessions = [&](std::size_t count) {
            return waitUntil([&] {
                bool isSo = false;
                server.run([&] { isSo = server.sessions.size() == count; });
                return isSo;
            });
        };
        // A session left from before would pass for the new one, so the server's list must be
        // empty first. `opened` must be 0 on entry too: a test that opens again resets it, or the
        // wait for exactly 1 fails.
        if (!hasSessions(0)) return false;
        connect(server);
        return waitUntil([&] { return heard.opened == 1; }) && hasSessions(1);
    }
    void send(int command) { main.sendMessage(std::make_shared<Message>(command)); }
    /// Drains until so many messages have come.
    bool receives(std::size_t count) {
        // Counts from the start of the test, not from the last call, because `commands` is never
        // cleared.
        return waitUntil([&] { return main.drainReceived(), heard.commands.size() >= count; });
    }

    HeadlessApp host;
    ClientInstance& client = host.client();
    ServerConnection& main = *client.mainSession;
    ServerConnection& second = *client.secondSession;
    Recorder heard;
};

}  // namespace

TEST_F(ServerConnectionTest, WhatWaitsForTheKeyGoesOutInOrder) {
    std::vector<std::string> served;
    practice::Server server({.log = [&](const std::string& line) { served.push_back(line); }});
    // There is no connection yet, so these three have to queue. Finding 101 in the first line and
    // 103 in the third shows that they kept their order.
    for (const int command : {101, 102, 103}) send(command);
    connect(server);
    ASSERT_TRUE(waitUntil([&] {
        std::size_t count = 0;
        server.run([&] { count = served.size(); });
        return count >= 3;
    }));
    EXPECT_TRUE(served[0].find("101") != served[0].npos && served[2].find("103") != served[2].npos);

    // What arrives waits while the dispatcher holds.
    client.messageHold->hold(500);
    for (const int command : {1, -87, 3}) server.sendToAll(command, Bytes(10));
    main.drainReceived();
    EXPECT_TRUE(heard.commands.empty());
    client.messageHold->release();
    ASSERT_TRUE(receives(3));
    EXPECT_EQ(heard.commands, (std::vector{1, -87, 3}));
}

TEST_F(ServerConnectionTest, NothingOldGoesToANewConnection) {
    std::vector<std::string> served;
    practice::Server server({.log = [&](const std::string& line) { served.push_back(line); }});
    send(101);  // it waits for a key that never comes
    // The queued 101 must be gone after these two calls. If it survived, it would be served first
    // and served[0] would not name 102.
    main.closeSession();
    main.resetGameSession();
    connect(server);
    send(102);
    ASSERT_TRUE(waitUntil([&] {
        std::size_t count = 0;
        server.run([&] { count = served.size(); });
        return count >= 1;
    }));
    server.run([&] { EXPECT_NE(served[0].find("102"), served[0].npos) << served[0]; });

    server.sendToAll(1, Bytes(10));
    server.closeAll();
    ASSERT_TRUE(waitUntil([&] { return !main.isUnderWay(); }));  // all has come, and nobody has looked at it
    connect(server);
    // The counter was not reset, so the first connect of this test made it 1 and this one makes it
    // 2.
    ASSERT_TRUE(waitUntil([&] { return heard.opened == 2; }));
    main.drainReceived();
    EXPECT_TRUE(heard.commands.empty()) << "the last connection has said it";
}

TEST_F(ServerConnectionTest, AFrameTakesItsShareOfMessagesAndGoesOnWithTheNextOne) {
    SlowReader reader(*host.clock, 20);
    practice::Server server;
    ASSERT_TRUE(opens(server));
    // Comes after opens(), which waits for an event counted in `heard`.
    main.setListener(&reader);
    client.messageHold->hold(500);
    for (int i = 0; i < 10; ++i) server.sendToAll(1, Bytes(10));
    server.closeAll();
    ASSERT_TRUE(waitUntil([&] { return !main.isUnderWay(); }));  // all has come
    client.messageHold->release();
    // Ten messages are waiting here. One drain may hand over 3 at most, and the repeated drains
    // below must bring the count to exactly 10.
    main.drainReceived();
    EXPECT_LE(reader.count, 3) << "the window would stand still";
    EXPECT_TRUE(waitUntil([&] { return main.drainReceived(), reader.count == 10; }));
    // `reader` dies at the end of this body, before the fixture does, so the connection has to let
    // go of it here.
    main.endThreads();
    main.setListener(&heard);
}

TEST_F(ServerConnectionTest, ALongMessageIsSeenWhileItComes) {
    platform::TcpListener slow(0);
    host.clock->advanceMs(ServerConnection::reconnectPauseMs);
    main.connect("127.0.0.1", slow.port());
    const auto line = slow.accept();
    // Command 7, then the length with its high byte first: 0x7F * 256 + 0xFF = 32767. Both parts
    // together bring 20000 bytes, so the frame stays unfinished, and the second mark of 16384
    // cannot be reached without the second part.
    const std::vector<std::uint8_t> head = {7, 0x7F, 0xFF}, part(10000);
    line->write(head);
    for (const std::size_t count : {4096u, 4096u * 4}) {
        line->write(part);
        EXPECT_TRUE(waitUntil([&] { return main.bytesUnderWay() >= count; }));
        EXPECT_TRUE(heard.commands.empty());
    }
    main.closeSession();
}

TEST_F(ServerConnectionTest, ThereIsRoomAgainForWhatHasBeenTaken) {
    practice::Server server;
    ASSERT_TRUE(opens(server));
    // Three messages of half the limit need one and a half times the room. That works because each
    // is drained before the next is sent.
    const std::size_t each = serverLimits::waitingBytes / 2;
    for (std::size_t count = 1; count <= 3; ++count) {
        server.sendToAll(-87, Bytes(each));
        ASSERT_TRUE(receives(count)) << count;
    }

    constexpr std::size_t frameHead = 4;
    for (const std::size_t size : {each, each, each + 1}) server.sendToAll(-87, Bytes(size));
    // Nothing is drained now, so the first two payloads fill the room. With its head a frame of
    // theirs measures each + 4 bytes and the last one each + 5, so only the last one, read to its
    // end, passes this mark.
    ASSERT_TRUE(waitUntil([&] { return main.bytesUnderWay() > each + frameHead; }));
    main.forgetReceived();  // as a logout does
    // Three from the loop above and the last of the new ones; the two that were forgotten must not
    // turn up.
    EXPECT_TRUE(receives(4)) << "for the last one there was no room";
}

TEST_F(ServerConnectionTest, ACallThatNobodyHasTakenKeepsNobodyFromTheServer) {
    const FullPort full;
    practice::Server server;
    const auto wishFor = [&](int port) {
        host.clock->advanceMs(5001);
        client.settings->serverHost = "127.0.0.1";
        client.settings->serverPort = port;
        client.serverLink->callForWaitingPlayer();
    };
    // This call stays unanswered. The next one, 5001 ms later on the clock, must still get through
    // to the working server.
    wishFor(full.port());
    wishFor(server.port());
    EXPECT_TRUE(waitUntil([&] { return main.hasAnswered(); }));
}

TEST_F(ServerConnectionTest, AServerThatTakesNoAnswersIsLeft) {
    platform::TcpListener deaf(0);
    host.clock->advanceMs(ServerConnection::reconnectPauseMs);
    main.connect("127.0.0.1", deaf.port());
    // Held open but never read, so the loss awaited below cannot come from the server hanging up.
    const auto line = deaf.accept();
    ASSERT_TRUE(waitUntil([&] { return main.isConnected(); }));
    // Past the short life an end counts as a loss; sooner it would raise `failed` and the wait for
    // `lost` would run out.
    host.clock->advanceMs(ServerConnection::shortLifeMs + 1);
    const std::size_t each = 50000, most = serverLimits::waitingBytes / each;
    for (std::size_t sent = 0; sent < most; ++sent) {
        const auto answer = std::make_shared<Message>(1);
        answer->writer.writeBytes(Bytes(each));
        main.sendMessage(answer);
    }
    EXPECT_TRUE(waitUntil([&] { return heard.lost == 1; }));
}

TEST_F(ServerConnectionTest, AnEndIsAFailedConnectWithinHalfASecondAndALossLater) {
    practice::Server server;
    // Both sides of the edge: after 500 ms the end still counts as a failed connect, after 501 ms
    // as a loss.
    for (const int life : {500, 501}) {
        ASSERT_TRUE(opens(server));
        EXPECT_TRUE(main.isConnected());
        host.clock->advanceMs(life);
        server.closeAll();
        ASSERT_TRUE(waitUntil([&] { return heard.failed + heard.lost == 1; }));
        EXPECT_EQ(heard.lost, life > 500 ? 1 : 0);
        EXPECT_FALSE(main.isConnected());
        heard.failed = heard.lost = heard.opened = 0;
    }
    // The user's own close is no event.
    ASSERT_TRUE(opens(server));
    main.closeSession();
    EXPECT_FALSE(main.isConnected());
    // With the threads ended no late event can slip in after the counts are read.
    main.endThreads();
    EXPECT_EQ(heard.failed + heard.lost, 0);
}

TEST_F(ServerConnectionTest, AServerThatMisbehavesEndsInAnEventAndTheNextConnectWorks) {
    using practice::Fault;
    practice::Server server;
    for (const int command : {int{keyExchangeCommand}, 5, -87}) {
        for (const Fault fault : {Fault::cutFrame, Fault::suddenClose}) {
            server.misbehave(command, fault);
            // A fault in the key exchange strikes during the connect itself, so opens() cannot be
            // relied on. The other faults wait until a message with their command is sent.
            if (command == keyExchangeCommand) {
                connect(server);
            } else {
                ASSERT_TRUE(opens(server));
                server.sendToAll(command, Bytes(100));
            }
            // The clock has not moved since the connect, so the end falls within the half second
            // and counts as failed.
            ASSERT_TRUE(waitUntil([&] { return heard.failed == 1; })) << command;
            server.behave();
            heard.failed = heard.opened = 0;
        }
    }
    ASSERT_TRUE(opens(server));
    send(1);
    server.sendToAll(7, {});
    EXPECT_TRUE(receives(1));
}

TEST_F(ServerConnectionTest, WithoutAKeyNothingIsSent) {
    std::vector<std::string> served;
    practice::Server server(
        {.keyReply = {}, .log = [&](const std::string& line) { served.push_back(line); }});
    send(101);
    ASSERT_TRUE(opens(server));
    server.sendToAll(7, {});
    ASSERT_TRUE(receives(1)) << "plain messages are understood";
    server.run([&] { EXPECT_TRUE(served.empty()); });
}

TEST_F(ServerConnectionTest, TheKeyReplyLeadsToTheSecondServer) {
    // Has to exist first, because its port goes into the key reply of the server below.
    practice::Server other({.kind = ConnectionKind::second});
    practice::Server server({.keyReply = {{1, 2}, "127.0.0.1", other.port(), true}});
    main.setListener(client.dispatcher.get());
    connect(server);
    EXPECT_TRUE(waitUntil([&] {
        host.clock->advanceMs(10);
        main.drainReceived();
        return second.isConnected();
    }));
}

TEST_F(ServerConnectionTest, ConnectsLosesClosesAndReconnectsFromAnyThread) {
    practice::Server server;
    std::atomic<bool> isDone = false;
    std::vector<std::thread> threads;
    const auto every = [&](int microseconds, const std::function<void()>& act) {
        // `act` is copied, since the function passed in is gone once `every` returns. `isDone` is
        // shared by reference and outlives the threads, which are joined below.
        threads.emplace_back([&isDone, microseconds, act] {
            while (!isDone) act(), std::this_thread::sleep_for(std::chrono::microseconds(microseconds));
        });
    };
    for (int i = 0; i < 2; ++i) every(100, [&] { connect(server); });
    every(5900, [&] { main.closeSession(); });
    every(7300, [&] { server.closeAll(); });
    every(500, [&] { send(1), main.resetGameSession(); });
    // The result is only checked after the joins: leaving the body with a joinable thread would
    // terminate the whole program.
    const bool isEnough = waitUntil([&] { return main.drainReceived(), heard.opened >= 100; });
    isDone = true;
    for (std::thread& thread : threads) thread.join();
    EXPECT_TRUE(isEnough) << heard.opened << " connections opened";
}
