#pragma once

#include <array>
#include <initializer_list>
#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "gfx/color.h"

class ClientInstance;
class DrawSurface;
class GlyphTable;
namespace platform {
struct FontFile;
}

/// How a text stands to its x.
enum TextAlign { alignLeft = 0, alignRight = 1, alignCentre = 2 };

/// Colours by font id.
inline constexpr std::array<int, 33> fontPalette = {
    0x000000, 0xFF0000, 0x637DFF, 0xFFFFFF, 0xFFAA00, 0x532905, 0x005325, 0x00CC00, 0x70B474,
    0xFFEACC, 0x000000, 0x00FFFF, 0x005325, 0xFFF566, 0x555555, 0xFF7777, 0x0080FF, 0x84C729,
    0xEFEBEF, 0x7A1125, 0xFFDF2F, 0xE44A55, 0x3EF0E3, 0x474747, 0xF59C38, 0xFF0000, 0xFFAA00,
    0x00CC00, 0xFFFFFF, 0x637DFF, 0xF59C38, 0xF59C38, 0xFFF566};

/// Font of a colour code of popup texts.
constexpr int fontForColour(int code) {
    constexpr int fonts[] = {5, 7, 2, 15, 17, 16, 10, 1, 4};
    return code >= 0 && code <= 8 ? fonts[code] : 10;
}

/// Font of a colour code that the server gives to a name.
constexpr int fontForQuality(int code, bool plain) {
    constexpr int plainFonts[] = {3, 7, 3, 13, 2, 4, 1, 5};
    constexpr int outlinedFonts[] = {28, 27, 28, 30, 29, 26, 25, 28};
    if (code < 0 || code > 7) code = 0;
    return plain ? plainFonts[code] : outlinedFonts[code];
}

struct OutlineColors {
    Color text;
    Color outline;
};
/// Fonts 25 to 31. The last has no outline colour of its own: its black text is outlined in white.
inline constexpr std::array<OutlineColors, 7> outlineColors = {{
    {{1, 0, 0, 1}, {0.359375F, 0, 0, 1}},
    {{1, 0.92156863F, 0.015686275F, 1}, {0.42578125F, 0.390625F, 0.00390625F, 1}},
    {{0, 1, 0, 1}, {0, 0.1171875F, 0, 1}},
    {{1, 1, 1, 1}, {0, 0, 0, 1}},
    {{0, 0.61328125F, 0.828125F, 1}, {0, 0.140625F, 0.1875F, 1}},
    {{1, 0, 0, 1}, {0.359375F, 0, 0, 1}},
    {{0, 0, 0, 1}, {1, 1, 1, 1}},
}};

/// A font by id: the id fixes face, size, colour and outline. Sizes and places are game units.
class GameFont {
public:
    struct Typeface {
        int firstId, lastId;
        const char* face;
        int size;  ///< pixels per zoom step
        int lift;
        bool isOutlined;
    };

    /// Throws for an id that is no font's.
    GameFont(ClientInstance& instance, int fontId, float fontScale = 1);

    int getFontSize() const;  ///< pixels at the current zoom
    int getHeight() const;    ///< line height
    int measureWidth(const std::string& text) const;
    int estimateWidth(const std::string& text) const;  ///< as if each character were an "o"

    std::vector<std::string> wrapLines(const std::string& text, int width) const;
    std::vector<std::string> splitToLines(const std::string& text, int width) const {
        return wrapLines(text, width);
    }
    std::vector<std::string> splitAtBlanks(const std::string& text, int width) const;

    /// Light letters have a rim or, on light ground, a darker shade: they can be read everywhere.
    void drawString(DrawSurface& g, const std::string& text, int x, int y, int align) const {
        drawStringColored(g, text, x, y, align, 0);
    }
    /// A colour id from 1 to 32 replaces the font's own colour, 0 keeps it.
    void drawStringColored(DrawSurface& g, const std::string& text, int x, int y, int align,
                           int colorId) const;
    bool breaksWord(const std::string& text, int width) const;  ///< when split into lines of this width
    /// With dots, when it is wider. A number at its end stays whole: a part of it would be another one.
    std::string shortened(const std::string& text, int width) const;
    std::string withDots(const std::string& text, int width) const;  ///< as much of it as leaves them room
    /// The first of these writings of one thing that has room, else the last one.
    std::string fitting(std::initializer_list<std::string> writings, int width) const;
    void drawStringWithin(DrawSurface& g, const std::string& text, int x, int y, int align, int width) const;
    void drawStringShadow(DrawSurface& g, const std::string& text, int x, int y, int align,
                          const GameFont& shadow) const;
    /// With a strong edge, so that letters of every colour can be read over the world.
    void drawStringEdged(DrawSurface& g, const std::string& text, int x, int y, int align) const;
    void drawStringWithFont(DrawSurface& g, const std::string& text, int x, int y, int align,
                            const GameFont&) const {
        drawString(g, text, x, y, align);
    }

    ClientInstance& client;
    const int id;
    const float scale;
    const Typeface& typeface;

private:
    GlyphTable& glyphs() const;
};

std::string abbreviateName(const std::string& name);  ///< "A-B-Cook" of "Ann Bee Cook"
bool containsChar(const std::string& text, const std::string& character);

/// A text broken into the lines of its box.
struct BoxedText {
    const GameFont* font;
    std::vector<std::string> lines;
};

struct LineText {
    int font;
    std::string text;
    int colour = 0;  ///< of another font
};

/// The fonts that everything shares.
class FontSet {
public:
    explicit FontSet(ClientInstance& instance);
    ~FontSet();

    void createFonts();  ///< once the zoom is known; throws StartFailure when a face is missing
    GameFont& font(int id) { return fonts.at(static_cast<std::size_t>(id)); }
    GameFont& smallFont(int id) { return smallFonts.at(id == 32 ? 0 : 1); }  ///< ids 32 and 5
    /// In small letters where the font's own break a word or need more lines, with dots where even they do.
    BoxedText textInBox(int fontId, const std::string& text, int width, std::size_t mostLines,
                        std::size_t mostSmallLines = 0) const;  ///< 0: as many
    /// The same for a single line: of several the first, with dots.
    void drawLineWithin(DrawSurface& g, const LineText& line, int x, int y, int align, int width) const;
    GlyphTable& glyphs(std::string_view face, int pixelSize);

    ClientInstance& client;
    std::vector<GameFont> fonts;
    std::vector<GameFont> smallFonts;

private:
    const GameFont& smallLetters() const { return smallFonts.back(); }

    std::map<std::string_view, std::shared_ptr<const platform::FontFile>> files;
    std::map<std::pair<std::string_view, int>, std::unique_ptr<GlyphTable>> tables;
};
