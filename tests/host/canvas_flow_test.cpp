/*
 * Drives a whole client without a window through what the canvas controller decides: ticks,
 * notices, lost connections, waiting, the back key and menu actions. Most tests put the client
 * into a state by writing its fields, run a few steps and look at the screen, the dialog and the
 * requests. Connection losses are mostly made by setting the flag that the next steps pick up, so
 * the rest of the state has to be in place first. Where real sockets are used, waitUntil lets the
 * network catch up without stepping the client.
 */
#include <gtest/gtest.h>

#include "base/record_store.h"
#include "base/step_clock.h"
#include "gfx/game_display.h"
#include "gfx/text_keys.h"
#include "gfx/text_table.h"
#include "host/canvas_controller.h"
#include "host/main.h"
#include "net/server_connection.h"
#include "platform/link_opener.h"
#include "practice/server/server.h"
#include "practice/server/session.h"
#include "requests/command_codes.h"
#include "requests/request_sender.h"
#include "screens/front/login_form_screen.h"
#include "screens/front/select_char_screen.h"
#include "screens/front/splash_screen.h"
#include "screens/front/start_menu_screen.h"
#include "screens/world/world_screen.h"
#include "session/login.h"
#include "session/resource_download.h"
#include "session/server_link.h"
#include "session/server_list.h"
#include "session/session_settings.h"
#include "session/waiting.h"
#include "tests/support/headless_client.h"
#include "tests/support/sent_requests.h"
#include "tests/support/wait_until.h"
#include "ui/command.h"
#include "ui/dialog.h"
#include "ui/dialogs.h"
#include "ui/info_popup.h"
#include "ui/menu.h"
#include "ui/running_notice.h"
#include "ui/world_actions.h"
#include "world/people/npc_character.h"
#include "world/people/npc_template.h"
#include "world/people/players.h"
#include "world/scene.h"

class CanvasFlow : public testing::Test {
protected:
    CanvasFlow() {
        host.start();
        client.texts->setLanguage(0);
    }
    static bool isServed(practice::Server& server) {
        bool isSo = false;
        // The answer is written through a reference, so this counts on run having finished the
        // lambda before it returns.
        server.run([&] { isSo = !server.sessions.empty(); });
        return isSo;
    }
    int centreAction() const {
        // Gives 0 when the dialog has no centre button, so a missing button fails the comparison
        // instead of crashing the test.
        return client.messageDialog->centre ? client.messageDialog->centre->actionId : 0;
    }

    HeadlessApp host;
    ClientInstance& client = host.client();
    CanvasController& canvas = *client.canvas;
};

TEST_F(CanvasFlow, TicksComeOnceAPeriod) {
    int ticks = 0;
    // 390 steps of 20 ms are 7800 ms, which holds ten periods of 780 ms. No single step may bring
    // more than one tick.
    for (int step = 0; step < 390; ++step) {  // 7.8 s
        host.step();
        EXPECT_LE(client.stepClock->ticks780, 1);
        ticks += client.stepClock->ticks780;
    }
    EXPECT_EQ(ticks, 10);
    host.clock->advanceMs(78'000);  // asleep
    // One direct step, so that the whole sleep falls into it: 78,000 / 780 = 100 ticks, give or
    // take one for the part of a period left over from before.
    client.main->fixedStep();
    EXPECT_NEAR(client.stepClock->ticks780, 100, 1);
}

TEST_F(CanvasFlow, ANoticeCrossesTheWorldScreenOnly) {
    client.runningNotice->noticeQueue.addElement("one");
    client.runningNotice->noticeQueue.addElement("two");
    host.step(3);
    EXPECT_EQ(client.runningNotice->marqueeText, "one");
    // The first notice is taken from the queue on any screen but waits at its starting place until
    // the world is shown; then it moves 2 pixels a step, from 60 to 62 pixels left of the edge.
    EXPECT_EQ(client.runningNotice->marqueeX, client.display->screenWidth - 60);
    client.dialogs->currentScreen = client.world.get();
    host.step();
    EXPECT_EQ(client.runningNotice->marqueeX, client.display->screenWidth - 62);
    // The second text may take over only when the first has finished crossing, hence the generous
    // limit of 1000 steps.
    EXPECT_TRUE(host.stepUntil([&] { return client.runningNotice->marqueeText == "two"; }, 1000));
}

TEST_F(CanvasFlow, TheSplashScreenTriesTheFirstServerTwiceThenLeavesTheChoiceToThePlayer) {
    client.splashScreen->startupDone = true;
    // Nobody listens there.
    client.serverList->parseServerEntries("one:127.0.0.1:1:0,two:127.0.0.2:1:0,0,0");
    // The client starts out on the second server, which matches the stored choice of 1, counted
    // from 0. The refusal there must move it to the first one.
    client.mainSession->connect("127.0.0.2", 1);
    client.records->saveInt("svselect", 1);
    EXPECT_TRUE(host.stepUntil([&] {
        // Held at 0 so that the splash screen's own frame count can't end the attempt before the
        // refusal arrives. The later waits let it run.
        client.splashScreen->frameCount = 0;  // however long the refusals take
        return client.settings->serverHost == "127.0.0.1";
    }));
    EXPECT_TRUE(host.stepUntil([&] { return client.dialogs->currentDialog != nullptr; }));
    EXPECT_EQ(client.settings->serverHost, "127.0.0.1");
    // Falling back to the first server changes the current address but must not overwrite the
    // stored choice.
    EXPECT_EQ(client.records->loadInt("svselect"), 1) << "the player's own choice is kept";
    EXPECT_EQ(centreAction(), canvasAction::closeDialog);
    EXPECT_TRUE(
        host.stepUntil([&] { return client.dialogs->currentScreen == client.startMenuScreen.get(); }));
    EXPECT_TRUE(client.startMenuScreen->menuMode());
}

TEST_F(CanvasFlow, ALostConnectionLeadsBackToTheStartMenu) {
    for (const bool downloading : {false, true}) {
        // The first round leaves the start menu and a dialog behind, so each round puts back the
        // whole state before it raises the flag.
        client.dialogs->currentScreen = client.world.get();
        client.dialogs->currentDialog = nullptr;
        client.download->stage = downloading ? DownloadStage::running : DownloadStage::offered;
        client.download->partsReceived = 1;
        client.players->mapLoading = true;
        client.login->retrySeconds = 20;
        client.mainSession->disconnectedFlag = true;
        host.step(2);
        EXPECT_EQ(client.login->retrySeconds, 0) << "else it would hide the next login";
        EXPECT_TRUE(client.startMenuScreen->menuMode());
        EXPECT_EQ(client.dialogs->currentDialog, client.messageDialog.get());
        // Losing the connection during a running download leaves only the way out of the program,
        // while otherwise the message can just be closed.
        EXPECT_EQ(centreAction(), downloading ? canvasAction::exit : canvasAction::closeDialog);
    }
}

TEST_F(CanvasFlow, WhyTheServerHungUpCanStillBeRead) {
    client.dialogs->currentScreen = client.world.get();
    client.dialogs->showOkDialog("khoá");
    // The second loss finds the notice already there: the lines must stay at two, with the
    // server's reason first, and not grow with each loss.
    for (int losses = 0; losses < 2; ++losses) {
        client.mainSession->disconnectedFlag = true;
        host.step(2);
        EXPECT_EQ(client.messageDialog->lines,
                  (std::vector<std::string>{"khoá", client.texts->text(textKey::serverOff)}));
    }
}

/// In a slow frame two steps come before the next messages are taken.
TEST_F(CanvasFlow, WhatTheServerSaysBeforeItHangsUpIsHeard) {
    for (const int life : {100, 1000}) {  // a link that ends soon counts as a failed connect
        practice::Server server;
        client.mainSession->closeSession();
        host.clock->advanceMs(1000);
        client.mainSession->connect("127.0.0.1", server.port());
        ASSERT_TRUE(waitUntil([&] { return client.mainSession->hasAnswered(); }));
        // The client can have its answer before the server lists the session, and sendToAll would
        // then reach nobody.
        ASSERT_TRUE(waitUntil([&] { return isServed(server); }));
        host.clock->advanceMs(life);
        ByteWriter why;
        why.writeUTF("khoá " + std::to_string(life));
        server.sendToAll(Cmd::serverMessage, why.toByteArray());
        server.closeAll();
        // The client isn't stepped while this waits, so the message is still unread when the end
        // of the link is noted. Which flag is raised depends on how long the link lived, so either
        // will do.
        ASSERT_TRUE(waitUntil(
            [&] { return client.mainSession->disconnectedFlag || client.mainSession->connectFailedFlag; }));
        client.dialogs->currentScreen = client.startMenuScreen.get();
        // Updating the canvas directly leaves out the part of a frame that takes in messages, so
        // the text can only show if handling the loss reads what is pending first.
        for (int step = 0; step < 2; ++step) client.canvas->updateCanvas();
        EXPECT_EQ(client.messageDialog->lines.at(0), "khoá " + std::to_string(life));
    }
}

TEST_F(CanvasFlow, ALoginThatFindsNoServerIsToldAtOnce) {
    client.login->setAccount({"binhan", "MotHai3"});
    client.settings->serverHost = "127.0.0.1";
    client.settings->serverPort = 1;  // nobody listens there
    client.login->trustServer(client.settings->address());
    client.startMenuScreen->switchToMe();
    client.serverLink->connectMainServer();
    // Takes the flag away as well as waiting for it, so that the canvas never handles this failure
    // and the dialog below can only come from pressing play.
    ASSERT_TRUE(waitUntil([&] { return client.mainSession->connectFailedFlag.exchange(false); }));
    client.startMenuScreen->perform(startMenuAction::play, {});  // too soon for another attempt
    // With this still set the player would look at a waiting icon although no login is on its way.
    EXPECT_FALSE(client.players->mapLoading);
    EXPECT_EQ(centreAction(), canvasAction::closeDialog);
}

TEST_F(CanvasFlow, AnAnswerIsAwaitedUnderATurningIconButNotForEver) {
    SentRequests::of(client);  // a real connection's refusal would end the waiting
    for (Screen* screen :
         std::initializer_list<Screen*>{client.loginScreen.get(), client.selectCharScreen.get()}) {
        client.dialogs->currentScreen = screen;
        client.dialogs->currentDialog = nullptr;
        client.download->stage = DownloadStage::offered;
        client.players->mapLoading = true;
        // The deadline is 1000 ms off. Two steps take 40 ms and leave the icon turning; the 60
        // after them take 1200 ms and are sure to pass it.
        client.waiting->watchdogTime = client.now() + 1000;
        host.step();
        const platform::Bytes picture = host.machine.screenshotPng();
        host.step();
        // The two pictures are one step apart and nothing else is meant to move, so a difference
        // shows that the icon turns.
        EXPECT_NE(picture, host.machine.screenshotPng());
        EXPECT_TRUE(client.loginScreen->waiting());
        host.step(60);
        EXPECT_FALSE(client.loginScreen->waiting());
        EXPECT_TRUE(client.startMenuScreen->menuMode());
        EXPECT_EQ(client.dialogs->currentDialog, client.messageDialog.get()) << "the player is told";
    }
}

TEST_F(CanvasFlow, ADownloadIsOfferedAgainWhenItsServerIsLost) {
    SentRequests::of(client);
    SentRequests& second = SentRequests::of(client, ConnectionKind::second);
    second.connected = false;
    // A start sent while the second connection is down must not count as a download under way, or
    // the real start below would be ignored.
    client.requests->requestResource(ResourceStep::start);  // before the second server was there
    second.connected = true;
    client.dialogs->currentScreen = client.startMenuScreen.get();
    client.startMenuScreen->perform(startMenuAction::startDownload, {});
    ASSERT_TRUE(client.download->downloadStarted());
    second.disconnectedFlag = true;
    host.step(2);
    EXPECT_TRUE(client.download->offerPending());
}

TEST_F(CanvasFlow, EscapeEndsTheWaitForALogin) {
    SentRequests::of(client);
    client.dialogs->currentScreen = client.loginScreen.get();
    client.players->mapLoading = true;
    // With the watchdog running, five steps are too few to end the wait, so the change of screen
    // further down is the work of the key.
    client.waiting->startWatchdog();
    host.step(5);
    EXPECT_EQ(client.dialogs->currentScreen, client.loginScreen.get());
    host.key(platform::Key::escape);
    host.step(2);
    EXPECT_EQ(client.dialogs->currentScreen, client.startMenuScreen.get());
    EXPECT_FALSE(client.waiting->isWaiting());
}

TEST_F(CanvasFlow, TheBackKeyAsksBeforeItLeaves) {
    client.dialogs->currentScreen = client.world.get();
    canvas.onBackKey();
    // On the world screen the back key opens no question; on the login screen it does, with
    // leaving on the left and staying on the right.
    EXPECT_EQ(client.dialogs->currentDialog, nullptr);
    client.dialogs->currentScreen = client.loginScreen.get();
    canvas.onBackKey();
    ASSERT_EQ(client.dialogs->currentDialog, client.messageDialog.get());
    EXPECT_EQ(client.dialogs->currentDialog->left->actionId, canvasAction::exit);
    client.dialogs->currentDialog->right->perform();
    EXPECT_EQ(client.dialogs->currentDialog, nullptr);
}

TEST_F(CanvasFlow, WhoComesBackHasNotAgreedToWhatLastsForGood) {
    const SentRequests& sent = SentRequests::of(client);
    client.dialogs->currentScreen = client.world.get();
    client.dialogs->showTwoCommandDialog("Hợp thể vĩnh viễn?",
                                         std::make_shared<Command>(client, "Có", worldAction::fuseDisciple),
                                         client.dialogs->makeCommand(textKey::no, canvasAction::dismiss));
    // Coming back from a pause must neither answer the question with yes nor take it away: no
    // request goes out and the dialog is still open.
    client.main->setPaused(false);
    host.step();
    EXPECT_EQ(sent.count(Cmd::petStatus), 0);
    EXPECT_TRUE(client.dialogs->currentDialog);
}

TEST_F(CanvasFlow, AnNpcIsAskedForAnEntryAndItsOption) {
    SentRequests& sent = SentRequests::of(client);
    const auto npc = std::make_shared<NpcCharacter>(client, -1, 0, 0, 0, 0, 0);
    npc->npcTemplate = std::make_shared<NpcTemplate>();
    npc->npcTemplate->id = 7;
    client.scene->npcs = {npc};
    client.menu->npc = npc;
    // This is the entry chosen in the first menu. Opening the options must remember it, because
    // the same field is used for the option chosen next.
    client.menu->selected = 2;
    canvas.perform(canvasAction::npcOptions, std::vector<std::string>{"Shop", "Buy", "Sell"});
    ASSERT_TRUE(client.menu->showing);
    client.menu->selected = 1;
    CommandPtr(client.menu->commands.at(1))->perform();
    ASSERT_EQ(sent.count(Cmd::menu), 1);
    // The payload is the template id 7, then entry 2, then option 1.
    EXPECT_EQ(sent.messages.back()->getData(), (Bytes{7, 2, 1}));
}

TEST_F(CanvasFlow, ActionsDoNothingWithoutTheirSubject) {
    // No menu has an NPC here, so all three actions must return without a popup, a menu or an
    // exception.
    canvas.perform(canvasAction::npcEntry);
    canvas.perform(canvasAction::npcOption, 3);
    canvas.perform(canvasAction::npcOptions, std::vector<std::string>{"Shop", "Buy", "Sell"});
    EXPECT_EQ(client.infoPopups->currentPopup, nullptr);
    EXPECT_FALSE(client.menu->showing);
    // Unlike the actions above, this one is expected to throw when it is handed text.
    EXPECT_ANY_THROW(canvas.perform(canvasAction::listEntry, std::string("3")));

    // A file address must not reach the link opener, whose last link stays empty, while a web
    // address is passed on.
    canvas.perform(canvasAction::openLink, std::string("file:///etc/passwd"));
    EXPECT_EQ(host.machine.links->lastLink(), "");
    canvas.perform(canvasAction::openLink, std::string("https://example.org"));
    EXPECT_NE(host.machine.links->lastLink(), "");
}
