/*
 * Tests the sockets over real connections within this machine: bytes carried, the end of a
 * connection, and shutdown() as the way to free a thread that blocks. What may block runs through
 * std::async while the test's own thread reads, waits or shuts down. A socket that such a call
 * uses has to live until the call's future has been collected.
 */
#include "platform/tcp_socket.h"

#include <gtest/gtest.h>

#include <chrono>
#include <filesystem>
#include <future>
#include <optional>

#include "tests/support/full_port.h"

using namespace platform;

namespace {

// The listing's own descriptor is counted too, which cancels out when two counts are compared.
std::ptrdiff_t openDescriptors() {
    return std::distance(std::filesystem::directory_iterator("/proc/self/fd"), {});
}

/// Runs what blocks on a thread of its own, shuts the socket down, and says how the call ended.
std::string endedBy(TcpSocket& socket, const std::function<void()>& blocked) {
    // Only a SocketError becomes text. If shutdown() did not wake the call, the last get() would
    // wait without end, so the test would hang rather than fail.
    auto outcome = std::async(std::launch::async, [&]() -> std::string {
        try {
            blocked();
        } catch (const SocketError& error) {
            return error.what();
        }
        return "it returned";
    });
    // Long enough to get the call to block; one that has not yet begun must end as well.
    if (outcome.wait_for(std::chrono::milliseconds(30)) == std::future_status::ready)
        return "it did not block: " + outcome.get();
    socket.shutdown();
    return outcome.get();
}

}  // namespace

TEST(TcpSocket, CarriesBytesAndSeesTheOtherSideClose) {
    TcpListener listener;
    TcpSocket client;
    client.connect("localhost", listener.port());
    auto server = listener.accept();

    const Bytes sent(3'000'000, 7);
    // On a thread of its own, since so many bytes may not fit the system's buffers and write()
    // would then wait for the reading below.
    auto writing = std::async(std::launch::async, [&] { client.write(sent); });
    Bytes received(sent.size());
    server->readExactly(received);
    writing.get();
    EXPECT_EQ(received, sent);

    server.reset();
    std::uint8_t byte = 0;
    // At the end of the connection read() reports 0, while readExactly() cannot fill its byte and
    // throws.
    EXPECT_EQ(client.read({&byte, 1}), 0u);
    EXPECT_THROW(client.readExactly({&byte, 1}), SocketError);
    EXPECT_THROW(client.write(sent), SocketError) << "a closed connection must not end the program";
}

TEST(TcpSocket, AnAddressThatLeadsNowhereHidesNoOtherOne) {
    // Declared outside the try block, so that it keeps its port occupied until the test ends.
    std::optional<FullPort> deaf;
    try {
        deaf.emplace(AF_INET6);
    } catch (const SocketError& error) {
        GTEST_SKIP() << "this machine's name has only one kind of address: " << error.what();
    }
    // The same port number for both, so that "localhost" leads to the deaf address as well as to
    // this listener.
    TcpListener listener(deaf->port());
    TcpSocket client;
    auto connecting = std::async(std::launch::async, [&] { client.connect("localhost", listener.port()); });
    connecting.wait_for(std::chrono::seconds(20));
    // Turns a connect that is still stuck into an error instead of a hang.
    client.shutdown();
    EXPECT_NO_THROW(connecting.get());
}

TEST(TcpSocket, ShutdownEndsWhateverBlocks) {
    const std::string shutDown = "the connection was shut down";
    const auto before = openDescriptors();
    {
        TcpListener listener;
        TcpSocket reader, writer, late, unheard;
        reader.connect("127.0.0.1", listener.port());
        writer.connect("127.0.0.1", listener.port());
        // Connections are accepted in the order they were made, so the reader's peer comes first.
        const auto readerPeer = listener.accept(), writerPeer = listener.accept();

        std::uint8_t byte = 0;
        EXPECT_EQ(endedBy(reader, [&] { reader.read({&byte, 1}); }), shutDown);
        EXPECT_EQ(readerPeer->read({&byte, 1}), 0u) << "the other side sees the end";
        const Bytes more(30'000'000);  // than the system's buffers take
        EXPECT_EQ(endedBy(writer, [&] { writer.write(more); }), shutDown);

        const FullPort full;
        EXPECT_EQ(endedBy(unheard, [&] { unheard.connect("127.0.0.1", full.port()); }), shutDown);

        // A shutdown before connect() has to be remembered, or a thread that connects a little
        // late would block after all.
        late.shutdown();
        EXPECT_THROW(late.connect("127.0.0.1", listener.port()), SocketError);

        auto waiting = std::async(std::launch::async, [&] { return listener.accept(); });
        listener.shutdown();
        // Connections still queued may come out first; an empty result is what ends the waiting.
        while (const auto queued = waiting.get())
            waiting = std::async(std::launch::async, [&] { return listener.accept(); });
    }
    EXPECT_LE(openDescriptors(), before);  // an earlier test may only now let one go
}
