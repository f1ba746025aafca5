#pragma once

#include <string>

#include "base/vector.h"

class ClientInstance;
class DrawSurface;

/// Notices of the server: one after the other crosses the world screen, rests and goes.
class RunningNotice {
public:
    explicit RunningNotice(ClientInstance& instance) : client(instance) {}

    void showMarquee(const std::string& text);
    void showNext();           ///< of the queue, when none is on its way
    void move(int markWidth);  ///< one step; the mark stands before the text
    void paint(DrawSurface& g);
    void forget();

    ClientInstance& client;
    Vector<std::string> noticeQueue;
    std::string marqueeText;
    int marqueeX = 0;
    int marqueeSpeed = -1;
    int marqueeHold = 0;
};
