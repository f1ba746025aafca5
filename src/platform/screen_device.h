#pragma once

#include <memory>
#include <string>

#include "platform/bytes.h"
#include "platform/picture_scaler.h"

struct SDL_Renderer;
struct SDL_Texture;
struct SDL_Window;

namespace platform {

class CoverWatch;

/// What window, renderer, input and textures share below their headers. The last of them closes it.
struct ScreenDevice {
    static std::shared_ptr<ScreenDevice> openWindow(const std::string& title, int width, int height);
    static std::shared_ptr<ScreenDevice> openHeadless(int width, int height);

    ScreenDevice(int pictureWidth, int pictureHeight);
    ~ScreenDevice();
    ScreenDevice(const ScreenDevice&) = delete;
    ScreenDevice& operator=(const ScreenDevice&) = delete;

    void fitWindow();                  ///< to the picture, but no larger than the desktop has room for
    void show(SDL_Texture* picture);   ///< in the window, as large as fits
    void show(const Pixels& picture);  ///< the same; nothing in a headless run

    int width, height;             ///< of the picture
    SDL_Window* window = nullptr;  ///< none in a headless run
    SDL_Renderer* renderer = nullptr;
    bool hasCard = false;  ///< the renderer paints on a graphics card; an emulated one counts as none
    std::unique_ptr<CoverWatch> cover;

private:
    bool findCard();  ///< false when the window can show nothing
    void leaveCard();
    void showWithoutCard(const Pixels& picture);

    bool videoStarted = false;
    PictureScaler scaler;
    Bytes unusual;  ///< what the window shows, for a screen with another format
};

}  // namespace platform
