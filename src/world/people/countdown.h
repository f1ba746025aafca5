#pragma once

#include <memory>

/// A timed effect on a character.
struct Countdown {
    int effectType;
    int amount;  ///< for each 780 ms
};
using CountdownPtr = std::shared_ptr<Countdown>;
