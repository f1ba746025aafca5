/*
 * Looks after what the panels of one client share: the small mark pictures, the second panel's
 * creation and removal, and the data to be cleared when the player changes. A dropped second panel
 * is kept in droppedPanels, because a menu or dialog may still hold it as listener.
 */
#include "panels/panel_shared.h"

#include <algorithm>

#include "base/system_util.h"
#include "gfx/game_display.h"
#include "gfx/picture_unpacker.h"
#include "host/client_instance.h"
#include "panels/game_panel.h"
#include "ui/command.h"
#include "ui/dialog.h"
#include "ui/dialogs.h"
#include "ui/menu.h"
#include "world/map/map_tiles.h"

namespace {

struct PanelPicture {
    ImagePtr PanelShared::*image;
    const char* name;
};

constexpr PanelPicture panelPictures[] = {
    {&PanelShared::newMarkImage, "new"},
    {&PanelShared::powerGainImage, "myTexture2dup"},
    {&PanelShared::powerLossImage, "myTexture2ddown"},
};

/// A menu or a dialog has an answer for this panel.
bool isAwaiting(const ClientInstance& client, const GamePanel& panel) {
    // A copy, so that the dialog's answers can be added without changing the menu; unset ones are
    // skipped below.
    std::vector<CommandPtr> answers = client.menu->commands;
    if (const DialogBase* dialog = client.dialogs->currentDialog)
        answers.insert(answers.end(), {dialog->left, dialog->centre, dialog->right});
    return std::ranges::any_of(
        answers, [&panel](const CommandPtr& answer) { return answer && answer->listener == &panel; });
}

}  // namespace

void PanelShared::loadPanelImages() {
    for (const PanelPicture& picture : panelPictures)
        client.unpacker->loadScaled("/mainImage/" + std::string(picture.name) + ".png", this->*picture.image);
}

// Twice the width must be strictly less than the screen: panels of 176 need at least 353.
bool PanelShared::hasRoomForSecond() const {
    return 2 * client.display->panelWidth < client.display->screenWidth;
}

GamePanel& PanelShared::makeSecondPanel() {
    // Must come before the assignment, which destroys the old panel.
    if (client.panel2) client.panel2->endKind();
    client.panel2 = std::make_unique<GamePanel>(client, PanelRole::second);
    client.panel2->setUp();
    return *client.panel2;
}

void PanelShared::dropSecondPanel() {
    constexpr std::size_t many = 100;  // a server may open them without end while a dialog waits
    // Checked before the new one is added, so trimming starts with 101 panels held.
    if (droppedPanels.size() > many) {
        const auto newest = droppedPanels.back();  // may be in the middle of a call
        std::erase_if(droppedPanels,
                      [&](const auto& panel) { return panel != newest && !isAwaiting(client, *panel); });
    }
    if (client.panel2) droppedPanels.push_back(client.panel2.release());
    client.dialogs->panel2 = nullptr;
    client.dialogs->panel2HasFocus = false;
}

void PanelShared::forgetWorldMap() {
    client.map->loadedRegionId = MapBackground::noRegion;
    worldMapImage = nullptr;
    client.system->freeMemory();
}

void PanelShared::forgetPlayer() {
    intrinsicText.clear();
    shopItems.clear();
    shopTabNames.clear();
    shopTabIcons.clear();
    achievements.clear();
    GamePanel& panel = *client.panel;
    panel.trade.tradeDone = true;  // nobody is left to be told
    panel.hide();
    // A flag left set would make the next slide() start moving the panel out.
    panel.closing = false;
    panel.tab = 0;
    panel.resetSelection();
    panel.initRememberedTabs();

    panel.selectedItem = nullptr;
    panel.popupPicture = {};
    panel.clanTab = {};
    panel.people = {};
    panel.ranking = {};
}
