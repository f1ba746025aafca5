/*
 * Turns SDL's event queue into InputEvents and hands them out at a pace that the steps of the game
 * can follow. Each poll begins with what was held back or injected, adds what SDL has queued, then
 * cuts the list at the first event that must wait for a step. The pointer state comes last and
 * from the events handed out, so it agrees with them rather than with the real button. Positions
 * go from window to picture, and typed text comes from SDL's text input while that is active, else
 * from the keys themselves.
 */
#include "platform/input.h"

#include <SDL2/SDL.h>

#include <cstdlib>
#include <iterator>
#include <utility>

#include "platform/screen_device.h"
#include "platform/typed_words.h"

namespace platform {

namespace {

struct KeyName {
    SDL_Keycode system;
    Key key;
};

constexpr KeyName keysWithoutCharacter[] = {
    {SDLK_KP_PERIOD, Key::keypadPeriod},
    {SDLK_KP_DIVIDE, Key::keypadDivide},
    {SDLK_KP_MULTIPLY, Key::keypadMultiply},
    {SDLK_KP_MINUS, Key::keypadMinus},
    {SDLK_KP_PLUS, Key::keypadPlus},
    {SDLK_KP_ENTER, Key::keypadEnter},
    {SDLK_KP_EQUALS, Key::keypadEquals},
    {SDLK_KP_0, Key::keypad0},
    {SDLK_KP_1, Key::keypad1},
    {SDLK_KP_2, Key::keypad2},
    {SDLK_KP_3, Key::keypad3},
    {SDLK_KP_4, Key::keypad4},
    {SDLK_KP_5, Key::keypad5},
    {SDLK_KP_6, Key::keypad6},
    {SDLK_KP_7, Key::keypad7},
    {SDLK_KP_8, Key::keypad8},
    {SDLK_KP_9, Key::keypad9},
    {SDLK_UP, Key::up},
    {SDLK_DOWN, Key::down},
    {SDLK_LEFT, Key::left},
    {SDLK_RIGHT, Key::right},
    {SDLK_INSERT, Key::insert},
    {SDLK_HOME, Key::home},
    {SDLK_END, Key::end},
    {SDLK_PAGEUP, Key::pageUp},
    {SDLK_PAGEDOWN, Key::pageDown},
    {SDLK_F1, Key::f1},
    {SDLK_F2, Key::f2},
    {SDLK_F3, Key::f3},
    {SDLK_F4, Key::f4},
    {SDLK_F5, Key::f5},
    {SDLK_F6, Key::f6},
    {SDLK_F7, Key::f7},
    {SDLK_F8, Key::f8},
    {SDLK_F9, Key::f9},
    {SDLK_F10, Key::f10},
    {SDLK_F11, Key::f11},
    {SDLK_F12, Key::f12},
    {SDLK_LSHIFT, Key::leftShift},
    {SDLK_RSHIFT, Key::rightShift},
    {SDLK_LCTRL, Key::leftControl},
    {SDLK_RCTRL, Key::rightControl},
    {SDLK_LALT, Key::leftAlt},
    {SDLK_RALT, Key::rightAlt},
    {SDLK_AC_BACK, Key::escape},
};

// The codes below 128 that are also `Key` values. A sign without a `Key`, such as '+' or '&', must
// stay out, so that the lookup goes on to the key's place.
constexpr std::string_view characterKeys = "\b\t\r\x1b ',-./0123456789;=@[\\]`abcdefghijklmnopqrstuvwxyz\x7f";

Key keyOf(SDL_Keycode code) {
    // The range is checked before the cast because a char keeps only the low byte: SDLK_KP_3 is
    // 0x4000005B and would pass for '[' (0x5B).
    if (code > 0 && code < 128 && characterKeys.find(static_cast<char>(code)) != characterKeys.npos) {
        return static_cast<Key>(code);
    }
    for (const KeyName& name : keysWithoutCharacter) {
        if (name.system == code) return name.key;
    }
    return Key::unknown;
}

/// What stands at a key's place on an American keyboard, for those whose own character has no `Key`.
Key keyAt(SDL_Scancode place) {
    if (place >= SDL_SCANCODE_A && place <= SDL_SCANCODE_Z)
        return static_cast<Key>('a' + place - SDL_SCANCODE_A);
    // SDL numbers the digit row 1 to 9 and then 0, while the characters begin with '0'; hence 0 is
    // handled by itself.
    if (place >= SDL_SCANCODE_1 && place <= SDL_SCANCODE_9)
        return static_cast<Key>('1' + place - SDL_SCANCODE_1);
    return place == SDL_SCANCODE_0 ? Key::digit0 : Key::unknown;
}

// The layout's own character wins and the place is only the fallback. On a French keyboard the key
// with '&' has no `Key` for its sign, but it stands where the American 1 does and becomes digit1.
Key keyOf(const SDL_Keysym& pressed) {
    const Key key = keyOf(pressed.sym);
    return key != Key::unknown ? key : keyAt(pressed.scancode);
}

Modifiers modifiersOf(int state) {
    return {(state & KMOD_SHIFT) != 0, (state & KMOD_CTRL) != 0};
}

// Owns a string that SDL allocated and frees it once. A copy would free it twice, so there is
// none.
struct SdlText {
    explicit SdlText(char* sdlText) : text(sdlText) {}
    SdlText(const SdlText&) = delete;
    SdlText& operator=(const SdlText&) = delete;
    ~SdlText() { SDL_free(text); }
    char* text;
};

/// The letter, digit or sign that a key gives without an input method; 0 for all other keys.
char characterOf(const SDL_Keysym& pressed) {
    const Key key = keyOf(pressed);
    const auto character = static_cast<char>(key);
    const bool isShifted = (pressed.mod & KMOD_SHIFT) != 0, isCapsLocked = (pressed.mod & KMOD_CAPS) != 0;
    if ((pressed.mod & (KMOD_CTRL | KMOD_LALT | KMOD_GUI)) != 0) return 0;
    // Shift and Caps Lock cancel each other: with both or neither the letter stays small, with
    // just one 'q' becomes 113 - 97 + 65 = 81, 'Q'.
    if (key >= Key::a && key <= Key::z)
        return isShifted == isCapsLocked ? character : static_cast<char>(character - 'a' + 'A');
    // The keypad digits start at 256, so the cast to char has left just the digit's value: keypad7
    // is 263, which gives 7 and then '7'. Without Num Lock these keys type nothing.
    if (key >= Key::keypad0 && key <= Key::keypad9)
        return (pressed.mod & KMOD_NUM) != 0 ? static_cast<char>('0' + character) : 0;
    // A sign that only shares the key may want Shift there.
    const bool isOwnSign = pressed.sym == static_cast<SDL_Keycode>(key);
    // The range leaves out the control codes, Delete and the other keypad keys. A key's own sign
    // is dropped under Shift, since Shift+1 need not mean '1'.
    return key >= Key::space && key < Key::deleteKey && !(isShifted && isOwnSign) ? character : 0;
}

// Needs a window. Its size is asked for at each event, so a resize counts from the next event on.
InputEvent pointerEvent(const ScreenDevice& device, InputKind kind, int windowX, int windowY) {
    int areaWidth = 0, areaHeight = 0;
    SDL_GetWindowSize(device.window, &areaWidth, &areaHeight);
    const auto [x, y] =
        pointInPicture(fitInto(device.width, device.height, areaWidth, areaHeight), windowX, windowY);
    return {.kind = kind, .x = x, .y = y};
}

}  // namespace

// `words` is built from `events`, so `events` has to stay declared before it in the class.
Input::Input(std::shared_ptr<ScreenDevice> screenDevice)
    : device(std::move(screenDevice)), words(std::make_unique<TypedWords>(events)) {}

Input::~Input() = default;

// The returned list is the member itself and is refilled by the next call. With StepDue::no the
// marks in `unseen` stay, and what waits for a step goes on waiting.
const std::vector<InputEvent>& Input::poll(StepDue step) {
    if (step == StepDue::yes) unseen = {};
    events.clear();
    // What waited comes first, ahead of anything newer from SDL, so the order holds across calls.
    std::swap(events, waiting);
    if (device->window) readSystemEvents();
    keepForLater();
    for (const InputEvent& event : events) {
        if (event.kind == InputKind::focusLost) current.down = false;  // the release goes to another window
        const bool moves = event.kind == InputKind::pointerMoved;
        if (!moves && event.kind != InputKind::pointerDown && event.kind != InputKind::pointerUp) continue;
        // A move keeps the button as it was; only a press or release changes it. While a release
        // waits, `down` stays true.
        current = {event.x, event.y, moves ? current.down : event.kind == InputKind::pointerDown};
    }
    return events;
}

// Judges an event by what has been handed out since the last step. Say a press, a long move and a
// release arrive together: the first poll gives the press, the one after a step gives the move,
// and the one after the next step gives the release.
bool Input::mustWait(const InputEvent& event) const {
    switch (event.kind) {
        case InputKind::pointerMoved: return unseen.press && isSwipe(event);
        case InputKind::pointerUp: return unseen.press || unseen.swipe;
        // A key without a `Key` value cannot be matched to its press, so its release never waits
        // on its own account.
        case InputKind::keyUp: return event.key == unseen.key && unseen.key != Key::unknown;
        case InputKind::pointerDown:
        case InputKind::text:
        case InputKind::paste: return unseen.release;
        case InputKind::keyDown:
            // Repeats of a held key are let through while another key is unseen; a fresh press of
            // a different key is not.
            return unseen.release ||
                   (!event.repeated && unseen.key != Key::unknown && event.key != unseen.key);
        default: return false;
    }
}

/// Farther from the press than a finger trembles.
bool Input::isSwipe(const InputEvent& event) const {
    // In pixels of the picture, for each axis by itself: from a press at x = 100, 109 is still a
    // tremble and 110 a swipe.
    constexpr int trembling = 9;
    return press.down && (std::abs(event.x - press.x) > trembling || std::abs(event.y - press.y) > trembling);
}

/// All that follows an event that waits does so, too: the order counts.
void Input::keepForLater() {
    auto event = events.begin();
    // Each event is judged before it leaves its own mark, otherwise a press would hold back its
    // own swipe too early. `press` outlives the call, as a swipe may begin polls after its press.
    for (; event != events.end() && !mustWait(*event); ++event) {
        if (event->kind == InputKind::pointerDown) {
            unseen.press = true;
            press = {event->x, event->y, true};
        }
        if (event->kind == InputKind::pointerMoved && isSwipe(*event)) unseen.swipe = true;
        if (event->kind == InputKind::pointerUp) {
            unseen.release = true;
            press.down = false;
        }
        if (event->kind == InputKind::keyDown && !event->repeated) unseen.key = event->key;
    }
    // The tail is moved out before it is erased. `waiting` is empty at this point, since poll has
    // just swapped the cleared list into it.
    waiting.assign(std::make_move_iterator(event), std::make_move_iterator(events.end()));
    events.erase(event, events.end());
}

// Goes behind what is already held back and obeys the same waiting rules as real input.
void Input::inject(InputEvent event) {
    waiting.push_back(std::move(event));
}

void Input::readSystemEvents() {
    words->startFrame();
    SDL_Event in;
    while (SDL_PollEvent(&in)) {
        switch (in.type) {
            case SDL_MOUSEBUTTONDOWN:
            case SDL_MOUSEBUTTONUP:
                if (in.button.button != SDL_BUTTON_LEFT) break;
                // Before the pointerDown is queued, because the press may move the player to
                // another field.
                if (in.type == SDL_MOUSEBUTTONDOWN) takeWord();
                events.push_back(pointerEvent(
                    *device, in.type == SDL_MOUSEBUTTONDOWN ? InputKind::pointerDown : InputKind::pointerUp,
                    in.button.x, in.button.y));
                break;
            case SDL_MOUSEMOTION:
                events.push_back(pointerEvent(*device, InputKind::pointerMoved, in.motion.x, in.motion.y));
                break;
            case SDL_MOUSEWHEEL: {
                InputEvent event = pointerEvent(*device, InputKind::wheel, in.wheel.mouseX, in.wheel.mouseY);
                // SDL marks a reversed wheel as flipped; changing the sign back keeps up positive.
                event.wheel =
                    in.wheel.direction == SDL_MOUSEWHEEL_FLIPPED ? -in.wheel.preciseY : in.wheel.preciseY;
                events.push_back(std::move(event));
                break;
            }
            case SDL_KEYDOWN:
            case SDL_KEYUP: readKey(in.key); break;
            case SDL_TEXTINPUT: words->add(in.text.text); break;
            case SDL_TEXTEDITING: words->compose(in.edit.text); break;
            // SDL leaves this text to the receiver to free. The temporary lives until compose
            // returns and frees it then.
            case SDL_TEXTEDITING_EXT: words->compose(SdlText(in.editExt.text).text); break;
            case SDL_WINDOWEVENT:
                if (in.window.event == SDL_WINDOWEVENT_FOCUS_GAINED)
                    events.push_back({.kind = InputKind::focusGained});
                if (in.window.event == SDL_WINDOWEVENT_FOCUS_LOST) {
                    takeWord();
                    events.push_back({.kind = InputKind::focusLost});
                }
                break;
            case SDL_APP_DIDENTERBACKGROUND: events.push_back({.kind = InputKind::paused}); break;
            case SDL_APP_DIDENTERFOREGROUND: events.push_back({.kind = InputKind::resumed}); break;
            case SDL_QUIT: events.push_back({.kind = InputKind::quit}); break;
            default: break;
        }
    }
}

// A release gives just its keyUp. A press ends the word first, then queues paste, keyDown and text
// in that order, so text waits whenever its keyDown does.
void Input::readKey(const SDL_KeyboardEvent& in) {
    InputEvent event{.kind = in.type == SDL_KEYDOWN ? InputKind::keyDown : InputKind::keyUp};
    event.key = keyOf(in.keysym);
    event.modifiers = modifiersOf(in.keysym.mod);
    event.repeated = in.repeat != 0;
    if (event.kind == InputKind::keyUp) {
        events.push_back(std::move(event));
        return;
    }
    words->endByKey();
    // A held Control+V pastes once, as repeats are left out.
    if (event.key == Key::v && event.modifiers.control && !event.repeated)
        events.push_back({.kind = InputKind::paste, .text = clipboardText()});
    events.push_back(std::move(event));
    // With text input active SDL sends the character as SDL_TEXTINPUT, and taking it from the key
    // as well would double it.
    const char character = SDL_IsTextInputActive() ? 0 : characterOf(in.keysym);
    if (character != 0) events.push_back({.kind = InputKind::text, .text = {character}});
}

/// The word under way belongs to the field that the player leaves.
void Input::takeWord() {
    // Input is restarted only where it was active, so a field keeps its text input and none is
    // switched on without a field.
    if (!words->take() || !SDL_IsTextInputActive()) return;
    SDL_StopTextInput();
    SDL_StartTextInput();
}

void Input::startTextInput(int x, int y, int width, int height) {
    // Drops a word left from the previous field, even when there is no window to start input in.
    stopTextInput();
    if (!device->window) return;
    int areaWidth = 0, areaHeight = 0;
    SDL_GetWindowSize(device->window, &areaWidth, &areaHeight);
    const Fit fit = fitInto(device->width, device->height, areaWidth, areaHeight);
    // The inverse of pointerEvent: from picture to window, with the picture's offset in the window
    // added to the scaled position.
    const SDL_Rect field{static_cast<int>(fit.x) + fit.scaled(x), static_cast<int>(fit.y) + fit.scaled(y),
                         fit.scaled(width), fit.scaled(height)};
    SDL_SetTextInputRect(&field);
    SDL_StartTextInput();
}

void Input::stopTextInput() {
    words->drop();
    if (device->window) SDL_StopTextInput();
}

bool Input::isScreenKeyboardVisible() const {
    return device->window && SDL_IsScreenKeyboardShown(device->window);
}

std::string Input::clipboardText() const {
    if (!device->window) return {};
    const SdlText content(SDL_GetClipboardText());
    // The text is copied into the result before `content` frees it; SDL's null becomes an empty
    // string.
    return content.text ? content.text : "";
}

}  // namespace platform
