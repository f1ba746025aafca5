/*
 * Plays the animation of combining items, from the circling icons to the success or failure that
 * ends it. startCombineEffect sets the counters and locks input. While state is not none,
 * tickCombineEffect then goes through a delay, the circle until its loops are used up, and the
 * ending. Painting only reads what the ticks have left in combineEffect. Both endings must reach
 * endCombineEffect, which unlocks input again.
 */
#include <algorithm>
#include <string>
#include <vector>

#include "base/math_util.h"
#include "base/step_clock.h"
#include "gfx/draw_anchors.h"
#include "gfx/draw_surface.h"
#include "gfx/game_display.h"
#include "gfx/hud_images.h"
#include "gfx/moved_origin.h"
#include "gfx/picture_files.h"
#include "gfx/small_image_source.h"
#include "gfx/text_keys.h"
#include "gfx/text_table.h"
#include "host/client_instance.h"
#include "panels/game_panel.h"
#include "world/data/item.h"
#include "world/effects/drawable_effect.h"
#include "world/effects/effect_animation.h"
#include "world/map/backdrop.h"
#include "world/people/chat_hint_box.h"
#include "world/people/npc_character.h"
#include "world/people/npc_template.h"
#include "world/scene.h"

namespace {

constexpr int fullRadius = 90;
constexpr int stillKind = 3, everyItemKind = 4;  // kinds without an NPC
constexpr int endSteps = 10;

struct CombineMotion {
    int iconCount;  ///< -1: one for each item
    int angle;
    int loops;
};
// The kind is the index. Kind 0 puts 5 icons on the ring, the first at 90 degrees, for 2 loops.
constexpr CombineMotion combineMotions[] = {{5, 90, 2}, {2, 0, 1}, {7, 25, 1}, {1, 1, 4}, {-1, 25, 1}};

bool hasCombineNpc(const CombineEffect& effect) {
    return effect.kind < stillKind;
}

/// The items' pictures, as each kind of animation takes them.
void takeCombineIcons(CombineEffect& effect, const std::vector<ItemPtr>& items) {
    constexpr int stoneType = 14;
    effect.icons.clear();
    for (const ItemPtr& item : items) {
        // Empty places are skipped, so icons has no gaps but can be shorter than the list.
        if (!item || !item->itemTemplate) continue;
        const int icon = item->itemTemplate->iconId;
        // In kind 0 items of type 14 go to iconB and others to iconA. In kind 1 the first icon is
        // iconA and later ones are iconB. Where several items share a field, the last one stays.
        const bool isStone = effect.kind == 0 && item->itemTemplate->type == stoneType;
        const bool isSecond = effect.kind == 1 && !effect.icons.empty();
        (isStone || isSecond ? effect.iconB : effect.iconA) = icon;
        effect.icons.push_back(icon);
    }
}

void addCombineAnimation(GamePanel& panel, int effectId, int dx, int dy, int loops) {
    constexpr int overEverything = 4, playsPerLoop = 1;
    const CombineEffect& effect = panel.combineEffect;
    panel.client.effectAnimations->addEffect(
        std::make_shared<EffectAnimation>(panel.client, effectId, effect.centreX + dx, effect.centreY + dy,
                                          overEverything, loops, playsPerLoop));
}

// With state at none, tickCombineEffect does nothing more. The bag is rebuilt only if the panel is
// of the combine kind, and the kind with every item closes the panel at the end.
void endCombineEffect(GamePanel& panel, bool rebuildBag) {
    panel.combineEffect.state = CombineResult::none;
    panel.inputEnabled = true;
    if (rebuildBag && panel.kind == PanelKind::combine) panel.openSecondBag();
    if (panel.combineEffect.kind == everyItemKind) panel.closeNow();
}

void tickSuccess(GamePanel& panel) {
    constexpr int stepsShown = -50;
    CombineEffect& effect = panel.combineEffect;
    // This holds only on the first tick, since endCount leaves 10 right below. The 61st tick takes
    // it to -51 and ends the effect.
    if (effect.endCount == endSteps) {
        if (effect.kind == 2)
            addCombineAnimation(panel, 20, -3, 15, 2);
        else
            addCombineAnimation(panel, 21, -10, 25, 1);
        panel.combineNpcSay(effect.npcTemplateId, panel.client.texts->text(textKey::congratulations));
        effect.showInputs = false;
    }
    if (--effect.endCount < stepsShown) endCombineEffect(panel, hasCombineNpc(effect));
}

/// The icons fly apart.
void tickFailure(GamePanel& panel) {
    constexpr int radiusOfWords = 20, lastRadius = 300;
    CombineEffect& effect = panel.combineEffect;
    if (effect.endCount == endSteps) addCombineAnimation(panel, 22, -3, 25, 1);
    // The count stops at 0 and does not return to 10, so the animation above plays once.
    effect.endCount = std::max(0, effect.endCount - 1);
    if (effect.radius >= lastRadius && panel.client.stepClock->stepCounter % 20 == 0) {
        endCombineEffect(panel, true);
        return;
    }
    if (effect.radius < lastRadius) effect.radius += 10;
    // The ring closed at radius 0 and now grows by 10, so it is exactly 20 once, on the second
    // tick. The still kind starts from 90 and misses it, but has no NPC to speak anyway.
    if (effect.radius == radiusOfWords)
        panel.combineNpcSay(effect.npcTemplateId, panel.client.texts->text(textKey::betterLuck));
    panel.placeCombineIcons();
}

/// The circle closes and opens again; where it turns it waits for the step of the clock.
void changeCombineRadius(CombineEffect& effect, int step) {
    constexpr int radiusStep = 5;
    const bool mayTurn = step % 10 == 0;
    if (effect.shrinking && effect.radius >= 1) {
        effect.radius -= radiusStep;
    } else if (effect.shrinking && mayTurn) {
        effect.shrinking = false;
        // A loop is spent when the ring has closed, not when it is open again. With 2 loops it
        // closes, opens and closes, and the ending starts from radius 0.
        --effect.loops;
        effect.wait = 5;
        effect.endCount = endSteps;
    } else if (!effect.shrinking && effect.radius < fullRadius) {
        effect.radius += radiusStep;
    } else if (!effect.shrinking && mayTurn) {
        effect.shrinking = true;
        effect.wait = 10;
    }
}

void tickCircle(GamePanel& panel, int step) {
    constexpr int fastest = 39, slowest = 10;
    CombineEffect& effect = panel.combineEffect;
    if (effect.kind == stillKind) {
        // Nothing moves in this kind. Each clock step divisible by 10 plays the animation and uses
        // up one of the 4 loops.
        if (step % 10 == 0) {
            addCombineAnimation(panel, 21, -10, 25, 1);
            --effect.loops;
        }
    } else {
        // Starting at 1 and changing by 2, the speed stays odd: 39 still passes and becomes 41,
        // the highest, and on the way down 11 becomes 9 and stays there. It changes even while
        // wait holds the radius.
        if (step % 2 == 0 && effect.shrinking && effect.speed <= fastest) effect.speed += 2;
        if (step % 2 == 0 && !effect.shrinking && effect.speed > slowest) effect.speed -= 2;
        if (effect.wait == 0) changeCombineRadius(effect, step);
        // placeCombineIcons moves angle on with each icon, so every tick starts again from
        // baseAngle.
        effect.baseAngle = effect.angle = MathUtil::wrapAngle(effect.baseAngle - effect.speed);
        panel.placeCombineIcons();
    }
    if (step % 20 != 0) return;
    DrawableEffectLists& effects = *panel.client.drawableEffects;
    if (effect.kind != stillKind) effects.spawnTimedEffect(132, effect.centreX, effect.centreY, 2);
    effects.spawnTimedEffect(114, effect.centreX, effect.centreY + 20, 2);
}

// Painting

void paintCombineIcon(const GamePanel& panel, DrawSurface& g, int icon, int x, int y) {
    if (icon != -1) panel.client.smallImages->drawSmallImage(g, icon, x, y, 0, DrawAnchors::CENTER);
}

void paintCombineIcons(const GamePanel& panel, DrawSurface& g) {
    const CombineEffect& effect = panel.combineEffect;
    const auto atCentre = [&](int icon) { paintCombineIcon(panel, g, icon, effect.centreX, effect.centreY); };
    if (effect.kind == 0) atCentre(effect.iconA);
    // After a success the result replaces the ring, except in kind 0, which keeps the iconA drawn
    // above.
    if (!effect.showInputs) {
        if (effect.kind != 0) atCentre(effect.resultIcon);
        return;
    }
    if (effect.kind == stillKind) {
        atCentre(effect.iconA);
        return;
    }
    for (std::size_t i = 0; i < effect.places.size(); ++i) {
        const bool isSecond = effect.kind == 0 || (effect.kind == 1 && i == 1);
        // In the kind with every item, places was sized from icons, so i fits both.
        const int icon = effect.kind == everyItemKind ? effect.icons[i]
                         : isSecond                   ? effect.iconB
                                                      : effect.iconA;
        paintCombineIcon(panel, g, icon, effect.places[i].x, effect.places[i].y);
    }
}

void paintCombineFlare(const GamePanel& panel, DrawSurface& g, int dx) {
    // Drawing on every fourth clock step makes the flare flicker.
    if (panel.client.stepClock->stepCounter % 4 == 0)
        g.drawImage(panel.client.pictures->flare, panel.combineEffect.centreX + dx,
                    panel.combineEffect.centreY + 15, DrawAnchors::BOTTOM_HCENTER);
}

void paintCombineNpcs(const GamePanel& panel, DrawSurface& g) {
    const ClientInstance& client = panel.client;
    const Camera& camera = client.scene->camera;
    // The NPCs have world coordinates, so the origin is shifted by the camera before they and
    // their chat boxes are painted.
    const MovedOrigin inWorld(g, -camera.x, -camera.y);
    for (const NpcPtr& npc : client.scene->npcs) {
        if (!npc->npcTemplate || npc->npcTemplate->id != panel.combineEffect.npcTemplateId) continue;
        npc->paint(g);
        if (npc->chatBubble)
            npc->chatBubble->paintChatHintBox(
                g, npc->x, npc->y - npc->height - client.backdrop->groundOffset - ChatHintBox::nameRoom,
                npc->dir);
    }
}

}  // namespace

void GamePanel::startCombineEffect(int effectKind) {
    CombineEffect& effect = combineEffect;
    const int lastKind = static_cast<int>(std::size(combineMotions)) - 1;
    effect.kind = std::clamp(effectKind, 0, lastKind);
    // The icons must be taken before they are counted, since a count of -1 stands for their
    // number.
    takeCombineIcons(effect, combineList);

    const CombineMotion& motion = combineMotions[effect.kind];
    effect.iconCount = motion.iconCount == -1 ? static_cast<int>(effect.icons.size()) : motion.iconCount;
    effect.angle = effect.baseAngle = motion.angle;
    effect.loops = motion.loops;
    // 5 icons stand 72 degrees apart and 7 stand 51, rounded down. The test avoids a division by
    // zero when no item gave an icon.
    effect.angleStep = effect.iconCount > 0 ? 360 / effect.iconCount : 0;
    effect.radius = fullRadius;
    effect.speed = 1;
    effect.shrinking = effect.showInputs = true;
    effect.ending = false;
    // delay and wait run down together, so the ring starts to turn on the 10th tick and to close
    // on the 30th.
    effect.delay = 10;
    effect.wait = 30;
    effect.endCount = endSteps;
    inputEnabled = false;
    effect.places.assign(static_cast<std::size_t>(effect.iconCount), {});
    placeCombineIcons();
    combineNpcSay(effect.npcTemplateId, client.texts->text(textKey::spell));
}

void GamePanel::tickCombineEffect() {
    CombineEffect& effect = combineEffect;
    if (effect.state == CombineResult::none) return;
    effect.delay = std::max(0, effect.delay - 1);
    effect.wait = std::max(0, effect.wait - 1);
    if (effect.delay > 0) return;

    const int step = client.stepClock->stepCounter;
    // state can already hold the result while the circle runs; it is acted on only once ending is
    // set, which waits for a clock step divisible by 20.
    if (effect.ending)
        effect.state == CombineResult::success ? tickSuccess(*this) : tickFailure(*this);
    else if (effect.loops > 0)
        tickCircle(*this, step);
    else
        effect.ending = step % 20 == 0;
}

void GamePanel::placeCombineIcons() {
    CombineEffect& effect = combineEffect;
    for (CombineEffect::IconPlace& place : effect.places) {
        effect.angle = MathUtil::wrapAngle(effect.angle);
        // The division treats 1024 as a sine of one. y grows downwards, so the sine is subtracted:
        // with radius 90 and angle 90 the first icon is 90 above the centre, and the others follow
        // clockwise.
        const int sine = effect.radius * MathUtil::sinDeg(effect.angle) / 1024;
        const int cosine = effect.radius * MathUtil::cosDeg(effect.angle) / 1024;
        place = {.x = effect.centreX + cosine, .y = effect.centreY - sine};
        effect.angle -= effect.angleStep;
    }
}

void GamePanel::combineNpcSay(int npcTemplateId, const std::string& text) {
    if (!hasCombineNpc(combineEffect)) return;
    for (const NpcPtr& npc : client.scene->npcs)
        if (npc->npcTemplate && npc->npcTemplate->id == npcTemplateId) npc->sayChat(text, chatLine::atOnce);
}

void GamePanel::paintCombineEffect(DrawSurface& g) {
    // The dark picture has to start in the corner of the screen, and centreX and centreY count
    // from there too.
    g.resetOrigin();
    if (!client.display->lowGraphics)
        g.drawImageScaled(client.hudImages->darkSkyImage, 0, 0, client.display->screenWidth,
                          client.display->screenHeight);
    paintCombineScene(g);
    // This flare lies over the timed effects of the scene, and the icons come on top of it.
    paintCombineFlare(*this, g, 0);
    paintCombineIcons(*this, g);
}

void GamePanel::paintCombineScene(DrawSurface& g) {
    if (hasCombineNpc(combineEffect)) paintCombineNpcs(*this, g);
    for (const int dx : {-5, 5, 0}) paintCombineFlare(*this, g, dx);
    const std::vector<DrawableEffectPtr>& effects = client.drawableEffects->timedEffectList;
    // The copied pointer keeps an effect alive while it paints, and the size is read again in each
    // pass, so the loop holds even if painting changes the list.
    for (std::size_t i = 0; i < effects.size(); ++i) DrawableEffectPtr(effects[i])->paint(g);
}
