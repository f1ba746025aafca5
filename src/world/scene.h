#pragma once

#include <cstdint>
#include <memory>
#include <vector>

#include "base/server_limits.h"
#include "world/entities.h"

class ClientInstance;
class DrawSurface;
class NpcWithButton;
struct BattleZoneInfo;
struct TimedEffect;

/// Sizes derived from the canvas, in screen pixels.
struct ViewMetrics {
    int width = 0;
    int height = 0;
    int halfWidth = 0;
    int halfHeight = 0;
    int twoThirdsHeight = 0;
    int sixthWidth = 0;
    int heightLess120 = 0;
    int bottomBarHeight = 0;
};

/// World pixels of the view's top-left corner, and where it is heading.
struct Camera {
    int x = 0;
    int y = 0;
    int targetX = 0;
    int targetY = 0;
    int remX = 0;  ///< sixteenths of a pixel that the easing still owes
    int remY = 0;
    int maxX = 0;
    int maxY = 0;
    bool frozen = false;  ///< the radar or the lucky wheel lies over the world
};

/// The tiles that the view covers.
struct TileWindow {
    int across = 0;
    int down = 0;
    int colFrom = 0;
    int rowFrom = 0;
    int colTo = 0;
    int rowTo = 0;
};

/// Taps on the world, and the point that the last one sent the player to.
struct WorldTap {
    bool pending = false;
    int x = 0;
    int y = 0;
    std::int64_t time = 0;  ///< of the last release, 0 when it is settled
    bool hit = false;       ///< that release acted on an object
    bool doubleTapOpen = false;
    std::int64_t doubleTapStart = 0;
    int cameraX = 0;  ///< the camera at the last release
    int cameraY = 0;
};

/// What is on the map, and the part of it that is seen.
class Scene {
public:
    explicit Scene(ClientInstance& instance);
    ~Scene();

    CharacterPtr findCharById(int charId) const;
    // False when the map is full.
    bool add(const CharacterPtr& who) { return serverLimits::add(characters, who); }
    bool add(const MonsterPtr& monster) { return serverLimits::add(monsters, monster); }
    bool add(const ItemMapPtr& item) { return serverLimits::add(mapItems, item); }
    void removeCharacter(const CharacterPtr& who);
    NpcPtr findNpcByTemplate(int templateId) const;
    MonsterPtr getMonsterAt(int index) const;
    MonsterPtr findMonsterById(int monsterId) const;
    CharacterPtr getFirstFighter() const;
    CharacterPtr getSecondFighter() const;
    bool isFightingMap() const;
    int getTaskMapId() const;          ///< -1 without a task
    int getTaskNpcTemplateId() const;  ///< -1 without a task
    NpcPtr findTaskNpc() const;
    void setWorldOrigin(DrawSurface& g);
    bool isPointInView(int x, int y) const;  ///< world pixels

    ClientInstance& client;

    std::vector<CharacterPtr> characters;  ///< without the own player
    std::vector<MonsterPtr> monsters;
    std::vector<NpcPtr> npcs;
    std::vector<ItemMapPtr> mapItems;
    std::vector<std::shared_ptr<TimedEffect>> timedEffects;
    std::shared_ptr<NpcWithButton> beanTree;
    std::shared_ptr<BattleZoneInfo> battleZone;

    std::vector<int> taskMapIds;  ///< by step of the player's task
    std::vector<int> taskNpcTemplates;

    ViewMetrics view;
    Camera camera;
    TileWindow tiles;
    WorldTap tap;
    int shakeTime = 0;  ///< painted frames of shaking left
};
