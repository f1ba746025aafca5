#pragma once

#include <cstdint>
#include <string>

class ClientInstance;
class DrawSurface;

/// The small framed box at the top centre: "please wait", or the name of the map just entered.
class TopHint {
public:
    explicit TopHint(ClientInstance& instance) : client(instance) {}

    void show(const std::string& line, const std::string& secondLine);  ///< to be read; locks nothing
    void showDefaultTopHint();
    /// About as long as an answer usually takes: there may be none.
    void showShortWait(int leastMs = 100);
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
};
