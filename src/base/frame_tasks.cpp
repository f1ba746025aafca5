/*
 * Gives each task one step per call, in the order in which they were started, and drops those that
 * have finished.
 */
#include "base/frame_tasks.h"

#include <exception>
#include <string>

#include "host/app.h"
#include "platform/platform.h"

void CoroutineRunner::runFrame() {
    for (auto routine = routines.begin(); routine != routines.end();) {
        // Preset to finished, so that a task that throws is logged and then erased, and the others
        // still get their step.
        Progress progress = Progress::finished;
        try {
            progress = (*routine)();
        } catch (const std::exception& failure) {
            app.platform.log->error(std::string("ERR task: ") + failure.what());
        }
        // A step may start another task: the list keeps its iterators valid, and the new task gets
        // its first step in this same loop.
        routine = progress == Progress::finished ? routines.erase(routine) : std::next(routine);
    }
}
