/*
 * Holds the splash screen's start-up, update and paint methods, each consisting of NOT_BUILT()
 * alone.
 */
#include "screens/splash_screen.h"

#include "base/not_built.h"

void SplashScreen::runModStartHooks() {
    NOT_BUILT();
}

void SplashScreen::runStartupSteps() {
    NOT_BUILT();
}

void SplashScreen::update() {
    NOT_BUILT();
}

void SplashScreen::paint(DrawSurface&) {
    NOT_BUILT();
}
