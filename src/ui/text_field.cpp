#include "ui/text_field.h"

#include "base/not_built.h"
#include "host/client_instance.h"
#include "ui/command.h"
#include "ui/screen.h"

int TextFieldShared::caretHeight() const {
    return client.screenShared->fieldHeight + 1;
}

TextField::TextField(ClientInstance& instance)
    : client(instance), deleteCommand(std::make_shared<Command>(instance, "Xóa", this, deleteAction)) {}

TextField::~TextField() {
    TextFieldShared* shared = client.textFieldShared.get();
    if (shared && shared->focusedField == this) shared->focusedField = nullptr;
}

bool TextField::keyPressed(int) {
    NOT_BUILT();
}

void TextField::update() {
    NOT_BUILT();
}

void TextField::perform(int, const CommandParam&) {
    NOT_BUILT();
}

void TextField::setText(const std::string&) {
    NOT_BUILT();
}

void TextField::setInputMode(InputMode) {
    NOT_BUILT();
}

void TextField::clearText() {
    NOT_BUILT();
}

void TextField::clearKeyboardText() {
    NOT_BUILT();
}

void TextField::backspace() {
    NOT_BUILT();
}

void TextField::focusWithKeyboard() {
    NOT_BUILT();
}

void TextField::insertTyped(int) {
    NOT_BUILT();
}

std::string TextField::digitsOnly(const std::string&) {
    NOT_BUILT();
}

void TextField::updateMask() {
    NOT_BUILT();
}

void TextField::scrollToCaret() {
    NOT_BUILT();
}

void TextField::updateScroll() {
    NOT_BUILT();
}

void TextField::handleTouch() {
    NOT_BUILT();
}
