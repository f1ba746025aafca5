/*
 * Hands a message straight to the client's dispatcher, with the payload given as bytes or written
 * by a function; it is handled before receive() returns.
 */
#pragma once

#include <functional>

#include "base/message.h"
#include "host/client_instance.h"
#include "messages/message_dispatcher.h"

/// The client gets a message, as from a connection.
inline void receive(ClientInstance& client, int command, Bytes payload = {}) {
    Message message(command, std::move(payload));
    client.dispatcher->onMessage(message);
}

inline void receive(ClientInstance& client, int command, const std::function<void(ByteWriter&)>& write) {
    ByteWriter out;
    write(out);
    receive(client, command, out.toByteArray());
}
