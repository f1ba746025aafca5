#pragma once

#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "platform/bytes.h"
#include "platform/system_log.h"
#include "platform/window.h"

namespace platform {

class Audio;
class Clock;
class FixedStepLoop;
class Folder;
class Input;
class LinkOpener;
class Renderer;
class Worker;
struct FontFile;

enum class Display { window, headless };
enum class Sound { on, off };

struct PlatformOptions {
    Display display = Display::window;
    Sound sound = Sound::on;
    std::string name = "game-client";  ///< of the user's data folder
    std::string title = "Game client";
    std::string dataFolder = {};      ///< empty: the user's own ($XDG_DATA_HOME/name)
    std::string resourceFolder = {};  ///< empty: "resources" beside the program
    int width = 1024, height = 600;
    SafeArea safeArea = {};
    std::shared_ptr<Clock> clock = {};  ///< none: the system's
    LogListener log = {};               ///< takes the log's lines; none: they go to the error output
};

/// All that the program needs of the machine. Include the header of the part that you use. Everything belongs
/// to the main thread but clock, log, folders and sockets.
class Platform {
public:
    explicit Platform(PlatformOptions platformOptions = {});  ///< throws StartFailure
    ~Platform();
    Platform(const Platform&) = delete;
    Platform& operator=(const Platform&) = delete;

    void endFrame();  ///< shows what was painted, then waits as the frame-rate target says

    Bytes screenshotPng();
    std::shared_ptr<const FontFile> loadFont(const std::string& resource) const;  ///< throws StartFailure
    std::string deviceIdentifier() const;  ///< 32 hex digits, the same on every start

    const PlatformOptions options;
    const std::shared_ptr<Clock> clock;
    const std::unique_ptr<SystemLog> log;
    const std::unique_ptr<Worker> disk;       ///< waits for it, so that no frame does; none when headless
    const std::unique_ptr<Folder> data;       ///< the game's records; the game may empty it
    const std::unique_ptr<Folder> kept;       ///< what outlives that: the device identifier, keys
    const std::unique_ptr<Folder> resources;  ///< read only
    const std::unique_ptr<Window> window;
    const std::unique_ptr<Renderer> renderer;
    const std::unique_ptr<Input> input;
    const std::unique_ptr<Audio> audio;
    const std::unique_ptr<LinkOpener> links;
    const std::unique_ptr<FixedStepLoop> steps;

private:
    Platform(const PlatformOptions& platformOptions, const std::shared_ptr<ScreenDevice>& screen);

    std::int64_t nextFrameMicros = 0;
};

}  // namespace platform
