/*
 * Holds the entry points of GameSound for the settings switches, the menu lists and the logout;
 * each of them only invokes NOT_BUILT.
 */
#include "base/game_sound.h"

#include "base/not_built.h"

void GameSound::toggleSound() {
    NOT_BUILT();
}

void GameSound::toggleServerNotices() {
    NOT_BUILT();
}

void GameSound::toggleAnalog() {
    NOT_BUILT();
}

void GameSound::toggleInputMode() {
    NOT_BUILT();
}

void GameSound::toggleLowGraphic() {
    NOT_BUILT();
}

void GameSound::buildMainMenuList() {
    NOT_BUILT();
}

void GameSound::buildSettingsList() {
    NOT_BUILT();
}

void GameSound::buildModToggleList() {
    NOT_BUILT();
}

void GameSound::logoutToLogin() {
    NOT_BUILT();
}
