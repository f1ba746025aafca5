/*
 * Sends the own player on walks by taps, exits and an attack, and watches whether each walk ends,
 * which shows as moveStep becoming null. The first test tries random points on the practice maps
 * and reports its counts in print. The others set up one awkward goal each and limit the walk to
 * 400 steps. Those tests make the world the current screen and take it away again at the end.
 */
#include <cstdlib>
#include <map>
#include <random>

#include "practice/world/tables.h"
#include "tests/world/player_on_map.h"
#include "world/point_rect.h"

class PlanWalk : public PlayerOnMap {};

TEST_F(PlanWalk, RandomTapsEnd) {
    // The fixed seed gives the same taps in each run, so a printed walk can be found again.
    std::mt19937 rng(3);
    const auto types = practice::tileTypes();
    int noNearer = 0, walks = 0, longRest = 0, lost = 0, worst = 0;
    for (const auto& plan : practice::mapPlans()) {
        if (plan.tiles.empty()) continue;
        MapBackground& map = *client.map;
        map.mapId = plan.id;
        map.installTiles({.width = plan.width, .height = plan.height, .tileIds = plan.tiles});
        // A tile can be listed under several types, so the masks are added up with or. The two
        // lists may differ in length, hence both limits.
        for (std::size_t i = 0; i < map.tileIds.size() && i < map.tileFlags.size(); ++i)
            for (const auto& type : types)
                for (int t : type.tiles)
                    if (t == map.tileIds[i]) map.tileFlags[i] |= type.mask;
        for (int n = 0; n < 200; ++n) {
            place(*me, plan.start.x ? plan.start.x : 200, CharStatus::Stand);
            // Has to follow place, which puts him on the fixture's floor.
            me->y = plan.start.y ? plan.start.y : 100;
            // Speeds from 4 to 9 in turn.
            me->speed = 4 + n % 6;
            me->pastIntroTasks = true;
            // Only the first of the four walks begins at the start of the plan; the others begin
            // where the last one left him.
            for (int k = 0; k < 4; ++k) {
                const int toX = static_cast<int>(rng() % static_cast<unsigned>(map.mapWidthPx));
                const int toY = static_cast<int>(rng() % static_cast<unsigned>(map.mapHeightPx));
                // With the camera at the origin, a point has the same numbers on the screen and on
                // the map.
                client.scene->camera.x = client.scene->camera.y = 0;
                client.world->moveToPoint(toX, toY);
                ++walks;
                // best starts above any distance, so the first step always counts as nearer.
                int most = 0, s = 0, best = 1 << 30, still = 0, stillMost = 0;
                // The goal is taken from the walk, which need not aim at the very point that was
                // tapped. Without a walk the loop below doesn't run.
                const int gx = me->moveStep ? me->moveStep->x : 0, gy = me->moveStep ? me->moveStep->y : 0;
                const int fromX = me->x, fromY = me->y;
                for (; s < 1500 && me->moveStep; ++s) {
                    step();
                    const int far = std::abs(me->x - gx) + std::abs(me->y - gy);
                    // Compared before best is lowered, or no step would ever count as nearer.
                    // Distances of 90, 86, 86, 88, 82 make still 0, 0, 1, 2, 0.
                    still = far < best ? 0 : still + 1;
                    best = std::min(best, far);
                    stillMost = std::max(stillMost, still);
                    most = std::max(most, me->linger.steps);
                }
                if (s == 1500) {
                    ++lost;
                    if (lost < 10) printf("map %d from %d,%d to %d,%d at %d,%d\n", plan.id, fromX, fromY, toX, toY, me->x, me->y);
                }
                noNearer += stillMost >= 5;
                // Walks that lingered for 25 steps are counted apart, so worst can't be more than
                // 24.
                const bool gaveUp = most >= 25;
                if (gaveUp) {
                    ++longRest;
                    if (longRest < 3)
                        printf("gave up: map %d from %d,%d to %d,%d at %d,%d speed %d\n", plan.id, fromX, fromY, toX, toY, me->x, me->y, me->speed);
                } else {
                    worst = std::max(worst, most);
                }
                step(30);
            }
        }
    }
    printf("no nearer for 5 steps: %d\n", noNearer);
    printf("%d walks, %d never end, %d gave up, longest pause of the others %d\n", walks, lost, longRest, worst);
}

#include "requests/command_codes.h"
#include "ui/command.h"
#include "ui/controls.h"
#include "ui/dialogs.h"
#include "ui/world_actions.h"
#include "world/data/task_record.h"
#include "world/map/map_popup.h"
#include "world/map/map_waypoint.h"

TEST_F(PlanWalk, ADoorInTheAirIsEntered) {
    client.dialogs->currentScreen = client.world.get();
    me->pastIntroTasks = true;
    // The lower edges of these doors are 216 to 264 pixels above the floor at 288. Everything the
    // last door left behind is reset first, as the requests are counted for each door alone.
    for (const int bottom : {24, 36, 48, 60, 72}) {
        client.map->mapId = 5;
        client.map->waypoints.clear();
        client.mapPopups->popups.clear();
        place(*me, 400, CharStatus::Stand);
        sent.messages.clear();
        client.players->inputLocked = false;
        const MapWaypointPtr exit = MapWaypoint::add(client, 200, 0, 251, bottom, true, false, "x");
        // A new label is invisible, so it is shown by hand.
        exit->label->visible = true;
        exit->label->command->perform();
        int s = 0;
        for (; s < 400 && me->moveStep; ++s) step();
        // A request sent shortly after the walk has ended is counted, too, and so would be a
        // second one.
        step(30);
        printf("door %d: steps %d, asked %d, moves %d, y %d\n", bottom, s, sent.count(Cmd::changeMap), sent.count(Cmd::playerMove), me->y);
        EXPECT_EQ(sent.count(Cmd::changeMap), 1) << bottom;
    }
    client.dialogs->currentScreen = nullptr;
}

TEST_F(PlanWalk, SomebodyBeyondTheEdgeLeavesControl) {
    client.dialogs->currentScreen = client.world.get();
    const CharacterPtr other = addOther(7, -28);
    for (int tries = 0; tries < 5; ++tries) {
        place(*me, 300, CharStatus::Stand);
        me->setFocus(other);
        client.world->focusAndFire(other);
        other->x = -28;
        int s = 0;
        // step updates the other character as well, so he is put back beyond the edge before each
        // one.
        for (; s < 400 && me->moveStep; ++s) { other->x = -28; step(); }
        printf("beside the edge: %d steps, at %d, moves %d\n", s, me->x, sent.count(Cmd::playerMove));
        EXPECT_LT(s, 400);
    }
    client.dialogs->currentScreen = nullptr;
}

TEST_F(PlanWalk, ASignDuringTheFirstLessons) {
    client.dialogs->currentScreen = client.world.get();
    client.map->mapId = 5;
    client.map->waypoints.clear();
    client.mapPopups->popups.clear();
    // The first task, at step 2, stands in for pastIntroTasks, which the other door test sets.
    me->task = std::make_shared<TaskRecord>();
    me->task->taskId = 0;
    me->task->stepIndex = 2;
    const MapWaypointPtr exit = MapWaypoint::add(client, 200, 200, 251, floorY, true, false, "x");
    exit->label->visible = true;
    exit->label->command->perform();
    int s = 0;
    for (; s < 400 && me->moveStep; ++s) step();
    printf("lesson: steps %d\n", s);
    // After the walk a press must still register and stay down through five steps, so the player
    // has kept control.
    client.controls->onPointerPressed(5, 5);
    step(5);
    EXPECT_TRUE(client.controls->pointerDown);
    client.dialogs->currentScreen = nullptr;
}
