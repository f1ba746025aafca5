/*
 * Checks what the mod draws over the game and how it takes taps: cooldown texts, boss notices, the
 * list of players, the money and the user's own buttons. The tests paint onto the client's surface
 * or feed the pointer, then read what the hud kept, the player's focus and place, the notices and
 * the stored record. The list of players is painted before it is tapped, as painting fills
 * playersShown.
 */
#include "automation/mod_hud.h"

#include "automation/add_on_buttons.h"
#include "automation/auto_features.h"
#include "automation/boss_notice.h"
#include "automation/mod_button.h"
#include "automation/travel_hooks.h"
#include "base/mod_config.h"
#include "base/record_store.h"
#include "base/step_clock.h"
#include "gfx/draw_surface.h"
#include "gfx/game_display.h"
#include "gfx/image.h"
#include "gfx/mod_images.h"
#include "panels/game_panel.h"
#include "screens/radar_screen.h"
#include "tests/automation/player_with_helpers.h"
#include "tests/support/painted_boxes.h"
#include "ui/controls.h"
#include "ui/dialogs.h"
#include "world/data/task_record.h"
#include "world/map/map_popup.h"
#include "world/people/notice_controller.h"
#include "world/skills/skill.h"

namespace {

class ModHudTest : public PlayerWithHelpers {
protected:
    ModHud& hud = *client.modHud;
    AddOnButtons& buttons = *client.addOnButtons;
};

TEST_F(ModHudTest, ACooldownHasAtMostOneDecimal) {
    // Whole seconds lose their decimal, the rest is rounded to tenths with a half going to the
    // even digit: 1250 is 12.5 tenths and gives 1.2, 1350 is 13.5 and gives 1.4. So 950 becomes
    // "1.0", not "1".
    const std::pair<int, const char*> cases[] = {{3000, "3"},  {2500, "2.5"}, {1250, "1.2"}, {1350, "1.4"},
                                                 {950, "1.0"}, {50, "0.0"},   {1251, "1.3"}};
    for (const auto& [ms, text] : cases) EXPECT_EQ(Skill::cooldownText(ms), text) << ms;
}

TEST_F(ModHudTest, ABossIsAnnouncedAndFollowed) {
    // An ASSERT in here leaves only the lambda, so the test itself goes on after a notice that
    // could not be parsed.
    const auto announce = [&](const std::string& boss) {
        const BossNoticePtr notice = BossNotice::parseBossNotice(
            client, "BOSS " + boss + " vừa xuất hiện tại  đồi cỏ may khu vực 3, mau đến!");
        ASSERT_TRUE(notice);
        hud.addBossNotice(notice);
    };
    // Six are announced and five are kept: the oldest, "Một", falls out and "Hai" moves to the
    // front. The place name, in small letters and after two spaces, must still be found as map 1.
    for (const char* boss : {"Một", "Hai", "Ba", "Bốn", "Năm", "Vua Bùn"}) announce(boss);
    ASSERT_EQ(hud.bossNotices.size(), 5u);
    EXPECT_EQ(hud.bossNotices.front()->bossName, "Hai");
    EXPECT_EQ(hud.bossNotices.back()->mapId, 1);
    EXPECT_FALSE(BossNotice::parseBossNotice(client, "BOSS xuất hiện"));
    EXPECT_FALSE(BossNotice::parseBossNotice(client, "BO"));

    // The name alone must not start the journey; it takes bossLocate as well. That is why the same
    // boss is announced twice.
    client.autoFeatures->bossLocateName = "Vua Bùn";
    announce("Vua Bùn");
    EXPECT_FALSE(client.xmapHooks->travelling);
    client.autoFeatures->bossLocate = true;
    announce("Vua Bùn");
    EXPECT_TRUE(client.xmapHooks->travelling);
    EXPECT_EQ(lastNotice(), "Tự động định vị Vua Bùn");
}

TEST_F(ModHudTest, TheMenuCanAlwaysBeReachedWhereItLeadsToAnotherGame) {
    client.dialogs->currentScreen = client.world.get();
    me->task = std::make_shared<TaskRecord>();
    EXPECT_FALSE(buttons.isMainButtonShown());
    me->task->taskId = 1;
    EXPECT_TRUE(buttons.isMainButtonShown());
    client.dialogs->currentScreen = client.radarScreen.get();
    EXPECT_FALSE(buttons.isMainButtonShown()) << "another screen covers it";
    client.dialogs->currentScreen = client.world.get();
    client.panel->isShown = true;
    EXPECT_FALSE(buttons.isMainButtonShown());
    // The panel is still open and the task is back at 0. Either of them hid the button before, so
    // secondInstanceEntries must outweigh both.
    me->task->taskId = 0;
    host.app.modConfig->secondInstanceEntries = true;
    EXPECT_TRUE(buttons.isMainButtonShown()) << "the two may trade with each other";
}

TEST_F(ModHudTest, TheMoneyStandsAboveWhatTheCompanionSays) {
    client.autoFeatures->autoLuckyWheel = true;
    // With both lists off, the lowest box painted is taken for the end of the money. ranges::max
    // needs at least one box, so the hud must paint something here.
    hud.showBossNotices = hud.showPlayersInZone = false;
    const auto moneyEnd = [&] {
        const auto boxes = paintedBoxes(*client.surface, [&](DrawSurface& g) { hud.paintHud(g); });
        return std::ranges::max(boxes, {}, &PaintedBox::bottom).bottom;
    };
    EXPECT_GT(moneyEnd(), 122);
    client.noticeMain->answer("Bạn không đủ vàng");
    // Sets the bubble's place directly, so the test need not wait for it to move; the money must
    // then end no lower than its top.
    client.noticeMain->shownY = 150;
    EXPECT_LE(moneyEnd(), client.noticeMain->bubbleTop());
}

TEST_F(ModHudTest, ListsThePlayersThatFitAboveTheBeanButton) {
    client.world->beanButton.y = 82;
    // "TRỌNG TÀI" and the empty name are skipped and take up no row, so "Bình" comes second. "Chi"
    // no longer fits between 32 and the bean button at 82.
    for (const char* name : {"An", "TRỌNG TÀI", "", "Bình", "Chi"}) addOther(3, 100)->name = name;
    hud.paintPlayers(*client.surface, 32);
    ASSERT_EQ(hud.playersShown.size(), 2u);
    EXPECT_EQ(hud.playersShown[1]->name, "Bình");
}

TEST_F(ModHudTest, ATapOnTheListOfPlayersChoosesOneWhoThenStaysChosen) {
    constexpr int listTop = 42, secondRow = listTop + 15;
    client.world->beanButton.y = 200;
    const CharacterPtr other = addOther(3, 100);
    other->name = "An";
    const CharacterPtr chosen = addOther(4, 300);
    chosen->name = "Bình";
    hud.paintPlayers(*client.surface, listTop);
    // Presses and releases at the same spot in the second row, where "Bình" stands. The distance
    // is counted from the right edge of the screen.
    const auto tap = [&](int fromRight) {
        client.controls->onPointerPressed(client.display->screenWidth - fromRight, secondRow);
        client.controls->onPointerReleased(client.display->screenWidth - fromRight, secondRow);
        return hud.takeTap();
    };
    EXPECT_FALSE(tap(200)) << "beside the list";
    EXPECT_TRUE(tap(50));
    EXPECT_EQ(me->focusChar, chosen);
    // The automatic choice of a focus runs here and must not replace the one made by the tap.
    me->stepAutoFocus();
    EXPECT_EQ(me->focusChar, chosen);
    EXPECT_NE(me->x, chosen->x);
    EXPECT_TRUE(tap(50));
    EXPECT_EQ(me->x, chosen->x) << "the second tap goes to him";

    // Each sign pushes the list further to the left: taps hit it at 50, then at 150, then at 250
    // from the right edge. The list is not painted again in between, so takeTap must work out its
    // place for itself.
    const auto addSign = [&](int fromRight) {
        const auto sign = std::make_shared<MapPopup>(client);
        sign->x = client.display->screenWidth - fromRight;
        sign->y = listTop;
        sign->boxWidth = 90;
        sign->boxHeight = 30;
        client.mapPopups->add(sign);
    };
    addSign(100);
    EXPECT_FALSE(tap(50)) << "the sign of an exit; the list stands beside it";
    EXPECT_TRUE(tap(150));
    addSign(220);
    EXPECT_FALSE(tap(150)) << "beside both";
    EXPECT_TRUE(tap(250));
    client.mapPopups->clear();

    me->setFocus(other);
    other->x += 5000;
    client.stepClock->stepCounter = 1;
    me->stepAutoFocus();
    EXPECT_NE(me->focusChar, other) << "who was chosen in another way is forgotten when he is out of sight";
}

TEST_F(ModHudTest, AButtonTakesATapThatLastsLongerThanAStep) {
    const ButtonImages pictures = {.normal = Image::createBlankImage(client, 20, 20), .pressed = {}};
    ModButton button(client, pictures, "", nullptr, 0, 100, 50);
    // The press only marks the button; hitTest reports the tap at the release. The mark has to
    // live in the button, as the world's own handling runs between the two.
    client.controls->onPointerPressed(100, 50);
    EXPECT_FALSE(button.hitTest());
    EXPECT_TRUE(button.pressed);
    client.world->updateDragPan();  // the world has seen the press
    client.controls->onPointerReleased(100, 50);
    EXPECT_TRUE(button.hitTest());
    EXPECT_FALSE(button.pressed);
}

TEST_F(ModHudTest, TheUsersButtonsComeBack) {
    const int y = client.display->screenHeight - 110;
    const std::string place = std::to_string(y);
    addToBag(457, 3);
    // With true the text becomes the caption, in capitals; with false it is the id of an item. The
    // record below shows both: "AB-0-..." and "-457-...".
    buttons.createAddOnButton("ab", 1008, true, AddOnButtons::anySlot, true);
    buttons.createAddOnButton("457", 1007, false, AddOnButtons::anySlot, true);
    // "-" parts the fields of the record and ";" the buttons, so a caption that holds either is
    // refused and takes no slot.
    for (const char* parting : {"a-b", "a;b"}) buttons.createAddOnButton(parting, 1008, true, -1, true);
    EXPECT_EQ(lastNotice(), "Ký tự không hợp lệ");
    // Slots count from 0 but the notice counts from 1, so slot 1 is called button 2.
    buttons.moveAddOnButton("60,75", 1);
    EXPECT_EQ(lastNotice(), "Đã cập nhật vị trí nút 2");
    const std::string record = "AB-0-1008-20-" + place + ";-457-1007-60-75;;;;";
    EXPECT_EQ(client.records->loadString("ModAddOnButtons"), record);

    // Emptying, loading and saving must give the same record again, or the buttons would change
    // with every start.
    buttons.emptyAddOnSlots();
    buttons.loadAddOnButtons();
    buttons.saveAddOnButtons();
    EXPECT_EQ(client.records->loadString("ModAddOnButtons"), record);
    buttons.createAddOnButton("380", 1007, false, AddOnButtons::anySlot, true);
    // Empties the list of sent commands, so that the next call shows only what the button itself
    // asks for.
    newRequests();
    buttons.addOnSlots[1]->activate();
    EXPECT_EQ(newRequests(), std::vector{Cmd::useItemQuestion}) << "its own item, not that of the newest one";
    me->bag.clear();
    // Slot 2 holds the button for item 380. Without it the old record must return, including the
    // button for 457, whose item is no longer in the bag.
    buttons.removeAddOnButton(2);
    EXPECT_EQ(client.records->loadString("ModAddOnButtons"), record) << "also when the last piece is used up";

    buttons.addOnsLoaded = false;
    // The second entry has "x" where a number belongs. The sound first entry is not kept either: a
    // record is loaded whole or not at all.
    client.records->saveString("ModAddOnButtons", "AB-0-1008-20-5;CD-0-x-1-1;;;;");
    buttons.loadAddOnButtons();
    EXPECT_FALSE(buttons.addOnSlots[0] || buttons.addOnsLoaded) << "a damaged entry";
}

TEST_F(ModHudTest, AButtonMovesOnlyToAPlaceOnTheScreen) {
    // The rows get one check further each time: two numbers, then a place on the screen, then a
    // button in that slot. 800,600 is the very corner and still allowed, so only the empty slot
    // stops it.
    const std::pair<const char*, const char*> cases[] = {
        {"60", "Chỉ nhập 2 số x y cách nhau bởi dấu phẩy"},
        {"60,a", "Chỉ nhập 2 số x y cách nhau bởi dấu phẩy"},
        {"-1,5", "Chỉ số không hợp lệ hoặc lớn hơn màn hình (800x600)"},
        {"800,601", "Chỉ số không hợp lệ hoặc lớn hơn màn hình (800x600)"},
        {"800,600", "Nút không tồn tại"},
    };
    for (const auto& [text, notice] : cases) {
        buttons.moveAddOnButton(text, 2);
        EXPECT_EQ(lastNotice(), notice) << text;
    }
}

}  // namespace
