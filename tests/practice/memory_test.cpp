/*
 * Fills a practice world, copies its folder while the server still runs, and checks what a second
 * server reads from the copy. It also starts servers on a database file that is garbage, and on
 * one that another server still holds. Restart does the second start in both cases: it collects
 * the log and copies what it finds inside server.run. The tests read those copies right after run
 * returns, so they count on run having carried out its function by then.
 */
#include "practice/server/memory.h"

#include <gtest/gtest.h>

#include <filesystem>
#include <fstream>

#include "practice/server/server.h"
#include "tests/platform/temporary_folder.h"
#include "tests/support/practice_road.h"

namespace {

namespace fs = std::filesystem;

/// What a server that starts on a folder knows.
struct Restart {
    explicit Restart(const std::string& folder)
        : server({.data = folder, .log = [this](const std::string& line) { lines += line + "\n"; }}) {
        server.run([this] {
            if (const practice::Account* account = server.accounts.enter("road", "road"))
                players = account->players;
            // The name differs only in its capital letter, the password altogether. An entry here
            // would mean that the passwords were lost on the way to the disk.
            isOpenToAll = server.accounts.enter("Road", "another") != nullptr;
        });
    }
    std::deque<practice::Player> players;
    bool isOpenToAll = false;
    std::string lines;
    // Stands last because the log function writes to lines, perhaps while the server is still
    // being built. Members are built in this order and destroyed in reverse, so lines outlives the
    // server.
    practice::Server server;
};

}  // namespace

TEST(PracticeMemory, PlayersAndClansOutliveAKilledServer) {
    const TemporaryFolder folder, rest;
    practice::Server server({.resources = RESOURCE_FOLDER, .data = folder.path});
    BareCaller caller(server);
    messagesToTheWorld(caller);
    server.run([&] {
        practice::Player& player = server.accounts.all.at("road").players.front();
        // Too large for 32 bits, which end at 4,294,967,295, so a narrower column or field would
        // show. The values below do the same for a sign (-1), a byte above 127 (200) and quotes
        // with a line break in a name.
        player.gold = 5'000'000'000;
        player.bag[3] = {62, 7, {{47, 3}, {50, -1}}};
        player.skillBar = {200, 0, 3};
        player.hunted = {{1, 4}, {5, 6}};
        player.progress = {1, 0, 2};
        server.clans.found("Hội \"Mới\"\nnhé", 3, player.id);
        server.clans.all.back().beansGiven = {{player.id, 4}};
        server.clans.all.back().notes = {{9, 0, player.id, "Sương Mai", "chào cả nhà", 0, 1'700'000'000}};
    });
    caller.ask(Cmd::finishLoadMap);
    // The answer is not waited for. The loop below asks until x is 500, and it would not end if
    // the move were refused.
    caller.ask(Cmd::playerMove, [](ByteWriter& out) { out.writeByte(0), out.writeShort(500); });

    // Its files as they are in the middle of it all are what a killed server leaves.
    bool hasMoved = false;
    while (!hasMoved) server.run([&] { hasMoved = server.accounts.all.at("road").players.front().x == 500; });
    // Saving and copying share one run, so nothing handled between two runs can get into the copy.
    // The copy goes to a folder of its own because the first server still holds its files.
    server.run([&] {
        server.save();
        fs::copy(folder.path, rest.path, fs::copy_options::recursive);
    });

    Restart again(rest.path);
    EXPECT_EQ(again.lines, "");
    EXPECT_FALSE(again.isOpenToAll);
    // An assertion, since front() on an empty deque is undefined.
    ASSERT_EQ(again.players.size(), 1u);
    const practice::Player* player = &again.players.front();
    EXPECT_EQ(player->name, "Sương Mai");
    EXPECT_EQ(player->gold, 5'000'000'000);
    EXPECT_EQ(player->bag[3].itemId, 62);
    EXPECT_EQ(player->bag[3].traits.back().value, -1);
    EXPECT_EQ(player->skillBar, (Bytes{200, 0, 3}));
    EXPECT_EQ(player->hunted, (std::map<int, int>{{1, 4}, {5, 6}}));
    EXPECT_EQ(player->progress.count, 2);
    EXPECT_EQ(player->x, 500);
    const practice::Clan* clan = again.server.clans.find(again.server.clans.clanOf(player->id));
    ASSERT_TRUE(clan);
    EXPECT_EQ(clan->name, "Hội \"Mới\"\nnhé");
    EXPECT_EQ(clan->beansGiven, (std::map<int, int>{{player->id, 4}}));
    EXPECT_EQ(clan->notes.front().text, "chào cả nhà");
    EXPECT_EQ(clan->notes.front().sentAt, 1'700'000'000);
    // The test never sets this counter. The 9 comes from the stored note, so that the next note
    // does not take a number already in use.
    EXPECT_EQ(again.server.clans.notes, 9);
    EXPECT_EQ(again.server.accounts.lastPlayerId, player->id);
}

TEST(PracticeMemory, ADamagedFileIsPutAsideAndABusyOneLeftAlone) {
    const TemporaryFolder folder;
    const std::string file = folder.path + "/practice-world.sqlite";
    std::ofstream(file) << "not a database, but long enough to look like one at a first glance, or not?";
    {
        // Stays alive to the end of the block, so the second server meets a file that is in use.
        // It has to start without the player and say so, yet leave the file where it is.
        Restart first(folder.path);
        EXPECT_NE(first.lines.find("damaged"), std::string::npos) << first.lines;
        EXPECT_TRUE(fs::exists(file + ".damaged-1"));
        EXPECT_EQ(fs::status(file).permissions(), fs::perms(0600)) << "password hashes stand in it";
        first.server.run([&] {
            first.server.accounts.addPlayer(*first.server.accounts.enter("road", "road"), "Sương", 1, 9);
            first.server.save();
        });
        Restart second(folder.path);
        EXPECT_NE(second.lines.find("forgotten"), std::string::npos) << second.lines;
        EXPECT_TRUE(second.players.empty());
    }
    // Both earlier servers are gone by now. The player added by the first is back, and no second
    // file was put aside, so being busy was not taken for damage.
    Restart third(folder.path);
    EXPECT_EQ(third.lines, "");
    EXPECT_EQ(third.players.size(), 1u);
    EXPECT_FALSE(fs::exists(file + ".damaged-2"));
}
