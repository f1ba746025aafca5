/*
 * Runs the handlers of rows marked controller2 under a guard; such a command counts as answered
 * even when its handler fails.
 */
#include "messages/message_controller2.h"

#include "base/message.h"
#include "host/client_instance.h"
#include "messages/message_dispatcher.h"

bool MessageController2::handleMessage(Message& message) {
    const MessageRow* row = client.dispatcher->rows.find(message.command);
    if (!row || row->answeredBy != AnsweredBy::controller2) return false;
    client.guard("=====> Controller2 ", [&] { row->handler(client, message.reader); });
    return true;
}
