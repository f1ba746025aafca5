#pragma once

#include <cstdint>
#include <memory>
#include <string>

class ClientInstance;
class DrawSurface;

/// An effect with a countdown: an icon of the local player, or a line of the current map.
struct TimedEffect {
    explicit TimedEffect(ClientInstance& instance) : client(instance) {}
    TimedEffect(ClientInstance& instance, int effectId, int duration);

    ClientInstance& client;

    int id = 0;       ///< for the player also the icon's picture
    int minutes = 0;  ///< below 0 the time is over
    int seconds = 0;  ///< 1 to 60 while counting; a whole minute begins with 0 and lasts a second longer
    int totalSeconds = 0, secondsLeft = 0;
    int percent = 100;
    std::int64_t lastUpdate = 0, lastTick = 0;
    bool isMapEffect = false;
    bool noCountdown = false;
    bool barMode = false;  ///< shown as a progress bar
    std::string text;

    void setMapText(int effectId, const std::string& line, int duration);
    void restart(int duration);
    void update();
    void paintIcon(DrawSurface& g, int x, int y);
    void paintLine(DrawSurface& g, int x, int y);
};

std::shared_ptr<TimedEffect> findPlayerEffect(ClientInstance& client, int id);
std::shared_ptr<TimedEffect> findMapEffect(ClientInstance& client, int id);
inline bool playerHasEffect(ClientInstance& client, int id) {
    return findPlayerEffect(client, id) != nullptr;
}
inline bool mapHasEffect(ClientInstance& client, int id) {
    return findMapEffect(client, id) != nullptr;
}
