/*
 * Runs work on `std::async` threads and builds a queue on top that a single such thread drains. A
 * future stands for each thread: once it is ready, the thread has ended. `post`, `wait` and `work`
 * share the queues under one lock and one condition variable. A piece stays at the front of its
 * queue while it runs, so empty queues mean that the work is done, not merely taken.
 */
#include "platform/threads.h"

#include <pthread.h>

#include <chrono>
#include <thread>
#include <utility>

namespace platform {

void sleepMs(int ms) {
    std::this_thread::sleep_for(std::chrono::milliseconds(ms));
}

std::size_t ThreadGroup::running() {
    std::erase_if(threads, [](const std::future<void>& thread) {
        return thread.wait_for(std::chrono::seconds(0)) == std::future_status::ready;
    });
    return threads.size();
}

void ThreadGroup::start(std::function<void()> work) {
    // Dropping the ended threads first keeps the list from growing with every start.
    running();
    threads.push_back(std::async(std::launch::async, std::move(work)));
}

void ThreadGroup::wait() {
    for (const std::future<void>& thread : threads) thread.wait();
    threads.clear();
}

Worker::~Worker() {
    {
        const std::lock_guard guard(lock);
        isEnding = true;
    }
    changed.notify_all();
    // `work` returns only when both queues are empty, so pieces still waiting are done before this
    // ends.
    thread.wait();
}

void Worker::post(std::function<void()> piece, Turn turn) {
    {
        const std::lock_guard guard(lock);
        (turn == Turn::next ? pieces : lastPieces).push_back(std::move(piece));
        if (thread.running() == 0) thread.start([this] { work(); });
    }
    changed.notify_all();
}

void Worker::wait() {
    std::unique_lock guard(lock);
    changed.wait(guard, [this] { return isIdle(); });
}

void Worker::work() {
    std::unique_lock guard(lock);
    for (;;) {
        changed.wait(guard, [this] { return isEnding || !isIdle(); });
        if (isIdle()) return;
        Pieces& waiting = pieces.empty() ? lastPieces : pieces;
        // `push_back` on a deque leaves references to its elements valid, so a post during the
        // unlocked run cannot move this piece away. `waiting` is kept as well: a piece posted
        // meanwhile may change which queue comes first, but the one to pop is still the one that
        // ran.
        const std::function<void()>& piece = waiting.front();
        guard.unlock();
        piece();
        guard.lock();
        waiting.pop_front();
        changed.notify_all();
    }
}

}  // namespace platform
