/*
 * Reads the system's clocks and splits a wall time into the user's local date and time.
 */
#include "platform/clock.h"

#include <chrono>
#include <ctime>
#include <thread>

namespace platform {

using namespace std::chrono;

std::int64_t SystemClock::wallMs() const {
    return duration_cast<milliseconds>(system_clock::now().time_since_epoch()).count();
}

std::int64_t SystemClock::steadyMicros() const {
    timespec time{};
    clock_gettime(CLOCK_BOOTTIME, &time);  // unlike steady_clock it goes on while the machine sleeps
    return std::int64_t{time.tv_sec} * 1'000'000 + time.tv_nsec / 1000;
}

void SystemClock::waitUntil(std::int64_t micros) {
    // A time already past gives a negative span, for which sleep_for() doesn't wait.
    std::this_thread::sleep_for(microseconds(micros - steadyMicros()));
}

LocalTime localTime(std::int64_t wallMs) {
    const std::time_t seconds =
        static_cast<std::time_t>(floor<std::chrono::seconds>(milliseconds(wallMs)).count());
    std::tm parts{};
    if (!localtime_r(&seconds, &parts)) return {};
    return {parts.tm_year + 1900, parts.tm_mon + 1, parts.tm_mday, parts.tm_hour, parts.tm_min, parts.tm_sec};
}

}  // namespace platform
