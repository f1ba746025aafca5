/*
 * Tries out awkward moments for input: keys and taps that come while something is sliding in, that
 * pile up within one slow frame, or that meet two things open at once. Several tests only print
 * what happened for each delay or frame rate, and their output has to be read by a person; the
 * others check the result. Loops put the state back at the end of each round, so that rounds can
 * be compared.
 */
#include "base/step_clock.h"
#include "gfx/game_display.h"
#include "gfx/text_keys.h"
#include "gfx/text_table.h"
#include "panels/game_panel.h"
#include "requests/command_codes.h"
#include "screens/front/login_form_screen.h"
#include "tests/support/receive.h"
#include "tests/support/started_client.h"
#include "ui/command.h"
#include "ui/controls.h"
#include "ui/dialog.h"
#include "ui/dialogs.h"
#include "ui/info_panel.h"
#include "ui/info_popup.h"
#include "ui/layers.h"
#include "ui/menu.h"
#include "ui/text_prompt.h"
#include "world/people/players.h"
#include "world/scene.h"

using platform::Key;

class PlanPress : public StartedClient {
protected:
    PlanPress() {
        client.texts->fillTexts();
        // The world is shown with a living player and no map loading, so that input reaches the
        // game. Character 7 is the other side of the trade question below.
        client.dialogs->currentScreen = &world;
        player.charId = 1;
        player.hp = player.hpMax = 100;
        client.players->mapLoading = false;
        const auto other = std::make_shared<Character>(client);
        other->charId = 7;
        client.scene->characters.push_back(other);
        host.step(5);
    }
    // Runs before the base class is torn down, so that no pointer to the world screen is left
    // behind.
    ~PlanPress() override { client.dialogs->currentScreen = nullptr; }
    void npcAsks() {
        receive(client, Cmd::npcMenuDialog, [&](ByteWriter& out) {
            out.writeShort(7);
            out.writeUTF("Mua?");
            // The number of answers, which must match the strings that follow.
            out.writeByte(2);
            for (const char* answer : {"Áo", "Thôi"}) out.writeUTF(answer);
        });
    }
};

TEST_F(PlanPress, EnterWhileTheMenuSlides) {
    // Enter comes 0 to 13 steps after the menu opens, and the printed line tells for each delay
    // whether it answered. Nothing is expected here, so the test can't fail on the outcome.
    for (int delay = 0; delay < 14; ++delay) {
        npcAsks();
        host.step(delay);
        host.key(Key::enter);
        host.step(60);
        printf("delay %d: menu %d asked %d\n", delay, client.menu->showing, sent.count(Cmd::npcMenuDialog));
        client.menu->showing = false;
        client.infoPopups->forget();
        // Without this the printed count would add up over the delays.
        sent.messages.clear();
        host.step(3);
    }
}

TEST_F(PlanPress, EnterOnAMessageThatJustCame) {
    // The same trial for a message box, at 0 to 15 steps; 1 in the output means the message was
    // still open after the key.
    for (int delay = 0; delay < 16; ++delay) {
        client.dialogs->showOkDialog("x");
        host.step(delay);
        host.key(Key::enter);
        host.step(5);
        printf("delay %d: dialog %d\n", delay, client.dialogs->currentDialog != nullptr);
        client.dialogs->closeDialog();
        host.step(3);
    }
}

TEST_F(PlanPress, AQuestionOverAMenu) {
    npcAsks();
    // Time for the menu to come to rest before the question is laid over it.
    host.step(60);
    world.showTradeQuestion(7);
    host.step(5);
    const CommandPtr accept = client.dialogs->infoPanel->acceptCommand;
    host.tap(accept->x + 5, accept->y + 5);
    EXPECT_EQ(sent.count(Cmd::trade), 1);
    // The tap belongs to the question alone: the menu underneath must neither take it as a choice
    // nor start to close.
    EXPECT_TRUE(client.menu->showing && !client.menu->closing);
}

TEST_F(PlanPress, SlowFrames) {
    for (const int rate : {50, 15, 10, 7, 5}) {
        host.machine.window->setFrameRate(rate);
        // a swipe through the chest within one frame
        player.box.resize(60);
        client.panel->openChest();
        client.panel->show();
        host.step(60);
        // Both are set, as a target that differs from the current place would make the list glide
        // on during the swipe.
        client.panel->scrollTargetY = client.panel->scrollY = 0;
        const int before = client.panel->selectedRow;
        const int x = client.panel->listX + 40, y = client.panel->listY + 100;
        const int zoom = client.surface->zoom;
        auto& in = *host.machine.input;
        // Input is given in window pixels and the panel's places are in drawing units, hence the
        // factor zoom.
        in.inject({.kind = platform::InputKind::pointerDown, .x = x * zoom, .y = y * zoom});
        // Twelve moves of 5 units, 60 in all. No frame runs between press and release, so the
        // whole swipe is queued for the next one.
        for (int d = 5; d <= 60; d += 5)
            in.inject({.kind = platform::InputKind::pointerMoved, .x = x * zoom, .y = (y - d) * zoom});
        in.inject({.kind = platform::InputKind::pointerUp, .x = x * zoom, .y = (y - 60) * zoom});
        host.step(60);
        printf("rate %d: row %d -> %d menu %d scrolled %d of %d\n", rate, before, client.panel->selectedRow, client.menu->showing, client.panel->scrollY, client.panel->scrollMaxY);
        client.menu->showing = false;
        client.panel->hide();
        host.step(20);
        // six keys at once
        const int done = host.app.stepsDone;
        // Right and left take turns, three times each, so the strokes cancel out.
        for (int i = 0; i < 6; ++i) {
            in.inject({.kind = platform::InputKind::keyDown, .key = i % 2 ? Key::left : Key::right});
            in.inject({.kind = platform::InputKind::keyUp, .key = i % 2 ? Key::left : Key::right});
        }
        // Queued last and kept down: once it shows as held, the six strokes before it have been
        // taken in. The wait gives up after 2000 steps.
        in.inject({.kind = platform::InputKind::keyDown, .key = Key::up});
        while (!client.controls->keysHeld[21] && host.app.stepsDone < done + 2000) host.app.frame();
        printf("rate %d: six keys took %d steps\n", rate, host.app.stepsDone - done);
        // Released so that the next frame rate doesn't begin with the key held.
        in.inject({.kind = platform::InputKind::keyUp, .key = Key::up});
        host.step(20);
    }
}

TEST_F(PlanPress, EnterInThePanelsPromptLeavesANotice) {
    client.panel->openMessages();
    client.panel->show();
    host.step(40);
    client.panel->openPrompt(client.texts->text(textKey::enterWorldChat), "Chat", InputMode::text);
    host.step(20);
    ASSERT_TRUE(client.panel->textPrompt && client.panel->textPrompt->showing);
    host.type("xin chao");
    // The notice arrives while the prompt is open with text typed in, so two things could answer
    // the enter key that follows.
    client.infoPopups->showPagedText("bao tri", 1000, nullptr);
    host.step(30);
    for (const auto& m : sent.messages) printf("before %d\n", m->command);
    host.key(Key::enter);
    host.step(5);
    for (const auto& m : sent.messages) printf("after %d\n", m->command);
    printf("prompt text '%s' showing %d notice %d sent %zu\n", client.panel->textPrompt->field.text.c_str(),
           client.panel->textPrompt->showing, client.infoPopups->front() != nullptr, sent.messages.size());
    // Enter was meant for the prompt, so the notice must still be there to read.
    EXPECT_TRUE(client.infoPopups->front());
}

TEST_F(PlanPress, ATapAtTheEndOfThePasswordKeepsIt) {
    LoginFormScreen& form = *client.loginScreen;
    form.ensureMade();
    form.switchToMe();
    host.step(10);
    form.passwordField.setText("MotHai3");
    form.accountField.setText("binhan");
    // Each field is tapped twice, 5 pixels inside its right edge. The first tap must leave the
    // text alone and the second, on the same spot, empties it.
    for (TextField* field : {&form.passwordField, &form.accountField}) {
        host.tap(field->x + field->width - 5, field->y + 5);
        EXPECT_FALSE(field->text.empty());
        host.tap(field->x + field->width - 5, field->y + 5);
        EXPECT_TRUE(field->text.empty());
    }
}

TEST_F(PlanPress, APressOfAnArrowOnTheWorldMap) {
    client.panel->openMainPanel();
    client.panel->openWorldMap();
    client.panel->show();
    host.step(40);
    // The sum is the place on the map, whether the key moved the cursor or scrolled the map under
    // it.
    const int before = client.panel->worldMap.scrollX + client.panel->worldMap.cursorX;
    host.act({.kind = platform::InputKind::keyDown, .key = Key::right});
    printf("cursor after a step: %d\n", client.panel->worldMap.scrollX + client.panel->worldMap.cursorX - before);
}

TEST_F(PlanPress, TwoStrokesTurnOnePage) {
    for (const int rate : {50, 15, 7, 5}) {
        host.machine.window->setFrameRate(rate);
        client.infoPopups->showPagedText("a\nb\nc\nd", 1000, nullptr);
        host.step(40);
        // Both strokes are queued before a frame runs, so at low frame rates they fall into the
        // same one.
        for (int i = 0; i < 2; ++i) {
            host.machine.input->inject({.kind = platform::InputKind::keyDown, .key = Key::enter});
            host.machine.input->inject({.kind = platform::InputKind::keyUp, .key = Key::enter});
        }
        host.step(40);
        // Prints -1 when the strokes have closed the notice, as there is no page left to name.
        printf("rate %d page %d\n", rate, client.infoPopups->front() ? client.infoPopups->front()->pageIndex : -1);
        client.infoPopups->forget();
        host.step(20);
    }
}
