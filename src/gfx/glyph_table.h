#pragma once

#include <cstddef>
#include <memory>
#include <string_view>
#include <unordered_map>

#include "gfx/texture_pages.h"
#include "platform/glyph_source.h"

enum class GlyphLook {
    plain,
    outline,  ///< only what surrounds the letter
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

    /// What the face lacks comes from `symbols`, if there is such a file.
    GlyphTable(TexturePages& texturePages, platform::FontFilePtr file, const platform::FontFilePtr& symbols,
               int pixelSize, int outlinePixels);

    int lineHeight() const { return source.lineHeight(); }
    int width(std::string_view text);  ///< pixels; of its longest line
    int advance(char32_t character) { return letter(character).advance; }

    Letter& letter(char32_t character);
    const Picture& picture(Letter& letter, GlyphLook look);

private:
    int advanceOf(char32_t character) const;
    const platform::GlyphSource& sourceOf(char32_t character) const;

    TexturePages& pages;
    const platform::GlyphSource source;
    std::unique_ptr<const platform::GlyphSource> symbolSource;
    const int outlineWidth;
    std::unordered_map<char32_t, Letter> letters;
};
