/*
 * The frame step of the coroutine runner consists of NOT_BUILT() alone.
 */
#include "host/frame_tasks.h"

#include "base/not_built.h"

void CoroutineRunner::runFrame() {
    NOT_BUILT();
}
