/*
 * Follows the client from its first start through registration, login and download into the world,
 * while the server hangs up, falls silent, disappears or talks too much. The player acts by
 * tapping captions and is judged by the screens and words he gets to see. Starting the game again
 * on the same player checks what was remembered. A server that was destroyed is set up again on
 * the same port, because that is the address the client knows, and its accounts have to be added
 * anew.
 */
#include <gtest/gtest.h>

#include <memory>
#include <set>

#include "automation/mod_action_listener.h"
#include "gfx/image.h"
#include "net/server_connection.h"
#include "panels/game_panel.h"
#include "panels/settings_actions.h"
#include "platform/tcp_socket.h"
#include "practice/server/living_world.h"
#include "practice/server/requests.h"
#include "practice/server/session.h"
#include "requests/command_codes.h"
#include "requests/request_sender.h"
#include "screens/front/create_char_screen.h"
#include "screens/front/login_form_screen.h"
#include "screens/front/register_screen.h"
#include "session/login.h"
#include "session/resource_download.h"
#include "session/server_link.h"
#include "session/server_list.h"
#include "tests/road/road.h"
#include "ui/dialogs.h"
#include "world/people/character.h"
#include "world/people/players.h"

using practice::Fault;

class LoginRoad : public Road {
protected:
    // Closes the connections from the server's side and lets the game run until the client has
    // noticed. Without that wait the next tap could still meet a connection that looks alive.
    void hangUp() {
        server->closeAll();
        const ServerConnection& lost = *player.client().mainSession;
        ASSERT_TRUE(player.host->stepUntil([&] { return !lost.isUnderWay(); }));
    }
};

TEST_F(LoginRoad, FirstStartLeadsToANewAccountAndTheNextStartRemembersIt) {
    firstStart();
    ASSERT_TRUE(player.tap("Tạo tài khoản"));
    const RegisterScreen& form = *player.client().registerScreen;
    ASSERT_TRUE(player.host->stepUntil([&] { return form.captchaImage != nullptr; }));
    hangUp();
    ASSERT_TRUE(player.tap("Quay lại"));
    ASSERT_TRUE(player.tap("Tạo tài khoản")) << "the menu connects again without a word";
    ASSERT_TRUE(player.host->stepUntil([&] { return form.captchaImage != nullptr; }));
    // Asks the newest session, because each new connection gets a code of its own and earlier
    // sessions may still be listed.
    const auto code = [&] {
        std::string digits;
        server->run([&] { digits = server->sessions.back()->captcha; });
        return digits;
    };
    // In the order of the form's fields. The code is read here, before the line is cut, so it
    // belongs to the old session and the first attempt to register can't succeed with it.
    const std::string typed[] = {"Binh_An", "MotHai3", "MotHai3", code()};
    for (std::size_t i = 0; i < form.inputs.size(); ++i) player.typeInto(*form.inputs[i], typed[i]);
    hangUp();  // he has taken his time
    ASSERT_TRUE(player.tap("Đăng ký"));
    ASSERT_TRUE(player.host->stepUntil([&] { return form.captchaImage != nullptr; }));
    player.typeInto(*form.inputs[RegisterScreen::code], code());
    ASSERT_TRUE(player.tap("Đăng ký"));
    ASSERT_TRUE(player.reads("thành công"));
    ASSERT_TRUE(player.tap("OK"));
    // Only the password is typed; the name has to be there already, in small letters, as the
    // caption of the next button shows.
    player.typeInto(player.client().loginScreen->passwordField, "MotHai3");
    ASSERT_TRUE(player.tap("OK"));
    ASSERT_TRUE(player.tap("Chơi TK: binh_an"));
    ASSERT_TRUE(player.sees(*player.client().createCharScreen));

    // Gives the account a character, so the next start has to end at the choice of characters and
    // no longer at their creation.
    addPlayer("binh_an", "MotHai3");
    server->misbehave(Cmd::resourceData, Fault::silence);  // nothing is downloaded twice
    player.startGame();
    ASSERT_TRUE(player.tap("Chơi TK: binh_an"));
    EXPECT_TRUE(player.sees(*player.client().selectCharScreen));
}

TEST_F(LoginRoad, AWrongPasswordIsToldAndTypedAgain) {
    addPlayer("binhan", "MotHai3");
    firstStart();
    typeLogin("binhan", "saiRoi");
    ASSERT_TRUE(player.tap("Chơi TK: binhan"));
    ASSERT_TRUE(player.reads("không đúng"));
    ASSERT_TRUE(player.tap("OK"));
    ASSERT_TRUE(player.tap("Đổi tài khoản"));
    // The password is typed in two halves, with a lost line and 61 seconds between them. Field and
    // focus have to survive both, so that the 3 completes MotHai3.
    player.typeInto(player.client().loginScreen->passwordField, "MotHai");
    player.client().requests->selectMenuEntry(0);  // the server has asked him something, too
    hangUp();
    player.host->pass(61000);  // he takes his time
    player.host->type("3");
    ASSERT_TRUE(player.tap("OK"));
    ASSERT_TRUE(player.tap("Chơi TK: binhan"));
    EXPECT_TRUE(player.sees(*player.client().selectCharScreen));
}

TEST_F(LoginRoad, AServerThatGoesWhileThePlayerWaitsIsToldAndFoundAgain) {
    firstStart();
    typeLogin("binhan", "MotHai3");
    // Leaves the client waiting for its data, so that the server can vanish in the middle of
    // loading.
    server->misbehave(Cmd::dataMessage, Fault::silence);
    ASSERT_TRUE(player.tap("Chơi TK: binhan"));
    player.host->step(50);
    EXPECT_TRUE(player.client().players->mapLoading);
    server.reset();
    // The message has to be closed by the player: it must still be there to tap after 200 steps.
    // It is needed twice, as the second attempt meets no server either.
    const auto readAndClose = [&] {
        ASSERT_TRUE(player.reads("Máy chủ tắt hoặc mất sóng"));
        player.host->step(200);  // it stays until it is read
        ASSERT_TRUE(player.tap("OK"));
    };
    readAndClose();
    ASSERT_TRUE(player.tap("Chơi TK: binhan"));
    readAndClose();
    server = std::make_unique<practice::Server>(
        practice::ServerOptions{.port = player.port, .resources = RESOURCE_FOLDER});
    addPlayer("binhan", "MotHai3");
    ASSERT_TRUE(player.tap("Chơi TK: binhan"));
    EXPECT_TRUE(player.sees(*player.client().selectCharScreen));
}

TEST_F(LoginRoad, ADownloadThatWasCutBeginsAgainAtTheNextStart) {
    // So many answers get through before the silence begins, enough for the progress to rise above
    // 0 but not to finish.
    constexpr int versionBeginAndOnePart = 3;
    const auto beginToDownload = [&](Player& who) {
        server->misbehave(Cmd::resource, Fault::silence, versionBeginAndOnePart);
        firstStart(who);
        ASSERT_TRUE(who.host->stepUntil([&] { return who.client().download->downloadPercent() > 0; }));
    };
    // A second player for the case where the connection stays open and merely nothing more comes.
    // The fixture's own player then gets the case where it is closed. Both have to be told to
    // start again.
    Player other(player.port);
    beginToDownload(other);
    EXPECT_TRUE(other.reads("khởi động lại game")) << "the line is dead, but nobody says so";
    beginToDownload(player);
    server->closeAll();
    ASSERT_TRUE(player.reads("khởi động lại game"));
    // Ends the fault before the next start, which has to offer the download once more and finish
    // it.
    server->behave();
    player.host->step(200);
    ASSERT_TRUE(player.tap("OK"));
    EXPECT_TRUE(player.host->machine.window->quitRequested());

    player.startGame();
    ASSERT_TRUE(player.tap("Tải dữ liệu"));
    EXPECT_TRUE(player.tap("Tạo tài khoản"));
}

TEST_F(LoginRoad, AGuestComesBack) {
    firstStart();
    ASSERT_TRUE(player.tap("Đổi tài khoản"));
    ByteWriter guest;
    // The server makes up the guest's name, and the client has to keep it: after the restart it
    // stands on the button. As the guest has no character yet, both ways end at the creation of
    // one.
    server->run([&] { guest.writeUTF(server->accounts.addGuest()); });
    server->sendToAll(Cmd::guestAccount, guest.toByteArray());
    ASSERT_TRUE(player.sees(*player.client().createCharScreen));
    player.startGame();
    ASSERT_TRUE(player.tap("Chơi TK: khach1"));
    EXPECT_TRUE(player.sees(*player.client().createCharScreen));
}

TEST_F(LoginRoad, TheAutomaticLoginLeadsBackIntoTheWorld) {
    enterWorld();
    ClientInstance& client = player.client();
    client.modActions->chat("alogin");
    server->closeAll();
    // Waits until he has left the world, or the next line would be satisfied before anything had
    // happened.
    ASSERT_TRUE(player.host->stepUntil([&] { return client.dialogs->currentScreen != client.world.get(); }));
    EXPECT_TRUE(player.sees(*client.world));
    EXPECT_TRUE(player.host->stepUntil([&] { return !client.players->mapLoading; }));
}

TEST_F(LoginRoad, AnOrderedChangeOfServerEndsAtTheCharacters) {
    addPlayer("binhan", "MotHai3");
    firstStart();
    typeLogin("binhan", "MotHai3");
    ASSERT_TRUE(player.tap("Chơi TK: binhan"));
    ASSERT_TRUE(player.sees(*player.client().selectCharScreen));
    server->sendToAll(Cmd::chooseServer, {0});
    // Both screens have to be seen in this order: first back to the menu, then on to the
    // characters without a tap.
    ASSERT_TRUE(player.sees(*player.client().startMenuScreen));
    ASSERT_TRUE(player.sees(*player.client().selectCharScreen));
    player.host->step(200);
    EXPECT_TRUE(player.sees(*player.client().selectCharScreen)) << "the version answer comes behind the list";
}

TEST_F(LoginRoad, TheLampWaitsForTheServersAnswer) {
    // Listens on a free port chosen by the system but never accepts. The system completes the
    // connection by itself, so the client is connected to somebody who says nothing, and that must
    // not count as reached.
    platform::TcpListener silent(0);
    Player visitor(silent.port());
    visitor.startGame();
    ASSERT_TRUE(visitor.tap("Sen"));
    ASSERT_TRUE(visitor.host->stepUntil([&] { return visitor.client().mainSession->isConnected(); }));
    visitor.host->step(100);
    EXPECT_EQ(visitor.client().serverLink->connectState(), ConnectState::connecting);
}

TEST_F(LoginRoad, AServerThatHungGetsTheFirstLoginAfterwards) {
    firstStart();
    typeLogin("binhan", "MotHai3");
    server.reset();
    ASSERT_TRUE(player.reads("Máy chủ tắt hoặc mất sóng"));
    ASSERT_TRUE(player.tap("OK"));
    // Lives outside the block, so that the accepted connection stays open and mute when the
    // listener is gone. The listener has to go, since the new server needs its port.
    std::shared_ptr<platform::TcpSocket> unheard;
    {
        platform::TcpListener hanging(player.port);
        // Nobody taps here: the client has to call again by itself.
        ASSERT_TRUE(until([&] { return client().mainSession->isConnected(); }));
        unheard = hanging.accept();
    }
    // Time enough on the mute line. The first tap on the login afterwards has to reach the new
    // server all the same.
    player.host->step(300);
    server = std::make_unique<practice::Server>(
        practice::ServerOptions{.port = player.port, .resources = RESOURCE_FOLDER});
    addPlayer("binhan", "MotHai3");
    ASSERT_TRUE(player.tap("Chơi TK: binhan"));
    EXPECT_TRUE(player.sees(*client().selectCharScreen));
}

TEST_F(LoginRoad, AServerThatComesUpLaterIsFoundBeforeThereIsAnyData) {
    // Read while the server still exists; the later one must be found at the same port.
    const int port = server->port();
    server.reset();
    player.startGame();
    Login& login = *player.client().login;
    login.autoLogin = true;  // which tries without end, but not for who chooses a server himself
    login.autoLoginTarget = std::make_shared<AutoLoginTarget>("binhan", 0, player.client().now());
    ASSERT_TRUE(player.tap("Sen"));
    ASSERT_TRUE(player.reads("Máy chủ tắt hoặc mất sóng"));
    ASSERT_TRUE(player.tap("OK"));
    server = std::make_unique<practice::Server>(
        practice::ServerOptions{.port = port, .resources = RESOURCE_FOLDER});
    const ResourceDownload& download = *player.client().download;
    // The client has found the server by itself and asks about the download. After the refusal it
    // must not connect again just to repeat the offer.
    ASSERT_TRUE(player.host->stepUntil([&] { return download.offerPending(); }));
    player.client().startMenuScreen->perform(startMenuAction::cancelDownload, {});
    player.host->step(600);
    EXPECT_FALSE(player.client().mainSession->isUnderWay()) << "who doesn't want it isn't offered it again";
}

TEST_F(LoginRoad, AServerThatTalksWithoutEndIsLeftAndAnotherOneChosen) {
    firstStart();
    ASSERT_TRUE(player.sees(*player.client().startMenuScreen));
    ASSERT_TRUE(player.host->stepUntil([&] { return player.client().startMenuScreen->menuMode(); }));
    // The text is preceded by its length in two bytes, here 0 and 2 for two letters.
    const auto talk = [&] { server->sendToAll(Cmd::serverMessage, {0, 2, 'H', 'i'}); };
    player.host->afterFrame = talk;
    const ServerConnection& line = *player.client().mainSession;
    ASSERT_TRUE(player.reads("Hi"));
    // The server doesn't hang up here, so it has to be the client that leaves.
    ASSERT_TRUE(player.host->stepUntil([&] { return !line.isConnected(); }));
    ASSERT_TRUE(player.tap("OK"));
    player.host->machine.window->setSize(1, 1);  // nobody looks at the pictures
    player.host->step(3500);
    player.host->machine.window->setSize(1024, 600);
    EXPECT_FALSE(line.isUnderWay()) << "nobody calls it back";
    ASSERT_TRUE(player.tap("Máy chủ: Sen"));
    // A choice by the player's own hand counts more than the earlier decision to stay away.
    ASSERT_TRUE(player.tap("Sen"));
    EXPECT_TRUE(player.reads("Hi")) << "he wants to hear it once more";

    player.startGame();
    // The hook is set again after the start, and the client is fetched from player each time from
    // here on, as the reference above belongs to the start before.
    player.host->afterFrame = talk;
    ASSERT_TRUE(player.reads("Hi"));
    const Dialogs& dialogs = *player.client().dialogs;
    // Closes whatever dialog comes up while it waits. It is over when the menu is free, no dialog
    // is open and the line is down, all at the same time.
    ASSERT_TRUE(player.host->stepUntil([&] {
        if (dialogs.currentDialog) player.tap("OK");  // also the word that the line is lost
        return dialogs.currentScreen == player.client().startMenuScreen.get() && !dialogs.currentDialog &&
               !player.client().mainSession->isConnected();
    }));
    EXPECT_TRUE(player.tap("Máy chủ: Sen"));
}

TEST_F(LoginRoad, AServerWithSeveralWordsForEverybodyIsNoTalker) {
    enterWorld();
    client().login->autoLogin = true;
    client().login->autoLoginTarget =
        std::make_shared<AutoLoginTarget>("binhan", me().charId, client().now());
    bool isClosed = true;
    // Holds the sessions themselves, which keeps them alive, so a new session can't be mistaken
    // for an old one at the same address.
    std::set<std::shared_ptr<practice::Session>> greeted;
    player.host->afterFrame = [&] {
        server->run([&] {
            for (const auto& session : server->sessions) {
                // Skips sessions on which the client hasn't spoken yet and those already greeted.
                // While the server is closed, a session gets one word and is hung up on; later it
                // gets six and stays open.
                if (session->said == 0 || !greeted.insert(session).second) continue;
                for (int i = 0; i < (isClosed ? 1 : 6); ++i) session->tell("Bảo trì đến 8 giờ");
                if (isClosed) session->close();
            }
        });
    };
    // The session he was playing in and six returns. The words add up over these calls, yet six
    // more at the next one must not make the client give up.
    ASSERT_TRUE(until([&] { return greeted.size() == 7; })) << "the client comes back each time";
    isClosed = false;
    ASSERT_TRUE(until([&] { return client().dialogs->isWorldShown(); }));
}

TEST_F(LoginRoad, TheSecondServerChangesWithTheGameServer) {
    // Without an argument it starts a second server; with one, a game server whose key reply names
    // that second server's port and tells the client to connect there. The second ones therefore
    // have to be started first.
    const auto start = [](const practice::Server* second) {
        practice::ServerOptions options{.resources = RESOURCE_FOLDER};
        if (!second) options.kind = ConnectionKind::second;
        if (second) {
            options.keyReply.secondHost = "127.0.0.1";
            options.keyReply.secondPort = second->port();
            options.keyReply.connectSecond = true;
        }
        return std::make_unique<practice::Server>(options);
    };
    const auto senSecond = start(nullptr), maiSecond = start(nullptr);
    const auto sen = start(senSecond.get()), mai = start(maiSecond.get());
    const auto address = [](const practice::Server& of) { return "127.0.0.1:" + std::to_string(of.port()); };
    Player visitor(sen->port());
    // An answer alone isn't enough, as the old connection may have had one, too. The address shows
    // which server it came from.
    const auto seesSecond = [&](const practice::Server& second) {
        const ServerConnection& session = *visitor.client().secondSession;
        return visitor.host->stepUntil(
            [&] { return session.hasAnswered() && session.address() == address(second); });
    };
    visitor.startGame();
    ASSERT_TRUE(visitor.tap("Sen"));
    ASSERT_TRUE(visitor.tap("Tải dữ liệu"));
    ASSERT_TRUE(seesSecond(*senSecond));
    ASSERT_TRUE(visitor.sees(*visitor.client().startMenuScreen));
    // Gives the client both servers under their names, so that the next taps can change from one
    // to the other.
    visitor.client().serverList->parseServerEntries("Sen:" + address(*sen) + ":0,Mai:" + address(*mai) +
                                                    ":0,0,0");
    ASSERT_TRUE(visitor.tap("Máy chủ: Sen"));
    ASSERT_TRUE(visitor.tap("Mai"));
    EXPECT_TRUE(seesSecond(*maiSecond));
    EXPECT_TRUE(visitor.tap("Tạo tài khoản")) << "nothing has to be downloaded again";
}

TEST_F(LoginRoad, AGuestWhoWantsToKeepHisAccountFindsTheRegistration) {
    constexpr int captchaHeight = 24;
    enterWorld();
    ClientInstance& client = player.client();
    client.settingsActions->logoutToLogin();
    ASSERT_TRUE(player.sees(*client.registerScreen));
    ASSERT_TRUE(player.host->stepUntil([&] { return client.registerScreen->captchaImage != nullptr; }));
    EXPECT_EQ(client.registerScreen->captchaImage->getHeight(), captchaHeight)
        << "the server has to know the client's zoom before it draws";
    // The screen has to stay, and nothing that arrives late may lead him away from it.
    player.host->step(200);
    EXPECT_TRUE(client.dialogs->currentScreen == client.registerScreen.get());
}

TEST_F(LoginRoad, WhoIsSentToTheRegistrationComesBackAsSomebodyElse) {
    enterWorld();
    ClientInstance& client = player.client();
    const auto hasClan = [&] { return client.players->getMyCharacter()->clan != nullptr; };
    // Founded directly on the server, with the player's own id as leader, and then sent to the
    // client. He now has something that the next character must not inherit.
    server->run([&] {
        practice::Visitor& leader = *server->sessions.front()->visitor;
        leader.clan = server->clans.found("Mây Trắng", 1, leader.id).id;
        practice::sendOwnClan(*server->sessions.front());
    });
    ASSERT_TRUE(player.host->stepUntil(hasClan));
    // Opened so that the end of the test can tell whether changing the account closes it.
    client.panel->openMainPanel();
    client.panel->show();
    server->sendToAll(Cmd::openRegistration, {0});
    ASSERT_TRUE(player.tap("Quay lại"));
    addPlayer("nguoimoi", "MotHai3", "Mai");
    typeLogin("nguoimoi", "MotHai3");
    enterAgain(player, "nguoimoi");
    // Gives late messages time to arrive before checking that neither the panel nor the clan of
    // the earlier character is left.
    player.host->step(100);
    EXPECT_FALSE(client.panel->isShown || hasClan());
    EXPECT_EQ(client.players->getMyCharacter()->name, "Mai");
}
