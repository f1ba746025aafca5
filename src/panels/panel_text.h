#pragma once

#include <string>

#include "gfx/game_font.h"

class DrawSurface;

/// Captions that several kinds of panels offer, by their places in the table of texts.
namespace itemText {
inline constexpr int use = 139;
inline constexpr int sell = 322;
inline constexpr int takeOut = 315;
inline constexpr int drop = 316;
inline constexpr int toDisciple = 317;
inline constexpr int enterCount = 332;
inline constexpr int enterMoney = 328;
inline constexpr int wrongCount = 333;
inline constexpr int wrongMoney = 329;
inline constexpr int itemIsIn = 334;
}  // namespace itemText

/// What the panel asks for the automation. The title tells where the answer goes.
namespace panelPrompt {
inline constexpr const char* starCount = "Nhập số sao cần đập";
inline constexpr const char* optionValue = "Nhập chỉ số mong muốn";
}  // namespace panelPrompt

/// Light letters on their shadow, as the bands at a panel's top and bottom have them.
struct ShadowedText {
    GameFont& font;
    GameFont& shadow;

    void draw(DrawSurface& g, const std::string& text, int x, int y) const {
        font.drawStringShadow(g, text, x, y, alignLeft, shadow);
    }
};
inline ShadowedText panelTitleText(FontSet& fonts) {
    return {fonts.font(3), fonts.font(5)};
}
inline ShadowedText panelBodyText(FontSet& fonts) {
    return {fonts.font(13), fonts.font(14)};
}
