#pragma once

#include <array>
#include <memory>
#include <vector>

class ClientInstance;
class DrawSurface;
struct DartKind;

struct TrailParticle {
    int age = 0;
    int x = 0;
    int y = 0;
};

/// Flight, trail and picture that flying effects and darts share. Speeds are in 1/1024 pixel a step.
class HomingMotion {
public:
    HomingMotion(ClientInstance& instance, int kindIndex, int startX, int startY);

    void setHeading(int angle);
    void dropParticle();
    void steerAndMove();  ///< turns toward (dx, dy), speeds up and moves one step
    void ageTrail();
    void paint(DrawSurface& g) const;
    int stepsPerFrame() const;  ///< at least one, so that it comes to its end
    bool isWithin(int reach) const;
    bool isInView() const;  ///< between the sides of the screen: it can be heard

    ClientInstance& client;
    std::shared_ptr<const DartKind> kind;  ///< none when the game data has no such kind: it flies unseen
    int x;
    int y;
    int heading = 0;  ///< degrees, 0 right, 90 down
    int speed = 0;
    int vx = 0;
    int vy = 0;
    int dx = 0;
    int dy = 0;
    int stepCount = 0;
    std::vector<TrailParticle> trail;  ///< oldest first
};

struct DirectionSector {
    int upTo;   ///< last angle of the sector
    int frame;  ///< index into a head phase
    int transform;
};
/// The last sector is the first one again.
inline constexpr std::array<DirectionSector, 17> directionSectors = {{
    {15, 0, 0},
    {37, 1, 0},
    {52, 2, 0},
    {75, 1, 7},
    {105, 0, 6},
    {127, 1, 6},
    {142, 2, 6},
    {165, 1, 2},
    {195, 0, 2},
    {217, 1, 3},
    {232, 2, 3},
    {255, 1, 4},
    {285, 0, 5},
    {307, 1, 5},
    {322, 2, 5},
    {345, 1, 1},
    {370, 0, 0},
}};

constexpr const DirectionSector& directionSector(int angle) {
    for (const DirectionSector& sector : directionSectors)
        if (angle >= 0 && angle <= sector.upTo) return sector;
    return directionSectors[0];
}
