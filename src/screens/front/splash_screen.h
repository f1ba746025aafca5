#pragma once

#include "ui/screen.h"

/// The first screen: applies stored settings, starts the server choice, hands over to the start menu.
class SplashScreen : public Screen {
public:
    using Screen::Screen;

    static constexpr int startupFrame = 30;
    static constexpr int handOverFrame = 150;

    void runModStartHooks();
    void resetSplashFrame() { frameCount = 0; }
    void runStartupSteps();
    void update() override;
    void paint(DrawSurface& g) override;

    int frameCount = 0;
    bool startupDone = false;
};
