#include "automation/auto_features.h"
#include "tests/road/road.h"
#include "world/character.h"
#include "world/character_shared.h"
#include "world/item.h"

class AutomationRoad : public Road {
protected:
    void SetUp() override { enterWorld(); }

    template <class Condition>
    bool until(Condition isSo) {
        return player.host->stepUntil(isSo);
    }
    ClientInstance& client() { return player.client(); }
    Character& me() { return *client().characterShared->getMyCharacter(); }
    AutoFeatures& features() { return *client().autoFeatures; }
};

TEST_F(AutomationRoad, AThingThatCannotBeUsedIsGivenUp) {
    ASSERT_TRUE(until([&] { return !me().bag.empty(); }));
    const auto stones = std::ranges::find_if(
        me().bag, [](const ItemPtr& item) { return item && item->itemTemplate->name == "Đá lục"; });
    ASSERT_NE(stones, me().bag.end());
    features().toggleAutoItem(*stones, true);
    features().autoItemReadyAt = client().now();
    EXPECT_TRUE(until([&] {
        features().autoItemStep();  // at home it would rest
        return features().autoItems.empty();
    }));
}

TEST_F(AutomationRoad, AStatIsRaisedAsFarAsWanted) {
    ASSERT_TRUE(until([&] { return me().hpPerPoint > 0 && me().potential > 5000; }));
    const std::int64_t before = me().baseHp, wanted = before + 2 * me().hpPerPoint;
    features().statIndex = 0;
    features().setStatTarget(std::to_string(wanted));
    EXPECT_TRUE(until([&] { return features().statIndex == -1; }));
    EXPECT_EQ(me().baseHp, wanted);
}
