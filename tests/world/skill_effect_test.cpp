/*
 * Runs skill effects on a headless client whose clock moves by hand, 20 ms a step, so that
 * lifetimes can be checked as exact numbers of steps. Most tests build an effect with cast(),
 * drive it with step() or stepsUntilOver() and then read its position, pieces or end. These
 * helpers update the one effect they are given and not the client's effect lists, which have a
 * test of their own.
 */
#include "world/skills/skill_effect.h"

#include <gtest/gtest.h>

#include <algorithm>

#include "base/step_clock.h"
#include "gfx/game_display.h"
#include "tests/support/headless_client.h"
#include "world/monsters/monster.h"
#include "world/people/character.h"
#include "world/scene.h"
#include "world/skills/skill_effect_list.h"

namespace {

class SkillEffectTest : public testing::Test {
protected:
    SkillEffectTest() {
        client.display->screenHeight = 600;
        caster->x = 500;
        caster->y = 300;
        point->x = 800;
        point->y = 280;
    }
    /// One step of the game; the clock of the effects runs with it.
    void step(SkillEffect& effect) {
        // The clock has to move before the update, so that the effect sees the new time: after n
        // steps of a fresh effect, n * 20 ms have passed.
        host.clock->advanceMs(20);
        client.stepClock->frameTime = client.now();
        ++client.stepClock->stepCounter;
        effect.update();
        effect.paint(*client.surface);
    }
    // Counts only the steps still left, so steps made before the call are not in the result. An
    // effect that never ends yields 2000, which fails the expectation instead of hanging the test.
    int stepsUntilOver(SkillEffect& effect) {
        int steps = 0;
        for (; !effect.ended && steps < 2000; ++steps) step(effect);
        return steps;
    }
    // Caster and point are read at the time of the call, so a test can move or empty them first.
    // The braces build the effect directly in the caller's variable.
    SkillEffect cast(int type, int variant, int duration, int spread = 0) {
        return {client, type, variant, 0, caster, point, 1, duration, spread, 0};
    }

    HeadlessApp host;
    ClientInstance& client = host.client();
    CharacterPtr caster = std::make_shared<Character>(client);
    SkillObjectPtr point = std::make_shared<SkillObject>(client);
};

TEST_F(SkillEffectTest, EachKindEndsWithItsFramesOrItsTime) {
    const struct {
        int type, variant, duration, steps;
    } cases[] = {
        {18, 0, -1, 10},                                         // nine ticks, and one more
        {18, 1, -1, 13},   {19, 0, -1, 9},                       // three frames of three ticks
        {21, 0, -1, 24},                                         // six frames of four ticks
        {20, 0, 1000, 50}, {22, 0, 1000, 50}, {24, 0, 500, 31},  // six ticks of its end follow
        {16, 0, -1, 24},   {16, 9, -1, 1},                       // has no picture
        {99, 0, -1, 0},
    };
    // With a duration, the time divided by 20 ms gives the steps: 1000 / 20 = 50, and for type 24
    // 500 / 20 + 6 = 31. Type 99 yields 0 because it is already over before its first step.
    for (const auto& one : cases) {
        SCOPED_TRACE(testing::Message() << one.type << ", " << one.variant);
        SkillEffect effect = cast(one.type, one.variant, one.duration);
        EXPECT_EQ(stepsUntilOver(effect), one.steps);
    }
}

TEST_F(SkillEffectTest, ABurstStandsBeforeItsCaster) {
    caster->dir = -1;
    // The caster stands at 500, 300 and faces -1, so the burst lies 20 to the left and 4 higher.
    const SkillEffect burst = cast(22, 0, -1);
    EXPECT_EQ((std::vector{burst.x, burst.y, burst.transform}), (std::vector{480, 296, 2}));
}

TEST_F(SkillEffectTest, ABannerDropsToItsLine) {
    SkillEffect banner(client, 1, -1, 0, 0, 0, 0, 0, -1, std::vector<SkillObjectPtr>{});
    std::vector<int> way;
    for (int i = 0; i < 4; ++i) {
        step(banner);
        way.push_back(banner.y);
    }
    // After a first step at 0 the drop grows by one each time: 11, 12, 13. Continued, it would
    // pass from 198 to 221, so resting at 210 means that the last drop is cut short at the line.
    EXPECT_EQ(way, (std::vector{0, 11, 23, 36}));
    // The four steps above are not included; the banner lasts 101 steps in all.
    EXPECT_EQ(stepsUntilOver(banner), 97);
    EXPECT_EQ(banner.y, 210);
}

TEST_F(SkillEffectTest, ABeamGrowsToItsPoint) {
    SkillEffect beam = cast(24, 0, 2000);
    EXPECT_EQ(beam.beam.distance, 300);
    step(beam);
    EXPECT_EQ(beam.beam.length, 100);
    // With the first one these are 21 steps, far more than the 300 needs at 100 for the first
    // step, so the length must stop at the distance.
    for (int i = 0; i < 20; ++i) step(beam);
    EXPECT_EQ(beam.beam.length, 300);
    // The fixture's own point is emptied, and cast() passes it on: a beam or a volley without a
    // point must end in its first step.
    point = nullptr;
    for (const int type : {24, 25}) {
        SkillEffect aimless = cast(type, 0, 2000);
        step(aimless);
        EXPECT_TRUE(aimless.ended) << type;
    }
}

TEST_F(SkillEffectTest, AVolleyLaunchesOnePieceAfterTheOther) {
    SkillEffect volley = cast(25, 0, 1500, 30);
    // The member is applied through the shared pointer itself, since the standard algorithm calls
    // it as std::invoke does.
    const auto launched = [&] { return std::ranges::count_if(volley.pieces, &SkillObject::started); };
    step(volley);
    EXPECT_EQ(launched(), 1);
    while (launched() < 15) step(volley);
    // Between fifteen pieces lie fourteen gaps, 14 * 100 ms = 1400 ms; the last piece leaves
    // before the duration of 1500 is over.
    EXPECT_EQ(client.now() - volley.createdAt, 1400);
    stepsUntilOver(volley);
    EXPECT_EQ(volley.pieces.back()->x, 800) << "the last one hits the point itself";
    // One effect for each piece is left here; nothing in this test updates the lists.
    EXPECT_EQ(client.skillEffects->middleLayer.effects.size(), 15u);
}

TEST_F(SkillEffectTest, ABallSwallowsItsTargetsAndGivesThemBack) {
    std::vector<SkillObjectPtr> targets;
    for (int id = 0; id < 4; ++id) {
        const auto monster = std::make_shared<Monster>(client);
        monster->monsterId = id;
        client.scene->monsters.push_back(monster);
        targets.push_back(std::make_shared<SkillObject>(client));
        targets.back()->targetId = id;
    }
    targets.push_back(std::make_shared<SkillObject>(client));
    targets.back()->targetKind = 1;
    targets.back()->targetId = 77;  // has left the map
    // Takes out the object for monster 3, so the ball gets monsters 0 to 2 and the absent target
    // 77.
    targets.erase(targets.begin() + 3);
    SkillEffect ball(client, 26, 0, 0, 800, 300, 1, 0, 5000, targets);
    for (int i = 0; i < 15; ++i) step(ball);
    const Monster& first = *client.scene->monsters[0];
    EXPECT_EQ((std::vector{first.heldX - ball.x, first.heldY - ball.y}), (std::vector{82, -33}));
    EXPECT_TRUE(first.heldBySkill);
    // The count goes on from 15 to 105 steps, that is from 300 ms to 2100 ms of the ball's 5000.
    for (int i = 15; i < 105; ++i) step(ball);
    EXPECT_TRUE(first.hidden);
    stepsUntilOver(ball);
    EXPECT_GE(client.now() - ball.createdAt, 5000);
    EXPECT_FALSE(first.hidden || first.heldBySkill);
}

TEST_F(SkillEffectTest, TheListsLetGoOfWhatIsOver) {
    SkillEffectLists& lists = *client.skillEffects;
    const struct {
        int depth;
        const SkillEffectList& list;
    } depths[] = {{0, lists.screenLayer},
                  {1, lists.frontLayer},
                  {2, lists.middleLayer},
                  {3, lists.backLayer},
                  {9, lists.backLayer}};
    for (const auto& [depth, list] : depths) {
        // Depths 3 and 9 share the back layer, so the count before each addition is needed: the
        // list already holds one effect when 9 comes.
        const std::size_t before = list.effects.size();
        lists.addSkillEffect(std::make_shared<SkillEffect>(client, 16, 9, 0, 0, 0, depth, 0, -1,
                                                           std::vector<SkillObjectPtr>{}));
        EXPECT_EQ(list.effects.size(), before + 1);
    }
    // Type 16 with variant 9 is over after a single update, so one pass must empty the lists.
    lists.updateAllSkillEffects();
    for (const auto& [depth, list] : depths) EXPECT_TRUE(list.effects.empty()) << depth;
}

}  // namespace
