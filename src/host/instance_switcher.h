#pragma once

#include <memory>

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
    void unloadSecond();  ///< ends it; its own calls may still run, so it is let go between two frames
    void dropUnloaded() { unloaded = nullptr; }

    const char* activeInstanceName() const { return active && active == second.get() ? "Main2" : "Main"; }
    bool secondLoaded() const { return second != nullptr; }
    template <class Work>
    void forEach(Work work) const {
        if (first) work(*first);
        if (second) work(*second);
    }

    App& app;
    std::shared_ptr<ClientInstance> first;
    std::shared_ptr<ClientInstance> second;
    std::shared_ptr<ClientInstance> unloaded;
    ClientInstance* active = nullptr;

private:
    void show(ClientInstance& shown, ClientInstance& hidden);
};
