/*
 * Brings typed, pasted and composed text to the field in use. TextFieldShared hands each character
 * to the open dialog, else to a prompt, else to the current screen, and TextField::keyPressed puts
 * it into the text. A field counts as in use only in a step in which it was stamped, so its owner
 * must keep calling update. followField starts or stops the platform's text input when the field
 * changes; a word still being composed is kept apart from the text until typeText brings it.
 */
#include "ui/text_field.h"

#include <algorithm>
#include <utility>

#include "base/step_clock.h"
#include "base/text.h"
#include "gfx/draw_surface.h"
#include "gfx/game_display.h"
#include "gfx/game_font.h"
#include "host/client_instance.h"
#include "platform/input.h"
#include "platform/platform.h"
#include "ui/command.h"
#include "ui/controls.h"
#include "ui/dialog.h"
#include "ui/dialogs.h"
#include "ui/key_map.h"
#include "ui/layers.h"
#include "ui/panel_base.h"
#include "ui/screen.h"
#include "ui/text_prompt.h"

namespace {

// A paste travels as a single key: pasteText fills the buffer and sends this code, and insertTyped
// then reads the buffer instead of typing the letter.
constexpr int pasteKey = 'v';

bool isDigitCode(int code) {
    return code >= '0' && code <= '9';
}

// Plain ASCII only, so password and alnum fields refuse typed letters with accents.
bool isLetter(int code) {
    return (code >= 'a' && code <= 'z') || (code >= 'A' && code <= 'Z');
}

std::string digitsOnly(const std::string& text) {
    std::string digits;
    std::copy_if(text.begin(), text.end(), std::back_inserter(digits), isDigitCode);
    return digits;
}

}  // namespace

int TextFieldShared::caretHeight() const {
    return client.screenShared->fieldHeight + 1;
}

bool TextFieldShared::wantsText() const {
    return activeField && activeField->isInUse();
}

TextPrompt* TextFieldShared::openPrompt() const {
    // The first match wins, so the panels come before the common prompt; only panel2 may be
    // missing.
    TextPrompt* const prompts[] = {
        client.dialogs->panel2 ? client.dialogs->panel2->textPrompt.get() : nullptr,
        client.dialogs->panel->textPrompt.get(), client.textPrompt.get()};
    for (TextPrompt* prompt : prompts)
        if (prompt && prompt->showing && prompt->field.isInUse()) return prompt;
    return nullptr;
}

void TextFieldShared::typeKey(int code) {
    client.controls->lastInputTime = client.now();
    if (client.dialogs->currentDialog) {
        client.dialogs->currentDialog->keyPress(code);
    } else if (TextPrompt* prompt = openPrompt()) {
        prompt->keyInput(code);
    } else if (client.dialogs->currentScreen) {
        client.dialogs->currentScreen->keyPress(code);
    }
}

void TextFieldShared::countLetter() {
    lastLetter = client.awakeMs();
}

/// Its field has gone, with the map for instance: until the player pauses, no letter is a command.
bool TextFieldShared::isLineCutShort() const {
    constexpr std::int64_t pauseMs = 1000;
    // Zero means that no letter counts; a gap of 999 ms still belongs to the line, one of 1000
    // does not.
    return lastLetter != 0 && client.awakeMs() - lastLetter < pauseMs;
}

void TextFieldShared::typeText(const std::string& text) {
    if (!wantsText() || text.empty()) return;
    countLetter();
    // Composing first lets a letter and its mark arrive as one key. Control characters such as a
    // newline are dropped, as they would act as keys.
    for (const char32_t character : charactersOf(composed(text)))
        if (character >= ' ') typeKey(static_cast<int>(character));
}

/// A line that stands in a prompt is sent, whatever lies over it; an empty prompt leaves the key to a talk or
/// a menu.
bool TextFieldShared::takesEnter(bool isRepeated) {
    TextPrompt* const prompt = client.dialogs->currentDialog ? nullptr : openPrompt();
    if (!prompt) return false;
    if (prompt->field.text.empty()) return client.layers->top() <= Layer::panels;
    // A held Enter is taken too, but does not send the line again.
    if (!isRepeated) prompt->okCommand->perform();
    return true;
}

bool TextFieldShared::takesKey(int key, const platform::InputEvent& event) {
    const bool isLetter = key >= ' ' || key == gameKey::equals;
    if (!isLetter && key != 0) endLine();
    if (!wantsText()) {
        // Each stray letter restarts the pause, so a line typed without a break is swallowed to
        // its end.
        const bool isOfLine = isLetter && isLineCutShort();
        if (isOfLine) countLetter();
        return isOfLine;
    }
    if (key == gameKey::fire) return takesEnter(event.repeated);
    if (key == gameKey::clear) {
        // Backspace closes an empty one: by a new stroke, not by one that is held.
        const TextPrompt* prompt = openPrompt();
        if (!event.repeated || !prompt || !prompt->field.text.empty()) typeKey(key);
    }
    return isLetter || key == gameKey::clear;
}

void TextFieldShared::pasteText(const std::string& text) {
    if (!wantsText() || text.empty()) return;
    client.controls->pasteBuffer = text;
    typeKey(pasteKey);
    client.controls->pasteBuffer.clear();  // a "v" that is typed later is a "v"
}

void TextFieldShared::compose(const std::string& newWord) {
    // The word is shown behind the text without being part of it, so the field must scroll again
    // when it changes.
    word = newWord;
    if (!word.empty()) countLetter();
    if (activeField) activeField->showEnd();
}

void TextFieldShared::followField() {
    if (!client.isActive()) {
        // Forgetting the state makes the input start anew once the client is active again.
        following = false;
        return;
    }
    TextField* field = wantsText() ? activeField : nullptr;
    // An input method would show a password, and in a number more than the field takes.
    if (field && field->mode != InputMode::text && !client.display->isIPhone) field = nullptr;
    if (field && client.display->isIPhone && !field->focused) field = nullptr;
    if (following && field == followedField) return;
    following = true;
    const std::string begun = std::exchange(word, {});
    followedField = field;
    platform::Input& input = *client.platform().input;
    const int zoom = client.surface->zoom;
    if (field) {
        // The position and size are scaled by the zoom: at zoom 2 a field at x = 50 that is 100
        // wide is passed as 100 and 200.
        input.startTextInput(field->x * zoom, field->y * zoom, field->width * zoom, field->height * zoom);
    } else {
        input.stopTextInput();
    }
    typeText(begun);  // the key that left the last field has ended its word: this one is the next field's
}

TextField::TextField(ClientInstance& instance)
    : client(instance), deleteCommand(std::make_shared<Command>(instance, "Xóa", this, deleteAction)) {}

TextField::~TextField() {
    TextFieldShared* shared = client.textFieldShared.get();
    if (!shared) return;
    if (shared->activeField == this) shared->activeField = nullptr;
    // A new field could get the same address and pass for the followed one, so followField must
    // start over.
    if (shared->followedField == this) shared->following = false;
}

bool TextField::isInUse() const {
    return updatedStep == client.stepClock->stepCounter;
}

void TextField::keyPressed(int code) {
    if (code == gameKey::clear) backspace();
    if (code >= ' ') insertTyped(code);
}

bool TextField::accepts(int code) const {
    switch (mode) {
        case InputMode::text: return true;
        case InputMode::number: return isDigitCode(code);
        case InputMode::password:
        case InputMode::alnum: return isDigitCode(code) || isLetter(code);
    }
    return false;
}

void TextField::insertTyped(int code) {
    const int room = maxLength - textLength(text);
    std::string& pasted = client.controls->pasteBuffer;
    std::string longer = text;
    if (code == pasteKey && !pasted.empty()) {
        if (room <= 0) return;
        // A number field keeps the digits that fit: with a limit of 10 and 7 characters present,
        // pasting "12a345" adds "123".
        longer += mode == InputMode::number ? textStart(digitsOnly(pasted), room) : pasted;
        pasted.clear();
        text = composed(longer);
    } else if (accepts(code)) {
        appendCharacter(longer, static_cast<char32_t>(code));
        longer = composed(longer);  // a mark may follow its vowel, and then takes no room
        if (room <= 0 && textLength(longer) > textLength(text)) return;
        text = longer;
    }
    showEnd();
}

void TextField::backspace() {
    // Counted in characters and not in bytes, so an accented letter goes as a whole.
    text = textStart(text, textLength(text) - 1);
    showEnd();
}

void TextField::clearText() {
    text.clear();
    scrollX = 0;
}

void TextField::setText(const std::string& newText) {
    text = newText;
    showEnd();
}

void TextField::setInputMode(InputMode newMode) {
    mode = newMode;
    // Every call resets the limit, so a field that needs another one must set it afterwards.
    maxLength = 500;
}

std::string TextField::wordUnderWay() const {
    return client.textFieldShared->activeField == this ? client.textFieldShared->word : "";
}

std::string TextField::shownText() const {
    // One star stands for each character, and the word under way is left out.
    if (mode == InputMode::password) return std::string(static_cast<std::size_t>(textLength(text)), '*');
    return text + wordUnderWay();
}

// The shift is zero or negative: with a width of 100 and an icon of 20, a text 130 wide gives -50,
// and one 60 wide stays at 0.
void TextField::showEnd() {
    // the caret stays left of the clear icon
    scrollX = std::min(0, width - client.fonts->font(19).measureWidth(shownText()) - clearIconSide);
}

void TextField::perform(int actionId, const CommandParam&) {
    if (actionId == deleteAction) backspace();
}

void TextField::update() {
    updated = true;
    TextFieldShared& shared = *client.textFieldShared;
    // A focused field takes the typing; while none is in use, the first one updated does.
    if (focused || !shared.wantsText()) shared.activeField = this;
    // The touch is read before the step is stamped: after the stamp isInUse would be true and no
    // tap would be handled.
    if (client.controls->pointerReleased() && !isInUse()) handleTouch();  // some owners update twice a step
    updatedStep = client.stepClock->stepCounter;
    ++tick;
    if (caretHold > 0) --caretHold;
}

bool TextField::showsClearIcon() const {
    return focused && drawCaret && updated && !text.empty();
}

void TextField::handleTouch() {
    // The icon lies inside the field, so it is tested first; clearing keeps the focus.
    if (showsClearIcon() &&
        client.controls->isPointerInRect(x + width - clearIconSide, y, clearIconSide, height)) {
        clearText();
    } else if (client.controls->isPointerInRect(x, y, width, height)) {
        focusWithKeyboard();
    } else {
        unfocus();
    }
}

void TextField::focusWithKeyboard() {
    focused = true;
    // What is typed right behind the key that opened it is for it already.
    client.textFieldShared->activeField = this;
    // Without the stamp wantsText could stay false until the next update, and typeText would drop
    // the characters.
    updatedStep = client.stepClock->stepCounter;
    client.textFieldShared->following = false;  // a closed on-screen keyboard opens again
}
