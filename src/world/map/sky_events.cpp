/*
 * Runs the effects that take over the whole view, as small state machines that the update methods
 * move on step by step. beginSummon() and beginDismiss() merely set pending; updateFlashes()
 * counts the blinking and then shows or removes the figure, so summon.x and summon.y must be
 * filled in by then. The dark sky comes and goes with the figure. The event blast sets off the
 * white flash near its end.
 */
#include "world/map/sky_events.h"

#include <memory>
#include <string>
#include <vector>

#include "base/game_sound.h"
#include "base/logger.h"
#include "base/random_gen.h"
#include "base/step_clock.h"
#include "gfx/color.h"
#include "host/client_instance.h"
#include "ui/info_popup.h"
#include "world/effects/effect_animation.h"
#include "world/map/backdrop.h"
#include "world/map/map_tiles.h"
#include "world/people/character.h"
#include "world/people/players.h"
#include "world/scene.h"

namespace {

constexpr int summonedFigure = 17;
constexpr int summonedFigureAlt = 25;
constexpr int summoningEffect = 20;
constexpr int viewAboveFeet = 77;

void showOverCharacters(ClientInstance& client, int effect, int x, int feetY, int loops) {
    client.effectAnimations->addEffect(
        std::make_shared<EffectAnimation>(client, effect, x, feetY - viewAboveFeet, 2, loops, 1));
}

}  // namespace

void SkyEvents::startWhiteFlash(int worldX, int /*worldY*/) {
    if (flash.on) return;
    client.sound->playSound25();
    // reach is fixed in screen terms here: a point at 500 with the camera at 300 gives 200. pos
    // and speed start at 0 again.
    flash = {.on = true, .reach = worldX - client.scene->camera.x};
}

void SkyEvents::startDarkSky() {
    const std::vector<int>& skyColours = client.backdrop->layerTopColours;
    darkSky = true;
    darkSkyColour = blendChannel(0.4F, 0, skyColours.empty() ? 0 : skyColours.back());
}

void SkyEvents::beginSummon(bool withEffect) {
    summon.appear = summon.viewHeld = summon.pending = true;
    if (!withEffect) return;
    const Character& player = *client.players->getMyCharacter();
    showOverCharacters(client, summoningEffect, player.x, player.y, 8);
}

void SkyEvents::beginDismiss() {
    // The view is free at once, though the figure stays until the flashes end.
    summon.appear = summon.viewHeld = false;
    summon.pending = true;
}

void SkyEvents::showSummonAt(int worldX, int worldY) {
    client.logger->debugLog("summon at " + std::to_string(worldX) + " " + std::to_string(worldY));
    startDarkSky();
    showOverCharacters(client, summon.altKind ? summonedFigureAlt : summonedFigure, worldX, worldY, -1);
}

void SkyEvents::endSummon() {
    darkSky = false;
    client.effectAnimations->removeEffectById(summonedFigure);
    if (!summon.altKind) return;
    summon.altKind = false;
    client.effectAnimations->removeEffectById(summonedFigureAlt);
}

/// Who leaves the map doesn't wait for the flashes in which the figure comes or goes.
void SkyEvents::settleSummon() {
    // Applies the outcome at once: the sky darkens without the figure's effect being added, or
    // both are taken away.
    if (summon.pending) summon.appear ? startDarkSky() : endSummon();
    summon.viewHeld = summon.pending = false;
}

bool SkyEvents::isFlashing() const {
    return blindFlash || screenFlash || (summon.pending && !client.infoPopups->currentPopup);
}

void SkyEvents::updateFlashes() {
    // The count rests while nothing flashes. Step 51 is the first to get past this line.
    if (!isFlashing() || ++summon.frame <= blinkingSteps) return;
    const bool leadToFigure = summon.pending && !client.infoPopups->currentPopup;
    // Under blindFlash with no figure due the count stays above the limit, so the blinking doesn't
    // begin again.
    if (leadToFigure || !blindFlash) summon.frame = 0;
    screenFlash = false;
    if (!leadToFigure) return;
    summon.pending = false;
    summon.appear ? showSummonAt(summon.x, summon.y) : endSummon();
}

/// White until the front has passed the flash's point and the map's width; the view jolts a while longer.
void SkyEvents::updateWhiteFlash() {
    constexpr int end = -20;
    if (!flash.on) return;
    if (flash.pos < 0) {
        if (--flash.pos <= end) flash = {};
        return;
    }
    flash.speed += 5;
    flash.pos += flash.speed;
    // pos goes 5, 15, 30, 50 and so on. For a width of 1000 and a nearer point it turns at 1050,
    // after 20 steps, then takes 19 more from -1 to -20.
    if (flash.pos >= flash.reach && flash.pos >= client.map->mapWidthPx) flash.pos = -1;
}

/// The great machine goes off when it is full.
void SkyEvents::updateEventBlast() {
    constexpr int smallBlast = 19, greatBlast = 18;
    if (!eventBlast || client.map->mapId != blastMap) return;
    const int middle = client.map->mapWidthPx / 2, tick = client.stepClock->stepCounter;
    const auto explode = [&](int effect, int x, int y) {
        client.effectAnimations->addEffect(std::make_shared<EffectAnimation>(client, effect, x, y, 2, 1, -1));
    };
    RandomGen& random = *client.random;
    // Counts only the steps spent on blastMap, while the explosions keep to the shared step clock.
    ++eventBlastTicks;
    if (tick % 3 == 0) explode(smallBlast, random.nextIntRange(middle - 50, middle + 50), 340);
    if (tick % 15 == 0)
        explode(greatBlast, random.nextIntRange(middle - 5, middle + 5), random.nextIntRange(300, 320));
    if (eventBlastTicks == 100) startWhiteFlash(middle, 300);
    if (eventBlastTicks < 110) return;
    eventBlastTicks = 0;
    eventBlast = false;
}

void SkyEvents::forget() {
    flash = {};
    // Sets map back to -1 too, so isSummonHere() no longer matches the old place.
    summon = {};
    blindFlash = screenFlash = darkSky = eventBlast = false;
    eventBlastTicks = 0;
}

bool SkyEvents::isSummonHere() const {
    return client.map->mapId == summon.map && client.map->zoneId == summon.zone;
}
