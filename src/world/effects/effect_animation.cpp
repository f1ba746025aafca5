/*
 * Steps animated effects through the frame numbers of a shared template and paints them on the
 * map, with a backdrop layer or on a character. An update picks the frame sequence for the current
 * mode, moves the position within it, takes the frame number from there and, once the last
 * position is reached, settles whether the animation repeats, hides or ends. Painting moves
 * nothing on; it uses the frame and coordinates that the last update left. The list holds the
 * running animations by shared pointer, and an animation may take itself out of it during its own
 * update.
 */
#include "world/effects/effect_animation.h"

#include <algorithm>

#include "base/game_sound.h"
#include "base/math_util.h"
#include "base/server_limits.h"
#include "host/client_instance.h"
#include "world/effects/effect_template_cache.h"
#include "world/effects/frame_image.h"
#include "world/people/character.h"
#include "world/people/players.h"

static constexpr int statusAuraEffect = 78;  // its frames follow the status of its owner
static constexpr int firstFireworkEffect = 62, lastFireworkEffect = 65;

EffectAnimation::EffectAnimation(ClientInstance& instance, int effect, int startX, int startY, int paintLayer,
                                 int loopCount, int playsALoop)
    : client(instance),
      effectId(effect),
      mode(effect == statusAuraEffect ? EffectMode::byOwnerStatus : EffectMode::inPlace),
      x(startX),
      y(startY),
      loops(loopCount),
      playsPerLoop(playsALoop),
      layer(paintLayer) {
    // True enters a newly made template in the cache's queue of point templates, which evicts its
    // oldest; an effect on a character passes false and stays out of that queue.
    frames = client.effectTemplates->obtainTemplate(effectId, true);
}

EffectAnimation::EffectAnimation(ClientInstance& instance, int effect, const CharacterPtr& followed,
                                 int paintLayer, int loopCount, int playsALoop, int always, int shiftX,
                                 int shiftY)
    : client(instance),
      effectId(effect),
      mode(effect == statusAuraEffect ? EffectMode::byOwnerStatus : EffectMode::onOwner),
      owner(followed),
      loops(loopCount),
      playsPerLoop(playsALoop),
      layer(paintLayer),
      showAlways(always),
      flip(-1),
      offsetX(shiftX),
      offsetY(shiftY) {
    frames = client.effectTemplates->obtainTemplate(effectId, false);
}

void EffectAnimation::updateEffectAnimation() {
    // Effects with a fixed cycle stop here, so they count no plays, follow no owner and do not end
    // by themselves.
    if (playFixedCycle()) return;
    const FrameImagePtr current = currentFrames();
    // Nothing moves until the template has a picture, so an effect that waits for its data does
    // not use up its plays unseen.
    if (!current || !current->image) return;
    const CharacterPtr followed = owner.lock();
    // The sequence is taken anew on each pass because the owner's status or the cached template
    // may have changed. Leaving the list can drop the last pointer to this object, so the caller
    // must hold one of its own, as updateEffects does.
    if (!chooseSequence(*current, followed.get())) return client.effectAnimations->remove(this);
    start();
    step(followed.get());
    const bool isFirework = effectId >= firstFireworkEffect && effectId <= lastFireworkEffect;
    // Integer division picks the middle: with 9 entries the sound comes at position 4.
    if (isFirework && position == static_cast<int>(sequence.size()) / 2)
        client.sound->playSoundAt(soundId::firework, client.sound->effectVolume);
    // The position can lie past the end, either because advance stops one beyond it or because the
    // owner's new status has a shorter sequence. The frame then stays as it was, and endPlay runs
    // below.
    if (position >= 0 && position <= lastPosition()) frame = sequence[static_cast<std::size_t>(position)];
    if (position < lastPosition())
        visible = true;
    else
        endPlay(followed);
}

bool EffectAnimation::playFixedCycle() {
    const int row = effectId - firstFixedCycleEffect;
    if (row < 0 || row >= std::ssize(fixedEffectCycles)) return false;
    const auto& cycle = fixedEffectCycles[static_cast<std::size_t>(row)];
    // Effect 44 uses row 2: frame 4 for five updates, then frame 5 for five. The position must be
    // within the row before this read; the remainder below wraps 9 back to 0.
    frame = cycle[static_cast<std::size_t>(position)];
    position = (position + 1) % static_cast<int>(cycle.size());
    return true;
}

bool EffectAnimation::chooseSequence(const FrameImage& current, const Character* followed) {
    // The modes tied to a character read its status or place later on, so a vanished owner has to
    // be caught here.
    if (!followed && (mode == EffectMode::onOwner || mode == EffectMode::byOwnerStatus)) return false;
    if (mode == EffectMode::byOwnerStatus) {
        // The span looks into the template, so its numbers are copied and the sequence stays valid
        // if the template is replaced.
        const auto byStatus = current.statusSequence(followed->status);
        sequence.assign(byStatus.begin(), byStatus.end());
    } else {
        sequence = current.getDefaultSequence();
    }
    return !sequence.empty();
}

/// Those that loop don't all move alike.
void EffectAnimation::start() {
    // Runs once, and only after a sequence was chosen, because the random start depends on its
    // length. An effect in mode inPlace starts at 0.
    if (started) return;
    started = true;
    if (mode == EffectMode::untilNear)
        position = client.math->randomRange(rangeFrom, std::max(rangeFrom, rangeTo));
    else if (mode != EffectMode::inPlace && sequence.size() > 1)
        position = client.math->randomRange(0, lastPosition());
}

void EffectAnimation::step(const Character* followed) {
    switch (mode) {
        case EffectMode::untilNear: return loopUntilNear();
        case EffectMode::inPlace:
        case EffectMode::hiddenAtEnd: return advance();
        case EffectMode::randomFlip:
            advance();
            // In this mode playCounter counts updates, not plays: with playsPerLoop 30 a flip is
            // drawn on every 30th update, wherever the play stands.
            if (++playCounter == playsPerLoop) flipByChance();
            return;
        case EffectMode::onOwner:
            // The owner is not null in this mode or the next, since chooseSequence turned that
            // case away.
            x = followed->x;
            y = followed->y;
            return advance();
        case EffectMode::byOwnerStatus: followFacing(*followed); return advance();
    }
}

void EffectAnimation::advance() {
    // Stops at sequence.size(), one past the last entry. An animation on an owner rests there
    // while endPlayOnOwner counts; without the bound the position would grow during that wait.
    if (position <= lastPosition()) ++position;
}

void EffectAnimation::loopUntilNear() {
    constexpr int nearness = 50;
    const Character& player = *client.players->getMyCharacter();
    const bool isNear =
        MathUtil::pointInRect(x - nearness, y - nearness, 2 * nearness, 2 * nearness, player.x, player.y);
    // With a window from 2 to 6 the position circles through 2, 3, 4 and 5. If the player is near
    // at 4, it jumps to 6, and the advance below makes it 7 in the same update. At 2 itself the
    // jump waits, as both bounds are exclusive. rangeLeft then keeps the play running to its end,
    // even if the player walks away.
    if (isNear && position > rangeFrom && position < rangeTo) {
        rangeLeft = true;
        position = rangeTo;
    }
    if (rangeLeft)
        advance();
    else if (++position == rangeTo)
        position = rangeFrom;
}

void EffectAnimation::followFacing(const Character& followed) {
    constexpr int behind = 15, above = 25, aboveTransformed = 35;
    const bool facesRight = followed.dir == 1;
    flip = facesRight ? 0 : 1;
    // An owner at x 200 who faces right gets the effect at 185 unflipped; facing left, at 215 and
    // mirrored. Painting adds offsetX and offsetY on top.
    x = followed.x + (facesRight ? -behind : behind);
    y = followed.y - (followed.poseState != 0 ? aboveTransformed : above);
}

void EffectAnimation::flipByChance() {
    playCounter = 0;
    flip = client.math->randomRange(0, 2);
}

void EffectAnimation::endPlay(const CharacterPtr& followed) {
    const bool isLastLoop = mode == EffectMode::inPlace && loops == 1;
    // Hiding lasts until an update finds the position before the last entry again, so a repeated
    // play shows up by itself.
    if (mode == EffectMode::untilNear || mode == EffectMode::hiddenAtEnd || isLastLoop) visible = false;
    // The code runs on after this removal, which is harmless to the list: a second removal finds
    // no entry.
    if (playsPerLoop == -1) client.effectAnimations->remove(this);
    if (mode == EffectMode::onOwner || mode == EffectMode::byOwnerStatus) return endPlayOnOwner(followed);
    position = 0;
    if (mode == EffectMode::randomFlip) return;
    rangeLeft = false;
    // Plays nest in loops: with loops 2 and playsPerLoop 3 the animation runs six times and then
    // leaves the list.
    if (++playCounter != playsPerLoop) return;
    playCounter = 0;
    if (loops == -1) {
        if (playsPerLoop > 1) flipByChance();
    } else if (--loops == 0) {
        client.effectAnimations->remove(this);
    }
}

/// The last frame stays for a while before the next play.
void EffectAnimation::endPlayOnOwner(const CharacterPtr& followed) {
    if (loops != -1) {
        // Called on each update that the position is at or past the end, so with playsPerLoop 3
        // the last frame stands for three updates. Endless effects skip the count and start over
        // at once.
        if (++playCounter != playsPerLoop) return;
        playCounter = 0;
        --loops;
    }
    position = 0;
    // The owner is asked to drop the effect; the map's list is not touched here.
    if (loops == 0) followed->removeCharEffect(0, effectId);
}

FrameImagePtr EffectAnimation::currentFrames() {
    // A template that was evicted and loaded again is a new object with the same id, and this
    // lookup moves the animation over to it.
    if (const FrameImagePtr cached = client.effectTemplates->findTemplate(effectId)) frames = cached;
    return frames;
}

FrameImagePtr EffectAnimation::shownFrames() {
    const FrameImagePtr current = visible ? currentFrames() : nullptr;
    return current && current->image ? current : nullptr;
}

void EffectAnimation::paintEffectAnimation(DrawSurface& g) {
    if (const FrameImagePtr shown = shownFrames())
        shown->paintFrameImage(g, frame, x + offsetX, y + offsetY, flip, layer);
}

void EffectAnimation::paintEffectAnimationAt(DrawSurface& g, int originX, int originY) {
    if (const FrameImagePtr shown = shownFrames())
        shown->paintFrameImage(g, frame, originX + x, originY + y, flip, layer);
}

void EffectAnimationList::addEffect(const EffectAnimationPtr& animation) {
    serverLimits::add(effectList, animation);
}

EffectAnimationPtr EffectAnimationList::findEffectById(int effectId) const {
    const auto found = std::ranges::find(effectList, effectId, &EffectAnimation::effectId);
    return found == effectList.end() ? nullptr : *found;
}

void EffectAnimationList::removeEffectById(int effectId) {
    // Takes out the first match only. When none is found the pointer is null, which equals no
    // animation in the list.
    remove(findEffectById(effectId).get());
}

void EffectAnimationList::remove(const EffectAnimation* animation) {
    std::erase_if(effectList,
                  [animation](const EffectAnimationPtr& entry) { return entry.get() == animation; });
}

void EffectAnimationList::updateEffects() {
    // Goes by index and reads the size again on each turn, because an update can erase from the
    // list and would invalidate the iterators of a range loop.
    for (std::size_t i = 0; i < effectList.size(); ++i) {
        const EffectAnimationPtr animation = effectList[i];  // it may leave the list in its own step
        client.guard("ERR update effect: ", [&] { animation->updateEffectAnimation(); });
    }
}

void EffectAnimationList::paintLayer(DrawSurface& g, int layer) {
    for (const EffectAnimationPtr& animation : effectList)
        if (animation->layer == layer) animation->paintEffectAnimation(g);
}

void EffectAnimationList::paintBackgroundLayerEffects(DrawSurface& g, int originX, int originY, int n) {
    // Backdrop animations carry a negative layer: one with layer -2 is painted in the call with n
    // 2, and the passes for layers 1 to 4 skip it.
    for (const EffectAnimationPtr& animation : effectList)
        if (animation->layer == -n) animation->paintEffectAnimationAt(g, originX, originY);
}
