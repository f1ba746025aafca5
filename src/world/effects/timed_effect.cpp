/*
 * Runs the countdown of an effect and paints it as an icon with a time, a line of text or a
 * progress bar. update turns the time that has passed into steps of one second, and the paint
 * methods only read the minutes, seconds and percent it left. An effect is held by the list of the
 * player or of the scene, chosen by isMapEffect, and takes itself out of that list when its time
 * is over.
 */
#include "world/effects/timed_effect.h"

#include <algorithm>
#include <vector>

#include "base/byte_conv.h"
#include "base/percent.h"
#include "base/whole_seconds.h"
#include "gfx/draw_anchors.h"
#include "gfx/draw_surface.h"
#include "gfx/game_display.h"
#include "gfx/game_font.h"
#include "gfx/region_transform.h"
#include "gfx/small_image_source.h"
#include "host/client_instance.h"
#include "world/people/players.h"
#include "world/scene.h"

namespace {

constexpr int timeFont = 3, timeShadowFont = 5;
constexpr int barEffect = 14;
constexpr int endless = -1;

using TimedEffects = std::vector<std::shared_ptr<TimedEffect>>;

// Null entries are passed over, and of several effects with one id the first in the list is
// returned.
std::shared_ptr<TimedEffect> findTimedEffect(const TimedEffects& effects, int id) {
    const auto found = std::ranges::find_if(
        effects, [&](const std::shared_ptr<TimedEffect>& effect) { return effect && effect->id == id; });
    return found == effects.end() ? nullptr : *found;
}

void drawTimeText(ClientInstance& client, DrawSurface& g, const std::string& text, int x, int y, int align) {
    client.fonts->font(timeFont).drawStringShadow(g, text, x, y, align, client.fonts->font(timeShadowFont));
}

}  // namespace

TimedEffect::TimedEffect(ClientInstance& instance, int effectId, int duration)
    : client(instance), id(effectId), totalSeconds(duration), barMode(effectId == barEffect) {
    restart(duration);
}

// isMapEffect makes update look for the effect in the scene's list instead of the player's.
// barMode is compared with the converted id, so the conversion has to come first.
void TimedEffect::setMapText(int effectId, const std::string& line, int duration) {
    text = line;
    noCountdown = duration == endless;
    id = toSignedByte(effectId);
    isMapEffect = true;
    totalSeconds = duration;
    barMode = id == barEffect;
    restart(duration);
}

// 90 gives 1 minute and 30 seconds. The endless -1 gives 0 minutes and -1 seconds, because integer
// division rounds toward zero; the first counted second then brings minutes below 0, and only
// noCountdown keeps the effect in its list.
void TimedEffect::restart(int duration) {
    seconds = duration % 60;
    minutes = duration / 60;
    secondsLeft = duration;
    lastUpdate = lastTick = client.now();
}

void TimedEffect::update() {
    lastUpdate = client.now();
    // From 1 minute 30 the 30th round sets 0 minutes and 60 seconds, and the 90th sets minutes to
    // -1, which also ends the loop if more seconds have passed.
    for (int passed = takeSeconds(lastTick, lastUpdate); passed > 0 && minutes >= 0; --passed) {
        --secondsLeft;
        if (--seconds <= 0) {
            seconds = 60;
            --minutes;
        }
        if (totalSeconds >= 1) percent = percentOf(secondsLeft, totalSeconds);
    }
    if (minutes >= 0 || noCountdown) return;
    TimedEffects& effects = isMapEffect ? client.scene->timedEffects : client.players->playerEffects;
    // The list may hold the last shared_ptr to this object, so the erase may destroy it: no member
    // may be touched afterwards, and a caller must not go on with its old iterators into that
    // list.
    const auto itself = std::ranges::find(effects, this, &std::shared_ptr<TimedEffect>::get);
    if (itself != effects.end()) effects.erase(itself);
}

void TimedEffect::paintIcon(DrawSurface& g, int x, int y) {
    client.smallImages->drawSmallImage(g, id, x, y, RegionTransform::none, DrawAnchors::CENTER);
    const std::string time = minutes == 0 ? std::to_string(seconds) + "s" : std::to_string(minutes) + "'";
    drawTimeText(client, g, time, x, y + 15, alignCentre);
}

void TimedEffect::paintLine(DrawSurface& g, int x, int y) {
    if (!barMode) {
        const std::string time = minutes < 0 || noCountdown ? ""
                                 : minutes < 1              ? std::to_string(seconds) + "s"
                                                            : std::to_string(minutes) + "'";
        return drawTimeText(client, g, text + " " + time, x, y, alignLeft);
    }
    // The bar ignores x and y and has its own place on the screen. At 25 percent the white part is
    // 25 * 80 / 100 = 20 wide.
    constexpr int barWidth = 80;
    const int left = client.display->screenWidth / 2 - barWidth / 2, top = client.display->screenHeight - 80;
    g.setColor(0x808080);
    g.fillRect(left, top, barWidth, 2);
    g.setColor(0xFFFFFF);
    if (percent > 0) g.fillRect(left, top, percent * barWidth / 100, 2);
}

std::shared_ptr<TimedEffect> findPlayerEffect(ClientInstance& client, int id) {
    return findTimedEffect(client.players->playerEffects, id);
}

std::shared_ptr<TimedEffect> findMapEffect(ClientInstance& client, int id) {
    return findTimedEffect(client.scene->timedEffects, id);
}
