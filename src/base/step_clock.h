#pragma once

#include <cstdint>

class ClientInstance;

/// The steps of the game, counted, and what comes round with them (ms).
class StepClock {
public:
    explicit StepClock(ClientInstance&) {}

    int stepCounter = 0;         ///< 1 to 10000, over and over
    int loadingFrame = 0;        ///< of the waiting icon, 0 to 8
    std::int64_t frameTime = 0;  ///< renewed on every 5th step
    bool tick780 = false;        ///< true for one step each 780 ms
    std::int64_t tick780Time = 0;
    bool tick7800 = false;
    std::int64_t tick7800Time = 0;
};
