#pragma once

/// A point, or a step of a character's path.
struct PointRect {
    int x = 0;
    int y = 0;
    int kind = 0;
    int side = 0;  ///< -1, 0, 1
};
