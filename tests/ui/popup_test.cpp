/*
 * Plays out what happens to popups, notices, speech bubbles, dialogs and the running notice while
 * time passes and a player taps, drags or types. Most tests put a text into a widget of the
 * simulated client, let steps or clock time go by, and then read the widget's own fields. Two
 * kinds of time are in use: `app.step` runs the application, while the notice tests move the clock
 * by hand and update one controller directly. How much time lies between two actions is therefore
 * part of what is tested.
 */
#include "base/step_clock.h"
#include "gfx/game_display.h"
#include "gfx/game_font.h"
#include "screens/world/world_screen.h"
#include "session/logout.h"
#include "tests/ui/widget_fixture.h"
#include "ui/dialog.h"
#include "ui/dialogs.h"
#include "ui/info_popup.h"
#include "ui/popup_markup.h"
#include "ui/running_notice.h"
#include "ui/text_prompt.h"
#include "world/people/character.h"
#include "world/people/notice_controller.h"
#include "world/people/players.h"

// The rows are one sequence, not separate cases: a row without a colour prefix expects the colour
// left by an earlier row. Moving "|4|1|phải" below "theo sau" would break the latter, which
// expects 4. The alignment isn't carried and falls back to 2 on the very next line.
TEST(PopupMarkup, APrefixThatMakesNoSenseIsText) {
    using Kind = MarkupLine::Kind;
    struct Case {
        const char* line;
        Kind kind;
        int colour;
        int alignment;
        const char* text;
    };
    // The colour is carried from line to line.
    const Case cases[] = {
        {"trần", Kind::text, -1, 2, "trần"},
        {"|4|1|phải", Kind::text, 4, 1, "phải"},
        {"theo sau", Kind::text, 4, 2, "theo sau"},
        {"|x|chữ", Kind::text, 4, 2, "|x|chữ"},
        {"|2|y|chữ", Kind::text, 2, 2, "y|chữ"},
        {"|", Kind::text, 2, 2, "|"},
        {"|2", Kind::text, 2, 2, "|2"},
        {"|3|a|b|c", Kind::text, 3, 2, "a|b|c"},
        {"|3|1|5|7", Kind::text, 3, 1, "5|7"},
        {"--", Kind::separator, 3, 2, "--"},
        {"<30>giây", Kind::countdown, 3, 2, "giây"},
        {"<3 người", Kind::text, 3, 2, "<3 người"},
        {"<ba>giây", Kind::text, 3, 2, "<ba>giây"},
    };
    // Handed to the parser for each row, which updates it in place; the loop itself doesn't assign
    // it.
    int colour = -1;
    for (const Case& c : cases) {
        const MarkupLine line = parseMarkupLine(c.line, colour);
        EXPECT_EQ(line.kind, c.kind) << c.line;
        EXPECT_EQ(line.colour, c.colour) << c.line;
        EXPECT_EQ(line.alignment, c.alignment) << c.line;
        EXPECT_EQ(line.text, c.text) << c.line;
    }
}

// A line break in the talk starts a new page, so the first text has the pages "một" and "hai". The
// second talk has to queue behind both of them.
TEST_F(WidgetTest, ATalkIsReadPageByPageAndTheNextOneWaits) {
    InfoPopups& popups = *client.infoPopups;
    const int buttonX = client.display->screenWidth / 2;
    const int buttonY = client.display->screenHeight - 25;
    popups.showForNpc("một\nhai", nullptr);
    popups.showForNpc("khác", nullptr);
    EXPECT_TRUE(client.players->isInputLocked());

    app.tap(buttonX, buttonY);  // the page has just opened
    EXPECT_EQ(popups.currentPopup->lines.front(), "một");
    // A page takes no answer until some steps have passed; without this pause the next tap would
    // be ignored like the one before it.
    app.step(10);
    app.tap(buttonX, buttonY);
    EXPECT_EQ(popups.currentPopup->lines.front(), "hai");
    app.step(10);
    app.key(platform::Key::enter);
    EXPECT_EQ(popups.currentPopup->lines.front(), "khác");
    app.step(10);
    app.tap(buttonX, buttonY);
    EXPECT_EQ(popups.currentPopup, nullptr);
    // The lock taken by the first talk is given back only when the queue is empty.
    EXPECT_FALSE(client.players->isInputLocked());
}

// One talk is open and another waits when the logout comes, so both the shown popup and the queue
// have to be emptied.
TEST_F(WidgetTest, NothingThatWasAskedOrToldOutlivesALogout) {
    InfoPopups& popups = *client.infoPopups;
    TextPrompt& prompt = *client.textPrompt;
    popups.showForNpc("một", nullptr);
    popups.showForNpc("khác", nullptr);
    // Title and input mode are moved away from their defaults first; otherwise the checks after
    // the logout would hold without any reset.
    prompt.title = "% HP";
    prompt.field.setInputMode(InputMode::number);
    prompt.open(nullptr, "");
    client.logout->resetToLoginScreen(*screen);
    EXPECT_FALSE(prompt.showing);
    EXPECT_EQ(prompt.title, "Chat ");
    EXPECT_EQ(prompt.field.mode, InputMode::text);
    popups.showForNpc("mới", nullptr);
    app.step(11);
    // Closing the new talk would bring up "khác" if the old queue had survived.
    popups.currentPopup->nextCommand->perform();
    EXPECT_EQ(popups.currentPopup, nullptr);
}

TEST_F(WidgetTest, ATextThatIsTooTallScrolls) {
    std::string text;
    for (int i = 0; i < 150; ++i) text += "một hai ba bốn ";
    client.infoPopups->showNpcText(text, 1000, nullptr);
    app.step(12);  // nobody has read it sooner
    InfoPopup& popup = *client.infoPopups->npcTextPopup;
    EXPECT_LE(popup.y + popup.height, client.display->screenHeight);
    EXPECT_GT(popup.y, 0);
    // The finger moves up from 100 to 60 below the popup's top, and the text follows it pixel by
    // pixel: 100 - 60 = 40.
    app.press(popup.x + 50, popup.y + 100);
    app.drag(popup.x + 50, popup.y + 60);
    EXPECT_EQ(popup.scroller.shownY, 40);
    app.release(popup.x + 50, popup.y + 60);
    // Far more than the text has left to scroll, so the steps after it must bring the text to rest
    // exactly at the limit.
    app.act({.kind = platform::InputKind::wheel, .wheel = -100});
    app.step(40);
    EXPECT_EQ(popup.scroller.shownY, popup.scrollLimit);
    // The text has to scroll two line heights further than its last line needs, which keeps that
    // line clear of the bottom of the popup.
    EXPECT_GE(popup.scroller.shownY + popup.height, InfoPopup::lineHeight * (std::ssize(popup.lines) + 2))
        << "the last line stands above the buttons";
}

namespace {

class NoticeTest : public WidgetTest {
protected:
    NoticeTest() { client.dialogs->currentScreen = client.world.get(); }  // where they are seen

    // Moves clock and step counter together, 20 ms to a step, and updates only the notices, so
    // nothing else in the client reacts meanwhile. A wait of 900 ms is 45 updates.
    void wait(int ms) {
        for (const std::int64_t end = client.now() + ms; client.now() < end;) {
            app.clock->advanceMs(20);
            ++client.stepClock->stepCounter;
            notices.updateNotice();
        }
    }
    // An empty string means that no notice is up, which lets a test compare without checking for
    // null.
    std::string shown() const { return notices.box.current ? notices.box.current->text : ""; }

    NoticeController& notices = *client.noticeMain;
};

}  // namespace

TEST_F(NoticeTest, NoticesWaitInLineWithoutRepeats) {
    notices.addChatHint("một");
    notices.addChatHint("một");
    EXPECT_EQ(notices.box.queue.size(), 1u);
    // Together with "một" twelve notices have come, but the queue holds seven, counting the one on
    // show. The oldest give way, so "số 4" to "số 10" remain.
    for (int i = 0; i < 11; ++i) notices.addChatHint("số " + std::to_string(i));
    EXPECT_EQ(notices.box.queue.size(), 7u);
    EXPECT_EQ(shown(), "số 4");
    wait(900);
    EXPECT_EQ(shown(), "số 5") << "many wait";
    // With three or more in line a notice gets about 900 ms, so four such waits lead from "số 5"
    // to "số 9". Then only "số 9" and "số 10" are left, and the pace drops to about two and a half
    // seconds for each.
    wait(4 * 900);
    EXPECT_EQ(shown(), "số 9");
    wait(2400);
    EXPECT_EQ(shown(), "số 9") << "the last two can be read";
    wait(3000);
    EXPECT_TRUE(notices.box.isIdle());
}

// An answer takes the place of what is shown and replaces an earlier answer, unless both were
// given in the same step; then they follow one another.
TEST_F(NoticeTest, AnAnswerComesBeforeAllThatWaits) {
    for (const char* text : {"một", "hai", "ba"}) notices.addChatHint(text);
    wait(500);
    notices.answer("bật");
    EXPECT_EQ(shown(), "bật");
    wait(100);
    notices.answer("tắt");
    // Only the clock moves here, not the step counter, so the two answers still belong together
    // although their times differ.
    app.clock->advanceMs(1);
    notices.answer("và hết");
    EXPECT_EQ(shown(), "tắt") << "the earlier answer is no longer true";
    for (int i = 0; i < 20; ++i) notices.addChatHint("nhặt " + std::to_string(i));
    EXPECT_EQ(shown(), "tắt") << "what is dropped has waited longer";
    wait(900);
    EXPECT_EQ(shown(), "và hết") << "said in the same step";
}

// The six seconds are used up in parts: 3000 ms before the first answer, about 100 ms after it has
// gone, then 2800 ms more. That is some 5900 ms, so the notice still stands at the second check
// but has no time worth returning for after the second answer.
TEST_F(NoticeTest, AnInterruptedNoticeComesBackForTheRestOfItsTime) {
    const std::string news(100, 'a');  // six seconds
    notices.addChatHint(news);
    wait(3000);
    notices.answer("bật");
    wait(2600);
    EXPECT_EQ(shown(), news);
    wait(2800);
    EXPECT_EQ(shown(), news);
    notices.answer("tắt");
    wait(2600);
    EXPECT_NE(shown(), news) << "it has been read";
}

// A single notice may stay up after its time is over, marked as finished. Restarting the line must
// not give it a second turn, or "hai" would have to wait behind it.
TEST_F(NoticeTest, ANoticeThatHasBeenReadDoesntComeBackAfterATalk) {
    notices.addChatHint("một");
    wait(2600);
    EXPECT_TRUE(notices.finished);
    notices.box.restartLine();  // as a talk does
    wait(400);
    notices.addChatHint("hai");
    EXPECT_EQ(shown(), "hai");
}

TEST_F(NoticeTest, TheLastWordOfAHiddenGameWaitsForThePlayer) {
    for (const char* text : {"một", "hai"}) notices.addChatHint(text);
    // With no active instance the game counts as hidden. The first notice passes during that
    // minute, but the last one keeps its reading time until the game is seen again.
    app.app.instances->active = nullptr;
    wait(60000);
    app.app.instances->active = &client;
    wait(1000);
    EXPECT_EQ(shown(), "hai");
    wait(3000);
    EXPECT_TRUE(notices.box.isIdle());
}

TEST_F(NoticeTest, ALongNoticeHasRoomOnTheScreen) {
    std::string news;
    for (int i = 0; i < 150; ++i) news += "bảo trì lúc 8 giờ ";
    notices.addChatHint(news);
    app.step(60);
    // The box is placed relative to the point where the notice is shown, so both parts are added
    // before comparing with the screen.
    const int top = notices.shownY + notices.box.boxY, left = notices.shownX + notices.box.boxX;
    EXPECT_GE(top, -1) << "the edge";
    EXPECT_LE(top + notices.box.boxHeight, client.display->screenHeight);
    EXPECT_GE(left, 0);
    EXPECT_LE(left + notices.box.boxWidth, client.display->screenWidth);
}

TEST_F(WidgetTest, SpeechStaysEightSecondsWhateverTheFrameRate) {
    NoticeController& speech = *client.noticeSecond;
    speech.addSpeech("Có ai ở đây không?", std::make_shared<Character>(client), false);
    const auto run = [&](int steps, int stepMs) {
        for (int i = 0; i < steps; ++i) {
            app.clock->advanceMs(stepMs);
            speech.updateNotice();
        }
    };
    // 200 steps of 20 ms and 380 of 10 ms make 7800 ms, and the bubble still stands; 40 more steps
    // make 8200 ms, and it is gone. Changing the step length on the way shows that the clock
    // counts, not the number of updates.
    run(200, 20);
    run(380, 10);
    EXPECT_FALSE(speech.box.isIdle());
    EXPECT_NE(speech.replyCommand, nullptr);
    run(40, 10);
    EXPECT_TRUE(speech.box.isIdle());
    EXPECT_EQ(speech.replyCommand, nullptr);

    for (const char* text : {"một", "hai", "ba"})
        speech.addSpeech(text, std::make_shared<Character>(client), false);
    // 46 steps of 20 ms are 920 ms, enough for one turn when others are waiting, far less than the
    // eight seconds of a single speaker.
    run(46, 20);
    EXPECT_EQ(speech.box.current->text, "hai") << "many speak";
}

TEST_F(WidgetTest, ADialogThatIsTooTallScrolls) {
    std::string list;
    for (int i = 0; i < 60; ++i) list += "dòng " + std::to_string(i) + "\n";
    client.dialogs->showOkDialog(list);
    Dialog& dialog = *client.messageDialog;
    const int screenHeight = client.display->screenHeight, x = client.display->screenWidth / 2;
    EXPECT_LT(dialog.boxHeight, screenHeight);
    app.step(20);
    app.press(x, 150);
    app.drag(x, 110);
    EXPECT_EQ(dialog.scroller.shownY, 40);
    app.release(x, 110);
    app.act({.kind = platform::InputKind::wheel, .wheel = -100});
    app.step(60);
    EXPECT_EQ(dialog.scroller.shownY, dialog.scroller.maxY);
    // The button keeps its place at the bottom while the text scrolls, so a tap there still closes
    // the dialog.
    app.tap(x, screenHeight - 40);
    EXPECT_FALSE(client.dialogs->currentDialog);
}

TEST_F(WidgetTest, ARunningNoticeIsReadToItsEnd) {
    RunningNotice& notice = *client.runningNotice;
    const int right = client.display->screenWidth - 60;
    // One text is short and the other long, so both a line that fits and one that has to run
    // through are covered.
    for (const int words : {3, 60}) {
        std::string text;
        for (int i = 0; i < words; ++i) text += "bảo\ntrì ";
        notice.showMarquee(text);
        // Moves the text until a move leaves it where it was. Only then can its right end be
        // compared with the edge.
        for (int before = 0; before != notice.marqueeX; notice.move(0)) before = notice.marqueeX;
        EXPECT_LE(notice.marqueeX + client.fonts->font(13).measureWidth(notice.marqueeText), right);
        EXPECT_EQ(notice.marqueeText.find('\n'), std::string::npos);
    }
}
