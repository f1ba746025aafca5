/*
 * Follows keys and pointer moves from the platform to the state that the game polls. KeyMap turns
 * platform keys into codes, client.controls turns codes and positions into flags, and the last
 * test sends events in through the host to reach the same flags. Pressed flags outlive the
 * release, so a check that reuses them has to clear them first.
 */
#include <gtest/gtest.h>

#include "screens/front/login_form_screen.h"
#include "screens/world/world_screen.h"
#include "tests/support/headless_client.h"
#include "ui/command.h"
#include "ui/controls.h"
#include "ui/dialog.h"
#include "ui/dialogs.h"
#include "ui/key_map.h"
#include "ui/text_prompt.h"

using platform::Key;

// Keys the game has no use for give 0 from both lookups. Shift changes just two of these rows:
// digit2 gives '@' and minus gives '_', while a and digit9 stay as they are.
TEST(KeyMap, KnowsTheKeysOfTheGame) {
    constexpr struct {
        Key key;
        int code, withShift;
    } rows[] = {
        {Key::a, 'a', 'a'},         {Key::digit9, '9', '9'},  {Key::digit2, '2', '@'}, {Key::minus, '-', '_'},
        {Key::equals, -25, -25},    {Key::left, -3, -3},      {Key::right, -4, -4},    {Key::enter, -5, -5},
        {Key::keypadEnter, -5, -5}, {Key::backspace, -8, -8}, {Key::tab, -26, -26},    {Key::f3, -23, -23},
        {Key::escape, 0, 0},        {Key::keypad5, 0, 0},     {Key::f4, 0, 0},         {Key::semicolon, 0, 0},
        {Key::leftShift, 0, 0},
    };
    for (const auto& row : rows) {
        EXPECT_EQ(KeyMap::map(row.key), row.code) << static_cast<int>(row.key);
        EXPECT_EQ(KeyMap::mapWithShift(row.key), row.withShift) << static_cast<int>(row.key);
    }
}

class ControlsInput : public testing::Test {
protected:
    /// The places in the key states that a key sets.
    std::vector<int> pressed(int key) {
        // A release does not clear these flags, so without this the places of the previous key
        // would be reported again.
        client.controls->keysPressed.fill(false);
        client.controls->onKeyPressed(key);
        client.controls->onKeyReleased(key);
        std::vector<int> places;
        for (int place = 0; place < keyState::count; ++place)
            if (client.controls->keysPressed[static_cast<std::size_t>(place)]) places.push_back(place);
        return places;
    }

    HeadlessApp host;
    ClientInstance& client = host.client();
};

TEST_F(ControlsInput, KeysSetTheirStates) {
    using Places = std::vector<int>;
    // The screen decides what a digit means: over the login form '3' leaves no place set though
    // '7' does, and in the world '3' sets place 3.
    client.dialogs->currentScreen = client.loginScreen.get();
    EXPECT_EQ(pressed(gameKey::fire), (Places{keyState::ok, keyState::fire}));
    EXPECT_EQ(pressed(gameKey::upAlt), Places{keyState::up});
    EXPECT_EQ(pressed(gameKey::f2), Places{keyState::rightSoft});
    EXPECT_EQ(pressed(gameKey::f3), Places{});
    EXPECT_EQ(pressed('7'), Places{7});
    EXPECT_EQ(pressed('3'), Places{}) << "it is typed into the form";
    client.dialogs->currentScreen = client.world.get();
    EXPECT_EQ(pressed('3'), Places{3});
    client.textPrompt->showing = true;
    EXPECT_EQ(pressed('3'), Places{});

    // The text prompt is still showing here. It keeps digits from setting a place, but not the
    // arrow.
    client.controls->onKeyPressed(gameKey::up);
    client.controls->onKeyReleased(gameKey::up);
    EXPECT_TRUE(client.controls->keysPressed[keyState::up]) << "stays until someone takes it";
    EXPECT_FALSE(client.controls->keysHeld[keyState::up]);
    EXPECT_FALSE(client.controls->keysReleased[keyState::up]);
    // Left over from the fire key at the start of the test, because pressed() clears only
    // keysPressed. Fire leaves a released mark; up leaves none.
    EXPECT_TRUE(client.controls->keysReleased[keyState::fire]);
}

TEST_F(ControlsInput, ADialogTakesTheKeysOfTheScreen) {
    client.controls->onKeyPressed('Z');
    EXPECT_EQ(client.controls->lastTypedKey, 'Z');
    client.controls->onKeyReleased('Z');
    EXPECT_EQ(client.controls->lastTypedKey, 0);
    // From here on the dialog keeps both kinds of state empty: neither a place nor a typed key is
    // recorded.
    client.dialogs->currentDialog = client.messageDialog.get();
    EXPECT_EQ(pressed('7'), std::vector<int>{});
    client.controls->onKeyPressed('a');
    EXPECT_EQ(client.controls->lastTypedKey, 0);
}

TEST_F(ControlsInput, ADragBeginsBeyondNineUnits) {
    client.controls->onPointerPressed(100, 100);
    // This is 9 units off on both axes and still counts as held. The next move is 10 off on x
    // alone, which ends the hold and starts the drag.
    client.controls->onPointerDragged(109, 91);
    EXPECT_TRUE(client.controls->pointerHeld());
    EXPECT_FALSE(client.controls->pointerDragged());
    client.controls->onPointerDragged(110, 100);
    EXPECT_FALSE(client.controls->pointerHeld());
    EXPECT_TRUE(client.controls->pointerDragged());

    client.controls->onPointerReleased(30, 30);
    Command button(client, "Đi", nullptr, 1, CommandParam{}, 10, 10);
    EXPECT_FALSE(button.isPointerIn()) << "a drag that ends there is no tap";
    // The rectangle asks only where the pointer is, not how it got there. It reaches from 10 to 10
    // + 20 = 30, so 30 is inside; begun at 9 it ends at 29 and misses.
    EXPECT_TRUE(client.controls->isPointerInRect(10, 10, 20, 20)) << "edges count";
    EXPECT_FALSE(client.controls->isPointerInRect(9, 10, 20, 20));
    // Clearing the keys withdraws the pointer too: the rectangle that matched a moment ago no
    // longer does.
    client.controls->clearKeyPressed();
    EXPECT_FALSE(client.controls->isPointerInRect(10, 10, 20, 20));
}

TEST(Input, ReachesTheGameInItsUnits) {
    HeadlessApp host;
    host.start();
    host.press(100, 50);
    EXPECT_EQ(host.client().controls->pressX, 100);
    EXPECT_EQ(host.client().controls->pressY, 50);
    host.drag(130, 60);
    EXPECT_TRUE(host.client().controls->pointerDragged());
    EXPECT_EQ(host.client().controls->pointerX, 130);
    host.release(131, 61);
    EXPECT_EQ(host.client().controls->pointerX, 131);
    EXPECT_FALSE(host.client().controls->pointerDown());

    for (const bool repeated : {false, true}) {
        // Drops the flag of the first pass, which would otherwise make the repeated key-down look
        // like a fresh press.
        host.client().controls->clearKeyPressed();
        host.act({.kind = platform::InputKind::keyDown, .key = Key::up, .repeated = repeated});
        EXPECT_EQ(host.client().controls->keysPressed[keyState::up], !repeated);
    }
}
