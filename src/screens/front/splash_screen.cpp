/*
 * Shows a loading picture while it counts updates, and applies the stored settings once at step
 * 30. Without a stored server choice those steps lead straight to the server grid. Otherwise the
 * count runs on to step 150, where a live connection leads to the start menu and a missing one
 * raises the session's disconnected flag.
 */
#include "screens/front/splash_screen.h"

#include "base/game_sound.h"
#include "base/record_names.h"
#include "base/record_store.h"
#include "gfx/draw_surface.h"
#include "gfx/game_display.h"
#include "gfx/mod_images.h"
#include "gfx/picture_files.h"
#include "host/client_instance.h"
#include "net/server_connection.h"
#include "screens/front/server_grid_screen.h"
#include "screens/front/start_menu_screen.h"
#include "screens/world/world_screen.h"
#include "session/server_list.h"

void SplashScreen::runModStartHooks() {
    client.modImages->loadModImages();
}

void SplashScreen::runStartupSteps() {
    RecordStore& records = *client.records;
    bool& soundOn = client.sound->soundOn;
    // A stored -1 leaves the default alone. The record says that notices are hidden, so 0 turns
    // the ticker on.
    if (const int chat = records.loadInt(recordName::hidesServerNotices); chat != -1)
        client.world->ticker.shown = chat == 0;
    if (const int sound = records.loadInt(recordName::sound); sound != -1) soundOn = sound == 1;
    if (soundOn) client.guard("ERR start: ", [this] { client.sound->loadSounds(); });

    if (records.loadInt(recordName::chosenServer) != -1) {
        client.serverList->reparseServerList();
        return;
    }
    client.serverList->parseServerEntries(client.serverList->listText);
    client.serverGridScreen->switchToMe();
}

void SplashScreen::update() {
    if (frameCount == startupFrame && !startupDone) {
        // Set before the steps run, so that neither an error in them nor a reset of frameCount
        // starts them twice.
        startupDone = true;
        client.guard("ERR start: ", [this] { runStartupSteps(); });
    }
    if (++frameCount < handOverFrame) return;
    if (client.mainSession->isConnected()) {
        client.startMenuScreen->switchToMe();
    } else {  // the player is told, and finds another server in the menu
        client.mainSession->disconnectedFlag = true;
    }
}

void SplashScreen::paint(DrawSurface& g) {
    if (frameCount < startupFrame) return;
    g.setColor(0);
    g.fillRect(0, 0, client.display->screenWidth, client.display->screenHeight);
    client.pictures->paintLoadingIcon(client.display->halfWidth, client.display->halfHeight, g);
}
