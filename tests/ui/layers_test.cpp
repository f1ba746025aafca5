/*
 * Checks which layer a press belongs to when panels, a menu, a dialog or a talk lie over the
 * world. rows() describes each layer by how to open and close it, which presses it takes and how
 * to see that it acted. play() sends a press around such a change, and the tests compare the
 * outcome with the table. All cases share one client, so reset() has to bring back the bare world
 * before a new case. The later tests cover slow frames, raised speed, choices that get
 * interrupted, and invitations.
 */
#include "ui/layers.h"

#include <functional>
#include <string>
#include <vector>

#include "gfx/game_display.h"
#include "gfx/text_table.h"
#include "host/instance_switcher.h"
#include "panels/game_panel.h"
#include "requests/command_codes.h"
#include "tests/support/started_world.h"
#include "ui/command.h"
#include "ui/dialog.h"
#include "ui/dialogs.h"
#include "ui/info_panel.h"
#include "ui/info_popup.h"
#include "ui/menu.h"
#include "ui/text_prompt.h"
#include "ui/top_hint.h"
#include "world/data/item.h"
#include "world/people/players.h"
#include "world/scene.h"

using platform::InputKind;
using platform::Key;

namespace {

// The order matters: play() treats everything up to letter as a key and uses the number as an
// index into its keys, and pressNames is indexed the same way.
enum class Press { enter, softKey, letter, tap, drag };
constexpr const char* pressNames[] = {"Enter", "soft key", "letter", "tap", "drag"};

/// When a press begins: before something opens or goes, while that happens, or when it is over.
enum class Begins { before, meanwhile, after };
constexpr const char* beginNames[] = {"before", "meanwhile", "after"};

/// The player stands in the world, and any layer can lie over him.
class LayersTest : public StartedWorld, public ActionListener {
protected:
    // takes lists the presses the layer answers once it has stood for a while. hasActed compares
    // the state with what reset() and open left behind, so it means something only after those
    // two.
    struct Row {
        Layer layer;
        const char* name;
        int x, y;  ///< where it can be tapped, and dragged to the left and up
        std::vector<Press> takes;
        std::function<void()> open, close;
        std::function<bool()> hasActed;
    };

    LayersTest() {
        client.texts->fillTexts();
        player.charId = 1;
        client.players->mapLoading = false;
        // assign copies one pointer, so all 60 places share a single Item, and the template given
        // to the front one serves them all.
        player.box.assign(60, std::make_shared<Item>());
        player.box.front()->itemTemplate = std::make_shared<ItemTemplate>();
        host.machine.window->setSize(1, 1);  // nobody looks at the pictures
        // The flag is gathered frame by frame, so a view that moves and comes back before the
        // check is still noticed.
        host.afterFrame = [this] { hasViewMoved |= client.scene->camera.x != cameraX; };
        reset();
    }

    // Every id but worldAction counts for the layer on top, which tells a press that fell through
    // to the world from one that was answered above it.
    void perform(int actionId, const CommandParam&) override {
        (actionId == worldAction ? worldPerformed : performed) = true;
    }
    CommandPtr command(int actionId = worldAction + 1) {
        return std::make_shared<Command>(client, "nút", this, actionId);
    }

    // Closes every layer first, then puts the player and the commands of the world back. The flags
    // are cleared last because the steps in between can still set them.
    void reset() {
        client.infoPopups->forget();
        client.dialogs->closeDialog();
        client.menu->showing = false;
        client.panel->closeNow();
        client.textPrompt->close();
        player.x = 700;
        player.y = feet;
        player.status = CharStatus::Stand;
        player.walk.moveStep = nullptr;
        world.centre = command(worldAction);
        world.left = command(worldAction);
        // The camera needs these steps to settle on the player; its position is taken as the mark
        // only afterwards.
        host.step(30);
        cameraX = client.scene->camera.x;
        performed = worldPerformed = hasViewMoved = false;
    }

    // The closures run after this call has returned. Those with [&] may use the members and the
    // three references, whose objects belong to the client, but not a local value such as middle,
    // which is gone by then.
    std::vector<Row> rows() {
        InfoPopups& popups = *client.infoPopups;
        Menu& menu = *client.menu;
        GamePanel& panel = *client.panel;
        const auto hasPerformed = [this] { return performed; };
        const int middle = client.display->screenWidth / 2, bottom = client.display->screenHeight;
        return {
            {Layer::screen,
             "screen",
             middle + 100,
             150,
             {Press::enter, Press::softKey, Press::letter, Press::tap, Press::drag},
             [] {},
             [] {},
             [this] {
                 // One sign for each kind of press: Enter and soft key run a world command, a
                 // letter opens the text prompt, a tap makes the player walk away from 700, and a
                 // drag moves the view.
                 return worldPerformed || client.textPrompt->showing || player.x != 700 || hasViewMoved;
             }},
            {Layer::panels,
             "panels",
             60,
             150,
             {Press::enter, Press::softKey, Press::tap, Press::drag},
             [this, &panel] {
                 panel.openChest();
                 panel.show();
                 // Row 5 serves as a mark: if it is still selected, no press has changed the
                 // choice in the list.
                 panel.selectedRow = 5;
                 client.dialogs->panel2HasFocus = false;
             },
             [&] { panel.hide(); },
             [&] { return !panel.isShown || panel.slidesOut() || panel.selectedRow != 5 || menu.showing; }},
            {Layer::menu,
             "menu",
             middle,
             bottom - 30,
             {Press::enter, Press::softKey, Press::tap, Press::drag},
             [this, &menu] {
                 std::vector<CommandPtr> entries;
                 // Thirty entries are more than fit side by side, so a drag has something to
                 // scroll and shows in menu.scroll.
                 for (int i = 0; i < 30; ++i) entries.push_back(command());
                 menu.showMenu(entries);
             },
             [&] { menu.closing = menu.cancelled = true; },
             [&] { return performed || menu.closing || menu.scroll != 0; }},
            {Layer::dialog,
             "dialog",
             middle,
             bottom - 40,
             {Press::enter, Press::softKey, Press::tap},
             [this] {
                 // Both commands report to perform(), so Enter, soft key and tap all show in the
                 // same flag. A drag is not among the presses it takes.
                 client.messageDialog->setContent("Bỏ hết đồ?", command(), command(), nullptr);
                 client.messageDialog->show();
             },
             [this] { client.dialogs->closeDialog(); },
             hasPerformed},
            {Layer::talk,
             "talk",
             middle,
             bottom - 100,
             {Press::enter, Press::softKey, Press::drag},
             [this, &popups] {
                 std::string text;
                 // The text has to be longer than its box, or a drag could not move the scroller
                 // and would leave no sign.
                 for (int i = 0; i < 150; ++i) text += "một hai ba bốn ";
                 popups.showNpcText(text, 10000, nullptr);
                 popups.npcTextPopup->leftCommand = command();
             },
             [&] { popups.forget(); },
             [&] { return performed || !popups.front() || popups.front()->scroller.targetY != 0; }},
        };
    }

    /// What the player does with `change` in the midst of it.
    void play(Press press, Begins begins, const Row& at, const std::function<void()>& change) {
        // Rows give places in game units while injected events are in window pixels, hence the
        // factor.
        const int zoom = client.surface->zoom;
        constexpr Key keys[] = {Key::enter, Key::f1, Key::r};
        const bool isKey = press <= Press::letter;
        // Sends one event, as a key or as a pointer depending on the press, and runs a step so
        // that the game sees it before the next one. A drag goes left and up by the same distance.
        const auto act = [&](InputKind key, InputKind pointer, int moved) {
            if (isKey)
                host.machine.input->inject({.kind = key, .key = keys[static_cast<int>(press)]});
            else
                host.machine.input->inject(
                    {.kind = pointer, .x = (at.x - moved) * zoom, .y = (at.y - moved) * zoom});
            host.step();
        };
        // With before, the game has seen the press when the change comes. With meanwhile, the
        // press follows the change without a step between them. With after, 60 steps let the new
        // layer settle first.
        if (begins == Begins::before) act(InputKind::keyDown, InputKind::pointerDown, 0);
        change();
        if (begins == Begins::after) host.step(60);
        if (begins != Begins::before) act(InputKind::keyDown, InputKind::pointerDown, 0);
        // Only a drag moves, in six stages of 10 units, each in a step of its own. For keys and
        // taps the loop does not run.
        const int far = press == Press::drag ? 60 : 0;
        for (int moved = 10; moved <= far; moved += 10)
            act(InputKind::keyDown, InputKind::pointerMoved, moved);
        act(InputKind::keyUp, InputKind::pointerUp, far);
        // Some layers act only after they have slid away, so the outcome can be read only some
        // steps after the release.
        host.step(30);
    }

    static constexpr int worldAction = 1;
    bool performed = false, worldPerformed = false, hasViewMoved = false;
    int cameraX = 0;
};

}  // namespace

/// One rule for everybody: a press arrives only where it began, and where that stood and could be seen.
TEST_F(LayersTest, APressIsForWhatStoodThereWhenItBegan) {
    const std::vector<Row> layers = rows();
    // The world has to stay the first row. expect compares addresses, so it must be given elements
    // of layers and not copies.
    const Row& screen = layers.front();
    for (const Row& row : layers) {
        for (const Press press : {Press::enter, Press::softKey, Press::letter, Press::tap, Press::drag}) {
            const auto expect = [&](const Row& top, Begins begins, const std::function<void()>& change) {
                play(press, begins, top, change);
                // Only a press that began after the layer had settled may act, and only if the
                // layer takes that kind.
                const bool isForTop = begins == Begins::after && std::ranges::count(top.takes, press) > 0;
                const std::string what = std::string(pressNames[static_cast<int>(press)]) + " " +
                                         beginNames[static_cast<int>(begins)] + " " + top.name +
                                         " comes up in place of " + (&top == &row ? screen : row).name;
                EXPECT_EQ(top.hasActed(), isForTop) << what;
                // The dialog leaves drags alone, so the view of the world beneath still follows
                // the finger.
                const bool isViewDragged = top.layer == Layer::dialog && press == Press::drag;  // beside it
                EXPECT_EQ(screen.hasActed(), begins == Begins::after && (&top == &screen || isViewDragged))
                    << what << ": in the world";
            };
            // One reset serves all the calls below it: presses begun before or during a change
            // must do nothing, so each call finds the layer just opened or closed and the flags
            // still clear.
            reset();
            for (const Begins begins : {Begins::before, Begins::meanwhile}) {
                // Nothing opens or closes for the world itself, so only the settled case has a
                // meaning for it.
                if (row.layer == Layer::screen) continue;
                expect(row, begins, row.open);
                expect(screen, begins, row.close);
            }
            expect(row, Begins::after, row.open);
        }
    }
}

/// A slow frame has many steps. Each sees what was pressed meanwhile, in its order.
TEST_F(LayersTest, PressesMeanTheSameHoweverSlowTheFramesAre) {
    platform::Input& input = *host.machine.input;
    // Down and up go in without a step between them, so a slow frame finds both waiting at once.
    const auto stroke = [&](Key key) {
        input.inject({.kind = InputKind::keyDown, .key = key});
        input.inject({.kind = InputKind::keyUp, .key = key});
    };
    for (const int rate : {50, 15, 10, 7, 5}) {
        host.machine.window->setFrameRate(rate);
        reset();
        GamePanel& panel = *client.panel;
        panel.openChest();
        panel.show();
        host.step(60);
        // x is already in window pixels, while y stays in game units until each event is built,
        // because the moves are subtracted from it first.
        const int x = (panel.listX + 40) * client.surface->zoom, y = panel.listY + 100;
        input.inject({.kind = InputKind::pointerDown, .x = x, .y = y * client.surface->zoom});
        for (int moved = 5; moved <= 60; moved += 5)
            input.inject({.kind = InputKind::pointerMoved, .x = x, .y = (y - moved) * client.surface->zoom});
        input.inject({.kind = InputKind::pointerUp, .x = x, .y = (y - 60) * client.surface->zoom});
        host.step(60);
        EXPECT_EQ(panel.selectedRow, -1) << rate << ": a swipe chooses nothing";
        // The finger travels 60 units and the list runs on after the release. The resting place
        // must be the same number at every frame rate.
        EXPECT_EQ(panel.scrollY, 141) << rate;

        reset();
        client.infoPopups->showPagedText("một\nhai\nba", 1000, nullptr);
        host.step(40);
        // Both strokes arrive together, but only one may turn a page, which leaves the second of
        // three pages showing.
        stroke(Key::enter);
        stroke(Key::enter);
        host.step(40);
        ASSERT_TRUE(client.infoPopups->front());
        EXPECT_EQ(client.infoPopups->front()->pageIndex, 1) << rate << ": no page goes by unread";

        reset();
        const int before = host.app.stepsDone;
        // Six arrow strokes and the r make fourteen events. The prompt opens only when the last
        // key is reached, so its showing within 20 steps proves that the queue is worked off step
        // by step.
        for (int i = 0; i < 3; ++i) {
            stroke(Key::left);
            stroke(Key::right);
        }
        stroke(Key::r);
        EXPECT_TRUE(host.stepUntil([&] { return client.textPrompt->showing; }, 30)) << rate;
        EXPECT_LE(host.app.stepsDone - before, 20) << rate << ": none waits for the next frame";
    }
}

TEST_F(LayersTest, NobodyHasReadAnythingAtOnceHoweverFastTheGameRuns) {
    // Counts frames of 20 ms and not steps: wait(100) runs five frames whatever the time scale is.
    const auto wait = [this](int ms) {
        for (int frameMs = 20; ms > 0; ms -= frameMs) host.app.frame();
    };
    const auto pressEnter = [&] {
        host.machine.input->inject({.kind = InputKind::keyDown, .key = Key::enter});
        host.machine.input->inject({.kind = InputKind::keyUp, .key = Key::enter});
        wait(100);
    };
    for (const double speed : {1.0, 1.5, 10.0}) {
        for (const Row& row : rows()) {
            // Relies on the order of Layer: the world and the panels come before menu and are left
            // out.
            if (row.layer < Layer::menu) continue;
            reset();
            // Set after reset() and put back at the end of the pass, so the steps of reset() run
            // at normal speed.
            host.machine.steps->setTimeScale(speed);
            row.open();
            wait(60);
            // Five strokes of 100 ms each follow 60 ms after the opening and none may count. A
            // pause of a second then lets a single stroke through.
            for (int strokes = 0; strokes < 5; ++strokes) pressEnter();  // who goes on has not read it
            EXPECT_FALSE(row.hasActed()) << row.name << " at " << speed;
            wait(1000);
            pressEnter();
            EXPECT_TRUE(row.hasActed()) << row.name << " at " << speed;
            host.machine.steps->setTimeScale(1);
        }
    }
    reset();
    client.infoPopups->showPagedText("một\nhai", 10000, nullptr);
    // Here the strokes must get through in the end: ten of them, a second in all, carry the player
    // past both pages.
    for (int strokes = 0; strokes < 10; ++strokes) pressEnter();
    EXPECT_FALSE(client.infoPopups->currentPopup) << "who goes on pressing wants the next page";
}

TEST_F(LayersTest, AListTakesTapsAlsoWhenTheMachineSleptAsItOpened) {
    // Copied, because the table it comes from is gone after this line. The panels have to stay
    // second in rows().
    const Row panels = rows()[1];
    play(Press::tap, Begins::after, panels, [&] {
        // The clock jumps by 90 seconds just before the list opens; the tap that comes 60 steps
        // later must still be taken.
        host.clock->advanceMs(90'000);
        panels.open();
    });
    EXPECT_TRUE(panels.hasActed());
}

TEST_F(LayersTest, AChoiceEndsWithWhatComesBeforeItActs) {
    const std::vector<Row> layers = rows();
    for (const Row& below : layers) {
        if (below.layer != Layer::panels && below.layer != Layer::menu) continue;
        // Leaves a choice under way: the layer has settled and an entry is tapped, but the result
        // is not awaited. In the panel the tap lands 10 units into the second row.
        const auto choose = [&] {
            reset();
            below.open();
            host.step(60);
            host.tap(below.x,
                     below.layer == Layer::panels ? client.panel->listY + client.panel->rowH + 10 : below.y);
        };
        // A choice in the chest shows by the menu it opens, one in the menu by its command.
        const auto hasActed = [&] { return below.layer == Layer::menu ? performed : client.menu->showing; };
        // First without interruption, to show that the choice does act when left alone; otherwise
        // the checks below would prove nothing.
        choose();
        host.step(60);
        EXPECT_TRUE(hasActed()) << below.name;
        for (const Row& above : layers) {
            if (above.layer <= Layer::menu) continue;
            choose();
            // The new layer opens before the choice has acted. Closing it again must not bring the
            // choice back, even after another 60 steps.
            above.open();
            host.step(60);
            above.close();
            host.step(60);
            EXPECT_FALSE(hasActed()) << above.name << " over " << below.name;
        }
    }
}

TEST_F(LayersTest, WhatTheHiddenGameIsAskedIsReadBeforeItIsAnswered) {
    const auto other = std::make_shared<Character>(client);
    // The trade question names the other player by this id, so he has to be in the scene before it
    // is asked.
    other->charId = 7;
    client.scene->characters.push_back(other);
    InstanceSwitcher& games = *host.app.instances;
    games.loadSecondInstance();
    host.step(20);
    games.second->topHint->showDefaultTopHint();
    world.showTradeQuestion(7);
    // The question stands in the first game for 130 steps while the second is in front. None of
    // that time counts as reading it.
    host.step(130);
    EXPECT_FALSE(games.second->topHint->sticky) << "presses wait no longer than in the first game";

    const CommandPtr accept = client.dialogs->infoPanel->acceptCommand;
    games.switchToFirst();
    // Three steps after the switch the question has hardly been seen, so the tap sends nothing.
    // Twelve steps later the same tap sends one request, which also shows that the early one was
    // dropped and not kept.
    host.step(3);
    host.tap(accept->x + 5, accept->y + 5);
    EXPECT_EQ(sent.count(Cmd::trade), 0);
    host.step(12);
    host.tap(accept->x + 5, accept->y + 5);
    EXPECT_EQ(sent.count(Cmd::trade), 1);
}

TEST_F(LayersTest, AnInvitationOverAMenuOrADialogIsAnsweredAndEnterInAPromptLeavesANotice) {
    const auto other = std::make_shared<Character>(client);
    other->charId = 7;
    client.scene->characters.push_back(other);
    for (const Row& row : rows()) {
        if (row.layer != Layer::menu && row.layer != Layer::dialog) continue;
        reset();
        // Requests pile up over the rows, so they are cleared for the count of 1 to hold in each
        // pass.
        sent.messages.clear();
        row.open();
        host.step(40);
        world.showTradeQuestion(7);
        host.step(12);
        const CommandPtr accept = client.dialogs->infoPanel->acceptCommand;
        host.tap(accept->x + 5, accept->y + 5);
        EXPECT_EQ(sent.count(Cmd::trade), 1) << row.name;
        // The tap answers the invitation only: the layer beneath is on top again and has not acted
        // on it.
        EXPECT_TRUE(client.layers->top() == row.layer && !row.hasActed()) << row.name;
    }

    reset();
    client.panel->openMessages();
    client.panel->show();
    client.panel->openPrompt("Chat", "Chat", InputMode::text);
    host.step(20);
    host.type("xin chao");
    client.infoPopups->showPagedText("Máy chủ bảo trì", 1000, nullptr);
    host.step(30);
    // The notice came up over an open prompt. Enter goes to the prompt, whose field is emptied,
    // and must not close the notice too.
    host.key(Key::enter);
    EXPECT_EQ(client.panel->textPrompt->field.text, "") << "it is sent";
    EXPECT_TRUE(client.infoPopups->front());
}
