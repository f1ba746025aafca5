/*
 * Exercises automatic item use, dropping and picking up, and stat raising on a client that has
 * already entered a world. Each test first waits for the character state it needs, since that
 * state arrives while the client is stepped. It then sets a feature or acts on the panel, and
 * steps on until the character or the map shows the result.
 */
#include "automation/auto_features.h"
#include "automation/automation_loop.h"
#include "panels/game_panel.h"
#include "panels/panel_actions.h"
#include "tests/road/road.h"
#include "world/data/item.h"
#include "world/map/item_map.h"
#include "world/people/character.h"
#include "world/scene.h"

class AutomationRoad : public Road {
protected:
    void SetUp() override { enterWorld(); }

    AutoFeatures& features() { return *client().autoFeatures; }
};

TEST_F(AutomationRoad, AThingThatCannotBeUsedIsGivenUp) {
    ASSERT_TRUE(until([&] { return !me().bag.empty(); }));
    const auto stones = std::ranges::find_if(
        me().bag, [](const ItemPtr& item) { return item && item->itemTemplate->name == "Đá lục"; });
    ASSERT_NE(stones, me().bag.end());
    features().toggleAutoItem(*stones, true);
    features().autoItemReadyAt = client().now();
    // The condition does the work itself: every pass tries the item, then lets endRefused deal
    // with a refusal, until the list of automatic items is empty.
    EXPECT_TRUE(until([&] {
        features().autoItemStep();  // at home it would rest
        client().automationLoop->endRefused();
        return features().autoItems.empty();
    }));
}

TEST_F(AutomationRoad, WhatIsThrownAwayLiesThereUntilThePlayerTapsIt) {
    const std::vector<ItemMapPtr>& lying = client().scene->mapItems;
    ASSERT_TRUE(until([&] { return !me().bag.empty() && me().status == CharStatus::Stand; }));
    const auto thing = std::ranges::find_if(me().bag, [](const ItemPtr& item) { return item != nullptr; });
    // The slot index is kept because the same slot is checked twice later: empty after the drop,
    // filled again after the pick-up.
    const auto place = thing - me().bag.begin();
    client().panel->perform(panelAction::dropItem, *thing);
    ASSERT_TRUE(player.tap("Có"));
    ASSERT_TRUE(until([&] { return !lying.empty(); }));
    player.host->step(300);
    ASSERT_EQ(lying.size(), 1u) << "picked up by itself";
    EXPECT_FALSE(me().bag.at(static_cast<std::size_t>(place)));

    const Camera& camera = client().scene->camera;
    for (int taps = 0; taps < 3 && !lying.empty(); ++taps) {
        // Map coordinates become screen coordinates by subtracting the camera's position.
        player.host->tap(lying[0]->x - camera.x, lying[0]->y - 5 - camera.y);
        player.host->step(50);
    }
    EXPECT_TRUE(until([&] { return me().bag.at(static_cast<std::size_t>(place)) != nullptr; }));
}

TEST_F(AutomationRoad, AStatIsRaisedAsFarAsWanted) {
    ASSERT_TRUE(until([&] { return me().hpPerPoint > 0 && me().potential > 5000; }));
    // The target is a whole number of points away, exactly two, so the final value can be compared
    // for equality.
    const std::int64_t before = me().baseHp, wanted = before + 2 * me().hpPerPoint;
    features().statIndex = 0;
    features().setStatTarget(std::to_string(wanted));
    EXPECT_TRUE(until([&] { return features().statIndex == -1; }));
    EXPECT_EQ(me().baseHp, wanted);
}
