#pragma once

#include <algorithm>
#include <filesystem>
#include <fstream>
#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "base/random_gen.h"
#include "gfx/draw_surface.h"
#include "host/app.h"
#include "host/client_instance.h"
#include "host/instance_switcher.h"
#include "host/main.h"
#include "platform/clock.h"
#include "platform/fixed_step_loop.h"
#include "platform/input.h"
#include "platform/platform.h"
#include "platform/threads.h"
#include "platform/window.h"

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

/// The app without window and sound, on a clock that stands still until the test moves it. The log's lines
/// are kept. Records go to a scratch folder, or to one that the test shares between two runs.
///
///     HeadlessApp app;
///     app.start();
///     app.tap(256, 150);
///     app.savePicture("/tmp/after-the-tap.png");
class HeadlessApp {
public:
    explicit HeadlessApp(const std::string& dataFolder = "", int width = 1024, int height = 600,
                         const std::string& resourceFolder = RESOURCE_FOLDER)
        : clock(std::make_shared<platform::ManualClock>()),
          machine(options(dataFolder, width, height, resourceFolder)),
          app(machine) {}

    /// Only the components, without the start-up: for tests of single ones.
    ClientInstance& client() {
        if (!app.instances->first) {
            app.instances->startFirst();
            app.instances->first->random->engine.seed(1);  // each run sees the same game
        }
        return *app.instances->first;
    }

    /// The whole program, as the user starts it, up to its first picture. From then on a frame is one step of
    /// the game and takes 20 ms.
    ClientInstance& start() {
        begin();
        step(Main::warmUpSteps);
        return client();
    }

    void begin() {  ///< before the first step
        client();   // with its seed
        app.start();
        if (machine.options.width != 1024)
            machine.window->setSize(machine.options.width, machine.options.height);
        machine.steps->setTimeScale(1);
        machine.window->setFrameRate(50);
    }

    void step(int steps = 1) {
        for (const int end = app.stepsDone + steps; app.stepsDone < end;) {
            app.frame();
            if (afterFrame) afterFrame();
        }
    }

    /// Time in which the machine is awake, and the game makes no step.
    void pass(std::int64_t ms) {
        constexpr std::int64_t frameMs = 200;
        for (; ms > 0; ms -= frameMs) {
            clock->advanceMs(std::min(ms, frameMs));
            machine.steps->takeDueSteps();
        }
    }

    /// False when it is still not so after that many steps. Other threads get their time between the steps.
    template <class Condition>
    bool stepUntil(Condition isSo, int mostSteps = 3000) {
        for (int steps = 0; !isSo(); ++steps) {
            if (steps == mostSteps) return false;
            step();
            platform::sleepMs(1);
        }
        return true;
    }

    // What the user does, in game units. Each comes back when the game has seen it.
    void press(int x, int y) { point(platform::InputKind::pointerDown, x, y); }
    void drag(int x, int y) { point(platform::InputKind::pointerMoved, x, y); }
    void release(int x, int y) { point(platform::InputKind::pointerUp, x, y); }
    void tap(int x, int y) {
        press(x, y);
        release(x, y);
    }
    void click(int x, int y) {  ///< shorter than a step
        const int zoom = client().surface->zoom;
        machine.input->inject({.kind = platform::InputKind::pointerDown, .x = x * zoom, .y = y * zoom});
        release(x, y);
    }
    void key(platform::Key key, platform::Modifiers modifiers = {}) {
        act({.kind = platform::InputKind::keyDown, .key = key, .modifiers = modifiers});
        act({.kind = platform::InputKind::keyUp, .key = key, .modifiers = modifiers});
    }
    void type(const std::string& text) { act({.kind = platform::InputKind::text, .text = text}); }
    void paste(const std::string& text) {
        machine.input->inject({.kind = platform::InputKind::paste, .text = text});
        key(platform::Key::v, {.control = true});
    }
    void act(platform::InputEvent event) {
        machine.input->inject(std::move(event));
        step(2);  // input arrives after the step of its frame
    }

    void savePicture(const std::string& file) {
        const platform::Bytes png = machine.screenshotPng();
        std::ofstream(file, std::ios::binary)
            .write(reinterpret_cast<const char*>(png.data()), std::ssize(png));
    }

    std::function<void()> afterFrame;
    ScratchFolder scratch;
    std::vector<std::string> log;
    std::shared_ptr<platform::ManualClock> clock;
    platform::Platform machine;
    App app;

private:
    void point(platform::InputKind kind, int x, int y) {
        const int zoom = client().surface->zoom;
        act({.kind = kind, .x = x * zoom, .y = y * zoom});
    }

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
