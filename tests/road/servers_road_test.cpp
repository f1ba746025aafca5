/*
 * Sends a player from one server to another and follows the login there. The first server is told
 * of the second as its neighbour, a client enters the first, and the server then sends it on. What
 * happens on the second is read through that server's run while the client is stepped.
 */
#include "gfx/stored_image_cache.h"
#include "practice/server/requests.h"
#include "practice/server/session.h"
#include "tests/road/road.h"

TEST_F(Road, AnotherWorldTakesThePlayerIn) {
    // Comes first because its port goes into the options of the other one. The fixture's player
    // still has the port of the replaced server, hence the traveller.
    practice::Server other({.resources = RESOURCE_FOLDER});
    server = std::make_unique<practice::Server>(
        practice::ServerOptions{.resources = RESOURCE_FOLDER, .neighbour = other.port()});
    Player traveller(server->port());
    enterWorld(traveller, "binhan");
    const auto hasPicture = [&] {
        return traveller.client().storedImages->storedImages.get("seen") != nullptr;
    };
    // Asked for so that the cache has something to lose when the server changes.
    traveller.client().storedImages->getStoredImage("seen");
    server->run([&] { practice::sendToNeighbour(*server->sessions.front()); });
    const auto isThere = [&](auto condition) {
        return traveller.host->stepUntil([&] {
            bool isSo = false;
            other.run([&] { isSo = condition(); });
            return isSo;
        });
    };
    ASSERT_TRUE(isThere([&] { return !other.sessions.empty(); }));
    EXPECT_TRUE(traveller.host->stepUntil([&] { return !hasPicture(); })) << "the pictures of the first one";
    ASSERT_TRUE(traveller.tap("Chơi TK: binhan")) << "a server that is new to him gets no password unasked";
    ASSERT_TRUE(traveller.tap("Có"));
    // The test never adds this account to the second server, so finding it there shows that the
    // login arrived.
    EXPECT_TRUE(isThere([&] { return other.accounts.all.contains("binhan"); }));
}
