/*
 * Checks who receives a tap or a key when a screen, a dialog, a wait message or the text prompt
 * could take it. Commands carry numbers that the fixture's recorder collects in order, so a test
 * reads both which command ran and how often. Several tests split a press from its release, or act
 * right after something has opened, because a touch belongs to what was there when it began.
 */
#include "gfx/game_display.h"
#include "tests/ui/widget_fixture.h"
#include "ui/dialog.h"
#include "ui/dialogs.h"
#include "ui/text_prompt.h"

using Actions = std::vector<int>;
using platform::Key;

// Gives the screen three commands along its bottom edge, numbered 1 to 3 from left to right, and
// keeps the screen size for working out where to tap.
class SoftKeys : public WidgetTest {
protected:
    SoftKeys() {
        screen->left = command("Trái", 1);
        screen->centre = command("Giữa", 2);
        screen->right = command("Phải", 3);
        width = client.display->screenWidth;
        height = client.display->screenHeight;
    }

    int width;
    int height;
};

TEST_F(SoftKeys, ATapOrAKeyPerformsItsCommandOnce) {
    app.tap(10, height - 10);
    app.tap(width / 2, height - 10);
    app.tap(width - 10, height - 10);
    EXPECT_EQ(recorder.actions, (Actions{1, 2, 3}));
    recorder.actions.clear();
    // F1, Enter and F2 stand for the left, centre and right command, so the same three numbers are
    // expected as from the taps.
    app.key(Key::f1);
    app.key(Key::enter);
    app.key(Key::f2);
    EXPECT_EQ(recorder.actions, (Actions{1, 2, 3}));
}

TEST_F(SoftKeys, ADragThatEndsOnAKeyPerformsNothing) {
    // The press begins 50 pixels above the key. Sliding onto it marks the key as pressed, but the
    // command needs a press that began there.
    app.press(10, height - 60);
    app.drag(10, height - 10);
    EXPECT_EQ(client.screenShared->pressedControl, pressedKey::left);
    app.release(10, height - 10);
    EXPECT_EQ(client.screenShared->pressedControl, pressedKey::none);
    // Leaves time for an action that might be carried out later than the release.
    app.step(5);
    EXPECT_EQ(recorder.actions, Actions{});
}

TEST_F(SoftKeys, ADialogTakesTapsAndKeysFromTheScreenBelow) {
    client.messageDialog->setContent("Bạn có chắc không?", command("Có", 11), nullptr, command("Không", 12));
    client.messageDialog->show();
    app.tap(10, height - 10);
    app.key(Key::enter);
    app.type("a");
    EXPECT_EQ(recorder.actions, Actions{});
    EXPECT_EQ(screen->field.text, "");
    app.step(15);  // he has read it
    // The dialog isn't closed by these test commands, so its second button can be tapped after the
    // first; the order 12, 11 shows which tap reached which.
    app.tap(width / 2 + 30, height - 40);
    app.tap(width / 2 - 60, height - 40);
    EXPECT_EQ(recorder.actions, (Actions{12, 11}));
}

TEST_F(SoftKeys, APressThatIsHeldWhileTheScreenChangesIsNotForTheNewOne) {
    FormScreen next(client);
    next.centre = command("Vào game", 13);
    app.press(width / 2, height - 10);
    next.switchToMe();
    app.release(width / 2, height - 10);
    EXPECT_EQ(recorder.actions, Actions{});
    app.tap(width / 2, height - 10);
    EXPECT_EQ(recorder.actions, Actions{13});

    client.dialogs->showWaitDialog("Xin chờ");
    app.press(width / 2, height - 10);
    client.dialogs->closeWaitDialog();
    app.release(width / 2, height - 10);
    EXPECT_EQ(recorder.actions, Actions{13}) << "it was for the message";
    // `next` is a local object, so the client is turned back to the fixture's screen before it
    // goes out of scope.
    screen->switchToMe();
}

TEST_F(SoftKeys, ATapBesideEverythingDoesNotAnswerALaterQuestion) {
    // The same spot where the button "Có" lies once the question is open. A tap kept from before
    // would answer it with 11.
    app.tap(width / 2 - 60, height - 40);
    client.messageDialog->setContent("Bạn có chắc không?", command("Có", 11), nullptr, command("Không", 12));
    client.messageDialog->show();
    app.step(3);
    EXPECT_EQ(recorder.actions, Actions{});
}

TEST_F(SoftKeys, AWaitMessageClosesByItself) {
    client.messageDialog->showWait();
    // The message is still open after 240 steps and has gone by 260, without any tap or key.
    app.step(240);
    EXPECT_EQ(client.dialogs->currentDialog, client.messageDialog.get());
    app.step(20);
    EXPECT_EQ(client.dialogs->currentDialog, nullptr);
}

TEST_F(SoftKeys, TheInputDialogIsTypedIntoAndAnswered) {
    client.infoDialog->open("Nhập mã", command("OK", 21), InputMode::number);
    app.step(15);            // he reads it
    app.tap(width / 2, 20);  // beside the field
    // Typing still reaches the field after a tap outside it, and the number mode drops the "x".
    app.type("4x2");
    EXPECT_EQ(client.infoDialog->field.text, "42");
    app.key(Key::backspace);
    EXPECT_EQ(client.infoDialog->field.text, "4");
    app.key(Key::enter);
    EXPECT_EQ(recorder.actions, Actions{21});
}

namespace {

// Joins tag and text in one string, so a single comparison checks both what was sent and to whom.
class Answers : public TextListener {
public:
    void submit(const std::string& text, const std::string& tag) override {
        texts.push_back(tag + ":" + text);
    }

    std::vector<std::string> texts;
};

/// Runs the shared prompt as the world screen does.
class PromptScreen : public Screen {
public:
    using Screen::Screen;
    void update() override { client.textPrompt->update(); }
    // The prompt is painted last, since it has to lie above the screen's own commands.
    void paint(DrawSurface& g) override {
        Screen::paint(g);
        client.textPrompt->paint(g);
    }
};

}  // namespace

TEST_F(SoftKeys, ThePromptAnswersToKeysAndToItsButtonsOnly) {
    PromptScreen world(client);
    world.centre = command("Giữa", 2);
    world.switchToMe();
    TextPrompt& prompt = *client.textPrompt;
    Answers answers;
    prompt.open(&answers, "Bạn");
    app.type("xin chào");
    app.key(Key::enter);
    // Sending empties the field but leaves the prompt open. The second line is kept when Enter
    // comes too soon, and the "OK" button sends it later.
    app.type("à");
    app.key(Key::enter);  // too soon after the first
    EXPECT_EQ(answers.texts, std::vector<std::string>{"Bạn:xin chào"});
    app.step(60);
    app.tap(width / 2 - 20, height - 20);  // "OK" lies over the screen's centre key
    EXPECT_EQ(answers.texts.back(), "Bạn:à");
    EXPECT_EQ(recorder.actions, Actions{});

    app.type("b");
    app.key(Key::backspace);
    EXPECT_TRUE(prompt.showing);
    // The first backspace removes the "b"; the second finds an empty field and closes the prompt
    // without sending anything.
    app.key(Key::backspace);
    EXPECT_FALSE(prompt.showing);
    EXPECT_EQ(answers.texts.size(), 2u);
    screen->switchToMe();
}
