#include "host/canvas_controller.h"

#include <algorithm>
#include <exception>
#include <optional>
#include <string>

#include "base/logger.h"
#include "base/record_store.h"
#include "base/system_util.h"
#include "base/text_util.h"
#include "gfx/draw_surface.h"
#include "gfx/game_display.h"
#include "gfx/game_font.h"
#include "gfx/image.h"
#include "gfx/small_image_source.h"
#include "host/app.h"
#include "host/client_instance.h"
#include "host/main.h"
#include "panels/game_panel.h"
#include "panels/panel_statics.h"
#include "screens/front/select_char_screen.h"
#include "screens/front/server_grid_screen.h"
#include "screens/front/start_menu_screen.h"
#include "screens/world/world_screen.h"
#include "session/session_settings.h"
#include "ui/dialog.h"
#include "ui/paint_helper.h"
#include "ui/screen.h"
#include "ui/text_prompt.h"

void CanvasController::start() {
    client.guard("ERR start: ", [this] {
        client.main->checkStoredVersion(client.records->loadString("GameVersion") !=
                                        client.settings->versionText);
    });
    initialise();
}

void CanvasController::initialise() {
    screenWidth = client.display->getWidth();
    screenHeight = client.display->getHeight();
    halfWidth = screenWidth / 2;
    halfHeight = screenHeight / 2;
    isTouch = true;
    wideScreen = screenWidth > 239;
    narrowScreen = screenWidth <= 319;
    client.panelStatics->panelWidth = std::min(176, screenWidth);
    if (screenHeight <= 160) {
        client.paintHelper->barHeight = 15;
        client.screenShared->softKeyHeight = 17;
    }

    // Each of these may fail without taking the others with it.
    const auto make = [this](auto&& step) { client.guard("ERR start: ", step); };
    make([this] {
        client.fonts->createFonts();
        client.screenShared->fieldHeight = client.fonts->font(19).getHeight() + 8;
    });
    make([this] { client.messageDialog->setUp(); });
    make([this] { client.panel->setUp(); });
    make([this] { loadSharedImages(); });
    make([this] { readSettings(); });
    make([this] { client.smallImages->createPlaceholder(); });
    make([this] { client.startMenuScreen->setUp(); });
    make([this] { client.selectCharScreen->setUp(); });
    make([this] { client.serverGridScreen->setUp(); });
    make([this] { client.infoDialog->setUp(); });
    make([this] { client.textPrompt->setUp(); });
}

void CanvasController::loadSharedImages() {
    const auto load = [this](const std::string& name) {
        return loadScaledImage("/mainImage/" + name + ".png");
    };
    loadingIconImage = load("myTexture2df");
    keyboardImage = load("myTexture2der");
    for (std::size_t i = 0; i < borderImages.size(); ++i)
        borderImages[i] = load("myTexture2dbd" + std::to_string(i));
    client.screenShared->buttonPictures = {load("btn0left"), load("btn0mid"), load("btn0right")};
    client.screenShared->pressedButtonPictures = {load("btn1left"), load("btn1mid"), load("btn1right")};
}

void CanvasController::readSettings() {
    constexpr int lastClientType = 7;
    int& clientType = client.system->clientType;
    const int storedType = client.records->loadInt("clienttype");
    if (storedType > lastClientType)
        client.records->saveInt("clienttype", clientType);
    else if (storedType >= 0)
        clientType = storedType;
    lowGraphics = !client.isPrimary() || client.records->loadInt("lowGraphic") == 1;
    client.world->ticker.shown = client.records->loadInt("serverchat") != 1;
}

void CanvasController::clearPointerState() {
    pointerHeld = pointerReleased = pointerDown = pointerActive = pointerDragged = false;
    client.world->tap.time = 0;
    client.world->pan.active = false;
}

ImagePtr CanvasController::loadScaledImage(const std::string& path) {
    try {
        return Image::createScaledImage(client, stripPng("res/x4" + path));
    } catch (const std::exception&) {
        return nullptr;
    }
}

ImagePtr CanvasController::loadZoomImage(const std::string& path) {
    const std::string zoomFolder = "x" + std::to_string(client.surface->zoom);
    const std::string resource = stripPng("res/" + zoomFolder + path);
    try {
        return Image::createImage(client, resource);
    } catch (const std::exception& missing) {
        try {
            std::optional<Bytes> stored =
                client.records->loadRecord(zoomFolder + resource.substr(resource.rfind('/') + 1));
            return stored ? Image::decodeServerImage(client, *stored) : nullptr;
        } catch (const std::exception&) {
            client.logger->logError("Loi ham khong tim thay a: " + std::string(missing.what()));
            return nullptr;
        }
    }
}

ImagePtr CanvasController::loadResImage(const std::string& path) {
    try {
        return Image::createImage(client, stripPng("res" + path));
    } catch (const std::exception&) {
        return nullptr;
    }
}

std::string CanvasController::stripPng(const std::string& path) {
    return replace(path, ".png", "");
}
