/*
 * Paints a monster from its world position: the shadow first, then the body, then the health bar
 * if the player has it in focus. The body is either a frame of the template or a still image. A
 * monster held by a skill takes a shorter path and is drawn at its held place without shadow or
 * bar. Painting also moves the bar's trail on, so it depends on how often paint() runs.
 */
#include <algorithm>

#include "gfx/draw_anchors.h"
#include "gfx/draw_surface.h"
#include "gfx/image.h"
#include "gfx/moved_origin.h"
#include "gfx/region_transform.h"
#include "gfx/small_image_source.h"
#include "host/backdrop.h"
#include "host/canvas_controller.h"
#include "host/client_instance.h"
#include "screens/world_screen.h"
#include "world/character.h"
#include "world/character_shared.h"
#include "world/frame_image.h"
#include "world/ground_shadow.h"
#include "world/map_background.h"
#include "world/monster.h"
#include "world/monster_template.h"

namespace {

constexpr int standsOnGround = 2;  // how a frame is lifted

}  // namespace

bool Monster::isVisibleInView() const {
    const WorldScreen& world = *client.world;
    const MonsterTemplate* kind = getTemplate();
    // y is the bottom of the body, so 30 pixels below the view its upper part may still show: with
    // the camera at 200 and a height of 300, y counts up to 530.
    const int right = world.camera.x + world.view.width, bottom = world.camera.y + world.view.height + 30;
    return x >= world.camera.x && x <= right && y >= world.camera.y && y <= bottom && kind && kind->frames &&
           kind->frames->image && state != MonsterState::Gone;
}

void Monster::paint(DrawSurface& g) {
    if (hidden) return;
    const MonsterTemplate* kind = getTemplate();
    const auto paintFrame = [&](int atX, int atY) {
        // A held monster gets here without isVisibleInView(), so the template and its frames are
        // tested again.
        if (kind && kind->frames)
            kind->frames->paintFrameImage(g, curFrame, atX, atY, dir == 1 ? 0 : 1, standsOnGround);
    };
    if (heldBySkill) {
        if (stillImageOn)
            paintStillImage(g, heldX, heldY);
        else
            paintFrame(heldX, heldY);
        return;
    }
    if (snapToGround && state != MonsterState::Gone) paintShadow(g);
    if (!isVisibleInView()) return;
    // Such a dying monster is left out on one step in three.
    const bool blinks = state == MonsterState::Dying && ranged >= 1;
    if (!blinks || client.canvas->stepCounter % 3 != 0) {
        // Lives only to the end of this block; the health bar is painted after it.
        const MovedOrigin lowered(g, 0, client.backdrop->groundOffset);
        if (stillImageOn)
            paintStillImage(g, x, y + bobOffset - 9);
        else
            paintFrame(x, y + bobOffset);
    }
    const bool isFocused = client.characterShared->getMyCharacter()->focusMonster.get() == this;
    if (isFocused && state != MonsterState::Dying && hp > 0 && hpBarImage) paintFocusHpBar(g);
}

void Monster::paintStillImage(DrawSurface& g, int atX, int atY) {
    client.smallImages->drawSmallImage(g, stillImageId, atX, atY,
                                       dir == 1 ? RegionTransform::none : RegionTransform::mirrored,
                                       DrawAnchors::BOTTOM_HCENTER);
}

/// A white trail follows the bar down, faster and faster.
void Monster::paintFocusHpBar(DrawSurface& g) {
    constexpr int fastest = 3;
    const int fullWidth = hpBarImage->getWidth(), barHeight = hpBarImage->getHeight();
    const int fill = fullWidth * std::min(hpPercent, 100) / 100;
    int trail = fill;
    if (shownHpPercent >= hpPercent) {
        // With a width of 60, hpPercent 50, shownHpPercent 80 and a step of 1, the fill is 30 and
        // the trail 79 percent, or 47 pixels.
        const int shown = std::max(0, shownHpPercent - hpTrailStep);
        trail = fullWidth * std::min(shown, 100) / 100;
        shownHpPercent = std::max(hpPercent, shown);
        // The step grows on two of every six clock steps at most.
        if (client.canvas->stepCounter % 6 >= 4) hpTrailStep = std::min(fastest, hpTrailStep + 1);
    }
    const int left = x - fullWidth / 2, top = y - height - 5;
    g.drawImage(client.world->images.imgMarkGrey, left, top, DrawAnchors::TOP_LEFT);
    g.setColor(0xFFFFFF);
    // Painted before the fill, which covers it up to the present health.
    g.fillRect(left, top, trail, 2);
    g.drawRegion(hpBarImage, 0, 0, fill, barHeight, RegionTransform::none, left, top, DrawAnchors::TOP_LEFT);
}

void Monster::paintShadow(DrawSurface& g) {
    clipToGround(client, g, groundX, groundY);
    g.drawImage(client.map->shadowImage, groundX, groundY, DrawAnchors::CENTER);
    // The body is painted next on the same surface, so the shadow's clip mustn't stay.
    clipToView(client, g);
}
