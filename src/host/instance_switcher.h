#pragma once

#include <memory>
#include <vector>

class App;
class ClientInstance;

/// Owns the client instances and knows which of them is shown: that one takes input, paints and sounds.
class InstanceSwitcher {
public:
    explicit InstanceSwitcher(App& theApp) : app(theApp) {}

    void startFirst();
    void loadSecondInstance();  ///< makes it when there is none, then shows it
    void switchToSecond();
    void switchToFirst();
    void unloadSecond();  ///< ends it; it is let go between two frames
    void dropUnloaded();

    const char* activeInstanceName() const { return active && active == second.get() ? "Main2" : "Main"; }
    std::vector<std::shared_ptr<ClientInstance>> all() const;    ///< those that run, the first in front
    bool secondLoaded() const { return second != nullptr; }

    App& app;
    std::shared_ptr<ClientInstance> first;
    std::shared_ptr<ClientInstance> second;
    std::shared_ptr<ClientInstance> unloaded;
    ClientInstance* active = nullptr;
};
