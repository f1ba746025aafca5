/*
 * Checks the order and pace of a frame: warm-up, fixed steps, painting, taking in messages, and
 * two instances sharing one window. Steps follow the clock and not the frame rate, so the tests
 * set the frame rate or move the clock and compare the counters of updates and paints. The shown
 * instance alone paints and gets input, while the hidden one keeps updating.
 */
#include <gtest/gtest.h>

#include "base/step_clock.h"
#include "gfx/draw_surface.h"
#include "host/canvas_controller.h"
#include "host/main.h"
#include "net/server_connection.h"
#include "practice/server/server.h"
#include "screens/front/server_grid_screen.h"
#include "screens/front/splash_screen.h"
#include "screens/world/world_screen.h"
#include "tests/support/count_allocations.h"
#include "tests/support/headless_client.h"
#include "tests/support/slow_reader.h"
#include "tests/support/wait_until.h"
#include "ui/controls.h"
#include "ui/dialogs.h"
#include "ui/key_map.h"

TEST(FrameCycle, NothingHappensBeforeTheTenthStep) {
    HeadlessApp host;
    host.begin();
    Main& main = *host.client().main;
    // Stops one step short of the end of the warm-up. Enter is pressed in every frame to show that
    // early input is dropped and not kept for later.
    while (main.fixedSteps < Main::warmUpSteps - 1) {
        host.machine.input->inject({.kind = platform::InputKind::keyDown, .key = platform::Key::enter});
        host.app.frame();
    }
    EXPECT_FALSE(main.initialised);
    EXPECT_EQ(main.updatesDone + main.paintsDone, 0);
    EXPECT_FALSE(host.client().controls->keysPressed[keyState::fire]);

    host.step();
    EXPECT_EQ(host.client().dialogs->currentScreen, host.client().splashScreen.get());
    EXPECT_EQ(main.updatesDone, 1);
    EXPECT_EQ(main.paintsDone, 1);
}

TEST(FrameCycle, PaintsRunAtMostOneAheadOfTheSteps) {
    HeadlessApp host;
    host.start();
    Main& main = *host.client().main;
    // At 240 frames a second, 100 frames last about 417 ms, or some 20 steps of 20 ms. Most frames
    // therefore have no step of their own, and painting must not run away from the updates.
    host.machine.window->setFrameRate(240);
    for (int frame = 0; frame < 100; ++frame) {
        host.app.frame();
        ASSERT_LE(main.paintsDone, main.updatesDone + 1);
    }
    EXPECT_GT(main.updatesDone, 20);
    EXPECT_EQ(host.client().stepClock->loadingFrame, main.updatesDone % 9);
}

/// Each message takes 5 ms: a slow machine takes in as many in a second as a fast one.
TEST(FrameCycle, ASlowFrameHasMoreTimeForMessages) {
    HeadlessApp host;
    ClientInstance& client = host.start();
    ServerConnection& connection = *client.mainSession;
    SlowReader reader(*host.clock, 5);
    connection.setListener(&reader);
    practice::Server server;
    host.clock->advanceMs(1000);
    connection.connect("127.0.0.1", server.port());
    ASSERT_TRUE(waitUntil([&] { return connection.hasAnswered(); }));
    // Far more messages than the frames below can take, so the counts are limited by time and not
    // by an empty queue.
    for (int i = 0; i < 200; ++i) server.sendToAll(1, Bytes(1000));
    server.closeAll();
    ASSERT_TRUE(waitUntil([&] { return !connection.isUnderWay(); }));  // all has come
    const auto takenAfter = [&](int frameMs) {
        // The first frame sets the starting time, so that the second one sees exactly frameMs gone
        // by. Only messages taken in the second are counted.
        client.main->frame({});
        host.clock->advanceMs(frameMs);
        const int before = reader.count;
        client.main->frame({});
        return reader.count - before;
    };
    // At 5 ms a message, 16 ms are enough for about three, and 200 ms for 200 / 5 = 40.
    EXPECT_LE(takenAfter(16), 5);
    EXPECT_GE(takenAfter(200), 40);
    // The connection keeps a plain pointer to reader, which is destroyed before host, so its
    // threads have to end here.
    connection.endThreads();
}

TEST(FrameCycle, AStepOfAnIdleScreenAndItsPictureAskForNoMemory) {
    HeadlessApp host;
    ClientInstance& client = host.start();
    ASSERT_TRUE(
        host.stepUntil([&] { return client.dialogs->currentScreen == client.serverGridScreen.get(); }));
    const auto idle = [&] {
        for (int step = 0; step < 50; ++step) {
            client.main->fixedStep();
            client.dialogs->currentScreen->paint(*client.surface);
            host.machine.endFrame();
        }
    };
    // The first run lets buffers and caches grow to their size; only the second is held to zero
    // allocations.
    idle();
    EXPECT_EQ(countAllocations(idle), 0);
}

TEST(FrameCycle, ASecondInstanceRunsUnseenUntilItIsShown) {
    HeadlessApp host;
    host.start();
    InstanceSwitcher& instances = *host.app.instances;
    ClientInstance& first = host.client();
    // With no second instance loaded, unloading must do no more than write a line to the log.
    instances.unloadSecond();
    EXPECT_NE(host.log.back().find("New scene is not loaded or not valid!"), std::string::npos);

    host.machine.input->inject({.kind = platform::InputKind::keyDown, .key = platform::Key::left});
    host.step();
    // The key is never released, so it's still held when the second instance takes over. The
    // switch itself has to let it go, as the first instance gets no more input.
    EXPECT_TRUE(first.controls->keysHeld[keyState::left]);
    instances.loadSecondInstance();
    host.step(20);
    ClientInstance& second = *instances.second;
    EXPECT_TRUE(second.isActive());
    EXPECT_STREQ(instances.activeInstanceName(), "Main2");
    EXPECT_FALSE(first.controls->keysHeld[keyState::left]) << "the hidden game would run on by itself";

    const auto runAndTap = [&](ClientInstance& shown, ClientInstance& hidden) {
        const int updates = hidden.main->updatesDone;
        const int paints = hidden.main->paintsDone;
        const int shownPaints = shown.main->paintsDone;
        host.tap(30, 40);
        EXPECT_GT(hidden.main->updatesDone, updates);
        EXPECT_EQ(hidden.main->paintsDone, paints);
        EXPECT_GT(shown.main->paintsDone, shownPaints);
        EXPECT_EQ(shown.controls->pressX, 30);
        EXPECT_EQ(hidden.controls->pressX, 0);
        EXPECT_TRUE(shown.world->worldShown);
        EXPECT_FALSE(hidden.world->worldShown);
        // Cleared because the roles change for the next call, where this instance is the hidden
        // one and must still read 0.
        shown.controls->pressX = 0;
    };
    runAndTap(second, first);
    instances.switchToFirst();
    runAndTap(first, second);

    second.dialogs->showOkDialog("Máy chủ bảo trì");
    host.step(30);
    instances.loadSecondInstance();
    // Pressed right after the switch, with no step between, so the key must not close a message
    // that came while the instance was hidden.
    host.key(platform::Key::enter);
    EXPECT_TRUE(second.dialogs->currentDialog) << "nobody has read it yet";
    EXPECT_EQ(instances.second.get(), &second) << "it is shown again, not made anew";
    // Leaving the second instance unloads just that one and shows the first again; leaving the
    // first closes the program. The reference second is not used after this.
    second.canvas->perform(canvasAction::exit);
    EXPECT_FALSE(instances.secondLoaded());
    host.step(5);
    EXPECT_TRUE(first.isActive());
    EXPECT_FALSE(host.machine.window->quitRequested());

    first.canvas->perform(canvasAction::exit);
    EXPECT_TRUE(host.machine.window->quitRequested());
}
