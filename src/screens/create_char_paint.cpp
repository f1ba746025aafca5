/*
 * Defines two paint methods, each with NOT_BUILT() as its body.
 */
#include "screens/create_char_screen.h"

#include "base/not_built.h"

void CreateCharScreen::paint(DrawSurface&) {
    NOT_BUILT();
}

void CreateCharScreen::paintFigure(DrawSurface&) {
    NOT_BUILT();
}
