#pragma once

#include <string>

/// One entry of the help list of the game panel.
struct HelpEntry {
    std::string title;
    std::string text;
    std::string mark = {};  ///< the record that says he has read it; none for the client's own help
    bool read = false;
};
