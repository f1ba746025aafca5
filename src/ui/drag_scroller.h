#pragma once

#include <array>

class ClientInstance;
class DrawSurface;

/// In place of where a press began: it has been used.
inline constexpr int pressTaken = -1000;

/// A press that rests for more steps picks the item below it.
inline constexpr int longPressSteps = 5;

/// Whether a release ends a tap: near the place of the step before, and of the press.
bool isListTap(int pointer, int before, int pressedAt);
/// A list follows the pointer, half as far beyond its ends.
void dragList(int moved, int furthest, int& target, int& shown);
/// A list that is let go returns from beyond its ends, or runs on after a swift sweep of the last three
/// steps.
void releaseList(int swept, int furthest, int& target, int shown, int& speed);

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
    int shownX = 0;  ///< may leave 0..max while dragged
    int shownY = 0;
    int fractionX = 0;  ///< sixteenths
    int fractionY = 0;
    bool pressed = false;
    int heldFrames = 0;
    int pressPos = 0;  ///< -1000 once a long press or tap was taken
    std::array<int, 3> history = {};
    bool caughtFling = false;
    int speed = 0;  ///< hundredths of a unit a step
    int selected = 0;

private:
    /// The direction in which the list scrolls.
    struct Axis {
        int pointer;
        int& target;
        int& shown;
        int max;
    };
    Axis axis();
    int itemAt(int offset, int position) const;
    void press();
    void drag();
    bool release();  ///< true when it chose an item
};
