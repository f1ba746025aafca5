#include "practice/art/captcha_picture.h"

#include <cstddef>

#include "practice/art/painter.h"
#include "practice/art/palette.h"

namespace practice {

namespace {

/// The strokes of a digit: top, the upper two, the middle, the lower two, bottom.
constexpr struct {
    Point from, to;
} strokes[] = {{{0, 0}, {6, 0}},  {{0, 0}, {0, 6}},  {{6, 0}, {6, 6}},  {{0, 6}, {6, 6}},
               {{0, 6}, {0, 12}}, {{6, 6}, {6, 12}}, {{0, 12}, {6, 12}}};
constexpr const char* digitStrokes[] = {"012456", "25",     "02346", "02356",   "1235",
                                        "01356",  "013456", "025",   "0123456", "012356"};

}  // namespace

platform::Bytes captchaPicture(const std::string& digits, int zoom) {
    constexpr float pitch = 13;
    Painter picture(pitch * static_cast<float>(digits.size()) + 8, 24, zoom);
    picture.fill(box(0, 0, picture.width(), picture.height()), palette::cream);
    for (std::size_t i = 0; i < digits.size(); ++i) {
        const float lift = i % 2 == 0 ? 1 : -1;
        for (const char* stroke = digitStrokes[(digits[i] - '0') % 10]; *stroke; ++stroke) {
            const auto& [from, to] = strokes[*stroke - '0'];
            const Shape mark = line({from, to}, 2).moved(7 + pitch * static_cast<float>(i), 6 + lift);
            picture.fill(mark.turned(4 * lift, {picture.width() / 2, 12}), palette::ink);
        }
    }
    return platform::encodePng(picture.pixels);
}

}  // namespace practice
