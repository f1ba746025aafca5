#pragma once

#include <string>

/// One entry of the help list of the game panel.
struct HelpEntry {
    std::string title;
    std::string text;
    int index = 0;
    bool read = false;
};
