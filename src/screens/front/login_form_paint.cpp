/*
 * Draws the login screen: backdrop and corner texts first, then either the remembered accounts or
 * the form, as listOpen says. Painting also gives the fields and the list's buttons their
 * positions, and the tap checks in updateKey and updateAccountList use those same numbers. A
 * control that moves here therefore moves for the finger too.
 */
#include "gfx/draw_surface.h"
#include "gfx/game_display.h"
#include "gfx/game_font.h"
#include "gfx/text_keys.h"
#include "gfx/text_table.h"
#include "host/client_instance.h"
#include "screens/front/front_view.h"
#include "screens/front/login_form_screen.h"
#include "session/account_manager.h"
#include "session/login.h"
#include "session/session_settings.h"
#include "ui/command.h"
#include "ui/dialogs.h"
#include "ui/info_popup.h"
#include "ui/popup_box.h"
#include "world/map/backdrop.h"

void LoginFormScreen::paint(DrawSurface& g) {
    client.backdrop->paintMapBackdrop(g);
    paintCornerTexts(client, g, "v" + client.settings->versionText);
    // A popup hides the form and the soft keys alike, whereas a dialog hides only the form:
    // Screen::paint still runs below it.
    if (client.infoPopups->currentPopup || client.infoPopups->npcTextPopup) return;
    if (!client.dialogs->currentDialog) {
        if (client.accounts->listOpen)
            paintAccountList(g);
        else
            paintForm(g);
    }
    Screen::paint(g);
}

void LoginFormScreen::paintAccountList(DrawSurface& g) {
    constexpr int height = 180, rowHeight = 30, deleteX = 190;
    const AccountManager& accounts = *client.accounts;
    const int width = client.display->screenWidth < 200 ? 160 : 260;
    const int x = (client.display->screenWidth - width) / 2;
    const int y = (client.display->screenHeight - height) / 2;
    paintPopupBox(client, g, x, y, width, height, -1, BoxStyle::framed);
    if (accounts.loginButtons.empty()) {
        const GameFont& font = client.fonts->font(5);
        // Starts one line above the middle, so that a text of two lines lies evenly around it.
        int lineY = client.display->halfHeight - font.getHeight();
        for (const std::string& line : client.texts->list(textKey::noAccount)) {
            font.drawString(g, line, client.display->halfWidth, lineY, alignCentre);
            lineY += font.getHeight();
        }
    }
    // Row i lies at y + 20 + 30 * i in both columns, so the login and delete buttons of one
    // account must have the same index in their lists.
    const auto paintColumn = [&](const std::vector<CommandPtr>& buttons, int columnX) {
        int rowY = y + 20;
        for (const CommandPtr& button : buttons) {
            button->x = columnX;
            button->y = rowY;
            button->paint(g);
            rowY += rowHeight;
        }
    };
    paintColumn(accounts.loginButtons, x + 20);
    paintColumn(accounts.deleteButtons, x + deleteX);
    accounts.closeButton->x = (client.display->screenWidth - accounts.closeButton->width) / 2;
    // The box is 180 high, so the button hangs 10 below its lower edge.
    accounts.closeButton->y = y + 190;
    accounts.closeButton->paint(g);
}

void LoginFormScreen::paintForm(DrawSurface& g) {
    constexpr int widestWithLabels = 175;
    const int screenWidth = client.display->screenWidth;
    const int boxWidth = screenWidth < 200 ? 160 : 180;
    const GameFont& font = client.fonts->font(6);
    // On 240 x 320 boxTop is 130 and boxX 28. The box then spans y 120 to 225, with the fields at
    // x 38 and y 150 and 185.
    boxTop = client.display->screenHeight / 2 - 30;
    boxX = screenWidth / 2 - (screenWidth < 185 ? 76 : 92);
    boxTitle = "Máy chủ: ";
    boxTitle += client.login->serverName;
    paintPopupBox(client, g, boxX, boxTop - 10, boxWidth, 105, -1, BoxStyle::framed);
    // A long server name has to fit between margins of 10 on each side.
    client.fonts->font(5).drawStringWithin(g, boxTitle, boxX + boxWidth / 2, boxTop, alignCentre,
                                           boxWidth - 20);
    accountField.x = passwordField.x = boxX + 10;
    accountField.y = boxTop + 20;
    passwordField.y = boxTop + 55;
    accountField.paintField(g);
    passwordField.paintField(g);
    if (screenWidth > widestWithLabels) return;
    font.drawString(g, "TK:", accountField.x - 35, accountField.y + 7, alignLeft);
    font.drawString(g, "MK:", passwordField.x - 35, passwordField.y + 7, alignLeft);
}
