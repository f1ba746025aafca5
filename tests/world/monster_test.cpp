/*
 * Drives single monsters through walking, attacking, injury and death and checks the state, place
 * and damage that result. A test usually puts a monster in the state it needs by writing its
 * fields, then ticks it until the state changes. The limit in updateUntil turns a state that is
 * never left into a failure instead of a hang.
 */
#include "base/step_clock.h"
#include "gfx/game_display.h"
#include "tests/world/monster_fixture.h"
#include "world/data/game_data.h"
#include "world/data/game_data_records.h"
#include "world/effects/drawable_effect.h"
#include "world/map/map_tiles.h"
#include "world/monsters/monster_template.h"
#include "world/scene.h"
#include "world/skills/flying_effect.h"

namespace {

TEST_F(MonsterTest, TheFramesOfAKindFollowFromItsNumber) {
    // Special kinds lie between ordinary ones: 66 and 72 have the frames of kind 0, while 68 has
    // those of 58. Kind 76 differs from its neighbours 73 and 77.
    const struct {
        int templateId;
        std::size_t stand, walk, melee, ranged;
    } cases[] = {{0, 12, 7, 3, 3},  {58, 12, 8, 8, 4},   {66, 12, 7, 3, 3},    {68, 12, 8, 8, 4},
                 {72, 12, 7, 3, 3}, {73, 12, 8, 11, 11}, {76, 17, 17, 12, 12}, {77, 12, 8, 11, 11}};
    for (const auto& one : cases) {
        const MonsterPtr monster = addMonster(one.templateId);
        EXPECT_EQ(monster->standFrames.size(), one.stand) << one.templateId;
        EXPECT_EQ(monster->walkFramesSmall.size(), one.walk) << one.templateId;
        EXPECT_EQ(monster->meleeFrames.size(), one.melee) << one.templateId;
        EXPECT_EQ(monster->rangedFrames.size(), one.ranged) << one.templateId;
    }
}

TEST_F(MonsterTest, AFullCacheNeverTakesThePictureOfAMonsterThatIsThere) {
    const MonsterPtr first = addMonster(3);
    EXPECT_EQ(first->getWidth(), 24);
    const MonsterPtr second = addMonster(4);
    update(*first);
    EXPECT_TRUE(first->isReady());
    EXPECT_TRUE(second->isReady());
    // The fixture gave this kind a picture, so null shows that it was dropped.
    EXPECT_EQ(client.monsterTemplates->find(5)->frames, nullptr);  // nobody on this map needs it
}

TEST_F(MonsterTest, AWalkerStaysInItsRangeAndBacksOffFromThePlayer) {
    const MonsterPtr monster = addMonster(1);
    int furthest = 0;
    for (int i = 0; i < 400; ++i) {
        update(*monster);
        furthest = std::max(furthest, std::abs(monster->x - monster->homeX));
    }
    // The range is 50 around homeX. A walker turns only after it has crossed the limit, so up to 3
    // pixels more are allowed.
    EXPECT_GE(furthest, 50);
    EXPECT_LE(furthest, 53);

    // The walk may have ended anywhere and in a pause, so place, state and standHold are set
    // again.
    monster->x = 300;
    monster->state = MonsterState::Move;
    monster->standHold = 0;
    player.x = 310;
    update(*monster);
    EXPECT_EQ(monster->dir, 1);
    // More than 5 pixels in one tick, though the speed is 2: it jumps back to the left while it
    // faces the player on its right.
    EXPECT_LT(monster->x, 295);
    EXPECT_EQ(monster->state, MonsterState::Stand);
}

TEST_F(MonsterTest, RoamingByTimeMovesTheSameWhateverTheTickRate) {
    const MonsterPtr monster = addMonster(95);
    // The first call only notes the time. The 200 ms after it give 21 pixels, from 300 to 321.
    // Each call is worth 1.05 pixels, so the fractions have to be carried over; whole pixels alone
    // would end at 320.
    monster->roamByTime(50, 10'000);
    for (int ms = 10; ms <= 200; ms += 10) monster->roamByTime(50, 10'000 + ms);
    EXPECT_EQ(monster->x, 321);  // 105 pixels a second
    // 800 ms at that speed would be 84 pixels.
    monster->roamByTime(50, 11'000);
    EXPECT_EQ(monster->x, 321);  // after a long pause it doesn't leap
}

TEST_F(MonsterTest, ABlindedOneStandsUntilItsTimeIsOver) {
    const MonsterPtr monster = addMonster(1);
    monster->timedHold = true;
    monster->holdSeconds = 2;
    monster->holdTick = client.now();
    // Clock and ticks move together here, 20 ms each, because the hold is measured in time. Only
    // the first and last x are compared.
    const auto movesWithin = [&](int ms) {
        const int x = monster->x;
        for (; ms > 0; ms -= 20) {
            host.clock->advanceMs(20);
            update(*monster);
        }
        return monster->x != x;
    };
    EXPECT_FALSE(movesWithin(2000));
    EXPECT_TRUE(movesWithin(1500));
}

TEST_F(MonsterTest, AnAttackLandsItsHitOnce) {
    const MonsterPtr monster = addMonster(1);
    monster->hitPending = false;
    // The second round breaks the attack off after one tick. updateUntil then returns at once, and
    // the damage must still be taken exactly once, which the ten further ticks check.
    for (const bool isInterrupted : {false, true}) {
        player.x = 320;
        player.hp = 1000;
        monster->hitDamage = 30;
        monster->attackCharacter(playerPtr);
        EXPECT_EQ(monster->ranged, 0);
        update(*monster);
        if (isInterrupted) monster->state = MonsterState::Stand;
        EXPECT_NE(updateUntil(*monster, [&] { return monster->state == MonsterState::Stand; }), -1);
        update(*monster, 10);
        EXPECT_EQ(player.hp, 970) << isInterrupted;
    }
}

TEST_F(MonsterTest, SparksThatAnswerABeamFlashWhereTheyArrive) {
    const auto strip = std::make_shared<SkillFrameStrip>();
    strip->frames.resize(20);
    client.gameData->effectStrips.entries.assign(80, strip);
    client.display->lowGraphics = false;
    // The fixture's update raises this to 15 before the monster sees it.
    client.stepClock->stepCounter = 14;
    const MonsterPtr monster = addMonster(1);
    player.race = 0;
    player.x = 340;
    player.charge.beamOn = true;
    player.frame = 32;
    update(*monster);
    const auto& effects = client.drawableEffects->mainEffectList;
    ASSERT_EQ(effects.size(), 1U);
    // The list is live: when the spark arrives, another effect takes its place, so the size stays
    // 1 while the type changes. The loop stops at that change.
    for (int i = 0; i < 100 && !effects.empty() && std::dynamic_pointer_cast<FlyingEffect>(effects[0]); ++i)
        client.drawableEffects->updateAll();
    EXPECT_EQ(effects.size(), 1U);
    EXPECT_EQ(player.hp, 1000);
}

TEST_F(MonsterTest, TheKilledFallsBouncesAndIsGone) {
    const MonsterPtr monster = addMonster(1);
    monster->startDying();
    EXPECT_TRUE(monster->isDead());
    const int ticks = updateUntil(*monster, [&] { return monster->state == MonsterState::Gone; });
    EXPECT_GT(ticks, 15);
    EXPECT_LT(ticks, 40);
    // Once gone, it has its full hp again.
    EXPECT_EQ(monster->hp, 100);

    const MonsterPtr overTheEdge = addMonster(1);
    // With the whole floor taken away nothing stops the fall, and the dying must end all the same.
    for (int column = 0; column < columns; ++column)
        client.map->clearTileFlags(column * MapBackground::tileSize, groundY, TileFlag::Ground);
    overTheEdge->startDying();
    EXPECT_NE(updateUntil(*overTheEdge, [&] { return overTheEdge->state == MonsterState::Gone; }), -1);
}

TEST_F(MonsterTest, ACompanionLeavesTheMapWhenItDies) {
    const MonsterPtr ordinary = addMonster(1), companion = addMonster(2);
    companion->isPet = true;
    // Both now have the same id, so removal has to go by the object; by id it could take the wrong
    // one.
    companion->monsterId = ordinary->monsterId;
    companion->targetMonster = ordinary;
    companion->startDying();
    updateUntil(*companion, [&] { return companion->state == MonsterState::Gone; });
    EXPECT_EQ(client.scene->monsters, std::vector{ordinary});
    EXPECT_EQ(companion->targetMonster, nullptr);
}

TEST_F(MonsterTest, AnInjuryEndsFacingTheAttackerOrInDeath) {
    for (const bool isKilled : {false, true}) {
        const MonsterPtr monster = addMonster(58);
        monster->hitPending = false;
        monster->setInjured();
        monster->lastAttacker = playerPtr;
        monster->knockAway = isKilled;
        player.dir = 1;
        updateUntil(*monster, [&] { return monster->state != MonsterState::Injured; });
        EXPECT_EQ(monster->state, isKilled ? MonsterState::Dying : MonsterState::Move);
        EXPECT_EQ(monster->curFrame, 15);
        // The survivor takes the direction opposite to the player's dir. The player stands to its
        // right, so his position isn't what decides.
        EXPECT_EQ(monster->dir, isKilled ? 1 : -1);
    }
}

TEST_F(MonsterTest, OnlyWholeTablesOfTheServerReplaceTheFrames) {
    const MonsterPtr monster = addMonster(1);
    client.monsterTemplates->find(1)->frames->kind = 2;
    // A reference into the templates, so each new value assigned below is what the next update
    // finds.
    auto& table = client.monsterTemplates->monsterFrameTables[1];
    table = {{5}, {6}};
    update(*monster);
    EXPECT_EQ(monster->standFrames.size(), 12U);
    // Six rows make a whole table, even when some are empty; the two rows before were ignored and
    // the 12 frames kept.
    table = {{5}, {6}, {7}, {}, {}, {}};
    update(*monster);
    EXPECT_EQ(monster->standFrames, std::vector{5});
    // Attack and injury have no frames to run through now, and both must still come to an end.
    monster->attackCharacter(playerPtr);  // a table without frames
    updateUntil(*monster, [&] { return monster->state == MonsterState::Stand; });
    monster->setInjured();
    EXPECT_NE(updateUntil(*monster, [&] { return monster->state != MonsterState::Injured; }), -1);
}

TEST_F(MonsterTest, TheBarShowsWholePercents) {
    const MonsterPtr monster = addMonster(1);
    // Fractions are cut off, an hpMax of 0 gives 0 instead of a division, and more than 100 is let
    // through. In the last case hp times 100 would not fit in 64 bits, so the percentage can't be
    // taken that way.
    const struct {
        std::int64_t hp, hpMax;
        int percent;
    } cases[] = {{0, 100, 0},
                 {-5, 100, 0},
                 {1, 3, 33},
                 {299, 1000, 29},
                 {100, 0, 0},
                 {150, 100, 150},
                 {std::int64_t{1} << 62, std::int64_t{1} << 62, 100}};
    for (const auto& one : cases) {
        monster->hp = one.hp;
        monster->hpMax = one.hpMax;
        monster->refreshHpBar();
        EXPECT_EQ(monster->hpPercent, one.percent) << one.hp << " of " << one.hpMax;
    }
}

TEST_F(MonsterTest, WhoIsGoneOwesNoHitAndGetsNone) {
    const MonsterPtr monster = addMonster(1);
    monster->hitDamage = 50;
    monster->attackCharacter(playerPtr);
    monster->state = MonsterState::Gone;  // taken away with a drop, in the middle of its attack
    update(*monster);
    // The hit still owed is paid with the first update after the monster has gone.
    EXPECT_EQ(player.hp, 950);
    monster->setInjured();  // by a dart that was still flying
    update(*monster, 20);
    EXPECT_EQ(monster->state, MonsterState::Gone);
}

TEST_F(MonsterTest, ItsShadowFollowsTheGroundDownAndUpAgain) {
    constexpr int tile = MapBackground::tileSize, pit = 13 * tile, bottom = groundY + 2 * tile;
    client.map->clearTileFlags(pit, groundY, TileFlag::Ground);
    client.map->setTileFlags(pit, bottom, TileFlag::Ground);
    const MonsterPtr monster = addMonster(1);
    // The pit is x 312 to 335 and 48 pixels deep. The way back matters: a search that only went
    // down from the last ground would stay at the bottom.
    for (const auto& [x, shadow] : {std::pair{pit - 5, groundY}, {pit + 5, bottom}, {pit - 5, groundY}}) {
        monster->x = x;
        monster->findGround();
        EXPECT_EQ(monster->groundY, shadow) << x;
    }
}

}  // namespace
