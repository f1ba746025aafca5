/*
 * Drives large monsters step by step through walking, flying, attacking, reviving and dying, and
 * checks where they end, how long it takes and what their targets lose. Frame tables and speeds
 * are written straight into the shared templates before a monster is used. An attack gets a list
 * of targets and a list of losses that belong together by position; the losses fall while the
 * attack is played, and the return to Stand marks its end.
 */
#include "world/monsters/big_monster.h"

#include "requests/command_codes.h"
#include "tests/support/receive.h"
#include "tests/world/monster_fixture.h"
#include "world/monsters/effect_mob.h"
#include "world/monsters/monster_template.h"
#include "world/monsters/sprite_boss.h"
#include "world/scene.h"

namespace {

class GreatMonsterTest : public MonsterTest {
protected:
    // The null in the middle stands for a target that isn't there. With losses of 10, 20 and 30
    // the player falls from 1000 to 990 and the other to 970; the 20 is dropped and must not move
    // on to the next target.
    std::vector<CharacterPtr> addTargets() {
        const auto other = std::make_shared<Character>(client);
        other->x = player.x = 400;
        other->y = groundY;
        other->hp = other->hpMax = 1000;
        return {playerPtr, nullptr, other};
    }
};

TEST_F(GreatMonsterTest, ABigMonsterGoesWhereTheServerSendsIt) {
    client.monsterTemplates->find(7)->speed = 4;
    client.monsterTemplates->monsterFrameTables[7] = {{0, 1}, {2, 3}};
    BigMonster monster(client, 0, 80, groundY, 7, 100, 100);  // stands at 100
    monster.bigMonsterMoveTo(110, -1);
    // At speed 4 the last step is cut from 4 to 2, so that the monster doesn't run past 110. The
    // state turns to Stand in the step that arrives.
    for (const int x : {104, 108, 110}) {
        EXPECT_EQ(monster.state, MonsterState::Move);
        update(monster);
        EXPECT_EQ(monster.x, x);
    }
    EXPECT_EQ(monster.state, MonsterState::Stand);

    monster.standX = 300;  // still far from where it was sent
    monster.bigMonsterMoveTo(500, 200);
    // Five steps at speed 4 would cover only 20, so standing at 500 shows that the monster was put
    // there at once.
    update(monster, 5);
    EXPECT_EQ(monster.x, 500);
    EXPECT_EQ(monster.y, 200);
}

TEST_F(GreatMonsterTest, WhoComesBackStaysAtHomeAlsoIfItFellElsewhere) {
    client.monsterTemplates->monsterFrameTables[7] = {{0, 1}, {2, 3}};
    const auto big = std::make_shared<BigMonster>(client, 0, 80, groundY, 7, 100, 100);
    const auto bear = std::make_shared<SpriteBossA>(client, 1, 80, groundY, 71, 100, 100);
    // The revival names a monster by its number, so both have to be in the scene under different
    // ones.
    client.scene->monsters = {big, bear};
    big->bigMonsterMoveTo(300, groundY - 48);
    bear->bossAMoveToX(300);
    for (const MonsterPtr& monster : {MonsterPtr(big), MonsterPtr(bear)}) {
        // More than one step shows that the monster really walked away from home before it is
        // revived.
        EXPECT_GT(updateUntil(*monster, [&] { return monster->state == MonsterState::Stand; }), 1);
        monster->state = MonsterState::Gone;
        receive(client, Cmd::monsterRevive, [&](ByteWriter& out) {
            for (const int value : {monster->monsterId, 0, 0}) out.writeByte(value);
            out.writeInt(100);
        });
        update(*monster, 20);
        EXPECT_EQ(std::pair(monster->x, monster->y), std::pair(100, groundY)) << monster->templateId;
    }
}

TEST_F(GreatMonsterTest, ABigMonsterHitsEveryTargetOnceWhereverItsFramesStood) {
    auto& table = client.monsterTemplates->monsterFrameTables[7];
    table.resize(17);
    table[0] = {0, 0, 0, 0, 0, 0, 0};
    table[4] = {1, 2, 3, 4, 5, 6};
    table[5] = {1, 2};
    table[15] = {0, 0, 3, 0};
    table[16] = {0, 0, 0, 0};
    BigMonster monster(client, 0, 80, groundY, 7, 100, 100);
    // Table 0 has seven standing frames. One monster is used for all eight rounds with an extra
    // step before each attack, so that an attack doesn't depend on the frame it starts from; the
    // kinds 3 and 4 take turns.
    for (int standing = 0; standing < 8; ++standing) {
        const auto targets = addTargets();
        player.hp = 1000;
        update(monster);
        monster.bigMonsterAttack(targets, {10, 20, 30}, 3 + standing % 2, 1);
        updateUntil(monster, [&] { return monster.state == MonsterState::Stand; });
        EXPECT_EQ(player.hp, 990);
        EXPECT_EQ(targets.back()->hp, 970);
    }
}

TEST_F(GreatMonsterTest, ABossIsNotLoadedAnewEachTimeOneAppears) {
    const auto picture = [&](int look) {
        EffectMob boss(client, 0, 280, groundY, 70, 100, 100, look);
        EXPECT_GT(boss.width, 0);
        return client.monsterTemplates->effectMobFrames->image;
    };
    // Each boss is gone when the lambda returns, so the same pointer the second time means that
    // the frames outlive it in the shared templates. Holding the first image keeps its address
    // from being used again.
    const ImagePtr first = picture(1);
    EXPECT_TRUE(first);
    EXPECT_EQ(picture(1), first);
    EXPECT_NE(picture(0), first) << "another look has a picture of its own";
}

TEST_F(GreatMonsterTest, TheFlyingBossLandsWhereItIsTold) {
    EffectMob boss(client, 0, 280, groundY, 70, 100, 100, 1);
    boss.homeX = boss.landX = 700;
    boss.effectMobFlyUp();
    boss.setInjured();  // a hit doesn't end its flight
    int highest = 0;
    while (boss.state != MonsterState::Stand) {
        update(boss);
        // Heights grow downwards, so the smallest y is the top of the flight.
        highest = std::min(highest, boss.y);
    }
    EXPECT_LT(highest, -490);
    EXPECT_EQ(boss.x, 700);
    EXPECT_EQ(boss.y, groundY);
    EXPECT_EQ(client.scene->shakeTime, 10);
}

TEST_F(GreatMonsterTest, BossAttacksHitOnceAndEnd) {
    EffectMob golem(client, 0, 280, groundY, 70, 100, 100, 1);
    SpriteBossA bear(client, 1, 280, groundY, 71, 100, 100);
    SpriteBossB frog(client, 2, 280, groundY, 72, 100, 100);
    const struct {
        BigMonsterBase& boss;
        int kind, steps;
    } cases[] = {{golem, 1, 23}, {golem, 2, 24}, {bear, 3, 12}, {bear, 4, 17}, {frog, 0, 12}, {frog, 2, 21}};
    // Each case is played twice. The second time the player's hp is set to 990 by the server
    // before the blow lands, and the blow must not be taken off again, which would give 980. The
    // number of steps has to be the same both times.
    for (int i = 0; i < 2 * std::ssize(cases); ++i) {
        const auto& [attacker, kind, steps] = cases[i / 2];
        BigMonsterBase& boss = attacker;
        const auto targets = addTargets();
        player.hp = 1000;
        if (&boss == &golem) golem.effectMobAttack(targets, {10, 20, 30}, kind);
        if (&boss == &bear) bear.bossASetMultiTarget(targets, {10, 20, 30}, kind);
        if (&boss == &frog) frog.bossBSetMultiTarget(targets, {10, 20, 30}, kind);
        if (i % 2 == 1) player.takeToldHp(990);  // the server is faster than the picture
        EXPECT_EQ(updateUntil(boss, [&] { return boss.state == MonsterState::Stand; }), steps) << kind;
        EXPECT_EQ(player.hp, 990) << kind;
        EXPECT_EQ(targets.back()->hp, 970) << kind;
        boss.attackKind = 0;
    }
    player.hp = 1000;
    golem.effectMobAttack({playerPtr}, {10}, 1);
    // The second attack comes while the first is still played. Both losses count, 1000 - 10 - 5 =
    // 985, but the first attack keeps its 23 steps.
    golem.effectMobAttack({playerPtr}, {5}, 4);  // in passing
    EXPECT_EQ(updateUntil(golem, [&] { return golem.state == MonsterState::Stand; }), 23);
    EXPECT_EQ(player.hp, 985);
    golem.effectMobAttack({}, {}, 1);  // nobody is there
    EXPECT_EQ(updateUntil(golem, [&] { return golem.state == MonsterState::Stand; }), 23);
}

TEST_F(GreatMonsterTest, ABigMonstersDeathIsPlayedFromItsFirstFrame) {
    auto& table = client.monsterTemplates->monsterFrameTables[7];
    table.resize(17);
    table[0] = {0, 0, 0, 0, 0, 0, 0};
    table[13] = {10, 11, 12};
    // A new monster for each number of standing steps dies from a different standing frame. The
    // death frames must still begin at 10, and the last one, 12, is held.
    for (int standing = 1; standing < 7; ++standing) {
        BigMonster monster(client, 0, 80, groundY, 7, 100, 100);
        update(monster, standing);
        monster.startDying();
        for (const int frame : {10, 11, 12, 12}) {
            update(monster);
            EXPECT_EQ(monster.frame, frame);
        }
    }
}

}  // namespace
