#pragma once

#include <memory>

/// A timed effect on a character.
struct Countdown {
    Countdown(int kind, int effectValue, int durationMs, int perTick)
        : effectType(kind), value(effectValue), seconds(durationMs / 1000), amount(perTick) {}

    int effectType;
    int value;
    int seconds;
    int amount;
};
using CountdownPtr = std::shared_ptr<Countdown>;
