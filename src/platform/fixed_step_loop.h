#pragma once

#include <cstdint>

namespace platform {

class Clock;

/// Tells how many steps of the game are due, whatever the frame rate: one for each 20 ms of game time.
/// `for (int due = loop.takeDueSteps(); due > 0; --due) step();`
class FixedStepLoop {
public:
    static constexpr double stepMicros = 20'000;
    /// After a stall (a suspended machine, a debugger) the game goes on from here and leaves the rest out.
    static constexpr std::int64_t longestFrameMicros = 250'000;

    explicit FixedStepLoop(const Clock& sourceClock);

    int takeDueSteps();
    std::int64_t leftOutMs() const;  ///< real time, since the start; the frame under way counts
    double timeScale() const { return scale; }
    void setTimeScale(double newScale);  ///< 1.5 gives 75 steps a second; from 0 (stands still) to 100

private:
    const Clock& clock;
    std::int64_t lastMicros;
    std::int64_t leftOutMicros = 0;
    double scale = 1;
    double pendingMicros = 0;  ///< game time that no step has used yet
};

}  // namespace platform
