/*
 * Shows the list of functions on the main panel and starts the chosen one. The list is rebuilt at
 * each layout, and its texts and functions run in parallel, so a row number finds its function
 * directly. Some choices open a panel at once, while zones and disciples only send a request and
 * leave a mark on the main panel for when the answer comes.
 */
#include <algorithm>

#include "gfx/draw_surface.h"
#include "gfx/game_font.h"
#include "gfx/text_keys.h"
#include "gfx/text_table.h"
#include "host/client_instance.h"
#include "panels/game_panel.h"
#include "panels/list_rows.h"
#include "panels/panel_shared.h"
#include "panels/settings_actions.h"
#include "requests/request_sender.h"
#include "screens/front/login_form_screen.h"
#include "screens/radar_screen.h"
#include "session/login.h"
#include "ui/dialogs.h"
#include "ui/top_hint.h"
#include "world/people/character.h"
#include "world/people/players.h"

namespace {

void askForFlags(ClientInstance& client) {
    constexpr int listFlags = 0;
    client.requests->flagAction(listFlags, 255);
    client.topHint->showDefaultTopHint();
}

void askForZones(ClientInstance& client) {
    if (client.players->getMyCharacter()->status == CharStatus::DeadLying) {
        client.dialogs->showOkDialog(client.texts->text(textKey::exhausted));
        return;
    }
    // The mark is set before the request goes out, so it is in place whenever the answer arrives.
    client.panel->openZonePanelOnList = true;
    client.requests->requestZoneList();
}

void openAtOnce(GamePanel& panel, PanelKind kind) {
    // openKind puts slideX at the start of its slide, so appearAtOnce has to come after it.
    panel.openKind(kind);
    panel.appearAtOnce();
}

/// The panel opens when the disciple's data arrive.
void expectPetPanel(GamePanel& panel, WhichPet which) {
    constexpr int stepsWithoutBack = 20;
    panel.client.topHint->showDefaultTopHint();
    // While this guard runs, back() and closeFor() won't close the panel, which keeps it open for
    // the answer.
    panel.showGuard = stepsWithoutBack;
    panel.client.panel->petPanelRequested = which;
}

}  // namespace

void GamePanel::layoutFunctions() {
    // The row count below is read from functionTexts, so the list must be built first.
    client.settingsActions->buildMainMenuList();
    layoutRows(*this, client.panelShared->functionTexts.size());
}

void GamePanel::paintFunctions(DrawSurface& g) {
    const PanelShared& shared = *client.panelShared;
    const bool hasUnread =
        std::ranges::any_of(shared.notices, [](const HelpEntry& notice) { return !notice.read; });
    const auto noticesRow = std::ranges::find(shared.functions, PanelFunction::notices);
    // If the list has no notices row, the search ends at its size, a number no row has as long as
    // texts and functions are equally long. Nothing is marked then.
    const int markedRow = hasUnread ? static_cast<int>(noticesRow - shared.functions.begin()) : -1;
    paintRows(*this, g, [&](const ListRow& row) {
        paintTextRow(*this, g, row, textAt(shared.functionTexts, row.index), alignCentre);
        if (row.index == markedRow) paintNewMark(*this, g, row);
    });
}

void GamePanel::selectFunction() {
    const std::vector<PanelFunction>& functions = client.panelShared->functions;
    if (selectedRow < 0 || selectedRow >= std::ssize(functions)) return;
    switch (functions[static_cast<std::size_t>(selectedRow)]) {
        case PanelFunction::notices: openNotices(); break;
        case PanelFunction::luckyNumber: break;
        case PanelFunction::playerInfo: showPlayerInfo(); break;
        case PanelFunction::collection: openCollection(); break;
        case PanelFunction::disciple: requestPet1(); break;
        case PanelFunction::partner: requestPet2(); break;
        case PanelFunction::changeFlag: askForFlags(client); break;
        case PanelFunction::changeZone: askForZones(client); break;
        case PanelFunction::worldChat: openPanelInput(); break;
        case PanelFunction::account: openAtOnce(*this, PanelKind::accountList); break;
        case PanelFunction::settings: openAtOnce(*this, PanelKind::settings); break;
        case PanelFunction::changeAccount: client.loginScreen->logout(); break;
        case PanelFunction::registerAccount:
            if (client.login->guestLogin) client.settingsActions->logoutToLogin();
            break;
        case PanelFunction::deleteAccount: client.requests->requestDeleteAccount(); break;
    }
}

void GamePanel::openPanelInput() {
    constexpr int price = 5;
    client.dialogs->closeDialog();
    // With 4 the player is turned away and with 5 the prompt opens. This only checks the price and
    // takes nothing.
    if (client.players->getMyCharacter()->getTotalStatPair() < price)
        return client.dialogs->showOkDialog(client.texts->text(textKey::tooFewGemsToChat));
    openPrompt(client.texts->text(textKey::enterWorldChat), "Chat", InputMode::text);
}

void GamePanel::openCollection() {
    back();
    constexpr int listCards = 0, noCard = -1;
    // The cards are asked for only while none are held, and the screen is switched without waiting
    // for them.
    if (client.radarScreen->entries.empty()) client.requests->radarAction(listCards, noCard);
    client.radarScreen->switchToMe();
}

void GamePanel::requestPet1() {
    client.requests->requestPetInfo();
    expectPetPanel(*this, WhichPet::first);
}

void GamePanel::requestPet2() {
    client.requests->requestPetInfoAlt();
    expectPetPanel(*this, WhichPet::second);
}
