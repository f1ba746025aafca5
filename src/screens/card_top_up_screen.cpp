#include "screens/card_top_up_screen.h"

#include <algorithm>

#include "gfx/draw_surface.h"
#include "gfx/game_display.h"
#include "gfx/game_font.h"
#include "host/client_instance.h"
#include "requests/request_sender.h"
#include "screens/world/world_screen.h"
#include "ui/command.h"
#include "ui/controls.h"
#include "ui/dialogs.h"
#include "ui/key_map.h"
#include "ui/popup_box.h"

namespace {

constexpr int closeAction = 1;
constexpr int topUpAction = 2;

}  // namespace

void CardTopUpScreen::reset() {
    boxWidth = std::min(client.display->screenWidth - 20, 320);
    lines = client.fonts->font(6).splitToLines("Nạp thẻ điện thoại, thẻ game", boxWidth - 20);
    const int textHeight = boxLineHeight * static_cast<int>(lines.size());
    boxX = (client.display->screenWidth - boxWidth) / 2;
    boxY = client.display->screenHeight - textHeight - 130;
    boxHeight = textHeight + 90;

    int fieldY = boxY + textHeight + 15;
    for (TextField* field : {&serialField, &codeField}) {
        field->x = boxX + 10;
        field->y = fieldY;
        field->width = boxWidth - 20;
        field->height = client.screenShared->fieldHeight + 2;
        field->setInputMode(InputMode::text);
        field->setText("");
        field->focused =
            field == &serialField && !client.display->isIPhone;  // there the keyboard waits for a tap
        field->drawCaret = !client.display->isIPhone;
        fieldY += 35;
    }
    serialField.placeholder = "Số seri";
    codeField.placeholder = "Mã thẻ";

    const int middle = client.display->screenWidth / 2;
    const int buttonY = boxY + boxHeight + 5;
    left = std::make_shared<Command>(client, "Đóng", this, closeAction, CommandParam{}, middle - 85, buttonY);
    centre =
        std::make_shared<Command>(client, "Nạp thẻ", this, topUpAction, CommandParam{}, middle + 9, buttonY);
}

void CardTopUpScreen::switchToMe() {
    if (client.dialogs->currentScreen != this) reset();
    focusIndex = 0;
    Screen::switchToMe();
}

void CardTopUpScreen::update() {
    client.world->update();
    serialField.update();
    codeField.update();
    // A tap on a button takes the focus from both; the next letter still belongs to one of them.
    if (!serialField.focused && !codeField.focused && !client.display->isIPhone) focusField(focusIndex);
}

void CardTopUpScreen::focusField(int index) {
    focusIndex = index;
    serialField.focused = index == 0;
    codeField.focused = index == 1;
}

void CardTopUpScreen::keyPress(int key) {
    if (serialField.focused) {
        serialField.keyPressed(key);
    } else if (codeField.focused) {
        codeField.keyPressed(key);
    }
}

void CardTopUpScreen::updateKey() {
    const bool up = client.controls->keysPressed[keyState::up];
    const bool tab = client.controls->keysPressed[keyState::tab];
    if (up || tab || client.controls->keysPressed[keyState::down]) {
        client.controls->clearKeyPressed();
        focusField((up || tab) && focusIndex == 1 ? 0 : 1);
    }
    if (client.controls->pointerReleased) {
        if (serialField.focused) focusIndex = 0;
        if (codeField.focused) focusIndex = 1;
    }
    Screen::updateKey();
    client.controls->clearKeyPressed();
}

void CardTopUpScreen::paint(DrawSurface& g) {
    client.world->paint(g);
    g.resetOrigin();
    paintLinedBox(client, g, boxX, boxY, boxWidth, boxHeight, lines);
    serialField.paintField(g);
    codeField.paintField(g);
    Screen::paint(g);
}

void CardTopUpScreen::perform(int actionId, const CommandParam&) {
    if (actionId == topUpAction) {
        const bool hasSerial = !serialField.text.empty();
        if (!hasSerial || codeField.text.empty()) {
            focusField(hasSerial ? 1 : 0);
            return client.dialogs->showOkDialog(hasSerial ? "Vui lòng nhập mã code"
                                                          : "Vui lòng nhập số serial");
        }
        client.requests->submitTwoTexts(serialField.text, codeField.text);
    } else if (actionId != closeAction) {
        return;
    }
    client.world->switchToMe();
}
