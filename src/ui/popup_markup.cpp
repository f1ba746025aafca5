/*
 * Takes popup text apart by the first characters of each line and breaks it to a width. wrapMarkup
 * splits at newlines, parses each line, measures the text without its colour prefix and puts the
 * prefix back, so its result is still markup that parseMarkupLine can read. The colour runs
 * through the lines in order: a line without its own takes the last one set.
 */
#include "ui/popup_markup.h"

#include <optional>
#include <vector>

#include "base/text.h"
#include "base/text_util.h"
#include "gfx/game_font.h"

namespace {

constexpr int besidePicture = 30;  ///< what stands at the right leaves room for a picture at the left

/// "|colour|text" and "|colour|alignment|text". A prefix that says nothing sensible is part of the text.
void takeColour(MarkupLine& result, int& colour) {
    // "|5|1|Hi" gives colour 5, alignment 1 and the text "Hi"; "|5|7" keeps "7" as text, as no bar
    // follows it.
    std::string& text = result.text;
    const std::size_t colourEnd = text.find('|', 1);
    const std::optional<int> newColour = parseInteger(text.substr(1, colourEnd - 1));
    if (!newColour) return;
    colour = *newColour;
    if (colourEnd == std::string::npos) return;
    text.erase(0, colourEnd + 1);

    const std::size_t alignmentEnd = text.find('|');
    const std::optional<int> alignment = parseInteger(text.substr(0, alignmentEnd));
    if (alignmentEnd == std::string::npos || !alignment) return;
    result.alignment = *alignment;
    text.erase(0, alignmentEnd + 1);
}

void takeCountdown(MarkupLine& result) {
    const std::size_t end = result.text.find('>');
    if (end == std::string::npos) return;
    const std::optional<int> seconds = parseInteger(result.text.substr(1, end - 1));
    if (!seconds) return;
    result.kind = MarkupLine::Kind::countdown;
    result.seconds = *seconds;
    result.text.erase(0, end + 1);
}

}  // namespace

MarkupLine parseMarkupLine(const std::string& line, int& colour) {
    MarkupLine result;
    result.text = line;
    if (line.starts_with("--")) {
        result.kind = MarkupLine::Kind::separator;
    } else if (line.starts_with("|")) {
        takeColour(result, colour);
    } else if (line.starts_with("<")) {
        takeCountdown(result);
    }
    result.colour = colour;
    return result;
}

std::string verbatim(int colour, const std::string& text) {
    // The alignment is spelled out, else a text that starts with "1|" would lose that as its
    // alignment. Only one prefix is taken from a line, so codes behind it stay text.
    const std::string codes = "|" + std::to_string(colour) + "|2|";
    return codes + replace(text, "\n", "\n" + codes);
}

std::vector<std::string> wrapMarkup(FontSet& fonts, const std::string& text, int width) {
    std::vector<std::string> lines;
    int colour = -1;
    for (const std::string& source : splitAll(text, "\n")) {
        const MarkupLine line = parseMarkupLine(source, colour);
        // The parser cuts from the front only, so the difference in length is the prefix: 5 for
        // "|5|1|Hi".
        const std::size_t prefix = line.kind == MarkupLine::Kind::text ? source.size() - line.text.size() : 0;
        const bool isAtRight = prefix > 0 && line.alignment == 1;
        std::vector<std::string> parts =
            fonts.font(popupFonts.of(line.colour))
                .splitToLines(source.substr(prefix), isAtRight ? width - besidePicture : width);
        // An empty line must still yield one part, as front() needs it.
        if (parts.empty()) parts.emplace_back();
        parts.front().insert(0, source, 0, prefix);
        // Later parts inherit the colour but not the alignment, so right-aligned ones repeat the
        // prefix; others need one only where their first character could be read as markup.
        for (std::size_t i = 1; i < parts.size() && line.kind != MarkupLine::Kind::separator; ++i) {
            if (isAtRight)
                parts[i].insert(0, source, 0, prefix);
            else if (parts[i].find_first_of("|<-") == 0)
                parts[i] = verbatim(line.colour, parts[i]);
        }
        lines.insert(lines.end(), parts.begin(), parts.end());
    }
    if (!lines.empty() && trimmed(lines.back()).empty()) lines.pop_back();
    return lines;
}
