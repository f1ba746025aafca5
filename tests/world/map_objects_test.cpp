/*
 * Steps dropped items, an arrow, timed effects and exits by hand and checks what each leaves
 * behind in the scene and the player. Items and the arrow move on with each update call, while a
 * timed effect needs the clock advanced first. Tapping an exit means performing the command of its
 * label, which fills in the player's walk.
 */
#include "tests/support/sent_requests.h"
#include "tests/world/monster_fixture.h"
#include "ui/command.h"
#include "world/data/game_data_records.h"
#include "world/data/item_templates.h"
#include "world/effects/timed_effect.h"
#include "world/map/item_map.h"
#include "world/map/map_popup.h"
#include "world/map/map_tiles.h"
#include "world/map/map_waypoint.h"
#include "world/people/players.h"
#include "world/point_rect.h"
#include "world/scene.h"
#include "world/skills/arrow.h"

namespace {

class MapObjectsTest : public MonsterTest {
protected:
    MapObjectsTest() {
        ItemTemplate aura;
        aura.id = 8;
        aura.type = 22;
        client.itemTemplates->put(aura);
    }

    // Hides the fixture's update for monsters, so a plain update call in these tests takes an
    // item.
    void update(ItemMap& item, int ticks) {
        for (; ticks > 0; --ticks) item.update();
    }
};

TEST_F(MapObjectsTest, ADropPopsUpAndFallsToTheGround) {
    const ItemMapPtr item = ItemMap::dropped(client, 1, 7, 90, 200, 100, 230);
    // The item rises first: after 4 ticks it is at 188, above both 200 and 230. The last three
    // ticks cover only the 2 pixels that remain, so the fall has to stop at 230.
    update(*item, 4);
    EXPECT_EQ(item->y, 188);
    update(*item, 8);
    EXPECT_EQ(item->y, 228);
    update(*item, 3);
    EXPECT_EQ(item->y, 230);
}

TEST_F(MapObjectsTest, WhatIsPickedUpFliesToThePickerAndIsGone) {
    const ItemMapPtr item = ItemMap::lying(client, 0, 1, 7, 100, 230, 0);
    client.scene->mapItems = {item};
    player.focusItem = item;
    item->flyTo(90, 230);
    // Three pixels a tick, with the last step cut to 1 so that 90 isn't overshot. Removal takes
    // one more update and has to clear the player's focus as well as the scene's list.
    for (const int x : {97, 94, 91, 90}) {
        item->update();
        EXPECT_EQ(item->x, x);
    }
    item->update();
    EXPECT_TRUE(client.scene->mapItems.empty());
    EXPECT_EQ(player.focusItem, nullptr);
}

TEST_F(MapObjectsTest, TheRingRunsOnceAroundAGuardedItem) {
    const ItemMapPtr item = ItemMap::lying(client, -2, 1, 8, 100, 200, 50);
    ASSERT_EQ(item->aura.ring.size(), 120U);
    // A circle of radius 50 in steps of 3 degrees: point 30 is a quarter turn on, above the centre
    // because y grows downwards.
    const struct {
        int point, x, y;
    } cases[] = {{0, 150, 200}, {30, 100, 150}, {60, 50, 200}, {90, 100, 250}};
    for (const auto& one : cases) {
        EXPECT_EQ(item->aura.ring[static_cast<std::size_t>(one.point)].x, one.x);
        EXPECT_EQ(item->aura.ring[static_cast<std::size_t>(one.point)].y, one.y);
    }
    // Two rounds of 120 and 10 more, so the index has to wrap.
    update(*item, 250);
    EXPECT_EQ(item->aura.index, 10);
}

TEST_F(MapObjectsTest, AnArrowClosesInAndEndsWithItsShootersAttack) {
    const MonsterPtr target = addMonster(1, 500);
    player.focusMonster = target;
    player.arrow = std::make_shared<ArrowShot>(playerPtr, std::make_shared<ArrowKind>());
    const std::shared_ptr<ArrowShot> arrow = player.arrow;
    arrow->x = 300;
    arrow->y = groundY - target->height / 4;
    // Each update covers a quarter of the distance left, rounded down: 200 gives 50, 150 gives 37,
    // 113 gives 28.
    for (const int x : {350, 387, 415}) {
        arrow->arrowUpdate();
        EXPECT_EQ(arrow->x, x);
    }
    // Starts at 3 for the updates above. The tenth ends the flight though the target is still
    // ahead, and the local arrow keeps the shot alive once player.arrow is cleared.
    int updates = 3;
    for (; player.arrow; ++updates) {
        target->x += 100;  // it can't be caught
        client.guard("", [&] { arrow->arrowUpdate(); });
    }
    EXPECT_EQ(updates, 10);

    player.arrow = arrow;
    player.focusMonster = nullptr;
    client.guard("", [&] { arrow->arrowUpdate(); });
    EXPECT_EQ(player.arrow, nullptr);
}

TEST_F(MapObjectsTest, ATimedEffectCountsItsSecondsDown) {
    auto& effects = client.players->playerEffects;
    effects = {std::make_shared<TimedEffect>(client, 5, 65), std::make_shared<TimedEffect>(client, 6, 500)};
    const auto effect = effects.front();
    const auto pass = [&](int ms) {
        host.clock->advanceMs(ms);
        effect->update();
    };
    pass(400);
    EXPECT_EQ(effect->secondsLeft, 65);
    // The one second left of 65 is 1 percent, rounded down from 1.5.
    for (int second = 0; second < 64; ++second) pass(1000);
    EXPECT_TRUE(playerHasEffect(client, 5));
    EXPECT_EQ(effect->percent, 1);
    pass(1000);
    EXPECT_FALSE(playerHasEffect(client, 5));
    EXPECT_TRUE(playerHasEffect(client, 6));

    const auto endless = std::make_shared<TimedEffect>(client);
    endless->setMapText(3, "Mưa", -1);
    client.scene->timedEffects = {endless};
    host.clock->advanceMs(5000);
    endless->update();
    EXPECT_TRUE(mapHasEffect(client, 3));
}

TEST_F(MapObjectsTest, ExitsAreHiddenAndLabelledByTheRulesOfTheirMap) {
    // An exit from 10 to 40 usually has its label in the middle, at 25, but maps 22 and 40 put it
    // at the left edge. With altKind the race counts: map 0 shows such an exit to race 0 and not
    // to race 1. In map 45 a top edge of 150 is still labelled and 151 isn't.
    const struct {
        int mapId, x1, y1;
        bool enterable, altKind;
        int race, labelX, labelY;  // -1: hidden
    } cases[] = {
        {22, 10, 200, false, false, 0, -1, -1},   {22, 30, 200, false, false, 0, 30, 176},
        {0, 10, 200, false, true, 0, 25, 184},    {0, 10, 200, false, true, 1, -1, -1},
        {7, 10, 200, false, true, 1, 25, 184},    {7, 10, 200, true, false, 0, 25, 184},
        {45, 10, 150, true, false, 0, 25, 212},   {45, 10, 151, true, false, 0, -1, -1},
        {47, 200, 200, true, false, 0, 215, 236}, {40, 10, 200, true, false, 0, 10, 184},
        {5, 10, 0, true, false, 0, 25, 32},
    };
    for (const auto& one : cases) {
        SCOPED_TRACE(testing::Message() << "map " << one.mapId << ", exit " << one.x1 << ", " << one.y1);
        client.map->mapId = one.mapId;
        player.race = one.race;
        const MapWaypointPtr exit =
            MapWaypoint::add(client, one.x1, one.y1, one.x1 + 30, 260, one.enterable, one.altKind, "Bến");
        ASSERT_EQ(exit == nullptr, one.labelX == -1);
        if (!exit) continue;
        const MapPopup expected(client, "Bến", one.labelX, one.labelY);
        EXPECT_EQ(exit->label->x, expected.x);
        EXPECT_EQ(exit->label->y, expected.y);
        EXPECT_FALSE(exit->label->visible);
    }
}

TEST_F(MapObjectsTest, ATappedExitIsWalkedToAndForgottenWithItsMap) {
    SentRequests::of(client);
    client.map->mapId = 5;
    MapWaypointPtr exit = MapWaypoint::add(client, 100, 100, 151, 200, true, false, "Bến");
    client.guard("", [&] { exit->label->command->perform(); });
    ASSERT_NE(player.walk.moveStep, nullptr);
    // The goal is the middle of the exit at its lower edge: (100 + 151) / 2 is 125 in whole
    // numbers.
    EXPECT_EQ(player.walk.moveStep->x, 125);
    EXPECT_EQ(player.walk.moveStep->y, 200);
    EXPECT_EQ(player.dir, -1);
    ASSERT_NE(player.walk.arrivalCommand, nullptr);

    player.x = 125;
    player.y = 150;
    const MapWaypointPtr next = MapWaypoint::add(client, 200, 100, 251, 200, true, false, "Chợ");
    client.guard("", [&] { next->label->command->perform(); });
    EXPECT_EQ(player.walk.moveStep->x, 225) << "he stands in the first exit, and wants the second";

    // The player still holds the arrival command when the map's lists are emptied. Performed then,
    // it must not start a new walk, and moveStep is cleared first so that one would show.
    client.map->waypoints.clear();
    client.mapPopups->popups.clear();
    exit = nullptr;
    player.walk.moveStep = nullptr;
    player.walk.arrivalCommand->perform();
    EXPECT_EQ(player.walk.moveStep, nullptr);
}

}  // namespace
