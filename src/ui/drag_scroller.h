#pragma once

#include "ui/list_drag.h"

class ClientInstance;
class DrawSurface;

struct ScrollResult {
    bool dragging = false;
    int selected = -1;
    bool clicked = false;
};

/// Drag, fling and elastic ends for a list or grid in a rectangle. Its owner paints the items moved by
/// -shownY and acts on the result of each step.
class DragScroller {
public:
    explicit DragScroller(ClientInstance& instance) : client(instance) {}

    void setup(int items, int size, int left, int top, int width, int height, bool isVertical,
               int itemsPerRow);
    void reset();
    ScrollResult updatePointer();  ///< once a step while the list is active
    void applyMomentum();          ///< once a step
    void scrollToItem(int position);
    void scrollBy(int pixels);
    void paintMarks(DrawSurface& g) const;  ///< where a text goes on above or below what is seen

    ClientInstance& client;
    int viewLeft = 0;
    int viewTop = 0;
    int viewWidth = 0;
    int viewHeight = 0;
    int itemCount = 0;
    int itemSize = 1;
    int columns = 1;
    bool vertical = true;
    int maxX = 0;
    int maxY = 0;
    int targetX = 0;
    int targetY = 0;
    int shownX = 0;
    int shownY = 0;
    int fractionX = 0;  ///< sixteenths
    int fractionY = 0;
    ListDrag drag;
    int selected = 0;

private:
    ListPlace place();
    int pointer() const;
    int itemUnderPointer();
};
