#pragma once

#include <array>
#include <cstdint>
#include <string>

#include "gfx/image_ptr.h"

class ClientInstance;
class DrawSurface;

/// What a flying text tells. Its font follows from that.
namespace FlyingColour {
inline constexpr int hit = 0, gold = 1, power = 2, critical = 3, miss = 4;
inline constexpr int hitOfOthers = 5, ownMiss = 7, hp = 9, ki = 10;
}  // namespace FlyingColour

struct FlyingText {
    std::string text;
    int x = 0;
    int y = 0;
    int dx = 0;
    int dy = 0;
    int limit = 0;
    int travelled = -1;  ///< -1: free
    int hold = 0;
    int colour = 0;
};

struct HitSpark {
    int x = 0;
    int y = 0;
    int age = -1;  ///< -1: free
    int frame = 0;
    int dir = 0;
};

/// What a hit shows for a moment: the damage that flies off, and the spark where it landed.
class FlyingTexts {
public:
    explicit FlyingTexts(ClientInstance& instance) : client(instance) {}

    void addFlyingText(const std::string& text, int x, int y, int dx, int direction, int colour);
    void addLoss(std::int64_t damage, int x, int y, int colour);
    void addMiss(int x, int y, int colour = FlyingColour::miss);
    void updateFlyingTexts();
    void paintFlyingTexts(DrawSurface& g);

    void resetSparks();
    bool addHitSpark(int x, int y, int direction);  ///< false: no place free
    void updateHitSparks();
    void paintSparks(DrawSurface& g);

    ClientInstance& client;
    std::array<FlyingText, 5> flyingTexts;
    std::array<HitSpark, 2> hitSparks;
    std::array<ImagePtr, 3> sparkImages;
};
