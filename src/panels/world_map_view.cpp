/*
 * Shows the picture of the current planet with the player's head, the blinking goal of the task
 * and the name of the map pointed at. prepareWorldMap loads the picture and centres it on the
 * current map, updateWorldMap moves it by keys or dragging, and paintWorldMap draws it shifted by
 * the scroll. Cursor, taps and the current marker are kept as places on the unscrolled picture
 * plus the list's corner, so they compare directly. Scroll values may be out of range until
 * updateWorldMap clamps them at its end.
 */
#include <algorithm>
#include <cstdlib>
#include <span>
#include <string>

#include "base/logger.h"
#include "base/step_clock.h"
#include "base/system_util.h"
#include "gfx/draw_anchors.h"
#include "gfx/draw_surface.h"
#include "gfx/game_display.h"
#include "gfx/game_font.h"
#include "gfx/hud_images.h"
#include "gfx/moved_origin.h"
#include "gfx/picture_files.h"
#include "gfx/region_transform.h"
#include "gfx/small_image_source.h"
#include "gfx/text_keys.h"
#include "gfx/text_table.h"
#include "host/client_instance.h"
#include "panels/game_panel.h"
#include "panels/list_rows.h"
#include "panels/panel_shared.h"
#include "panels/task_hint.h"
#include "panels/world_map_markers.h"
#include "screens/world/world_screen.h"
#include "ui/controls.h"
#include "ui/key_map.h"
#include "world/data/game_data_records.h"
#include "world/map/map_tiles.h"
#include "world/people/character.h"
#include "world/people/notice_controller.h"
#include "world/people/players.h"
#include "world/scene.h"

namespace {

// The scroll limits come from these numbers, not from the loaded image, so a picture of another
// size would need them changed.
constexpr int mapPictureWidth = 250;
constexpr int mapPictureHeight = 220;

std::span<const WorldMapMarker> markersOf(const ClientInstance& client) {
    const int region = client.map->regionId;
    // A region without a table gives an empty span, so lookups find nothing instead of reading
    // past the array.
    return region >= 0 && region < std::ssize(worldMapMarkers)
               ? worldMapMarkers[static_cast<std::size_t>(region)]
               : std::span<const WorldMapMarker>();
}

const WorldMapMarker* markerOfMap(const ClientInstance& client, int mapId) {
    const std::span<const WorldMapMarker> markers = markersOf(client);
    const auto found = std::ranges::find(markers, mapId, &WorldMapMarker::mapId);
    return found == markers.end() ? nullptr : &*found;
}

/// Where the task leads. A goal on another planet is reached from the fifth place of this one.
const WorldMapMarker* taskMarker(const ClientInstance& client) {
    constexpr std::size_t gateway = 4;
    const int goal = client.scene->getTaskMapId();
    if (goal == -1) return nullptr;
    // On the first planet a goal of map 7 has no marker, so the fifth entry, map 24 at 61, 88, is
    // returned.
    if (const WorldMapMarker* marker = markerOfMap(client, goal)) return marker;
    const std::span<const WorldMapMarker> markers = markersOf(client);
    return gateway < markers.size() ? &markers[gateway] : nullptr;
}

void paintMapName(const ClientInstance& client, DrawSurface& g, const std::string& name, int x, int y,
                  int leftBelow) {
    constexpr int rightFrom = 220;
    // Near the borders the name grows inwards: with leftBelow 41, the text starts at an x of 30,
    // is centred on 120 and ends at 220.
    const TextAlign align = x < leftBelow ? alignLeft : x >= rightFrom ? alignRight : alignCentre;
    client.fonts->font(4).drawStringEdged(g, name, x, y, align);
}

/// The map under the cursor, or under the last tap.
void paintPointedMap(const GamePanel& panel, DrawSurface& g) {
    constexpr int reach = 15;
    const ClientInstance& client = panel.client;
    const GamePanel::WorldMapView& view = panel.worldMap;
    const bool byTap = client.display->isTouch;
    const ImagePtr& hand = client.hudImages->handCursorImage;
    if (byTap && view.dragActive) return;
    if (!byTap) g.drawImage(hand, view.cursorX, view.cursorY, DrawAnchors::TOP_RIGHT);

    const int pointX = byTap ? view.tapX : view.cursorX, pointY = byTap ? view.tapY : view.cursorY;
    for (const WorldMapMarker& marker : markersOf(client)) {
        const int x = panel.listX + marker.x, y = panel.listY + marker.y;
        // The reach makes a square of 15 pixels to either side, and the first marker in table
        // order inside it ends the search, named or not.
        if (std::abs(pointX - x) > reach || std::abs(pointY - y) > reach) continue;
        if (byTap) g.drawImage(hand, x, y, DrawAnchors::TOP_RIGHT);
        const auto map = static_cast<std::size_t>(marker.mapId);
        const bool isNamed = marker.mapId == client.map->mapId;  // above the player's head
        if (!isNamed && map < client.map->mapNames.size())
            paintMapName(client, g, client.map->mapNames[map], x, y - 12, byTap ? 31 : 21);
        return;
    }
}

/// Arrows at the edges of the list lead to a marker that is scrolled out of view.
void paintArrowsTo(const GamePanel& panel, DrawSurface& g, const WorldMapMarker& goal) {
    const GamePanel::WorldMapView& view = panel.worldMap;
    const int x = panel.listX, y = panel.listY, width = panel.listW, height = panel.listH;
    const int goalX = goal.x + x;
    // The two axes are tested apart, so a goal beyond a corner gets two arrows.
    if (goalX < view.scrollX)
        paintArrow(panel, g, RegionTransform::rot90, x + 5, y + height / 2 - 4, DrawAnchors::TOP_LEFT);
    if (goalX > view.scrollX + width)
        paintArrow(panel, g, RegionTransform::rot270, x + width - 5, y + height / 2 - 4,
                   DrawAnchors::TOP_RIGHT);
    if (goal.y < view.scrollY)
        paintArrow(panel, g, RegionTransform::flipped, x + width / 2, y + 5, DrawAnchors::TOP_HCENTER);
    if (goal.y > view.scrollY + height)
        paintArrow(panel, g, RegionTransform::none, x + width / 2, y + height - 5,
                   DrawAnchors::BOTTOM_HCENTER);
}

/// The map follows the pointer.
void dragWorldMap(GamePanel& panel) {
    GamePanel::WorldMapView& view = panel.worldMap;
    if (panel.client.controls->pointerDown()) {
        if (!view.dragActive) {
            // The scroll at the start of the press is kept, as the lines below recompute the
            // scroll from it rather than adding up steps.
            view.dragActive = true;
            view.dragOriginX = view.scrollX;
            view.dragOriginY = view.scrollY;
        }
        panel.drag.dragging = panel.client.controls->pointerDragged();
        // Pressed at 120 with an origin of 40, a pointer at 90 gives 70: pulling left by 30 shows
        // 30 more on the right.
        view.scrollX = panel.client.controls->pressX + view.dragOriginX - panel.client.controls->pointerX;
        view.scrollY = panel.client.controls->pressY + view.dragOriginY - panel.client.controls->pointerY;
    } else if (panel.client.controls->pointerReleased()) {
        view.dragActive = panel.drag.dragging = false;
        // Stored on release, after a drag as well; adding the scroll turns the screen point into a
        // place on the picture.
        view.tapX = panel.client.controls->pointerX + view.scrollX;
        view.tapY = panel.client.controls->pointerY + view.scrollY;
    }
}

}  // namespace

void GamePanel::openWorldMap() {
    if (!client.players->mapButtonEnabled || client.world->isMapIdAbove62()) return;
    TaskHint& hint = *client.taskHint;
    // Opening the map counts as the page that TaskHint::guidePanelTask waits for, so its hand
    // moves on.
    if (hint.isTaskStep(2, 0)) {
        client.players->taskHints.hintTask2Seen = true;
        client.noticeMain->addChatHint(client.texts->text(textKey::goToBlinkingPlace));
    } else if (hint.isTaskStep(3, 0)) {
        client.players->taskHints.hintTask3Seen = true;
    }
    kind = PanelKind::worldMap;
    // kind must be set first, since the titles are looked up by it.
    tabTitles = titlesOf(kind);
    appearAtOnce();
    prepareWorldMap();
}

void GamePanel::prepareWorldMap() {
    if (!client.players->mapButtonEnabled) return;
    MapBackground& map = *client.map;
    // A picture is reused while the planet stays the same. Whoever drops worldMapImage has to
    // change loadedRegionId too, or the picture would not come back.
    if (map.loadedRegionId != map.regionId) {
        client.logger->debugLog("LOAD TAM HINH");
        client.panelShared->worldMapImage =
            client.pictures->loadZoomImage("/img/map" + std::to_string(map.regionId) + ".png");
        map.loadedRegionId = map.regionId;
    }
    const WorldMapMarker* here = currentMapMarker();
    // Without a marker -1 is used, which scrolls to the top left corner once clamped; the cursor
    // keeps its former place.
    const int x = here ? here->x : -1, y = here ? here->y : -1;
    // A marker at x 220 in a list 170 wide asks for 135; the limit below is 80, so the next update
    // stops there.
    worldMap.scrollX = worldMap.dragOriginX = x - listW / 2;
    worldMap.scrollY = worldMap.dragOriginY = y - listH / 2;
    // The 0 keeps the limit from falling below the lower bound given to std::clamp when the list
    // is larger than the picture.
    worldMap.scrollMaxX = std::max(0, mapPictureWidth - listW);
    worldMap.scrollMaxY = std::max(0, mapPictureHeight - listH);
    worldMap.currentMarkerX = x + listX;
    worldMap.currentMarkerY = y + listY;
    if (here) {
        worldMap.cursorX = worldMap.currentMarkerX;
        worldMap.cursorY = worldMap.currentMarkerY + 5;
    }
    client.system->freeMemory();
}

void GamePanel::updateWorldMap() {
    constexpr int cursorStep = 5;
    const auto isHeld = [this](int key) { return client.controls->keysHeld[static_cast<std::size_t>(key)]; };
    WorldMapView& view = worldMap;
    if (isHeld(keyState::up) || isHeld(keyState::down)) {
        view.cursorY += isHeld(keyState::up) ? -cursorStep : cursorStep;
        view.scrollY = view.cursorY - listY - listH / 2;
        view.cursorY = std::clamp(view.cursorY, listY, listY + 200);
    }
    if (isHeld(keyState::left) || isHeld(keyState::right)) {
        view.cursorX += isHeld(keyState::left) ? -cursorStep : cursorStep;
        view.scrollX = view.cursorX - listW / 2;
        view.cursorX = std::clamp(view.cursorX, 16, mapPictureWidth);
    }
    dragWorldMap(*this);
    // Keys and dragging both write unclamped values, so this has to stay after them.
    view.scrollX = std::clamp(view.scrollX, 0, view.scrollMaxX);
    view.scrollY = std::clamp(view.scrollY, 0, view.scrollMaxY);
}

void GamePanel::paintWorldMap(DrawSurface& g) {
    const WorldMapView& view = worldMap;
    const WorldMapMarker* goal = taskMarker(client);
    g.setClip(listX, listY, listW, listH);
    {
        // Inside this block positions are those of the picture. The arrows are painted after it,
        // so they stay at the list's edges while the picture scrolls.
        const MovedOrigin scrolled(g, -view.scrollX, -view.scrollY);
        g.drawImage(client.panelShared->worldMapImage, listX, listY, DrawAnchors::TOP_LEFT);
        const Character& player = *client.players->getMyCharacter();
        if (const PartFrame* head = standingHead(client, player.headId))
            client.smallImages->drawSmallImage(g, head->imageId, view.currentMarkerX, view.currentMarkerY + 5,
                                               0, DrawAnchors::CENTER);
        const int aboveHead = view.currentMarkerY - 20;
        paintMapName(client, g, client.map->mapName, view.currentMarkerX, aboveHead, 41);
        // The goal is left out on one step in four, which makes it blink.
        if (goal && client.stepClock->stepCounter % 4 > 0)
            g.drawImage(client.pictures->flare, listX + goal->x, listY + goal->y, DrawAnchors::CENTER);
        paintPointedMap(*this, g);
    }
    if (goal) paintArrowsTo(*this, g, *goal);
}

void GamePanel::selectWorldMap() {
    client.panelShared->forgetWorldMap();
    // Atlases that aren't loaded at this point are fetched before the main panel opens.
    if (!client.smallImages->atlasesLoaded) client.smallImages->loadAtlases();
    openMainPanel();
    appearAtOnce();
}

const WorldMapMarker* GamePanel::currentMapMarker() const {
    return markerOfMap(client, client.map->mapId);
}
