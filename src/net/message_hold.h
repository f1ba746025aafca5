#pragma once

#include <atomic>

class ClientInstance;

/// While the player leaves the map, what arrives waits in the connections, in order. It waits a number of the
/// world's steps at most.
class MessageHold {
public:
    explicit MessageHold(ClientInstance&) {}

    void hold(int steps) { travelLockSteps = steps; }
    void release() { travelLockSteps = 0; }
    bool holdMessages() const { return travelLockSteps > 0; }
    void countTravelLock() {
        if (travelLockSteps > 0) --travelLockSteps;
    }

private:
    std::atomic<int> travelLockSteps = 0;
};
