/*
 * Works out where the camera stands, which tiles it shows and where the buttons lie. initLayout
 * does it all when a map view starts, and updateCamera then moves the camera toward its target.
 * The screen's measures are computed first, because the camera, the tile window and the buttons
 * read them from the shared scene. The tile window follows from the camera, so it is updated after
 * each move.
 */
#include <algorithm>

#include "base/math_util.h"
#include "base/record_names.h"
#include "base/record_store.h"
#include "gfx/game_display.h"
#include "host/client_instance.h"
#include "screens/world/analog_pad.h"
#include "screens/world/world_screen.h"
#include "ui/dialogs.h"
#include "ui/panel_base.h"
#include "ui/text_prompt.h"
#include "world/map/map_tiles.h"
#include "world/monsters/monster_captcha.h"
#include "world/people/character.h"
#include "world/people/players.h"
#include "world/scene.h"

namespace {

constexpr int tileUnits = MapBackground::tileSize;

// Whole-number division drops fractions: 320 by 240 gives twoThirdsHeight 160, sixthWidth 53 and
// heightLess120 120.
ViewMetrics metricsOf(int width, int height) {
    return {
        .width = width,
        .height = height,
        .halfWidth = width / 2,
        .halfHeight = height / 2,
        .twoThirdsHeight = 2 * height / 3,
        .sixthWidth = width / 6,
        .heightLess120 = height - 120,
        .bottomBarHeight = 39,
    };
}

void placeTouchButtons(WorldScreen& world) {
    const int width = world.client.scene->view.width, height = world.client.scene->view.height;
    const bool isSmall = width <= 240, isLarge = width >= 450;
    // The fire and focus buttons hang from this, so it is set first. At 320 by 240 it is 152,
    // which puts fire at (265, 187) and focus at (283, 151).
    world.rightColumnY = height - 88;
    world.chatButton = isSmall ? ScreenPoint{width - 35, 5} : ScreenPoint{width - 40, 2};
    world.fireButton = {width - 55, world.rightColumnY + 35};
    world.focusButton = {width - 37, world.rightColumnY - 1};
    if (!isLarge) return;
    world.fireButton.x -= 10;
    world.fireButton.y -= 5;
    world.focusButton.x -= 10;
    world.focusButton.y -= 12;
}

/// More than five slots stand in two rows, the second half above the first.
void placeSlots(SkillBar& bar) {
    constexpr int oneRow = 5, rowHeight = 32;
    const int count = static_cast<int>(bar.slotX.size());
    for (int i = 0; i < count; ++i) {
        // With ten slots of size 40, slot 7 is above, at x 40 * (7 - 5) = 80 and 32 over the bar.
        // An odd count puts the extra slot in the upper row.
        const bool isAbove = count > oneRow && i >= count / 2;
        const auto slot = static_cast<std::size_t>(i);
        // slotX leaves out bar.x, while slotY includes bar.y.
        bar.slotX[slot] = bar.slotSize * (isAbove ? i - count / 2 : i);
        bar.slotY[slot] = isAbove ? bar.y - rowHeight : bar.y;
    }
}

}  // namespace

void WorldScreen::initLayout(int startX, int startY) {
    Camera& camera = client.scene->camera;
    TileWindow& tiles = client.scene->tiles;
    ViewMetrics& view = client.scene->view;
    const MapBackground& map = *client.map;
    const Character& player = *client.players->getMyCharacter();
    view = metricsOf(client.display->screenWidth, client.display->screenHeight);
    // The spare tiles cover those cut by the view's edges; a width that is no multiple of the tile
    // gets one more.
    tiles.across = view.width / tileUnits + 2 + (view.width % tileUnits != 0);
    tiles.down = view.height / tileUnits + 2;

    camera.maxX = tileUnits * (map.mapWidth - 1) - view.width;
    camera.maxY = tileUnits * (map.mapHeight - 1) - view.height;
    // Only -1 for both means to start at the player.
    const bool atPlayer = startX == -1 && startY == -1;
    const int startLeft = atPlayer ? player.x - view.halfWidth : startX - view.heightLess120;
    // Shows more of what lies ahead: at x 500 in a view 320 wide, facing right, the camera starts
    // at 500 - 160 + 53 = 393.
    camera.x = startLeft + player.dir * view.sixthWidth;
    camera.y = (atPlayer ? player.y : startY) - view.twoThirdsHeight;
    keepCameraInMap();
    // Copied after the limits are applied, so that the camera starts at rest and does not drift
    // toward a point outside the map.
    camera.targetX = camera.x;
    camera.targetY = camera.y;
    updateTileWindow();

    client.textPrompt->listener = this;
    client.textPrompt->setupCommands();
    if (client.display->isTouch) placeTouchButtons(*this);
    // Must follow placeTouchButtons, since analog mode moves the fire and focus buttons again.
    layoutSkillButtons();
    client.monsterCaptcha->keyPitch = view.width < 201 ? 30 : 40;
    const int viewChat = client.records->loadInt(recordName::showsWorldChat);
    // Both -1 and 1 show the chat; any other stored value hides it.
    client.dialogs->panel->viewChat = viewChat == -1 || viewChat == 1;
}

void WorldScreen::updateCamera() {
    Camera& camera = client.scene->camera;
    if (camera.frozen) return;
    if (camera.x != camera.targetX || camera.y != camera.targetY) {
        easeToward(camera.targetX, camera.x, camera.remX);
        easeToward(camera.targetY, camera.y, camera.remY);
        // Limits the position but not the target, so with a target beyond the edge the camera
        // stays at the edge.
        keepCameraInMap();
    }
    updateTileWindow();
    touchScroller.applyMomentum();
}

/// A map narrower than the view leaves the camera beyond its left edge. Before the first map only the
/// backdrop is looked at, and nothing ends it.
void WorldScreen::keepCameraInMap() {
    Camera& camera = client.scene->camera;
    constexpr int leastX = 24;  // the outermost column is never in view
    camera.x = std::max(camera.x, leastX);
    camera.y = std::max(camera.y, 0);
    if (client.map->mapWidth == 0) return;
    // The upper limit comes last and wins over the lower: with maxX at -40, x is first raised to
    // 24 and then set to -40.
    camera.x = std::min(camera.x, camera.maxX);
    camera.y = std::min(camera.y, camera.maxY);
}

void WorldScreen::updateTileWindow() {
    const Camera& camera = client.scene->camera;
    TileWindow& tiles = client.scene->tiles;
    // Starts one column before the camera's, but not below 0, which also covers a camera left of
    // the map.
    tiles.colFrom = std::max(0, camera.x / tileUnits - 1);
    tiles.colTo = tiles.colFrom + tiles.across;
    tiles.rowFrom = std::max(0, camera.y / tileUnits);
    tiles.rowTo = std::min(camera.y / tileUnits + tiles.down, client.map->mapHeight - 1);
}

void WorldScreen::layoutSkillButtons() {
    skillBar.slotX.assign(skillSlotCount, 0);
    skillBar.slotY.assign(skillSlotCount, 0);
    if (client.display->screenWidth <= 320) {
        skillBar.slotSize = 30;
        skillBar.x = client.scene->view.halfWidth - skillBar.slotSize * skillSlotCount / 2 - 25;
        skillBar.y = client.scene->view.height - 36;
    } else {
        skillBar.slotSize = 40;
        skillBar.x = 10;
        skillBar.y = client.display->screenHeight - 33;
    }
    beanButton = {skillBar.slotSize * skillSlotCount, skillBar.y};
    if (client.display->isTouch) {
        // Touch replaces the bar's place chosen above but keeps the slot size, 30 or 40, unless a
        // large pad changes it.
        skillBar.x = 17;
        skillBar.y = client.display->screenHeight - 40;
        beanButton = client.analogPad->sizeSmall && analogMode
                         ? ScreenPoint{skillBar.slotSize * skillSlotCount, client.display->screenHeight - 40}
                         : ScreenPoint{client.display->screenWidth - 45, client.display->screenHeight - 45};
        layoutAnalogButtons();
    }
    // Last, because the analog layout may change the slot size that the offsets are made from.
    placeSlots(skillBar);
}

void WorldScreen::layoutAnalogButtons() {
    // Without analog mode the fire and focus buttons stay where placeTouchButtons put them.
    if (!analogMode) return;
    const AnalogPad& pad = *client.analogPad;
    fireButton = {client.display->screenWidth - 45, client.display->screenHeight - 45};
    focusButton = {client.display->screenWidth - 45, client.display->screenHeight - 90};
    if (pad.sizeLarge) {
        skillBar.slotSize = 35;
        skillBar.x = pad.zoneRight + 20;
    }
    // The bean button was given the same corner as fire. At width 480 fire is at x 435, so the
    // bean moves to 390.
    if (pad.sizeLarge || pad.sizeMedium) beanButton.x = fireButton.x - 45;
}
