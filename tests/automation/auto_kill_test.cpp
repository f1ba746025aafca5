/*
 * Drives the mass kill helper on a small map and checks which item, monster, skill or way it
 * chooses. A test sets up the scene and the settings, runs some ticks, then reads the player's
 * state, the helper's answers and the commands that went out. Where time alone matters, tickFor
 * calls massKillTick and moves the clock; where the player has to travel or the whole automation
 * is meant, the test calls step() or client.automation->step() instead.
 */
#include "automation/auto_kill_pick.h"

#include <functional>

#include "automation/auto_features.h"
#include "automation/map_shift.h"
#include "automation/mass_kill_settings.h"
#include "automation/mod_action_listener.h"
#include "automation/mod_helper.h"
#include "tests/automation/player_with_helpers.h"
#include "ui/automation_base.h"
#include "ui/mod_actions.h"
#include "world/map/item_map.h"
#include "world/map/map_waypoint.h"
#include "world/monsters/monster_template.h"
#include "world/monsters/move_kind.h"
#include "world/point_rect.h"
#include "world/scene.h"

namespace {

class AutoKillTest : public PlayerWithHelpers {
protected:
    // Ticks first and moves the clock by 20 ms afterwards, so tickFor(20) is one tick and
    // tickFor(1000) is fifty. It does not call step(); a test that needs the world to move must do
    // that itself.
    void tickFor(int ms) {
        for (const std::int64_t end = client.now() + ms; client.now() < end; host.clock->advanceMs(20))
            fighting.massKillTick();
    }
    // The item lies at the player's height with its position equal to its target, so it is at rest
    // until a test changes y or calls flyTo.
    ItemMapPtr drop(int itemId, int x, int ownerId = -1) {
        const auto item = std::make_shared<ItemMap>(client);
        item->itemId = itemId;
        item->ownerId = ownerId;
        item->x = item->targetX = x;
        item->y = item->targetY = me->y;
        client.scene->mapItems.push_back(item);
        return item;
    }

    AutoKillPick& fighting = *client.autoKillPick;
    MassKillSettings& settings = *client.massKill;
};

TEST_F(AutoKillTest, WhatLiesAtHandIsPickedUpAndGivenUpInTheEnd) {
    // The distances decide: 99 to the right is at hand, 300 to the left is not, and only the first
    // may be tried.
    const ItemMapPtr near = drop(1, me->x + 99);
    const ItemMapPtr far = drop(2, me->x - 300);
    near->y -= 30;  // it still falls
    // While he has a way to go, nothing may be picked up; clearing walk below is what lets the
    // tries begin.
    me->setOut(me->x - 500, me->y);
    tickFor(1000);
    EXPECT_EQ(near->pickUpTries, 0) << "that would set him back on his way";
    me->walk = {};
    // 750 ticks are far more than the tries need, so the count of 21 shows that the helper gives
    // up rather than that time ran out. Each try is also one command sent.
    tickFor(15000);
    EXPECT_EQ(me->y, near->targetY);
    EXPECT_EQ(near->pickUpTries, 21);
    EXPECT_EQ(far->pickUpTries, 0);
    EXPECT_EQ(sent.count(Cmd::groundItemPickedByMe), 21);

    // With pickAll off, an item that belongs to 77 is refused. The far one has no such owner and
    // gets its own kind once mass kill runs, until it starts to fly.
    settings.pickAll = false;
    EXPECT_EQ(fighting.pickKind(*drop(3, me->x, 77)), PickItemKind::canNotPickItem);
    settings.massKill = true;
    EXPECT_EQ(fighting.pickKind(*far), PickItemKind::pickItemMassKill);
    far->flyTo(me->x, me->y - 10);
    EXPECT_EQ(fighting.pickKind(*far), PickItemKind::canNotPickItem) << "who follows it hangs in the air";
}

TEST_F(AutoKillTest, TheNearestListedMonsterIsFought) {
    // Both monsters of template 9 are 200 away, one on either side. The tie must go to the one
    // that was added first.
    const MonsterPtr near = addMonster(4, me->x + 60), wanted = addMonster(9, me->x - 200);
    addMonster(9, me->x + 200);
    me->selectedSkill = learn(0, 500);
    settings.massKill = true;
    settings.avoidSuperMonsters = true;
    near->level = 1;
    EXPECT_NE(fighting.nearestTargetable(), near) << "a super monster";
    near->level = 0;
    EXPECT_EQ(fighting.nearestTargetable(), near);
    // The list shuts out template 4, though that monster is only 60 away. The way he has set out
    // on must be dropped when the helper puts him beside his target.
    settings.killList = {9};
    me->setOut(me->x + 300, me->y);
    tickFor(20);
    EXPECT_EQ(me->focusMonster, wanted);
    EXPECT_EQ(me->x, wanted->homeX);
    EXPECT_FALSE(me->walk.moveStep) << "he would run away between the blows";
    tickFor(20);
    EXPECT_EQ(sent.count(Cmd::playerAttackMonster), 1);

    // The 10 ms between the hits give the monsters different times. Of the two on the kill list,
    // the wanted one was hit 10 ms earlier, so he waits beside that one and sends no blow while it
    // is gone.
    for (const MonsterPtr& monster : client.scene->monsters) {
        settings.countHit(monster);
        monster->state = MonsterState::Gone;
        host.clock->advanceMs(10);
    }
    sent.messages.clear();
    tickFor(1000);
    EXPECT_EQ(me->focusMonster, wanted) << "it comes back first";
    EXPECT_EQ(sent.count(Cmd::playerAttackMonster), 0);
}

TEST_F(AutoKillTest, WhatIsOffStrikesNobody) {
    const CharacterPtr foe = addOther(7, me->x + 30);
    foe->pkType = PkType::everyone;
    const SkillPtr fist = me->selectedSkill = learn(0, 500);
    // Only the fight against players is turned on here. The skill's lastUseTime shows that a blow
    // fell, and repeatedFire must stay off all the same.
    settings.massKillPlayers = true;
    tickFor(1000);
    EXPECT_GT(fist->lastUseTime, 0);
    EXPECT_FALSE(client.players->repeatedFire.isOn);
}

TEST_F(AutoKillTest, WhoHasFoughtAFlyerComesDown) {
    constexpr int bird = 4;
    // The template is looked up by its id, so the list needs bird + 1 entries, here five, before
    // find(4) can give one to change.
    client.monsterTemplates->templates.resize(bird + 1);
    client.monsterTemplates->find(bird)->moveKind = MoveKind::flyer;
    const MonsterPtr flying = addMonster(bird, me->x + 100);
    flying->y = flying->homeY = floorY - 120;
    me->selectedSkill = learn(0, 500);
    // The bird hangs 120 above the floor and the skill reaches 40, so he can't strike from the
    // ground and has to rise.
    me->selectedSkill->rangeY = 40;
    settings.massKill = true;
    for (int i = 0; i < 500; ++i) {
        fighting.massKillTick();
        step();
    }
    EXPECT_NEAR(me->y, flying->homeY, 2);
    // From here on the test no longer calls massKillTick itself; the action and the steps after it
    // must bring him back to the floor.
    client.modActions->perform(modAction::massKill, {});
    step(100);
    EXPECT_EQ(me->y, floorY);
}

TEST_F(AutoKillTest, WhoLeavesTheMapIsLeftAloneUntilHeHasArrived) {
    const auto exit = std::make_shared<MapWaypoint>(client);
    // The exit covers x from 1400 to 1439 over the whole height, so the place 1420 used below lies
    // inside it.
    exit->x1 = 1400;
    exit->x2 = 1439;
    exit->y1 = 0;
    exit->y2 = floorY;
    client.map->waypoints = {exit};
    addMonster(4, me->x + 200);
    me->selectedSkill = learn(0, 500);
    settings.massKill = true;
    // isGone tells whether the helper must keep its hands off him. The lambdas capture nothing, so
    // they fit plain function pointers and the table can be constexpr.
    struct Way {
        const char* name;
        void (*leave)(ClientInstance& game);
        bool isGone = true;
    };
    constexpr Way ways[] = {
        {"behind a door", [](ClientInstance& game) { game.players->nextMap.await(); }},
        {"put into an exit", [](ClientInstance& game) { game.mapShift->shiftRight(); }},
        {"refused there",
         [](ClientInstance& game) {
             game.modHelper->moveSelfTo(1420, floorY);
             game.players->nextMap.refuse();
         },
         false},
        {"not at all", [](ClientInstance&) {}, false},
    };
    for (const Way& way : ways) {
        place(*me, 400, CharStatus::Stand);
        way.leave(client);
        // Taken after leave has run, since some ways move him themselves; only a move by the
        // automation counts. Ending the wait afterwards keeps one way from spilling into the next.
        const int x = me->x;
        client.automation->step();
        EXPECT_EQ(me->x == x, way.isGone) << way.name;
        client.players->nextMap.end();
    }
}

TEST_F(AutoKillTest, NobodyFightsWhenDead) {
    addMonster(4, me->x);
    me->selectedSkill = learn(0, 500);
    settings.massKill = true;
    me->hp = 0;
    tickFor(500);
    EXPECT_EQ(newRequests(), std::vector<int>());
}

TEST_F(AutoKillTest, WhoHasRecoveredFightsOn) {
    addMonster(4, me->x);
    me->selectedSkill = learn(0, 500);
    settings.massKill = me->recovering = true;
    me->mp = me->mpMax;
    // One missing hit point is enough to keep him recovering, even with full mp. The monster
    // stands on his own spot, so distance can't be what holds the blows back.
    me->hp = me->hpMax - 1;
    tickFor(1000);
    EXPECT_EQ(sent.count(Cmd::playerAttackMonster), 0);
    me->hp = me->hpMax;
    tickFor(1000);
    EXPECT_GT(sent.count(Cmd::playerAttackMonster), 0);
}

TEST_F(AutoKillTest, TheBestReadySkillIsTaken) {
    struct Case {
        int first, firstCooldown, second, secondCooldown;
        bool secondWins;
    };
    // Cooldown alone does not decide: the longer one wins in the first and last rows, the shorter
    // one in the third and fourth. With equal cooldowns the first skill stays.
    for (const Case& one :
         {Case{0, 500, 4, 900, true}, Case{0, 500, 4, 500, false}, Case{2, 5000, 17, 1000, true},
          Case{0, 5000, 9, 100, true}, Case{9, 100, 0, 500, true}}) {
        const SkillPtr first = learn(one.first, one.firstCooldown),
                       second = learn(one.second, one.secondCooldown);
        EXPECT_EQ(fighting.isBetterSkill(second, first), one.secondWins) << one.first << " " << one.second;
    }
    // learn adds to the player's skills, so those from the table must go before chooseSkill is
    // asked.
    me->skills.clear();
    const SkillPtr quick = learn(0, 500), slow = learn(2, 2000);
    EXPECT_EQ(fighting.chooseSkill(), slow);
    fighting.markSkillUsed(slow);
    EXPECT_EQ(fighting.chooseSkill(), quick);
    // 2026 ms is just past the slow skill's cooldown of 2000, so it is ready again and preferred.
    host.clock->advanceMs(2026);
    EXPECT_EQ(fighting.chooseSkill(), slow);
    // With this cost type, 50 is measured against mpMax: one point under half is too little, and
    // the choice falls back to the quick skill.
    slow->skillTemplate->kiCostType = 1;
    slow->kiCost = 50;
    me->mp = me->mpMax / 2 - 1;
    EXPECT_EQ(fighting.chooseSkill(), quick);

    constexpr int newKind = 5;
    settings.fastSkill = true;
    client.world->skills.keySkills[0] = quick;
    client.world->skills.keySkills[1] = learn(30, 9000, newKind);
    EXPECT_EQ(fighting.chooseSkill(), quick) << "it does not strike with the other one";
}

TEST_F(AutoKillTest, TheWayLeadsOverTheHighestGround) {
    const int hill = 20;
    // Column 20 loses its floor and gets ground four rows higher, so the first leg must end on top
    // of it. With crossTerrain off the leg goes straight to column 30.
    setFlags(hill, floorRow, 0);
    setFlags(hill, floorRow - 4, TileFlag::Ground);
    fighting.walkTo(30 * tile, floorY);
    ASSERT_TRUE(me->walk.moveStep);
    EXPECT_EQ(me->walk.moveStep->x, hill * tile);
    EXPECT_EQ(me->walk.moveStep->y, floorY - 4 * tile);
    settings.crossTerrain = false;
    fighting.walkTo(30 * tile, floorY);
    EXPECT_EQ(me->walk.moveStep->x, 30 * tile);

    const MonsterPtr below = addMonster(4, me->x);
    learn(0, 500);
    settings.massKill = true;
    settings.teleportToTarget = false;
    // He now stands on a plank four tiles above the monster. Although teleportToTarget is off, he
    // must end up at its height.
    me->y = floorY - 4 * tile;
    setFlags(me->x / tile, floorRow - 4, TileFlag::Ground);
    tickFor(100);
    EXPECT_EQ(me->y, below->homeY) << "no way leads down through a plank";
}

TEST_F(AutoKillTest, NothingStrikesForWhoCantStrikeOrIsOnHisWay) {
    struct State {
        const char* name;
        void (*begin)(Character& who);
    };
    constexpr State states[] = {
        {"free", [](Character&) {}},
        {"blinded", [](Character& who) { who.blinding.eyesClosed = true; }},
        {"taking another shape", [](Character& who) { who.transformed = true; }},
        {"held", [](Character& who) { who.holds.by[holdSkill::freezing] = true; }},
        {"swallowed", [](Character& who) { who.away.swallowed = true; }},
        {"in a ship", [](Character& who) { who.away.inTransport = true; }},
        {"fusing", [](Character& who) { who.bound = true; }},
        {"dead", [](Character& who) { who.hp = 0; }},
        {"leaving",
         [](Character& who) {
             // freeHands undoes only part of the wait. He is still on his way to the next map, and
             // that alone must hold the blow back.
             who.client.players->nextMap.await();
             who.client.players->nextMap.freeHands();  // struck meanwhile
         }},
    };
    client.stepClock->stepCounter = 1;  // no bean is asked for
    const MonsterPtr monster = addMonster(4, me->x + 10);
    me->selectedSkill = client.world->skills.keySkills[0] = learn(0, 500);
    settings.massKill = client.players->autoFight.allowed = true;
    const std::pair<const char*, std::function<void()>> fights[] = {
        {"Tàn sát", [&] { client.automation->step(); }},
        {"Tự đánh",
         [&] {
             me->setFocus(monster);
             client.autoFeatures->autoAttackStep();
         }},
        {"built in", [&] { client.world->autoFightStep(); }},
    };
    // Runs every fight in every state. The second of clock time outlasts the skill's 500 ms
    // cooldown, so an earlier blow can't be the reason for silence.
    for (const auto& [fight, strike] : fights) {
        for (const State& state : states) {
            place(*me, 400, CharStatus::Stand);
            me->dropFocus();
            me->posing = {};
            state.begin(*me);
            sent.messages.clear();
            host.clock->advanceMs(1000);
            strike();
            // The states are walked by reference, so the address tells the first row, "free", from
            // the others: only there must something be sent.
            EXPECT_EQ(sent.messages.empty(), &state != states) << fight << ", " << state.name;
            me->blinding = {};
            me->holds = {};
            me->away = {};
            me->transformed = me->bound = false;
            client.players->nextMap.end();
        }
    }
}

}  // namespace
