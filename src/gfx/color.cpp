/*
 * Turns Color's float channels into packed ints and renderer bytes, and tells the two clear
 * colours from the visible ones.
 */
#include "gfx/color.h"

#include <algorithm>
#include <cmath>

namespace {

/// Toward zero, and 0 for what no int can hold.
int truncated(float value) {
    // The range is tested first because casting a float that int cannot hold is undefined; NaN
    // fails the test too and gives 0.
    return std::abs(value) < 1e9F ? static_cast<int>(value) : 0;
}

bool isNearly(const Color& a, const Color& b) {
    const float r = a.r - b.r, g = a.g - b.g, blue = a.b - b.b, alpha = a.a - b.a;
    // Squared distance against a squared limit saves the root: colours count as equal within about
    // 0.00001.
    return r * r + g * g + blue * blue + alpha * alpha < 9.9999994e-11F;
}

}  // namespace

int colorToRgb(const Color& color) {
    const auto channel = [](float value) { return truncated(value * 255) & 0xFF; };
    return channel(color.r) << 16 | channel(color.g) << 8 | channel(color.b);
}

bool isVisibleColor(const Color& color) {
    return !isNearly(color, {}) && !isNearly(color, clearWhite);
}

int blendChannel(float level, int from, int to) {
    const float start = static_cast<float>(from & 0xFF) / 256, target = static_cast<float>(to & 0xFF) / 256;
    return truncated(std::clamp(start + level * (start + target * 255), 0.0F, 255.0F));
}

platform::Rgba toRgba(const Color& color) {
    const auto channel = [](float value) {
        // The added 0.5 rounds to the nearest byte: 0.5 becomes 128.
        return static_cast<std::uint8_t>(std::clamp(value, 0.0F, 1.0F) * 255 + 0.5F);
    };
    return {channel(color.r), channel(color.g), channel(color.b), channel(color.a)};
}
