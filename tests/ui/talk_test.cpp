/*
 * Follows conversations from the message of the server or the words of a speaker to the answer
 * that is sent back. Incoming messages are built by hand and passed to the client through
 * `receive`; what the client sends is counted in `sent`. In between, the tests open menus, popups,
 * prompts and panels over one another and check that an answer reaches the one it was meant for.
 * Most of them depend on steps passing, because a question that has just opened doesn't take input
 * yet.
 */
#include "base/step_clock.h"
#include "gfx/game_display.h"
#include "gfx/game_font.h"
#include "gfx/text_table.h"
#include "panels/game_panel.h"
#include "requests/command_codes.h"
#include "tests/support/receive.h"
#include "tests/support/started_client.h"
#include "ui/command.h"
#include "ui/controls.h"
#include "ui/dialog.h"
#include "ui/dialogs.h"
#include "ui/info_panel.h"
#include "ui/info_popup.h"
#include "ui/menu.h"
#include "ui/popup_markup.h"
#include "ui/text_prompt.h"
#include "ui/top_hint.h"
#include "world/people/notice_controller.h"
#include "world/people/players.h"
#include "world/scene.h"

using platform::Key;

namespace {

/// The world is shown, and people talk to the player.
class TalkTest : public StartedClient {
protected:
    // The player gets id 1, so the speakers with ids 7 to 9 are other people. Texts are filled in
    // and the map counts as loaded before a test begins.
    TalkTest() {
        client.texts->fillTexts();
        client.dialogs->currentScreen = &world;
        player.charId = 1;
        player.hp = player.hpMax = 100;
        client.players->mapLoading = false;
    }

    // Writes the fields in the order of the message: the id as a short, the question, the number
    // of answers as one byte, then the answers themselves. The number must match the strings that
    // follow.
    void npcAsks(int npcId, const std::string& question, const std::vector<std::string>& answers) {
        receive(client, Cmd::npcMenuDialog, [&](ByteWriter& out) {
            out.writeShort(npcId);
            out.writeUTF(question);
            out.writeByte(static_cast<int>(answers.size()));
            for (const std::string& answer : answers) out.writeUTF(answer);
        });
    }
    // The person isn't placed on the map; tests that need somebody to be found there add the
    // result to the scene's characters.
    CharacterPtr speaker(int id) {
        auto person = std::make_shared<Character>(client);
        person->charId = id;
        return person;
    }

    InfoPopups& popups = *client.infoPopups;
    Menu& menu = *client.menu;
};

}  // namespace

// Person 7 is on show and 8 waits when the reply is opened; 9 speaks before the line is sent. The
// receiver is settled by opening the reply, so the message carries 7.
TEST_F(TalkTest, TheAnswerGoesToWhomTheBubbleShowedWhenItWasTapped) {
    NoticeController& speech = *client.noticeSecond;
    speech.addSpeech("Chào bạn", speaker(7), false);
    speech.addSpeech("Mua không?", speaker(8), false);
    speech.replyCommand->perform();
    speech.addSpeech("Này!", speaker(9), false);
    client.textPrompt->field.setText("k 5");
    client.textPrompt->okCommand->perform();
    ASSERT_EQ(sent.count(Cmd::chatPlayer), 1) << "the automation has a command that reads the same";
    EXPECT_EQ(sent.lastPayload().readInt(), 7);
}

TEST_F(TalkTest, NobodyAnswersHimselfOrWithNothing) {
    NoticeController& speech = *client.noticeSecond;
    speech.addSpeech("Có ai không?", client.players->getMyCharacter(), false);
    // The command exists for the player's own words too, but performing it must not open the
    // prompt.
    speech.replyCommand->perform();
    EXPECT_FALSE(client.textPrompt->showing);

    // Clears the player's own bubble, so that person 7 is on show at once and the reply is meant
    // for him.
    speech.clearNotice();
    speech.addSpeech("Có đây", speaker(7), false);
    speech.replyCommand->perform();
    EXPECT_TRUE(client.textPrompt->showing);
    // The prompt was opened and nothing typed, so confirming it sends no message.
    client.textPrompt->okCommand->perform();
    EXPECT_EQ(sent.count(Cmd::chatPlayer), 0);
}

// The last argument tells the two kinds of speech apart: with the chat view switched off, `true`
// is dropped before it reaches the bubble, while `false` is still shown and can be answered.
TEST_F(TalkTest, WhoHidesTheWorldsChatHearsWhatIsSaidToHim) {
    NoticeController& speech = *client.noticeSecond;
    client.panel->viewChat = false;
    speech.addSpeech("Bán cam đây", speaker(7), true);
    EXPECT_TRUE(speech.box.isIdle());
    speech.addSpeech("Đi săn không?", speaker(8), false);
    EXPECT_TRUE(speech.box.canReply());
}

TEST_F(TalkTest, WhatWasPressedBeforeAMenuOrADialogOpenedDoesNotAnswerIt) {
    // Leaves behind both kinds of old input, every key marked as pressed and a finished tap, just
    // before something opens that could take them for its answer.
    const auto pressEarly = [&] {
        client.controls->keysPressed.fill(true);
        client.controls->onPointerPressed(10, 10);
        client.controls->onPointerReleased(10, 10);
    };
    pressEarly();
    npcAsks(7, "Mua gì?", {"Áo", "Thôi"});
    host.step(60);
    EXPECT_TRUE(menu.showing);
    EXPECT_EQ(sent.count(Cmd::npcMenuDialog), 0);
    menu.showing = false;

    // Here the press comes before the menu and the release long after it. The menu is ready for
    // input by then, so only the age of the press can tell that it isn't an answer.
    client.controls->onPointerPressed(10, 10);
    npcAsks(7, "Mua gì?", {"Áo", "Thôi"});
    host.step(60);
    client.controls->onPointerReleased(10, 10);
    host.step(60);
    EXPECT_TRUE(menu.showing) << "the press was older";
    menu.showing = false;
    pressEarly();
    client.dialogs->showOkDialog("Không đủ vàng");
    host.step(5);
    EXPECT_EQ(client.dialogs->currentDialog, client.messageDialog.get());
    client.dialogs->closeDialog();

    // Both people must be on the map, as the trade questions refer to them by id.
    for (const int id : {7, 8}) client.scene->characters.push_back(speaker(id));
    world.showTradeQuestion(7);
    // Kept for its position: the later questions are pressed at the same place as the first.
    const CommandPtr accept = client.dialogs->infoPanel->acceptCommand;
    host.press(accept->x + 5, accept->y + 5);
    // The question changes between press and release. Without a check the finger lifted from the
    // first question would accept a trade with person 8.
    world.showTradeQuestion(8);
    host.release(accept->x + 5, accept->y + 5);
    // Asked again and answered at once, by a tap and by a key; both come too early. Twelve steps
    // later the same key is accepted, which gives the single trade message.
    world.showTradeQuestion(7);
    host.tap(accept->x + 5, accept->y + 5);
    host.key(platform::Key::y);
    EXPECT_EQ(sent.count(Cmd::trade), 0) << "it was meant for somebody else";
    host.step(12);
    host.key(platform::Key::y);
    EXPECT_EQ(sent.count(Cmd::trade), 1);
}

TEST_F(TalkTest, AQuestionOverThePanelsTakesItsTaps) {
    client.scene->characters.push_back(speaker(7));
    // The chest view brings up the second panel too, whose close button serves as the target
    // beneath the question.
    client.panel->openChest();
    client.panel->show();
    host.step(30);
    world.showTradeQuestion(7);
    host.step(12);
    const auto question = client.dialogs->infoPanel;
    const CommandPtr beside = client.panel2->closeButton;
    // Takes its x from the close button and its y from the question, so the tap falls beside the
    // accept button at the question's height. It must not go through to the panels.
    host.tap(beside->x + 5, question->y + 10);
    EXPECT_TRUE(client.panel->isShown && !client.panel->closing) << "the button below it is not seen";
    host.tap(question->acceptCommand->x + 5, question->acceptCommand->y + 5);
    EXPECT_EQ(sent.count(Cmd::trade), 1);
    EXPECT_FALSE(client.dialogs->infoPanel);
}

// The second question replaces the first together with its answers. Talks, server texts and paged
// texts that arrive later must leave both the menu and its question alone.
TEST_F(TalkTest, AMenuKeepsItsQuestionUntilItIsAnswered) {
    npcAsks(7, "Bỏ hết đồ?", {"Xem", "Thôi"});
    npcAsks(8, "Đổi hết vàng?", {"Có", "Không"});
    const InfoPopupPtr question = popups.question;
    EXPECT_EQ(question->lines.front(), "Đổi hết vàng?") << "the server stands at its last one";
    EXPECT_EQ(menu.commands.front()->caption, "Có");
    popups.showForNpc("Đi đâu đấy?", nullptr);
    EXPECT_EQ(popups.currentPopup, nullptr) << "waits for the menu";

    // Two more texts are opened over the menu. Closing one must not release the input lock that
    // the other still needs.
    popups.showNpcText("Máy chủ bảo trì", 1000, nullptr);
    popups.showPagedText("Này", 1000, nullptr);
    popups.perform(InfoPopups::closeTextAction, {});
    EXPECT_TRUE(client.players->isInputLocked()) << "the talk is still open";
    // The paged text needs these steps before its command works, while the other text could be
    // closed at once.
    host.step(12);
    popups.perform(InfoPopups::nextPageAction, {});
    EXPECT_FALSE(client.players->isInputLocked());
    EXPECT_EQ(popups.question, question);

    menu.showing = false;
    // One step after the menu has gone, the talk that was waiting for it comes up.
    host.step();
    ASSERT_NE(popups.currentPopup, nullptr);
    EXPECT_EQ(popups.currentPopup->lines.front(), "Đi đâu đấy?");
}

TEST_F(TalkTest, EnterSendsTheLineAndLeavesWhatOpenedMeanwhile) {
    client.textPrompt->open(&world, "");
    host.type("xin");
    popups.showPagedText("một\nhai", 1000, nullptr);
    host.step(12);
    // Prompt and popup could both use this Enter. It belongs to the prompt, so the line is sent
    // and the popup stays on its first page.
    host.key(Key::enter);
    EXPECT_EQ(sent.count(Cmd::charChat), 1);
    ASSERT_NE(popups.currentPopup, nullptr);
    EXPECT_EQ(popups.currentPopup->lines.front(), "một");
    // Removes the popup, so that the second half starts with nothing but the prompt.
    popups.forget();

    client.textPrompt->open(&world, "");
    // Keeps the second line from following the first too closely, as the prompt refuses a line
    // that is sent too soon.
    host.step(60);
    host.type("chào");
    npcAsks(7, "Mua gì?", {"Áo", "Thôi"});
    host.step(60);
    host.key(Key::enter);
    host.step(60);
    EXPECT_EQ(sent.count(Cmd::charChat), 2);
    EXPECT_TRUE(menu.showing);
}

TEST_F(TalkTest, ALongQuestionIsScrolledToItsEndAndEasesBack) {
    std::string question;
    for (int i = 0; i < 400; ++i) question += "dài ";
    npcAsks(7, question, {"Có", "Không"});
    host.step(60);
    const InfoPopup& shown = *popups.question;
    // Without anything to scroll the checks below would compare zero with zero.
    ASSERT_GT(shown.scrollLimit, 0);
    host.act({.kind = platform::InputKind::wheel, .wheel = -100});
    host.step(60);
    EXPECT_EQ(shown.scroller.shownY, shown.scrollLimit);
    const int x = shown.x + 20, y = shown.y + 100;
    host.press(x, y);
    // The text already stands at its end; pulling it 60 pixels further moves it past the limit
    // while the finger is down. After the release it has to return exactly to the limit.
    host.drag(x, y - 60);
    EXPECT_GT(shown.scroller.shownY, shown.scrollLimit);
    host.release(x, y - 60);
    host.step(60);
    EXPECT_EQ(shown.scroller.shownY, shown.scrollLimit);
    EXPECT_TRUE(menu.showing);
}

TEST_F(TalkTest, ColouredLinesStayInsideTheirBox) {
    std::string text = "|7|";
    for (int i = 0; i < 60; ++i) text += "nước mắm ";
    int colour = -1;
    for (const std::string& source : wrapMarkup(*client.fonts, text + "\n\n|2|1|hết", 300)) {
        const MarkupLine line = parseMarkupLine(source, colour);
        // The colour decides which font is used, so the width is measured with the font of the
        // line's own colour.
        EXPECT_LE(client.fonts->font(popupFonts.of(line.colour)).measureWidth(line.text), 300);
    }
    for (const std::string& source : wrapMarkup(*client.fonts, "|7|1|Áo choàng lụa thêu rồng vàng", 130)) {
        const MarkupLine line = parseMarkupLine(source, colour);
        // A line without a prefix would be read with alignment 2, so each wrapped part has to
        // repeat the prefix of the line it came from.
        EXPECT_EQ(line.alignment, 1);
        // Of the 130 pixels asked for, 25 are left free: 130 - 25 = 105.
        EXPECT_LE(client.fonts->font(popupFonts.of(line.colour)).measureWidth(line.text), 105)
            << "a picture stands beside it";
    }
    // The empty line in the middle is kept, while the break at the very end adds none.
    EXPECT_EQ(wrapMarkup(*client.fonts, "a\n\n|2|1|hết\n", 300),
              (std::vector<std::string>{"a", "", "|2|1|hết"}));
}

TEST_F(TalkTest, TheCompanionSpeaksBesideOpenPanels) {
    NoticeController& notices = *client.noticeMain;
    // Clears the old notice first, so that the position is worked out again for the panels and the
    // player as they are now. Then both edges of the box have to lie within the given range.
    const auto isBetween = [&](int left, int right, const std::string& text = "Bạn không đủ vàng") {
        notices.clearNotice();
        notices.addChatHint(text);
        return notices.shownX + notices.box.boxX >= left &&
               notices.shownX + notices.box.boxX + notices.box.boxWidth <= right;
    };
    const int screenWidth = client.display->screenWidth;
    GamePanel& panel = *client.panel;
    panel.openMainPanel();
    panel.show();
    // The player stands at the left edge, the middle and the right edge of the view in turn; the
    // first place lies behind the panel.
    for (const int x : {0, screenWidth / 2, screenWidth}) {
        player.x = client.scene->camera.x + x;
        EXPECT_TRUE(isBetween(panel.panelW, screenWidth)) << x;
    }
    std::string longText;
    for (int i = 0; i < 60; ++i) longText += "Máy chủ sẽ bảo trì. ";
    // A text this long may use the whole width of the screen, panels included, instead of being
    // squeezed into the gap.
    EXPECT_TRUE(isBetween(0, screenWidth, longText)) << "what has no room beside them is read whole, too";
    panel.openSecondBag();
    // With a panel on either side the box has to fit between them, from the width of the first to
    // the screen's width less that of the second.
    EXPECT_TRUE(isBetween(panel.panelW, screenWidth - client.panel2->panelW));
}

TEST_F(TalkTest, TheCompanionStaysInViewAlsoWhereThePlayerIsBelowIt) {
    NoticeController& notices = *client.noticeMain;
    // Two screen heights below the top of the view, so a notice that simply followed the player
    // would be out of sight.
    player.y = client.scene->camera.y + 2 * client.display->screenHeight;
    notices.addChatHint("Mở hành trang và chọn một bộ thật vừa.");
    for (int i = 0; i < 30; ++i) {
        ++client.stepClock->stepCounter;
        notices.updateNotice();
    }
    EXPECT_GT(notices.shownY, 0);
    EXPECT_LT(notices.shownY, client.display->screenHeight);
}

TEST_F(TalkTest, WhatIsSaidCanBeReadWhateverTheSpeedOfTheGame) {
    // Measures how long something stays shown, in steps of 2 ms. The limit of 20000 steps, 40
    // seconds of game time, ends the loop if it doesn't go away. The step counter stands still, so
    // only the clock can end a text.
    const auto stays = [&](auto isShown) {
        const std::int64_t start = client.now();
        for (int i = 0; i < 20000 && isShown(); ++i) {
            host.clock->advanceMs(2);
            client.noticeMain->updateNotice();
            client.topHint->tick();
        }
        return client.now() - start;
    };
    NoticeController& notices = *client.noticeMain;
    notices.addChatHint("Không thể tìm thấy đường đi");
    notices.addChatHint(std::string(100, 'a'));
    // The first notice is measured until it leaves the queue, the long one until nothing is shown.
    // A hundred letters must stay at least twice as long as the short line.
    EXPECT_GE(stays([&] { return notices.box.queue.size() == 2; }), 2500);
    EXPECT_GE(stays([&] { return !notices.box.isIdle(); }), 5000);

    TopHint& hint = *client.topHint;
    hint.show("Làng Mây", "Khu vực 1");
    // Clearing a hint right after it was shown doesn't cut its reading time short. The default
    // hint below is different and goes at once.
    hint.clearTopHint();
    EXPECT_GE(stays([&] { return hint.active; }), 2500);
    hint.showDefaultTopHint();
    hint.clearTopHint();
    EXPECT_FALSE(hint.active) << "the answer has come";
}

TEST_F(TalkTest, AChatLineLeavesTheQuestionThatIsBeingAnswered) {
    // The message has two strings; the first is left empty here and the second is the chat line.
    const auto somebodyWrites = [&] {
        receive(client, Cmd::chatMessage, [](ByteWriter& out) {
            out.writeUTF("");
            out.writeUTF("Chào cả làng");
        });
    };
    client.infoDialog->open("Nhập mã", nullptr, InputMode::text);
    somebodyWrites();
    EXPECT_EQ(client.dialogs->currentDialog, client.infoDialog.get());
    // A wait message is closed by the same chat line that leaves the input dialog open.
    client.dialogs->showWaitDialog("Xin chờ");
    somebodyWrites();
    EXPECT_EQ(client.dialogs->currentDialog, nullptr);
}
