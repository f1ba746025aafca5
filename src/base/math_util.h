#pragma once

#include <algorithm>
#include <cstdint>
#include <cstdlib>
#include <string>
#include <vector>

class ClientInstance;

/// Whole-number geometry, chance and pieces of texts. Angles are degrees, clockwise on the screen.
class MathUtil {
public:
    explicit MathUtil(ClientInstance& instance) : client(instance) {}

    static int sinDeg(int angle);  ///< times 1024; angle in -360..720
    static int cosDeg(int angle);
    static int wrapAngle(int angle) { return angle > 359 ? angle - 360 : angle < 0 ? angle + 360 : angle; }
    static int angleOf(int dx, int dy);  ///< 0..360
    /// The smallest whole angle whose tangent times 1024 is at least this.
    static int atanIndex(int tangent);
    static int abs(int value) { return value < 0 ? -value : value; }
    static int isqrt(std::int64_t value);  ///< within one of the true root
    static int length(int dx, int dy) { return isqrt(std::int64_t{dx} * dx + std::int64_t{dy} * dy); }
    static int distance(int x1, int y1, int x2, int y2) { return length(x1 - x2, y1 - y2); }
    static bool pointInRect(int x, int y, int w, int h, int px, int py) {
        return px >= x && px <= x + w && py >= y && py <= y + h;
    }

    int randomRange(int a, int b);  ///< a <= r < b; a when they are equal
    int randomBelow(int n);
    int randomSigned(int a, int b);  ///< a value of a..b-1, or its negation
    int randomNonZero(int n);        ///< 1..n-1, for n of at least 2

    /// The pieces between the separators, placed from firstIndex on.
    static std::vector<std::string> split(const std::string& text, const std::string& separator,
                                          int firstIndex = 0);
    static std::string replaceText(const std::string& text, const std::string& old, const std::string& with);

    ClientInstance& client;
};

/// Closes a quarter of the gap and keeps the remainder, in sixteenths, so that the shown value reaches its
/// target exactly.
inline void easeToward(int target, int& shown, int& fraction) {
    const int sixteenths = fraction + 4 * (target - shown);
    shown += sixteenths >> 4;
    fraction = sixteenths & 15;
}

/// One step of a list that was let go in motion: it runs on more and more slowly, and no further than its
/// ends. The speed is in hundredths of a unit.
inline void stepFling(int& speed, int furthest, int& target, int& shown) {
    constexpr int slowest = 112;
    if (speed == 0) return;
    const int next = target + speed / 100;
    target = std::clamp(next, 0, furthest);
    if (next == target) shown = next;
    speed = std::abs(speed) >= slowest ? speed * 9 / 10 : 0;
}

/// A shown value falls to the real one by halves, and rises to it at once.
inline void easeDown(std::int64_t& shown, std::int64_t real) {
    shown = real < shown ? shown - std::max<std::int64_t>(1, (shown - real) / 2) : real;
}
