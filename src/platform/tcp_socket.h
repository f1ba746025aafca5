#pragma once

#include <atomic>
#include <memory>
#include <mutex>
#include <span>
#include <stdexcept>
#include <string>

#include "platform/bytes.h"
#include "platform/descriptor.h"

namespace platform {

class SocketError : public std::runtime_error {
public:
    using std::runtime_error::runtime_error;
};

/// A signal for threads that wait in `poll`: once given, it stays.
class WakeSignal {
public:
    WakeSignal();
    void give() noexcept;
    bool isGiven() const { return given; }
    /// Waits until the descriptor is ready for these `poll` events; false when the signal came first.
    bool waitFor(int fd, short events, int patienceMs = -1) const;
    bool waitFor(const WakeSignal& other) const;  ///< the same, until the other signal is given

private:
    const Descriptor wake;
    std::atomic<bool> given = false;
};

/// A connection whose calls block; what fails throws SocketError. One thread may read while another writes.
/// Any thread may call `shutdown`, which ends what is blocked and makes every later call fail. The threads
/// share the socket through a `shared_ptr`: its descriptor is closed with the object, never before.
class TcpSocket {
public:
    TcpSocket() = default;
    explicit TcpSocket(Descriptor connected) { adopt(std::move(connected)); }

    void connect(const std::string& host, int port);  ///< once
    /// Waits for at least one byte; 0: the other side has closed.
    std::size_t read(std::span<std::uint8_t> into);
    void readExactly(std::span<std::uint8_t> into);   ///< an end before the last byte is a failure
    void write(ByteView bytes, int patienceMs = -1);  ///< all of them
    void shutdown() noexcept;

private:
    void adopt(Descriptor connected);

    WakeSignal ended;
    std::mutex socketLock;  ///< `connect` sets the socket while `shutdown` may look for it
    Descriptor socket;
};

/// Takes connections from this machine only.
class TcpListener {
public:
    explicit TcpListener(int port = 0);  ///< 0: any free one
    int port() const { return boundPort; }
    std::shared_ptr<TcpSocket> accept();        ///< waits; none once shut down
    void shutdown() noexcept { ended.give(); }  ///< from any thread

private:
    WakeSignal ended;
    Descriptor socket;
    int boundPort = 0;
};

}  // namespace platform
