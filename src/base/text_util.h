#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "base/byte_conv.h"

class ByteReader;

// Numbers
inline constexpr std::int64_t million = 1'000'000;
inline constexpr std::int64_t billion = 1'000 * million;

std::string formatThousands(std::int64_t value);  ///< "-1.234.567"
inline std::string formatThousandsLong(std::int64_t value) {
    return formatThousands(value);
}
std::string formatThousandsText(const std::string& digits);
std::string formatShortMoney(std::int64_t value);    ///< "1,23m"
std::string formatScaledAmount(std::int64_t value);  ///< "1.5M"
/// The value as so many units, cut to two decimals: "1,05k". Not below 0.
std::string formatInUnits(std::int64_t value, std::int64_t unit, const std::string& suffix);

// Times
enum class TimeLeftStyle { full, secondsOnly, compact };
/// Until `endMs` and some seconds more; empty below one second.
std::string formatTimeLeft(std::int64_t endMs, int extraSeconds, TimeLeftStyle style, std::int64_t now);
std::string formatDuration(int seconds);                  ///< "01:05", "1h1'", "1d1h"
std::string formatMinutes(std::int64_t seconds);          ///< "59p", "1h1'", "1d1h"
std::string formatClock(std::int64_t ms);                 ///< "7h5m" at UTC+7
std::string formatDateFromSeconds(std::int64_t seconds);  ///< "5/3/2024 14h"

// Texts
std::string replace(const std::string& text, const std::string& old, const std::string& with);
std::vector<std::string> splitAll(const std::string& text, const std::string& separator);
std::optional<int> parseInteger(const std::string& text);  ///< white space around it and a "+" do no harm
inline bool isInteger(const std::string& text) {
    return parseInteger(text).has_value();
}

// Byte blocks with a 32-bit length before them; none when the data are broken.
std::optional<Bytes> readByteBlock(ByteReader& in);  ///< none for a length of 1 or less, too
std::optional<Bytes> readByteBlockFromReader(ByteReader& in);

// Small sums
constexpr int absInt(int a) {
    return a < 0 ? -a : a;
}
constexpr int minInt(int a, int b) {
    return a < b ? a : b;
}
int powInt(int a, int b);  ///< wraps; 1 when b is below 1
