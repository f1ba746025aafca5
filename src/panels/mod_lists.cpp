/*
 * Runs the panel's plainer lists: picks, flags, settings, account entries and mod toggles, and
 * draws pages of wrapped text. Layout sizes the rows by a list, painting draws from the same list
 * or one beside it, and selecting turns selectedRow into an action. Several of these lists live in
 * panelShared, and some are built anew when laid out. Lists that go side by side must keep the
 * same order, because captions and actions are matched by row. The longer account actions, such as
 * topping up, have helpers that end in a request, a dialog or another screen.
 */
#include <cctype>
#include <string>
#include <vector>

#include "base/game_sound.h"
#include "base/mod_config.h"
#include "gfx/draw_anchors.h"
#include "gfx/draw_surface.h"
#include "gfx/game_display.h"
#include "gfx/game_font.h"
#include "gfx/small_image_source.h"
#include "gfx/text_keys.h"
#include "gfx/text_table.h"
#include "host/app.h"
#include "host/client_instance.h"
#include "panels/game_panel.h"
#include "panels/list_rows.h"
#include "panels/panel_actions.h"
#include "panels/panel_shared.h"
#include "panels/settings_actions.h"
#include "requests/request_sender.h"
#include "screens/card_top_up_screen.h"
#include "screens/front/login_form_screen.h"
#include "session/session_settings.h"
#include "ui/dialogs.h"
#include "ui/text_field.h"
#include "ui/top_hint.h"
#include "world/data/item.h"
#include "world/data/task_record.h"
#include "world/people/character.h"
#include "world/people/players.h"

namespace {

void paintFlag(GamePanel& panel, DrawSurface& g, const ListRow& row, const Item& flag) {
    // A flag without a template has neither name nor icon to draw, so the row keeps just its
    // background.
    if (!flag.itemTemplate) return;
    ClientInstance& client = panel.client;
    client.fonts->font(12).drawString(g, flag.itemTemplate->name, row.x + 31, row.y + 1, alignLeft);
    if (flag.options.empty()) return;
    client.fonts->font(16).drawString(g, itemOptionText(flag, OptionLine::first), row.x + 31, row.y + 11,
                                      alignLeft);
    client.smallImages->drawSmallImage(g, flag.itemTemplate->iconId, row.x + 12, row.y + row.height / 2, 0,
                                       DrawAnchors::CENTER);
}

// The answer comes back through the panel's action table. Saying yes saves the new size and leaves
// the program, which is why it is asked first.
void askToChangeWindow(GamePanel& panel) {
    const TextTable& texts = *panel.client.texts;
    panel.client.dialogs->showTwoCommandDialog(
        texts.text(textKey::askToChangeWindow),
        panel.makeCommand(texts.text(textKey::yes), panelAction::changeScreenSize),
        panel.makeCommand(texts.text(textKey::no), panelAction::closeDialog));
}

// Writes each byte other than an ASCII letter or digit as a percent sign and two hex digits, so "a
// b" becomes "a%20b". Marks such as "-" and "." are encoded as well.
std::string urlEncoded(const std::string& text) {
    constexpr char digits[] = "0123456789ABCDEF";
    std::string result;
    for (const char letter : text) {
        // A plain char may be negative, which isalnum must not be given and which would spoil the
        // digit lookup.
        const auto byte = static_cast<unsigned char>(letter);
        // The first test keeps bytes of longer UTF-8 characters from passing as letters in some
        // locale. "é" is the bytes C3 and A9 and becomes "%C3%A9": C3 is 195, giving digits 12 and
        // 3.
        if (byte < 0x80 && std::isalnum(byte))
            result += letter;
        else
            result += {'%', digits[byte / 16], digits[byte % 16]};
    }
    return result;
}

/// The friends or enemies open when the server has sent them.
void askForPeople(ClientInstance& client, void (RequestSender::*request)(int action, int charId)) {
    // The same request methods add and remove people with other action numbers. Asking for the
    // list concerns nobody in particular, hence the -1.
    constexpr int list = 0, nobody = -1;
    (client.requests.get()->*request)(list, nobody);
    client.topHint->showDefaultTopHint();
}

void openTopUp(GamePanel& panel) {
    constexpr int worldLanguage = 2, gemTask = 11;
    ClientInstance& client = panel.client;
    // The panel closes first, whichever way the rest goes, so the refusal below is shown without
    // it.
    panel.closeNow();
    // With this language the account name is sent along to a web page, and the task does not
    // matter.
    if (client.texts->languageIndex == worldLanguage) {
        client.settings->openUrl(client.app.modConfig->topUpPage +
                                 "?username=" + urlEncoded(client.loginScreen->accountField.getText()));
        return;
    }
    // The task may not be there yet, which counts as too early. A taskId of 10 is refused and 11
    // passes.
    const auto& task = client.players->getMyCharacter()->task;
    if (!task || task->taskId < gemTask) {
        client.dialogs->showOkDialog(client.texts->text(textKey::topUpNeedsTask));
        return;
    }
    // Reset before the switch, so the screen starts afresh when it comes up.
    client.cardTopUpScreen->reset();
    client.cardTopUpScreen->switchToMe();
}

/// The rows of the account list, by their captions in the text table.
std::vector<int> accountCaptionKeys(const ClientInstance& client) {
    // The fixed rows come first, so their places do not depend on the device or the player. On an
    // iPhone there is no top-up row and the auto functions move from row 5 to row 4, which is why
    // a pick is matched by key and not by row number.
    std::vector<int> rows = {textKey::protectionCode, textKey::friends, textKey::enemies, textKey::messages};
    if (!client.display->isIPhone) rows.push_back(textKey::topUp);
    if (client.players->autoFight.allowed) rows.push_back(textKey::autoFunctions);
    return rows;
}

}  // namespace

void GamePanel::openPickList() {
    openKind(PanelKind::pickList);
    appearAtOnce();
}

void GamePanel::layoutPickList() {
    layoutRows(*this, pickListLines.size());
}

// pickListLines sets the number of rows; each detail is fetched by the same index.
void GamePanel::paintPickList(DrawSurface& g) {
    paintRows(*this, g, [&](const ListRow& row) {
        fillRow(g, row);
        client.fonts->font(2).drawString(g, textAt(pickListLines, row.index), 5, row.y + 1, alignLeft);
        client.fonts->font(14).drawString(g, textAt(pickListDetails, row.index), 5, row.y + 11, alignLeft);
    });
}

void GamePanel::openFlagList() {
    openKind(PanelKind::flags);
}

// Keeps the selection, so a new layout does not lose the flag that was picked.
void GamePanel::layoutFlagList() {
    layoutRows(*this, flagList.size(), Selection::keep);
    appearAtOnce();
}

void GamePanel::paintFlagList(DrawSurface& g) {
    paintRows(*this, g, [&](const ListRow& row) {
        fillRow(g, row, 26);
        fillIconCell(g, row, 24);
        if (const ItemPtr flag = entryAt(flagList, row.index)) paintFlag(*this, g, row, *flag);
    });
}

void GamePanel::selectFlag() {
    if (selectedRow < 0) return;
    // The row number itself is the flag that the request will name: row 3 asks for flag 3. The
    // order of flagList therefore matters.
    showRowMenu({makeCommand(client.texts->text(textKey::changeFlag), panelAction::changeFlag, selectedRow),
                 makeCommand(client.texts->text(textKey::close), panelAction::closeFlagMenu)},
                selectedRow);
}

void GamePanel::paintSettings(DrawSurface& g) {
    paintTextRows(*this, g, client.panelShared->settingTexts, alignLeft);
}

void GamePanel::selectSetting() {
    // The captions come from settingTexts and the actions from settings, so both must list the
    // same settings in the same order.
    const std::vector<PanelSetting>& settings = client.panelShared->settings;
    if (selectedRow < 0 || selectedRow >= std::ssize(settings)) return;
    switch (settings[static_cast<std::size_t>(selectedRow)]) {
        case PanelSetting::sound: client.settingsActions->toggleSound(); break;
        case PanelSetting::windowSize: askToChangeWindow(*this); break;
        case PanelSetting::lowGraphics: client.settingsActions->toggleLowGraphic(); break;
        case PanelSetting::inputMode: client.settingsActions->toggleInputMode(); break;
    }
}

// The captions are fetched anew each time, so a change of language or a newly allowed row shows at
// the next layout.
void GamePanel::layoutAccountList() {
    std::vector<std::string>& captions = client.panelShared->accountTexts;
    captions.clear();
    for (const int key : accountCaptionKeys(client)) captions.push_back(client.texts->text(key));
    layoutRows(*this, captions.size());
}

void GamePanel::paintAccountList(DrawSurface& g) {
    paintTextRows(*this, g, client.panelShared->accountTexts, alignCentre);
}

void GamePanel::selectAccountEntry() {
    const std::string& code = client.texts->text(textKey::enterProtectionCode);
    // Worked out again by the same rules as the captions, so a row acts as its caption says while
    // the conditions stay the same.
    const std::vector<int> rows = accountCaptionKeys(client);
    if (selectedRow < 0 || selectedRow >= std::ssize(rows)) return;
    switch (rows[static_cast<std::size_t>(selectedRow)]) {
        case textKey::protectionCode:
            // A dialog that is still open is closed before the prompt asks for the code.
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

void GamePanel::layoutSingleList() {
    // The texts must be built before they are counted for the rows.
    client.settingsActions->buildModToggleList();
    layoutRows(*this, client.panelShared->modToggleTexts.size());
}

void GamePanel::paintSingleList(DrawSurface& g) {
    paintTextRows(*this, g, client.panelShared->modToggleTexts, alignLeft);
}

void GamePanel::selectSingleList() {
    if (selectedRow >= 0) client.settingsActions->buildModToggleList();
}

void GamePanel::paintTextLines(DrawSurface& g) {
    constexpr int linePitch = 15;
    const GameFont& font = client.fonts->font(5);
    startList(g);
    int y = listY;
    for (const std::string& line : client.panelShared->wrappedTextLines) {
        if (isRowVisible(y, rowH)) font.drawString(g, line, listX + 5, y + 6, alignLeft);
        y += linePitch;
    }
    paintScrollBar(g);
}
