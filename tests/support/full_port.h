#pragma once

#include <netinet/in.h>
#include <sys/socket.h>

#include "platform/tcp_socket.h"

/// A port whose queue is taken by one connection: the next one gets no answer.
struct FullPort {
    explicit FullPort(int family = AF_INET) : listening(::socket(family, SOCK_STREAM | SOCK_CLOEXEC, 0)) {
        const int alone = 1;  // another one may have the same port of the other family
        if (family == AF_INET6)
            ::setsockopt(listening.get(), IPPROTO_IPV6, IPV6_V6ONLY, &alone, sizeof alone);
        ::listen(listening.get(), 0);
        first.connect("localhost", port());
    }
    int port() const {
        sockaddr_in address{};  // the port stands at the same place in both families
        socklen_t size = sizeof address;
        ::getsockname(listening.get(), reinterpret_cast<sockaddr*>(&address), &size);
        return ntohs(address.sin_port);
    }

    const platform::Descriptor listening;
    platform::TcpSocket first;
};
