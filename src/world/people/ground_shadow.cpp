/*
 * Narrows the surface's clip around a ground point by looking at the tiles beside it, and widens
 * it again to the camera's view. The clip stays set on the surface, so clipToView has to follow
 * once the shadow or footprint is painted.
 */
#include "world/people/ground_shadow.h"

#include "gfx/draw_surface.h"
#include "host/client_instance.h"
#include "world/map/backdrop.h"
#include "world/map/map_tiles.h"
#include "world/scene.h"

void clipToGround(ClientInstance& client, DrawSurface& g, int groundX, int groundY) {
    constexpr int tile = MapBackground::tileSize, half = tile / 2, whole = 100;
    const auto below = [&](int x) { return client.map->tileFlagsAtPixel(x, groundY + 1); };
    const auto clip = [&](int width) {
        g.setClip(MapBackground::snapXToTile(groundX), MapBackground::snapYToTile(groundY - 30), width,
                  whole);
    };
    // The cut begins at the point's own tile: a width of one tile cuts both sides, a width of 100
    // mainly the left. If no case fits, the clip stays as it was.
    if (client.map->tileHasAllFlags(groundX + half, groundY + 1, TileFlag::BlockRight))
        clip(tile);
    else if (below(groundX - half) == 0)
        clip(whole);
    else if (below(groundX + half) == 0 ||
             client.map->tileHasAllFlags(groundX - half, groundY + 1, TileFlag::BlockLeft))
        clip(tile);
}

void clipToView(ClientInstance& client, DrawSurface& g) {
    const int lift = client.backdrop->groundOffset;
    g.setClip(client.scene->camera.x, client.scene->camera.y - lift, client.scene->view.width,
              client.scene->view.height + 2 * lift);
}

bool hasGroundEdges(int mapId) {
    return !(mapId >= 114 && mapId <= 120) && mapId != 127 && mapId != 128;
}
