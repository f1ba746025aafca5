#include "platform/tcp_socket.h"

#include <netdb.h>
#include <netinet/in.h>
#include <netinet/tcp.h>
#include <poll.h>
#include <sys/epoll.h>
#include <sys/eventfd.h>
#include <sys/socket.h>
#include <unistd.h>

#include <cerrno>
#include <cstring>
#include <map>
#include <thread>
#include <utility>

namespace platform {

namespace {

[[noreturn]] void fail(const std::string& what, int error) {
    throw SocketError(what + ": " + std::strerror(error));
}

[[noreturn]] void failShutDown() {
    throw SocketError("the connection was shut down");
}

/// A look-up of a host name. The system offers none that can be called off, so a thread of its own does it,
/// and a caller who no longer waits just leaves it behind: what both need lives until both are done.
struct NameLookup {
    NameLookup(std::string hostName, int port) : host(std::move(hostName)), service(std::to_string(port)) {}
    ~NameLookup() {
        if (addresses) freeaddrinfo(addresses);
    }
    NameLookup(const NameLookup&) = delete;
    NameLookup& operator=(const NameLookup&) = delete;

    int run(int flags) {
        addrinfo wanted{};
        wanted.ai_socktype = SOCK_STREAM;
        wanted.ai_flags = AI_NUMERICSERV | flags;
        return getaddrinfo(host.c_str(), service.c_str(), &wanted, &addresses);
    }

    const std::string host, service;
    WakeSignal done;
    int error = 0;
    addrinfo* addresses = nullptr;
};

std::shared_ptr<NameLookup> lookUp(const std::string& host, int port, const WakeSignal& ended) {
    auto lookup = std::make_shared<NameLookup>(host, port);
    if (lookup->run(AI_NUMERICHOST) == 0) return lookup;
    try {
        std::thread([lookup] {
            lookup->error = lookup->run(0);
            lookup->done.give();
        }).detach();
    } catch (const std::system_error& noThread) {
        throw SocketError(noThread.what());
    }
    if (!ended.waitFor(lookup->done)) failShutDown();
    if (lookup->error != 0) throw SocketError("no address for " + host + ": " + gai_strerror(lookup->error));
    return lookup;
}

/// A socket that calls this address, or none and the reason in `error`.
Descriptor call(const addrinfo& address, int& error) {
    Descriptor socket(::socket(address.ai_family, SOCK_STREAM | SOCK_NONBLOCK | SOCK_CLOEXEC, 0));
    const bool isCalling = socket && (::connect(socket.get(), address.ai_addr, address.ai_addrlen) == 0 ||
                                      errno == EINPROGRESS || errno == EINTR);
    if (isCalling) return socket;
    error = errno;
    return {};
}

/// An address that leads nowhere says so only after minutes: the next one is called soon after it, and the
/// first that answers is taken. Returns none, and the last one's reason in `error`, when all have refused.
Descriptor connectToAny(const addrinfo* next, const WakeSignal& ended, int& error) {
    constexpr int headStartMs = 500;
    const Descriptor answers(epoll_create1(EPOLL_CLOEXEC));
    if (!answers) fail("no connection can be made", errno);
    std::map<int, Descriptor> calls;
    while (next || !calls.empty()) {
        if (next) {
            if (Descriptor socket = call(*next, error)) {
                const int called = socket.get();
                epoll_event answer{.events = EPOLLOUT, .data = {.fd = called}};
                epoll_ctl(answers.get(), EPOLL_CTL_ADD, called, &answer);
                calls.emplace(called, std::move(socket));
            }
            next = next->ai_next;
        }
        if (calls.empty()) continue;
        const bool isAnswered = ended.waitFor(answers.get(), POLLIN, next ? headStartMs : -1);
        if (ended.isGiven()) failShutDown();
        epoll_event answer{};
        if (!isAnswered || epoll_wait(answers.get(), &answer, 1, 0) != 1) continue;
        const int called = answer.data.fd;
        socklen_t size = sizeof error;
        getsockopt(called, SOL_SOCKET, SO_ERROR, &error, &size);
        if (error == 0) return std::move(calls.at(called));
        calls.erase(called);
    }
    return {};
}

}  // namespace

WakeSignal::WakeSignal() : wake(eventfd(0, EFD_CLOEXEC | EFD_NONBLOCK)) {
    if (!wake) fail("no connection can be made", errno);
}

void WakeSignal::give() noexcept {
    given = true;
    const std::uint64_t one = 1;
    [[maybe_unused]] const auto written = ::write(wake.get(), &one, sizeof one);
}

bool WakeSignal::waitFor(int fd, short events, int patienceMs) const {
    pollfd waiting[] = {{wake.get(), POLLIN, 0}, {fd, events, 0}};
    while (!given) {
        const int ready = ::poll(waiting, 2, patienceMs);
        if (ready == 0) return false;
        if (ready < 0 && errno != EINTR) fail("waiting for the network failed", errno);
        if (!given && waiting[1].revents != 0) return true;
    }
    return false;
}

bool WakeSignal::waitFor(const WakeSignal& other) const {
    // Only the flag makes visible here what the other thread wrote before it gave the signal.
    return waitFor(other.wake.get(), POLLIN) && other.isGiven();
}

void TcpSocket::connect(const std::string& host, int port) {
    if (port < 1 || port > 65535) throw SocketError("there is no port " + std::to_string(port));
    const auto lookup = lookUp(host, port, ended);
    int error = EADDRNOTAVAIL;
    if (Descriptor connected = connectToAny(lookup->addresses, ended, error))
        return adopt(std::move(connected));
    fail("no connection to " + host + " port " + std::to_string(port), error);
}

void TcpSocket::adopt(Descriptor connected) {
    constexpr struct {
        int level, name, value;
    } settings[] = {
        {IPPROTO_TCP, TCP_NODELAY, 1},  // requests are small and each one matters at once
        // The other side may vanish without a word: that counts as an end after a minute.
        {SOL_SOCKET, SO_KEEPALIVE, 1},
        {IPPROTO_TCP, TCP_KEEPIDLE, 30},
        {IPPROTO_TCP, TCP_KEEPINTVL, 10},
        {IPPROTO_TCP, TCP_KEEPCNT, 3},
        {IPPROTO_TCP, TCP_USER_TIMEOUT, 60'000},
    };
    for (const auto& [level, name, value] : settings)
        setsockopt(connected.get(), level, name, &value, sizeof value);
    const std::lock_guard lock(socketLock);
    if (ended.isGiven()) failShutDown();
    socket = std::move(connected);
}

std::size_t TcpSocket::read(std::span<std::uint8_t> into) {
    if (!socket) throw SocketError("there is no connection");
    while (ended.waitFor(socket.get(), POLLIN)) {
        const ssize_t count = ::recv(socket.get(), into.data(), into.size(), 0);
        if (count >= 0) return static_cast<std::size_t>(count);
        if (errno != EAGAIN && errno != EINTR) fail("reading failed", errno);
    }
    failShutDown();
}

void TcpSocket::readExactly(std::span<std::uint8_t> into) {
    while (!into.empty()) {
        const std::size_t count = read(into);
        if (count == 0) throw SocketError("the other side closed the connection");
        into = into.subspan(count);
    }
}

void TcpSocket::write(ByteView bytes, int patienceMs) {
    if (!socket) throw SocketError("there is no connection");
    while (!bytes.empty()) {
        if (!ended.waitFor(socket.get(), POLLOUT, patienceMs)) failShutDown();
        const ssize_t count = ::send(socket.get(), bytes.data(), bytes.size(), MSG_NOSIGNAL);
        if (count >= 0)
            bytes = bytes.subspan(static_cast<std::size_t>(count));
        else if (errno != EAGAIN && errno != EINTR)
            fail("writing failed", errno);
    }
}

void TcpSocket::shutdown() noexcept {
    ended.give();
    const std::lock_guard lock(socketLock);
    if (socket) ::shutdown(socket.get(), SHUT_RDWR);  // so that the other side sees the end at once
}

TcpListener::TcpListener(int port)
    : socket(::socket(AF_INET, SOCK_STREAM | SOCK_NONBLOCK | SOCK_CLOEXEC, 0)) {
    if (!socket) fail("no port can be opened", errno);
    const int again = 1;  // a server that was just stopped may start again on its port
    setsockopt(socket.get(), SOL_SOCKET, SO_REUSEADDR, &again, sizeof again);
    sockaddr_in address{};
    address.sin_family = AF_INET;
    address.sin_port = htons(static_cast<std::uint16_t>(port));
    address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
    socklen_t size = sizeof address;
    auto* bound = reinterpret_cast<sockaddr*>(&address);
    if (::bind(socket.get(), bound, size) != 0 || ::listen(socket.get(), SOMAXCONN) != 0 ||
        ::getsockname(socket.get(), bound, &size) != 0) {
        fail("port " + std::to_string(port) + " cannot be opened", errno);
    }
    boundPort = ntohs(address.sin_port);
}

std::shared_ptr<TcpSocket> TcpListener::accept() {
    while (ended.waitFor(socket.get(), POLLIN)) {
        Descriptor connected(::accept4(socket.get(), nullptr, nullptr, SOCK_NONBLOCK | SOCK_CLOEXEC));
        if (connected) return std::make_shared<TcpSocket>(std::move(connected));
        if (errno == EMFILE || errno == ENFILE || errno == ENOMEM || errno == ENOBUFS)
            fail("no connection can be taken", errno);
    }
    return nullptr;
}

}  // namespace platform
