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
    int ticks780 = 0;            ///< 1 in one step each 780 ms; after a sleep all that were missed
    std::int64_t tick780Time = 0;
    int ticks7800 = 0;
    std::int64_t tick7800Time = 0;
};
