/*
 * Moves a player between maps in two ways. The first test uses keys and taps alone: it walks left
 * into the next map, goes on walking and strikes a monster. The second hands the way to the travel
 * automation, with the capsule forbidden or allowed, and ends at an announced boss. Both call
 * enterWorld themselves, as the fixture has no SetUp of its own.
 */
#include <algorithm>
#include <cstdlib>

#include "automation/add_on_buttons.h"
#include "automation/auto_features.h"
#include "automation/boss_notice.h"
#include "automation/mod_button.h"
#include "automation/mod_hud.h"
#include "automation/travel_controller.h"
#include "automation/travel_hooks.h"
#include "tests/road/road.h"
#include "ui/menu.h"
#include "world/map/map_tiles.h"
#include "world/monsters/monster.h"
#include "world/people/character.h"
#include "world/people/players.h"
#include "world/scene.h"

class WorldRoad : public Road {
protected:
    // Sends only the press; the key stays down until a keyUp follows, as the first test does
    // before it fights.
    void hold(platform::Key key) { player.host->act({.kind = platform::InputKind::keyDown, .key = key}); }
};

TEST_F(WorldRoad, APlayerStandsInTheWorldAndWalksIntoTheNextMap) {
    constexpr int village = 7, hill = 43;
    enterWorld();
    HeadlessApp& host = *player.host;
    // Kept by reference over the change of map, so the same object has to serve both maps.
    const MapBackground& map = *player.client().map;
    EXPECT_EQ(map.mapId, village);
    EXPECT_TRUE(host.stepUntil([&] { return !player.client().scene->characters.empty(); }))
        << "somebody lives here";
    const Character& me = *player.client().players->getMyCharacter();
    ASSERT_TRUE(host.stepUntil([&] { return me.status == CharStatus::Stand; }));

    hold(platform::Key::left);
    ASSERT_TRUE(host.stepUntil([&] { return map.mapId == hill; }));
    // The map's id changes before loading is over, so monsters and position are read only after
    // this.
    ASSERT_TRUE(host.stepUntil([&] { return !player.client().players->mapLoading; }));
    EXPECT_FALSE(player.client().scene->monsters.empty());
    const int arrivedAt = me.x;
    // Who leaves on the left arrives in the right half: on a map 1000 wide, x must be over 500.
    EXPECT_GT(arrivedAt, map.mapWidthPx / 2) << "it comes in from the right";
    hold(platform::Key::left);
    EXPECT_TRUE(host.stepUntil([&] { return me.x < arrivedAt - 50; })) << "it walks on";

    host.act({.kind = platform::InputKind::keyUp, .key = platform::Key::left});
    // Nearest by x alone, height does not count. With the player at 200 and monsters at 100 and
    // 260, the distances are 100 and 60, so the second is taken.
    const MonsterPtr prey =
        *std::ranges::min_element(player.client().scene->monsters, {},
                                  [&](const MonsterPtr& monster) { return std::abs(monster->x - me.x); });
    // The condition acts as well as looks: whenever the player stands, it taps the monster again.
    // Taps are in screen places, so the camera is taken off: 900 in the world with the camera at
    // 700 is 200 on the screen.
    EXPECT_TRUE(host.stepUntil([&] {
        if (me.status == CharStatus::Stand)
            host.tap(prey->x - player.client().scene->camera.x, prey->y - player.client().scene->camera.y);
        return prey->hp < prey->hpMax;
    })) << "a tap chooses it, the next one strikes";
}

TEST_F(WorldRoad, TheClientTravelsOnFootByShipAndByCapsule) {
    constexpr int village = 7, farStation = 26, house = 22;
    enterWorld();
    ClientInstance& client = player.client();
    // A reference to the pointer, not a copy, so the wait below notices when the button is made.
    const ModButtonPtr& menuButton = client.addOnButtons->mainButton;
    ASSERT_TRUE(player.host->stepUntil([&] { return menuButton != nullptr; }));
    player.host->step(12);  // he looks first
    player.host->tap(menuButton->x, menuButton->y);
    ASSERT_TRUE(player.host->stepUntil([&] { return client.menu->showing; })) << "the way to all travels";
    client.menu->menuFire();

    XmapHooks& hooks = *client.xmapHooks;
    // Checks both that the journey has ended and that it ended on the wanted map.
    const auto travelTo = [&](int map) {
        client.travel->travelTo(map);
        EXPECT_TRUE(player.host->stepUntil([&] { return !hooks.travelling; }));
        EXPECT_EQ(client.map->mapId, map);
    };
    hooks.specialCapsuleOn = false;
    travelTo(farStation);
    hooks.specialCapsuleOn = true;
    travelTo(village);
    // The map before the village is the one the journey began on, so no other map lay between.
    EXPECT_EQ(hooks.previousMapId, farStation) << "a capsule took the player at once";
    hooks.specialCapsuleOn = false;
    travelTo(house);

    // Nothing waits for a notice here: one must have come in during the journeys above.
    const auto& announced = client.modHud->bossNotices;
    ASSERT_FALSE(announced.empty());
    travelTo(announced[0]->mapId);
    const Character& me = *client.players->getMyCharacter();
    EXPECT_TRUE(player.host->stepUntil([&] {
        // Asked again at each look, so the boss may enter the scene some steps after the player.
        client.autoFeatures->focusBoss(false);
        return me.focusChar && me.focusChar->name == announced[0]->bossName;
    }));
}
