/*
 * Draws whole numbers from the engine, all through nextIntRange.
 */
#include "base/random_gen.h"

#include <limits>
#include <stdexcept>

int RandomGen::nextInt(int n) {
    return nextIntRange(0, n);
}

int RandomGen::nextIntAny() {
    return nextIntRange(0, std::numeric_limits<int>::max());
}

int RandomGen::nextIntRange(int a, int b) {
    if (a > b)
        throw std::invalid_argument("a random number above " + std::to_string(a) + " and below " +
                                    std::to_string(b));
    // The distribution includes both ends, hence b - 1; equal bounds would give it an empty range.
    return a == b ? a : std::uniform_int_distribution(a, b - 1)(engine);
}
