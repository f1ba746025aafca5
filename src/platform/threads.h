#pragma once

#include <condition_variable>
#include <deque>
#include <functional>
#include <future>
#include <mutex>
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

/// Does what it is given beside the caller, one piece after the other. Whoever ends it waits for the last
/// one.
class Worker {
public:
    Worker() = default;
    ~Worker();
    Worker(const Worker&) = delete;
    Worker& operator=(const Worker&) = delete;

    void post(std::function<void()> piece);  ///< which must not throw
    void wait();                             ///< until nothing is left

private:
    void work();

    std::mutex lock;
    std::condition_variable changed;
    std::deque<std::function<void()>> pieces;  ///< the first one is being done
    bool isEnding = false;
    ThreadGroup thread;  ///< begins with the first piece
};

}  // namespace platform
