#pragma once

#include <memory>
#include <string>

#include "gfx/image_ptr.h"
#include "ui/command_ptr.h"
#include "ui/listeners.h"

class ClientInstance;
class DrawSurface;
class TextField;

enum class InputMode {
    text,      ///< every character from 32 up
    number,    ///< digits
    password,  ///< ASCII letters and digits, painted as "*"
    alnum,     ///< ASCII letters and digits
};

/// What the system's on-screen keyboard holds while a field feeds from it.
struct OnScreenKeyboard {
    std::string text;
};

/// What all text fields of an instance share.
class TextFieldShared {
public:
    explicit TextFieldShared(ClientInstance& instance) : client(instance) {}

    int caretHeight() const;

    ClientInstance& client;
    TextField* focusedField = nullptr;           ///< feeds from the on-screen keyboard
    std::shared_ptr<OnScreenKeyboard> keyboard;  ///< none until a field opens it
    ImagePtr framePicture;  ///< six slices 29 x 27: three unfocused, three focused; none until painted
    ImagePtr clearIcon;
    bool fullKeyboard = true;
    std::string pasteBuffer;  ///< what the user pasted last; key 118 inserts it
};

/// One-line text input. Its owner places it, forwards raw key codes, updates it once a step and paints it.
class TextField : public ActionListener {
public:
    explicit TextField(ClientInstance& instance);
    ~TextField() override;
    TextField(const TextField&) = delete;
    TextField& operator=(const TextField&) = delete;

    static constexpr int deleteAction = 1000;

    bool keyPressed(int code);
    void update();
    void perform(int actionId, const CommandParam& param) override;

    void setText(const std::string& newText);
    void setInputMode(InputMode newMode);  ///< also puts maxLength back to 500
    void clearText();
    void clearKeyboardText();
    void backspace();
    void clear() {}
    const std::string& getText() const { return text; }
    int getMaxLength() const { return maxLength; }
    bool isFocused() const { return focused; }
    void focusWithKeyboard();
    void unfocus() { focused = false; }

    void insertTyped(int code);
    static std::string digitsOnly(const std::string& text);
    void updateMask();
    void scrollToCaret();  ///< after typing, deleting, clearing
    void updateScroll();   ///< after setText
    void handleTouch();

    // text_field_paint.cpp: frame, text, caret
    void paintField(DrawSurface& g);
    void paintFieldFrame(DrawSurface& g, bool withFocus, int left, int top, int w, int h, int textX,
                         int textY, const std::string& shown, const std::string& hint);

    ClientInstance& client;
    bool focused = false;
    int x = 0;
    int y = 0;
    int width = 0;
    int height = 0;
    std::string text;
    std::string maskedText;
    std::string shownText;
    int caret = 0;  ///< in characters
    int tick = 0;
    int maxLength = 500;  ///< in characters
    int scrollX = 0;      ///< 0 or negative
    int caretHold = 10;   ///< steps during which the caret does not blink
    InputMode mode = InputMode::text;
    bool drawCaret = true;  ///< phones clear it: the system keyboard shows its own
    std::string placeholder;
    std::string label;  ///< for owners that keep the prompt's title here
    CommandPtr deleteCommand;
    int deleteGuard = 0;   ///< one deletion a step
    bool updated = false;  ///< caret and clear icon wait for the first update
};
