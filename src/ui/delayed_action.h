#pragma once

#include <cstdint>

class ClientInstance;

/// One action that the world screen performs after a while; a later one replaces it.
class DelayedAction {
public:
    explicit DelayedAction(ClientInstance& instance) : client(instance) {}

    void schedule(int action, std::int64_t delayMs);
    void runDue();

    ClientInstance& client;
    int actionId = 0;
    std::int64_t dueTime = 0;
    bool pending = false;
};
