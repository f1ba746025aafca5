#pragma once

#include <cstdint>
#include <string>

#include "gfx/image_ptr.h"
#include "ui/command_ptr.h"
#include "ui/listeners.h"

class ClientInstance;
class DrawSurface;
class TextField;
class TextPrompt;
namespace platform {
struct InputEvent;
}

enum class InputMode {
    text,      ///< every character from 32 up
    number,    ///< digits
    password,  ///< ASCII letters and digits, painted as "*"
    alnum,     ///< ASCII letters and digits
};

/// What all text fields of an instance share, and the way that typed text takes to them: through the dialog,
/// text prompt or screen that owns the field.
class TextFieldShared {
public:
    explicit TextFieldShared(ClientInstance& instance) : client(instance) {}

    bool wantsText() const;                    ///< a field is in use
    void typeText(const std::string& text);    ///< from the keyboard or an input method
    void compose(const std::string& newWord);  ///< by an input method; shown until it is typed
    void pasteText(const std::string& text);
    void endLine() { lastLetter = 0; }  ///< the player does something else
    /// Erases, sends, and keeps from the canvas the keys whose characters come as text.
    bool takesKey(int key, const platform::InputEvent& event);
    void followField();  ///< once a frame: the system's text input is on while a field is in use

    int caretHeight() const;
    void loadFrame();

    ClientInstance& client;
    bool fullKeyboard = true;
    TextField* activeField = nullptr;  ///< of the latest step's fields the focused one

private:
    bool takesEnter(bool isRepeated);
    bool isLineCutShort() const;
    void countLetter();
    friend class TextField;
    TextPrompt* openPrompt() const;
    void typeKey(int code);

    std::string word;             ///< that an input method has under way
    std::int64_t lastLetter = 0;  ///< of the line under way; 0: none
    ImagePtr frame;               ///< six slices 29 x 27: three unfocused, three focused
    TextField* followedField = nullptr;
    bool following = false;  ///< false: what the system's text input does is not known
};

/// One-line text input. Its owner places it, forwards key codes, updates it once a step and paints it. Typing
/// goes on at the end of the text.
class TextField : public ActionListener {
public:
    explicit TextField(ClientInstance& instance);
    ~TextField() override;
    TextField(const TextField&) = delete;
    TextField& operator=(const TextField&) = delete;

    static constexpr int deleteAction = 1000;

    void keyPressed(int code);
    void update();
    void perform(int actionId, const CommandParam& param) override;

    void setText(const std::string& newText);  ///< whatever the mode and the length
    void setInputMode(InputMode newMode);      ///< also puts maxLength back to 500
    void clearText();
    void backspace();
    void showEnd();  ///< scrolls a text that is too long to its end
    const std::string& getText() const { return text; }
    int getMaxLength() const { return maxLength; }
    bool isFocused() const { return focused; }
    bool isInUse() const;  ///< its owner updated it in the latest step
    void focusWithKeyboard();
    void unfocus() { focused = false; }

    // text_field_paint.cpp: frame, text, caret
    void paintField(DrawSurface& g);

    ClientInstance& client;
    bool focused = false;
    int x = 0;
    int y = 0;
    int width = 0;
    int height = 0;
    std::string text;
    int tick = 0;
    int maxLength = 500;  ///< in 16-bit units
    int scrollX = 0;      ///< 0 or negative
    int caretHold = 10;   ///< steps during which the caret does not blink
    InputMode mode = InputMode::text;
    bool drawCaret = true;  ///< phones clear it: the system keyboard shows its own
    std::string placeholder;
    CommandPtr deleteCommand;
    bool updated = false;  ///< caret and clear icon wait for the first update

private:
    void insertTyped(int code);
    bool accepts(int code) const;
    std::string shownText() const;  ///< masked in password mode
    std::string wordUnderWay() const;
    static constexpr int clearIconSide = 27;
    bool showsClearIcon() const;
    void handleTouch();
    void paintFrame(DrawSurface& g) const;

    int updatedStep = -1;
};
