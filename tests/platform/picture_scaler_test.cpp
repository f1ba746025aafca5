/*
 * Checks the scaler by comparing window pixels, once with sums worked out by hand and once with
 * the result of a scaler that has no past. Screen stands in for the window's memory, paint() fills
 * rows of a picture, and show() hands both to bring(). A Screen keeps its bytes from one show() to
 * the next, so holdsLast may be true only while the same buffer still has the previous result in
 * it.
 */
#include "platform/picture_scaler.h"

#include <gtest/gtest.h>

#include <cstring>

using namespace platform;

namespace {

/// What a window shows; without the unused byte, which may hold anything.
struct Screen {
    Screen(int areaWidth, int areaHeight) : width(areaWidth), height(areaHeight) {
        // Filled with 99 rather than 0, so that bars are black only if the scaler writes them.
        pixels.assign(static_cast<std::size_t>(width * height) * 4, 99);
    }
    void show(PictureScaler& scaler, const Pixels& picture, bool holdsLast) {
        scaler.bring(picture, {pixels.data(), width * 4, width, height}, holdsLast);
    }
    std::vector<int> at(int x, int y) const {  // red, green, blue
        // The window has blue first while the painted pictures have red first, hence the reversed
        // indices.
        const std::uint8_t* const pixel = &pixels[static_cast<std::size_t>(y * width + x) * 4];
        return {pixel[2], pixel[1], pixel[0]};
    }
    std::vector<std::vector<int>> seen() const {
        std::vector<std::vector<int>> all;
        for (int i = 0; i < width * height; ++i) all.push_back(at(i % width, i / width));
        return all;
    }
    int width, height;
    Bytes pixels;
};

void paint(Pixels& picture, int fromY, int toY, std::array<std::uint8_t, 4> colour) {
    for (int y = fromY; y < toY; ++y)
        for (int x = 0; x < picture.width; ++x) std::memcpy(picture.at(x, y), colour.data(), 4);
}

}  // namespace

TEST(PictureScaler, MixesWhatLiesBetweenAndLeavesTheRestBlack) {
    Pixels picture(2, 2);
    paint(picture, 0, 1, {200, 100, 0, 255});
    paint(picture, 1, 2, {0, 100, 40, 255});
    PictureScaler scaler;
    Screen screen(8, 4);
    screen.show(scaler, picture, false);
    const std::vector<int> black{0, 0, 0};
    // The 2 x 2 picture grows to 4 x 4 in the 8 x 4 window, which leaves columns 0, 1, 6 and 7 as
    // bars.
    for (int y = 0; y < 4; ++y) EXPECT_TRUE(screen.at(1, y) == black && screen.at(6, y) == black) << y;
    for (const int x : {2, 5}) {
        EXPECT_EQ(screen.at(x, 0), (std::vector{200, 100, 0}));
        // The middle of this row lies a quarter of the way from the upper source row to the lower
        // one: 200 * 0.75 = 150 red and 40 * 0.25 = 10 blue.
        EXPECT_EQ(screen.at(x, 1), (std::vector{150, 100, 10}));
        EXPECT_EQ(screen.at(x, 2), (std::vector{50, 100, 30}));
        EXPECT_EQ(screen.at(x, 3), (std::vector{0, 100, 40}));
    }
}

/// One picture after the other comes to the same as the last one alone.
TEST(PictureScaler, WhatHasChangedIsSeen) {
    struct Case {
        const char* what;
        int width, height;
        bool holdsLast;
    };
    PictureScaler scaler;
    Screen screen(31, 23);
    std::uint8_t shade = 0;
    for (const Case& one : {Case{"the first", 20, 12, false},
                            {"some rows", 20, 12, true},
                            {"the same", 20, 12, true},
                            {"another size", 10, 12, true},
                            {"as large as the window", 31, 23, true},
                            {"the former size", 10, 12, true},
                            {"a new window", 10, 12, false},
                            {"one pixel", 1, 1, true}}) {
        Pixels picture(one.width, one.height);
        paint(picture, 0, one.height, {9, 60, 90, 255});
        // The shade runs from 30 to 240 without wrapping, so the band differs in each round. Of 12
        // rows it covers 4 to 6; the + 1 keeps it from being empty in a picture of one row.
        paint(picture, one.height / 3, one.height / 2 + 1, {shade += 30, 0, 255, 255});
        // The new buffer has lost the former picture, which the false in holdsLast tells the
        // scaler.
        if (!one.holdsLast) screen = Screen(31, 23);
        screen.show(scaler, picture, one.holdsLast);
        PictureScaler fresh;
        Screen wanted(31, 23);
        wanted.show(fresh, picture, false);
        EXPECT_EQ(screen.seen(), wanted.seen()) << one.what;
    }
}
