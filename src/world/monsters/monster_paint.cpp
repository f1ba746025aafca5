/*
 * Draws a monster from the state its update left: shadow first, then the figure, then the HP bar
 * if the player has it in focus. A monster held by a skill takes a short path with the figure
 * alone at its held position. Painting also changes state, as the white trail behind the bar moves
 * on each time the bar is drawn, so a second paint in one step would speed it up.
 */
#include <algorithm>

#include "base/step_clock.h"
#include "gfx/draw_anchors.h"
#include "gfx/draw_surface.h"
#include "gfx/hud_images.h"
#include "gfx/image.h"
#include "gfx/moved_origin.h"
#include "gfx/region_transform.h"
#include "gfx/small_image_source.h"
#include "host/client_instance.h"
#include "world/effects/frame_image.h"
#include "world/map/backdrop.h"
#include "world/map/map_tiles.h"
#include "world/monsters/monster.h"
#include "world/monsters/monster_template.h"
#include "world/people/character.h"
#include "world/people/ground_shadow.h"
#include "world/people/players.h"
#include "world/scene.h"

bool Monster::isVisibleInView() const {
    const Camera& camera = client.scene->camera;
    const MonsterTemplate* kind = getTemplate();
    // The 30 extra pixels keep a monster painted while its feet are just below the view.
    const int right = camera.x + client.scene->view.width, bottom = camera.y + client.scene->view.height + 30;
    return x >= camera.x && x <= right && y >= camera.y && y <= bottom && kind && kind->frames &&
           kind->frames->image && state != MonsterState::Gone;
}

void Monster::paint(DrawSurface& g) {
    if (hidden) return;
    const MonsterTemplate* kind = getTemplate();
    const FrameImage* frames = kind ? kind->frames.get() : nullptr;
    if (heldBySkill) return paintFigure(g, frames, curFrame, heldX, heldY, 0);
    if (snapToGround && state != MonsterState::Gone) paintShadow(g);
    if (!isVisibleInView()) return;
    // In the Dying state `ranged` counts the ticks left on the ground, so the figure skips every
    // third step only after it has landed.
    const bool blinks = state == MonsterState::Dying && ranged >= 1;
    if (!blinks || client.stepClock->stepCounter % 3 != 0) {
        const MovedOrigin lowered(g, 0, client.backdrop->groundOffset);
        paintFigure(g, frames, curFrame, x, y + bobOffset, 9);
    }
    const bool isFocused = client.players->getMyCharacter()->focusMonster.get() == this;
    if (isFocused && state != MonsterState::Dying && hp > 0 && hpBarImage) paintFocusHpBar(g);
}

// `stillLift` raises only the still image; frames are drawn at `atY` unchanged.
void Monster::paintFigure(DrawSurface& g, const FrameImage* frames, int shownFrame, int atX, int atY,
                          int stillLift) {
    constexpr int standsOnGround = 2;
    const bool looksRight = dir == 1;
    if (stillImageOn)
        client.smallImages->drawSmallImage(g, stillImageId, atX, atY - stillLift,
                                           looksRight ? RegionTransform::none : RegionTransform::mirrored,
                                           DrawAnchors::BOTTOM_HCENTER);
    else if (frames)
        frames->paintFrameImage(g, shownFrame, atX, atY, looksRight ? 0 : 1, standsOnGround);
}

/// The trail follows the bar down, faster and faster.
int Monster::followWithTrail(int barWidth, int& trailStep) {
    constexpr int fastest = 3;
    if (shownHpPercent < hpPercent) return barWidth * std::min(hpPercent, 100) / 100;
    // With 80 shown, 50 real, a step of 2 and a width of 50, the trail drops to 78 and is 39
    // pixels wide.
    const int shown = std::max(0, shownHpPercent - trailStep);
    shownHpPercent = std::max(hpPercent, shown);
    if (client.stepClock->stepCounter % 6 >= 4) trailStep = std::min(fastest, trailStep + 1);
    return barWidth * std::min(shown, 100) / 100;
}

void Monster::paintFocusHpBar(DrawSurface& g) {
    const int fullWidth = hpBarImage->getWidth(), left = x - fullWidth / 2, top = y - height - 5;
    // The order matters: the HP strip covers the trail, so only the part lost lately shows white.
    g.drawImage(client.hudImages->imgMarkGrey, left, top, DrawAnchors::TOP_LEFT);
    g.setColor(0xFFFFFF);
    g.fillRect(left, top, followWithTrail(fullWidth, hpTrailStep), 2);
    g.drawRegion(hpBarImage, 0, 0, fullWidth * std::min(hpPercent, 100) / 100, hpBarImage->getHeight(),
                 RegionTransform::none, left, top, DrawAnchors::TOP_LEFT);
}

void Monster::paintShadow(DrawSurface& g) {
    clipToGround(client, g, groundX, groundY);
    g.drawImage(client.map->shadowImage, groundX, groundY, DrawAnchors::CENTER);
    // Ends the ground clip, or the figure drawn next would be cut by it too.
    clipToView(client, g);
}
