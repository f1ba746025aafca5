#pragma once

#include <chrono>
#include <thread>

/// Waits for what another thread does; false when it has not come about after a long time.
template <class Condition>
bool waitUntil(const Condition& condition) {
    const auto end = std::chrono::steady_clock::now() + std::chrono::seconds(120);
    while (!condition()) {
        if (std::chrono::steady_clock::now() > end) return false;
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
    return true;
}
