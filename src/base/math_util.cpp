#include "base/math_util.h"

#include "base/not_built.h"

int MathUtil::sinDeg(int) {
    NOT_BUILT();
}

int MathUtil::cosDeg(int) {
    NOT_BUILT();
}

int MathUtil::angleOf(int, int) {
    NOT_BUILT();
}

int MathUtil::atanIndex(int) {
    NOT_BUILT();
}

int MathUtil::isqrt(int) {
    NOT_BUILT();
}

int MathUtil::randomRange(int, int) {
    NOT_BUILT();
}

int MathUtil::randomBelow(int) {
    NOT_BUILT();
}

int MathUtil::randomSigned(int, int) {
    NOT_BUILT();
}

int MathUtil::randomNonZero(int) {
    NOT_BUILT();
}

std::vector<std::string> MathUtil::split(const std::string&, const std::string&, int) {
    NOT_BUILT();
}

std::string MathUtil::replaceText(const std::string&, const std::string&, const std::string&) {
    NOT_BUILT();
}

std::string MathUtil::formatMoneyShort(std::int64_t) const {
    NOT_BUILT();
}

std::string MathUtil::formatShortNumber(std::int64_t) const {
    NOT_BUILT();
}
