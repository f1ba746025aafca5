#pragma once

#include <memory>
#include <string>

#include "platform/bytes.h"

namespace platform {

/// A font file in memory; several sizes share it.
struct FontFile {
    std::string name;
    Bytes bytes;
};
using FontFilePtr = std::shared_ptr<const FontFile>;

/// The picture of one character, cut to what is visible.
struct Glyph {
    int left = 0;  ///< of the picture, from the pen position; may be negative
    int top = 0;   ///< of the picture, from the top of the line; an accent can rise above it
    int width = 0, height = 0;
    int advance = 0;
    Bytes coverage;  ///< alpha of each pixel, the top row first
};

/// One face at one pixel size. All measures are pixels. There is no kerning: a text is as wide as its
/// advances.
class GlyphSource {
public:
    GlyphSource(FontFilePtr fontFile, int pixelSize);  ///< throws StartFailure when the file is no font
    ~GlyphSource();
    GlyphSource(const GlyphSource&) = delete;
    GlyphSource& operator=(const GlyphSource&) = delete;

    int lineHeight() const;
    int ascent() const;  ///< from the top of the line to the baseline
    bool has(char32_t character) const;
    int advance(char32_t character) const;  ///< what is missing takes the place of the missing glyph
    Glyph glyph(char32_t character) const;

private:
    struct Face;
    const std::unique_ptr<Face> face;
};

}  // namespace platform
