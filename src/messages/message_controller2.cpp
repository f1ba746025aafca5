#include "messages/message_controller2.h"

#include "base/message.h"
#include "host/client_instance.h"

bool MessageController2::handleMessage(Message& message) {
    const MessageRow* row = findRow(controllerMessages, message.command);
    if (!row) return false;
    client.guard("=====> Controller2 ", [&] { row->handler(client, message.reader); });
    return true;
}
