#pragma once

#include <cstdint>
#include <random>

class ClientInstance;

/// The instance's random source. A test sets the seed.
class RandomGen {
public:
    explicit RandomGen(ClientInstance&) : engine(std::random_device{}()) {}
    explicit RandomGen(std::uint32_t seed) : engine(seed) {}

    int nextInt(int n);              ///< 0 <= r < n; 0 for n = 0; throws below
    int nextIntAny();                ///< 0 <= r < 2147483647
    int nextIntRange(int a, int b);  ///< a <= r < b; a when they are equal; throws when a > b

    std::mt19937 engine;
};
