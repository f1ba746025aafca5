/*
 * Keeps the start menu connected to the chosen server and offers the download of its data.
 * keepConnected decides what to do without a connection: start a new attempt, tell the player that
 * the server is off, or try again quietly. startAttempt sets a countdown, updateAttempt runs it
 * down, and while it runs no other attempt begins. autoConnect, idleCount and connectState carry
 * the decision from step to step, and the download and the server switch reset idleCount to allow
 * fresh attempts.
 */
#include <algorithm>

#include "base/record_store.h"
#include "base/step_clock.h"
#include "gfx/draw_surface.h"
#include "gfx/game_display.h"
#include "gfx/game_font.h"
#include "gfx/region_transform.h"
#include "gfx/text_keys.h"
#include "gfx/text_table.h"
#include "host/client_instance.h"
#include "messages/message_dispatcher.h"
#include "messages/pictures.h"
#include "net/server_connection.h"
#include "requests/request_sender.h"
#include "screens/front/login_form_screen.h"
#include "screens/front/start_menu_screen.h"
#include "screens/world/world_screen.h"
#include "session/account_manager.h"
#include "session/login.h"
#include "session/server_link.h"
#include "session/server_list.h"
#include "ui/command.h"
#include "ui/dialog.h"
#include "ui/dialogs.h"
#include "world/people/players.h"
#include "world/scene.h"

void StartMenuScreen::enterStartMenuState() {
    client.scene->camera.x = client.scene->camera.y = 0;
    buildMenuItems();
    // menuMode must be off before showDownloadOffer is called below, as that shows nothing in menu
    // mode.
    menuMode = downloadDone = downloadStarted = false;
    downloadPercent = partsReceived = 0;
    client.players->mapLoading = false;
    showDownloadOffer();
    Screen::switchToMe();
}

void StartMenuScreen::openStartMenu() {
    enterStartMenuState();
    offerPending = true;
}

void StartMenuScreen::showDownloadOffer() {
    if (!menuMode) showDownloadButton("Tải dữ liệu", startMenuAction::startDownload, 45);
}

void StartMenuScreen::showDownloadButton(const char* caption, int actionId, int dy) {
    centre = std::make_shared<Command>(client, caption, this, actionId);
    centre->width = Command::normalWidth;
    centre->x = (client.display->screenWidth - centre->width) / 2;
    // On a low screen the button is held at the lower edge: with a height of 100, dy 65 and a
    // button of 24, it stands at 76 instead of 115.
    centre->y =
        std::min(client.display->screenHeight / 2 + dy, client.display->screenHeight - centre->height);
}

void StartMenuScreen::startDownload() {
    offerPending = false;
    right = nullptr;
    showDownloadButton("Hủy", startMenuAction::cancelDownload, 65);
    // A second call only brings the cancel button back. The requests go out once, until
    // downloadStarted is reset.
    if (downloadStarted) return;
    client.requests->requestResourceData();
    client.requests->requestResource(ResourceStep::start);
    downloadStarted = true;
}

void StartMenuScreen::cancelDownload() {
    client.serverLink->closeConnections();
    idleCount = 0;
    menuMode = true;
    // While this is off, keepConnected starts no attempts with a wait dialog and goes to
    // connectQuietly instead.
    autoConnect = false;
    connectState = ConnectState::closed;
    downloadStarted = picturesMissing = false;
    client.dispatcher->resourceDownloadActive = false;
    client.records->deleteServerData();
    switchToMe();
}

/// The server has sent the client to another one: first the connection follows, then the login.
void StartMenuScreen::updateServerSwitch() {
    constexpr int connectStep = 50, loginStep = 100;
    if (!switchPending) return;
    ++switchFrames;
    // Compared for equality, so the server is selected once, at step 50. The login follows 50
    // steps later, which leaves the connection time to come up.
    if (switchFrames == connectStep) selectServer();
    if (switchFrames < loginStep) return;
    switchPending = false;
    switchFrames = 0;
    client.loginScreen->ensureMade();
    client.players->mapLoading = false;  // the menu is seen again, and connects
    idleCount = 0;
    if (!client.accounts->mayLogInUnasked()) return;
    client.loginScreen->loginUnasked();
    client.requests->selectCharacterDefault();
}

// Tells the wait dialog from other messages, so that the end of an attempt doesn't close something
// the player is reading.
bool StartMenuScreen::isWaitShown() const {
    return client.dialogs->currentDialog == client.messageDialog.get() && client.messageDialog->waitIcon;
}

/// A message that the player may still be reading stays.
void StartMenuScreen::startAttempt() {
    constexpr int steps = 30, stepsOfAutoLogin = 120;
    connectCountdown = client.login->autoLogin ? stepsOfAutoLogin : steps;
    if (!client.dialogs->currentDialog)
        client.dialogs->showWaitDialog(client.texts->text(textKey::pleaseWait));
}

void StartMenuScreen::updateAttempt() {
    constexpr int idleRound = 100000;
    if (connectCountdown > 0) {
        --connectCountdown;
        // A connection ends the countdown early, and the next line then closes the wait dialog in
        // the same step.
        if (connectState == ConnectState::connected) connectCountdown = 0;
        if (connectCountdown == 0 && isWaitShown()) client.dialogs->closeDialog();
    }
    // The count stands still during an attempt and goes on when its countdown is over. Past 100000
    // it starts again at 0, which allows new attempts.
    if (connectCountdown == 0 && autoConnect && ++idleCount > idleRound) idleCount = 0;
}

void StartMenuScreen::keepConnected() {
    constexpr int lastAttempt = 4;
    const bool isResting = client.players->mapLoading || !menuMode || connectCountdown > 0 ||
                           connectState == ConnectState::connected || client.dialogs->currentScreen != this;
    const bool isOpen = client.mainSession->isConnected();
    // The clock for a silent server must start anew with each connection, so it is cleared before
    // the returns below.
    if (isResting || !isOpen) silentSince = 0;
    if (isResting) return;
    if (isOpen) return leaveSilentServer();
    // An automatic login is tried without limit. Otherwise attempts stop once idleCount has passed
    // 4.
    if (autoConnect && (client.login->autoLogin || idleCount <= lastAttempt)) {
        startAttempt();
        client.serverLink->connectMainServer();
    } else if (autoConnect && client.mainSession->mayConnect() && !client.dialogs->currentDialog) {
        client.dialogs->showOkDialog(client.texts->text(textKey::serverOff));  // the last attempt failed
    } else {
        connectQuietly();
    }
}

void StartMenuScreen::leaveSilentServer() {
    constexpr std::int64_t patienceMs = 30000;
    // Zero means that no time is being taken, so the first call starts the clock. If connectState
    // hasn't become connected more than 30 seconds later, the session is closed, and keepConnected
    // can try afresh.
    if (silentSince == 0) silentSince = client.now();
    if (client.now() - silentSince > patienceMs) client.mainSession->closeSession();
}

/// The player has been told. The lamp shows when the server is back; who doesn't want its download is not
/// offered it again.
void StartMenuScreen::connectQuietly() {
    constexpr std::int64_t pauseMs = 5000;
    if (client.now() < nextQuietTry) return;
    // Set before the version is looked up, so that this too happens once in five seconds at most.
    // A version of -1 means no connection is made.
    nextQuietTry = client.now() + pauseMs;
    if (storedResourceVersion(client) != -1) client.serverLink->connectMainServer();
}

void StartMenuScreen::paintConnectionDot(DrawSurface& g) {
    constexpr int side = 7, blinkSteps = 20, hiddenSteps = 11;
    const Command& server = *menuItems.at(2);
    const bool isConnecting = connectState == ConnectState::connecting;
    // Of 20 steps the lamp is hidden for the first 11 and shown for 9, which makes it blink.
    if (isConnecting && client.stepClock->stepCounter % blinkSteps < hiddenSteps) return;
    const int free = client.display->screenWidth - client.fonts->font(5).measureWidth(server.caption);
    // Ten pixels left of the centred caption: on a width of 320 a caption of 100 gives 220 / 2 -
    // 10 = 100. A long caption would push the lamp out of the button, so it stops 3 pixels inside.
    const int x = std::max((free >> 1) - 10, server.x + 3);
    // The picture holds one lamp below the other, 7 pixels each, and the state is the row. While
    // connecting, the lamp of the connected state is the one that blinks.
    const int row = isConnecting ? ConnectState::connected : connectState.load();
    g.drawRegion(client.world->images.imgStat, 0, row * side, side, side, RegionTransform::none, x,
                 server.y + (isConnecting ? 10 : 9), 0);
}

void StartMenuScreen::paintDownload(DrawSurface& g) {
    constexpr int barWidth = 100;
    if (downloadDone) return;
    const GameFont& font = client.fonts->font(28);
    const int middle = client.display->screenWidth / 2;
    const int textY = client.display->screenHeight / 2 + 24;
    static const std::string offer = "Vui lòng tải dữ liệu để chơi";
    const std::string progress =
        downloadStarted ? "Đang tải... " + std::to_string(downloadPercent) + "%" : "";
    font.drawString(g, downloadStarted ? progress : offer, middle, textY, alignCentre);
    if (!downloadStarted) return;

    const auto barX = static_cast<float>(middle - barWidth / 2);
    const auto barY = static_cast<float>(client.display->screenHeight / 2 + 45);
    const HudImages& images = client.world->images;
    // The bar is 100 wide, so the percentage serves as the width of the filling: 45 percent fills
    // 45 pixels. Another barWidth would need scaling.
    client.world->paintProgressBar(g, images.imgBarBack, barX, barY, barWidth, barWidth);
    client.world->paintProgressBar(g, images.imgBarFill, barX, barY, barWidth,
                                   static_cast<float>(downloadPercent));
}
