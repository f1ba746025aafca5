/*
 * Decides how long the player is kept waiting for the server and draws the loading screen. update
 * works with two clocks: a countdown by now() that keeps the world hidden, and a watchdog by
 * awakeMs() that ends the wait when it runs out. Ending it returns a running game to its screen;
 * outside a game it leaves a reset pending at the logout and shows a dialog.
 */
#include "session/waiting.h"

#include <algorithm>
#include <string>

#include "base/logger.h"
#include "gfx/draw_surface.h"
#include "gfx/game_display.h"
#include "gfx/game_font.h"
#include "gfx/image.h"
#include "gfx/mod_images.h"
#include "gfx/picture_files.h"
#include "gfx/text_keys.h"
#include "gfx/text_table.h"
#include "host/client_instance.h"
#include "session/login.h"
#include "session/logout.h"
#include "session/map_change.h"
#include "session/server_link.h"
#include "ui/dialogs.h"
#include "ui/screen.h"
#include "world/people/players.h"

namespace {

constexpr std::int64_t patienceMs = 30000;

}  // namespace

bool Waiting::isWaiting() const {
    return client.players->mapLoading || client.mapChange->holdScreenUpdate() ||
           client.serverLink->switchPending();
}

void Waiting::hideWorldForLoading() {
    client.dialogs->resetViewForDialog();
    client.players->mapLoading = true;
}

void Waiting::startWatchdog() {
    watchdogTime = client.awakeMs() + patienceMs;
}

void Waiting::update() {
    constexpr int secondsToWait = 15;
    const std::int64_t now = client.now();
    if (loadingCountdown > 0 && client.login->retrySeconds < 1) {
        hideWorldForLoading();
        if (now - loadingCountdownTime >= 1000) {
            --loadingCountdown;
            client.logger->debugLog("[COUNT] == " + std::to_string(loadingCountdown));
            // Starts over at 15 instead of stopping, so the count doesn't end by itself here; a 0
            // has to be set from elsewhere.
            if (loadingCountdown == 0) loadingCountdown = secondsToWait;
            loadingCountdownTime = now;
        }
    }
    // A single set of data may take a slow line longer than the watchdog waits.
    if (client.login->isDataAwaited())
        watchdogTime = std::max(watchdogTime, client.serverLink->lastPieceTime + patienceMs);
    // Started at 10 s, the watchdog runs out after 40 s; a piece that comes in at 25 s moves that
    // to 55 s while data is awaited.
    if (watchdogTime < client.awakeMs()) endWait();
}

void Waiting::leave() {
    if (!isWaiting() || client.dialogs->isPlaying()) return;
    client.login->leaveByHand();
    client.logout->resetPending = true;
}

void Waiting::endWait() {
    // Rearmed first, else the next update would find the time still past and end the wait again.
    startWatchdog();
    if (client.dialogs->isPlaying()) {
        client.mapChange->stopWaiting();
        return client.dialogs->currentScreen->switchToMe();
    }
    client.logout->resetPending = true;
    client.dialogs->showOkDialog(client.texts->text(textKey::serverOff));
}

void Waiting::paintLoadingScreen(DrawSurface& g) {
    g.resetOrigin();
    g.setColor(0);
    g.fillRect(0, 0, client.display->screenWidth, client.display->screenHeight);
    if (const ImagePtr& logo = client.modImages->currentLogo) {
        // The divisor makes zoom 4 the full size: a logo 200 wide is drawn 100 wide at zoom 2.
        const int width = logo->getWidth() * g.zoom / 4;
        const int height = logo->getHeight() * g.zoom / 4;
        g.drawImageScaledScreen(logo, (client.display->screenWidth - width) / 2,
                                (client.display->screenHeight - height) / 2 - 30, width, height);
    }
    client.pictures->paintLoadingIcon(client.display->halfWidth, client.display->screenHeight / 2 + 24, g);
    std::string text = client.texts->text(textKey::pleaseWait);
    if (const int seconds = client.login->retrySeconds; seconds > 0)
        text += " " + std::to_string(seconds) + "s";
    client.fonts->font(3).drawString(g, text, client.display->screenWidth / 2,
                                     client.display->screenHeight / 2, alignCentre);
}
