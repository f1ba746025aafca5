/*
 * Spawns, steps, paints and removes the short-lived objects of the world: frame strips,
 * footprints, projectiles and running dust. The spawn methods put objects into one of three lists,
 * updateAll steps them, and the effects defined here take themselves out through remove when they
 * are over. Strip effects share playOn for their timing and mayPaint for a common paint budget.
 * Dust is kept apart in two fixed slots, with its own start and update.
 */
#include "world/effects/drawable_effect.h"

#include <algorithm>
#include <utility>

#include "base/among.h"
#include "base/server_limits.h"
#include "base/step_clock.h"
#include "gfx/draw_anchors.h"
#include "gfx/draw_surface.h"
#include "gfx/game_display.h"
#include "gfx/image.h"
#include "gfx/picture_files.h"
#include "gfx/region_transform.h"
#include "gfx/small_image_source.h"
#include "host/client_instance.h"
#include "world/data/game_data.h"
#include "world/data/game_data_records.h"
#include "world/map/backdrop.h"
#include "world/people/character.h"
#include "world/people/ground_shadow.h"
#include "world/people/players.h"
#include "world/scene.h"
#include "world/skills/flying_effect.h"

// Moves on one frame for each call. With 3 frames and 2 loops the first five calls return true and
// the sixth false. A loop count of 0 or less still gives one full play.
bool StripEffect::playOn() {
    if (++frameIndex < std::ssize(frames->frames)) return true;
    frameIndex = 0;
    return --loops > 0;
}

// The count is shared by the strip effects and rises only at zoom 1, even for a refused effect.
// Starting from 0, the seventh is painted and the eighth is not, so the count has to return to 0
// for each frame.
bool StripEffect::mayPaint() {
    constexpr int mostOnSmallScreens = 7;
    int& painted = client.drawableEffects->effectPaintCount;
    if (client.surface->zoom == 1) ++painted;
    return painted <= mostOnSmallScreens;
}

void StripEffect::paintFrame(DrawSurface& g, Reach reach) const {
    // Covers a strip without frames, where index 0 is already past the end.
    if (frameIndex >= std::ssize(frames->frames)) return;
    const StripFrame& frame = frames->frames[static_cast<std::size_t>(frameIndex)];
    const int atX = x + frame.dx, atY = y + frame.dy;
    // Only the centre point is tested, so an image whose centre is out of view is skipped even if
    // its edge would reach in.
    if (reach == Reach::everywhere || client.scene->isPointInView(atX, atY))
        client.smallImages->drawSmallImage(g, frame.imageId, atX, atY, transform, DrawAnchors::CENTER);
}

void EffectInstance::update() {
    // Runs before the target check so that the frame advances on every update.
    const bool isOver = !playOn();
    if (isOver || hasTargetLeft())
        client.drawableEffects->remove(client.drawableEffects->mainEffectList, this);
}

bool EffectInstance::hasTargetLeft() const {
    constexpr int stepsBetweenChecks = 11;
    // The list of characters is searched only on every eleventh step, so an effect can outlast its
    // target by some steps. The player's own character counts as present without a search.
    if (client.stepClock->stepCounter % stepsBetweenChecks != 0 || !target) return false;
    return target != client.players->getMyCharacter() && !isAmong(client.scene->characters, target);
}

void EffectInstance::paint(DrawSurface& g) {
    if (!mayPaint()) return;
    if (target) {
        // The position is taken at paint time, so the effect is drawn where its target stands now.
        x = target->x;
        y = target->y + client.backdrop->groundOffset;
    }
    paintFrame(g, Reach::view);
}

void TimedPointEffect::update() {
    if (!playOn()) client.drawableEffects->remove(client.drawableEffects->timedEffectList, this);
}

void TimedPointEffect::paint(DrawSurface& g) {
    if (mayPaint()) paintFrame(g, Reach::everywhere);
}

void FootprintMark::update() {
    // A mark made at 1000 for 500 ms is still kept at 1500 and goes at the first update after
    // that.
    if (client.now() > expiry) client.drawableEffects->remove(client.drawableEffects->footprintList, this);
}

void FootprintMark::paint(DrawSurface& g) {
    const DrawableEffectLists& lists = *client.drawableEffects;
    // This picture gives the size for both feet, so the two pictures are expected to have equal
    // dimensions.
    const ImagePtr& sizing = lists.alternateFootprintImage;
    if (!sizing) return;
    clipToGround(client, g, x, y);
    g.drawRegion(alternate ? sizing : lists.footprintImage, 0, 0, sizing->getWidth(), sizing->getHeight(),
                 transform, x, y, DrawAnchors::BOTTOM_HCENTER);
    // Undoes the narrower ground clip, which would otherwise also cut whatever is painted next.
    clipToView(client, g);
}

template <class Effect, class... Arguments>
void DrawableEffectLists::spawn(std::vector<DrawableEffectPtr>& list, int stripNumber,
                                Arguments&&... arguments) {
    // Strip numbers start at 1 and the table at 0, so strip 60 is read at index 59.
    if (const StripPtr strip = client.gameData->effectStrips.get(stripNumber - 1))
        serverLimits::add(list,
                          std::make_shared<Effect>(client, strip, std::forward<Arguments>(arguments)...));
}

void DrawableEffectLists::spawnAt(int stripNumber, int x, int y, int loops) {
    spawnAtWithFlags(stripNumber, x, y, loops, RegionTransform::none);
}

void DrawableEffectLists::spawnAtWithFlags(int stripNumber, int x, int y, int loops, int transform) {
    spawn<EffectInstance>(mainEffectList, stripNumber, x, y, loops, transform);
}

void DrawableEffectLists::spawnOnCharacter(int stripNumber, const CharacterPtr& character, int loops) {
    if (character) spawn<EffectInstance>(mainEffectList, stripNumber, character, loops);
}

void DrawableEffectLists::spawnStrengthening(const CharacterPtr& who) {
    constexpr int rays = 11, glow = 104;
    // Both effects follow the same character and run independently; a null character adds neither.
    spawnOnCharacter(rays, who, 5);
    spawnOnCharacter(glow, who, 4);
}

void DrawableEffectLists::spawnTimedEffect(int stripNumber, int x, int y, int loops) {
    spawn<TimedPointEffect>(timedEffectList, stripNumber, x, y, loops);
}

void DrawableEffectLists::spawnFootprint(int x, int y, int transform, int durationMs, bool alternate) {
    const auto load = [this](ImagePtr& image, const char* path) {
        // Loads a picture only while it is still null, so later marks reuse it and a failed load
        // is tried again with the next mark.
        if (!image) image = client.pictures->loadScaledImage(path);
    };
    load(alternateFootprintImage, "/mainImage/myTexture2dmove-1.png");
    load(footprintImage, "/mainImage/myTexture2dmove-3.png");
    footprintList.push_back(
        std::make_shared<FootprintMark>(client, x, y, transform, client.now() + durationMs, alternate));
}

void DrawableEffectLists::spawnFlyingEffect(int x, int y, BlowPtr blow, const CharacterPtr& target,
                                            int kindIndex, Arrival arrival) {
    // Without a target nothing is added and the blow is dropped.
    if (target)
        mainEffectList.push_back(
            std::make_shared<FlyingEffect>(client, x, y, std::move(blow), target, kindIndex, arrival));
}

// Walks by index and reads the size anew each time, because an update may add to or remove from
// the list, which would invalidate iterators. The local copy of the pointer keeps an effect alive
// until its update returns, even when it has just removed itself.
void DrawableEffectLists::updateAll() {
    for (const auto* list : {&mainEffectList, &footprintList, &timedEffectList})
        for (std::size_t i = 0; i < list->size(); ++i) {
            const DrawableEffectPtr effect = (*list)[i];  // it may leave the list in its own step
            client.guard("ERR update effect: ", [&] { effect->update(); });
        }
}

// Dust slots and loaded footprint pictures are kept.
void DrawableEffectLists::clearAll() {
    mainEffectList.clear();
    timedEffectList.clear();
    footprintList.clear();
}

void DrawableEffectLists::remove(std::vector<DrawableEffectPtr>& list, const DrawableEffect* effect) {
    std::erase_if(list, [effect](const DrawableEffectPtr& entry) { return entry.get() == effect; });
}

bool DrawableEffectLists::startSwipe(int side, int x, int y) {
    // Side 1 takes slot 0; every other value takes slot 1.
    Swipe& swipe = swipes[side == 1 ? 0 : 1];
    // A slot is reused only once its dust is over, so a new start cannot cut short dust in flight.
    if (client.display->lowGraphics || swipe.age != -1) return false;
    swipe = {0, x, y};
    return true;
}

void DrawableEffectLists::updateSwipes() {
    constexpr int lastAge = 4;
    for (std::size_t slot = 0; slot < swipes.size(); ++slot) {
        Swipe& swipe = swipes[slot];
        // Under low graphics, dust in flight is frozen rather than freed, and goes on from the
        // same age afterwards.
        if (client.display->lowGraphics || swipe.age == -1) continue;
        // Dust started at age 0 reaches age 4 after four updates and frees its slot on the fifth.
        // In slot 0 a start at (100, 50) is at (96, 46) after those four.
        swipe.age = swipe.age == lastAge ? -1 : swipe.age + 1;
        swipe.x += slot == 0 ? -1 : 1;
        --swipe.y;
    }
}
