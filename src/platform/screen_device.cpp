#include "platform/screen_device.h"

#include <SDL2/SDL.h>
#include <signal.h>

#include <algorithm>
#include <array>
#include <cstdint>
#include <filesystem>
#include <string_view>
#include <utility>

#include "platform/cover_watch.h"
#include "platform/pixels.h"
#include "platform/start_failure.h"

namespace platform {

namespace {

/// Where there is none, the library would start an emulator, which takes longer than all the rest of the
/// start.
bool hasCardDevice() {
    return std::ranges::any_of(std::array{"/dev/dri", "/dev/nvidiactl", "/dev/dxg"}, [](const char* device) {
        std::error_code unknown;
        return std::filesystem::exists(device, unknown);
    });
}

/// A processor that plays the graphics card is slower than our own painting in memory.
bool isCardEmulated() {
    using GetString = const unsigned char*(SDLCALL*)(unsigned int);
    constexpr unsigned int rendererName = 0x1F01;  // GL_RENDERER
    const auto getString = reinterpret_cast<GetString>(SDL_GL_GetProcAddress("glGetString"));
    const unsigned char* name = getString && SDL_GL_GetCurrentContext() ? getString(rendererName) : nullptr;
    if (!name) return false;
    const std::string_view text = reinterpret_cast<const char*>(name);
    return std::ranges::any_of(std::array{"llvmpipe", "softpipe", "swrast", "SWR", "SwiftShader"},
                               [&](const char* emulator) { return text.find(emulator) != text.npos; });
}

/// The library ends the program in order when it is told to end, so that all that was chosen reaches the
/// disk. A closed terminal tells it otherwise, and a log that nobody reads any more would end it at the next
/// line.
void endInOrder() {
    if (::signal(SIGHUP, [](int) { ::raise(SIGTERM); }) == SIG_IGN) ::signal(SIGHUP, SIG_IGN);
    ::signal(SIGPIPE, [](int) {});  // the browser would inherit that it is ignored
}

}  // namespace

std::shared_ptr<ScreenDevice> ScreenDevice::openWindow(const std::string& title, int width, int height) {
    auto device = std::make_shared<ScreenDevice>(width, height);
    // The program says itself when the screen has to stay on.
    SDL_SetHint(SDL_HINT_VIDEO_ALLOW_SCREENSAVER, "1");
    SDL_SetHint(SDL_HINT_VIDEO_X11_NET_WM_BYPASS_COMPOSITOR, "0");
    // The text fields show the word that is being composed.
    SDL_SetHint(SDL_HINT_IME_INTERNAL_EDITING, "0");
    SDL_SetHint(SDL_HINT_IME_SUPPORT_EXTENDED_TEXT, "1");
    SDL_SetHint(SDL_HINT_IME_SHOW_UI, "1");
    SDL_SetHint(SDL_HINT_FRAMEBUFFER_ACCELERATION, "0");  // see `leaveCard`
    SDL_SetHint(SDL_HINT_NO_SIGNAL_HANDLERS, "0");
    device->videoStarted = SDL_InitSubSystem(SDL_INIT_VIDEO) == 0;
    // Without a display the library would go on with a window that nobody sees.
    if (!device->videoStarted || std::string_view(SDL_GetCurrentVideoDriver()) == "offscreen") {
        throw StartFailure("Không tìm thấy màn hình. Hãy mở trò chơi trong giao diện đồ họa.");
    }
    endInOrder();
    SDL_StopTextInput();

    device->window = SDL_CreateWindow(title.c_str(), SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED, width,
                                      height, SDL_WINDOW_RESIZABLE);
    if (!device->window || !device->findCard()) {
        throw StartFailure(std::string("Không mở được cửa sổ (") + SDL_GetError() +
                           "). Hãy kiểm tra trình điều khiển đồ họa, rồi mở lại trò chơi.");
    }
    device->cover = std::make_unique<CoverWatch>(device->window);
    return device;
}

std::shared_ptr<ScreenDevice> ScreenDevice::openHeadless(int width, int height) {
    // Without a window nobody reads the event that a signal to end would become.
    SDL_SetHint(SDL_HINT_NO_SIGNAL_HANDLERS, "1");
    return std::make_shared<ScreenDevice>(width, height);
}

ScreenDevice::ScreenDevice(int pictureWidth, int pictureHeight)
    : width(pictureWidth), height(pictureHeight) {}

ScreenDevice::~ScreenDevice() {
    if (renderer) SDL_DestroyRenderer(renderer);
    if (window) SDL_DestroyWindow(window);
    if (videoStarted) SDL_QuitSubSystem(SDL_INIT_VIDEO);
}

bool ScreenDevice::findCard() {
    if (!hasCardDevice() && SDL_GetWindowSurface(window)) return true;
    renderer = SDL_CreateRenderer(window, -1, SDL_RENDERER_TARGETTEXTURE);
    if (!renderer) return false;
    SDL_RendererInfo info{};
    SDL_GetRendererInfo(renderer, &info);
    hasCard = (info.flags & SDL_RENDERER_SOFTWARE) == 0 && !isCardEmulated();
    if (!hasCard) leaveCard();
    return true;
}

/// To show a picture through an emulated card takes longer than to paint it. Where the desktop takes pictures
/// in no other way, the renderer stays.
void ScreenDevice::leaveCard() {
    SDL_DestroyRenderer(std::exchange(renderer, nullptr));
    if (!SDL_GetWindowSurface(window)) renderer = SDL_CreateRenderer(window, -1, 0);
}

void ScreenDevice::fitWindow() {
    SDL_Rect room{0, 0, width, height};
    int top = 0, left = 0, bottom = 0, right = 0;
    SDL_PumpEvents();  // the desktop tells in one how wide the frame is
    SDL_GetWindowBordersSize(window, &top, &left, &bottom, &right);
    SDL_GetDisplayUsableBounds(SDL_GetWindowDisplayIndex(window), &room);
    room = {room.x + left, room.y + top, room.w - left - right, room.h - top - bottom};
    Fit fit = fitInto(width, height, room.w, room.h);
    fit.scale = std::min(fit.scale, 1.0f);
    const int areaWidth = fit.scaled(width), areaHeight = fit.scaled(height);
    int oldWidth = 0, oldHeight = 0;
    SDL_GetWindowSize(window, &oldWidth, &oldHeight);
    if (oldWidth == areaWidth && oldHeight == areaHeight) return;  // the library would wait for the change
    SDL_SetWindowSize(window, areaWidth, areaHeight);
    SDL_SetWindowPosition(window, room.x + (room.w - areaWidth) / 2, room.y + (room.h - areaHeight) / 2);
}

void ScreenDevice::show(SDL_Texture* picture) {
    int areaWidth = 0, areaHeight = 0;
    SDL_SetRenderTarget(renderer, nullptr);
    SDL_GetRendererOutputSize(renderer, &areaWidth, &areaHeight);
    const Fit fit = fitInto(width, height, areaWidth, areaHeight);
    const SDL_FRect place{fit.x, fit.y, static_cast<float>(width) * fit.scale,
                          static_cast<float>(height) * fit.scale};

    SDL_SetRenderDrawColor(renderer, 0, 0, 0, 255);
    SDL_RenderClear(renderer);
    SDL_SetTextureBlendMode(picture, SDL_BLENDMODE_NONE);
    SDL_SetTextureScaleMode(picture, fit.scale == 1 ? SDL_ScaleModeNearest : SDL_ScaleModeLinear);
    SDL_RenderCopyF(renderer, picture, nullptr, &place);
    SDL_RenderPresent(renderer);
}

void ScreenDevice::show(const Pixels& picture) {
    if (!window) return;
    if (!renderer) return showWithoutCard(picture);
    SDL_Texture* texture = SDL_CreateTexture(renderer, SDL_PIXELFORMAT_RGBA32, SDL_TEXTUREACCESS_STREAMING,
                                             picture.width, picture.height);
    if (!texture) return;
    SDL_UpdateTexture(texture, nullptr, picture.rgba.data(), picture.width * 4);
    show(texture);
    SDL_DestroyTexture(texture);
}

void ScreenDevice::showWithoutCard(const Pixels& picture) {
    SDL_Surface* const area = SDL_GetWindowSurface(window);  // another one when the window's size has changed
    if (!area) return;
    const bool holdsLast = std::exchange(area->userdata, this) == this;
    if (area->format->format == SDL_PIXELFORMAT_RGB888) {
        scaler.bring(picture, {static_cast<std::uint8_t*>(area->pixels), area->pitch, area->w, area->h},
                     holdsLast);
    } else {
        const int pitch = area->w * 4;
        unusual.resize(static_cast<std::size_t>(pitch) * static_cast<std::size_t>(area->h));
        scaler.bring(picture, {unusual.data(), pitch, area->w, area->h}, holdsLast);
        SDL_ConvertPixels(area->w, area->h, SDL_PIXELFORMAT_RGB888, unusual.data(), pitch,
                          area->format->format, area->pixels, area->pitch);
    }
    SDL_UpdateWindowSurface(window);
}

}  // namespace platform
