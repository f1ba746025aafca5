#include "session/session_settings.h"

#include "base/mod_config.h"
#include "base/system_util.h"
#include "host/app.h"
#include "host/client_instance.h"
#include "host/main.h"
#include "platform/link_opener.h"
#include "platform/platform.h"

SessionSettings::SessionSettings(ClientInstance& instance)
    : client(instance), versionText(instance.app.modConfig->version) {}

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
