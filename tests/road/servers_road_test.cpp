#include "practice/server/requests.h"
#include "practice/server/session.h"
#include "tests/road/road.h"

TEST_F(Road, AnotherWorldTakesThePlayerIn) {
    practice::Server other({.resources = RESOURCE_FOLDER});
    server = std::make_unique<practice::Server>(
        practice::ServerOptions{.resources = RESOURCE_FOLDER, .neighbour = other.port()});
    Player traveller(server->port());
    enterWorld(traveller, "binhan");
    server->run([&] { practice::sendToNeighbour(*server->sessions.front()); });
    const auto isThere = [&](auto condition) {
        return traveller.host->stepUntil([&] {
            bool isSo = false;
            other.run([&] { isSo = condition(); });
            return isSo;
        });
    };
    ASSERT_TRUE(isThere([&] { return !other.sessions.empty(); }));
    ASSERT_TRUE(traveller.tap("Chơi TK: binhan")) << "a server that is new to him gets no password unasked";
    ASSERT_TRUE(traveller.tap("Có"));
    EXPECT_TRUE(isThere([&] { return other.accounts.all.contains("binhan"); }));
}
