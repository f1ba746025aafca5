/*
 * Checks that scrambling can be undone, also for empty and non-ASCII text.
 */
#include "base/text_scrambler.h"

#include <gtest/gtest.h>

#include <string>

TEST(TextScrambler, ComesBackAndRefusesBadDigits) {
    for (const std::string text : {"", "a", "Máy chủ thử:127.0.0.1"})
        EXPECT_EQ(TextScrambler::unscramble(TextScrambler::scramble(text)), text);
    // Equal bytes give 00; j (6A) against k (6B) gives 01. The key is repeated over longer text.
    EXPECT_EQ(TextScrambler::scramble("kj", "k"), "00-01");
    EXPECT_EQ(TextScrambler::unscramble("0G-00"), "");
}
