/*
 * Edits the frame's list of events so that the text of a finished word lands in front of the key
 * that ended it. `endByKey` notes the index at which that key's event will stand, and `add`
 * inserts there. `take` types the word itself and leaves a copy in `taken`, by which `add`
 * recognises the same text when it is handed over later.
 */
#include "platform/typed_words.h"

#include <utility>

namespace platform {

namespace {

bool givesCharacter(const InputEvent& event) {
    const Key key = event.key;
    return event.kind == InputKind::keyDown && !event.modifiers.control &&
           ((key >= Key::space && key < Key::deleteKey) ||
            (key >= Key::keypad0 && key <= Key::keypadEquals && key != Key::keypadEnter));
}

}  // namespace

void TypedWords::compose(std::string newWord) {
    if (newWord.empty()) {
        end.reset();
    } else {
        taken.clear();
    }
    if (word == newWord) return;
    word = std::move(newWord);
    events.push_back({.kind = InputKind::composing, .text = word});
}

void TypedWords::endByKey() {
    if (!word.empty()) end = events.size();
}

void TypedWords::add(std::string text) {
    // `taken` is emptied whether or not it matches, so it can swallow one text at most. With
    // nothing taken, an empty text ends here too.
    if (std::exchange(taken, {}) == text) return;
    InputEvent event{.kind = InputKind::text, .text = std::move(text)};
    // Text right behind a key press that gives a character belongs to that key and stays behind
    // it.
    const bool isOfKey = !events.empty() && givesCharacter(events.back());
    if (!end || isOfKey) {
        events.push_back(std::move(event));
    } else {
        // With three events at `endByKey`, `end` is 3 and the key follows at 3. The text goes in
        // at 3, the key moves to 4, and so does `end`: a second text lands between the two.
        events.insert(events.begin() + static_cast<std::ptrdiff_t>((*end)++), std::move(event));
    }
}

bool TypedWords::take() {
    if (word.empty()) return false;
    events.push_back({.kind = InputKind::composing});
    events.push_back({.kind = InputKind::text, .text = word});
    drop();
    return true;
}

void TypedWords::drop() {
    if (!word.empty()) taken = std::exchange(word, {});
}

}  // namespace platform
