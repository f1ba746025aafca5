/*
 * Flies things at a target on a headless client: a homing effect steered step by step, a
 * character's dart and the straight-moving object of a skill. The fixture supplies one dart kind
 * and two effect strips, and fly() updates one effect until it leaves the client's list; the
 * strips left there tell how it ended. Data and target changed within a test stay changed for its
 * later flights.
 */
#include <gtest/gtest.h>

#include "tests/support/headless_client.h"
#include "world/data/game_data.h"
#include "world/data/game_data_records.h"
#include "world/effects/drawable_effect.h"
#include "world/map/map_tiles.h"
#include "world/monsters/monster.h"
#include "world/people/character.h"
#include "world/skills/dart.h"
#include "world/skills/skill_object.h"

namespace {

class ProjectileTest : public testing::Test {
protected:
    ProjectileTest() {
        auto kind = std::make_shared<DartKind>();
        kind->stepsPerFrame = 1;
        kind->speed = 1024;
        kind->trailFrames = {1, 2, 3};
        kind->headUnderFrames = {{1}};  // shorter than it should be
        client.gameData->dartKinds.entries = {kind};
        // The strip at an index carries an id one higher: index 79 has id 80, index 80 has id 81.
        // The size of 81 makes 80 the last valid index.
        client.gameData->effectStrips.entries.resize(81);
        for (const std::size_t strip : {79u, 80u}) {
            auto played = std::make_shared<SkillFrameStrip>();
            played->id = static_cast<int>(strip) + 1;
            played->frames.resize(3);
            client.gameData->effectStrips.entries[strip] = played;
        }
        client.map->mapId = 1;
        target->x = 300;
        target->y = 110;
    }
    /// Steps until it has left the list, and the strips that it leaves behind.
    std::pair<int, std::vector<int>> fly(Arrival arrival = Arrival::strikes) {
        auto& list = client.drawableEffects->mainEffectList;
        list.clear();
        client.drawableEffects->spawnFlyingEffect(100, 100, nullptr, target, 0, arrival);
        int steps = 0;
        // The copied pointer keeps the effect alive once it is off the list. Emptiness is tested
        // before front(), which is undefined on an empty list. The update that removes the effect
        // is counted too.
        for (const DrawableEffectPtr flying = list.front(); !list.empty() && list.front() == flying; ++steps)
            flying->update();
        std::vector<int> strips;
        for (const DrawableEffectPtr& effect : list)
            strips.push_back(dynamic_cast<EffectInstance&>(*effect).frames->id);
        return {steps, strips};
    }

    // The order of these members matters: client refers into host, and target is built with
    // client.
    HeadlessApp host;
    ClientInstance& client = host.client();
    CharacterPtr target = std::make_shared<Character>(client);
};

TEST_F(ProjectileTest, HitsItsTargetOrGivesUp) {
    const auto [steps, strips] = fly();
    EXPECT_GT(steps, 15) << "it has to speed up first";
    EXPECT_LT(steps, 40);
    EXPECT_EQ(strips, std::vector{81});
    EXPECT_EQ(fly(Arrival::flashes).second, std::vector{80}) << "only the flash";
    target->charId = -1;
    EXPECT_TRUE(fly(Arrival::flashes).second.empty());

    // Out of reach, the effect leaves on its 61st update with map id 1 and on its 601st with map
    // id 0. DeadFly ends the flight early although x is still 30000 and the map id still 0.
    target->x = 30000;
    EXPECT_EQ(fly().first, 61);
    client.map->mapId = 0;
    EXPECT_EQ(fly().first, 601);
    target->status = CharStatus::DeadFly;
    EXPECT_LT(fly().first, 20);
    client.gameData->dartKinds.entries.clear();
    EXPECT_LT(fly().first, 20) << "a kind that the data doesn't know";
}

TEST_F(ProjectileTest, TurnsStepByStepAndLeavesATrail) {
    HomingMotion motion(client, 0, 0, 0);
    motion.dx = -500;
    std::vector<int> headings;
    // Each step turns by 15 degrees: 345 after the first, 360 - 11 * 15 = 195 after the eleventh.
    // Half a circle takes twelve turns, so the thirteenth step shows that the heading stays at
    // 180.
    for (int i = 0; i < 13; ++i) {
        motion.dropParticle();
        motion.steerAndMove();
        motion.ageTrail();
        headings.push_back(motion.heading);
        // Painting has no expectation of its own; it runs in each step so that the headings met on
        // the way are drawn with the short headUnderFrames.
        motion.paint(*client.surface);
    }
    EXPECT_EQ(headings.front(), 345);
    EXPECT_EQ(headings[10], 195);
    EXPECT_EQ(headings.back(), 180);
    EXPECT_EQ(motion.speed, 8192);
    EXPECT_EQ(motion.trail.size(), 2u);
}

TEST_F(ProjectileTest, SectorsOfDirection) {
    const struct {
        // The sector around 0 runs from 346 through 360 to 15, both ends included. Frame 1 serves
        // 16, 60, 200 and 345, and the transform alone tells these apart.
        int angle, frame, transform;
    } cases[] = {{0, 0, 0},   {15, 0, 0},  {16, 1, 0},  {60, 1, 7},
                 {200, 1, 3}, {345, 1, 1}, {346, 0, 0}, {360, 0, 0}};
    for (const auto& one : cases) {
        EXPECT_EQ(directionSector(one.angle).frame, one.frame) << one.angle;
        EXPECT_EQ(directionSector(one.angle).transform, one.transform) << one.angle;
    }
}

TEST_F(ProjectileTest, ADartFliesToTheFocusOfItsCaster) {
    const auto caster = std::make_shared<Character>(client);
    caster->x = 100;
    const auto monster = std::make_shared<Monster>(client);
    monster->x = 200;
    monster->y = 100;
    monster->height = 40;
    caster->focusMonster = monster;
    caster->skillSent = true;
    // The 19 holds on both axes: 171 + 19 = 190 across, and 61 + 19 = 80, which is 100 less half
    // the height of 40. Starting at 170 makes it 20 across, and the dart flies on.
    caster->dart = std::make_shared<Dart>(client, caster, 0, nullptr, 171, 61);
    caster->dart->updateDart();
    EXPECT_FALSE(caster->dart) << "19 units from the monster's near side, at half its height";
    EXPECT_FALSE(caster->skillSent);

    caster->dart = std::make_shared<Dart>(client, caster, 0, nullptr, 170, 61);
    caster->dart->updateDart();
    ASSERT_TRUE(caster->dart);
    caster->dart->paintDart(*client.surface);
    caster->focusMonster = nullptr;
    caster->dart->updateDart();
    EXPECT_FALSE(caster->dart) << "there is nothing left to hit";
}

TEST_F(ProjectileTest, AnObjectOfAGreatSkillMovesInStraightSteps) {
    // A way of 100 at speed 10 takes ten steps. A share of 3 / 10 would be cut to 0, yet 1 is
    // expected, with the sign of the distance. Speed 0 covers the whole 40 at once.
    const struct {
        int dx, dy, speed, vx, vy, direction;
    } cases[] = {
        {0, 0, 5, 0, 0, 18}, {3, 100, 10, 1, 10, 7}, {-3, 100, 10, -1, 10, 6}, {40, 0, 0, 40, 0, 12}};
    for (const auto& one : cases) {
        SCOPED_TRACE(testing::Message() << one.dx << ", " << one.dy);
        SkillObject object(client);
        object.targetX = one.dx;
        object.targetY = one.dy;
        object.aimAt(one.speed);
        EXPECT_EQ((std::vector{object.vx, object.vy, object.direction}),
                  (std::vector{one.vx, one.vy, one.direction}));
        // A hundred calls are far more than the ten steps needed, so the object must also stay on
        // its target once it is there.
        for (int i = 0; i < 100; ++i) object.moveToward(one.dx, one.dy);
        EXPECT_EQ((std::vector{object.x, object.y}), (std::vector{one.dx, one.dy}));
    }
    EXPECT_EQ(SkillObject::directionOfAngle(345), 13);
    EXPECT_EQ(SkillObject::directionOfAngle(346), 12);
    EXPECT_EQ(SkillObject::directionOfAngle(360), 12);
    EXPECT_EQ(SkillObject::directionOfAngle(16), 11);
}

}  // namespace
