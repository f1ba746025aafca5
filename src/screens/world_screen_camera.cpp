/*
 * Moves the camera toward its target and runs the effects that belong to a place in the world: a
 * flash, a darkened sky and a summoned figure. The camera position is shared, since the flash
 * start is measured from it. beginSummon and beginDismiss only set flags and, on request, add one
 * effect, while showSummonAt darkens the sky and adds the figure. endSummon takes both away again
 * and picks what to remove by summon.altKind, so that flag must not change between the two calls.
 */
#include <algorithm>

#include "base/game_sound.h"
#include "base/logger.h"
#include "base/math_util.h"
#include "gfx/color.h"
#include "host/backdrop.h"
#include "host/client_instance.h"
#include "screens/world_screen.h"
#include "world/character.h"
#include "world/character_shared.h"
#include "world/effect_animation.h"

namespace {

constexpr int summonedFigure = 17;
constexpr int summonedFigureAlt = 25;
constexpr int summoningEffect = 20;
constexpr int aboveFeet = 77;

// The y axis grows downward, so subtracting lifts the effect over the head: feet at 300 put it at
// 223.
void showOverCharacters(ClientInstance& client, int effect, int x, int feetY, int loops) {
    client.effectAnimations->addEffect(
        std::make_shared<EffectAnimation>(client, effect, x, feetY - aboveFeet, 2, loops, 1));
}

}  // namespace

void WorldScreen::updateCamera() {
    // A frozen camera also skips the tile window and the scroller momentum below, not just the
    // easing.
    if (camera.frozen) return;
    if (camera.x != camera.targetX || camera.y != camera.targetY) {
        easeToward(camera.targetX, camera.x, camera.remX);
        easeToward(camera.targetY, camera.y, camera.remY);
        // Clamped once both axes have moved, so the map limits are applied to the final position
        // of this step.
        keepCameraInMap();
    }
    // Runs even when the camera is already on target, and after any move, so the window follows
    // the position just reached.
    updateTileWindow();
    touchScroller.applyMomentum();
}

void WorldScreen::startWhiteFlash(int worldX, int /*worldY*/) {
    // A flash already under way keeps its reach, and its sound is not started a second time.
    if (flash.on) return;
    client.sound->playSound25();
    // Assigning a whole new value resets the fields not named here. The reach is relative to the
    // camera: world x 500 with the camera at 380 gives 120.
    flash = {.on = true, .reach = worldX - camera.x};
}

void WorldScreen::startDarkSky() {
    const std::vector<int>& skyColours = client.backdrop->layerTopColours;
    darkSky = true;
    // back() on an empty vector is undefined, so without any sky colours the blend starts from 0.
    darkSkyColour = blendChannel(0.4F, 0, skyColours.empty() ? 0 : skyColours.back());
}

// The appear flag tells a summon from a dismissal, as both set pending. With the effect requested,
// getMyCharacter() must give a character, because the result is dereferenced directly.
void WorldScreen::beginSummon(bool withEffect) {
    summon.appear = summon.viewHeld = summon.pending = true;
    if (!withEffect) return;
    const Character& player = *client.characterShared->getMyCharacter();
    showOverCharacters(client, summoningEffect, player.x, player.y, 8);
}

void WorldScreen::beginDismiss() {
    summon.appear = summon.viewHeld = false;
    summon.pending = true;
}

// altKind has to be set before this call, as it selects the figure that endSummon later removes by
// id.
void WorldScreen::showSummonAt(int worldX, int worldY) {
    client.logger->debugLog("summon at " + std::to_string(worldX) + " " + std::to_string(worldY));
    startDarkSky();
    showOverCharacters(client, summon.altKind ? summonedFigureAlt : summonedFigure, worldX, worldY, -1);
}

void WorldScreen::endSummon() {
    darkSky = false;
    client.effectAnimations->removeEffectById(summonedFigure);
    // The alternative figure is removed only if it was chosen; clearing the flag makes the next
    // summon use the ordinary one unless it is set again.
    if (!summon.altKind) return;
    summon.altKind = false;
    client.effectAnimations->removeEffectById(summonedFigureAlt);
}
