#pragma once

#include <cstdint>
#include <limits>
#include <string>

class ClientInstance;
class DrawSurface;

/// The small framed box at the top centre: "please wait", or the name of the map just entered.
class TopHint {
public:
    explicit TopHint(ClientInstance& instance) : client(instance) {}

    void show(const std::string& line, const std::string& secondLine);  ///< to be read; locks nothing
    void showDefaultTopHint();  ///< until the server has dealt with what it is asked in this step
    void keepWaiting();         ///< for what is still to come after that
    void showStickyHint(const std::string& line);
    void clearTopHint();  ///< what was awaited has come; what is to be read stays its time
    void forget();
    void tick();
    void paint(DrawSurface& g);

    ClientInstance& client;
    bool active = false;
    std::string text;
    std::string subText;
    std::int64_t endsAt = 0;  ///< ms
    bool sticky = false;      ///< an answer is awaited: with the loading icon
    int echo = noEcho;        ///< that comes behind the answer

private:
    static constexpr int noEcho = std::numeric_limits<int>::max();
};
