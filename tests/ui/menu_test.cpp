/*
 * Runs a Menu by hand, without the frames of the host, and records the ids of the entries it
 * performs. The helpers change client.controls and then call step(), which moves the menu on and
 * lets it read keys and pointer. A choice is performed only after the row has slid away, so tests
 * step on before they look at performed. The expected places follow from a canvas 300 wide and
 * entries 60 wide.
 */
#include "ui/menu.h"

#include <gtest/gtest.h>

#include "gfx/game_display.h"
#include "gfx/game_font.h"
#include "gfx/text_table.h"
#include "tests/support/headless_client.h"
#include "tests/support/painted_boxes.h"
#include "ui/command.h"
#include "ui/controls.h"
#include "ui/info_popup.h"
#include "ui/key_map.h"
#include "world/people/players.h"

namespace {

/// A menu on a canvas of its own size, and what its entries did.
class MenuTest : public testing::Test, public ActionListener {
protected:
    explicit MenuTest(int width = 300) {
        client.display->screenWidth = width;
        client.display->screenHeight = 300;
        client.display->isTouch = client.display->isPC = true;
        client.texts->fillTexts();
    }

    void perform(int actionId, const CommandParam&) override { performed.push_back(actionId); }

    // Ids start at 1, so the entry at index 1 reports 2.
    std::vector<CommandPtr> entries(int count) {
        std::vector<CommandPtr> result;
        for (int i = 1; i <= count; ++i)
            result.push_back(std::make_shared<Command>(client, "mục " + std::to_string(i), this, i));
        return result;
    }

    void step(int count = 1) {
        // Stops as soon as the menu is gone. updateMenu can close it, so that is asked again
        // before the keys are read.
        for (; count > 0 && menu.showing; --count) {
            menu.updateMenu();
            if (menu.showing) menu.updateMenuKey();
        }
    }
    void openWith(int count) {
        menu.showMenu(entries(count));
        step(60);
        // The row must have finished sliding in before a test touches it. A failed ASSERT leaves
        // only this helper, and the test itself goes on.
        ASSERT_EQ(menu.animFrames, 0);
    }
    void pressKey(int place) {
        // Sets the flag directly, past the key handling, so it works whatever screen or dialog is
        // current.
        client.controls->keysPressed[static_cast<std::size_t>(place)] = true;
        step();
    }
    void press(int x, int y) {
        client.controls->onPointerPressed(x, y);
        step();
    }
    void dragTo(int x, int y) {
        client.controls->onPointerDragged(x, y);
        step();
    }
    void release(int x, int y) {
        client.controls->onPointerReleased(x, y);
        step();
    }
    void tap(int x, int y) {
        press(x, y);
        release(x, y);
    }

    HeadlessApp host;
    ClientInstance& client = host.client();
    Menu& menu = *client.menu;
    std::vector<int> performed;
};

TEST_F(MenuTest, AMenuOverATalkLeavesThePlayerFree) {
    client.infoPopups->showPagedText("một\nhai", 100, nullptr);
    // Confirms that the talk does lock the player; without that, the last check would hold even if
    // the menu changed nothing.
    ASSERT_TRUE(client.players->isInputLocked());
    openWith(2);
    EXPECT_EQ(client.infoPopups->currentPopup, nullptr);
    EXPECT_FALSE(client.players->isInputLocked());
}

TEST_F(MenuTest, RowStandsCentredOrScrolls) {
    struct Case {
        int entries, left, maxScroll, rowWidth;
    };
    // Three entries take 3 * 60 = 180, which leaves (300 - 180) / 2 = 60 on the left. Five fill
    // the canvas exactly, and eight need 480, so 480 - 300 = 180 can be scrolled.
    for (const Case& wanted : {Case{3, 60, 0, 179}, Case{5, 1, 0, 298}, Case{8, 1, 180, 298}}) {
        openWith(wanted.entries);
        EXPECT_EQ(menu.left, wanted.left);
        EXPECT_EQ(menu.maxScroll, wanted.maxScroll);
        EXPECT_EQ(menu.rowWidth, wanted.rowWidth);
        EXPECT_EQ(menu.itemY.back(), menu.rowY);
        menu.showing = false;
    }
}

TEST_F(MenuTest, ACaptionOfFiveLinesStaysInItsFrame) {
    constexpr float frameHeight = 58;
    client.fonts->createFonts();
    menu.showMenu({std::make_shared<Command>(client, "Nhận\nthưởng\nngay\nbây\ngiờ", this, 1)});
    // The row slides in, so the letters are measured only once it rests at rowY.
    step(60);
    const auto letters = paintedBoxes(*client.surface, [&](DrawSurface& g) { menu.paintMenu(g); });
    ASSERT_FALSE(letters.empty());
    for (const PaintedBox& letter : letters) {
        EXPECT_GE(letter.top, menu.rowY);
        EXPECT_LE(letter.bottom, static_cast<float>(menu.rowY) + frameHeight);
    }
}

TEST_F(MenuTest, KeysGoRoundAndChoose) {
    openWith(8);
    // Left from the first entry goes round to the last, index 7, and the view jumps to the far end
    // with it. Right goes back to the start.
    pressKey(keyState::left);
    EXPECT_EQ(menu.selected, 7);
    EXPECT_EQ(menu.shownScroll, menu.maxScroll);
    pressKey(keyState::right);
    EXPECT_EQ(menu.selected, 0);
    EXPECT_EQ(menu.shownScroll, 0);
    pressKey(keyState::down);
    pressKey(keyState::fire);
    // Three steps are enough to start closing but not to finish, so nothing has been performed
    // yet.
    step(3);
    EXPECT_TRUE(menu.closing);
    EXPECT_TRUE(performed.empty()) << "before the row has slid away";
    step(60);
    EXPECT_FALSE(menu.showing);
    EXPECT_EQ(performed, std::vector{2});
}

TEST_F(MenuTest, TapChoosesFlingScrolls) {
    openWith(8);
    const int y = menu.rowY + 30;
    press(250, y);
    dragTo(200, y);
    dragTo(150, y);
    release(130, y);
    step(40);
    EXPECT_GT(menu.scroll, 100) << "goes on after the release";
    EXPECT_EQ(menu.shownScroll, menu.scroll);
    EXPECT_TRUE(menu.showing);

    const int scrolled = menu.shownScroll;
    tap(150, y);
    step(60);
    // The row starts at 1, which is taken off before dividing by the entry width, and ids count
    // from 1. Scrolled by 120, the tap would give (150 + 120 - 1) / 60 + 1 = 5.
    EXPECT_EQ(performed, std::vector{(150 + scrolled - 1) / 60 + 1});
}

TEST_F(MenuTest, ClosesWithoutAChoice) {
    openWith(3);
    pressKey(keyState::rightSoft);
    step(60);
    EXPECT_FALSE(menu.showing);

    openWith(3);
    // Three entries begin at 60, so this tap lies outside the row and closes the menu without a
    // choice.
    tap(10, 10);
    step(60);
    EXPECT_FALSE(menu.showing);

    // The same two ways out, soft key and tap outside, must have no effect here.
    menu.showMenuNoCancel(entries(3));
    step(60);
    pressKey(keyState::rightSoft);
    tap(10, 10);
    step(60);
    EXPECT_TRUE(menu.showing) << "the server's menus want an answer";
    EXPECT_TRUE(performed.empty());
}

TEST_F(MenuTest, AChoiceThatWasLeftBehindStaysBehind) {
    openWith(3);
    tap(90, menu.rowY + 30);
    // The first entry is chosen, but this tap closes the menu before the choice is performed.
    // Opening a new menu must not carry out the old choice.
    tap(10, 10);
    step(60);
    openWith(3);
    step(60);
    EXPECT_TRUE(menu.showing);
    EXPECT_TRUE(performed.empty());
}

TEST_F(MenuTest, ADragEndsAlsoWhereSomebodyElseTookItsRelease) {
    openWith(20);
    press(100, menu.rowY + 20);
    // Dragging is set by the press alone, before the finger has moved, so losing the release would
    // leave it set.
    EXPECT_TRUE(menu.drag.dragging);
    client.controls->clearPointerState();
    step();
    EXPECT_FALSE(menu.drag.dragging);
}

TEST_F(MenuTest, TheServersMenuTakesThePlaceOfItsLastOneOnly) {
    // The second call finds the first server menu still open and replaces it, as its two commands
    // show.
    for (const int count : {1, 2}) {
        EXPECT_TRUE(menu.showServerMenu(entries(count)));
        EXPECT_EQ(std::ssize(menu.commands), count);
    }
    menu.close();
    openWith(3);
    // A menu the player opened himself is not replaced: the call reports false and his three
    // entries stay.
    EXPECT_FALSE(menu.showServerMenu(entries(1))) << "the player is choosing";
    EXPECT_EQ(menu.commands.size(), 3u);
}

TEST_F(MenuTest, ALoneTalkEntryNeedsNoMenu) {
    auto talk = entries(1);
    // The caption decides: a single entry with this text is performed inside showMenu, without a
    // step. A single entry with another caption, as in openWith(1), gets its menu.
    talk[0]->caption = "Nói chuyện";
    menu.showMenu(talk);
    EXPECT_FALSE(menu.showing);
    EXPECT_EQ(performed, std::vector{1});
    openWith(1);
    EXPECT_TRUE(menu.showing);
}

}  // namespace
