/*
 * Drives characters through the world step by step and checks where they end, which status they
 * take and which moves go out to the server. A test puts the player or another character into a
 * state (status, speed, walk target, queued move), calls step() to advance the world, then reads
 * the fields back. The fixture PlayerOnMap supplies the client, the player me, the map and sent,
 * the log of outgoing messages. Because that log and the map keep their contents within a test,
 * loops restore tiles, clear the log or count on from earlier totals.
 */
#include <functional>

#include "practice/server/place_messages.h"
#include "requests/command_codes.h"
#include "tests/support/receive.h"
#include "tests/world/player_on_map.h"
#include "ui/command.h"
#include "ui/top_hint.h"
#include "world/data/item.h"
#include "world/map/map_tiles.h"
#include "world/map/map_waypoint.h"
#include "world/people/players.h"
#include "world/point_rect.h"

namespace {

using CharacterMotionTest = PlayerOnMap;

TEST_F(CharacterMotionTest, AJumpRisesTurnsToFlightAndLands) {
    me->status = CharStatus::Jump;
    me->vy = -10;
    step(9);
    // The rise shrinks by 1 a step: 10+9+8+7+6+5+4+3+2 = 54 after nine steps.
    EXPECT_EQ(me->y, floorY - 54);
    step();
    EXPECT_EQ(me->status, CharStatus::Fly);
    // The tenth step adds the last 1, which makes 55, and the change to flight then moves him to
    // the middle of the tile row he has reached.
    EXPECT_EQ(me->y, (floorY - 55) / tile * tile + tile / 2);
    int fastest = 0;
    // The bound of 200 keeps a fall that doesn't land from hanging the test; the status check
    // after the loop then fails instead.
    for (int i = 0; i < 200 && me->status != CharStatus::Stand; ++i) {
        step();
        fastest = std::max(fastest, me->vy);
    }
    EXPECT_EQ(me->status, CharStatus::Stand);
    EXPECT_EQ(me->y, floorY);
    // Gravity may not speed the fall beyond 8 a step.
    EXPECT_LE(fastest, 8);
    EXPECT_GT(sent.count(Cmd::playerMove), 0);
}

TEST_F(CharacterMotionTest, AMountThatIsTakenOffInTheAirFliesAwayAsItIs) {
    const auto kind = std::make_shared<ItemTemplate>();
    kind->type = itemType::mountA;
    kind->partId = 3;
    const auto worn = std::make_shared<Item>();
    worn->itemTemplate = kind;
    me->equipment = {worn};
    me->status = CharStatus::Fly;
    me->y = floorY - 200;
    const auto flyOn = [this](int steps) {
        for (int i = 0; i < steps; ++i) {
            // A run loses speed by itself, so the speed is set again before the step to keep him
            // flying evenly.
            me->vx = 8;
            step();
        }
    };
    flyOn(60);
    ASSERT_TRUE(me->mount.riding);
    me->equipment.clear();
    flyOn(1);
    EXPECT_FALSE(me->mount.riding);
    EXPECT_TRUE(me->mount.leaving);
    // The id made from partId 3 must outlast the equipment, or the mount flying away would change
    // its look.
    EXPECT_EQ(me->mount.namedId, 30003);
}

TEST_F(CharacterMotionTest, TheServerHearsWhereAFallEnds) {
    // A whole number of tiles, a height between two tile edges and a single pixel: a landing has
    // to be exact from each of them.
    for (const int height : {3 * tile, 3 * tile + 10, 1}) {
        me->y = floorY - height;
        me->status = CharStatus::Fall;
        // With the start recorded as already sent, lastSentY can equal floorY afterwards only if
        // the fall itself updated it.
        me->lastSentY = me->y;
        step(60);
        EXPECT_EQ(std::pair(me->y, me->lastSentY), std::pair(floorY, floorY)) << height;
    }
}

TEST_F(CharacterMotionTest, ARunSlowsDownAndReportsOnceWhereItEnds) {
    me->status = CharStatus::Run;
    me->vx = 4;
    step(3);
    EXPECT_EQ(sent.messages.size(), 0u);
    step(5);
    // The speed drops by 1 a step, so a start at 4 carries him 4+3+2+1 = 10, from 400 to 410.
    EXPECT_EQ(me->x, 400 + 4 + 3 + 2 + 1);
    EXPECT_EQ(me->status, CharStatus::Stand);
    EXPECT_EQ(sent.count(Cmd::playerMove), 1);
    EXPECT_EQ(me->lastSentX, me->x);
}

TEST_F(CharacterMotionTest, WallsWaterAndEdgesChangeARun) {
    // A case changes one tile (row, column, flags), starts him at 400 with vx and dir, and gives
    // the x and status expected after a single step.
    struct Row {
        const char* name;
        int vx, dir, row, column, flags;
        int x, status;
    };
    const int column = me->x / tile;
    // A wall on the right puts him back to 397, behind his start. Water halves the speed and
    // rounds down, so 5 becomes 2 (402) but -5 becomes -3 (397). Clearing the floor tile lets him
    // take his full 4 and begin to fall.
    for (const Row& row : {
             Row{"wall on the right", 4, 1, floorRow - 1, column + 1, TileFlag::BlockRight, 397,
                 CharStatus::Stand},
             Row{"wall on the left", -5, -1, floorRow - 1, column - 1, TileFlag::BlockLeft, 395,
                 CharStatus::Stand},
             Row{"water", 5, 1, floorRow - 1, column, TileFlag::Water, 402, CharStatus::Run},
             Row{"water to the left", -5, -1, floorRow - 1, column, TileFlag::Water, 397, CharStatus::Run},
             Row{"no floor", 4, 1, floorRow, column, 0, 404, CharStatus::Fall},
         }) {
        const int before = client.map->tileFlagsAt(row.column, row.row);
        place(*me, 400, CharStatus::Run);
        me->vx = row.vx;
        me->dir = row.dir;
        setFlags(row.column, row.row, row.flags);
        step();
        EXPECT_EQ(me->x, row.x) << row.name;
        EXPECT_EQ(me->status, row.status) << row.name;
        // The next case needs the map as it was, or it would meet this obstacle too.
        setFlags(row.column, row.row, before);
    }
}

TEST_F(CharacterMotionTest, ThePlayerWalksToWhereATapSentIt) {
    me->walk.moveStep = std::make_shared<PointRect>(PointRect{600, floorY});
    // An empty moveStep is the sign that the walk is over, whether he arrived or gave up.
    for (int i = 0; i < 200 && me->walk.moveStep; ++i) step();
    EXPECT_FALSE(me->walk.moveStep);
    EXPECT_NEAR(me->x, 600, 16);
    EXPECT_EQ(me->status, CharStatus::Stand);

    // This goal is in the air almost straight above him, so he has to leave the ground to reach
    // it.
    me->walk.moveStep = std::make_shared<PointRect>(PointRect{me->x + 3, floorY - 120});
    for (int i = 0; i < 200 && me->walk.moveStep; ++i) step();
    EXPECT_FALSE(me->walk.moveStep);
    EXPECT_NEAR(me->y, floorY - 120, tile);

    place(*me, 400, CharStatus::Stand);
    setFlags(400 / tile - 1, floorRow, 0);
    // Under the floor: it can't go there.
    me->walk.moveStep = std::make_shared<PointRect>(PointRect{400, floorY + 100});
    step(3);
    EXPECT_FALSE(me->walk.moveStep);
    EXPECT_EQ(me->status, CharStatus::Stand);
}

TEST_F(CharacterMotionTest, AWalkGoesOverAStepAndReportsWhereItComesDown) {
    for (int column = 20; column < 24; ++column)  // a block, a tile high
        setFlags(column, floorRow - 1, TileFlag::Ground | TileFlag::BlockLeft | TileFlag::BlockRight);
    me->walk.moveStep = std::make_shared<PointRect>(PointRect{760, floorY});
    int lowestReport = 0;
    for (int i = 0; i < 400 && me->walk.moveStep; ++i) {
        step();
        // The last assignment counts: the final y reported beyond the block while he is still
        // walking. If nothing is reported there it stays 0 and the check below fails.
        if (me->x > 24 * tile && me->lastSentX > 24 * tile && me->walk.moveStep) lowestReport = me->lastSentY;
    }
    EXPECT_NEAR(me->x, 760, 16);
    EXPECT_EQ(me->y, floorY);
    EXPECT_EQ(lowestReport, floorY) << "the way behind the step is reported, too";
}

TEST_F(CharacterMotionTest, AnArrivalThatLeadsNowhereLeavesThePlayerFree) {
    int arrivals = 0;
    // Stands in for whatever a command does on arrival; act is a std::function so that the test
    // can fill it in later.
    struct Again : ActionListener {
        std::function<void()> act;
        void perform(int, const CommandParam&) override { act(); }
    } again;
    const auto sendThere = [&] {  // under the floor
        me->setOut(me->x, floorY + 48, std::make_shared<Command>(client, "", &again, 1));
    };
    // The arrival sets out for the same unreachable place again, which could go round for ever. It
    // has to be assigned before the first sendThere(), since calling an empty std::function
    // throws.
    again.act = [&] { ++arrivals, sendThere(); };
    sendThere();
    step(20);
    EXPECT_EQ(arrivals, 2) << "once more, for a target that has just moved";
    EXPECT_FALSE(me->walk.moveStep || me->walk.arrivalCommand);
}

TEST_F(CharacterMotionTest, AFlightThatIsOverDoesntOpenTheGround) {
    me->status = CharStatus::Fall;
    // A moveParam below the floor belongs to a flight that is meant to pass through the ground.
    me->moveParam = floorY + 200;
    me->y = floorY;
    step();
    EXPECT_EQ(me->status, CharStatus::Stand);
    me->y = floorY - 70;
    // No new moveParam is set here, so a value left over from the landing above would carry him
    // through the floor.
    me->status = CharStatus::Fall;
    step(100);
    EXPECT_EQ(me->y, floorY);

    me->moveParam = floorY + 200;  // in the middle of it the server puts him elsewhere
    me->scheduleTeleport(500, floorY - 70, 1);
    step(100);
    EXPECT_EQ(me->y, floorY);

    // The teleport left him at x 500, so the ceiling goes into that column, where the jump will
    // strike it.
    setFlags(500 / tile, floorRow - 5, TileFlag::Ceiling);  // or a ceiling stops him above the ground
    me->moveParam = floorY + 200;
    me->y -= 2 * tile;
    me->status = CharStatus::Jump;
    me->vy = -10;
    step(100);
    EXPECT_EQ(me->y, floorY);
}

TEST_F(CharacterMotionTest, ThePlayerStaysInThePictureExceptInAnExit) {
    place(*me, 0, CharStatus::Stand);
    me->y = -5;
    step();
    // Outside an exit he is brought back to x 36 and to a y of at least 32.
    EXPECT_EQ(std::pair(me->x, me->y >= 32), std::pair(36, true));
    const auto door = std::make_shared<MapWaypoint>(client);
    door->x1 = 0, door->x2 = 24, door->y1 = floorY - 48, door->y2 = floorY, door->enterable = true;
    client.map->waypoints = {door};
    place(*me, 0, CharStatus::Stand);
    step();
    // Inside an enterable waypoint he may stand further out, at 10 instead of 36, and the server
    // is told so.
    EXPECT_EQ(std::pair(me->x, me->lastSentX), std::pair(10, 10));
    client.players->nextMap.await();
    // The door is still there, but after a refusal the ordinary limit of 36 holds again.
    client.players->refuseNextMap();
    step();
    EXPECT_EQ(std::pair(me->x, me->lastSentX), std::pair(36, 36)) << "who isn't let out is seen again";
}

TEST_F(CharacterMotionTest, OthersStayWhereTheServerPutsThem) {
    const CharacterPtr other = addOther(7, 400);
    // Both ways of moving him elsewhere must drop the queued runs to 480 and 500, or he would run
    // back from 700.
    for (const bool isLeap : {false, true}) {
        other->enqueueMove(480, floorY, 0);
        other->enqueueMove(500, floorY, 0);
        step(2);
        EXPECT_EQ(other->status, CharStatus::Run);
        if (isLeap)
            other->pendingTeleport = {.ticks = 10, .x = 700, .y = floorY};
        else
            other->scheduleTeleport(700, floorY, 0);
        step(60);
        EXPECT_EQ(other->x, 700);
        other->enqueueMove(400, floorY, 1);
    }
    other->enqueueMove(480, floorY, 0);
    step(2);
    other->startCharge(false);
    step(3);
    other->cancelChargeStates();
    other->status = CharStatus::Run;
    const int x = other->x;
    step(100);
    EXPECT_EQ(other->x, x) << "who had begun a charge doesn't run on after it";

    // No step runs in between to use up the queue, so the limit of 50 must come from enqueueMove
    // itself. The x alternates so that neighbouring entries differ.
    for (int i = 0; i < 60; ++i) other->enqueueMove(other->x + i % 2, floorY, 0);
    EXPECT_LE(other->moveQueue.size(), 50u);
}

TEST_F(CharacterMotionTest, NobodyIsOnHisWayForEver) {
    for (int row = 0; row < floorRow; ++row)  // up to the sky
        setFlags(25, row, TileFlag::Ground | TileFlag::BlockLeft | TileFlag::BlockRight);
    // The first two goals lie beyond the limits of the view (x 36, y 32), the third behind the
    // wall, so he has to give up on them.
    for (const auto& [goalX, goalY] : {std::pair{0, floorY}, {30, 5}, {800, floorY}}) {
        place(*me, 200, CharStatus::Stand);
        me->walk.moveStep = std::make_shared<PointRect>(PointRect{goalX, goalY});
        step(500);
        EXPECT_FALSE(me->walk.moveStep) << goalX;
        EXPECT_EQ(me->status, CharStatus::Stand) << goalX;
    }
    me->jumpTo(12, floorY - tile);  // the server's reset point, outside the view
    step(500);
    EXPECT_EQ(me->status, CharStatus::Stand);
    EXPECT_EQ(me->y, floorY) << "it lay in the air";
}

TEST_F(CharacterMotionTest, AnExitIsAskedForOnceAndHoldsNobodyForEver) {
    // One step more than 500, so that a limit of ten seconds has surely passed.
    constexpr int tenSeconds = 501;
    const auto exit = std::make_shared<MapWaypoint>(client);
    exit->x1 = 390, exit->x2 = 410, exit->y1 = 0, exit->y2 = 400;
    client.map->waypoints = {exit};
    // The answers a server may give: a message that refuses, talk of something else followed by a
    // long wait, or a reset to the spot where he stands.
    const auto refuse = [&] {
        receive(client, Cmd::serverMessage, [](ByteWriter& out) { out.writeUTF("Chưa đủ sức mạnh"); });
        step();
    };
    const auto speakOfOtherThings = [&] {
        receive(client, Cmd::ping);
        step(tenSeconds);
    };
    const auto sendBack = [&] {
        receive(client, Cmd::resetPoint, [&](ByteWriter& out) {
            practice::writeShorts(out, {me->x, me->y});
        });
    };
    int asked = 0;
    // The first element names the type and the braces let the others convert to it; bare lambdas
    // have different types and the list couldn't be deduced.
    for (const std::function<void()>& answer :
         {std::function<void()>(refuse), {speakOfOtherThings}, {sendBack}}) {
        place(*me, 400, CharStatus::Stand);
        step(tenSeconds);
        // He stands in the exit for 501 steps and still asks a single time. The count runs on
        // through the loop: three answers with two requests apiece end at 6.
        EXPECT_EQ(sent.count(Cmd::changeMap), ++asked);
        EXPECT_TRUE(client.players->isInputLocked()) << "the line may stand still";
        answer();
        EXPECT_FALSE(client.players->isInputLocked());
        step(5);
        EXPECT_EQ(sent.count(Cmd::changeMap), asked) << "he still stands there";
        exit->perform(1, {});
        step();
        EXPECT_EQ(sent.count(Cmd::changeMap), ++asked) << "he taps its sign";
        answer();
        // A sticky hint that belongs to another wait must survive, though the exit's own wait has
        // just ended.
        client.topHint->showStickyHint("");
        step(tenSeconds);
        EXPECT_TRUE(client.topHint->sticky) << "he waits for something else";
        // He has to be seen outside the exit before the next round, or standing in it again
        // wouldn't count as entering.
        place(*me, 500, CharStatus::Stand);
        step();
    }
    me->die(400, floorY);
    step(tenSeconds);
    EXPECT_EQ(sent.count(Cmd::changeMap), asked) << "the dead lie in it";
}

TEST_F(CharacterMotionTest, WhoIsPutBackTellsWhenHeIsThereAgain) {
    for (const int height : {0, tile}) {
        place(*me, 400, CharStatus::Stand);
        client.players->reportMove();
        sent.messages.clear();
        me->jumpTo(100, floorY - height);
        step(100);
        // At height 0 he ends where the server put him, so there is nothing to tell. From a tile
        // up he falls to the floor, and that landing is told once.
        EXPECT_EQ(sent.count(Cmd::playerMove), height == 0 ? 0 : 1)
            << "the server has him there, not on the way";
        place(*me, 400, CharStatus::Stand);
        sent.messages.clear();
        // He is back at 400, the place reported before the jump; it must be told again, because
        // the server now has him at 100.
        client.players->reportMove();
        EXPECT_EQ(sent.count(Cmd::playerMove), 1) << height;
    }
}

TEST_F(CharacterMotionTest, BetweenADoorAndTheNextMapNoMoveIsTold) {
    const auto door = std::make_shared<MapWaypoint>(client);
    door->x1 = 390, door->x2 = 420, door->y1 = 0, door->y2 = 400, door->enterable = true;
    client.map->waypoints = {door};
    // Tells whether a run from where he is gets reported. At speed 8 he covers 8+7+...+1 = 36, so
    // from 400 he leaves the door's right edge at 420, and 20 steps are enough for the run to end.
    const auto runsOn = [&] {
        place(*me, me->x, CharStatus::Run);
        me->vx = 8;
        sent.messages.clear();
        step(20);
        return sent.count(Cmd::playerMove) > 0;
    };
    for (const bool isAlt : {false, true}) {
        door->altKind = isAlt;
        place(*me, 400, CharStatus::Stand);
        door->perform(2, {});
        client.players->nextMap.freeHands();  // a monster has struck him
        door->perform(2, {});
        // Freeing his hands unlocks him but doesn't forget the request, so the second perform must
        // not send another.
        EXPECT_EQ(sent.count(isAlt ? Cmd::changeMapAlt : Cmd::changeMap), 1);
        EXPECT_FALSE(runsOn());
        me->jumpTo(500, floorY - tile);  // refused
        step(5);
        me->status = CharStatus::Stand;  // and something ends the flight back
        EXPECT_TRUE(runsOn());

        me->x = 400;
        door->perform(2, {});
        client.players->nextMap.freeHands();
        EXPECT_FALSE(runsOn());
        receive(client, Cmd::ping);
        step(600);  // the server speaks of other things
        EXPECT_TRUE(runsOn());

        place(*me, 400, CharStatus::Stand);
        door->perform(2, {});
        step(501);
        // With the server silent, an ordinary door keeps the input locked, while one with altKind
        // lets go by itself.
        EXPECT_EQ(client.players->isInputLocked(), !isAlt) << "the server has said nothing yet";
        receive(client, Cmd::ping);
        step(501);
        EXPECT_FALSE(client.players->isInputLocked()) << "nobody waits for ever";
        step();
    }
}

TEST_F(CharacterMotionTest, WhoWaitsForAMapIsToldSo) {
    client.players->nextMap.await();
    for (int i = 0; i < 400; ++i) {
        // The hint is removed halfway; the step that follows must bring it back, as the check
        // comes in the same pass.
        if (i == 200) client.topHint->forget();
        step();
        EXPECT_TRUE(client.topHint->active && !client.topHint->sticky) << "he can open the menu meanwhile";
        client.topHint->tick();
    }
    client.players->refuseNextMap();
    EXPECT_FALSE(client.topHint->active);
}

TEST_F(CharacterMotionTest, OthersFollowTheServersReports) {
    const CharacterPtr other = addOther(7, 400);
    other->enqueueMove(501, floorY, 0);
    // 101 away is too far to run: he is placed there at once, and the trail starts from where he
    // was.
    EXPECT_EQ(std::pair(other->x, other->trailX), std::pair(501, 400));
    EXPECT_TRUE(other->moveQueue.empty());

    other->enqueueMove(561, floorY, 0);
    EXPECT_EQ(other->x, 501);
    step();
    EXPECT_EQ(other->status, CharStatus::Run);
    for (int i = 0; i < 100 && other->x != 561; ++i) step();
    EXPECT_EQ(other->x, 561);

    other->enqueueMove(601, floorY - 60, 0);
    step();
    EXPECT_EQ(other->status, CharStatus::Jump);
    // He has 40 to go across, and at 4 a step that takes ten steps, as long as the rise of a jump
    // from -10.
    EXPECT_EQ(other->vx, 4);
    for (int i = 0; i < 100; ++i) {
        step();
        EXPECT_LE(other->x, 601);
    }
    other->enqueueMove(other->x + 60, other->y, 1);
    // With 1 as the last argument even a move of 60 leaves a trail, where the same distance with 0
    // was run.
    EXPECT_EQ(other->trailTicks, 10);
}

TEST_F(CharacterMotionTest, OthersComeToRestWhereTheServerHasThemBesideAStep) {
    constexpr int edgeColumn = 25, edge = edgeColumn * tile, top = floorY - tile;
    // A platform one tile high and three wide; its first column alone blocks runners coming from
    // the left.
    for (int column = edgeColumn; column < edgeColumn + 3; ++column)
        setFlags(column, floorRow - 1, TileFlag::Ground | (column == edgeColumn ? TileFlag::BlockRight : 0));
    for (const bool isStruck : {false, true}) {
        for (int behind = 0; behind < tile; ++behind) {
            for (const int before : {1, 20, 60}) {
                // One point on the floor before the edge and one on the platform behind it, tried
                // in both directions and at each pixel of the first tile.
                const std::pair below{edge - before, floorY}, above{edge + behind, top};
                for (const auto& [from, to] : {std::pair(below, above), std::pair(above, below)}) {
                    const CharacterPtr other = addOther(7, from.first);
                    other->y = from.second;
                    other->enqueueMove(to.first, to.second, 0);
                    for (int i = 0; i < 60; ++i) {
                        // Being struck again and again interrupts the move, yet he must still come
                        // to rest exactly on the target.
                        if (isStruck && i % 10 == 0) other->hurtTicks = 6;
                        step();
                    }
                    EXPECT_EQ(std::pair(other->x, other->y), to) << isStruck << " " << before;
                    // The next case adds a character with the same id 7, so this one has to go
                    // first.
                    client.scene->characters.clear();
                }
            }
        }
    }
}

TEST_F(CharacterMotionTest, ARunnerIsShownRunningWhileItCatchesUp) {
    const CharacterPtr other = addOther(7, 400);
    other->walk.moveStep = std::make_shared<PointRect>(PointRect{440, floorY, 2, 1});
    step();
    // Half of the 40 to go is covered in the first step; by the third he has arrived and moveStep
    // is cleared.
    EXPECT_EQ(other->x, 420);
    EXPECT_GE(other->frame, 2);
    step(2);
    EXPECT_EQ(other->x, 440);
    EXPECT_FALSE(other->walk.moveStep);
}

TEST_F(CharacterMotionTest, RisingEndsOnALowMapToo) {
    // On a map this low the rise has little room, and if it didn't end the input would stay
    // locked.
    client.map->mapHeightPx = 200;
    me->risingUp = true;
    step(60);
    EXPECT_FALSE(me->risingUp);
    EXPECT_FALSE(client.players->isInputLocked());
}

TEST_F(CharacterMotionTest, NamesThatWouldOverlapAreHidden) {
    // The names at 600 and 630 collide and both are hidden; 700 is 70 from its neighbour, far
    // enough to keep its name.
    const CharacterPtr left = addOther(1, 600), right = addOther(2, 630), far = addOther(3, 700);
    step(20);
    EXPECT_FALSE(left->showNameFlag);
    EXPECT_FALSE(right->showNameFlag);
    EXPECT_TRUE(far->showNameFlag);
}

}  // namespace
