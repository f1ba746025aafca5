/*
 * Plays the screens for selecting and creating a character with keys, touches and drags, and
 * compares the requests that leave with the character or name that was meant. Both fixtures share
 * a headless client and its record of sent requests. They clear that record after opening their
 * screen, so that a test counts just what it caused itself. Time passes through step(), which
 * several checks need before input is accepted or a scroll has ended.
 */
#include <gtest/gtest.h>

#include "gfx/game_display.h"
#include "requests/command_codes.h"
#include "screens/front/create_char_screen.h"
#include "screens/front/select_char_screen.h"
#include "screens/front/start_menu_screen.h"
#include "session/login.h"
#include "tests/support/headless_client.h"
#include "tests/support/receive.h"
#include "tests/support/sent_requests.h"
#include "ui/command.h"
#include "ui/dialog.h"
#include "ui/dialogs.h"
#include "world/people/players.h"

using platform::Key;

namespace {

class CharacterScreens : public testing::Test {
protected:
    HeadlessApp app;
    ClientInstance& client = app.start();
    SentRequests& sent = SentRequests::of(client);
};

class SelectChar : public CharacterScreens {
protected:
    /// As the list message does; ids are 100, 101, ...
    void show(int count) {
        screen.characterList.clear();
        for (int i = 0; i < count; ++i)
            screen.characterList.push_back(
                {.id = 100 + i, .name = "Tên " + std::to_string(i), .race = i % 3});
        screen.switchToMe();
        screen.buildRows(count);
        sent.messages.clear();
        app.step(12);  // it is read first
    }
    void tap(const CommandPtr& command) { app.tap(command->x + 30, command->y + 10); }
    /// The character that the server was asked for last; 0 without a request.
    int entered() {
        // Two requests give 0 just as none does, so a character that is entered twice fails the
        // test as well. The record and the loading flag are then put back, which lets one test
        // enter several times.
        const int id = sent.count(Cmd::selectCharacter) == 1 ? sent.lastPayload().readInt() : 0;
        sent.messages.clear();
        client.players->mapLoading = false;
        app.step(12);
        return id;
    }

    SelectCharScreen& screen = *client.selectCharScreen;
};

TEST_F(SelectChar, KeysGoRoundAndEnterWithTheSelectedOne) {
    show(3);
    // Three rows have the ids 100 to 102 and the first is selected: up wraps to 102, down wraps
    // back to 100, and the next down gives 101.
    const std::pair<Key, int> steps[] = {{Key::up, 102}, {Key::down, 100}, {Key::down, 101}};
    for (const auto& [key, id] : steps) {
        app.key(key);
        app.key(Key::enter);
        EXPECT_EQ(entered(), id);
    }
}

TEST_F(SelectChar, ATouchSelectsAndARowsButtonEntersWithItsCharacter) {
    show(3);
    // The press alone already selects the row; the release that follows must not enter with it.
    app.press(screen.rowX[1] + 40, screen.rowY[1]);
    EXPECT_EQ(screen.selectedRow, 1);
    app.release(screen.rowX[1] + 40, screen.rowY[1]);
    EXPECT_EQ(entered(), 0);
    tap(screen.rowCommands[2]);
    tap(screen.left);  // it is no longer in sight
    EXPECT_EQ(entered(), 102);
    EXPECT_EQ(client.dialogs->currentScreen, &screen);
}

TEST_F(SelectChar, ALongListScrollsToItsEnd) {
    show(6);
    // The command is kept while the list scrolls, and tap() reads its position anew each time: the
    // first tap falls where the row is hidden, the later one where it has come into view.
    const CommandPtr hidden = screen.rowCommands[3];
    tap(hidden);
    EXPECT_EQ(entered(), 0);
    for (int i = 0; i < 5; ++i) app.key(Key::down);
    // Both parts are needed: a list without fling speed can still be gliding towards its target.
    const auto isAtRest = [this] {
        return screen.scroller.drag.flingSpeed == 0 && screen.scroller.shownY == screen.scroller.targetY;
    };
    ASSERT_TRUE(app.stepUntil(isAtRest, 100));
    EXPECT_EQ(screen.selectedRow, 5);
    tap(hidden);
    EXPECT_EQ(entered(), 103);

    const int x = screen.panel.x + 40, y = screen.panel.y + 60;
    app.press(x, y);
    // Pulling the list down by 150 brings earlier rows back. The selection has to leave row 5, and
    // the list must settle on a multiple of 70 instead of between two rows.
    for (const int moved : {50, 100, 150}) app.drag(x, y + moved);
    app.release(x, y + 150);
    ASSERT_TRUE(app.stepUntil(isAtRest, 300));
    EXPECT_LT(screen.selectedRow, 5);
    EXPECT_EQ(screen.scroller.shownY % 70, 0);
    EXPECT_EQ(entered(), 0);

    // The finger goes from 150 up to 30 and is still moving when it lets go, which gives the list
    // the fling that the next tap has to stop.
    app.press(x, y + 150);
    for (const int moved : {120, 90, 60}) app.drag(x, y + moved);
    app.release(x, y + 30);
    ASSERT_NE(screen.scroller.drag.flingSpeed, 0);
    tap(*std::ranges::find_if(screen.rowCommands, [&](const CommandPtr& command) { return command->y > y; }));
    EXPECT_EQ(entered(), 0) << "a tap stops the list and enters with nobody";
}

TEST_F(SelectChar, AShorterListKeepsASelectionAndAnEmptyOneTheWayBack) {
    show(3);
    // Up wraps to the third row, which the list of two no longer has; the selection falls back to
    // the last row, id 101, and not to the first.
    app.key(Key::up);
    show(2);
    app.key(Key::enter);
    EXPECT_EQ(entered(), 101);
    show(0);
    app.key(Key::down);
    app.key(Key::enter);
    EXPECT_EQ(entered(), 0);
    tap(screen.left);
    EXPECT_EQ(client.dialogs->currentScreen, client.startMenuScreen.get());
}

class CreateChar : public CharacterScreens {
protected:
    // The screen is made before race and hair are set to 0, so that each test starts from the same
    // choice whatever the screen picked for itself.
    CreateChar() {
        screen.ensureMade();
        screen.switchToMe();
        screen.race = screen.hairStyle = 0;
        app.step();
        sent.messages.clear();
    }
    void typeName(const std::string& name) {
        screen.nameField.clearText();
        app.type(name);
    }

    CreateCharScreen& screen = *client.createCharScreen;
};

TEST_F(CreateChar, ANameOfFiveToFifteenLettersIsSent) {
    // Letters are counted, not bytes: "Bốn1" has 4 letters in 6 bytes of UTF-8 and is refused,
    // while the fourth name has 15 letters in 19 bytes and passes.
    const struct {
        const char* name;
        bool isSent;
    } cases[] = {{"", false},
                 {"Bốn1", false},
                 {"Mười5", true},
                 {"Ấ2345678901234Ỡ", true},
                 {"Ấ2345678901234Ỡ6", false}};
    for (const auto& [name, isSent] : cases) {
        SCOPED_TRACE(name);
        typeName(name);
        app.key(Key::enter);
        EXPECT_EQ(client.dialogs->currentDialog == nullptr, isSent);
        ASSERT_EQ(sent.messages.size(), isSent ? 1u : 0u);
        if (isSent) {
            ByteReader payload = sent.lastPayload();
            EXPECT_EQ(payload.readByte(), 2);
            EXPECT_EQ(payload.readUTF(), name);
            EXPECT_EQ(payload.readByte(), 0);
            EXPECT_EQ(payload.readByte(), CreateCharScreen::headIds[0][0]);
            // A message that has nothing to do with the creation arrives while the answer is
            // awaited. It must not end the waiting, or Enter would send the name a second time.
            receive(client, Cmd::levelCaptions, Bytes{0});
            app.step();
            app.key(Key::enter);
            EXPECT_EQ(sent.messages.size(), 1u) << "that was no answer";
        }
        client.dialogs->closeDialog();
        sent.messages.clear();
    }
}

TEST_F(CreateChar, RaceAndHairAreChosenByKeysAndTaps) {
    using Choice = std::pair<int, int>;
    const auto choice = [this] { return Choice(screen.race, screen.hairStyle); };
    const int leftX = screen.boxX + 20, rightX = screen.boxX + 140, raceY = screen.boxY + 35,
              hairY = screen.figureY + 30;
    // Down and tab move the focus from the name to the race and then to the hair. Left from 0
    // wraps to 2 and right from 2 wraps to 0, in both rows.
    const std::pair<Key, Choice> keys[] = {
        {Key::right, {0, 0}},  // the name has the focus
        {Key::down, {0, 0}},  {Key::left, {2, 0}},  {Key::right, {0, 0}}, {Key::tab, {0, 0}},
        {Key::left, {0, 2}},  {Key::right, {0, 0}}, {Key::right, {0, 1}},
    };
    for (const auto& [key, expected] : keys) {
        app.key(key);
        EXPECT_EQ(choice(), expected);
    }
    // The taps go on from race 0 and hair 1, where the keys ended. Changing the race keeps the
    // hair, and a tap works whichever row has the focus.
    const std::pair<std::pair<int, int>, Choice> taps[] = {
        {{leftX, raceY}, {2, 1}},  {{rightX, raceY}, {0, 1}}, {{rightX, hairY}, {0, 2}},
        {{rightX, hairY}, {0, 0}}, {{leftX, hairY}, {0, 2}},
    };
    for (const auto& [point, expected] : taps) {
        app.tap(point.first, point.second);
        EXPECT_EQ(choice(), expected);
    }
    EXPECT_EQ(sent.messages.size(), 0u);
}

TEST_F(CreateChar, AGuestIsWarnedBeforeLeaving) {
    client.login->guestLogin = true;
    app.key(Key::f1);
    ASSERT_NE(client.dialogs->currentDialog, nullptr);
    app.step(12);  // he reads it first
    app.key(Key::f2);
    EXPECT_EQ(client.dialogs->currentDialog, nullptr);
    EXPECT_EQ(client.dialogs->currentScreen, &screen);
    // The same key first opens the question and then, inside it, confirms; F2 above declined it
    // and stayed.
    app.key(Key::f1);
    app.step(12);
    app.key(Key::f1);
    EXPECT_EQ(client.dialogs->currentScreen, client.startMenuScreen.get());
}

/// The secondary instance never loads the maps.
TEST_F(CreateChar, TheScreenWorksWithoutPreviewMaps) {
    client.display->lowGraphics = true;
    // The fixture has already made the screen with the earlier graphics setting, so it has to be
    // made anew. The name typed below has exactly the five letters that are needed.
    screen.reset();
    screen.switchToMe();
    app.step(5);
    typeName("Sương");
    app.key(Key::enter);
    EXPECT_EQ(sent.messages.size(), 1u);
}

}  // namespace
