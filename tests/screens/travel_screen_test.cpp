/*
 * Measures journeys by running the client, at 50 steps a second, until it sends the transport
 * request, and checks that a gem ends one early. Both tests begin with open and leave the waiting
 * to finish.
 */
#include "screens/travel_screen.h"

#include <gtest/gtest.h>

#include "gfx/text_keys.h"
#include "requests/command_codes.h"
#include "tests/support/headless_client.h"
#include "tests/support/sent_requests.h"
#include "ui/dialog.h"
#include "ui/dialogs.h"
#include "ui/menu.h"
#include "world/people/character.h"
#include "world/people/players.h"

namespace {

class TravelScreenTest : public testing::Test {
protected:
    /// Seconds until the client says that it is ready to arrive.
    int travel(int seconds, int kind) {
        sent.messages.clear();
        trip.open(seconds, kind);
        return finish();
    }
    int finish() {
        // The limit of 3000 steps, one minute, ends the wait when no request comes. Seconds are
        // cut to whole ones, so 3 stands for 150 to 199 steps.
        int steps = 0;
        for (; sent.count(Cmd::transport) == 0 && steps < 50 * 60; ++steps) host.step();
        return steps / 50;
    }

    // The order of these members matters: each of the later three is taken from one above it.
    HeadlessApp host{"", 720, 400};
    ClientInstance& client = host.start();
    SentRequests& sent = SentRequests::of(client);
    TravelScreen& trip = *client.travelScreen;
};

TEST_F(TravelScreenTest, LastsAsLongAsTheServerSays) {
    EXPECT_EQ(travel(2, 0), 3);
    EXPECT_EQ(trip.shipX, 353);
    host.step(10);
    EXPECT_EQ(sent.count(Cmd::transport), 1);
    EXPECT_EQ(travel(0, 0), 0);
    EXPECT_EQ(travel(60, 1), 3) << "a submarine doesn't care";
}

TEST_F(TravelScreenTest, AGemBringsThePlayerThereAtOnce) {
    trip.open(1000, 0);
    EXPECT_FALSE(trip.centre) << "there is no gem to pay with";
    client.players->getMyCharacter()->gems = 1;
    trip.open(1000, 1);
    EXPECT_FALSE(trip.centre);
    client.menu->showMenu({client.dialogs->makeCommand(textKey::ok, canvasAction::dismiss)});
    trip.open(1000, 0);
    ASSERT_TRUE(trip.centre);
    EXPECT_FALSE(client.menu->showing) << "it would lie over the button";
    trip.perform(1, {});
    EXPECT_EQ(client.dialogs->currentDialog, client.messageDialog.get());
    trip.perform(2, {});
    EXPECT_FALSE(client.dialogs->currentDialog);
    // Without the gem, 1000 seconds would run into the limit and give 60.
    EXPECT_LT(finish(), 4);
}

}  // namespace
