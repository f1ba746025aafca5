#pragma once

#include <vector>

class ClientInstance;
class DrawSurface;

/// The small animated picture that floats beside a character.
class EffectState {
public:
    explicit EffectState(ClientInstance& instance);  ///< starts at a random frame

    void setFrames(int count, const std::vector<int>& cycle, int width, int height);
    void updateCompanion();
    void paintCompanion(DrawSurface& g);
    void vanish();  ///< leaves a puff where the companion is
    int bob() const;

    ClientInstance& client;
    int imageId = 0;
    int facing = 0;  ///< 1 or -1; mirrored unless 1
    int frame = 0;
    int x = 0;
    int y = 0;
    int targetX = 0;
    int targetY = 0;
    int xRemainder = 0;  ///< sixteenths of a unit carried to the next step
    int yRemainder = 0;
    int frameCount = -1;  ///< -1: the built-in frames
    int frameWidth = 0;
    int frameHeight = 0;
    std::vector<int> frameCycle = {0, 1, 2, 1};
    int cyclePos = 0;
};
