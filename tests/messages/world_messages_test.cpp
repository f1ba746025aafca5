/*
 * Replays the practice server's opening messages into a client and then checks what single world
 * messages change: maps, people, fights, items, skills, holds and events in the sky. The opening
 * messages are recorded once and fed to a fresh client for each test, so every test starts on the
 * first map. Many expected numbers rest on that start, such as 2000 gold. Some payloads are cut
 * short or name unknown things, to show that the game carries on. Effects that take time are
 * driven by calling the update methods in a loop.
 */
#include <gtest/gtest.h>

#include <algorithm>
#include <string>
#include <vector>

#include "gfx/text_keys.h"
#include "gfx/text_table.h"
#include "panels/game_panel.h"
#include "practice/server/living_world.h"
#include "practice/server/place_messages.h"
#include "screens/world/world_screen.h"
#include "session/map_change.h"
#include "tests/support/headless_client.h"
#include "tests/support/practice_road.h"
#include "tests/support/receive.h"
#include "tests/support/sent_requests.h"
#include "ui/dialogs.h"
#include "ui/drag_scroller.h"
#include "world/data/game_data.h"
#include "world/data/game_data_records.h"
#include "world/data/task_record.h"
#include "world/effects/effect_animation.h"
#include "world/effects/flying_texts.h"
#include "world/map/aircraft_animation.h"
#include "world/map/map_tiles.h"
#include "world/map/sky_events.h"
#include "world/monsters/monster.h"
#include "world/people/character.h"
#include "world/people/companion_picture.h"
#include "world/people/notice_controller.h"
#include "world/people/players.h"
#include "world/scene.h"
#include "world/skills/skill.h"

namespace {

/// A client that has got everything that the practice server says up to the first map.
class WorldMessages : public testing::Test {
protected:
    // The frames are replayed in their recorded order. The last one enters the map, so the test
    // body begins with the player standing on it.
    WorldMessages() {
        client.texts->fillTexts();
        for (const WireFrame& frame : road()) receive(client, frame.command, frame.payload);
    }

    // Built on the first call and then shared by all tests in the process. The server lives just
    // long enough for the recording, and the frames are what remains.
    static const std::vector<WireFrame>& road() {
        static const std::vector<WireFrame> frames = [] {
            const practice::Server server({.resources = RESOURCE_FOLDER});
            return messagesToTheWorld(server);
        }();
        return frames;
    }
    // The last frame of the road is the map itself. A length beyond its size returns it whole,
    // which is what the tests mean by 9999. The copy may be changed without touching the shared
    // frames.
    static Bytes mapPayload(int length) {
        Bytes payload = road().back().payload;
        payload.resize(std::min(payload.size(), static_cast<std::size_t>(length)));
        return payload;
    }

    // Brings somebody in by a real message, at the player's height, and returns the character that
    // the scene then holds under this id. That is the older one if the id was already there, and
    // null if the message was refused.
    CharacterPtr addPerson(int id, int x) {
        practice::Person who{.id = id, .name = "Bống", .race = 1, .head = 70, .body = 131, .leg = 142};
        who.x = x;
        who.y = player().y;
        receive(client, Cmd::playerAdd, practice::personMessage(who).toByteArray());
        return client.scene->findCharById(id);
    }
    Character& player() { return *client.players->getMyCharacter(); }

    /// The texts that have begun to rise since the last call, with their colours.
    std::vector<std::pair<std::string, int>> takeFlyingTexts() {
        std::vector<std::pair<std::string, int>> texts;
        // A `travelled` of -1 serves as the mark for a text already reported. The marks are
        // written into the client's own texts, so a second call returns what has been added in
        // between.
        for (FlyingText& flying : client.flyingTexts->flyingTexts) {
            if (flying.travelled != -1) texts.emplace_back(flying.text, flying.colour);
            flying.travelled = -1;
        }
        return texts;
    }

    HeadlessApp host;
    // `start()` is used here, where the smaller message tests take `client()`. The reference has
    // to be ready before the constructor body replays the road.
    ClientInstance& client = host.start();
    SentRequests& sent = SentRequests::of(client);
};

using Texts = std::vector<std::pair<std::string, int>>;

}  // namespace

TEST_F(WorldMessages, LeadIntoTheFirstMap) {
    // The plan is what the server built the map message from, so it supplies the expected places
    // and counts.
    const practice::MapPlan plan = *practice::findMap(practice::mapPlans(), 0);
    EXPECT_EQ(client.dialogs->currentScreen, client.world.get());
    EXPECT_FALSE(client.players->mapLoading || client.mapChange->holdScreenUpdate());
    EXPECT_EQ(std::pair(player().x, player().y), std::pair(plan.start.x, plan.start.y));
    EXPECT_EQ(std::tuple(player().name, player().headId, player().goldText),
              std::tuple("Sương Mai", 64, "2k"));
    EXPECT_EQ(std::tuple(player().gems, player().bonusGems), std::tuple(20, 15));
    EXPECT_FALSE(player().skills.empty());
    ASSERT_EQ(client.scene->monsters.size(), plan.monsters.size());
    EXPECT_EQ(client.scene->monsters[0]->x, plan.monsters[0].x);
    EXPECT_EQ(client.map->waypoints.size(), plan.exits.size());
    ASSERT_EQ(client.scene->npcs.size(), plan.npcs.size() - 1) << "the zone's sign is never shown";
    EXPECT_EQ(client.map->bgLayers.size(), plan.scenery.size());

    // These states are set by hand to stand for a player who was held or carried off. Entering a
    // map has to clear them, or he would arrive unable to move.
    player().moveLocked = player().skillLocked = true;  // by what happened on the old map
    player().away.vanished = player().away.swallowed = true;
    player().pendingTeleport = {.ticks = 0, .x = 100, .y = 100};
    receive(client, Cmd::mapEnter, mapPayload(9999));
    EXPECT_FALSE(player().moveLocked || player().skillLocked || player().isTakenAway());
    EXPECT_FALSE(player().pendingTeleport);
}

TEST_F(WorldMessages, AMapThatIsNotWholeNeverEndsTheGame) {
    // Five bytes do not even hold the map's head, so the message is given up before the old map is
    // cleared.
    receive(client, Cmd::mapEnter, mapPayload(5));
    EXPECT_FALSE(client.scene->monsters.empty()) << "without its head the old map stays";
    // These cuts come after the head, so the new map has been begun. Loading must still end and
    // the world screen must stay, however much of the content is missing.
    for (const int length : {14, 40, 150, 400}) {
        SCOPED_TRACE(length);
        receive(client, Cmd::mapEnter, mapPayload(length));
        EXPECT_FALSE(client.players->mapLoading || client.mapChange->holdScreenUpdate());
        EXPECT_EQ(client.dialogs->currentScreen, client.world.get());
    }
    // Each of the four cut maps must still be reported to the server as loaded.
    EXPECT_GE(sent.count(Cmd::finishLoadMap), 4);
    // A whole map after the broken ones fills the scene again, so nothing of the failed loading is
    // left in the way.
    receive(client, Cmd::mapEnter, mapPayload(9999));
    EXPECT_FALSE(client.scene->monsters.empty());
}

TEST_F(WorldMessages, AMapWithoutAFileWaitsForItsTiles) {
    constexpr int width = 30, height = 20, unknownMap = 99, askForTiles = 10;
    Bytes payload = mapPayload(9999);
    // The first byte is the map id. With 99 the client has no tiles of its own for the map and has
    // to ask for them.
    payload[0] = unknownMap;
    sent.messages.clear();
    receive(client, Cmd::mapEnter, payload);
    ASSERT_EQ(sent.count(Cmd::dataMessage), 1);
    EXPECT_EQ(sent.lastPayload().buffer, (Bytes{askForTiles, unknownMap}));
    // The map message has been read, but loading stays open until the tiles arrive.
    EXPECT_TRUE(client.players->mapLoading);
    const auto sendTiles = [&] {
        receive(client, Cmd::dataMessage, [&](ByteWriter& out) {
            practice::writeBytes(out, {askForTiles, width, height});
            // One byte for each of the 30 * 20 = 600 cells. 255 would be -1 as a signed byte, and
            // the check on the last tile demands that it stays 255.
            for (int cell = 0; cell < width * height; ++cell) out.writeByte(255);
        });
    };
    sendTiles();
    EXPECT_FALSE(client.players->mapLoading);
    EXPECT_EQ(client.map->tileIds.back(), 255);
    EXPECT_EQ(client.map->mapWidthPx, width * MapBackground::tileSize);
    // The monsters come from the map message that had to wait, so its remainder was kept and used
    // after the tiles.
    EXPECT_FALSE(client.scene->monsters.empty());
    sendTiles();  // nobody asked
    EXPECT_FALSE(client.scene->monsters.empty());
}

TEST_F(WorldMessages, PeopleComeWalkAndGo) {
    const CharacterPtr who = addPerson(7, 300);
    ASSERT_TRUE(who);
    EXPECT_EQ(std::tuple(who->name, who->race, who->headId, who->bodyId, who->legId, who->hp),
              std::tuple("Bống", 1, 70, 131, 142, 200));
    EXPECT_EQ(addPerson(7, 500), who) << "the one that is there stays";

    receive(client, Cmd::playerMove, practice::positionMessage({.id = 7, .x = 360}).toByteArray());
    // The step may still be queued or may already be under way. Either way there must be exactly
    // one.
    EXPECT_EQ(who->moveQueue.size() + (who->walk.moveStep ? 1 : 0), 1u);
    receive(client, Cmd::playerRemove, [](ByteWriter& out) { out.writeInt(7); });
    EXPECT_TRUE(client.scene->characters.empty());

    Bytes cut = practice::personMessage({.id = 8, .name = "Tí"}).toByteArray();
    // The record ends at 40 bytes, in the middle of the person. Nobody may be added half-read.
    cut.resize(40);
    receive(client, Cmd::playerAdd, cut);
    EXPECT_TRUE(client.scene->characters.empty());

    // Weak pointers own nothing, so they show when the characters are really gone. For that, the
    // scene and the focus links between the two must both have let go of them.
    const std::weak_ptr<Character> one = addPerson(10, 300), other = addPerson(11, 340);
    one.lock()->focusChar = other.lock();
    other.lock()->focusChar = one.lock();
    for (const int id : {10, 11})
        receive(client, Cmd::playerRemove, [id](ByteWriter& out) { out.writeInt(id); });
    EXPECT_TRUE(one.expired() && other.expired()) << "they have looked at each other";
}

TEST_F(WorldMessages, WhoIsBackBeforeHisShipHasGoneStays) {
    constexpr int person = 900, largeShip = 3;
    const auto& ships = client.aircraft->aircraftList;
    const auto& people = client.scene->characters;
    // Moves the first ship until the condition holds, for at most 1000 steps, and returns whether
    // it was reached. There must be a ship in the list. The local pointer keeps it alive when it
    // leaves the list during its own update.
    const auto flyUntil = [&](auto isSo) {
        const AircraftPtr ship = ships.front();
        for (int steps = 0; steps < 1000 && !isSo(); ++steps) ship->updateAircraft();
        return isSo();
    };
    // The person returns once while the ship has yet to fetch him, and once after it has. The
    // ship's departure must not remove him in either case.
    for (const bool isTaken : {false, true}) {
        SCOPED_TRACE(isTaken);
        addPerson(person, 300);
        receive(client, Cmd::vehicle,
                [](ByteWriter& out) { out.writeInt(person), out.writeByte(largeShip); });
        receive(client, Cmd::playerRemove, [](ByteWriter& out) { out.writeInt(person); });
        ASSERT_EQ(people.size(), 1u) << "the ship fetches him";
        if (isTaken) {
            ASSERT_TRUE(flyUntil([&] { return people.empty(); }));
        }
        addPerson(person, 500);
        ASSERT_TRUE(flyUntil([&] { return ships.empty(); }));
        ASSERT_EQ(people.size(), 1u);
        // 500 is the place of his return. At 300 it would still be the character from before.
        EXPECT_EQ(people[0]->x, 500);
        // The second pass uses the same id, so the scene has to be emptied for it.
        client.scene->characters.clear();
    }
}

TEST_F(WorldMessages, GainsRiseOverThePlayer) {
    // One message and the texts it should raise. The bytes are written before the ints, as the
    // payloads need it.
    struct Case {
        int command;
        std::vector<int> bytes, ints;
        Texts texts;
    };
    // The sign depends on the message: a gold gain of 0 shows "0", while moving pending gold of 0
    // shows "+0". The last case raises no text at all.
    const Case cases[] = {
        {Cmd::mePowerGain, {2}, {30}, {{"+30", 2}}},  {Cmd::mePowerGain, {5}, {-4}, {{"-4", 2}}},
        {Cmd::meGoldGain, {}, {500}, {{"+500", 1}}},  {Cmd::meGoldGain, {}, {0}, {{"0", 1}}},
        {Cmd::pendingGoldGain, {}, {9}, {{"+9", 1}}}, {Cmd::pendingGoldToGold, {}, {0}, {{"+0", 1}}},
        {Cmd::ownCharacter, {21}, {9}, {}},
    };
    const std::int64_t power = player().power, potential = player().potential;
    for (const Case& one : cases) {
        receive(client, one.command, [&](ByteWriter& out) {
            for (const int value : one.bytes) out.writeByte(value);
            for (const int value : one.ints) out.writeInt(value);
        });
        // The texts are taken after each message, so those of an earlier case cannot hide a
        // missing one.
        EXPECT_EQ(takeFlyingTexts(), one.texts) << one.command;
    }
    // The gold is 2000 at the start, plus 500 gained, plus 9 that were pending and then moved
    // over: 2509. Power and potential both rise by the 30 of kind 2, while the -4 of kind 5 is
    // shown but changes neither.
    EXPECT_EQ(std::tuple(player().power - power, player().potential - potential, player().gold,
                         player().pendingGold, player().goldText),
              std::tuple(30, 30, 2509, 0, "2,5k"));
}

TEST_F(WorldMessages, OwnHealthShowsWhatChanged) {
    // Sub-command 5 sets health and 6 sets ki. The message carries the new total, and the text
    // shows the difference to the old one.
    const auto sendHp = [&](int sub, int value) {
        receive(client, Cmd::ownCharacter,
                [&](ByteWriter& out) { out.writeByte(sub), out.writeLong(value); });
        return takeFlyingTexts();
    };
    player().hp = player().mp = 100;
    EXPECT_EQ(sendHp(5, 100), Texts());
    EXPECT_EQ(sendHp(5, 130), (Texts{{"+30 HP", 9}}));
    EXPECT_EQ(sendHp(6, 60), (Texts{{"-40 KI", 10}}));
    // With this type a gain stays silent, so 130 to 140 shows nothing, but the loss from 140 to
    // 120 is still shown.
    player().pkType = 4;
    EXPECT_EQ(sendHp(5, 140), Texts());
    EXPECT_EQ(sendHp(5, 120), (Texts{{"-20 HP", 9}}));
    player().status = CharStatus::DeadLying;
    // A dead player takes no new value: ki stays at the 60 from before instead of going to 90.
    sendHp(6, 90);
    EXPECT_EQ(std::tuple(player().hp, player().mp, client.players->bars.shownHp), std::tuple(120, 60, 120));
}

TEST_F(WorldMessages, MoneyAndHealthReachTheirOwnPlaces) {
    receive(client, Cmd::ownCharacter, [](ByteWriter& out) {
        out.writeByte(4);
        // The widths alternate between long and int, and all five values differ, so a swapped or
        // wrongly sized field shows up in the comparison.
        out.writeLong(9000), out.writeInt(31), out.writeLong(70), out.writeLong(50), out.writeInt(12);
    });
    EXPECT_EQ(std::tuple(player().gold, player().gems, player().hp, player().mp, player().bonusGems),
              std::tuple(9000, 31, 70, 50, 12));
}

TEST_F(WorldMessages, FightsAreSeenAndFelt) {
    const CharacterPtr foe = addPerson(7, player().x + 50);
    const auto strike = [&](int attacker, int target, int damage) {
        receive(client, Cmd::playerAttackPlayer, [&](ByteWriter& out) {
            out.writeInt(attacker);
            practice::writeBytes(out, {0, 1});
            out.writeInt(target);
            practice::writeBytes(out, {1, 0});
            out.writeInt(damage);
            practice::writeBytes(out, {0, 1});
        });
    };
    player().hp = 100;
    strike(7, player().charId, 30);
    // 100 - 30 leaves 70. The foe stands 50 to the right of the player, so the direction -1 turns
    // him towards the one he hits.
    EXPECT_EQ(std::tuple(player().hp, foe->dir, foe->focusChar == client.players->myCharacter),
              std::tuple(70, -1, true));
    strike(player().charId, 7, 50);
    // A person added by message has 200 health, so 50 damage leaves 150.
    EXPECT_EQ(foe->hp, 150);
    EXPECT_EQ(takeFlyingTexts(), (Texts{{"-30", 3}, {"-50", 3}}));

    const auto attackMonsters = [&](std::initializer_list<int> places) {
        receive(client, Cmd::playerAttackMonster, [&](ByteWriter& out) {
            out.writeInt(7);
            out.writeByte(0);
            practice::writeBytes(out, places);
        });
    };
    // The bytes are places in the scene's monster list, and the first one decides the focus. With
    // 200 in front there is no such monster and no focus. With 0 in front the stray 200 behind it
    // does no harm.
    attackMonsters({200, 0});
    EXPECT_FALSE(foe->focusMonster);
    attackMonsters({0, 200});
    EXPECT_EQ(foe->focusMonster, client.scene->monsters[0]);

    constexpr int rush = 128, unknownSkill = 250;
    auto& poses = client.gameData->skillAnimations.entries;
    // Makes room for index 128 without ever shrinking the table, then puts a pose there that the
    // message below can name.
    poses.resize(std::max<std::size_t>(poses.size(), rush + 1));
    const auto rushPose = std::make_shared<SkillAnimation>();
    rushPose->id = rush;
    poses[rush] = rushPose;
    const MonsterPtr& prey = client.scene->monsters.at(0);
    // Cleared so that the monster counts as a new target, which is what makes the attacker leap.
    foe->focusMonster = nullptr;
    receive(client, Cmd::playerAttackMonster, [&](ByteWriter& out) {
        out.writeInt(7);
        practice::writeBytes(out, {rush, 0});
    });
    EXPECT_EQ(std::pair(foe->x, foe->y), std::pair(prey->x, prey->y)) << "it leaps onto the new target";

    receive(client, Cmd::playerAttackPlayer, [&](ByteWriter& out) {
        out.writeInt(7);
        practice::writeBytes(out, {unknownSkill, 1});
        out.writeInt(player().charId);
        practice::writeBytes(out, {1, 0});
        // The player has exactly 70 health left after the first strike, so this blow brings him
        // down.
        out.writeInt(70);
        practice::writeBytes(out, {1, 0});
    });
    EXPECT_TRUE(player().isDown()) << "a skill without a pose hits, too";
}

TEST_F(WorldMessages, ThingsOnTheGroundArePickedUp) {
    const auto drop = [&](int id, int itemId) {
        receive(client, Cmd::groundItemDroppedByOther, [&](ByteWriter& out) {
            out.writeInt(7);
            practice::writeShorts(out, {id, itemId, 300, 300});
        });
    };
    const auto pickUp = [&](int id, std::initializer_list<int> amounts) {
        receive(client, Cmd::groundItemPickedByMe, [&](ByteWriter& out) {
            out.writeShort(id);
            out.writeUTF("");
            practice::writeShorts(out, amounts);
        });
    };
    // The drop messages name person 7 as the one who dropped the things, so he is added first.
    addPerson(7, 300);
    constexpr int gold = 40, gem = 41, redGem = 42, orange = 62;
    const auto money = [this] { return std::tuple(player().gold, player().gems, player().bonusGems); };
    const auto [hadGold, hadGems, hadRedGems] = money();
    // Gems and red gems go to separate purses. The second short is the amount, so the pickups add
    // 3 to the one and 5 to the other.
    for (const auto& [id, itemId] : {std::pair{11, gem}, {12, redGem}}) drop(id, itemId);
    pickUp(11, {1, 3}), pickUp(12, {1, 5});
    EXPECT_EQ(money(), std::tuple(hadGold, hadGems + 3, hadRedGems + 5));
    // The picked-up gems and their texts are removed, so that the counts below concern the next
    // three things alone.
    client.scene->mapItems.clear();
    takeFlyingTexts();
    // The id -3 checks that ids are read as signed shorts, both here and when the thing
    // disappears.
    for (const auto& [id, itemId] : {std::pair{1, gold}, {2, orange}, {-3, gold}}) drop(id, itemId);
    ASSERT_EQ(client.scene->mapItems.size(), 3u);
    pickUp(1, {1, 1500});
    // No thing has the id 9, so this pickup gives neither gold nor text: 2000 + 1500 is 3500.
    pickUp(9, {1, 1500});
    EXPECT_EQ(takeFlyingTexts(), (Texts{{"+1500", 1}}));
    EXPECT_EQ(player().gold, 3500);
    pickUp(2, {4});
    player().focusItem = client.scene->mapItems.back();
    // Of the three things this one is removed at once. It is the one in focus, so the focus has to
    // go with it.
    receive(client, Cmd::groundItemGone, [](ByteWriter& out) { out.writeShort(-3); });
    EXPECT_EQ(client.scene->mapItems.size(), 2u) << "two still fly to the player";
    EXPECT_FALSE(player().focusItem) << "nobody can take it any more";
}

TEST_F(WorldMessages, SkillsAreLearnedAndRaised) {
    const auto learn = [&](int skillId) {
        receive(client, Cmd::ownCharacter,
                [&](ByteWriter& out) { out.writeByte(23), out.writeShort(skillId); });
    };
    constexpr int newSkill = 63, secondLevelOfFirst = 1, unknownSkill = 9999;
    const SkillPtr first = player().skills.at(0);
    const std::size_t known = player().skills.size();
    // An id that the registry does not know is passed over. The count below therefore grows by
    // one, not by two.
    learn(unknownSkill);
    learn(newSkill);
    ASSERT_EQ(player().skills.size(), known + 1);
    // Learning a skill must not change which one is selected.
    EXPECT_EQ(player().selectedSkill, first);
    const SkillPtr learned = player().skills.back();
    EXPECT_EQ(client.noticeMain->box.queue.back()->text,
              client.texts->text(textKey::learned) + learned->skillTemplate->name);

    // Skill id 1 is the second level of the first skill. It takes the place of the first level in
    // the list, and the selection has to follow, or it would point to a level the player no longer
    // has.
    receive(client, Cmd::ownCharacter,
            [](ByteWriter& out) { out.writeByte(62), out.writeShort(secondLevelOfFirst); });
    EXPECT_EQ(std::pair(player().skills[0]->level, player().selectedSkill), std::pair(2, player().skills[0]));
    EXPECT_EQ(player().skills.back(), learned);
    // The same sub-command with a further byte and short carries the mastery. The skill object
    // stays the same one, so `learned` sees the new value.
    receive(client, Cmd::ownCharacter, [](ByteWriter& out) {
        out.writeByte(62), out.writeShort(newSkill), out.writeByte(0), out.writeShort(421);
    });
    EXPECT_EQ(learned->mastery, 421);

    receive(client, Cmd::skillCooldowns,
            [](ByteWriter& out) { out.writeShort(newSkill), out.writeInt(100); });
    // The message gives the time still to wait. The last use is dated back so that 100 ms of the
    // cooldown remain.
    EXPECT_EQ(client.now() - learned->lastUseTime, learned->cooldownMs - 100);
}

TEST_F(WorldMessages, TheSkillInHandStaysTheServersWhenAllArriveAnew) {
    // A copy, since the message below brings all the skills anew and may rebuild the player's own
    // list.
    const std::vector<SkillPtr> skills = player().hotkeySkills;
    ASSERT_GT(skills.size(), 1U);
    // The last skill is chosen because falling back to the first one would then be noticed.
    const SkillPtr inHand = skills.back();
    client.players->selectSkill(inHand->skillTemplate->templateId);
    player().selectedSkill = inHand;
    // The selection above may already have been sent, so the record is emptied before the part
    // under test.
    sent.messages.clear();
    receive(client, Cmd::ownCharacter, [&](ByteWriter& out) {
        out.writeByte(2), out.writeByte(static_cast<int>(skills.size()));
        for (const SkillPtr& skill : skills) out.writeShort(skill->skillId);
    });
    EXPECT_EQ(player().selectedSkill, inHand);
    // The client must name its choice to the server once more, exactly once, and with the template
    // id instead of the skill id.
    ASSERT_EQ(sent.count(Cmd::selectSkill), 1);
    EXPECT_EQ(sent.lastPayload().readShort(), inHand->skillTemplate->templateId);
}

TEST_F(WorldMessages, HoldsAreSetAndLoosened) {
    // Pairs a skill number with the way to see its hold on a character. Lambdas without a capture
    // convert to plain function pointers, which is why they fit in this table.
    const std::pair<int, bool (*)(const Character::Holds&)> holds[] = {
        {33, [](const Character::Holds& on) { return on.holdByEffect; }},
        {40, [](const Character::Holds& on) { return on.by[40]; }},
        {41, [](const Character::Holds& on) { return on.by[41]; }}};
    const CharacterPtr foe = addPerson(7, player().x + 50);
    // Mode 1 sets a hold and mode 0 loosens it. The ids are the one who is held and, for skills
    // that need it, the one who holds him.
    const auto send = [&](int mode, int target, int skill, std::initializer_list<int> ids) {
        receive(client, Cmd::holdEffect, [&](ByteWriter& out) {
            practice::writeBytes(out, {mode, target, skill});
            for (const int id : ids) out.writeInt(id);
        });
    };
    for (const auto& [skill, isHeld] : holds) {
        send(1, 0, skill, {7});
        EXPECT_TRUE(isHeld(foe->holds)) << skill;
        send(0, 0, skill, {7});
        EXPECT_FALSE(isHeld(foe->holds)) << skill;
    }
    // A blow may kill before its effect message arrives, so the effect must also be shown on
    // somebody who is already dead.
    foe->die(foe->x, foe->y);
    const auto effects = client.effectAnimations->effectList.size();
    send(1, 0, 39, {7});  // with the blow that has killed him
    EXPECT_EQ(client.effectAnimations->effectList.size(), effects + 1);
    foe->reviveFull();
    // The foe is held and the player is the holder, so each side gets its own mark. Loosening by
    // the holder's id alone must clear the player's link to the foe.
    send(1, 0, 32, {7, player().charId});
    EXPECT_TRUE(foe->holds.by[32]);
    EXPECT_EQ(player().holds.lockOnChar, foe);
    send(0, 0, 32, {player().charId});
    EXPECT_EQ(player().holds.lockOnChar, nullptr);

    const int me = player().charId;
    for (const int skill : {40, 42}) send(1, 0, skill, {me});
    // Mode 2 ends the holds on the player together. Of 40 and 42, both set just before, 42 has to
    // survive.
    receive(client, Cmd::holdEffect, [&](ByteWriter& out) {
        practice::writeBytes(out, {2, 0}), out.writeInt(me), out.writeByte(33), out.writeInt(me);
    });
    EXPECT_EQ(player().holds.by, HeldBy().set(42)) << "it ends by its own message";

    for (const int skill : {32, 40, 42}) {
        player().die(player().x, player().y);
        send(1, 0, skill, {player().charId, 7});  // by the blow that has killed him
        // Fifty updates give the fall time to finish. A hold that arrives with the killing blow
        // must not stop him halfway, so he has to end up lying.
        for (int steps = 0; steps < 50; ++steps) player().update();
        EXPECT_EQ(player().status, CharStatus::DeadLying) << skill;
    }
}

TEST_F(WorldMessages, ACompanionComesAlsoWithoutTheEndOfItsFrames) {
    ByteWriter whole;
    whole.writeInt(player().charId);
    practice::writeBytes(whole, {1, 0, 90, 2, 3, 0, 1, 1, 0, 40, 0, 50});
    // Four bytes of id and the first three of the list are the least that works. The loop goes
    // from 7 up to all 16 bytes.
    constexpr std::size_t leastBytes = 7;
    for (std::size_t length = leastBytes; length <= whole.toByteArray().size(); ++length) {
        Bytes payload = whole.toByteArray();
        payload.resize(length);
        // Cleared in each round, so that a companion left from the round before cannot pass for a
        // new one.
        player().attachedEffect = nullptr;
        receive(client, Cmd::characterStrip, payload);
        ASSERT_TRUE(player().attachedEffect) << length;
    }
    // The last round had the whole message, whose closing pair 0, 50 is the frame height as a
    // short.
    EXPECT_EQ(player().attachedEffect->frameHeight, 50);
}

TEST_F(WorldMessages, GoalsBesideTheTaskStandInTheQuestTab) {
    const auto countLines = [&] {
        client.panel->openMainPanel();
        // The number of lines is worked out while the tab is painted, so it has to be painted
        // before `itemCount` is read.
        client.panel->paintQuestTab(*client.surface);
        return client.panel->dragScroller->itemCount;
    };
    const int before = countLines();
    receive(client, Cmd::objectiveAdd, [](ByteWriter& out) {
        practice::writeBytes(out, {0, 0, 2, 0, 10});
        out.writeUTF("Thợ săn");
        out.writeUTF("Giúp làng");
        practice::writeBytes(out, {1, 0});
    });
    // One goal takes three lines in the tab, whatever the task itself already filled.
    EXPECT_EQ(countLines(), before + 3);
    // The last byte is the new progress of the goal, which is kept with the player under place 0.
    receive(client, Cmd::objectiveProgress, Bytes{0, 0, 7});
    EXPECT_EQ(player().taskItems.at(0)->goalCount, 7);
}

TEST_F(WorldMessages, ASummonIsSeenOnItsMapAndInItsZone) {
    client.map->mapId = 5;
    client.map->zoneId = 2;
    // The first pair matches the player's map and zone, the second differs in the zone and the
    // third in the map. Only the first may leave a summon pending.
    for (const auto& [map, zone] : {std::pair(5, 2), std::pair(5, 3), std::pair(2, 2)}) {
        // Forgets the summon of the round before, so that `pending` speaks for this message alone.
        client.sky->forget();
        receive(client, Cmd::summonEvent, [map = map, zone = zone](ByteWriter& out) {
            constexpr int start = 0, somebody = 77, usualFigure = 0;
            out.writeByte(start);
            practice::writeShorts(out, {map, 0});
            out.writeByte(zone);
            out.writeInt(somebody);
            out.writeUTF("");
            practice::writeShorts(out, {300, 200});
            out.writeByte(usualFigure);
        });
        EXPECT_EQ(client.sky->summon.pending, map == 5 && zone == 2) << map << ", zone " << zone;
    }
}
