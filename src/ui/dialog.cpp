/*
 * Runs the modal boxes: a message with wrapped text, and a text entry. Showing one makes it the
 * current dialog, and from then on Controls sends keys to its keyPress, which only marks key
 * states. The next update lets the soft keys act on these marks and then wipes them, so whatever
 * else wants to read them has to do so earlier in the step. Both setUp methods must have run
 * before text is set, because wrapping depends on the margin.
 */
#include "ui/dialog.h"

#include <algorithm>

#include "gfx/draw_surface.h"
#include "gfx/game_display.h"
#include "gfx/game_font.h"
#include "gfx/picture_files.h"
#include "gfx/text_keys.h"
#include "gfx/text_table.h"
#include "host/client_instance.h"
#include "ui/command.h"
#include "ui/controls.h"
#include "ui/dialogs.h"
#include "ui/key_map.h"
#include "ui/layers.h"
#include "ui/paint_helper.h"
#include "ui/screen.h"

namespace {

constexpr std::int64_t waitMs = 5000;
constexpr int boxToEdge = 38;  // the soft keys stand there
constexpr int textBorder = 10;

/// Which key state a code of a dialog sets; -1 none.
int keyStateOf(int code) {
    switch (code) {
        case '\n':
        case gameKey::fire: return keyState::fire;
        case gameKey::up:
        case gameKey::upAlt: return keyState::up;
        case gameKey::down:
        case gameKey::downAlt: return keyState::down;
        case gameKey::leftSoft:
        case gameKey::f1: return keyState::leftSoft;
        case gameKey::rightSoft:
        case gameKey::f2: return keyState::rightSoft;
        default: return -1;
    }
}

}  // namespace

void DialogBase::paint(DrawSurface& g) {
    g.resetOrigin();
    client.paintHelper->paintCommandBar(g, left, centre, right);
}

// The canvas holds a plain pointer to the dialog, so the dialog has to outlive its time as the
// current one.
void DialogBase::becomeCurrent() {
    client.dialogs->currentDialog = this;
    client.layers->opened();
}

void DialogBase::keyPress(int key) {
    const int state = keyStateOf(key);
    if (state < 0) return;
    const auto index = static_cast<std::size_t>(state);
    client.controls->keysHeld[index] = client.controls->keysPressed[index] = true;
}

void DialogBase::update() {
    ScreenShared& shared = *client.screenShared;
    shared.putOutSoftKeys();
    if (centre) shared.runSoftKey(keyState::fire, centre);
    if (left) shared.runSoftKey(keyState::leftSoft, left);
    if (right) shared.runSoftKey(keyState::rightSoft, right);
    // Wiped even if no soft key used them. A tap beside the keys ends here too, since
    // clearKeyPressed also takes a release; a finger still down is left alone.
    client.controls->clearKeyPressed();
    client.controls->clearKeyHeld();
}

void Dialog::setUp() {
    const int screenWidth = client.display->screenWidth;
    // Width 176 gives 10, widths from 177 to 320 give 35, and 321 gives 80.
    margin = screenWidth <= 176 ? 10 : screenWidth > 320 ? 80 : 35;
}

void Dialog::setContent(const std::string& text, const CommandPtr& leftKey, const CommandPtr& centreKey,
                        const CommandPtr& rightKey) {
    constexpr int buttonWidth = 70;
    // Changes the command that was passed in, so one that is shared with another place moves there
    // as well. On a screen 240 wide the left key spans 47 to 117 and the right one 125 to 195; the
    // centre key spans 85 to 155 and so overlaps both.
    const auto place = [&](const CommandPtr& command, int offset) {
        if (!command) return;
        command->buttonType = ButtonType::smallOwn;
        command->width = buttonWidth;
        command->x = client.display->screenWidth / 2 + offset;
        command->y = client.display->screenHeight - 50;
    };
    left = leftKey;
    centre = centreKey;
    right = rightKey;
    place(left, -73);
    place(centre, -35);
    place(right, 5);
    setText(text);
    // A caller who wants the wait icon or a closing time has to set it after this call.
    waitIcon = false;
    closeAt = -1;
}

void Dialog::setText(const std::string& text) {
    GameFont& font = client.fonts->font(19);
    lines = font.splitToLines(text, client.display->screenWidth - 2 * margin - 20);
    const int lineCount = static_cast<int>(lines.size()), screenHeight = client.display->screenHeight;
    // At least 80 high, and at most the screen less 48. With a line height of 16, three lines need
    // 68 and get 80; on a screen 320 high, twenty lines need 340 and get 272, and the rest is
    // reached by scrolling.
    boxHeight = std::max(80, font.getHeight() * lineCount + 2 * textBorder);
    boxHeight = std::min(boxHeight, screenHeight - boxToEdge - textBorder);
    scroller.reset();
    scroller.setup(lineCount, font.getHeight(), margin, screenHeight - boxToEdge - boxHeight + textBorder,
                   client.display->screenWidth - 2 * margin, boxHeight - 2 * textBorder, true, 1);
}

void Dialog::show() {
    becomeCurrent();
    closeAt = -1;
}

void Dialog::showWait() {
    setContent(client.texts->text(textKey::pleaseWait), nullptr, nullptr, nullptr);
    show();
    // Comes after show, which sets closeAt back to -1.
    closeAt = client.awakeMs() + waitMs;
}

void Dialog::paint(DrawSurface& g) {
    const int lineHeight = client.fonts->font(19).getHeight();
    const int top = client.display->screenHeight - boxHeight - boxToEdge;
    // The part of the text that shows at once. If nothing scrolls it's the full height: three
    // lines of 16 make 48, which leaves 16 above and below in a box of 80.
    const int seenHeight = lineHeight * static_cast<int>(lines.size()) - scroller.maxY;
    int textY = top + (boxHeight - seenHeight) / 2 - scroller.shownY;

    g.setClip(0, 0, client.display->screenWidth, client.display->screenHeight);
    client.paintHelper->paintTabFrame(margin, top, client.display->screenWidth - 2 * margin, boxHeight, g);
    if (waitIcon) client.pictures->paintLoadingIcon(client.display->screenWidth / 2, textY - 6, g);
    // The text sits 8 lower with the icon than without. The clip below moves by the same offset,
    // or it would cut the first or last line.
    const int offset = waitIcon ? 6 : -2;
    textY += offset;
    if (scroller.maxY > 0)
        g.setClip(scroller.viewLeft, scroller.viewTop + offset, scroller.viewWidth, scroller.viewHeight);
    for (const std::string& line : lines) {
        client.fonts->font(5).drawString(g, line, client.display->screenWidth / 2, textY, alignCentre);
        textY += lineHeight;
    }
    scroller.paintMarks(g);
    DialogBase::paint(g);
}

void Dialog::scroll() {
    constexpr int linesAKey = 3;
    const auto& pressed = client.controls->keysPressed;
    // Down counts 1 and up -1, so both together cancel out. One step is three lines, and a
    // positive wheelDelta scrolls up.
    const int steps = pressed[keyState::down] - pressed[keyState::up] - client.controls->wheelDelta;
    scroller.scrollBy(steps * linesAKey * scroller.itemSize);
    scroller.updatePointer();
    scroller.applyMomentum();
}

void Dialog::update() {
    // Has to come before DialogBase::update, which clears the arrow keys and the release that
    // scrolling reads.
    if (scroller.maxY > 0) scroll();
    DialogBase::update();
    if (closeAt != -1 && client.awakeMs() > closeAt) client.dialogs->closeDialog();
}

void InputDialog::setUp() {
    const int fieldHeight = client.screenShared->fieldHeight;
    margin = client.display->screenWidth <= 176 ? 10 : 40;
    field.x = margin + 10;
    field.y = client.display->screenHeight - fieldHeight - 43;
    field.width = client.display->screenWidth - 2 * margin - 20;
    field.height = fieldHeight + 2;
    // The right key belongs to the field for good; open replaces only the left and the centre one.
    right = field.deleteCommand;
}

// Each opening starts with an empty field, so a text to begin with has to be set afterwards. The
// left key always closes the dialog.
void InputDialog::open(const std::string& text, const CommandPtr& centreKey, InputMode mode) {
    field.setText("");
    field.setInputMode(mode);
    lines = client.fonts->font(19).splitToLines(text, client.display->screenWidth - 2 * margin - 24);
    left = client.dialogs->makeCommand(textKey::close, canvasAction::closeDialog);
    centre = centreKey;
    show();
}

void InputDialog::show() {
    becomeCurrent();
}

// Both get every key: the field for typing, the base for the soft keys and fire.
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
    // Two lines fit above the field. Each further one raises the top of the box by a line height
    // and makes it as much higher, so its lower edge stays 8 above the soft key row.
    const int moreLines = std::max(0, static_cast<int>(lines.size()) - linesAboveField);
    const int raised = moreLines * client.fonts->font(19).getHeight();
    client.paintHelper->paintTextBox(
        g, margin, client.display->screenHeight - client.screenShared->softKeyHeight - 77 - raised,
        client.display->screenWidth - 2 * margin, 69 + raised, lines);
    field.paintField(g);
    DialogBase::paint(g);
}
