/*
 * Moves a companion picture toward its target, steps through its frames and draws it facing either
 * way; updateCompanion changes the place and frame that paintCompanion then reads.
 */
#include "world/people/companion_picture.h"

#include "base/math_util.h"
#include "base/random_gen.h"
#include "base/step_clock.h"
#include "gfx/draw_anchors.h"
#include "gfx/region_transform.h"
#include "gfx/small_image_source.h"
#include "host/client_instance.h"
#include "world/effects/drawable_effect.h"

static constexpr int companionLift = 3;

EffectState::EffectState(ClientInstance& instance) : client(instance), frame(instance.random->nextInt(3)) {}

void EffectState::setFrames(int count, const std::vector<int>& cycle, int width, int height) {
    // A count or size below 1 changes nothing, so the earlier frames stay in use.
    if (count < 1 || width < 1 || height < 1) return;
    frameCount = count;
    frameCycle = cycle;
    frameWidth = width;
    frameHeight = height;
}

void EffectState::updateCompanion() {
    easeToward(targetY, y, yRemainder);
    easeToward(targetX, x, xRemainder);
    if (client.stepClock->stepCounter % 3 != 0 || frameCycle.empty()) return;
    // setFrames may have put in a shorter cycle without resetting cyclePos, so it is wrapped
    // before it serves as an index.
    cyclePos %= static_cast<int>(frameCycle.size());
    frame = frameCycle[static_cast<std::size_t>(cyclePos++)];
}

void EffectState::paintCompanion(DrawSurface& g) {
    constexpr int ownSize = 32;
    // Built-in frames are 32 by 32 and bob; frames given by setFrames have their own size and
    // don't.
    const bool isBuiltIn = frameCount < 1;
    client.smallImages->drawSmallImageFrame(
        g, imageId, frame, x, y + companionLift + (isBuiltIn ? bob() : 0), isBuiltIn ? ownSize : frameWidth,
        isBuiltIn ? ownSize : frameHeight, facing == 1 ? RegionTransform::none : RegionTransform::mirrored,
        DrawAnchors::CENTER);
}

void EffectState::vanish() {
    client.drawableEffects->spawnAt(effectStrip::smoke, x, y + companionLift + bob(), 1);
}

int EffectState::bob() const {
    // Gives 1 for the remainders 6 to 9, so in four steps of ten.
    return client.stepClock->stepCounter % 10 > 5 ? 1 : 0;
}
