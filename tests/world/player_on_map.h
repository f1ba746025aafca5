/*
 * Gives walking tests the own player at x 400 on an empty map, 60 x 20 tiles, with ground in one
 * row. Tests change cells with setFlags, put characters down with place or addOther, and let time
 * pass with step. Screen and view are set by hand to matching sizes.
 */
#pragma once

#include <gtest/gtest.h>

#include "base/step_clock.h"
#include "gfx/game_display.h"
#include "screens/world/world_screen.h"
#include "tests/support/headless_client.h"
#include "tests/support/sent_requests.h"
#include "world/map/map_tiles.h"
#include "world/people/character.h"
#include "world/people/players.h"
#include "world/scene.h"

/// The own player on a wide map with one floor. Nothing but the characters is stepped.
class PlayerOnMap : public testing::Test {
protected:
    static constexpr int tile = MapBackground::tileSize, floorRow = 12, floorY = floorRow * tile;

    PlayerOnMap() {
        MapBackground& map = *client.map;
        map.installTiles({.width = 60, .height = 20, .tileIds = std::vector<int>(60 * 20)});
        map.mapWidthPx = map.mapWidth * tile;
        map.mapHeightPx = map.mapHeight * tile;
        for (int column = 0; column < map.mapWidth; ++column) setFlags(column, floorRow, TileFlag::Ground);
        client.display->wideScreen = true;
        client.scene->view = {.width = 800, .height = 600, .halfWidth = 400, .twoThirdsHeight = 400};
        client.display->screenWidth = 800;
        client.display->screenHeight = 600;
        place(*me, 400, CharStatus::Stand);
        // The place last reported equals his own, so he starts with no move to report.
        me->lastSentX = me->x;
        me->lastSentY = me->y;
    }

    // Replaces the flags of the cell. Column 5 in row 12 is index 725; a column past the width
    // would land in the next row.
    void setFlags(int column, int row, int flags) {
        client.map->tileFlags.at(static_cast<std::size_t>(column + row * client.map->mapWidth)) = flags;
    }

    // Puts him on the floor with full hp and mp. A walk under way isn't touched, and another
    // height has to be set afterwards.
    static void place(Character& who, int x, int status) {
        who.x = x;
        who.y = floorY;
        who.hp = who.hpMax = who.mp = who.mpMax = 1000;
        who.bagId = -1;
        who.status = status;
    }

    CharacterPtr addOther(int charId, int x) {
        const auto other = std::make_shared<Character>(client);
        other->charId = charId;
        place(*other, x, CharStatus::Waiting);
        client.scene->characters.push_back(other);
        return other;
    }

    void step(int steps = 1) {
        for (int i = 0; i < steps; ++i) {
            // Counter and clock go first, then the others, then the player, who so sees where they
            // are in this step.
            ++client.stepClock->stepCounter;
            host.pass(20);
            for (const CharacterPtr& other : client.scene->characters)
                client.guard("other: ", [&] { other->update(); });
            client.guard("player: ", [&] { me->update(); });
        }
    }

    HeadlessApp host;
    ClientInstance& client = host.client();
    SentRequests& sent = SentRequests::of(client);
    const CharacterPtr me = client.players->getMyCharacter();
};
