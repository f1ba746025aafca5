/*
 * Compares a painted picture with a stored PNG, pixel by pixel, and allows small colour
 * differences and a given number of other pixels. When too many differ, the painted picture is
 * saved to the temporary folder and its path is reported.
 */
#pragma once

#include <gtest/gtest.h>

#include <algorithm>
#include <cstdlib>
#include <string>

#include "platform/folder.h"
#include "platform/pixels.h"

/// Compares a picture with tests/data/NAME.png. With UPDATE_PICTURES set it is written there instead: look at
/// it before you keep it.
inline void expectPicture(const platform::Pixels& pixels, const std::string& name, int mostOtherPixels = 0) {
    using namespace platform;
    const Folder folder(TEST_DATA, Links::followed);
    const std::string file = name + ".png";
    // Written before the read below, so an update run compares the picture with itself.
    if (std::getenv("UPDATE_PICTURES")) folder.write(file, encodePng(pixels));

    const auto stored = folder.read(file);
    const auto expected = stored ? decodePng(*stored) : std::nullopt;
    // A failed ASSERT leaves only this function; the calling test goes on.
    ASSERT_TRUE(expected) << "tests/data/" << file << " is missing or broken";
    ASSERT_EQ(pixels.width, expected->width);
    ASSERT_EQ(pixels.height, expected->height);
    int otherPixels = 0;
    for (std::size_t at = 0; at < pixels.rgba.size(); at += 4) {
        // Each channel may be off by 2: 100 and 102 match, 100 and 103 don't. A pixel counts once,
        // however many of its channels differ.
        const auto isNear = [](int a, int b) { return std::abs(a - b) <= 2; };
        if (!std::equal(&pixels.rgba[at], &pixels.rgba[at] + 4, &expected->rgba[at], isNear)) ++otherPixels;
    }
    if (otherPixels <= mostOtherPixels) return;
    const Folder scratch(testing::TempDir(), Links::followed);
    scratch.write(file, encodePng(pixels));
    ADD_FAILURE() << otherPixels << " pixels differ from tests/data/" << file
                  << "; what was painted: " << scratch.pathOf(file);
}
