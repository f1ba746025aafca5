/*
 * Turns numbers, times and dates into the short texts that players see, and holds small helpers
 * for splitting, replacing and parsing text and for reading byte blocks. The formatters work in
 * whole numbers and mostly cut off what is left over. Bad input to the parser and malformed blocks
 * give none instead of an exception.
 */
#include "base/text_util.h"

#include <algorithm>
#include <charconv>
#include <chrono>
#include <limits>

#include "base/byte_reader.h"
#include "base/text.h"

namespace {

constexpr std::int64_t minute = 60, hour = 60 * minute, day = 24 * hour;

std::string twoDigits(std::int64_t number) {
    return (number < 10 ? "0" : "") + std::to_string(number);
}

/// The larger part, then what is left of the smaller one when there is any: "1h07m", "2d".
std::string twoParts(std::int64_t first, const char* mark, std::int64_t second, const char* secondMark) {
    return std::to_string(first) + mark + (second > 0 ? twoDigits(second) + secondMark : "");
}

/// From 61 minutes on: "1h1'", "1d1h".
std::string longTime(std::int64_t seconds) {
    // Hours run on to just below 25, so 88,200 seconds give "24h30'" and 90,000 give "1d1h".
    if (seconds < 25 * hour)
        return std::to_string(seconds / hour) + "h" + std::to_string(seconds / minute % 60) + "'";
    return std::to_string(seconds / day) + "d" + std::to_string(seconds / hour % 24) + "h";
}

}  // namespace

std::string formatThousands(std::int64_t value) {
    return formatThousandsText(std::to_string(value));
}

std::string formatThousandsText(const std::string& digits) {
    std::string grouped = digits;
    const std::size_t first = digits.starts_with("-") ? 1 : 0;
    // Goes from the back, so that the positions still to come are not shifted: 1234567 becomes
    // 1234.567, then 1.234.567. A minus sign is not counted as a digit, which keeps -123456 from
    // getting a dot behind the sign.
    for (std::size_t end = digits.size(); end > first + 3; end -= 3) grouped.insert(end - 3, ".");
    return grouped;
}

std::string formatInUnits(std::int64_t value, std::int64_t unit, const std::string& suffix) {
    // Cut off, not rounded. With a unit of 1000, 1250 gives "1,25", 1200 gives "1,2", 1050 gives
    // "1,05" and 1005 just "1". The unit must be at least 100, or this divides by zero.
    const std::int64_t hundredths = value % unit / (unit / 100);
    std::string text = std::to_string(value / unit);
    if (hundredths % 10 != 0)
        text += "," + twoDigits(hundredths);
    else if (hundredths != 0)
        text += "," + std::to_string(hundredths / 10);
    return text + suffix;
}

std::string formatShortMoney(std::int64_t value) {
    // The smallest 64-bit number has no positive counterpart, so it is raised by one before the
    // sign is turned.
    if (value < 0) return "-" + formatShortMoney(-std::max(value, -std::numeric_limits<std::int64_t>::max()));
    if (value >= billion) return formatInUnits(value, billion, "b");
    if (value >= million) return formatInUnits(value, million, "m");
    return value >= 1000 ? formatInUnits(value, 1000, "k") : std::to_string(value);
}

std::string formatScaledAmount(std::int64_t value) {
    if (value < 1000) return std::to_string(value);
    const auto [unit, suffix] = value >= billion   ? std::pair(billion, "B")
                                : value >= million ? std::pair(million, "M")
                                                   : std::pair(std::int64_t{1000}, "K");
    const std::int64_t tenth = unit / 10;
    // Rounds half up to a tenth: 1250 has 12 whole tenths and 50 left, which makes 13 and "1.3K".
    // Comparing the remainder avoids an addition that could overflow.
    const std::int64_t tenths = value / tenth + (value % tenth >= tenth / 2 ? 1 : 0);
    return std::to_string(tenths / 10) + "." + std::to_string(tenths % 10) + suffix;
}

std::string formatTimeLeft(std::int64_t endMs, int extraSeconds, TimeLeftStyle style, std::int64_t now) {
    const std::int64_t left = endMs + std::int64_t{extraSeconds} * 1000 - now;
    // Less than a whole second counts as over, so callers get an empty text, not a zero.
    if (left < 1000) return "";
    const std::int64_t seconds = left / 1000;
    if (style == TimeLeftStyle::secondsOnly) return std::to_string(seconds);
    const bool isFull = style == TimeLeftStyle::full;
    // With 3,725 seconds left, the full style gives "1h02m" and the shorter one "1h"; passing 0 as
    // the second part leaves it out.
    if (seconds >= day) return twoParts(seconds / day, "d", isFull ? seconds % day / hour : 0, "h");
    if (seconds >= hour) return twoParts(seconds / hour, "h", isFull ? seconds % hour / minute : 0, "m");
    if (!isFull)
        return seconds >= minute ? std::to_string(seconds / minute) + "m" : std::to_string(seconds) + "s";
    // The last hour in full: 65 seconds give "1m05", 9 give "09".
    return seconds >= minute ? std::to_string(seconds / minute) + "m" + twoDigits(seconds % minute)
                             : twoDigits(seconds);
}

std::string formatDuration(int seconds) {
    // A full minute still reads "00:60", and a negative time "00:00". From 61 seconds on it is
    // "01:01", up to "60:59".
    if (seconds <= 60) return "00:" + twoDigits(std::max(0, seconds));
    if (seconds < 61 * minute) return twoDigits(seconds / minute) + ":" + twoDigits(seconds % minute);
    return longTime(seconds);
}

std::string formatMinutes(std::int64_t seconds) {
    // Anything up to a minute, even a time that has passed, shows as one; later minutes are cut
    // off, so 119 seconds are "1p", too.
    if (seconds <= 60) return "1p";
    return seconds < 61 * minute ? std::to_string(seconds / minute) + "p" : longTime(seconds);
}

std::string formatClock(std::int64_t ms) {
    using namespace std::chrono;
    // The time of day at a fixed seven hours ahead of UTC, whatever the machine's zone; 0 gives
    // "7h0m". Rounding down to the day also suits times before 1970.
    const hh_mm_ss time(floor<minutes>(milliseconds(ms) + hours(7)) -
                        floor<days>(milliseconds(ms) + hours(7)));
    return std::to_string(time.hours().count()) + "h" + std::to_string(time.minutes().count()) + "m";
}

std::string formatDateFromSeconds(std::int64_t seconds) {
    using namespace std::chrono;
    // Read as UTC, without the shift that formatClock makes: 0 gives "1/1/1970 0h".
    const sys_seconds time{std::chrono::seconds(seconds)};
    const year_month_day date(floor<days>(time));
    return std::to_string(unsigned{date.day()}) + "/" + std::to_string(unsigned{date.month()}) + "/" +
           std::to_string(int{date.year()}) + " " +
           std::to_string(floor<hours>(time - floor<days>(time)).count()) + "h";
}

std::string replace(const std::string& text, const std::string& old, const std::string& with) {
    std::string result;
    std::size_t from = 0;
    // The search goes on behind each match in the old text, so what was put in is not searched
    // again, and replacing "a" by "aa" ends. An empty search text would match without moving on,
    // hence the test.
    for (std::size_t found; !old.empty() && (found = text.find(old, from)) != text.npos;
         from = found + old.size())
        result.append(text, from, found - from) += with;
    return result.append(text, from);
}

std::vector<std::string> splitAll(const std::string& text, const std::string& separator) {
    std::vector<std::string> pieces;
    std::size_t from = 0;
    for (std::size_t found; !separator.empty() && (found = text.find(separator, from)) != text.npos;
         from = found + separator.size())
        pieces.push_back(text.substr(from, found - from));
    // The rest is added even when empty, so there is at least one piece: "a,,b" split at commas
    // gives "a", "" and "b", and an empty text one empty piece.
    pieces.push_back(text.substr(from));
    return pieces;
}

std::optional<int> parseInteger(const std::string& text) {
    const std::string digits = trimmed(text);
    const char* const end = digits.data() + digits.size();
    // from_chars takes a minus sign but no plus, so a plus is skipped here. Before a minus it
    // stays, which makes "+-5" fail.
    const char* const start = digits.data() + (digits.starts_with("+") && !digits.starts_with("+-") ? 1 : 0);
    int value = 0;
    const auto [stop, error] = std::from_chars(start, end, value);
    // The whole text must be used up: "12x" gives none, as do an empty text and a number too large
    // for an int.
    return error == std::errc() && stop == end ? std::optional(value) : std::nullopt;
}

std::optional<Bytes> readByteBlock(ByteReader& in) {
    try {
        const int length = in.readInt();
        // A length of 1 or less, negative ones included, gives none, and nothing behind the length
        // is read.
        return length > 1 ? std::optional(in.readBytes(length)) : std::nullopt;
    } catch (const MalformedMessage&) {
        return std::nullopt;
    }
}

std::optional<Bytes> readByteBlockFromReader(ByteReader& in) {
    try {
        // Unlike readByteBlock, this hands any length on, so a block of one byte is not turned
        // away here.
        return in.readBytes(in.readInt());
    } catch (const MalformedMessage&) {
        return std::nullopt;
    }
}

int powInt(int a, int b) {
    // Unsigned, so that too large a result wraps around instead of being undefined: 10 to the 10th
    // gives 1410065408. An exponent of 0 or less gives 1.
    std::uint32_t result = 1;
    for (int i = 0; i < b; ++i) result *= static_cast<std::uint32_t>(a);
    return static_cast<int>(result);
}
