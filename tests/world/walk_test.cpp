/*
 * Lets the player walk on made-up maps and checks that each walk ends, where it ends and what the
 * server is told on the way. A test places the player, begins a walk by a tap, a door or a focus,
 * and steps the game until the walk has no next step. The recorded messages serve as evidence, so
 * they are cleared before a count that must cover one walk only.
 */
#include <algorithm>
#include <random>

#include "practice/world/tables.h"
#include "requests/command_codes.h"
#include "tests/world/player_on_map.h"
#include "ui/controls.h"
#include "ui/dialogs.h"
#include "ui/key_map.h"
#include "ui/top_hint.h"
#include "world/data/task_record.h"
#include "world/map/backdrop.h"
#include "world/map/map_popup.h"
#include "world/map/map_waypoint.h"
#include "world/people/npc_character.h"
#include "world/people/npc_template.h"
#include "world/point_rect.h"
#include "world/skills/skill.h"

namespace {

/// Walks that the world screen begins, to their end.
class WalkTest : public PlayerOnMap {
protected:
    // A limit in steps: a walk that reaches it counts as one that never ends.
    static constexpr int longestWalk = 1500;

    // The screen gets a plain pointer; client.world stays the owner.
    WalkTest() { client.dialogs->currentScreen = client.world.get(); }

    // Tiles go in before flags, as the flags are worked out from the installed tile ids. A tile
    // listed under several types collects the masks of all of them.
    void enter(const practice::MapPlan& plan) {
        MapBackground& map = *client.map;
        map.mapId = plan.id;
        map.installTiles({.width = plan.width, .height = plan.height, .tileIds = plan.tiles});
        const auto types = practice::tileTypes();
        for (std::size_t i = 0; i < map.tileIds.size(); ++i)
            for (const auto& type : types)
                if (std::ranges::count(type.tiles, map.tileIds[i]) != 0) map.tileFlags.at(i) |= type.mask;
    }

    /// How many steps it took.
    int walkToTheEnd() {
        int steps = 0;
        while (me->walk.moveStep && steps < longestWalk) {
            // The count is taken before the step, so more than one new message within that step
            // raises toldTwice. It keeps adding up over all walks of a test.
            const int told = sent.count(Cmd::playerMove);
            step();
            ++steps;
            toldTwice += sent.count(Cmd::playerMove) > told + 1;
        }
        return steps;
    }

    int toldTwice = 0;  ///< steps in which the server got more than one place

    // Removes the doors and popups of earlier calls, so a test that calls this in a loop has one
    // door at a time.
    MapWaypointPtr addDoor(int top, int bottom) {
        client.map->mapId = 5;
        client.map->waypoints.clear();
        client.mapPopups->popups.clear();
        const MapWaypointPtr door = MapWaypoint::add(client, 200, top, 251, bottom, true, false, "x");
        door->label->visible = true;
        return door;
    }
};

TEST_F(WalkTest, EveryTapOnTheGroundIsFollowedToAnEnd) {
    constexpr int low = 0, stepped = 42, high = 5, taps = 150, fastest = 50;
    // A fixed seed and a plain remainder give the same taps on each run and platform; the standard
    // library's distributions may differ between implementations.
    std::mt19937 random(3);
    const auto below = [&](int limit) { return static_cast<int>(random() % static_cast<unsigned>(limit)); };
    const auto plans = practice::mapPlans();
    int gaveUp = 0;
    for (const int mapId : {low, stepped, high}) {
        const practice::MapPlan& plan = *practice::findMap(plans, mapId);
        enter(plan);
        for (int tap = 0; tap < taps; ++tap) {
            // Each fifth tap starts afresh, the four after it go on from wherever the last walk
            // ended. Fresh starts alternate between slow and fast: taps 0, 10 and 20 give speeds
            // 4, 8 and 6, taps 5 and 15 give 50.
            if (tap % 5 == 0) {
                place(*me, plan.start.x, CharStatus::Stand);
                me->y = plan.start.y;
                me->speed = tap % 10 == 0 ? 4 + tap % 6 : fastest;
            }
            int toX = below(client.map->mapWidthPx), toY = below(client.map->mapHeightPx);
            // The random target is drawn first and then replaced, so the taps that follow stay the
            // same.
            if (mapId == stepped && tap == 0) {  // into the earth beside a higher step
                me->x = 643;
                toX = 182;
                toY = 300;
            }
            client.world->moveToPoint(toX, toY);
            const int fromX = me->x, fromY = me->y;
            ASSERT_LT(walkToTheEnd(), longestWalk)
                << "map " << mapId << " from " << fromX << ", " << fromY << " to " << toX << ", " << toY;
            gaveUp += me->walk.linger.steps > 30;
            // The player gets 30 more steps before the next tap, so a message sent in them is not
            // counted in toldTwice.
            step(30);
        }
    }
    // Ten would be few among 450 walks: 150 taps on each of three maps.
    EXPECT_LT(gaveUp, 10) << "whoever gets on slowly is not stopped";
    EXPECT_LT(toldTwice, 5) << "only who arrives in the air beside a wall";
}

TEST_F(WalkTest, AHeldKeyMakesNoStepOfAWalkWorthTelling) {
    const auto walkWith = [&](int heldKey) {
        place(*me, 400, CharStatus::Stand);
        // The placing is reported and the record then cleared, so the count holds only what the
        // walk itself sends.
        client.players->reportMove();
        sent.messages.clear();
        if (heldKey >= 0) client.controls->keysHeld.at(static_cast<std::size_t>(heldKey)) = true;
        client.world->moveToPoint(900, floorY);
        for (int i = 0; i < 100; ++i) {
            step();
            client.world->updateKey();
        }
        // A key left held would still be down in the next call, and the keys have to be compared
        // one by one.
        client.controls->clearKeyHeld();
        return sent.count(Cmd::playerMove);
    };
    // The walk without a key, marked by -1, is the measure for the others.
    const int usual = walkWith(-1);
    for (const int key : {keyState::up, keyState::left, keyState::right, 1, 3})
        EXPECT_EQ(walkWith(key), usual) << key;
}

TEST_F(WalkTest, ADoorIsAskedForOnceWhereverItHangs) {
    for (const int bottom : {24, 36, 48, 60, 72}) {
        const MapWaypointPtr door = addDoor(0, bottom);
        place(*me, 400, CharStatus::Stand);
        sent.messages.clear();
        // The map change of the round before must be closed, or this round would not begin like
        // the first.
        client.players->nextMap.end();
        client.topHint->clearTopHint();
        door->perform(2, {});
        client.topHint->showStickyHint("");  // something else is awaited, and he has to wait there
        step(200);
        // While he waits for 200 steps he must not ask over and over.
        EXPECT_LT(sent.messages.size(), 20u) << bottom;
        client.topHint->clearTopHint();
        walkToTheEnd();
        step(30);
        // The record has not been cleared since the door was used, so this covers the waiting as
        // well: one request in all.
        EXPECT_EQ(sent.count(Cmd::changeMap), 1) << bottom;
        // The popup is drawn higher by the offset, so the tap that hits it has to be 12 higher
        // too.
        client.backdrop->groundOffset = 12;
        EXPECT_TRUE(client.world->hitMapPopup(door->label->x, door->label->y - 12)) << "where it is drawn";
    }
}

TEST_F(WalkTest, TheEdgeIsLeftWhereverBesideItOneTaps) {
    const int width = client.map->mapWidthPx;
    client.map->mapId = 5;
    MapWaypoint::add(client, width - tile, floorY - 72, width, floorY, false, false, "x");
    // Ten neighbouring starts and four heights, from 10 above the floor line to 12 below it, give
    // 40 walks; a rounding that misses the edge from just one pixel would show.
    for (int fromX = width - 60; fromX < width - 50; ++fromX) {
        for (const int below : {-10, 0, 1, 12}) {
            place(*me, fromX, CharStatus::Stand);
            sent.messages.clear();
            client.players->nextMap.end();
            client.world->moveToPoint(width - 20, floorY + below);
            walkToTheEnd();
            step(30);
            EXPECT_EQ(sent.count(Cmd::changeMap), 1) << fromX << ", " << below;
        }
    }
}

TEST_F(WalkTest, AHoverBeforeALongFallIsNoStandstill) {
    // The first target lies straight below, the second 200 to the side. The hover of 40 ticks is
    // set before he sets out, and he must still come down exactly on the floor and within 16 of
    // the target.
    for (const int toX : {400, 600}) {
        place(*me, 400, CharStatus::Fall);
        me->y = 2 * tile;
        me->noMoveTicks = 40;
        me->setOut(toX, floorY);
        walkToTheEnd();
        EXPECT_NEAR(me->x, toX, 16);
        EXPECT_EQ(me->y, floorY);
    }
}

TEST_F(WalkTest, WhoTalksToSomebodyHigherUpStandsBesideHim) {
    constexpr int rowsUp = 3;
    // The ledge lies three rows above the floor, and the other person stands on it.
    for (int column = 10; column < 25; ++column) setFlags(column, floorRow - rowsUp, TileFlag::Ground);
    const int ledge = floorY - rowsUp * tile;
    const auto npc = std::make_shared<NpcCharacter>(client, 5, 1, 400, ledge, 5, 0);
    npc->npcTemplate = std::make_shared<NpcTemplate>();
    client.scene->npcs = {npc};
    // One start is right below him, where no sideways distance is left and only the height is
    // missing; the other is 400 away.
    for (const int fromX : {400, 800}) {
        place(*me, fromX, CharStatus::Stand);
        me->setFocus(npc);
        client.topHint->clearTopHint();  // he has waited for an answer
        client.world->focusAndFire(npc);
        walkToTheEnd();
        step(100);
        EXPECT_EQ(me->y, ledge) << fromX;
    }
}

TEST_F(WalkTest, WhoeverRunsAwayIsPursuedUntilHeIsReached) {
    constexpr int reach = 38;
    // Both names share one skill, so the template and ranges set below also hold for the selected
    // one.
    const SkillPtr fist = me->selectedSkill = std::make_shared<Skill>();
    fist->skillTemplate = std::make_shared<SkillTemplate>();
    fist->skillTemplate->kind = 1;
    fist->rangeX = fist->rangeY = reach;
    me->speed = 5;
    const CharacterPtr fleeing = addOther(7, 0);
    fleeing->pkType = PkType::everyone;
    // Speed 5 against 4 gains about 1 a step, so a lead of 60 needs some 22 steps to come down to
    // 38 and one of 119 some 81. The pursuer has to stay the faster one: the loop below has no
    // limit of its own.
    for (int lead = 60; lead < 120; ++lead) {
        place(*me, 100, CharStatus::Stand);
        fleeing->x = me->x + lead;
        me->setFocus(fleeing);
        client.world->focusAndFire(fleeing);
        while (me->walk.moveStep) {
            // He moves before the step, so the walk must end by his newest place and not by where
            // he was.
            fleeing->x += 4;
            step();
        }
        EXPECT_LE(fleeing->x - me->x, reach) << lead;
    }
}

TEST_F(WalkTest, WhoGetsNoNearerIsFreeAgain) {
    // At -28 he stands left of the map's edge at 0, so the walk can never arrive and has to give
    // up, well before the general limit.
    const CharacterPtr beyondTheEdge = addOther(7, -28);
    for (int tries = 0; tries < 5; ++tries) {
        place(*me, 300, CharStatus::Stand);
        me->setFocus(beyondTheEdge);
        client.world->focusAndFire(beyondTheEdge);
        EXPECT_LT(walkToTheEnd(), 100);
    }
    // The first part's target is removed, so that only the door directs the next walk.
    client.scene->characters.clear();
    me->dropFocus();

    // In the first lessons no door is found where its sign leads to.
    me->task = std::make_shared<TaskRecord>();
    addDoor(200, floorY)->perform(2, {});
    EXPECT_LT(walkToTheEnd(), 100);
    // The press must still be held five steps later, which shows that the ended walk leaves the
    // controls to the player.
    client.controls->onPointerPressed(5, 5);
    step(5);
    EXPECT_TRUE(client.controls->pointerDown());
}

}  // namespace
