/*
 * Pairs a practice server with a player and takes that player through the front screens into the
 * world. The way is fixed: the account is made on the server, the client picks the server and
 * loads its data, the login is typed and the character chosen. The login steps also accept another
 * Player, for tests that need a client of their own. What the server holds is changed through its
 * run.
 */
#pragma once

#include <gtest/gtest.h>

#include <memory>
#include <string>

#include "practice/server/server.h"
#include "screens/front/login_form_screen.h"
#include "screens/world/world_screen.h"
#include "tests/road/player.h"
#include "world/people/players.h"

/// A player, and the server that it finds.
class Road : public testing::Test {
protected:
    void addPlayer(const std::string& account, const std::string& password,
                   const std::string& name = "Sương") {
        server->run(
            [&] { server->accounts.addPlayer(*server->accounts.enter(account, password), name, 1, 9); });
    }
    void firstStart() { firstStart(player); }
    // ASSERT_TRUE returns from the function it stands in, which is why these helpers return void.
    static void firstStart(Player& who) {
        who.startGame();
        ASSERT_TRUE(who.tap("Sen"));
        ASSERT_TRUE(who.tap("Tải dữ liệu"));
    }
    void typeLogin(const std::string& account, const std::string& password) {
        typeLogin(player, account, password);
    }
    static void typeLogin(Player& who, const std::string& account, const std::string& password) {
        ASSERT_TRUE(who.tap("Đổi tài khoản"));
        who.typeInto(who.client().loginScreen->accountField, account);
        who.typeInto(who.client().loginScreen->passwordField, password);
        ASSERT_TRUE(who.tap("OK"));
    }
    void enterWorld() { enterWorld(player, "binhan"); }
    // The account is made on the fixture's current server, so the given player must have been
    // built with that server's port.
    void enterWorld(Player& who, const std::string& account) {
        const std::string password = "MotHai3";
        addPlayer(account, password);
        firstStart(who);
        typeLogin(who, account, password);
        enterAgain(who, account);
    }
    // Types no password: it begins at the button that bears the account's name, which is there
    // after typeLogin.
    static void enterAgain(Player& who, const std::string& account) {
        ASSERT_TRUE(who.tap("Chơi TK: " + account));
        const SelectCharScreen& selection = *who.client().selectCharScreen;
        ASSERT_TRUE(who.sees(selection));
        who.host->step(12);  // he looks first
        who.host->tap(selection.rowCommands[0]->x + 30, selection.rowCommands[0]->y + 10);
        ASSERT_TRUE(who.sees(*who.client().world));
    }

    // Steps the fixture's own player only. A test with another Player has to wait through that
    // one's host.
    template <class Condition>
    bool until(Condition isSo, int mostSteps = 6000) {
        return player.host->stepUntil(isSo, mostSteps);
    }
    ClientInstance& client() { return player.client(); }
    Character& me() { return *client().players->getMyCharacter(); }

    // Must stand before player, whose initialiser reads the port. Replacing the server later does
    // not change the port that player already holds.
    std::unique_ptr<practice::Server> server =
        std::make_unique<practice::Server>(practice::ServerOptions{.resources = RESOURCE_FOLDER});
    Player player{server->port()};
};
