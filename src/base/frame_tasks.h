#pragma once

#include <functional>
#include <list>

class App;

/// Runs tasks in small steps, each once a frame, until it says that it has finished.
class CoroutineRunner {
public:
    enum class Progress { goesOn, finished };
    using Routine = std::function<Progress()>;

    explicit CoroutineRunner(App& theApp) : app(theApp) {}

    void startRoutine(Routine routine) { routines.push_back(std::move(routine)); }
    void runFrame();  ///< a task that throws ends

    App& app;
    std::list<Routine> routines;
};
