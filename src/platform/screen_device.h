#pragma once

#include <memory>
#include <string>
#include <utility>

#include "platform/bytes.h"

struct SDL_Renderer;
struct SDL_Texture;
struct SDL_Window;

namespace platform {

class CoverWatch;
struct Pixels;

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
    Bytes unscaled;  ///< the picture as the window wants it, for windows of another size
};

/// Where the picture lies in an area of another size: as large as fits, in the middle.
struct Fit {
    float x = 0, y = 0, scale = 1;
    int scaled(int length) const { return static_cast<int>(static_cast<float>(length) * scale); }
};
Fit fitInto(int pictureWidth, int pictureHeight, int areaWidth, int areaHeight);
/// The point of the picture that is shown at this one of the area.
std::pair<int, int> pointInPicture(const Fit& fit, int areaX, int areaY);

}  // namespace platform
