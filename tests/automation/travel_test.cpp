/*
 * Drives automatic travel in a headless client: a test sets the current map, its exits and the
 * player's state, names a target, lets simulated time pass and then compares position, path and
 * sent requests. The map never changes by itself here, so a test plays an arrival by assigning
 * map.mapId, and plays the server's answers through receive and nextMap. The graph, the travel
 * controller, the hooks and the map shift all belong to one client and see the same state. Graph,
 * menu names and shift are also tested directly, without a journey.
 */
#include <gtest/gtest.h>

#include <functional>

#include "automation/map_graph.h"
#include "automation/map_shift.h"
#include "automation/path_finder.h"
#include "automation/travel_controller.h"
#include "automation/travel_hooks.h"
#include "panels/game_panel.h"
#include "practice/server/place_messages.h"
#include "requests/awaited.h"
#include "requests/command_codes.h"
#include "tests/support/headless_client.h"
#include "tests/support/receive.h"
#include "tests/support/sent_requests.h"
#include "world/data/item.h"
#include "world/data/task_record.h"
#include "world/map/map_popup.h"
#include "world/map/map_tiles.h"
#include "world/map/map_waypoint.h"
#include "world/people/character.h"
#include "world/people/npc_character.h"
#include "world/people/npc_template.h"
#include "world/people/players.h"
#include "world/scene.h"

namespace {

// The fixture gives each test a fresh client whose player is alive and standing, with a map that
// has a size and names but no exits and no current id. Tests add just the exits they need.
class Travel : public testing::Test {
protected:
    // Race and task are set because the graph depends on both: tests change them and build again
    // to see other links. The width of 1200 makes an exit at 1170 to 1199 the one at the right
    // edge.
    Travel() {
        me.race = 0;
        me.hp = 10;
        me.status = CharStatus::Stand;
        me.task = std::make_shared<TaskRecord>();
        me.task->taskId = 10;
        map.mapWidthPx = 1200;
        map.mapHeightPx = 480;
        map.mapNames.assign(TravelController::mapNames.begin(), TravelController::mapNames.end());
    }

    // Builds the graph anew on each call, so a race or task changed in between takes effect. The
    // path holds both ends, so a route from 21 to 21 is {21}, and it is empty when there is no
    // way.
    MapPath route(int from, int to) {
        graph.buildFromTables();
        return PathFinder(graph).findPath(from, to);
    }
    // Keeps the order and the duplicates of the links. The result of linksFrom is dereferenced
    // unchecked, so the id must be one the graph knows.
    std::vector<int> neighbours(int id) {
        std::vector<int> ids;
        for (const MapNext& link : *graph.linksFrom(id)) ids.push_back(link.mapId);
        return ids;
    }
    // The item lies at position 1 of the bag, behind an empty slot, while its own index says 4.
    // Code that walks the bag therefore meets a null entry first.
    void giveCapsule(int templateId) {
        const auto item = std::make_shared<Item>();
        const auto kind = std::make_shared<ItemTemplate>();
        kind->id = templateId;
        item->itemTemplate = kind;
        item->index = 4;
        me.bag = {nullptr, item};
    }
    // The waypoint's target is given here only as label text, the map's name behind a space, so
    // the travel code has to recognise the exit by that text. The id indexes mapNames unchecked
    // and must be in its range.
    void addExit(int x1, int x2, int mapId = 0) {
        const auto exit = std::make_shared<MapWaypoint>(client);
        exit->x1 = x1;
        exit->x2 = x2;
        exit->y1 = 300;
        exit->y2 = 400;
        exit->label = std::make_shared<MapPopup>(client);
        exit->label->lines = {" " + std::string(TravelController::mapNames[static_cast<std::size_t>(mapId)])};
        map.waypoints.push_back(exit);
    }
    /// As the world screen does, for so long.
    void travelFor(int ms) {
        // Time goes in steps of 20 ms, so 700 ms are 35 rounds and a value between steps is
        // rounded up. Each round moves the clock first, since updateTravel must see the new time.
        for (int done = 0; done < ms; done += 20) {
            host.pass(20);
            client.xmapHooks->updateTravel();
            client.awaited->onMessage(Message(Cmd::serverHint));  // words are all that comes of it
        }
    }

    // Must stay the first member: members are initialised in the order they are declared, and the
    // references below are all taken from this host's client.
    HeadlessApp host;
    ClientInstance& client = host.client();
    SentRequests& sent = SentRequests::of(client);
    Character& me = *client.players->getMyCharacter();
    MapBackground& map = *client.map;
    MapGraph& graph = *client.mapGraph;
    TravelController& travel = *client.travel;
};

TEST_F(Travel, TheRouteIsTheShortestWithoutTheWayThroughTheFuture) {
    // Each entry is a whole expected route; its first and last maps are the question, so a single
    // map also checks the way from a map to itself.
    const std::vector<MapPath> routes = {{21},         {27, 3, 2, 24},       {28, 27, 3, 2, 24},
                                         {3, 27, 102}, {24, 2, 3, 4, 5, 29}, {21, 0, 1, 2, 24, 25}};
    for (const MapPath& expected : routes) EXPECT_EQ(route(expected.front(), expected.back()), expected);
    // With task 10 the way takes 23 maps. Further down the same question is asked at task 31,
    // which opens a direct link, so the route shrinks to its two ends.
    EXPECT_EQ(route(19, 109).size(), 23u);
    EXPECT_TRUE(route(85, 3).empty());
    EXPECT_TRUE(route(3, -1).empty());
    me.task->taskId = 31;
    EXPECT_EQ(route(19, 109), (MapPath{19, 109}));
}

TEST_F(Travel, LinksStandInTheOrderOfTheTables) {
    graph.buildFromTables();
    // Map 48 stands twice because two links lead there; they must not be merged, since each link
    // carries its own info.
    EXPECT_EQ(neighbours(45), (std::vector{48, 48, 46}));
    EXPECT_EQ(neighbours(0), (std::vector{149, 122, 42, 1, 21}));
    EXPECT_EQ(graph.linksFrom(48)->front().info, (std::vector{20, 3, 0}));
    // The race is read while the graph is built, so changing it does nothing until buildFromTables
    // runs again.
    me.race = 1;
    graph.buildFromTables();
    EXPECT_EQ(neighbours(22), (std::vector{7}));
    EXPECT_EQ(neighbours(84), (std::vector{25}));
    graph.buildGroups();
    ASSERT_EQ(graph.groups.size(), 7u);
    EXPECT_EQ(graph.groups[0].idMaps.size(), 16u) << "no home of another race";
    EXPECT_EQ(graph.groups[2].idMaps[1], 22);
}

TEST_F(Travel, DestinationsOfACapsuleAreKnownByTheirNames) {
    const std::string back = "Về chỗ cũ: ";
    // The name "Rừng đá" can mean two maps. Alone it gives 36. Behind the prefix for the way back
    // it must be the name of previousMapId: with 5 it isn't, so the result is -1, and with 77 it
    // is, so the result is 77.
    client.xmapHooks->previousMapId = 5;
    EXPECT_EQ(graph.mapIdOfMenuText("Về nhà"), 21);
    EXPECT_EQ(graph.mapIdOfMenuText("Trạm tàu vũ trụ"), 24);
    EXPECT_EQ(graph.mapIdOfMenuText(back + TravelController::mapNames[5]), 5);
    EXPECT_EQ(graph.mapIdOfMenuText("Rừng đá"), 36);
    EXPECT_EQ(graph.mapIdOfMenuText(back + "Rừng đá"), -1);
    client.xmapHooks->previousMapId = 77;
    EXPECT_EQ(graph.mapIdOfMenuText(back + "Rừng đá"), 77);
    EXPECT_EQ(graph.mapIdOfMenuText("Không đâu cả"), -1);
}

TEST_F(Travel, WalksFromMapToMapUntilItArrives) {
    map.mapId = 1;
    // The route from 1 to 3 goes by 2, so the right exit is the one to take; the left one, to map
    // 0, is there to be passed over.
    addExit(0, 24, 0);
    addExit(1170, 1199, 2);
    travel.travelTo(3);
    travelFor(100);
    EXPECT_EQ(me.x, 1185) << "in front of the exit to the next map";
    EXPECT_EQ(me.y, 400);
    // Puts him back without changing the map, as if the exit had not worked. The controller must
    // try the same hop again within 700 ms.
    me.x = 50;
    travelFor(700);
    EXPECT_EQ(me.x, 1185) << "again, as long as nothing has changed";

    // Plays the arrival on the next map. In the path {1, 2, 3} the index then stands at 1, the
    // place of map 2.
    map.mapId = 2;
    travelFor(700);
    EXPECT_EQ(travel.pathIndex, 1);
    map.mapId = 3;
    travelFor(700);
    EXPECT_FALSE(client.xmapHooks->travelling);
    EXPECT_TRUE(travel.path.empty());
}

TEST_F(Travel, ANewTargetAndAStrangeMapNeedANewRoute) {
    map.mapId = 1;
    // No exits are added in this test, so he can't move on and only the planning of the path is
    // seen.
    travel.travelTo(3);
    travelFor(100);
    ASSERT_EQ(travel.path, (MapPath{1, 2, 3}));
    // A second call during a journey replaces the target, and the route is planned again from the
    // current map without stopTravel in between.
    travel.travelTo(0);
    travelFor(700);
    EXPECT_EQ(travel.path, (MapPath{1, 0}));
    // Map 9 isn't on the path {1, 0}, so following the old route is impossible and the new one has
    // to begin where he stands.
    map.mapId = 9;
    travelFor(1500);
    EXPECT_EQ(travel.path.front(), 9);
    // Ends the running journey first, so that the flag checked below can only come from the target
    // -1.
    travel.stopTravel();
    travel.travelTo(-1);
    travelFor(1500);
    EXPECT_FALSE(client.xmapHooks->travelling) << "there is no such map";
}

TEST_F(Travel, TheDeadGoHomeFirst) {
    map.mapId = 3;
    me.hp = 0;
    // The target is the map he is already on, yet the journey must not count as finished while he
    // is dead. The 200 ms are ten rounds, in which the request may go out just once.
    travel.travelTo(3);
    travelFor(200);
    EXPECT_EQ(sent.count(Cmd::returnTownFromDead), 1);
    EXPECT_TRUE(client.xmapHooks->travelling);
}

TEST_F(Travel, AWayThatHasNoExitOrIsRefusedIsGivenUp) {
    constexpr int station = 24, nextStation = 25, pilot = 10;
    map.mapId = 1;
    // Checks that the controller gives up neither too early nor too late: the journey still runs
    // after 9 seconds and has ended after 13. The callback decides what happens in the world while
    // that time passes.
    const auto expectToGiveUp = [&](const std::function<void(int)>& goOnFor, int target = 3) {
        travel.travelTo(target);
        goOnFor(9000);
        EXPECT_TRUE(client.xmapHooks->travelling);
        goOnFor(4000);
        EXPECT_FALSE(client.xmapHooks->travelling);
    };
    expectToGiveUp([&](int ms) { travelFor(ms); });
    travel.travelTo(3);
    // 20 seconds are well beyond the 13 in which a stuck journey ends, so time spent with closed
    // eyes must not lead to giving up.
    me.blinding.eyesClosed = true;
    travelFor(20000);
    EXPECT_TRUE(client.xmapHooks->travelling) << "he can't go yet";
    me.blinding = {};
    addExit(1170, 1199, 2);
    // Now there is an exit, but each second the server puts him back at 900, 400. His position
    // keeps changing while the map doesn't, so movement alone must not count as progress.
    expectToGiveUp([&](int ms) {
        for (int done = 0; done < ms; done += 1000) {
            client.players->nextMap.await();
            receive(client, Cmd::resetPoint, [](ByteWriter& out) { practice::writeShorts(out, {900, 400}); });
            client.players->nextMap.end();
            travelFor(1000);
        }
    });

    // The pilot stands exactly where the player is, so distance can't be what stops the journey
    // from 24 to 25.
    const auto speaker = std::make_shared<NpcCharacter>(client, 0, 0, me.x, me.y, pilot, 0);
    const auto kind = std::make_shared<NpcTemplate>();
    kind->id = pilot;
    speaker->npcTemplate = kind;
    client.scene->npcs = {speaker};
    map.mapId = station;
    expectToGiveUp([&](int ms) { travelFor(ms); }, nextStation);  // he only talks

    map.mapId = 1;
    // This refusal is older than the journey. It must not make the controller skip the exit, so he
    // still has to be moved from 600 to 1185.
    client.players->nextMap.refuse();
    me.x = 600;
    travel.travelTo(3);
    travelFor(100);
    EXPECT_EQ(me.x, 1185) << "he had been refused before the journey, and perhaps at another exit";

    travelFor(1300);  // until a door has its sign
    // While an answer is owed the journey must stay alive. The waits of 100, 1300, 11000 and 700
    // ms make 13100, more than the 13000 after which expectToGiveUp finds it ended, and he is
    // still travelling.
    client.players->nextMap.await();
    travelFor(11000);
    client.players->nextMap.refuse();  // the line stands still
    travelFor(700);
    EXPECT_TRUE(client.xmapHooks->travelling);
}

TEST_F(Travel, ACapsuleShortensTheWayWhenItsListComes) {
    map.mapId = 1;
    giveCapsule(194);
    travel.travelTo(24);
    travelFor(100);
    EXPECT_EQ(sent.count(Cmd::useItemQuestion), 1);
    // Stands for a list the player has open himself. The answer to the capsule arrives in the same
    // message type and must leave these lines and the flag as they are.
    const std::vector<std::string> ownList = client.panel->pickListLines = {"Rừng đá [3]"};
    client.xmapHooks->pickListIsMapList = true;
    // The payload is a count of two rows and then two texts for each row, the second of them empty
    // here.
    receive(client, Cmd::pickList, [](ByteWriter& out) {
        out.writeByte(2);
        for (const char* text : {"Về nhà", "", "Trạm tàu vũ trụ", ""}) out.writeUTF(text);
    });
    EXPECT_FALSE(client.panel->isShown) << "the list is not for the player";
    EXPECT_EQ(client.panel->pickListLines, ownList) << "he may be choosing from another one";
    EXPECT_TRUE(client.xmapHooks->pickListIsMapList);
    travelFor(100);
    EXPECT_EQ(travel.path, (MapPath{1, 24}));
    // The choice sent back is the row's index: "Trạm tàu vũ trụ", map 24, is the second row and so
    // 1. The map he leaves is kept in previousMapId, which the capsule's text for the way back
    // needs later.
    EXPECT_EQ(sent.lastPayload().readByte(), 1);
    EXPECT_EQ(client.xmapHooks->previousMapId, 1);

    travel.stopTravel();
    travel.travelTo(24);
    // This time no list is sent. Within 7 seconds the controller has to stop waiting for it and
    // plan the way over map 2.
    travelFor(7000);
    EXPECT_EQ(travel.path, (MapPath{1, 2, 24})) << "without a list it walks";
}

TEST_F(Travel, APilotWhoIsAwayIsLookedForNextDoor) {
    // The same three exits serve every map of this test, because only the label of the next hop
    // decides which one he takes.
    addExit(0, 24, 27);
    addExit(600, 650, 28);
    addExit(1170, 1199, 29);
    travel.travelTo(102);
    // Pairs of current map and the x he must go to. Exits to 27, 28 and 29 are reached at 15, 630
    // and 1185, so from 28 he tries 29, comes back over 28 to 27, and then starts again towards
    // 28.
    constexpr int walk[][2] = {{28, 1185}, {29, 630}, {28, 15}, {27, 630}, {28, 1185}};
    for (const auto& [here, goal] : walk) {
        map.mapId = here;
        travelFor(1500);
        EXPECT_EQ(me.x, goal) << here;
    }
    int maps = 0;
    // Lets each hop succeed at once by making its target the current map. The bound of 100 keeps
    // the test from running forever if the search doesn't end by itself.
    for (; client.xmapHooks->travelling && maps < 100; ++maps) {
        map.mapId = travel.hopTargetMapId;
        travelFor(1500);
    }
    EXPECT_LT(maps, 30) << "he is nowhere";
}

TEST_F(Travel, WhoIsPutIntoAnExitStandsOnItsFloor) {
    constexpr int width = 50, height = 20, floorRow = 14;
    map.installTiles({.width = width, .height = height, .tileIds = std::vector<int>(width * height)});
    // The flags lie row by row, so everything from index 14 * 50 = 700 on is solid ground.
    std::fill(map.tileFlags.begin() + floorRow * width, map.tileFlags.end(), TileFlag::Ground);
    map.mapId = 2;
    addExit(0, 24, 1);  // down into the ground
    client.mapShift->shiftLeft();
    // In the walking test, where no tiles are installed, he is put at the exit's lower edge, 400.
    // With ground in the way he has to be put on top of it instead.
    EXPECT_EQ(me.y, floorRow * MapBackground::tileSize);
    client.players->nextMap.end();  // it hasn't let him out
    // Moves him off the floor, so the second check can't pass on the height left by the shift.
    me.y = 0;
    travel.travelTo(1);
    travelFor(1500);
    EXPECT_EQ(me.y, floorRow * MapBackground::tileSize);
}

TEST_F(Travel, AJourneyEndsBesideAnExitThatLetsNobodyOut) {
    constexpr int width = 50, height = 20, floorRow = 14, longestMs = 20000;
    map.installTiles({.width = width, .height = height, .tileIds = std::vector<int>(width * height)});
    std::fill(map.tileFlags.begin() + floorRow * width, map.tileFlags.end(), TileFlag::Ground);
    map.mapId = 2;
    for (const int edge : {24, 72}) {  // he comes to stand beside the exit, or still in it
        // Without this the second pass would have two exits to map 1, and the narrow one could be
        // chosen instead of the wide one.
        map.waypoints.clear();
        addExit(0, edge, 1);
        travel.travelTo(1);
        int ms = 0;
        // Each round lets the journey act, then the character move, and then refuses the map
        // change, so a request made in this round is answered before the next one.
        for (; client.xmapHooks->travelling && ms < longestMs; ms += 20) {
            travelFor(20);
            me.update();
            client.players->refuseNextMap();
        }
        EXPECT_LT(ms, longestMs) << edge;
    }
}

TEST_F(Travel, TheShiftFindsTheExits) {
    addExit(10, 40);
    addExit(600, 650);
    addExit(1170, 1199);
    map.mapId = 2;
    // The side exits are entered at their middle, rounded down: 25 for 10 to 40 and 1184 for 1170
    // to 1199. The middle exit is entered at 615, not at its centre of 625.
    client.mapShift->shiftLeft();
    EXPECT_EQ(me.x, 25);
    client.mapShift->shiftMiddle();
    EXPECT_EQ(me.x, 615);
    me.hp = 0;
    // Drops what the earlier shifts have sent, so that an empty list proves the dead send nothing.
    sent.messages.clear();
    client.mapShift->shiftMiddle();
    client.mapShift->shiftRight();
    EXPECT_EQ(me.x, 615) << "the dead lie where they are";
    EXPECT_TRUE(sent.messages.empty());
    me.hp = 10;
    client.mapShift->shiftRight();
    EXPECT_EQ(me.x, 1184);
    // The right exit has just refused him. The shift to the left must ask again, which shows in
    // nextMap being owed.
    client.players->refuseNextMap();
    client.mapShift->shiftLeft();
    EXPECT_TRUE(client.players->nextMap.isOwed()) << "another exit may let him out";
    map.waypoints.clear();
    // Without any exits there is nothing to aim at, and the shift falls back to a fixed place near
    // the left edge.
    client.mapShift->shiftLeft();
    EXPECT_EQ(me.x, 60);
    addExit(1170, 1199);  // the server names them in any order
    addExit(10, 40);
    // The right exit now comes first in the list, so the side has to be found from the positions
    // and not from the order.
    client.mapShift->shiftLeft();
    EXPECT_EQ(me.x, 25);
    client.mapShift->shiftRight();
    EXPECT_EQ(me.x, 1184);
    // On this map the shift does nothing, although an exit at 10 to 40 is still there.
    map.mapId = 46;
    client.mapShift->shiftLeft();
    EXPECT_EQ(me.x, 1184);
}

}  // namespace
