#pragma once

#include <memory>

#include "gfx/image_ptr.h"

class ClientInstance;
class DrawSurface;

/// What the effects of big skills point at or move: the skill's point, a target, a flying piece.
class SkillObject {
public:
    explicit SkillObject(ClientInstance& instance) : client(instance) {}

    void step();
    void aimAt(int stepSpeed);
    void computeVelocity(int dx, int dy);
    void moveToward(int toX, int toY);
    /// simpleCycle plays the frames in order, whatever the direction.
    void paintDirectional(DrawSurface& g, const ImageRegionPtr& region, int anchor, bool simpleCycle);
    static int directionOfAngle(int angle);

    ClientInstance& client;
    int targetKind = 0;  ///< 0 a monster, else a character
    int targetId = 0;
    int x = 0;
    int y = 0;
    int targetX = 0;
    int targetY = 0;
    int speed = 0;  ///< pixels a step
    int vx = 0;
    int vy = 0;
    int direction = 0;  ///< 0 to 23
    int tick = 0;
    int delay = 0;
    int transform = 0;
    bool done = false;
    bool started = false;
    bool arrived = false;
    ImageRegionPtr image;
    ImageRegionPtr image2;  ///< shown at the end of the flight
};

using SkillObjectPtr = std::shared_ptr<SkillObject>;

/// Row of the frame strip and drawing transform of each direction.
struct SkillDirection {
    int row;
    int transform;
};
inline constexpr SkillDirection skillDirections[24] = {
    {0, 2}, {0, 2}, {2, 3}, {1, 3}, {1, 3}, {2, 4}, {0, 5}, {0, 5}, {2, 5}, {1, 5}, {1, 5}, {2, 1},
    {0, 0}, {0, 0}, {2, 0}, {1, 0}, {1, 0}, {2, 7}, {0, 6}, {0, 6}, {2, 6}, {1, 6}, {1, 6}, {2, 2},
};
