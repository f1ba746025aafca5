#include "platform/threads.h"

#include <pthread.h>

#include <chrono>
#include <thread>
#include <utility>

namespace platform {

void sleepMs(int ms) {
    std::this_thread::sleep_for(std::chrono::milliseconds(ms));
}

void nameThisThread(const std::string& name) {
    pthread_setname_np(pthread_self(), name.substr(0, 15).c_str());
}

std::string thisThreadName() {
    char name[16] = "";
    pthread_getname_np(pthread_self(), name, sizeof name);
    return name;
}

void ThreadGroup::start(std::function<void()> work) {
    std::erase_if(threads, [](const std::future<void>& thread) {
        return thread.wait_for(std::chrono::seconds(0)) == std::future_status::ready;
    });
    threads.push_back(std::async(std::launch::async, std::move(work)));
}

void ThreadGroup::wait() {
    for (const std::future<void>& thread : threads) thread.wait();
    threads.clear();
}

}  // namespace platform
