/*
 * Runs a box in which one line is typed and handed to a TextListener. open notes the receiver and
 * the tag and, unless a dialog is up, shows the box; keys, updates and painting have no effect
 * until then. Both buttons come back through perform, where the right one erases or closes
 * depending on whether the field is empty, and its caption is renewed to match. Submitting leaves
 * the box open for the next line.
 */
#include "ui/text_prompt.h"

#include <algorithm>

#include "gfx/draw_surface.h"
#include "gfx/game_display.h"
#include "gfx/game_font.h"
#include "gfx/text_keys.h"
#include "gfx/text_table.h"
#include "host/client_instance.h"
#include "ui/command.h"
#include "ui/dialogs.h"
#include "ui/key_map.h"
#include "ui/paint_helper.h"
#include "ui/popup_box.h"
#include "ui/screen.h"

namespace {

constexpr int okAction = 8000;
constexpr int rightAction = 8001;
constexpr int longestChat = 80;
constexpr std::int64_t submitPauseMs = 1000;

}  // namespace

void TextPrompt::setUp() {
    const int screenWidth = client.display->screenWidth;
    field.drawCaret = !client.display->isIPhone;
    field.placeholder = "chat";
    // A canvas 240 wide gives a field of 234, one of 320 gives the full 250.
    field.width = std::min(screenWidth - 6, 250);
    field.height = client.screenShared->fieldHeight + 2;
    field.x = screenWidth / 2 - field.width / 2;
    field.focused = true;
    field.maxLength = longestChat;
}

void TextPrompt::setupCommands() {
    // A width of 0 means that the field has not been sized; a width set beforehand is kept, and so
    // are the other field settings.
    if (field.width == 0) setUp();
    const int middle = client.display->screenWidth / 2;
    const int buttonY = client.display->screenHeight - 30;
    okCommand = std::make_shared<Command>(client, client.texts->text(textKey::ok), this, okAction,
                                          CommandParam{}, middle - 73, buttonY);
    rightCommand = std::make_shared<Command>(client, client.texts->text(textKey::erase), this, rightAction,
                                             CommandParam{}, middle + 5, buttonY);
    field.y = client.display->screenHeight - field.height - 40;
    // The box reaches 10 beyond the field on either side: a field of 250 gives a box of 270 from
    // middle - 135.
    boxX = middle - (field.width + 20) / 2;
    boxY = field.y - 33;
    boxWidth = std::min(field.width + 20, 320);
    boxHeight = client.display->screenHeight - 2 - boxY;  // the buttons stand inside
}

void TextPrompt::open(TextListener* receiver, const std::string& newTag) {
    // okCommand doubles as the mark that the layout is done. After a change of canvas size, setUp
    // and then setupCommands have to be called again, as open will not do it.
    if (!okCommand) setupCommands();
    listener = receiver;
    tag = newTag;
    field.setText("");
    nameRightCommand();
    // The receiver, the tag and the empty text are already in place here, even though a dialog
    // keeps the box from being shown.
    if (client.dialogs->currentDialog) return;
    showing = true;
    field.focusWithKeyboard();
}

void TextPrompt::nameRightCommand() {
    rightCommand->caption = client.texts->text(field.text.empty() ? textKey::close : textKey::erase);
}

void TextPrompt::keyInput(int code) {
    if (!showing) return;
    if (code == gameKey::clear && field.text.empty()) {
        rightCommand->perform();
    } else {
        field.keyPressed(code);
    }
}

void TextPrompt::update() {
    if (!showing) return;
    field.update();
    field.focused = true;  // a tap on the buttons does not end the typing
    nameRightCommand();
}

void TextPrompt::perform(int actionId, const CommandParam&) {
    if (actionId == okAction) submit();
    if (actionId != rightAction) return;
    if (field.text.empty()) {
        returnToChat();
    } else {
        field.backspace();
    }
}

void TextPrompt::submit() {
    // After a submission at 5000 ms, another at 5999 is dropped and the text stays in the field;
    // at 6000 it goes through.
    if (!listener || client.now() - lastSubmitTime < submitPauseMs) return;
    lastSubmitTime = client.now();
    // Copies, because the listener may open or close this prompt during the call and so change the
    // field and the tag.
    const std::string entered = field.text;
    const std::string enteredTag = tag;
    listener->submit(entered, enteredTag);
    // Comes after the call, so text that the listener puts into the field is emptied as well.
    field.setText("");
}

void TextPrompt::close() {
    field.setText("");
    showing = false;
}

// The listener is not told that the box was closed.
void TextPrompt::returnToChat() {
    close();
    title = "Chat ";
    field.placeholder = "chat";
    field.setInputMode(InputMode::text);
    // Has to follow setInputMode, which puts the limit back to 500.
    field.maxLength = longestChat;
}

void TextPrompt::paint(DrawSurface& g) {
    if (!showing) return;
    paintPopupBox(client, g, boxX, boxY, boxWidth, boxHeight, -1, BoxStyle::framed);
    client.fonts->font(6).drawString(g, title + tag, field.x, field.y - 17, alignLeft);
    client.paintHelper->paintCommandBar(g, okCommand, centreCommand, rightCommand);
    field.paintField(g);
}
