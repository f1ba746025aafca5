#include "ui/dialog.h"

#include <algorithm>

#include "gfx/draw_surface.h"
#include "gfx/game_font.h"
#include "gfx/text_keys.h"
#include "gfx/text_table.h"
#include "host/canvas_controller.h"
#include "host/client_instance.h"
#include "ui/command.h"
#include "ui/key_map.h"
#include "ui/paint_helper.h"
#include "ui/screen.h"

namespace {

constexpr int closeDialogAction = 8882;  // of the canvas
constexpr std::int64_t waitMs = 5000;

/// Which key state a code of a dialog sets; -1 none.
int keyStateOf(int code) {
    switch (code) {
        case 10:
        case gameKey::fire: return keyState::fire;
        case gameKey::up:
        case -38: return keyState::up;
        case gameKey::down:
        case -39: return keyState::down;
        case -6:
        case gameKey::f1: return keyState::leftSoft;
        case -7:
        case gameKey::f2: return keyState::rightSoft;
        default: return -1;
    }
}

}  // namespace

void DialogBase::paint(DrawSurface& g) {
    client.canvas->resetGraphicsOrigin(g);
    client.paintHelper->paintCommandBar(g, left, centre, right);
}

void DialogBase::becomeCurrent() {
    client.canvas->currentDialog = this;
    client.canvas->clearKeyPressed();
    client.canvas->clearPointerState();
}

void DialogBase::keyPress(int key) {
    const int state = keyStateOf(key);
    if (state < 0) return;
    const auto index = static_cast<std::size_t>(state);
    client.canvas->keysHeld[index] = client.canvas->keysPressed[index] = true;
}

void DialogBase::update() {
    ScreenShared& shared = *client.screenShared;
    shared.putOutSoftKeys();
    if (centre) shared.runSoftKey(keyState::fire, centre);
    if (left) shared.runSoftKey(keyState::leftSoft, left);
    if (right) shared.runSoftKey(keyState::rightSoft, right);
    client.canvas->clearKeyPressed();
    client.canvas->clearKeyHeld();
}

void Dialog::setUp() {
    const int screenWidth = client.canvas->screenWidth;
    margin = screenWidth <= 176 ? 10 : screenWidth > 320 ? 80 : 35;
}

void Dialog::setContent(const std::string& text, const CommandPtr& leftKey, const CommandPtr& centreKey,
                        const CommandPtr& rightKey) {
    constexpr int buttonWidth = 70;
    const CanvasController& canvas = *client.canvas;
    const auto place = [&](const CommandPtr& command, int offset) {
        if (!command) return;
        command->buttonType = ButtonType::smallOwn;
        command->width = buttonWidth;
        command->x = canvas.screenWidth / 2 + offset;
        command->y = canvas.screenHeight - 50;
    };
    left = leftKey;
    centre = centreKey;
    right = rightKey;
    place(left, -73);
    place(centre, -35);
    place(right, 5);
    setText(text);
    waitIcon = false;
    closeAt = -1;
}

void Dialog::setText(const std::string& text) {
    GameFont& font = client.fonts->font(19);
    lines = font.splitToLines(text, client.canvas->screenWidth - 2 * margin - 20);
    const int lineCount = static_cast<int>(lines.size());
    boxHeight = lineCount > 4 ? font.getHeight() * lineCount + 20 : 80;
}

void Dialog::show() {
    becomeCurrent();
    closeAt = -1;
}

void Dialog::showWait() {
    setContent(client.texts->text(textKey::pleaseWait), nullptr, nullptr, nullptr);
    show();
    closeAt = client.now() + waitMs;
}

void Dialog::paint(DrawSurface& g) {
    CanvasController& canvas = *client.canvas;
    const int lineHeight = client.fonts->font(19).getHeight();
    const int top = canvas.screenHeight - boxHeight - 38;
    int textY = top + (boxHeight - lineHeight * static_cast<int>(lines.size())) / 2;

    g.setClip(0, 0, canvas.screenWidth, canvas.screenHeight);
    client.paintHelper->paintTabFrame(margin, top, canvas.screenWidth - 2 * margin, boxHeight, g);
    if (waitIcon) canvas.paintLoadingIcon(canvas.screenWidth / 2, textY - 6, g);
    textY += waitIcon ? 6 : -2;
    for (const std::string& line : lines) {
        client.fonts->font(5).drawString(g, line, canvas.screenWidth / 2, textY, alignCentre);
        textY += lineHeight;
    }
    DialogBase::paint(g);
}

void Dialog::update() {
    DialogBase::update();
    if (closeAt != -1 && client.now() > closeAt) client.canvas->closeDialog();
}

void InputDialog::setUp() {
    const CanvasController& canvas = *client.canvas;
    const int fieldHeight = client.screenShared->fieldHeight;
    margin = canvas.screenWidth <= 176 ? 10 : 40;
    field.x = margin + 10;
    field.y = canvas.screenHeight - fieldHeight - 43;
    field.width = canvas.screenWidth - 2 * margin - 20;
    field.height = fieldHeight + 2;
    right = field.deleteCommand;
}

void InputDialog::open(const std::string& text, const CommandPtr& centreKey, InputMode mode) {
    field.setText("");
    field.setInputMode(mode);
    lines = client.fonts->font(19).splitToLines(text, client.canvas->screenWidth - 2 * margin - 24);
    left = std::make_shared<Command>(client, client.texts->text(textKey::close), client.canvas.get(),
                                     closeDialogAction);
    centre = centreKey;
    show();
}

void InputDialog::show() {
    becomeCurrent();
}

void InputDialog::keyPress(int key) {
    field.keyPressed(key);
    DialogBase::keyPress(key);
}

void InputDialog::update() {
    field.update();
    field.focused = true;  // a tap beside it does not end the typing
    DialogBase::update();
}

void InputDialog::paint(DrawSurface& g) {
    constexpr int linesAboveField = 2;
    const CanvasController& canvas = *client.canvas;
    const int moreLines = std::max(0, static_cast<int>(lines.size()) - linesAboveField);
    const int raised = moreLines * client.fonts->font(19).getHeight();
    client.paintHelper->paintTextBox(g, margin,
                                     canvas.screenHeight - client.screenShared->softKeyHeight - 77 - raised,
                                     canvas.screenWidth - 2 * margin, 69 + raised, lines);
    field.paintField(g);
    DialogBase::paint(g);
}
