#pragma once

#include <string>

class ClientInstance;
class DrawSurface;

/// The small framed box at the top centre: "please wait", or the name of the map just entered.
class TopHint {
public:
    explicit TopHint(ClientInstance& instance) : client(instance) {}

    void show(const std::string& line, const std::string& secondLine, int steps);
    void showDefaultTopHint();
    void showStickyHint(const std::string& line);
    void clearTopHint();
    void tick();
    void paint(DrawSurface& g);

    ClientInstance& client;
    bool active = false;
    std::string text;
    std::string subText;
    int framesLeft = 0;
    bool sticky = false;  ///< with the loading icon
};
