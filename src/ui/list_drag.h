#pragma once

#include <array>
#include <optional>

/// Where a list stands in the direction in which it scrolls.
struct ListPlace {
    int& target;
    int& shown;  ///< may leave 0..furthest while it is dragged
    int furthest;
};

/// A finger on a list: it moves the list, taps an item, or picks one by resting on it.
struct ListDrag {
    enum class Picked { nothing, byRest, byTap };

    void press(int pointer);
    bool restsAt(int pointer);                ///< true once: it has picked the item there
    bool pull(int pointer, ListPlace place);  ///< true when it has moved, and picks nothing
    Picked release(int pointer, ListPlace place);
    void loseItem();  ///< another one has come below the finger: this is no tap any more

    bool dragging = false;
    bool stoppedFling = false;  ///< the press has, and picks nothing
    int flingSpeed = 0;         ///< hundredths of a unit a step
    int heldSteps = 0;
    std::optional<int> pressedAt;  ///< none once it can't be a tap any more
    bool hasRested = false;
    std::array<int, 3> recent = {};  ///< newest first
};
