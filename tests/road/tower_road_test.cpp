/*
 * Lets two automations, the lucky wheel and the making of stars, run until they end by themselves.
 * SetUp provides the gold they spend, and travel brings the player to the place where each one
 * works. A test then switches its feature on, steps the client and checks what is left in the
 * purse and the bag.
 */
#include <algorithm>

#include "automation/auto_features.h"
#include "automation/travel_controller.h"
#include "automation/travel_hooks.h"
#include "panels/game_panel.h"
#include "panels/panel_actions.h"
#include "practice/server/living_world.h"
#include "practice/server/session.h"
#include "requests/request_sender.h"
#include "tests/road/road.h"
#include "world/data/item.h"
#include "world/map/map_tiles.h"
#include "world/people/character.h"
#include "world/people/players.h"

/// The two places that automation works in, and the way there.
class TowerRoad : public Road {
protected:
    void SetUp() override {
        enterWorld();
        ASSERT_TRUE(until([&] { return !me().bag.empty(); }));
        constexpr int use = 0, bag = 1, ingot = 457;
        // Each ingot must show in the gold before the next is used: the second waits for more than
        // 500 million, the third for more than 1,000 million. The tests start with over 1,500
        // million.
        for (const std::int64_t enough : {500'000'000, 1'000'000'000, 1'500'000'000}) {
            client().players->useItem(use, bag, -1, ingot);
            ASSERT_TRUE(until([&] { return me().gold > enough; }));
            player.host->step(5);  // no hand is faster
        }
    }
    // The server puts the player on the first map, and the client finds the way from there by
    // itself. The first wait makes sure that the journey is planned from that map.
    void travel(int from, int map) {
        server->run([&] { server->world->bring(*server->sessions.front(), from); });
        ASSERT_TRUE(until([&] { return client().map->mapId == from; }));
        client().xmapHooks->specialCapsuleOn = false;
        client().travel->travelTo(map);
        EXPECT_TRUE(until([&] { return !client().xmapHooks->travelling; }));
        // The end of travelling is not yet an arrival, so the map is checked on its own.
        ASSERT_EQ(client().map->mapId, map);
    }
    AutoFeatures& features() { return *client().autoFeatures; }
};

TEST_F(TowerRoad, TheWheelTurnsByItselfAsLongAsTheGoldLasts) {
    constexpr int tower = 45;
    travel(practice::mapWithoutFile, tower);
    server->run([&] {  // a few spins will do
        practice::Player& who = *server->sessions.front()->visitor->player;
        // Lowered from over 1,500 million to keep the number of spins small. The check below
        // allows 200 million at most, so no less than 250 million must have been spent.
        who.gold = 450'000'000;
        who.prizes.assign(58, {66, 1});
    });
    features().autoLuckyWheel = true;
    // The feature clears its own flag when it stops. It gets 12000 steps, twice the usual limit.
    EXPECT_TRUE(until([&] { return !features().autoLuckyWheel; }, 12000));
    EXPECT_LE(me().gold, 200'000'000);
    EXPECT_TRUE(std::ranges::any_of(me().bag, [](const ItemPtr& item) {
        return item && item->itemTemplate->name == "Hoa sen";
    })) << "a full prize chest is emptied into the bag";
}

TEST_F(TowerRoad, StarsAreMadeUpToTheWantedNumber) {
    constexpr int starMaker = 21, valley = 4, starPlace = 5, wanted = 3, starOption = 107;
    travel(valley, starPlace);
    client().requests->openNpcMenu(starMaker);
    client().requests->confirmNpcMenu(starMaker, 0);
    // The panel has to be open for combining before an item can be put into it.
    ASSERT_TRUE(until([&] { return client().panel->isShown && client().panel->kind == PanelKind::combine; }));
    features().autoCrystallise = true;
    // The start, the hat and the wanted number are all given before the client is stepped again.
    features().startCrystallise();
    const auto hat = std::ranges::find_if(
        me().bag, [](const ItemPtr& item) { return item && item->itemTemplate->name == "Nón lá"; });
    ASSERT_NE(hat, me().bag.end());
    // The place is kept as an index because an iterator would not survive a refilled bag.
    const auto place = static_cast<std::size_t>(hat - me().bag.begin());
    client().panel->perform(panelAction::addToCombine, *hat);
    features().crystalliseTargetStars = wanted;
    EXPECT_TRUE(until([&] { return features().crystalliseState == CrystalliseState::targetReached; }));
    // Reads the bag anew at each look, so a hat that the server sends later is seen. The star
    // option must be exactly 3.
    const auto hasStars = [&] {
        return std::ranges::any_of(me().bag.at(place)->options, [](const ItemOption& option) {
            return option.optionTemplate->id == starOption && option.value == wanted;
        });
    };
    EXPECT_TRUE(until(hasStars)) << "the bag comes after the word that the last one was made";
}
