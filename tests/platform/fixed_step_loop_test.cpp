/*
 * Adds up the steps that a FixedStepLoop hands out while a hand-driven clock moves on, at
 * different frame lengths and time scales.
 */
#include "platform/fixed_step_loop.h"

#include <gtest/gtest.h>

#include "platform/clock.h"

using namespace platform;

TEST(FixedStepLoop, StepsFollowGameTimeWhateverTheFrameRate) {
    struct Case {
        double timeScale;
        int frames, msPerFrame;
        int steps;
    };
    // A step takes 20 ms of game time: 60 frames of 50 ms are 3000 ms, hence 150, and 1000 of 3 ms
    // come to the same. The one-minute stall would be 3000 steps, but yields 12.
    const Case cases[] = {
        {1, 60, 50, 150},    // slow frames
        {1, 1000, 3, 150},   // fast ones
        {1.5, 100, 10, 75},  // 75 a second
        {10, 100, 10, 500}, {0, 100, 10, 0},
        {1, 1, 60'000, 12},  // after a stall the game goes on and does not race
    };
    for (const Case& run : cases) {
        ManualClock clock;
        FixedStepLoop loop(clock);
        loop.setTimeScale(run.timeScale);
        int steps = 0;
        for (int frame = 0; frame < run.frames; ++frame) {
            clock.advanceMs(run.msPerFrame);
            steps += loop.takeDueSteps();
        }
        EXPECT_EQ(steps, run.steps) << run.timeScale << " x " << run.frames << " frames of " << run.msPerFrame
                                    << " ms";
    }
}
