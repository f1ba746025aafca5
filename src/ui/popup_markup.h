#pragma once

#include <string>
#include <vector>

class FontSet;

/// One popup line taken apart: "--" separators, "|colour|alignment|text", "<seconds>text" countdowns.
struct MarkupLine {
    enum class Kind { text, separator, countdown };

    Kind kind = Kind::text;
    int colour = -1;
    int alignment = 2;  ///< 1 right, 2 centred, any other is not drawn
    int seconds = 0;
    std::string text;
};

/// `colour` carries over from line to line: start with -1.
MarkupLine parseMarkupLine(const std::string& line, int& colour);

/// Font ids for the colours -1 to 8; other colours take the first one.
struct MarkupFonts {
    int byColour[10];
    constexpr int of(int colour) const {
        return colour >= -1 && colour <= 8 ? byColour[colour + 1] : byColour[0];
    }
};
inline constexpr MarkupFonts popupFonts = {{10, 5, 7, 2, 15, 12, 16, 10, 1, 4}};
inline constexpr MarkupFonts panelPopupFonts = {{18, 3, 7, 1, 18, 18, 18, 18, 18, 18}};
inline constexpr MarkupFonts bubbleFonts = {{10, 5, 7, 2, 15, 12, 16, 10, 1, 10}};

/// What people write, as popup lines that show it as it is.
std::string verbatim(int colour, const std::string& text);

/// Breaks a popup's text into lines that are no wider, each in the font of its colour.
std::vector<std::string> wrapMarkup(FontSet& fonts, const std::string& text, int width);
