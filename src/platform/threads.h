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

enum class Turn {
    next,
    last,  ///< when no piece of the other kind waits
};

/// Does what it is given beside the caller, one piece after the other. Whoever ends it waits for the last
/// one.
class Worker {
public:
    Worker() = default;
    ~Worker();
    Worker(const Worker&) = delete;
    Worker& operator=(const Worker&) = delete;

    void post(std::function<void()> piece, Turn turn = Turn::next);  ///< which must not throw
    void wait();                                                     ///< until nothing is left

private:
    using Pieces = std::deque<std::function<void()>>;

    void work();
    bool isIdle() const { return pieces.empty() && lastPieces.empty(); }

    std::mutex lock;
    std::condition_variable changed;
    Pieces pieces, lastPieces;  ///< what is being done is the first one of either
    bool isEnding = false;
    ThreadGroup thread;  ///< begins with the first piece
};

}  // namespace platform
