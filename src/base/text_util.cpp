#include "base/text_util.h"

#include "base/not_built.h"

std::string formatThousandsLong(std::int64_t) {
    NOT_BUILT();
}

std::string formatThousands(std::int64_t) {
    NOT_BUILT();
}

std::string formatThousandsText(const std::string&) {
    NOT_BUILT();
}

std::string formatShortMoney(std::int64_t) {
    NOT_BUILT();
}

std::string formatScaledAmount(std::int64_t) {
    NOT_BUILT();
}

std::string formatTimeLeft(std::int64_t, int, TimeLeftStyle, std::int64_t) {
    NOT_BUILT();
}

std::string formatDuration(int) {
    NOT_BUILT();
}

std::string formatMinutes(std::int64_t) {
    NOT_BUILT();
}

std::string formatClock(std::int64_t) {
    NOT_BUILT();
}

std::string formatDateFromSeconds(std::int64_t) {
    NOT_BUILT();
}

std::string replace(const std::string&, const std::string&, const std::string&) {
    NOT_BUILT();
}

std::vector<std::string> splitAll(const std::string&, const std::string&) {
    NOT_BUILT();
}

bool isInteger(const std::string&) {
    NOT_BUILT();
}

Bytes readByteBlock(ByteReader&) {
    NOT_BUILT();
}

Bytes readByteBlockFromReader(ByteReader&) {
    NOT_BUILT();
}

int powInt(int, int) {
    NOT_BUILT();
}
