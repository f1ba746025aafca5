#include "ui/text_prompt.h"

#include "base/not_built.h"

void TextPrompt::setUp() {
    NOT_BUILT();
}

void TextPrompt::setupCommands() {
    NOT_BUILT();
}

void TextPrompt::open(TextListener*, const std::string&) {
    NOT_BUILT();
}

void TextPrompt::keyInput(int) {
    NOT_BUILT();
}

void TextPrompt::update() {
    NOT_BUILT();
}

void TextPrompt::close() {
    NOT_BUILT();
}

void TextPrompt::paint(DrawSurface&) {
    NOT_BUILT();
}

void TextPrompt::perform(int, const CommandParam&) {
    NOT_BUILT();
}
