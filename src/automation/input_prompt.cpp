#include "automation/input_prompt.h"

#include "base/not_built.h"

void InputPrompt::openInputPrompt(TextPrompt&, const std::string&, const std::string&) {
    NOT_BUILT();
}

void InputPrompt::openInputPromptMode(TextPrompt&, const std::string&, const std::string&, InputMode) {
    NOT_BUILT();
}

void InputPrompt::openPanelInput() {
    NOT_BUILT();
}
