/*
 * Flies ships to and from a small map and checks what becomes of their passengers. A test sends
 * one ship, steps it until some condition holds, and then looks at the passenger, the list of
 * ships and the client's state. Arrivals and departures are tried for the player, departures for
 * another character as well, and several kinds of ship are compared because they land and wait
 * differently.
 */
#include "world/map/aircraft_animation.h"

#include <gtest/gtest.h>

#include "base/step_clock.h"
#include "net/message_hold.h"
#include "tests/support/headless_client.h"
#include "world/map/map_tiles.h"
#include "world/people/character.h"
#include "world/people/notice_controller.h"
#include "world/people/players.h"
#include "world/scene.h"

namespace {

/// A map with ground from y 240 on.
class AircraftTest : public testing::Test {
protected:
    AircraftTest() {
        MapBackground& map = *client.map;
        map.mapWidth = map.mapHeight = 20;
        map.mapWidthPx = map.mapHeightPx = 480;
        map.tileIds.assign(400, 1);
        map.tileFlags.assign(400, 0);
        // The map is 20 cells wide and 480 pixels high, so a cell measures 24 pixels. Cell 200
        // starts row 10, and 10 * 24 = 240.
        for (std::size_t cell = 200; cell < 400; ++cell) map.tileFlags[cell] = TileFlag::Ground;
    }
    // The ship flies at x 100 and enters the client's list, from which it is removed when its trip
    // is over. The guest's id is set on every ship; `localPlayer` decides whether the player
    // travels instead.
    AircraftPtr send(AircraftTrip trip, bool localPlayer, int kind, int startY = 10) {
        const auto made =
            std::make_shared<AircraftAnimation>(client, 100, startY, 0, 1, trip, localPlayer, kind);
        made->passengerId = guest->charId;
        client.aircraft->addAircraft(made);
        return made;
    }
    // Updates and paints the ship until the condition holds and returns the number of steps. It
    // gives up after 1000 without failing, so a caller that depends on the condition has to check
    // it afterwards.
    template <class Condition>
    int stepUntil(const AircraftPtr& vehicle, Condition isSo) {
        int steps = 0;
        for (; !isSo() && steps < 1000; ++steps) {
            ++client.stepClock->stepCounter;
            vehicle->updateAircraft();
            vehicle->paintAircraftGroundMark(*client.surface);
            vehicle->paintAircraft(*client.surface);
        }
        return steps;
    }
    CharacterPtr addGuest() {
        const auto added = std::make_shared<Character>(client);
        added->charId = 7;
        client.scene->characters.push_back(added);
        return added;
    }

    HeadlessApp host;
    ClientInstance& client = host.client();
    CharacterPtr player = client.players->getMyCharacter();
    // Must stay below `client`, which `addGuest` uses to create the character and put it on the
    // map.
    CharacterPtr guest = addGuest();
};

TEST_F(AircraftTest, WhoDiesOnTheWayLiesWhereTheShipLands) {
    player->away.inTransport = true;
    const AircraftPtr vehicle = send(AircraftTrip::arrival, true, 0);
    stepUntil(vehicle, [&] { return vehicle->y > 100; });
    // The death is reported at height 10 while the ship is already below 100. The body must still
    // end up on the ground at 240, not in the air.
    player->die(100, 10);
    stepUntil(vehicle, [&] { return !player->inTransport(); });
    // Gives the character time to reach its final state after it has left the ship.
    for (int i = 0; i < 50; ++i) player->update();
    EXPECT_EQ(std::tuple(player->status, player->x, player->y), std::tuple(CharStatus::DeadLying, 100, 240));
}

TEST_F(AircraftTest, BringsThePlayerToTheGround) {
    for (const int kind : {0, 2, 3}) {
        SCOPED_TRACE(kind);
        // Set back for each ship, as the landing of kind 3 is told apart by the shaking it causes.
        client.scene->shakeTime = 0;
        player->away.inTransport = true;
        const AircraftPtr vehicle = send(AircraftTrip::arrival, true, kind);
        stepUntil(vehicle, [&] { return vehicle->y > 100; });
        // On the way down the player is carried along, 30 pixels above the ship's own position.
        EXPECT_EQ((std::vector{player->x, player->y}), (std::vector{100, vehicle->y - 30}));
        EXPECT_FALSE(client.noticeMain->enabled);
        stepUntil(vehicle, [&] { return !player->inTransport(); });
        EXPECT_EQ(vehicle->y, kind == 3 ? 244 : 240);
        EXPECT_EQ(client.scene->shakeTime, kind == 3 ? 10 : 0);
        // Counted from the moment the passenger is let out: kind 3 stays 30 steps before it
        // leaves, the others 10.
        EXPECT_EQ(stepUntil(vehicle, [&] { return vehicle->departing; }), kind == 3 ? 30 : 10);
        stepUntil(vehicle, [&] { return client.aircraft->aircraftList.empty(); });
        EXPECT_TRUE(client.aircraft->aircraftList.empty());
        EXPECT_TRUE(client.noticeMain->enabled);
    }
}

TEST_F(AircraftTest, FetchesThePlayerAndWaitsForTheNextMap) {
    // Messages are held back while the ship fetches the player. The hold must be over when the
    // ship has gone, and the next map asked for.
    client.messageHold->hold(500);
    const AircraftPtr vehicle = send(AircraftTrip::departure, true, 1, 240);
    stepUntil(vehicle, [&] { return vehicle->departing; });
    // The player is taken aboard 13 steps after the ship has begun to leave, not at the moment it
    // starts.
    EXPECT_EQ(stepUntil(vehicle, [&] { return player->inTransport(); }), 13);
    EXPECT_EQ(player->status, CharStatus::Jump);
    stepUntil(vehicle, [&] { return client.aircraft->aircraftList.empty(); });
    EXPECT_FALSE(client.messageHold->holdMessages());
    EXPECT_TRUE(client.players->nextMap.isAsked());
}

TEST_F(AircraftTest, FetchesAnotherCharacterAndTakesItOffTheMap) {
    // A dead passenger keeps lying while it is fetched, unlike the player above, who jumps.
    guest->status = CharStatus::DeadLying;
    guest->inVehicle = true;
    const AircraftPtr vehicle = send(AircraftTrip::departure, false, 3, 240);
    stepUntil(vehicle, [&] { return guest->inTransport(); });
    EXPECT_EQ(guest->status, CharStatus::DeadLying);
    // The guest leaves the scene before the ship leaves its list, so the two conditions are waited
    // for one after the other.
    stepUntil(vehicle, [&] { return client.scene->characters.empty(); });
    EXPECT_FALSE(client.aircraft->aircraftList.empty()) << "the ship lingers above the screen";
    stepUntil(vehicle, [&] { return client.aircraft->aircraftList.empty(); });
    EXPECT_TRUE(client.aircraft->aircraftList.empty());
}

TEST_F(AircraftTest, LetsItsPassengerOutWhereThereIsNoGround) {
    // No cell is marked as ground now, so the ship can't find a landing place and has to release
    // its passenger in another way.
    client.map->tileFlags.assign(400, 0);
    for (const int kind : {0, 3}) {
        player->away.inTransport = true;
        stepUntil(send(AircraftTrip::arrival, true, kind), [&] { return !player->inTransport(); });
        // Needed because the stepping also ends at its limit, with the passenger possibly still
        // aboard.
        EXPECT_FALSE(player->inTransport()) << kind;
    }
}

}  // namespace
