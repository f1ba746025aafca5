/*
 * Plays the rarer scenes of the world, each in the same way: something is changed on the server or
 * asked for by the client, then the client is stepped until its own state shows the result. SetUp
 * brings the player into the world and waits for the bag and the other characters, which the tests
 * then count on. These tests start one client only, so the first session on the server is that of
 * the player.
 */
#include <algorithm>

#include "gfx/image.h"
#include "gfx/stored_image_cache.h"
#include "practice/server/living_world.h"
#include "practice/server/requests.h"
#include "practice/server/session.h"
#include "requests/request_sender.h"
#include "screens/travel_screen.h"
#include "tests/road/road.h"
#include "ui/menu.h"
#include "world/data/icon_records.h"
#include "world/effects/timed_effect.h"
#include "world/map/aircraft_animation.h"
#include "world/map/map_tiles.h"
#include "world/map/sky_events.h"
#include "world/monsters/monster_captcha.h"
#include "world/people/character.h"
#include "world/people/players.h"
#include "world/scene.h"

/// What is seen now and then only.
class SightsRoad : public Road {
protected:
    // A fatal failure in here, also one inside enterWorld, keeps the test body from running.
    void SetUp() override {
        enterWorld();
        ASSERT_TRUE(until([&] { return !me().bag.empty() && !client().scene->characters.empty(); }));
    }
    // Tests capture locals by reference and read them right afterwards, so the action has to be
    // finished when run returns.
    template <class Action>
    void onServer(Action action) {
        server->run([&] { action(*server->world, *server->sessions.front()); });
    }
};

TEST_F(SightsRoad, AShipAndAFlightLeadToOtherMaps) {
    constexpr int station = 25, farStation = 26, market = 84, pilot = 11, toFarStation = 1, toMarket = 2;
    // The choice belongs to the menu opened just before it, so the two requests must keep this
    // order. Nothing waits for the menu to show.
    const auto sail = [&](int choice) {
        client().requests->openNpcMenu(pilot);
        client().requests->confirmNpcMenu(pilot, choice);
    };
    onServer([&](auto& world, auto& session) { world.bring(session, station); });
    // The map alone is not enough: the player must also stand before the next journey is asked
    // for.
    ASSERT_TRUE(until([&] { return client().map->mapId == station && me().status == CharStatus::Stand; }));
    sail(toFarStation);
    EXPECT_TRUE(player.sees(*client().travelScreen));
    ASSERT_TRUE(until([&] { return client().map->mapId == farStation; }));
    EXPECT_TRUE(player.sees(*client().world));

    onServer([&](auto& world, auto& session) { world.bring(session, station); });
    ASSERT_TRUE(until([&] { return client().map->mapId == station && me().status == CharStatus::Stand; }));
    sail(toMarket);
    // This journey shows itself in the map's list of aircraft, where the first one showed the
    // travel screen.
    EXPECT_TRUE(until([&] { return !client().aircraft->aircraftList.empty(); })) << "a ship comes";
    ASSERT_TRUE(until([&] { return client().map->mapId == market; }));
    // The new map can be there while the player is still being carried, so being set down is
    // waited for separately.
    EXPECT_TRUE(until([&] { return !me().inTransport() && me().status == CharStatus::Stand; }));
}

TEST_F(SightsRoad, TheDragonComesAndGrantsAWish) {
    // Written straight into the server's bag. The request below names the same slot, 19, and gives
    // -1 in place of an item id.
    onServer([](auto&, auto& session) { session.visitor->player->bag[19] = {practice::whaleBell, 1}; });
    client().players->useItem(0, 1, 19, -1);
    ASSERT_TRUE(until([&] { return client().menu->showing; }));
    EXPECT_TRUE(until([&] { return client().sky->darkSky; }));
    // Taken before the wish is sent, as the check is on the difference: 20 gems have to become 70.
    const int gems = me().gems;
    client().requests->confirmNpcMenu(5, 0);
    EXPECT_TRUE(until([&] { return me().gems == gems + 50 && !client().sky->darkSky; }));
}

TEST_F(SightsRoad, ACaptchaHoldsThePlayerUntilItIsTyped) {
    onServer([](auto&, auto& session) { practice::sendCaptcha(session); });
    ASSERT_TRUE(until([&] { return client().monsterCaptcha->monster != nullptr; }));
    std::string digits;
    // Read only after the captcha has reached the client, so the server has already set it.
    onServer([&](auto&, auto& session) { digits = session.visitor->dealings.captcha; });
    // If the captcha is 12345, the keys are 712345. After five keys the last five are 71234, which
    // is wrong; the sixth makes them 12345.
    for (const char digit : "7" + digits)  // the last five count
        client().requests->sendCaptchaKey(digit);
    EXPECT_TRUE(until([&] { return client().monsterCaptcha->monster == nullptr; }));
}

TEST_F(SightsRoad, ADrinkWorksForAMinute) {
    constexpr int use = 0, bag = 1, drink = 60;
    // Here the slot is -1 and the item is named by its id. That id is 60 too, but the 60 checked
    // below is a number of seconds.
    client().players->useItem(use, bag, -1, drink);
    ASSERT_TRUE(until([&] { return !client().players->playerEffects.empty(); }));
    EXPECT_EQ(client().players->playerEffects[0]->totalSeconds, 60);
}

TEST_F(SightsRoad, FineryShows) {
    constexpr int putOn = 4, hat = 6, backpack = 9, mount = 13;
    for (const int place : {hat, backpack, mount}) client().requests->moveItem(putOn, place);
    ASSERT_TRUE(until([&] { return me().hatId == 10 && me().bagId == 51 && me().detectMount(); }));
    // The pictures may come later than the ids, so the image is asked for again on each look. The
    // 10 in its name is the hatId and the index 51 is the bagId from above.
    EXPECT_TRUE(until([&] {
        const auto front = client().storedImages->getStoredImage("hat_sau_10");
        return front->cachedImage && !client().idRecords->bagFrames[51]->recordIcon.empty();
    }));
}

TEST_F(SightsRoad, TheSecondDiscipleDressesToo) {
    constexpr int give = 8;
    EXPECT_TRUE(until([&] { return me().hasSecondDisciple; }));
    client().requests->requestPetInfoAlt();
    // Held by reference through all the waits below, which therefore rely on the client filling
    // this same object.
    Character& disciple = *client().players->getThirdCharacter();
    ASSERT_TRUE(until([&] { return disciple.name == "Bông Nhỏ"; }));
    client().requests->moveItem(give, 0);
    // The list can still be empty when it is looked at, so that is checked before its first place
    // is read.
    EXPECT_TRUE(until([&] { return !disciple.equipment.empty() && disciple.equipment[0]; }));
}

TEST_F(SightsRoad, AThrownHitLandsWithItsDart) {
    constexpr int sparringPartner = practice::firstPasserby + 5, onCharacters = 2, strikes = 3, station = 25;
    onServer(
        [&](practice::LivingWorld& world, practice::Session& session) { world.bring(session, station); });
    ASSERT_TRUE(until([&] { return client().scene->findCharById(sparringPartner) != nullptr; }));
    const CharacterPtr partner = client().scene->findCharById(sparringPartner);
    // Taken before the strikes, to compare with while the dart flies and after it lands.
    const std::int64_t hp = me().hp;
    for (int i = 0; i < strikes; ++i) client().players->sendAttack({}, {partner}, onCharacters);
    ASSERT_TRUE(until([&] { return partner->dart != nullptr; }));
    // The heart of the test: the dart is the partner's and the loss is the player's, and while the
    // dart is under way nothing may be lost yet. An early loss fails here, a missing one in the
    // next check.
    EXPECT_EQ(me().hp, hp);
    EXPECT_TRUE(until([&] { return me().hp < hp; }));
}

TEST_F(SightsRoad, ACalledBirdLeavesAlsoWhoHasGoneToAnotherZone) {
    constexpr int swallowSkill = 12, released = 8, otherZone = 2, beatsOfItsStay = 100;
    onServer([&](practice::LivingWorld& world, practice::Session& session) {
        const auto& kinds = practice::skillKinds();
        // The pose is the id of a skill level, not of the skill: the kind with id 12 is looked up,
        // then the id of its first level is taken.
        session.visitor->pose =
            std::ranges::find(kinds, swallowSkill, &practice::SkillKind::id)->levels.front().id;
        world.cast(session, released);
    });
    ASSERT_TRUE(until([&] { return me().attackMonster != nullptr; }));
    onServer([&](practice::LivingWorld& world, practice::Session& session) {
        world.changeZone(session, otherZone);
    });
    ASSERT_TRUE(until([&] { return client().map->zoneId == otherZone; }));
    // The bird has to be there still after the change of zone; otherwise its absence at the end
    // could come from the change and not from the end of its stay.
    EXPECT_TRUE(me().attackMonster);
    onServer([&](practice::LivingWorld& world, practice::Session&) {
        // The beats are made by hand in one go, so the test need not wait for the bird's time to
        // pass.
        for (int i = 0; i < beatsOfItsStay; ++i) world.beat();
    });
    EXPECT_TRUE(until([&] { return !me().attackMonster; }));
}
