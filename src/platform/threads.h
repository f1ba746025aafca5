#pragma once

#include <functional>
#include <future>
#include <string>
#include <vector>

namespace platform {

void sleepMs(int ms);  ///< the calling thread, in real time whatever the clock

/// Threads that end by themselves. Whoever ends the group waits for them.
class ThreadGroup {
public:
    void start(std::function<void()> work);
    std::size_t running();  ///< how many have not ended
    void wait();            ///< until none is left

private:
    std::vector<std::future<void>> threads;
};

}  // namespace platform
