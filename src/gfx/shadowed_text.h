#pragma once

#include <string>

#include "gfx/game_font.h"

class DrawSurface;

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
