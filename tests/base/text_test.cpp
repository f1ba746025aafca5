/*
 * Checks the text helpers on Vietnamese letters, emoji and broken UTF-8. Lengths and positions
 * count UTF-16 units, so an emoji takes two.
 */
#include "base/text.h"

#include <gtest/gtest.h>

TEST(Text, KnowsVietnamese) {
    EXPECT_EQ(upperCase("đường phố ở Huế"), "ĐƯỜNG PHỐ Ở HUẾ");
    EXPECT_EQ(lowerCase("ĐƯỜNG PHỐ Ở HUẾ"), "đường phố ở huế");
    EXPECT_EQ(withoutMarks("Đường phố ở Huế, đấy!"), "Duong pho o Hue, day!");
    EXPECT_EQ(textLength("Huế"), 3);
    EXPECT_EQ(textLength("a😀b"), 4);
    EXPECT_EQ(trimmed(" \u00A0\t Huế ơi\r\n"), "Huế ơi");
    EXPECT_EQ(trimmed(" \n"), "");
}

TEST(Text, IsCutBetweenCharacters) {
    // The units are ấ 0, a 1, 😀 2 and 3, ở 4. Half an emoji is left out: {0, 3} stops before it
    // and {3, 2} starts after it. A negative start uses up part of the count, so {-1, 2} leaves
    // one letter.
    const struct {
        int first, count;
        const char* part;
    } cases[] = {{0, 2, "ấa"}, {1, 1, "a"}, {0, 3, "ấa"}, {2, 2, "😀"}, {3, 2, "ở"},
                 {4, 9, "ở"},  {9, 1, ""},  {1, 0, ""},   {-1, 2, "ấ"}};
    for (const auto& [first, count, part] : cases)
        EXPECT_EQ(textPart("ấa😀ở", first, count), part) << first << ", " << count;
}

TEST(Text, MalformedBytesBecomeOneMark) {
    // The literal is split because b is a hex digit and would otherwise be read into the escape
    // before it.
    EXPECT_EQ(validText("a\xE1\xBA"
                        "b\xFF\xC0\x80"),
              "a\uFFFDb\uFFFD\uFFFD");
    EXPECT_EQ(charactersOf("ở😀\x80"), U"ở😀\uFFFD");
}
