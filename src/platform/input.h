#pragma once

#include <memory>
#include <string>
#include <vector>

struct SDL_KeyboardEvent;

namespace platform {

class TypedWords;
struct ScreenDevice;

// clang-format off
/// A key that gives a character has that character's code (letters: the small one).
enum class Key : int {
    unknown = 0,
    backspace = 8, tab = 9, enter = 13, escape = 27, space = 32,
    quote = 39, comma = 44, minus = 45, period = 46, slash = 47,
    digit0 = 48, digit1, digit2, digit3, digit4, digit5, digit6, digit7, digit8, digit9,
    semicolon = 59, equals = 61, at = 64, leftBracket = 91, backslash = 92, rightBracket = 93, backquote = 96,
    a = 97, b, c, d, e, f, g, h, i, j, k, l, m, n, o, p, q, r, s, t, u, v, w, x, y, z,
    deleteKey = 127,
    keypad0 = 256, keypad1, keypad2, keypad3, keypad4, keypad5, keypad6, keypad7, keypad8, keypad9,
    keypadPeriod, keypadDivide, keypadMultiply, keypadMinus, keypadPlus, keypadEnter, keypadEquals,
    up = 273, down, right, left, insert, home, end, pageUp, pageDown,
    f1 = 282, f2, f3, f4, f5, f6, f7, f8, f9, f10, f11, f12,
    rightShift = 303, leftShift, rightControl, leftControl, rightAlt, leftAlt,
};
// clang-format on

struct Modifiers {
    bool shift = false;
    bool control = false;
};

enum class InputKind {
    pointerDown,
    pointerMoved,
    pointerUp,  ///< the primary button or the finger; moves come without a press too
    wheel,
    keyDown,
    keyUp,      ///< a key that is held down repeats its keyDown
    text,       ///< typed, the words of an input method included
    composing,  ///< the word that an input method has under way; empty when there is none
    paste,      ///< comes before the keyDown that asked for it
    focusGained,
    focusLost,
    paused,
    resumed,
    quit,  ///< the user closes the window; nothing ends by itself
};

struct InputEvent {
    InputKind kind = InputKind::quit;
    int x = 0, y = 0;  ///< of pointer and wheel: pixels of the picture from its top left corner
    float wheel = 0;   ///< notches, up is positive
    Key key = Key::unknown;
    Modifiers modifiers = {};  ///< held at that moment
    bool repeated = false;
    std::string text = {};  ///< of text and paste, UTF-8
};

/// Whether the game makes a step between this look at the input and its use.
enum class StepDue { no, yes };

struct Pointer {
    int x = 0, y = 0;
    bool down = false;
};

class Input {
public:
    explicit Input(std::shared_ptr<ScreenDevice> screenDevice);
    ~Input();

    /// What came since the last call, in its order. A release waits for a later call until a step of the game
    /// has seen the press, and a swipe is seen on its way; so does a second key: however short a press is, it
    /// counts.
    const std::vector<InputEvent>& poll(StepDue step = StepDue::yes);
    Pointer pointer() const { return current; }
    void inject(InputEvent event);  ///< comes with the next poll, as if the user had done it

    /// Between these two text comes from the input method, which places its window beside the field (pixels
    /// of the picture); a system with an on-screen keyboard shows it. Else text is what the keys say by
    /// themselves.
    void startTextInput(int x, int y, int width, int height);
    void stopTextInput();
    bool isScreenKeyboardVisible() const;

    std::string clipboardText() const;

private:
    void readSystemEvents();
    void readKey(const SDL_KeyboardEvent& in);
    void takeWord();
    void keepForLater();
    bool mustWait(const InputEvent& event) const;
    bool isSwipe(const InputEvent& event) const;

    const std::shared_ptr<ScreenDevice> device;
    std::vector<InputEvent> events, waiting;
    const std::unique_ptr<TypedWords> words;
    struct {
        bool press = false, swipe = false;
        bool release = false;  ///< what follows may be meant for what the tap opens
        Key key = Key::unknown;
    } unseen;  ///< handed on, and no step has been made since
    Pointer press, current;
};

}  // namespace platform
