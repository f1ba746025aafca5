#pragma once

#include <cstdint>
#include <utility>
#include <vector>

class ClientInstance;
namespace platform {
struct InputEvent;
}

/// Drives one client instance: the fixed steps, and each frame's input, messages and painting.
class Main {
public:
    static constexpr int warmUpSteps = 10;  ///< the client is made in the last of them

    explicit Main(ClientInstance& instance) : client(instance) {}

    void start();
    void fixedStep();
    void takeInput(const std::vector<platform::InputEvent>& events);
    void frame(const std::vector<platform::InputEvent>& events);
    void setPaused(bool paused);
    void quit();

    void initClient();  ///< wires zoom, connections and canvas, and shows the splash screen
    void requestQuit();
    /// Another version of the client (force) asks for all that the server sent anew, another zoom for its
    /// pictures. What the player set or typed stays.
    void checkStoredVersion(bool force);

    ClientInstance& client;
    bool started = false;
    bool initialised = false;
    bool isResume = false;   ///< back from a pause; the canvas's next update takes it
    bool isQuitApp = false;  ///< a pause must end the app
    int screenSizeChoice = 0;
    int fixedSteps = 0;
    int updatesDone = 0;
    int paintsDone = 0;

private:
    void initOnce();
    void takeMessages();
    void shiftBesideNotch();
    void routeInput(const std::vector<platform::InputEvent>& events);
    void takeInput(const platform::InputEvent& event);
    std::pair<int, int> touchPoint(int x, int y) const;  ///< game units of a pixel
    void pressKey(const platform::InputEvent& event);

    bool hasQuit = false;
    float wheelNotches = 0;  ///< not yet passed on
    std::int64_t messagesTakenAt = 0;
};
