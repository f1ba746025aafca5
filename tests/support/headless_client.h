#pragma once

#include <filesystem>
#include <memory>
#include <string>
#include <vector>

#include "host/app.h"
#include "host/client_instance.h"
#include "host/instance_switcher.h"
#include "platform/clock.h"
#include "platform/platform.h"

/// A folder of its own that is gone with the object.
class ScratchFolder {
public:
    ScratchFolder() {
        std::string pattern = (std::filesystem::temp_directory_path() / "langmay-test-XXXXXX").string();
        path = mkdtemp(pattern.data());
    }
    ~ScratchFolder() { std::filesystem::remove_all(path); }
    ScratchFolder(const ScratchFolder&) = delete;
    ScratchFolder& operator=(const ScratchFolder&) = delete;

    std::string path;
};

/// The app without window and sound, on a clock that stands still until the test moves it. The log's lines are
/// kept. Records go to a scratch folder, or to one that the test shares between two runs.
class HeadlessApp {
public:
    explicit HeadlessApp(const std::string& dataFolder = "", int width = 1024, int height = 600,
                         const std::string& resourceFolder = RESOURCE_FOLDER)
        : clock(std::make_shared<platform::ManualClock>()),
          machine(options(dataFolder, width, height, resourceFolder)),
          app(machine) {}

    /// Only the components, without the start-up: for tests of single ones.
    ClientInstance& client() {
        if (!app.instances->first) app.instances->startFirst();
        return *app.instances->first;
    }

    ScratchFolder scratch;
    std::vector<std::string> log;
    std::shared_ptr<platform::ManualClock> clock;
    platform::Platform machine;
    App app;

private:
    platform::PlatformOptions options(const std::string& dataFolder, int width, int height,
                                      const std::string& resourceFolder) {
        platform::PlatformOptions result;
        result.display = platform::Display::headless;
        result.sound = platform::Sound::off;
        result.dataFolder = dataFolder.empty() ? scratch.path : dataFolder;
        result.resourceFolder = resourceFolder;
        result.width = width;
        result.height = height;
        result.clock = clock;
        result.log = [this](platform::LogLevel, std::string_view line) { log.emplace_back(line); };
        return result;
    }
};
