#include <algorithm>
#include <cstdint>
#include <string>

#include "base/game_sound.h"
#include "base/text_util.h"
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
    client.panel->openZonePanelOnList = true;
    client.requests->requestZoneList();
}

void openAtOnce(GamePanel& panel, PanelKind kind) {
    panel.openKind(kind);
    panel.appearAtOnce();
}

/// The panel opens when the disciple's data arrive.
void expectPetPanel(GamePanel& panel, WhichPet which) {
    constexpr int stepsWithoutBack = 20;
    panel.client.topHint->showDefaultTopHint();
    panel.showGuard = stepsWithoutBack;
    panel.client.panel->petPanelRequested = which;
}

std::string playerInfoText(const Character& player, const TextTable& texts) {
    const auto& races = texts.list(textKey::raceNames);
    const auto ofMaximum = [](std::int64_t value, std::int64_t maximum) {
        return formatThousandsLong(value) + " / " + formatThousandsLong(maximum);
    };
    const auto yesOrNo = [&texts](bool has) { return texts.text(has ? textKey::yes : textKey::no); };
    std::string text = "Tộc: " + races.at(static_cast<std::size_t>(std::clamp(player.race, 0, 2)));
    text += "\nHP: " + ofMaximum(player.hp, player.hpMax) + "\nKI: " + ofMaximum(player.mp, player.mpMax) +
            "\nSĐ: " + formatThousandsLong(player.damage);
    const struct {
        const char* caption;
        int percent;
    } percents[] = {
        {"Chí mạng", player.critPercent},
        {"Sát thương chí mạng", player.critDamage},
        {"Giảm sát thương", player.damageReduction},
        {"Sát thương cuối", player.finalDamage},
        {"Phản sát thương", player.damageReflect},
        {"Né đòn", player.dodge},
        {"Hút HP", player.hpDrain},
        {"Hút KI", player.kiDrain},
        {"Giảm TDHS", player.reviveTimeCutPercent},
    };
    for (const auto& line : percents)
        text += std::string("\n") + line.caption + ": " + std::to_string(line.percent) + "%";
    return text + "\nGiảm TDHS: " + std::to_string(player.reviveTimeCutSeconds) +
           " giây\nKháng TDHS: " + yesOrNo(player.reviveResist) +
           "\nKháng lạnh: " + yesOrNo(player.freezeResist) + "\nVô hình: " + yesOrNo(player.invisible) +
           "\nDịch chuyển: " + yesOrNo(player.teleport) + "\n";
}

}  // namespace

void GamePanel::layoutFunctions() {
    client.settingsActions->buildMainMenuList();
    layoutRows(*this, client.panelShared->functionTexts.size());
}

void GamePanel::paintFunctions(DrawSurface& g) {
    const PanelShared& shared = *client.panelShared;
    const bool hasUnread =
        std::ranges::any_of(shared.notices, [](const HelpEntry& notice) { return !notice.read; });
    const auto noticesRow = std::ranges::find(shared.functions, PanelFunction::notices);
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
    if (client.players->getMyCharacter()->getTotalStatPair() < price)
        return client.dialogs->showOkDialog(client.texts->text(textKey::tooFewGemsToChat));
    openPrompt(client.texts->text(textKey::enterWorldChat), "Chat", InputMode::text);
}

void GamePanel::showPlayerInfo() {
    openTextLines(*this, PanelKind::textLines,
                  playerInfoText(*client.players->getMyCharacter(), *client.texts));
}

void GamePanel::openCollection() {
    back();
    constexpr int listCards = 0, noCard = -1;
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

void GamePanel::layoutSettings() {
    client.settingsActions->buildSettingsList();
    layoutRows(*this, client.panelShared->settingTexts.size());
}
