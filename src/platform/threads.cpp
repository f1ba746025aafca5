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
    thread.wait();
}

void Worker::post(std::function<void()> piece) {
    {
        const std::lock_guard guard(lock);
        pieces.push_back(std::move(piece));
    }
    changed.notify_all();
    if (thread.running() == 0) thread.start([this] { work(); });
}

void Worker::wait() {
    std::unique_lock guard(lock);
    changed.wait(guard, [this] { return pieces.empty(); });
}

void Worker::work() {
    std::unique_lock guard(lock);
    for (;;) {
        changed.wait(guard, [this] { return isEnding || !pieces.empty(); });
        if (pieces.empty()) return;
        const std::function<void()>& piece = pieces.front();
        guard.unlock();
        piece();
        guard.lock();
        pieces.pop_front();
        changed.notify_all();
    }
}

}  // namespace platform
