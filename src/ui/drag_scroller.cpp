/*
 * Turns pointer movement into the scroll position of a list or grid. An axis has a target, where
 * the list is heading, and a shown value that eases toward it; place() picks the axis in use. In a
 * step, updatePointer() handles press, pull and release and reports the selection, then
 * applyMomentum() lets the shown value follow.
 */
#include "ui/drag_scroller.h"

#include <algorithm>

#include "base/logger.h"
#include "base/math_util.h"
#include "gfx/draw_surface.h"
#include "host/client_instance.h"
#include "ui/controls.h"

// The members refer to the scroller's own fields, so assigning through even a const ListPlace
// moves the list.
ListPlace DragScroller::place() {
    return vertical ? ListPlace{targetY, shownY, maxY} : ListPlace{targetX, shownX, maxX};
}

int DragScroller::pointer() const {
    return vertical ? client.controls->pointerY : client.controls->pointerX;
}

void DragScroller::setup(int items, int size, int left, int top, int width, int height, bool isVertical,
                         int itemsPerRow) {
    itemCount = items;
    itemSize = std::max(size, 1);
    viewLeft = left;
    viewTop = top;
    viewWidth = width;
    viewHeight = height;
    vertical = isVertical;
    columns = std::max(itemsPerRow, 1);
    if (vertical) {
        // Rounds up so that a part-filled last row counts: 7 items in 3 columns make (7 + 2) / 3 =
        // 3 rows, and items of 20 in a view of 50 give maxY = 60 - 50 = 10.
        const int rows = (itemCount + columns - 1) / columns;
        maxY = std::max(0, itemSize * rows - viewHeight);
    } else {
        maxX = std::max(0, columns * itemSize - viewWidth);
    }
    const ListPlace at = place();  // there may be less than before
    at.target = std::min(at.target, at.furthest);
    at.shown = std::min(at.shown, at.furthest);
    client.logger->debugLog("nItem= " + std::to_string(itemCount) + " ITEMSIZE= " + std::to_string(itemSize) +
                            " heghit= " + std::to_string(viewHeight));
}

void DragScroller::reset() {
    targetX = targetY = 0;
    shownX = shownY = 0;
    fractionX = fractionY = 0;
    viewWidth = viewHeight = 0;
    maxX = maxY = 0;
}

ScrollResult DragScroller::updatePointer() {
    ListDrag::Picked picked = ListDrag::Picked::nothing;
    if (client.controls->isPointerLost()) drag.dragging = false;
    if (client.controls->pointerDown() && drag.dragging) {
        // Resting selects an item before the release; a pull drops that selection, so scrolling
        // does not choose an item.
        if (drag.restsAt(pointer())) selected = itemUnderPointer();
        if (drag.pull(pointer(), place())) selected = -1;
    } else if (client.controls->pointerDown() &&
               client.controls->isPointerInRectAlt(viewLeft, viewTop, viewWidth, viewHeight)) {
        drag.press(pointer());
        selected = -1;
    }
    if (drag.dragging && client.controls->takeRelease()) {
        picked = drag.release(pointer(), place());
        if (picked == ListDrag::Picked::byTap) selected = itemUnderPointer();
    }
    return {drag.dragging, selected, picked != ListDrag::Picked::nothing};
}

int DragScroller::itemUnderPointer() {
    // With shownY 30, pointerY 75, viewTop 20 and items of 20, the row is 85 / 20 = 4. The result
    // is not limited to itemCount, so the owner has to check it.
    const int row = (place().shown + pointer() - (vertical ? viewTop : viewLeft)) / itemSize;
    if (!vertical || columns < 2) return row;
    return (targetX + client.controls->pointerX - viewLeft) / itemSize + columns * row;
}

void DragScroller::applyMomentum() {
    if (drag.dragging) return;
    const ListPlace at = place();
    stepFling(drag.flingSpeed, at.furthest, at.target, at.shown);
    easeToward(targetX, shownX, fractionX);
    easeToward(targetY, shownY, fractionY);
}

void DragScroller::scrollBy(int pixels) {
    const ListPlace at = place();
    at.target = std::clamp(at.target + pixels, 0, at.furthest);
}

void DragScroller::scrollToItem(int position) {
    const ListPlace at = place();
    // position is in pixels, not an index: 200 with a view of 100 and items of 20 gives 200 - 40 =
    // 160, which centres the item.
    at.target = std::clamp(position - ((vertical ? viewHeight : viewWidth) - itemSize) / 2, 0, at.furthest);
}

void DragScroller::paintMarks(DrawSurface& g) const {
    constexpr int green = 0x4E9A3B, width = 9, fromEdge = 14, height = width / 2;
    const int left = viewLeft + viewWidth - fromEdge;
    const auto paintArrow = [&](int baseY, int direction) {
        for (int row = 0; row <= height; ++row)
            g.fillRect(left + row, baseY + direction * row, width - 2 * row, 1);
    };
    g.setColor(green);
    if (shownY > 0) paintArrow(viewTop + height + 2, -1);
    if (shownY < maxY) paintArrow(viewTop + viewHeight - height - 2, 1);
}
