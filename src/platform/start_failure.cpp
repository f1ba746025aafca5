#include "platform/start_failure.h"

#include <SDL2/SDL.h>

namespace platform {

namespace {

/// The system's box is as wide as the longest line. A path may have no blank to break at.
std::string inLines(const std::string& text) {
    constexpr std::size_t longestLine = 80;  // bytes
    std::string lines;
    for (std::size_t start = 0; start < text.size();) {
        std::size_t end = text.size();
        if (end - start > longestLine) {
            end = text.find_last_of(" /", start + longestLine) + 1;
            if (end <= start) end = text.find_first_of(" /", start) + 1;
            if (end == 0) end = text.size();
        }
        lines += text.substr(start, end - start) + '\n';
        start = end;
    }
    return lines;
}

}  // namespace

void showFailure(const std::string& title, const std::string& text) {
    SDL_ShowSimpleMessageBox(SDL_MESSAGEBOX_ERROR, title.c_str(), inLines(text).c_str(), nullptr);
}

}  // namespace platform
