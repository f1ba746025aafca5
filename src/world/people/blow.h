#pragma once

#include <cstdint>
#include <memory>

/// A loss that the server has decided. `Character::blows` holds it until it has landed; who strikes carries it until
/// his picture gets there. What nobody carries any more lands at once.
struct Blow {
    std::int64_t hp = 0, ki = 0;
    bool isCritical = false;
    bool isShown = false;  ///< also in a practice fight
};
using BlowPtr = std::shared_ptr<const Blow>;
