/*
 * All three paint methods of the login form consist of the macro NOT_BUILT() alone.
 */
#include "screens/login_form_screen.h"

#include "base/not_built.h"

void LoginFormScreen::paint(DrawSurface&) {
    NOT_BUILT();
}

void LoginFormScreen::paintAccountList(DrawSurface&) {
    NOT_BUILT();
}

void LoginFormScreen::paintForm(DrawSurface&) {
    NOT_BUILT();
}
