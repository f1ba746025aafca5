#pragma once

#include <bitset>

/// Skills of others that hold a body, by their numbers. While one does, it neither moves nor strikes.
using HeldBy = std::bitset<64>;

namespace holdSkill {
inline constexpr int lockOn = 32, freezing = 40, sleeping = 41, dazing = 42;
}
