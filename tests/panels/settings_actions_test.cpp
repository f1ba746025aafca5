/*
 * Flips settings and rebuilds the menus on a headless client, then looks at both places where the
 * result ends up: the record store, which keeps the switches, and the shared panel lists, which
 * hold the rows to show. Each test starts from a new client. The fixture marks the texts as loaded
 * beforehand, since the settings list is not built without them.
 */
#include <gtest/gtest.h>

#include "base/game_sound.h"
#include "base/record_store.h"
#include "gfx/text_table.h"
#include "panels/panel_shared.h"
#include "panels/settings_actions.h"
#include "screens/world/world_screen.h"
#include "session/login.h"
#include "tests/support/headless_client.h"
#include "world/data/task_record.h"
#include "world/people/character.h"
#include "world/people/players.h"

namespace {

class SettingsActionsTest : public testing::Test {
protected:
    SettingsActionsTest() {
        client.texts->fillTexts();
        client.texts->textsLoaded = true;
    }

    HeadlessApp host;
    ClientInstance& client = host.client();
    SettingsActions& settings = *client.settingsActions;
    PanelShared& lists = *client.panelShared;
    CharacterPtr player = client.players->getMyCharacter();
};

TEST_F(SettingsActionsTest, SwitchesAreStoredAndShown) {
    settings.toggleSound();
    EXPECT_EQ(client.records->loadInt("isPlaySound"), 0);
    EXPECT_EQ(lists.settingTexts[0], "[  ]   Âm thanh");
    settings.toggleSound();
    EXPECT_EQ(client.records->loadInt("isPlaySound"), 1);
    EXPECT_EQ(lists.settingTexts[0], "[x]   Âm thanh");

    settings.toggleServerNotices();
    EXPECT_FALSE(client.world->ticker.shown);
    EXPECT_EQ(client.records->loadInt("serverchat"), 1) << "1 hides them";

    client.texts->textsLoaded = false;
    // With the sound now off, a rebuilt row would read "[  ]", so the old "[x]" proves that the
    // list was left alone.
    client.sound->soundOn = false;
    settings.buildSettingsList();
    EXPECT_EQ(lists.settingTexts[0], "[x]   Âm thanh") << "no list without its texts";
}

TEST_F(SettingsActionsTest, FunctionsDependOnThePlayer) {
    settings.buildMainMenuList();
    EXPECT_EQ(lists.functions.size(), 9u);

    player->extraStatsKnown = player->hasDisciple = player->hasSecondDisciple = true;
    client.login->guestLogin = settings.deleteAccountAllowed = true;
    player->task = std::make_shared<TaskRecord>();
    player->task->taskId = 1;
    settings.buildMainMenuList();
    // Of the rows that the flags above open, four join the nine while the task id is 1. The fifth
    // waits for id 2, and deleting the account still comes last.
    EXPECT_EQ(lists.functions.size(), 13u) << "too early to register";
    player->task->taskId = 2;
    settings.buildMainMenuList();
    ASSERT_EQ(lists.functions.size(), 14u);
    EXPECT_EQ(lists.functions.back(), PanelFunction::deleteAccount);
    EXPECT_EQ(lists.functionTexts.back(), "Xóa tài khoản");
}

}  // namespace
