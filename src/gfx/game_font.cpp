/*
 * Measures, breaks, shortens and draws text in fonts that are known by id. A GameFont keeps no
 * letters: it finds its typeface by id and asks the shared FontSet for the glyph table of that
 * face at the present pixel size, so a changed zoom leads to another table. Tables count in
 * pixels, while callers pass and get game units, which is why results are divided by the zoom.
 * FontSet builds the tables on demand and falls back to small letters where a text does not fit
 * its box.
 */
#include "gfx/game_font.h"

#include <algorithm>
#include <cmath>
#include <optional>
#include <stdexcept>

#include "base/text.h"
#include "gfx/draw_surface.h"
#include "gfx/glyph_table.h"
#include "host/client_instance.h"
#include "platform/folder.h"
#include "platform/platform.h"

namespace {

// The ranges must cover each id of fontPalette, 0 to 32, without a gap, since FontSet makes a font
// for each and typefaceOf throws for the rest. For the outlined row, firstId is also the base of
// the index into outlineColors.
constexpr GameFont::Typeface typefaces[] = {
    {0, 0, "chelthm", 8, 0, false},    {1, 9, "barmeneb", 9, 1, false},  {10, 18, "chelthm", 8, 2, false},
    {19, 19, "barmeneb", 9, 1, false}, {20, 24, "chelthm", 8, 0, false}, {25, 31, "staccato", 11, 0, true},
    {32, 32, "barmeneb", 9, 1, false},
};

const GameFont::Typeface& typefaceOf(int fontId) {
    for (const GameFont::Typeface& typeface : typefaces) {
        if (fontId >= typeface.firstId && fontId <= typeface.lastId) return typeface;
    }
    throw std::out_of_range("no font has this id");
}

/// At zoom 1 the accents of Vietnamese need one pixel more to be told apart.
int pixelSizeOf(const GameFont::Typeface& typeface, int zoom) {
    // Size 8 gives 9 pixels at zoom 1 and 16 at zoom 2; the outlined size 11 stays 11 at zoom 1.
    return typeface.size * zoom + (zoom == 1 && !typeface.isOutlined ? 1 : 0);
}

Color paletteColor(int id) {
    return colorFromRgb(fontPalette.at(static_cast<std::size_t>(id)));
}

/// As the eye sees it: pure red is dark, pure green light.
float lightnessOf(const Color& color) {
    return 0.21F * color.r * color.r + 0.72F * color.g * color.g + 0.07F * color.b * color.b;
}

/// A shade that can be read on light ground.
Color darkened(const Color& color) {
    constexpr float readable = 0.18F;
    const float lightness = lightnessOf(color);
    if (lightness <= readable) return color;
    // Lightness grows with the square of the channels, so the root brings it exactly to the limit:
    // white, with lightness 1, is multiplied by about 0.42.
    const float shade = std::sqrt(readable / lightness);
    return {color.r * shade, color.g * shade, color.b * shade, color.a};
}

/// A darker shade of light letters: before light things it tells them, on dark ground nobody sees it.
std::optional<Color> rimOf(const Color& color, int zoom) {
    constexpr float light = 0.33F, shade = 0.25F;
    if (lightnessOf(color) < light) return std::nullopt;
    const float strength = zoom == 1 ? 0.5F : 0.75F;  // there it is as wide as the letters' own lines
    return Color{color.r * shade, color.g * shade, color.b * shade, strength};
}

/// Small letters would drown in an edge as thick as that of the numbers of a fight.
int outlinePixelsOf(std::string_view face, int zoom) {
    // The face must be one of the table's, as the result of the search is used without a check. At
    // zoom 3 an outlined face gets 3 pixels, the others 2.
    return std::ranges::find(typefaces, face, &GameFont::Typeface::face)->isOutlined ? zoom : (zoom + 1) / 2;
}

bool isBlank(std::string_view text) {
    return text.find_first_not_of(' ') == std::string_view::npos;
}

}  // namespace

GameFont::GameFont(ClientInstance& instance, int fontId, float fontScale)
    : client(instance), id(fontId), scale(fontScale), typeface(typefaceOf(fontId)) {}

GlyphTable& GameFont::glyphs() const {
    return client.fonts->glyphs(typeface.face, getFontSize());
}

int GameFont::getFontSize() const {
    // The fraction is cut off: small font 5 at zoom 2 has 0.7 * 16 = 11.2, so 11 pixels.
    return static_cast<int>(scale * static_cast<float>(pixelSizeOf(typeface, client.surface->zoom)));
}

int GameFont::getHeight() const {
    return (glyphs().lineHeight() + 2) / client.surface->zoom;
}

int GameFont::measureWidth(const std::string& text) const {
    // Rounds down, so a text can be up to zoom - 1 pixels wider than its units tell.
    return glyphs().width(text) / client.surface->zoom;
}

int GameFont::estimateWidth(const std::string& text) const {
    return textLength(text) * measureWidth("o");
}

std::vector<std::string> GameFont::wrapLines(const std::string& text, int width) const {
    std::vector<std::string> lines;
    GlyphTable& letters = glyphs();
    const int zoom = client.surface->zoom;
    std::size_t lineStart = 0, lastBlank = std::string::npos, position = 0;
    int linePixels = 0;
    // `end` is the first byte that the line leaves out, `next` the first of the following line.
    // Setting position back to it makes the loop measure again what was read beyond the break.
    const auto endLine = [&](std::size_t end, std::size_t next) {
        lines.push_back(text.substr(lineStart, end - lineStart));
        lineStart = position = next;
        lastBlank = std::string::npos;
        linePixels = 0;
    };
    while (position < text.size()) {
        const std::size_t start = position;
        const char32_t character = nextCharacter(text, position);
        // Both characters force a break and are dropped. Two in a row give an empty line, which is
        // kept.
        if (character == '\n' || character == '\b') {
            endLine(start, position);
            continue;
        }
        linePixels += letters.advance(character);
        if (character == ' ') lastBlank = start;
        // The same rounding as in measureWidth, so that a line accepted here also measures as
        // fitting.
        if (linePixels / zoom <= width) continue;
        if (lastBlank != std::string::npos) {
            // The blank at the break belongs to neither line. It may be the very character that
            // went over the width.
            endLine(lastBlank, lastBlank + 1);
        } else {
            // A line holds one character at least.
            const std::size_t end = start > lineStart ? start : position;
            // A letter that is too wide alone still gets its line. Ending before it would set
            // position back to the same place, and the loop would not finish.
            endLine(end, end);
        }
    }
    const std::string rest = text.substr(lineStart);
    // An empty text therefore gives no lines at all, and a line break at the end adds none.
    if (!isBlank(rest)) lines.push_back(rest);
    return lines;
}

std::vector<std::string> GameFont::splitAtBlanks(const std::string& text, int width) const {
    const std::u32string characters = charactersOf(text);
    // Up to four characters stay together, even if they are wider than the box.
    if (characters.size() <= 4) return {text};
    // Lines are counted in characters as wide as an "o", so real widths may differ. The inner
    // maximum prevents a division by zero, the outer one a line length of 0 that would never
    // advance.
    const auto longest = static_cast<std::size_t>(std::max(1, width / std::max(1, measureWidth("o"))));
    std::vector<std::string> lines;
    for (std::size_t start = 0; start < characters.size();) {
        std::size_t end = std::min(start + longest, characters.size());
        if (end < characters.size()) {
            // The search includes the place just after the line, so a word that ends exactly there
            // stays whole: "one two three" with room for 7 gives "one two" and "three". A blank at
            // the start does not count, since it would make an empty line.
            const std::size_t blank = characters.rfind(U' ', end);
            if (blank != std::u32string::npos && blank > start) end = blank;
        }
        std::u32string line = characters.substr(start, end - start);
        // At most one line break goes from each end; those inside remain in the line.
        if (line.starts_with(U'\n')) line.erase(0, 1);
        if (line.ends_with(U'\n')) line.pop_back();
        lines.push_back(textOf(line));
        // Skips the whole run of blanks. When nothing follows, the search finds no place and the
        // minimum turns that into the end of the text.
        start = std::min(characters.find_first_not_of(U' ', end), characters.size());
    }
    return lines;
}

bool GameFont::breaksWord(const std::string& text, int width) const {
    for (std::size_t start = 0; start < text.size();) {
        const std::size_t end = std::min(text.find_first_of(" \n", start), text.size());
        // Measures each word alone, because wrapLines cuts into a word only if it is wider than a
        // full line.
        if (measureWidth(text.substr(start, end - start)) > width) return true;
        start = end + 1;
    }
    return false;
}

std::string GameFont::shortened(const std::string& text, int width) const {
    if (measureWidth(text) <= width) return text;
    const std::size_t blank = text.rfind(' ');
    // One digit anywhere after the last blank is enough, so "x12" counts as a number too.
    if (blank == std::string::npos || text.find_first_of("0123456789", blank) == std::string::npos)
        return withDots(text, width);
    // The blank goes with the number, so the dots do not touch it: "Iron sword 12" may become
    // "Iron s... 12". If the number leaves no more room than the dots need, the whole text is
    // shortened and the number may be lost.
    const std::string number = text.substr(blank);
    const int room = width - measureWidth(number);
    return room > measureWidth("...") ? withDots(text.substr(0, blank), room) + number
                                      : withDots(text, width);
}

std::string GameFont::withDots(const std::string& text, int width) const {
    int length = std::min(textLength(text), width);  // no letter is narrower than a unit
    // The dots are measured together with the letters. With no letter left the dots are returned
    // even if they are too wide.
    std::string start = textStart(text, length) + "...";
    while (length > 0 && measureWidth(start) > width) start = textStart(text, --length) + "...";
    return start;
}

std::string GameFont::fitting(std::initializer_list<std::string> writings, int width) const {
    const auto hasRoom = [&](const std::string& writing) { return measureWidth(writing) <= width; };
    // The search stops before the last writing, so that one is returned unmeasured when no other
    // fits. The list must not be empty.
    return *std::find_if(writings.begin(), writings.end() - 1, hasRoom);
}

void GameFont::drawStringColored(DrawSurface& g, const std::string& text, int x, int y, int align,
                                 int colorId) const {
    GlyphTable& letters = glyphs();
    const int top = y - typeface.lift;
    if (typeface.isOutlined) {
        // The id picks the colours: 25 is entry 0, 31 is entry 6. colorId has no effect on these
        // fonts.
        const OutlineColors& colors = outlineColors[static_cast<std::size_t>(id - typeface.firstId)];
        g.drawLabel(letters, GlyphLook::outline, text, x - 1, top, align, colors.outline);
        g.drawLabel(letters, GlyphLook::plain, text, x - 1, top, align, colors.text);
    } else {
        // Since 0 means the font's own colour, black is asked for with id 10, which has the same
        // value as id 0.
        Color color = paletteColor(colorId > 0 ? colorId : id);
        // On light ground the letters are darkened and get no rim. Elsewhere the rim is drawn
        // first, so that the letters lie on top of it.
        if (g.ground == Ground::light)
            color = darkened(color);
        else if (const auto rim = rimOf(color, client.surface->zoom))
            g.drawLabel(letters, GlyphLook::outline, text, x - 1, top, align, *rim);
        g.drawLabel(letters, GlyphLook::plain, text, x - 1, top, align, color);
    }
}

void GameFont::drawStringWithin(DrawSurface& g, const std::string& text, int x, int y, int align,
                                int width) const {
    if (measureWidth(text) <= width) return drawString(g, text, x, y, align);  // as it nearly always is
    drawString(g, shortened(text, width), x, y, align);
}

void GameFont::drawStringShadow(DrawSurface& g, const std::string& text, int x, int y, int align,
                                const GameFont& shadow) const {
    // The shadow goes first, one unit lower, in this font's own face: `shadow` gives only its
    // colour id.
    drawStringColored(g, text, x, y + 1, align, shadow.id);
    drawString(g, text, x, y, align);
}

void GameFont::drawStringEdged(DrawSurface& g, const std::string& text, int x, int y, int align) const {
    constexpr Color darkEdge = {0.12F, 0.08F, 0.05F, 0.85F}, paleEdge = {1, 1, 1, 0.8F};
    constexpr float dark = 0.23F;
    // Takes the palette's colour even for an outlined font, whose pair in outlineColors is not
    // used here.
    const Color color = paletteColor(id);
    const int top = y - typeface.lift;
    // Pure red has lightness 0.21 and gets the pale edge, pure green with 0.72 the dark one.
    g.drawLabel(glyphs(), GlyphLook::outline, text, x - 1, top, align,
                lightnessOf(color) < dark ? paleEdge : darkEdge);
    g.drawLabel(glyphs(), GlyphLook::plain, text, x - 1, top, align, color);
}

std::string abbreviateName(const std::string& name) {
    std::string result;
    for (std::size_t wordStart = 0; wordStart < name.size();) {
        const std::size_t blank = name.find(' ', wordStart);
        if (blank == std::string::npos) return result + name.substr(wordStart);
        // Takes a whole character, which may be several bytes. It moves wordStart too, but the
        // place after the blank replaces that below.
        appendCharacter(result, nextCharacter(name, wordStart));
        result += '-';
        wordStart = blank + 1;
    }
    return result;
}

bool containsChar(const std::string& text, const std::string& character) {
    return text.find(character) != std::string::npos;
}

FontSet::FontSet(ClientInstance& instance) : client(instance) {
    // Ids are added in rising order, so the place in the vector is the id; font() and the drawing
    // methods index by it.
    for (int id = 0; id < static_cast<int>(fontPalette.size()); ++id) fonts.emplace_back(client, id);
    constexpr float smallScale = 0.7F;
    // The order matters: smallFont expects 32 first, and smallLetters takes the last, 5.
    for (const int id : {32, 5}) smallFonts.emplace_back(client, id, smallScale);
}

FontSet::~FontSet() = default;

BoxedText FontSet::textInBox(int fontId, const std::string& text, int width, std::size_t mostLines,
                             std::size_t mostSmallLines) const {
    const GameFont& own = fonts.at(static_cast<std::size_t>(fontId));
    BoxedText boxed{&own, own.splitToLines(text, width)};
    // The line count alone is not enough: a long word may be cut in two and still fit the number
    // of lines.
    if (boxed.lines.size() <= mostLines && !own.breaksWord(text, width)) return boxed;
    const GameFont& small = smallLetters();
    boxed = {&small, small.splitToLines(text, width)};
    // Small letters may have more lines, but never fewer than the font's own; the default 0 thus
    // becomes mostLines.
    mostSmallLines = std::max(mostLines, mostSmallLines);
    if (boxed.lines.size() <= mostSmallLines) return boxed;
    boxed.lines.resize(mostSmallLines);
    // Text was cut off, so the last line kept gets dots even if it had room. This needs a limit of
    // at least one line.
    boxed.lines.back() = small.withDots(boxed.lines.back(), width);
    return boxed;
}

void FontSet::drawLineWithin(DrawSurface& g, const LineText& line, int x, int y, int align, int width) const {
    if (width <= 0) return;
    const auto& [fontId, text, colour] = line;
    // The part before the first line break has none itself, so the method calls itself only once.
    if (const std::size_t end = text.find('\n'); end != std::string::npos)
        return drawLineWithin(g, {fontId, text.substr(0, end) + "...", colour}, x, y, align, width);
    const GameFont& own = fonts.at(static_cast<std::size_t>(fontId));
    if (own.measureWidth(text) <= width) return own.drawStringColored(g, text, x, y, align, colour);
    const GameFont& small = smallLetters();
    // Moves the small letters down by half the difference in height, to stand in the middle of the
    // normal line.
    const int lower = (own.getHeight() - small.getHeight()) / 2;
    // The small font has its own colour, so the id of the replaced font is passed on to keep the
    // text's colour.
    small.drawStringColored(g, small.shortened(text, width), x, y + lower, align,
                            colour > 0 ? colour : fontId);
}

void FontSet::createFonts() {
    // Rows that share face and size get the same table. The sizes of the small fonts are not made
    // here but at their first use.
    for (const GameFont::Typeface& typeface : typefaces)
        glyphs(typeface.face, pixelSizeOf(typeface, client.surface->zoom));
}

GlyphTable& FontSet::glyphs(std::string_view face, int pixelSize) {
    // The key views the name without copying it, so `face` must outlive the maps, as the literals
    // in typefaces do.
    std::unique_ptr<GlyphTable>& table = tables[{face, pixelSize}];
    if (!table) {
        auto& file = files[face];
        if (!file) file = client.platform().loadFont("FontSys/" + std::string(face));
        // Adding an entry to a std::map leaves references to others valid, so `file` can still be
        // used below.
        auto& symbols = files["symbols"];
        if (!symbols && client.platform().resources->exists("FontSys/symbols"))
            symbols = client.platform().loadFont("FontSys/symbols");
        table = std::make_unique<GlyphTable>(*client.texturePages, file, symbols, pixelSize,
                                             outlinePixelsOf(face, client.surface->zoom));
    }
    return *table;
}
