#pragma once

#include <memory>

namespace platform {

struct Pixels;
struct ScreenDevice;

/// What a notch or rounded corners take from each edge of the screen, in pixels.
struct SafeArea {
    int left = 0, top = 0, right = 0, bottom = 0;
};

enum class Orientation { unknown, portrait, landscapeLeft, landscapeRight };

/// The window, or the place of one in a headless run. Its size is that of the picture in pixels, which all
/// painting and all pointer positions use: where the real window has another size (full screen, a tiling
/// desktop), the picture is scaled to fit.
class Window {
public:
    Window(std::shared_ptr<ScreenDevice> screenDevice, SafeArea insets);

    int width() const;
    int height() const;
    void setSize(int width, int height);
    bool isSeen() const;  ///< not while it is minimised or other windows lie over all of it
    void setFullScreen(bool on);
    void setIcon(const Pixels& picture);  ///< for the title bar and the list of windows

    SafeArea safeArea() const { return safe; }
    Orientation orientation() const;
    void keepAwake();  ///< no screen saver while the program runs

    int frameRate() const { return framesPerSecond; }
    void setFrameRate(int target) { framesPerSecond = target < 1 ? 1 : target; }

    void requestQuit() { quitting = true; }  ///< the main loop ends after this frame
    bool quitRequested() const { return quitting; }

private:
    const std::shared_ptr<ScreenDevice> device;
    const SafeArea safe;
    bool fullScreen = false;
    bool quitting = false;
    int framesPerSecond = 60;
};

}  // namespace platform
