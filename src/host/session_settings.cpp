/*
 * Client set-up, leaving the game, quitting and opening links each consist of NOT_BUILT() alone.
 */
#include "host/session_settings.h"

#include "base/not_built.h"

void SessionSettings::initClient() {
    NOT_BUILT();
}

void SessionSettings::exitGame() {
    NOT_BUILT();
}

void SessionSettings::quitApp() {
    NOT_BUILT();
}

bool SessionSettings::openUrl(const std::string&) {
    NOT_BUILT();
}
