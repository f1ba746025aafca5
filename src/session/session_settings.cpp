#include "session/session_settings.h"

#include "base/mod_config.h"
#include "base/system_util.h"
#include "gfx/game_display.h"
#include "host/app.h"
#include "host/canvas_controller.h"
#include "host/client_instance.h"
#include "host/main.h"
#include "messages/message_dispatcher.h"
#include "net/server_connection.h"
#include "platform/link_opener.h"
#include "platform/platform.h"
#include "screens/front/splash_screen.h"
#include "ui/dialogs.h"

SessionSettings::SessionSettings(ClientInstance& instance)
    : client(instance), versionText(instance.app.modConfig->version) {}

void SessionSettings::initClient() {
    const auto make = [this](auto&& step) { client.guard("ERR start: ", step); };
    make([this] {
        client.display->chooseZoom(client.display->guiWidthInt(), client.display->guiHeightInt());
    });
    client.mainSession->setListener(client.dispatcher.get());
    client.secondSession->setListener(client.dispatcher.get());
    make([this] { client.canvas->start(); });
    make([this] { client.splashScreen->runModStartHooks(); });
    client.splashScreen->resetSplashFrame();
    client.dialogs->currentScreen = client.splashScreen.get();
}

void SessionSettings::exitGame() {
    client.guard("ERR exit: ", [this] { client.system->freeMemory(); });
    quitApp();
}

void SessionSettings::quitApp() {
    client.main->requestQuit();
}

bool SessionSettings::openUrl(const std::string& url) {
    return client.platform().links->open(url);
}
