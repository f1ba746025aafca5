/*
 * Lays out, paints and answers the rows of the account list. The layout stores the captions in the
 * shared panel state and painting only reads them, so the layout has to come first. Layout and
 * selection both build their rows with accountCaptionKeys, which ties a row number to its action.
 * A chosen row sends a request, opens another panel or prompt, or leads to the top-up.
 */
#include <cctype>
#include <string>
#include <vector>

#include "base/mod_config.h"
#include "gfx/draw_surface.h"
#include "gfx/game_display.h"
#include "gfx/game_font.h"
#include "gfx/text_keys.h"
#include "gfx/text_table.h"
#include "host/app.h"
#include "host/client_instance.h"
#include "panels/game_panel.h"
#include "panels/list_rows.h"
#include "panels/panel_shared.h"
#include "requests/request_sender.h"
#include "screens/card_top_up_screen.h"
#include "screens/front/login_form_screen.h"
#include "session/session_settings.h"
#include "ui/dialogs.h"
#include "ui/text_field.h"
#include "ui/top_hint.h"
#include "world/data/task_record.h"
#include "world/people/character.h"
#include "world/people/players.h"

namespace {

// Works byte by byte: ASCII letters and digits stay, and everything else becomes a percent sign
// and two hex digits. A space gives %20, and a letter of two UTF-8 bytes gives two such groups.
std::string urlEncoded(const std::string& text) {
    constexpr char digits[] = "0123456789ABCDEF";
    std::string result;
    for (const char letter : text) {
        // A plain char may be negative, which isalnum does not allow and which would index outside
        // the digits.
        const auto byte = static_cast<unsigned char>(letter);
        if (byte < 0x80 && std::isalnum(byte))
            result += letter;
        else
            result += {'%', digits[byte / 16], digits[byte % 16]};
    }
    return result;
}

/// The friends or enemies open when the server has sent them.
void askForPeople(ClientInstance& client, void (RequestSender::*request)(int action, int charId)) {
    constexpr int list = 0, nobody = -1;
    (client.requests.get()->*request)(list, nobody);
    client.topHint->showDefaultTopHint();
}

void openTopUp(GamePanel& panel) {
    constexpr int worldLanguage = 2, gemTask = 11;
    ClientInstance& client = panel.client;
    // The panel closes on every path, even when the player is then refused.
    panel.closeNow();
    // This language goes to a web page, with the name in the login form's account field, and skips
    // the task check below.
    if (client.texts->languageIndex == worldLanguage) {
        client.settings->openUrl(client.app.modConfig->topUpPage +
                                 "?username=" + urlEncoded(client.loginScreen->accountField.getText()));
        return;
    }
    const auto& task = client.players->getMyCharacter()->task;
    // No task at all counts as too early; task 10 is refused and task 11 passes.
    if (!task || task->taskId < gemTask) {
        client.dialogs->showOkDialog(client.texts->text(textKey::topUpNeedsTask));
        return;
    }
    client.cardTopUpScreen->reset();
    client.cardTopUpScreen->switchToMe();
}

/// The rows of the account list, by their captions in the text table.
std::vector<int> accountCaptionKeys(const ClientInstance& client) {
    // The order here is the order on screen. The optional rows come last, so the first four keep
    // their numbers.
    std::vector<int> rows = {textKey::protectionCode, textKey::friends, textKey::enemies, textKey::messages};
    if (!client.display->isIPhone) rows.push_back(textKey::topUp);
    if (client.players->autoFight.allowed) rows.push_back(textKey::autoFunctions);
    return rows;
}

}  // namespace

void GamePanel::layoutAccountList() {
    std::vector<std::string>& captions = client.panelShared->accountTexts;
    // The captions outlast one layout, so without this a second one would append the rows again.
    captions.clear();
    for (const int key : accountCaptionKeys(client)) captions.push_back(client.texts->text(key));
    layoutRows(*this, captions.size());
}

void GamePanel::paintAccountList(DrawSurface& g) {
    paintTextRows(*this, g, client.panelShared->accountTexts, alignCentre);
}

void GamePanel::selectAccountEntry() {
    const std::string& code = client.texts->text(textKey::enterProtectionCode);
    const std::vector<int> rows = accountCaptionKeys(client);
    // No selection, or a row beyond the present list, does nothing.
    if (selectedRow < 0 || selectedRow >= std::ssize(rows)) return;
    // Goes by caption key, not by row number: the automatic functions are row 5 behind the top-up
    // row, but row 4 without it.
    switch (rows[static_cast<std::size_t>(selectedRow)]) {
        case textKey::protectionCode:
            client.dialogs->closeDialog();
            openPrompt(code, code, InputMode::password);
            break;
        case textKey::friends: askForPeople(client, &RequestSender::friendAction); break;
        case textKey::enemies: askForPeople(client, &RequestSender::enemyAction); break;
        case textKey::messages: openMessages(); break;
        case textKey::topUp: openTopUp(*this); break;
        case textKey::autoFunctions:
            openKind(PanelKind::autoFunctions);
            appearAtOnce();
            break;
    }
}
