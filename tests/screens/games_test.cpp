/*
 * Tests two screens that lie over the running world: the radar with its pages of cards, and the
 * lucky wheel where capsules are picked, paid and spun. The radar is driven by taps and key flags,
 * the wheel mostly by calling its update while the clock is moved by hand. A wheel round goes from
 * startWheel() through picking and landing to a spin request, and setPrizes() plays the server's
 * answer before a new wheel can be asked for.
 */
#include <gtest/gtest.h>

#include <algorithm>
#include <vector>

#include "automation/automation_loop.h"
#include "base/step_clock.h"
#include "requests/command_codes.h"
#include "screens/lucky_wheel_screen.h"
#include "screens/radar_card.h"
#include "screens/radar_screen.h"
#include "tests/support/started_client.h"
#include "ui/controls.h"
#include "ui/dialogs.h"
#include "ui/key_map.h"
#include "world/map/map_tiles.h"
#include "world/map/sky_events.h"
#include "world/people/notice_controller.h"

namespace {

using Numbers = std::vector<int>;

/// The screens that lie over the running world.
class GamesTest : public StartedClient {
protected:
    GamesTest() { player.status = CharStatus::Stand; }

    // Sets just the flag; the key takes effect when the screen's updateKey() runs.
    void press(int key) { client.controls->keysPressed[static_cast<std::size_t>(key)] = true; }
    template <class Condition>
    bool wheelReaches(Condition isSo) {
        // Moves the wheel alone, without the app's loop, so the frame time has to be set along
        // with the clock. It gives up after 3000 steps of 20 ms, one minute of game time, and
        // takes no step if the condition already holds.
        for (int steps = 0; steps < 3000 && !isSo(); ++steps) {
            host.clock->advanceMs(20);
            client.stepClock->frameTime = client.now();
            wheel.update();
        }
        return isSo();
    }
    bool wheelReaches(WheelState state) {
        return wheelReaches([&] { return wheel.state == state; });
    }
    // Gives the whole payload of the last request, so that a comparison also notices bytes too
    // many or missing.
    Numbers lastBytes() {
        ByteReader in = sent.lastPayload();
        Numbers bytes;
        while (in.available() > 0) bytes.push_back(in.readByte());
        return bytes;
    }

    RadarScreen& radar = *client.radarScreen;
    LuckyWheelScreen& wheel = *client.luckyWheelScreen;
};

TEST_F(GamesTest, CardsArePagedFilteredAndChosen) {
    RadarScreen::Cards cards;
    for (int id = 1; id <= 6; ++id) {
        const auto card = std::make_shared<RadarCard>(client);
        card->setCard(id, id, 0, 0, false, -1, "", "", nullptr, {});
        // Card 4 alone is in use, which is what the filter further down has to leave over.
        card->setInUse(id == 4);
        cards.push_back(card);
    }
    radar.openRadar(cards, 6, 6);
    radar.switchToMe();
    EXPECT_EQ(radar.pageCount, 2);
    const auto pageAfterTapOn = [&](std::size_t arrow) {
        const auto [x, y] = radarPlace::arrows.at(arrow);
        host.step(30);
        host.tap(radar.window.x + x + 5, radar.window.y + y + 5);
        return radar.page;
    };
    EXPECT_EQ(pageAfterTapOn(1), 2);
    EXPECT_EQ(pageAfterTapOn(1), 2) << "there is no third one";
    EXPECT_EQ(pageAfterTapOn(0), 1);
    struct Press {
        int key, page, cell, cardId;
    };
    // Five cards fit on a page, and the walk starts in cell 2. Right from cell 4 turns to page 2,
    // where card 6 is followed by an empty cell with the id -1. The left soft key then filters
    // down to card 4 in cell 0, and left has nowhere to go from there.
    const Press presses[] = {{keyState::right, 1, 3, 4},    {keyState::right, 1, 4, 5},
                             {keyState::right, 2, 0, 6},    {keyState::right, 2, 1, -1},
                             {keyState::left, 2, 0, 6},     {keyState::left, 1, 4, 5},
                             {keyState::leftSoft, 1, 0, 4}, {keyState::left, 1, 0, 4}};
    for (const Press& step : presses) {
        press(step.key);
        radar.updateKey();
        EXPECT_EQ(radar.page, step.page);
        EXPECT_EQ(radar.selectedCell, step.cell);
        EXPECT_EQ(radar.pageIds[static_cast<std::size_t>(step.cell)], step.cardId);
    }
    radar.update();
    press(keyState::fire);
    radar.updateKey();
    // The request ends in the id of the selected card, 4.
    EXPECT_EQ(lastBytes(), (Numbers{1, 0, 4}));
    press(keyState::fire);
    radar.updateKey();
    EXPECT_EQ(sent.count(Cmd::radar), 1) << "the second press would take the card off again";
    press(keyState::rightSoft);
    radar.update();  // and with it the world, which has the key for itself when it is played
    radar.updateKey();
    EXPECT_EQ(client.dialogs->currentScreen, &world);
}

TEST_F(GamesTest, OnlyLandedCapsulesAreSpunAndPaid) {
    constexpr int width = 17, floorRow = 5;
    // Enough for one capsule at the price of 100 below, but not for two.
    player.gold = 150;
    client.map->installTiles(
        {.width = width, .height = width, .tileIds = std::vector<int>(std::size_t{width * width})});
    // The flags are stored row by row, so index 17 * 5 = 85 is the first tile of row 5, and
    // everything from there down is solid.
    std::fill(client.map->tileFlags.begin() + width * floorRow, client.map->tileFlags.end(),
              TileFlag::Ground);
    wheel.startWheel({1, 2, 3, 4}, 0, 100, 0);
    ASSERT_TRUE(wheelReaches(WheelState::picking));
    EXPECT_EQ(player.y, floorRow * MapBackground::tileSize) << "its place lies in the earth here";
    wheel.pressSpin();
    EXPECT_EQ(wheel.state, WheelState::picking) << "nothing has landed";
    // Slot 2 is picked twice, slot 3 would need another 100, and 7 lies beyond the four icons. A
    // cost of 100 shows that just one pick counted.
    for (const int slot : {2, 2, 3, 7}) wheel.pickCapsule(slot);  // before the first one has landed
    ASSERT_TRUE(wheelReaches([&] { return wheel.cost == 100; }));
    EXPECT_FALSE(wheel.slots[3].isPicked()) << "there is no money for it";

    wheel.pressSpin();
    ASSERT_TRUE(wheelReaches([&] { return wheel.requestSent; }));
    // The byte after the 2 is the number of capsules that are spun.
    EXPECT_EQ(lastBytes(), (Numbers{2, 1}));
    // The first prize goes to the picked slot 2; slot 0 was not picked and keeps the icon it
    // started with.
    wheel.setPrizes({50, 51});
    ASSERT_TRUE(wheelReaches(WheelState::panelSliding));
    EXPECT_EQ(wheel.slots[2].icon, 50);
    EXPECT_EQ(wheel.slots[0].icon, 1);
    wheel.pressSpin();
    EXPECT_EQ(sent.count(Cmd::luckyWheel), 1) << "the prizes are still on their way";
    // The next press counts once the prize is gone and the panel has arrived; it then asks for a
    // new wheel instead of spinning.
    ASSERT_TRUE(wheelReaches([&] { return !wheel.slots[2].visible && wheel.panelY == 50; }));
    wheel.pressSpin();
    EXPECT_EQ(lastBytes(), (Numbers{0, 0}));

    EXPECT_TRUE(client.sky->darkSky);
    world.switchToMe();
    EXPECT_FALSE(client.sky->darkSky) << "the night ends with the wheel, whoever ends it";
}

TEST_F(GamesTest, ACapsuleIsPaidInTheWheelsMoney) {
    for (const int gems : {0, 1}) {
        // The money that the wheel takes covers one capsule of 100, while the other kind would
        // cover both. A wheel that charged the wrong one would let the second pick through.
        player.gold = gems ? 1000 : 150;
        player.gems = gems ? 150 : 1000;
        wheel.startWheel({1, 2, 3}, gems, 100, 0);
        ASSERT_TRUE(wheelReaches(WheelState::picking));
        for (const int slot : {0, 1}) wheel.pickCapsule(slot);
        EXPECT_TRUE(wheel.slots[0].isPicked() && !wheel.slots[1].isPicked()) << gems;
    }
}

TEST_F(GamesTest, TheWheelSpinsByItselfUntilItIsToldToStop) {
    // The price is 0, so that running out of money cannot end the automatic rounds. Calling it
    // again plays the server's reply to the request for a new wheel.
    const auto open = [&] { wheel.startWheel({1, 2, 3}, 0, 0, 0); };
    open();
    wheel.pressWheelButton(WheelButton::automatic);
    for (int round = 1; round <= 2; ++round) {
        ASSERT_TRUE(wheelReaches([&] { return wheel.requestSent; }));
        // a ring that circles longer lets fewer capsules land in time
        const auto landed = std::ranges::count_if(wheel.slots, &WheelSlot::landed);
        EXPECT_EQ(lastBytes(), (Numbers{2, static_cast<int>(landed)}));
        wheel.setPrizes({7, 8, 9});
        ASSERT_TRUE(wheelReaches([&] { return lastBytes() == Numbers{0, 0}; })) << "asks for a new wheel";
        const auto requests = sent.count(Cmd::luckyWheel);
        // The first round watches 5 s for a repeated request before the reply comes; the second
        // goes on after a single step.
        const std::int64_t later = client.now() + (round == 1 ? 5000 : 0);
        wheelReaches([&] { return client.now() > later; });
        EXPECT_EQ(sent.count(Cmd::luckyWheel), requests) << "once";
        open();
    }
    // While the wheel plays by itself the number keys pick nothing, so slot 1 stays as it was; key
    // 0 switches the automatic play off.
    press(2);
    wheel.updateKey();
    EXPECT_FALSE(wheel.slots[1].isPicked());
    press(0);
    wheel.updateKey();
    EXPECT_FALSE(wheel.autoSpin.on);
    ASSERT_TRUE(wheelReaches([&] { return wheel.requestSent; })) << "the round is played to its end";
    // "on" goes out at once with the key, but "running" lasts until the round that was begun is
    // finished.
    ASSERT_TRUE(wheelReaches([&] { return !wheel.autoSpin.running; }));

    const auto spun = sent.count(Cmd::luckyWheel);
    open();
    ASSERT_TRUE(wheelReaches(WheelState::picking));
    wheel.pressWheelButton(WheelButton::automatic);
    ASSERT_TRUE(wheelReaches([&] { return wheel.slots[1].isPicked(); }));
    // Ends the spending from outside with a capsule already picked. In the 9 s that follow no spin
    // may be sent, so the count taken before this wheel still holds.
    client.automationLoop->endSpending();
    wheelReaches([&, later = client.now() + 9000] { return client.now() > later; });
    EXPECT_EQ(sent.count(Cmd::luckyWheel), spun) << "he has been told that it has ended";

    wheel.pressWheelButton(WheelButton::automatic);
    press(keyState::rightSoft);
    wheel.update();
    wheel.updateKey();
    EXPECT_EQ(client.dialogs->currentScreen, &world) << "it can always be left";
}

TEST_F(GamesTest, WhoseMoneyIsGoneHearsItOnceAWheel) {
    const auto isTold = [&] {
        bool isSeen = false;
        client.noticeMain->clearNotice();
        wheelReaches([&, later = client.now() + 10'000] {
            // Looks at every step and keeps what it saw, because a notice can come and go before
            // the 10 s are over.
            isSeen |= !client.noticeMain->box.isIdle();
            return client.now() > later;
        });
        return isSeen;
    };
    wheel.startWheel({1, 2, 3}, 0, 100, 0);
    wheel.pressWheelButton(WheelButton::automatic);
    EXPECT_TRUE(isTold());
    // The same wheel stays silent for another 10 s; starting a new one makes the notice due again.
    EXPECT_FALSE(isTold());
    wheel.startWheel({1, 2, 3}, 0, 100, 0);
    EXPECT_TRUE(isTold());
}

}  // namespace
