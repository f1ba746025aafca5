/*
 * Turns the characters of one face at one size into advances and into pictures on shared texture
 * pages. letter() makes an entry at the first request, with its advance only, so measuring a text
 * paints nothing; picture() paints the plain or the outline look when that is first wanted and
 * keeps it. Both choose between the face and the optional symbols through sourceOf.
 */
#include "gfx/glyph_table.h"

#include <algorithm>
#include <utility>

#include "base/text.h"
#include "platform/pixels.h"

namespace {

/// What the letter covers when it is painted once on each of the eight sides of its place.
platform::Glyph outlineOf(const platform::Glyph& letter, int distance) {
    platform::Glyph result = letter;
    result.left -= distance;
    result.top -= distance;
    result.width += 2 * distance;
    result.height += 2 * distance;
    result.coverage.assign(static_cast<std::size_t>(result.width) * static_cast<std::size_t>(result.height),
                           0);
    // The picture has grown by the distance on every side, so shifts from 0 to twice the distance
    // stay inside it: a 10 x 12 letter at distance 2 fills 14 x 16. The unshifted middle copy is
    // left out.
    for (const int shiftY : {0, distance, 2 * distance}) {
        for (const int shiftX : {0, distance, 2 * distance}) {
            if (shiftX == distance && shiftY == distance) continue;
            const std::uint8_t* from = letter.coverage.data();
            for (int y = 0; y < letter.height; ++y) {
                std::uint8_t* to =
                    &result.coverage[static_cast<std::size_t>((y + shiftY) * result.width + shiftX)];
                // Multiplies what both copies leave uncovered, so overlaps grow denser but cannot
                // pass 255: 128 over 128 gives 255 - 127 * 127 / 255 = 192.
                for (int x = 0; x < letter.width; ++x, ++to, ++from) {
                    *to = static_cast<std::uint8_t>(255 - (255 - *to) * (255 - *from) / 255);
                }
            }
        }
    }
    return result;
}

}  // namespace

GlyphTable::GlyphTable(TexturePages& texturePages, platform::FontFilePtr file,
                       const platform::FontFilePtr& symbols, int pixelSize, int outlinePixels)
    : pages(texturePages), source(std::move(file), pixelSize), outlineWidth(outlinePixels) {
    if (symbols) symbolSource = std::make_unique<platform::GlyphSource>(symbols, pixelSize);
}

const platform::GlyphSource& GlyphTable::sourceOf(char32_t character) const {
    // The face comes first. It also stays the source when neither has the character.
    return symbolSource && !source.has(character) && symbolSource->has(character) ? *symbolSource : source;
}

int GlyphTable::width(std::string_view text) {
    int widest = 0, line = 0;
    for (std::size_t position = 0; position < text.size();) {
        const char32_t character = nextCharacter(text, position);
        // A line break starts again from 0, while `widest` keeps the longest line so far.
        line = character == '\n' ? 0 : line + advance(character);
        widest = std::max(widest, line);
    }
    return widest;
}

GlyphTable::Letter& GlyphTable::letter(char32_t character) {
    constexpr char32_t missing = 0xFFFF;  // one box for all that no face has: there are a million
    if (const auto known = letters.find(character); known != letters.end()) return known->second;
    // Control characters, blanks and those without room keep entries of their own, as they need no
    // box.
    if (character > ' ' && !takesNoRoom(character) && !sourceOf(character).has(character))
        character = missing;
    // References into an unordered_map survive its growth, so a Letter handed out earlier stays
    // valid.
    const auto [entry, isNew] = letters.try_emplace(character);
    if (isNew) {
        entry->second.character = character;
        entry->second.advance = advanceOf(character);
    }
    return entry->second;
}

int GlyphTable::advanceOf(char32_t character) const {
    constexpr int blanksInTab = 4;
    if (character == '\t') return blanksInTab * source.advance(' ');
    return character < ' ' || takesNoRoom(character) ? 0 : sourceOf(character).advance(character);
}

const GlyphTable::Picture& GlyphTable::picture(Letter& letter, GlyphLook look) {
    Picture& picture = look == GlyphLook::plain ? letter.plain : letter.outline;
    if (picture.isMade) return picture;
    // Set before the early returns, so that a blank is not tried again at each drawing; its place
    // stays empty.
    picture.isMade = true;
    if (letter.character <= ' ' || takesNoRoom(letter.character)) return picture;

    const platform::GlyphSource& from = sourceOf(letter.character);
    platform::Glyph glyph = from.glyph(letter.character);
    // Puts letters of both sources on one baseline: with ascents of 20 and 17 a symbol moves 3
    // pixels down.
    glyph.top += source.ascent() - from.ascent();
    if (glyph.width == 0 || glyph.height == 0) return picture;
    if (look == GlyphLook::outline) glyph = outlineOf(glyph, outlineWidth);
    platform::Pixels pixels(glyph.width, glyph.height);
    for (std::size_t i = 0; i < glyph.coverage.size(); ++i) {
        std::uint8_t* pixel = &pixels.rgba[i * 4];
        // White with the coverage as alpha holds no colour, so one picture serves texts of every
        // colour.
        std::fill_n(pixel, 3, 255);
        pixel[3] = glyph.coverage[i];
    }
    picture.place = pages.add(pixels, roomForOwn);
    picture.left = glyph.left;
    picture.top = glyph.top;
    return picture;
}
