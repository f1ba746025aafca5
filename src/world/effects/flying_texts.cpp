/*
 * Shows short-lived texts and sparks from two small fixed pools, in which a counter of -1 marks a
 * free slot. Adding takes the first free slot and is dropped when there is none. The update
 * methods move what is in use and free it when its time is over, while the paint methods change
 * nothing. resetSparks has to run before sparks can be seen, because it loads their images.
 */
#include "world/effects/flying_texts.h"

#include <algorithm>
#include <array>
#include <cstdlib>

#include "gfx/draw_anchors.h"
#include "gfx/draw_surface.h"
#include "gfx/game_font.h"
#include "gfx/image.h"
#include "gfx/picture_files.h"
#include "gfx/region_transform.h"
#include "gfx/text_keys.h"
#include "gfx/text_table.h"
#include "host/client_instance.h"
#include "world/scene.h"

namespace {

constexpr std::array flyingTextFonts = {25, 26, 27, 26, 28, 30, 26, 28, 27, 25, 29};  // by colour code

}  // namespace

// Only the sign of direction counts: below zero the text rises by 5 an update, otherwise it sinks
// by 5. dx is the sideways step per update.
void FlyingTexts::addFlyingText(const std::string& text, int x, int y, int dx, int direction, int colour) {
    constexpr int speed = 5, shortestWay = 10, sameColumn = 20;
    const auto slot = std::ranges::find(flyingTexts, -1, &FlyingText::travelled);
    if (slot == flyingTexts.end()) return;
    int limit = shortestWay;
    if (direction < 0) {  // what starts at the same place stops one above the other
        // A text takes the next height when one within 20 pixels sideways already has its own:
        // beside limits 10 and 20, met in that order, it gets 30.
        for (const FlyingText& other : flyingTexts)
            if (other.travelled != -1 && std::abs(x - other.x) <= sameColumn && other.limit == limit)
                limit += shortestWay;
    }
    *slot = {text, x, y, dx, direction < 0 ? -speed : speed, limit, 0, 0, colour};
}

void FlyingTexts::addLoss(std::int64_t damage, int x, int y, int colour) {
    addFlyingText("-" + std::to_string(damage), x, y, 0, -2, colour);
}

void FlyingTexts::addMiss(int x, int y, int colour) {
    addFlyingText(client.texts->text(textKey::miss), x, y, 0, -2, colour);
}

void FlyingTexts::updateFlyingTexts() {
    constexpr int restSteps = 25;
    for (FlyingText& text : flyingTexts) {
        if (text.travelled == -1) continue;
        // With limit 10 a text moves three times, as travelled goes 5, 10, 15 and must exceed the
        // limit. It then rests, and the 25th resting update resets the slot, whose default
        // travelled of -1 makes it free.
        if (text.travelled > text.limit) {
            if (++text.hold == restSteps) text = {};
            continue;
        }
        // Counts at least 1, so a text without vertical speed also comes to its end.
        text.travelled += std::max(1, std::abs(text.dy));
        text.x += text.dx;
        text.y += text.dy;
    }
}

void FlyingTexts::paintFlyingTexts(DrawSurface& g) {
    for (const FlyingText& slot : flyingTexts) {
        // A negative colour turns into a huge number here, so the one comparison with the size
        // rejects it too.
        const auto colour = static_cast<std::size_t>(slot.colour);
        if (slot.travelled == -1 || colour >= flyingTextFonts.size() ||
            !client.scene->isPointInView(slot.x, slot.y))
            continue;
        client.fonts->font(flyingTextFonts[colour]).drawString(g, slot.text, slot.x, slot.y, alignCentre);
    }
}

void FlyingTexts::resetSparks() {
    // Images already loaded are kept, and those that are missing are tried again on each call.
    for (std::size_t i = 0; i < sparkImages.size(); ++i)
        if (!sparkImages[i])
            sparkImages[i] = client.pictures->loadScaledImage("/e/sp" + std::to_string(i) + ".png");
    // Frees both slots, because a default spark has age -1.
    hitSparks = {};
}

bool FlyingTexts::addHitSpark(int x, int y, int direction) {
    const auto spark = std::ranges::find(hitSparks, -1, &HitSpark::age);
    // The new spark keeps the frame number left in the slot until its first update sets one.
    if (spark == hitSparks.end()) return false;
    *spark = {x, y, 0, spark->frame, direction};
    return true;
}

void FlyingTexts::updateHitSparks() {
    constexpr int lastAge = 5;
    for (HitSpark& spark : hitSparks) {
        if (spark.age == -1) continue;
        ++spark.age;
        spark.x += 4 * spark.dir;
        --spark.y;
        // Ages 1 to 5 give frames 0, 1, 1, 2, 2, and age 6 frees the slot. The frame must stay
        // within the three images, as painting looks it up with at().
        if (spark.age > lastAge)
            spark.age = -1;
        else
            spark.frame = spark.age / 2 % 3;
    }
}

void FlyingTexts::paintSparks(DrawSurface& g) {
    for (const HitSpark& spark : hitSparks) {
        if (spark.age == -1) continue;
        const ImagePtr& image = sparkImages.at(static_cast<std::size_t>(spark.frame));
        if (!image) continue;
        g.drawRegion(image, 0, 0, image->getWidth(), image->getHeight(),
                     spark.dir == 1 ? RegionTransform::none : RegionTransform::mirrored, spark.x, spark.y,
                     DrawAnchors::CENTER);
    }
}
