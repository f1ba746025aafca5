/*
 * Each ArrowShot method here consists of the macro NOT_BUILT() alone.
 */
#include "world/arrow.h"

#include "base/not_built.h"

void ArrowShot::arrowUpdate() {
    NOT_BUILT();
}

void ArrowShot::arrowEnd() {
    NOT_BUILT();
}

void ArrowShot::arrowPaint(DrawSurface&) {
    NOT_BUILT();
}
