#pragma once

#include <array>
#include <cstdint>
#include <vector>

class ClientInstance;
class DrawSurface;

/// One dot of a firework with its trail. Positions count from the lower right corner of the screen.
struct ScreenParticle {
    ScreenParticle(ClientInstance& instance, int burstX, int burstY, int stepSpeed, int degrees,
                   int dotColour);
    void paint(DrawSurface& g);

    ClientInstance* client;
    int screenWidth = 0;
    int screenHeight = 0;
    int startX;
    int startY;
    int x = 0;
    int y = 0;
    int speed;
    int angle;
    int step = 0;
    int colour;
    float gravity = 1.0f;
    std::int64_t lastStepTime = 0;
    std::int64_t stepInterval = 150;
    bool active = true;
    std::array<int, 2> trailX;  ///< newest first
    std::array<int, 2> trailY;

private:
    void move();
};

/// One burst.
struct ParticleGroup {
    ParticleGroup(ClientInstance& instance, int burstX, int burstY, int degreesApart, int particleCount);
    void paint(DrawSurface& g);

    int x;
    int y;
    int angleStep;
    int count;
    std::vector<ScreenParticle> particles;
};

inline constexpr std::array<int, 8> fireworkColours = {0xFF0000, 0xFFFF00, 0x00FF00, 0xFFFFFF,
                                                       0x0000FF, 0x00FFFF, 0xF0F0F0, 0xC0C0C0};

/// The fireworks over the sky; everything advances while it is painted.
class ParticleScreen {
public:
    explicit ParticleScreen(ClientInstance& instance) : client(instance) {}

    void paint(DrawSurface& g);

    ClientInstance& client;
    std::vector<ParticleGroup> groups;
    bool countdownOn = false;
    int countdownSteps = 0;
    std::int64_t lastCountdownTime = 0;
    std::int64_t countdownInterval = 150;

private:
    void burst();
};
