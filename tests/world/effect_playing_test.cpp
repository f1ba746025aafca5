/*
 * Plays effects step by step without a window and compares frames, positions and list contents
 * with values worked out by hand. Animations find their frames through a template in the cache,
 * strips through a table in the game data, so a test provides those first and then spawns the
 * effect. The update calls both advance an effect and take it off its list when it is over. Time
 * stands still unless a test moves the step counter or the clock itself.
 */
#include <gtest/gtest.h>

#include <vector>

#include "base/step_clock.h"
#include "gfx/image.h"
#include "tests/support/headless_client.h"
#include "world/data/game_data.h"
#include "world/data/game_data_records.h"
#include "world/effects/drawable_effect.h"
#include "world/effects/effect_animation.h"
#include "world/effects/effect_template_cache.h"
#include "world/effects/frame_image.h"
#include "world/people/character.h"
#include "world/people/companion_picture.h"
#include "world/people/players.h"
#include "world/scene.h"

namespace {

class EffectPlayingTest : public testing::Test {
protected:
    /// A template whose sequence has this many frames: 10, 11, 12 ...
    void provideTemplate(int effect, int length) {
        // Frames count from 10 so that a frame number can't be confused with a position in the
        // sequence. The empty image matters too: a template without any picture counts as not yet
        // loaded, and its effect would wait instead of playing.
        const auto made = std::make_shared<FrameImage>(client);
        made->id = effect;
        made->image = Image::createEmptyImage(client);
        for (int i = 0; i < length; ++i) made->defaultSequence.push_back(10 + i);
        client.effectTemplates->cacheTemplate(made);
    }
    // The caller keeps a pointer of its own, so the animation can still be read after the list has
    // dropped it.
    EffectAnimationPtr play(int effect, int loops, int playsPerLoop) {
        const auto made = std::make_shared<EffectAnimation>(client, effect, 0, 0, 2, loops, playsPerLoop);
        client.effectAnimations->addEffect(made);
        return made;
    }
    /// The frames that a player sees, -1 for none, until it leaves the list.
    std::vector<int> framesUntilOver(const EffectAnimationPtr& animation) {
        std::vector<int> shown;
        // The limit of 50 ends the loop for animations that repeat forever. The list is checked
        // right after the update, so the step that removes the animation adds no frame.
        while (shown.size() < 50) {
            client.effectAnimations->updateEffects();
            if (client.effectAnimations->effectList.empty()) break;
            shown.push_back(animation->visible ? animation->frame : -1);
        }
        return shown;
    }
    void provideStrip(int frames) {
        auto strip = std::make_shared<SkillFrameStrip>();
        strip->frames.resize(static_cast<std::size_t>(frames));
        client.gameData->effectStrips.entries = {strip};
    }

    HeadlessApp host;
    ClientInstance& client = host.client();
};

TEST_F(EffectPlayingTest, AnAnimationEndsAfterItsPlays) {
    // The sequence is 10, 11, 12, 13. The first update already moves on to 11, and a new loop also
    // begins there, so 10 is not seen. The step that would bring the last 13 takes the animation
    // off the list instead. In the second case the animation is hidden for one step between plays,
    // which gives the -1.
    provideTemplate(39, 4);
    const struct {
        int loops, playsPerLoop;
        std::vector<int> shown;
    } cases[] = {
        {3, 1, {11, 12, 13, 11, 12, 13, 11, 12}},
        {1, 3, {11, 12, -1, 11, 12, -1, 11, 12}},
        {1, -1, {11, 12}},
    };
    for (const auto& one : cases) {
        SCOPED_TRACE(testing::Message() << one.loops << " loops of " << one.playsPerLoop);
        EXPECT_EQ(framesUntilOver(play(39, one.loops, one.playsPerLoop)), one.shown);
    }
    // With -1 loops it runs into the limit of 50 and stays on the list until it is removed by its
    // id.
    EXPECT_EQ(framesUntilOver(play(39, -1, 1)).size(), 50u);
    client.effectAnimations->removeEffectById(39);
    EXPECT_TRUE(client.effectAnimations->effectList.empty());
}

TEST_F(EffectPlayingTest, AWindowOfFramesLoopsUntilThePlayerIsNear) {
    provideTemplate(39, 10);
    const EffectAnimationPtr animation = play(39, -1, 1);
    // The window is half open: positions 3 to 6 repeat and 7 is not reached while the player is
    // far away.
    animation->mode = EffectMode::untilNear;
    animation->rangeFrom = 3;
    animation->rangeTo = 7;
    animation->x = 500;
    for (int i = 0; i < 20; ++i) {
        client.effectAnimations->updateEffects();
        EXPECT_TRUE(animation->position >= 3 && animation->position < 7) << animation->position;
    }
    while (animation->position != 4) client.effectAnimations->updateEffects();
    // At 50 pixels the player counts as near. From position 4 the animation does not go on to 5
    // but leaves the window and stands at 8, one past rangeTo. The update after that finishes the
    // ten frames and hides it.
    client.players->getMyCharacter()->x = 450;
    client.effectAnimations->updateEffects();
    EXPECT_EQ(animation->position, 8);
    client.effectAnimations->updateEffects();
    EXPECT_FALSE(animation->visible);
}

TEST_F(EffectPlayingTest, WhatCannotPlayLeaves) {
    provideTemplate(78, 4);  // follows a character, but has none
    provideTemplate(39, 0);
    play(78, -1, 1);
    play(39, -1, 1);
    client.effectTemplates->cacheTemplate(std::make_shared<FrameImage>(client));
    // It stays on the list through all three updates although it has just one loop, while the
    // effect without an owner and the one without frames are dropped.
    const EffectAnimationPtr waiting = play(0, 1, 1);  // no picture yet
    for (int i = 0; i < 3; ++i) client.effectAnimations->updateEffects();
    EXPECT_EQ(client.effectAnimations->effectList, std::vector{waiting});
}

TEST_F(EffectPlayingTest, AStatusAuraStandsBehindItsOwner) {
    provideTemplate(78, 4);
    const auto owner = std::make_shared<Character>(client);
    owner->x = 100;
    owner->y = 200;
    // The aura is stepped directly and is on no list. It stands 15 pixels behind the owner and 25
    // above: 100 - 15 = 85 and 200 - 25 = 175. When the owner turns round it changes sides, 100 +
    // 15 = 115, and flips; pose state 1 lifts it 10 more, to 165.
    EffectAnimation aura(client, 78, owner, 2, -1, 10, 1);
    aura.updateEffectAnimation();
    EXPECT_EQ((std::vector{aura.x, aura.y, aura.flip}), (std::vector{85, 175, 0}));
    owner->dir = -1;
    owner->poseState = 1;
    aura.updateEffectAnimation();
    EXPECT_EQ((std::vector{aura.x, aura.y, aura.flip}), (std::vector{115, 165, 1}));
}

TEST_F(EffectPlayingTest, AStripPlaysItsLoopsAndGoesWithItsCharacter) {
    DrawableEffectLists& lists = *client.drawableEffects;
    // Counts the updates until the main list is empty, with a limit of 50 so that a strip that
    // never ends fails the comparison instead of hanging the test.
    const auto stepsUntilOver = [&] {
        int steps = 0;
        for (; !lists.mainEffectList.empty() && steps < 50; ++steps) lists.updateAll();
        return steps;
    };
    provideStrip(3);
    client.stepClock->stepCounter = 1;
    // Strip numbers start at 1, so with a single entry both 0 and 2 name nothing and add nothing.
    // Three frames take three updates per loop, hence 3 and then 6.
    lists.spawnAt(1, 0, 0, 1);
    EXPECT_EQ(stepsUntilOver(), 3);
    lists.spawnAt(1, 0, 0, 2);
    EXPECT_EQ(stepsUntilOver(), 6);
    lists.spawnAt(0, 0, 0, 1);
    lists.spawnAt(2, 0, 0, 1);
    EXPECT_TRUE(lists.mainEffectList.empty()) << "no such strips";

    const auto guest = std::make_shared<Character>(client);
    client.scene->characters = {guest};
    client.stepClock->stepCounter = 11;
    lists.spawnOnCharacter(1, guest, 100);
    lists.spawnOnCharacter(1, client.players->getMyCharacter(), 100);
    lists.updateAll();
    EXPECT_EQ(lists.mainEffectList.size(), 2u);
    // The guest's strip goes once the guest is no longer among the scene's characters. The
    // player's own character was never put in that list, yet its strip stays.
    client.scene->characters.clear();
    lists.updateAll();
    EXPECT_EQ(lists.mainEffectList.size(), 1u);
}

TEST_F(EffectPlayingTest, AFootprintFades) {
    DrawableEffectLists& lists = *client.drawableEffects;
    lists.spawnFootprint(10, 10, 0, 600, true);
    // The lifetime includes its last millisecond: at exactly 600 the footprint is still there, at
    // 601 it is gone.
    host.clock->advanceMs(600);
    lists.updateAll();
    EXPECT_EQ(lists.footprintList.size(), 1u);
    host.clock->advanceMs(1);
    lists.updateAll();
    EXPECT_TRUE(lists.footprintList.empty());
}

TEST_F(EffectPlayingTest, ACompanionEasesToItsPlaceAndTurnsItsFrames) {
    EffectState companion(client);
    // Each update covers a quarter of the remaining distance, rounded down: 40 / 4 = 10, then (40
    // - 10) / 4 = 7, which makes 17.
    companion.targetY = 40;
    client.stepClock->stepCounter = 1;
    std::vector<int> way;
    for (int i = 0; i < 2; ++i) {
        companion.updateCompanion();
        way.push_back(companion.y);
    }
    EXPECT_EQ(way, (std::vector{10, 17}));
    // The counter is held at 3, where every call turns the frame. The frames run there and back, 0
    // 1 2 1, and then start again.
    client.stepClock->stepCounter = 3;
    std::vector<int> frames;
    for (int i = 0; i < 6; ++i) {
        companion.updateCompanion();
        frames.push_back(companion.frame);
    }
    EXPECT_EQ(frames, (std::vector{0, 1, 2, 1, 0, 1}));
    // No expectation follows: updating and painting just have to get through with an empty second
    // argument.
    companion.setFrames(2, {}, 40, 24);
    companion.updateCompanion();
    companion.paintCompanion(*client.surface);
}

TEST_F(EffectPlayingTest, ALastingAnimationOutlivesItsPlaceInTheCache) {
    provideTemplate(39, 4);
    const EffectAnimationPtr animation = play(39, -1, 1);
    client.effectAnimations->updateEffects();
    // Eleven further templates push number 39 out of the cache, and the assertion below makes sure
    // of it. The animation has to go on without the cache entry. Neighbouring frames differ, so a
    // changed frame proves that it moved.
    for (int other = 100; other < 111; ++other) provideTemplate(other, 1);
    ASSERT_FALSE(client.effectTemplates->findTemplate(39));
    const int frame = animation->frame;
    client.effectAnimations->updateEffects();
    EXPECT_NE(animation->frame, frame);
}

}  // namespace
