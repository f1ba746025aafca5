/*
 * These tests check how panels slide, paint, scroll, react to taps and keys and give way to each
 * other. Most open a panel, call show() and let host.step() run the client until the slide is
 * over, then send pointer or key input through host and look at the panel's state, the menu or the
 * sent messages. Painting is checked through paintedBoxes, which returns the rectangles of what a
 * paint call drew, so that their edges can be compared with the panel's. Steps matter: input sent
 * too early is ignored, and a choice acts only some steps after its tap.
 */
#include "base/text_util.h"
#include "gfx/game_display.h"
#include "gfx/image.h"
#include "gfx/small_image_source.h"
#include "host/canvas_controller.h"
#include "panels/clan_emblem_panel.h"
#include "panels/list_rows.h"
#include "panels/panel_actions.h"
#include "panels/panel_shared.h"
#include "panels/shop_goods.h"
#include "requests/command_codes.h"
#include "session/logout.h"
#include "tests/panels/panel_fixture.h"
#include "tests/support/painted_boxes.h"
#include "tests/support/receive.h"
#include "ui/chat_entry.h"
#include "ui/controls.h"
#include "ui/dialogs.h"
#include "ui/text_prompt.h"

namespace {

using PanelFrameTest = PanelTest;

// On a wide screen the chest brings the bag as a second panel and therefore needs only one tab.
// Closing the first panel has to remove the second too.
TEST_F(PanelFrameTest, SlidesInAndOutAndTakesTheSecondPanelWithIt) {
    panel.openChest();
    panel.show();
    ASSERT_TRUE(client.panel2);
    EXPECT_EQ(client.panel2->kind, PanelKind::bag);
    EXPECT_EQ(panel.tabTitles.size(), 1u) << "the bag stands beside it";
    // This tap falls between the two panels in the very step in which they appeared, so it must be
    // ignored. The same tap closes them once they have finished sliding in.
    host.tap(256, 150);
    EXPECT_TRUE(panel.isShown) << "a tap that meant what was there before does not close it";
    host.step(30);
    EXPECT_EQ(panel.slideX, 0);
    EXPECT_EQ(client.panel2->slideX, client.panel2->slideTargetX);
    host.tap(256, 150);
    host.step(40);
    EXPECT_FALSE(panel.isShown);
    EXPECT_FALSE(client.panel2);
}

// The header has to hold numbers of very different length. Letters above the lower edge of the
// cross must end at its left side, those further down may go on to the panel's edge; on the
// right-hand panel the head's 45 pixels are kept free.
TEST_F(PanelFrameTest, TheHeadersTextsEndBeforeTheCrossOrTheHead) {
    constexpr int headWidth = 45, crossBottom = 20;
    player.name = "Người Đẹp Trai Nhất Vũ Trụ";
    panel.openMainPanel();
    panel.show();
    GamePanel& beside = client.panelShared->makeSecondPanel();
    beside.openKind(PanelKind::trade, PanelPlacement::right);
    // One value is given to all the numbers of the header at once, from three digits up to twelve,
    // so that each text is tried both short and long.
    for (const std::int64_t value : {100LL, 523'000LL, 12'345'678LL, 180'123'456'789LL}) {
        player.hp = player.hpMax = player.mp = player.mpMax = player.damage = player.power = value;
        for (const PaintedBox& letter : paintedBoxes(*client.surface, [&](DrawSurface& g) {
                 panel.paintBagStatsHeader(g);
                 panel.paintOwnHeader(g);
             }))
            EXPECT_LE(letter.right, letter.top < crossBottom ? panel.closeButton->x : panel.panelW) << value;
        for (const PaintedBox& letter :
             paintedBoxes(*client.surface, [&](DrawSurface& g) { beside.paintOwnHeader(g); }))
            EXPECT_LE(letter.right, client.display->screenWidth - headWidth) << value;
    }
}

// An instruction may be broken into lines but not shortened. The lines joined by spaces must give
// the text again, and the letters must stay above y = 52 and left of the cross.
TEST_F(PanelFrameTest, WhatToCombineIsReadWhole) {
    constexpr int headerBottom = 52, crossBottom = 20;
    panel.openCombine();
    panel.show();
    for (const char* text :
         {"Chọn 7 viên ngọc", "Vào hành trang chọn trang bị (áo, quần, găng, giày hoặc rađa) rồi chọn đá",
          "Vào hành trang\nChọn trang bị\n(Áo, quần, găng, giày)\nChọn loại đá\nSau đó nâng cấp"}) {
        panel.setCombineInstruction(text);
        std::string shown;
        for (const std::string& line : panel.combineInstructionLines)
            shown += (shown.empty() ? "" : " ") + line;
        EXPECT_EQ(shown, replace(text, "\n", " "));
        for (const PaintedBox& letter :
             paintedBoxes(*client.surface, [&](DrawSurface& g) { panel.paintCombineHeader(g); })) {
            EXPECT_LE(letter.right, letter.top < crossBottom ? panel.closeButton->x : panel.panelW) << text;
            EXPECT_LE(letter.bottom, headerBottom) << text;
        }
    }
}

// A blank picture of 40 by 40 is registered as the player's head, so that it gets painted and its
// rectangle can be found among the boxes.
TEST_F(PanelFrameTest, OnTheRightTheHeadStandsBesideTheTextsAndTheCross) {
    constexpr int headWidth = 40;
    SmallImageSource& pictures = *client.smallImages;
    pictures.atlasImages[0] = Image::createBlankImage(client, 100, 100);
    pictures.atlasIndex = {{0, 0, 0, headWidth, headWidth}};
    client.players->avatarHeadIds = {player.headId};
    client.players->avatarIds = {0};
    panel.openMainPanel();
    panel.show();
    GamePanel& beside = client.panelShared->makeSecondPanel();
    for (const PanelKind kind : {PanelKind::bag, PanelKind::ownConsignment}) {
        beside.openKind(kind, PanelPlacement::right);
        std::vector<PaintedBox> boxes =
            paintedBoxes(*client.surface, [&](DrawSurface& g) { beside.paintHeaderFrame(g); });
        // There must be more than the band and the head, or the loop below would check nothing.
        ASSERT_GT(boxes.size(), 2u);
        const PaintedBox head = boxes[1];  // upon the band
        // The width shows that box 1 really is the head. All that is painted after it must end
        // left of it.
        ASSERT_EQ(head.right - head.left, headWidth);
        EXPECT_GE(head.left, beside.closeButton->x + 20);
        for (std::size_t i = 2; i < boxes.size(); ++i) EXPECT_LE(boxes[i].right, head.left);
    }
}

// Both lists are longer than their panels and stand at the top, so one arrow is painted for each.
// It must lie inside the list.
TEST_F(PanelFrameTest, TheArrowsOfAListStandInItAndSlideWithIt) {
    player.box.resize(20);
    player.bag.resize(20);
    panel.openChest();
    for (GamePanel* shown : {&panel, client.panel2.get()}) {
        // The slide is skipped by putting the panel where it would end up.
        shown->slideX = shown->slideTargetX;
        const auto arrows = paintedBoxes(*client.surface, [&](DrawSurface& g) { shown->paintScrollBar(g); });
        ASSERT_EQ(arrows.size(), 1u);
        EXPECT_GT(arrows[0].left, shown->listX);
        EXPECT_LT(arrows[0].right, shown->listX + shown->listW);
    }
    // Shifted by its whole width, the left panel is out of sight, so its arrow has to be left of x
    // = 0 as well.
    panel.slideX = panel.panelW;
    for (const PaintedBox& arrow :
         paintedBoxes(*client.surface, [&](DrawSurface& g) { panel.paintScrollBar(g); }))
        EXPECT_LE(arrow.right, 0);
}

// Without room for a second panel the bag becomes tab 1 of the chest. The row height of 28 shows
// that the bag's rows were laid out and not the chest's, which are 24 high.
TEST_F(PanelFrameTest, OnANarrowScreenTheBagIsATabThatIsRememberedWhileItExists) {
    makeNarrow();
    panel.openChest();
    EXPECT_FALSE(client.panel2);
    ASSERT_EQ(panel.tabTitles.size(), 2u);
    panel.rememberedTab[static_cast<std::size_t>(PanelKind::chest)] = 1;
    panel.openChest();
    EXPECT_EQ(panel.tab, 1);
    EXPECT_EQ(panel.rowH, 28);
    // With room again there is only one tab. The remembered 1 would point beyond it, so tab 0 has
    // to be taken.
    client.display->screenWidth = 512;
    panel.openChest();
    EXPECT_EQ(panel.tab, 0) << "the tab is gone";
}

// A tap selects its row at once but opens the menu some steps later, a drag clears the selection
// and moves the list, and a held press selects without a menu until it is released.
TEST_F(PanelFrameTest, ATapChoosesARowADragScrollsAndAHoldWaitsForTheRelease) {
    makeNarrow();
    player.box.resize(20);
    for (int i = 0; i < 20; ++i) player.box[static_cast<std::size_t>(i)] = item(i, 0, "áo");
    panel.openChest();
    panel.show();
    host.step(30);
    const int x = panel.listX + 60;
    // Rows are 24 high here, so 24 + 12 is the middle of the second row, which has index 1.
    const int secondRow = panel.listY + 24 + 12;
    host.tap(x, secondRow);
    EXPECT_EQ(panel.selectedRow, 1);
    EXPECT_FALSE(client.menu->showing);
    host.step(12);
    EXPECT_EQ(takeMenu(), std::vector<int>{panelAction::takeFromChest});
    // The pointer's state is cleared so that the last tap has no part in the next gesture.
    client.controls->clearPointerState();
    host.step(10);  // nobody is done with a menu sooner

    host.click(x, secondRow + 24);
    host.step(15);
    EXPECT_EQ(panel.selectedRow, 2) << "a click shorter than a step";
    EXPECT_FALSE(takeMenu().empty());
    client.controls->clearPointerState();
    host.step(5);

    // The finger moves from +100 over +60 to +20, 80 pixels in all, and the list follows by
    // exactly that much.
    host.press(x, secondRow + 100);
    host.drag(x, secondRow + 60);
    host.drag(x, secondRow + 20);
    EXPECT_EQ(panel.selectedRow, -1);
    EXPECT_EQ(panel.scrollY, 80);
    // The release comes 40 pixels further on, while still moving, and the list must glide on
    // beyond 100 by itself.
    host.release(x, secondRow - 20);
    host.step(40);
    EXPECT_GT(panel.scrollY, 100) << "it runs on";
    EXPECT_FALSE(client.menu->showing);

    // Both are reset, otherwise the list would go on gliding under the next press and another row
    // would lie there.
    panel.scrollY = panel.scrollTargetY = 0;
    host.press(x, secondRow);
    host.step(10);
    EXPECT_EQ(panel.selectedRow, 1);
    EXPECT_FALSE(client.menu->showing);
    host.release(x, secondRow);
    host.step(3);
    EXPECT_FALSE(takeMenu().empty());
}

// Every kind is laid out on both sides and painted tab by tab with empty lists. A line with ERR in
// the log counts as a failure, so painting has to cope with nothing to show.
TEST_F(PanelFrameTest, EveryKindIsPaintedWithNothingInIt) {
    player.box.clear();
    for (int kind = 0; kind < panelKindCount; ++kind) {
        for (const PanelPlacement where : {PanelPlacement::left, PanelPlacement::right}) {
            panel.setType(static_cast<PanelKind>(kind), where);
            panel.appearAtOnce();
            panel.isShown = true;
            // The loop counts with panel.tab itself, so each round paints the tab it stands on.
            // Its last value lies beyond the titles, which is why it is set back to 0 afterwards.
            for (panel.tab = 0; panel.tab < static_cast<int>(panel.tabTitles.size()); ++panel.tab) {
                host.log.clear();
                client.canvas->paintCanvas();
                for (const std::string& line : host.log)
                    EXPECT_EQ(line.find("ERR"), std::string::npos)
                        << "kind " << kind << " tab " << panel.tab << ": " << line;
            }
            panel.tab = 0;
        }
    }
}

// Two texts share the space from x = 10 to 150. The one named by GivesWay is shortened, and the
// other keeps its whole measured width at its own end.
TEST_F(PanelFrameTest, OfTwoTextsOnALineOneGivesWay) {
    const std::string longText = "Người Đẹp Trai Nhất Vũ Trụ và các vì sao xa xôi khác", number = "12.345";
    const int left = 10, right = 150, whole = client.fonts->font(12).measureWidth(number);
    const auto paint = [&](const LineText& atLeft, const LineText& atRight, GivesWay which) {
        return paintedBoxes(*client.surface, [&](DrawSurface& g) {
            paintLine(panel, g, left, right, 20, atLeft, atRight, which);
        });
    };
    // The number needs the last whole pixels. Each letter must end before that part or begin in
    // it; one that crosses the border would mean that the texts overlap. One pixel is allowed at
    // the start.
    for (const PaintedBox& letter : paint({12, longText}, {12, number}, GivesWay::left))
        EXPECT_TRUE(letter.right <= right - whole || letter.left >= right - whole - 1);
    for (const PaintedBox& letter : paint({12, number}, {12, longText}, GivesWay::right))
        EXPECT_TRUE(letter.right <= left + whole || letter.left >= left + whole);
    const auto lettersOf = [&](const std::string& text) {
        return paint({12, text}, {}, GivesWay::left).size();
    };
    // A text is cut at its line break and ends in dots. Both calls must therefore paint the same
    // number of letters.
    EXPECT_EQ(lettersOf("Họp\nlúc 8h"), lettersOf("Họp...")) << "a row has one line";
}

// Eight tabs don't fit beside each other, so a tap on the outermost visible one brings others into
// view. Four taps at the same spot must reach the last tab, and on the other side the first,
// without closing the panel.
TEST_F(PanelFrameTest, MoreTabsThanThePanelHoldsAreReachedByTaps) {
    client.panelShared->shopItems.assign(8, {item(1, 0, "áo")});
    panel.titlesOf(PanelKind::shop).assign(8, TabTitle{"a", "b"});
    panel.openShop(shopKind::goods);
    panel.show();
    host.step(30);
    for (const auto& [x, last] : {std::pair{panel.listX + panel.listW - 4, 7}, {panel.listX + 4, 0}}) {
        host.tap(x, 60);
        const int tapped = panel.tab;
        // This tap follows without a pause, when the tabs may have moved under the finger. It must
        // not choose what has arrived there.
        host.tap(x, 60);
        EXPECT_EQ(panel.tab, tapped) << "the second tap of a double one hits what has come there";
        // The steps between these taps make each of them a tap of its own.
        for (int i = 0; i < 3; ++i) {
            host.step(30);
            host.tap(x, 60);
        }
        EXPECT_EQ(panel.tab, last);
        EXPECT_TRUE(panel.isShown && !panel.slidesOut());
    }
}

// Pulling the list beyond its start asks for the page before, beyond its end for the next. The tab
// has 3 pages and shows page 0, so -60 goes round to page 2 and 60 asks for page 1.
TEST_F(PanelFrameTest, TheMarketTurnsItsPagesWhenItsListIsPulled) {
    client.panelShared->shopItems.assign(5, {});
    client.panelShared->shopItems[0] = {item(1, 0, "áo")};
    panel.titlesOf(PanelKind::shop).assign(4, TabTitle{"a", "b"});
    panel.shop.consignPageCount = {3, 1, 1, 1, 1};
    panel.shop.consignPage = {0, 0, 0, 0, 0};
    panel.openShop(2);
    panel.show();
    for (const auto& [pulled, page] : {std::pair{-60, 2}, {60, 1}}) {
        sent.messages.clear();
        // The end of the pull is set directly and not played through the pointer, so a single
        // tick() has to send the request.
        panel.drag.released = true;
        panel.scrollY = pulled;
        panel.tick();
        ASSERT_EQ(sent.count(Cmd::consign), 1);
        ByteReader asked = sent.lastPayload();
        // The request holds the action 4, the tab 0 and the page. The shown page stays 0 after the
        // first request, since no answer comes, so the second starts from 0 again.
        EXPECT_EQ(asked.readByte(), 4);
        EXPECT_EQ(asked.readByte(), 0);
        EXPECT_EQ(asked.readByte(), page);
    }
}

// Going back changes a panel into its parent kind, or closes it when there is none. The marker
// none borrows a kind that no row of the table has as its parent.
TEST_F(PanelFrameTest, EachKindLeadsBackToItsParent) {
    constexpr PanelKind none = PanelKind::shop;  // slides out and stays what it is
    const std::pair<PanelKind, PanelKind> ways[] = {
        {PanelKind::zones, PanelKind::main},
        {PanelKind::settings, PanelKind::main},
        {PanelKind::friends, PanelKind::accountList},
        {PanelKind::messages, PanelKind::accountList},
        {PanelKind::noticeText, PanelKind::notices},
        {PanelKind::notices, PanelKind::main},
        {PanelKind::optionList, none},
        {PanelKind::main, none},
    };
    for (const auto& [from, to] : ways) {
        panel.openKind(from);
        // The flag is cleared for every row, because an earlier row may have left it set.
        panel.closing = false;
        panel.back();
        EXPECT_EQ(panel.closing, to == none) << static_cast<int>(from);
        EXPECT_EQ(panel.kind, to == none ? from : to);
    }
}

// The way back depends on what was really open before. A panel that is already sliding out doesn't
// count, so what opens over it leads back to the world.
TEST_F(PanelFrameTest, WhatWasOpenedFromTheWorldLeadsBackThere) {
    const auto open = [this](PanelKind kind) {
        panel.openKind(kind);
        panel.show();
        host.step(30);
    };
    for (const PanelKind kind : {PanelKind::pickList, PanelKind::messages}) {
        open(PanelKind::main);
        panel.back();
        // A single step is too short for the slide to end, so the next kind opens while the main
        // panel is still visible.
        host.step();  // it is still seen sliding out
        open(kind);
        panel.back();
        EXPECT_TRUE(panel.slidesOut()) << static_cast<int>(kind);
        host.step(30);
    }
    // Here the main panel stays open beneath the zones, and going back must return to it without
    // sliding out.
    open(PanelKind::main);
    open(PanelKind::zones);
    panel.back();
    EXPECT_EQ(panel.kind, PanelKind::main);
    EXPECT_FALSE(panel.slidesOut());
}

// A chosen zone is requested only after some steps. A dialog or another panel that appears in that
// time must cancel the choice.
TEST_F(PanelFrameTest, WhatWasChosenActsUnlessSomethingElseComesBefore) {
    const auto hasChangedZone = [&](const std::function<void()>& comeUp) {
        sent.messages.clear();
        panel.openKind(PanelKind::zones);
        panel.show();
        host.step(30);
        panel.selectedRow = 0;
        panel.selectZone();
        // Two steps are too few for the request to be sent, so comeUp() still arrives in time to
        // prevent it.
        host.step(2);
        comeUp();
        host.step(40);
        // What came up is closed and the panel left, so that the next round starts from an empty
        // screen.
        client.dialogs->closeDialog();
        panel.back();
        host.step(40);
        EXPECT_FALSE(panel.isShown);
        return sent.count(Cmd::changeZone) > 0;
    };
    EXPECT_TRUE(hasChangedZone([] {}));
    EXPECT_FALSE(hasChangedZone([&] { client.dialogs->showOkDialog("Chào con"); }));
    EXPECT_FALSE(hasChangedZone([&] { panel.openChest(), panel.show(); }));
}

// A trade with a menu, a prompt and other half-done things is left in six ways. Each must clear
// all of them, and the partner gets exactly one cancel where the trade is given up on this side.
TEST_F(PanelFrameTest, EveryWayOutOfAKindEndsWhatItHadBegun) {
    const auto partner = std::make_shared<Character>(client);
    const struct {
        const char* way;
        std::function<void()> leave;
        // The cancels the server must hear: none when another trade takes the place of this one,
        // and none at a logout.
        int cancels;
    } ways[] = {
        {"back", [this] { panel.showGuard = 0, panel.back(); }, 1},
        {"the partner's X", [this] { panel.showGuard = 0, client.panel2->back(); }, 1},
        {"at once", [this] { panel.closeNow(); }, 1},
        {"another kind", [this] { panel.openFriends(), panel.show(); }, 1},
        {"another trade", [&] { panel.openTrade(partner), panel.show(); }, 0},
        {"a logout", [this] { client.logout->resetToLoginScreen(screen); }, 0},
    };
    player.bag[0] = item(1, 0, "áo");
    for (const auto& [way, leave, cancels] : ways) {
        panel.openTrade(partner);
        panel.show();
        // Kept only to compare addresses: after leaving, this panel must no longer be the second
        // one.
        const GamePanel* const beside = client.panel2.get();
        panel.selectedRow = 12;
        panel.selectBagItem();
        ASSERT_TRUE(client.menu->showing);
        // From here on each thing that can be pending is started or its flag set by hand, so that
        // the checks below find something to be cleared.
        panel.openPrompt("Nhập", "", InputMode::number);
        panel.openClanIconChooser();
        panel.textPrompt->showing = true;
        panel.drag.dragging = panel.rowActionsShown = true;
        panel.combineEffect.state = CombineResult::success;
        panel.inputEnabled = false;
        panel.commandList = {panel.makeCommand("Kết bạn", panelAction::addFriend)};
        // Messages from opening the trade are dropped, so the count below covers only what leaving
        // sends.
        sent.messages.clear();
        leave();
        host.step(40);
        EXPECT_EQ(sent.count(Cmd::trade), cancels) << way;
        EXPECT_FALSE(client.menu->showing || panel.itemPopup || panel.textPrompt->showing) << way;
        EXPECT_FALSE(panel.clanIconChooser->isOpen || panel.drag.dragging || panel.rowActionsShown) << way;
        EXPECT_TRUE(panel.inputEnabled && panel.combineEffect.state == CombineResult::none) << way;
        EXPECT_TRUE(panel.commandList.empty()) << way;
        EXPECT_NE(client.panel2.get(), beside) << way;
        // Closing once more must not send a second cancel. The other ways are left out, as a new
        // trade may still be open there and closing would rightly cancel it.
        if (cancels == 1) panel.closeNow();
        EXPECT_EQ(sent.count(Cmd::trade), cancels) << way << ": the trade is over already";
    }
}

// The row is chosen in the same step in which the panel is shown. It must not come to life later,
// neither while the panel stands nor after it has gone.
TEST_F(PanelFrameTest, ARefusedChoiceIsForgotten) {
    panel.openZoneList();
    panel.show();
    panel.selectedRow = 0;
    panel.selectZone();
    host.step(30);
    // Going back twice leads from the zones to the main panel and from there out.
    panel.back();
    panel.back();
    host.step(40);
    EXPECT_FALSE(panel.isShown);
    EXPECT_EQ(sent.count(Cmd::changeZone), 0);
}

// The same list opened again, for example because the server sent it anew, must keep its scroll
// position of 100. This holds for the main panel and for the bag beside it.
TEST_F(PanelFrameTest, AListThatComesAnewStaysWhereItWasScrolledTo) {
    constexpr int scrolled = 100;
    // All 40 entries are the same object; only their number matters, as it makes the list long
    // enough to scroll.
    panel.people.enemyList.assign(40, std::make_shared<ChatEntry>());
    player.bag.resize(100);
    // The panel is fetched through a function each time, since open() may put another object into
    // client.panel2 and a reference kept from before would miss it.
    const auto remains = [&](const auto& open, const std::function<GamePanel&()>& shown) {
        open();
        panel.show();
        host.step(30);
        shown().scrollY = shown().scrollTargetY = scrolled;
        host.step();
        open();
        return shown().scrollY == scrolled;
    };
    EXPECT_TRUE(remains([this] { panel.openEnemies(); }, [this]() -> GamePanel& { return panel; }));
    EXPECT_TRUE(remains([this] { panel.openCombine(); }, [this]() -> GamePanel& { return *client.panel2; }))
        << "the bag beside it";
}

// The scroll limit must follow a list that grows while it is shown. 20 more places are 4 rows of
// 5, so the limit rises by 4 * 28 = 112.
TEST_F(PanelFrameTest, TheLastRowIsReachedAlsoWhenThereAreMoreThanBefore) {
    constexpr int rowsMore = 4, rowHeight = 28, columns = 5;
    // Tab 1 of the main panel is the one with the bag.
    panel.rememberedTab[0] = 1;
    panel.openMainPanel();
    panel.show();
    host.step(30);
    const int before = panel.scrollMaxY;
    player.bag.resize(player.bag.size() + rowsMore * columns);
    host.step();
    EXPECT_EQ(panel.scrollMaxY, before + rowsMore * rowHeight);

    // The text has many empty lines, so it is longer than the list and its last word is seen only
    // when scrolled to the end.
    client.panelShared->notices = {
        {.title = "Tin", .text = "Một\n\n\n\n\n\n\n\n\n\n\n\n\n\n\n\n\n\n\n\nhết"}};
    panel.openNotices();
    panel.selectedRow = 0;
    panel.selectNotice();
    panel.scrollY = panel.scrollMaxY;
    float end = 0;
    for (const PaintedBox& letter :
         paintedBoxes(*client.surface, [&](DrawSurface& g) { panel.paintNoticeText(g); }))
        end = std::max(end, letter.bottom);
    EXPECT_LT(end, panel.listY + panel.listH) << "the last line isn't cut";
}

// A zone list opens its panel only while the player still waits where he asked for it. Three
// things end the wait: closing the panel, opening another kind and changing the tab.
TEST_F(PanelFrameTest, WhatIsAskedForComesOnlyWhileOneWaits) {
    panel.openMainPanel();
    panel.show();
    host.step(30);
    panel.openZonePanelOnList = true;
    panel.back();
    host.step(30);
    receive(client, Cmd::zoneList, Bytes{0});
    EXPECT_FALSE(panel.isShown);
    panel.openZonePanelOnList = true;
    panel.openMessages();
    panel.show();
    receive(client, Cmd::zoneList, Bytes{0});
    EXPECT_TRUE(panel.isOpenAs(PanelKind::messages)) << "he looks at something else by now";
    panel.openMainPanel();
    panel.show();
    host.step(30);
    panel.openZonePanelOnList = true;
    // Taps the tab that isn't shown: the second when tab 0 is open, otherwise the first.
    host.tap(panel.tabsX() + (panel.tab == 0 ? panel.tabW : 0) + 5, 60);
    receive(client, Cmd::zoneList, Bytes{0});
    EXPECT_TRUE(panel.isOpenAs(PanelKind::main)) << "so he does in another tab";
}

// Titles come from the server in any length. A list's title must stay within the panel, a tab's
// title within the width of its tab.
TEST_F(PanelFrameTest, TheServersTitlesStayInTheirPanelAndTab) {
    const std::string title = "Những người đẹp trai nhất vũ trụ và các vì sao";
    panel.ranking.rankingTitle = title;
    panel.openTopList(0);
    panel.appearAtOnce();
    const auto paint = [&] {
        return paintedBoxes(*client.surface, [&](DrawSurface& g) { panel.paintTitle(g); });
    };
    for (const PaintedBox& letter : paint()) EXPECT_TRUE(letter.left >= 0 && letter.right <= panel.panelW);
    panel.titlesOf(PanelKind::shop) = {{title, title}};
    panel.openShop(shopKind::goods);
    panel.appearAtOnce();
    for (const PaintedBox& letter : paint())
        EXPECT_TRUE(letter.bottom - letter.top < 2 ||
                    (letter.left >= panel.tabsX() - 1 && letter.right <= panel.tabsX() + panel.tabW));
}

// While a list glides, the row counts that is visible under the finger, not the one that will be
// there at the end. With 48 pixels scrolled and rows of 24, a press at 36 means row (48 + 36) / 24
// = 3.
TEST_F(PanelFrameTest, AChoiceIsTheRowThatWasSeenUnderTheFinger) {
    makeNarrow();
    player.box.resize(20);
    panel.openChest();
    panel.show();
    host.step(30);
    const int x = panel.listX + 60, y = panel.listY + 36;
    panel.keyScroll(-8);
    host.press(x, y);
    host.step(10);
    // This makes sure that the list is still moving; at rest both positions would agree and the
    // next check would prove nothing.
    EXPECT_NE(panel.scrollY, panel.scrollTargetY) << "the list still moves";
    EXPECT_EQ(panel.selectedRow, (panel.scrollY + 36) / panel.rowH);
    host.release(x, y);
    client.controls->clearPointerState();

    panel.rememberedTab[0] = 1;
    panel.openMainPanel();
    panel.show();
    host.step(30);
    client.players->mapButtonEnabled = true;
    // A row of tab 1 is tapped and right after it the title of tab 0. The waiting choice of the
    // row must be dropped and not carried out in the new tab.
    host.tap(x, y);
    host.tap(panel.tabsX() + 5, 60);
    host.step(20);
    EXPECT_EQ(panel.tab, 0);
    EXPECT_EQ(panel.kind, PanelKind::main) << "another tab has come: its own choice would open the map";
}

// A press belongs to what was on the screen when it began. Its release must neither change the tab
// nor close a panel that has come in the meantime.
TEST_F(PanelFrameTest, APressThatBeganBeforeThePanelCameIsNotForIt) {
    panel.mainTabTitles() = {{"1", ""}, {"2", ""}, {"3", ""}, {"4", ""}, {"5", ""}};
    panel.rememberedTab[0] = 1;
    // The first place lies on the first tab, the second in the middle of the screen outside the
    // panel, where a tap would close it.
    for (const int x : {panel.tabsX() + 5, client.display->halfWidth}) {
        host.press(x, 60);
        panel.openMainPanel();
        panel.show();
        host.step(30);
        host.release(x, 60);
        EXPECT_EQ(panel.tab, 1);
        EXPECT_FALSE(panel.slidesOut());

        // The same with a drag that begins below the tabs and ends on them, and with show() called
        // before the panel is opened.
        host.press(x, 90);
        panel.show();
        panel.openMainPanel();
        host.step(30);
        host.drag(x, 60);
        host.release(x, 60);
        EXPECT_EQ(panel.tab, 1) << "nor is a drag";
        EXPECT_FALSE(panel.slidesOut());
    }
}

// A dialog takes the input, but a panel that is already on its way out has to finish its slide
// beneath it.
TEST_F(PanelFrameTest, ALeavingPanelGoesAlsoUnderADialog) {
    panel.openMainPanel();
    panel.show();
    host.step(30);
    panel.back();
    client.dialogs->showOkDialog("Xong");
    host.step(20);
    EXPECT_FALSE(panel.isShown);
}

// The finger starts in the left panel and ends above the right one. Only the left one may follow,
// and it must let go at the release.
TEST_F(PanelFrameTest, ADragBelongsToThePanelThatItBeganIn) {
    player.box.resize(20);
    panel.openChest();
    panel.show();
    host.step(30);
    const int y = panel.listY + 150;
    host.press(60, y);
    host.drag(120, y - 30);
    host.drag(450, y - 60);
    EXPECT_TRUE(panel.drag.dragging);
    EXPECT_FALSE(client.panel2->drag.dragging);
    host.release(450, y - 60);
    EXPECT_FALSE(panel.drag.dragging);

    host.press(60, y);
    EXPECT_TRUE(panel.drag.dragging);
    client.dialogs->showOkDialog("Máy chủ bảo trì");
    // The dialog is open when the finger lifts, so the panel doesn't hear of it. The next step has
    // to notice that nothing is pressed any more and end the drag.
    host.release(60, y);
    client.dialogs->closeDialog();
    client.controls->clearPointerState();
    host.step();
    EXPECT_FALSE(panel.drag.dragging) << "the dialog took the release";
}

// The first tap waits to open its menu when the second one hits the other panel. Only the second
// may open a menu, and the first mustn't follow after it.
TEST_F(PanelFrameTest, OfTwoQuickTapsTheLastOneCountsInWhicheverPanel) {
    player.box.assign(20, item(1, 0, "áo"));
    player.equipment.assign(12, item(2, 0, "áo"));
    panel.openChest();
    panel.show();
    host.step(30);
    host.tap(60, panel.listY + 36);
    host.tap(client.panel2->listX + 60, panel.listY + 36);
    host.step(20);
    EXPECT_EQ(takeMenu(), std::vector<int>{panelAction::putWornIntoChest});
    host.step(20);
    EXPECT_TRUE(takeMenu().empty());
}

// The title is tapped left of the middle, in the middle and right of it, and each tap must open
// the prompt. It is closed after each round so that the next tap has to open it again.
TEST_F(PanelFrameTest, TheWholeTitleOfTheMessagesOffersTheWorldChat) {
    player.gems = 100;
    panel.openMessages();
    panel.show();
    host.step(30);
    for (const int fromMiddle : {-40, 0, 40}) {
        host.tap(panel.listX + panel.listW / 2 + fromMiddle, 60);
        ASSERT_TRUE(panel.textPrompt && panel.textPrompt->showing) << fromMiddle;
        panel.textPrompt->close();
        host.step();
    }
}

// The prompt belongs to the right panel but reaches over the left one. A tap on its field must not
// open a menu of the row below, while its own right command must still react.
TEST_F(PanelFrameTest, APromptTakesTheTapsOnItsWholeField) {
    player.bag[0] = item(1, 0, "áo");
    panel.openChest();
    panel.show();
    host.step(30);
    GamePanel& beside = *client.panel2;
    beside.openPrompt("Nhập số tiền", "", InputMode::number);
    TextPrompt& prompt = *beside.textPrompt;
    host.tap(prompt.field.x + 5, prompt.field.y + 5);  // over the other panel
    host.step(15);
    EXPECT_FALSE(client.menu->showing);
    host.tap(prompt.rightCommand->x + 10, prompt.rightCommand->y + 10);
    EXPECT_FALSE(prompt.showing);
}

// The key goes down once and stays down for 10 steps. A cursor that moved only once would not get
// the 50 pixels; holding has to move it in every step or nearly so.
TEST_F(PanelFrameTest, AHeldArrowKeyMovesTheWorldMap) {
    panel.openMainPanel();
    panel.openWorldMap();
    panel.show();
    const int start = panel.worldMap.cursorX;
    host.act({.kind = platform::InputKind::keyDown, .key = platform::Key::right});
    host.step(10);
    host.act({.kind = platform::InputKind::keyUp, .key = platform::Key::right});
    EXPECT_GE(panel.worldMap.cursorX, start + 50);
}

// The position of the pointer decides which panel scrolls. At x = 450 it is the right one: three
// notches down move its target by 36, which is 12 for each.
TEST_F(PanelFrameTest, TheWheelScrollsThePanelBelowThePointer) {
    panel.openChest();
    panel.show();
    host.step(30);
    client.controls->hoverX = 450;
    client.controls->onMouseWheel(-3);
    EXPECT_EQ(panel.scrollTargetY, 0);
    EXPECT_EQ(client.panel2->scrollTargetY, 36);
}

// At the top of the list a drag of 10 pixels downwards makes scrollY negative. The move is so
// short that it may count as a tap, yet the target must return to 0.
TEST_F(PanelFrameTest, ATapOnAListPulledBeyondItsEndLetsItSpringBack) {
    makeNarrow();
    player.box.resize(20);
    panel.openChest();
    panel.show();
    host.step(30);
    const int x = panel.listX + 60, y = panel.listY + 60;
    host.press(x, y);
    host.drag(x, y + 10);
    EXPECT_GT(panel.scrollY * -1, 0);
    host.release(x, y + 10);
    host.step(9);
    EXPECT_EQ(panel.scrollTargetY, 0);
}

// A logout must close the panel and empty the lists and the prompt, the typed password included.
// Input is allowed again, as the next player could do nothing otherwise.
TEST_F(PanelFrameTest, TheNextPlayerFindsNothingOfTheLastOne) {
    panel.openKind(PanelKind::messages);
    panel.show();
    panel.people.messageList.push_back(std::make_shared<ChatEntry>());
    panel.openPrompt("Nhập mã bảo vệ", "", InputMode::password);
    panel.textPrompt->field.setText("123456");
    panel.inputEnabled = false;
    client.logout->resetToLoginScreen(screen);
    EXPECT_FALSE(panel.isShown);
    EXPECT_TRUE(panel.people.messageList.empty());
    EXPECT_FALSE(panel.textPrompt->showing);
    EXPECT_EQ(panel.textPrompt->field.getText(), "");
    EXPECT_TRUE(panel.inputEnabled);
}

// A second panel that is dropped must live on as long as a menu or a dialog can still call it, and
// be released afterwards.
TEST_F(PanelFrameTest, ADroppedPanelLivesUntilItsMenusAreGone) {
    panel.openChest();
    panel.show();
    // A weak pointer to the panel's own button shows whether the panel still exists without
    // keeping it alive.
    const std::weak_ptr<Command> button = client.panel2->closeButton;
    const CommandPtr answer = client.panel2->makeCommand("Có", panelAction::closeDialog);
    client.panelShared->dropSecondPanel();
    EXPECT_FALSE(button.expired());
    client.dialogs->showTwoCommandDialog("Bán?", answer, nullptr);
    // Each opening may drop another second panel. Those that nobody needs have to go at some
    // point, so fewer than 200 may be left after 300 openings, but not the one the dialog refers
    // to.
    for (int i = 0; i < 300; ++i) panel.openChest();
    EXPECT_LT(client.panelShared->droppedPanels.size(), 200u) << "a server may open them without end";
    EXPECT_FALSE(button.expired()) << "the dialog's answer is for it";
    client.dialogs->closeDialog();
    // With the dialog closed nothing refers to the old panel any more. A few steps later it must
    // be gone, although this test still holds its answer command.
    host.step(2);
    EXPECT_TRUE(button.expired());
}

}  // namespace
