#include "net/server_connection.h"

#include "base/not_built.h"
#include "platform/tcp_socket.h"

ServerConnection::~ServerConnection() {
    LinkPtr link;
    {
        const std::lock_guard lock(linkLock);
        link = std::move(current);
    }
    if (link) {
        link->open = false;
        if (link->socket) link->socket->shutdown();
    }
    for (std::thread& thread : threads) thread.join();
}

bool ServerConnection::isConnected() const {
    NOT_BUILT();
}

void ServerConnection::connect(const std::string&, int) {
    NOT_BUILT();
}

void ServerConnection::sendMessage(MessagePtr) {
    NOT_BUILT();
}

void ServerConnection::closeSession() {
    NOT_BUILT();
}

void ServerConnection::drainReceived() {
    NOT_BUILT();
}

void ServerConnection::resetGameSession() {
    NOT_BUILT();
}
