#include "session/server_link.h"

#include <algorithm>
#include <array>
#include <optional>

#include "base/logger.h"
#include "base/mod_config.h"
#include "base/music_folder.h"
#include "base/record_store.h"
#include "base/text.h"
#include "gfx/text_keys.h"
#include "gfx/text_table.h"
#include "host/app.h"
#include "host/client_instance.h"
#include "messages/message_dispatcher.h"
#include "messages/pictures.h"
#include "net/server_connection.h"
#include "platform/clock.h"
#include "platform/platform.h"
#include "requests/request_sender.h"
#include "screens/front/login_form_screen.h"
#include "screens/front/register_screen.h"
#include "screens/front/splash_screen.h"
#include "screens/front/start_menu_screen.h"
#include "session/logout.h"
#include "session/server_list.h"
#include "session/session_settings.h"
#include "session/waiting.h"
#include "ui/command.h"
#include "ui/dialog.h"
#include "ui/dialogs.h"
#include "world/people/players.h"

void ServerLink::connectMainServer() {
    const SessionSettings& settings = *client.settings;
    const bool isLossUntold = client.mainSession->disconnectedFlag;
    if (!client.mainSession->isConnected() && !isLossUntold)
        client.mainSession->connect(settings.serverHost, settings.serverPort);
}

void ServerLink::connectSecondServer() {
    const SessionSettings& settings = *client.settings;
    if (client.secondSession->isConnected()) return;
    client.logger->debugLog("IP2= " + settings.secondServerHost +
                            " PORT 2= " + std::to_string(settings.secondServerPort));
    client.secondSession->connect(settings.secondServerHost, settings.secondServerPort);
}

void ServerLink::closeConnections() {
    for (ServerConnection* session : {client.mainSession.get(), client.secondSession.get()}) {
        session->resetGameSession();
        session->closeSession();
    }
    if (client.isPrimary()) client.app.musicFolder->requested = false;  // nobody sends the rest
}

void ServerLink::update() {
    for (ServerConnection* session : {client.mainSession.get(), client.secondSession.get()})
        client.guard("ERR connection: ", [&] { updateConnection(*session); });
    if (client.dialogs->isWorldShown() && client.mainSession->isConnected() && isServerSilent())
        onConnectionLost(true);
}

void ServerLink::updateConnection(ServerConnection& session) {
    if (session.connectedFlag.exchange(false)) onConnected(session.isMain);
    if (session.disconnectedFlag.exchange(false)) {
        if (session.isMain)
            onConnectionLost(true);
        else
            onSecondConnectionLost();
    }
    // The splash screen tries again, which is refused for a moment after the last attempt.
    const bool mustWait = client.dialogs->currentScreen == client.splashScreen.get() && !session.mayConnect();
    if (!mustWait && session.connectFailedFlag.exchange(false)) {
        client.logger->platformInfo("connect fail");
        if (session.isMain)
            onConnectFailed(true);
        else
            onSecondConnectFailed();
    }
}

void ServerLink::onConnected(bool isMain) {
    if (!isMain) {
        client.requests->sendClientInfoSecond();
        client.requests->sendClientTextSecond();
        return;
    }
    forgetOtherServer();
    ServerList& servers = *client.serverList;
    servers.useServer(servers.hasSelected() ? servers.selectedIndex : 0);
    client.requests->sendClientInfo();
    client.requests->sendClientText();
}

/// What one server does says nothing about the next one.
void ServerLink::forgetOtherServer() {
    client.requests->pingDelay = 0;  // this one may never ask for signs of life
    if (!client.isPrimary() || !client.app.modConfig->imageFlip) return;
    const std::optional<std::string> flipping = client.records->loadString("imageFlipServer");
    if (flipping && *flipping != client.mainSession->address()) client.app.modConfig->imageFlip = false;
}

/// The splash screen's chosen server does not answer: twice the first one of the list gets its chance. Then
/// the splash screen soon leads to the start menu, where another one can be chosen.
void ServerLink::tryFirstServer() {
    std::array<bool, 2>& tried = client.serverList->fallbackTried;
    if (tried[1]) return;
    tried[tried[0] ? 1 : 0] = true;
    if (client.serverList->useServer(0))
        connectMainServer();
    else
        client.dialogs->showOkDialog(client.texts->text(textKey::serverOff));
}

void ServerLink::onConnectionLost(bool isMain) {
    closeConnections();
    client.logout->resetPending = true;
    if (client.dispatcher->resourceDownloadActive) {
        client.dialogs->askToRestart(textKey::restart);
        return;
    }
    const std::string text = textOfLoss();
    if (client.dialogs->currentScreen == client.startMenuScreen.get()) client.dialogs->closeDialog();
    client.players->mapLoading = client.loginScreen->waiting = false;
    if (isMain) client.startMenuScreen->connectState = ConnectState::closed;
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

void ServerLink::onConnectFailed(bool isMain) {
    if (client.dialogs->currentScreen == client.splashScreen.get()) {
        tryFirstServer();
        return;
    }
    client.mainSession->resetGameSession();
    client.secondSession->resetGameSession();
    StartMenuScreen& startMenu = *client.startMenuScreen;
    startMenu.switchPending = false;
    if (client.dispatcher->resourceDownloadActive) {
        client.dialogs->askToRestart(textKey::restart);
        return;
    }
    const bool isMenuAtRest =
        client.dialogs->currentScreen == &startMenu && startMenu.menuMode && !client.waiting->isWaiting();
    if (isMain && (isMenuAtRest || client.dialogs->currentScreen == client.registerScreen.get())) {
        startMenu.connectState = ConnectState::closed;  // both try again, and what was typed stays
        return;
    }
    LoginFormScreen& loginForm = *client.loginScreen;
    loginForm.waiting = false;
    if (loginForm.made)
        client.logout->resetPending = true;
    else
        loginForm.ensureMade();
    loginForm.serverName = client.serverList->selectedName();
    client.players->mapLoading = false;
    if (isMain) startMenu.connectState = ConnectState::closed;
    if (client.dialogs->currentScreen == &startMenu) {
        startMenu.menuMode = true;
        startMenu.switchToMe();
    } else {
        startMenu.idleCount = 0;
    }
}

/// Only what was asked of the second server is lost with it.
void ServerLink::onSecondConnectionLost() {
    if (client.requests->resourceRequestOnMain) return;
    const bool isDownloadLost =
        client.startMenuScreen->downloadStarted || storedResourceVersion(client) == -1;
    if (client.dialogs->currentScreen == client.startMenuScreen.get() && isDownloadLost)
        client.startMenuScreen->openStartMenu();
    if (client.dialogs->currentScreen == client.loginScreen.get() && client.loginScreen->isDataAwaited())
        onConnectionLost(false);
}

void ServerLink::onSecondConnectFailed() {
    if (client.requests->resourceRequestOnMain) return;
    StartMenuScreen& startMenu = *client.startMenuScreen;
    if (client.dialogs->currentScreen == &startMenu && startMenu.downloadStarted) {
        startMenu.connectState = ConnectState::closed;
        startMenu.openStartMenu();
    }
}

/// One that used to ask for signs of life, or that owes the player his next map, and says nothing more.
bool ServerLink::isServerSilent() const {
    constexpr std::int64_t patienceMs = 30000;
    const Players& shared = *client.players;
    const std::int64_t pingPause = client.requests->pingDelay;
    const bool owesMap = shared.autoPathActive && shared.inputLocked;
    if (pingPause == 0 && !owesMap) return false;
    const std::int64_t silence = client.platform().clock->steadyMs() - lastMessageTime;
    return silence > (owesMap ? patienceMs : std::max(patienceMs, 2 * pingPause));
}
