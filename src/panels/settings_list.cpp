/*
 * Connects the panel to the settings and mod lists held in PanelShared, which SettingsActions
 * fills. Layout rebuilds the texts and sizes the rows from them, painting reads the same vectors,
 * and a selection in the settings maps the row to an identifier and runs its switch. The rebuild
 * has to come before the layout, or the row count would belong to the old list.
 */
#include <vector>

#include "gfx/draw_surface.h"
#include "gfx/game_font.h"
#include "gfx/text_keys.h"
#include "gfx/text_table.h"
#include "host/client_instance.h"
#include "panels/game_panel.h"
#include "panels/list_rows.h"
#include "panels/panel_actions.h"
#include "panels/panel_shared.h"
#include "panels/settings_actions.h"
#include "ui/dialogs.h"

namespace {

// Asks and changes nothing itself; the change comes from the action behind the yes command.
void askToChangeWindow(GamePanel& panel) {
    const TextTable& texts = *panel.client.texts;
    panel.client.dialogs->showTwoCommandDialog(
        texts.text(textKey::askToChangeWindow),
        panel.makeCommand(texts.text(textKey::yes), panelAction::changeScreenSize),
        panel.makeCommand(texts.text(textKey::no), panelAction::closeDialog));
}

}  // namespace

void GamePanel::paintSettings(DrawSurface& g) {
    paintTextRows(*this, g, client.panelShared->settingTexts, alignLeft);
}

void GamePanel::selectSetting() {
    const std::vector<PanelSetting>& settings = client.panelShared->settings;
    // The range is tested before the cast, as a row of -1 would become a huge index. A second
    // stroke on the same row is dropped, since toggling twice ends where it began.
    if (selectedRow < 0 || selectedRow >= std::ssize(settings) || isSecondStroke(selectedRow)) return;
    switch (settings[static_cast<std::size_t>(selectedRow)]) {
        case PanelSetting::sound: client.settingsActions->toggleSound(); break;
        case PanelSetting::windowSize: askToChangeWindow(*this); break;
        case PanelSetting::lowGraphics: client.settingsActions->toggleLowGraphic(); break;
        case PanelSetting::inputMode: client.settingsActions->toggleInputMode(); break;
    }
}

void GamePanel::layoutSingleList() {
    client.settingsActions->buildModToggleList();
    layoutRows(*this, client.panelShared->modToggleTexts.size());
}

void GamePanel::paintSingleList(DrawSurface& g) {
    paintTextRows(*this, g, client.panelShared->modToggleTexts, alignLeft);
}

void GamePanel::selectSingleList() {
    if (selectedRow >= 0) client.settingsActions->buildModToggleList();
}

void GamePanel::layoutSettings() {
    client.settingsActions->buildSettingsList();
    layoutRows(*this, client.panelShared->settingTexts.size());
}
