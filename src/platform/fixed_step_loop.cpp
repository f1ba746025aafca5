/*
 * Turns the clock's time into whole steps: each call caps what has passed since the last one,
 * scales it and carries the rest over.
 */
#include "platform/fixed_step_loop.h"

#include <algorithm>
#include <cmath>

#include "platform/clock.h"

namespace platform {

FixedStepLoop::FixedStepLoop(const Clock& sourceClock)
    : clock(sourceClock), lastMicros(sourceClock.steadyMicros()) {}

int FixedStepLoop::takeDueSteps() {
    const std::int64_t now = clock.steadyMicros();
    const std::int64_t played = std::min(now - lastMicros, longestFrameMicros);
    leftOutMicros += now - lastMicros - played;
    pendingMicros += static_cast<double>(played) * scale;
    lastMicros = now;
    // At scale 1, 50 ms give 2 steps and leave 10 ms; 30 ms more make 40 and give 2 again.
    const double steps = std::floor(pendingMicros / stepMicros);
    pendingMicros -= steps * stepMicros;
    return static_cast<int>(steps);
}

std::int64_t FixedStepLoop::leftOutMs() const {
    const std::int64_t underWay = clock.steadyMicros() - lastMicros;
    return (leftOutMicros + std::max<std::int64_t>(underWay - longestFrameMicros, 0)) / 1000;
}

void FixedStepLoop::setTimeScale(double newScale) {
    // Infinity and NaN fall back to normal speed.
    scale = std::isfinite(newScale) ? std::clamp(newScale, 0.0, 100.0) : 1;
}

}  // namespace platform
