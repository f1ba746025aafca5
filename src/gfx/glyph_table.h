#pragma once

#include <cstddef>
#include <string_view>
#include <unordered_map>

#include "gfx/texture_pages.h"
#include "platform/glyph_source.h"

enum class GlyphLook {
    plain,
    outline,  ///< only what surrounds the letter, one game unit thick
};

/// The letters of one face at one size. Each is drawn once, into a page; a text is as wide as its advances.
class GlyphTable {
public:
    struct Picture {
        TexturePlacePtr place;  ///< none for a blank
        int left = 0, top = 0;  ///< from the pen position and the top of the line, pixels
        bool isMade = false;
    };
    struct Letter {
        char32_t character = 0;
        int advance = 0;
        Picture plain, outline;
    };

    GlyphTable(TexturePages& texturePages, platform::FontFilePtr file, int pixelSize, int outlinePixels)
        : pages(texturePages), source(std::move(file), pixelSize), outlineWidth(outlinePixels) {}

    int lineHeight() const { return source.lineHeight(); }
    int width(std::string_view text);  ///< pixels; of its longest line
    int advance(char32_t character) { return letter(character).advance; }

    Letter& letter(char32_t character);
    const Picture& picture(Letter& letter, GlyphLook look);

private:
    int advanceOf(char32_t character) const;

    TexturePages& pages;
    const platform::GlyphSource source;
    const int outlineWidth;
    std::unordered_map<char32_t, Letter> letters;
};
