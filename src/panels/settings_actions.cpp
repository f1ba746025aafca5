/*
 * Switches the client's settings and builds the texts of the settings, mod and main menu lists. A
 * switch changes the live state, stores it where a record is kept, and then rebuilds the settings
 * list so that its marks agree. The settings and main menu lists are pairs of vectors, one of
 * identifiers and one of texts, matched by index; a selected row is looked up in the first and
 * painted from the second. Both must therefore grow together, which the local add helpers see to.
 */
#include "panels/settings_actions.h"

#include <string>

#include "automation/auto_features.h"
#include "automation/mod_hud.h"
#include "base/game_sound.h"
#include "base/mod_texts.h"
#include "base/record_names.h"
#include "base/record_store.h"
#include "gfx/draw_surface.h"
#include "gfx/game_display.h"
#include "gfx/text_keys.h"
#include "gfx/text_table.h"
#include "host/app.h"
#include "host/client_instance.h"
#include "panels/panel_shared.h"
#include "screens/front/login_form_screen.h"
#include "screens/world/world_screen.h"
#include "session/login.h"
#include "session/logout.h"
#include "ui/dialogs.h"
#include "world/data/task_record.h"
#include "world/people/character.h"
#include "world/people/players.h"

namespace {

// The unmarked box is written with two spaces inside, to come closer to the width of the marked
// one.
std::string marked(bool on, const std::string& text) {
    return (on ? "[x]   " : "[  ]   ") + text;
}

}  // namespace

void SettingsActions::toggleSound() {
    GameSound& sound = *client.sound;
    // The flag is flipped first, so the branch below and the saved value both go by the new state.
    sound.soundOn = !sound.soundOn;
    if (sound.soundOn)
        sound.loadSounds();
    else
        sound.stopSounds();
    client.records->saveInt(recordName::sound, sound.soundOn ? 1 : 0);
    buildSettingsList();
}

void SettingsActions::toggleServerNotices() {
    bool& shown = client.world->ticker.shown;
    // The record says hidden while the field says shown, so the old value of one is the new value
    // of the other. Showing notices now saves 1 and then turns them off; saving after the flip
    // would store the opposite.
    client.records->saveInt(recordName::hidesServerNotices, shown ? 1 : 0);
    shown = !shown;
    buildSettingsList();
}

void SettingsActions::toggleAnalog() {
    bool& analog = client.world->analogMode;
    analog = !analog;
    client.records->saveInt(recordName::analogPad, analog ? 1 : 0);
    // The buttons are laid out again after the flip, since their places have to follow the new
    // mode.
    client.world->layoutSkillButtons();
    buildSettingsList();
}

void SettingsActions::toggleInputMode() {
    // The same condition decides whether buildSettingsList offers this row at all. The touch test
    // below likewise matches the caption chosen there, so the row switches what it names.
    if (!client.display->isIPhone) return;
    if (client.display->isTouch)
        toggleAnalog();
    else
        toggleServerNotices();
}

void SettingsActions::toggleLowGraphic() {
    client.display->chooseLowGraphics(!client.display->lowGraphics);
    // The choice is made before the question is shown, so it holds whatever the player answers.
    client.dialogs->askToRestart(textKey::restartForNewData);
    buildSettingsList();
}

void SettingsActions::buildSettingsList() {
    // Without texts the old list is left as it is, rather than cleared and filled with blanks.
    if (!client.texts->textsLoaded) return;
    const TextTable& texts = *client.texts;
    // The caption names the size to change to: at zoom 1 it offers the big screen, at zoom 2 the
    // small one.
    const bool smallWindow = client.surface->zoom < 2;
    const std::string otherWindow = texts.text(smallWindow ? textKey::bigScreen : textKey::smallScreen);
    const std::string lowGraphics = marked(client.display->lowGraphics, texts.text(textKey::lowGraphics));

    PanelShared& lists = *client.panelShared;
    lists.settings.clear();
    lists.settingTexts.clear();
    // The one place that adds a row, so a setting cannot lose its text.
    const auto add = [&lists](PanelSetting setting, const std::string& text) {
        lists.settings.push_back(setting);
        lists.settingTexts.push_back(text);
    };
    add(PanelSetting::sound, marked(client.sound->soundOn, texts.text(textKey::sound)));
    if (client.display->isIPhone) {
        const bool analog = client.world->analogMode;
        add(PanelSetting::lowGraphics, lowGraphics);
        // One row stands for two settings. On touch both mark and caption follow the mode: marked
        // with the analog pad, unmarked with the key pad.
        add(PanelSetting::inputMode,
            client.display->isTouch
                ? marked(analog, texts.text(analog ? textKey::analogPad : textKey::keyPad))
                : marked(client.world->ticker.shown, texts.text(textKey::serverNotices)));
    } else {
        add(PanelSetting::windowSize, marked(client.isPrimary() || !smallWindow, otherWindow));
        // Other instances get no graphics row here, so their list has two rows where the primary
        // one has three.
        if (client.isPrimary()) add(PanelSetting::lowGraphics, lowGraphics);
    }
}

void SettingsActions::buildModToggleList() {
    if (!client.texts->textsLoaded) return;
    const ModTexts& texts = *client.app.modTexts;
    const AutoFeatures& features = *client.autoFeatures;
    const ModHud& hud = *client.modHud;
    // Assigned as a whole, so building it again never doubles the rows. There is no vector of
    // identifiers here; a row is known by its position alone.
    client.panelShared->modToggleTexts = {
        marked(true, texts.highFps),
        marked(features.zoneRefresh, texts.zoneRefresh),
        marked(hud.showPlayersInZone, texts.playersInZone),
        marked(hud.showDiscipleInfo, texts.discipleInfo),
        marked(features.autoCrystallise, texts.autoCrystallise),
        marked(features.autoLuckyWheel, texts.autoLuckyWheel),
        marked(features.autoRevive, texts.autoRevive),
        marked(client.login->autoLogin, texts.autoLogin),
        marked(hud.showAssistButtons, texts.assistButtons),
        marked(hud.showTravelButtons, texts.travelButtons),
    };
}

void SettingsActions::buildMainMenuList() {
    const TextTable& texts = *client.texts;
    const ModTexts& modTexts = *client.app.modTexts;
    const Character& player = *client.players->getMyCharacter();
    // A guest may register once the task id is above 1: id 1 does not offer it, id 2 does. The
    // task is tested for null before its id is read.
    const bool mayRegister = client.login->guestLogin && player.task && player.task->taskId > 1;

    PanelShared& lists = *client.panelShared;
    lists.functions.clear();
    lists.functionTexts.clear();
    const auto add = [&lists](PanelFunction function, const std::string& text, bool offered = true) {
        // A row that is not offered enters neither vector, so the rows after it move up without
        // losing their match.
        if (!offered) return;
        lists.functions.push_back(function);
        lists.functionTexts.push_back(text);
    };
    add(PanelFunction::notices, texts.text(textKey::notices));
    add(PanelFunction::luckyNumber, texts.text(textKey::luckyNumber));
    add(PanelFunction::playerInfo, modTexts.playerInfo, player.extraStatsKnown);
    add(PanelFunction::collection, texts.text(textKey::collection));
    add(PanelFunction::disciple, texts.text(textKey::disciple), player.hasDisciple);
    add(PanelFunction::partner, modTexts.partner, player.hasSecondDisciple);
    add(PanelFunction::changeFlag, texts.text(textKey::changeFlag));
    add(PanelFunction::changeZone, texts.text(textKey::changeZone));
    add(PanelFunction::worldChat, texts.text(textKey::worldChat));
    add(PanelFunction::account, texts.text(textKey::account));
    add(PanelFunction::settings, texts.text(textKey::settings));
    add(PanelFunction::changeAccount, texts.text(textKey::changeAccount));
    add(PanelFunction::registerAccount, texts.text(textKey::registerAccount), mayRegister);
    // The permission is read as the list is built, so a change shows after the next build.
    add(PanelFunction::deleteAccount, texts.text(textKey::deleteAccount), deleteAccountAllowed);
}

void SettingsActions::logoutToLogin() {
    // The login screen is reset first; the registration is then opened on that same screen.
    client.logout->resetToLoginScreen(*client.loginScreen);
    client.loginScreen->openRegistration();
}
