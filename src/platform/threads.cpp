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

}  // namespace platform
