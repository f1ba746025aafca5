#pragma once

#include <string>

class ClientInstance;
class DrawSurface;
class GameFont;

/// One line in a clipped box; a text that is too wide rests, scrolls out and slides back in.
class Marquee {
public:
    explicit Marquee(ClientInstance& instance) : client(instance) {}

    void drawMarquee(DrawSurface& g, const std::string& line, int x, int y, int w, int h, GameFont& font);
    void resetMarquee() {
        offset = 0;
        pause = 0;
        returning = false;
    }

    ClientInstance& client;
    std::string source;
    std::string text;  ///< the same without line breaks
    int textWidth = 0;
    int offset = 0;  ///< negative while sliding back in
    int pause = 0;
    bool returning = false;

private:
    void advance(int w);
};
