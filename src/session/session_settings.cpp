/*
 * Gathers what the client tells about itself from the surface, the display and the shared text
 * field, and hands the wish to quit or to open a page on to the host and the platform.
 */
#include "session/session_settings.h"

#include "base/mod_config.h"
#include "base/system_util.h"
#include "gfx/draw_surface.h"
#include "gfx/game_display.h"
#include "host/app.h"
#include "host/client_instance.h"
#include "host/main.h"
#include "platform/link_opener.h"
#include "platform/platform.h"
#include "requests/request_sender.h"
#include "ui/text_field.h"

SessionSettings::SessionSettings(ClientInstance& instance)
    : client(instance), versionText(instance.app.modConfig->version) {}

// Read afresh at each call, so zoom and screen size are those of the moment. The values go by
// position and must keep the order of ClientInfo's fields.
ClientInfo SessionSettings::clientInfo() const {
    const GameDisplay& display = *client.display;
    return {client.surface->zoom, display.screenWidth,
            display.screenHeight, client.textFieldShared->fullKeyboard,
            display.isTouch,      versionText};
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
