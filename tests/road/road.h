#pragma once

#include <gtest/gtest.h>

#include <memory>
#include <string>

#include "practice/server.h"
#include "screens/login_form_screen.h"
#include "screens/world_screen.h"
#include "tests/road/player.h"

/// A player, and the server that it finds.
class Road : public testing::Test {
protected:
    void addPlayer(const std::string& account, const std::string& password) {
        server->run(
            [&] { server->accounts.addPlayer(*server->accounts.enter(account, password), "Sương", 1, 9); });
    }
    void firstStart() {
        player.startGame();
        ASSERT_TRUE(player.tap("Sen"));
        ASSERT_TRUE(player.tap("Tải dữ liệu"));
    }
    void typeLogin(const std::string& account, const std::string& password) {
        ASSERT_TRUE(player.tap("Đổi tài khoản"));
        player.typeInto(player.client().loginScreen->accountField, account);
        player.typeInto(player.client().loginScreen->passwordField, password);
        ASSERT_TRUE(player.tap("OK"));
    }
    void enterWorld() {
        addPlayer("binhan", "MotHai3");
        firstStart();
        typeLogin("binhan", "MotHai3");
        ASSERT_TRUE(player.tap("Chơi TK: binhan"));
        const SelectCharScreen& selection = *player.client().selectCharScreen;
        ASSERT_TRUE(player.sees(selection));
        player.host->tap(selection.rowCommands[0]->x + 30, selection.rowCommands[0]->y + 10);
        ASSERT_TRUE(player.sees(*player.client().world));
    }

    std::unique_ptr<practice::Server> server =
        std::make_unique<practice::Server>(practice::ServerOptions{.resources = RESOURCE_FOLDER});
    Player player{server->port()};
};
