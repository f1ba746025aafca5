/*
 * Drives a boss through sweep, rise, hover and dive, and through a grab that runs beside them.
 * startBossAction() stores the victims and their expected blows; update() then moves the current
 * action and steps its frame sequence, which can itself switch the action, as when a rise turns
 * into a dive. victims and victimBlows are read by one shared index and must stay in step. While
 * bossAction is none, updating and painting are left to Character.
 */
#include "world/people/boss_character.h"

#include <utility>

#include "base/logger.h"
#include "gfx/draw_surface.h"
#include "gfx/moved_origin.h"
#include "gfx/picture_files.h"
#include "host/client_instance.h"
#include "world/effects/effect_animation.h"
#include "world/effects/frame_image.h"
#include "world/map/backdrop.h"
#include "world/people/players.h"
#include "world/scene.h"

namespace {

/// What `BossCharacter::bossAction` holds.
namespace BossAction {
// The values from 0 up are indices into actionFrameSeqs, so both must keep the same order.
constexpr int none = -1, sweep = 0, rise = 1, hover = 2, dive = 3;
}

constexpr int dustEffect = 19, waveEffect = 103, reachEffect = 105;

/// What the last boss has loaded serves the next one: it takes long.
FrameImagePtr loadBossFrames(ClientInstance& client, int effectId, const FrameImagePtr& loaded) {
    // Frames without a picture don't count as loaded, so the next boss tries again.
    if (loaded && loaded->image) return loaded;
    const auto frames = std::make_shared<FrameImage>(client);
    const std::string folder = "/effectdata/" + std::to_string(effectId);
    client.guard("ERR boss frames: ", [&] {
        frames->loadFramesA("/x" + std::to_string(client.surface->zoom) + folder + "/data");
        frames->image = client.pictures->loadScaledImage(folder + "/img.png");
    });
    return frames;
}

}  // namespace

BossCharacter::BossCharacter(ClientInstance& instance) : Character(instance) {
    loadBossFramesA();
    loadBossFramesB();
}

void BossCharacter::loadBossFramesA() {
    client.players->bossFramesA = loadBossFrames(client, 102, client.players->bossFramesA);
}

void BossCharacter::loadBossFramesB() {
    client.players->bossFramesB = loadBossFrames(client, 103, client.players->bossFramesB);
    client.logger->debugLog("read xong data");
}

void BossCharacter::releaseLinks() {
    Character::releaseLinks();
    // Both lists are emptied together because strikeVictim() reads them by the same index.
    victims.clear();
    victimBlows.clear();
    grabbedChar = nullptr;
}

void BossCharacter::startBossAction(int action, int targetX, int targetY, std::vector<CharacterPtr> hit,
                                    const std::vector<std::int64_t>& damages) {
    // None is let through and leaves the boss without an action; a value such as 4 would lie
    // beyond actionFrameSeqs.
    if (action < BossAction::none || action > BossAction::dive) return;
    actionTargetX = targetX;
    actionTargetY = targetY;
    bossAction = action;
    savedDir = dir;
    dir = facingFrom(x, targetX);
    victims = std::move(hit);
    // Reads victims, since hit has just been moved from.
    victimBlows = expectBlows(victims, damages);
    // An action may replace one that was cut short, so the wave offset and the place in the victim
    // list must start afresh.
    victimIndex = bossFrameIndex = sweepOffset = 0;
    sweepActive = false;
}

void BossCharacter::startGrab(int targetId) {
    grabEffect = playEffect(reachEffect, x, y + 20, 2, 1, -1);
    carriesVictim = false;
    const CharacterPtr& me = client.players->getMyCharacter();
    // If this ends up null there is no grab, as update() calls updateGrab() only with a grabbed
    // character.
    grabbedChar = targetId == me->charId ? me : client.scene->findCharById(targetId);
}

void BossCharacter::update() {
    if (grabbedChar) updateGrab();
    // A pending death cancels the action first, so that this same step goes on to
    // Character::update().
    if (pendingDeath) {
        bossAction = BossAction::none;
        victims.clear();
        victimBlows.clear();
    }
    if (bossAction == BossAction::none) return Character::update();
    if (bossAction == BossAction::sweep && sweepActive && isEvery(2)) updateSweep();
    if (bossAction == BossAction::dive) updateDive();
    // updateDive() may just have ended the action; -1 cast to an unsigned index would make at()
    // throw.
    if (bossAction != BossAction::none)
        advanceBossFrame(actionFrameSeqs.at(static_cast<std::size_t>(bossAction)));
}

/// The arm reaches for its victim, then brings it back.
void BossCharacter::updateGrab() {
    constexpr int lastReachingFrame = 29;
    // The swallowed mark is set further down once the arm brings the victim back, so its absence
    // means release only after carriesVictim is true.
    const bool isFree = carriesVictim && !grabbedChar->swallowed();  // the server has let it go
    if (isFree || grabbedChar->isDown()) {
        grabbedChar = nullptr;
        return;
    }
    EffectAnimation& arm = *grabEffect;
    if (arm.position > lastReachingFrame) {
        carriesVictim = true;
        // Covers a quarter of the gap each step: 40 becomes 30, then 23. Integer division gives 0
        // for gaps under 4, so the arm may rest up to 3 units away.
        arm.x += (x - arm.x) / 4;
        arm.y += (y - arm.y) / 4;
        grabbedChar->x = arm.x;
        grabbedChar->y = arm.y;
        grabbedChar->away.swallowed = true;
    } else {
        arm.flip = grabbedChar->x < arm.x ? 1 : 0;
        arm.x += (grabbedChar->x - arm.x) / 3;
        arm.y += (grabbedChar->y - arm.y) / 3;
    }
}

/// A wave runs along the ground; it strikes everyone when it has passed the target.
void BossCharacter::updateSweep() {
    constexpr int waveStep = 30;
    const bool runsRight = x < actionTargetX;
    sweepOffset += runsRight ? waveStep : -waveStep;
    const int waveX = x + sweepOffset;
    playEffect(waveEffect, waveX, y + 20, 2, 1, -1)->flip = runsRight ? 0 : 1;
    // With the boss at 100 and the target at 190, the wave is at 130, 160 and 190; the third no
    // longer lies before the target, so the sweep ends there.
    if (dir == 1 ? waveX < actionTargetX : waveX > actionTargetX) return;
    sweepActive = false;
    bossAction = BossAction::none;
    sweepOffset = bossFrameIndex = 0;
    dir = savedDir;
    for (std::size_t i = 0; i < victims.size(); ++i) strikeVictim(i);
}

void BossCharacter::strikeVictim(std::size_t place) {
    // Missing victims keep their entry, so the blows of those after them still match.
    if (victims[place]) victims[place]->landBlow(victimBlows[place]);
}

/// Flies from one victim to the next. Those who aren't on the map are left out.
void BossCharacter::updateDive() {
    constexpr int nearEnough = 20;
    auto place = static_cast<std::size_t>(victimIndex);
    while (place < victims.size() && !victims[place]) ++place;
    if (place < victims.size()) {
        actionTargetX = victims[place]->x;
        actionTargetY = victims[place]->y;
        x += (actionTargetX - x) / 3;
        y += (actionTargetY - y) / 3;
        if (isEvery(5)) playEffect(dustEffect, x, y, 2, 1, -1);
        // Thirds of a small gap round down to 0, so the approach is cut off at 20: a gap of 90
        // goes 60, 40, 27, 18 and then snaps onto the victim.
        if (std::abs(x - actionTargetX) <= nearEnough && std::abs(y - actionTargetY) <= nearEnough) {
            x = actionTargetX;
            y = actionTargetY;
            // Moves on to the next entry after the strike; the flight there starts on the next
            // step.
            strikeVictim(place++);
        }
    }
    victimIndex = static_cast<int>(place);
    // With no victims on the map the dive ends on its first step.
    if (place < victims.size()) return;
    bossAction = BossAction::none;
    victimIndex = 0;
}

void BossCharacter::paint(DrawSurface& g) {
    if (bossAction == BossAction::none) return Character::paint(g);
    // Painted before the origin is moved, so groundOffset doesn't shift the shadow here.
    paintShadow(g);
    const MovedOrigin lowered(g, 0, client.backdrop->groundOffset);
    const Players& shared = *client.players;
    constexpr int liftedLayer = 2;
    const FrameImagePtr& frames = bossAction > BossAction::rise ? shared.bossFramesB : shared.bossFramesA;
    if (frames) frames->paintFrameImage(g, bossFrame, x, y + bodyLift, dir == 1 ? 0 : 1, liftedLayer);
}

void BossCharacter::advanceBossFrame(std::span<const int> sequence) {
    constexpr int waveStarts = 11;
    const int last = static_cast<int>(sequence.size()) - 1;
    if (bossAction == BossAction::sweep) {
        if (bossFrameIndex == waveStarts) {
            sweepActive = true;
            playEffect(dustEffect, x, y + 20, 2, 1, -1);
        }
        if (bossFrameIndex >= last) {
            bossAction = BossAction::hover;
            return;
        }
    }
    if (bossAction == BossAction::rise && bossFrameIndex == last) {
        bossAction = BossAction::dive;
        y -= 15;
        return;
    }
    // Also brings an index from a longer sequence back into range: a rise leaves 14, the dive has
    // 8 entries, and since 14 isn't below 7 it starts at 0.
    bossFrameIndex = bossFrameIndex < last ? bossFrameIndex + 1 : 0;
    bossFrame = sequence[static_cast<std::size_t>(bossFrameIndex)];
}
