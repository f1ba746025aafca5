/*
 * Brings a client instance from its stored data to a state in which its screens can be shown.
 * start compares the stored version and thins out old server data, then initialise works out the
 * screen measures and sets up fonts, dialogs, pictures and screens. The measures come first and
 * the fonts next, since later values are derived from them. The steps run under guard one by one,
 * so the order can continue after a failed one.
 */
#include "host/canvas_controller.h"

#include <algorithm>

#include "base/record_names.h"
#include "base/record_store.h"
#include "base/system_util.h"
#include "gfx/game_display.h"
#include "gfx/game_font.h"
#include "gfx/picture_files.h"
#include "gfx/small_image_source.h"
#include "host/client_instance.h"
#include "host/main.h"
#include "panels/game_panel.h"
#include "screens/front/select_char_screen.h"
#include "screens/front/server_grid_screen.h"
#include "screens/front/start_menu_screen.h"
#include "screens/world/world_screen.h"
#include "session/session_settings.h"
#include "ui/dialog.h"
#include "ui/dialogs.h"
#include "ui/paint_helper.h"
#include "ui/screen.h"
#include "ui/text_prompt.h"

CanvasController::CanvasController(ClientInstance& instance) : client(instance) {
    // The dialogs must already exist when the controller is made, because it enters itself there.
    client.dialogs->canvas = this;
}

void CanvasController::start() {
    // Guarded apart from the thinning out below, so a failure in one does not keep the other or
    // initialise from running.
    client.guard("ERR start: ", [this] {
        // The argument is true when the stored version differs from the present one.
        client.main->checkStoredVersion(client.records->loadString(recordName::clientVersion) !=
                                        client.settings->versionText);
    });
    client.guard("ERR start: ", [this] { client.records->thinOutServerData(); });
    initialise();
}

void CanvasController::initialise() {
    client.display->screenWidth = client.display->getWidth();
    client.display->screenHeight = client.display->getHeight();
    client.display->halfWidth = client.display->screenWidth / 2;
    client.display->halfHeight = client.display->screenHeight / 2;
    client.display->isTouch = true;
    // The two flags overlap: a width of 300 is both wide and narrow, 200 is narrow only and 320 is
    // wide only.
    client.display->wideScreen = client.display->screenWidth > 239;
    client.display->narrowScreen = client.display->screenWidth <= 319;
    // The panel is 176 wide, or as wide as the screen if that is less.
    client.display->panelWidth = std::min(176, client.display->screenWidth);
    // A screen at most 160 high gets its own heights for the bar and the soft keys; on a higher
    // one both keep the values they had.
    if (client.display->screenHeight <= 160) {
        client.paintHelper->barHeight = 15;
        client.screenShared->softKeyHeight = 17;
    }

    // Each of these may fail without taking the others with it.
    const auto make = [this](auto&& step) { client.guard("ERR start: ", step); };
    make([this] {
        client.fonts->createFonts();
        // Stays in the same step as createFonts, as it measures a font made there. A font 12 high
        // gives fields 20 high.
        client.screenShared->fieldHeight = client.fonts->font(19).getHeight() + 8;
    });
    make([this] { client.messageDialog->setUp(); });
    make([this] { client.panel->setUp(); });
    make([this] { client.pictures->loadSharedImages(); });
    make([this] { readSettings(); });
    make([this] { client.smallImages->createPlaceholder(); });
    make([this] { client.startMenuScreen->setUp(); });
    make([this] { client.selectCharScreen->setUp(); });
    make([this] { client.serverGridScreen->setUp(); });
    make([this] { client.infoDialog->setUp(); });
    make([this] { client.textPrompt->setUp(); });
}

void CanvasController::readSettings() {
    constexpr int lastClientType = 7;
    int& clientType = client.system->clientType;
    const int storedType = client.records->loadInt(recordName::clientType);
    // A stored 9 lies above the last type and is overwritten with the current type, a stored 3
    // replaces the current type, and a negative value changes neither.
    if (storedType > lastClientType)
        client.records->saveInt(recordName::clientType, clientType);
    else if (storedType >= 0)
        clientType = storedType;
    client.display->readLowGraphics();
    // A stored 1 hides the notices; every other value shows them.
    client.world->ticker.shown = client.records->loadInt(recordName::hidesServerNotices) != 1;
}
