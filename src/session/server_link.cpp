#include "session/server_link.h"

#include <algorithm>
#include <utility>

#include "base/logger.h"
#include "base/music_folder.h"
#include "base/text.h"
#include "gfx/small_image_source.h"
#include "gfx/stored_image_cache.h"
#include "gfx/text_keys.h"
#include "gfx/text_table.h"
#include "host/app.h"
#include "host/client_instance.h"
#include "net/message_hold.h"
#include "net/server_connection.h"
#include "net/wire_codec.h"
#include "requests/awaited.h"
#include "requests/request_sender.h"
#include "screens/front/login_form_screen.h"
#include "screens/front/register_screen.h"
#include "screens/front/splash_screen.h"
#include "screens/front/start_menu_screen.h"
#include "session/login.h"
#include "session/logout.h"
#include "session/resource_download.h"
#include "session/server_list.h"
#include "session/session_settings.h"
#include "session/waiting.h"
#include "ui/command.h"
#include "ui/dialog.h"
#include "ui/dialogs.h"
#include "world/map/bg_image_layer.h"
#include "world/people/players.h"

/// The system repeats a call that nobody takes ever more seldom: a server that is well again hears a new one
/// sooner.
void ServerLink::callForWaitingPlayer() {
    constexpr std::int64_t patienceMs = 5000;
    leaveHungServer(patienceMs);
    connectMainServer();
}

void ServerLink::connectMainServer() {
    const SessionSettings& settings = *client.settings;
    ServerConnection& session = *client.mainSession;
    const bool isEndUntold = session.disconnectedFlag || session.connectFailedFlag;
    if (!session.isConnected() && !isEndUntold) session.connect(settings.serverHost, settings.serverPort);
}

void ServerLink::connectSecondServer() {
    const SessionSettings& settings = *client.settings;
    if (client.secondSession->isConnected()) return;
    client.logger->debugLog("IP2= " + settings.secondServerHost +
                            " PORT 2= " + std::to_string(settings.secondServerPort));
    client.secondSession->connect(settings.secondServerHost, settings.secondServerPort);
}

void ServerLink::followKeyReply(const KeyReply& reply, bool isMain) {
    SessionSettings& settings = *client.settings;
    settings.secondServerHost = reply.secondHost;
    settings.secondServerPort = reply.secondPort;
    settings.connectSecond = reply.connectSecond;
    if (isMain && reply.connectSecond) connectSecondServer();
}

void ServerLink::closeConnections() {
    for (ServerConnection* session : {client.mainSession.get(), client.secondSession.get()}) {
        session->resetGameSession();
        session->closeSession();
    }
    client.awaited->forget();
    if (client.isPrimary()) client.app.musicFolder->requested = false;  // nobody sends the rest
}

/// The server has sent another list since, or another client has chosen.
void ServerLink::leaveOtherServer() {
    const std::string connected = client.mainSession->address();
    if (!connected.empty() && connected != client.settings->address()) closeConnections();
}

void ServerLink::update() {
    for (ServerConnection* session : {client.mainSession.get(), client.secondSession.get()})
        client.guard("ERR connection: ", [&] { updateConnection(*session); });
    const std::size_t arrived = client.mainSession->bytesUnderWay() + client.secondSession->bytesUnderWay();
    if (arrived > std::exchange(bytesSeen, arrived)) lastPieceTime = client.awakeMs();
    client.awaited->echo.send();
    if (client.mainSession->isConnected() && isServerSilent()) onConnectionLost();
}

void ServerLink::updateConnection(ServerConnection& session) {
    if (session.connectedFlag.exchange(false)) onConnected(session.isMain());
    if (session.disconnectedFlag || session.connectFailedFlag) hearLastWords(session);
    if (session.disconnectedFlag.exchange(false)) {
        if (session.isMain())
            onConnectionLost();
        else
            onSecondConnectionLost();
    }
    // The splash screen tries again, which is refused for a moment after the last attempt.
    const bool mustWait = client.dialogs->currentScreen == client.splashScreen.get() && !session.mayConnect();
    if (!mustWait && session.connectFailedFlag.exchange(false)) {
        client.logger->platformInfo("connect fail");
        if (session.isMain())
            onConnectFailed();
        else
            onSecondConnectFailed();
    }
}

/// A server says why before it hangs up, or where to go instead.
void ServerLink::hearLastWords(ServerConnection& session) {
    if (session.isMain()) client.messageHold->release();
    session.drainReceived();
}

void ServerLink::onPing(std::int64_t pauseMs) {
    if (++pings > 1) longestPingPause = std::max(longestPingPause, pauseMs);
}

void ServerLink::onConnected(bool isMain) {
    if (!isMain) {
        client.requests->sendClientInfoSecond(client.settings->clientInfo());
        client.requests->sendClientTextSecond();
        return;
    }
    forgetOtherServer();
    ServerList& servers = *client.serverList;
    servers.useServer(servers.hasSelected() ? servers.selectedIndex : 0);
    client.requests->sendClientInfo(client.settings->clientInfo());
    client.requests->sendClientText();
}

/// What one server does says nothing about the next one.
void ServerLink::forgetOtherServer() {
    pings = 0;  // this one may never ask for signs of life
    longestPingPause = 0;
    // Many say on each connection that they are closed for a while.
    if (client.login->isBroughtBack()) interruptions = {};
    const std::string address = client.mainSession->address();
    if (std::exchange(lastServer, address) != address) forgetPictures();
}

/// The next server's pictures need the room, and may be other ones. What has been stored is loaded again.
void ServerLink::forgetPictures() {
    client.smallImages->clearCache();
    client.smallImages->atlasesLoaded = false;
    client.storedImages->clear(client.storedImages->storedImages);
    client.bgImages->forgetAll();
}

/// The splash screen's chosen server does not answer: twice the first one of the list gets its chance. Then
/// the splash screen soon leads to the start menu, where another one can be chosen.
void ServerLink::tryFirstServer() {
    constexpr int mostTries = 2;
    if (client.serverList->fallbackTried == mostTries) return;
    ++client.serverList->fallbackTried;
    if (client.serverList->useServer(0))
        connectMainServer();
    else
        client.dialogs->showOkDialog(client.texts->text(textKey::serverOff));
}

/// These forms connect when they have something to ask: until then nothing is lost, and what was typed stays.
bool ServerLink::isSomebodyTyping() const {
    return client.dialogs->currentScreen == client.registerScreen.get() ||
           client.loginScreen->isBeingFilled();
}

/// One that only greets with several words isn't. The automatic login calls the others again after a rest;
/// who sits before the menu has read it and is left in peace.
bool ServerLink::isServerTooTalkative() const {
    constexpr int mostInARow = 5;
    constexpr std::int64_t patienceMs = 5000, restMs = 60000;
    const auto& [inARow, first, last] = interruptions;
    const bool hasRested = client.login->isBroughtBack() && client.awakeMs() - last >= restMs;
    return inARow > mostInARow && last - first > patienceMs && !hasRested;
}

/// One that never stops would keep the player from choosing another one.
void ServerLink::onInterruption() {
    constexpr std::int64_t pauseMs = 10000;
    const std::int64_t now = client.awakeMs();
    if (now - std::exchange(interruptions.last, now) > pauseMs) interruptions.inARow = 0;
    if (interruptions.inARow++ == 0) interruptions.first = now;
    if (!isServerTooTalkative()) return;
    closeConnections();
    client.mainSession->forgetReceived();
    if (client.dialogs->currentScreen == client.startMenuScreen.get())
        client.startMenuScreen->switchToMe();  // its download has ended, too
}

void ServerLink::onConnectionLost() {
    closeConnections();
    if (isSomebodyTyping()) {
        client.registerScreen->giveUpWaiting();
        idleCount = 0;  // the menu connects again, too
        return;
    }
    client.logout->resetPending = true;
    if (client.download->resourceDownloadActive()) {
        client.dialogs->askToRestart(textKey::restart);
        return;
    }
    const std::string text = textOfLoss();
    if (client.dialogs->currentScreen == client.startMenuScreen.get()) client.dialogs->closeDialog();
    client.dialogs->showOkDialog(text);
}

/// A server says why before it hangs up: what the player is still reading stays above the rest.
std::string ServerLink::textOfLoss() const {
    const std::string& lost = client.texts->text(textKey::serverOff);
    const CommandPtr ok = client.dialogs->currentDialog == client.messageDialog.get()
                              ? client.dialogs->currentDialog->centre
                              : nullptr;
    if (!ok || ok->actionId != canvasAction::closeDialog) return lost;
    std::string told;
    for (const std::string& line : client.messageDialog->lines) told += line + " ";
    told = trimmed(told.substr(0, told.find(lost)));
    return told.empty() ? lost : told + "\n" + lost;
}

void ServerLink::onConnectFailed() {
    if (client.dialogs->currentScreen == client.splashScreen.get()) {
        tryFirstServer();
        return;
    }
    client.mainSession->resetGameSession();
    client.secondSession->resetGameSession();
    StartMenuScreen& startMenu = *client.startMenuScreen;
    switchFrames.reset();
    if (client.download->resourceDownloadActive()) {
        client.dialogs->askToRestart(textKey::restart);
        return;
    }
    const bool isMenuAtRest =
        client.dialogs->currentScreen == &startMenu && startMenu.menuMode() && !client.waiting->isWaiting();
    client.registerScreen->giveUpWaiting();
    if (isMenuAtRest || isSomebodyTyping()) return;  // all of them try again
    LoginFormScreen& loginForm = *client.loginScreen;
    if (loginForm.made)
        client.logout->resetPending = true;
    else
        loginForm.ensureMade();
    client.login->serverName = client.serverList->selectedName();
    if (client.dialogs->currentScreen == &startMenu) {
        startMenu.switchToMe();
    } else {
        idleCount = 0;
    }
}

/// Only what was asked of the second server is lost with it. Who plays gets it from the first one.
void ServerLink::onSecondConnectionLost() {
    client.bgImages->askAgain();
    if (client.requests->resourceRequestOnMain) return;
    if (client.isPrimary() && client.app.musicFolder->requested)
        client.requests->requestResource(ResourceStep::music);
    const bool isDownloadLost = client.download->downloadStarted() || client.download->storedVersion() == -1;
    if (client.dialogs->currentScreen == client.startMenuScreen.get() && isDownloadLost)
        client.startMenuScreen->openStartMenu();
    if (client.dialogs->currentScreen == client.loginScreen.get() && client.login->isDataAwaited())
        onConnectionLost();
}

void ServerLink::onSecondConnectFailed() {
    if (client.requests->resourceRequestOnMain) return;
    if (client.dialogs->currentScreen == client.startMenuScreen.get() && client.download->downloadStarted())
        client.startMenuScreen->openStartMenu();
}

/// One that owes the player his next map, pictures or an answer, or that used to ask for signs of life, and
/// says nothing more.
bool ServerLink::isServerSilent() {
    constexpr std::int64_t patienceMs = 30000;
    const std::int64_t now = client.awakeMs();
    if (!client.players->nextMap.isOwed() && !client.download->downloadStarted())
        owedSince = now;  // it may have had nothing to say
    if (now - std::max({lastMessageTime, lastPieceTime, owedSince}) > patienceMs) return true;
    constexpr int pingsThatTellThePace = 3;  // the first one may belong to the login
    const std::int64_t pause = 2 * longestPingPause;
    if (client.awaited->echo.owedMs() > std::max(2 * patienceMs, pause)) return true;
    return client.dialogs->isWorldShown() && pings >= pingsThatTellThePace &&
           now - lastMessageTime > std::max(patienceMs, pause);
}

/// One that sends the player back to itself, or to another one that does, would never let him go.
bool ServerLink::maySwitch() {
    constexpr int mostInARow = 3;
    constexpr std::int64_t restMs = 30000;
    const std::int64_t now = client.awakeMs();
    if (now - std::exchange(lastSwitch, now) > restMs) switchesInARow = 0;
    return ++switchesInARow <= mostInARow;
}

int ServerLink::connectState() const {
    if (client.mainSession->hasAnswered()) return ConnectState::connected;
    const bool isConnecting = connectCountdown > 0 || client.mainSession->isUnderWay();
    return isConnecting ? ConnectState::connecting : ConnectState::closed;
}

bool ServerLink::isWaitShown() const {
    return client.dialogs->currentDialog == client.messageDialog.get() && client.messageDialog->waitIcon;
}

/// A message that the player may still be reading stays.
void ServerLink::startAttempt() {
    constexpr int steps = 30, stepsOfAutoLogin = 120;
    connectCountdown = client.login->isBroughtBack() ? stepsOfAutoLogin : steps;
    if (!client.dialogs->currentDialog)
        client.dialogs->showWaitDialog(client.texts->text(textKey::pleaseWait));
}

void ServerLink::updateAttempt() {
    constexpr int idleRound = 100000;
    if (connectCountdown > 0) {
        --connectCountdown;
        if (connectState() == ConnectState::connected) connectCountdown = 0;
        if (connectCountdown == 0 && isWaitShown()) client.dialogs->closeDialog();
    }
    if (connectCountdown == 0 && autoConnect && ++idleCount > idleRound) idleCount = 0;
}

void ServerLink::keepConnected() {
    constexpr int lastAttempt = 4;
    constexpr std::int64_t answerPatienceMs = 30000;
    const bool isMenuShown =
        client.dialogs->currentScreen == client.startMenuScreen.get() && client.startMenuScreen->menuMode();
    const bool isResting = !isMenuShown || client.players->mapLoading || connectCountdown > 0 ||
                           connectState() == ConnectState::connected || isServerTooTalkative();
    if (isResting) return;
    if (client.mainSession->isConnected()) return leaveHungServer(answerPatienceMs);
    if (autoConnect && (client.login->isBroughtBack() || idleCount <= lastAttempt)) {
        startAttempt();
        connectMainServer();
    } else if (autoConnect && client.mainSession->mayConnect() && !client.dialogs->currentDialog) {
        client.dialogs->showOkDialog(client.texts->text(textKey::serverOff));  // the last attempt failed
    } else {
        connectQuietly();
    }
}

/// It says nothing. When it is well again, it hears only a new call.
void ServerLink::leaveHungServer(std::int64_t patienceMs) {
    if (client.mainSession->unansweredMs() > patienceMs) closeConnections();
}

/// The player has been told. The lamp shows when the server is back; who doesn't want its download is not
/// offered it again.
void ServerLink::connectQuietly() {
    constexpr std::int64_t pauseMs = 5000;
    if (client.now() < nextQuietTry) return;
    nextQuietTry = client.now() + pauseMs;
    if (!client.download->isRefused) connectMainServer();
}
