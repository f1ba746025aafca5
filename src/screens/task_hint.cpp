/*
 * Holds TaskHint's update and paint methods, each NOT_BUILT() alone.
 */
#include "screens/task_hint.h"

#include "base/not_built.h"

void TaskHint::updateTaskHint() {
    NOT_BUILT();
}

void TaskHint::paintTaskHint(DrawSurface&) {
    NOT_BUILT();
}
