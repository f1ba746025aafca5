/*
 * Answers for the window out of the shared ScreenDevice, which holds the picture's size and the
 * SDL window. Without an SDL window the size is still stored, `isSeen` is true and the orientation
 * is unknown, while the calls that need SDL are skipped. `fullScreen` is remembered here so that a
 * new size does not refit the window while it fills the desktop. Leaving full screen refits it,
 * which catches up on a size set meanwhile.
 */
#include "platform/window.h"

#include <SDL2/SDL.h>

#include <algorithm>

#include "platform/cover_watch.h"
#include "platform/pixels.h"
#include "platform/screen_device.h"

namespace platform {

Window::Window(std::shared_ptr<ScreenDevice> screenDevice, SafeArea insets)
    : device(std::move(screenDevice)), safe(insets) {}

int Window::width() const {
    return device->width;
}

int Window::height() const {
    return device->height;
}

bool Window::isSeen() const {
    if (!device->window) return true;
    constexpr std::uint32_t away = SDL_WINDOW_MINIMIZED | SDL_WINDOW_HIDDEN;
    return (SDL_GetWindowFlags(device->window) & away) == 0 && !device->cover->isCovered();
}

void Window::setSize(int width, int height) {
    // Out-of-range sizes are pulled in, not refused: a width of 0 becomes 1.
    device->width = std::clamp(width, 1, largestPictureSide);
    device->height = std::clamp(height, 1, largestPictureSide);
    if (!device->window || fullScreen) return;
    device->fitWindow();
}

void Window::setFullScreen(bool on) {
    if (on == fullScreen) return;
    fullScreen = on;
    if (!device->window) return;
    SDL_SetWindowFullscreen(device->window, on ? SDL_WINDOW_FULLSCREEN_DESKTOP : 0);
    if (!on) device->fitWindow();
}

void Window::setIcon(const Pixels& picture) {
    if (!device->window) return;
    // The surface borrows the pixels instead of copying them, so `picture` has to live until the
    // surface is freed. The pitch is four bytes a pixel: 32 pixels make rows of 128 bytes. The
    // cast is there because SDL takes a pointer to non-const data.
    SDL_Surface* icon =
        SDL_CreateRGBSurfaceWithFormatFrom(const_cast<std::uint8_t*>(picture.rgba.data()), picture.width,
                                           picture.height, 32, picture.width * 4, SDL_PIXELFORMAT_RGBA32);
    SDL_SetWindowIcon(device->window, icon);
    // Frees the surface alone; SDL leaves pixels it was given to their owner.
    SDL_FreeSurface(icon);
}

Orientation Window::orientation() const {
    if (!device->window) return Orientation::unknown;
    switch (SDL_GetDisplayOrientation(SDL_GetWindowDisplayIndex(device->window))) {
        case SDL_ORIENTATION_LANDSCAPE: return Orientation::landscapeLeft;
        case SDL_ORIENTATION_LANDSCAPE_FLIPPED: return Orientation::landscapeRight;
        case SDL_ORIENTATION_PORTRAIT:
        case SDL_ORIENTATION_PORTRAIT_FLIPPED: return Orientation::portrait;
        case SDL_ORIENTATION_UNKNOWN: break;
    }
    return Orientation::unknown;
}

void Window::keepAwake() {
    if (device->window) SDL_DisableScreenSaver();
}

}  // namespace platform
