/*
 * Completes and queues a request: the destructor passes the message to its connection once writing
 * has succeeded, after asking the awaited list when a reply matters.
 */
#include "requests/request.h"

#include "host/client_instance.h"
#include "net/server_connection.h"
#include "requests/awaited.h"

// A moved-from request has no message, so returning one by value sends it once. More exceptions in
// flight than at construction mean the scope was left half written.
Request::~Request() {
    if (!message || broken || std::uncaught_exceptions() > failuresAtStart) return;
    connection.client.guard("request: ", [this] {
        if (!isAwaited || connection.client.awaited->begin(*message, again)) connection.sendMessage(message);
    });
}

Request& Request::putText(const std::string& text) {
    if (!connection.client.guard("request: ", [&] { message->writer.writeUTF(text); })) broken = true;
    return *this;
}

Request& Request::putBlock(const Bytes& bytes) {
    message->writer.writeShort(static_cast<int>(bytes.size()));
    message->writer.writeBytes(bytes);
    return *this;
}
