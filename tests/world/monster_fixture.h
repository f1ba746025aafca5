/*
 * Sets up a headless client in which monsters can be stepped one tick at a time without pictures
 * or a server. Tests add monsters with addMonster and drive them with update or updateUntil. The
 * player waits at 1000, far from the usual 300 of a monster, so he disturbs none until a test
 * moves him.
 */
#pragma once

#include <gtest/gtest.h>

#include <memory>

#include "base/step_clock.h"
#include "messages/message_dispatcher.h"
#include "screens/world/world_screen.h"
#include "tests/support/headless_client.h"
#include "world/effects/frame_image.h"
#include "world/map/map_tiles.h"
#include "world/monsters/monster.h"
#include "world/monsters/monster_template.h"
#include "world/people/character.h"
#include "world/people/players.h"
#include "world/scene.h"

/// A wide map with ground along y 240, and monster kinds that each have a frame of 24 x 20.
class MonsterTest : public testing::Test {
protected:
    // The ground is row 10 of 14, since a tile is 24 high, which leaves room to fall below it.
    static constexpr int groundY = 240, columns = 60, rows = 14;

    MonsterTest() {
        MapBackground& map = *client.map;
        map.installTiles({columns, rows, std::vector<int>(columns * rows, 0)});
        map.mapWidthPx = columns * MapBackground::tileSize;
        map.mapHeightPx = rows * MapBackground::tileSize;
        for (int column = 0; column < columns; ++column)
            map.setTileFlags(column * MapBackground::tileSize, groundY, TileFlag::Ground);
        for (int id = 0; id < 120; ++id) {
            MonsterTemplate kind;
            kind.id = id;
            kind.hp = 100;
            kind.range = 50;
            kind.speed = 2;
            kind.moveKind = 1;
            kind.frames = std::make_shared<FrameImage>(client);
            // No picture is loaded, so the one frame and its size are filled in by hand.
            kind.frames->frames.resize(1);
            kind.frames->width = 24;
            kind.frames->height = 20;
            client.monsterTemplates->templates.push_back(kind);
        }
        player.x = 1000;
        player.y = groundY;
        player.hp = player.hpMax = 1000;
    }

    MonsterPtr addMonster(int templateId, int x = 300, int state = MonsterState::Move) {
        MonsterSetup setup;
        // The place in the list serves as the id, which is unique only as long as no monster has
        // been removed.
        setup.monsterId = static_cast<int>(client.scene->monsters.size());
        setup.templateId = templateId;
        setup.hp = setup.hpMax = 100;
        setup.x = x;
        setup.y = groundY;
        setup.state = state;
        client.scene->monsters.push_back(std::make_shared<Monster>(client, setup));
        return client.scene->monsters.back();
    }

    void update(Monster& monster, int ticks = 1) {
        for (; ticks > 0; --ticks) {
            // The counter goes up before the monster looks at it. The clock stands still here, so
            // a test of something timed has to advance it as well.
            ++client.stepClock->stepCounter;
            monster.update();
        }
    }
    /// Ticks until it is so; -1 when it never is.
    template <class Condition>
    int updateUntil(Monster& monster, Condition isSo) {
        // The condition is checked before each tick, so 0 means that it already held. What comes
        // true only with the 1000th tick still gives -1.
        for (int ticks = 0; ticks < 1000; ++ticks) {
            if (isSo()) return ticks;
            update(monster);
        }
        return -1;
    }

    HeadlessApp host;
    ClientInstance& client = host.client();
    const CharacterPtr playerPtr = client.players->getMyCharacter();
    Character& player = *playerPtr;
};
