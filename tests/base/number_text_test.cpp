/*
 * Fixes how numbers, amounts, times and split texts look on screen, and how numbers and byte
 * blocks are read back. Most formats are tested as tables of value and text passed through
 * expectTexts. The formatters differ on purpose in the tables: some cut decimals and others round,
 * and some leave negative amounts unshortened, so one can't replace another.
 */
#include <gtest/gtest.h>

#include <climits>

#include "base/byte_reader.h"
#include "base/math_util.h"
#include "base/text_util.h"
#include "gfx/text_table.h"
#include "tests/support/headless_client.h"

namespace {

template <class Value>
struct Case {
    Value value;
    const char* text;
};

// Callers must name Value, because it can't be deduced from nested braces; the formatter's type is
// deduced, so functions and lambdas both fit. A failing case prints its value.
template <class Value, class Format>
void expectTexts(std::initializer_list<Case<Value>> cases, Format format) {
    for (const auto& [value, text] : cases) EXPECT_EQ(format(value), text) << value;
}

}  // namespace

TEST(NumberTexts, GroupAndShortenAmounts) {
    // The smallest 64-bit number has no positive counterpart, so a formatter can't simply negate
    // it first.
    expectTexts<std::int64_t>({{0, "0"},
                               {-999, "-999"},
                               {1'005'020, "1.005.020"},
                               {-1'000, "-1.000"},
                               {123'456, "123.456"},
                               {INT64_MIN, "-9.223.372.036.854.775.808"}},
                              formatThousands);
    // Up to two decimals, cut and not rounded: 12,345 is 12,34k. Zeros at the end are dropped, but
    // one in the middle stays, as in 1,05k.
    expectTexts<std::int64_t>({{999, "999"},
                               {1'000, "1k"},
                               {1'050, "1,05k"},
                               {12'345, "12,34k"},
                               {1'500'000, "1,5m"},
                               {1'234'567'890, "1,23b"},
                               {-12'300, "-12,3k"},
                               {INT64_MIN, "-9223372036,85b"}},
                              formatShortMoney);
    // Here one decimal is always shown and it is rounded: 1,250 becomes 1.3K. The unit is chosen
    // before rounding, so 999,999 is 1000.0K and not 1.0M. Negative amounts are written out.
    expectTexts<std::int64_t>({{999, "999"},
                               {1'000, "1.0K"},
                               {1'250, "1.3K"},
                               {999'999, "1000.0K"},
                               {1'500'000, "1.5M"},
                               {2'000'000'000, "2.0B"},
                               {-2'000'000, "-2000000"}},
                              formatScaledAmount);
}

TEST(NumberTexts, UseTheUnitsOfTheLanguage) {
    HeadlessApp host;
    ClientInstance& client = host.client();
    // The units for billions and millions come from slots 128 and 129 of the text table, so they
    // are set here to make the results independent of a loaded language.
    client.texts->texts[128] = "Tỉ";
    client.texts->texts[129] = "Tr";
    // One decimal is kept and cut, and a zero is dropped: 1,050,000 is 1Tr. Amounts below a
    // million stay whole.
    expectTexts<std::int64_t>({{999'999, "999999"},
                               {1'050'000, "1Tr"},
                               {12'345'678, "12,3Tr"},
                               {2'100'000'000, "2,1Tỉ"},
                               {-5'000'000, "-5000000"}},
                              [&](std::int64_t value) { return client.texts->formatMoneyShort(value); });
    // Keeps two decimals instead of one, so 12,050 still shows its 05, while 12,005 is cut to 12k.
    expectTexts<std::int64_t>({{9'999, "9999"},
                               {12'345, "12,34k"},
                               {12'050, "12,05k"},
                               {12'005, "12k"},
                               {1'200'000, "1,2Tr"},
                               {1'230'000'000, "1,23Tỉ"}},
                              [&](std::int64_t value) { return client.texts->formatShortNumber(value); });
}

TEST(TimeTexts, ShowWhatIsLeft) {
    constexpr int minute = 60, hour = 60 * minute, day = 24 * hour;
    // The full style shows the two largest units with the second padded to two digits, and leaves
    // the second out when it is zero: an hour and nine seconds is just 1h. The compact style keeps
    // the largest unit alone. Days are never gathered into months.
    const struct {
        int seconds;
        const char *full, *compact;
    } cases[] = {{0, "", ""},
                 {1, "01", "1s"},
                 {5 * minute + 7, "5m07", "5m"},
                 {hour + 7 * minute + 9, "1h07m", "1h"},
                 {hour + 9, "1h", "1h"},
                 {2 * day + 5 * hour, "2d05h", "2d"},
                 {60 * day + 12 * hour, "60d12h", "60d"}};
    for (const auto& [seconds, full, compact] : cases) {
        // The two times lie 999 ms apart, less than a whole second, so the full number of seconds
        // is still shown.
        EXPECT_EQ(formatTimeLeft(1'999, seconds, TimeLeftStyle::full, 1'000), full);
        EXPECT_EQ(formatTimeLeft(1'999, seconds, TimeLeftStyle::compact, 1'000), compact);
    }
    EXPECT_EQ(formatTimeLeft(0, 100, TimeLeftStyle::secondsOnly, 500), "99");
    // A unit turns over one step late: 60 seconds are still 00:60, the hour begins at 61 minutes
    // and the day at 25 hours.
    expectTexts<int>({{0, "00:00"},
                      {60, "00:60"},
                      {61, "01:01"},
                      {3'659, "60:59"},
                      {3'660, "1h1'"},
                      {89'999, "24h59'"},
                      {90'000, "1d1h"}},
                     formatDuration);
    // Anything under a minute is shown as one minute; above that, started minutes are dropped.
    expectTexts<int>({{30, "1p"}, {61, "1p"}, {3'599, "59p"}, {3'660, "1h1'"}}, formatMinutes);
    EXPECT_EQ(formatClock(-1), "6h59m");
    // The day comes before the month, neither is padded, and the minutes are left out.
    EXPECT_EQ(formatDateFromSeconds(1'709'648'400), "5/3/2024 14h");
}

TEST(TextPieces, AreCutAtEverySeparator) {
    using Pieces = std::vector<std::string>;
    EXPECT_EQ(splitAll("a;;b;", ";"), (Pieces{"a", "", "b", ""}));
    EXPECT_EQ(splitAll("", ";"), Pieces{""});
    // The number is where the pieces begin: slot 0 stays empty and the first piece goes to slot 1.
    EXPECT_EQ(MathUtil::split("x<y>z", ">", 1), (Pieces{"", "x<y", "z"}));
    // The replacement contains the text searched for. Each sign is doubled once, and what was put
    // in isn't searched again, which would never end.
    EXPECT_EQ(replace("a##b#", "#", "##"), "a####b##");
}

TEST(TextPieces, WholeNumbersAreReadWhole) {
    EXPECT_EQ(parseInteger(" -12 "), -12);
    EXPECT_EQ(parseInteger("+7"), 7);
    // The last one is one more than the largest int and must be refused, not wrapped to a negative
    // number.
    for (const char* text : {"", "+-7", "7a", "2147483648"}) EXPECT_FALSE(isInteger(text)) << text;
}

TEST(ByteBlocks, AreNoneWhenTheyAreShortOrBroken) {
    // Two blocks, each with a four-byte length in front. The second has the length 1, and by then
    // its length is consumed although no block is returned.
    ByteReader in({0, 0, 0, 2, 5, 6, 0, 0, 0, 1, 7});
    EXPECT_EQ(readByteBlock(in), (Bytes{5, 6}));
    EXPECT_EQ(readByteBlock(in), std::nullopt);
    EXPECT_EQ(in.readByte(), 7) << "a block of one byte is left unread";
    // Promises far more than the one byte that follows. The result is none, and no exception
    // reaches the caller.
    ByteReader broken({0x7F, 0, 0, 0, 5});
    EXPECT_EQ(readByteBlockFromReader(broken), std::nullopt);
}
