#include "ui/drag_scroller.h"

#include <algorithm>
#include <cstdlib>

#include "base/logger.h"
#include "base/math_util.h"
#include "gfx/draw_surface.h"
#include "host/client_instance.h"
#include "ui/controls.h"

bool isListTap(int pointer, int before, int pressedAt) {
    constexpr int reach = 19;
    return std::abs(pointer - before) <= reach && std::abs(pointer - pressedAt) <= reach;
}

void dragList(int moved, int furthest, int& target, int& shown) {
    const bool isStretched = shown < 0 || shown > furthest;
    target = std::clamp(target - moved, 0, furthest);
    shown -= isStretched ? moved / 2 : moved;
}

void releaseList(int swept, int furthest, int& target, int shown, int& speed) {
    constexpr int swift = 10, startSpeed = 1000;
    if (shown < 0 || shown > furthest)
        target = std::clamp(shown, 0, furthest);
    else if (std::abs(swept) > swift)
        speed = swept > 0 ? -startSpeed : startSpeed;
}

DragScroller::Axis DragScroller::axis() {
    return vertical ? Axis{client.controls->pointerY, targetY, shownY, maxY}
                    : Axis{client.controls->pointerX, targetX, shownX, maxX};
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
        const int rows = (itemCount + columns - 1) / columns;
        maxY = std::max(0, itemSize * rows - viewHeight);
    } else {
        maxX = std::max(0, columns * itemSize - viewWidth);
    }
    const Axis at = axis();  // there may be less than before
    at.target = std::min(at.target, at.max);
    at.shown = std::min(at.shown, at.max);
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
    bool clicked = false;
    if (client.controls->isPointerLost()) {
        pressed = false;
        heldFrames = 0;
    }
    if (client.controls->pointerDown) {
        if (pressed) {
            drag();
        } else if (client.controls->isPointerInRectAlt(viewLeft, viewTop, viewWidth, viewHeight)) {
            press();
        }
    }
    if (client.controls->pointerReleased && pressed) {
        client.controls->pointerReleased = false;
        clicked = release();
    }
    return {pressed, selected, clicked};
}

int DragScroller::itemAt(int offset, int position) const {
    const int row = (offset + position - (vertical ? viewTop : viewLeft)) / itemSize;
    if (!vertical || columns < 2) return row;
    return (targetX + client.controls->pointerX - viewLeft) / itemSize + columns * row;
}

void DragScroller::press() {
    pressPos = axis().pointer;
    history.fill(pressPos);
    pressed = true;
    selected = -1;
    caughtFling = speed != 0;
    speed = 0;
}

void DragScroller::drag() {
    const Axis at = axis();
    if (++heldFrames > longPressSteps && pressPos == at.pointer && !caughtFling) {
        selected = itemAt(at.shown, pressPos);
        pressPos = pressTaken;
    }
    const int moved = at.pointer - history[0];
    if (moved != 0) selected = -1;
    history = {at.pointer, history[0], history[1]};
    dragList(moved, at.max, at.target, at.shown);
}

bool DragScroller::release() {
    const Axis at = axis();
    bool clicked = false;
    if (isListTap(at.pointer, history[0], pressPos) && !caughtFling) {
        speed = 0;
        pressPos = pressTaken;
        at.target = std::clamp(at.shown, 0, at.max);
        selected = itemAt(at.shown, at.pointer);
        clicked = true;
    } else if (selected != -1) {
        clicked = heldFrames > longPressSteps;
    } else if (!caughtFling) {
        releaseList(at.pointer - history[2], at.max, at.target, at.shown, speed);
    }
    pressed = caughtFling = false;
    heldFrames = 0;
    return clicked;
}

void DragScroller::applyMomentum() {
    if (pressed) return;
    const Axis at = axis();
    stepFling(speed, at.max, at.target, at.shown);
    easeToward(targetX, shownX, fractionX);
    easeToward(targetY, shownY, fractionY);
}

void DragScroller::scrollBy(int pixels) {
    const Axis at = axis();
    at.target = std::clamp(at.target + pixels, 0, at.max);
}

void DragScroller::scrollToItem(int position) {
    const Axis at = axis();
    at.target = std::clamp(position - ((vertical ? viewHeight : viewWidth) - itemSize) / 2, 0, at.max);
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
