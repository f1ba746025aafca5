/*
 * Holds the definitions of the register screen's methods, from its inputs and captcha to the
 * submit and the server's answers; each body consists of NOT_BUILT() alone.
 */
#include "screens/register_screen.h"

#include "base/not_built.h"

void RegisterScreen::showRegister() {
    NOT_BUILT();
}

void RegisterScreen::makeInputs() {
    NOT_BUILT();
}

void RegisterScreen::switchToMe() {
    NOT_BUILT();
}

void RegisterScreen::onHide() {
    NOT_BUILT();
}

void RegisterScreen::keyPress(int) {
    NOT_BUILT();
}

void RegisterScreen::update() {
    NOT_BUILT();
}

void RegisterScreen::updateKey() {
    NOT_BUILT();
}

void RegisterScreen::paint(DrawSurface&) {
    NOT_BUILT();
}

void RegisterScreen::perform(int, const CommandParam&) {
    NOT_BUILT();
}

void RegisterScreen::focusField(int) {
    NOT_BUILT();
}

void RegisterScreen::requestNewCaptcha() {
    NOT_BUILT();
}

void RegisterScreen::clearCaptcha() {
    NOT_BUILT();
}

void RegisterScreen::submit() {
    NOT_BUILT();
}

// The reader has no name here, so no byte is taken from it; the same holds for onRegisterResult().
void RegisterScreen::onCaptchaImage(ByteReader&) {
    NOT_BUILT();
}

void RegisterScreen::onRegisterResult(ByteReader&) {
    NOT_BUILT();
}
