/*
 * NOT_BUILT() is the whole body of every method here, so that macro alone decides what happens
 * when a line is added, laid out, painted or performed.
 */
#include "ui/chat_hint_box.h"

#include "base/not_built.h"

void ChatHintBox::addChatLine(const std::string&, int, const CharacterPtr&, bool) {
    NOT_BUILT();
}

void ChatHintBox::addStyledLine(const std::string&, int, GameFont*) {
    NOT_BUILT();
}

void ChatHintBox::layoutCurrent() {
    NOT_BUILT();
}

void ChatHintBox::updateChatHintBox() {
    NOT_BUILT();
}

void ChatHintBox::paintChatHintBox(DrawSurface&, int, int, int) {
    NOT_BUILT();
}

void ChatHintBox::perform(int, const CommandParam&) {
    NOT_BUILT();
}
