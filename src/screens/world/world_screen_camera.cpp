/*
 * Moves the camera toward its target and runs the timed spectacles of the world: flashes, a dark
 * sky, a summoned figure and an exploding machine. The start and begin methods mostly set shared
 * flags and counters, which the update methods count on and clear. beginSummon and beginDismiss
 * leave a pending summon; once the blinking is over, updateFlashes turns it into showSummonAt or
 * endSummon. updateEventBlast sets off the white flash near its end, and updateWhiteFlash carries
 * that through.
 */
#include <algorithm>

#include "base/game_sound.h"
#include "base/logger.h"
#include "base/math_util.h"
#include "base/random_gen.h"
#include "base/step_clock.h"
#include "gfx/color.h"
#include "host/client_instance.h"
#include "screens/world/world_screen.h"
#include "ui/info_popup.h"
#include "world/effects/effect_animation.h"
#include "world/map/backdrop.h"
#include "world/map/map_background.h"
#include "world/people/character.h"
#include "world/people/players.h"
#include "world/scene.h"

namespace {

constexpr int summonedFigure = 17;
constexpr int summonedFigureAlt = 25;
constexpr int summoningEffect = 20;
constexpr int viewAboveFeet = 77;

// Callers pass the feet and the effect is placed 77 higher: feet at y 400 put it at 323.
void showOverCharacters(ClientInstance& client, int effect, int x, int feetY, int loops) {
    client.effectAnimations->addEffect(
        std::make_shared<EffectAnimation>(client, effect, x, feetY - viewAboveFeet, 2, loops, 1));
}

}  // namespace

void WorldScreen::updateCamera() {
    // A frozen camera also holds back the tile window and the scroller's momentum, as both come
    // after this return.
    if (client.scene->camera.frozen) return;
    if (client.scene->camera.x != client.scene->camera.targetX ||
        client.scene->camera.y != client.scene->camera.targetY) {
        easeToward(client.scene->camera.targetX, client.scene->camera.x, client.scene->camera.remX);
        easeToward(client.scene->camera.targetY, client.scene->camera.y, client.scene->camera.remY);
        keepCameraInMap();
    }
    updateTileWindow();
    touchScroller.applyMomentum();
}

void WorldScreen::startWhiteFlash(int worldX, int /*worldY*/) {
    if (flash.on) return;
    client.sound->playSound25();
    // Reach is counted from the camera: a flash at 900 with the camera at 600 has to travel 300.
    // Assigning the whole struct also puts position and speed back to their defaults.
    flash = {.on = true, .reach = worldX - client.scene->camera.x};
}

void WorldScreen::startDarkSky() {
    const std::vector<int>& skyColours = client.backdrop->layerTopColours;
    darkSky = true;
    darkSkyColour = blendChannel(0.4F, 0, skyColours.empty() ? 0 : skyColours.back());
}

void WorldScreen::beginSummon(bool withEffect) {
    summon.appear = summon.viewHeld = summon.pending = true;
    if (!withEffect) return;
    const Character& player = *client.players->getMyCharacter();
    showOverCharacters(client, summoningEffect, player.x, player.y, 8);
}

void WorldScreen::beginDismiss() {
    summon.appear = summon.viewHeld = false;
    // Pending with appear off is what makes updateFlashes call endSummon.
    summon.pending = true;
}

void WorldScreen::showSummonAt(int worldX, int worldY) {
    client.logger->debugLog("summon at " + std::to_string(worldX) + " " + std::to_string(worldY));
    startDarkSky();
    showOverCharacters(client, summon.altKind ? summonedFigureAlt : summonedFigure, worldX, worldY, -1);
}

void WorldScreen::endSummon() {
    darkSky = false;
    client.effectAnimations->removeEffectById(summonedFigure);
    if (!summon.altKind) return;
    summon.altKind = false;
    client.effectAnimations->removeEffectById(summonedFigureAlt);
}

bool WorldScreen::isFlashing() const {
    // An open popup holds a pending summon back without cancelling it.
    return blindFlash || screenFlash || (summon.pending && !client.infoPopups->currentPopup);
}

void WorldScreen::updateFlashes() {
    // The counter moves on only while something flashes, because the first test cuts the second
    // short.
    if (!isFlashing() || ++summon.frame <= blinkingSteps) return;
    const bool leadToFigure = summon.pending && !client.infoPopups->currentPopup;
    if (leadToFigure || !blindFlash) summon.frame = 0;
    screenFlash = false;
    if (!leadToFigure) return;
    summon.pending = false;
    summon.appear ? showSummonAt(summon.x, summon.y) : endSummon();
}

/// White until the front has passed the flash's point and the map's width; the view jolts a while longer.
void WorldScreen::updateWhiteFlash() {
    constexpr int end = -20;
    if (!flash.on) return;
    if (flash.pos < 0) {
        // Below zero, pos is a countdown: from -1 it takes 19 ticks to reach -20, where the flash
        // is reset.
        if (--flash.pos <= end) flash = {};
        return;
    }
    // The front accelerates: starting from rest at 0 it would stand at 5, 15, 30 and 50 after four
    // ticks.
    flash.speed += 5;
    flash.pos += flash.speed;
    if (flash.pos >= flash.reach && flash.pos >= client.map->mapWidthPx) flash.pos = -1;
}

/// The great machine goes off when it is full.
void WorldScreen::updateEventBlast() {
    constexpr int smallBlast = 19, greatBlast = 18;
    // Away from the blast's map the count stands still and goes on when the player is back.
    if (!eventBlast || client.map->mapId != blastMap) return;
    const int middle = client.map->mapWidthPx / 2, tick = client.stepClock->stepCounter;
    const auto explode = [&](int effect, int x, int y) {
        client.effectAnimations->addEffect(std::make_shared<EffectAnimation>(client, effect, x, y, 2, 1, -1));
    };
    RandomGen& random = *client.random;
    ++eventBlastTicks;
    if (tick % 3 == 0) explode(smallBlast, random.nextIntRange(middle - 50, middle + 50), 340);
    if (tick % 15 == 0)
        explode(greatBlast, random.nextIntRange(middle - 5, middle + 5), random.nextIntRange(300, 320));
    // The flash starts 10 ticks before the blast ends, so the last explosions overlap with it.
    if (eventBlastTicks == 100) startWhiteFlash(middle, 300);
    if (eventBlastTicks < 110) return;
    eventBlastTicks = 0;
    eventBlast = false;
}
