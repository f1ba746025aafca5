/*
 * Turns a skill level's numbers into the texts and the icon that the player sees. Option text is
 * built on first use and then kept, while the other texts are computed at each call. The icon
 * painter lays a shrinking cover over the picture during the cooldown and writes the remaining
 * seconds on it.
 */
#include "world/skills/skill.h"

#include <algorithm>

#include "base/step_clock.h"
#include "base/text_util.h"
#include "gfx/draw_anchors.h"
#include "gfx/draw_surface.h"
#include "gfx/game_font.h"
#include "gfx/region_transform.h"
#include "gfx/small_image_source.h"
#include "host/client_instance.h"

const std::string& SkillOption::optionText() {
    // A later change of value doesn't show, because a text that isn't empty is never rebuilt.
    // Without a template the text stays empty.
    if (text.empty() && optionTemplate) text = replace(optionTemplate->text, "#", std::to_string(value));
    return text;
}

// Mastery is in tenths of a percent: 455 gives "45.5%", 450 gives "45%", and 1000 or more gives
// "MAX".
std::string Skill::percentText() const {
    if (mastery >= 1000) return "MAX";
    const int tenths = mastery % 10;
    return std::to_string(mastery / 10) + (tenths ? "." + std::to_string(tenths) : "") + "%";
}

std::string Skill::cooldownSecondsText() const {
    const std::string seconds = std::to_string(cooldownMs / 1000);
    const int rest = cooldownMs % 1000;
    if (rest == 0) return seconds;
    if (rest % 100 == 0) return seconds + "." + std::to_string(rest / 100);
    // Keeps two decimals and cuts the rest: 1250 ms gives "1.25". Below 100 ms the extra zero
    // holds the place, so 1050 ms gives "1.05" and not "1.5".
    return seconds + (rest < 100 ? ".0" : ".") + std::to_string(rest / 10);
}

void Skill::paintSkillIcon(ClientInstance& client, int x, int y, DrawSurface& g) const {
    constexpr int size = 20;
    constexpr int overlayColour = 0x298861, refusedColour = 0x0D613E;
    constexpr int blinkPeriod = 6;
    if (skillTemplate)
        client.smallImages->drawSmallImage(g, skillTemplate->iconId, x, y, RegionTransform::none,
                                           DrawAnchors::CENTER);
    // A clock set back would make this negative and the cover taller than the icon, so it counts
    // as no time passed.
    const std::int64_t elapsed = std::max<std::int64_t>(0, client.now() - lastUseTime);
    // Also keeps a cooldown of zero away from the division below.
    if (elapsed >= cooldownMs) return;
    g.setColorAlpha(overlayColour, 0.7F);
    // Shows the refused colour in the last 3 of every 6 steps.
    if (notReady && client.stepClock->stepCounter % blinkPeriod >= blinkPeriod / 2) g.setColor(refusedColour);
    // The cover recedes from the top: 1500 of 6000 ms moves its upper edge down by 5 and leaves 15
    // of the 20 pixels.
    const int passed = static_cast<int>(size * elapsed / cooldownMs);
    g.fillRect(x - size / 2, y - size / 2 + passed, size, size - passed);
    paintCooldownSeconds(client, g, x, y, cooldownMs - elapsed);
}

void Skill::paintCooldownSeconds(ClientInstance& client, DrawSurface& g, int x, int y,
                                 std::int64_t remainingMs) {
    client.fonts->font(10).drawString(g, cooldownText(remainingMs), x + 1, y - 5, alignCentre);
}

/// Seconds with at most one decimal; a half is rounded to the even one.
std::string Skill::cooldownText(std::int64_t remainingMs) {
    // Whole seconds go without a decimal: 2000 gives "2", while 1960 rounds up to "2.0".
    if (remainingMs % 1000 == 0) return std::to_string(remainingMs / 1000);
    std::int64_t tenths = remainingMs / 100;
    const std::int64_t rest = remainingMs % 100;
    // An exact half goes to the even tenth: 1250 gives "1.2" and 1350 gives "1.4".
    if (rest > 50 || (rest == 50 && tenths % 2 == 1)) ++tenths;
    return std::to_string(tenths / 10) + "." + std::to_string(tenths % 10);
}
