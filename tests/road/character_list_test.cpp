#include <gtest/gtest.h>

#include "host/canvas_controller.h"
#include "net/server_connection.h"
#include "practice/server.h"
#include "practice/world_tables.h"
#include "protocol/command_codes.h"
#include "protocol/request_sender.h"
#include "screens/login_form_screen.h"
#include "screens/select_char_screen.h"
#include "tests/support/headless_client.h"
#include "world/game_data.h"

namespace {

bool isUpdating(const ClientInstance& client) {
    const LoginFormScreen& login = *client.loginScreen;
    return !client.gameData->isUpToDate() || login.pendingData || login.pendingItems ||
           login.pendingMapTemplates || login.pendingSkills;
}

}  // namespace

TEST(CharacterList, IsReachedWithAndWithoutADownload) {
    practice::Server server({.resources = RESOURCE_FOLDER});
    server.run([&] {
        practice::Account& account = *server.accounts.enter("binh", "mot hai");
        for (const int race : {0, 2})
            server.accounts.addPlayer(account, "Sương " + std::to_string(race), race, 6);
    });
    const ScratchFolder folder;
    for (const bool isFirst : {true, false}) {
        SCOPED_TRACE(isFirst);
        HeadlessApp host(folder.path);
        ClientInstance& client = host.start();
        client.mainSession->connect("127.0.0.1", server.port());
        ASSERT_TRUE(host.stepUntil([&] { return client.mainSession->isConnected(); }));
        client.requests->login("binh", "mot hai", "5.0.0", LoginKind::account);
        ASSERT_TRUE(host.stepUntil([&] { return client.gameData->announced.data && !isUpdating(client); }));
        client.requests->selectCharacterDefault();
        const std::vector<CharacterEntry>& list = client.selectCharScreen->characterList;
        ASSERT_TRUE(host.stepUntil([&] { return !list.empty(); }));
        ASSERT_EQ(list.size(), 2u);
        EXPECT_EQ(list[1].name, "Sương 2");
        EXPECT_EQ(list[1].race, 2);
        EXPECT_EQ(client.gameData->skillAnimations.size(), practice::skillCount());
        server.misbehave(Cmd::resourceData, practice::Fault::silence);  // nobody needs it again
    }
}
