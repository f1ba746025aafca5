/*
 * Drives the mod's actions, chat commands and hot keys in a headless client and checks what they
 * leave behind: settings, menus, notices, stored records and sent requests. Most steps go through
 * perform(); menuOf() reads back the menu that an action opens, and answer() fills in the prompt
 * that an action leaves open. Menu entries are then performed by their index, so the order of the
 * entries is part of what is tested.
 */
#include <gtest/gtest.h>

#include "automation/add_on_buttons.h"
#include "automation/auto_features.h"
#include "automation/boss_notice.h"
#include "automation/mass_kill_settings.h"
#include "automation/mod_action_listener.h"
#include "automation/mod_hud.h"
#include "automation/mod_settings.h"
#include "automation/travel_controller.h"
#include "automation/travel_hooks.h"
#include "base/mod_config.h"
#include "base/record_store.h"
#include "base/text_scrambler.h"
#include "base/text_util.h"
#include "gfx/text_table.h"
#include "panels/game_panel.h"
#include "requests/command_codes.h"
#include "screens/lucky_wheel_screen.h"
#include "screens/world/world_screen.h"
#include "session/login.h"
#include "tests/support/headless_client.h"
#include "tests/support/sent_requests.h"
#include "ui/command.h"
#include "ui/dialogs.h"
#include "ui/menu.h"
#include "ui/mod_actions.h"
#include "ui/text_prompt.h"
#include "world/data/item.h"
#include "world/map/item_map.h"
#include "world/map/map_tiles.h"
#include "world/people/character.h"
#include "world/people/notice_controller.h"
#include "world/people/players.h"
#include "world/scene.h"

namespace {

// GoogleTest builds a new fixture for each test, so the switches that one test leaves on do not
// reach the next.
class ModActions : public testing::Test {
protected:
    // The tests compare captions and notices with literal Vietnamese texts, so the language is
    // fixed before the test body runs.
    ModActions() { client.texts->setLanguage(0); }

    void perform(int action, const CommandParam& param = {}) { client.modActions->perform(action, param); }
    /// The entries of the menu that the action opens; those with this action are performed.
    std::string menuOf(int action, const CommandParam& param = {}) {
        client.menu->showing = false;
        perform(action, param);
        std::string captions;
        // A bar follows each caption, the last one too: entries a and b give "a|b|", and a menu
        // without entries gives an empty string.
        for (const CommandPtr& command : client.menu->commands) captions += command->caption + "|";
        return captions;
    }
    /// As typed into the prompt that is open.
    void answer(const std::string& text) {
        EXPECT_TRUE(client.textPrompt->showing);
        client.textPrompt->field.setText(text);
        host.clock->advanceMs(2000);
        client.textPrompt->okCommand->perform();
    }

    // Members are initialised in the order of their declaration: start() needs the host, and the
    // references below it are taken from the client that start() returns. Moving one up would bind
    // it through something not yet set.
    HeadlessApp host;
    ClientInstance& client = host.start();
    SentRequests& sent = SentRequests::of(client);
    Character& me = *client.players->getMyCharacter();
    AutoFeatures& features = *client.autoFeatures;
    MassKillSettings& kill = *client.massKill;
};

// Starting one kind of killing has to end the other. The first massKill call is checked by its
// last notice, that killing players is now off; the switch for monsters is checked only after the
// second call.
TEST_F(ModActions, KillingMonstersAndPlayersExcludeEachOther) {
    perform(modAction::massKillPlayers);
    EXPECT_TRUE(kill.massKillPlayers);
    perform(modAction::massKill, 1);
    EXPECT_EQ(client.noticeMain->box.queue.back()->text, "Tàn sát người [Tắt]");
    perform(modAction::massKill, 1);
    EXPECT_TRUE(kill.massKill);
    EXPECT_FALSE(kill.massKillPlayers);
    perform(modAction::massKill);
    EXPECT_FALSE(kill.massKill);

    // goBack works as a toggle: the first call stores the current map and position, the second
    // drops them, and a map id of -1 means that no spot is stored.
    client.map->mapId = 5;
    me.x = 120;
    perform(modAction::goBack);
    EXPECT_EQ(kill.goBackMapId, 5);
    EXPECT_EQ(kill.goBackX, 120);
    perform(modAction::goBack);
    EXPECT_EQ(kill.goBackMapId, -1);
}

TEST_F(ModActions, MenusShowTheStateAndEachKindOnce) {
    // Two items on the ground share template id 60, so the menu must offer that kind once and not
    // once for each item.
    for (int i = 0; i < 2; ++i) {
        const auto item = std::make_shared<ItemMap>(client);
        const auto kind = std::make_shared<ItemTemplate>();
        kind->id = 60;
        kind->name = "Nước mát";
        item->itemTemplate = kind;
        client.scene->mapItems.push_back(item);
    }
    // The three switches stay in both menus. Before the choice the entry for the item stands in
    // front of them; afterwards that entry is gone and one that clears the list follows them.
    const std::string switches = "Tự động nhặt [Bật]|Nhặt tất cả [Bật]|Nhặt xa\n[Tắt]|";
    EXPECT_EQ(menuOf(modAction::pickMenu), "Không nhặt Nước mát|" + switches);
    // Entry 0 is the one for the item, so performing it puts template id 60 on the list of what is
    // not picked up.
    client.menu->commands[0]->perform();
    EXPECT_EQ(kill.noPickList, (std::vector{60}));
    EXPECT_EQ(menuOf(modAction::pickMenu), switches + "Xoá DS không nhặt|");
    EXPECT_EQ(menuOf(modAction::bossMenu),
              "Thông báo BOSS [Bật]|Đường kẻ tới BOSS [Tắt]|Focus BOSS [Tắt]|Định vị BOSS [Tắt]|");
    EXPECT_EQ(menuOf(modAction::graphicsMenu), "Giảm đồ hoạ [Tắt]|");
    // For these menus it is enough that they have entries at all; the action code is printed to
    // tell which one came out empty.
    for (const int tab :
         {modAction::killMenu, modAction::beanMenu, modAction::functionsMenu, modAction::othersMenu,
          modAction::buttonsMenu, modAction::travel, modAction::modMenu})
        EXPECT_NE(menuOf(tab), "") << tab;
}

// Following a notice stores the boss's name without the blanks around it, sets the travel target
// to its map and turns locating on, which is why the next bossLocate turns it off.
TEST_F(ModActions, ABossIsLocatedByItsNotice) {
    perform(modAction::bossLocate);
    EXPECT_FALSE(features.bossLocate) << "no boss was chosen";
    const auto notice = std::make_shared<BossNotice>();
    notice->bossName = " Cá Mây ";
    notice->mapId = 8;
    perform(modAction::followBoss, notice);
    EXPECT_EQ(features.bossLocateName, "Cá Mây");
    EXPECT_EQ(client.travel->targetMapId, 8);
    perform(modAction::bossLocate);
    EXPECT_FALSE(features.bossLocate);
    perform(modAction::bossLocate);
    EXPECT_TRUE(features.bossLocate);
    perform(modAction::travelToBossMap, std::string("12"));
    EXPECT_EQ(client.travel->targetMapId, 12);
    // Neither a text that is no number nor a follow without a notice may touch the target, so it
    // stays at 12.
    perform(modAction::travelToBossMap, std::string("xa"));
    perform(modAction::followBoss);
    EXPECT_EQ(client.travel->targetMapId, 12);
}

TEST_F(ModActions, AChosenMapOfTheListIsTravelledTo) {
    menuOf(modAction::travel);
    // An assertion that ends the test, since entry 1 is taken from the list right after it.
    ASSERT_EQ(client.menu->commands.size(), 7u);
    client.menu->commands[1]->perform();
    EXPECT_TRUE(client.panel->isShown);
    // The choice is a row of the list shown in the panel, not a map id: row 3 leads to map 1.
    client.xmapHooks->onPickListChoice(3);
    EXPECT_EQ(client.travel->targetMapId, 1);
    EXPECT_TRUE(client.xmapHooks->travelling);
    // The travel is ended by the text of this hint, although nobody has asked for a stop.
    client.noticeMain->addChatHint("CHỨC NĂNG BẢO VỆ đang bật");
    EXPECT_FALSE(client.xmapHooks->travelling);
}

// The limit is inclusive: one below a billion is refused, exactly a billion is accepted. Gold is
// checked only when switching on, so the last call succeeds with none.
TEST_F(ModActions, CrystallisingNeedsGoldToBegin) {
    me.gold = billion - 1;
    perform(modAction::autoCrystallise);
    EXPECT_FALSE(features.autoCrystallise);
    me.gold = billion;
    perform(modAction::autoCrystallise);
    EXPECT_TRUE(features.autoCrystallise);
    me.gold = 0;
    perform(modAction::autoCrystallise);
    EXPECT_FALSE(features.autoCrystallise) << "it can always be ended";
}

TEST_F(ModActions, PromptsTakeValuesAndButtons) {
    perform(modAction::askBeanHp);
    answer("35");
    EXPECT_EQ(features.beanHpPercent, 35);
    EXPECT_FALSE(client.textPrompt->showing);
    // The text carries two numbers parted by a dash: "2-18" gives stat index 2 and owner 18. The
    // target itself comes from the prompt that follows.
    perform(modAction::askStatTarget, std::string("2-18"));
    EXPECT_EQ(features.statIndex, 2);
    EXPECT_EQ(features.statOwner, 18);
    answer("220000");
    EXPECT_EQ(features.statTarget, 220000);
    // Index 3 is armour. Asking for it must drop the 220000 entered for index 2, or that number
    // would be applied to the wrong stat.
    perform(modAction::askStatTarget, std::string("3-16"));
    EXPECT_EQ(features.statTarget, 0) << "armour is not raised that far";
    client.textPrompt->close();

    // Slots are counted from 0, so slotCount lies one past the last of them. Here it opens the
    // menu for adding a button, and what is chosen there lands in slot 0.
    EXPECT_NE(menuOf(modAction::buttonMenu, AddOnButtons::slotCount).find("Chat nội dung"),
              std::string::npos);
    client.menu->commands[5]->perform();
    answer("K 5");
    ASSERT_TRUE(client.addOnButtons->addOnSlots[0]);
    perform(modAction::sayChatText);
    // The text typed as "K 5" goes out as "k 5", which chat() would take as a change of zone.
    // Finding it in the last payload shows that it was spoken instead.
    EXPECT_EQ(sent.lastPayload().readUTF(), "k 5") << "what he wants to say is no command";
    EXPECT_EQ(menuOf(modAction::buttonMenu, 0), "Chỉnh vị trí|Xoá chức năng|");
    // Entry 1 removes the function: it has to empty both the slot and the stored text.
    client.menu->commands[1]->perform();
    EXPECT_FALSE(client.addOnButtons->addOnSlots[0]);
    EXPECT_EQ(client.addOnButtons->chatButtonText, "");
}

TEST_F(ModActions, SettingsCanBeClearedAndTheServerChangedByCode) {
    // The setter also writes to the store. Setting the field to 0 by hand and loading again must
    // therefore bring back 33.
    features.setBeanInterval("33");
    features.beanIntervalSeconds = 0;
    client.modSettings->loadSettings();
    EXPECT_EQ(features.beanIntervalSeconds, 33);
    client.modSettings->setAutoChatText("bán cam");
    client.modHud->showPlayersInZone = false;
    perform(modAction::saveSettings);
    perform(modAction::askToClearSettings);
    EXPECT_TRUE(client.records->loadString("ModSettings")) << "it asks first";
    // Clearing reaches further than the records: a switch changed in memory is back at its default
    // at once, without a load.
    perform(modAction::clearSettings);
    EXPECT_TRUE(client.modHud->showPlayersInZone);
    EXPECT_FALSE(client.records->loadString("ModSettings"));
    EXPECT_FALSE(client.records->loadString("ModAutoChat"));
    client.modSettings->loadSettings();
    EXPECT_EQ(features.beanIntervalSeconds, 0);

    // The record is deleted first, so finding it later can only be the work of changeServer.
    client.records->deleteRecord("VTlink2");
    client.login->setAccount({"may.chu,14445", ""});
    perform(modAction::changeServer);
    EXPECT_FALSE(client.records->loadString("VTlink2")) << "an empty code matches nothing";
    // With the codes equal, the first account field is split at its comma: "may.chu,14445" is
    // stored as "IP:may.chu:14445:0,0,0". The record is scrambled, so it is unscrambled before the
    // comparison, and a missing record simply fails it.
    host.app.modConfig->serverSwitchCode = "abcd";
    client.login->setAccount({"may.chu,14445", "abcd"});
    perform(modAction::changeServer);
    EXPECT_EQ(TextScrambler::unscramble(client.records->loadString("VTlink2").value_or("")),
              "IP:may.chu:14445:0,0,0");
}

// chat() returns true when it has taken the text as a command and false when the text should be
// spoken.
TEST_F(ModActions, ChatCommandsAreTakenAndOtherTextsGoOn) {
    ModActionListener& actions = *client.modActions;
    EXPECT_TRUE(actions.chat("ak"));
    EXPECT_TRUE(features.autoAttack);
    EXPECT_TRUE(actions.chat("k 2"));
    EXPECT_EQ(sent.count(Cmd::changeZone), 1);
    // A zone below 0 is still taken as a command, so it is not spoken, but no request goes out and
    // the count stays at 1.
    EXPECT_TRUE(actions.chat("k -1"));
    EXPECT_EQ(sent.count(Cmd::changeZone), 1);
    // Both are taken, but 50 is the highest speed that is applied; 51 leaves it unchanged.
    for (const char* text : {"c 50", "c 51"}) EXPECT_TRUE(actions.chat(text));
    EXPECT_EQ(me.speed, 50);
    perform(modAction::autoChat);
    EXPECT_EQ(client.noticeMain->box.queue.back()->text, "Chat atc X để cài nội dung chat");
    // Only the leading command word is cut off, so the second "atc" stays in the text. The longer
    // "atctg" must be told apart from "atc", or the world chat text would end up as "tg mua" in
    // the ordinary one.
    EXPECT_TRUE(actions.chat("atc bán atc cam"));
    EXPECT_TRUE(actions.chat("atctg mua"));
    EXPECT_EQ(client.records->loadString("ModAutoChat"), "bán atc cam");
    EXPECT_EQ(features.autoWorldChatText, "mua");
    EXPECT_TRUE(actions.chat("xmp 12"));
    EXPECT_EQ(client.travel->targetMapId, 12);
    EXPECT_TRUE(actions.chat("xmp"));
    EXPECT_FALSE(client.xmapHooks->travelling);
    // A command letter counts only with a number and nothing after it. Without that rule ordinary
    // sentences such as "k 5 người à" would be swallowed.
    for (const char* text : {"chào", "akk", "", "s", "k biết", "s vậy", "c 2 ơi", "k 5 người à"})
        EXPECT_FALSE(actions.chat(text)) << text;
}

TEST_F(ModActions, HotKeysMoveAndSwitch) {
    ModActionListener& actions = *client.modActions;
    // The map is made wide enough for the step of 100 pixels to the right.
    client.map->mapWidthPx = client.map->mapHeightPx = 1000;
    const int x = me.x;
    me.hp = 10;
    EXPECT_TRUE(actions.onHotKey('d'));
    EXPECT_EQ(me.x, x + 100);
    features.autoCrystallise = features.autoLuckyWheel = true;
    EXPECT_TRUE(actions.onHotKey('q'));
    EXPECT_FALSE(features.autoCrystallise || features.autoLuckyWheel);
    EXPECT_TRUE(actions.onHotKey('m'));
    EXPECT_TRUE(client.panel->openZonePanelOnList);
    for (const char key : {'A', 'z', '5'}) EXPECT_FALSE(actions.onHotKey(key));

    // From here on the key comes in through the host and the current screen, not by a direct call,
    // so the way to the hot keys is tested as well.
    client.dialogs->currentScreen = client.world.get();
    perform(modAction::modMenu);  // over the world, as those of the server that are answered by themselves
    client.panel->isShown = true;
    // While a prompt is open the q belongs to its text and the switch must stay on; without a
    // prompt the same key turns it off, even with the panel shown.
    for (const bool isTyping : {true, false}) {
        features.autoCrystallise = true;
        client.textPrompt->showing = isTyping;
        host.key(platform::Key::q);
        EXPECT_EQ(features.autoCrystallise, isTyping);
    }
    features.autoLuckyWheel = true;
    // On the wheel's own screen the key has to stop the spinning of the screen too, not only the
    // feature that leads there.
    client.luckyWheelScreen->autoSpin = {.on = true, .running = true};
    client.dialogs->currentScreen = client.luckyWheelScreen.get();
    host.key(platform::Key::q);
    EXPECT_FALSE(features.autoLuckyWheel || client.luckyWheelScreen->autoSpin.on);
}

}  // namespace
