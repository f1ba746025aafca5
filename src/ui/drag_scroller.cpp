#include "ui/drag_scroller.h"

#include "base/not_built.h"

void DragScroller::setup(int, int, int, int, int, int, bool, int) {
    NOT_BUILT();
}

void DragScroller::reset() {
    NOT_BUILT();
}

ScrollResult DragScroller::updatePointer() {
    NOT_BUILT();
}

void DragScroller::applyMomentum() {
    NOT_BUILT();
}

void DragScroller::scrollToItem(int) {
    NOT_BUILT();
}
