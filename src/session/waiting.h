#pragma once

#include <cstdint>

class ClientInstance;
class DrawSurface;

/// The wait for the server, with nothing else to look at: it hides the game, and a watchdog ends it.
class Waiting {
public:
    explicit Waiting(ClientInstance& instance) : client(instance) {}

    bool isWaiting() const;
    void hideWorldForLoading();
    void startWatchdog();  ///< the server has a while from now on to end the wait
    void update();         ///< one step of the wait
    void leave();          ///< the player doesn't want to wait for his login any more
    void paintLoadingScreen(DrawSurface& g);

    ClientInstance& client;
    std::int64_t watchdogTime = 0;  ///< when the wait is given up, as `awakeMs` tells it
    int loadingCountdown = 15;      ///< seconds
    std::int64_t loadingCountdownTime = 0;

private:
    void endWait();
};
