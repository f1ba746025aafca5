#pragma once

#include <span>

/// What client, generator and server of the practice world agree on.
namespace practice {

constexpr int defaultPort = 14445;

}  // namespace practice
