#pragma once

#include <string>

/// A row of the list of achievements.
struct AchievementEntry {
    std::string title;  ///< "1. ", "2. " ... stand before it
    std::string description;
    int reward = 0;  ///< red gems
    bool done = false;
    bool claimed = false;
};
