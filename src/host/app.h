#pragma once

#include <cstdint>
#include <memory>
#include <vector>

class ClientInstance;
class CoroutineRunner;
class InstanceSwitcher;
class ModConfig;
class ModTexts;
class MusicFolder;
class SoundFunc;
namespace platform {
class Platform;
enum class StepDue;
struct InputEvent;
}  // namespace platform

/// What both client instances share, and the main loop.
class App {
public:
    explicit App(platform::Platform& machine);
    ~App();
    App(const App&) = delete;
    App& operator=(const App&) = delete;

    void run(int stepLimit = 0);  ///< until the window closes, or so many steps are done
    void start();                 ///< makes the first client instance; `run` begins with it
    void frame();                 ///< input, the steps that are due, one picture

    ClientInstance* otherGame(const ClientInstance& than) const;  ///< none while only one is played

    std::int64_t now() const;      ///< ms since 1970; runs on evenly when the user changes the time
    std::int64_t awakeMs() const;  ///< the same, but it stands still while the machine sleeps

    platform::Platform& platform;
    const std::int64_t steadyStart;  ///< the date at which the steady clock stood at 0
    std::unique_ptr<ModConfig> modConfig;
    std::unique_ptr<ModTexts> modTexts;
    std::unique_ptr<SoundFunc> soundPlayer;
    std::unique_ptr<MusicFolder> musicFolder;
    std::unique_ptr<CoroutineRunner> tasks;
    std::unique_ptr<InstanceSwitcher> instances;
    int stepsDone = 0;

private:
    const std::vector<platform::InputEvent>& lookAtInput(platform::StepDue step);
    void handleSystemEvent(const platform::InputEvent& event);
};
