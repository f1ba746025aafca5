#include "ui/dialog.h"

#include "base/not_built.h"

void DialogBase::paint(DrawSurface&) {
    NOT_BUILT();
}

void DialogBase::keyPress(int) {
    NOT_BUILT();
}

void DialogBase::update() {
    NOT_BUILT();
}

void Dialog::setUp() {
    NOT_BUILT();
}

void Dialog::setContent(const std::string&, const CommandPtr&, const CommandPtr&, const CommandPtr&) {
    NOT_BUILT();
}

void Dialog::setText(const std::string&) {
    NOT_BUILT();
}

void Dialog::show() {
    NOT_BUILT();
}

void Dialog::showWait() {
    NOT_BUILT();
}

void Dialog::paint(DrawSurface&) {
    NOT_BUILT();
}

void Dialog::update() {
    NOT_BUILT();
}

void InputDialog::setUp() {
    NOT_BUILT();
}

void InputDialog::open(const std::string&, const CommandPtr&, InputMode) {
    NOT_BUILT();
}

void InputDialog::show() {
    NOT_BUILT();
}

void InputDialog::keyPress(int) {
    NOT_BUILT();
}

void InputDialog::update() {
    NOT_BUILT();
}

void InputDialog::paint(DrawSurface&) {
    NOT_BUILT();
}
