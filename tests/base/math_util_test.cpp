/*
 * Pins down the integer mathematics: angles in whole degrees with sines scaled to 1024,
 * approximate square roots, and random numbers within bounds. Many expected values are
 * deliberately not the exact mathematical ones, and callers get these roundings, so a more precise
 * method would change results.
 */
#include "base/math_util.h"

#include <gtest/gtest.h>

#include <climits>
#include <set>

#include "tests/support/headless_client.h"

TEST(MathUtil, AnglesGoRoundTheCircle) {
    // 1024 stands for 1, so the sine of 150 degrees is 512 and its cosine -887. Angles from -360
    // to 720 are accepted, and one degree beyond either end throws.
    const struct {
        int angle, sine, cosine;
    } turns[] = {{90, 1024, 0},     {-90, -1024, 0}, {150, 512, -887},
                 {210, -512, -887}, {720, 0, 1024},  {-360, 0, 1024}};
    for (const auto& [angle, sine, cosine] : turns) {
        EXPECT_EQ(MathUtil::sinDeg(angle), sine) << angle;
        EXPECT_EQ(MathUtil::cosDeg(angle), cosine) << angle;
    }
    EXPECT_THROW(MathUtil::sinDeg(721), std::out_of_range);
    EXPECT_THROW(MathUtil::cosDeg(-361), std::out_of_range);

    // The angle runs from the positive x axis towards positive y. Note the edges: no direction at
    // all gives 270, a tiny negative dy can give 360 instead of 0, and 5, 1 gives 12 although the
    // true angle is about 11.3.
    const struct {
        int dx, dy, angle;
    } vectors[] = {{10, 10, 45},   {0, 5, 90},      {0, -5, 270},    {0, 0, 270},
                   {-1, 0, 180},   {-10, 10, 135},  {-10, -10, 225}, {10, -10, 315},
                   {100, -1, 359}, {2000, -1, 360}, {5, 1, 12},      {1, INT_MAX, 90}};
    for (const auto& [dx, dy, angle] : vectors)
        EXPECT_EQ(MathUtil::angleOf(dx, dy), angle) << dx << ", " << dy;
}

TEST(MathUtil, RootsAreWithinOne) {
    // The result can miss the rounded-down root by one either way: 8 gives 3 and 10 gives 2.
    // Negative values give 0.
    const std::pair<std::int64_t, int> roots[] = {{-4, 0}, {1, 0},    {2, 1},      {4, 2},  {8, 3},
                                                  {9, 3},  {10, 2},   {16, 3},     {17, 4}, {24, 5},
                                                  {99, 9}, {100, 10}, {65536, 256}};
    for (const auto& [value, root] : roots) EXPECT_EQ(MathUtil::isqrt(value), root) << value;
    // The sum of the squares is 10,000,000,000, too much for 32 bits. The tolerance of 1 allows
    // for the inexact root.
    EXPECT_NEAR(MathUtil::distance(0, 0, 60'000, 80'000), 100'000, 1);
}

TEST(MathUtil, ChanceStaysWithinItsBounds) {
    HeadlessApp host;
    MathUtil& math = *host.client().math;
    std::set<int> range, twoSided, notZero;
    // With 500 draws from so few values it is practically certain that each one turns up, so the
    // sets show both what can come and what can't. The upper bound is never drawn.
    for (int i = 0; i < 500; ++i) {
        range.insert(math.randomRange(1, 3));
        twoSided.insert(math.randomSigned(1, 3));
        notZero.insert(math.randomNonZero(3));
    }
    EXPECT_EQ(range, (std::set{1, 2}));
    EXPECT_EQ(twoSided, (std::set{-2, -1, 1, 2}));
    EXPECT_EQ(notZero, (std::set{1, 2}));
    EXPECT_EQ(math.randomRange(5, 5), 5);
    // Below 1 there is nothing but 0, so here the result is zero in spite of the method's name.
    EXPECT_EQ(math.randomNonZero(1), 0);
    EXPECT_THROW(math.randomRange(6, 5), std::invalid_argument);
}
