#include "gfx/game_display.h"
#include "screens/world/world_screen.h"
#include "session/logout.h"
#include "tests/ui/widget_fixture.h"
#include "ui/dialogs.h"
#include "ui/info_popup.h"
#include "ui/popup_markup.h"
#include "ui/text_prompt.h"
#include "world/people/character.h"
#include "world/people/notice_controller.h"
#include "world/people/players.h"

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
        {"|2|y|chữ", Kind::text, 4, 2, "|2|y|chữ"},
        {"|", Kind::text, 4, 2, "|"},
        {"|2", Kind::text, 2, 2, "|2"},
        {"|3|a|b|c", Kind::text, 3, 2, "|3|a|b|c"},
        {"--", Kind::separator, 3, 2, "--"},
        {"<30>giây", Kind::countdown, 3, 2, "giây"},
        {"<3 người", Kind::text, 3, 2, "<3 người"},
        {"<ba>giây", Kind::text, 3, 2, "<ba>giây"},
    };
    int colour = -1;
    for (const Case& c : cases) {
        const MarkupLine line = parseMarkupLine(c.line, colour);
        EXPECT_EQ(line.kind, c.kind) << c.line;
        EXPECT_EQ(line.colour, c.colour) << c.line;
        EXPECT_EQ(line.alignment, c.alignment) << c.line;
        EXPECT_EQ(line.text, c.text) << c.line;
    }
}

TEST_F(WidgetTest, ATalkIsReadPageByPageAndTheNextOneWaits) {
    InfoPopups& popups = *client.infoPopups;
    const int buttonX = client.display->screenWidth / 2;
    const int buttonY = client.display->screenHeight - 25;
    popups.showForNpc("một\nhai", nullptr);
    popups.showForNpc("khác", nullptr);
    EXPECT_TRUE(client.players->isInputLocked());

    app.tap(buttonX, buttonY);  // the page has just opened
    EXPECT_EQ(popups.currentPopup->lines.front(), "một");
    app.step(10);
    app.tap(buttonX, buttonY);
    EXPECT_EQ(popups.currentPopup->lines.front(), "hai");
    app.step(10);
    app.key(platform::Key::enter);
    EXPECT_EQ(popups.currentPopup->lines.front(), "khác");
    app.step(10);
    app.tap(buttonX, buttonY);
    EXPECT_EQ(popups.currentPopup, nullptr);
    EXPECT_FALSE(client.players->isInputLocked());
}

TEST_F(WidgetTest, NothingThatWasAskedOrToldOutlivesALogout) {
    InfoPopups& popups = *client.infoPopups;
    TextPrompt& prompt = *client.textPrompt;
    popups.showForNpc("một", nullptr);
    popups.showForNpc("khác", nullptr);
    prompt.title = "% HP";
    prompt.field.setInputMode(InputMode::number);
    prompt.open(nullptr, "");
    client.logout->resetToLoginScreen(*screen);
    EXPECT_FALSE(prompt.showing);
    EXPECT_EQ(prompt.title, "Chat ");
    EXPECT_EQ(prompt.field.mode, InputMode::text);
    popups.showForNpc("mới", nullptr);
    app.step(11);
    popups.currentPopup->nextCommand->perform();
    EXPECT_EQ(popups.currentPopup, nullptr);
}

TEST_F(WidgetTest, ATextThatIsTooTallScrolls) {
    std::string text;
    for (int i = 0; i < 150; ++i) text += "một hai ba bốn ";
    client.infoPopups->showNpcText(text, 1000, nullptr);
    app.step();
    InfoPopup& popup = *client.infoPopups->npcTextPopup;
    EXPECT_LE(popup.y + popup.height, client.display->screenHeight);
    EXPECT_GT(popup.y, 0);
    app.press(popup.x + 50, popup.y + 100);
    app.drag(popup.x + 50, popup.y + 60);
    EXPECT_EQ(popup.scroller.shownY, 40);
    app.release(popup.x + 50, popup.y + 60);
    app.act({.kind = platform::InputKind::wheel, .wheel = -100});
    app.step(40);
    EXPECT_EQ(popup.scroller.shownY, popup.scrollLimit);
}

TEST_F(WidgetTest, NoticesWaitInLineWithoutRepeats) {
    client.dialogs->currentScreen = client.world.get();  // where they are seen
    NoticeController& notices = *client.noticeMain;
    const auto wait = [&](int steps) {
        for (int i = 0; i < steps; ++i) {
            app.clock->advanceMs(20);
            notices.updateNotice();
        }
    };
    notices.addChatHint("một");
    notices.addChatHint("một");
    EXPECT_EQ(notices.box.queue.size(), 1u);
    for (int i = 0; i < 11; ++i) notices.addChatHint("số " + std::to_string(i));
    EXPECT_EQ(notices.box.queue.size(), 7u);
    EXPECT_EQ(notices.box.current, notices.box.queue.front());
    EXPECT_EQ(notices.box.current->text, "số 4");
    wait(125);
    EXPECT_EQ(notices.box.current->text, "số 5");
    wait(125 * 6 + 20);
    EXPECT_TRUE(notices.box.isIdle());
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
    run(200, 20);
    run(380, 10);
    EXPECT_FALSE(speech.box.isIdle());
    EXPECT_NE(speech.replyCommand, nullptr);
    run(40, 10);
    EXPECT_TRUE(speech.box.isIdle());
    EXPECT_EQ(speech.replyCommand, nullptr);
}
