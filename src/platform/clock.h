#pragma once

#include <atomic>
#include <cstdint>

namespace platform {

/// Any thread may read a clock.
class Clock {
public:
    virtual ~Clock() = default;

    virtual std::int64_t wallMs() const = 0;        ///< since 1970-01-01 UTC
    virtual std::int64_t steadyMicros() const = 0;  ///< never goes back, whatever the user does to the time
    std::int64_t steadyMs() const { return steadyMicros() / 1000; }

    /// Returns at that steady time. For the main loop; threads that only pause call `sleepMs` of threads.h.
    virtual void waitUntil(std::int64_t micros) = 0;
};

class SystemClock : public Clock {
public:
    std::int64_t wallMs() const override;
    std::int64_t steadyMicros() const override;
    void waitUntil(std::int64_t micros) override;
};

/// Stands still until it is told to go on. Waiting for a time takes it there at once, so a main loop on this
/// clock plays minutes in milliseconds.
class ManualClock : public Clock {
public:
    explicit ManualClock(std::int64_t startWallMs = 1'700'000'000'000) : wallStart(startWallMs) {}

    void advanceMs(std::int64_t ms) { elapsedMicros += ms * 1000; }
    std::int64_t wallMs() const override { return wallStart + elapsedMicros / 1000; }
    std::int64_t steadyMicros() const override { return elapsedMicros; }
    void waitUntil(std::int64_t micros) override {
        if (micros > elapsedMicros) elapsedMicros = micros;
    }

private:
    const std::int64_t wallStart;
    std::atomic<std::int64_t> elapsedMicros = 0;
};

struct LocalTime {
    int year = 1970, month = 1, day = 1;  ///< month and day count from 1
    int hour = 0, minute = 0, second = 0;
};

LocalTime localTime(std::int64_t wallMs);  ///< in the user's time zone

}  // namespace platform
