/*
 * Defines the float colour that drawing code sets from packed RGB ints, and the conversions out of
 * it.
 */
#pragma once

#include "platform/quad_sink.h"

/// Channels from 0 to 1.
struct Color {
    float r = 0;
    float g = 0;
    float b = 0;
    float a = 0;
    friend bool operator==(const Color&, const Color&) = default;
};

inline constexpr Color clearWhite{1, 1, 1, 0};

constexpr Color colorFromRgb(int rgb, float alpha = 1) {
    // Dividing by 256 makes 0xFF about 0.996, not 1, so colorToRgb gives 254 back for it.
    return {static_cast<float>((rgb >> 16) & 0xFF) / 256, static_cast<float>((rgb >> 8) & 0xFF) / 256,
            static_cast<float>(rgb & 0xFF) / 256, alpha};
}
int colorToRgb(const Color& color);
bool isVisibleColor(const Color& color);          ///< neither clear black nor clear white
int blendChannel(float level, int from, int to);  ///< 0..255
platform::Rgba toRgba(const Color& color);
