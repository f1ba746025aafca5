/*
 * Takes a client from connecting to the character list or the creation screen, against a practice
 * server running in the same test. The helper reach performs the login in its required order:
 * connect, log in, finish the updates, then ask for the characters. Both tests start a second
 * client on the same scratch folder, so whatever the first one stored there is at hand for the
 * next. Server state is touched through server.run.
 */
#include <gtest/gtest.h>

#include "net/server_connection.h"
#include "practice/server/server.h"
#include "practice/world/tables.h"
#include "requests/command_codes.h"
#include "requests/request_sender.h"
#include "screens/front/create_char_screen.h"
#include "screens/front/select_char_screen.h"
#include "screens/world/world_screen.h"
#include "session/login.h"
#include "tests/support/headless_client.h"
#include "ui/command.h"
#include "ui/dialogs.h"
#include "world/data/game_data.h"

namespace {

// True while game data is out of date or any of the four login parts is still pending; one of them
// is enough to keep the login waiting.
bool isUpdating(const ClientInstance& client) {
    const Login& login = *client.login;
    return !client.gameData->isUpToDate() || login.pendingData || login.pendingItems ||
           login.pendingMapTemplates || login.pendingSkills;
}

/// Logs in and waits for the screen that the server answers with.
void reach(HeadlessApp& host, const practice::Server& server, const std::string& account,
           const Screen& screen) {
    ClientInstance& client = host.client();
    client.mainSession->connect("127.0.0.1", server.port());
    ASSERT_TRUE(host.stepUntil([&] { return client.mainSession->isConnected(); }));
    client.requests->login(account, "mot hai", "5.0.0", LoginKind::account);
    // The announcement is awaited as well, because a client that has heard nothing yet could
    // otherwise pass for one that has finished updating.
    ASSERT_TRUE(host.stepUntil([&] { return client.gameData->announced.data && !isUpdating(client); }));
    client.requests->selectCharacterDefault();
    // Screens are compared by address, so the caller must pass a screen belonging to this same
    // host's client.
    ASSERT_TRUE(host.stepUntil([&] { return client.dialogs->currentScreen == &screen; }));
}

}  // namespace

TEST(CharacterList, IsReachedWithAndWithoutADownload) {
    practice::Server server({.resources = RESOURCE_FOLDER});
    server.run([&] {
        practice::Account& account = *server.accounts.enter("binh", "mot hai");
        for (const int race : {0, 2})
            server.accounts.addPlayer(account, "Sương " + std::to_string(race), race, 6);
    });
    // Declared outside the loop so that both rounds share it: the first round starts with an empty
    // folder, the second with what the first left.
    const ScratchFolder folder;
    for (const bool isFirst : {true, false}) {
        SCOPED_TRACE(isFirst);
        HeadlessApp host(folder.path);
        ClientInstance& client = host.start();
        reach(host, server, "binh", *client.selectCharScreen);
        const std::vector<CharacterEntry>& list = client.selectCharScreen->characterList;
        ASSERT_EQ(list.size(), 2u);
        EXPECT_EQ(list[1].name, "Sương 2");
        EXPECT_EQ(list[1].race, 2);
        EXPECT_EQ(client.gameData->skillAnimations.size(), practice::skillCount());
        // Set at the end of the first round, so the second login has to reach the list with this
        // command unanswered.
        server.misbehave(Cmd::resourceData, practice::Fault::silence);  // nobody needs it again
    }
}

TEST(CharacterList, HoldsTheCharacterThatANewPlayerMade) {
    practice::Server server({.resources = RESOURCE_FOLDER});
    const ScratchFolder folder;
    // Lives outside the block because the server's copy of the character is compared after the
    // wait; an id of 0 means that none has been made yet.
    practice::Player made;
    {
        // The block ends this client before the second one starts, so the list further down comes
        // from a new login.
        HeadlessApp host(folder.path);
        const CreateCharScreen& creation = *host.start().createCharScreen;
        reach(host, server, "moi", creation);
        host.type("Sương Mai");
        host.tap(creation.boxX + 140, creation.boxY + 35);
        host.key(platform::Key::enter);
        ASSERT_TRUE(host.stepUntil([&] {
            server.run([&] {
                const auto& players = server.accounts.enter("moi", "mot hai")->players;
                if (!players.empty()) made = players.front();
            });
            return made.id != 0;
        }));
        EXPECT_EQ(made.name, "Sương Mai");
        EXPECT_EQ(made.race, creation.race);
        // Race and hair style are read from the screen instead of being fixed here, so the check
        // follows whatever the screen had selected.
        EXPECT_EQ(made.head, CreateCharScreen::headIds[creation.race][creation.hairStyle]);
    }
    HeadlessApp host(folder.path);
    ClientInstance& client = host.start();
    const SelectCharScreen& selection = *client.selectCharScreen;
    reach(host, server, "moi", selection);
    ASSERT_EQ(selection.characterList.size(), 1u);
    EXPECT_EQ(selection.characterList[0].name, "Sương Mai");
    host.step(12);  // he looks first
    host.tap(selection.rowCommands[0]->x + 30, selection.rowCommands[0]->y + 10);
    EXPECT_TRUE(host.stepUntil([&] { return client.dialogs->currentScreen == client.world.get(); }));
}
