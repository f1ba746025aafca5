/*
 * Sets up a running client without a window, a plain form screen with one text field, and a
 * recorder for performed commands. A test makes commands with `command`, places them on the screen
 * or in a dialog, sends input through `app`, and reads the numbers the recorder has collected.
 */
#pragma once

#include <gtest/gtest.h>

#include <string>
#include <vector>

#include "gfx/draw_surface.h"
#include "gfx/game_display.h"
#include "tests/support/headless_client.h"
#include "ui/command.h"
#include "ui/dialogs.h"
#include "ui/screen.h"
#include "ui/text_field.h"

/// Remembers what was performed.
class Recorder : public ActionListener {
public:
    void perform(int actionId, const CommandParam&) override { actions.push_back(actionId); }

    std::vector<int> actions;
};

/// An empty screen with one text field, like the forms of the front end.
class FormScreen : public Screen {
public:
    explicit FormScreen(ClientInstance& instance) : Screen(instance), field(instance) {
        field.x = 40;
        field.y = 40;
        field.width = 160;
        field.height = client.screenShared->fieldHeight + 2;
    }

    void keyPress(int key) override { field.keyPressed(key); }
    void update() override { field.update(); }
    void paint(DrawSurface& g) override {
        g.setColor(0x6ACEAD);
        g.fillRect(0, 0, client.display->screenWidth, client.display->screenHeight);
        field.paintField(g);
        Screen::paint(g);
    }

    TextField field;
};

class WidgetTest : public testing::Test {
protected:
    WidgetTest() {
        screen = std::make_unique<FormScreen>(client);
        screen->switchToMe();
        app.step();
    }
    // The screen is destroyed before the client, so the client's pointer to it is cleared first.
    ~WidgetTest() override { client.dialogs->currentScreen = nullptr; }

    // Ties the command to the recorder, so performing it adds its number to the list and changes
    // nothing else.
    CommandPtr command(const std::string& caption, int action) {
        return std::make_shared<Command>(client, caption, &recorder, action);
    }

    // The order of these members matters: the client comes out of the app, and the screen is built
    // on the client.
    HeadlessApp app;
    ClientInstance& client = app.start();
    Recorder recorder;
    std::unique_ptr<FormScreen> screen;
};
