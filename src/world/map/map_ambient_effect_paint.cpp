/*
 * Draws the ambient effect of the map from the item list and the ship, without moving either of
 * them. The back, middle and front passes and the two layers each check the effect's type and draw
 * no item that isn't theirs, so a caller can run them all in each frame. Rain is split between
 * passes by the depth stored in each drop, leaves by their index in the list. Pictures come from
 * the shared ambience object; the leaf and shimmer pictures are fetched here on demand and kept
 * there.
 */
#include <algorithm>

#include "base/math_util.h"
#include "gfx/draw_anchors.h"
#include "gfx/draw_surface.h"
#include "gfx/game_display.h"
#include "gfx/image.h"
#include "gfx/region_transform.h"
#include "gfx/small_image_source.h"
#include "host/client_instance.h"
#include "world/map/map_ambient_effect.h"
#include "world/map/map_tiles.h"
#include "world/scene.h"

namespace {

constexpr int farDrops = 1, nearDrops = 2;

}  // namespace

bool MapAmbientEffect::isOnScreen(const Item& item) const {
    // Only the item's own point is tested, not the size of its picture.
    const Camera& camera = client.scene->camera;
    return MathUtil::pointInRect(camera.x, camera.y, client.display->screenWidth,
                                 client.display->screenHeight, item.x, item.y);
}

void MapAmbientEffect::paintBack(DrawSurface& g) {
    if (type != AmbientType::ship) return;
    constexpr int flameWidth = 20, flameHeight = 8, behind = 25, below = 5;
    const MapAmbience::Pictures& pictures = client.ambience->pictures;
    if (pictures.ship)
        g.drawRegion(pictures.ship, 0, 0, pictures.ship->getWidth(), pictures.ship->getHeight(),
                     ship.transform, ship.x, ship.y, DrawAnchors::CENTER);
    // The flame trails the ship: at ship.x 200 an unturned ship has it at 175, a turned one at
    // 225.
    const int flameX = ship.x + (ship.transform == RegionTransform::none ? -behind : behind);
    // Exhaust frames are stacked 8 px apart, so flameFrame 1 is cut from row 8. The flame shares
    // the ship's transform and so turns with it.
    g.drawRegion(pictures.exhaust, 0, ship.flameFrame * flameHeight, flameWidth, flameHeight, ship.transform,
                 flameX, ship.y + below, DrawAnchors::CENTER);
}

void MapAmbientEffect::paintMiddle(DrawSurface& g) {
    if (type == AmbientType::rain) {
        g.setColor(0xA3EBCB);
        paintDrops(g, farDrops);
    } else {
        paintLeaves(g, Leaves::far);
    }
}

void MapAmbientEffect::paintFront(DrawSurface& g) {
    // Rain without landing has this pass alone, since paintMiddle accepts only plain rain; its far
    // drops stay unpainted.
    if (type == AmbientType::rain || type == AmbientType::rainNoLanding)
        paintDrops(g, nearDrops);
    else
        paintLeaves(g, Leaves::near);
}

void MapAmbientEffect::paintDrops(DrawSurface& g, int depth) {
    constexpr int splashWidth = 13, splashHeight = 10;
    const MapAmbience::Pictures& pictures = client.ambience->pictures;
    for (const Item& drop : items) {
        if (drop.depth != depth || !isOnScreen(drop)) continue;
        // Far drops have one picture in every state. A landed near drop becomes a splash, raised
        // by the height of one splash frame, so that it stands on the point where the drop
        // stopped.
        if (depth == farDrops)
            g.drawImage(pictures.farDrop, drop.x, drop.y, 0);
        else if (drop.landed)
            g.drawRegion(pictures.splash, 0, drop.frame * splashHeight, splashWidth, splashHeight,
                         RegionTransform::none, drop.x, drop.y - splashHeight, 0);
        else
            g.drawImage(pictures.nearDrop, drop.x, drop.y, 0);
    }
}

void MapAmbientEffect::paintLeaves(DrawSurface& g, Leaves which) {
    if (!isLeafLike()) return;
    MapAmbience& ambience = *client.ambience;
    // Asked again at each paint; while no flake picture is returned, the leaf picture already held
    // stays in use.
    if (type == AmbientType::imageFlakes)
        if (const ImagePtr flakes = client.smallImages->getSmallImage(flakePicture))
            ambience.leafPicture = flakes;
    const ImagePtr& picture = ambience.leafPicture;
    if (!picture) return;
    const int width = picture->getWidth(), height = ambience.leafFrameHeight;
    for (std::size_t i = 0; i < items.size(); ++i) {
        const Item& leaf = items[i];
        // Items 0, 3, 6 and so on are near, the others far: of 10 leaves 4 are near and 6 far.
        // updateLeaves uses the same rule to let the near ones fall past the ground.
        if ((i % 3 == 0) == (which == Leaves::near) && isOnScreen(leaf))
            g.drawRegion(picture, 0, leaf.frame * height, width, height, RegionTransform::none, leaf.x,
                         leaf.y, 0);
    }
}

/// Some maps mark no more than the surface: below it the water goes on down to the ground.
bool MapAmbientEffect::isInWater(int x, int y) const {
    const MapBackground& map = *client.map;
    if (map.tileHasAllFlags(x, y, TileFlag::Water)) return true;
    // Climbs a tile at a time until it meets water, ground or baseY. With baseY 100 and y 160 it
    // looks at 160, 136, 112 and 100. Stopping at ground keeps water above a floor from counting
    // for a place under it.
    if (y <= baseY || map.tileHasAllFlags(x, y, TileFlag::Ground)) return false;
    return isInWater(x, std::max(baseY, y - MapBackground::tileSize));
}

void MapAmbientEffect::paintLayerA(DrawSurface& g) {
    if (type != AmbientType::waterShimmer) return;
    MapAmbience& ambience = *client.ambience;
    // Tried again at each paint until the picture is there.
    if (ambience.shimmerPictureId != 0 && !ambience.shimmerPicture)
        ambience.shimmerPicture = client.smallImages->getSmallImage(ambience.shimmerPictureId);
    g.setColor(colour);
    const auto paintOnWater = [&](const ImagePtr& picture, const Item& item) {
        // Item heights count from baseY. Both ends of the picture must be in water, or it would
        // stick out over the bank; without a picture both ends are the same point.
        const int y = baseY + item.y, right = item.x + (picture ? picture->getWidth() : 0);
        if (isInWater(item.x, y) && isInWater(right, y)) g.drawImage(picture, item.x, y, 0);
    };
    // With 7 items the first 3 get water2 and the other 4 water1. The first half may get the
    // shimmer picture on top, at the same places.
    const std::size_t half = items.size() / 2;
    for (std::size_t i = 0; i < items.size(); ++i)
        paintOnWater(i < half ? ambience.pictures.water2 : ambience.pictures.water1, items[i]);
    if (ambience.shimmerPictureId == 0) return;
    for (std::size_t i = 0; i < half; ++i) paintOnWater(ambience.shimmerPicture, items[i]);
}

/// In screen units.
void MapAmbientEffect::paintLayerB(DrawSurface& g) {
    constexpr int starSide = 16;
    // Star and dot positions hold no camera offset. The move comes before the type checks, so the
    // surface is moved even when nothing is drawn.
    g.moveToCorner();
    const MapAmbience& ambience = *client.ambience;
    if (type == AmbientType::stars)
        for (const Item& star : items)
            g.drawRegion(ambience.pictures.stars, 0, star.frame * starSide, starSide, starSide,
                         RegionTransform::none, star.x, star.y, 0);
    if (type != AmbientType::dots) return;
    g.setColor(0xFFFFFF);
    // The speed table runs parallel to the items and is written together with them in updateDots;
    // at() throws if it is shorter. Speed 1 gets the first dot picture, other speeds the second.
    for (std::size_t i = 0; i < items.size(); ++i)
        g.drawImage(ambience.speedTable.at(i) == 1 ? ambience.pictures.dot1 : ambience.pictures.dot2,
                    items[i].x, items[i].y, DrawAnchors::CENTER);
}
