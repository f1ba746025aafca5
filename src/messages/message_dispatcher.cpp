/*
 * Receives what the connections report and passes it on. A message first updates the waiting and
 * timing state, then goes to the awaited requests, to controller2 and last to the row tables,
 * stopping at the first that takes it. Connection events only raise flags on the session
 * concerned.
 */
#include "messages/message_dispatcher.h"

#include <algorithm>
#include <string>

#include "base/logger.h"
#include "base/message.h"
#include "base/mod_config.h"
#include "host/app.h"
#include "host/client_instance.h"
#include "messages/message_controller2.h"
#include "net/server_connection.h"
#include "panels/game_panel.h"
#include "requests/awaited.h"
#include "requests/command_codes.h"
#include "screens/front/front_view.h"
#include "session/server_link.h"
#include "session/waiting.h"
#include "ui/layers.h"

namespace {

constexpr int secondsToWaitForTheMap = 15;

/// What the player has asked for: its panel takes the place of the open one.
struct PanelOpener {
    // Matched together with firstByte; an entry without one matches whatever the first byte is.
    int command;
    int firstByte = Message::anyFirstByte;
};
constexpr PanelOpener panelOpeners[] = {
    {Cmd::friendList, 0}, {Cmd::enemyList, 0}, {Cmd::achievements, 0}, {Cmd::flag, 0}, {Cmd::myChest, 1},
    {Cmd::combine, 0},    {Cmd::intrinsic, 1}, {Cmd::topList},         {Cmd::shop},    {Cmd::clientInput},
};

/// He has asked before his partner agreed to trade: that would end at once.
bool isLateForTrade(ClientInstance& client, const Message& message) {
    return client.panel->isTrading() && std::ranges::any_of(panelOpeners, [&](const PanelOpener& one) {
               return message.is(one.command, one.firstByte);
           });
}

ServerConnection& session(ClientInstance& client, bool isMain) {
    return isMain ? *client.mainSession : *client.secondSession;
}

}  // namespace

void MessageDispatcher::onMessage(Message& message) {
    // Compared after handling: if the message opened a layer before login, the server link is told
    // of an interruption.
    const int openings = client.layers->openings();
    handle(message);
    if (client.layers->openings() != openings && isBeforeLogin(client)) client.serverLink->onInterruption();
}

void MessageDispatcher::handle(Message& message) {
    client.waiting->loadingCountdown = secondsToWaitForTheMap;
    client.serverLink->lastMessageTime = client.awakeMs();
    // Must be set before anything below reads from the message.
    message.reader.longAsInt = client.app.modConfig->readIntMode;
    // Comes before the trade check, so a dropped message is still seen here.
    client.awaited->onMessage(message);
    if (isLateForTrade(client, message)) return;
    // Asked first, so a command it takes never reaches the rows.
    if (client.controller2->handleMessage(message)) return;

    const MessageRow* row = rows.find(message.command);
    if (!row) return client.logger->logFailure("unknown message ", std::to_string(message.command));
    // The joined text is a temporary that lives until this call returns.
    client.guard((std::string(row->name) + ": ").c_str(), [&] { row->handler(client, message.reader); });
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

void MessageDispatcher::onKeyReply(const KeyReply& reply, bool isMain) {
    // Unlike the flags above, this acts at once on the calling thread.
    client.serverLink->followKeyReply(reply, isMain);
}
