#include "screens/login_form_screen.h"

#include "base/not_built.h"

void LoginFormScreen::reset() {
    NOT_BUILT();
}

void LoginFormScreen::switchToMe() {
    NOT_BUILT();
}

void LoginFormScreen::keyPress(int) {
    NOT_BUILT();
}

void LoginFormScreen::update() {
    NOT_BUILT();
}

void LoginFormScreen::updateKey() {
    NOT_BUILT();
}

void LoginFormScreen::perform(int, const CommandParam&) {
    NOT_BUILT();
}

void LoginFormScreen::loginWithStoredAccount() {
    NOT_BUILT();
}

void LoginFormScreen::rememberTypedLogin() {
    NOT_BUILT();
}

void LoginFormScreen::refillFromRecords() {
    NOT_BUILT();
}

void LoginFormScreen::openRegistration() {
    NOT_BUILT();
}

void LoginFormScreen::logout() {
    NOT_BUILT();
}
