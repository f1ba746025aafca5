/*
 * Answers questions of angles, roots, chance and text pieces in whole numbers. Sines come from a
 * table of one quarter circle, and the tangent table is derived from it at compile time; angleOf
 * searches that second table backwards, from tangent to angle. Random values come from the
 * client's generator, so client.random has to exist before the random methods are called.
 */
#include "base/math_util.h"

#include <algorithm>
#include <array>
#include <cstdlib>
#include <limits>
#include <stdexcept>

#include "base/random_gen.h"
#include "base/text_util.h"
#include "host/client_instance.h"

namespace {

/// Sines of the whole degrees, times 1024.
constexpr std::array<int, 91> sines = {
    0,   18,  36,   54,   71,   89,   107,  125,  143,  160,  178,  195,  213,  230,  248, 265, 282, 299, 316,
    333, 350, 367,  384,  400,  416,  433,  449,  465,  481,  496,  512,  527,  543,  558, 573, 587, 602, 616,
    630, 644, 658,  672,  685,  698,  711,  724,  737,  749,  761,  773,  784,  796,  807, 818, 828, 839, 849,
    859, 868, 878,  887,  896,  904,  912,  920,  928,  935,  943,  949,  956,  962,  968, 974, 979, 984, 989,
    994, 998, 1002, 1005, 1008, 1011, 1014, 1016, 1018, 1020, 1022, 1023, 1023, 1024, 1024};

// Each entry is sin(i) * 1024 / cos(i), with the cosine read as the sine of 90 - i: at 45 that is
// 724 * 1024 / 724 = 1024. The entries must ascend, because atanIndex searches them by halves.
constexpr std::array<int, 91> tangents = [] {
    std::array<int, 91> table{};
    for (std::size_t i = 0; i < 90; ++i) table[i] = sines[i] * 1024 / sines[90 - i];
    // At 90 the divisor would be sines[0], which is 0. The largest int stands there instead, so
    // every search finds an entry.
    table[90] = std::numeric_limits<int>::max();
    return table;
}();

/// Of an angle that leaves the circle by one turn at most.
int withinTurn(int angle) {
    const int result = angle < 0 ? angle + 360 : angle >= 360 ? angle - 360 : angle;
    // 360 itself may pass, as 720 becomes 360; sinDeg then reads sines[0].
    if (result < 0 || result > 360)
        throw std::out_of_range("an angle of " + std::to_string(angle) + " degrees");
    return result;
}

}  // namespace

int MathUtil::sinDeg(int angle) {
    const int full = withinTurn(angle);
    const int half = full < 180 ? full : full - 180;
    // The second quarter mirrors the first and the lower half negates the upper: 210 gives half
    // 30, sine 512 and result -512.
    const int sine = sines[static_cast<std::size_t>(half < 90 ? half : 180 - half)];
    return full < 180 ? sine : -sine;
}

int MathUtil::cosDeg(int angle) {
    // Brought into 0 to 360 first, the sum is 450 at most, which sinDeg still accepts.
    return sinDeg(withinTurn(angle) + 90);
}

int MathUtil::angleOf(int dx, int dy) {
    // Avoids the division by zero; two equal points give 270.
    if (dx == 0) return dy > 0 ? 90 : 270;
    // Widened to 64 bits, since dy * 1024 can overflow an int. For dx 100 and dy -100 the tangent
    // is 1024, the angle 45 and the result 315.
    const std::int64_t tangent = std::abs(std::int64_t{dy} * 1024 / dx);
    const int angle = atanIndex(static_cast<int>(std::min<std::int64_t>(tangent, tangents.back())));
    if (dy >= 0) return dx > 0 ? angle : 180 - angle;
    return dx > 0 ? 360 - angle : 180 + angle;
}

int MathUtil::atanIndex(int tangent) {
    // Rounds up to the next whole angle: 1000 lies between 987 at 44 and 1024 at 45, so it gives
    // 45.
    return static_cast<int>(std::ranges::lower_bound(tangents, tangent) - tangents.begin());
}

int MathUtil::isqrt(std::int64_t value) {
    if (value < 1) return 0;
    std::int64_t guess = (value + 1) / 2;
    while (true) {
        // Newton's step, with each half cut by itself. For 100 the guesses run 50, 26, 14, 10, and
        // the next 10 ends the loop.
        const std::int64_t next = value / (2 * guess) + guess / 2;
        if (std::abs(guess - next) <= 1) return static_cast<int>(next);
        guess = next;
    }
}

int MathUtil::randomRange(int a, int b) {
    return client.random->nextIntRange(a, b);
}

int MathUtil::randomBelow(int n) {
    return client.random->nextInt(n);
}

int MathUtil::randomSigned(int a, int b) {
    // b must not be below a, or nextInt throws; when they are equal the size is a.
    const int size = a + client.random->nextInt(b - a);
    return client.random->nextInt(2) ? size : -size;
}

int MathUtil::randomNonZero(int n) {
    // For n = 1 the generator would return 1, which is not below n, and for less it would throw.
    return n > 1 ? client.random->nextIntRange(1, n) : 0;
}

std::vector<std::string> MathUtil::split(const std::string& text, const std::string& separator,
                                         int firstIndex) {
    std::vector<std::string> pieces = splitAll(text, separator);
    // Empty strings fill the places before firstIndex, which must not be negative. With 2, the
    // first piece stands at index 2.
    pieces.insert(pieces.begin(), static_cast<std::size_t>(firstIndex), "");
    return pieces;
}

std::string MathUtil::replaceText(const std::string& text, const std::string& old, const std::string& with) {
    return replace(text, old, with);
}
