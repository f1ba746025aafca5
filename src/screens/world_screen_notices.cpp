/*
 * Puts short-lived things on the screen and places the info box. Flying texts and hit sparks live
 * in slot tables where -1 marks a free slot, so adding one means reusing a slot, and nothing is
 * added when the table is full. Skill effects take another path: each is created here and handed
 * to the client's shared effect list.
 */
#include "screens/world_screen.h"

#include <algorithm>
#include <cstdlib>

#include "base/not_built.h"
#include "host/canvas_controller.h"
#include "host/client_instance.h"
#include "world/character.h"
#include "world/map_background.h"
#include "world/skill_effect.h"
#include "world/skill_effect_list.h"

// A negative direction gives a negative speed, so the text rises; zero or more makes it sink. With
// no free slot the text is dropped silently.
void WorldScreen::addFlyingText(const std::string& text, int x, int y, int dx, int direction, int colour) {
    constexpr int speed = 5, shortestWay = 10, sameColumn = 20;
    const auto slot = std::ranges::find(flyingTexts, -1, &FlyingText::travelled);
    if (slot == flyingTexts.end()) return;
    // Texts that sink keep this shortest way; only rising ones are stacked.
    int limit = shortestWay;
    if (direction < 0) {  // what starts at the same place stops one above the other
        // One pass in slot order, raising the limit at each live text within 20 pixels that
        // already has it: neighbours with limits 10 and 20, met in that order, give the new text
        // 30. Free slots are skipped because they still hold the limit of their last text.
        for (const FlyingText& other : flyingTexts)
            if (other.travelled != -1 && std::abs(x - other.x) <= sameColumn && other.limit == limit)
                limit += shortestWay;
    }
    *slot = {text, x, y, dx, direction < 0 ? -speed : speed, limit, 0, 0, colour};
}

// The slot keeps its frame from its previous use while the other fields are overwritten. False
// tells the caller that every slot was taken and no spark was added.
bool WorldScreen::addHitSpark(int x, int y, int direction) {
    const auto spark = std::ranges::find(hitSparks, -1, &HitSpark::age);
    if (spark == hitSparks.end()) return false;
    *spark = {x, y, 0, spark->frame, direction};
    return true;
}

// Order matters: the fixed small size comes first, then centring with that size, then the touch
// adjustments, and last the limits on y, which must see the final value.
void WorldScreen::setInfoBoxSize(int width, int height) {
    constexpr int lowHeight = 208;
    const CanvasController& canvas = *client.canvas;
    // The requested size is ignored on these small screens.
    if (canvas.screenWidth == 128 || canvas.screenHeight <= lowHeight) width = 126, height = 160;
    infoBox.width = width;
    infoBox.height = height;
    // Centred in the view: with a half width of 160, a box 200 wide starts at x 60.
    infoBox.x = view.halfWidth - width / 2;
    infoBox.y = view.halfHeight - height / 2;
    if (canvas.isTouch && canvas.screenHeight <= 240) {
        infoBox.y -= 10;
        // The wide box is used only while this screen is the current one. It replaces even the 126
        // set above but leaves the height alone, and 155 is half of 310, which keeps it centred.
        if (!canvas.narrowScreen && canvas.currentScreen == this) {
            infoBox.width = 310;
            infoBox.x = view.width / 2 - 155;
        }
    }
    // Screens up to 208 high may have the box start 10 above the top edge, taller ones may not. On
    // a touch screen 240 high with half height 120, a box of height 250 comes to -5, then -15, and
    // ends at 0.
    infoBox.y = std::max(infoBox.y, canvas.screenHeight > lowHeight ? 0 : -10);
    // At exactly 208 the stricter limit of 10 overrides the -10 just allowed.
    if (canvas.screenHeight == lowHeight) infoBox.y = std::max(infoBox.y, 10);
}

void WorldScreen::refreshWaterImages() {
    client.map->loadWaterImages();
}

int WorldScreen::getTaskMapId() const {
    NOT_BUILT();
}

void WorldScreen::addTickerText(const std::string&) {
    NOT_BUILT();
}

void WorldScreen::startNumberSpin(const std::string&, const std::string&) {
    NOT_BUILT();
}

void WorldScreen::setSpinText(const std::string&) {
    NOT_BUILT();
}

void WorldScreen::showNoticePopup(const std::string&) {
    NOT_BUILT();
}

void WorldScreen::paintLifeRows(DrawSurface&, int, int, int, int, int, int) {
    NOT_BUILT();
}

// Same as the call with a grade, which is fixed at 0 here.
void WorldScreen::addServerEffect(int type, int variant, int look, int x, int y, int depth, int facing,
                                  int duration, const SkillTargets& targets) {
    addServerEffectWithKind(type, variant, look, x, y, depth, facing, duration, targets, 0);
}

void WorldScreen::addServerEffectWithKind(int type, int variant, int look, int x, int y, int depth,
                                          int facing, int duration, const SkillTargets& targets, int grade) {
    client.skillEffects->addSkillEffect(std::make_shared<SkillEffect>(
        client, type, variant, look, x, y, depth, facing, duration, targets, grade));
}

// The effect is given the result of cloneCaster() instead of the caster reference, while the
// target is passed as a shared pointer and so stays the same object.
void WorldScreen::addCasterEffect(int type, int variant, int look, const Character& caster,
                                  const std::shared_ptr<SkillObject>& target, int depth, int duration,
                                  int spread, int grade) {
    client.skillEffects->addSkillEffect(std::make_shared<SkillEffect>(
        client, type, variant, look, caster.cloneCaster(), target, depth, duration, spread, grade));
}
