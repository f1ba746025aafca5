/*
 * Moves and paints items on the ground. An item starts in lying() or dropped(), and each update()
 * takes it one step on: a drop pops up, falls to its target and rests there, until flyTo() sends
 * it to a point, where the update after its arrival takes it off the map. While a drop pops up,
 * its state doubles as the height that paint() adds to y. Items must be owned by a shared_ptr,
 * since leaveMap() asks for one to itself.
 */
#include "world/map/item_map.h"

#include <algorithm>
#include <cstdlib>
#include <string>

#include "base/logger.h"
#include "base/math_util.h"
#include "base/step_clock.h"
#include "gfx/draw_anchors.h"
#include "gfx/draw_surface.h"
#include "gfx/game_display.h"
#include "gfx/picture_files.h"
#include "gfx/region_transform.h"
#include "gfx/small_image_source.h"
#include "host/client_instance.h"
#include "world/data/item_templates.h"
#include "world/effects/drawable_effect.h"
#include "world/map/map_tiles.h"
#include "world/monsters/monster_template.h"
#include "world/people/character.h"
#include "world/people/players.h"
#include "world/scene.h"

namespace {

/// What `ItemMap::state` holds; below 0 a new drop pops up.
namespace GroundItem {
constexpr int dropped = 0, lies = 1, flies = 2;
}

void logOwner(ClientInstance& client, const ItemMap& item) {
    client.logger->debugLog("playerid=  " + std::to_string(item.ownerId) +
                            " myid= " + std::to_string(client.players->getMyCharacter()->charId));
}

// Stops exactly at the target, because update() tests for arrival with ==: from 8 towards 10 by 5
// gives 10, not 13. A step of 0 jumps straight there.
void stepTo(int target, int& position, int step) {
    position = step == 0  ? target
               : step > 0 ? std::min(target, position + step)
                          : std::max(target, position + step);
}

}  // namespace

ItemMapPtr ItemMap::lying(ClientInstance& client, int ownerId, int itemId, int templateId, int x, int y,
                          int auraRadius) {
    client.logger->debugLog("item map item= " + std::to_string(itemId) +
                            " template= " + std::to_string(templateId) + " x= " + std::to_string(x) +
                            " y= " + std::to_string(y));
    const auto item = std::make_shared<ItemMap>(client);
    item->itemId = itemId;
    item->itemTemplate = client.itemTemplates->get(templateId);
    item->ownerId = ownerId;
    item->x = item->targetX = x;
    item->y = item->targetY = y;
    item->state = GroundItem::lies;
    logOwner(client, *item);
    if (item->isAura()) item->buildAura(auraRadius);
    return item;
}

// Starts straight above the landing place, so just y changes. From 50 to 120, four updates pop the
// item and leave y at 38, then 17 steps of at most 5 bring it down.
ItemMapPtr ItemMap::dropped(ClientInstance& client, int itemId, int templateId, int /*fromX*/, int fromY,
                            int toX, int toY) {
    constexpr int fallSpeed = 5;
    const auto item = std::make_shared<ItemMap>(client);
    item->itemId = itemId;
    item->itemTemplate = client.itemTemplates->get(templateId);
    item->x = item->targetX = toX;
    item->y = fromY;
    item->targetY = toY;
    item->vy = fallSpeed;
    item->state = GroundItem::dropped;
    logOwner(client, *item);
    return item;
}

void ItemMap::flyTo(int tx, int ty) {
    targetX = tx;
    targetY = ty;
    state = GroundItem::flies;
    // A quarter of the distance, rounded down: 103 gives steps of 25 and arrival in the fifth,
    // -103 gives -26 and arrival in the fourth. Distances of 1 to 3 give 0, which stepTo() turns
    // into a jump.
    vx = (tx - x) >> 2;
    vy = (ty - y) >> 2;
}

bool ItemMap::isTaken() const {
    return state == GroundItem::flies;
}

void ItemMap::update() {
    constexpr int popStep = 4, popped = -13, popHeight = 12;
    if (state == GroundItem::flies && x == targetX && y == targetY) return leaveMap();
    if (state < GroundItem::lies) {
        // From 0 the state runs -4, -8, -12; the fourth update reaches -16 and ends the pop.
        // Moving y up by 12, the last painted lift, keeps the picture from jumping before it
        // falls.
        state -= popStep;
        if (state <= popped) {
            state = GroundItem::lies;
            y -= popHeight;
        }
    } else {
        stepTo(targetX, x, vx);
        stepTo(targetY, y, vy);
    }
    if (isAura()) updateAura();
}

void ItemMap::leaveMap() {
    // Keeps the item alive to the end of the method, as the list may hold the last other
    // reference. A loop over mapItems that calls update() must allow for the element going away.
    const ItemMapPtr untilDone = shared_from_this();
    std::erase(client.scene->mapItems, untilDone);
    Character& player = *client.players->getMyCharacter();
    if (player.focusItem == untilDone) player.focusItem = nullptr;
    client.players->forgetThrownAway(*this);
}

void ItemMap::updateAura() {
    constexpr int ticks = 40, pointsPerSpark = 10, sparkStrip = 114;
    aura.tick = (aura.tick + 1) % ticks;
    aura.index = (aura.index + 1) % auraPointCount;
    if (aura.index % pointsPerSpark == 0 && !client.display->lowGraphics)
        client.drawableEffects->spawnAt(sparkStrip, x - 5, y - 30, 1);
}

/// Once around the item, from its right over its top.
void ItemMap::buildAura(int radius) {
    aura.radius = radius;
    aura.centerX = x;
    aura.centerY = y;
    if (client.display->lowGraphics) return;
    // Angles 0 to 357 give 120 points, one for each value of aura.index. Multiplying before
    // dividing by 1024 keeps precision in whole numbers; y is subtracted because it grows
    // downwards.
    for (int angle = 0; angle < auraPointCount * auraAngleStep; angle += auraAngleStep)
        aura.ring.push_back(
            {x + radius * MathUtil::cosDeg(angle) / 1024, y - radius * MathUtil::sinDeg(angle) / 1024});
}

void ItemMap::paint(DrawSurface& g) {
    if (!itemTemplate) return;
    const MapBackground::GroundItemImages& images = client.map->itemImages;
    const int lift = state < GroundItem::lies ? state : 0;
    if (isAura()) {
        g.drawImage(client.map->shadowImage, x + 3, y, DrawAnchors::CENTER);
        g.drawImage(aura.tick < 10 ? images.aura1 : images.aura2, x, y + lift + 3,
                    DrawAnchors::BOTTOM_HCENTER);
        return;
    }
    if (client.stepClock->stepCounter % 4 == 0)
        g.drawImage(client.pictures->flare, x, y + state + 13, DrawAnchors::BOTTOM_HCENTER);
    client.smallImages->drawSmallImage(g, itemTemplate->iconId, x, y + lift + 3, RegionTransform::none,
                                       DrawAnchors::BOTTOM_HCENTER);
    const bool isFocused = client.players->getMyCharacter()->focusItem.get() == this;
    if (isFocused && state != GroundItem::flies)
        g.drawRegion(client.monsterTemplates->monsterHpImage, 0, 24, 9, 6, RegionTransform::none, x, y - 17,
                     DrawAnchors::CENTER);
}

void ItemMap::paintAura(DrawSurface& g) {
    // The ring is also empty for an aura item made by dropped(), or built under low graphics that
    // were switched off later.
    if (!isAura() || client.display->lowGraphics || aura.ring.empty()) return;
    const Aura::Point at = aura.ring.at(static_cast<std::size_t>(aura.index));
    if (aura.tick < 21)
        g.drawImage(client.map->itemImages.aura3, at.x, at.y + 3, DrawAnchors::BOTTOM_HCENTER);
    else
        client.smallImages->drawSmallImage(g, itemTemplate->iconId, at.x, at.y + 3, RegionTransform::none,
                                           DrawAnchors::BOTTOM_HCENTER);
}
