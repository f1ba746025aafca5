#include "protocol/message_dispatcher.h"

#include "base/not_built.h"
#include "host/client_instance.h"
#include "net/server_connection.h"

namespace {

ServerConnection& session(ClientInstance& client, bool isMain) {
    return isMain ? *client.mainSession : *client.secondSession;
}

}  // namespace

void MessageDispatcher::onMessage(Message&) {
    NOT_BUILT();
}

// Called on the connections' threads: the canvas sees the flags on its next step.
void MessageDispatcher::onConnectionFail(bool isMain) {
    session(client, isMain).connectFailedFlag = true;
}

void MessageDispatcher::onDisconnected(bool isMain) {
    session(client, isMain).disconnectedFlag = true;
}

void MessageDispatcher::onConnectOK(bool isMain) {
    session(client, isMain).connectedFlag = true;
}
