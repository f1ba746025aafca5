#pragma once

#include <cstdint>
#include <memory>

/// A loss that the server has decided. `Character::blows` holds it until it has landed: when the picture of
/// who strikes gets there, or the server tells the HP, or nobody carries it any more, or it is overdue.
struct Blow {
    std::int64_t hp = 0, ki = 0;
    bool isCritical = false;
    bool isShown = false;  ///< also in a practice fight
    std::int64_t due = 0;  ///< its attacker may be held, or have been called away
};
using BlowPtr = std::shared_ptr<const Blow>;
