#include "platform/start_failure.h"

#include <SDL2/SDL.h>

namespace platform {

void showFailure(const std::string& title, const std::string& text) {
    SDL_ShowSimpleMessageBox(SDL_MESSAGEBOX_ERROR, title.c_str(), text.c_str(), nullptr);
}

}  // namespace platform
