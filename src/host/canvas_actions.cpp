/*
 * Carries out what the commands of dialogs and menus ask for. A command comes back as an action id
 * with a parameter, and perform turns it into a request to the server, a change of the dialogs or
 * the end of the game. Choosing from an NPC's menu can take two rounds: showNpcOptions opens a
 * second menu whose commands remember the first choice, and askMenuNpc then sends both.
 */
#include <algorithm>
#include <variant>

#include "base/text_util.h"
#include "gfx/text_keys.h"
#include "gfx/text_table.h"
#include "host/app.h"
#include "host/canvas_controller.h"
#include "host/client_instance.h"
#include "host/instance_switcher.h"
#include "requests/request_sender.h"
#include "screens/front/login_form_screen.h"
#include "session/server_link.h"
#include "session/session_settings.h"
#include "ui/command.h"
#include "ui/dialog.h"
#include "ui/dialogs.h"
#include "ui/info_popup.h"
#include "ui/menu.h"
#include "ui/top_hint.h"
#include "world/people/npc_character.h"
#include "world/people/npc_template.h"
#include "world/people/players.h"
#include "world/scene.h"

bool CanvasController::mustQuitOnPause() const {
    return client.topHint->sticky || client.players->mapLoading;
}

void CanvasController::onBackKey() {
    const InfoPopups& popups = *client.infoPopups;
    // While one of these is open, the back key does nothing here, so the question cannot cover it.
    if (client.dialogs->isWorldShown() || popups.npcTextPopup || popups.currentPopup) return;
    client.dialogs->showTwoCommandDialog(client.texts->text(textKey::askToLeave),
                                         client.dialogs->makeCommand(textKey::yes, canvasAction::exit),
                                         client.dialogs->makeCommand(textKey::no, canvasAction::closeDialog));
}

void CanvasController::leaveGame() {
    // The primary instance ends the game. The other one closes its dialog, which also stops its
    // automatic connecting, and is then unloaded; unloadSecond stands last, so nothing here uses
    // the client after it.
    if (client.isPrimary()) {
        client.settings->exitGame();
        return;
    }
    perform(canvasAction::closeDialog);
    client.app.instances->unloadSecond();
}

/// Asks the NPC that the menu was opened for, wherever the player looks by now.
void CanvasController::askMenuNpc(int entry, int option) {
    const NpcPtr npc = client.menu->npc;
    // The menu may still hold an NPC that has left the scene, so holding one is not enough: it
    // must also be in the scene's list. Otherwise the choice is dropped and no hint appears.
    if (!npc || !npc->npcTemplate || !std::ranges::count(client.scene->npcs, npc)) return;
    client.requests->menu(npc->npcTemplate->id, entry, option);
    client.topHint->showDefaultTopHint();
}

// The first text is the caption and the rest are options. With a caption alone or an empty list
// there is nothing to choose, so the server is asked at once with option 0.
void CanvasController::showNpcOptions(const std::vector<std::string>& captionAndOptions) {
    const NpcPtr npc = client.menu->npc;
    if (!npc) return;
    if (captionAndOptions.size() <= 1) return askMenuNpc(client.menu->selected, 0);
    std::vector<CommandPtr> commands;
    for (auto option = captionAndOptions.begin() + 1; option != captionAndOptions.end(); ++option)
        commands.push_back(
            std::make_shared<Command>(client, *option, canvasAction::npcOption, client.menu->selected));
    client.menu->showServerMenu(commands, npc);
}

// Each action expects its own type in the parameter: text for openLink, a list of texts for
// npcOptions, a number for npcOption, listEntry, inputAnswer and promptAnswer. std::get throws on
// any other type. Unknown ids are ignored.
void CanvasController::perform(int actionId, const CommandParam& param) {
    const int entry = client.menu->selected;
    const std::string& typed = client.infoDialog->field.getText();
    switch (actionId) {
        case canvasAction::openLink:
            client.settings->openUrl(std::get<std::string>(param));
            client.dialogs->currentDialog = nullptr;
            break;
        // Does more than dismiss: it also clears the hint, turns automatic connecting off and sets
        // the idle count back to 0.
        case canvasAction::closeDialog:
            client.topHint->clearTopHint();
            client.dialogs->currentDialog = nullptr;
            client.serverLink->autoConnect = false;
            client.serverLink->idleCount = 0;
            break;
        case canvasAction::exit: leaveGame(); break;
        case canvasAction::npcEntry: askMenuNpc(entry, 0); break;
        case canvasAction::npcOptions: showNpcOptions(std::get<std::vector<std::string>>(param)); break;
        // Here the parameter is the entry from the first menu, and the current selection is the
        // option.
        case canvasAction::npcOption: askMenuNpc(std::get<int>(param), entry); break;
        // Goes to a fixed NPC id, so it needs neither the menu's NPC nor its presence in the
        // scene.
        case canvasAction::fixedNpcEntry: client.requests->menu(npcNumber::beanTree, entry, 0); break;
        case canvasAction::listEntry:
            client.requests->selectMenuEntry(std::get<int>(param));
            client.topHint->showDefaultTopHint();
            break;
        case canvasAction::inputAnswer:
            client.requests->submitMenuInput(std::get<int>(param), typed);
            client.dialogs->closeDialog();
            break;
        case canvasAction::promptAnswer:
            // An empty answer sends nothing and shows no hint.
            if (typed.empty()) break;
            client.requests->sendPromptTextWithValue(typed, std::get<int>(param));
            client.topHint->showDefaultTopHint();
            break;
        case canvasAction::dismiss: client.dialogs->closeDialog(); break;
        default: break;
    }
}

std::string CanvasController::formatGroupedNumber(std::int64_t value) {
    return formatThousands(value);
}
