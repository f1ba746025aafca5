#pragma once

#include <algorithm>
#include <vector>

#include "tests/support/started_client.h"
#include "ui/dialogs.h"
#include "world/map/map_tiles.h"

/// The player of a started game stands in a map of 60 x 20 tiles whose lowest five rows are ground.
class StartedWorld : public StartedClient {
protected:
    static constexpr int width = 60, height = 20, groundRow = 15;
    static constexpr int feet = groundRow * MapBackground::tileSize;

    StartedWorld() {
        MapBackground& map = *client.map;
        std::vector<int> tiles(width * height, 0);
        std::fill(tiles.begin() + groundRow * width, tiles.end(), 1);
        map.tileTypes = {{{TileFlag::Ground, {1}}, {TileFlag::Ceiling, {2}}}};
        map.installTiles({width, height, tiles});
        map.loadTiles(1);
        player.x = 600;
        player.y = feet;
        player.status = CharStatus::Stand;
        player.hp = player.hpMax = player.mp = player.mpMax = 100;
        world.initLayout(-1, -1);
        client.dialogs->currentScreen = &world;
    }
};
